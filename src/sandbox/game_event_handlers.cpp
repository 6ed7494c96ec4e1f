/*
 * Pays the rewards of running game events by mail when a login, a level-up, a gold purchase, gold
 * spending or the start of a day fulfils their condition. Each trigger picks the running events of
 * its type and ends in `payEvent`, which remembers per player and event the round last paid.
 * Triggers may therefore fire as often as they like within a round without paying twice.
 */
#include "sandbox/calendar.h"
#include "sandbox/game_server.h"
#include "sandbox/mail.h"
#include "talvek/gameevent/game_event_data.h"

// Game events have no messages. What one announces comes by mail, once in each of its rounds.
namespace sandbox {

using namespace talvek;

// By the event's id.
struct GameEventMemory : Record {
    std::map<std::string, std::string> paidRound;  // its `beginTime`
    std::map<std::string, double> firstVisit;
    TALVEK_RECORD(GameEventMemory, Record, "sandbox.GameEventMemory", paidRound, firstVisit)
};
SANDBOX_RECORD(GameEventMemory)

namespace {

// As the design data numbers them. There is no ranking by food here, so such an event pays nothing.
enum class EventType { login, levelUp, foodRank, fightingRank, topUp, spend };

// The events' descriptions name both.
constexpr std::int32_t firstRewardedLevel = 15, rewardedRanks = 10;

std::vector<std::shared_ptr<const GameEventData>> runningEvents(EventType type) {
    std::vector<std::shared_ptr<const GameEventData>> running;
    for (const auto& [id, event] : GameEventManager::instance().mapDesignData) {
        // An event whose end is this very moment still runs; only an end already past shuts it
        // out.
        if (event && EventType(event->type) == type && event->isOpen() &&
            !(event->readEndTimeNumber() < gameEventTime()))
            running.push_back(event);
    }
    return running;
}

// The letter says what for: it may come in the middle of something else.
std::string thanksFor(EventType type) {
    switch (type) {
        case EventType::login:
            return "You have looked in on your camp on a second day, my lord.";
        case EventType::levelUp:
            return "You have risen to a new level, my lord, and the court has seen it.";
        case EventType::fightingRank:
            return "This morning your army was among the ten strongest, my lord.";
        case EventType::topUp:
            return "You have bought gold while the event was on, my lord.";
        case EventType::spend:
            return "You have spent gold while the traders were in town, my lord.";
        default:
            return "You have done your part, my lord.";
    }
}

void payEvent(const Player& player, const GameEventData& event) {
    auto& paidRound = player.memory<GameEventMemory>().paidRound[event.id];
    // The round is marked before the letter goes out. An event that is held again with another
    // `beginTime` no longer matches the mark and pays once more.
    if (std::exchange(paidRound, event.beginTime) == event.beginTime) return;
    sendMail(player, event.name, thanksFor(EventType(event.type)) + " Here is what was promised for it.",
             attachmentsOf(event.clientReward));
}

void payEvents(const Player& player, EventType type) {
    for (const auto& event : runningEvents(type)) payEvent(player, *event);
}

void paySecondVisit(Player& player) {
    const auto& clock = player.server().clock;
    for (const auto& event : runningEvents(EventType::login)) {
        double& first = player.memory<GameEventMemory>().firstVisit[event->id];
        // A new entry starts at 0 and one from an earlier round lies before this begin, so both
        // are replaced by the present visit.
        if (first < event->readBeginTimeNumber()) first = clock.now();
        // A first visit on day 7 pays nothing, nor does another login that day. The next login on
        // day 8 or any later day does.
        if (clock.dayOf(first) < clock.today()) payEvent(player, *event);
    }
}

void payTheStrongest(GameServer& server) {
    if (runningEvents(EventType::fightingRank).empty()) return;
    // A multimap, so that players of equal power all stay in. They keep the order of `players()`
    // and do not share a rank: of 12 equals at the top only the first ten are paid. Lords are
    // among these players and take up ranks too.
    std::multimap<std::int32_t, Player, std::greater<>> byPower;
    for (const Player& player : server.players()) byPower.emplace(player.fightingNumber(), player);
    std::int32_t rank = 0;
    for (const auto& [power, player] : byPower) {
        if (++rank <= rewardedRanks) payEvents(player, EventType::fightingRank);
    }
}

}  // namespace

SANDBOX_FEATURE(GameEvents, handlers) {
    handlers.at(Handlers::Moment::login, &paySecondVisit);
    handlers.at(Handlers::Moment::levelUp, [](Player& player) {
        // Fires on every level from the first rewarded one upwards, and `payEvent` lets only one
        // through in a round.
        if (player.info().level >= firstRewardedLevel) payEvents(player, EventType::levelUp);
    });
    handlers.at(Handlers::ServerMoment::newDay, &payTheStrongest);
    // The amount is ignored here and for spending, so any sum fulfils the condition.
    handlers.at(Handlers::Gold::bought,
                [](Player& player, std::int32_t) { payEvents(player, EventType::topUp); });
    handlers.at(Handlers::Gold::spent,
                [](Player& player, std::int32_t) { payEvents(player, EventType::spend); });
}

}  // namespace sandbox
