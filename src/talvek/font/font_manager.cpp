/*
 * Supplies a font on Android devices that can't draw Chinese characters. `loadFontClip` tries the
 * files on the device first and otherwise starts a download: `onList` reads the names of the
 * pieces, and `onPieces` joins, registers and stores them. Success and failure both end in
 * `cbPercent(100)`, so whoever waits can go on either way. That callback should be set before
 * `loadFontClip` is called, as the outcome of a download is told through it.
 */
#include "talvek/font/font_manager.h"

#include "stage/clip_package.h"
#include "stage/files.h"
#include "stage/fonts.h"
#include "stage/http.h"
#include "stage/log.h"
#include "stage/world.h"
#include "talvek/core/res/bin_batch_loader.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/server/server_data.h"

namespace talvek {

using stage::Files;

namespace {

constexpr const char* pieceFolder = "fonts/";
constexpr const char* pieceList = "clips/font_list.txt";

}  // namespace

FontManager& FontManager::instance() {
    return stage::World::current().get<FontManager>();
}

bool FontManager::isChineseBlank() const {
    if (!Utility::isAndroid()) return false;
    // One sample character stands for the whole script.
    return !stage::World::current().get<stage::Fonts>().canDraw("\u6D4B", {.font = FONT_NAME, .size = 60});
}

// Here the installed font comes first: it belongs to the program that runs. A damaged download goes, so that
// it is fetched again.
bool FontManager::useLocalFont() {
    for (const auto folder : {Files::Folder::installation, Files::Folder::storage}) {
        const auto font = Files().read(localFontPath, folder);
        if (font && registerFont(*font)) return true;
        if (font && folder == Files::Folder::storage) Files().remove(localFontPath);
    }
    return false;
}

// Uses a font that is already on the device and starts no download. If it succeeds, `loadFontClip`
// later returns true at once.
void FontManager::preloadFontClip() {
    if (isChineseBlank()) useLocalFont();
}

bool FontManager::loadFontClip() {
    // The cheap tests come first: files are read only if no font has been registered yet and the
    // device needs one. True means that there is nothing to wait for.
    if (fontLoaded_ || !isChineseBlank() || useLocalFont()) return true;
    const auto& server = ServerManager::instance().currentCdnUrl;
    stage::World::current().get<stage::Http>().get(
        Utility::createURLRequestNoCache(server + pieceFolder + "list.txt"), {this, &FontManager::onList},
        {.mostBytes = BinBatchLoader::longestList});
    return false;
}

void FontManager::onList(stage::HttpAnswer& answer) {
    if (answer.outcome != stage::HttpAnswer::Outcome::loaded) return giveUp("list.txt", answer.reason);
    Files().write(pieceList, answer.bytes);
    fontsList_ =
        Utility::resolveResList({reinterpret_cast<const char*>(answer.bytes.data()), answer.bytes.size()});
    if (fontsList_.empty()) return giveUp("list.txt", "the list is empty");

    arrived_ = 0;
    batch_ = std::make_unique<BinBatchLoader>();
    // The pieces share the first 95 percent; the rest is left for `onPieces`. With 4 pieces the
    // steps are 23, 47, 71 and 95. The multiplication must come before the integer division, which
    // would otherwise give 0 until the last piece.
    batch_->progress = {this, "progress",
                        [this] { cbPercent(static_cast<int>(95 * ++arrived_ / fontsList_.size())); }};
    batch_->complete = {this, &FontManager::onPieces};
    // One lost piece ends the whole download, since the font can't be joined without it.
    batch_->ioError = batch_->securityError = {
        this, "failed",
        [this](const std::string& name, const stage::HttpAnswer& answer) { giveUp(name, answer.reason); }};
    batch_->load(ServerManager::instance().currentCdnUrl + pieceFolder, fontsList_);
    cbPercent(2);
}

// They arrive in any order, and belong together in that of the list.
void FontManager::onPieces() {
    // Taken out of the member, so that the loader lives until its results have been read and is
    // freed on either way out.
    const auto batch = std::move(batch_);
    stage::Bytes font;
    for (const auto& name : fontsList_) {
        for (const auto& piece : *batch->result()) {
            if (piece.resName == name) font.insert(font.end(), piece.data.begin(), piece.data.end());
        }
    }
    // Registered before it is written, so that bytes which hold no usable font don't reach the
    // storage.
    if (!registerFont(font)) return giveUp(localFontPath, "it holds no font");
    Files().write(localFontPath, font);
    cbPercent(100);
}

// The game can be played all the same, and the next start tries again.
void FontManager::giveUp(const std::string& file, const std::string& reason) {
    stage::log(stage::LogLevel::error, "The font can't be downloaded: " + file + ": " + reason);
    batch_.reset();
    cbPercent(100);
}

bool FontManager::registerFont(const stage::Bytes& file) {
    try {
        // A damaged file may show itself by an exception or by a missing font. Both end in false,
        // on which `useLocalFont` goes on to the next folder or deletes the stored file.
        const stage::ClipPackage package(file);
        const auto* const font = package.font(FONT_CLASS);
        if (!font || !stage::World::current().get<stage::Fonts>().add(FONT_NAME, *font)) return false;
    } catch (const std::exception& error) {
        stage::log(stage::LogLevel::error, std::string("The font can't be used: ") + error.what());
        return false;
    }
    // Reached only after the font was added, so `fontLoaded_` is never set for a file that failed.
    Constant::run().EMBED_FONTS = FONT_NAME;
    fontLoaded_ = true;
    return true;
}

}  // namespace talvek
