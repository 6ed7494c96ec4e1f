/*
 * Draws the player's values into the named children of the bar and plays the short show of the
 * experience details. initUITop draws everything and lets refreshUITop work from then on;
 * refreshUITop compares new data with shown_ and calls the methods for what differs. The change
 * methods can also be called directly, and they write shown_ themselves, so a later refresh does
 * not draw the same value twice. The details run in a circle: a tap shows them, a timer starts the
 * hiding clip, and the end of that clip makes the bar ready for the next tap.
 */
#include "talvek/ui/ui_main_top.h"

#include <algorithm>
#include <cstdio>

#include "talvek/core/display/util/display_util.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/core/util/bounded.h"
#include "talvek/game/constant.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/share/share_border_text.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr int fullBar = 430;
constexpr double detailsStay = 3000;

// A part of the full bar. What lies beyond the maximum is full.
void fillBar(stage::Node& bar, std::int64_t value, std::int64_t maximum) {
    // A share of one half gives a width of 215. At zero the bar is hidden instead of being set to
    // no width.
    const double width = shareOf(value, maximum) * fullBar;
    bar.setVisible(width > 0);
    if (width > 0) bar.setWidth(width);
}

// "24.6%", cut, and without a zero behind the point.
std::string percentage(std::int64_t value, std::int64_t maximum) {
    // The share is counted in tenths of a percent, and whole division cuts the rest: 1 of 3 gives
    // 333 and so "33.3%", 1 of 2 gives 500 and so "50%". The 64 bits leave room for an int times
    // 1000. A maximum of zero gives "0%" rather than a division by zero.
    const auto tenths = maximum > 0 ? value * 1000 / maximum : 0;
    const std::string whole = std::to_string(tenths / 10);
    return tenths % 10 == 0 ? whole + "%" : whole + "." + std::to_string(tenths % 10) + "%";
}

}  // namespace

TALVEK_SYMBOL(UIMainTop)

UIMainTop::UIMainTop() : DisplayBase("UIMainTop"), needMc_(find("needMc")) {
    using Number = ShareNumberConst;
    struct Style {
        const char *child, *style;
        Number::Align align;
        stage::Colour colour;
    };
    // A dot in a name leads to a child within a child. The paths through needMc hold here because
    // the details have not yet been moved into a clip.
    for (const auto& [name, style, align, colour] : {
             Style{"ui_top_lv", Number::NUMBER_PIXELS_24, Number::ALIGN_LEFT, 0x4ABDFF},
             Style{"ui_top_energynum", Number::NUMBER_PIXELS_24, Number::ALIGN_RIGHT, 0xDDC943},
             Style{"ui_top_money", Number::NUMBER_PIXELS_24, Number::ALIGN_LEFT, 0xDDC943},
             Style{"ui_top_gold", Number::NUMBER_PIXELS_24, Number::ALIGN_LEFT, 0xBB73FF},
             Style{"ui_top_loyalty", Number::NUMBER_PIXELS_24, Number::ALIGN_LEFT, 0x67E089},
             Style{"energy_regen_time", Number::NUMBER_PIXELS_18, Number::ALIGN_LEFT, 0xFFFF00},
             Style{"needMc.curExp", Number::NUMBER_PIXELS_18, Number::ALIGN_LEFT, 0xFFFF00},
             Style{"needMc.needExp", Number::NUMBER_PIXELS_18, Number::ALIGN_LEFT, 0xFFFF00},
         }) {
        auto& number = child<ShareNumber>(name);
        number.setStyle(style);
        number.setAlign(align);
        number.setColor(colour);
    }
    auto &rank = child<ShareBorderText>("ui_top_rank"), &nickname = child<ShareBorderText>("ui_top_name");
    for (auto* text : {&rank, &nickname}) {
        text->setSize(24);
        text->setTextType(ShareBorderText::FONT_CLASS_CHINESE);
    }
    rank.setColor(0xFFE84F);
    nickname.setAlign(stage::TextAlign::right);

    // The details stay transparent until the first tap, when showExperienceDetails sets them to 1.
    needMc_->setAlpha(0);
    child("mouse_mc").listen(stage::on::tap, this, &UIMainTop::showExperienceDetails);
    child("cash_mouse_mc").listen(stage::on::tap, this, &UIMainTop::cashTapped);
}

void UIMainTop::setSize(double width, double) {
    // Centres the 640 wide bar and cuts to a whole number: a width of 1136 gives 248. A narrower
    // screen gives a negative x, so both ends are cut off alike.
    setX(int((width - 640) / 2));
}

// ---------------------------------------------------------------- values

void UIMainTop::initUITop(const UIMainTopData& data) {
    // From here on refreshUITop has something to compare with. The nickname and the kingdom are
    // drawn in this method and not in a refresh.
    filled_ = true;
    shown_ = data;
    changeEnergy(data.energy, data.energyMax);
    changeExperience(data.experience, data.experienceMax);
    drawKingdom(data.kingdom);
    changeLevel(data.level);
    changeLoyalty(data.loyalty);
    changeMoney(data.money);
    changeCash(data.cash);
    changeRank(data.rank);
    child<ShareBorderText>("ui_top_name").text(data.nickname);
    setRegenTime(data.energyRecTime);
    child("uiBg").ignoreTaps();
    setTakesTaps(false);
}

void UIMainTop::refreshUITop(const UIMainTopData& data) {
    if (!filled_) return;
    // Bar and text need both numbers, so a change of either one draws the pair again.
    if (data.energy != shown_.energy || data.energyMax != shown_.energyMax)
        changeEnergy(data.energy, data.energyMax);
    if (data.experience != shown_.experience || data.experienceMax != shown_.experienceMax)
        changeExperience(data.experience, data.experienceMax);
    if (data.energyRecTime != shown_.energyRecTime) setRegenTime(data.energyRecTime);
    if (data.level != shown_.level) changeLevel(data.level);
    if (data.money != shown_.money) changeMoney(data.money);
    if (data.loyalty != shown_.loyalty) changeLoyalty(data.loyalty);
    if (data.cash != shown_.cash) changeCash(data.cash);
    if (data.rank != shown_.rank) changeRank(data.rank);
    shown_ = data;
}

// With 120 of 100 the bar is full, the text reads "120/100" and the time is hidden. It is hidden
// at exactly 100 too, since nothing is left to wait for.
void UIMainTop::changeEnergy(int energy, int energyMax) {
    shown_.energy = energy;
    shown_.energyMax = energyMax;
    fillBar(child("ui_top_energybar"), energy, energyMax);
    child<ShareNumber>("ui_top_energynum")
        .setNumber(std::to_string(energy) + "/" + std::to_string(energyMax));
    for (const auto* name : {"energy_regen_time", "energy_regen_text"})
        child(name).setVisible(energy < energyMax);
}

void UIMainTop::changeExperience(int experience, int experienceMax) {
    shown_.experience = experience;
    shown_.experienceMax = experienceMax;
    fillBar(child("ui_top_expbar"), experience, experienceMax);
    drawExperienceDetails(experience, experienceMax);
}

void UIMainTop::changeLevel(int level) {
    shown_.level = level;
    child<ShareNumber>("ui_top_lv").setNumber(level);
}

void UIMainTop::changeRank(const std::string& rank) {
    shown_.rank = rank;
    child<ShareBorderText>("ui_top_rank").text(rank);
}

void UIMainTop::changeMoney(int money) {
    shown_.money = money;
    child<ShareNumber>("ui_top_money").setNumber(money);
}

void UIMainTop::changeCash(int cash) {
    shown_.cash = cash;
    child<ShareNumber>("ui_top_gold").setNumber(cash);
}

void UIMainTop::changeLoyalty(int loyalty) {
    shown_.loyalty = loyalty;
    child<ShareNumber>("ui_top_loyalty").setNumber(loyalty);
}

void UIMainTop::setRegenTime(int seconds) {
    char text[32];
    // 125 seconds give "02:05". There are no hours, so 3725 seconds give "62:05".
    std::snprintf(text, sizeof text, "%02d:%02d", seconds / 60, seconds % 60);
    child<ShareNumber>("energy_regen_time").setNumber(text);
}

void UIMainTop::drawKingdom(int alliance) {
    // Any value that is none of the three below is drawn as "shu".
    std::string kingdom = "shu";
    if (alliance == Constant::ALLIANCE_WEI) kingdom = "wei";
    if (alliance == Constant::ALLIANCE_WU) kingdom = "wu";
    if (alliance == Constant::ALLIANCE_HAN) kingdom = "han";
    const auto hang = [&](const char* holder, const char* art, double x, double scaleX) {
        const auto picture = ResManager::instance().getDispResByClassName(art + kingdom);
        // Without a picture the holder just stays empty.
        if (!picture) return;
        picture->setX(x);
        picture->setScale(scaleX, 1);
        child(holder).addChild(picture);
    };
    // hang only adds, so the old pictures must go first, or a second initUITop would pile new ones
    // on top of them.
    for (const char* holder : {"kingdom_icon", "topbg"}) child(holder).removeChildren();
    hang("kingdom_icon", "kingdom_icon_", 0, 1);
    // The silk goes on beside the bar, for wide screens.
    hang("topbg", "topbg_", 1, -1);
    // A scale of -1 mirrors the picture: a point at p in it lands at 1279 - p, so it reaches
    // leftward from there.
    hang("topbg", "topbg_", 1279, -1);
    hang("topbg", "topbg_", 0, 1);
}

// ---------------------------------------------------------------- details of the experience

// One beside the other, up to the right end.
void UIMainTop::drawExperienceDetails(int experience, int experienceMax) {
    // Looked up through needMc_ and not by a path from the bar, as the details may hang in a clip
    // by now. The texts are set before the placing below, which depends on their widths.
    auto &current = needMc_->child<ShareNumber>("curExp"), &needed = needMc_->child<ShareNumber>("needExp");
    current.setNumber(percentage(experience, experienceMax));
    needed.setNumber(std::int64_t(experienceMax) - experience);
    double end = 336;
    for (auto* part : {static_cast<stage::Node*>(&needed), &needMc_->child("needExpTxt"),
                       static_cast<stage::Node*>(&current), &needMc_->child("curExpTxt")}) {
        // Goes from right to left with a gap of 3: if the needed number is 50 wide, it stands at
        // 286 and the text before it ends at 283.
        part->setX(end - part->width());
        end = part->x() - 3;
    }
}

void UIMainTop::showExperienceDetails() {
    // While the details are up, a second tap must not start another clip and another timer.
    // experienceDetailsHidden makes the area visible again.
    child("mouse_mc").setVisible(false);
    auto clip = stage::make<UIAnimation>("ShowNeedExpAni");
    needMc_->setPosition(0, 0);
    needMc_->setAlpha(1);
    clip->child("needMc").addChild(needMc_);
    DisplayUtil::replaceContent(child("needMcAni"), clip);
    GlobalTimer::instance().addCallback({this, &UIMainTop::hideExperienceDetails}, detailsStay,
                                        GlobalTimer::Repeat::once);
}

void UIMainTop::hideExperienceDetails() {
    auto clip = stage::make<UIAnimation>("HideNeedExpAni");
    clip->child("needMc").addChild(needMc_);
    // Registered before the clip is put in place, because it may start to play there. Without this
    // call the area for the tap would stay hidden.
    clip->registerStopCallback({this, &UIMainTop::experienceDetailsHidden});
    DisplayUtil::replaceContent(child("needMcAni"), clip);
    // The bar may be away just now, and then nothing plays.
    if (!clip->playing()) clip->playUIAni();
}

// Clips play again when the bar comes back, so none may be left.
void UIMainTop::experienceDetailsHidden() {
    child("needMcAni").removeChildren();
    child("mouse_mc").setVisible(true);
}

void UIMainTop::cashTapped() {
    invokeCallback(DisplayEvent(EVENT_UIMAIN_TOP_CASH_CLICKED));
}

}  // namespace talvek
