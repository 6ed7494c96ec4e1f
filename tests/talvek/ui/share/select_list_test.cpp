/*
 * Checks the lists from which a player picks one row or several, and the title bar that carries
 * their buttons. Cities serve as records and CityItem turns each into a row; the panels get the
 * shared list of records and the function that makes the rows. A list needs its records before it
 * can show rows, and the tests step the time on after showing it before they tap.
 */
#include "stage/text_field.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/multiple_select_list_panel.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_border_text.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "tests/support/ui_world.h"

namespace talvek {
namespace {

struct City : Record {
    City(std::string id, std::string name) : id(std::move(id)), name(std::move(name)) {}
    std::string id, name;
};
using Cities = std::vector<std::shared_ptr<City>>;

struct CityItem : ListItemOf<City> {
    CityItem() : ListItemOf("ExampleRow") {}
    void initData(City& city) override {
        // The row takes the id as its node name, which is how the tests find and tap it.
        setName(city.id);
        child<stage::TextField>("txtName").setText(city.name);
    }
};

struct SelectListTest : testing::Test, stage::Listener {
    tests::UiWorld ui;
    std::shared_ptr<Cities> cities = std::make_shared<Cities>();
    tests::Witness<int> pages;
    std::vector<std::string> picked;

    void found(int amount) {
        for (int i = 0; i < amount; ++i)
            cities->push_back(
                std::make_shared<City>("city" + std::to_string(i), "City " + std::to_string(i)));
    }
    void pick(const std::shared_ptr<Record>& city) {
        // The panel hands back a plain Record, which has to be a City here, as the cast gives null
        // for anything else.
        picked.push_back(std::dynamic_pointer_cast<City>(city)->id);
    }
};

TEST_F(SelectListTest, PicksOneRow) {
    found(25);
    const auto list = ui.add<SingleSelectListPanel>("SingleSelectListPanel");
    list->registerConfirmCallback({this, &SelectListTest::pick});
    list->registerChangeListPageCallback(pages.callback());
    list->setTitleText("Cities");
    list->show();  // without records there is only the title
    EXPECT_FALSE(list->listPanel());
    list->initData({.data = cities, .dispClazz = &rowsOf<CityItem>});
    // The page is chosen before the list is shown, and showing must keep it and tell it to the
    // callback.
    list->setPageIndex(1);
    list->show();
    EXPECT_EQ(list->pageIndex(), 1);
    EXPECT_EQ(pages.told.front(), std::tuple(1));
    ui.driver.step(500);
    ui.driver.tap("city21");
    EXPECT_EQ(picked, std::vector<std::string>{"city21"});

    // The row is found by its id, so a new record with the same id is enough to change the name.
    list->refreshListItem(std::make_shared<City>("city21", "Chang'an"));
    EXPECT_EQ(ui.driver.text("city21.txtName"), "Chang'an");
    list->removeListItem<City>("city24");
    // An unknown id is passed over. One of the 25 records is gone from the shared list itself, not
    // just from the panel.
    list->removeListItem<City>("nowhere");
    EXPECT_EQ(cities->size(), 24u);

    list->hide();
    // Hiding twice does no harm, and the rows are gone after it.
    list->hide();
    EXPECT_EQ(ui.driver.text("list_mc"), "");
    list->show();
    ui.driver.step(500);
    // The list comes back on the page it was left on.
    EXPECT_TRUE(ui.driver.sees("city21"));
}

TEST_F(SelectListTest, ScreensAddButtonsFromTheRight) {
    const auto button = [&] { return ui.symbols.create<DisableStyleSimpleButton>("BtnSell"); };
    SelectListTitle title;
    const auto first = button();
    title.setAutoBtn(first);
    // The first button added to the bare title stands at 370.
    EXPECT_EQ(first->x(), 370);

    // Here the screen brings its own buttons and the built-in one for going back is hidden. The
    // first therefore goes to 503 and the second 133 further left, to 370.
    SingleSelectListPanel own(SingleSelectListPanel::Buttons::own);
    const auto back = button(), more = button();
    own.setAutoBtn(back);
    own.setAutoBtn(more);
    EXPECT_EQ(back->x(), 503);
    EXPECT_EQ(more->x(), 370);
    EXPECT_FALSE(own.child("hero_list_title.btn_back").visible());
}

TEST_F(SelectListTest, PicksSeveralRows) {
    struct : stage::Listener {
        std::string log;
        void row(ListItem& item) { log += item.name() + " "; }
        void done() { log += "done"; }
    } screen;
    const auto list = ui.add<MultipleSelectListPanel>("MultipleSelectListPanel");
    const auto& confirm = list->child<stage::Button>("list_title.btn_confirm");
    list->registerSelectItemCallback({&screen, &decltype(screen)::row});
    list->registerConfirmCallback({&screen, &decltype(screen)::done});
    // With no records there is nothing to confirm, so the button is disabled. The list has to be
    // handed over again once it is filled.
    list->initData(cities, rowsOf<CityItem>, 640, 800);
    EXPECT_FALSE(confirm.enabled());
    found(3);
    list->initData(cities, rowsOf<CityItem>, 640, 800);
    list->show();
    ui.driver.step(300);
    ui.driver.tap("city2");
    ui.driver.tap("city0");
    ui.driver.tap("btn_confirm");
    // Rows are told in the order of the taps and not in that of the list, and the confirmation
    // comes last.
    EXPECT_EQ(screen.log, "city2 city0 done");
}

}  // namespace
}  // namespace talvek
