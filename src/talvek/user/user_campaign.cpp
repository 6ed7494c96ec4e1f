/*
 * Keeps one chapter list per instance type and routes look-ups and insertions through
 * findChapterList, so a chapter is searched for only among those of its own type. Reading by id
 * creates what is missing, while reading by index and the completion check leave the lists alone.
 * unlockInst therefore puts a new chapter in its place first and lets readInstance add the
 * instance. renewDay compares stored times with daily boundaries and clears the counters whose day
 * is over.
 */
#include "talvek/battle/instance.h"
#include "talvek/core/util/look_up.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"

// How far the player has come in the campaigns, and what begins anew each day.
namespace talvek {

// The pointer leads into the user itself, so callers can insert through it. It is null for a type
// without a list.
std::vector<std::shared_ptr<InstanceGroup>>* User::findChapterList(int32_t instType) {
    switch (instType) {
        case InstanceManager::INSTANCE_TYPE_NORMAL:
            return &chapterList_;
        case InstanceManager::INSTANCE_TYPE_HERO:
            return &heroChapterList_;
        case InstanceManager::INSTANCE_TYPE_ACTIVITY:
            return &activityChapterList_;
        default:
            return nullptr;
    }
}

// A type without a list gives a shared empty one, so callers can loop without a null check.
const std::vector<std::shared_ptr<InstanceGroup>>& User::readChapterList(int32_t instType) const {
    static const std::vector<std::shared_ptr<InstanceGroup>> none;
    const auto* chapters = const_cast<User*>(this)->findChapterList(instType);
    return chapters ? *chapters : none;
}

// The index is a position, and unlockInst can insert in the middle, so it may mean another chapter
// after an unlock.
std::shared_ptr<InstanceGroup> User::readChapter(int32_t index, int32_t instType) const {
    return lookUp(readChapterList(instType), index);
}

std::shared_ptr<Instance> User::readInstanceByIdx(int32_t chapterIndex, int32_t instanceIndex,
                                                  int32_t instType) const {
    const auto chapter = readChapter(chapterIndex, instType);
    return chapter ? lookUp(chapter->instanceList, instanceIndex) : nullptr;
}

// Finds or creates, so the result is never null. For a type without a list the new instance is
// returned but stored nowhere, and the next call makes another.
std::shared_ptr<Instance> User::readInstance(const std::string& chapterId, const std::string& instanceId,
                                             int32_t instType) {
    std::shared_ptr<InstanceGroup> chapter;
    for (const auto& known : readChapterList(instType)) {
        if (known->dataId != chapterId) continue;
        chapter = known;
        for (const auto& instance : chapter->instanceList) {
            if (instance->dataId == instanceId) return instance;
        }
    }
    if (!chapter) {
        chapter = std::make_shared<InstanceGroup>(instType);
        chapter->dataId = chapterId;
        if (auto* chapters = findChapterList(instType)) chapters->push_back(chapter);
    }
    auto instance = std::make_shared<Instance>(instType);
    instance->chapterDataId = chapterId;
    instance->dataId = instanceId;
    chapter->instanceList.push_back(instance);
    return instance;
}

void User::unlockInst(const std::string& chapterId, const std::string& instanceId, int32_t instType) {
    const auto design = InstanceManager::instance().readInstanceGroupData(chapterId, instType);
    auto* chapters = findChapterList(instType);
    if (!chapters || !design || !design->contains(instanceId)) {
        return Utility::warn(*this, "Nothing to unlock: " + instanceId + " of " + chapterId);
    }
    const auto isKnown = [&](const auto& chapter) { return chapter->dataId == chapterId; };
    if (std::ranges::none_of(*chapters, isKnown)) {
        auto chapter = std::make_shared<InstanceGroup>(instType);
        chapter->dataId = chapterId;
        // Right behind the chapter that opens it, else at the end.
        auto place = std::ranges::find_if(*chapters, [&](const auto& opener) {
            // With chapters A, B, C and a condition naming A's last instance, the search stops at
            // A and the order becomes A, new, B, C. An empty condition matches no chapter.
            const auto openerDesign = opener->getDesignData();
            return openerDesign && !design->conditionInstanceID.empty() &&
                   openerDesign->readLastInstanceId() == design->conditionInstanceID;
        });
        chapters->insert(place == chapters->end() ? place : place + 1, std::move(chapter));
    }
    readInstance(chapterId, instanceId, instType);  // one that is there already stays as it is
}

bool User::checkChapterAccompleted(std::string_view chapterId, int32_t instType) const {
    const auto& chapters = readChapterList(instType);
    const auto found =
        std::ranges::find_if(chapters, [&](const auto& chapter) { return chapter->dataId == chapterId; });
    if (found == chapters.end()) return false;
    const auto design = (*found)->getDesignData();
    const auto& instances = (*found)->instanceList;
    // The count matters because the list may hold only part of the design: 3 ranked instances of 5
    // are not enough, nor are 5 with one at rank 0.
    return design && static_cast<int32_t>(instances.size()) == design->getInstanceListLength() &&
           std::ranges::all_of(instances, [](const auto& instance) { return instance->rank > 0; });
}

// The times for energy, vip, sweeps and holidays are only read here, so until they are set
// elsewhere each call clears those counters again.
void User::renewDay() {
    resetAllChapter();
    checkPatrolAmount();
    bonusData.checkDayTimePoint();
    if (GameDay::hasBegunSince(storeData.lastBuyEnergyTime, Daily::energy)) storeData.buyEnergyTimes = 0;
    if (GameDay::hasBegunSince(vipLastBuyTime, Daily::vipShop)) vipResidueTime.clear();
    if (GameDay::hasBegunSince(userSweepInstTime, Daily::sweeps)) sweepInstanceCount = 0;
    if (GameDay::hasBegunSince(userGetHolidayTime, Daily::midnight)) userGetHolidayIds.clear();
    // The later reset decides, so either kind made since the boundary keeps the shop as it is.
    if (GameDay::hasBegunSince(std::max(randomShopData.lastFreeResetTime, randomShopData.lastCashResetTime),
                               Daily::midnight))
        randomShopData.init(vipLevel);
}

void User::resetAllChapter() {
    if (!GameDay::hasBegunSince(lastInstanceTime_, Daily::game)) return;
    for (const auto* chapters : {&chapterList_, &heroChapterList_, &activityChapterList_}) {
        for (const auto& chapter : *chapters) chapter->reset();
    }
    // Storing the time makes further calls return early until the next boundary.
    lastInstanceTime_ = Utility::getServerTime();
}

void User::checkPatrolAmount() {
    // Both amounts fall together, and one recent patrol of either kind keeps both.
    if (GameDay::hasBegunSince(std::max(patrolLastTime, patrolCashLastTime), Daily::office))
        patrolAmount = patrolCashAmount = 0;
}

bool User::salaryEnable() const {
    return GameDay::hasBegunSince(salaryLastTime, Daily::office);
}

}  // namespace talvek
