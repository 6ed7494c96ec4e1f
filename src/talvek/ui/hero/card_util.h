#pragma once

#include <cstdint>
#include <memory>

namespace stage {
class Image;
class Node;
}  // namespace stage

namespace talvek {

// The pieces of art that all cards share: stars, the ring with the profession's sign, the ground and the
// colour of a name. Each call gives a new picture of shared pixels; a code without art gives null, and a line
// in the development log.
struct CardUtil {
    using ImagePointer = std::shared_ptr<stage::Image>;
    using Stars = std::shared_ptr<stage::Node>;
    enum class Size { large, small };

    // A star stands so far from the one before; a negative step puts them side by side.
    static Stars getStrengthenStartList(int32_t strengthenLv, double xStep, double yStep,
                                        Size size = Size::large);
    // One for ten levels: up to six blue ones, and from level 70 on up to six red ones, which begin anew.
    static Stars getHighStrengthenStartList(int32_t highStrengthenLv, double xStep, double yStep,
                                            Size size = Size::large);
    static bool isRedStage(int32_t highStrengthenLv) { return highStrengthenLv >= 70; }
    static uint32_t getHighStrengthenColor(int32_t level) { return isRedStage(level) ? 0xFF6600 : 0x00D8FF; }

    static ImagePointer getStrengthenRound(int32_t strengthenLv);
    static ImagePointer getStrengthenSmallRound(int32_t strengthenLv);
    static ImagePointer getProfessionPic(int32_t profession);
    static ImagePointer getProfessionSmallPic(int32_t profession);

    // By the quality, 1 white to 6 red. The colour of any other is black.
    static ImagePointer getTextBgColor(int32_t color);
    static uint32_t getQualityColor(int32_t color);
    // On a row of a list: the band "item_name" behind the name, and the "sheen" over the whole row.
    static void showRowQuality(stage::Node& row, int32_t color);
};

}  // namespace talvek
