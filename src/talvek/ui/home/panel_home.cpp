/*
 * Builds the home screen on named children and turns taps into events. Two tables steer it: ways
 * pairs buttons with events, and badges ties each count to its button and lock. locks_ is indexed
 * by the Lock enum, and setBadge asks it before it shows a count. Cards come in through
 * changeHero, which tells LineupDrag of each one; setSize tells it when the slots have moved, and
 * hide breaks off a gesture.
 */
#include "talvek/ui/home/panel_home.h"

#include <algorithm>

#include "stage/clip.h"
#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/home/home_events.h"
#include "talvek/ui/home/level_lock.h"
#include "talvek/ui/home/lineup_drag.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/share_btn_number.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

namespace {

constexpr double designWidth = 640, designHeight = 960;
constexpr double cardScale = 0.465;
constexpr double underBars = 8;  // the bars are transparent at their edges
constexpr double badgeOverhang = 3;
constexpr int slots = Constant::BATTLE_SLOTS_AMOUNT;

std::string numbered(const char* name, int number) {
    return name + std::to_string(number);
}

}  // namespace

TALVEK_SYMBOL(PanelHome)

// A button and what it leads to.
struct PanelHome::Way {
    const char *button, *event;
};

const std::vector<PanelHome::Way>& PanelHome::ways() {
    static const std::vector<Way> ways{
        {"barCards.btnCardsBag", EVENT_CARDS_BAG},
        {"barCards.btnEquipment", EVENT_EQUIPMENT},
        {"barCards.btnFragments", EVENT_FRAGMENTS},
        {"barCards.btnReward", EVENT_BONUS},
        {"barCards.btnOfficialRank", EVENT_OFFICIAL_RANK},
        {"barHeroDevelop.btnLevelup", EVENT_LEVEL_UP},
        {"barHeroDevelop.btnUpgrade", EVENT_QUALITY_UP},
        {"barHeroDevelop.btnStrengthen", EVENT_STRENGTHEN},
        {"barHeroDevelop.btnHeroSkill", EVENT_HERO_SKILL},
        {"barHeroDevelop.btnCelebration", EVENT_CELEBRATIONS},
        {"battleArrayMc", EVENT_BATTLE_ARRAY},
    };
    return ways;
}

// A badge, the button that it belongs to, and the lock that clears it.
struct PanelHome::Badge {
    std::string_view name;
    const char *row, *button;
    Lock lock = none;
};

const std::vector<PanelHome::Badge>& PanelHome::badges() {
    static const std::vector<Badge> badges{
        {"EquipTitleText", "barCards", "btnEquipment"},
        {"FragmentTitleText", "barCards", "btnFragments", fragments},
        {"RewardTitleText", "barCards", "btnReward", reward},
        {"OfficialRankTitleText", "barCards", "btnOfficialRank", officialRank},
        {"UpgradeTitleText", "barHeroDevelop", "btnUpgrade", qualityUp},
        {"StrengthenTitleText", "barHeroDevelop", "btnStrengthen", strengthen},
        {"CelebrationTitleText", "barHeroDevelop", "btnCelebration"},
    };
    return badges;
}

PanelHome::PanelHome()
    : DisplayBase("PanelHome"), clip_(stage::make<stage::Box>()), leastBackdrop_(child("backdrop").scaleX()) {
    setName("PanelHome");
    setTakesTaps(false);
    auto &cards = child("barCards"), &development = child("barHeroDevelop"), &lineup = child("heroSlots");

    struct Lockable {
        stage::Node& row;
        const char *button, *cover, *notice, *badge;
        int openLevel;
    };
    // In the order of their names.
    const Lockable locks[] = {
        {cards, "btnFragments", "fragments_mouse", "fragments_open_ani", "FragmentTitleText", 20},
        {cards, "btnReward", "reward_mouse", "reward_open_ani", "RewardTitleText", 20},
        {cards, "btnOfficialRank", "officialRank_mouse", "officialRank_open_ani", "OfficialRankTitleText",
         20},
        {development, "btnUpgrade", "qualityUp_mouse", "qualityUp_open_ani", "UpgradeTitleText", 0},
        {development, "btnStrengthen", "strengthen_mouse", "open_ani", "StrengthenTitleText", 0},
        {development, "btnHeroSkill", "heroSkill_mouse", "heroSkill_open_ani", nullptr, 20},
    };
    // A lock's place in the list is its Lock value: qualityUp is 3 and so finds btnUpgrade, the
    // fourth. A change to the order must be made in both the list and the enum.
    for (const auto& [row, button, cover, notice, badge, openLevel] : locks)
        locks_.push_back(std::make_unique<LevelLock>(row, button, cover, notice, badge, openLevel));

    for (const auto& badge : badges()) setBadge(badge.name, "0");
    for (const auto& way : ways()) child(way.button).listen(stage::on::tap, this, &PanelHome::buttonTapped);
    for (int slot = 0; slot < slots; ++slot)
        lineup.child(numbered("slot", slot) + ".btn").listen(stage::on::tap, this, &PanelHome::slotTapped);
    // Only this lock starts closed; the others stay open until a lock call says otherwise.
    setHeroSkillEnabled(false);

    for (const char* number : {"commanding.command_num", "fighting.fight_num"})
        child<ShareNumber>(number).setStyle(ShareNumberConst::NUMBER_PIXELS_24);
    setBattleArray(Constant::BATTLE_ARRAY_DEFAULT);

    // Made before setSize, which calls slotsMoved on it, and while the slots still stand where the
    // symbol has them, because LineupDrag notes these positions.
    drag_ = std::make_unique<LineupDrag>(*this, lineup);
    addChild(clip_);
    setMask(clip_);
    setSize(designWidth, designHeight);
}

// Defined here because the unique pointers need the full types of LevelLock and LineupDrag, which
// the header only declares.
PanelHome::~PanelHome() = default;

void PanelHome::setSize(double width, double height) {
    const double room = height - UiConstant::UI_TOP_HEIGHT - UiConstant::UI_BOTTOM_HEIGHT;
    DisplayBase::setSize(designWidth, room);
    // The panel keeps its width of 640 and is centred: a width of 720 puts it at x 40.
    setPosition((width - designWidth) / 2, UiConstant::UI_TOP_HEIGHT);
    clip_->setSize(width, room + 2 * underBars);
    // In the panel's own coordinates the clip starts at -40 for that width of 720, so it covers
    // the whole screen from side to side.
    clip_->setPosition((designWidth - width) / 2, -underBars);
    child("backdrop").setScale(std::max(width / designWidth, leastBackdrop_));
    // Each frame is how the lineup stands on a screen that is a point taller.
    child<stage::Clip>("heroSlots").showFrame(1 + int(height - designHeight));
    // Only after the new frame is shown do the slots stand where putBack has to read them.
    drag_->slotsMoved();
}

void PanelHome::show() {
    setVisible(true);
}

void PanelHome::hide() {
    drag_->cancel();
    setVisible(false);
}

// ---------------------------------------------------------------- what the player does

void PanelHome::buttonTapped(stage::Event& event) {
    for (const auto& way : ways()) {
        if (&child(way.button) == event.current) return invokeCallback(DisplayEvent(way.event));
    }
}

void PanelHome::slotTapped(stage::Event& event) {
    for (int slot = 0; slot < slots; ++slot) {
        // The tapped node is the slot's btn, so its parent tells the slot. This reports an empty
        // slot; a tap on a card comes from LineupDrag as EVENT_HERO_CARD.
        if (event.current->parent() != &child(numbered("heroSlots.slot", slot))) continue;
        HeroSlotEvent tapped(EVENT_HERO_SLOT);
        tapped.pos = slot;
        return invokeCallback(tapped);
    }
}

// ---------------------------------------------------------------- the lineup

void PanelHome::changeHero(const HeroUiData* hero, int slot) {
    if (slot < 0 || slot >= slots) return Utility::debug(*this, "There is no slot " + std::to_string(slot));
    auto& place = child(numbered("heroSlots.posCard", slot));
    // A place without children is how mayDrop in LineupDrag knows an empty slot, so nothing but
    // the card may stay in it.
    place.removeChildren();
    child(numbered("heroSlots.slot", slot) + ".btn").setVisible(!hero);
    if (!hero) return drag_->cardChanged(slot, nullptr);

    auto card = stage::make<HomeCard>();
    card->initByHeroUiData(*hero);
    card->pos = slot;
    card->setScale(cardScale);
    if (slot == Constant::HERO_ROLE_LEADER)
        card->addChild(stage::World::current().get<stage::Symbols>().create("LeaderGleam"));
    // Each card floats a little, in its own time.
    const auto floating = stage::World::current().get<stage::Symbols>().create<stage::Clip>("FloatingCard");
    // With 50 frames and 5 slots, slot 2 starts at 1 + 2 * 50 / 5 = 21. Multiplying first keeps
    // whole-number division from losing the remainder early.
    floating->showFrame(1 + slot * floating->frames() / slots);
    floating->child("card").addChild(card);
    place.addChild(floating);
    // Told last, when the card hangs in its place and carries its slot, which a press reads.
    drag_->cardChanged(slot, card.get());
}

void PanelHome::setCommandingNumber(int used, int total) {
    child<ShareNumber>("commanding.command_num")
        .setNumber(std::to_string(used) + "/" + std::to_string(total));
}

void PanelHome::setFightingNumber(int number) {
    child<ShareNumber>("fighting.fight_num").setNumber(number);
}

void PanelHome::setBattleArray(int formation) {
    auto& holder = child("battleArrayMc");
    DisplayUtil::replaceContent(
        holder, stage::World::current().get<stage::Symbols>().create(numbered("BattleArray", formation)));
}

// ---------------------------------------------------------------- badges and locks

void PanelHome::setBadge(std::string_view name, const std::string& number) {
    // The name has to be one from badges(); the setters in the header pass only such names.
    const auto badge = std::ranges::find(badges(), name, &Badge::name);
    // A count that comes while the button is locked is dropped, not kept, and has to be set again
    // once it opens.
    if (badge->lock != none && locks_[badge->lock]->isLocked()) return;
    auto& row = child(badge->row);
    auto& shown = row.child<ShareBtnNumber>(name);
    const auto& button = row.child(badge->button);
    shown.setNumber(number);
    // Placed after the number is set, as the badge's width counts: for a button at 100, 80 wide, a
    // badge of 20 goes to 163 and sticks out by 3.
    shown.setX(button.x() + button.width() + badgeOverhang - shown.width());
}

void PanelHome::lock(Lock button, bool open, int level) {
    // none isn't a valid button here: it is 6, past the last of the six locks.
    locks_[button]->setEnabled(open, level);
}

}  // namespace talvek
