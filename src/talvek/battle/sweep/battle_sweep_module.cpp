/*
 * Runs the sweep panel: it lists chapters and stages, keeps the player's ticks and switches, sends
 * the request and books the answer. Panel events and the server's message arrive through the
 * callbacks set up in the constructor. The ticks in the user's `sweepData` are the state that
 * list, button and summary share, and `userSelectChapterId_` holds the chapter that the summary is
 * about. The request is built from both, so the summary has to be shown before a sweep begins. The
 * answer changes the user first and then redraws the panel if it is still shown.
 */
#include "talvek/battle/sweep/battle_sweep_module.h"

#include <algorithm>

#include "talvek/battle/battle_list_module.h"
#include "talvek/battle/campaign_lists.h"
#include "talvek/battle/instance.h"
#include "talvek/battle/sweep/sweep_estimate.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/inpour/inpour_module.h"
#include "talvek/msg/battle.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/battle/sweep/panel_battle_sweep_away.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/share/redraw_in_place.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"
#include "talvek/vip/vip_data.h"

namespace talvek {

namespace {

using SweepPanel = PanelBattleSweepAway;
using SweepOptions = UserBattleSweepOptionData;
using SweepAnswer = SBattleSweepChapterResponse;

constexpr int32_t sweptCampaign = InstanceManager::INSTANCE_TYPE_HERO;

// Ties each switch code of the panel to the option that it shows and sets. `showSummary` walks the
// whole map and `OnClickSettingOffAndOn` looks codes up in it, so a new switch needs an entry
// here.
const std::map<int32_t, bool SweepOptions::*> sweepSwitches{
    {SweepPanel::AUTO_USE_ENERGY_OFF_AND_ON, &SweepOptions::isUseEnergyCard},
    {SweepPanel::AUTO_SELL_CARD_OFF_AND_ON, &SweepOptions::isSellBatmanCard},
    {SweepPanel::AUTO_BUY_ENERGY_OFF_AND_ON, &SweepOptions::isBuyEnergy},
    {SweepPanel::AUTO_BUY_BATTLE_TIMES_OFF_AND_ON, &SweepOptions::isBuyExtraInstanceTime}};

constexpr Screen<SweepPanel> sweepScreen(UiConstant::PANEL_BATTLE_SWEEP_AWAY);

void showSweepConfirm(std::string_view textKey) {
    auto dialog = ConfirmUiData::ofTexts(StringTable::BATTLE_SWEEP_TITLE, textKey);
    dialog.backCallBack = {&BattleSweepModule::instance(), "close", [] {}};
    ConfirmModule::instance().showConfirmPanel(dialog);
}

const std::vector<std::string>& tickedIn(const std::string& chapterId) {
    return lookUp(User::instance().sweepData.instanceIds, chapterId);
}

// A chapter for which no list can be made counts as one with an empty list, so callers need to
// test only `list.empty()`.
StageList fiveStarStages(const std::string& chapterId) {
    return createSweepInstanceList2(sweptCampaign, chapterId).value_or(StageList());
}

// Ticks come first, then the stages in the list: two ticks among five stages give "2/5".
std::string tickCount(const std::string& chapterId, const StageList& stages) {
    return std::to_string(tickedIn(chapterId).size()) + "/" + std::to_string(stages.list.size());
}

// A stage of which the user has no record can't be swept; for the others the tries at his VIP
// level decide.
bool canSweep(const std::string& chapterId, const std::string& stageId) {
    User& user = User::instance();
    const auto stage = user.readInstance(chapterId, stageId, sweptCampaign);
    return stage && hasTriesToSweep(*stage, user.vipLevel);
}

void refreshSweepButton(const std::string& chapterId) {
    // One ticked stage with tries left is enough to enable the button; over an empty list `any_of`
    // gives false, which disables it.
    sweepScreen.ensureOpen().setSweepAwayChapterBtnIsEnabled(
        std::ranges::any_of(tickedIn(chapterId), [&](const auto& id) { return canSweep(chapterId, id); }));
}

ChapterRows showCanSweepList(ChapterRows chapters) {
    for (const auto& chapter : chapters) {
        const StageList stages = fiveStarStages(chapter->dataId);
        // `isSweepAway` tells that the chapter has stages in its list, `isEnabled` that at least
        // one of them can be swept now. Once all tries are used up, the first still holds and the
        // second doesn't.
        chapter->isSweepAway = !stages.list.empty();
        chapter->isEnabled = std::ranges::any_of(
            stages.list, [&](const auto& stage) { return canSweep(chapter->dataId, stage->dataId); });
        chapter->sweepAwayInsNum = tickCount(chapter->dataId, stages);
    }
    return chapters;
}

// A sweep that went well has stopped because the tries were used up.
std::string_view whySweepStopped(int32_t status) {
    switch (status) {
        case SweepAnswer::FAIL_SWEEP_HERO_BAG_FULL:
            return StringTable::BATTLE_SWEEP_BAG_FULL;
        case SweepAnswer::FAIL_SWEEP_ENERGY_NOT_ENOUGH:
            return StringTable::BATTLE_SWEEP_ENERGY_NOT_ENOUGH;
        case SweepAnswer::FAIL_SWEEP_CASH_NOT_ENOUGH:
            return StringTable::BATTLE_SWEEP_CASH_NOT_ENOUGH;
        default:
            return StringTable::BATTLE_SWEEP_INSTANCE_LASTCOUNT_NOT_ENOUGH;
    }
}

// Equal cards are shown once, with the number of their records.
void addLootCard(std::vector<ShareCardData>& cards, const SRewardInfo* info) {
    const auto reward = info ? info->getRewardData() : nullptr;
    // Types from money to energy, both ends included, get no card, and neither does a record
    // without reward data.
    if (!reward ||
        (reward->type >= Constant::CURRENCY_TYPE_MONEY && reward->type <= Constant::CURRENCY_TYPE_ENERGY))
        return;
    ShareCardData card = reward->readShareCardData();
    // Each record counts as one, whatever amount its reward carries: three equal records end as
    // one card with the amount 3.
    card.amount = 1;
    const auto same = std::ranges::find_if(cards, [&](const auto& other) {
        // Id, color and level must all agree, so the same id at another level gets a card of its
        // own.
        return other.dataId == card.dataId && other.color == card.color && other.level == card.level;
    });
    if (same == cards.end()) {
        cards.push_back(std::move(card));
    } else {
        ++same->amount;
    }
}

void takeLoot(const SweepAnswer& answer) {
    User& user = User::instance();
    const bool hasLoot = answer.allRewards.contains("soldiers") || answer.allRewards.contains("other");
    auto dialog = ConfirmUiData::ofTexts(
        StringTable::BATTLE_SWEEP_TITLE,
        hasLoot ? StringTable::BATTLE_SWEEP_RECEIVE_REWARD : StringTable::BATTLE_SWEEP_RECEIVE_NOTHING);
    dialog.isReward = hasLoot;
    dialog.txt02 = StringTable::inst().getStr(whySweepStopped(answer.status));
    for (const auto& [category, rewards] : answer.allRewards) {
        // With the selling switch on, soldiers are neither added to the user nor shown as cards;
        // the other categories are both.
        if (category == "soldiers" && user.sweepData.isSellBatmanCard) continue;
        user.addRewards(rewards);
        for (const auto& reward : rewards) addLootCard(dialog.cardAry, reward.get());
    }
    // The cut at 0 is for the dialog alone; `onSweepResponse` hands the values to the user as they
    // came.
    dialog.money = std::max(0, answer.userMoney);
    dialog.loyalty = std::max(0, answer.loyalty);
    dialog.exp = std::max(0, answer.experience);
    ConfirmModule::instance().showConfirmPanel(dialog);
}

// The member pointer names the counter to write, so one loop serves both maps of the answer.
// Stages without a record are passed over, and stages that the answer doesn't name keep their
// counts.
void setStageCounters(const std::map<std::string, std::map<std::string, int32_t>>& chapters,
                      int32_t Instance::* counter) {
    for (const auto& [chapterId, stages] : chapters) {
        for (const auto& [stageId, count] : stages) {
            if (chapterId.empty() || stageId.empty()) continue;
            if (const auto stage = User::instance().readInstance(chapterId, stageId, sweptCampaign))
                (*stage).*counter = boundedCount(count);
        }
    }
}

}  // namespace

TALVEK_MODULE(BattleSweepModule)

BattleSweepModule::BattleSweepModule() {
    using Self = BattleSweepModule;
    addCallback(SweepPanel::EVENT_PANEL_BATTLE_SWEEP_AWAY_ITEM_CLICK, &Self::onClickItemSweepAway);
    addCallback(SweepPanel::EVENT_PANEL_BATTLE_SWEEP_AWAY_SELECT_SUB_ITEM_CLICK,
                &Self::onClickSelectSubItemSweepAway);
    addCallback(SweepPanel::EVENT_PANEL_BATTLE_SWEEP_AWAY_ITEM_BTN_CLICK, &Self::onUiClickInstanceSub);
    addCallback(SweepPanel::EVENT_PANEL_BATTLE_SWEEP_AWAY_LIST_START_CLICK,
                &Self::onClickUponClickStartSweepAway);
    addCallback(SweepPanel::EVENT_PANEL_BATTLE_SWEEP_AWAY_SETTING_CLICK, &Self::OnClickSettingOffAndOn);
    addCallback(SweepPanel::EVENT_PANEL_BATTLE_SWEEP_AWAY_START_CLICK, &Self::onClickBeginSweep);
    addCallback(SweepPanel::EVENT_PANEL_BATTLE_SWEEP_AWAY_BACK_CLICK, &Self::onClickInstanceSweepBack);
    addCallback(MessageType::S_BATTLE_SWEEP_CHAPTER_RESPONSE, &Self::onSweepResponse);
    // These two can fire at any time, with or without the panel, so both handlers begin by
    // checking whether it is shown.
    GameDay::instance().renewed.add({this, &Self::refresh});
    stage::World::current().get<UserNotices>().topBarChanged.add({this, &Self::onEnergyChanged});
}

void BattleSweepModule::showPanelBattleSweep() {
    const User& user = User::instance();
    // Turned away only if the VIP level is too low and the legend box is overdue as well; a high
    // enough level or a box that isn't overdue is enough by itself.
    if (user.vipLevel < VipManager::instance().openSweepVipLevel && user.inpourData.legendBoxOverdue())
        return showSweepConfirm(StringTable::BATTLE_SWEEP_LEVEL_NOT_ENOUGH);
    sweepScreen.open().showHero(showCanSweepList(createSweepInstanceList(sweptCampaign)));
}

// Tries and free sweeps are back.
void BattleSweepModule::refresh() {
    const auto panel = sweepScreen.ifShown();
    if (!panel) return;
    // With the summary open, the chapters are renewed and the estimate is made again, but the
    // player stays on the summary.
    if (const auto summary = panel->startSweepAway()) {
        panel->setChapters(showCanSweepList(createSweepInstanceList(sweptCampaign)));
        return showEstimate(*summary);
    }
    redrawInPlace(*panel, [&] {
        // Noted before the chapters are shown afresh, so that the stages the player was looking at
        // can be shown again afterwards.
        const std::string chapterId = panel->shownChapter();
        panel->showHero(showCanSweepList(createSweepInstanceList(sweptCampaign)));
        if (!chapterId.empty()) showStages(chapterId);
    });
}

void BattleSweepModule::onEnergyChanged() {
    const auto panel = sweepScreen.ifShown();
    if (!panel) return;
    const auto summary = panel->startSweepAway();
    // The estimate is made from the user's data, so an open summary needs a new one; otherwise the
    // energy figure is all that changes.
    summary ? showEstimate(*summary) : panel->setEnergy(User::instance().energy());
}

void BattleSweepModule::onClickInstanceSweepBack() {
    BattleListModule::instance().showListAsLeft();
}

void BattleSweepModule::onClickItemSweepAway(const BattleSweepAwayEvent& event) {
    if (event.itemData) showStages(event.itemData->dataId);
}

void BattleSweepModule::showStages(const std::string& chapterId) {
    const StageList stages = fiveStarStages(chapterId);
    // Returning here leaves the panel as it was, with the message in place of an empty list of
    // stages.
    if (stages.list.empty()) return showSweepConfirm(StringTable::BATTLE_SWEEP_INSTANCE_RANK_NOT_ENOUGH);
    // The list has just been built, so each stage gets its mark from the ticks kept with the user
    // before the panel sees it.
    for (const auto& stage : stages.list)
        stage->isSelected = std::ranges::count(tickedIn(chapterId), stage->dataId) > 0;
    sweepScreen.ensureOpen().showSubHero(stages, chapterId);
    refreshSweepButton(chapterId);
}

void BattleSweepModule::onClickSelectSubItemSweepAway(const BattleSweepAwayEvent& event) {
    CBattleSweepInstanceSelect tick;
    tick.chapterId = event.subItemData->parentDataId;
    tick.instanceId = event.subItemData->dataId;
    tick.isSelected = event.subItemData->isSelected;
    NetMessageHelper::sendChange(tick, [tick] {
        auto& ticked = User::instance().sweepData.instanceIds[tick.chapterId];
        // Erasing first keeps an id from standing in the list twice: ticking a ticked stage leaves
        // one entry, unticking leaves none.
        std::erase(ticked, tick.instanceId);
        if (tick.isSelected) ticked.push_back(tick.instanceId);
    });
    // Button and count both read the user's ticks, not the event, so they come after the change.
    refreshSweepButton(tick.chapterId);
    sweepScreen.ensureOpen().refreshChapterItem(tickCount(tick.chapterId, fiveStarStages(tick.chapterId)),
                                                tick.chapterId);
}

// The button is disabled while the chapter has no tick.
void BattleSweepModule::onUiClickInstanceSub(const BattleSweepAwayChapterEvent& event) {
    showSummary(event.chapterId);
}

void BattleSweepModule::onClickUponClickStartSweepAway() {
    const auto hasTicks = [](const auto& chapter) { return !chapter.second.empty(); };
    // A chapter whose last tick was removed stays in the map with an empty list, so the test has
    // to look into the lists; the size of the map would not do.
    if (std::ranges::none_of(User::instance().sweepData.instanceIds, hasTicks))
        return showSweepConfirm(StringTable::BATTLE_SWEEP_SELECT_INSTANCE_COUNT_NOT_ENOUGH);
    showSummary({});
}

void BattleSweepModule::showSummary(std::string chapterId) {
    // Estimate and request read this later. An empty id stands for all chapters.
    userSelectChapterId_ = std::move(chapterId);
    auto& summary = sweepScreen.ensureOpen().showStartSweepAway();
    for (const auto& [code, option] : sweepSwitches)
        summary.setOffAndOn(code, User::instance().sweepData.*option);
    showEstimate(summary);
}

void BattleSweepModule::showEstimate(BattleStartSweepAway& summary) const {
    // Nothing of the estimate is kept between calls, so callers change the user's data first and
    // then call this again.
    const SweepEstimate estimate(User::instance(), userSelectChapterId_,
                                 InpourModule::instance().extraBattleSweepTimesOfLegendBox());
    summary.setBattleSum(estimate.userSelectInstListSweepTime());
    summary.setFreeBattleSum(estimate.freeSweepsLeft());
    summary.setTotalNeedCash(estimate.totalCash());
}

void BattleSweepModule::OnClickSettingOffAndOn(const BattleSweepAwayOffAndOnEvent& event) {
    CBattleSweepPanelItemChanged change;
    change.type = event.offAndOnType;
    change.status = event.offAndOn;
    // The code in the event must be a key of `sweepSwitches`, since `at` throws for any other.
    NetMessageHelper::sendChange(
        change, [change] { User::instance().sweepData.*sweepSwitches.at(change.type) = change.status; });
    if (const auto summary = sweepScreen.ensureOpen().startSweepAway()) showEstimate(*summary);
}

void BattleSweepModule::onClickBeginSweep() {
    CBattleSweepChapterRequest request;
    request.allInstanceSweep = userSelectChapterId_.empty();
    request.chapterId = userSelectChapterId_;
    // Only a sweep of one chapter states its number of ticks; for all chapters the field keeps its
    // default.
    if (!request.allInstanceSweep) request.instCount = int32_t(tickedIn(request.chapterId).size());
    NetMessageHelper::sendMsg(request);
}

// The status only tells why the sweep stopped: what was won until then counts.
void BattleSweepModule::onSweepResponse(const SBattleSweepChapterResponse& answer) {
    User& user = User::instance();
    takeLoot(answer);
    setStageCounters(answer.instanceTimeChange, &Instance::userBuyActivityTimes);
    setStageCounters(answer.instCountUsed, &Instance::countUsed);
    user.setCash(answer.userCash, Constant::CHANGE_CASH_TYPE_SWEEP_INSTANCE);
    user.setEnergy(answer.energy);
    user.changeExp(answer.experience);
    user.changeMoney(answer.userMoney);
    user.changeLoyalty(answer.loyalty);
    // Without its time, the store would take the count for an earlier day's.
    if (answer.userBuyEnergyTime > user.storeData.buyEnergyTimes)
        user.storeData.lastBuyEnergyTime = Utility::getServerTime();
    // Has to follow the comparison above, which needs the old count: going from 2 to 3 sets the
    // time, staying at 3 leaves it alone.
    user.storeData.buyEnergyTimes = boundedCount(answer.userBuyEnergyTime);
    user.sweepInstanceCount = boundedCount(answer.userSweepCount);
    user.userSweepInstTime = answer.sweepInstTimes;
    // By now the counters are up to date, so the chapters are listed with the tries that remain. A
    // panel closed in the meantime is not opened again.
    if (sweepScreen.isShown()) showPanelBattleSweep();
}

}  // namespace talvek
