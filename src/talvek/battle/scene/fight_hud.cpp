/*
 * Shows the round and the battle's drops. Each drop plays its motion on the `drops_` layer, and
 * its end raises the total of its kind in `totals_` and redraws that counter. A child of `drops_`
 * is therefore a drop not counted yet, which is what `hasDropsInFlight` relies on.
 */
#include "talvek/battle/scene/fight_hud.h"

#include "stage/symbol_layout.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/battle/scene/battle_art.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/game/constant.h"

namespace talvek {
namespace {

constexpr struct {
    const char *counter, *cardBack;
} dropKinds[] = {{"heroDrops.number", "CardBackHero"},
                 {"equipDrops.number", "CardBackEquip"},
                 {"fragmentDrops.number", "CardBackFragment"},
                 {"itemDrops.number", "CardBackItem"}};

// The result indexes both `dropKinds` and `totals_`, so the three must change together. Both sorts
// of fragments share a counter, and an unknown type counts as an item.
size_t dropKindOf(int32_t rewardType) {
    switch (rewardType) {
        case Constant::CARD_TYPE_HERO:
            return 0;
        case Constant::CARD_TYPE_EQUIP:
            return 1;
        case Constant::CARD_TYPE_HERO_FRAGMENTS:
        case Constant::CARD_TYPE_EQUIP_SCROLL_FRAGMENTS:
            return 2;
        default:
            return 3;
    }
}

void drawCounter(ShareNumber& number, int32_t value, stage::Colour colour) {
    number.setStyle(ShareNumberConst::NUMBER_PIXELS_24);
    number.setAlign(ShareNumberConst::ALIGN_CENTER);
    number.setColor(colour);
    number.setNumber(value);
}

}  // namespace

void FightHud::initClasses() {
    for (const auto& kind : dropKinds) BattleArt::prepare({kind.cardBack});
}

FightHud::FightHud(double width, double height, double scale)
    : Node("FightHud"), scale_(scale), counters_(stage::make("counters")), drops_(stage::make("drops")) {
    auto layout = stage::World::current().get<stage::Symbols>().fill(*counters_, "FightCounters");
    // Laid out in unscaled units and then enlarged: a width of 1280 at scale 2 is laid out as 640,
    // and the counters still reach the screen's edges.
    layout->resize(width / scale, height / scale);
    counters_->setScale(scale);
    addChild(counters_);
    addChild(drops_);
    // Needs the filled layout, since the counters are found in it by name.
    for (size_t kind = 0; kind < totals_.size(); ++kind) setDropCount(kind, 0);
}

void FightHud::setRound(int32_t round) {
    counters_->child("round").setVisible(round > 0);
    drawCounter(counters_->child<ShareNumber>("round.number"), round, 0xFFFF00);
}

void FightHud::setDropCount(size_t kind, int32_t count) {
    totals_[kind] = count;
    // White for none yet, green from the first drop on.
    drawCounter(counters_->child<ShareNumber>(dropKinds[kind].counter), count,
                count == 0 ? 0xFFFFFF : 0x00FF00);
}

// The motion plays inside a holder, so that a march can move it meanwhile.
void FightHud::showAniDropCards(int32_t rewardType, stage::Point place) {
    const size_t kind = dropKindOf(rewardType);
    const auto drop = stage::make("drop");
    const auto picture = BattleArt::image(dropKinds[kind].cardBack, 1);
    drop->setPosition(place.x, place.y);
    // The holder carries place and scale, while the motion works on the picture inside.
    drop->setScale(scale_);
    drop->addChild(picture);
    drops_->addChild(drop);
    const auto land = [this, kind, drop] {
        drop->removeFromParent();
        // The total is read on landing, not on departure, so several drops of a kind in flight add
        // one each.
        setDropCount(kind, totals_[kind] + 1);
    };
    playMotion(BattleArt::motion(MotionFolder::scene, "drop_card.xml"), picture, {}, {this, "land", land});
}

void FightHud::moveDrops(double down) {
    // Moves the holders, so a drop keeps its course relative to the ground.
    for (const auto& drop : drops_->children()) drop->setY(drop->y() + down);
}

}  // namespace talvek
