/*
 * Floats damage numbers and buff labels over the cards. A request waits its delay in `steps_`,
 * then its picture is sized, given a free place and put on the field's `uiLayer`. Ordinary numbers
 * and labels each keep a list of what still stands, which `freePlace` reads and extends; critical
 * numbers use neither. `counted_` follows the numbers marked `isCounted` from the request to the
 * end of their motion.
 */
#include "talvek/battle/scene/fight_numbers.h"

#include <algorithm>
#include <cmath>

#include "stage/clock.h"
#include "stage/random.h"
#include "stage/world.h"
#include "talvek/battle/scene/battle_art.h"
#include "talvek/battle/scene/gpu_buff_text_ani.h"
#include "talvek/core/display/util/graphical_number.h"

namespace talvek {
namespace {

constexpr double numberScale = 0.86;
// What is longer is made smaller, so that each can be read beside its neighbour's. A critical number grows by
// 1.3.
constexpr double column = 180, numberRoom = 160, criticalRoom = column / 1.3;
constexpr double numberScatter = 30;
// Until they begin to leave, as in their motions.
constexpr double numberStands = 570, labelStands = 480;

// The digits take the first ten places and the signs follow, so an empty sign must stay in the
// list to hold its place, though it has no picture to prepare.
void addDigits(const char* id, const std::string& prefix, const std::vector<std::string>& signs) {
    std::vector<std::string> pictures;
    for (char digit = '0'; digit <= '9'; ++digit) pictures.push_back(prefix + digit);
    pictures.insert(pictures.end(), signs.begin(), signs.end());
    for (const auto& picture : pictures) {
        if (!picture.empty()) BattleArt::prepare({picture.c_str()});
    }
    GraphicalNumber::addTemplate({id, pictures, 39, 30, 30});
}

stage::NodePointer numberPicture(const FightNumbers::Number& number) {
    if (number.isImmune) return BattleArt::image("fightnum_immune", 1);
    if (number.isDodged) return BattleArt::image("fightnum_miss", 1);
    constexpr double most = std::numeric_limits<int32_t>::max();
    // The range is the same on both sides of zero, so neither the negation nor `std::abs` below
    // can overflow. What is not a number counts as 0.
    const auto value = std::isnan(number.value) ? 0 : int32_t(std::clamp(number.value, -most, most));
    using Sign = GraphicalNumber::Sign;
    // Damage is positive here and healing negative. 120 is drawn as -120 in the damage digits with
    // its sign, -50 as 50 in the healing digits without one, and 0 as damage without a sign.
    auto digits = GraphicalNumber::createNumber(-value, value < 0 ? "healing" : "damage",
                                                value > 0 ? Sign::show : Sign::hide);
    if (!digits) digits = stage::make();
    digits->setName((value < 0 ? "healing" : "damage") + std::to_string(std::abs(value)));
    return digits;
}

}  // namespace

void FightNumbers::initClasses() {
    addDigits("healing", "fightnum_g", {});
    addDigits("damage", "fightnum_r", {"", "fightnum_rs"});
    BattleArt::prepare({"fightnum_miss", "fightnum_immune", "CriticalBg", "CriticalFlash"});
}

void FightNumbers::showDamageNumber(const Number& number, double delay) {
    // Counted at once rather than when it appears, so a number still waiting for its delay is not
    // overlooked.
    if (number.isCounted) ++counted_;
    steps_.after(delay, [this, number] { show(number); });
}

void FightNumbers::show(const Number& number) {
    const auto picture = numberPicture(number);
    const double room = number.isCritical ? criticalRoom : numberRoom;
    // At a field scale of 1, a picture 200 wide gets 160 / 200 = 0.8, or about 0.69 if critical;
    // one 100 wide stays at 0.86. The floor of 1 prevents a division by zero for an empty picture.
    picture->setScale(field_.scale * std::min(numberScale, room / std::max(picture->width(), 1.0)));
    const auto finished = steps_.callback([this, isCounted = number.isCounted] { counted_ -= isCounted; });
    if (number.isCritical) {
        rise(BattleArt::image("CriticalFlash", field_.scale), number.place, "critical_flash.xml");
        // Of the three motions just this one reports its end, so a critical number is taken off
        // the count once.
        rise(picture, number.place, "critical_num.xml", finished);
        rise(BattleArt::image("CriticalBg", field_.scale), number.place, "critical_foreground.xml");
        field_.cardLayer->tremble();
    } else {
        const double chance = stage::World::current().get<stage::Random>().real();
        // Wide numbers scatter less, to stay in their column. At scale 1 a width of 160 leaves
        // min(30, 20) = 20, so the shift is at most 10 to either side.
        const double scatter =
            std::min(numberScatter * field_.scale, column * field_.scale - picture->width());
        const stage::Point place =
            freePlace(standingNumbers_, number.place, -picture->height(), numberStands);
        // The list keeps the place without the scatter, so the random shift doesn't affect later
        // comparisons.
        rise(picture, place + stage::Point{(chance - 0.5) * scatter, 0}, "showfightnum.xml", finished);
    }
}

// Two things may befall a card almost at once, and one number over another would read as a larger one.
stage::Point FightNumbers::freePlace(std::vector<Standing>& standing, stage::Point place, double step,
                                     double duration) {
    const double now = stage::World::current().get<stage::Clock>().milliseconds();
    // Expired entries go first; nothing else removes them, and they would push new numbers away
    // from free places.
    std::erase_if(standing, [now](const Standing& other) { return other.until <= now; });
    // Both distances must be small. With a step of 50 at scale 1, a place is taken within 30
    // across and 45 down, so a single full step clears that neighbour.
    const auto isTaken = [&](const Standing& other) {
        return std::abs(other.place.x - place.x) < numberScatter * field_.scale &&
               std::abs(other.place.y - place.y) < std::abs(step) * 0.9;
    };
    // After three steps the place is used even if taken, which keeps a number near its card.
    for (int tries = 0; tries < 3 && std::ranges::any_of(standing, isTaken); ++tries) place.y += step;
    standing.push_back({place, now + duration});
    return place;
}

void FightNumbers::rise(const stage::NodePointer& node, stage::Point place, const char* motionFile,
                        const stage::Callback<void()>& finished) {
    node->setPosition(std::trunc(place.x), std::trunc(place.y));
    field_.uiLayer->addChild(node);
    playMotion(BattleArt::motion(MotionFolder::scene, motionFile), node,
               {.txScale = field_.scale, .tyScale = field_.scale}, finished);
}

void FightNumbers::showBuffTextAni(stage::Point place, int32_t effectType, bool isDebuff, double delay) {
    // A type without a label ends here, before it could take up a place in the list.
    if (!GpuBuffTextAni::hasLabel(effectType)) return;
    steps_.after(delay, [=, this] {
        const auto label = stage::make<GpuBuffTextAni>(effectType, isDebuff, field_.scale);
        // The next one comes where the first has drifted away from: below a buff, above a debuff.
        const double step = isDebuff ? -label->height() : label->height();
        // Labels have a list of their own, so they make way for each other but not for numbers.
        const stage::Point free = freePlace(standingLabels_, place, step, labelStands);
        label->setPosition(std::trunc(free.x), std::trunc(free.y));
        field_.uiLayer->addChild(label);
    });
}

}  // namespace talvek
