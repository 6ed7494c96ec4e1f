/*
 * Keeps the team as a vector by position and draws its first six entries. During a drag the card
 * hangs under card_mc and follows the finger, while heros_ stays as it was until the release swaps
 * two entries and redraws their places. dragged_ is the position the card came from, or -1 when
 * none is held, and the pointer handlers check it before they act.
 */
#include "talvek/ui/tactical/team_grid.h"

#include <algorithm>

#include "stage/image.h"
#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

// The label follows the hero's own slot number and not his position, so it moves with him in a
// swap. Slot 2 gives "hero_no2_txt"; an empty result adds no label.
std::string labelOf(const HeroUiData& hero) {
    if (hero.heroInSlot == TeamGrid::REINFORCEMENT_SLOT) return "hero_friend_txt";
    if (hero.heroInSlot < 0 || hero.heroInSlot >= Constant::BATTLE_SLOTS_AMOUNT) return {};
    return "hero_no" + std::to_string(hero.heroInSlot) + "_txt";
}

}  // namespace

TALVEK_SYMBOL(TeamGrid)

TeamGrid::TeamGrid() {
    stage::World::current().get<stage::Symbols>().fill(*this, "TeamGrid");
    for (int position = 0; position < TEAM_NUM; ++position)
        slot(position).listen(stage::on::press, this, &TeamGrid::pressed);
    auto& root = stage::World::current().get<stage::Stage>().root();
    // Heard on the root, because the finger leaves the pressed slot during a drag.
    root.listen(stage::on::move, this, &TeamGrid::moved);
    root.listen(stage::on::release, this, &TeamGrid::released);
    clear();
}

void TeamGrid::initData(TeamUiData heros) {
    heros_ = std::move(heros);
    // A card still in hand belongs to the old team; its release would otherwise swap entries of
    // the new one.
    endDrag();
    for (int position = 0; position < TEAM_NUM; ++position) drawCard(position);
}

std::vector<std::string> TeamGrid::heroIds() const {
    std::vector<std::string> ids;
    // A free position gives an empty string, so that the index stays the battle position.
    for (const auto& hero : heros_) ids.push_back(hero ? hero->id : std::string());
    return ids;
}

void TeamGrid::fitCards() {
    constexpr double slotHeight = 276, largest = 1.17;  // three of them fill the width
    // A row 300 high gives 300 / 276, about 1.09. One of 330 is held at 1.17, and one under 276 at
    // 1.
    const double scale = std::clamp(child("front").height() / slotHeight, 1.0, largest);
    for (int position = 0; position < TEAM_NUM; ++position) slot(position).setScale(scale);
}

stage::Node& TeamGrid::slot(int position) const {
    return child("team_" + std::to_string(position));
}

int TeamGrid::slotAt(stage::Point onStage) const {
    for (int position = 0; position < TEAM_NUM; ++position) {
        if (slot(position).bounds().contains(toLocal(onStage))) return position;
    }
    return -1;
}

void TeamGrid::drawCard(int position) {
    // The team may have fewer than six entries, and none after clear, so it isn't indexed
    // directly.
    const auto& hero = lookUp(heros_, position);
    auto& holder = slot(position).child("card");
    holder.removeChildren();
    if (hero) {
        const auto card = stage::make<HomeCard>();
        card->initByHeroUiData(*hero);
        holder.addChild(card);
    }
    drawTxt(position, hero.get());
}

void TeamGrid::drawTxt(int position, const HeroUiData* hero) {
    const auto& place = slot(position);
    place.child<stage::TextField>("name_txt").setText(hero ? hero->name : "");
    place.child("name_txt_bg").setVisible(hero);
    place.child("combined")
        .setVisible(hero && std::ranges::any_of(hero->combinedSkillList, &CombinedSkillUiData::isActivation));
    auto& labels = place.child("txt_mc");
    labels.removeChildren();
    if (const std::string art = hero ? labelOf(*hero) : ""; !art.empty()) {
        const auto label = stage::World::current().get<stage::Symbols>().createPicture(art);
        label->setName(art);
        label->centrePivot(0.5, 1);
        labels.addChild(label);
    }
}

// ---------------------------------------------------------------- dragging

void TeamGrid::pressed(stage::PointerEvent& event) {
    const int position = slotAt(event.position);
    // A second finger can't lift another card while one is held, and a free position has nothing
    // to lift.
    if (dragged_ >= 0 || !lookUp(heros_, position)) return;
    dragged_ = position;
    finger_ = event.finger;

    const auto& holder = slot(position).child("card");
    const stage::Point corner = holder.toOther({0, 0}, *this), finger = toLocal(event.position);
    // Keeps the card from jumping to the finger: corner (100, 200) and finger (130, 260) give (30,
    // 60), so a finger at (200, 300) puts the corner at (170, 240).
    grip_ = {finger.x - corner.x, finger.y - corner.y};
    auto& hand = child("card_mc");
    hand.setPosition(corner.x, corner.y);
    // card_mc lies outside the slot, so the slot's scale has to be multiplied in for the card to
    // keep its size.
    hand.setScale(holder.scaleX() * slot(position).scaleX());
    hand.addChild(holder.children().front());
    drawTxt(position, nullptr);
}

void TeamGrid::moved(stage::PointerEvent& event) {
    if (dragged_ < 0 || event.finger != finger_) return;
    const stage::Point finger = toLocal(event.position);
    child("card_mc").setPosition(finger.x - grip_.x, finger.y - grip_.y);
}

void TeamGrid::released(stage::PointerEvent& event) {
    if (dragged_ < 0 || event.finger != finger_) return;
    // Read before endDrag, which sets dragged_ to -1.
    const int from = dragged_, to = slotAt(event.position);
    endDrag();
    if (to >= 0 && to != from) {
        // With three entries, a drop on position 5 first grows the team to six with nulls; the
        // swap then leaves the old place free.
        heros_.resize(std::max(heros_.size(), std::size_t(to) + 1));
        std::swap(heros_[std::size_t(from)], heros_[std::size_t(to)]);
        drawCard(to);
    }
    // Also needed without a swap: a card dropped outside or on its own slot is drawn there again.
    drawCard(from);
}

void TeamGrid::endDrag() {
    dragged_ = -1;
    child("card_mc").removeChildren();
}

}  // namespace talvek
