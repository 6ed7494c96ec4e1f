#include "tests/support/strict_test.h"

#include <algorithm>
#include <set>

#include "sandbox/game_server.h"
#include "sandbox/player.h"
#include "stage/driver.h"
#include "stage/errors.h"
#include "stage/world.h"
#include "talvek/core/system/unheard_events.h"
#include "talvek/user/user.h"
#include "tests/support/player_check.h"

namespace tests {

namespace {

// How the events begin that the toolkit and two pages raise for whoever may care.
constexpr std::string_view optionalEvents[] = {"event_panel_equip_change_item_refresh",
                                               "event_panel_cards_equip_scroll_small_card_click", "effect_",
                                               "list_item_clicked", "resize"};

std::vector<std::string> differences(sandbox::GameServer& server, const std::vector<std::string>& excused) {
    server.onlinePlayers();  // brings their energy and their day up to date
    for (const auto& session : server.sessions()) {
        const auto& account = session->account;
        if (account && account->user && account->user->id == talvek::User::instance().id)
            return playerDifferences(*account, excused);
    }
    return {};
}

}  // namespace

void StrictTest::watchForComplaints() {
    auto& world = stage::World::current();
    world.get<stage::LogListeners>().add({this, &StrictTest::onLog});
    world.get<talvek::UnheardEvents>().tell = {this, &StrictTest::onUnheard};
    world.get<stage::Errors>().listen(
        {this, "error", [this](const std::string& message, const std::string& trail) {
             complaints_.push_back(message + " (in " + trail + ")");
         }});
}

void StrictTest::onLog(stage::LogLevel level, std::string_view line) {
    if (level >= stage::LogLevel::warning) complaints_.emplace_back(line);
}

void StrictTest::onUnheard(const std::string& event) {
    if (std::ranges::none_of(optionalEvents, [&](auto beginning) { return event.starts_with(beginning); }))
        complaints_.push_back("Nobody hears " + event);
}

void StrictTest::checkComplaints() {
    std::set<std::string> unexpected(complaints_.begin(), complaints_.end());
    for (const auto& text : std::exchange(expected_, {})) {
        const auto contains = [&](const std::string& complaint) { return complaint.find(text) != text.npos; };
        if (std::ranges::none_of(complaints_, contains)) ADD_FAILURE() << "No complaint says: " << text;
        std::erase_if(unexpected, contains);
    }
    complaints_.clear();
    std::string all;
    for (const auto& complaint : unexpected) all += "\n  " + complaint;
    if (!all.empty()) ADD_FAILURE() << "Complaints that the test doesn't expect:" << all;
}

void StrictTest::checkPlayer(sandbox::GameServer& server, stage::Driver& driver) {
    auto excused = std::exchange(gifts_, {});
    excused.insert(excused.end(), mayDiffer_.begin(), mayDiffer_.end());
    if (HasFailure() || std::ranges::count(excused, "") > 0 || server.sessions().empty()) return;
    driver.step(100);  // an answer may be on its way
    std::string all;
    for (const auto& difference : differences(server, excused)) all += "\n  " + difference;
    if (!all.empty()) ADD_FAILURE() << "The client's player is not the server's:" << all;
}

void StrictTest::excuseGifts(sandbox::GameServer& server) {
    for (const auto& difference : differences(server, {}))
        gifts_.push_back(difference.substr(0, difference.find(':')));
}

}  // namespace tests
