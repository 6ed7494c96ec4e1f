/*
 * Builds a font setup of its own from fontconfig and Pango, and turns a TextFormat into a Pango
 * description. The constructor reads the table of faces and languages first, as the families named
 * there decide which system fonts the Engine lets in; then it adds the installed font files and
 * sets the language. From then on describe() chooses families, size and weight, and caches its
 * results in the Engine. add() and setLanguage() change what those results rest on, so both empty
 * that cache, and pointers got from describe() before end with it.
 */
#include "stage/fonts.h"

#include <filesystem>
#include <set>
#include <tuple>
#include <vector>

#include <fontconfig/fontconfig.h>
#include <pango/pangocairo.h>
#include <pango/pangofc-fontmap.h>
#include <pugixml.hpp>
#include <stdlib.h>
#include <unistd.h>

#include "stage/files.h"
#include "stage/log.h"
#include "stage/text_layout.h"
#include "stage/text_markup.h"
#include "stage/world.h"

namespace stage {
namespace {

// A font that came as bytes. The libraries open it by its path whenever they like, so it stays a file for as
// long as the fonts are used.
class FontFile {
  public:
    explicit FontFile(std::span<const std::uint8_t> bytes) {
        path_ = (std::filesystem::temp_directory_path() / "font-XXXXXX").string();
        const int file = mkstemp(path_.data());
        if (file < 0) return;
        std::size_t written = 0;
        while (written < bytes.size()) {
            const ssize_t more = ::write(file, bytes.data() + written, bytes.size() - written);
            // An error ends the loop early; isWhole_ then stays false, and Fonts::add() refuses
            // the font.
            if (more <= 0) break;
            written += static_cast<std::size_t>(more);
        }
        isWhole_ = written == bytes.size();
        ::close(file);
    }
    ~FontFile() { ::unlink(path_.c_str()); }
    FontFile(const FontFile&) = delete;
    FontFile& operator=(const FontFile&) = delete;

    bool isWhole() const { return isWhole_; }
    const std::string& path() const { return path_; }

  private:
    std::string path_;
    bool isWhole_ = false;
};

// The settings of the font library: ours alone, whatever the machine's own say.
std::string settings(const std::set<std::string>& families) {
    // The matrix at the end shears by 0.2: a point 10 above the baseline moves 2 to the right. It
    // applies where a slant was asked for and the font found is upright.
    std::string xml = R"(<?xml version="1.0"?><!DOCTYPE fontconfig SYSTEM "fonts.dtd"><fontconfig>
        <dir>/usr/share/fonts</dir><dir>/usr/local/share/fonts</dir>
        <cachedir>/var/cache/fontconfig</cachedir><cachedir prefix="xdg">fontconfig</cachedir>)";
    if (!families.empty()) {
        // A font is either scalable or not, so the two patterns reject all of them; acceptfont
        // wins over rejectfont, which leaves the named families. Without any names there is no
        // filter, and the system's fonts all stay.
        xml += "<selectfont><rejectfont>";
        for (const char* scalable : {"true", "false"}) {
            xml += std::string("<pattern><patelt name=\"scalable\"><bool>") + scalable +
                   "</bool></patelt></pattern>";
        }
        xml += "</rejectfont><acceptfont>";
        for (const std::string& family : families) {
            xml += "<pattern><patelt name=\"family\"><string>" + escapeMarkup(family) +
                   "</string></patelt></pattern>";
        }
        xml += "</acceptfont></selectfont>";
    }
    // Faces without a slanted form of their own are slanted.
    return xml + R"(<match target="font">
        <test name="slant"><const>roman</const></test>
        <test target="pattern" name="slant" compare="not_eq"><const>roman</const></test>
        <edit name="matrix" mode="assign"><times><name>matrix</name><matrix>
            <double>1</double><double>0.2</double><double>0</double><double>1</double></matrix></times></edit>
        <edit name="slant" mode="assign"><const>oblique</const></edit>
        </match></fontconfig>)";
}

// "A, B" gives A and B: the comma is at 1, so the next part begins at 2 and its first letter is at
// 3. In a part that is empty or all spaces, no letter comes before the end, and it is skipped.
std::set<std::string> split(const std::string& families) {
    std::set<std::string> names;
    std::size_t begin = 0;
    while (begin < families.size()) {
        const std::size_t end = std::min(families.find(',', begin), families.size());
        const std::size_t first = families.find_first_not_of(' ', begin);
        if (first < end) names.insert(families.substr(first, end - first));
        begin = end + 1;
    }
    return names;
}

const FcChar8* fontPath(const std::string& path) {
    return reinterpret_cast<const FcChar8*>(path.c_str());
}

}  // namespace

struct Fonts::Engine {
    struct Release {
        void operator()(FcConfig* config) const { FcConfigDestroy(config); }
        void operator()(PangoFontDescription* description) const { pango_font_description_free(description); }
        void operator()(void* object) const { g_object_unref(object); }
    };

    explicit Engine(const std::set<std::string>& families)
        : config(FcConfigCreate()), map(pango_cairo_font_map_new_for_font_type(CAIRO_FONT_TYPE_FT)) {
        // The order counts: the settings name the folders and the filter by which
        // FcConfigBuildFonts() collects fonts, so they are loaded before it runs.
        const std::string xml = settings(families);
        FcConfigParseAndLoadFromMemory(config.get(), reinterpret_cast<const FcChar8*>(xml.c_str()), FcTrue);
        FcConfigBuildFonts(config.get());
        pango_fc_font_map_set_config(PANGO_FC_FONT_MAP(map.get()), config.get());
        context.reset(pango_font_map_create_context(map.get()));

        // Without hints and rounding every character is as wide at one scale as at another, so lines break
        // at the same places on all screens.
        cairo_font_options_t* options = cairo_font_options_create();
        cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
        cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
        cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
        pango_cairo_context_set_font_options(context.get(), options);
        cairo_font_options_destroy(options);
        pango_context_set_round_glyph_positions(context.get(), FALSE);
    }

    // Members are destroyed from the last to the first, so the font files outlast the config and
    // the map that refer to them.
    std::vector<std::unique_ptr<FontFile>> added;
    std::unique_ptr<FcConfig, Release> config;
    std::unique_ptr<PangoFontMap, Release> map;
    std::unique_ptr<PangoContext, Release> context;
    std::map<std::tuple<std::string, double, bool, bool>, std::unique_ptr<PangoFontDescription, Release>>
        descriptions;
};

Fonts::Fonts() {
    readTable();
    std::set<std::string> families;
    for (const auto& [name, face] : faces_) families.merge(split(face.families));
    for (const auto& [name, language] : languages_) families.merge(split(language.families));
    engine_ = std::make_unique<Engine>(families);

    const Files files;
    for (const std::string& name : files.list("fonts", Files::Folder::installation)) {
        if (!name.ends_with(".ttf") && !name.ends_with(".otf")) continue;
        if (const auto path = files.locate("fonts/" + name, Files::Folder::installation)) {
            FcConfigAppFontAddFile(engine_->config.get(), fontPath(path->string()));
        }
    }
    // Pango keeps what it has looked up, so it must be told that the config has changed.
    pango_fc_font_map_config_changed(PANGO_FC_FONT_MAP(engine_->map.get()));
    setLanguage(language_);
}

Fonts::~Fonts() = default;

void Fonts::readTable() {
    const auto text = Files().readText("fonts/fonts.xml", Files::Folder::installation);
    pugi::xml_document table;
    if (text && !table.load_string(text->c_str())) log(LogLevel::error, "fonts/fonts.xml can't be read");
    for (const pugi::xml_node entry : table.child("fonts").children("face")) {
        const std::string name = entry.attribute("name").value();
        // The first face listed serves texts that name no font or an unknown one. In the same way,
        // the first language listed below is the one to start with.
        if (standard_.empty()) standard_ = name;
        faces_[name] = {entry.attribute("families").value(), entry.attribute("weight").as_int(400),
                        entry.attribute("spacing").as_double(), entry.attribute("features").value()};
    }
    for (const pugi::xml_node entry : table.child("fonts").children("language")) {
        const std::string name = entry.attribute("name").value();
        if (language_.empty()) language_ = name;
        languages_[name] = {entry.attribute("forms").as_string(name.c_str()),
                            entry.attribute("families").value()};
    }
    // face() relies on an entry for standard_ and doesn't check for it, so there has to be one
    // even without a table.
    if (faces_.empty()) faces_[standard_] = {};
}

void Fonts::setLanguage(std::string_view language) {
    language_ = language;
    engine_->descriptions.clear();
    const auto known = languages_.find(language);
    // A language that the table doesn't have stands for its own forms; describe() then adds no
    // families for it.
    const std::string forms = known == languages_.end() ? language_ : known->second.forms;
    pango_context_set_language(context(), pango_language_from_string(forms.empty() ? "en" : forms.c_str()));
}

bool Fonts::add(const std::string& name, std::span<const std::uint8_t> file) {
    auto kept = std::make_unique<FontFile>(file);
    int faces = 0;
    // Only the first face in the file is asked for its family. What is no font gives null, and
    // `kept` removes the file again on return.
    FcPattern* pattern =
        kept->isWhole() ? FcFreeTypeQuery(fontPath(kept->path()), 0, nullptr, &faces) : nullptr;
    if (!pattern) return false;
    FcChar8* family = nullptr;
    const bool isNamed = FcPatternGetString(pattern, FC_FAMILY, 0, &family) == FcResultMatch;
    // Copied here, since the text belongs to the pattern, which is destroyed next.
    const std::string families = isNamed ? reinterpret_cast<const char*>(family) : "";
    FcPatternDestroy(pattern);
    if (!isNamed || !FcConfigAppFontAddFile(engine_->config.get(), fontPath(kept->path()))) return false;

    // `name` is what a TextFormat asks for, `families` what the font calls itself. An earlier face
    // of that name is replaced.
    faces_[name] = {families};
    engine_->added.push_back(std::move(kept));
    engine_->descriptions.clear();
    pango_fc_font_map_config_changed(PANGO_FC_FONT_MAP(engine_->map.get()));
    return true;
}

// Lays the text out and counts the characters for which no glyph was found, not even in the fonts
// that Pango falls back on.
bool Fonts::canDraw(const std::string& characters, const TextFormat& format) {
    const std::unique_ptr<PangoLayout, Engine::Release> layout(pango_layout_new(context()));
    pango_layout_set_font_description(layout.get(), describe(format));
    pango_layout_set_text(layout.get(), characters.data(), static_cast<int>(characters.size()));
    return pango_layout_get_unknown_glyphs_count(layout.get()) == 0;
}

void Fonts::warmUp(const std::string& characters, std::span<const TextFormat> formats, double scale) {
    if (World::current().settings.audience != WorldSettings::Audience::player) return;
    for (const TextFormat& format : formats) {
        // The result is dropped: what counts is what the drawing leaves in the caches of the font
        // libraries.
        TextLayout({characters, {}}, format, {.width = 600, .wrap = TextWrap::atWidth}).draw(scale);
    }
}

const Fonts::Face& Fonts::face(const TextFormat& format) const {
    const auto named = faces_.find(format.font.value_or(standard_));
    return named != faces_.end() ? named->second : faces_.find(standard_)->second;
}

PangoContext* Fonts::context() const {
    return engine_->context.get();
}

const PangoFontDescription* Fonts::describe(const TextFormat& format) {
    const bool isBold = format.bold.value_or(false);
    const bool isItalic = format.italic.value_or(false);
    // Makes an empty entry if there is none; the reference stays valid while it is filled below. A
    // format without a font shares the entry of one that names the standard font.
    auto& description =
        engine_->descriptions[{format.font.value_or(standard_), format.size.value_or(0), isBold, isItalic}];
    if (description) return description.get();

    const Face& used = face(format);
    std::string families = used.families;
    // The face's own families come first; those of the language stand in for characters that they
    // lack.
    if (const auto language = languages_.find(language_); language != languages_.end()) {
        families += "," + language->second.families;
    }
    description.reset(pango_font_description_new());
    pango_font_description_set_family(description.get(), families.c_str());
    // Pango counts in 1024ths: a size of 12 becomes 12288. As an absolute size it doesn't depend
    // on the resolution set for the fonts.
    pango_font_description_set_absolute_size(description.get(), format.size.value_or(0) * PANGO_SCALE);
    // Bold lifts a weight to at least 700 and doesn't lower a heavier one: 400 becomes 700, 900
    // stays 900.
    pango_font_description_set_weight(description.get(),
                                      static_cast<PangoWeight>(std::max(used.weight, isBold ? 700 : 0)));
    if (isItalic) pango_font_description_set_style(description.get(), PANGO_STYLE_ITALIC);
    return description.get();
}

}  // namespace stage
