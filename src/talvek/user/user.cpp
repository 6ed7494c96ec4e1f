/*
 * Fills the logged-in player's state from the server's record and offers a few views of it. A
 * login runs through initByMsgData: plain values first, then cards, lineup and features, after
 * which GameDay renews whatever a new day has reset and the top bar is told. The lineup holds
 * pointers to the same heroes, equipment and books that the collections own, so a change to a card
 * is seen in both. Design data isn't stored here but looked up by id when asked for.
 */
#include "talvek/user/user.h"

#include "talvek/battle/instance.h"
#include "talvek/battlearray/battle_array_data.h"
#include "talvek/core/system/player_scope.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/msg/player_state.h"
#include "talvek/rank/rank_data.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/ui_main_top_data.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user_data.h"
#include "talvek/user/user_notices.h"

namespace talvek {
namespace {

// The result has one entry for each info, in the same order, and null where the info is null, so
// an index means the same in both. The arguments are passed on unchanged to each new object, which
// is why they aren't forwarded: the first object could move them away.
template <class Own, class Info, class Fill, class... Arguments>
std::vector<std::shared_ptr<Own>> makeAll(const std::vector<std::shared_ptr<Info>>& infos, Fill fill,
                                          const Arguments&... arguments) {
    std::vector<std::shared_ptr<Own>> all;
    for (const auto& info : infos) {
        all.push_back(info ? std::make_shared<Own>(arguments...) : nullptr);
        if (info) std::invoke(fill, *all.back(), *info);
    }
    return all;
}

// Unlike the list, a map needs no placeholder to keep its order, so an id without info is left
// out.
template <class Own, class Info, class Fill>
std::map<std::string, std::shared_ptr<Own>> makeAll(const std::map<std::string, std::shared_ptr<Info>>& infos,
                                                    Fill fill) {
    std::map<std::string, std::shared_ptr<Own>> all;
    for (const auto& [id, info] : infos) {
        if (!info) continue;
        auto own = std::make_shared<Own>();
        std::invoke(fill, *own, *info);
        all.emplace(id, std::move(own));
    }
    return all;
}

// Null chapters are removed, so the later ones move up: of chapter, null, chapter, the last ends
// at index 1. Whoever walks the list needs no check for null.
std::vector<std::shared_ptr<InstanceGroup>> makeChapters(
    const std::vector<std::shared_ptr<SInstanceGroupInfo>>& infos, int32_t instType) {
    auto chapters = makeAll<InstanceGroup>(infos, &InstanceGroup::initByMsgData, instType);
    std::erase(chapters, nullptr);
    return chapters;
}

}  // namespace

User& User::instance() {
    return PlayerScope::get<User>();
}

// Looked up at each call, so it follows dataId. The result can be null, and readUiMainTopData and
// hourOf both allow for that.
std::shared_ptr<const UserData> User::userData() const {
    return UserManager::instance().getUserData(dataId);
}

std::shared_ptr<const RankData> User::rankData() const {
    return RankManager::instance().readRankData(rank);
}

// Later steps find what earlier ones have filled: the lineup its heroes, equipment and books.
void User::initByMsgData(const SUserInfo& info) {
    accountId = info.accountID;
    id = info.id;
    dataId = info.dataId;
    nickname = info.nickname;
    alliance = info.alliance;
    level = boundedCount(info.level);
    experience = info.experience;
    rank = info.rank;
    gamerTag = info.gamerTag;
    // The default stands in only when the record has no sign at all; an empty one is kept as it
    // is.
    sign = info.sign.value_or(StringTable::inst().getStr(StringTable::FRIEND_DEFAULT_SIGNITURE));
    money_ = info.money;
    cash_ = info.cash;
    energy_ = info.energy;
    energyRecTime = info.energyRecTime;
    loyalty_ = info.loyalty;
    pvpPoint_ = info.pvpPoint;

    fillCards(info);
    fillLineup(info);
    fillFeatures(info);
    // This comes after all filling, because it calls renewDay on this player, which judges each
    // part by the time of its last use. Run earlier, it would judge by the old times, and the
    // record's counts would then overwrite what it had reset.
    GameDay::instance().onLogin();
    // Told last, so that the top bar reads values that are already renewed for the day.
    stage::World::current().get<UserNotices>().topBarChanged();
}

void User::fillCards(const SUserInfo& info) {
    // Both maps are emptied first, as the loop below only adds to them and heroes of an earlier
    // login would remain.
    heros_.clear();
    guardMasters_.clear();
    for (const auto& heroInfo : info.allheros) {
        if (!heroInfo) continue;
        const auto hero = std::make_shared<Hero>();
        hero->initByMsgData(*heroInfo);
        // A hero without design data isn't kept. If the lineup names him, fillLineup finds nobody
        // for that slot and warns.
        if (hero->readDesignData()) keepHero(hero);
    }
    equips = makeAll<Equip>(info.equips, &Equip::initByMsgData);
    userArtOfWarBooks = makeAll<UserArtOfWarBook>(info.userArtOfWarBooks, &UserArtOfWarBook::initMsgBookInfo);
    handBookHero = info.handBookHero;
    heroMaterials.materials = info.heroMaterials;
    skillMaterials.materials = info.skillMaterials;
    equipScrollsMaterials.materials = info.equipScrollsMaterials;
    heroFragments.materials = info.heroFragments;
    equipScrollFragments.materials = info.equipScrollFragments;
    usableItems.materials = info.usableItems;
    items_.materials = info.items;
}

void User::fillLineup(const SUserInfo& info) {
    heroSlots.clear();
    for (const std::string& heroId : info.heroSlots) {
        // An entry is added even when no hero is found, since the position in the list is the
        // slot. An empty id is a free slot and gives no warning.
        heroSlots.push_back(readHero(heroId));
        if (!heroId.empty() && !heroSlots.back()) Utility::warn(*this, "No hero " + heroId);
    }
    equipSlots.clear();
    for (const auto& worn : info.equipSlots) {
        auto group = std::make_shared<EquipGroup>();
        // The record keys what is worn by number: 0 is the helmet, 1 the armor and 2 the weapon.
        group->helmet = readEquip(lookUp(worn, 0));
        group->armor = readEquip(lookUp(worn, 1));
        group->weapon = readEquip(lookUp(worn, 2));
        equipSlots.push_back(std::move(group));
    }
    userBookInfos.clear();
    for (const std::string& bookId : info.equippedBooks) userBookInfos.push_back(readArtOfWarBook(bookId));
    // Also a player who wears nothing has the slots for it, and his record may lack these lists.
    constexpr std::size_t slots = Constant::BATTLE_SLOTS_AMOUNT;
    // The added entries are null, not empty groups, so readers must check for that. Taking the
    // larger size keeps a longer list from being cut.
    equipSlots.resize(std::max(equipSlots.size(), slots));
    userBookInfos.resize(std::max(userBookInfos.size(), slots));
    // Null entries stay here, unlike in the chapter lists: the index is the formation, and null
    // marks one that isn't open.
    battleArrayData =
        makeAll<UserBattleArrayDData>(info.battleArrayData, &UserBattleArrayDData::initByMsgInfo);
    curBattleArray = info.curBattleArray;
    tacticalSlots_ = info.tacticalSlots;
}

void User::fillFeatures(const SUserInfo& info) {
    chapterList_ = makeChapters(info.allChapterList, InstanceManager::INSTANCE_TYPE_NORMAL);
    heroChapterList_ = makeChapters(info.heroChapterList, InstanceManager::INSTANCE_TYPE_HERO);
    activityChapterList_ = makeChapters(info.activityChapterList, InstanceManager::INSTANCE_TYPE_ACTIVITY);
    lastInstanceTime_ = info.lastInstanceTime;

    if (info.randomShopData) randomShopData.initByMsg(*info.randomShopData);
    if (info.inpourData) inpourData.initByMsg(*info.inpourData);
    if (info.storeData) storeData.initByMsgInfo(*info.storeData);
    if (info.bonusData) bonusData.initByLoginMsgInfo(*info.bonusData);
    if (info.premiumData) premiumData.initByMsgInfo(*info.premiumData);
    // Emptied first, so that a record without sweep data leaves no options of an earlier login.
    sweepData = {};
    if (info.sweepData) {
        sweepData.initByMsg(*info.sweepData);
        sweepInstanceCount = info.sweepInstanceCount;
        userSweepInstTime = info.userSweepInstTime;
    }
    lotteryTimes = info.lotteryTimes;
    guideStep = info.guideStep;
    artOfWarMakes = info.artOfWarMakes;

    // Each count belongs with the time of its last use below. They must come from the same record,
    // or the daily renewal would judge the count by the wrong day.
    patrolAmount = info.patrolAmount;
    patrolCashAmount = info.patrolCashAmount;
    patrolLastTime = info.patrolLastTime;
    patrolCashLastTime = info.patrolCashLastTime;
    salaryLastTime = info.salaryLastTime;

    inviterId = info.inviterId;
    if (info.inviteReceivedIds) inviteReceivedIds = *info.inviteReceivedIds;
    inviteeUsers = info.inviteeUsers;

    vipLevel = boundedCount(info.vipLevel);
    userVipLevelInfo = info.userVipLevelInfo;
    vipResidueTime = info.VipResidueTime;
    vipLastBuyTime = info.vipLastBuyTime;

    cumulativeLoginDays = info.cumulativeLoginDays;
    achieveLoginRewardDays = info.achieveLoginRewardDays;
    userGetHolidayIds = info.userGetHolidayIds;
    userGetHolidayTime = info.userGetHolidayTime;
    platformFirstLoginTime = info.platformFirstLoginTime;
    reviewRewards = info.reviewRewards;

    uTempleInstanceStatus = info.uTempleInstanceStatus;
    uTempleInstanceStatus.erase("");
    usedBattleTimes = info.usedBattleTimes;
    usedResurgenceTimes = info.usedResurgenceTimes;
    boughtTempleBattleTimes = info.boughtTempleBattleTimes;
    tHeroSlots = info.tHeroSlots;
    refreshTime = info.refreshTime;

    newMailAmount = info.newMailAmount;
    lastBloodWaveLeft = info.lbWaveLeft;
    arenaAttackTimesLeft = info.arenaAttackTimesLeft;
}

// Gives a copy for the top bar, which doesn't follow later changes; it has to be read again after
// each.
UIMainTopData User::readUiMainTopData() const {
    UIMainTopData data;
    data.kingdom = alliance;
    data.nickname = nickname;
    data.rank = RankManager::instance().readRankName(rank);
    data.energy = energy_;
    data.energyMax = energyMax();
    data.energyRecTime = energyRecTime;
    data.level = level;
    data.experience = experience;
    // Levels count from 1 and the list from 0, so level 3 reads entry 2. Without design data the
    // maximum keeps its default.
    if (const auto design = userData()) data.experienceMax = lookUp(design->expList, level - 1);
    data.money = money_;
    data.cash = cash_;
    data.loyalty = loyalty_;
    return data;
}

}  // namespace talvek
