#include "sandbox/player_templates.h"

#include <nlohmann/json.hpp>

#include "stage/digest.h"
#include "stage/files.h"
#include "stage/log.h"
#include "stage/random.h"
#include "talvek/core/data/record_json.h"
#include "talvek/msg/login.h"

namespace sandbox {

using namespace talvek;

namespace {

// As it is written by hand, with a password that anybody may read.
struct SamplePlayer : Account {
    std::string password;
    TALVEK_RECORD(SamplePlayer, Account, "", password)
};

struct SamplePlayers : Record {
    std::vector<std::shared_ptr<SamplePlayer>> players;
    TALVEK_RECORD(SamplePlayers, Record, "", players)
};

TALVEK_DESCRIBE(SamplePlayer)
TALVEK_DESCRIBE(SamplePlayers)

// What the file says, or else the class's defaults.
template <class R>
std::shared_ptr<R> readFile(const char* path) {
    const auto text = stage::Files().readText(path, stage::Files::Folder::installation);
    try {
        if (text) return recordFromJson<R>(nlohmann::ordered_json::parse(*text));
        stage::log(stage::LogLevel::error, "Sandbox: there is no " + std::string(path));
    } catch (const std::exception& error) {
        stage::log(stage::LogLevel::error, "Sandbox: " + std::string(path) + ": " + error.what());
    }
    return std::make_shared<R>();
}

// Six letters and digits that a friend can type.
std::string newGamerTag() {
    static constexpr std::string_view signs = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    std::string tag;
    for (const auto byte : stage::Random::secureBytes(6)) tag += signs[byte % signs.size()];
    return tag;
}

}  // namespace

std::string newId() {
    return stage::hexadecimal(stage::Random::secureBytes(12));
}

std::shared_ptr<SUserInfo> newPlayer(const std::string& nickname, std::int32_t alliance) {
    auto player = readFile<SUserInfo>("sandbox/new_player.json");
    player->id = newId();
    player->nickname = nickname;
    player->gamerTag = newGamerTag();
    player->alliance = alliance;
    return player;
}

std::vector<std::shared_ptr<Account>> samplePlayers() {
    const auto samples = readFile<SamplePlayers>("sandbox/sample_players.json");
    std::vector<std::shared_ptr<Account>> accounts;
    for (const auto& sample : samples->players) {
        if (!sample) continue;
        CMsgLogin login;
        login.account = sample->name;
        login.passwd = sample->password;
        login.encrypt();
        auto account = std::make_shared<Account>(*sample);
        account->setPassword(login.passwd);
        accounts.push_back(account);
    }
    return accounts;
}

}  // namespace sandbox
