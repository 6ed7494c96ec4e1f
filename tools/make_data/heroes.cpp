/*
 * Builds the design data of the hero cards and of the handbook that shows them. makeHeroes has
 * LineMaker turn each line of heroes and foes into one card per quality, then adds the valuables
 * and the tables that the cards name by key: the star strategies, the levels beyond the stars and
 * the greater skills. Those keys are made in two places and have to stay the same in both.
 * makeHandbook enters each hero once, with the quality of his art.
 */
#include <algorithm>
#include <cmath>

#include "make_data/source.h"

// A hero's line: one card for each quality. How strong a card is follows from its profession and quality; a
// line that players meet late is a little stronger at every quality.
namespace make_data {

namespace {

const std::map<std::string, int> kingdoms{{"qun", 0}, {"wei", 1}, {"shu", 2}, {"wu", 3}, {"han", 4}};
const std::map<std::string, int> professions{
    {"tank", 1}, {"ranger", 2}, {"mage", 3}, {"healer", 4}, {"archer", 5}};

// Rounds to one decimal place: 3.456 becomes 3.5.
double tenth(double value) {
    return std::round(value * 10) / 10;
}

// Keeps only references, so the source and the combined skills have to outlive it, as they do in
// makeHeroes.
class LineMaker {
  public:
    LineMaker(const Json& source, const Json& combinedSkills)
        : source_(source), qualities_(source.at("qualities")), combinedSkills_(combinedSkills) {}

    // `person` says what is special about the line, `card` what its art tells. A line with a card type of its
    // own doesn't grow.
    void add(const Json& person, const Json& card, Json& heroes) const {
        allowOnly(person,
                  {"id", "special", "combat", "leader", "strength", "steadfast", "cardType", "story"});
        const std::string line = person.at("id");
        // The art's quality counts from 1 and the list from 0, so quality 3 reads the third entry:
        // the highest quality that the line reaches.
        const int last = source_.at("lastQuality").at(card.at("quality").get<std::size_t>() - 1);
        for (int quality = 1; quality <= last; ++quality) {
            Json hero = makeCard(person, card, quality);
            hero["qualityMax"] = last;
            if (!person.contains("cardType")) {
                // Counted for the line's last quality and not for the card's own, so all cards of
                // a line share one strategy. The name below has to match a key that makeHeroes
                // writes to mapStrengthenStrategy.
                const int stars = starsUpTo(last);
                hero["strengthLvMax"] = stars;
                hero["strengthenStrategyId"] = "stars" + std::to_string(stars);
            }
            if (quality < last && !person.contains("cardType"))
                hero["qualityUpData"] = makeQualityUp(line, card, quality);
            heroes[heroId(line, quality)] = std::move(hero);
        }
    }

  private:
    Json makeCard(const Json& person, const Json& card, int quality) const {
        const std::string line = person.at("id"), profession = card.at("profession");
        const Json& rules = source_.at("professions").at(profession);
        const Json& rank = qualities_.at(static_cast<std::size_t>(quality - 1));
        // The art's quality stands for the whole line, `quality` for this card. With no strength
        // given and art of quality 4, talent is 1 * (1 + 0.04 * 3) = 1.12. A rank strength of 2
        // makes that 2.24, so an attribute of [100, 5.5] starts at 224 and grows by 12.3 a level.
        const double talent =
            valueOr(person, "strength", 1.0) * (1 + 0.04 * (card.at("quality").get<int>() - 1));
        const double strength = rank.at("strength").get<double>() * talent;

        Json hero{{"name", card.at("name")},
                  {"description", person.at("story")},
                  {"icon", heroId(line, quality)},
                  {"alliance", kingdoms.at(card.at("kingdom"))},
                  {"profession", professions.at(profession)},
                  {"qualityInit", quality}};
        for (const auto& [member, value] : rules.at("attributes").items()) {
            const double first = value.at(0).get<double>() * strength;
            hero[member + "Init"] = std::lround(first);
            hero[member + "PerLv"] = tenth(value.at(1).get<double>() * strength);
        }
        // Later writes win: a member of the rank's card replaces the same one from the
        // profession's rates, and the skills below replace both.
        hero.update(rules.at("rates"));
        hero.update(rank.at("card"));
        hero["combatSkillID"] = valueOr<std::string>(person, "combat", rules.at("combat"));
        hero["specialSkillID"] = person.at("special");
        if (person.contains("leader")) hero["leaderSkillID"] = person.at("leader");
        if (person.contains("steadfast"))
            for (const char* member : {"immuneStunning", "immuneSilence", "immuneSpecialPower"})
                hero[member] = person.at("steadfast");
        addCombinedSkills(hero, line);
        if (person.contains("cardType"))
            hero["cardType"] = person.at("cardType");
        else
            addGrowth(hero, line, quality);
        // Blue heroes and better ones count for the bonus centre's goals.
        if (!person.contains("cardType") && quality >= 3) hero["cardType"] = bonusHeroType;
        return hero;
    }

    // The last stars ask for a quality that some lines never reach.
    int starsUpTo(int quality) const {
        // A star without a condition counts for every line. If the stars ask for 1, 1, 1, 5 and 6,
        // a line that ends at quality 5 gets 4. The count serves as the number of the last star,
        // so the list has to run from low conditions to high ones.
        return int(std::ranges::count_if(source_.at("stars"), [&](const Json& star) {
            return valueOr(star.at("strategy"), "conditionQuality", 1) <= quality;
        }));
    }

    // Stars take pills at first, and cards of the same hero for the last ones.
    void addGrowth(Json& hero, const std::string& line, int quality) const {
        // Materials are written for the whole list of stars, even past the line's strengthLvMax.
        // The cards asked for are those of quality 1, such as wei01_01, whatever the quality of
        // this hero.
        const Json& stars = source_.at("stars");
        for (std::size_t star = 1; star <= stars.size(); ++star) {
            const Json& rule = stars.at(star - 1);
            Json materials = rule.at("materials");
            if (const int cards = valueOr(rule, "cards", 0))
                materials.push_back(
                    {{"materialType", 1}, {"materialId", heroId(line, 1)}, {"materialAmount", cards}});
            hero["strengthenMaterials"][std::to_string(star)] = std::move(materials);
        }
        // "beyond" is the key that makeHighStrengthen returns. The special skill is read back from
        // the hero, so makeCard has to set it before it calls this.
        if (quality >= 5) {
            hero["heroHighStrengthenId"] = "beyond";
            hero["heroHighStrengthenSkillId"] = hero.at("specialSkillID");
        }
    }

    // For shu02, a skill of shu01, shu02 and shu03 is listed with shu01 and shu03 as partners.
    // Lines are compared without a quality, so every card of a line gets the same list.
    void addCombinedSkills(Json& hero, const std::string& line) const {
        for (const Json& skill : combinedSkills_) {
            const Json& members = skill.at("heroes");
            if (std::find(members.begin(), members.end(), Json(line)) == members.end()) continue;
            Json partners = Json::array();
            for (const Json& member : members)
                if (member != Json(line)) partners.push_back(member);
            hero["combinedSkillList"].push_back(
                {{"combinedSkillId", skill.at("id")}, {"heroConditions", partners}});
        }
    }

    Json makeQualityUp(const std::string& line, const Json& card, int quality) const {
        // A copy, as the lines below change it. From quality 3 to 4, wei01 pays 6 of its
        // profession's material, and as many wei01_03 as "cards" says. That member is only a short
        // way to write the entry, so it is erased afterwards.
        Json rule = qualities_.at(static_cast<std::size_t>(quality - 1)).at("next");
        const std::string profession = card.at("profession");
        rule["resList"].push_back({{"materialId", source_.at("professions").at(profession).at("material")},
                                   {"materialAmount", quality * 2}});
        if (const int cards = valueOr(rule, "cards", 0))
            rule["resList"].push_back(
                {{"materialType", 1}, {"materialId", heroId(line, quality)}, {"materialAmount", cards}});
        rule.erase("cards");
        rule["newCardID"] = heroId(line, quality + 1);
        return rule;
    }

    const Json& source_;
    const Json& qualities_;
    const Json& combinedSkills_;
};

// Each level beyond the last star adds a little more and costs a little more.
Json makeHighStrengthen(const Json& rule) {
    Json levels = Json::object();
    // Level 25 adds 25 times each property and costs 50000 money and 3 of the material, as 25 / 10
    // is cut to 2. The costs are short forms, which writeOut turns into records.
    for (int level = 1; level <= rule.at("levels").get<int>(); ++level) {
        Json& entry = levels[std::to_string(level)];
        for (const auto& [property, value] : rule.at("properties").items())
            entry["addPropertyValue"][property] = value.get<double>() * level;
        entry["consumeItem"] = {
            "+" + std::to_string(1 + level / 10) + " " + rule.at("material").get<std::string>(),
            "+" + std::to_string(2000 * level) + " money"};
        if (level >= rule.at("skillFrom").get<int>()) entry["addSkillIndex"] = "1";
    }
    return {{"beyond", {{"strengthenLevelData", levels}}}};
}

}  // namespace

Json makeHeroes(const Json& source, const Json& combinedSkills, const Cards& cards) {
    Json manager = source.at("manager");
    Json& heroes = manager["mapDesignData"];
    const LineMaker lines(source, combinedSkills);
    // Both lists write into one map, so a line's id has to be unique across them, or the later
    // cards replace the earlier ones.
    for (const char* list : {"heroes", "foes"}) {
        makeEach(source.at(list), [&](const std::string& line, const Json& person) {
            lines.add(person, cards.find(list, line), heroes);
        });
    }

    // Cards that are only made to be sold or swallowed.
    makeEach(source.at("valuables"), [&](const std::string& line, const Json& card) {
        // "worth" holds a member and its amount at quality 1, which doubles with each quality: 500
        // becomes 1000, 2000, 4000 and 8000. Each of the five cards needs its own entry under
        // "others", or find throws.
        for (int quality = 1; quality <= 5; ++quality) {
            Json valuable = card.at("card");
            valuable["name"] = cards.find("others", heroId(line, quality)).at("name");
            valuable["icon"] = heroId(line, quality);
            valuable["qualityInit"] = quality;
            const std::string member = card.at("worth").at(0);
            valuable[member] = card.at("worth").at(1).get<int>() * (1 << (quality - 1));
            heroes[heroId(line, quality)] = std::move(valuable);
        }
    });

    const Json& stars = source.at("stars");
    // Makes a strategy for every possible length: "stars3" holds the first three stars.
    for (std::size_t last = 1; last <= stars.size(); ++last) {
        Json& strategy = manager["mapStrengthenStrategy"]["stars" + std::to_string(last)];
        for (std::size_t star = 1; star <= last; ++star)
            strategy[std::to_string(star)] = stars.at(star - 1).at("strategy");
    }
    manager["heroStrengthenData"] = makeHighStrengthen(source.at("beyondStars"));
    // A special skill without a greater one stands for itself. The key "1" is the value that
    // makeHighStrengthen writes as addSkillIndex.
    for (const Json& hero : source.at("heroes")) {
        const std::string special = hero.at("special");
        manager["heroStrengthenSkillData"][special] = {
            {"1", valueOr(source.at("greaterSkills"), special.c_str(), special)}};
    }
    return manager;
}

// Such as "A rare mage of Wei."
static std::string handbookLine(const Json& card) {
    const std::vector<std::string> rarities{"A common", "A seasoned",  "A rare",
                                            "An epic",  "A legendary", "A peerless"};
    const std::map<std::string, std::string> homes{{"wei", "of Wei"},
                                                   {"shu", "of Shu"},
                                                   {"wu", "of Wu"},
                                                   {"han", "of the Han court"},
                                                   {"qun", "who serves no kingdom"}};
    return rarities.at(card.at("quality").get<std::size_t>() - 1) + " " +
           card.at("profession").get<std::string>() + " " + homes.at(card.at("kingdom")) + ".";
}

Json makeHandbook(const Json& source, const Cards& cards) {
    const std::map<std::string, const char*> pages{{"wei", "mapDesignData"},
                                                   {"shu", "mapShuHandBook"},
                                                   {"wu", "mapWuHandBook"},
                                                   {"han", "mapNoneHandBook"},
                                                   {"qun", "mapNoneHandBook"}};
    Json manager{{"class", "talvek.handbook.HandBookManager"}};
    for (const Json& hero : source.at("heroes")) {
        const Json& card = cards.find("heroes", hero.at("id"));
        Json& page = manager[pages.at(card.at("kingdom"))];
        const int quality = card.at("quality");
        // Taken before the entry is added, so that the first card of a page has order 0. Han and
        // qun share a page and are numbered together.
        const auto place = static_cast<int>(page.size());
        page[heroId(hero.at("id"), quality)] = {{"cardDescription", handbookLine(card)}, {"order", place}};
    }
    return manager;
}

}  // namespace make_data
