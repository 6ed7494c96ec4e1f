#include "make_data/source.h"

#include <fstream>

namespace make_data {

Json readJson(const std::filesystem::path& file) {
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error(file.string() + " can't be read");
    try {
        return Json::parse(stream);
    } catch (const Json::exception& error) {
        throw std::runtime_error(file.string() + ": " + error.what());
    }
}

Cards::Cards(const std::filesystem::path& folder) {
    for (const char* name : {"heroes", "foes", "others", "equipment", "items", "skills", "books"}) {
        Json& list = lists_[name] = Json::object();
        const Json file = readJson(folder / (std::string(name) + ".json"));
        for (const Json& card : file.at("cards")) list[card.at("id").get<std::string>()] = card;
    }
}

const Json& Cards::find(const std::string& list, const std::string& id) const {
    const Json& cards = lists_.at(list);
    const auto found = cards.find(id);
    if (found == cards.end()) throw std::runtime_error("there is no card art \"" + id + "\" in " + list);
    return *found;
}

std::string twoDigits(int number) {
    return (number < 10 ? "0" : "") + std::to_string(number);
}

std::string heroId(const std::string& line, int quality) {
    return line + "_" + twoDigits(quality);
}

}  // namespace make_data
