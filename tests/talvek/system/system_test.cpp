/*
 * Plays through the system menu: settings, gift codes, links to other games, notices, the binding
 * of an account and the handbook. Most tests open the menu by script and then compare the screen
 * with the managers behind it or with the requests sent. Binding runs in two steps, a request and
 * then a confirmation, and the client's stored login may change for good only when both succeed.
 * The fixture brings the game to the binding form and fills it in.
 */
#include "talvek/msg/system.h"

#include <SDL_keycode.h>
#include <gmock/gmock.h>

#include "stage/browser.h"
#include "stage/button.h"
#include "stage/stage.h"
#include "talvek/battle/scene/res_initializer.h"
#include "talvek/game/game_main.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/handbook/handbook_data.h"
#include "talvek/login/account_manager.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/gift_key.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/ui/system/panel_system.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using testing::HasSubstr;

struct SystemTest : tests::GameTest {
    void openBinding() {
        start();
        play("tap btn_system\n tap btn_account_binding");
        // The panel is told directly that nothing is bound, because the practice account already
        // has an address and would not offer btn_bind_account.
        UIMain::instance()
            .getClientPanel<PanelSystem>(UiConstant::PANEL_SYSTEM)
            .systemAccountBind()
            .setBindStatus(false);
        play("save not_bound.png\n tap btn_bind_account\n absent UIMainTop");
    }
    void fillIn() {
        // "secret" has six letters, the fewest that the form takes: the test with faulty input
        // shows that five are too short.
        play("type txt_email lord@example.com\n type txt_password secret\n type txt_comfirm_password secret");
    }
    bool canBind() {
        // The button is enabled only while the form can be sent, so its state tells whether the
        // input is accepted.
        return UIMain::instance().panelBindAccount()->child<stage::Button>("btn_bind").enabled();
    }
    static SSystemBindAccountResponse bindAnswer(std::int32_t status) {
        SSystemBindAccountResponse answer;
        answer.status = status;
        return answer;
    }
};

TEST_F(SystemTest, SettingsOutlastARestartAndThenHalveTheBattlesFrameRate) {
    start();
    play(R"(tap btn_system
            tap btn_system_settings
            tap SystemSettings.music
            tap SystemSettings.sound
            drag quality."High" quality."Medium"
            dialog restarted
            yes
            drag quality."Medium" quality."Low"
            step 500
            absent PanelCommonConfirm)");
    // The new quality is stored but not yet in use: the rate stays at 60 until the restart and is
    // 30 after it. The script also shows that the hint about restarting comes with the first
    // change only.
    EXPECT_EQ(ResInitializer::instance().frameRate(), 60);
    restart();
    EXPECT_FALSE(SoundManager::instance().getMusicSetting());
    EXPECT_FALSE(SoundManager::instance().getSoundSetting());
    EXPECT_EQ(ResInitializer::instance().frameRate(), 30);
    play("tap btn_system\n tap btn_system_settings\n wait qualityLowTxt\n expect SystemSettings.sound Off");
}

TEST_F(SystemTest, ButtonsThatAreSwitchedOffLeaveNoGap) {
    start();
    // The switches are set before the menu is opened, since the buttons are laid out when it is
    // shown.
    ProjectSettingManager::instance().giftKeyDisable = ProjectSettingManager::instance().handbookDisable =
        true;
    play("tap btn_system\n absent btn_exchange_code\n absent btn_hand_book");
    const auto& buttons = UIMain::instance()
                              .getClientPanel<PanelSystem>(UiConstant::PANEL_SYSTEM)
                              .showSystemIndex()
                              .child("block.buttons");
    // The map sorts the rows by height, so the first entry is the top row and the last one the
    // bottom row. Hidden buttons are left out, as they must take no place.
    std::map<double, std::vector<double>> rows;
    for (const auto& button : buttons.children()) {
        if (button->visible()) rows[button->y()].push_back(button->x());
    }
    // Three stand in each row, and what is left over in the middle below.
    const auto& first = rows.begin()->second;
    const auto& last = rows.rbegin()->second;
    // Comparing addresses singles out the last row itself, the only one that may be shorter than
    // three.
    for (const auto& [y, row] : rows) EXPECT_TRUE(row.size() == 3 || &row == &last) << y;
    // The sum of the outer positions is twice the middle. A full row at 0, 100 and 200 gives 200,
    // and so do two buttons at 50 and 150.
    EXPECT_EQ(last.front() + last.back(), first.front() + first.back());
}

TEST_F(SystemTest, EnterSendsAGiftCodeOnlyWhereATapWould) {
    start();
    auto& stage = stage::World::current().get<stage::Stage>();
    play("tap btn_system\n tap btn_exchange_code\n type codeTxt WELCOME");
    // Enter is pressed again before the answer is there, and once more while the dialog is open. A
    // tap would do nothing at either time, so only one request may go out.
    for (int repeat = 0; repeat < 3; ++repeat) stage.keyPressed(SDLK_RETURN);
    play("dialog 20000\n step 1000");
    stage.keyPressed(SDLK_RETURN);
    play("step 1000\n dialog 20000\n yes");
    EXPECT_EQ(requestCount<CGiftKeyUseRequest>(), 1);
}

TEST_F(SystemTest, AnotherGameOpensInTheBrowser) {
    start();
    std::string opened;
    // Takes the place of the real browser and keeps the address; true reports that it opened.
    stage::World::current().get<stage::Browser>().opener = [&](const std::string& address) {
        opened = address;
        return true;
    };
    play(
        "tap btn_system\n tap btn_system_more_game\n step 500\n tap SystemMoreGameItem#2\n step 500\n wait "
        "SystemMoreGameItem");
    EXPECT_THAT(opened, testing::EndsWith("games.html#caravan"));
}

TEST_F(SystemTest, TheServersNoticeIsShown) {
    start();
    SSystemCommonConfirm notice;
    notice.description = "The yard closes at ten.";
    push(notice);
    EXPECT_THAT(driver().dialog(), HasSubstr(notice.description));
}

TEST_F(SystemTest, BindingTakesTwoRequestsAndTheNewAccountLogsIn) {
    openBinding();
    // Each field has its own fault: an address without a full domain, five letters, and a
    // repetition that differs. The last tap leaves the third field, so that it is checked too.
    play(
        "type txt_email lord@example\n type txt_password short\n type txt_comfirm_password other\n tap "
        "txt_email");
    play(
        "expect txt_tips Email Information Error\n expect txt_tips shorter than 6\n expect txt_tips not the "
        "same\n save binding.png");
    EXPECT_FALSE(canBind());

    auto& kept = account();
    // The account outlives this test, so its name is kept here and put back at the end. With the
    // empty name only the device leads to it, until binding gives it a new one.
    const std::string oldName = std::exchange(kept.name, "");  // known only by his device
    fillIn();
    play("tap btn_bind\n dialog New account is: lord@example.com\n yes\n expect yes_bind lord@example.com");
    const std::string digest = lastRequest<CSystemBindAccountRequest>().password;
    EXPECT_NE(digest, "secret");
    // Both steps and the next login must carry the same digest, or the new account could not log
    // in. The password as typed stays with the AccountManager alone.
    EXPECT_EQ(lastRequest<CSystemBindAccountModifyComfirm>().password, digest);
    EXPECT_EQ(LoginModule::instance().msgLogin.passwd, digest);
    EXPECT_EQ(AccountManager::instance().password(), "secret");

    const std::string id = user().id;
    driver().logInAgain();
    // The new name has to lead to the same player and not to a fresh one.
    EXPECT_EQ(user().id, id);
    kept.name = oldName;
}

TEST_F(SystemTest, ARefusedSecondStepGivesTheOldAccountBack) {
    openBinding();
    // A copy, to be compared after the client has changed its login and changed it back.
    const CMsgLogin before = LoginModule::instance().msgLogin;
    // The first step is answered here without reaching the server, so the form goes on to the
    // second, which the server then refuses.
    answerNext<CSystemBindAccountRequest>(bindAnswer(SSystemBindAccountResponse::STATUS_CHECK_SUCCESS));
    fillIn();
    play("tap btn_bind\n dialog Already bound\n yes");
    EXPECT_EQ(requestCount<CSystemBindAccountModifyComfirm>(), 1);
    // The form must stay usable, so that another address can be tried.
    EXPECT_TRUE(canBind());
    EXPECT_EQ(AccountManager::instance().accountId(), before.account);
    EXPECT_EQ(AccountManager::instance().password(), "practice");
    EXPECT_EQ(LoginModule::instance().msgLogin.account, before.account);
    EXPECT_EQ(LoginModule::instance().msgLogin.passwd, before.passwd);
    play("tap PanelBindAccount.btn_back\n expect yes_bind practice@example.com");
}

TEST_F(SystemTest, ACardGainedMeanwhileHasItsColoursInTheHandbook) {
    // Taken out before start(), so the client begins without this card.
    std::erase(player().handBookHero, "wei02_04");
    start();
    const auto cards = HandBookManager::instance().getHeroHandBook(1);
    // The place in the list is also the number in the name of the card's node.
    const auto place = std::ranges::find(cards, "wei02_04", &ShareCardData::id) - cards.begin();
    // Opens the handbook anew each time and leaves it again, so both checks see it freshly drawn
    // within the same login.
    const auto isGrey = [&] {
        play("tap btn_hand_book");
        const bool grey = driver().find("card_" + std::to_string(place) + ".card")->grey();
        play("tap btn_back");
        return grey;
    };
    play("tap btn_system");
    EXPECT_TRUE(isGrey());
    play("tap btn_exchange_code\n type codeTxt WELCOME\n tap btn_confirm\n yes\n tap btn_back");
    EXPECT_FALSE(isGrey());
}

}  // namespace
}  // namespace talvek
