/*
 * Writes war book data into the named children of list rows and page blocks. Each initData takes
 * one record and sets texts, pictures, visibility and positions from it, without raising events.
 * The helpers keep the rows alike: bookCardData turns a book into the card that its pictures are
 * made from, and bookStats supplies the labelled values. Where a position depends on a text's
 * width, the text has to be set first.
 */
#include "talvek/ui/artofwar/book_rows.h"

#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/artofwar/panel_art_of_war.h"
#include "talvek/ui/battlearray/battle_array_item_slots.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/card/share_simple_card_small.h"
#include "talvek/ui/equip/equip_looks.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/hero/hero_summary.h"
#include "talvek/ui/share/parchment.h"
#include "talvek/ui/share/reward_strip.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_exp.h"

namespace talvek {

using stage::TextField;

namespace {

// Shared by the library, sale and level-up rows, so their clips need the same child names under
// "head".
void showRowHead(stage::Node& row, const ArtOfWarUiData& book) {
    row.child<SharePropsCard>("head.card_mc").initByUiData(bookCardData(book));
    CardUtil::showRowQuality(row.child("head"), book.color);
    row.child<TextField>("head.book_name").setText(book.name);
    row.child<TextField>("head.teamAddProp_name").setText(book.teamAddPropName);
}

void showRowExp(ShareExp& bar, const ArtOfWarUiData& book) {
    // Both bounds are strict, which also rules out a maximum of 0 before the division below.
    const bool hasExp = book.bookCurrExp > 0 && book.bookCurrExp < book.bookMaxExp;
    bar.setExpWidth(155);
    bar.setLvupExp(0);
    // 30 of 120 gives 0.25. Without the cast the integer division would give 0.
    bar.setCurExp(hasExp ? double(book.bookCurrExp) / book.bookMaxExp : 0);
    bar.setAlpha(hasExp ? 1 : 0.35);  // an empty one says little
}

void showWearer(stage::Node& block, const ArtOfWarUiData& book) {
    // The slot is passed on even when it is negative, as it is for a book that nobody wears.
    showSlotLabel(block.child("slot_label"), book.artOfWarInSlot);
    block.child<TextField>("wearer").setText(book.artOfWarInSlotHeroName);
}

// Sets the colour in both cases, so a field that is filled again does not keep the earlier one.
void showGoodOrBad(TextField& field, const std::string& text, bool isGood) {
    field.setText(text);
    field.setColour(isGood ? 0x00FF00 : 0xFF0000);
}

// A currency has no card of its own in the offer, so a card with just the type is made for it;
// other rewards bring theirs in cardUiData.
stage::NodePointer offerPicture(const ArtOfWarLetterExchangeUiData& offer) {
    for (const std::int32_t type :
         {Constant::CURRENCY_TYPE_CASH, Constant::CURRENCY_TYPE_MONEY, Constant::CURRENCY_TYPE_ENERGY}) {
        if (offer.rewardType != type) continue;
        ShareCardData currency;
        currency.type = type;
        return makeRewardCard(currency);
    }
    return makeSmallCard(offer.cardUiData);
}

}  // namespace

// The card carries no name, so callers write that themselves, through showBookName or the row
// head.
ShareCardData bookCardData(const ArtOfWarUiData& book) {
    ShareCardData card;
    card.type = card.profession = Constant::CARD_TYPE_ARTOFWAR_BOOK;
    card.level = book.lvCurr;
    card.color = book.color;
    card.smallResID = book.smallResID;
    card.commonResID = book.commonResID;
    return card;
}

stage::NodePointer makeSmallBookCard(const ArtOfWarUiData& book) {
    return makeSmallCard(bookCardData(book));
}

void showBookName(stage::Node& block, const ArtOfWarUiData& book) {
    block.child<TextField>("book_name").setText(book.name);
    block.child<TextField>("book_name").setColour(CardUtil::getQualityColor(book.color));
}

// The block needs children from line0 up to the number asked for. With two stats and four lines,
// line2 and line3 are hidden; stats beyond the last line are left out.
void showBookStats(stage::Node& block, const ArtOfWarUiData& book, int lines) {
    const auto stats = bookStats(book, StatWording::page);
    for (int index = 0; index < lines; ++index) {
        auto& line = block.child("line" + std::to_string(index));
        line.setVisible(index < std::ssize(stats));
        // The flag was just set from the number of stats, so this also guards the index below.
        if (!line.visible()) continue;
        line.child<TextField>("label").setText(stats[std::size_t(index)].label);
        line.child<TextField>("value").setText(stats[std::size_t(index)].gain());
    }
}

void ArtOfWarBookItem::initData(ArtOfWarUiData& book) {
    setDisable(!book.isEnabled);
    showRowHead(*this, book);
    child<TextField>("level").setText(std::to_string(book.lvCurr) + "/" + std::to_string(book.lvMax));
    showRowExp(child<ShareExp>("exp"), book);
    // At the highest level there is nothing left to fill, so the bar goes.
    child("exp").setVisible(book.lvCurr < book.lvMax);
    showWearer(*this, book);
    // The series stands at the row's end, or before the hero who reads the book.
    constexpr int rowEnd = 600, readersStart = 454;
    child("head.teamAddProp_name").setX(book.artOfWarInSlot < 0 ? rowEnd : readersStart);
    child<BattleArrayItemSlots>("slots").setBattleArray(book.battleArray);
}

void ArtOfWarBookSellItem::initData(ArtOfWarUiData& book) {
    // The mark is read from the record, so a choice has to be stored there to outlast the next
    // filling of the row.
    setCheckState(book.isSelected);
    showRowHead(*this, book);
    showRowExp(child<ShareExp>("exp"), book);
    child<TextField>("price").setText(std::to_string(book.priceSell));
}

void ArtOfWarLvupItem::initData(ArtOfWarUiData& book) {
    setDisable(!book.isEnabled);
    setCheckState(book.isSelected);
    showRowHead(*this, book);
    const auto stats = bookStats(book, StatWording::row);
    // There is room for the first stat only, and front() may not be called on an empty list.
    child<TextField>("property")
        .setText(stats.empty() ? "" : stats.front().label + " " + stats.front().gain());
    child<TextField>("swallow_exp_num").setText(std::to_string(book.swallowExp));
}

void ArtOfWarBookDetailItem::initData(const ArtOfWarUiData& book) {
    child<ShareCardLarge>("card").initByUiData(bookCardData(book));
    showBookName(*this, book);
    showBookStats(*this, book, 4);
    // The well is as high as its values, and the wearer follows it.
    constexpr int lines = 4, lineHeight = 37, fullWell = 170;
    // Two stats free 37 * 2 = 74, so the well is 96 high and the wearer moves up by 74. The clamp
    // keeps the well at 170 when there are more than four. The 4 passed to showBookStats has to
    // agree with lines.
    const int free = lineHeight * std::max(lines - int(bookStats(book, StatWording::page).size()), 0);
    child("well").setHeight(fullWell - free);
    child("worn").setY(-free);
    child("worn.worn_txt").setVisible(book.artOfWarInSlot >= 0);
    child("worn.not_worn_txt").setVisible(book.artOfWarInSlot < 0);
    showWearer(child("worn"), book);
    writeOnParchment(*this, book.description);

    child("team").setVisible(book.teamAddProp);
    child("no_team").setVisible(!book.teamAddProp);
    // The team texts keep their former content here, unseen because their parent is hidden.
    if (!book.teamAddProp) return;
    ShareCardData icon = bookCardData(book);
    // The icon is the book's own card with another small picture, so the book's colour stays.
    icon.smallResID = book.teamAddPropCardResId;
    child<ShareSimpleCardSmall>("team.icon").setPic(icon.initSmallPic());
    child<TextField>("team.name").setText(book.teamAddPropName);
    child<TextField>("team.description").setText(book.teamAddPropDescription);
}

void ArtOfWarLetterExchangeItem::initData(ArtOfWarLetterExchangeUiData& offer) {
    constexpr double roomForNeeds = 11, moneyWidth = 130;
    // 3 of 5 letters is too few, 5 of 5 is enough. A ConditionMax of 0 is met from the start, and
    // the progress is then hidden below.
    const bool hasLetters = offer.CompleteCondition >= offer.ConditionMax;
    const bool isOpen = hasLetters && offer.moneyIsEnough && offer.cashIsEnough;
    setDisable(!isOpen);
    for (const char* name : {"open_mask", "open_state"}) child(name).setVisible(isOpen);
    for (const char* name : {"frozen_mask", "frozen_state"}) child(name).setVisible(!isOpen);

    DisplayUtil::replaceContent(child("card_mc"), offerPicture(offer));
    child<TextField>("texts.bonus_name").setText(offer.name);
    child<TextField>("texts.bonus_description").setText(offer.description);
    // The texts move up by 11 when a price in money or cash has to fit as well.
    child("texts").setY(offer.needMoney > 0 || offer.needCash > 0 ? -roomForNeeds : 0);

    auto& letters = child<TextField>("progress.num");
    showGoodOrBad(letters, std::to_string(offer.CompleteCondition) + "/" + std::to_string(offer.ConditionMax),
                  hasLetters);
    // Placed from the width of the text just written, so that longer numbers push the letter
    // further left: a width of 40 gives -78.
    child("progress.letter").setX(-letters.textWidth() - 38);
    showGoodOrBad(child<TextField>("needMc.money.num"), std::to_string(offer.needMoney), offer.moneyIsEnough);
    showGoodOrBad(child<TextField>("needMc.cash.num"), std::to_string(offer.needCash), offer.cashIsEnough);
    child("progress").setVisible(offer.ConditionMax > 0);
    child("needMc.money").setVisible(offer.needMoney > 0);
    child("needMc.cash").setVisible(offer.needCash > 0);
    // Cash stands after the money, or in its place at 0 when no money is asked.
    child("needMc.cash").setX(offer.needMoney > 0 ? moneyWidth : 0);
}

void ArtOfWarChangeHeroItem::initData(const ArtOfWarHeroUiData& row) {
    setDisable(!row.hero.isEnabled);
    child<HeroSummary>("summary").initData(row.hero);
    // The changes take the place of the summary's lower line.
    for (const auto& part : child("summary").children()) {
        // Compares a y inside the summary with one inside the row, which fits only while the
        // summary lies at the row's top. The 1 allows for small differences in placing.
        if (part->y() >= child("line0").y() - 1) part->setVisible(false);
    }
    showSlotLabel(child("slot_label"), row.inSlot);

    const auto changes = bookStatChanges(row.changes);
    // Has to follow the loop above, which may have hidden the slots with the rest of the lower
    // line; this decides last.
    child("summary.slots").setVisible(changes.size() < 2);  // the second one needs their place
    for (const std::size_t index : {0u, 1u}) {
        // Two lines at most: a third change would not be shown.
        auto& line = child("line" + std::to_string(index));
        line.setVisible(index < changes.size());
        if (!line.visible()) continue;
        const BookStat& change = changes[index];
        line.child<TextField>("label").setText(change.label);
        // The mark follows the label with a gap of 8, so a label 60 wide puts it at 68.
        line.child("mark").setX(line.child<TextField>("label").textWidth() + 8);
        line.child("mark.up").setVisible(change.value > 0);
        line.child("mark.down").setVisible(change.value < 0);
        showGoodOrBad(line.child<TextField>("mark.number"), change.magnitude(), change.value > 0);
    }
}

}  // namespace talvek
