/*
 * Shows the chosen hero with its slots in one half and the training in the other, and turns taps
 * into events without changing any data itself. Setters write the figures and texts into the
 * layout's children. What is visible or enabled hangs on hasHero_ and hasTrainedSkill_, so a
 * method that changes one of these calls showState afterwards. Skills pass through showSkills to
 * the slot widgets, and each widget works out from its own skill whether a tap on it may raise an
 * event.
 */
#include "talvek/ui/skill/leader_skill_panel.h"

#include <cstdio>

#include "stage/clip.h"
#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/text_markup.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/feed_slots.h"
#include "talvek/ui/share/hero_title.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_auto_bottom.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/skill/panel_leader_skill.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

using stage::TextField;

TALVEK_SYMBOL(LeaderSkillSlot)

namespace {

// These follow the order in which the constructor hands the icons to the tab strip.
constexpr int artOfWarTab = 0, leaderSkillTab = 1;

// Builds markup, so name and description are escaped: a character such as < in them would
// otherwise be read as part of a tag. The colour is padded to six digits, so 0x33CC becomes
// #0033cc. An empty description also drops the colon.
std::string activeSkillLine(const LeaderSkillUiData& skill) {
    char colour[16];
    std::snprintf(colour, sizeof colour, "#%06x", CardUtil::getQualityColor(skill.color));
    return "<font color='" + std::string(colour) + "'><b>" + stage::escapeMarkup(skill.name) + "</b></font>" +
           (skill.description.empty() ? "" : ": " + stage::escapeMarkup(skill.description));
}

}  // namespace

LeaderSkillSlot::LeaderSkillSlot() : DisplayBase("LeaderSkillSlot") {
    child("mouse_mc").listen(stage::on::tap, this, &LeaderSkillSlot::onTap);
}

// Counts from 0 while the pictures count from 1: slot 0 gets LeaderSkillNo1. Each call adds a
// picture and removes none, so a widget is told its slot once, in the panel's constructor.
void LeaderSkillSlot::setSlot(int slot) {
    slot_ = slot;
    child("number").addChild(stage::World::current().get<stage::Symbols>().createPicture(
        "LeaderSkillNo" + std::to_string(slot + 1)));
}

// Tells three cases apart: a closed slot shows the text for closed ones in faint white on grey, an
// open one without a name shows the text for empty ones, and an open one with a name shows that
// name. The two open cases take the colour of the skill's quality.
void LeaderSkillSlot::initData(const LeaderSkillUiData& skill) {
    const auto& texts = StringTable::inst();
    auto& words = child<TextField>("skill_txt");
    if (skill.isOpen)
        words.setText(skill.name.empty() ? texts.getStr(StringTable::UI_LEADER_SKILL_SLOT_NULL_TXT)
                                         : skill.name);
    else
        words.setText(texts.getStr(StringTable::UI_LEADER_SKILL_SLOT_NOT_OPEN_INTRO_TXT));
    words.setColour(skill.isOpen ? CardUtil::getQualityColor(skill.color) : 0xFFFFFF);
    words.setAlpha(skill.isOpen ? 1 : 0.2);
    child("bg").setGrey(!skill.isOpen);
    child("number").setGrey(!skill.isOpen);
    child("active").setVisible(skill.isOpen && skill.isActivate);
    // Kept for onTap, which no longer has the skill at hand. It starts as false, so a tap before
    // the first data does nothing.
    canBeActivated_ = skill.isOpen && !skill.isActivate;
}

void LeaderSkillSlot::onTap() {
    if (!canBeActivated_) return;
    invokeCallback(
        LeaderSkillChangeEvent(PanelLeaderSkill::EVENT_PANEL_LEADER_SKILL_CHANGE_LEADER_SKILL_CLICK, slot_));
}

// ---------------------------------------------------------------- the page

LeaderSkillPanel::LeaderSkillPanel() : DisplayBase("LeaderSkillPanel") {
    using Panel = PanelLeaderSkill;
    auto& symbols = stage::World::current().get<stage::Symbols>();
    auto& title = child<SelectListTitle>("title_mc");
    const auto intro = symbols.create<DisableStyleSimpleButton>("BtnLeaderSkillIntro");
    intro->listen(stage::on::tap, this, &LeaderSkillPanel::onIntro);
    title.setAutoBtn(intro);
    raiseOnTap("title_mc.btn_back", Panel::EVENT_PANEL_LEADER_SKILL_BACK_CLICK);

    auto& tabs = child<ShareAutoBottom>("strip.tabs");
    tabs.setAutoBtn({symbols.create("ArtOfWarIcon"), symbols.create("LeaderSkillIcon")});
    // Selected before the callback is registered, so that setting the starting tab isn't taken for
    // the player's wish to leave the page.
    tabs.setSelectIndex(leaderSkillTab);
    tabs.registerChangeBtnCallback({this, &LeaderSkillPanel::onOtherTab});

    // Card and prompt raise the same event, so the hero list can be reached with or without a
    // hero.
    raiseOnTap("hero.card_mouse", Panel::EVENT_PANEL_LEADER_SKILL_SHOW_HERO_LIST_CLICK);
    raiseOnTap("hero.prompt_txt", Panel::EVENT_PANEL_LEADER_SKILL_SHOW_HERO_LIST_CLICK);
    raiseOnTap("training.btn_leader_skill_free", Panel::EVENT_PANEL_LEADER_SKILL_LEARN_FREE_CLICK);
    raiseOnTap("training.btn_leader_skill_cash", Panel::EVENT_PANEL_LEADER_SKILL_LEARN_CASH_CLICK);
    raiseOnTap("training.btn_leader_skill_confirm", Panel::EVENT_PANEL_LEADER_SKILL_CONFIRM_LEARN_CLICK);
    for (int slot = 0; slot < Panel::SLOT_AMOUNT; ++slot) slotWidget(slot).setSlot(slot);
    // A fee of 0 hides the fee's display until a real one is set.
    setLearnFreeSkillNeedMoney(0);
    // Both flags are still false here, so the page starts with the prompt and the help text, and
    // the confirm button is disabled.
    showState();
}

LeaderSkillSlot& LeaderSkillPanel::slotWidget(int slot) const {
    return child<LeaderSkillSlot>("hero.data.slot" + std::to_string(slot));
}

// Sets every part that depends on the two flags anew, whatever it was before, so the hero and the
// trained skill may arrive in either order. The confirm button needs both of them.
void LeaderSkillPanel::showState() {
    child("hero.hero_card").setVisible(hasHero_);
    child("hero.data").setVisible(hasHero_);
    child("hero.prompt_txt").setVisible(!hasHero_);
    child("hero.rays").setVisible(!hasHero_);
    // Without a hero there are no skills beside his place.
    for (const char* part : {"hero.card_slot", "hero.card_mouse"})
        child(part).setX(hasHero_ ? 30 : child("hero.prompt_txt").x());
    // The plus icon marks the place as one still to be filled.
    child<ShareYellowGrid9>("hero.card_slot").setPlusIconIsShow(!hasHero_);
    child("training.result").setVisible(hasTrainedSkill_);
    child("training.help_txt").setVisible(!hasTrainedSkill_);
    child<stage::Button>("training.btn_leader_skill_confirm").setEnabled(hasHero_ && hasTrainedSkill_);
}

void LeaderSkillPanel::initData(const HeroUiData& hero) {
    hasHero_ = true;
    child<HomeCard>("hero.hero_card").initByHeroUiData(hero);
    // The second level is passed only when it is open for this hero; nullopt keeps "not open"
    // apart from a level of 0.
    child<HeroTitle>("hero.data.hero_title")
        .setCard(hero.name, hero.strengthenLv,
                 hero.highStrengthenIsOpen ? std::optional(hero.highStrengthenLv) : std::nullopt);
    showSkills(hero.leaderSkill);
    showState();
}

// Takes the slots by value because it pads them to SLOT_AMOUNT. One slot given fills the first
// widget and leaves the other two as closed ones.
void LeaderSkillPanel::showSkills(std::vector<LeaderSkillUiData> slots) {
    // Has to be read before the resize, after which the list is never empty. For a hero without
    // any slots the widgets look closed and their words are hidden.
    const bool hasSlots = !slots.empty();
    slots.resize(PanelLeaderSkill::SLOT_AMOUNT);
    std::string activeLine;
    for (int slot = 0; slot < PanelLeaderSkill::SLOT_AMOUNT; ++slot) {
        const auto& skill = slots[std::size_t(slot)];
        slotWidget(slot).initData(skill);
        slotWidget(slot).child("skill_txt").setVisible(hasSlots);
        if (skill.isOpen && skill.isActivate) activeLine = activeSkillLine(skill);
    }
    // Set even when no skill is active, since the empty line wipes what an earlier hero left
    // there. If several were active, the last one would stand here.
    child<TextField>("hero.data.active_txt").setMarkup(activeLine);
}

// The range check guards the child lookup, as slot 3 would ask for a "slot3" beyond the last
// widget. A number out of range merely goes without the effect: the trained skill is cleared from
// the page all the same, which also disables the confirm button.
void LeaderSkillPanel::setSuccessLearnSkill(int slot) {
    if (slot >= 0 && slot < PanelLeaderSkill::SLOT_AMOUNT)
        playCardEffect(slotWidget(slot), "LeaderSkillLearnedEffect");
    hasTrainedSkill_ = false;
    showState();
}

void LeaderSkillPanel::setHaveMoney(std::int32_t money) {
    child<TextField>("purse.have_money").setText(std::to_string(money));
}

void LeaderSkillPanel::setHaveCash(std::int32_t cash) {
    child<TextField>("purse.have_cash").setText(std::to_string(cash));
}

void LeaderSkillPanel::setLearnFreeSkillTimes(std::int64_t times) {
    child<TextField>("training.times_num").setText(std::to_string(times));
    // With 0 times left the button is disabled while the number stays on show.
    child<stage::Button>("training.btn_leader_skill_free").setEnabled(times > 0);
}

void LeaderSkillPanel::setLearnFreeSkillNeedMoney(std::int32_t money) {
    child<TextField>("training.money_fee.num").setText(std::to_string(money));
    child("training.money_fee").setVisible(money > 0);
}

void LeaderSkillPanel::setLearnSkillNeedCash(std::int32_t cash) {
    child<TextField>("training.cash_fee").setText(std::to_string(cash));
}

// Fills in the words first and calls showState last, so a first result doesn't appear before its
// texts are there. With a hero on the page this also enables the confirm button.
void LeaderSkillPanel::setLearnSkillInfo(const LeaderSkillUiData& skill, Arrival arrival) {
    auto& result = child<stage::Clip>("training.result");
    result.child<TextField>("words.name_txt").setText(skill.name);
    result.child<TextField>("words.name_txt").setColour(CardUtil::getQualityColor(skill.color));
    result.child<TextField>("words.description_txt").setText(skill.description);
    // An animated arrival starts the clip over even if it is still playing for the previous skill.
    // The other kind goes straight to the last frame, where the animation would have ended.
    arrival == Arrival::animated ? result.play(stage::Clip::WhenPlaying::restart)
                                 : result.showFrame(result.frames());
    hasTrainedSkill_ = true;
    showState();
}

void LeaderSkillPanel::showArtofwarOpenAni(int level) {
    child<ShareAutoBottom>("strip.tabs").showOpenAni(level, artOfWarTab);
}

void LeaderSkillPanel::onIntro() {
    invokeCallback(DisplayEvent(PanelLeaderSkill::EVENT_PANEL_LEADER_SKILL_PLAY_INTRO_CLICK));
}

// The index isn't needed: the strip has two tabs and this page's own is the selected one, so a
// change can only mean the other.
void LeaderSkillPanel::onOtherTab(int) {
    invokeCallback(DisplayEvent(PanelLeaderSkill::EVENT_PANEL_LEADER_SKILL_CHANGE_ART_OF_WAR_CLICK));
}

}  // namespace talvek
