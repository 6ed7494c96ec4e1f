/*
 * Lists where the client's user and the server's record of him differ. The `written` overloads
 * turn the client's objects back into the server's record types, so that both sides are the same
 * kind of record. `comparable` then makes JSON of each and removes differences that mean nothing,
 * the registered amendments get their turn, and `Comparison` walks both trees together. A member
 * that `written` doesn't copy keeps its default, and is reported once the server has something
 * else there, unless it is left out or excused.
 */
#include "tests/support/player_check.h"

#include <set>

#include <nlohmann/json.hpp>

#include "talvek/battle/instance.h"
#include "talvek/battlearray/battle_array_data.h"
#include "talvek/core/data/record_json.h"
#include "talvek/equip/equip.h"
#include "talvek/hero/hero.h"
#include "talvek/text/string_table.h"
#include "talvek/user/user.h"

namespace tests {

namespace {

using namespace talvek;
using nlohmann::json;

// Members of these names aren't compared, wherever they stand. Nor are moments: each side notes its own.
const std::set<std::string> notCompared = {
    // Plumbing of the records.
    "class",
    "msgNum",
    // Counts down by the second.
    "energyRecTime",
    // Only battles use them; the client works them out.
    "hpCurr",
    "hpMax",
    "spPower",
    // The client reads them at the login, if at all, and doesn't keep them.
    "unfinishedChapterIdx",
    "unfinishedInstIdx",
    "lastInstType",
    "refreshReinforcementsTime",
    "userRefreshTime",
    "uTempleGetRewardStatus",
    "lastInstanceTime",
    // The server counts these between two logins without telling.
    "newMailAmount",
    "inviteeUsers",
    "platformFirstLoginTime",
};

// Goes by size alone: 1700000000000 is a moment and isn't compared, while 5000 is an ordinary
// number and is.
bool isMoment(const json& value) {
    return value.is_number() && value.get<double>() > 1e11;
}

// The list is made at the first call, so a `PlayerCheck` at namespace scope in another source file
// can register itself before main, whatever the order of initialization.
std::vector<PlayerCheck::Amend>& amendments() {
    static std::vector<PlayerCheck::Amend> all;
    return all;
}

// ---------------------------------------------------------------- the user, written back

#define SAME(member) info->member = own.member

// These have to stand before the list template. It finds overloads of this namespace only if they
// are declared above it, so a new element type for a list needs a line here too.
std::shared_ptr<SEquipInfo> written(const Equip& own);
std::shared_ptr<SHeroInfo> written(const Hero& own);
std::shared_ptr<SUserArtOfWarBook> written(const UserArtOfWarBook& own);
std::shared_ptr<SInstanceInfo> written(const Instance& own);
std::shared_ptr<SInstanceGroupInfo> written(const InstanceGroup& own);
std::shared_ptr<SBattleArrayInfo> written(const UserBattleArrayDData& own);
std::shared_ptr<SShopSlotInfo> written(const ShopSlotData& own);

// Serves lists of any element type declared above, and nested ones as well: a group's instances
// come back through here.
template <class Own>
auto written(const std::vector<std::shared_ptr<Own>>& owns) {
    // decltype looks at the type and evaluates nothing, so `owns` may be empty.
    std::vector<decltype(written(*owns[0]))> infos;
    // A null entry stays in its place as a null record. Guards {A, null, B} give three entries,
    // and B is still compared with the server's third.
    for (const auto& own : owns) infos.push_back(own ? written(*own) : nullptr);
    return infos;
}

// An empty slot becomes an empty string, which `isNothing` later treats like null.
template <class Card>
std::string idOf(const std::shared_ptr<Card>& card) {
    return card ? card->id : "";
}

// SAME is a bare assignment that expects locals called `info` and `own`. The commas join several
// into one statement.
std::shared_ptr<SEquipInfo> written(const Equip& own) {
    auto info = std::make_shared<SEquipInfo>();
    SAME(id), SAME(dataId), SAME(quality), SAME(strengthenLv), SAME(upgradeLv), SAME(upgradeOpen);
    SAME(upgradeExp), SAME(upgradeScrollDataId), SAME(breakOpen), SAME(breakExp), SAME(breakScrollDataId);
    return info;
}

std::shared_ptr<SHeroInfo> written(const Hero& own) {
    auto info = std::make_shared<SHeroInfo>();
    SAME(id), SAME(dataId), SAME(lvCurr), SAME(type), SAME(expCurr), SAME(strengthenLv);
    SAME(highStrengthenLv), SAME(leaderSkillList), SAME(currLeaderSkillIdx);
    // Without a skill object the level keeps the record's default. Where the hero's design has no
    // such skill, `dropLevelsOfMissingSkills` takes the level out on both sides.
    if (own.combatSkill) info->combatSkillLv = own.combatSkill->level;
    if (own.specialSkill) info->specialSkillLv = own.specialSkill->level;
    if (own.leaderSkill) {
        info->leaderSkillDataId = own.leaderSkill->dataId;
        info->leaderSkillLv = own.leaderSkill->level;
    }
    // Guards are heroes too, so the list overload calls this function again for each guard that
    // isn't null.
    info->guards = written(own.guards);
    info->guardEquips = written(own.guardEquips);
    return info;
}

std::shared_ptr<SUserArtOfWarBook> written(const UserArtOfWarBook& own) {
    auto info = std::make_shared<SUserArtOfWarBook>();
    SAME(id), SAME(dataId), SAME(experience), SAME(level), SAME(teamProperties);
    return info;
}

std::shared_ptr<SInstanceInfo> written(const Instance& own) {
    auto info = std::make_shared<SInstanceInfo>();
    SAME(dataId), SAME(countUsed);
    info->groupDataId = own.chapterDataId;
    // May be -1 here; `comparable` raises it to 0.
    info->rank = own.rank;
    info->userBuyActivityTime = own.userBuyActivityTimes;
    return info;
}

std::shared_ptr<SInstanceGroupInfo> written(const InstanceGroup& own) {
    auto info = std::make_shared<SInstanceGroupInfo>();
    SAME(dataId);
    info->instanceList = written(own.instanceList);
    return info;
}

std::shared_ptr<SBattleArrayInfo> written(const UserBattleArrayDData& own) {
    auto info = std::make_shared<SBattleArrayInfo>();
    SAME(heroSlots), SAME(equipSlots), SAME(artOfWarBookSlots);
    return info;
}

std::shared_ptr<SShopSlotInfo> written(const ShopSlotData& own) {
    auto info = std::make_shared<SShopSlotInfo>();
    SAME(libraryId), SAME(goodsId), SAME(purchased), SAME(uiPos);
    return info;
}

std::shared_ptr<SUserRansomShopInfo> written(const ShopDynamicData& own) {
    auto info = std::make_shared<SUserRansomShopInfo>();
    SAME(newUser), SAME(shopFreeResetTimes), SAME(shopCashResetTimes), SAME(lastFreeResetTime);
    SAME(lastCashResetTime);
    info->dataList = written(own.dataList);
    return info;
}

std::shared_ptr<SInpourInfo> written(const InpourDynamicData& own) {
    auto info = std::make_shared<SInpourInfo>();
    SAME(lastMonthlyInpourTime), SAME(lastLegendBoxBuyTime), SAME(currentInpourActivityID);
    SAME(currentConsumeActivityID), SAME(inpourRewardRecord), SAME(consumeRewardRecord);
    info->monthCardCashTotal = own.monthCardTotalInpour;
    // What remains of the client's total without the month card and the legend box: 1000 with 300
    // and 200 among it gives 500. A negative rest becomes 0.
    info->inpourCashTotal =
        std::max(own.addTotalInpourCash() - own.monthCardTotalInpour - own.legendBoxTotalInpour, 0);
    info->activityInpourAmount = own.activityInpour;
    info->activityConsumeAmount = own.activityConsum;
    return info;
}

std::shared_ptr<SStoreInfo> written(const StoreDynamicData& own) {
    auto info = std::make_shared<SStoreInfo>();
    SAME(buyHeroBagTimes), SAME(buyEquipBagTimes), SAME(buyEnergyTimes), SAME(lastBuyEnergyTime);
    SAME(buyArtOfWarBagTimes);
    return info;
}

std::shared_ptr<SUserBattleSweepOptionData> written(const UserBattleSweepOptionData& own) {
    auto info = std::make_shared<SUserBattleSweepOptionData>();
    SAME(instanceIds), SAME(isUseEnergyCard), SAME(isBuyEnergy), SAME(isSellBatmanCard);
    SAME(isBuyExtraInstanceTime);
    return info;
}

void writeCards(const User& own, SUserInfo* info) {
    info->allheros = written(own.readAllHeros());
    // Unlike the entries of a list, those of these two maps are dereferenced unchecked and must
    // not be null. The client's own keys are kept, so a card filed under a wrong id shows up as a
    // difference.
    for (const auto& [id, equip] : own.equips) info->equips[id] = written(*equip);
    for (const auto& [id, book] : own.userArtOfWarBooks) info->userArtOfWarBooks[id] = written(*book);
    info->heroMaterials = own.heroMaterials.materials;
    info->skillMaterials = own.skillMaterials.materials;
    info->equipScrollsMaterials = own.equipScrollsMaterials.materials;
    info->heroFragments = own.heroFragments.materials;
    info->equipScrollFragments = own.equipScrollFragments.materials;
    info->usableItems = own.usableItems.materials;
    info->items = own.items().materials;

    // Empty slots are written too, since the position counts: a lone hero "a" in the second of two
    // slots gives {"", "a"}.
    for (const auto& hero : own.heroSlots) info->heroSlots.push_back(idOf(hero));
    for (const auto& book : own.userBookInfos) info->equippedBooks.push_back(idOf(book));
    for (const auto& worn : own.equipSlots) {
        auto& ids = info->equipSlots.emplace_back();
        // The order is helmet, armor, weapon. A slot without a gear object leaves an empty row,
        // which still equals three empty ids, because elements beyond the end of a row are read as
        // null.
        if (worn) ids = {idOf(worn->helmet), idOf(worn->armor), idOf(worn->weapon)};
    }
    info->battleArrayData = written(own.battleArrayData);
    SAME(handBookHero), SAME(curBattleArray);
    info->tacticalSlots = own.tacticalSlots();
}

void writeFeatures(const User& own, SUserInfo* info) {
    // The campaign types must go with the same lists as in `comparable`, which looks up the
    // chapters' designs by type.
    info->allChapterList = written(own.readChapterList(InstanceManager::INSTANCE_TYPE_NORMAL));
    info->heroChapterList = written(own.readChapterList(InstanceManager::INSTANCE_TYPE_HERO));
    info->activityChapterList = written(own.readChapterList(InstanceManager::INSTANCE_TYPE_ACTIVITY));
    info->randomShopData = written(own.randomShopData);
    info->inpourData = written(own.inpourData);
    info->storeData = written(own.storeData);
    info->sweepData = written(own.sweepData);
    info->bonusData = std::make_shared<SBonusLoginInfo>();
    info->bonusData->loginTimes = own.bonusData.loginTimes;
    info->bonusData->receiveBonusIdList = own.bonusData.receiveBonusIdList;
    info->premiumData->serverId = own.premiumData.serverId;
    info->premiumData->receivePremiumIdList = own.premiumData.receivedMap;
    info->VipResidueTime = own.vipResidueTime;
    info->lbWaveLeft = own.lastBloodWaveLeft;
    SAME(sweepInstanceCount), SAME(userSweepInstTime), SAME(lotteryTimes), SAME(guideStep),
        SAME(artOfWarMakes);
    SAME(patrolAmount), SAME(patrolCashAmount), SAME(patrolLastTime), SAME(patrolCashLastTime);
    SAME(salaryLastTime), SAME(inviterId), SAME(inviteReceivedIds), SAME(vipLevel), SAME(userVipLevelInfo);
    SAME(vipLastBuyTime), SAME(cumulativeLoginDays), SAME(achieveLoginRewardDays), SAME(userGetHolidayIds);
    SAME(userGetHolidayTime), SAME(reviewRewards), SAME(uTempleInstanceStatus), SAME(usedBattleTimes);
    SAME(usedResurgenceTimes), SAME(boughtTempleBattleTimes), SAME(tHeroSlots), SAME(refreshTime);
    SAME(arenaAttackTimesLeft);
}

// Both helpers go on filling the record made here. A new member of the user belongs in one of
// these three functions, or it is compared at its default.
std::shared_ptr<SUserInfo> written(const User& own) {
    auto info = std::make_shared<SUserInfo>();
    SAME(id), SAME(dataId), SAME(nickname), SAME(alliance), SAME(level), SAME(experience), SAME(rank);
    SAME(gamerTag), SAME(sign);
    info->accountID = own.accountId;
    info->money = own.money();
    info->cash = own.cash();
    info->energy = own.energy();
    info->loyalty = own.loyalty();
    info->pvpPoint = own.pvpPoint();
    writeCards(own, info.get());
    writeFeatures(own, info.get());
    return info;
}

#undef SAME

// ---------------------------------------------------------------- comparing

// A list whose order means nothing.
void keyBy(json& list, const char* member) {
    // With `member`, [{"id":"a"}, {"id":"b"}] becomes an object with the members "a" and "b";
    // without it, ["x", "y"] becomes {"x":true, "y":true}. Null entries vanish, a null list
    // becomes an empty object, and of two entries with the same key the later one stays.
    json keyed = json::object();
    for (auto& entry : list) {
        if (entry.is_null()) continue;
        // Copied before the entry is moved away. A key that isn't a string makes the conversion
        // throw.
        const std::string key = member ? entry[member] : entry;
        keyed[key] = member ? std::move(entry) : json(true);
    }
    list = std::move(keyed);
}

// A card without a skill has no level in it, whatever the server notes.
void dropLevelsOfMissingSkills(json& hero) {
    if (hero.is_null()) return;
    const auto design = HeroManager::instance().readHeroData(hero["dataId"].get<std::string>());
    // The design decides, not the record, so both sides lose the level alike. A hero whose design
    // isn't found keeps these two levels.
    if (design && design->combatSkillID.empty()) hero.erase("combatSkillLv");
    if (design && design->specialSkillID.empty()) hero.erase("specialSkillLv");
    // The leader skill is judged by the id in the record itself; null and an empty string both
    // mean none.
    if (hero["leaderSkillDataId"].is_null() || hero["leaderSkillDataId"] == "") hero.erase("leaderSkillLv");
    // Goes down through the guards' own guards. Null guards return at once, and a hero without the
    // list has nothing to walk.
    for (auto& guard : hero["guards"]) dropLevelsOfMissingSkills(guard);
}

// A stage that is open from the start gets its record on the client when it is listed, and on the server when
// it is fought.
void dropUntouchedFirstStages(json& chapters, int32_t type) {
    for (auto& chapter : chapters) {
        const auto design =
            InstanceManager::instance().readInstanceGroupData(chapter.value("dataId", ""), type);
        // A chapter without a known design, or one that opens on a condition, keeps its instances.
        if (!design || !design->conditionInstanceID.empty()) continue;
        const auto first = design->readAllUnlockedInstData();
        // All three conditions must hold for an instance to go. One from `first` with rank 0 or -1
        // and nothing bought is dropped; with rank 1, or with one purchase, it stays.
        std::erase_if(chapter["instanceList"].get_ref<json::array_t&>(), [&](const json& instance) {
            return instance.value("rank", 0) <= 0 && instance.value("userBuyActivityTime", 0) == 0 &&
                   std::ranges::count(first, instance.value("dataId", ""), &InstanceData::id) > 0;
        });
    }
    // A chapter with nothing left in it goes as well, or it would be reported when only one side
    // lists it.
    std::erase_if(chapters.get_ref<json::array_t&>(),
                  [](const json& chapter) { return chapter["instanceList"].empty(); });
}

// Both sides must pass through here, and the order matters: the first stages are dropped while the
// chapters are still arrays, as `get_ref` requires, and `keyBy` makes objects of them afterwards.
json comparable(const SUserInfo& info) {
    json player = toJson(info);
    dropUntouchedFirstStages(player["allChapterList"], InstanceManager::INSTANCE_TYPE_NORMAL);
    dropUntouchedFirstStages(player["heroChapterList"], InstanceManager::INSTANCE_TYPE_HERO);
    dropUntouchedFirstStages(player["activityChapterList"], InstanceManager::INSTANCE_TYPE_ACTIVITY);
    for (auto& hero : player["allheros"]) dropLevelsOfMissingSkills(hero);
    keyBy(player["allheros"], "id");
    // The server hears of a reinforcement's position only when the battle starts.
    for (auto& heroId : player["tacticalSlots"]) {
        // An emptied slot equals one that the other side has empty or null, and the positions of
        // the player's own heroes are still compared.
        if (heroId.is_string() && heroId.get<std::string>().starts_with("lent-")) heroId = "";
    }
    keyBy(player["handBookHero"], nullptr);
    for (const char* campaign : {"allChapterList", "heroChapterList", "activityChapterList"}) {
        // The instances are keyed inside each chapter before the chapters themselves. A path then
        // names ids instead of positions, as in allChapterList.c1.instanceList.i1.rank, and
        // `excused` has to use that form.
        for (auto& chapter : player[campaign]) {
            keyBy(chapter["instanceList"], "dataId");
            // "Not cleared" is 0 on the line, and -1 in what the client has opened itself.
            for (auto& instance : chapter["instanceList"])
                instance["rank"] = std::max(instance.value("rank", 0), 0);
        }
        keyBy(player[campaign], "dataId");
    }
    // The client keeps only the draws that count for a bonus.
    if (auto& bonuses = player["bonusData"]; bonuses.is_object()) {
        // `written` doesn't fill this member, so it is taken out on both sides.
        bonuses.erase("lotteryTimes");
        for (auto& lines : bonuses["receiveBonusIdList"]) keyBy(lines, nullptr);
    }
    // Whichever side has no signature gets the default text of the string table, so an unset one
    // equals that text.
    if (!info.sign) player["sign"] = StringTable::inst().getStr(StringTable::FRIEND_DEFAULT_SIGNITURE);
    return player;
}

// What is missing reads as a shared null, also when the holder is itself null or a plain value.
// For an array the key is an index in words of digits: "2" is the third element, and one past the
// end gives null.
const json& memberOf(const json& holder, const std::string& key) {
    static const json none;
    if (holder.is_array()) return std::stoul(key) < holder.size() ? holder[std::stoul(key)] : none;
    return holder.contains(key) ? holder[key] : none;
}

// For a player's state, null, 0, false and empty mean the same.
bool isNothing(const json& value) {
    // A list counts as nothing only when it has no entries. One like [0] doesn't, but `compare`
    // goes into it and finds nothing there either.
    if (value.is_structured()) return value.empty();
    return value.is_null() || value == 0 || value == false || value == "";
}

// Holds a reference to the caller's list, which must outlive it.
struct Comparison {
    const std::vector<std::string>& excused;
    std::vector<std::string> differences;

    // Goes down both trees at once and adds a line for each difference. Level 5 against 7 gives
    // "level: the client has 5, the server 7".
    void compare(const json& client, const json& server, const std::string& path) {
        // The path has to match in full, and whatever lies beneath it is skipped too: "storeData"
        // excuses all of that record, "store" nothing.
        if (client == server || std::ranges::count(excused, path) > 0) return;
        // A moment on one side is enough, so null against a moment passes.
        if ((isNothing(client) && isNothing(server)) || isMoment(client) || isMoment(server)) return;
        // A card that one side lacks is reported once, as a whole, rather than member by member.
        // The dumps are cut at 200 characters because such a card brings everything in it.
        const bool isLoneCard = client.contains("dataId") != server.contains("dataId");
        if (isLoneCard || (!client.is_structured() && !server.is_structured())) {
            return differences.push_back(path + ": the client has " + client.dump().substr(0, 200) +
                                         ", the server " + server.dump().substr(0, 200));
        }
        // Names from both sides, so that what only one of them has is found too. When one side is
        // null and the other a list or object, each member is compared with null: {"a":0} passes,
        // {"a":2} is reported at "a". Array indices are sorted as text, "10" before "2".
        std::set<std::string> keys;
        for (const json* side : {&client, &server}) {
            if (!side->is_structured()) continue;
            for (const auto& member : side->items()) keys.insert(member.key());
        }
        for (const auto& key : keys) {
            if (notCompared.contains(key)) continue;
            compare(memberOf(client, key), memberOf(server, key), path.empty() ? key : path + "." + key);
        }
    }
};

}  // namespace

// The amendment stays registered and runs in every later comparison, in the order of registration.
PlayerCheck::PlayerCheck(Amend amend) {
    amendments().push_back(amend);
}

// An empty result means that the two agree. The client is read as it stands, so an answer still on
// its way can show up as a difference.
std::vector<std::string> playerDifferences(sandbox::Account& account,
                                           const std::vector<std::string>& excused) {
    json client = comparable(*written(User::instance())), server = comparable(*account.user);
    // By now the lists are keyed: an amendment finds a hero under his id in `allheros`, not at an
    // index.
    for (const auto amend : amendments()) amend(client, server, account);
    Comparison comparison{excused};
    comparison.compare(client, server, "");
    return comparison.differences;
}

}  // namespace tests
