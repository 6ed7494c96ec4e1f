/*
 * Turns skills written as a few words into the records of three kinds: skills that grow by level,
 * leader skills and combined skills. makeSkills has makeEffects read each effect's words, and
 * textAtLevel then puts the resulting amounts into the description. The effects have to be made
 * first, since the text points to them by number.
 */
#include <regex>
#include <sstream>

#include "make_data/source.h"

namespace make_data {

namespace {

// "60+4" is 60 at level 1, 64 at level 2 …; "50%" is a buff's chance, "2turns" how long it lasts.
bool readNumber(const std::string& word, int levels, Json& effect) {
    // False means that the word is no number, and makeEffect then looks it up as a name. With 3
    // levels "60+4" gives 60, 64, 68, and "50+5%" gives 50, 55, 60 in probList. Without a step one
    // value is enough for all levels. A unit makes the effect a buff.
    static const std::regex number(R"((\d+)(?:\+(\d+))?(%|turns)?)");
    std::smatch parts;
    if (!std::regex_match(word, parts, number)) return false;
    const char* member = !parts[3].matched ? "effectList" : parts[3] == "%" ? "probList" : "durationList";
    const int step = parts[2].matched ? std::stoi(parts[2]) : 0;
    for (int level = 0; level < (step ? levels : 1); ++level)
        effect[member].push_back(std::stoi(parts[1]) + level * step);
    if (parts[3].matched) effect["class"] = "talvek.skill.BuffEffectData";
    return true;
}

// "damage all magical 90+5" as a record. Words may stand in any order; what isn't said keeps its default.
Json makeEffect(const std::string& words, int levels) {
    // The values of effectType and targetType have to agree with the constants of SkillEffectData,
    // since addSkillLooks compares them to choose a look.
    static const std::map<std::string, std::pair<const char*, int>> meanings{
        {"damage", {"effectType", 1}},     {"healing", {"effectType", 2}},
        {"attack", {"effectType", 3}},     {"spirit", {"effectType", 4}},
        {"armour", {"effectType", 5}},     {"ward", {"effectType", 6}},
        {"critical", {"effectType", 8}},   {"dodge", {"effectType", 10}},
        {"aim", {"effectType", 11}},       {"piercing", {"effectType", 12}},
        {"stun", {"effectType", 13}},      {"silence", {"effectType", 14}},
        {"power", {"effectType", 18}},     {"reflection", {"effectType", 19}},
        {"blocking", {"effectType", 20}},  {"life", {"effectType", 21}},
        {"single", {"attackMode", 1}},     {"front", {"attackMode", 2}},
        {"back", {"attackMode", 3}},       {"column", {"attackMode", 4}},
        {"random", {"attackMode", 5}},     {"all", {"attackMode", 6}},
        {"allies", {"targetType", 2}},     {"magical", {"skillType", 2}},
        {"passive", {"skillType", 3}},     {"health", {"effectType", 7}},
        {"composure", {"effectType", 9}},  {"ferocity", {"effectType", 15}},
        {"blowproof", {"effectType", 16}}, {"spellproof", {"effectType", 17}},
    };
    // With 3 levels, "damage all magical 90+5" gives effectType 1, attackMode 6, skillType 2 and
    // the amounts 90, 95, 100. Of two words for the same member the later one wins; an unknown
    // word throws.
    Json effect = Json::object();
    std::istringstream stream(words);
    for (std::string word; stream >> word;) {
        if (readNumber(word, levels, effect)) continue;
        const auto found = meanings.find(word);
        if (found == meanings.end()) throw std::runtime_error("no effect is called \"" + word + "\"");
        effect[found->second.first] = found->second.second;
    }
    return effect;
}

// "{2}" stands for the amount of the skill's second effect.
std::string textAtLevel(std::string text, const Json& effects, std::size_t level) {
    // In "Deals {1} damage", stoul reads the 1 and stops at the brace, and the first effect's 60,
    // 64 make "Deals 64 damage" at level 2. A number put in holds no brace, so the search comes to
    // an end. Only plain amounts can be named, not chances or turns.
    for (auto start = text.find('{'); start != std::string::npos; start = text.find('{')) {
        const Json& amounts = effects.at(std::stoul(text.substr(start + 1)) - 1).at("effectList");
        // The min lets an effect with a single amount serve every level.
        text.replace(start, text.find('}', start) + 1 - start,
                     amounts.at(std::min(level, amounts.size()) - 1).dump());
    }
    return text;
}

// A class given here replaces the one that readNumber may have set.
Json makeEffects(const Json& skill, int levels = 1, const char* effectClass = nullptr) {
    Json effects = Json::array();
    for (const Json& words : skill.at("effects")) {
        effects.push_back(makeEffect(words, levels));
        if (effectClass) effects.back()["class"] = effectClass;
    }
    return effects;
}

}  // namespace

Json makeSkills(const Json& source, const Cards& cards) {
    Json manager = source.at("manager");
    makeEach(source.at("skills"), [&](const std::string& id, const Json& skill) {
        // Made for all levels at once; the loop below adds one description per level, with level 1
        // first.
        const Json effects = makeEffects(skill, source.at("levels"));
        Json& record = manager["mapDesignData"][id];
        record = {{"name", cards.find("skills", id).at("name")},
                  {"icon", id},
                  {"lvMax", source.at("levels")},
                  {"lvUpStrategyDataId", skill.at("raisedBy")},
                  {"effectList", effects}};
        for (std::size_t level = 1; level <= source.at("levels").get<std::size_t>(); ++level)
            record["description"].push_back(textAtLevel(skill.at("text"), effects, level));
    });
    // If the colours for levels 1, 2 and 3 are 1, 1 and 2, a skill of grade 2 gets level 3. A
    // grade that no level reaches makes at() throw. Effects are read for one level, so a step such
    // as "+4" has no effect here.
    makeEach(source.at("leaderSkills"), [&](const std::string& id, const Json& skill) {
        const Json effects = makeEffects(skill, 1, "talvek.skill.BuffEffectData");
        // A leader skill never grows: its level is the first that has the colour of its grade.
        int level = 1;
        while (manager.at("mapLvToColor").at(std::to_string(level)) < skill.at("grade")) ++level;
        manager["mapPassiveSkill"][id] = {{"name", skill.at("name")},
                                          {"icon", skill.at("icon")},
                                          {"lvMax", level},
                                          {"lvInit", level},
                                          {"description", {textAtLevel(skill.at("text"), effects, 1)}},
                                          {"effectList", effects}};
    });
    // The text is taken as it stands, with no amounts put in, and the effects are made for one
    // level.
    makeEach(source.at("combinedSkills"), [&](const std::string& id, const Json& skill) {
        manager["mapCombinedSkill"][id] = {{"name", skill.at("name")},
                                           {"description", skill.at("text")},
                                           {"effectList", makeEffects(skill)}};
    });
    return manager;
}

}  // namespace make_data
