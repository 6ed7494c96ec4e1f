/*
 * Shows what a lineup slot holds besides its hero: four framed items in HeroSlotGear, and the text
 * of a war book in ArtOfWarInfoBox. Both are filled by a single call and keep none of the data, so
 * they must be filled again after a change. The gearCard overloads turn an item, or the lack of
 * one, into an optional card, which lets setGear treat equipment and book alike.
 */
#include "talvek/ui/info/hero_slot_gear.h"

#include "stage/text_field.h"
#include "talvek/game/constant.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/artofwar/book_stats_data.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/equip/equip_looks.h"
#include "talvek/ui/equip/equip_ui_data.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(HeroSlotGear)
TALVEK_SYMBOL(ArtOfWarInfoBox)

namespace {

std::optional<ShareCardData> gearCard(const std::shared_ptr<EquipUiData>& equip) {
    return equip ? std::optional(equipCardData(*equip)) : std::nullopt;
}

std::optional<ShareCardData> gearCard(const ArtOfWarUiData* book) {
    if (!book) return std::nullopt;
    ShareCardData card;
    card.type = Constant::CARD_TYPE_ARTOFWAR_BOOK;
    card.color = book->color;
    card.commonResID = book->commonResID;
    card.smallResID = book->smallResID;
    return card;
}

}  // namespace

void HeroSlotGear::setGear(const EquipGroupUiData& equips, const ArtOfWarUiData* book, Places places) {
    // The first entry names the frame and also, with "_mouse" added, its tap area, so the two must
    // be named alike in the symbol.
    const std::tuple<std::string, std::string_view, std::optional<ShareCardData>> frames[] = {
        {"helmet", ShareYellowGrid9::HEAD_SLOT, gearCard(equips.helmet)},
        {"armor", ShareYellowGrid9::ARMOR_SLOT, gearCard(equips.armor)},
        {"weapon", ShareYellowGrid9::WEAPON_SLOT, gearCard(equips.weapon)},
        {"artofwar", ShareYellowGrid9::SKILL_SLOT, gearCard(book)},
    };
    for (const auto& [name, ground, data] : frames) {
        const auto card = data ? stage::make<SharePropsCard>() : nullptr;
        if (card) card->initByUiData(*data);
        auto& frame = child<ShareYellowGrid9>(name);
        frame.setType(ground);
        frame.setCard(card);
        frame.setPlusIconIsShow(!card && places == Places::changeable);
        // Does not depend on the card: a filled place takes taps too, so that its item can be
        // changed.
        child(name + "_mouse").setVisible(places == Places::changeable);
    }
}

void ArtOfWarInfoBox::setBook(const ArtOfWarUiData& book) {
    child<stage::TextField>("artofwar_name")
        .setText(StringTable::inst().getStr(StringTable::UI_LEADER_SKILL_TXT) + ": " + book.name);

    // With 3 the team line ends in "(x3)"; with 0 the count is left out.
    const int sharers = book.slotHeroteamIsSameNum;
    auto& team = child<stage::TextField>("artofwar_team_info");
    team.setText(joinWords({book.teamAddPropName, sharers > 0 ? "(x" + std::to_string(sharers) + ")" : ""}));
    team.setColour(book.teamIsSameAndSlot2 ? 0x00FF00 : 0xFFFFFF);

    // Only the first entry is shown. A book may yield none, and front() on an empty list is
    // undefined, hence the checks.
    const auto stats = bookStats(book, StatWording::levelUp);
    child<stage::TextField>("artofwar_prop_info").setText(stats.empty() ? "" : stats.front().label);
    child<stage::TextField>("artofwar_prop_num").setText(stats.empty() ? "" : stats.front().gain());
}

}  // namespace talvek
