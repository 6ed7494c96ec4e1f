/*
 * Follows a player's tag from a QR code, an album picture or an opened link to the page of that
 * player. StillCamera replaces the device: setMode lays out a white sheet, holdUp puts a code on
 * it, and the scanner reads the sheet again and again while it is open. The scanner has to be
 * opened before a code is held up, since holdUp copies the sheet that setMode has made. The last
 * tests give drawn pictures straight to QRUtility.
 */
#include <gmock/gmock.h>

#include "stage/album.h"
#include "stage/bitmap.h"
#include "stage/browser.h"
#include "stage/camera.h"
#include "stage/files.h"
#include "stage/world.h"
#include "talvek/friend/qr_utility.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/friend.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

// Sees a code in the middle of a white sheet.
struct StillCamera : stage::Camera {
    std::string name() const override { return "still"; }
    bool muted() const override { return isMuted; }
    void setMode(int width, int height, int) override {
        sheet = std::make_shared<stage::Pixels>(stage::drawOnWhite({}, width, height));
    }
    std::shared_ptr<const stage::Pixels> picture() override { return sheet; }
    void holdUp(const std::string& text) {
        const auto code = QRUtility::createQR(text, 340, 340);
        // Drawn on a copy, as the scanner may still hold the sheet it was given before.
        sheet = std::make_shared<stage::Pixels>(*sheet);
        stage::copyPixels(code, *sheet, (sheet->width - code.width) / 2, (sheet->height - code.height) / 2);
    }

    bool isMuted = false;
    std::shared_ptr<stage::Pixels> sheet;
};

struct ScanTest : tests::GameTest {
    template <class Service>
    static Service& service() {
        return stage::World::current().get<Service>();
    }
    void openScanner() {
        start();
        // The camera has to be in place before the scanner is opened by the last tap.
        service<stage::Cameras>().all = {camera};
        play("tap btn_friends\n tap BtnAddFriend\n tap btnScan");
    }
    void scan(const std::string& text) {
        camera->holdUp(text);
        // Long enough for the sweep to come round and read the new sheet.
        play("step 3200");
    }

    const std::shared_ptr<StillCamera> camera = std::make_shared<StillCamera>();
    const std::string link = "http://example.com/appredirect/?fenla_gamertag=";
};

TEST_F(ScanTest, TheSweepGoesOnUntilACardOpensAPlayer) {
    openScanner();
    play("step 3200");
    // The own tag is refused, but the scanner stays open and reads the next code.
    scan(link + "PLAY01");
    play("dialog can't add yourself\n yes\n step 600\n save friend_camera.png");
    // The tag ends at the ampersand; what follows it in the link must not be sent along.
    scan(link + "lord40&x=1");
    play("expect FriendInfo.level 40");
}

TEST_F(ScanTest, LeavingEndsTheSweep) {
    openScanner();
    camera->holdUp(link + "LORD40");
    // The player leaves before the first reading is due. The 4 seconds after that would be enough
    // for one if the sweep went on.
    play("step 2000\n tap ScanQR.btn_back\n step 4000\n wait ApplyList");
    EXPECT_EQ(requestCount<CFriendInfoLoadRequest>(), 0);
}

TEST_F(ScanTest, AForeignPageIsShownAsReadAndOpenedOnlyWhenAgreed) {
    openScanner();
    std::vector<std::string> opened;
    service<stage::Browser>().opener = [&](const std::string& page) { return opened.push_back(page), true; };
    // The tags and the entity must appear in the dialog as they are, not as formatting, and the
    // scheme may be in capitals.
    const std::string page = "HTTP://example.com/<b>a</b>?x&amp;y";
    scan(page);
    play("dialog Open website: " + page + "\n no\n gone PanelCommonConfirm\n step 3000");
    EXPECT_TRUE(opened.empty());
    // The code is still in view after the no, so the scanner has asked again, and this yes answers
    // the second dialog.
    play("yes\n wait ApplyList");
    EXPECT_THAT(opened, testing::ElementsAre(page));
}

TEST_F(ScanTest, AnyOtherTextIsOfferedAsAnId) {
    openScanner();
    // Neither is taken as a page or a friend link: one begins with https, the other has the
    // parameter but no address.
    for (const std::string text : {"https://example.com/", "fenla_gamertag=LORD40"}) {
        scan(text);
        play("dialog Add friend ID: " + text + "\n yes\n dialog doesn't exist\n yes\n tap btnScan");
    }
    scan("play01");
    play("yes\n step 1000\n dialog can't add yourself\n yes\n tap btnScan");
    scan("lord40");
    play("yes\n expect FriendInfo.level 40");
}

TEST_F(ScanTest, AMutedCameraAsksUntilItIsAllowed) {
    camera->isMuted = true;
    openScanner();
    int visits = 0;
    // The first visit leaves the camera muted (1 < 2) and the second allows it, so the player has
    // to be asked twice.
    service<stage::Cameras>().showPrivacySettings = [&] { camera->isMuted = ++visits < 2; };
    play("dialog Please allow camera use\n yes\n step 1000\n dialog Please allow camera use\n yes");
    scan(link + "LORD40");
    play("wait FriendInfo");
}

TEST_F(ScanTest, APictureIsPickedFromTheAlbum) {
    openScanner();
    play("tap BtnSelectPic\n dialog doesn't support opening photo album\n yes");
    auto& album = service<stage::Album>();
    stage::Album::Picked picked;
    // Keeps the answer back, so that the test decides when the album replies and whether the
    // scanner is still open by then.
    album.browse = [&](stage::Album::Picked answer) { picked = std::move(answer); };
    const auto samples = stage::World::current().settings.installation / "sandbox";

    play("tap BtnSelectPic");
    // Not a picture, so nothing opens and another can be picked.
    picked(samples / "review.html");
    play("tap BtnSelectPic\n tap ScanQR.btn_back");
    // This answer belongs to a scanner that has been closed and must not open a page, not even in
    // the next one.
    picked(samples / "friend_card.png");
    play("step 500\n tap btnScan\n tap BtnSelectPic");
    EXPECT_EQ(requestCount<CFriendInfoLoadRequest>(), 0) << "he had left";
    picked(samples / "friend_card.png");
    play("tap FriendInfo.btn_back");
    EXPECT_EQ(lastRequest<CFriendInfoLoadRequest>().gamerTag, "PLAY03");
}

TEST_F(ScanTest, ALinkWaitsForTheLoginAndForTheEndOfAFight) {
    start();
    LoginModule::instance().forceReLogin();
    // Of two links that wait for the login only the later one counts.
    play("wait PanelCover.aniStartGame 30000\n open " + link + "LORD05\n open " + link + "LORD26");
    play(
        "step 1000\n absent PanelFriends\n tap PanelCover.hit\n wait FriendInfo\n expect FriendInfo.level "
        "26");
    play("tap btn_add_to_friend\n yes\n tap ApplyList.btn_back\n tap FriendInfoListItem\n tap btn_friend_pk");
    play("wait GpuFightPanel\n open " + link + "LORD40\n step 1000");
    // Only LORD26 has been asked for: the first link was replaced, and the one opened during the
    // fight waits for its end.
    EXPECT_EQ(requestCount<CFriendInfoLoadRequest>(), 1);
    play("gone GpuFightPanel 240000\n dialog Merit gained\n yes\n expect FriendInfo.level 40");
}

TEST_F(ScanTest, ALinkClosesTheChoiceOfAFormation) {
    start();
    play("tap PanelHome.battleArrayMc\n wait PanelBattleArray\n open " + link + "LORD40\n wait FriendInfo");
    play("absent PanelBattleArray");
}

TEST_F(ScanTest, TheOwnCardDoesWithoutADamagedLogo) {
    start();
    // Cut off in the middle of an element, so the logo can't be parsed, but the card has to appear
    // without it.
    stage::Files().write("art_assets/icons/qr/qr_icon.svg", std::string("<svg width='80' height='80'><path"));
    play("tap btn_friends\n tap BtnMyInfo\n expect MyInfo.gamerTag PLAY01");
    expectComplaint("qr_icon.svg: XML parse error");
    expectComplaint("qr_icon.svg is damaged");
}

TEST(QRUtility, ASmallCardIsFoundOnALargeScreen) {
    const auto card =
        QRUtility::createQR("http://127.0.0.1:7180/appredirect/?fenla_gamertag=PLAY03", 200, 200);
    auto screen = stage::drawOnWhite({}, 3840, 2160);
    // Puts the card in the middle: (3840 - 200) / 2 = 1820 and (2160 - 200) / 2 = 980.
    stage::copyPixels(card, screen, 1820, 980);
    const auto size = QRUtility::decodeSize({screen.width, screen.height});
    EXPECT_THAT(QRUtility::checkQR(screen, size.width, size.height), testing::EndsWith("PLAY03"));
}

TEST(QRUtility, LargePicturesAreReadSmaller) {
    using Size = QRUtility::Size;
    // Both sides shrink by the same factor and fractions are dropped: 1100 / 1.2 gives 916 and 301
    // / 2 gives 150. The picture that is only 250 high is read in full.
    const std::pair<Size, Size> cases[] = {{{4000, 3000}, {1000, 750}},
                                           {{1200, 1100}, {1000, 916}},
                                           {{1200, 800}, {600, 400}},
                                           {{1200, 250}, {1200, 250}},
                                           {{301, 301}, {150, 150}}};
    for (const auto& [picture, read] : cases) EXPECT_EQ(QRUtility::decodeSize(picture), read);
}

}  // namespace
}  // namespace talvek
