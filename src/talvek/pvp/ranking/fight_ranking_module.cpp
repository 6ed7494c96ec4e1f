/*
 * Keeps the last board the server sent, turns it into the ranking panel, and carries out the
 * player's uploads, likes and looks at others. A tap in the panel sends a request, and the answer
 * comes back later through a handler of its own. The held board links the two sides: the panel's
 * rows are built from it in the same order, so a later answer can find the one row it changes. A
 * refused answer ends its handler before any state is changed. The upload interval runs from
 * uploadTime_, which the tap, an accepted board and a reconnection each overwrite.
 */
#include "talvek/pvp/ranking/fight_ranking_module.h"

#include "stage/world.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/background_request.h"
#include "talvek/game/constant.h"
#include "talvek/pvp/pvp_entrance_module.h"
#include "talvek/pvp/ranking/fight_ranking_data.h"
#include "talvek/pvp/ranking_entries.h"
#include "talvek/rank/rank_data.h"
#include "talvek/ui/pvp/ranking/fight_ranking_item.h"
#include "talvek/ui/pvp/ranking/panel_fight_ranking.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(FightRankingModule)

namespace {

using Code = SFtRankingResponse;
constexpr std::string_view uploadTitle = StringTable::FIGHT_RANKING_MSG_TITLE_UPLOAD;
constexpr std::string_view likeTitle = StringTable::FIGHT_RANKING_MSG_TITLE_LIKE_SOMEBODY;

// SUCCESS has no row, because the handlers test for it before they ask this table. The rows about
// an early upload and about liking too often carry a dialog title of their own.
const StatusTable rankingRefusals(
    StringTable::CONFIRM_TITLE_ERROR,
    {
        {Code::FAIL_INTERNAL_SERVER_ERROR, StringTable::EXCHANGE_SHOP_ERROR_SERVER_INTERNAL_ERROR},
        {Code::FAIL_UPLOAD_NOT_READY, StringTable::FIGHT_RANKING_ERROR_UPLOAD_SERVER_NOT_READY,
         StatusTable::dialog, uploadTitle},
        {Code::FAIL_LIKE_NOBODY, StringTable::FIGHT_RANKING_ERROR_LIKE_NOBODY},
        {Code::FAIL_LIKE_SOMEBODY_MULTIPLE_TIMES, StringTable::FIGHT_RANKING_ERROR_LIKE_MULTIPLE_TIMES,
         StatusTable::dialog, likeTitle},
        {Code::FAIL_LIKE_TOO_MANY_TIMES, StringTable::FIGHT_RANKING_ERROR_LIKE_TOO_MANY_TIMES,
         StatusTable::dialog, likeTitle},
        {Code::FAIL_DETAIL_NOBODY, StringTable::FIGHT_RANKING_ERROR_DETAIL_NOBODY},
    });

void tellOfUpload(std::string_view text, const TextMapping& mapping = {}) {
    const auto& texts = StringTable::inst();
    ConfirmModule::instance().showSimpleConfirmPanel(texts.getStr(uploadTitle), texts.getStr(text, mapping));
}

// No number is put into the request. The answer brings the number and the place, and onUploaded
// shows them.
void uploadFightingNumber() {
    NetMessageHelper::sendMsg(CFtRankingUploadNum());
}

// The board and the way back from a player's details open this screen. Handlers of late answers
// use ifKept instead and skip the panel when there is none, so an answer doesn't bring back a
// screen the player has left.
constexpr Screen<PanelFightRanking> rankingScreen(UiConstant::PANEL_FIGHT_RANKING);

}  // namespace

FightRankingModule::FightRankingModule() {
    using Self = FightRankingModule;
    addCallback(PanelFightRanking::EVENT_BACK, &Self::onBack);
    addCallback(PanelFightRanking::EVENT_SUBMIT_CLICK, &Self::onSubmit);
    addCallback(FightRankingItem::EVENT_PRAISE_CLICK, &Self::onPraise);
    addCallback(FightRankingItem::EVENT_ITEM_CLICK, &Self::onItemClick);
    addCallback(MessageType::S_FIGHT_RANKING_SHOW_LIST_RESPONSE, &Self::onList);
    addCallback(MessageType::S_FIGHT_RANKING_UPLOAD_FIGHTING_NUMBER_RESPONSE, &Self::onUploaded);
    addCallback(MessageType::S_FIGHT_RANKING_LIKE_SOMEBODY_RESPONSE, &Self::onLiked);
    addCallback(MessageType::S_FIGHT_RANKING_SHOW_USER_DETAIL_RESPONSE, &Self::onDetail);
    stage::World::current().get<UserNotices>().loggedIn.add(
        {this, &FightRankingModule::refreshAfterReconnect}, UserNotices::FIGHT_RANKING);
    stage::World::current().get<UserNotices>().answerLost.add(
        {this, "ask again", [] { askAgainForScreen(rankingScreen.id(), CFtRankingShowList()); }});
}

// The last number may have been lost with the connection. The board serves on for the rows that are shown.
void FightRankingModule::refreshAfterReconnect() {
    // Server time in milliseconds lies far more than the interval after -1, so onSubmit lets the
    // next tap through.
    uploadTime_ = -1;
    msgRankingList_.outdate();
}

// ---------------------------------------------------------------- the board

void FightRankingModule::showFightRanking() {
    // When it is too early to ask again, the held board is shown at once. Otherwise nothing opens
    // here, and the board appears when onList gets its answer.
    if (!msgRankingList_.mayAsk()) return showBoard();
    NetMessageHelper::sendMsg(CFtRankingShowList());
}

void FightRankingModule::onList(const SFtRankingShowListResp& answer) {
    if (answer.code != Code::SUCCESS) return rankingRefusals.tell(answer.code);
    msgRankingList_.hold(answer);
    // This must come before any reading of the list: showBoard dereferences each entry and rowOf
    // reads userId through it. It also keeps row numbers equal to the panel's: from A, null, B the
    // player B is row 1 in both.
    std::erase(msgRankingList_->rankList, nullptr);
    uploadTime_ = answer.lastSubmitTime;
    showBoard();
}

void FightRankingModule::showBoard() {
    if (!msgRankingList_) return Utility::debug(*this, "There is no board yet.");
    const auto& board = *msgRankingList_;
    std::vector<FightRankingUiData> rows;
    RankTies ties;
    for (const auto& entry : board.rankList) {
        auto& row = rows.emplace_back(readRankingRow<FightRankingUiData>(*entry));
        // Index 0 is place 1. Powers of 900, 800, 800 and 700 at indexes 0 to 3 get the ranks 1,
        // 2, 2 and 4.
        row.rankNo = ties.rankOf(entry->fightingNum, rankNumberOf(entry->index));
        row.OfficialRankName = RankManager::instance().readRankName(entry->rank);
        row.CombatPowerPoint = entry->fightingNum;
        row.praiseNum = entry->likeNum;
    }
    auto& panel = rankingScreen.open();
    panel.showRankList(std::move(rows), User::instance().readFightingNumber());
    panel.setMyselfCombatPower(board.myFightingNum, board.myRankIdx >= 0, rankNumberOf(board.myRankIdx));
    panel.initViewRewardData(readRankRewardUiData(FightRankingManager::instance().rankRewards));
}

// The position in the held board, counted from 0, and not the rank: tied players share a rank but
// have separate rows. Empty without a board or when the player isn't listed.
std::optional<int> FightRankingModule::rowOf(const std::string& userId) const {
    if (!msgRankingList_) return std::nullopt;
    const auto& entries = msgRankingList_->rankList;
    const auto found = std::ranges::find(entries, userId, &SFtRankingUserInfo::userId);
    return found == entries.end() ? std::nullopt : std::optional(int(found - entries.begin()));
}

void FightRankingModule::onBack() {
    PVPEntranceModule::instance().showPVPEntrancePanel();
    if (const auto panel = rankingScreen.ifKept()) panel->clearPanel();
}

// ---------------------------------------------------------------- the player's own number

// The interval begins with the tap, also when the player then declines.
void FightRankingModule::onSubmit() {
    const double now = Utility::getServerTime(),
                 minutesPassed = (now - uploadTime_) / Constant::MILLISECOND_PER_MINUTE;
    const std::int32_t interval = FightRankingManager::instance().manualInterval;
    if (minutesPassed <= interval) {
        // Cutting off the fraction rounds the wait up. With an interval of 10 and 3.4 minutes
        // passed, the text says 7, while 6.6 remain.
        return tellOfUpload(StringTable::FIGHT_RANKING_ERROR_UPLOAD_NOT_READY,
                            {{"[$minute]", toInteger(interval - std::trunc(minutesPassed))}});
    }
    uploadTime_ = now;
    // Without a board there is nothing to compare with, so the upload goes out directly. With one,
    // only a higher number does: 5000 against a listed 5000 leads to the question below.
    if (!msgRankingList_ || User::instance().readFightingNumber() > msgRankingList_->myFightingNum)
        return uploadFightingNumber();
    auto question = ConfirmUiData::ofTexts(uploadTitle, StringTable::FIGHT_RANKING_MSG_UPLOAD_NO_BETTER);
    question.offerConfirmOrCancel({this, "upload", uploadFightingNumber});
    ConfirmModule::instance().showConfirmPanel(question);
}

void FightRankingModule::onUploaded(const SFtRankingUploadNumResp& answer) {
    if (answer.code != Code::SUCCESS) return rankingRefusals.tell(answer.code);
    if (answer.rankIdx < 0) return tellOfUpload(StringTable::FIGHT_RANKING_MSG_UPLOAD_SUCCESS_OUT);
    const std::int32_t rankNo = rankNumberOf(answer.rankIdx);
    if (const auto panel = rankingScreen.ifKept()) {
        // A player who has just entered the ranking has no row in the held board, so only the
        // display of his own power and rank changes.
        if (const auto row = rowOf(User::instance().id)) panel->refreshFightNumber(answer.fightingNum, *row);
        panel->setMyselfCombatPower(answer.fightingNum, true, rankNo);
    }
    tellOfUpload(StringTable::FIGHT_RANKING_MSG_UPLOAD_SUCCESS, {{"[$index]", rankNo}});
}

// ---------------------------------------------------------------- the others

void FightRankingModule::onPraise(const FightRankingItemEvent& event) {
    CFtRankingLike request;
    request.targetUuid = event.data->id;
    NetMessageHelper::sendMsg(request);
}

// The server has paid, also when the board has gone with a reconnection or doesn't list that player.
void FightRankingModule::onLiked(const SFtRankingLikeResp& answer) {
    if (answer.code != Code::SUCCESS) return rankingRefusals.tell(answer.code);
    const std::int32_t money = FightRankingManager::instance().likeMoney;
    if (const auto row = rowOf(answer.targetUuid)) {
        // The server sends the new total, so it replaces the old count. The held board needs it
        // too, as showBoard may build the rows from it again without asking.
        msgRankingList_->rankList[std::size_t(*row)]->likeNum = answer.likedTimes;
        if (const auto panel = rankingScreen.ifKept())
            panel->refreshPraiseNum(answer.likedTimes, money, *row);
    }
    User::instance().changeMoney(money);
}

void FightRankingModule::onItemClick(const FightRankingItemEvent& event) {
    CFtRankingShowUserDetail request;
    request.targetUserId = event.data->id;
    NetMessageHelper::sendMsg(request);
}

void FightRankingModule::onDetail(const SFtRankingShowDetailResp& answer) {
    if (answer.code != Code::SUCCESS) return rankingRefusals.tell(answer.code);
    PVPEntranceModule::instance().showUserDetailPanel(answer, {this, "back", [] { rankingScreen.open(); }});
}

}  // namespace talvek
