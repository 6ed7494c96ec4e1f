/*
 * Keeps a board of fighting power that players upload to, look at and like one another on, and
 * that pays real players by rank when a new day begins. The state is one FightRankingEntry per
 * player, reached mostly through entryOf. No board is stored: readBoard sorts and cuts it anew for
 * a list, an upload and the payout. A lord's entry is filled in when entryOf first meets it, so
 * code that reads the memory directly may still find a 0 there.
 */
#include "sandbox/game_server.h"
#include "sandbox/mail.h"
#include "talvek/msg/ranking.h"
#include "talvek/pvp/ranking/fight_ranking_data.h"

namespace sandbox {

using namespace talvek;

// A player's entry on the board of fighting power.
struct FightRankingEntry : Record {
    std::int32_t fightingNumber = 0;  // 0 until the first upload
    // Stays 0 when entryOf fills in a lord, which lets payRanks tell an upload from a number that
    // was made up.
    double submitTime = 0;
    std::int32_t likes = 0;
    // The ids this player has liked, not those who liked them; its length counts against the daily
    // limit.
    std::vector<std::string> likedToday;
    TALVEK_RECORD(FightRankingEntry, Record, "sandbox.FightRankingEntry", fightingNumber, submitTime, likes,
                  likedToday)
};
SANDBOX_RECORD(FightRankingEntry)

namespace {

FightRankingEntry& entryOf(const Player& player) {
    auto& entry = player.memory<FightRankingEntry>();
    // The 0 marks a lord that isn't set up yet. Once the number is above 0, the likes aren't drawn
    // again, so those given by players add up.
    if (player.account().isLord && entry.fightingNumber == 0) {
        entry.fightingNumber = player.fightingNumber();
        entry.likes = player.server().dice.between(0, player.info().level);
    }
    return entry;
}

// The best first.
std::vector<Player> readBoard(GameServer& server) {
    auto board = server.players();
    // Calling entryOf here also sets up the lords, so they have their numbers before the sort.
    std::erase_if(board, [](const Player& player) { return entryOf(player).fightingNumber == 0; });
    // Equal numbers keep the order of server.players().
    std::ranges::stable_sort(board, std::greater(),
                             [](const Player& player) { return entryOf(player).fightingNumber; });
    // The cut needs a size within the board: with 12 entries and a displaySize of 50 it is 12, and
    // nothing is erased.
    const auto size =
        std::min<std::ptrdiff_t>(std::ssize(board), FightRankingManager::instance().displaySize);
    board.erase(board.begin() + size, board.end());
    return board;
}

// Counts from 0, and gives -1 for a player who hasn't uploaded or falls below the cut.
std::int32_t indexOn(const std::vector<Player>& board, const Player& player) {
    const auto found = std::ranges::find(board, player);
    return found == board.end() ? -1 : std::int32_t(found - board.begin());
}

SFtRankingShowListResp onShowList(Player& player, const CFtRankingShowList&) {
    const auto board = readBoard(player.server());
    SFtRankingShowListResp answer;
    answer.myRankIdx = indexOn(board, player);
    answer.myFightingNum = entryOf(player).fightingNumber;
    answer.lastSubmitTime = entryOf(player).submitTime;
    for (const Player& listed : board) {
        const auto row = std::make_shared<SFtRankingUserInfo>();
        row->userId = listed.info().id;
        row->userName = listed.info().nickname;
        // Taken before the push, so the first row gets 0, on the same count as myRankIdx.
        row->index = std::int32_t(answer.rankList.size());
        row->fightingNum = entryOf(listed).fightingNumber;
        row->rank = listed.info().rank;
        row->likeNum = entryOf(listed).likes;
        row->leader = listed.hero(listed.info().heroSlots[Player::leaderSlot]);
        answer.rankList.push_back(row);
    }
    return answer;
}

SFtRankingUploadNumResp onUpload(Player& player, const CFtRankingUploadNum&) {
    auto& entry = entryOf(player);
    const double now = player.server().clock.now();
    SFtRankingUploadNumResp answer;
    // The last instant of the wait still counts: with an interval of 10, an upload exactly 10
    // minutes after the previous one is refused. A refusal leaves the entry as it was.
    if (now - entry.submitTime <= FightRankingManager::instance().manualInterval * ServerClock::minute) {
        answer.code = answer.FAIL_UPLOAD_NOT_READY;
        return answer;
    }
    entry.submitTime = now;
    // The entry has to change before the board is read, or the rank would belong to the old
    // number.
    answer.fightingNum = entry.fightingNumber = player.fightingNumber();
    answer.rankIdx = indexOn(readBoard(player.server()), player);
    return answer;
}

SFtRankingLikeResp onLike(Player& player, const CFtRankingLike& request) {
    const auto& rules = FightRankingManager::instance();
    const auto target = player.server().findPlayer(request.targetUuid);
    auto& liked = entryOf(player).likedToday;
    SFtRankingLikeResp answer;
    // The first reason that holds is reported. With a likeTime of 3, a fourth name fails as 3 >=
    // 3, while a repeated name gets its own code even then.
    answer.code = !target                                         ? answer.FAIL_LIKE_NOBODY
                  : std::ranges::count(liked, request.targetUuid) ? answer.FAIL_LIKE_SOMEBODY_MULTIPLE_TIMES
                  : std::ssize(liked) >= rules.likeTime           ? answer.FAIL_LIKE_TOO_MANY_TIMES
                                                                  : answer.SUCCESS;
    if (answer.code != answer.SUCCESS) return answer;
    liked.push_back(request.targetUuid);
    player.grant(money(rules.likeMoney));
    answer.targetUuid = request.targetUuid;
    answer.likedTimes = ++entryOf(*target).likes;
    return answer;
}

SFtRankingShowDetailResp onDetail(Player& player, const CFtRankingShowUserDetail& request) {
    SFtRankingShowDetailResp answer;
    if (const auto other = player.server().findPlayer(request.targetUserId)) {
        other->describeTeam(answer);
    } else {
        answer.code = SFtRankingResponse::FAIL_DETAIL_NOBODY;
    }
    return answer;
}

// Only real players are paid, so the lords needn't be made while none of those is on the board.
void payRanks(GameServer& server) {
    // Reads the memory directly, because entryOf would set up the very lords this check is there
    // to spare.
    const auto hasUploaded = [](const auto& account) {
        return account->template memory<FightRankingEntry>().submitTime > 0;
    };
    if (std::ranges::none_of(server.accounts.all, hasUploaded)) return;
    std::int32_t rank = 0;
    for (const Player& player : readBoard(server)) {
        // Lords use up ranks without being paid: behind two of them, the best real player gets the
        // reward of rank 3.
        ++rank;
        if (!player.account().isLord)
            mailRankRewards(player, "Fighting Capacity", rank, FightRankingManager::instance().rankRewards);
    }
}

}  // namespace

SANDBOX_FEATURE(FightRanking, handlers) {
    handlers.on(&onShowList);
    handlers.on(&onUpload);
    handlers.on(&onLike);
    handlers.on(&onDetail);
    handlers.at(Handlers::ServerMoment::newDay, &payRanks);
    handlers.at(Daily::game, [](Player& player) { player.memory<FightRankingEntry>().likedToday.clear(); });
}

}  // namespace sandbox
