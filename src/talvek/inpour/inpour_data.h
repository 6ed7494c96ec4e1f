#pragma once

#include "talvek/core/util/time_window.h"
#include "talvek/monster/monster_data.h"

// What players can buy with real money ("inpour"), and the timed activities that reward buying and spending.
// Cash is gold in the player's eyes.
namespace talvek {

struct ActivityRewardUiData;
struct InpourUIData;

// A gold pack, a month card or a legend box.
struct InpourData : DesignData {
    std::string itemName;
    int32_t uiPos = 0;
    int32_t amount = 0;  // gold
    double price = 0;    // in the store's currency; ask `readPrice`
    int32_t extra = 0;   // gold on top
    int32_t firstInpourMultiple = 2;
    std::string description;
    bool hide = false;
    std::string platformType;  // the channel of one store; empty for all
    std::string platformNo;

    double readPrice() const;  // to the cent
    InpourUIData readUIData() const;

    TALVEK_RECORD(InpourData, DesignData, "talvek.inpour.InpourData", itemName, uiPos, amount, price, extra,
                  firstInpourMultiple, description, hide, platformType, platformNo)
};

// What a legend box adds while it is valid.
struct LegendBoxData : Record {
    int32_t sweetBattleIncreaseTimes = 0;  // sweeps
    int32_t arenaBattleIncreaseTimes = 0;
    TALVEK_RECORD(LegendBoxData, Record, "talvek.inpour.LegendBoxData", sweetBattleIncreaseTimes,
                  arenaBattleIncreaseTimes)
};

// What a player gets who has bought or spent that much in an activity.
struct CashAmountToRewards : Record {
    std::string dataID;
    int32_t amount = 0;
    std::string name;
    std::string decription;
    std::vector<std::shared_ptr<RewardData>> rewardList;
    TALVEK_RECORD(CashAmountToRewards, Record, "talvek.inpour.CashAmountToRewards", nullable(dataID), amount,
                  nullable(name), nullable(decription), rewardList)
};

struct CashActivityData : DesignData {
    std::string name;
    std::string decription;
    bool allZone = true;
    // The game servers that take part. An empty list means no server, a missing one means all.
    std::optional<std::vector<int32_t>> zoneList = std::vector<int32_t>();
    std::string startDate;  // "2014-06-01"
    std::string startTime;  // "10:00"
    double duration = 0;    // minutes
    std::vector<std::shared_ptr<CashAmountToRewards>> amountToRewards;

    bool isOpen() const;
    TimeWindow period() const;
    double parseTime() const;  // the start; not a number when the texts are no date
    // For a player who has bought or spent that much.
    std::vector<ActivityRewardUiData> readUIDataList(int32_t amount) const;

    TALVEK_RECORD(CashActivityData, DesignData, "talvek.inpour.CashActivityData", name, decription, allZone,
                  zoneList, startDate, startTime, duration, amountToRewards)
};

// The gold packs stand in `mapDesignData`.
struct InpourManager : DataManager<InpourManager, InpourData> {
    static constexpr int32_t MONTHLY_INPOUR_DAY = 30;
    static constexpr int32_t LEGEND_BOX_VALID_PERIOD = 30;

    std::shared_ptr<InpourData> monthlyInpourData;  // where no store has one of its own
    std::map<std::string, std::shared_ptr<InpourData>> mapMonthlyInpourDatas;
    std::map<std::string, std::shared_ptr<InpourData>> mapLegendBoxInpourData;
    std::shared_ptr<LegendBoxData> legendBox;
    std::map<std::string, std::shared_ptr<CashActivityData>> inpourActivity;
    std::map<std::string, std::shared_ptr<CashActivityData>> consumeActivity;

    // `currentInpourType` is the channel whose goods the recharge screen shows; empty before it was opened.
    std::shared_ptr<const InpourData> readInpourData(const std::string& id,
                                                     const std::string& currentInpourType) const;
    std::shared_ptr<const InpourData> readCurrentMonthlyInpourData(
        const std::string& currentInpourType) const;
    std::shared_ptr<const InpourData> readLegendBoxData() const;
    bool isMonthCard(const std::string& id, const std::string& currentInpourType) const;
    bool isLegendBox(const std::string& id) const;
    std::vector<std::string> readGooglePlayInpourIDList() const;

    // The open activity that began first; null while there is no open one.
    std::shared_ptr<const CashActivityData> getOpenedInpourActivity() const;
    std::shared_ptr<const CashActivityData> getOpenedConsumeActivity() const;
    std::shared_ptr<const CashActivityData> readInpourActivityData(const std::string& id) const;
    std::shared_ptr<const CashActivityData> readConsumeActivityData(const std::string& id) const;

    TALVEK_RECORD(InpourManager, DataManager, "talvek.inpour.InpourManager", monthlyInpourData,
                  mapMonthlyInpourDatas, mapLegendBoxInpourData, legendBox, inpourActivity, consumeActivity)
};

}  // namespace talvek
