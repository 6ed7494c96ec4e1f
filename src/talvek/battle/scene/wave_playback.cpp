/*
 * Plays the recorded sequence as a chain of callbacks in which each entry, once over, starts the
 * next. `action_` and `actor_` keep the current action for the callbacks that come back later. The
 * effects move the actor and the targets: `isCasting_` and `hits_` hold back the next action,
 * while `effects_` counts effects that may outlast it. Results are applied when the actor's motion
 * ends. A skip takes hold at the next stage of the chain, and `end` then waits for what is still
 * moving before it reports the outcome.
 */
#include "talvek/battle/scene/wave_playback.h"

#include "talvek/battle/scene/gpu_combined_skill.h"
#include "talvek/battle/scene/gpu_skill_effect.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero_data.h"
#include "talvek/skill/skill_data.h"
#include "talvek/sound/sound_manager.h"

namespace talvek {
namespace {

std::shared_ptr<const SkillData> skillOf(const GpuFightCard& actor, int32_t skillType) {
    const HeroData& design = *actor.design;
    auto& skills = SkillManager::instance();
    if (skillType == SBattleResultInfo::SKILL_TYPE_NORMAL) return skills.readSkillData(design.combatSkillID);
    // A card with `bHighStrengthen` casts the skill its design gives for that level; if the design
    // gives none, the special skill stands in.
    const std::string higher =
        actor.bHighStrengthen ? design.readStrengthenSkillData(actor.highStrengthenLv) : "";
    return skills.readSkillData(higher.empty() ? design.specialSkillID : higher);
}

// Empty when the skill or its effect is unknown.
std::string effectIdOf(const auto& skill, int32_t index) {
    const auto effect = skill ? skill->readEffect(index) : nullptr;
    return effect ? effect->readEffectRes(3) : std::string();
}

void playSoundOf(const auto& skill) {
    if (skill && !skill->soundId.empty()) SoundManager::instance().play(skill->soundId);
}

const char* combinedHitEffectOf(const GpuFightCard& actor) {
    switch (actor.design->profession) {
        case Constant::PROFESSION_MAGE:
        case Constant::PROFESSION_HEALER:
            return "eff_cb_magic";
        case Constant::PROFESSION_ARCHER:
            return "eff_cb_range";
        default:
            return "eff_cb";
    }
}

// The last slot of the list stands in the middle.
GpuCombinedSkill::Attackers combinedSkillMembers(const FightField& field, const SBattleResultInfo& action) {
    GpuCombinedSkill::Attackers members;
    if (action.isAttackerEnemy) return members;
    for (const int32_t slot : action.cbIndex) {
        const auto card = field.standing(Side::own, slot);
        if (card && std::ranges::find(members, card) == members.end()) {
            members.push_back(card);
        } else {
            Utility::warnStatic("WavePlayback", "Nobody joins from slot " + std::to_string(slot));
        }
    }
    // Of the members A, B, C, D, E the rotation makes A, B, E, C, D. An empty list has no last
    // element to move, so it must not get here.
    if (!members.empty())
        std::rotate(members.begin() + std::ssize(members) / 2, members.end() - 1, members.end());
    return members;
}

}  // namespace

WavePlayback::WavePlayback(FightField& field, SBattleSequence sequence)
    : field_(field), msg_(std::move(sequence)), results_(field) {}

// ---------------------------------------------------------------- leader skills

void WavePlayback::showLeaderSkillRound() {
    if (isSkipped_) return end();
    if (leaderSkillCounter_ == msg_.leaderSequence.size()) {
        return steps_.after(msg_.leaderSequence.empty() ? 0 : 500, [this] { showRound(); });
    }
    const auto& entry = msg_.leaderSequence[leaderSkillCounter_++];
    if (!entry || entry->buffEffectList.empty()) return steps_.after(0, [this] { showLeaderSkillRound(); });
    actor_ = field_.standing(actorSide(*entry), entry->attackerIdx);
    // Without a card there is no motion to wait for, but the entry's results are still applied.
    if (!actor_) return onLeaderSkillCastFinished(*entry);
    actor_->setActing(true);
    actor_->playAni(GpuFightCard::AniType::cast,
                    steps_.callback([this, entry] { onLeaderSkillCastFinished(*entry); }));
}

void WavePlayback::onLeaderSkillCastFinished(const SBattleLeaderSkillInfo& entry) {
    // The pause and the next call follow even after a skip, because `showLeaderSkillRound` is what
    // leads on to `end`.
    if (!isSkipped_) results_.applyLeaderSkill(entry);
    steps_.after(350, [this] {
        if (actor_) actor_->setActing(false);
        showLeaderSkillRound();
    });
}

// ---------------------------------------------------------------- actions

void WavePlayback::showRound() {
    if (isSkipped_ || roundCounter_ == msg_.sequence.size()) return end();
    action_ = msg_.sequence[roundCounter_++];
    // Round 0 is reported as 1. The clamp keeps the addition from overflowing: 2147483647 becomes
    // 2147483646 and then 2147483647 again.
    if (action_) cbRound(std::min(action_->round, std::numeric_limits<int32_t>::max() - 1) + 1);
    // The round has been announced even if the actor is stunned. Going through the timer keeps a
    // long run of such entries from nesting calls.
    if (!action_ || action_->isStunning) return steps_.after(0, [this] { showRound(); });

    actor_ = field_.standing(actorSide(*action_), action_->attackerIdx);
    if (!actor_) {
        Utility::warn(*this, "No card stands in the acting slot " + std::to_string(action_->attackerIdx));
        // With no effects nothing is cast, so `castAttackerSkill` goes straight on to the results.
        return castAttackerSkill({});
    }
    actor_->setSpPower(action_->spPowerRemaining);
    if (action_->hasCombinedSkill) {
        showAniCombinedSkill();
    } else {
        showAttacking();
    }
}

void WavePlayback::showAttacking() {
    const auto skill = skillOf(*actor_, action_->skillType);
    std::vector<EffectPointer> effects;
    // The index counts null results too, because a result's position in the list also picks the
    // skill's effect; closing the gaps would shift the later ones.
    for (int32_t index = 0; index < std::ssize(action_->effectList); ++index) {
        const auto& result = action_->effectList[size_t(index)];
        if (!result) continue;
        for (const auto& target : results_.targetsOf(*result, actor_->side)) {
            const auto effect = createEffect(effectIdOf(skill, index), actor_->position(), *target);
            if (!effect) continue;
            // The first effect made takes the actor along, so its motion plays once however many
            // targets there are.
            if (effects.empty()) carryActor(*effect);
            // A card aimed at by two results gets two effects but is moved by the first alone.
            if (target->hitsPlaying == 0) carryTarget(*effect, target);
            effects.push_back(effect);
        }
    }
    castAttackerSkill(effects);
    playSoundOf(skill);
}

void WavePlayback::showAniCombinedSkill() {
    const auto cutIn =
        stage::make<GpuCombinedSkill>(field_, combinedSkillMembers(field_, *action_), action_->cbSkillName);
    cutIn->cbFinished = steps_.callback([this] { onAniCbSkillFinished(); });
    field_.cutInLayer->addChild(cutIn);
    playSoundOf(SkillManager::instance().readCombinedSkillData(action_->cbSkillDataId));
}

// Opponents are struck by the effect of the actor's profession; allies get the skill's own effect.
void WavePlayback::onAniCbSkillFinished() {
    // After a skip during the cut-in, none of this action's results are applied.
    if (isSkipped_) return end();

    const auto combined = SkillManager::instance().readCombinedSkillData(action_->cbSkillDataId);
    const auto skill = skillOf(*actor_, action_->skillType);
    std::vector<EffectPointer> effects;
    for (const auto& result : action_->effectList) {
        if (!result) continue;
        const bool helps = !result->isTargetEnemy;
        const std::string id = !helps                       ? combinedHitEffectOf(*actor_)
                               : result->isCombinedSkillEff ? effectIdOf(combined, result->effIdx)
                                                            : effectIdOf(skill, result->effIdx);
        for (const auto& target : results_.targetsOf(*result, actor_->side)) {
            const bool wasHit = target->hitsPlaying > 0;
            // An enemy with a hit still playing gets no further effect; a card on the player's
            // side still can.
            if (wasHit && target->side == Side::enemy) continue;
            const auto effect = createEffect(id, helps ? actor_->position() : stage::Point(), *target);
            if (!effect) continue;
            // Only a helping result at the head of the list moves the actor. Otherwise nobody is
            // casting, and the results come without waiting for a motion.
            if (helps && effects.empty() && result == action_->effectList.front()) carryActor(*effect);
            if (!helps || !wasHit) carryTarget(*effect, target);
            effects.push_back(effect);
        }
    }
    castAttackerSkill(effects);
}

WavePlayback::EffectPointer WavePlayback::createEffect(const std::string& id, stage::Point from,
                                                       const GpuFightCard& target) {
    auto effect = GpuSkillEffect::createSkillEffect(id, field_.scale);
    if (!effect) return nullptr;
    effect->setPath(from, target.home);
    // Counted down by the callback below; `hasSettled` needs 0, so an effect that never finished
    // would keep a skipped wave from ending.
    ++effects_;
    effect->cbFinished = steps_.callback([this] { --effects_; });
    return effect;
}

void WavePlayback::carryActor(GpuSkillEffect& effect) {
    // Must be set before `castAttackerSkill`, which takes an unset flag to mean that no motion
    // will report back.
    isCasting_ = true;
    effect.setAttacker(actor_, steps_.callback([this] { onAttackerCastFinished(); }));
}

void WavePlayback::carryTarget(GpuSkillEffect& effect, const CardPointer& target) {
    // Counted twice: `hits_` holds back the next action, the card's own count tells when that card
    // may go home.
    ++hits_;
    ++target->hitsPlaying;
    effect.setTarget(target, steps_.callback([this, target] { onTargetBeHitFinished(target); }));
}

// Where no effect moves the actor, the results come at once.
void WavePlayback::castAttackerSkill(const std::vector<EffectPointer>& effects) {
    if (actor_) actor_->setActing(true);
    results_.applyLastingBuffs(*action_, actor_);
    for (const auto& effect : effects) field_.uiLayer->addChild(effect);
    if (!isCasting_) onAttackerCastFinished();
}

void WavePlayback::onAttackerCastFinished() {
    isCasting_ = false;
    using Numbers = SkillResults::Numbers;
    // The counter already stands past this action, so equality means that it is the last, the one
    // whose numbers `hasSettled` waits for.
    const bool isLast = roundCounter_ == msg_.sequence.size();
    if (!isSkipped_) results_.applyAction(*action_, actor_, isLast ? Numbers::counted : Numbers::uncounted);
    checkActionOver();
}

void WavePlayback::onTargetBeHitFinished(const CardPointer& target) {
    --hits_;
    if (--target->hitsPlaying == 0 && !target->hasFallen()) target->returnHome();
    // Comes after the count went down, since a card that is still being hit is spared.
    results_.checkDeath(target);
    checkActionOver();
}

void WavePlayback::checkActionOver() {
    // Reached from the end of the cast and from the end of each hit; whichever comes last gets
    // past this test.
    if (isCasting_ || hits_ > 0) return;
    if (actor_) actor_->setActing(false);
    // An actor that was also a target has played two motions at once.
    if (actor_ && !actor_->hasFallen()) actor_->returnHome();
    steps_.after(0, [this] { showRound(); });
}

// ---------------------------------------------------------------- the end

bool WavePlayback::hasSettled() const {
    return effects_ == 0 && !results_.hasCountedNumbers() && !field_.hud->hasDropsInFlight();
}

void WavePlayback::end() {
    // A wave played to its end waits for dying cards only; a skipped one also waits until effects,
    // counted numbers and drops are gone.
    steps_.when([this] { return !results_.hasDyingCards() && (!isSkipped_ || hasSettled()); },
                [this] {
                    if (isSkipped_) std::ranges::for_each(field_.cards(), &GpuFightCard::removeAllStates);
                    // The scene may start its next wave in the call, and that is the end of this object.
                    std::exchange(cbEnded, {})(msg_.bWin);
                });
}

}  // namespace talvek
