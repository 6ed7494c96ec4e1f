/*
 * Checks how small displays of amounts and names show, colour and place their contents, and how
 * text is read as a whole number. Each test builds a display directly, gives it values and reads
 * its child nodes, with no taps or time involved. The expected places are worked out from the
 * measured widths, so they hold for any font.
 */
#include "talvek/ui/share/amounts.h"

#include "stage/palette.h"
#include "talvek/ui/share/hero_title.h"
#include "talvek/ui/share/share_border_text.h"
#include "talvek/ui/share/share_btn_number.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/share/shown_number.h"
#include "tests/support/ui_world.h"

namespace talvek {
namespace {

struct AmountsTest : testing::Test {
    tests::UiWorld ui;
};

TEST_F(AmountsTest, ABadgeHidesWhenThereIsNothingToCount) {
    ShareBtnNumber badge;
    const double narrow = badge.child("bg").width();
    struct Case {
        const char* number;
        bool visible;
    };
    // A lone zero, an empty text and a word hide the badge, while "0/5" stays visible although it
    // begins with zero.
    for (const auto& [number, visible] :
         {Case{"3", true}, Case{"0", false}, Case{"0/5", true}, Case{"", false}, Case{"new", false}}) {
        badge.setNumber(number);
        EXPECT_EQ(badge.visible(), visible) << number;
    }
    badge.setNumber("12345");
    // The background is 10 wider than the number as soon as that exceeds its first width.
    const double wide = badge.child("num").width() + 10;
    EXPECT_GT(wide, narrow);
    EXPECT_EQ(badge.child("bg").width(), wide);
    badge.setNumber("1");  // and stays in the middle of the wide one
    EXPECT_EQ(badge.child("bg").width(), wide);
    // Halves are cut off: a number 20 wide on a background of 61 stands at 20.
    EXPECT_EQ(badge.child("num").x(), int((wide - badge.child("num").width()) / 2));
}

TEST_F(AmountsTest, ACostIsRedWhenItIsTooHigh) {
    MoneyConsume amounts;
    const auto colour = [&] { return amounts.child("consumeMoneyNumber").children()[0]->tint(); };
    // Having exactly as much as it costs is enough; one less turns the number red.
    amounts.setMoney(100, 100);
    EXPECT_EQ(colour(), stage::Colour(0xDDC943));
    amounts.setMoney(99, 100);
    // The expected red goes through the palette, as the shown shade may differ from the plain
    // value.
    EXPECT_EQ(colour(), stage::World::current().get<stage::Palette>().shown(0xFF0000));
}

TEST_F(AmountsTest, ANameAndItsStrengthStandInTheMiddleTogether) {
    HeroTitle title("HeroTitle02");
    auto &name = title.child("hero_name"), &level = title.child("strengthenLv");
    title.setInfo("Ren Hu");
    EXPECT_EQ(name.x(), 8 + int((280 - name.width()) / 2));
    EXPECT_FALSE(level.visible());
    title.setInfo("Ren Hu", 3);
    // Name and strength are centred as one block in the 280 units that begin at 8. Widths of 100
    // and 40 put the name at 78 and the strength at 181; the gap of 3 is left out of the centring.
    EXPECT_EQ(name.x(), 8 + int((280 - name.width() - level.width()) / 2));
    EXPECT_EQ(level.x(), name.x() + name.width() + 3);
}

TEST_F(AmountsTest, ASlotShowsWhatBelongsThere) {
    ShareYellowGrid9 large("ShareYellowLargeGrid9"), small("ShareYellowSmallGrid9");
    EXPECT_EQ(large.child("slot_bg").width(), 233);
    EXPECT_EQ(large.child("slot_bg").height(), 310);
    EXPECT_FALSE(small.child("plus_icon").visible());
    small.setType(ShareYellowGrid9::WEAPON_SLOT);
    // The second type replaces the picture of the first instead of adding to it.
    small.setType(ShareYellowGrid9::SKILL_SLOT);
    ASSERT_EQ(small.child("slot_bg").children().size(), 1u);
    EXPECT_EQ(small.child("slot_bg").children()[0]->name(), "skill_slot_bg");
    small.setAutoBg(stage::make());
    // A null picture clears the slot.
    small.setAutoBg(nullptr);
    EXPECT_TRUE(small.child("icon_mc").children().empty());
}

TEST(ShownNumber, ReadsWholeNumbers) {
    struct Case {
        const char* text;
        int number;
    };
    // A sign and blanks around the number are allowed and a fraction is cut off, not rounded. What
    // is not a finite number as a whole gives 0, so "3/5" is not read as 3.
    for (const auto& [text, number] : {Case{"42", 42}, Case{"+7", 7}, Case{" -3 ", -3}, Case{"2.9", 2},
                                       Case{"3/5", 0}, Case{"", 0}, Case{"nan", 0}, Case{"inf", 0}})
        EXPECT_EQ(wholeNumber(std::string_view(text)), number) << text;
}

}  // namespace
}  // namespace talvek
