/*
 * Puts the counsellors' words into the steps of the guides, once for each kingdom.
 */
#include "make_data/source.h"

namespace make_data {

// The client finds a step by its position, so the steps without a line are there too.
void addTutorial(Json& guideManager, const Json& source, const Cards& cards) {
    for (const auto& [guideId, lines] : source.at("lines").items()) {
        Json& steps = guideManager["mapDesignData"][guideId]["stepData"] = Json::array();
        for (const auto& [number, words] : lines.items()) {
            // Steps count from 1. If the first line is for step 3, three steps are added and the
            // words go to index 2.
            const std::size_t step = std::stoul(number);
            while (steps.size() < step) steps.push_back({{"step", steps.size() + 1}});
            for (const auto& [kingdom, card] : source.at("counsellors").items()) {
                // The part before the underscore is the hero's line, so "wei01_05" finds the name
                // of "wei01".
                const std::string icon = card;
                steps[step - 1]["npcInfoList"].push_back({
                    {"kingdom", std::stoi(kingdom)},
                    {"npcIcon", icon},
                    {"npcName", cards.find("heroes", icon.substr(0, icon.find('_'))).at("name")},
                    {"npcChatTxt", words.is_string() ? words : words.at(kingdom)},
                });
            }
        }
    }
}

}  // namespace make_data
