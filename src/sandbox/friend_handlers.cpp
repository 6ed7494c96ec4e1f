/*
 * Keeps friendships, applications, daily energy gifts and fights between friends. What concerns
 * one player lies in his `FriendDealings`, and the handlers reach it through `dealingsOf`, which
 * first turns the record over to a new day when one has begun. A request usually changes the
 * records of both sides, after which a whole friend list is built anew for those who need to see
 * it. Logins, level-ups and the server's tick push lists too, so that friends see arrivals and
 * departures and everybody online gets the new day's gifts.
 */
#include "sandbox/fight.h"
#include "sandbox/game_server.h"
#include "sandbox/reinforcements.h"
#include "talvek/core/util/look_up.h"
#include "talvek/friend/friends_data.h"
#include "talvek/msg/friend.h"
#include "talvek/user/user_data.h"

// Friends. The server's own lords are always online, accept every application, and send a gift each day.
namespace sandbox {

using namespace talvek;

// What has passed between a player and others, who are named by their gamer tags. Who is a friend stands in
// `Friendships`.
struct FriendDealings : Record {
    // `giftsSent` and `foughtToday` are emptied when a new day begins. `applicants` and
    // `giftsWaiting` outlast the day, until they are answered, collected or dropped with the
    // friendship.
    std::vector<std::string> applicants, giftsWaiting, giftsSent, foughtToday;
    // Keyed by the other's gamer tag, so each holds only the latest fight with him. `theirFights`
    // are those that the other began.
    SFriendListResponse::Fights ownFights, theirFights;
    // `day` is the one that the daily lists belong to. `dayTold` falls behind it at midnight and
    // catches up when a list is built.
    std::int32_t day = 0, dayTold = 0;  // the player has got a list on that one
    double lastLoginTime = 0;
    bool hasMetLords = false;
    // Kept apart from `giftsWaiting`, since a gift leaves that list when it is collected and would
    // otherwise be left again on the same day.
    std::vector<std::string> lordsGifts;  // whose have come today
    TALVEK_RECORD(FriendDealings, Record, "sandbox.FriendDealings", applicants, giftsWaiting, giftsSent,
                  foughtToday, ownFights, theirFights, day, dayTold, lastLoginTime, hasMetLords, lordsGifts)
};
SANDBOX_RECORD(FriendDealings)

// The players whose friends were last told that they are online.
struct FriendsOnline : Record {
    // Belongs to the server and not to a player. `announceArrival` adds to it and
    // `announceDepartures` takes away, so the difference from who is connected now shows who has
    // left.
    std::vector<std::string> playerIds;
    TALVEK_RECORD(FriendsOnline, Record, "sandbox.FriendsOnline", playerIds)
};
SANDBOX_RECORD(FriendsOnline)

namespace {

constexpr std::int32_t levelThatLordsNotice = 10, applyingLords = 3;

const FriendsInteractData& friendRules() {
    // The interact data has to be loaded before this is called, as the callers read straight
    // through the reference.
    return *FriendsManager::instance().readInteractData();
}

bool holdsName(const std::vector<std::string>& names, const std::string& name) {
    return std::ranges::count(names, name) > 0;
}

// A lord counts as around without a session, so that he can be given gifts and fought at any hour.
bool isAround(const Player& player) {
    return player.isOnline() || player.account().isLord;
}

// These are player ids, while `FriendDealings` holds gamer tags; comparing one with the other
// finds nothing. The reference leads into the memory itself, so callers edit the friendship
// through it.
std::vector<std::string>& friendIds(const Player& player) {
    return player.memory<Friendships>().playerIds;
}

bool hasRoomForFriend(const Player& player) {
    return std::ssize(friendIds(player)) < player.rules().readFriendCount(player.info().level);
}

// Empty both for an unknown tag and for a player who is no friend, so callers cannot tell the two
// apart.
std::optional<Player> findFriend(const Player& player, const std::string& gamerTag) {
    const auto other = player.server().findPlayerByGamerTag(gamerTag);
    return other && holdsName(friendIds(player), other->info().id) ? other : std::nullopt;
}

// Does nothing for ordinary players, so callers need not ask first. A lord is noted for today even
// if his earlier gift is still waiting, and that one is not doubled: gifts of lords left alone for
// three days still count once per lord.
void leaveLordsGift(FriendDealings& dealings, const Player& giver) {
    const std::string& gamerTag = giver.info().gamerTag;
    if (!giver.account().isLord || holdsName(dealings.lordsGifts, gamerTag)) return;
    dealings.lordsGifts.push_back(gamerTag);
    if (!holdsName(dealings.giftsWaiting, gamerTag)) dealings.giftsWaiting.push_back(gamerTag);
}

// Among friends the day begins at midnight, as the client expects.
std::int32_t friendsDay(const GameServer& server) {
    return server.clock.dayOf(server.clock.todayAt(12));
}

// The first call on a new day empties the daily lists and leaves the gifts of the lords among the
// friends; later calls that day only return the record. Reading the memory directly skips this and
// may show yesterday's lists.
FriendDealings& dealingsOf(const Player& player) {
    auto& dealings = player.memory<FriendDealings>();
    auto& server = player.server();
    const std::int32_t today = friendsDay(server);
    if (std::exchange(dealings.day, today) == today) return dealings;
    dealings.giftsSent.clear();
    dealings.foughtToday.clear();
    dealings.lordsGifts.clear();
    for (const std::string& id : friendIds(player)) {
        if (const auto other = server.findPlayer(id)) leaveLordsGift(dealings, *other);
    }
    return dealings;
}

std::shared_ptr<SFriendInfo> describeFriend(const Player& player) {
    const SUserInfo& info = player.info();
    const auto shown = std::make_shared<SFriendInfo>();
    shown->gamerTag = info.gamerTag;
    shown->name = info.nickname;
    shown->sign = info.sign;
    shown->level = info.level;
    shown->rank = info.rank;
    shown->isExist = isAround(player);
    // Of somebody who is away only the plain facts are told, without login time or team.
    if (!shown->isExist) return shown;
    // A lord never logs in, so his time is made up from his level: one of level 30 seems to have
    // come 30 minutes ago.
    shown->lastLoginTime = player.account().isLord
                               ? player.server().clock.now() - info.level * ServerClock::minute
                               : player.memory<FriendDealings>().lastLoginTime;
    SUserDetailBase team;
    player.describeTeam(team);
    shown->heroLeader = lookUp(team.heroInfos, Player::leaderSlot);
    shown->artOfWarBooks = lookUp(team.aowInfos, Player::leaderSlot);
    shown->equips = lookUp(team.equipInfos, Player::leaderSlot);
    return shown;
}

// Building the list counts as telling the player, since it sets `dayTold`. Build it only to send
// it to him, or `bringMidnightGifts` will pass him over.
SFriendListResponse friendListOf(const Player& player) {
    auto& dealings = dealingsOf(player);
    dealings.dayTold = dealings.day;
    SFriendListResponse list;
    list.friendAmountMax = player.rules().readFriendCount(player.info().level);
    for (const std::string& id : friendIds(player)) {
        // An id that no longer leads to a player is left out of the list, yet it still takes up a
        // place in `hasRoomForFriend`.
        if (const auto other = player.server().findPlayer(id)) list.friends.push_back(describeFriend(*other));
    }
    for (const std::string& gamerTag : dealings.applicants) {
        if (const auto other = player.server().findPlayerByGamerTag(gamerTag))
            list.applys.push_back(describeFriend(*other));
    }
    list.energyReceive = dealings.giftsWaiting;
    list.energySendOut = dealings.giftsSent;
    list.userVsFriends = dealings.ownFights;
    list.friendsVsUser = dealings.theirFights;
    list.userVsFriendsGamertagList = dealings.foughtToday;
    return list;
}

void pushFriendList(const Player& player) {
    if (player.isOnline()) player.push(friendListOf(player));
}

SFriendCode friendCode(SFriendCode::Code code) {
    SFriendCode answer;
    answer.code = code;
    return answer;
}

// The order of the checks decides which code the client sees when several apply, and the first one
// guards the dereferences after it. Callers use the result as a condition, so STATUS_NORMAL has to
// be zero.
SFriendCode::Code obstacleToFriendship(const Player& player, const std::optional<Player>& other) {
    if (!other) return SFriendCode::STATUS_USER_NOT_EXIST;
    if (*other == player) return SFriendCode::STATUS_ADD_FRIEND_IS_SELF;
    if (holdsName(friendIds(player), other->info().id)) return SFriendCode::STATUS_ADD_FRIEND_IS_ALREADY;
    if (!hasRoomForFriend(player)) return SFriendCode::STATUS_SELF_FULL;
    if (!hasRoomForFriend(*other)) return SFriendCode::STATUS_DEST_FULL;
    return SFriendCode::STATUS_NORMAL;
}

// Writes the friendship down on both sides. Nothing here looks for duplicates or room, so
// `obstacleToFriendship` must have been asked first.
void befriend(const Player& first, const Player& second) {
    for (const auto& [player, other] : {std::pair(first, second), std::pair(second, first)}) {
        friendIds(player).push_back(other.info().id);
        // Done for both sides, so that no application is left over when each had applied to the
        // other.
        std::erase(dealingsOf(player).applicants, other.info().gamerTag);
        // A lord befriended in the middle of the day brings his gift at once. If `dealingsOf` has
        // just begun a new day and left it already, this call changes nothing.
        leaveLordsGift(dealingsOf(player), other);
        renewOffers(player, other);
    }
}

// A lord accepts on the spot, while anybody else gets the application in his list. Applying again
// to the same player gives the same answer, but adds no second entry and pushes no list.
SFriendCode onApplyForFriendship(Player& player, const CFriendAddRequest& request) {
    const auto other = player.server().findPlayerByGamerTag(request.gamerTag);
    if (const auto obstacle = obstacleToFriendship(player, other)) return friendCode(obstacle);
    if (other->account().isLord) {
        befriend(player, *other);
        // The returned code says only that the application was sent; the new friend shows in this
        // list.
        pushFriendList(player);
    } else if (auto& applicants = dealingsOf(*other).applicants;
               !holdsName(applicants, player.info().gamerTag)) {
        applicants.push_back(player.info().gamerTag);
        pushFriendList(*other);
    }
    return friendCode(SFriendCode::APPLY_IS_SEND);
}

void onAcceptApplicant(Player& player, const CFriendAgreeApplyRequest& request) {
    if (!holdsName(dealingsOf(player).applicants, request.gamerTag))
        return player.send(friendCode(SFriendCode::STATUS_APPLY_NOT_EXIST));
    const auto other = player.server().findPlayerByGamerTag(request.gamerTag);
    // Asked again, because either side may have filled its list since the application. If so, the
    // application stays and can be accepted later.
    if (const auto obstacle = obstacleToFriendship(player, other)) return player.send(friendCode(obstacle));
    befriend(player, *other);
    player.send(friendListOf(player));
    pushFriendList(*other);
}

void onRefuseApplicant(Player& player, const CFriendRefuseApplyRequest& request) {
    if (std::erase(dealingsOf(player).applicants, request.gamerTag) == 0)
        return player.send(friendCode(SFriendCode::STATUS_APPLY_NOT_EXIST));
    player.send(friendListOf(player));
}

void onRemoveFriend(Player& player, const CFriendRemoveRequest& request) {
    // For somebody who is no friend nothing changes, and the player simply gets his present list.
    if (const auto other = findFriend(player, request.gamerTag)) {
        std::erase(friendIds(player), other->info().id);
        std::erase(friendIds(*other), player.info().id);
        // Uncollected gifts between the two go as well, in both directions. `lordsGifts` is left
        // alone, so dropping a lord and befriending him again on the same day brings no second
        // gift.
        std::erase(dealingsOf(player).giftsWaiting, other->info().gamerTag);
        std::erase(dealingsOf(*other).giftsWaiting, player.info().gamerTag);
        renewOffers(player, *other);
        renewOffers(*other, player);
        pushFriendList(*other);
    }
    player.send(friendListOf(player));
}

SFriendCode onChangeSignature(Player& player, const CFriendSignChange& request) {
    player.info().sign = request.sign;
    return friendCode(SFriendCode::SIGN_CHANGE_SUCCESS);
}

// Works for any known player, friend or not.
void onLookUpPlayer(Player& player, const CFriendInfoLoadRequest& request) {
    const auto other = player.server().findPlayerByGamerTag(request.gamerTag);
    if (!other) return player.send(friendCode(SFriendCode::STATUS_USER_NOT_EXIST));
    SFriendInfoLoadResponse answer;
    answer.friend_ = describeFriend(*other);
    player.send(answer);
}

SFriendsSendOutEnergyResponse onSendEnergy(Player& player, const CFriendsSendOutEnergy& request) {
    const auto other = findFriend(player, request.gamerTag);
    auto& sent = dealingsOf(player).giftsSent;
    const bool mayGive =
        !holdsName(sent, request.gamerTag) && std::ssize(sent) < friendRules().maxEnergyTimes;
    SFriendsSendOutEnergyResponse answer;
    answer.gamerTag = request.gamerTag;
    // `other` must be tested first, as the next condition dereferences it.
    answer.result = !other              ? answer.TARGET_IS_NOT_FRIENDS
                    : !isAround(*other) ? answer.TARGET_USER_OFF_LINE
                    : !mayGive          ? answer.MAX_TIMES_LIMIT
                                        : answer.SUCCESS;
    if (answer.result != answer.SUCCESS) return answer;
    sent.push_back(request.gamerTag);
    // The giver is paid in money for his gift, and the answer carries the amount that the grant
    // reports.
    answer.money = player.grant(money(friendRules().money)).amount;
    // A lord keeps no gifts: the giver has his money and the try is counted, but nothing is
    // stored.
    if (other->account().isLord) return answer;
    SFriendsReceiveEnergy gift;
    gift.gamerTag = player.info().gamerTag;
    // The friend gets no energy until he collects it. If he lets two days pass, the same giver
    // stands here twice, and each collection takes one entry.
    dealingsOf(*other).giftsWaiting.push_back(gift.gamerTag);
    other->push(gift);
    return answer;
}

SFriendsGetEnergyResponse onCollectEnergy(Player& player, const CFriendsGetEnergy& request) {
    auto& waiting = dealingsOf(player).giftsWaiting;
    SFriendsGetEnergyResponse answer;
    answer.gamerTag = request.gamerTag;
    const auto gift = std::ranges::find(waiting, request.gamerTag);
    if (gift == waiting.end()) {
        answer.result = answer.NO_THIS_FRIENDS;
        return answer;
    }
    waiting.erase(gift);
    player.grant(energy(friendRules().bonusPoint));
    // The player's whole energy after the grant, not the amount gained.
    answer.energy = player.info().energy;
    return answer;
}

// Returns 0 when the fight may begin. The error codes have to be negative, since `onFightFriend`
// tells a refusal by a value below zero.
std::int32_t obstacleToFight(const Player& player, const std::optional<Player>& other) {
    using Answer = SFriendsPkResponse;
    const auto& fought = dealingsOf(player).foughtToday;
    // `findFriend` gives nothing for a stranger, so he is reported as offline too.
    if (!other || !isAround(*other)) return Answer::PK_ERROR_USER_OFFLINE;
    if (player.info().level < friendRules().pkUserLevelLimit) return Answer::PK_ERROR_USER_LEVEL_LIMIT;
    if (other->info().level < friendRules().pkUserLevelLimit) return Answer::PK_ERROR_FRIEND_LEVEL_LIMIT;
    if (holdsName(fought, other->info().gamerTag)) return Answer::PK_ERROR_REPET_REQUEST;
    return std::ssize(fought) < friendRules().pkMaxTimes ? 0 : Answer::PK_ERROR_MAX_TIMES;
}

SFriendsPkResponse onFightFriend(Player& player, const CFriendsPkRequest& request) {
    auto& server = player.server();
    const auto other = findFriend(player, request.gamerTag);
    SFriendsPkResponse answer;
    // `outcome` and `answer.pkInfo` are one object, so what is filled in further down reaches the
    // answer as well.
    const auto outcome = answer.pkInfo = std::make_shared<SFriendsPKInfo>();
    outcome->gamerTag = request.gamerTag;
    outcome->pkErrorType = obstacleToFight(player, other);
    if (outcome->pkErrorType < 0) return answer;

    const auto seed = std::uint64_t(server.dice.between(0, 1'000'000'000));
    const auto result = fight(Team::ofPlayer(player.info()), Team::ofPlayer(other->info()), seed);
    result.fill(answer);
    outcome->bWin = result.won;
    outcome->pkTime = server.clock.now();
    const auto& rules = friendRules();
    // The challenger gets points for a defeat too, by another rule. The friend gets none.
    answer.pkGetPvpPoint =
        player.grant(pvpPoints(result.won ? rules.pkWinPvpPoint : rules.pkLosePvpPoint)).amount;
    dealingsOf(player).foughtToday.push_back(request.gamerTag);
    dealingsOf(player).ownFights[request.gamerTag] = outcome;

    SFriendsPKNotify news;
    // A copy, because the friend's record has to name the challenger, and a change to the shared
    // object would alter the answer and `ownFights`. `bWin` is not turned round: it still says
    // whether the challenger won.
    news.pkInfo = std::make_shared<SFriendsPKInfo>(*outcome);
    news.pkInfo->gamerTag = player.info().gamerTag;
    dealingsOf(*other).theirFights[player.info().gamerTag] = news.pkInfo;
    other->push(news);
    return answer;
}

// Once, so that a player who is alone has applications to answer: the lords nearest to his level.
void letLordsApply(Player& player) {
    auto& dealings = dealingsOf(player);
    // The level is tested first, so a login below it does not use up the only chance.
    // `std::exchange` sets the mark and returns whether it was set before.
    if (player.info().level < levelThatLordsNotice || std::exchange(dealings.hasMetLords, true)) return;
    auto lords = player.server().players();
    std::erase_if(lords, [&](const Player& other) {
        return !other.account().isLord || holdsName(friendIds(player), other.info().id);
    });
    // For a player of level 12 and lords of 10, 15, 13 and 30 the distances are 2, 3, 1 and 18, so
    // those of 13, 10 and 15 apply. Lords at equal distance keep their order from `players()`.
    std::ranges::stable_sort(
        lords, {}, [&](const Player& lord) { return std::abs(lord.info().level - player.info().level); });
    for (std::size_t index = 0; index < lords.size() && index < applyingLords; ++index)
        dealings.applicants.push_back(lords[index].info().gamerTag);
}

// His friends, and those whom he has applied to, see that he has come or gone.
void announceToFriends(const Player& player) {
    // Looks from the other side: it goes through those online and asks whether their own lists
    // name this player.
    for (const Player& other : player.server().onlinePlayers()) {
        if (holdsName(friendIds(other), player.info().id) ||
            holdsName(dealingsOf(other).applicants, player.info().gamerTag)) {
            pushFriendList(other);
        }
    }
}

// The order matters. The login time is set before friends get their lists, and the lords apply
// before the player's own list is built, so that it shows them.
void announceArrival(Player& player) {
    dealingsOf(player).lastLoginTime = player.server().clock.now();
    letLordsApply(player);
    player.push(friendListOf(player));
    auto& online = player.server().memory<FriendsOnline>().playerIds;
    // A player may return before a tick has noticed that he was gone, and must not be entered
    // twice.
    if (!holdsName(online, player.info().id)) online.push_back(player.info().id);
    announceToFriends(player);
}

// However they have left: by a closed line, a kick, or a login as somebody else.
void announceDepartures(GameServer& server) {
    // The predicate tells the friends while the list is being erased from, so nothing called here
    // may change `playerIds`. Ids that lead to no player are dropped in silence.
    std::erase_if(server.memory<FriendsOnline>().playerIds, [&](const std::string& id) {
        const auto player = server.findPlayer(id);
        if (player && player->isOnline()) return false;
        if (player) announceToFriends(*player);
        return true;
    });
}

void bringMidnightGifts(GameServer& server) {
    for (const Player& player : server.onlinePlayers()) {
        // `friendListOf` sets `dayTold`, so the next tick does not push again. A list sent for
        // another reason since midnight counts as well.
        if (player.memory<FriendDealings>().dayTold != friendsDay(server)) pushFriendList(player);
    }
}

}  // namespace

SANDBOX_FEATURE(Friends, handlers) {
    handlers.on(&onApplyForFriendship);
    handlers.on(&onAcceptApplicant);
    handlers.on(&onRefuseApplicant);
    handlers.on(&onRemoveFriend);
    handlers.on(&onChangeSignature);
    handlers.on(&onLookUpPlayer);
    handlers.on(&onSendEnergy);
    handlers.on(&onCollectEnergy);
    handlers.on(&onFightFriend);
    handlers.at(Handlers::Moment::login, &announceArrival);
    handlers.at(Handlers::ServerMoment::tick, &announceDepartures);
    handlers.at(Handlers::ServerMoment::tick, &bringMidnightGifts);
    handlers.at(Handlers::Moment::levelUp, [](Player& player) {
        // Whoever is past this level without having met the lords is caught at his next login by
        // `announceArrival`.
        if (player.info().level == levelThatLordsNotice) letLordsApply(player);
        pushFriendList(player);  // a higher level has room for more
    });
}

}  // namespace sandbox
