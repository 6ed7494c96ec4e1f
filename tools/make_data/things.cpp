/*
 * Turns the design lists of equipment, items, fragments, decomposition, books and guards into the
 * JSON of their managers. Each maker copies the `manager` object of its source and fills maps in
 * it by id; except for guards, names and qualities come from the card lists. Tempering rows and
 * scroll items get their scroll ids from the same helper, so a row and an item that concern one
 * piece name the same scroll. Decomposition reads the results of other makers, so the heroes and
 * the fragments have to be made before it.
 */
#include <algorithm>
#include <cmath>

#include "make_data/source.h"

// What heroes wear, read and carry, and who guards them.
namespace make_data {

namespace {

// Whole values for attributes, three places for rates.
double rounded(double value) {
    // 12.4 becomes 12 and 0.1234 becomes 0.123. The value after scaling decides, so a rate that
    // grows to 1 or more loses its places: 1.26 becomes 1.
    return value >= 1 ? std::round(value) : std::round(value * 1000) / 1000;
}

// Gives a new object with the same properties and leaves the given one as it was, so one family's
// values can serve many pieces. Each product is rounded by itself.
Json scaled(const Json& properties, double factor) {
    Json result = Json::object();
    for (const auto& [property, value] : properties.items())
        result[property] = rounded(value.get<double>() * factor);
    return result;
}

// Pieces from this quality up get tempering rows, and their scrolls are made from the same limit.
// The two have to agree, since the rows name those scrolls.
constexpr int lowestTemperedQuality = 3;

// Every family but these two counts as a weapon, so a new family of weapons needs no change here.
std::string kindOf(const Json& equipment) {
    const std::string family = equipment.at("family");
    return family == "helmet" || family == "armour" ? family : "weapon";
}

bool isMaterial(const std::string& equipId) {
    return equipId.starts_with("smith");
}

// Guards' weapons are orange for what they do for a master. A general finds them no better than blue ones.
int worthOf(const std::string& equipId, int quality) {
    // The result less one is an index into the source's `strength` list, so it has to start at 1.
    // Materials take the first entry whatever their quality.
    if (isMaterial(equipId)) return 1;
    return equipId.starts_with("guard") ? 3 : quality;
}

// The scroll whose picture all pieces of that kind and quality share.
std::string commonScrollOf(const Json& equipment) {
    // A helmet of quality 4 gives "scroll_helmet_4".
    return "scroll_" + kindOf(equipment) + "_" + std::to_string(equipment.at("quality").get<int>());
}

// A scroll names the piece that it makes, so each piece needs its own. The common ones make the first piece
// of each quality, such as "helmet04".
std::string scrollOf(const std::string& equipId, const Json& equipment) {
    // With a helmet of quality 4, "helmet04" matches and gets "scroll_helmet_4", while another id
    // such as "helmet14" gets "scroll_helmet14". The "0" before the number means that only
    // qualities of one digit can match.
    const bool isFirst =
        equipId == kindOf(equipment) + "0" + std::to_string(equipment.at("quality").get<int>());
    return isFirst ? commonScrollOf(equipment) : "scroll_" + equipId;
}

// A piece that evolves does so in place of the second row; the others go through all rows.
Json temperingRows(const Json& source, const Cards& cards, const std::string& id, const Json& baseValues) {
    // The scroll depends on the card of the piece that is made, which is another piece than `id`
    // when the row evolves. An unknown id throws here.
    const auto scroll = [&](const std::string& made) {
        return scrollOf(made, cards.find("equipment", made));
    };
    Json rows = Json::array();
    for (const Json& row : source.at("tempering")) {
        // One row is added per turn, so a size of 1 means that the second row is being made.
        const bool evolves = rows.size() == 1 && source.at("evolutions").contains(id);
        Json scrolls = Json::array();
        // An evolution may offer several pieces, and each gives one scroll. Any other row names
        // just the scroll of the piece itself.
        for (const Json& made : evolves ? source.at("evolutions").at(id) : Json::array({id}))
            scrolls.push_back(scroll(made));
        // The gain applies to the piece's own values, already scaled and rounded: a base of 45
        // with a gain of 0.1 gives 4.5, which is rounded to 5.
        rows.push_back({{"maxLimit", row.at("upTo")},
                        {"action", evolves ? 1 : 2},
                        {"params", scrolls},
                        {"upAttribute", scaled(baseValues, row.at("gain"))}});
        // The piece has become another one by now, so later rows of the source don't apply to it.
        if (evolves) break;
    }
    return rows;
}

// Adds the scrolls that are not common ones, and a case that may hold any scroll, the better the rarer. Those
// of pieces that nobody can have are left out.
void addEquipmentScrolls(Json& manager, const Cards& cards, const Json& notInCases) {
    // Indexing makes whatever part of this path the manager doesn't have yet.
    Json& contents = manager["mapTreasureBox"]["chest_scrolls"]["randItems"]["box"];
    for (const auto& [id, card] : cards.list("equipment").items()) {
        const int quality = card.value("quality", 1);
        // The same pieces are passed over here as in makeEquipment, which gives them no tempering
        // rows.
        if (quality < lowestTemperedQuality || isMaterial(id)) continue;
        const std::string scroll = scrollOf(id, card), name = card.at("name");
        // A piece on the list is only kept out of the case. Its scroll still gets a record below.
        // The number halves with each quality: 8 for 3, 4 for 4, 2 for 5 and 1 for 6, which is the
        // highest that the shift allows.
        if (std::ranges::count(notInCases, Json(id)) == 0)
            contents.push_back(Json::array({"+1 " + scroll, 1 << (6 - quality)}));
        // Common scrolls have gone into the case as well, but their records come from elsewhere,
        // so they mustn't be written again here.
        if (scroll == commonScrollOf(card)) continue;
        manager["mapEquipScroll"][scroll] = {{"name", card.value("scroll", name + " Scroll")},
                                             {"description", "Tells how a smith makes: " + name + "."},
                                             {"icon", commonScrollOf(card)},
                                             {"type", 5},
                                             {"quality", quality},
                                             {"equipDataId", id}};
    }
}

// `amount` is the full number of fragments and `commonAmount` the part of it that universal ones
// may fill. Both go into the text as well as the data, so the two can't disagree.
Json makeFragment(const std::string& id, const Json& card, int type, int amount, int commonAmount) {
    return {{"name", card.at("name")},
            {"description", std::to_string(amount) + " of these make a whole card. Up to " +
                                std::to_string(commonAmount) + " may be universal ones."},
            {"type", type},
            {"quality", card.at("quality")},
            {"fragmentId", id},
            {"amount", amount},
            {"commonAmount", commonAmount}};
}

}  // namespace

// Builds each piece from three places: the card gives name, family and quality, the source gives
// the values of the family, and `strength` scales them.
Json makeEquipment(const Json& source, const Cards& cards) {
    Json manager = source.at("manager");
    makeEach(source.at("pieces"), [&](const std::string& id, const Json& story) {
        const Json& card = cards.find("equipment", id);
        const std::string family = card.at("family");
        const int quality = card.at("quality");
        // A quality beyond the end of the list throws, and makeEach puts the piece's id before the
        // message.
        const double strength = source.at("strength").at(static_cast<std::size_t>(worthOf(id, quality) - 1));
        const std::string kind = kindOf(card);
        // The price grows with the square of the quality: 100 for quality 1, 900 for 3 and 1600
        // for 4.
        Json piece{{"name", card.at("name")},
                   {"description", story},
                   {"icon", id},
                   {"type", kind == "helmet"   ? 1
                            : kind == "armour" ? 2
                                               : 3},
                   {"qualityInit", quality},
                   {"price", 100 * quality * quality},
                   {"strenPriceStg", "quality" + std::to_string(quality)},
                   {"mapEffect", scaled(source.at("families").at(family), strength)}};
        // Materials are tested first, so even one of high quality gets no tempering rows. A plain
        // piece of quality 2 takes neither branch.
        if (quality == 1 || isMaterial(id)) {
            piece["priorityAddExp"] = 1;
        } else if (quality >= lowestTemperedQuality) {
            piece["upgradeEntrys"] =
                temperingRows(source, cards, id, scaled(source.at("families").at(family), strength));
        }
        // This assigns `breakEquipData` as a whole, so it has to come before the favourites, which
        // add a member to the same object.
        if (source.at("breakthroughs").contains(id)) {
            const Json& next = source.at("breakthroughs").at(id);
            piece["breakEquipData"] = {{"itemID", "tally"},
                                       {"amount", 1},
                                       {"exclusiveEquipExp", 400 * quality},
                                       {"newEquipID", next}};
        }
        if (source.at("favourites").contains(id)) {
            // Indexing creates `breakEquipData` if the piece has no breakthrough, so a piece can
            // have favourites alone. Each line of heroes listed gets a fifth of the piece's
            // strength on top, rounded anew from the family's values.
            Json& attributes = piece["breakEquipData"]["exclusiveHeroAttribute"];
            for (const Json& line : source.at("favourites").at(id))
                attributes[line.get<std::string>()] =
                    scaled(source.at("families").at(family), strength * 0.2);
        }
        manager["mapDesignData"][id] = std::move(piece);
    });
    return manager;
}

// Fills the bags first, then the common scrolls, then the scrolls that follow from the equipment
// cards. Each bag names the map of the manager that its items go to, so several bags may share
// one.
Json makeItems(const Json& source, const Cards& cards) {
    Json manager = source.at("manager");
    for (const Json& kind : source.at("bags")) {
        makeEach(kind.at("items"), [&](const std::string& id, const Json& item) {
            const Json& card = cards.find("items", id);
            Json record{{"name", card.at("name")},
                        {"description", item.at("text")},
                        {"icon", id},
                        {"type", kind.at("type")},
                        {"quality", card.at("quality")}};
            // Members are copied after the defaults are set, so an item can replace its type,
            // quality or icon by naming it. `text` is left out because it has already become the
            // description.
            for (const auto& [member, value] : item.items())
                if (member != "text") record[member] = value;
            manager[kind.at("map").get<std::string>()][id] = std::move(record);
        });
    }
    // Here the names are scroll ids and the values are the ids of the pieces they make.
    makeEach(source.at("scrolls"), [&](const std::string& id, const Json& equipment) {
        const Json& card = cards.find("items", id);
        const std::string made = cards.find("equipment", equipment).at("name");
        manager["mapEquipScroll"][id] = {{"name", card.at("name")},
                                         {"description", "Tells how a smith makes: " + made + "."},
                                         {"icon", id},
                                         {"type", 5},
                                         {"quality", card.at("quality")},
                                         {"equipDataId", equipment}};
    });
    addEquipmentScrolls(manager, cards, source.at("notInCases"));
    return manager;
}

// Whoever is first met in purple or above can be put together from fragments, and every scroll can.
Json makeFragments(const Json& source, const Cards& cards) {
    // For a hero of quality 4 this asks for 40 fragments, of which 20 may be universal; for a
    // scroll of that quality it is 20 and 8.
    Json manager = source.at("manager");
    for (const auto& [line, card] : cards.list("heroes").items()) {
        const int quality = card.at("quality");
        if (quality < source.at("heroesFrom").get<int>()) continue;
        // The card list is keyed by the hero's line, but the fragments by the hero of that line in
        // the card's quality.
        const std::string id = heroId(line, quality);
        manager["mapDesignData"][id] = makeFragment(id, card, 10, 10 * quality, 5 * quality);
    }
    for (const auto& [id, card] : cards.list("items").items()) {
        if (!id.starts_with("scroll_")) continue;
        const int quality = card.at("quality");
        manager["mapEquipScrollFragments"][id] = makeFragment(id, card, 50, 5 * quality, 2 * quality);
    }
    return manager;
}

// What was made of fragments gives half of them back; other heroes give what the list says of their quality.
Json makeDecomposition(const Json& source, const Json& heroManager, const Json& fragmentsManager) {
    Json manager = source.at("manager");
    // Whole division rounds down, so 15 fragments give back 7.
    const auto halfOf = [](const std::string& id, const Json& fragment) {
        return Json::array(
            {"+" + std::to_string(fragment.at("amount").get<int>() / 2) + " fragments of " + id});
    };
    const Json& heroFragments = fragmentsManager.at("mapDesignData");
    for (const auto& [id, hero] : heroManager.at("mapDesignData").items()) {
        // The heroes are still in their short form, so a missing quality counts as 1 and a missing
        // card type as playable.
        const std::string quality = std::to_string(valueOr(hero, "qualityInit", 1));
        const bool isPlayable = valueOr(hero, "cardType", bonusHeroType) == bonusHeroType;
        // A quality that `byQuality` doesn't list gives nothing, even to a hero who has fragments.
        if (!isPlayable || !source.at("byQuality").contains(quality)) continue;
        manager["mapDesignData"][id]["decomPoseData"] = heroFragments.contains(id)
                                                            ? halfOf(id, heroFragments.at(id))
                                                            : source.at("byQuality").at(quality);
    }
    for (const auto& [id, fragment] : fragmentsManager.at("mapEquipScrollFragments").items()) {
        // The universal fragment stands among the others, but there is no scroll that it alone
        // makes, so it gets no entry.
        if (id != fragmentsManager.at("equipScrollCommonFragmentId").get<std::string>())
            manager["mapEquipScrollData"][id]["decomPoseData"] = halfOf(id, fragment);
    }
    return manager;
}

// A book's price, starting experience and level steps all follow from its quality; only the text,
// the properties and the fusing come from the source.
Json makeBooks(const Json& source, const Cards& cards) {
    Json manager = source.at("manager");
    makeEach(source.at("books"), [&](const std::string& id, const Json& book) {
        const Json& card = cards.find("books", id);
        const int quality = card.at("quality");
        Json record{{"artOfWarName", card.at("name")},
                    {"describe", book.at("text")},
                    {"quality", quality},
                    {"sellPrice", 200 * quality * quality},
                    {"initLevel", 1},
                    {"initExperience", 30 * quality},
                    {"canDecompose", quality >= 3},
                    {"icon", id}};
        // A running total over the levels: a book of quality 3 gets 120, 240, 360 and so on, so
        // each level costs the same 120.
        int experience = 0;
        for (int level = 1; level <= source.at("levels").get<int>(); ++level) {
            experience += quality * 40;  // flat, or fusing would take weeks
            // The factor is the bare quality at level 1 and grows by 15% of it per level: quality
            // 3 gives 3 at level 1 and 3.9 at level 3.
            record["levelInfo"][std::to_string(level)] = {
                {"maxExperience", experience},
                {"addHeroInfo",
                 {{"heroMapEffect",
                   {{"2", scaled(book.at("properties"), quality * (0.85 + 0.15 * level))}}}}}};
        }
        if (quality >= 3) record["addTeamInfo"] = {{"redomBoxIDs", {"box01"}}};
        if (book.contains("fuse")) {
            constexpr int partnerLevel = 20;  // the text ARTOFWAR_BOOK_TIPS02 names it
            const std::string partner = book.at("fuse").at("with"), made = book.at("fuse").at("makes");
            // The other book is the key of `fuseNeedBookIds`, and what the two become stands in
            // its value.
            record["bookFuseData"] = {
                {"id", id},
                {"fuseConsumeData", {"+50000 money", "+10 slip"}},
                {"fuseNeedBookIds",
                 {{partner, {{"cunsumeBookLevel", partnerLevel}, {"newBoookData", "+1 " + made}}}}}};
        }
        manager["mapDesignData"][id] = std::move(record);
    });
    return manager;
}

// Makes two tables: what each bonus adds, by quality and by star, and which guards each master has
// from which quality on.
Json makeGuards(const Json& source) {
    Json manager = source.at("manager");
    makeEach(source.at("bonuses"), [&](const std::string& id, const Json& bonus) {
        Json& strategy = manager["attributeStrategys"][id];
        // Starts the entry afresh, so the lists below begin empty and turn into arrays with their
        // first push_back.
        strategy = {{"attributeType", bonus.at("property")}, {"attributeTips", bonus.at("name")}};
        for (int quality = 2; quality <= 6; ++quality)
            strategy["qualities"].push_back({{"parameter", quality},
                                             {"add", rounded(bonus.at("add").get<double>() * quality)},
                                             {"percent", valueOr(bonus, "percent", 0.0) * quality}});
        // With an `add` of 5, the qualities 2 to 6 give 10 to 30, and three stars give 7.5,
        // rounded to 8.
        for (int star = 1; star <= 6; ++star)
            strategy["strengthens"].push_back(
                {{"parameter", star}, {"add", rounded(bonus.at("add").get<double>() * star / 2)}});
    });
    makeEach(source.at("masters"), [&](const std::string& master, const Json& places) {
        Json& layout = manager["mapDesignData"][master];
        layout["costStrategyId"] = "places";
        for (const Json& place : places) {
            Json guard{{"dataId", place.at("guard")}, {"attributeStrategyId", place.at("bonus")}};
            // Copies the members of the named set of equipment into the guard; a member of the
            // same name would replace the guard's own.
            if (place.contains("equipment"))
                guard.update(source.at("equipment").at(place.at("equipment").get<std::string>()));
            Json& groups = layout["qualities"];
            // Only the last group is compared, so the places of a master have to be sorted by
            // `from`. With 2, 2, 4 there are two groups; with 2, 4, 2 there would be three.
            if (groups.empty() || groups.back().at("quality") != place.at("from"))
                groups.push_back({{"quality", place.at("from")}, {"guards", Json::array()}});
            groups.back()["guards"].push_back(std::move(guard));
        }
    });
    return manager;
}

}  // namespace make_data
