/*
 * Writes into each hero entry of the handbook a sentence on the ways to get that card. addFoundAt
 * walks the handbook's pages, and Sources::describe searches the draws, prayers, exchange,
 * fragments and chapters of the other managers and joins what it finds into text. The searches
 * read short forms such as a "box" or "+1 wei01_05", so this has to run before writeOut replaces
 * them with records.
 */
#include <algorithm>
#include <cctype>

#include "make_data/source.h"

// Where the handbook says that a general is found: read from all that gives him, so that it stays true.
namespace make_data {

namespace {

class Sources {
  public:
    explicit Sources(const std::map<std::string, Json>& managers) : managers_(managers) {}

    // Such as "Gold draws of the South, prayers or 50 fragments. As a white card: The Bear of Ba."
    std::string describe(const std::string& heroCard) const {
        std::vector<std::string> ways;
        const auto add = [&ways](bool holds, const std::string& way) {
            if (holds) ways.push_back(way);
        };
        const Json& draws = managers_.at("LotteryManager").at("mapDesignData");
        // The order of these calls is the order of the ways in the sentence; chapters come last.
        add(isDrawn(draws.at("lottery01"), {"normalLibraryID"}, heroCard), "loyalty draws");
        for (const char* gold : {"lottery02", "lottery03"}) {
            const Json& draw = draws.at(gold);
            add(isDrawn(draw, {"normalLibraryID", "purpleCardLibraryID"}, heroCard),
                "gold draws of the " + draw.at("name").get<std::string>());
        }
        add(isPrayedFor(heroCard), "prayers");
        add(isExchanged(heroCard), "the exchange");
        const Json& fragments = managers_.at("FragmentsManager").at("mapDesignData");
        if (fragments.contains(heroCard))
            ways.push_back(std::to_string(fragments.at(heroCard).at("amount").get<int>()) + " fragments");

        // Cuts at the last underscore: wei01_04 gives wei01_01, the id that heroId makes for
        // quality 1. For a card of quality 1 both ids are equal, and the part about the white card
        // is left out.
        const std::string whiteCard = heroCard.substr(0, heroCard.rfind('_')) + "_01";
        const auto chapters = chaptersWith(heroCard);
        ways.insert(ways.end(), chapters.begin(), chapters.end());
        std::string text = listed(ways, "or");
        if (!text.empty()) text[0] = char(std::toupper(text[0]));
        if (whiteCard != heroCard)
            text +=
                (text.empty() ? "" : ". ") + ("As a white card: " + listed(chaptersWith(whiteCard), "and"));
        return text + ".";
    }

  private:
    // With "or" as the last word, two parts become "a or b" and three "a, b or c". No parts give
    // an empty text, which describe checks for before it sets the capital.
    static std::string listed(const std::vector<std::string>& parts, const std::string& lastWord) {
        std::string text;
        for (std::size_t index = 0; index < parts.size(); ++index) {
            if (index > 0) text += index + 1 == parts.size() ? " " + lastWord + " " : ", ";
            text += parts[index];
        }
        return text;
    }

    // "+1 wei01_05" names the card; "+3 fragments of wei01_05" doesn't.
    static bool gives(const Json& reward, const std::string& heroCard) {
        // A reward that isn't a string counts as empty text and gives nothing. The space before
        // the id keeps a longer id with the same ending from matching.
        const std::string text = reward.is_string() ? reward.get<std::string>() : "";
        return text.ends_with(" " + heroCard) && text.find("fragments") == std::string::npos;
    }

    // Each line of a box is a pair of the thing and its weight, hence at(0). A line that carries a
    // "type" is passed over even when its rewardId matches.
    bool isDrawn(const Json& draw, std::initializer_list<const char*> libraries,
                 const std::string& heroCard) const {
        const Json& all = managers_.at("LotteryManager").at("randomLibraryMap");
        return std::ranges::any_of(libraries, [&](const char* library) {
            const Json& box = all.at(draw.at(library).get<std::string>()).at("lotteryList").at("box");
            return std::ranges::any_of(box, [&](const Json& line) {
                return line.at(0).at("rewardId") == heroCard && !line.at(0).contains("type");
            });
        });
    }

    bool isPrayedFor(const std::string& heroCard) const {
        constexpr int heroType = 1;
        const Json& stalls = managers_.at("RandomShopManager").at("mapDesignData");
        return std::ranges::any_of(stalls, [&](const Json& stall) {
            return std::ranges::any_of(stall.at("dataList").at("box"), [&](const Json& line) {
                return line.at(0).at("id") == heroCard && line.at(0).at("type") == heroType;
            });
        });
    }

    bool isExchanged(const std::string& heroCard) const {
        const Json& offers = managers_.at("ExchangeManager").at("mapDesignData");
        return std::ranges::any_of(offers,
                                   [&](const Json& offer) { return gives(offer.at("reward"), heroCard); });
    }

    // A chapter is named once however many of its stages give the card, as any_of stops at the
    // first.
    std::vector<std::string> chaptersWith(const std::string& heroCard) const {
        std::vector<std::string> names;
        for (const char* campaign : {"mapDesignData", "mapHeroInstGroup"}) {
            for (const auto& [id, chapter] : managers_.at("InstanceManager").at(campaign).items()) {
                const bool leavesIt = std::ranges::any_of(chapter.at("instanceList"), [&](const Json& stage) {
                    return std::ranges::any_of(stage.at("rewardList"),
                                               [&](const Json& reward) { return gives(reward, heroCard); });
                });
                if (leavesIt) names.push_back(chapter.at("name"));
            }
        }
        return names;
    }

    const std::map<std::string, Json>& managers_;
};

}  // namespace

// Sources keeps a reference to the managers while this loop changes them. That works because
// describe doesn't read HandBookManager, the only one written to. Members that aren't objects,
// such as the "class" text that makeHandbook sets, are no pages and are skipped.
void addFoundAt(std::map<std::string, Json>& managers) {
    const Sources sources(managers);
    for (auto& [page, heroes] : managers.at("HandBookManager").items()) {
        if (!heroes.is_object()) continue;
        for (auto& [heroCard, entry] : heroes.items())
            entry["outputDescription"] = sources.describe(heroCard);
    }
}

}  // namespace make_data
