/*
 * Leads from a scanned code, a chosen picture or a link to another player's profile, and draws the
 * card that others scan. Camera pictures come in through onUIScanQrFinish and files through
 * onSelectPic; both end in decode, which looks up a tag or asks the player about other text. A tag
 * from a link waits in the current World until checkUriFriend finds the friend list loaded and a
 * screen that may be left. The card and the parser share URL_TAG_KEYWORD, so what one writes the
 * other can read.
 */
#include <boost/algorithm/string/case_conv.hpp>
#include <nlohmann/json.hpp>

#include "stage/album.h"
#include "stage/bitmap.h"
#include "stage/browser.h"
#include "stage/camera.h"
#include "stage/damaged_files.h"
#include "stage/files.h"
#include "stage/log.h"
#include "stage/text_markup.h"
#include "stage/world.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/utility.h"
#include "talvek/friend/friends_module.h"
#include "talvek/friend/qr_utility.h"
#include "talvek/guide/guide_module.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/friend/friend_events.h"
#include "talvek/ui/friend/panel_friends.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/ui_main_bottom.h"
#include "talvek/user/user.h"

// Finding each other without typing: the QR card, the scanner, and links that open the game.
namespace talvek {
namespace {

constexpr double sweepTime = 3000, linkRetryTime = 500;

template <class Service>
Service& deviceService() {
    return stage::World::current().get<Service>();
}

std::string redirectHost() {
    const auto text = stage::Files().readText("settings/friends.json", stage::Files::Folder::installation);
    // The last argument turns off exceptions: broken JSON becomes a discarded value, for which
    // contains() is false, and so ends in the warning below.
    const auto settings = nlohmann::json::parse(text.value_or(""), nullptr, false);
    if (settings.contains("redirectHost") && settings["redirectHost"].is_string())
        return settings["redirectHost"].get<std::string>();
    stage::log(stage::LogLevel::warning, "The settings name no host for friends' links.");
    return {};
}

// Empty where there is none that can be drawn; the card does without.
stage::Pixels readLogo() {
    const std::string path = "art_assets/icons/qr/qr_icon.svg";
    const auto file = stage::Files().read(path);
    // Damaged art must not cost the player the whole card, so the error is logged and reported,
    // and an empty picture goes back.
    try {
        if (file) return stage::drawArt(*file, 1);
    } catch (const std::exception& error) {
        stage::log(stage::LogLevel::warning, path + ": " + error.what());
        deviceService<stage::DamagedFiles>().found(path);
    }
    return {};
}

// The tag stands last, right behind the keyword, so getGamerTagFromUri reads it up to the link's
// end. decode accepts the keyword only with something before it, which the address provides.
stage::Pixels ownCard() {
    const std::string link = "http://" + redirectHost() + "/appredirect/?" + FriendsModule::URL_TAG_KEYWORD +
                             User::instance().gamerTag;
    return QRUtility::createQR(link, FriendsModule::QR_SIZE, FriendsModule::QR_SIZE, readLogo());
}

// The cover, a fight and the tutorial can't be left for another screen. Some lines are said only once, so
// they are read to the end.
bool mayChangeScreen() {
    if (GuideModule::instance().needsScreen() || FightScreen::instance().isOn()) return false;
    const auto speaker = UIMain::instance().getPanel(UiConstant::PANEL_GUIDE_BOSS_CHAT);
    if (speaker && speaker->onStage()) return false;
    const auto& screen = UIMain::instance().currentPanel();
    for (const char* busy : {UiConstant::PANEL_COVER, UiConstant::PANEL_LOGO, UiConstant::PANEL_FIGHT_RESULT})
        if (screen == busy) return false;
    return true;
}

// A type of its own, because the World finds its objects by type. Kept there, the tag doesn't
// depend on a FriendsModule.
struct WaitingLink {
    std::string gamerTag;
};

}  // namespace

// ---------------------------------------------------------------- the card

void FriendsModule::showMyInfo() {
    auto& view = screen().ensureOpen().myInfo();
    view.initData(User::instance().gamerTag, ownCard());
    view.setSignTxt(User::instance().sign);
    showView(PANEL_MY_INFO);
}

// ---------------------------------------------------------------- the scanner

void FriendsModule::showScanQr() {
    auto& scanner = screen().ensureOpen().scanQr();
    scanner.scanTimePerOne = sweepTime;
    // Drops the camera of an earlier visit, as the early returns below set no new one.
    scanner.setDisplay(nullptr);
    scanner.setHasAlbum(bool(deviceService<stage::Album>().browse));
    showView(PANEL_SCAN_QR);
    // Set before the cameras are checked, so a picture can be dropped even where there is no
    // camera or it is muted.
    deviceService<stage::Album>().onDrop = {this, &FriendsModule::onSelectPic};

    const auto& cameras = deviceService<stage::Cameras>().all;
    for (const auto& camera : cameras) Utility::debug(*this, "Camera: " + camera->name());
    if (cameras.empty()) {
        return ConfirmModule::instance().showConfirmPanel(
            ConfirmUiData::ofTexts(StringTable::FRIEND_ERROR_TITLE_SCAN_QR_CODE_FAILED,
                                   StringTable::FRIEND_ERROR_CAMERA_NOT_SUPPORTED));
    }
    const auto& camera = cameras.front();
    if (camera->muted()) {
        auto request = ConfirmUiData::ofTexts(StringTable::FRIEND_MSG_TITLE_ADJUST_CAMERA,
                                              StringTable::FRIEND_MSG_ALLOW_CAMERA);
        // Starts over from the top after the settings, so a camera that is still muted brings the
        // question up again.
        request.yesCallBack = {this, "allow", [this] {
                                   deviceService<stage::Cameras>().showPrivacySettings();
                                   showScanQr();
                               }};
        return ConfirmModule::instance().showConfirmPanel(request);
    }
    // Width and height change places, because the picture is shown turned.
    camera->setMode(scanner.showAreaHeight(), scanner.showAreaWidth(), ScanQR::FRAMES_PER_SECOND);
    scanner.setDisplay(camera);
    scanner.scanLineStart();
}

// Callers may get here after a dialog or a delay, when the player has already left the scanner;
// then nothing happens.
void FriendsModule::restartSweep() {
    if (isShown(PANEL_SCAN_QR)) screen().ensureOpen().scanQr().scanLineStart();
}

void FriendsModule::onUIScanQrSelectPic() {
    const auto& album = deviceService<stage::Album>();
    if (!album.browse) {
        return ConfirmModule::instance().showConfirmPanel(ConfirmUiData::ofTexts(
            StringTable::FRIEND_ERROR_TITLE_OPEN_ALBUM_FAILED, StringTable::FRIEND_ERROR_OPEN_ALBUM_FAILED));
    }
    // The sweep rests while the chooser is open. If the chosen file can't be read, onSelectPic
    // starts it again.
    screen().ensureOpen().scanQr().scanLineStop();
    album.browse({this, &FriendsModule::onSelectPic});
}

// The player may have left the scanner while the chooser was open.
void FriendsModule::onSelectPic(const std::filesystem::path& file) {
    if (!isShown(PANEL_SCAN_QR)) return;
    auto picture = stage::readBitmap(file);
    if (!picture) return restartSweep();
    // A dropped file arrives without the chooser, so the sweep may still be running.
    screen().ensureOpen().scanQr().scanLineStop();

    // Decoding holds up its frame, so the overlay gets one before.
    UIMain::instance().showConnectingAnimation();
    // Shared, so that copying the callback doesn't copy the pixels.
    const auto image = std::make_shared<stage::Pixels>(std::move(*picture));
    const auto onCheckQrImg = [this, image] {
        // Taken away before the check, or the overlay would stay when the player has left the
        // scanner in the meantime.
        UIMain::instance().hideConnectingAnimation();
        if (isShown(PANEL_SCAN_QR)) decode(*image);
    };
    GlobalTimer::instance().addCallback({this, "decode", onCheckQrImg}, -1, GlobalTimer::Repeat::once);
}

void FriendsModule::onUIScanQrFinish(const ScanQRFinishDisplayEvent& event) {
    decode(event.img);
}

void FriendsModule::decode(const stage::Pixels& image) {
    const auto size = QRUtility::decodeSize({image.width, image.height});
    const std::string text = QRUtility::checkQR(image, size.width, size.height);
    // No code in this picture: the sweep goes on to the next.
    if (text.empty()) return restartSweep();

    // Compared in capitals, since the compact alphanumeric mode of QR codes has no small letters.
    const std::string capitals = boost::to_upper_copy(text);
    const auto key = capitals.find(boost::to_upper_copy(URL_TAG_KEYWORD));
    if (key != std::string::npos && key > 0) {
        // A refused tag leaves the player at the scanner, so the sweep has to start again.
        if (!loadFriendInfo(getGamerTagFromUri(text))) restartSweep();
        return;
    }
    const bool isPage = capitals.starts_with("HTTP://");
    auto question =
        ConfirmUiData::ofTexts(StringTable::FRIEND_MSG_TITLE_SCAN_QR_CODE,
                               isPage ? StringTable::FRIEND_MSG_OPEN_URL : StringTable::FRIEND_MSG_DEST_ID);
    // The text comes from a foreign code and the dialog reads markup, so it is escaped to appear
    // literally. The callback below uses it unescaped.
    question.txt01 = joinWords({question.txt01, stage::escapeMarkup(text)});
    question.yesCallBack = {this, "follow", [this, text, isPage] {
                                // Leaves the scanner first, so the page or the profile doesn't
                                // open on top of a running sweep.
                                showApplyList();
                                isPage ? deviceService<stage::Browser>().open(text) : loadFriendInfo(text);
                            }};
    if (isPage) question.noCallBack = {this, &FriendsModule::restartSweep};
    ConfirmModule::instance().showConfirmPanel(question);
}

// ---------------------------------------------------------------- links

std::string FriendsModule::getGamerTagFromUri(const std::string& uri) {
    // The tag is cut from the copy in capitals, so it comes back in capitals too.
    const std::string link = boost::to_upper_copy(uri), keyword = boost::to_upper_copy(URL_TAG_KEYWORD);
    const auto found = link.find(keyword);
    if (found == std::string::npos) return {};
    const auto begin = found + keyword.size();
    // In "x?fenla_gamertag=ab12&l=en" the tag begins at 17 and '&' is at 21, which gives the 4
    // characters "AB12". Without '&' the count becomes huge, and substr stops at the end.
    return link.substr(begin, link.find('&', begin) - begin);
}

std::string& FriendsModule::uriGamerTag() {
    return stage::World::current().get<WaitingLink>().gamerTag;
}

void FriendsModule::addUriFriend(const std::string& gamerTag) {
    if (gamerTag.empty()) return;
    // A newer link replaces one that still waits.
    uriGamerTag() = gamerTag;
    checkUriFriend();
}

void FriendsModule::checkUriFriend() {
    // No retry is set while the list is missing, so this has to be called again once hasList_ is
    // true.
    if (uriGamerTag().empty() || !hasList_) return;
    auto& timer = GlobalTimer::instance();
    // Removes a retry that is still pending, so that several links in a row don't leave several
    // timers behind.
    timer.removeCallback(std::exchange(linkRetry_, 0));
    if (!mayChangeScreen()) {
        linkRetry_ = timer.addCallback({this, &FriendsModule::checkUriFriend}, linkRetryTime,
                                       GlobalTimer::Repeat::once);
        return;
    }
    UIMain::instance().hideAllGuide();  // a pointer would cover the page; lessons begin again at home
    UIMain::instance().closeChoices();
    if (const auto bar = UIMain::instance().getPanel<UIMainBottom>(UiConstant::UIMAIN_BOTTOM))
        bar->onBtnFriendsClicked();
    show();
    // The waiting tag is cleared before the lookup, so a later check doesn't open the same profile
    // again, even if the tag is refused.
    loadFriendInfo(std::exchange(uriGamerTag(), {}));
}

}  // namespace talvek
