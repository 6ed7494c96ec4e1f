/*
 * Builds player records from JSON files written in a short form: the sample players, and the
 * template that newPlayer() turns into a fresh one. Files are read and merged as JSON first; then
 * playerFromShortForm() expands the lines for cards, heroes and chapters and converts the result
 * into SUserInfo. Sample players go through the same template, with their own members laid over
 * it.
 */
#include "sandbox/player_templates.h"

#include <sstream>

#include <nlohmann/json.hpp>

#include "stage/digest.h"
#include "stage/files.h"
#include "stage/random.h"
#include "talvek/core/data/record_json.h"
#include "talvek/msg/login.h"

namespace sandbox {

using namespace talvek;

namespace {

using Json = nlohmann::ordered_json;

// "h1 wei01_04 lvCurr=42", or an object that has such a line under "card" beside other members.
Json cardFromLine(const Json& written, const Json& defaults = Json::object()) {
    if (written.is_null()) return written;
    // Later sources win: the defaults, then the object's members, then the words of the line. With
    // a default lvCurr of 1, "lvCurr=42" gives 42.
    Json card = defaults;
    if (written.is_object()) card.update(written);
    card.erase("card");
    std::istringstream words((written.is_object() ? written.at("card") : written).get<std::string>());
    std::string id, designId;
    words >> id >> designId;
    card.update({{"id", id}, {"dataId", designId}});
    for (std::string word; words >> word;) {
        const auto sign = word.find('=');
        const std::string value = word.substr(sign + 1);
        // What parses as JSON keeps its type, so "42" becomes a number and "true" a boolean; other
        // text stays a string.
        card[word.substr(0, sign)] = Json::accept(value) ? Json::parse(value) : Json(value);
    }
    return card;
}

// A guard is written like a hero, so the same function expands it with the same starting levels. A
// null stays null, here and among the guards.
Json heroFromLine(const Json& written) {
    Json hero = cardFromLine(written, {{"lvCurr", 1}, {"combatSkillLv", 1}, {"specialSkillLv", 1}});
    if (hero.contains("guards")) {
        for (Json& guard : hero["guards"]) guard = heroFromLine(guard);
    }
    if (hero.contains("guardEquips")) {
        for (Json& equip : hero["guardEquips"]) equip = cardFromLine(equip);
    }
    return hero;
}

// "CP004 4 3 0": the grades of the chapter's stages, as far as they are open. A stage with an id of its own
// is written "NoIn002=5".
Json chapterFromLine(const Json& written) {
    if (!written.is_string()) return written;
    std::istringstream words(written.get<std::string>());
    std::string id;
    words >> id;
    Json stages = Json::array();
    for (std::string word; words >> word;) {
        // Stages with an id of their own take a number too: in "CP004 4 NoIn002=5 3" the last one
        // is CP004_03.
        const size_t number = stages.size() + 1;
        const size_t equals = word.find('=');
        const std::string stageId = equals != word.npos
                                        ? word.substr(0, equals)
                                        : id + (number < 10 ? "_0" : "_") + std::to_string(number);
        // Without "=" the search gives npos, and npos + 1 wraps to 0, so the whole word is read as
        // the grade.
        const int grade = std::stoi(word.substr(equals + 1));
        stages.push_back({{"groupDataId", id}, {"dataId", stageId}, {"rank", grade}});
    }
    return {{"dataId", id}, {"instanceList", stages}};
}

// The last step of each guide.
Json finishedTutorial() {
    return {{"step_n01", 5}, {"step_n02", 8}, {"step_n03", 4}, {"step_n04", 5}, {"step_n05", 4},
            {"step_n06", 4}, {"step_n07", 4}, {"step_n08", 4}, {"step_n09", 5}, {"step_n10", 4},
            {"step_n11", 4}, {"step_n12", 5}, {"step_n13", 3}, {"step_n14", 1}, {"step_s01", 1},
            {"step_s02", 1}, {"step_s03", 7}, {"step_s04", 1}, {"step_s05", 1}, {"step_s06", 1}};
}

std::shared_ptr<SUserInfo> playerFromShortForm(Json player) {
    for (Json& hero : player.at("allheros")) hero = heroFromLine(hero);
    // These lists turn into objects keyed by card id. A missing list becomes an empty object, and
    // of two cards with one id the later stays.
    for (const char* list : {"equips", "userArtOfWarBooks"}) {
        Json byId = Json::object();
        for (const Json& written : player.value(list, Json::array())) {
            const Json card = cardFromLine(written);
            byId[card.at("id").get<std::string>()] = card;
        }
        player[list] = byId;
    }
    for (const char* list : {"allChapterList", "heroChapterList", "activityChapterList"}) {
        if (!player.contains(list)) continue;
        for (Json& chapter : player[list]) chapter = chapterFromLine(chapter);
    }
    if (player.value("guideStep", Json()) == "done") player["guideStep"] = finishedTutorial();
    return recordFromJson<SUserInfo>(player);
}

Json readPlayerFile(const std::string& path) {
    const auto text = stage::Files().readText(path, stage::Files::Folder::installation);
    if (!text) throw std::runtime_error("there is no " + path);
    return Json::parse(*text);
}

// He begins with heroes of his own kingdom; one of no playable kingdom with those of the first.
Json readNewPlayer(std::int32_t alliance) {
    Json player = readPlayerFile("sandbox/new_player.json");
    // A copy, because the original goes with the erase. ordered_json keeps the file's order, so
    // front() is the kingdom written first; there has to be at least one.
    const Json kingdoms = player.at("byKingdom");
    player.erase("byKingdom");
    player.update(kingdoms.value(std::to_string(alliance), kingdoms.front()));
    return player;
}

std::shared_ptr<Account> readSamplePlayer(const std::string& path) {
    const Json own = readPlayerFile(path);
    Json written = readNewPlayer(own.at("alliance"));
    // update() replaces whole top-level members: a list in the player's own file displaces the
    // template's list instead of adding to it.
    written.update(own);
    CMsgLogin login;
    login.account = written.at("accountID");
    login.passwd = written.at("password");
    login.encrypt();

    auto account = std::make_shared<Account>();
    account->name = written.at("accountID");
    account->setPassword(login.passwd);
    account->isGameMaster = written.value("isGameMaster", false);
    // These two belong to the account and are taken out before the rest becomes the user record.
    written.erase("password");
    written.erase("isGameMaster");
    account->user = playerFromShortForm(std::move(written));
    return account;
}

// Six letters and digits that a friend can type.
std::string newGamerTag() {
    static constexpr std::string_view signs = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    std::string tag;
    // There are 32 signs, so each stands for 8 of the 256 byte values and all are equally likely;
    // a count that doesn't divide 256 would favour some.
    for (const auto byte : stage::Random::secureBytes(6)) tag += signs[byte % signs.size()];
    return tag;
}

}  // namespace

std::string newId() {
    return stage::hexadecimal(stage::Random::secureBytes(12));
}

std::shared_ptr<SUserInfo> newPlayer(const std::string& nickname, std::int32_t alliance) {
    auto player = playerFromShortForm(readNewPlayer(alliance));
    // Set after the conversion, so these four override whatever the template holds.
    player->id = newId();
    player->nickname = nickname;
    player->gamerTag = newGamerTag();
    player->alliance = alliance;
    return player;
}

std::vector<std::shared_ptr<Account>> samplePlayers() {
    const std::string folder = "sandbox/players";
    std::vector<std::shared_ptr<Account>> accounts;
    for (const std::string& name : stage::Files().list(folder, stage::Files::Folder::installation)) {
        try {
            accounts.push_back(readSamplePlayer(folder + "/" + name));
        } catch (const std::exception& error) {
            // Names the file in the error; one bad file ends the whole loading.
            throw std::runtime_error(folder + "/" + name + ": " + error.what());
        }
    }
    return accounts;
}

}  // namespace sandbox
