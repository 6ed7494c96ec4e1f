// Shows card art as players see it, with the frames, signs and stars that the game puts on it:
//
//     draw_cards GAME picture.png                                       what the signs on cards can say
//     draw_cards GAME picture.png content/cards/heroes.json             all cards of a list
//     draw_cards GAME picture.png content/cards/heroes.json wei01 wu07  some of them, a hero in each quality
//
// `--scale 0.6` makes them smaller, for a look at many. GAME is the game's folder, such as build/dev/game.
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <vector>

#include "sheet.h"
#include <nlohmann/json.hpp>

#include "stage/driver.h"
#include "stage/image.h"
#include "stage/stage.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/hero/card_small.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/symbol_classes.h"

using namespace talvek;
using Json = nlohmann::json;

namespace {

// The small card stands below the large one, at the size at which lists show it.
stage::NodePointer pair(const stage::NodePointer& large, const stage::NodePointer& small) {
    // Both cards hang on one node, so the sheet places and labels them as a single thing. The
    // large card stays at the node's origin; the small one is moved 65 across and 318 down from
    // there.
    auto both = stage::make();
    small->setPosition(65, 318);
    both->addChild(large);
    both->addChild(small);
    return both;
}

// Fills the large and the small card from one HeroUiData, so the same sign can be compared at both
// sizes.
stage::NodePointer heroCards(const HeroUiData& hero) {
    auto large = stage::make<HomeCard>();
    large->initByHeroUiData(hero);
    auto small = stage::make<CardSmall>();
    small->initByHeroUiData(hero);
    return pair(large, small);
}

// The counterpart of heroCards for what is described by ShareCardData: fragments, equipment,
// items, skills and books. The cards of the list "others" come through here too, although their
// type is that of a hero.
stage::NodePointer thingCards(const ShareCardData& thing) {
    auto large = stage::make<ShareCardLarge>();
    large->initByUiData(thing);
    auto small = stage::make<SharePropsCard>();
    small->initByUiData(thing);
    return pair(large, small);
}

// Builds a hero of the given quality out of its recipe. A recipe without a kingdom counts as
// "han", one without a profession as "mage"; an unknown word for either makes at() throw, which
// ends the run with a message from main.
HeroUiData heroOf(const Json& recipe, int32_t quality) {
    static const std::map<std::string, int32_t> kingdoms{{"qun", Constant::ALLIANCE_NONE},
                                                         {"wei", Constant::ALLIANCE_WEI},
                                                         {"shu", Constant::ALLIANCE_SHU},
                                                         {"wu", Constant::ALLIANCE_WU},
                                                         {"han", Constant::ALLIANCE_HAN}};
    static const std::map<std::string, int32_t> professions{{"tank", Constant::PROFESSION_TANK},
                                                            {"ranger", Constant::PROFESSION_RANGER},
                                                            {"mage", Constant::PROFESSION_MAGE},
                                                            {"healer", Constant::PROFESSION_HEALER},
                                                            {"archer", Constant::PROFESSION_ARCHER}};
    HeroUiData hero;
    hero.lvCurr = quality * 10;
    hero.color = quality;
    hero.alliance = kingdoms.at(recipe.value("kingdom", "han"));
    hero.profession = professions.at(recipe.value("profession", "mage"));
    // The picture's name is the id, "_0" and the quality: wei01 in quality 3 becomes "wei01_03",
    // at level 30. The added zero fits qualities of one digit only.
    hero.commonResID = hero.smallResID = recipe.at("id").get<std::string>() + "_0" + std::to_string(quality);
    return hero;
}

// The file's name without its extension chooses how the cards are made, so a renamed list is
// refused or drawn as another kind. The wanted ids only filter: cards keep the order of the list,
// whatever the order on the command line.
void showList(Sheet& sheet, const std::string& file, const std::vector<std::string>& wanted) {
    static const std::map<std::string, int32_t> types{
        {"heroes", Constant::CARD_TYPE_HERO},        {"foes", Constant::CARD_TYPE_HERO},
        {"others", Constant::CARD_TYPE_HERO},        {"equipment", Constant::CARD_TYPE_EQUIP},
        {"items", Constant::CARD_TYPE_ITEM},         {"skills", Constant::CARD_TYPE_SKILL},
        {"books", Constant::CARD_TYPE_ARTOFWAR_BOOK}};
    const std::string list = std::filesystem::path(file).stem();
    std::ifstream stream(file);
    if (!stream || !types.contains(list)) throw std::runtime_error(file + " is no list of cards");
    const Json recipes = Json::parse(stream);
    for (const auto& recipe : recipes.at("cards")) {
        const std::string id = recipe.at("id");
        if (!wanted.empty() && std::ranges::find(wanted, id) == wanted.end()) continue;
        const int32_t quality = recipe.value("quality", 1);
        if (list == "heroes" || list == "foes") {
            // With ids given, the loop runs from 1 to 6 and the hero gets a row of its own.
            // Without them both ends are the recipe's quality, so a hero of quality 4 is drawn
            // once, as 4.
            const bool inEvery = !wanted.empty();
            for (int32_t shown = inEvery ? 1 : quality; shown <= (inEvery ? 6 : quality); ++shown)
                sheet.place(heroCards(heroOf(recipe, shown)), id + " " + recipe.value("name", ""));
            if (inEvery) sheet.newRow();
            continue;
        }
        ShareCardData thing;
        thing.type = types.at(list);
        thing.color = quality;
        thing.commonResID = id;
        // A recipe can name another picture for the small card; otherwise both cards share the id.
        thing.smallResID = recipe.value("icon", id);
        // The three steps for profession build on each other, so their order matters. The id's
        // beginning first gives 1, 2 or 3, a book then takes its own type number, and whatever is
        // neither equipment nor a book ends at 0. An id such as "armour02" keeps its 2 in the
        // equipment list but would end at 0 among the items.
        thing.profession = id.starts_with("helmet") ? 1 : id.starts_with("armour") ? 2 : 3;
        if (thing.type == Constant::CARD_TYPE_ARTOFWAR_BOOK) thing.profession = thing.type;
        if (thing.type != Constant::CARD_TYPE_EQUIP && thing.type != Constant::CARD_TYPE_ARTOFWAR_BOOK)
            thing.profession = 0;
        sheet.place(thingCards(thing), id + " " + recipe.value("name", ""));
    }
}

// One hero and one thing are reused throughout, and each loop changes only some fields. What an
// earlier loop set last stays in force: the strengthened cards still have kingdom 4 and profession
// 5 from the first loop. Moving a loop therefore changes other cards as well.
void showSigns(Sheet& sheet) {
    HeroUiData hero;
    hero.commonResID = hero.smallResID = "shu01_05";
    hero.color = 5;
    hero.lvCurr = 120;
    for (const int32_t kingdom : {0, 1, 2, 3, 4}) {
        hero.alliance = kingdom;
        hero.profession = kingdom + 1;
        sheet.place(heroCards(hero), "kingdom and profession");
    }
    for (const int32_t stars : {0, 1, 3, 4, 6, 7}) {
        hero.strengthenLv = stars;
        sheet.place(heroCards(hero), "strengthened " + std::to_string(stars));
    }
    // The strengthenLv of 7 from the loop above stays set while the high levels are shown.
    hero.highStrengthenIsOpen = true;
    for (const int32_t level : {10, 69, 70, 80, 139}) {
        hero.highStrengthenLv = level;
        sheet.place(heroCards(hero), "high strengthened " + std::to_string(level));
    }
    ShareCardData thing;
    thing.isFragment = true;
    // Colour 1 comes with 7 pieces and the picture "wu07_01", colour 6 with 42 pieces and
    // "wu07_06".
    for (const int32_t color : {1, 2, 3, 4, 5, 6}) {
        thing.color = color;
        thing.amount = color * 7;
        thing.commonResID = thing.smallResID = "wu07_0" + std::to_string(color);
        sheet.place(thingCards(thing), "fragment");
    }
    // The fragment mark has to go before the equipment is drawn, since the same object is used on.
    thing.isFragment = false;
    thing.level = 40;
    thing.type = Constant::CARD_TYPE_EQUIP;
    for (const int32_t kind : {1, 2, 3}) {
        // One number serves as colour, strengthening and profession, so three cards cover three
        // values of each. The amount goes back to 1 because the fragments left it at 42.
        thing.color = thing.strengthenLv = thing.profession = kind;
        thing.amount = 1;
        thing.commonResID = thing.smallResID = "weapon0" + std::to_string(kind);
        sheet.place(thingCards(thing), "equipment");
    }
    // Uses the last piece of equipment, weapon03, once more, now with level -1 and its amount
    // shown as for a material. Only the small card is made, so it is placed without pair().
    thing.level = -1;
    auto missing = stage::make<SharePropsCard>();
    missing->initByUiData(thing, SharePropsCard::Amount::material);
    auto mask = ResManager::instance().getDispResByClassName("ReadMask");
    mask->setPosition(5, 5);
    missing->setAutoMcPic(mask);
    sheet.place(missing, "what the player lacks");
}

}  // namespace

int main(int count, char** words) {
    std::vector<std::string> names;
    double scale = 1;
    for (int i = 1; i < count; ++i) {
        // A "--scale" at the very end has no value and is taken as a name. A value that isn't a
        // number becomes 0 through atof and leads to the usage text below.
        if (words[i] == std::string("--scale") && i + 1 < count)
            scale = std::atof(words[++i]);
        else
            names.emplace_back(words[i]);
    }
    if (names.size() < 2 || scale <= 0) {
        std::cerr << "draw_cards GAME-FOLDER PICTURE.png [content/cards/LIST.json [ID…]] [--scale S]\n";
        return 2;
    }
    // The world has to exist before any card is made, because symbols and stage are fetched from
    // it.
    stage::World world({names[0], {}});
    StringTable::setLanguage(StringTable::EN);
    try {
        addSymbolClasses(world.get<stage::Symbols>());
        // The sheet is laid out in unscaled units, so dividing here and multiplying below keeps
        // the picture about 1600 wide. At 0.6 the sheet is some 2667 units wide and holds more
        // cards in a row.
        Sheet sheet(1600 / scale);
        if (names.size() > 2)
            showList(sheet, names[2], {names.begin() + 3, names.end()});
        else
            showSigns(sheet);
        // The stage opens only after the sheet is filled, because the picture's height depends on
        // what was placed.
        auto& stage = world.get<stage::Stage>();
        stage.open(
            {"", int(sheet.width * scale), int(sheet.height() * scale), stage::Stage::Window::Screen::none});
        stage.setBackground(0x2C1A0F);
        sheet.node->setScale(scale);
        stage.ui()->addChild(sheet.node);
        stage::Driver(stage).savePicture(names[1]);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
