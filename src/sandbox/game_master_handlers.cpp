#include <charconv>
#include <sstream>

#include "sandbox/game_server.h"
#include "talvek/msg/gm.h"
#include "talvek/msg/login.h"
#include "talvek/msg/system.h"

namespace sandbox {

using namespace talvek;

namespace {

// "set money 5000" writes any member of the player's state. The client sees it after its next login.
bool set(Player& player, const std::string& words) {
    std::istringstream stream(words);
    std::string member, value;
    stream >> member >> value;
    double number = 0;
    const auto end = value.data() + value.size();
    const bool isNumber = std::from_chars(value.data(), end, number).ptr == end && !value.empty();
    return player.info().set(member, isNumber ? Value(number) : Value(value));
}

bool relogin(Player& player, const std::string&) {
    player.server().askForNewLogins();
    return true;
}

// "kick Nickname"
bool kick(Player& player, const std::string& nickname) {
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
    const auto space = request.command.find(' ');
    const auto command = player.server().handlers().findCommand(request.command.substr(0, space));
    if (!player.account().isGameMaster) {
        answer.result = SGmCommandResult::AUTHORITY_FAIL;
    } else if (!command) {
        answer.result = SGmCommandResult::INVALID_COMMAND;
    } else if (!command(player, space == std::string::npos ? "" : request.command.substr(space + 1))) {
        answer.result = SGmCommandResult::PROCESS_FAIL;
    }
    return answer;
}

}  // namespace

SANDBOX_FEATURE(GameMaster, handlers) {
    handlers.on(&onCommand);
    handlers.onCommand("set", set);
    handlers.onCommand("relogin", relogin);
    handlers.onCommand("kick", kick);
    handlers.onCommand("notice", notice);
}

}  // namespace sandbox
