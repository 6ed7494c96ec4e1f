#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "stage/text_format.h"

typedef struct _PangoContext PangoContext;
typedef struct _PangoFontDescription PangoFontDescription;

namespace stage {

// The typefaces of the game by the names that its texts use. Which free font stands behind a name, and which
// one draws Chinese or Japanese, is told by fonts/fonts.xml in the installation folder. No other fonts are
// used, so a text looks and wraps the same on every machine. TextLayout draws with them.
class Fonts {
  public:
    Fonts();
    ~Fonts();
    Fonts(const Fonts&) = delete;
    Fonts& operator=(const Fonts&) = delete;

    // The language of the texts, by its name in fonts.xml: it decides which forms the characters take that
    // Chinese and Japanese share. It applies to what is laid out from now on.
    void setLanguage(std::string_view language);

    // From now on the name draws with this font file. False, and nothing changes, when it isn't one.
    bool add(const std::string& name, std::span<const std::uint8_t> file);

    // Whether there is a shape for every character; otherwise its code stands in a box.
    bool canDraw(const std::string& characters, const TextFormat& format);

    // Draws the characters once, so that the first screen that shows them need not wait for their shapes.
    void warmUp(const std::string& characters, std::span<const TextFormat> formats, double scale);

    struct Face {
        std::string families;  // the first that has a character draws it
        int weight = 400;      // bold texts have 700 at least
        double spacing = 0;    // between letters, of their size: opens up a narrow face
        std::string features;  // of the font itself, such as "lnum" for figures as high as capitals
    };
    const Face& face(const TextFormat& format) const;

    PangoContext* context() const;
    const PangoFontDescription* describe(const TextFormat& format);

  private:
    struct Language {
        std::string forms;
        std::string families;  // for what the face itself lacks
    };
    struct Engine;

    void readTable();

    std::map<std::string, Face, std::less<>> faces_;
    std::string standard_;  // the face of texts that name none, or one that is unknown
    std::map<std::string, Language, std::less<>> languages_;
    std::string language_;
    std::unique_ptr<Engine> engine_;
};

}  // namespace stage
