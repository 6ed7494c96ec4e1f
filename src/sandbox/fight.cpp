#include "sandbox/fight.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "sandbox/fight_rules.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero_data.h"

namespace sandbox {

using namespace talvek;

namespace {

// Works out a fight. It changes its fighters in the very order in which the client will change its cards:
// what takes effect on the actor, then the skill's effects, then the buffs that begin and end.
class Referee {
  public:
    Referee(FightResult& result, uint64_t seed) : result_(result) { random_.seed(seed); }

    void run() {
        result_.ownCards = enter(result_.own);
        result_.enemyCards = enter(result_.enemy);
        for (const Side side : {Side::own, Side::enemy}) castLeaderSkills(side);
        for (round_ = 0; round_ < result_.maxRound; ++round_) {
            for (int32_t position = 0; position < Team::positions; ++position) {
                for (const Side side : {Side::own, Side::enemy}) {
                    if (stands({side, position}) && !decided()) takeTurn({side, position});
                }
            }
        }
        result_.won = beaten(Side::enemy) && !beaten(Side::own);
    }

  private:
    using Effect = SkillEffectData;
    using Positions = std::vector<int32_t>;
    using BuffRecord = std::shared_ptr<SBattleBuffEffect>;
    enum class Side { own, enemy };
    struct Place {
        Side side;
        int32_t position;
    };
    // An effect on its way to its targets.
    struct Cast {
        Place from;
        std::shared_ptr<const Effect> effect;
        int32_t level;
        Side side;
        Positions targets;

        double amount() const { return rules::atLevel(effect->effectList, level, 100) / 100; }
        bool harms() const { return side != from.side; }
    };

    // How much a blow weighs against what a fighter can stand: an ordinary fight is decided in the second or
    // third round.
    static constexpr double weightOfBlows = 3.2;
    // From this round on every round adds to all blows, so that even teams don't go on for ever.
    static constexpr int32_t calmRounds = 1;
    static constexpr double furyPerRound = 2;
    static constexpr double mostFury = 7;

    static Side opposite(Side side) { return side == Side::own ? Side::enemy : Side::own; }
    Team& team(Side side) { return side == Side::own ? result_.own : result_.enemy; }
    Fighter& at(Place place) { return *team(place.side).fighters[place.position]; }
    bool stands(Place place) { return team(place.side).fighters[place.position] && at(place).alive(); }
    bool beaten(Side side) {
        return std::ranges::none_of(team(side).fighters, [](const auto& one) { return one && one->alive(); });
    }
    bool decided() { return beaten(Side::own) || beaten(Side::enemy); }

    static bool isMark(int32_t type) {
        return type == Effect::EFFECT_STUNNING || type == Effect::EFFECT_SILENCE;
    }
    // A card keeps these until it is told that they have ended, also from one wave to the next.
    static bool staysOnCard(const Buff& buff) {
        return isMark(buff.effect->effectType) || buff.effect->effectType == Effect::EFFECT_PASSIVE_HP_MAX;
    }

    template <class Record>
    static std::shared_ptr<Record> newRecord(int32_t effectType, bool onOpponents) {
        auto record = std::make_shared<Record>();
        record->effectType = effectType;
        record->isTargetEnemy = onOpponents;
        record->targetIdxs.resize(Team::positions);
        record->statusIdxs.resize(Team::positions);
        record->damages.resize(Team::positions);
        return record;
    }

    static BuffRecord newBuffRecord(int32_t type, bool onOpponents, SBattleBuffEffect::Trigger trigger) {
        auto record = newRecord<SBattleBuffEffect>(type, onOpponents);
        record->triggerType = trigger;
        if (!isMark(type)) return record;
        // The client takes the look of a stun or a silence from a leader skill, whichever skill caused it.
        for (const auto& [id, skill] : SkillManager::instance().mapPassiveSkill) {
            for (int32_t index = 0; skill && skill->readEffect(index); ++index) {
                if (skill->readEffect(index)->effectType != type) continue;
                record->skillDataId = id;
                record->dataIdx = index;
            }
        }
        return record;
    }

    static bool hasTarget(const SBattleEffectBase& record) {
        return std::find(record.targetIdxs.begin(), record.targetIdxs.end(), true) != record.targetIdxs.end();
    }

    static std::vector<std::shared_ptr<SHeroInfo>> enter(Team& side) {
        std::vector<std::shared_ptr<SHeroInfo>> cards;
        for (auto& fighter : side.fighters) {
            auto& card = cards.emplace_back();
            if (!fighter) continue;
            std::erase_if(fighter->buffs, std::not_fn(staysOnCard));
            fighter->maxHealth = rules::maxHealthOf(*fighter);
            fighter->health = std::max<int64_t>(1, fighter->maxHealth - fighter->wounds);
            fighter->power = std::clamp(
                static_cast<int32_t>(fighter->attributes[Constant::PROP_SP_POWER_INIT]), 0, rules::mostPower);
            card = std::make_shared<SHeroInfo>(fighter->card);
            card->hpMax = static_cast<double>(fighter->maxHealth);
            card->hpCurr = static_cast<double>(fighter->health);
            card->spPower = fighter->power;
        }
        return cards;
    }

    // A skill that several heroes of a team know is cast once.
    void castLeaderSkills(Side side) {
        std::set<std::shared_ptr<const SkillData>> cast;
        for (int32_t position = 0; position < Team::positions; ++position) {
            const Place place{side, position};
            if (!stands(place)) continue;
            const auto [skill, level] = at(place).leader;
            if (!skill || !cast.insert(skill).second) continue;
            auto entry = std::make_shared<SBattleLeaderSkillInfo>();
            entry->attackerIdx = position;
            entry->isAttackerEnemy = side == Side::enemy;
            for (int32_t index = 0; const auto effect = skill->readEffect(index); ++index) {
                const auto record = putOn(aim(place, effect, level, nullptr));
                record->skillDataId = skill->id;
                record->dataIdx = index;
                if (hasTarget(*record)) entry->buffEffectList.push_back(record);
            }
            if (!entry->buffEffectList.empty()) result_.leaderSequence.push_back(entry);
        }
    }

    void takeTurn(Place place) {
        Fighter& actor = at(place);
        SBattleResultInfo& action = *result_.sequence.emplace_back(std::make_shared<SBattleResultInfo>());
        action.attackerIdx = place.position;
        action.isAttackerEnemy = place.side == Side::enemy;
        action.round = round_;
        action.isStunning = rules::suffers(actor, Effect::EFFECT_STUNNING);
        if (action.isStunning)
            age(actor);
        else
            act(place, action);
        action.spPowerRemaining = actor.power;
    }

    void act(Place place, SBattleResultInfo& action) {
        Fighter& actor = at(place);
        const bool silenced = rules::suffers(actor, Effect::EFFECT_SILENCE);
        const bool special = !silenced && actor.special.skill && actor.power >= rules::specialCostOf(actor);
        const auto& [skill, level] = special ? actor.special : actor.combat;
        action.skillType =
            special ? SBattleResultInfo::SKILL_TYPE_SPECIAL : SBattleResultInfo::SKILL_TYPE_NORMAL;

        std::vector<Cast> buffs;
        if (const auto combined = silenced ? nullptr : joinPartners(place, action)) {
            // Nothing takes effect here: the client would repeat it after the results, and so undo them.
            perform(place, combined->effectList, 1, action, buffs);
            for (const auto& effect : action.effectList) effect->isCombinedSkillEff = true;
        } else {
            takeEffect(place, action);
        }
        perform(place, skill->effectList, level, action, buffs);

        const int32_t change = special ? -rules::specialCostOf(actor) : powerGained(actor, action);
        actor.power = std::clamp(actor.power + change, 0, rules::mostPower);
        age(actor);
        for (const Cast& cast : buffs) {
            if (const auto record = putOn(cast); hasTarget(*record)) action.buffEffectList.push_back(record);
        }
        takeOffExpired(place.side, action);
    }

    static int32_t powerGained(const Fighter& actor, const SBattleResultInfo& action) {
        const bool critical = std::ranges::any_of(action.effectList, [](const auto& effect) {
            return std::count(effect->isCritical.begin(), effect->isCritical.end(), true) > 0;
        });
        return static_cast<int32_t>(1 + actor.attributes[Constant::PROP_SP_POWER_ON_HIT] +
                                    (critical ? 1 + actor.attributes[Constant::PROP_SP_POWER_ON_CRIT] : 0));
    }

    // Null unless the actor's luck calls a combined skill whose partners all stand. He tries it once a fight,
    // and each skill comes once, so that the long show stays a treat.
    std::shared_ptr<const CombinedSkillData> joinPartners(Place place, SBattleResultInfo& action) {
        const Fighter& actor = at(place);
        if (!hasTried_.emplace(place.side, place.position).second) return nullptr;
        if (random_.real() >= actor.attributes[Constant::PROP_CS_PROBABILITY]) return nullptr;
        for (const auto& offer : actor.design->combinedSkillList) {
            const auto skill =
                offer ? SkillManager::instance().readCombinedSkillData(offer->combinedSkillId) : nullptr;
            if (!skill) continue;
            Positions members;
            for (const std::string& line : offer->heroConditions) {
                if (const auto partner = findLine(place.side, line)) members.push_back(*partner);
            }
            if (members.size() < offer->heroConditions.size()) continue;
            if (!combined_.emplace(place.side, offer->combinedSkillId).second) continue;
            members.push_back(place.position);
            action.hasCombinedSkill = true;
            action.cbIndex = members;
            action.cbSkillName = skill->name;
            action.cbSkillDataId = offer->combinedSkillId;
            return skill;
        }
        return nullptr;
    }

    std::optional<int32_t> findLine(Side side, const std::string& line) {
        for (int32_t position = 0; position < Team::positions; ++position) {
            const Place place{side, position};
            if (stands(place) && HeroManager::readHeroDataIdPrefix(at(place).card.dataId) == line)
                return position;
        }
        return std::nullopt;
    }

    // An effect that aims like the one before it follows that one to its targets.
    Cast aim(Place from, const std::shared_ptr<const Effect>& effect, int32_t level, const Cast* before) {
        const Side side = effect->targetType == Effect::TARGET_TYPE_ALLY ? from.side : opposite(from.side);
        Cast cast{from, effect, level, side, {}};
        const bool follows =
            before && before->side == side && before->effect->attackMode == effect->attackMode;
        cast.targets =
            follows ? before->targets : rules::targetsOf(*effect, team(side), from.position, random_);
        // An actor's own special power travels with its action.
        const bool sparesActor = effect->effectType == Effect::EFFECT_SPECIAL_POWER && !cast.harms();
        std::erase_if(cast.targets, [&](int32_t position) {
            return !stands({side, position}) || (sparesActor && position == from.position);
        });
        return cast;
    }

    // Every effect gets its record, as the client finds their looks by counting. Buffs wait in `buffs`.
    void perform(Place place, const std::vector<std::shared_ptr<Effect>>& effects, int32_t level,
                 SBattleResultInfo& action, std::vector<Cast>& buffs) {
        std::optional<Cast> before;
        for (int32_t index = 0; index < std::ssize(effects) && effects[index]; ++index) {
            const Cast cast = aim(place, effects[index], level, before ? &*before : nullptr);
            const auto record = newRecord<SBattleEffect>(cast.effect->effectType, cast.harms());
            record->effIdx = index;
            for (auto* flags : {&record->dodges, &record->isCritical, &record->isBlocked})
                flags->resize(Team::positions);
            record->rewards.resize(Team::positions);
            record->reflectDmgs.resize(Team::positions);
            for (const int32_t position : cast.targets) record->targetIdxs[position] = true;
            action.effectList.push_back(record);

            switch (cast.effect->effectType) {
                case Effect::EFFECT_DIRECT_DAMAGE:
                case Effect::EFFECT_DIRECT_DAMAGE_PENETRATE:
                    for (const int32_t position : cast.targets) hit(cast, position, *record);
                    break;
                case Effect::EFFECT_HEALING:
                    for (const int32_t position : cast.targets) heal(cast, position, *record);
                    break;
                case Effect::EFFECT_SPECIAL_POWER:
                    for (const int32_t position : cast.targets) {
                        if (!resists(cast, position, *record))
                            record->damages[position] = shiftPower(cast, position);
                    }
                    break;
                default:
                    buffs.push_back(cast);
            }
            before = cast;
        }
    }

    void hit(const Cast& cast, int32_t position, SBattleEffect& record) {
        Fighter& target = at({cast.side, position});
        const double fury =
            weightOfBlows * std::clamp(1 + furyPerRound * (round_ + 1 - calmRounds), 1.0, mostFury);
        const auto blow = rules::strike(at(cast.from), target, *cast.effect, cast.amount() * fury, random_);
        if (blow.immune) record.statusIdxs[position] = SBattleEffect::STATUS_IMMUNE;
        record.dodges[position] = blow.dodged;
        record.isCritical[position] = blow.critical;
        record.isBlocked[position] = blow.blocked;
        record.reflectDmgs[position] = static_cast<double>(blow.reflected);
        record.damages[position] = static_cast<double>(blow.damage);
        setHealth({cast.side, position}, target.health - blow.damage);
        if (target.alive()) return;

        std::erase_if(target.buffs, [](const Buff& buff) { return isMark(buff.effect->effectType); });
        if (cast.side == Side::enemy && target.drop) {
            record.rewards[position] = target.drop;
            result_.drops.push_back(target.drop);
        }
    }

    void heal(const Cast& cast, int32_t position, SBattleEffect& record) {
        const Place target{cast.side, position};
        const int64_t gain = std::llround(rules::attackOf(at(cast.from)) * cast.amount());
        record.damages[position] = static_cast<double>(gain);
        setHealth(target, at(target).health + gain);
    }

    void setHealth(Place place, int64_t health) {
        Fighter& fighter = at(place);
        health = std::clamp<int64_t>(health, 0, fighter.maxHealth);
        if (place.side == Side::enemy) result_.damageDealt += std::max<int64_t>(0, fighter.health - health);
        fighter.health = health;
    }

    // The new special power.
    int32_t shiftPower(const Cast& cast, int32_t position) {
        const auto points = static_cast<int32_t>(rules::atLevel(cast.effect->effectList, cast.level, 1));
        int32_t& power = at({cast.side, position}).power;
        power = std::clamp(power + (cast.harms() ? -points : points), 0, rules::mostPower);
        return power;
    }

    bool resists(const Cast& cast, int32_t position, SBattleEffectBase& record) {
        const double chance = rules::resistance(at({cast.side, position}), cast.effect->effectType);
        if (!cast.harms() || random_.real() >= chance) return false;
        record.statusIdxs[position] = SBattleEffect::STATUS_IMMUNE;
        return true;
    }

    BuffRecord putOn(const Cast& cast) {
        const int32_t type = cast.effect->effectType;
        const auto timed = std::dynamic_pointer_cast<const BuffEffectData>(cast.effect);
        const double chance = timed ? rules::atLevel(timed->probList, cast.level, 100) / 100 : 1;
        Buff buff{cast.effect, cast.harms() ? -cast.amount() : cast.amount(),
                  timed ? static_cast<int32_t>(rules::atLevel(timed->durationList, cast.level, 1)) : 1};
        if (type == Effect::EFFECT_PASSIVE_HP) buff.amount *= rules::attackOf(at(cast.from));

        const auto record = newBuffRecord(type, cast.harms(), SBattleBuffEffect::BUFF_TRIGGER_START);
        record->isDebuff = cast.harms();
        record->level = cast.level;
        record->maxRound = buff.turns;
        for (const int32_t position : cast.targets) {
            const Place place{cast.side, position};
            if (!stands(place) || random_.real() >= chance) continue;
            record->targetIdxs[position] = true;
            if (resists(cast, position, *record)) continue;
            record->damages[position] =
                type == Effect::EFFECT_SPECIAL_POWER ? shiftPower(cast, position) : bear(place, buff);
        }
        return record;
    }

    // A buff that comes again replaces itself. Returns the value that the client is told.
    double bear(Place place, const Buff& buff) {
        Fighter& fighter = at(place);
        const int32_t type = buff.effect->effectType;
        std::erase_if(fighter.buffs, [&](const Buff& held) {
            return held.effect == buff.effect || (isMark(type) && held.effect->effectType == type);
        });
        fighter.buffs.push_back(buff);
        if (type == Effect::EFFECT_PASSIVE_HP) return linger(place, buff.amount);
        if (type != Effect::EFFECT_PASSIVE_HP_MAX) return buff.amount;

        const int64_t before = std::exchange(fighter.maxHealth, rules::maxHealthOf(fighter));
        fighter.health += std::max<int64_t>(0, fighter.maxHealth - before);
        return static_cast<double>(fighter.maxHealth);
    }

    // Poison and recovery; returns the new health. Poison never kills: only a blow can carry a drop.
    double linger(Place place, double change) {
        setHealth(place, std::max<int64_t>(1, at(place).health + std::llround(change)));
        return static_cast<double>(at(place).health);
    }

    void takeEffect(Place place, SBattleResultInfo& action) {
        const double change = rules::buffed(at(place), Effect::EFFECT_PASSIVE_HP);
        if (change == 0) return;
        const auto record =
            newBuffRecord(Effect::EFFECT_PASSIVE_HP, false, SBattleBuffEffect::BUFF_TRIGGER_TAKE_EFFECT);
        record->isDebuff = change < 0;
        record->targetIdxs[place.position] = true;
        record->damages[place.position] = linger(place, change);
        action.buffEffectList.push_back(record);
    }

    static void age(Fighter& fighter) {
        for (Buff& buff : fighter.buffs) --buff.turns;
        std::erase_if(fighter.buffs, [](const Buff& buff) { return buff.turns <= 0 && !staysOnCard(buff); });
    }

    // Takes them off on both sides, because a stunned card's own action can't tell the client anything.
    void takeOffExpired(Side acting, SBattleResultInfo& action) {
        for (const Side side : {Side::own, Side::enemy}) {
            for (int32_t position = 0; position < Team::positions; ++position) {
                if (!stands({side, position})) continue;
                Fighter& fighter = at({side, position});
                std::set<int32_t> types;
                std::erase_if(fighter.buffs, [&](const Buff& buff) {
                    if (buff.turns <= 0) types.insert(buff.effect->effectType);
                    return buff.turns <= 0;
                });
                for (const int32_t type : types) {
                    const auto record =
                        newBuffRecord(type, side != acting, SBattleBuffEffect::BUFF_TRIGGER_END);
                    record->targetIdxs[position] = true;
                    if (type == Effect::EFFECT_PASSIVE_HP_MAX) {
                        fighter.maxHealth = rules::maxHealthOf(fighter);
                        fighter.health = std::min(fighter.health, fighter.maxHealth);
                        record->damages[position] = static_cast<double>(fighter.maxHealth);
                    }
                    action.buffEffectList.push_back(record);
                }
            }
        }
    }

    FightResult& result_;
    stage::Random random_;
    int32_t round_ = 0;
    std::set<std::pair<Side, int32_t>> hasTried_;      // the positions that have tried a combined skill
    std::set<std::pair<Side, std::string>> combined_;  // the combined skills that have been performed
};

}  // namespace

FightResult fight(Team own, Team enemy, uint64_t seed, int32_t maxRound) {
    FightResult result;
    result.maxRound = maxRound;
    result.own = std::move(own);
    result.enemy = std::move(enemy);
    Referee(result, seed).run();
    return result;
}

}  // namespace sandbox
