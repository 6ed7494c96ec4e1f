#pragma once

#include <memory>
#include <string>
#include <vector>

#include "stage/bytes.h"
#include "stage/callback.h"

namespace stage {
struct HttpAnswer;
}

namespace talvek {

class BinBatchLoader;

// A font for devices that have no Chinese characters. It is downloaded once, in pieces, at the end of the
// first update.
class FontManager : public stage::Listener {
  public:
    static constexpr const char* FONT_NAME = "Microsoft JhengHei Bold";
    static constexpr const char* FONT_CLASS = "MyFont";
    static constexpr const char* localFontPath = "clips/font.clip";

    static FontManager& instance();

    // Told how far the download is: 100 when the font is there, or can't be had.
    stage::Callback<void(int percent)> cbPercent;

    bool isChineseBlank() const;  // the device needs the font
    void preloadFontClip();
    bool loadFontClip();  // false while it is being downloaded

  private:
    void onList(stage::HttpAnswer& answer);
    void onPieces();
    void giveUp(const std::string& file, const std::string& reason);
    bool useLocalFont();
    bool registerFont(const stage::Bytes& file);

    std::vector<std::string> fontsList_;
    std::size_t arrived_ = 0;
    std::unique_ptr<BinBatchLoader> batch_;
    bool fontLoaded_ = false;
};

}  // namespace talvek
