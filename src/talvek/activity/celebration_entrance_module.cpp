/*
 * Runs the hub of celebration activities, the screens behind its entries and the reward for
 * writing a review. The constructor ties the panels' events to handlers, which gather current data
 * and then open or fill a screen. Asking whether an inpour or spending activity is open also notes
 * its id in the user's data, and the click handlers read it from there; drawing the hub therefore
 * comes before its entries can be used. A timer and the signal for a new game day draw again what
 * is on show.
 */
#include "talvek/activity/celebration_entrance_module.h"

#include "stage/browser.h"
#include "stage/clipboard.h"
#include "stage/clock.h"
#include "talvek/bonus/bonus_module.h"
#include "talvek/bonus/cumulative_login_reward_module.h"
#include "talvek/bonus/inpour_bonus_module.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/gameevent/game_event_data.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/guide/guide_module.h"
#include "talvek/home/home_module.h"
#include "talvek/inpour/inpour_data.h"
#include "talvek/item/item_module.h"
#include "talvek/login/reward/login_reward_data.h"
#include "talvek/msg/bonus.h"
#include "talvek/ui/activity/activity_list_panels.h"
#include "talvek/ui/activity/panel_celebration_entrance.h"
#include "talvek/ui/activity/panel_good_comment.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/share/redraw_in_place.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

using Hub = PanelCelebrationEntrance;
// `open` and `ensureOpen` bring a panel up, while `ifShown` gives one only if it is there already.
// Timed updates use the latter, so that they never put a screen in front of the player.
constexpr Screen<Hub> celebrations(UiConstant::PANEL_CELEBRATION_ENTRANCE);
constexpr Screen<PanelInpourActivity> rechargeActivity(UiConstant::PANEL_INPOUR_ACTIVITY);
constexpr Screen<PanelSpendActivity> spendActivity(UiConstant::PANEL_SPEND_ACTIVITY);
constexpr Screen<PanelActivityInfo> gameEvents(UiConstant::PANEL_ACTIVITY_INFO);
constexpr Screen<PanelGoodComment> review(UiConstant::PANEL_GOOD_COMMENT);

// These two also note which activity it is, for its screen.
bool inpourActivityOpen() {
    const auto activity = InpourManager::instance().getOpenedInpourActivity();
    // With no activity open, the id noted earlier stays.
    if (activity) User::instance().inpourData.currentInpourActivityID = activity->id;
    return activity != nullptr;
}

bool consumeActivityOpen() {
    const auto activity = InpourManager::instance().getOpenedConsumeActivity();
    if (activity) User::instance().inpourData.currentConsumeActivityID = activity->id;
    return activity != nullptr;
}

// The end is told to the hour.
std::string periodText(const CashActivityData& activity) {
    const auto end = stage::World::current().get<stage::Clock>().calendar(activity.period().end);
    // The start is shown as the design data spells it. The numbers of the end aren't padded, so an
    // hour of 9 reads "9:00".
    return activity.startDate + " " + activity.startTime + " - " + std::to_string(end.year) + "-" +
           std::to_string(end.month) + "-" + std::to_string(end.day) + " " + std::to_string(end.hour) + ":00";
}

std::string currentChannel() {
    return Constant::run().CLIENT_CURRENT_PLATFORM.value_or("");
}

bool reviewRewardOpen() {
    // Here and in onPanelGoodCommentBtnClick this local name hides the screen constant `review`.
    const auto review = BonusManager::instance().getCurrentReviewRewards();
    return !ProjectSettingManager::instance().reviewRewardDisable && review && !review->url.empty();
}

// Reports are noted by channel, so one made on another channel doesn't count here.
bool isReviewReported() {
    return std::ranges::count(User::instance().reviewRewards, currentChannel()) > 0;
}

void copyReviewText(const BonusReviewData& review) {
    // Also keeps the upper bound of the random number below from becoming -1.
    if (review.reviewWord.empty()) return;
    std::string text =
        review.reviewWord[std::size_t(Utility::randomInt(0, int(review.reviewWord.size()) - 1))];
    // Replaces one occurrence at most; a text without the token stays as it is.
    const auto replaceFirst = [&](std::string_view token, const std::string& value) {
        if (const auto place = text.find(token); place != std::string::npos)
            text.replace(place, token.size(), value);
    };
    replaceFirst("{name}", User::instance().nickname);
    replaceFirst("{gamerTag}", User::instance().gamerTag);
    stage::writeClipboard(text);
}

}  // namespace

TALVEK_MODULE(CelebrationEntranceModule)

CelebrationEntranceModule::CelebrationEntranceModule() {
    using Self = CelebrationEntranceModule;
    addCallback(Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_BACK_CLICK, &Self::onUIClickedBack);
    addCallback(Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_INPOUR_ACTIVITY_CLICK,
                &Self::onUIClickedInpourActivity);
    addCallback(Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_SPEND_ACTIVITY_CLICK,
                &Self::onUIClickedConsumeActivity);
    // The other module is asked for at the click, not while this one is being made.
    addCallback(Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_INPOUR_SUM_CLICK,
                [] { InpourBonusModule::instance().showPanel(); });
    addCallback(Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_COMMENT_GOOD_CLICK, &Self::onUIClickedCommentGood);
    addCallback(Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_LOGIN_BONUS_CLICK,
                [] { CumulativeLoginRewardModule::instance().onClickLoginBonus(); });
    addCallback(Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_ACTIVITY_INFO_CLICK, &Self::onClickActivityInfo);

    // All three screens lead back to the hub, which is filled anew each time.
    for (const char* back : {PanelInpourActivity::EVENT_PANEL_INPOUR_ACTIVITY_BACK_CLICK,
                             PanelSpendActivity::EVENT_PANEL_SPEND_ACTIVITY_BACK_CLICK,
                             PanelActivityInfo::EVENT_PANEL_ACTIVITY_INFO_BACK_CLICK})
        addCallback(back, &Self::showCelebrationEntrancePanel);
    addCallback(PanelInpourActivity::EVENT_PANEL_INPOUR_ACTIVITY_SMALL_CARD_CLICK,
                &Self::onPanelInpourActivitySmallCardClick);
    addCallback(PanelSpendActivity::EVENT_PANEL_SPEND_ACTIVITY_SMALL_CARD_CLICK,
                &Self::onPanelConsumeActivitySmallCardClick);
    addCallback(PanelActivityInfo::EVENT_PANEL_ACTIVITY_INFO_SMALL_CARD_CLICK,
                &Self::onClickActivityInfoSmaillCard);
    addCallback(PanelGoodComment::EVENT_PANEL_GOOD_COMMENT_BTN_CLICK, &Self::onPanelGoodCommentBtnClick);
    addCallback(PanelGoodComment::EVENT_PANEL_GOOD_COMMENT_BACK_CLICK, &Self::onPanelGoodCommentBackClick);
    // The interval is in milliseconds, so the hub is brought up to date every ten seconds.
    GlobalTimer::instance().addCallback({this, &Self::followEvents}, 10'000);
    GameDay::instance().renewed.add({this, &Self::refresh});
}

// ---------------------------------------------------------------- the hub

void CelebrationEntranceModule::showCelebrationEntrancePanel() {
    auto& hub = celebrations.open();
    showEvents(hub);
    hub.setBtnIsVisible(reviewRewardOpen(), Hub::BTN_COMMENT_GOOD);
    // Once the review is reported, the button remains visible but can't be pressed.
    hub.setBtnIsEnabled(!isReviewReported(), Hub::BTN_COMMENT_GOOD);
    hub.setBtnIsVisible(!ProjectSettingManager::instance().activityInfoDisable, Hub::BTN_ACTIVITY_INFO);

    const int openLevel = CumulativeLoginRewardManager::instance().openLevel;
    hub.setLoginBonusIsEnabled(User::instance().level >= openLevel, openLevel);
    GuideModule::instance().checkCelebrationGuide();
}

// Shared by the opening of the hub and the timed update, so it must bear being called again and
// again on the same panel. Both activity checks run while the list is built, before any button
// changes, and both ids are noted by then.
void CelebrationEntranceModule::showEvents(Hub& hub) {
    // A badge stays for the whole visit.
    for (const auto& [entry, isOpen] : {std::pair{Hub::BTN_INPOUR_ACTIVITY, inpourActivityOpen()},
                                        {Hub::BTN_SPEND_ACTIVITY, consumeActivityOpen()}}) {
        hub.setBtnIsEnabled(isOpen, entry);
        if (isOpen) hub.setBtnNumber(entry, 1);
    }
    const auto& events = GameEventManager::instance();
    if (const int running = events.readOpeningGameEventDataAmount(); running > 0)
        hub.setBtnNumber(Hub::BTN_ACTIVITY_INFO, running);
    // Follows the same list that onClickActivityInfo shows, so the button is enabled only when
    // that screen has rows. The badge has a count of its own.
    hub.setBtnIsEnabled(!events.readOpenGameEventDatas().empty(), Hub::BTN_ACTIVITY_INFO);
}

// Events begin and end while the player looks at the hub.
void CelebrationEntranceModule::followEvents() {
    if (const auto hub = celebrations.ifShown()) showEvents(*hub);
}

void CelebrationEntranceModule::refresh() {
    // Comes first: if the hub is shown, this notes the ids of the activities open now, and the
    // redraws below read them.
    followEvents();
    if (const auto panel = rechargeActivity.ifShown())
        redrawInPlace(*panel, [this] { onUIClickedInpourActivity(); });
    if (const auto panel = spendActivity.ifShown())
        redrawInPlace(*panel, [this] { onUIClickedConsumeActivity(); });
    if (const auto panel = gameEvents.ifShown()) redrawInPlace(*panel, [this] { onClickActivityInfo(); });
}

// Each activity counts as one, and so does a review that can still be reported; running events are
// added by number. With the inpour activity, an unreported review and two events it is 1 + 0 + 1 +
// 2 = 4. Like the hub, this call notes the ids of the open activities.
std::int32_t CelebrationEntranceModule::activityAmount() {
    return int(inpourActivityOpen()) + int(consumeActivityOpen()) +
           int(reviewRewardOpen() && !isReviewReported()) +
           GameEventManager::instance().readOpeningGameEventDataAmount();
}

void CelebrationEntranceModule::onUIClickedBack() {
    HomeModule::instance().showPanelHome();
    rechargeActivity.drop();
    spendActivity.drop();
    celebrations.drop();
}

// ---------------------------------------------------------------- activities and notices

void CelebrationEntranceModule::onUIClickedInpourActivity() {
    const auto& state = User::instance().inpourData;
    const auto activity = InpourManager::instance().readInpourActivityData(state.currentInpourActivityID);
    if (!activity) return;
    rechargeActivity.ensureOpen().showInpourActivityRewardList(activity->readUIDataList(state.activityInpour),
                                                               periodText(*activity));
}

// Works like the inpour handler, with the id from consumeActivityOpen and the user's spending
// state.
void CelebrationEntranceModule::onUIClickedConsumeActivity() {
    const auto& state = User::instance().inpourData;
    const auto activity = InpourManager::instance().readConsumeActivityData(state.currentConsumeActivityID);
    if (!activity) return;
    spendActivity.ensureOpen().showSpendActivityRewardList(activity->readUIDataList(state.activityConsum),
                                                           periodText(*activity));
}

void CelebrationEntranceModule::onClickActivityInfo() {
    std::vector<ActivityInfoUiData> rows;
    for (const auto& event : GameEventManager::instance().readOpenGameEventDatas())
        rows.push_back(event->readUiData());
    gameEvents.ensureOpen().showActivityInfoList(std::move(rows));
}

void CelebrationEntranceModule::onPanelInpourActivitySmallCardClick(const ItemCardItemClickEvent& event) {
    ItemModule::instance().showItemInfo(event.data);
}

void CelebrationEntranceModule::onPanelConsumeActivitySmallCardClick(const ItemCardItemClickEvent& event) {
    ItemModule::instance().showItemInfo(event.data);
}

void CelebrationEntranceModule::onClickActivityInfoSmaillCard(const ItemCardItemClickEvent& event) {
    ItemModule::instance().showItemInfo(event.data);
}

// ---------------------------------------------------------------- the review

void CelebrationEntranceModule::onUIClickedCommentGood() {
    review.open().setClipFile("clips/reviewManual.clip");
}

// No store tells whether a review was written: it counts once the time for writing one has passed.
void CelebrationEntranceModule::onPanelGoodCommentBtnClick() {
    const auto review = BonusManager::instance().getCurrentReviewRewards();
    if (!review) return;
    // Without an address there is no page to open, so no reward is timed either; the player just
    // returns to the hub.
    if (!review->url.empty()) {
        copyReviewText(*review);
        // The delay is given in seconds: 30 becomes 30,000 milliseconds. The text is on the
        // clipboard and the timer is set before the browser opens.
        GlobalTimer::instance().addCallback({this, &CelebrationEntranceModule::onDelayReviewReward},
                                            review->delay * Constant::MILLISECOND_PER_SECOND,
                                            GlobalTimer::Repeat::once);
        stage::World::current().get<stage::Browser>().open(review->url);
    }
    showCelebrationEntrancePanel();
}

void CelebrationEntranceModule::onDelayReviewReward() {
    // The channel is noted only when the callback runs, and only if it isn't there yet, so the
    // list gets no duplicate. The callback captures nothing and so doesn't depend on this module.
    NetMessageHelper::sendChange(CBonusReviewRequest(), [] {
        if (!isReviewReported()) User::instance().reviewRewards.push_back(currentChannel());
    });
    // The button is disabled right after sending, without waiting for the callback, and only if
    // the hub is on show.
    if (const auto hub = celebrations.ifShown()) hub->setBtnIsEnabled(false, Hub::BTN_COMMENT_GOOD);
    BonusModule::instance().initPanelHomeBonusAmount();
}

void CelebrationEntranceModule::onPanelGoodCommentBackClick() {
    showCelebrationEntrancePanel();
    review.drop();
}

}  // namespace talvek
