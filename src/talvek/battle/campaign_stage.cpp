/*
 * Looks up the chapter, design and progress behind a chosen stage at each call, so that the value
 * itself holds only a type and two ids.
 */
#include "talvek/battle/campaign_stage.h"

#include "talvek/activity/activity_data.h"
#include "talvek/battle/instance.h"
#include "talvek/core/util/utility.h"
#include "talvek/user/user.h"

namespace talvek {

std::shared_ptr<const InstanceGroupBaseData> CampaignStage::readChapter() const {
    return InstanceManager::instance().readInstanceGroupData(chapterId, instType);
}

std::shared_ptr<const InstanceData> CampaignStage::readDesign() const {
    const auto chapter = readChapter();
    auto design = chapter ? chapter->readInstanceData(instId) : nullptr;
    if (!design) Utility::warnStatic("CampaignStage", "There is no stage " + instId + " in " + chapterId);
    return design;
}

std::shared_ptr<Instance> CampaignStage::readProgress() const {
    return User::instance().readInstance(chapterId, instId, instType);
}

bool CampaignStage::hasClosed() const {
    // Other types are never closed, and that includes a default-made stage, whose type is the
    // normal one.
    return instType == InstanceManager::INSTANCE_TYPE_ACTIVITY &&
           !ActivityManager::instance().isActivityOpen(chapterId);
}

std::string CampaignStage::title() const {
    const auto design = readDesign();
    // A design is found only through its chapter, so the chapter needs no null check here.
    return design ? readChapter()->name + "/" + design->name : "";
}

}  // namespace talvek
