#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/callback.h"
#include "talvek/battle/sweep/user_battle_sweep_option_data.h"
#include "talvek/bonus/bonus_dynamic_data.h"
#include "talvek/core/data/dynamic_data.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/inpour/inpour_dynamic_data.h"
#include "talvek/premium/premium_dynamic_data.h"
#include "talvek/randomShop/shop_dynamic_data.h"
#include "talvek/store/store_dynamic_data.h"
#include "talvek/user/currency_limits.h"
#include "talvek/user/material_container.h"

namespace talvek {

class Equip;
class EquipGroup;
class Hero;
class Instance;
class InstanceGroup;
class UserArtOfWarBook;
struct HeroUiData;
struct RankData;
struct RewardData;
struct SRewardInfo;
struct SUserInfo;
struct SUserRewardInfo;
struct UIMainTopData;
struct UserBattleArrayDData;
struct UserData;

// The player who has logged in, as the client knows him. Every login fills it anew; after that the features'
// modules apply the server's answers to it, and every screen asks it. It never talks to the server, and tells
// those who want to know through `UserNotices`.
//
// The lineup has five slots. `heroSlots`, `equipSlots` and `userBookInfos` hold what stands in them, and are
// the formation in use; `battleArrayData` keeps the lineups of all formations by uuids.
class User : public DynamicData, public stage::Listener {
  public:
    static constexpr int32_t MAX_MONEY = CurrencyLimits::money;
    static constexpr int32_t MAX_CASH = CurrencyLimits::cash;
    static constexpr int32_t MAX_PVP_POINT = CurrencyLimits::pvpPoints;
    static constexpr int32_t MAX_LOYALTY = CurrencyLimits::loyalty;

    static User& instance();

    // Another player's state leaves nothing of the last one's.
    void initByMsgData(const SUserInfo& info);

    std::shared_ptr<const UserData> userData() const;
    std::shared_ptr<const RankData> rankData() const;
    UIMainTopData readUiMainTopData() const;

    // Currencies. A change is a difference; false, and nothing changed, when it would leave less than
    // nothing. What a cap doesn't hold is lost.
    int32_t money() const { return money_; }
    int32_t cash() const { return cash_; }
    int32_t loyalty() const { return loyalty_; }
    int32_t pvpPoint() const { return pvpPoint_; }
    int32_t arenaPoint() const { return arenaPoint_; }
    void setMoney(int32_t money);
    void setLoyalty(int32_t loyalty);
    void setPvpPoint(int32_t pvpPoint) { pvpPoint_ = pvpPoint; }
    void setArenaPoint(int32_t arenaPoint) { arenaPoint_ = arenaPoint; }
    // The reason is one of Constant's; `amount` is how many things were bought for it.
    void setCash(int32_t cash, const std::string& reason, int32_t amount = 1);
    bool changeMoney(int32_t difference);
    bool changeCash(int32_t difference, const std::string& reason, int32_t amount = 1);
    bool changeLoyalty(int32_t difference);
    bool changePvpPoint(int32_t difference);

    // Energy comes back by itself up to the maximum. What is above it stays, but nothing is added to it.
    int32_t energy() const { return energy_; }
    int32_t energyMax() const;
    void setEnergy(int32_t energy);
    enum class AboveMaximum : bool { no, yes };
    void changeEnergy(int32_t difference, AboveMaximum mayRise = AboveMaximum::no);
    void startEnergyClock();  // after each login

    // False when nothing can be gained.
    bool changeExp(int32_t gain);

    // Heroes. Bodyguards belong to their masters and aren't among them.
    const std::map<std::string, std::shared_ptr<Hero>>& heros() const { return heros_; }
    std::shared_ptr<Hero> readHero(const std::string& heroId) const;
    std::vector<std::shared_ptr<Hero>> readHeroByDataId(std::string_view heroDataId) const;
    std::vector<std::shared_ptr<Hero>> readAllHeros() const;
    void addHero(const std::shared_ptr<Hero>& hero);  // a card that is there already stays
    void removeHero(const std::string& heroId) { heros_.erase(heroId); }
    bool checkHeroIsGuard(const std::string& heroId) const;
    std::string readMasterIdByGuardId(const std::string& heroId) const;
    std::shared_ptr<Hero> readMasterByGuardId(const std::string& heroId) const;
    std::shared_ptr<Hero> readGuard(const std::string& heroId, const std::string& masterId) const;
    std::shared_ptr<Hero> readHeroOrGuard(const std::string& heroId) const;
    std::vector<std::shared_ptr<Hero>> readAllGuards();
    std::vector<HeroUiData> readAllGuardsUiData();
    void addHandBookHero(const std::string& heroDataId);

    std::shared_ptr<Equip> readEquip(const std::string& equipId) const;
    std::vector<std::shared_ptr<Equip>> readEquipByDataId(std::string_view equipDataId) const;
    void addEquip(std::shared_ptr<Equip> equip);
    void removeEquip(const std::string& equipId) { equips.erase(equipId); }

    std::shared_ptr<UserArtOfWarBook> readArtOfWarBook(const std::string& bookId) const;
    std::vector<std::shared_ptr<UserArtOfWarBook>> readArtOfWarByDataId(std::string_view bookDataId) const;
    // The books that could be fed to another one.
    std::vector<std::shared_ptr<UserArtOfWarBook>> readArtOfWarByIdAndLevel(
        std::string_view bookDataId, int32_t leastLevel, std::string_view mainBookId) const;
    void addArtOfWarBook(std::shared_ptr<UserArtOfWarBook> book);  // a book that is there already stays
    void removeBooks(const std::string& bookId) { userArtOfWarBooks.erase(bookId); }
    int32_t highMakeType() const;  // the highest practice that is open

    // The lineup, and all formations. A slot or an index of -1 means "nowhere".
    bool checkHeroInSlot(std::string_view heroId) const { return readHeroSlotIndex(heroId) >= 0; }
    int32_t readHeroSlotIndex(std::string_view heroId) const;
    bool checkHeroInAllSlot(const std::string& heroId) const;
    bool checkHeroInBattleArray(int32_t type, const std::string& heroId) const;
    bool checkEquipInSlot(std::string_view equipId) const;
    bool checkEquipInAllSlot(const std::string& equipId) const;
    bool checkBookInSlot(std::string_view bookId) const { return readBookBattleIndex(bookId) >= 0; }
    bool checkBookInAllSlot(const std::string& bookId) const { return !readBookInAllSlot(bookId).empty(); }
    struct BookPlace {
        int32_t battleArray;
        int32_t slot;
        bool operator==(const BookPlace&) const = default;
    };
    std::vector<BookPlace> readBookInAllSlot(const std::string& bookId) const;
    int32_t readBookBattleIndex(std::string_view bookId) const;
    int32_t readBattleArrayMaxValue() const;  // the highest formation that is open
    int32_t readFightingNumber() const;

    // Commanding points limit who may stand in a lineup together.
    int32_t commanding() const;
    int32_t getInSlotCommanding() const;
    int32_t getBattleArrayInSlotCommanding(int32_t type) const;
    // Whether a lineup would need too many points if that hero took `newCommanding`.
    bool checkChangeHeroCommanding(const std::string& oldHeroId, int32_t newCommanding) const;

    // Who stands where in battle: hero uuids, empty for a free place. The order follows the lineup, with room
    // for a reinforcement, the hero that another player lends. Each thing that can happen to it is one of
    // these operations; `TacticalModule` also tells the server.
    const std::vector<std::string>& tacticalSlots() const { return tacticalSlots_; }
    int32_t reinforcementIndex() const { return reinforcementIndex_; }  // the place kept for the next one
    // The heroes were arranged anew. Places beyond the list are free.
    void setTacticalSlots(std::vector<std::string> heroIds);
    // The lineup has changed, or the reinforcements on offer. Only `keep` takes anybody else out; `leave` is
    // unused in this edition.
    enum class Reinforcement : bool { leave, keep };
    void refreshTacticalSlots(Reinforcement reinforcement = Reinforcement::keep);
    // A reinforcement joins, in place of an earlier one.
    void setTacticalReinforcement(const std::string& heroId);
    // He leaves, and the next one gets his place. With nobody, the next one stands wherever there is room.
    void removeTacticalReinforcement(const std::string& heroId);
    // A card came back under another uuid.
    void renewTacticalHero(const std::string& oldId, const std::string& newId);

    int32_t getMaxHeroBagAmount() const;
    int32_t getMaxEquipBagAmount() const;
    int32_t getMaxArtOfWarBagAmount() const;

    // Rewards and costs, by the card and currency types of Constant. Heroes, equipment and books come one at
    // a time, each with the uuid that the server gave it.
    void addRewardData(const RewardData& reward, int32_t count, const std::string& uuid,
                       const SUserRewardInfo* rewardInfo = nullptr);
    void addRewardDataList(const RewardData& reward, int32_t count, const std::vector<std::string>& uuids);
    void addReward(const SRewardInfo* reward);
    template <class Reward>
    void addRewards(const std::vector<std::shared_ptr<Reward>>& rewards) {
        for (const auto& reward : rewards) addReward(reward.get());
    }
    // False, and nothing taken, when there isn't enough. `times` counts from 1 on.
    bool consume(const std::vector<std::string>& removeUuids, const RewardData& material, int32_t times = -1,
                 const std::string& reason = "Consume");
    int32_t readAmount(int32_t type, const std::string& designId) const;
    int32_t readAmountInSlots(int32_t type, std::string_view designId) const;
    int32_t readUsableAmount(int32_t type, const std::string& designId) const;

    // The campaigns, by the types of InstanceManager.
    const std::vector<std::shared_ptr<InstanceGroup>>& readChapterList(int32_t instType) const;
    std::shared_ptr<InstanceGroup> readChapter(int32_t index, int32_t instType) const;
    std::shared_ptr<Instance> readInstanceByIdx(int32_t chapterIndex, int32_t instanceIndex,
                                                int32_t instType) const;
    // Made when the player hasn't begun that instance yet.
    std::shared_ptr<Instance> readInstance(const std::string& chapterId, const std::string& instanceId,
                                           int32_t instType);
    void unlockInst(const std::string& chapterId, const std::string& instanceId, int32_t instType);
    bool checkChapterAccompleted(std::string_view chapterId, int32_t instType) const;

    // What begins anew each day. `GameDay` says when; each part is then judged by the time of its last use.
    void renewDay();
    void resetAllChapter();
    void checkPatrolAmount();
    bool salaryEnable() const;

    std::string accountId;
    std::string nickname;
    int32_t alliance = 2;
    int32_t level = 0;
    int32_t experience = 0;     // within the level
    int32_t energyRecTime = 0;  // seconds to the next point
    int32_t rank = 0;
    std::string gamerTag;  // by which friends find the player
    std::string sign;

    std::vector<std::shared_ptr<Hero>> heroSlots;
    std::vector<std::shared_ptr<EquipGroup>> equipSlots;
    std::vector<std::shared_ptr<UserArtOfWarBook>> userBookInfos;
    std::vector<std::shared_ptr<UserBattleArrayDData>> battleArrayData;  // null for one that isn't open
    int32_t curBattleArray = 0;

    std::map<std::string, std::shared_ptr<Equip>> equips;
    std::map<std::string, std::shared_ptr<UserArtOfWarBook>> userArtOfWarBooks;
    std::vector<std::string> handBookHero;
    MaterialContainer heroMaterials;
    MaterialContainer skillMaterials;
    MaterialContainer equipScrollsMaterials;
    MaterialContainer heroFragments;
    MaterialContainer equipScrollFragments;
    MaterialContainer usableItems;
    const MaterialContainer& items() const { return items_; }

    // Each belongs to a feature, whose module keeps it up to date.
    ShopDynamicData randomShopData;
    InpourDynamicData inpourData;
    StoreDynamicData storeData;
    BonusDynamicData bonusData;
    PremiumDynamicData premiumData;
    UserBattleSweepOptionData sweepData;
    int32_t sweepInstanceCount = 0;
    double userSweepInstTime = 0;
    std::vector<std::shared_ptr<SRewardInfo>> dropCache;  // of a campaign battle, until it ends
    std::map<std::string, int32_t> lotteryTimes;
    std::map<std::string, int32_t> guideStep;
    std::vector<bool> artOfWarMakes;  // for each practice, whether it is open

    int32_t patrolAmount = 0;  // today
    int32_t patrolCashAmount = 0;
    double patrolLastTime = 0;
    double patrolCashLastTime = 0;
    double salaryLastTime = 0;

    std::string inviterId;
    std::vector<std::string> inviteReceivedIds;
    std::map<std::string, int32_t> inviteeUsers;

    int32_t vipLevel = 0;
    std::map<std::string, int32_t> userVipLevelInfo;  // 1 for each level whose gift was bought
    std::map<std::string, int32_t> vipResidueTime;
    double vipLastBuyTime = 0;

    int32_t cumulativeLoginDays = 0;
    int32_t achieveLoginRewardDays = 0;
    std::vector<std::string> userGetHolidayIds;
    double userGetHolidayTime = 0;
    std::map<std::string, double> platformFirstLoginTime;
    std::vector<std::string> reviewRewards;

    std::map<std::string, bool> uTempleInstanceStatus;  // cleared floors
    int32_t usedBattleTimes = 0;
    int32_t usedResurgenceTimes = 0;
    int32_t boughtTempleBattleTimes = 0;
    std::vector<std::string> tHeroSlots;
    double refreshTime = 0;

    int32_t newMailAmount = 0;
    int32_t lastBloodWaveLeft = 0;
    int32_t arenaAttackTimesLeft = 0;

  private:
    // Where things of a type are counted; null for what isn't counted in a bag.
    MaterialContainer* findBag(int32_t type);
    const MaterialContainer* findBag(int32_t type) const { return const_cast<User*>(this)->findBag(type); }
    bool keepHero(const std::shared_ptr<Hero>& hero);  // tells nobody; false for one that isn't added
    void addHeroReward(const RewardData& reward, const std::string& uuid);
    void addBookReward(const RewardData& reward, const std::string& uuid, const SUserRewardInfo* rewardInfo);

    void fillCards(const SUserInfo& info);
    void fillLineup(const SUserInfo& info);
    void fillFeatures(const SUserInfo& info);
    std::vector<std::shared_ptr<InstanceGroup>>* findChapterList(int32_t instType);
    void reachNextLevel();
    void refreshEnergyRecTime();

    int32_t money_ = 0;
    int32_t cash_ = 0;
    int32_t energy_ = 0;
    int32_t loyalty_ = 0;
    int32_t pvpPoint_ = 0;
    int32_t arenaPoint_ = 0;
    double lastEnergyRefreshTime_ = -1;
    GlobalTimer::Id energyClock_ = 0;

    std::map<std::string, std::shared_ptr<Hero>> heros_;
    std::map<std::string, std::string> guardMasters_;  // the master of each bodyguard
    std::vector<std::string> tacticalSlots_;
    int32_t reinforcementIndex_ = -1;
    MaterialContainer items_;
    std::vector<std::shared_ptr<InstanceGroup>> chapterList_;
    std::vector<std::shared_ptr<InstanceGroup>> heroChapterList_;
    std::vector<std::shared_ptr<InstanceGroup>> activityChapterList_;
    double lastInstanceTime_ = 0;
};

}  // namespace talvek
