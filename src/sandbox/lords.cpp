/*
 * Fills the server's accounts with sixty made-up players, the lords, whose levels are spread
 * evenly up to the highest. ensureLords does this once: it names an account, sets its level and
 * hands it to a LordOutfitter, which adds rank, heroes, equipment, books, guards and formations.
 * The random choices made here come from one Dice with a fixed seed, so the order of the draws is
 * part of the result: a draw added, dropped or moved changes the lords that follow. Designs come
 * from the game's own tables, and a card that can't be made is left out.
 */
#include "sandbox/lords.h"

#include "sandbox/design_data.h"
#include "sandbox/game_server.h"
#include "sandbox/player_templates.h"
#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/battlearray/battle_array_data.h"
#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip_data.h"
#include "talvek/handbook/handbook_data.h"
#include "talvek/hero/hero_data.h"
#include "talvek/hero/hero_guard_data.h"
#include "talvek/rank/rank_data.h"
#include "talvek/skill/skill_data.h"
#include "talvek/user/user_data.h"

namespace sandbox {

using namespace talvek;

namespace {

constexpr int32_t lordCount = 60, bestQuality = 6;
constexpr std::uint64_t lordSeed = 60;

constexpr const char* lordSignatures[] = {
    "A sharp sword needs no herald.", "Send stamina, get stamina.",  "The river is wide. So is my patience.",
    "I play every evening.",          "Five generals, one tent.",    "Lost to the gate guard again.",
    "Tea first, then war.",           "Looking for sworn brothers.",
};

// The ids of the records that pass a test, in the table's order.
template <class Data, class Test>
std::vector<std::string> designIdsWhere(const std::map<std::string, std::shared_ptr<Data>>& table,
                                        Test fits) {
    // The order matters because the dice pick from this list. A std::map is sorted by id, so the
    // same data and seed lead to the same cards.
    std::vector<std::string> ids;
    for (const auto& [id, design] : table) {
        if (design && fits(*design)) ids.push_back(id);
    }
    return ids;
}

// Monsters are hero cards as well, but the handbook doesn't know them.
std::set<std::string> linesOfPlayableHeroes() {
    std::set<std::string> lines;
    for (const auto& [id, design] : HeroManager::instance().mapDesignData) {
        if (HandBookManager::instance().containsDataId(id))
            lines.insert(HeroManager::readHeroDataIdPrefix(id));
    }
    return lines;
}

// Gives a player without cards what one of that level has as a rule, within the game's own limits.
class LordOutfitter {
  public:
    // The parameter is already moved from when info_ is set, so info_ must come from lord_, and
    // lord_ must stay declared before it. Likewise dice_ stands before diligence_, which draws
    // from it.
    LordOutfitter(Player lord, Dice& dice) : lord_(std::move(lord)), info_(lord_.info()), dice_(dice) {}

    void outfit() {
        promote();
        // The leader comes first and so has the first claim on the commanding points. Guards wait
        // until the heroes are placed, since they spend what is left over.
        for (const int32_t slot : {Player::leaderSlot, 1, 3, 0, 4}) {
            addHero(slot);
            addEquipment(slot);
            addBook(slot);
        }
        for (const int32_t slot : {Player::leaderSlot, 1, 3}) addGuards(slot);
        info_.tacticalSlots = info_.heroSlots;
        info_.tacticalSlots.emplace_back();
        openFormations();
    }

  private:
    // How far something that ends at `most` has grown, by how near the lord is to the last level. Some lag
    // behind.
    int32_t grownTo(int32_t most) {
        // At level 30 of 60, with both draws at 0.5, the share is 0.5 * 0.8 * 1.0 = 0.4, so a most
        // of 70 gives 28. The 0.5 added before the cast rounds to the nearest number. Each call
        // draws anew, so two calls with the same most can differ.
        const double share =
            double(info_.level) / lord_.rules().lvMax * diligence_ * (0.9 + 0.2 * dice_.real());
        return std::clamp(static_cast<int32_t>(most * share + 0.5), 0, std::max(most, 0));
    }
    int32_t usualQuality() { return 1 + grownTo(bestQuality - 1); }
    // One counter serves heroes, guards, equipment and books, so no two cards of a lord share an
    // id. The lord's own id must be set before outfit runs.
    std::string nextCardId() { return info_.id + "_" + std::to_string(++cards_); }

    void promote() {
        // Two separate draws are multiplied, which keeps weaker lords far down: shares of 0.4 give
        // 44 * 44 = 1936 of at most 12100.
        info_.pvpPoint = grownTo(110) * grownTo(110);
        info_.vipLevel = dice_.between(0, info_.level / 15);
        // Climbs rank by rank and stops at the first whose level or points the lord lacks, or
        // where the table ends.
        while (const auto next = RankManager::instance().readRankData(info_.rank + 1)) {
            if (info_.level < next->conditionUserLevel || info_.pvpPoint < next->conditionPvpPoint) break;
            ++info_.rank;
        }
    }

    std::shared_ptr<SHeroInfo> trainedHero(const std::string& designId, int32_t stars) {
        auto hero = newHeroCard(nextCardId(), designId);
        if (!hero) return nullptr;
        const auto design = HeroManager::instance().readHeroData(designId);
        // grownTo can return 0, so the level is held at 1 or more, and the design's own maximum
        // still caps the bonus of up to 3.
        hero->lvCurr = std::max(1, std::min(grownTo(70) + dice_.between(0, 3), design->lvMax));
        hero->strengthenLv = std::min(stars, design->strengthLvMax);
        const auto skillLevel = [this](const std::string& skillId) {
            const auto skill = SkillManager::instance().readSkillData(skillId);
            return skill ? std::max(1, grownTo(skill->lvMax)) : 1;
        };
        hero->combatSkillLv = skillLevel(design->combatSkillID);
        hero->specialSkillLv = skillLevel(design->specialSkillID);
        return hero;
    }

    // Most are of the lord's own kingdom, and no two of one line.
    std::string pickHero(int32_t quality) {
        const auto ids = designIdsWhere(HeroManager::instance().mapDesignData, [&](const HeroData& design) {
            const bool isPlayable = design.cardType == HeroData::CARDTYPE_COMMON ||
                                    design.cardType == HeroData::CARDTYPE_BONUS_HERO;
            return design.qualityInit == quality && isPlayable &&
                   freeLines_.contains(HeroManager::readHeroDataIdPrefix(design.id));
        });
        std::vector<double> weights;
        for (const auto& id : ids) {
            // With 2 cards of his own kingdom and 6 others, the weights are 12 against 6, so two
            // picks in three are his own.
            weights.push_back(HeroManager::instance().readHeroData(id)->alliance == info_.alliance ? 6 : 1);
        }
        return lookUp(ids, dice_.weighted(weights));
    }

    // The best hero for a fair share of the commanding points that are left; some are kept for guards.
    void addHero(int32_t slot) {
        // At level 40 with guards open, 8 points are held back. With a limit of 68 and nothing
        // placed yet, 60 points over 5 empty slots make a share of 12. The slot being filled is
        // still empty here, so the divisor isn't 0.
        const int32_t points = lord_.commandingLimit() - (mayHaveGuards() ? info_.level / 5 : 0) -
                               lord_.commandingOf(info_.heroSlots);
        const auto share = points / std::ranges::count(info_.heroSlots, "");
        const int32_t stars = grownTo(5);
        // Starts one above the usual quality and steps down until the cost fits the share. It
        // stops at 1 even if that still costs more.
        int32_t quality = std::min(usualQuality() + 1, bestQuality);
        while (quality > 1 && HeroManager::instance().readCommanding(quality, stars) > share) --quality;

        const auto hero = trainedHero(pickHero(quality), stars);
        if (!hero) return;
        freeLines_.erase(HeroManager::readHeroDataIdPrefix(hero->dataId));
        learnLeaderSkill(*hero, quality);
        lord_.add(hero);
        info_.heroSlots[static_cast<size_t>(slot)] = hero->id;
    }

    void learnLeaderSkill(SHeroInfo& hero, int32_t quality) {
        const auto& rules = LeaderSkillManager::instance();
        const int32_t places = lookUp(rules.mapQualityToAmount, quality);
        if (info_.level < rules.levelLimit || places <= 0) return;
        const auto& skills = SkillManager::instance();
        // Only skills whose colour doesn't exceed the hero's quality are in the draw.
        const auto skill = skills.readPassiveSkillData(
            dice_.pick(designIdsWhere(skills.mapPassiveSkill, [&](const SkillData& design) {
                return skills.readSkillColor(design.lvInit) <= quality;
            })));
        if (!skill) return;
        hero.leaderSkillList = {skill->id};
        hero.leaderSkillDataId = skill->id;
        hero.leaderSkillLv = skill->lvInit;
    }

    void addEquipment(int32_t slot) {
        for (const int32_t type :
             {EquipData::EQUIP_TYPE_HELMET, EquipData::EQUIP_TYPE_ARMOR, EquipData::EQUIP_TYPE_WEAPON}) {
            // The chance is 0.7 at level 10 and passes 1 from level 18 on.
            if (!dice_.chance(0.3 + info_.level / 25.0)) continue;
            const int32_t quality = usualQuality();
            const auto ids =
                designIdsWhere(EquipManager::instance().mapDesignData, [&](const EquipData& design) {
                    return design.type == type && design.qualityInit == quality &&
                           design.priorityAddExp == EquipData::ADD_EXP_PRIORITY_EQUIP;
                });
            const auto equip = newEquipCard(nextCardId(), dice_.pick(ids));
            if (!equip) continue;
            equip->strengthenLv = std::min(grownTo(52), info_.level);
            lord_.add(equip);
            info_.equipSlots[static_cast<size_t>(slot)][static_cast<size_t>(type - 1)] = equip->id;
        }
    }

    void addBook(int32_t slot) {
        const auto& books = ArtOfWarManager::instance();
        // The leader's slot gets its book without a draw for the chance; the other slots reach
        // even odds at about level 23.
        if (info_.level < books.needLevel ||
            (slot != Player::leaderSlot && !dice_.chance(info_.level / 45.0)))
            return;
        const int32_t quality = usualQuality();
        const auto design =
            books.readArtOfWarData(dice_.pick(designIdsWhere(books.mapDesignData, [&](const auto& book) {
                return book.type == ArtOfWarData::TYPE_PROPERTY && book.quality <= quality &&
                       book.quality >= quality - 1;
            })));
        if (!design) return;
        const auto book =
            newBookCard(nextCardId(), design->id, std::max(1, grownTo(design->getMaxLevel() - 2)));
        book->teamProperties = drawTeamProperties(design->id, dice_);
        lord_.add(book);
        info_.equippedBooks[static_cast<size_t>(slot)] = book->id;
    }

    bool mayHaveGuards() const {
        const auto& rules = HeroGuardManager::instance().guardExtraData;
        return rules && info_.level >= rules->guardOpenUserLevel;
    }

    void addGuards(int32_t slot) {
        const auto master = lord_.hero(lookUp(info_.heroSlots, slot));
        const auto places = master ? HeroGuardManager::instance().readHeroGuardData(master->dataId) : nullptr;
        if (!places || !mayHaveGuards()) return;
        const int32_t quality = HeroManager::instance().readHeroData(master->dataId)->qualityInit;
        for (int32_t index = 0; index < info_.level / 20; ++index) {
            const auto place = places->readGuardDetailDataIndex(quality, index);
            const auto strategy = place ? place->readAttributeStrategyData() : nullptr;
            if (!strategy) return;
            // Two steps below the master, but no lower than the place allows: a master of 5 has a
            // guard of 3, or of 4 where the minimum is 4.
            const int32_t guardQuality = std::max(strategy->readQualityUpMin(), quality - 2);
            const auto guard =
                trainedHero(HeroManager::buildHeroDataId(place->dataId, guardQuality), grownTo(3));
            if (!guard) return;
            // The guard goes in first because commandingOf measures the lineup as it stands; if
            // that breaks the limit, he comes out again. guardEquips grows only for a guard who
            // stays, so that each one has his entry at the same index.
            master->guards.push_back(guard);
            if (lord_.commandingOf(info_.heroSlots) > lord_.commandingLimit())
                return master->guards.pop_back();
            master->guardEquips.emplace_back();
        }
    }

    void openFormations() {
        for (int32_t type = 0; type < std::ssize(info_.battleArrayData); ++type) {
            const auto design = BattleArrayManager::instance().readBattleArrayData(type);
            // Stops at the first formation that is missing or not yet open, so later ones are
            // reached only if opening levels rise with the type. curBattleArray ends on the last
            // one opened.
            if (!design || design->openLevel > info_.level) return;
            info_.battleArrayData[static_cast<size_t>(type)] = lord_.lineupAsFormation();
            info_.curBattleArray = type;
        }
    }

    Player lord_;
    SUserInfo& info_;
    Dice& dice_;
    const double diligence_ = 0.55 + 0.5 * dice_.real();
    std::set<std::string> freeLines_ = linesOfPlayableHeroes();
    int32_t cards_ = 0;
};

std::string freeLordName(const Accounts& accounts, Dice& dice, const std::string& number) {
    const auto& names = UserManager::instance().nameLib;
    for (int attempt = 0; names && attempt < 10; ++attempt) {
        std::string name = dice.pick(names->familyNameList);
        name += dice.pick(names->nameList);
        // Earlier lords are in the accounts already, so their names count as taken too. After ten
        // failed draws, or without a name list, the number serves instead, as in "Lord 07".
        if (!name.empty() && !accounts.findByNickname(name)) return name;
    }
    return "Lord " + number;
}

}  // namespace

void ensureLords(GameServer& server) {
    auto& accounts = server.accounts;
    // A single lord is enough to skip everything, so a second call adds none.
    if (std::ranges::any_of(accounts.all, [](const auto& account) { return account->isLord; })) return;
    ensureDesignData();
    Dice dice(lordSeed);
    for (int32_t index = 1; index <= lordCount; ++index) {
        const std::string number = (index < 10 ? "0" : "") + std::to_string(index);
        const auto account = std::make_shared<Account>();
        account->isLord = true;
        // The remainder deals the sixty lords evenly over three alliances, 20 to each.
        account->user = newPlayer(freeLordName(accounts, dice, number), Constant::ALLIANCE_WEI + index % 3);
        SUserInfo& info = *account->user;
        info.id = "lord" + number;
        info.gamerTag = "LORD" + number;
        info.sign = lordSignatures[dice.between(0, std::ssize(lordSignatures) - 1)];
        info.allheros.clear();
        info.heroSlots.clear();
        const Player lord(server, account);
        // With an lvMax of 90, lord 7 gets 90 * 7 / 60 = 10 and lord 60 gets the full 90. The
        // level must be set before outfit runs, because grownTo and the level limits read it.
        info.level = std::max(1, lord.rules().lvMax * index / lordCount);
        LordOutfitter(lord, dice).outfit();
        accounts.all.push_back(account);
    }
}

}  // namespace sandbox
