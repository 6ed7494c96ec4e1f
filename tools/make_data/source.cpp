/*
 * Reads the JSON sources and refuses what would otherwise go unnoticed: a member or id given
 * twice, a member nobody knows, a card without art. Each of these throws with the name in
 * question. It also makes the hero ids that the other steps build on.
 */
#include "make_data/source.h"

#include <fstream>

namespace make_data {

namespace {

// Follows the parser through a file, and throws for a name that is there twice.
class NameCheck {
  public:
    // Keeps one Part for each object or array that is open, the innermost last. The check has to
    // happen during parsing, because the finished object holds only one member of each name.
    // Returning true keeps the parsed value.
    bool operator()(int /*depth*/, Json::parse_event_t event, const Json& parsed) {
        using Event = Json::parse_event_t;
        if (event == Event::object_start || event == Event::array_start) {
            open_.emplace_back();
        } else if (event == Event::object_end || event == Event::array_end) {
            open_.pop_back();
        } else if (event == Event::key) {
            Part& record = open_.back();
            record.member = parsed;
            if (!record.names.insert(record.member).second) refuse(record.member);
        } else if (open_.size() > 1 && open_.back().member == "id" && parsed.is_string()) {
            Part& list = open_.at(open_.size() - 2);  // or the record that holds this one
            // An empty member marks the outer part as a list, so ids are compared only among
            // records of one list. The record's own id is set after the check, so that refuse
            // doesn't name it twice.
            if (list.member.empty() && !list.names.insert(parsed).second) refuse(parsed);
            open_.back().id = parsed;
        }
        return true;
    }

  private:
    struct Part {
        std::set<std::string> names;  // a record's members, or the ids of a list's records
        std::string member, id;
    };

    // A second "name" in the record s1 of the list "skills" gives: skills: s1: "name" is there
    // twice.
    [[noreturn]] void refuse(const std::string& name) const {
        std::string place;
        for (const Part& part : open_) {
            if (!part.id.empty()) place += part.id + ": ";
            if (!part.member.empty() && &part != &open_.back()) place += part.member + ": ";
        }
        throw std::runtime_error(place + "\"" + name + "\" is there twice");
    }

    std::vector<Part> open_;
};

}  // namespace

Json readJson(const std::filesystem::path& file) {
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error(file.string() + " can't be read");
    return makeNamed(file.string(), [&] { return Json::parse(stream, NameCheck()); });
}

// Looks only at the record's own members, not at those of records inside it.
void allowOnly(const Json& record, const std::set<std::string>& members) {
    for (const auto& [member, value] : record.items())
        if (!members.contains(member)) throw std::runtime_error("there is no member \"" + member + "\"");
}

Cards::Cards(const std::filesystem::path& folder) {
    for (const char* name : {"heroes", "foes", "others", "equipment", "items", "skills", "books"}) {
        Json& list = lists_[name] = Json::object();
        const Json file = readJson(folder / (std::string(name) + ".json"));
        for (const Json& card : file.at("cards")) list[card.at("id").get<std::string>()] = card;
    }
}

// The result points into this object and is valid only as long as it lives.
const Json& Cards::find(const std::string& list, const std::string& id) const {
    const Json& cards = lists_.at(list);
    const auto found = cards.find(id);
    if (found == cards.end()) throw std::runtime_error("there is no card art \"" + id + "\" in " + list);
    return *found;
}

std::string twoDigits(int number) {
    return (number < 10 ? "0" : "") + std::to_string(number);
}

// "wei01" and 4 give wei01_04. Sources::describe relies on this form when it cuts at the last
// underscore and adds "_01".
std::string heroId(const std::string& line, int quality) {
    return line + "_" + twoDigits(quality);
}

}  // namespace make_data
