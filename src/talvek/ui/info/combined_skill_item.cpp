/*
 * Draws combined skills as rows in a scrolling list. HeroCombinedSkill takes the skills by value,
 * works out the room below its own y, draws the guest and his large cards from them, and then
 * moves them into a list panel that makes a CombinedSkillItem for each. A row scales the main hero
 * and his partners to fit one line, and makePictureCard supplies their pictures. With no skills,
 * the old list is cleared and a notice shown in its place.
 */
#include "talvek/ui/info/combined_skill_item.h"

#include <algorithm>
#include <set>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/control/list_panel.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/core/util/look_up.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/card/share_simple_card_small.h"
#include "talvek/ui/share/hall_guest.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/share/ui_scroll_bar.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(HeroCombinedSkill)

namespace {

// All who take part, once each.
std::vector<stage::NodePointer> largeCardsOf(const std::vector<CombinedSkillUiData>& skills) {
    // Main heroes and partners are taken skill by skill, so the first six different pictures win
    // and later ones are dropped.
    constexpr std::size_t most = 6;
    std::vector<stage::NodePointer> cards;
    std::set<std::string> shown;
    const auto add = [&](ShareCardData hero) {
        // The picture id decides who counts as the same hero: A with B and C, then A with D, gives
        // A, B, C, D. The hero comes by value, so clearing his level below leaves the skill's own
        // data as it was.
        if (cards.size() == most || !shown.insert(hero.smallResID).second) return;
        hero.level = 0;
        const auto card = stage::make<ShareCardLarge>();
        card->initByUiData(hero);
        cards.push_back(card);
    };
    for (const auto& skill : skills) {
        add(skill.combinedMainCard);
        std::ranges::for_each(skill.combinedCardList, add);
    }
    return cards;
}

}  // namespace

stage::NodePointer makePictureCard(const ShareCardData& card) {
    auto small = stage::World::current().get<stage::Symbols>().create("PictureCard");
    small->child<ShareSimpleCardSmall>("card").setPic(card.initSmallPic());
    return small;
}

void CombinedSkillItem::initData(CombinedSkillUiData& skill) {
    setDisable(true);
    const auto& texts = StringTable::inst();
    auto& name = child<stage::TextField>("combined_skill_name");
    // English shows the bare name; other languages put the translated label and a colon before it.
    name.setText(StringTable::language() == StringTable::EN
                     ? skill.name
                     : texts.getStr(StringTable::UI_COMBINED_SKILL_TXT) + ":" + skill.name);
    name.setColour(skill.isActivation ? 0xFFFF00 : 0xFFFFFF);

    // Text and colour are set even when the line is hidden, so visibility hangs on
    // isShowActivation alone.
    auto& state = child<stage::TextField>("state");
    state.setVisible(skill.isShowActivation);
    state.setText(texts.getStr(skill.isActivation ? StringTable::UI_COMBINED_SKILL_IS_ACTIVATION_TXT
                                                  : StringTable::UI_COMBINED_SKILL_IS_NOT_ACTIVATION_TXT));
    state.setColour(skill.isActivation ? 0x00FF00 : 0xFFFFFF);
    child<stage::TextField>("description").setText(skill.description);

    auto& leader = child<ShareYellowGrid9>("main_card");
    leader.setCard(makePictureCard(skill.combinedMainCard));
    // The fewer take part, the larger they stand, on the line that joins them.
    constexpr double rowWidth = 620, side = 104, gap = 6, bond = 44, largest = 1.22;
    // The row has five frames, so further partners are neither measured nor drawn.
    const int partners = std::min(int(skill.combinedCardList.size()), COMBINED_SLOT_AMOUNT);
    // Leaves the leader's own x as a margin at both ends. With the leader at x 0 and five
    // partners, room is 620 - 44 - 30 = 546 and the scale 546 / 624 = 0.875; with one partner 570
    // / 208 would be 2.74, so 1.22 caps it. No partners still divides by one card.
    const double room = rowWidth - 2 * leader.x() - bond - gap * partners;
    const double scale = std::min(largest, room / (side * (partners + 1)));
    // The plus sign's y is the centre line of the row. It is read and never moved, like the
    // leader's x, so filling the row again gives the same layout.
    const double middle = child("plus").y(), top = middle - side * scale / 2;
    leader.setScale(scale);
    leader.setY(top);
    double x = leader.x() + side * scale;
    child("plus").setX(x + bond / 2);
    x += bond;
    for (int index = 0; index < COMBINED_SLOT_AMOUNT; ++index) {
        const auto* partner = findIn(skill.combinedCardList, index);
        auto& frame = child<ShareYellowGrid9>("card" + std::to_string(index));
        frame.setType(ShareYellowGrid9::HERO_SLOT);
        frame.setCard(partner ? makePictureCard(*partner) : nullptr);
        frame.setVisible(partner != nullptr);
        frame.setScale(scale);
        frame.setPosition(x, top);
        // Missing partners don't advance x, so after the loop it depends on the partners drawn,
        // and the joining line below takes its length from it.
        if (partner) x += side * scale + gap;
    }
    child("bond").setWidth(x - side - child("bond").x());
}

void HeroCombinedSkill::setSkills(std::vector<CombinedSkillUiData> skills, double screenHeight) {
    constexpr int width = 640, rowHeight = 248;
    // The list reaches from this node's y to the screen's lower edge, so the node must be in its
    // place before this call.
    const int height = int(screenHeight - y());
    child("list").removeChildren();
    child("txtEmpty").setVisible(skills.empty());
    const double rowsEnd = rowHeight * double(skills.size());
    showHallGuest(child("guest"), "", rowsEnd, height);
    showHallCards(child("guest"), largeCardsOf(skills), rowsEnd, height);
    if (skills.empty()) return;

    // The skills are moved away here; whatever reads them, such as the row count and the large
    // cards, has to come before.
    const auto list = stage::make<ListPanel>(std::move(skills), rowsOf<CombinedSkillItem>, this, rowHeight);
    list->setSize(width, height);
    child("list").addChild(
        stage::make<ScrollPanel>(list, stage::make<UIScrollBar>(), width, height,
                                 ScrollOptions{.amountPerPage = 0, .isShowPageNumber = false}));
    list->showList();
}

}  // namespace talvek
