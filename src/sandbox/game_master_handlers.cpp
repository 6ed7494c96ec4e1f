/*
 * Runs the text commands of game masters. `onCommand` cuts the request at its first space, finds
 * the function registered for the first word and hands it the rest as one string, which each
 * command takes apart for itself. A command returns false when it could not do its work, and that
 * becomes the failure code of the answer. Several of them change only the server's state, which
 * clients see after a new login; `relogin` asks for that.
 */
#include <charconv>
#include <sstream>

#include "sandbox/game_server.h"
#include "talvek/core/util/look_up.h"
#include "talvek/fragments/fragments_data.h"
#include "talvek/item/item_data.h"
#include "talvek/msg/gm.h"
#include "talvek/msg/login.h"
#include "talvek/msg/system.h"
#include "talvek/user/user_data.h"

namespace sandbox {

using namespace talvek;

namespace {

// "set money 5000" writes any member of the player's state. The client sees it after its next login.
bool set(Player& player, const std::string& words) {
    // Both words end at the next blank, so only the first word of a longer value is written.
    std::istringstream stream(words);
    std::string member, value;
    stream >> member >> value;
    // Without rules for him the player could never log in again.
    if (member == "dataId" && !UserManager::instance().getUserData(value)) return false;
    double number = 0;
    const auto end = value.data() + value.size();
    // The whole word must be a number: "12" goes in as a number, while "12a" stops at the letter
    // and goes in as text. An empty value also ends where it begins, hence the second test.
    const bool isNumber = std::from_chars(value.data(), end, number).ptr == end && !value.empty();
    const Value before = player.info().get(member);
    if (player.info().set(member, isNumber ? Value(number) : Value(value))) return true;
    // After a refused write the old value is put back, so that a failed command leaves the member
    // as it was.
    player.info().set(member, before);
    return false;
}

// Finds a thing by the names that the design data's short forms use. The type is 0 for a name that nothing
// has.
RewardData thingNamed(const std::string& name, int32_t amount) {
    const std::map<std::string, RewardData (*)(std::int64_t)> currencyByName{{"money", money},
                                                                             {"cash", cash},
                                                                             {"energy", energy},
                                                                             {"loyalty", loyalty},
                                                                             {"pvp points", pvpPoints}};
    // Currencies are tried first, so their names win over anything in the design data.
    if (const auto* currency = findIn(currencyByName, name)) return (*currency)(amount);

    constexpr std::string_view fragmentsOf = "fragments of ";
    if (name.starts_with(fragmentsOf)) {
        const std::string id = name.substr(fragmentsOf.size());
        const auto fragments = FragmentsManager::instance().readFragmentsData(id);
        // An unknown fragment gets type 0, and `give` refuses it.
        return thing(fragments ? fragments->type : 0, id, amount);
    }
    // The card made here is thrown away; all that counts is whether the design data can make one
    // of this name. `give` grants the real ones.
    if (newHeroCard("", name)) return thing(Constant::CARD_TYPE_HERO, name, amount);
    if (newEquipCard("", name)) return thing(Constant::CARD_TYPE_EQUIP, name, amount);
    if (newBookCard("", name)) return thing(Constant::CARD_TYPE_ARTOFWAR_BOOK, name, amount);
    const auto& items = ItemManager::instance();
    // The first table that knows the name wins, and its entry supplies the type.
    for (const auto& item : std::initializer_list<std::shared_ptr<const ItemData>>{
             items.readUsableItems(name), items.readEquipScrollMaterial(name),
             items.readSkillLvUpMaterial(name), items.readMapDesign(name)}) {
        if (item) return thing(item->type, name, amount);
    }
    return thing(0, name);
}

// "give 5 tea", "give 2 wei01_04", "give 900 experience". The client sees it after its next login.
bool give(Player& player, const std::string& words) {
    constexpr int32_t mostCards = 500;
    std::istringstream stream(words);
    int32_t amount = 0;
    std::string name;
    // The name is the whole rest of the line, because some contain blanks: "5 fragments of X"
    // gives 5 and "fragments of X". A missing amount, zero or a negative one fails here.
    if (!std::getline(stream >> amount >> std::ws, name) || amount <= 0) return false;
    // Experience is no thing that can be granted, so it goes past `thingNamed` and the limit on
    // cards.
    if (name == "experience") {
        player.gainExperience(amount);
        return true;
    }
    const RewardData gift = thingNamed(name, amount);
    // The limit holds only for what comes as cards, so "money 5000" passes.
    if (gift.type == 0 || (Constant::comesAsCards(gift.type) && amount > mostCards)) return false;
    player.grant(gift);
    return true;
}

// "time 1 day", "time 90 minutes" moves the server's clock on. Clients learn the time at their next login.
bool moveTime(Player& player, const std::string& words) {
    const std::map<std::string, double> units{{"second", ServerClock::second},
                                              {"minute", ServerClock::minute},
                                              {"hour", ServerClock::hour},
                                              {"day", ServerClock::day}};
    std::istringstream stream(words);
    double amount = 0;
    std::string unit;
    stream >> amount >> unit;
    // Lets "day" and "days" both find the unit: "90 minutes" becomes 90 times
    // `ServerClock::minute`.
    if (unit.ends_with('s')) unit.pop_back();
    const double time = amount * lookUp(units, unit);
    // The clock only moves forward, by 366 days at most in one command. An amount that is no
    // number reads as 0 and is refused.
    if (time <= 0 || time > 366 * ServerClock::day) return false;
    player.server().clock.advance(time);
    return true;
}

// Takes words only because all commands share one signature.
bool relogin(Player& player, const std::string&) {
    player.server().askForNewLogins();
    return true;
}

// "kick Nickname"
bool kick(Player& player, const std::string& nickname) {
    // The nickname is the whole rest of the command and may contain blanks. An unknown name and an
    // account without a session both count as failure.
    const auto account = player.server().accounts.findByNickname(nickname);
    const auto other = account ? player.server().findSession(*account) : nullptr;
    if (other) player.server().kick(*other, 0);
    return other != nullptr;
}

// "notice The server rests tonight" shows a text to everybody.
bool notice(Player& player, const std::string& text) {
    for (const auto& other : player.server().sessions()) {
        SSystemCommonConfirm message;
        message.title = "Notice";
        message.description = text;
        other->send(message);
    }
    return true;
}

SGmCommandResult onCommand(Player& player, const CGmCommand& request) {
    SGmCommandResult answer;
    // Without a space `find` returns npos, and `substr(0, npos)` is then the whole command; it
    // runs with an empty string.
    const auto space = request.command.find(' ');
    const auto command = player.server().handlers().findCommand(request.command.substr(0, space));
    // The right to give commands is tested before the lookup's result is used, so other players
    // get the same answer for known and unknown words.
    if (!player.account().isGameMaster) {
        answer.result = SGmCommandResult::AUTHORITY_FAIL;
    } else if (!command) {
        answer.result = SGmCommandResult::INVALID_COMMAND;
    } else if (!command(player, space == std::string::npos ? "" : request.command.substr(space + 1))) {
        answer.result = SGmCommandResult::PROCESS_FAIL;
    }
    // No branch sets a result for success, so the message then goes out with the value it was made
    // with.
    return answer;
}

}  // namespace

SANDBOX_FEATURE(GameMaster, handlers) {
    handlers.on(&onCommand);
    handlers.onCommand("set", set);
    handlers.onCommand("give", give);
    handlers.onCommand("time", moveTime);
    handlers.onCommand("relogin", relogin);
    handlers.onCommand("kick", kick);
    handlers.onCommand("notice", notice);
}

}  // namespace sandbox
