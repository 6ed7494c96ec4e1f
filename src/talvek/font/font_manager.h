#pragma once

#include <string>
#include <vector>

#include "stage/bytes.h"
#include "stage/callback.h"

namespace stage {
struct HttpAnswer;
}

namespace talvek {

class BinBatchLoader;

// Some Android devices have no Chinese characters in the font that the game asks for. They get one from a file
// of the game's own, which is downloaded in pieces after the first update. Everywhere else nothing happens.
// The pre-game flow waits for it and shows how far it is.
class FontManager : public stage::Listener {
  public:
    static constexpr const char* FONT_NAME = "Microsoft JhengHei Bold";
    static constexpr const char* FONT_CLASS = "MyFont";  // in the font file

    static FontManager& instance();

    // How far the download is. It always comes to 100, if need be without a font.
    stage::Callback<void(int percent)> cbPercent;

    bool isChineseBlank() const;  // the device needs the font
    void preloadFontClip();
    // False while the font is being downloaded; `cbPercent` tells when that is over.
    bool loadFontClip();

  private:
    bool loadLocalFont();
    void onList(stage::HttpAnswer& answer);
    void onPiece();
    void onPieces();
    void registerFont(const stage::Bytes& file);
    void report(int percent) { cbPercent(percent); }
    void giveUp(const std::string& reason);

    std::vector<std::string> fontsList_;
    std::size_t fontsFileLoadedCount_ = 0;
    std::shared_ptr<BinBatchLoader> pieces_;  // while they load
    bool fontLoaded_ = false;
};

}  // namespace talvek
