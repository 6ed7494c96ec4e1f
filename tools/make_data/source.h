#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>

#include <nlohmann/json.hpp>

// Design data as people write it, on its way to the client's files. Each maker turns one compact list into
// the JSON of a whole manager; what they share stands here. content/data/README.md shows the forms.
namespace make_data {

using Json = nlohmann::ordered_json;

constexpr int bonusHeroType = 4;  // HeroData::CARDTYPE_BONUS_HERO

// Refuses a file in which a record has two members of one name, or a list two records with one id: the later
// one would take the place of the earlier.
Json readJson(const std::filesystem::path& file);

// Makes one record. Whatever goes wrong in it begins with its name.
template <class Make>
auto makeNamed(const std::string& name, Make make) {
    try {
        return make();
    } catch (const std::exception& error) {
        throw std::runtime_error(name + ": " + error.what());
    }
}

// Makes each record of a list, whose records have an `id`, or of an object, in which the names are the ids.
template <class Make>
void makeEach(const Json& records, Make make) {
    for (const auto& entry : records.items()) {
        const std::string id =
            records.is_array() ? entry.value().at("id").template get<std::string>() : entry.key();
        makeNamed(id, [&] { make(id, entry.value()); });
    }
}

// Throws for any other member, such as a misspelt one that may be missing.
void allowOnly(const Json& record, const std::set<std::string>& members);

// The lists of card art say what each thing is called and how rare it is; the design data doesn't repeat it.
class Cards {
  public:
    explicit Cards(const std::filesystem::path& folder);
    const Json& find(const std::string& list, const std::string& id) const;  // throws for an unknown id
    const Json& list(const std::string& name) const { return lists_.at(name); }

  private:
    std::map<std::string, Json> lists_;
};

std::string twoDigits(int number);
std::string heroId(const std::string& line, int quality);

// A member that may be missing.
template <class T>
T valueOr(const Json& json, const char* member, T otherwise) {
    return json.contains(member) ? json.at(member).template get<T>() : otherwise;
}

// Every maker gets its own list and gives a manager, whose members may still be in short forms.
Json makeHeroes(const Json& source, const Json& combinedSkills, const Cards& cards);
Json makeSkills(const Json& source, const Cards& cards);
void addSkillLooks(Json& skillManager, const Json& looks);
void addTutorial(Json& guideManager, const Json& source, const Cards& cards);
Json makeGuards(const Json& source);
Json makeEquipment(const Json& source, const Cards& cards);
Json makeItems(const Json& source, const Cards& cards);
Json makeFragments(const Json& source, const Cards& cards);
Json makeDecomposition(const Json& source, const Json& heroManager, const Json& fragmentsManager);
Json makeBooks(const Json& source, const Cards& cards);
Json makeHandbook(const Json& source, const Cards& cards);
void addFoundAt(std::map<std::string, Json>& managers);  // to the handbook; needs the others, still short

// The campaigns, and the monsters in them.
struct Campaign {
    Json instances;
    Json monsters;
};
Campaign makeCampaign(const Json& source);

}  // namespace make_data
