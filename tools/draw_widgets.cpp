// Shows the widgets that all screens share, in every state that code can give them:
//
//     draw_widgets GAME-FOLDER picture.png               one sheet of them all
//     draw_widgets GAME-FOLDER picture.png 1080 2340     a list between the bars, on a screen of that size
//     draw_widgets GAME-FOLDER picture.png 1080 2340 cards10     a dialog; an unknown name lists them all
#include <cstdlib>
#include <iostream>
#include <map>

#include "sheet.h"

#include "stage/driver.h"
#include "stage/image.h"
#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/animation/level_open_animation.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/confirm/panel_confirm.h"
#include "talvek/ui/share/amounts.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/hero_title.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_auto_bottom.h"
#include "talvek/ui/share/share_border_text.h"
#include "talvek/ui/share/share_bottom_btn.h"
#include "talvek/ui/share/share_btn_number.h"
#include "talvek/ui/share/share_check_box.h"
#include "talvek/ui/share/share_exp.h"
#include "talvek/ui/share/share_off_and_on.h"
#include "talvek/ui/share/share_text.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/ui_main_bottom.h"
#include "talvek/ui/ui_main_top.h"

using namespace talvek;

namespace {

// Looks the symbols up in the current world at each call, so it can be used only while the World
// in main exists.
stage::Symbols& symbols() {
    return stage::World::current().get<stage::Symbols>();
}

// Sample values for the top bar. The level of 9 belongs together with the 10 that showScreen gives
// the mall button: the player is one level short.
UIMainTopData player() {
    UIMainTopData data;
    data.nickname = "Lady Mei";
    data.rank = "Lieutenant";
    data.level = 9;
    data.energy = 4;
    data.energyMax = 60;
    data.energyRecTime = 250;
    data.experience = 1234;
    data.experienceMax = 5000;
    data.money = 1'212'450;
    data.cash = 380;
    data.loyalty = 75;
    data.kingdom = 1;
    return data;
}

// Makes sample cards whose fields repeat at different lengths, so that a few cards show many
// combinations: names after 3, amounts after 4, colours and strengthening after 6, pictures after
// 9. Card 0 is "Ren Hu" with wei01_03, colour 6, level 1, strengthening 4 and amount 1; card 3 has
// the same name but wei04_03, colour 3, level -1, strengthening 1 and amount 250,000. The same
// count gives the same cards, which keeps pictures comparable between runs.
std::vector<ShareCardData> cards(int count) {
    const char* names[] = {"Ren Hu", "Greater Strengthening Stone Fragment", "Lady of the Southern Lakes"};
    const int amounts[] = {1, 100, 3, 250'000};
    std::vector<ShareCardData> made(count);
    for (int i = 0; i < count; ++i) {
        made[i].name = names[i % 3];
        made[i].smallResID = "wei0" + std::to_string(i % 9 + 1) + "_03";
        made[i].color = 6 - i % 6;
        // Every fourth card gets -1, the others a level from 1 to 100: card 9 gets 1 + 99 = 100,
        // card 10 gets 1 + 110 % 100 = 11.
        made[i].level = i % 4 == 3 ? -1 : 1 + i * 11 % 100;
        made[i].strengthenLv = (i + 4) % 6;
        made[i].amount = amounts[i % 4];
    }
    return made;
}

// The count also selects the money shown, so each number of cards tests a different mix: 1 has
// neither silver nor cash, 3 has 12,500 and a negative cash of -50, and 10 or 20 have the silver
// alone.
void showRewards(int count) {
    ConfirmUiData data;
    data.titleStr = "Rewards";
    data.txt01 = "The chest held:";
    data.cardAry = cards(count);
    data.money = count == 1 ? 0 : 12'500;
    data.cash = count == 3 ? -50 : 0;
    data.isReward = true;
    ConfirmModule::instance().showConfirmPanel(data);
}

// Fills the older panel with the same cards and texts whatever its type, so differences between
// the pictures come from the type alone. The panel is shown first and then fetched to be filled.
void showOlder(PanelConfirm::Type type) {
    UIMain::instance().showConfirmPanel();
    auto& panel = UIMain::instance().getClientPanel<PanelConfirm>(UiConstant::PANEL_CONFIRM);
    // Both answers share one callback that does nothing, since no one presses them here.
    const PanelConfirm::Callback answer(&panel, "nothing", [] {});
    panel.setPanelType(type);
    panel.setSmallCards(cards(7), 0, 100, 5);
    panel.setInpourText("A line below the block");
    panel.setTextString("Your bag", "There is no room for more.", answer, answer);
}

// Runs the dialog of that name. The functions refer to local variables, which works because the
// chosen one is called before this function returns; none of them may be kept for later.
void showDialog(const std::string& name) {
    auto& confirm = ConfirmModule::instance();
    const std::string words = "The army has marched for nine days, and the granaries are nearly empty. ";
    const std::map<std::string, std::function<void()>> dialogs{
        {"line", [&] { confirm.showSimpleConfirmPanel("Level up", "Not enough silver."); }},
        {"tale",
         [&] {
             std::string tale;
             // Fourteen times 72 characters make about a thousand, a long text against the single
             // short line of "line".
             for (int i = 0; i < 14; ++i) tale += words;
             confirm.showSimpleConfirmPanel("News", tale);
         }},
        {"cards1", [] { showRewards(1); }},
        {"cards3", [] { showRewards(3); }},
        {"cards10", [] { showRewards(10); }},
        {"cards20", [] { showRewards(20); }},
        {"choice", [&] { confirm.artOfWarBookFull(); }},
        {"olderHeroes", [] { showOlder(PanelConfirm::TYPE_HERO_BAG_FULL); }},
        {"olderEquipment", [] { showOlder(PanelConfirm::TYPE_EQUIP_BAG_FULL); }},
        {"olderCards", [] { showOlder(PanelConfirm::TYPE_SMALL_CARDS); }},
        {"toast", [&] { confirm.showFastConfirmPanel(words); }},
        {"waiting", [] { UIMain::instance().showConnectingAnimation(); }},
    };
    // An unknown name ends in an exception that lists the known ones, and main prints it instead
    // of saving a picture. The map sorts them as text, so cards10 and cards20 come before cards3.
    if (dialogs.contains(name)) return dialogs.at(name)();
    std::string known = "The dialogs are:";
    for (const auto& dialog : dialogs) known += " " + dialog.first;
    throw std::runtime_error(known);
}

// Puts the shared widgets on one sheet, group by group. The functions given to add() bring a
// widget into the state to be shown, and several capture loop variables by reference, so they have
// to run before add() returns. Rows added here must fit into the fixed height with which main
// opens the stage.
void fill(Sheet& sheet) {
    for (const auto& card : cards(8))
        sheet.add<SharePropsCard>("SharePropsCard", [&](SharePropsCard& small) { small.initByUiData(card); });
    sheet.newRow();
    using Button = DisableStyleSimpleButton;
    for (const auto* button :
         {"BtnConfirm", "BtnLeaderSkillCash", "BtnViewReward", "BtnParade", "BtnArenaRefresh",
          "BtnMoraleUpFill", "BtnArtofwarAllPractice", "BtnBoss", "BtnMallEntranceVip"}) {
        // Three of each button: untouched, pressed and disabled. The press is raised with no
        // release after it, so the second stays as it looks under a finger.
        sheet.add<Button>(button);
        sheet.add<Button>(button, [](Button& pressed) { pressed.raise(stage::on::press); });
        sheet.add<Button>(button, [](Button& disabled) { disabled.setEnabled(false); });
    }
    sheet.newRow();
    for (const auto* type :
         {"hero_slot", "head_slot", "armor_slot", "weapon_slot", "skill_slot", "props_slot"})
        sheet.add<ShareYellowGrid9>("ShareYellowSmallGrid9",
                                    [&](ShareYellowGrid9& slot) { slot.setType(type); });
    // The weapon slot again, now with the plus sign, to compare with the plain one in the loop
    // above.
    sheet.add<ShareYellowGrid9>("ShareYellowSmallGrid9", [](ShareYellowGrid9& slot) {
        slot.setType(ShareYellowGrid9::WEAPON_SLOT);
        slot.setPlusIconIsShow(true);
    });
    for (const auto* card : {"ShareYellowCommonGrid9", "ShareYellowCommon2Grid9", "ShareYellowLargeGrid9"})
        sheet.add<ShareYellowGrid9>(card, [](ShareYellowGrid9& slot) { slot.setPlusIconIsShow(true); });
    sheet.newRow();

    for (const auto* badge : {"ShareBtnNumber", "ShareBtnRedNumber"}) {
        // Texts from one to five characters, one with a slash, show how the badge copes with its
        // contents. setNumber takes text, not a number.
        for (const auto* number : {"3", "12", "2/5", "12345"})
            sheet.add<ShareBtnNumber>(badge, [&](ShareBtnNumber& shown) { shown.setNumber(number); });
    }
    sheet.add<HeroBodyguardNum>("HeroBodyguardNum", [](HeroBodyguardNum& shown) { shown.setNum(3); });
    sheet.add<ShortAmount>("ShortAmount", [](ShortAmount& shown) { shown.setAmount(12); });
    sheet.add<ShareExp>("ShareExp", [](ShareExp& bar) {
        bar.setCurExp(0.4);
        bar.setLvupExp(0.75);
    });
    sheet.newRow();
    sheet.add<HeroTitle>("HeroTitle01", [](HeroTitle& title) { title.setInfo("Ren Hu", 12); });
    sheet.add<HeroTitle>("HeroTitle02", [](HeroTitle& title) {
        title.setNameColor(0xC068CF);
        title.setInfo("Master Yuan");
    });
    sheet.add<SharePriceMoney>("SharePriceMoney", [](SharePriceMoney& price) { price.setPrice(12'500); });
    sheet.newRow();
    // The price stays the same while the second amount lies once below it and once above, so both
    // results of comparing them can be seen.
    sheet.add<MoneyConsume>("MoneyConsume", [](MoneyConsume& cost) { cost.setMoney(12'500, 800); });
    sheet.add<MoneyConsume>("MoneyConsume", [](MoneyConsume& cost) { cost.setMoney(12'500, 80'000); });
    for (const int mode : {0, 1, 2}) {
        sheet.add<ShareCheckBox>("ShareCheckBox", [&](ShareCheckBox& slider) {
            // The highest mode is at least 1 and is set before the current one, so the current
            // mode never exceeds it: the pairs of highest and current are 1 and 0, 1 and 1, 2 and
            // 2.
            slider.setMaxMode(std::max(mode, 1));
            slider.setCurrMode(mode);
        });
    }
    // First the switch as it is created, then the same one turned on.
    sheet.add<ShareOffAndOn>("ShareOffAndOn");
    sheet.add<ShareOffAndOn>("ShareOffAndOn", [](ShareOffAndOn& flip) { flip.setOffAndOn(true); });
    sheet.newRow();

    sheet.add<ShareBottomBtn>("ShareBottomBtn", [](ShareBottomBtn& tab) {
        tab.setPic(symbols().create("CardsBagOtherIcon"));
        tab.setDisabled(true);
    });
    sheet.add<ShareBottomBtn>("ShareBottomBtn", [](ShareBottomBtn& tab) {
        tab.setPic(symbols().create("ArtOfWarIcon"));
        tab.setNumIsRed(true);
        tab.setNumber("4");
    });
    sheet.add<ShareAutoBottom>("ShareAutoBottom", [](ShareAutoBottom& tabs) {
        tabs.setAutoBtn({symbols().create("CardsBagHeroIcon"), symbols().create("CardsBagEquipIcon"),
                         symbols().create("CardsBageMaterialIcon"), symbols().create("CardsBagOtherIcon")});
        // The second of the four icons is selected, as the index counts from 0. The opening
        // animation needs time to run, which main gives with a step before it saves the picture.
        tabs.setSelectIndex(1);
        tabs.showOpenAni(12, 2);
    });
    // Built directly from its class with a form to choose, so it goes onto the sheet through
    // place() rather than by a symbol's name through add().
    auto campaign = stage::make<LevelOpenAnimation>(LevelOpenAnimation::Form::bottom);
    campaign->show();
    sheet.place(campaign, "LevelOpenAnimation");
    sheet.newRow();
    // Both texts get the same width of 220, so one shows the break into lines and the other a
    // single line. The first entry spells out std::pair to give the list its type; the second can
    // then do with braces.
    for (const auto& [words, width] :
         {std::pair("Outlined and long enough for two lines", 220.0), {"Outlined", 220.0}}) {
        sheet.add<ShareBorderText>("ShareBorderText",
                                   [&, width = width, words = words](ShareBorderText& text) {
                                       text.setAlign(stage::TextAlign::centre);
                                       text.setMultilineW(width);
                                       text.text(words);
                                   });
    }
    sheet.add<ShareText>("ShareText", [](ShareText& text) { text.setText("With a shadow"); });
}

struct City : Record {
    std::string id;
};
// A row of the list on the symbol "ExampleRow", which has to contain a text field called txtName.
// The list hands over the City for the row through initData.
struct CityItem : ListItemOf<City> {
    CityItem() : ListItemOf("ExampleRow") {}
    void initData(City& city) override { child<stage::TextField>("txtName").setText(city.id); }
};

// A screen as players see it: the player of level 9, a list, and a mall that opens later.
void showScreen(stage::Driver& driver, int width, int height) {
    auto& ui = UIMain::instance();
    // The size comes first because the background, the list and its position are all worked out
    // from the new width and height.
    ui.setSize(width, height);
    stage::World::current().get<stage::Stage>().ui()->addChild(ui.shared_from_this());
    auto ground = symbols().create("background_wall");
    // The background is drawn for a height of 960: a new height of 1440 scales it by 1.5.
    ground->setScale(ui.getUIMainNewHeight() / 960);
    // Index 0 puts the background behind everything, and index 1 below puts the list directly in
    // front of it, behind whatever else the main screen holds.
    ui.addChildAt(ground, 0);
    const auto shown = stage::make<SingleSelectListPanel>();
    ui.addChildAt(shown, 1);
    auto& list = *shown;
    // All 30 entries point to one and the same City, because the vector copies the pointer. Naming
    // the first therefore names every row.
    std::vector<std::shared_ptr<City>> cities(30, std::make_shared<City>());
    cities[0]->id = "Luoyang";
    // What remains between the upper and the lower bar is the height of the list.
    const double room = ui.getUIMainNewHeight() - UiConstant::UI_TOP_HEIGHT - UiConstant::UI_BOTTOM_HEIGHT;
    // Centres a column 640 wide: at a new width of 720 it starts at 40.
    list.setPosition((ui.getUIMainNewWidth() - 640) / 2, UiConstant::UI_TOP_HEIGHT);
    list.initData({.data = cities, .dispClazz = &rowsOf<CityItem>, .height = int(room)});
    list.setTitleText("Choose a city");
    list.setPic(symbols().create("icon_campaign"));
    list.txt01().setText("30 cities wait for a governor.\nEach pays a tithe every morning.");
    list.txt02().setText("Governors at hand");
    list.txt03().setText("3/5");
    list.show();
    ui.showPanel(UiConstant::PANEL_HOME, UIMain::Bars::both);
    ui.getPanel(UiConstant::PANEL_HOME)->hide();  // only its bars are wanted
    // The bars are filled only after showPanel has been asked for both of them.
    ui.getClientPanel<UIMainTop>(UiConstant::UIMAIN_TOP).initUITop(player());
    ui.getClientPanel<UIMainBottom>(UiConstant::UIMAIN_BOTTOM).setBtnMallIsEnabled(false, 10);
    // Time passes before the taps so that the screen has settled, and again afterwards so that
    // what they start can be seen in the picture.
    driver.step(700);
    driver.tap("mouse_mc");
    driver.tap("mallMouse");
    driver.step(600);
}

}  // namespace

int main(int count, char** words) {
    // The count includes the program's own name, so 3 means the sheet, 5 a screen and 6 a screen
    // with a dialog. With 4 there is a width but no height.
    if (count != 3 && count != 5 && count != 6) {
        std::cerr << "draw_widgets GAME-FOLDER PICTURE.png [WIDTH HEIGHT [DIALOG]]\n";
        return 2;
    }
    stage::World world({words[1], {}});
    StringTable::setLanguage(StringTable::EN);
    auto& stage = world.get<stage::Stage>();
    // Shared by both modes and needed before any widget is made: the timer is set up with the
    // opened stage, and the symbol classes are added last.
    const auto open = [&](int width, int height) {
        stage.open({"", width, height, stage::Stage::Window::Screen::none});
        stage.setBackground(0x3A2413);
        GlobalTimer::instance().initialize(stage);
        addSymbolClasses(symbols());
    };
    try {
        if (count >= 5) {
            const int width = std::atoi(words[3]), height = std::atoi(words[4]);
            open(width, height);
            stage::Driver driver(stage);
            showScreen(driver, width, height);
            // The dialog comes after the screen so that it lies over a finished one, and gets 800
            // of its own to open.
            if (count == 6) showDialog(words[5]);
            if (count == 6) driver.step(800);
            driver.savePicture(words[2]);
        } else {
            Sheet sheet;
            // Here the stage opens before the widgets exist, so its height can't follow from them
            // and is fixed. Whatever is placed below 2400 is missing from the picture.
            open(int(sheet.width), 2400);
            stage::Driver driver(stage);
            fill(sheet);
            stage.ui()->addChild(sheet.node);
            driver.step(500);
            driver.savePicture(words[2]);
        }
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
    return 0;
}
