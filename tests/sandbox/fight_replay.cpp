/*
 * Replays a fight from its messages alone, as a client would, and compares the outcome with the
 * state that the server reports. Each wave goes through enter, the leaders' buffs, the actions in
 * order and checkEnd. The cards of both sides carry health, power and marks from one message to
 * the next, so a wrong entry shows up in a later check. What has occurred is collected in seen,
 * which grows from wave to wave, so that a test can tell which cases its fights have covered.
 */
#include "tests/sandbox/fight_replay.h"

#include "talvek/hero/hero_data.h"

namespace tests {

using namespace talvek;

void FightReplay::play(const sandbox::FightResult& fight) {
    ASSERT_EQ(fight.ownCards.size(), 6u);
    ASSERT_EQ(fight.enemyCards.size(), 6u);
    enter(fight);
    for (const auto& entry : fight.leaderSequence) {
        const Card& caster = side(entry->isAttackerEnemy).at(entry->attackerIdx);
        ASSERT_GT(caster.health, 0);
        seen.insert(entry->isAttackerEnemy ? "enemy leader" : "own leader");
        for (const auto& buff : entry->buffEffectList) {
            // Leaders only put buffs on. Type 2 takes one off and type 3 makes one work, and
            // neither belongs before the first round.
            ASSERT_EQ(buff->triggerType, 1);
            playBuff(*buff, entry->isAttackerEnemy, caster);
        }
    }
    int round = 0;
    for (const auto& action : fight.sequence) {
        // Rounds never go back and never skip a number. The first action may belong to round 0 or
        // 1.
        ASSERT_TRUE(action->round == round || action->round == round + 1);
        round = action->round;
        // A fatal assertion only leaves the function it stands in, so the replay has to be stopped
        // here as well.
        ASSERT_NO_FATAL_FAILURE(playAction(*action));
    }
    checkEnd(fight);
}

// In a later wave the client keeps its own cards, and reads nothing about them from the message.
void FightReplay::enter(const sandbox::FightResult& fight) {
    for (std::size_t slot = 0; slot < 6; ++slot) {
        const auto cardOf = [](const auto& info) {
            return info ? Card{info, info->hpCurr, info->hpMax, info->spPower, {}, {}} : Card{};
        };
        enemies_[slot] = cardOf(fight.enemyCards[slot]);
        Card& own = own_[slot];
        // Enemies are new in every wave, but the own cards are read from the message only in the
        // first.
        if (firstWave_) own = cardOf(fight.ownCards[slot]);
        if (firstWave_ || !own.info) continue;
        note(own.health == 0, "stands again");
        note(!own.marks.empty(), "mark carried over");
        note(own.maxHealth != own.info->hpMax, "maximum carried over");
        // Fallen cards stand up again. Health fills to the maximum the client has kept, not to the
        // one first sent: if a buff has raised 100 to 120, the card starts the wave with 120.
        // Marks stay too, while power goes back to its first value.
        own.health = own.maxHealth;
        own.power = own.info->spPower;
    }
    firstWave_ = false;
    // These two are compared with the totals of a single wave, so they start again with each one.
    drops_ = 0;
    dealt_ = 0;
}

void FightReplay::playAction(const SBattleResultInfo& action) {
    // Once a side has fallen, no further action may follow.
    for (const bool enemy : {false, true})
        ASSERT_TRUE(std::ranges::any_of(side(enemy), [](const Card& card) { return card.health > 0; }));
    const bool byEnemy = action.isAttackerEnemy;
    Card& actor = side(byEnemy).at(action.attackerIdx);
    ASSERT_GT(actor.health, 0);
    if (action.isStunning) {
        seen.insert("lost turn");
        // A lost turn needs the mark that explains it, and leaves power and health as they were.
        EXPECT_TRUE(actor.marks.contains(13));
        EXPECT_TRUE(action.effectList.empty() && action.buffEffectList.empty());
        return;
    }
    // Noted before any buff is played, because the mark may be taken off during this very action.
    // The last check needs both states.
    const bool wasStunned = actor.marks.contains(13);
    const bool special = action.skillType == 2;
    ASSERT_TRUE(special || action.skillType == 1);
    if (special) {
        // Tested before the message's remaining power replaces the old value below.
        EXPECT_GE(actor.power, HeroData::MIN_SP_POWER);
    }
    if (actor.marks.contains(14)) {
        EXPECT_FALSE(special || action.hasCombinedSkill);
    }
    actor.power = action.spPowerRemaining;
    EXPECT_TRUE(actor.power >= 0 && actor.power <= 5);

    const auto design = HeroManager::instance().readHeroData(actor.info->dataId);
    // An empty id means that strengthening has not yet given the hero a greater special skill, so
    // the ordinary one is expected.
    const std::string greater = design->readStrengthenSkillData(actor.info->highStrengthenLv);
    const auto skill = SkillManager::instance().readSkillData(!special          ? design->combatSkillID
                                                              : greater.empty() ? design->specialSkillID
                                                                                : greater);
    const auto combined = SkillManager::instance().readCombinedSkillData(action.cbSkillDataId);
    note(special, greater.empty() ? "special" : "greater special");
    ASSERT_FALSE(action.effectList.empty());
    const SBattleEffect& first = *action.effectList[0];
    // A fresh vector of six is all false, so this demands at least one target.
    EXPECT_NE(first.targetIdxs, std::vector<bool>(6));
    if (action.hasCombinedSkill) {
        ASSERT_TRUE(combined);
        EXPECT_EQ(action.cbSkillName, combined->name);
        ASSERT_GE(action.cbIndex.size(), 2u);
        for (const int member : action.cbIndex) EXPECT_GT(side(byEnemy).at(member).health, 0);
        seen.insert(std::string(byEnemy ? "enemy" : "own") + " combined" +
                    (first.isTargetEnemy ? "" : " help"));
        note(first.isTargetEnemy, "combined hit of profession " + std::to_string(design->profession));
    }

    for (const auto& buff : action.buffEffectList) {
        // Buffs are played in two passes. Those of type 3 work on the actor before it strikes, and
        // must leave it alive; the rest follow after the effects, when targets may have fallen or
        // changed.
        if (buff->triggerType != 3) continue;
        EXPECT_FALSE(buff->isTargetEnemy || action.hasCombinedSkill);
        playBuff(*buff, byEnemy, actor);
        EXPECT_GT(actor.health, 0);
    }
    for (int index = 0; const auto& effect : action.effectList) {
        // A combined action mixes the effects of two skills, so each one carries its own place.
        // Otherwise the place is simply the position in the list.
        const int place = action.hasCombinedSkill ? effect->effIdx : index++;
        const auto drawn =
            effect->isCombinedSkillEff ? combined->readEffect(place) : skill->readEffect(place);
        ASSERT_TRUE(drawn);
        EXPECT_EQ(drawn->effectType, effect->effectType);
        playEffect(*effect, byEnemy, actor);
    }
    for (const auto& buff : action.buffEffectList) {
        if (buff->triggerType != 3) playBuff(*buff, byEnemy, actor);
    }
    EXPECT_FALSE(wasStunned && actor.marks.contains(13)) << "a stunned card has acted";
}

void FightReplay::playEffect(const SBattleEffect& effect, bool byEnemy, const Card& actor) {
    for (const std::size_t size : {effect.targetIdxs.size(), effect.statusIdxs.size(), effect.damages.size(),
                                   effect.dodges.size(), effect.isCritical.size(), effect.rewards.size(),
                                   effect.reflectDmgs.size(), effect.isBlocked.size()})
        ASSERT_EQ(size, 6u);
    // The flag is seen from the actor's side. When an enemy aims at its enemies, both values are
    // true and the result is false: the own cards are hit.
    const bool onEnemies = effect.isTargetEnemy != byEnemy;
    for (std::size_t slot = 0; slot < 6; ++slot) {
        if (!effect.targetIdxs[slot]) continue;
        Card& card = side(onEnemies)[slot];
        ASSERT_GT(card.health, 0);
        const double value = effect.damages[slot];
        EXPECT_GE(value, 0);
        card.drop = effect.rewards[slot];
        if (effect.statusIdxs[slot] == 1) {
            seen.insert("immune");
        } else if (effect.effectType == 18) {
            // The actor's own power has already been set from the message, so it isn't overwritten
            // here.
            if (&card != &actor) card.power = static_cast<int>(value);
        } else if (effect.effectType == 2) {
            card.health = std::min(card.maxHealth, card.health + value);
        } else if (effect.effectType == 1 || effect.effectType == 12) {
            // Only health that was there counts as dealt, and it must be added before the health
            // changes: a blow of 50 on a card with 30 adds 30.
            if (onEnemies) dealt_ += std::min(card.health, value);
            card.health = std::max(0.0, card.health - value);
            EXPECT_EQ(effect.dodges[slot], value == 0);
        }
        // A fallen card loses its marks, so a buff that ends later must not name it.
        if (card.health == 0) card.marks.clear();
        if (card.drop) {
            EXPECT_TRUE(onEnemies && card.health == 0);
            ++drops_;
        }
        seen.insert("effect " + std::to_string(effect.effectType));
        note(effect.dodges[slot], "dodge");
        note(effect.isCritical[slot], "critical");
        note(effect.isBlocked[slot], "block");
        note(effect.reflectDmgs[slot] > 0, "reflection");
        note(card.drop != nullptr, "drop");
    }
}

void FightReplay::playBuff(const SBattleBuffEffect& buff, bool byEnemy, const Card& actor) {
    for (const std::size_t size : {buff.targetIdxs.size(), buff.statusIdxs.size(), buff.damages.size()})
        ASSERT_EQ(size, 6u);
    const bool onEnemies = buff.isTargetEnemy != byEnemy;
    const int type = buff.effectType;
    const bool off = buff.triggerType == 2;
    for (std::size_t slot = 0; slot < 6; ++slot) {
        if (!buff.targetIdxs[slot]) continue;
        Card& card = side(onEnemies)[slot];
        ASSERT_GT(card.health, 0);
        note(buff.statusIdxs[slot] == 1, "immune to a buff");
        // An immune card keeps everything as it is, yet the attempt has been noted.
        if (buff.statusIdxs[slot] == 1) continue;
        EXPECT_TRUE(buff.triggerType != 3 || &card == &actor);
        seen.insert((off ? "off " : buff.triggerType == 3 ? "takes effect " : "on ") + std::to_string(type));
        note(buff.isDebuff, "debuff");
        const double value = buff.damages[slot];
        if (type == 13 || type == 14) {
            ASSERT_TRUE(buff.buffEffectData());
            EXPECT_EQ(buff.buffEffectData()->effectType, type);
            if (off) {
                // A mark can end only if it was there, which ties each ending to an earlier
                // beginning.
                EXPECT_EQ(card.marks.erase(type), 1u);
            } else {
                card.marks.insert(type);
            }
        } else if (type == 21) {
            // The value is the new maximum, and a rise lifts health by the same amount: 50 of 100
            // becomes 70 of 120. When the buff ends, health is only cut to fit: 70 stays 70 under
            // 100, but 110 becomes 100. The old maximum is needed for this, so it is replaced
            // last.
            if (off || value > card.maxHealth)
                card.health = std::min(value, card.health + (off ? 0 : value - card.maxHealth));
            card.maxHealth = value;
        } else if (type == 7 && !off) {
            // Here the value is the health that remains, not the damage: going from 80 to 65 adds
            // 15. A value above the present health adds nothing.
            if (onEnemies) dealt_ += std::max(0.0, card.health - value);
            card.health = std::min(value, card.maxHealth);
        } else if (type == 18 && !off && &card != &actor) {
            card.power = static_cast<int>(value);
        }
    }
}

void FightReplay::checkEnd(const sandbox::FightResult& fight) {
    bool stands[2] = {};
    for (const bool enemy : {false, true}) {
        for (std::size_t slot = 0; slot < 6; ++slot) {
            const Card& card = side(enemy)[slot];
            const auto& fighter = (enemy ? fight.enemy : fight.own).fighters[slot];
            // An empty slot must be empty on both sides of the comparison.
            ASSERT_EQ(card.info != nullptr, fighter.has_value());
            if (!fighter) continue;
            EXPECT_EQ(card.health, static_cast<double>(fighter->health));
            EXPECT_EQ(card.maxHealth, static_cast<double>(fighter->maxHealth));
            EXPECT_EQ(card.power, fighter->power);
            // A drop is expected only on a fallen enemy. On every other card it must be null.
            EXPECT_EQ(card.drop, enemy && card.health == 0 ? fighter->drop : nullptr);
            stands[enemy] |= card.health > 0;
        }
    }
    // The fight is won exactly when no enemy stands. Both sides can't have fallen, and if both
    // still stand, the rounds must have run out.
    EXPECT_EQ(fight.won, !stands[true]);
    EXPECT_TRUE(stands[false] || stands[true]);
    if (stands[false] && stands[true]) {
        EXPECT_EQ(fight.rounds(), fight.maxRound);
    }
    EXPECT_EQ(drops_, fight.drops.size());
    EXPECT_EQ(dealt_, static_cast<double>(fight.damageDealt));
    seen.insert(fight.won ? "win" : stands[false] ? "out of rounds" : "loss");
}

}  // namespace tests
