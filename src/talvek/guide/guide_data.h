#pragma once

#include "talvek/core/data/data_manager.h"

// What the tutorial says, and the levels at which features open.
namespace talvek {

struct GuideNPCInfoData : Record {
    int32_t kingdom = 0;
    std::string npcIcon;
    std::string npcName;
    std::string npcChatTxt;  // with markup
    std::string npcChatClip;
    TALVEK_RECORD(GuideNPCInfoData, Record, "talvek.guide.GuideNPCInfoData", kingdom, npcIcon, npcName,
                  npcChatTxt, npcChatClip)
};

struct GuideStepData : Record {
    int32_t step = 0;
    std::string description;
    std::vector<std::shared_ptr<GuideNPCInfoData>> npcInfoList;  // one for all, or one for each kingdom
    TALVEK_RECORD(GuideStepData, Record, "talvek.guide.GuideStepData", step, description, npcInfoList)
};

struct GuideData : DesignData {
    std::vector<std::shared_ptr<GuideStepData>> stepData;
    TALVEK_RECORD(GuideData, DesignData, "talvek.guide.GuideData", stepData)
};

struct GuideManager : DataManager<GuideManager, GuideData> {
    std::map<std::string, int32_t> mapOpenLevel;  // by feature, such as "GUIDE_MALL"

    std::shared_ptr<const GuideData> readGuideData(std::string_view guideId) const {
        return readDesignData(guideId);
    }
    // Steps count from 1. Null when nobody speaks.
    std::shared_ptr<const GuideNPCInfoData> readGuideNpcInfo(std::string_view guideId, int32_t step,
                                                             int32_t alliance) const;

    TALVEK_RECORD(GuideManager, DataManager, "talvek.guide.GuideManager", mapOpenLevel)
};

}  // namespace talvek
