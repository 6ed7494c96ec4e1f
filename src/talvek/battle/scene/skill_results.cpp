/*
 * Applies the results that the server has computed to the cards and shows them as numbers, texts
 * and effects. An action's effects come first, then its buffs, and then the deaths among all cards
 * of the field. `targetsOf` turns a result's slot flags into cards, and both the effects and the
 * buffs go through it. Health and power change at once, while the delays space out what the player
 * sees. Falling cards are counted in `dying_` until their motion has ended.
 */
#include "talvek/battle/scene/skill_results.h"

#include "talvek/battle/scene/gpu_skill_effect.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/monster/monster_data.h"
#include "talvek/skill/skill_data.h"

namespace talvek {
namespace {

using EffectType = SkillEffectData::EffectType;

// Milliseconds from the results of one effect or buff to those of the next.
constexpr double leaderBuffInterval = 200, resultInterval = 500;

bool flagAt(const std::vector<bool>& flags, int slot) {
    // A list may be shorter than the row of slots; what it lacks counts as false. A negative slot
    // becomes a huge index and is false too.
    return size_t(slot) < flags.size() && flags[size_t(slot)];
}

bool isImmune(const SBattleEffectBase& effect, const GpuFightCard& card) {
    return lookUp(effect.statusIdxs, card.posInFight) == SBattleEffectBase::STATUS_IMMUNE;
}

bool isState(int32_t effectType) {
    return effectType == EffectType::EFFECT_STUNNING || effectType == EffectType::EFFECT_SILENCE;
}

int32_t toSpPower(double value) {
    // The limit comes before the cast, which is undefined for values that don't fit: 3000000000
    // becomes 2147483647. Negative values and NaN give 0.
    return value > 0 ? int32_t(std::min<double>(value, std::numeric_limits<int32_t>::max())) : 0;
}

// The numbers of a skill's effects stand above each other.
stage::Point stackedPlace(const GpuFightCard& card, size_t index) {
    // With a face 100 high, the first number stands 20 below the card's position, the second on it
    // and the third 20 above.
    return {card.x(), card.y() - (double(index) - 1) * card.faceBounds().height / 5};
}

}  // namespace

std::vector<SkillResults::CardPointer> SkillResults::targetsOf(const SBattleEffectBase& effect,
                                                               Side actorSide) const {
    // The flag is relative to the actor: an enemy's effect with `isTargetEnemy` strikes the
    // player's side. All cards returned therefore stand on one side.
    const Side side = effect.isTargetEnemy ? opposite(actorSide) : actorSide;
    std::vector<CardPointer> targets;
    for (int slot = 0; slot < std::ssize(effect.targetIdxs); ++slot) {
        if (!flagAt(effect.targetIdxs, slot)) continue;
        if (auto card = field_.standing(side, slot)) {
            targets.push_back(std::move(card));
        } else {
            Utility::warn(*this, "No card stands in the targeted slot " + std::to_string(slot));
        }
    }
    return targets;
}

void SkillResults::applyLeaderSkill(const SBattleLeaderSkillInfo& entry) {
    const auto leader = field_.standing(actorSide(entry), entry.attackerIdx);
    double delay = 0;
    for (size_t index = 0; index < entry.buffEffectList.size(); ++index) {
        const auto& buff = entry.buffEffectList[index];
        if (!buff || buff->triggerType != SBattleBuffEffect::BUFF_TRIGGER_START) {
            Utility::warn(*this, "A leader skill can only put buffs on.");
            continue;
        }
        for (const auto& card : targetsOf(*buff, actorSide(entry))) {
            if (isImmune(*buff, *card)) {
                numbers_.showDamageNumber({.place = stackedPlace(*card, index), .isImmune = true}, delay);
            } else {
                putOn(*buff, card, leader, delay);
            }
        }
        // Three buffs show at 0, 200 and 400 milliseconds. An entry that was left out takes no
        // time, but still counts in `index` and so in the stacking.
        delay += leaderBuffInterval;
    }
}

void SkillResults::applyLastingBuffs(const SBattleResultInfo& action, const CardPointer& actor) {
    if (!actor) return;
    for (const auto& buff : action.buffEffectList) {
        if (!buff || buff->triggerType != SBattleBuffEffect::BUFF_TRIGGER_TAKE_EFFECT) continue;
        // Lasting buffs are worked off for the acting card alone, so other slots in the same flags
        // are passed over.
        if (buff->isTargetEnemy || !flagAt(buff->targetIdxs, actor->posInFight)) continue;
        const double* value = findIn(buff->damages, actor->posInFight);
        // A buff on special power shows its text here but leaves the card's power alone.
        if (value && buff->effectType != EffectType::EFFECT_SPECIAL_POWER) {
            changeTargetProp(actor, buff->effectType, *value, resultInterval);
        }
        numbers_.showBuffTextAni(actor->position(), buff->effectType, buff->isDebuff, resultInterval);
    }
}

void SkillResults::applyAction(const SBattleResultInfo& action, const CardPointer& actor, Numbers numbers) {
    // Shared by all effects of the action, so that a card hit by several of them shows its block
    // once.
    std::set<int> blocksShown;
    for (size_t index = 0; index < action.effectList.size(); ++index) {
        const auto& effect = action.effectList[index];
        if (!effect) continue;
        // Stays empty when no target was touched, and then neither blocks nor reflections are
        // shown. Since targets share a side, it doesn't matter which card sets it last.
        std::optional<Side> struck;
        for (const auto& card : targetsOf(*effect, actorSide(action))) {
            if (applyEffect({*effect, index, actor, numbers}, card)) struck = card->side;
        }
        if (struck) showBlocks(*effect, *struck, blocksShown);
        if (struck && actor) showReflections(*effect, *struck, *actor);
    }

    // Buffs follow at 100, 600 and 1100 milliseconds, whether or not the effects' numbers are
    // through.
    double delay = 100;
    for (const auto& buff : action.buffEffectList) {
        if (!buff) continue;
        for (const auto& card : targetsOf(*buff, actorSide(action))) {
            if (isImmune(*buff, *card)) continue;
            if (buff->triggerType == SBattleBuffEffect::BUFF_TRIGGER_START) putOn(*buff, card, actor, delay);
            if (buff->triggerType == SBattleBuffEffect::BUFF_TRIGGER_END) takeOff(*buff, *card);
        }
        delay += resultInterval;
    }
    // Effects and buffs have both had their say on health by now. The whole field is checked, not
    // just the targets.
    for (const auto& card : field_.cards()) checkDeath(card);
}

bool SkillResults::applyEffect(const Blow& blow, const CardPointer& card) {
    // A target that an earlier effect has brought to zero takes nothing more from this action, not
    // even healing. False means that the card doesn't count as struck.
    if (card->hp() <= 0) {
        Utility::debug(*this, "A dead target is hit.");
        return false;
    }
    const SBattleEffect& effect = blow.effect;
    const int slot = card->posInFight;
    const double value = lookUp(effect.damages, slot), delay = double(blow.index) * resultInterval;
    FightNumbers::Number number{.place = stackedPlace(*card, blow.index),
                                .isCounted = blow.numbers == Numbers::counted};
    card->reward = lookUp(effect.rewards, slot);

    // Immunity counts as being struck: the card keeps its health, but blocks and reflections may
    // still follow.
    if (isImmune(effect, *card)) {
        number.isImmune = true;
        numbers_.showDamageNumber(number, delay);
        return true;
    }
    switch (effect.effectType) {
        case EffectType::EFFECT_SPECIAL_POWER:
            // The text must be chosen before the power changes, as it compares the two: from 60 to
            // 40 is shown as a loss. The actor's own power isn't set here.
            numbers_.showBuffTextAni(card->position(), effect.effectType, value < card->spPower(), delay);
            if (card != blow.actor) card->setSpPower(toSpPower(value));
            return true;
        case EffectType::EFFECT_DIRECT_DAMAGE:
        case EffectType::EFFECT_DIRECT_DAMAGE_PENETRATE:
            number.value = value;
            break;
        case EffectType::EFFECT_HEALING:
            // Healing is negative damage: a value of 50 gives the number -50, and 300 health
            // becomes 350.
            number.value = -value;
            break;
        default:
            Utility::debug(*this,
                           "An effect of type " + std::to_string(effect.effectType) + " changes nothing.");
            return false;
    }
    card->setHp(card->hp() - number.value);
    number.isCritical = flagAt(effect.isCritical, slot);
    number.isDodged = flagAt(effect.dodges, slot);
    numbers_.showDamageNumber(number, delay);
    return true;
}

void SkillResults::showBlocks(const SBattleEffect& effect, Side side, std::set<int>& shown) {
    for (const auto& card : field_.cards(side)) {
        // The order of the two tests matters: a slot enters `shown` only when it has blocked.
        // Cards that weren't targets can block as well.
        if (flagAt(effect.isBlocked, card->posInFight) && shown.insert(card->posInFight).second) {
            showSoon("buff_blocking", card->position(), card->position());
        }
    }
}

// The actor's health stays as it is.
void SkillResults::showReflections(const SBattleEffect& effect, Side side, const GpuFightCard& actor) {
    for (const auto& card : field_.cards(side)) {
        const double reflected = lookUp(effect.reflectDmgs, card->posInFight);
        if (reflected > 0) {
            showSoon("buff_reflection", card->position(), actor.position());
            // These numbers all stand on the actor, so the slots spread them in time: slot 0 at
            // 250 milliseconds, slot 3 at 550.
            numbers_.showDamageNumber({.place = actor.position(), .value = reflected},
                                      250 + 100 * card->posInFight);
        }
    }
}

void SkillResults::showSoon(const char* effectId, stage::Point from, stage::Point to) {
    // The lambda copies the pointer `effectId`, not its text, so callers must pass text that
    // outlives the delay, such as a literal.
    steps_.after(200, [=, this] {
        const auto effect = GpuSkillEffect::createSkillEffect(effectId, field_.scale);
        if (!effect) return;
        effect->setPath(from, to);
        field_.uiLayer->addChild(effect);
    });
}

void SkillResults::putOn(const SBattleBuffEffect& buff, const CardPointer& card, const CardPointer& actor,
                         double delay) {
    // A state is shown at once by its looping effect, without text or number.
    if (isState(buff.effectType)) return showState(buff, *card);
    const double* value = findIn(buff.damages, card->posInFight);
    const bool isActorsPower = card == actor && buff.effectType == EffectType::EFFECT_SPECIAL_POWER;
    if (value && !isActorsPower) changeTargetProp(card, buff.effectType, *value, delay);
    numbers_.showBuffTextAni(card->position(), buff.effectType, buff.isDebuff, delay);
}

void SkillResults::takeOff(const SBattleBuffEffect& buff, GpuFightCard& card) {
    if (isState(buff.effectType)) card.removeState(buff.effectType);
    const double* value = findIn(buff.damages, card.posInFight);
    if (value && buff.effectType == EffectType::EFFECT_PASSIVE_HP_MAX) {
        card.hpMax = *value;
        // Setting the same health again lets `setHp` work with the new maximum.
        card.setHp(card.hp());
    }
}

void SkillResults::showState(const SBattleBuffEffect& buff, GpuFightCard& card) {
    const auto design = buff.buffEffectData();
    // One picture for each state is enough: a second buff of the same type adds nothing while the
    // first is on the card.
    if (!design || card.hasState(buff.effectType)) return;
    const auto effect = GpuSkillEffect::createSkillEffect(design->readEffectRes(3), field_.scale,
                                                          GpuSkillEffect::Repeat::loop);
    if (!effect) return;
    // The parent node already stands at the card's home, so caster and target both lie at its
    // origin.
    effect->setPath({}, {});
    const auto state = stage::make("state");
    state->setPosition(card.home.x, card.home.y);
    state->addChild(effect);
    if (buff.effectType == EffectType::EFFECT_SILENCE) {
        const stage::Rect face = card.faceBounds();
        const auto window = stage::make<stage::Box>(face.width, face.height);
        window->setPosition(face.x, face.y);
        state->addChild(window);
        // Silence is cut to the card's face; the window must be a child of the same node, so that
        // both share its position.
        state->setMask(window);
    }
    card.addState(buff.effectType, state);
    field_.uiLayer->addChild(state);
}

void SkillResults::changeTargetProp(const CardPointer& card, int32_t effectType, double value, double delay) {
    switch (effectType) {
        case EffectType::EFFECT_PASSIVE_HP:
            if (value == card->hp()) return;
            // `value` is the new health, not a change: from 300 to 240 shows 60, and a rise shows
            // a negative number. The number needs the old health, so it comes before `setHp`.
            numbers_.showDamageNumber({.place = card->position(), .value = card->hp() - value}, delay);
            card->setHp(value);
            if (card->hp() <= 0) die(card);
            return;
        case EffectType::EFFECT_PASSIVE_HP_MAX: {
            // `exchange` stores the new maximum and returns the old one. From 1000 to 1200, a card
            // with 700 health rises to 900; when the maximum falls, health isn't touched here.
            const double growth = value - std::exchange(card->hpMax, value);
            if (growth > 0) card->setHp(card->hp() + growth);
            return;
        }
        case EffectType::EFFECT_SPECIAL_POWER:
            return card->setSpPower(toSpPower(value));
        default:
            return;
    }
}

void SkillResults::checkDeath(const CardPointer& card) {
    // While hits are still playing on the card, its death is put off to a later check.
    if (card->hp() <= 0 && card->hitsPlaying == 0) die(card);
}

void SkillResults::die(const CardPointer& card) {
    // `applyAction` checks the whole field each time and meets fallen cards again; they must not
    // be counted or animated twice.
    if (card->hasFallen()) return;
    ++dying_;
    card->removeAllStates();  // they hang above the card and wouldn't fall with it
    const auto onDeadFinished = [this, card] {
        --dying_;
        // Read when the fall is over, and for enemies only. The lambda holds the card, so it lives
        // until then.
        const auto drop = card->side == Side::enemy && card->reward ? card->reward->getRewardData() : nullptr;
        if (drop) field_.hud->showAniDropCards(drop->type, card->home);
    };
    card->playAni(GpuFightCard::AniType::dead, steps_.callback(onDeadFinished));
}

}  // namespace talvek
