/*
 * Fills a row of the fragment list from one FragmentUiData: the frozen state, the name and
 * quality, a newly made FragmentCard, the icons for a hero or for equipment, and last the counts.
 * canUse is taken as it stands, both to freeze the row and to colour the required number, so
 * checkValid has to run before a row is filled.
 */
#include "talvek/ui/fragment/fragment_item.h"

#include <array>
#include <ranges>

#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/game/constant.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/item/props_summary.h"

namespace talvek {

using stage::TextField;

void FragmentCard::initByFragmentUiData(const FragmentUiData& fragment) {
    initColor(fragment.color);
    ShareCardData art;
    art.type = fragment.type;
    art.smallResID = fragment.icon;
    DisplayUtil::replaceContent(child("heroIcon"), art.initSmallPic());
    child("level").setVisible(false);
    child("lv_icon").setVisible(false);
}

void FragmentItem::initData(FragmentUiData& fragment) {
    setDisable(!fragment.canUse);
    child<TextField>("fragmentName").setText(fragment.name);
    CardUtil::showRowQuality(*this, fragment.color);
    const auto card = stage::make<FragmentCard>();
    card->initByFragmentUiData(fragment);
    DisplayUtil::replaceContent(child("card_small"), card);

    const bool isHero = fragment.type == Constant::CARD_TYPE_HERO_FRAGMENTS;
    // For a scroll, profession is the kind of equipment, so it picks the slot icon, and the
    // profession holder gets no picture.
    DisplayUtil::replaceContent(child("strengthenRound"), isHero ? CardUtil::getStrengthenSmallRound(0)
                                                                 : equipSlotIcon(fragment.profession));
    DisplayUtil::replaceContent(child("profession"),
                                isHero ? CardUtil::getProfessionSmallPic(fragment.profession) : nullptr);
    child("heroTxt01").setVisible(isHero);
    child("equipTxt01").setVisible(!isHero);
    showAmounts(fragment);
}

void FragmentItem::showAmounts(const FragmentUiData& fragment) {
    child<TextField>("userFragmentAmountNum").setText(std::to_string(fragment.userAmount));
    child<TextField>("commonFragmentNum").setText(std::to_string(fragment.usableCommonAmount()));

    auto& required = child<TextField>("required.fragmentRequireAmountNum");
    required.setText(std::to_string(fragment.requireAmount));
    required.setColour(fragment.canUse ? 0x00FF00 : 0xFF0000);
    std::array line{&child("required.txt01"), static_cast<stage::Node*>(&required), &child("required.kind")};
    if (StringTable::language() == StringTable::JP) std::ranges::reverse(line);
    // The words are placed from the last to the first, so that the line ends at x 0 with gaps of
    // 4. Widths of 30, 20 and 50 put the last at -50, the middle at -74 and the first at -108. The
    // number has its text by now, as its width is read here.
    double right = 0;
    for (auto* word : line | std::views::reverse) {
        word->setX(right - word->width());
        right = word->x() - 4;
    }
}

}  // namespace talvek
