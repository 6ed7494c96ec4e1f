/*
 * Builds the battle's layers and keeps both sides' cards in a table by side and slot. `lineUp`
 * fills a side from the server's heroes, `dismiss` empties it, and the lookups read the same
 * table, where null means an empty slot. `CardLayer` shakes itself through the global timer, apart
 * from the table.
 */
#include "talvek/battle/scene/fight_field.h"

#include <numbers>

#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/hero/hero_data.h"
#include "talvek/msg/records.h"

namespace talvek {
namespace {

constexpr double largestCard = 1.2;  // three of them fill the width

}  // namespace

void CardLayer::tremble() {
    // A blow during a tremble starts the swing afresh on the timer that already runs, so two never
    // add up.
    seconds_ = 0;
    if (timer_ == 0) timer_ = GlobalTimer::instance().addCallback({this, &CardLayer::step});
}

void CardLayer::step() {
    constexpr double lasts = 0.28, farthest = 11, perSecond = 15;
    auto& timer = GlobalTimer::instance();
    seconds_ += 1.0 / timer.frameRate();
    // The swing shrinks with the square of the time left: halfway, after 0.14 seconds, it is 11 /
    // 4 = 2.75 pixels at scale 1. At the end it is exactly 0, which puts the layer back at its
    // origin before the timer goes.
    const double left = std::max(0.0, 1 - seconds_ / lasts), swing = farthest * scale_ * left * left;
    const double phase = 2 * std::numbers::pi * perSecond * seconds_;
    setPosition(swing * std::cos(phase), swing * std::sin(phase));
    if (left == 0) timer.removeCallback(std::exchange(timer_, 0));
}

// `cardScale` uses `scale`, so that member must be declared first. A screen of 640 by 960 gives a
// factor of 1, 640 by 1136 about 1.18, and 640 by 1280 is held at 1.2.
FightField::FightField(double width, double height)
    : width(width),
      height(height),
      scale(Utility::calculateScaleFactor(width, height)),
      cardScale(scale * std::clamp(height / 960 / (width / 640), 1.0, largestCard)),
      background(stage::make<FightBackground>(width, height)),
      cardLayer(stage::make<CardLayer>(scale)),
      uiLayer(stage::make("effects")),
      cutInLayer(stage::make("cutIn")),
      hud(stage::make<FightHud>(width, height, scale)) {
    uiLayer->addChild(hud);
    // The cut-in covers the buttons, so it takes the taps.
    for (const stage::NodePointer& layer : {stage::NodePointer(cardLayer), uiLayer}) layer->ignoreTaps();
}

void FightField::lineUp(Side side, const std::vector<std::shared_ptr<SHeroInfo>>& heroes,
                        const std::string& speaker) {
    dismiss(side);
    if (heroes.size() > SLOTS) Utility::warn(*this, "A side has only six slots.");
    for (int slot = 0; slot < SLOTS; ++slot) {
        const auto& hero = lookUp(heroes, slot);
        // A hero of the own side without health gets no card, and the slot stays empty; an enemy
        // is not tested.
        if (!hero || (side == Side::own && hero->hpCurr <= 0)) continue;
        const auto design = HeroManager::instance().readHeroData(hero->dataId);
        if (!design) {
            Utility::warn(*this, "There is no hero " + hero->dataId);
            continue;
        }
        auto& card = cards_[size_t(side)][size_t(slot)];
        card = stage::make<GpuFightCard>(design, *hero, side, slot, slotPosition(side, slot), cardScale);
        card->hasBossWords = hero->dataId == speaker;
    }
}

void FightField::renewMaximumHealth(Side side, const std::vector<std::shared_ptr<SHeroInfo>>& heroes) {
    for (const auto& card : cards(side)) {
        const auto& hero = lookUp(heroes, card->posInFight);
        // The slot alone is not enough: the design must match too, so a card never takes the
        // maximum of another hero. A maximum of 0 or less leaves the old one.
        if (hero && hero->dataId == card->design->id && hero->hpMax > 0) card->hpMax = hero->hpMax;
    }
}

void FightField::dismiss(Side side) {
    for (const auto& card : cards(side)) {
        // States go while the card is still on the scene, and the table is cleared last, since it
        // holds the cards.
        card->removeAllStates();
        card->removeFromParent();
    }
    cards_[size_t(side)] = {};
}

bool FightField::isLoaded() const {
    return background->isLoaded() && std::ranges::all_of(cards(), &GpuFightCard::isLoaded);
}

stage::Point FightField::slotPosition(Side side, int slot) const {
    // Slot 4 is column 1, row 1. At 640 by 960 it lies at (320, 850) for the own side and at (320,
    // 110) for the enemy, so the front rows face each other.
    const int column = slot % COLUMNS, row = slot / COLUMNS;
    const double y = side == Side::own ? 650 + row * 200 : 310 - row * 200;
    return {std::trunc((140 + column * 180) * width / 640), std::trunc(y * height / 960)};
}

FightField::CardPointer FightField::standing(Side side, int slot) const {
    if (slot < 0 || slot >= SLOTS) return nullptr;
    const auto& card = cards_[size_t(side)][size_t(slot)];
    return card && !card->hasFallen() ? card : nullptr;
}

std::vector<FightField::CardPointer> FightField::cards(Side side) const {
    std::vector<CardPointer> present;
    for (const auto& card : cards_[size_t(side)]) {
        if (card) present.push_back(card);
    }
    return present;
}

std::vector<FightField::CardPointer> FightField::cards() const {
    auto all = cards(Side::own);
    std::ranges::copy(cards(Side::enemy), std::back_inserter(all));
    return all;
}

}  // namespace talvek
