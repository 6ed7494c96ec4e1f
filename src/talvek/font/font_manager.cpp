#include "talvek/font/font_manager.h"

#include <algorithm>

#include "stage/clip_package.h"
#include "stage/files.h"
#include "stage/fonts.h"
#include "stage/http.h"
#include "stage/log.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/res/bin_batch_loader.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/server/server_data.h"

namespace talvek {

using stage::Files;

namespace {

constexpr const char *localFontPath = "clips/font.clip", *localListPath = "clips/font_list.txt",
                     *folder = "fonts/", *listName = "list.txt";

// What the game was installed with comes first here.
constexpr Files::Folder folders[] = {Files::Folder::installation, Files::Folder::storage};

}  // namespace

FontManager& FontManager::instance() {
    return stage::World::current().get<FontManager>();
}

bool FontManager::isChineseBlank() const {
    if (!Utility::isAndroid()) return false;
    constexpr double size = 60, narrowest = 30;
    stage::TextField field;
    stage::TextFormat format;
    format.font = FONT_NAME;
    format.size = size;
    field.setDefaultFormat(format);
    field.setText("\u6D4B");
    return field.textWidth() < narrowest;
}

void FontManager::preloadFontClip() {
    if (isChineseBlank()) loadLocalFont();
}

bool FontManager::loadFontClip() {
    if (fontLoaded_ || !isChineseBlank() || loadLocalFont()) return true;
    const std::string list = ServerManager::instance().currentCdnUrl + folder + listName;
    stage::World::current().get<stage::Http>().get(Utility::createURLRequestNoCache(list),
                                                   {this, &FontManager::onList});
    return false;
}

bool FontManager::loadLocalFont() {
    for (const auto where : folders) {
        const auto file = Files().read(localFontPath, where);
        if (!file) continue;
        registerFont(*file);
        return true;
    }
    return false;
}

// ---------------------------------------------------------------- download

void FontManager::onList(stage::HttpAnswer& answer) {
    if (answer.outcome != stage::HttpAnswer::Outcome::loaded) return giveUp(answer.reason);
    Files().write(localListPath, answer.bytes);
    fontsList_ = Utility::resolveResList({reinterpret_cast<const char*>(answer.bytes.data()), answer.bytes.size()});
    fontsFileLoadedCount_ = 0;
    if (fontsList_.empty()) return giveUp("the list of its pieces is empty");
    pieces_ = std::make_shared<BinBatchLoader>();
    pieces_->progress = {this, &FontManager::onPiece};
    pieces_->complete = {this, &FontManager::onPieces};
    pieces_->ioError = pieces_->securityError = {this, &FontManager::giveUp};
    pieces_->load(ServerManager::instance().currentCdnUrl + folder, fontsList_);
    report(2);
}

void FontManager::onPiece() {
    report(int(95 * ++fontsFileLoadedCount_ / fontsList_.size()));
}

// They arrive in any order, but the list's order counts.
void FontManager::onPieces() {
    const auto held = std::exchange(pieces_, nullptr);
    const auto* loaded = held->result();
    if (!loaded) return giveUp("pieces are missing");
    stage::Bytes file;
    for (const auto& name : fontsList_) {
        const auto piece = std::ranges::find(*loaded, name, &BinBatchLoaderInfo::resName);
        if (piece == loaded->end()) return giveUp("there is no piece " + name);
        file.insert(file.end(), piece->data.begin(), piece->data.end());
    }
    Files().write(localFontPath, file);
    registerFont(file);
    report(100);
}

// The start-up waits for it, so it goes on without the font.
void FontManager::giveUp(const std::string& reason) {
    if (fontLoaded_) return;
    stage::log(stage::LogLevel::warning, "The font can't be loaded: " + reason);
    const auto held = std::exchange(pieces_, nullptr);
    report(100);
}

void FontManager::registerFont(const stage::Bytes& file) {
    try {
        const stage::ClipPackage package(file);
        const auto* font = package.font(FONT_CLASS);
        if (!font || !stage::World::current().get<stage::Fonts>().add(FONT_NAME, *font)) {
            throw std::runtime_error("the file holds no font");
        }
        Constant::run().EMBED_FONTS = FONT_NAME;
        fontLoaded_ = true;
    } catch (const std::exception& error) {
        stage::log(stage::LogLevel::warning, std::string("The font can't be used: ") + error.what());
    }
}

}  // namespace talvek
