#include <sstream>

#include "make_data/source.h"

namespace make_data {

namespace {

// "damage all magical" as a record. Words may stand in any order; what isn't said keeps its default.
Json makeEffect(const std::string& words) {
    static const std::map<std::string, std::pair<const char*, int>> meanings{
        {"damage", {"effectType", 1}},    {"healing", {"effectType", 2}},
        {"attack", {"effectType", 3}},    {"spirit", {"effectType", 4}},
        {"armour", {"effectType", 5}},    {"ward", {"effectType", 6}},
        {"critical", {"effectType", 8}},  {"dodge", {"effectType", 10}},
        {"aim", {"effectType", 11}},      {"piercing", {"effectType", 12}},
        {"stun", {"effectType", 13}},     {"silence", {"effectType", 14}},
        {"power", {"effectType", 18}},    {"reflection", {"effectType", 19}},
        {"blocking", {"effectType", 20}}, {"life", {"effectType", 21}},
        {"single", {"attackMode", 1}},    {"front", {"attackMode", 2}},
        {"back", {"attackMode", 3}},      {"column", {"attackMode", 4}},
        {"random", {"attackMode", 5}},    {"all", {"attackMode", 6}},
        {"allies", {"targetType", 2}},    {"magical", {"skillType", 2}},
        {"passive", {"skillType", 3}},
    };
    Json effect = Json::object();
    std::istringstream stream(words);
    for (std::string word; stream >> word;) {
        const auto found = meanings.find(word);
        if (found == meanings.end()) throw std::runtime_error("no effect is called \"" + word + "\"");
        effect[found->second.first] = found->second.second;
    }
    return effect;
}

// "{60+4}%" is 60 % at level 1, 64 % at level 2 …
std::string textAtLevel(std::string text, int level) {
    for (auto start = text.find('{'); start != std::string::npos; start = text.find('{')) {
        const auto plus = text.find('+', start), end = text.find('}', start);
        const int value = std::stoi(text.substr(start + 1)) + (level - 1) * std::stoi(text.substr(plus + 1));
        text.replace(start, end + 1 - start, std::to_string(value));
    }
    return text;
}

Json makeEffects(const Json& skill, const char* effectClass = nullptr) {
    Json effects = Json::array();
    for (const Json& words : skill.at("effects")) {
        effects.push_back(makeEffect(words));
        if (effectClass) effects.back()["class"] = effectClass;
    }
    return effects;
}

}  // namespace

Json makeSkills(const Json& source, const Cards& cards) {
    Json manager = source.at("manager");
    for (const Json& skill : source.at("skills")) {
        const std::string id = skill.at("id");
        Json& record = manager["mapDesignData"][id];
        record = {{"name", cards.find("skills", id).at("name")},
                  {"icon", id},
                  {"lvMax", source.at("levels")},
                  {"lvUpStrategyDataId", skill.at("raisedBy")},
                  {"effectList", makeEffects(skill)}};
        for (int level = 1; level <= source.at("levels").get<int>(); ++level)
            record["description"].push_back(textAtLevel(skill.at("text"), level));
    }
    for (const Json& skill : source.at("leaderSkills")) {
        manager["mapPassiveSkill"][skill.at("id").get<std::string>()] = {
            {"name", skill.at("name")},
            {"icon", skill.at("icon")},
            {"lvMax", 1},
            {"lvInit", skill.at("grade")},
            {"description", {skill.at("text")}},
            {"effectList", makeEffects(skill, "talvek.skill.BuffEffectData")}};
    }
    for (const Json& skill : source.at("combinedSkills")) {
        manager["mapCombinedSkill"][skill.at("id").get<std::string>()] = {{"name", skill.at("name")},
                                                                          {"description", skill.at("text")},
                                                                          {"effectList", makeEffects(skill)}};
    }
    return manager;
}

}  // namespace make_data
