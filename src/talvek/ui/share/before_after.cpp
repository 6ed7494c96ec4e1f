/*
 * Shows one or two card columns and moves between their layouts. arrange() works the layout out
 * from the columns' cards, the right column's words and isChanging_, so what alters these calls it
 * afterwards. A change runs through beginChange, showChanged and endChange; the last starts a
 * StepAside, which slides the right column to its place and then arranges the page again.
 * stopChange ends all this at once.
 */
#include "talvek/ui/share/before_after.h"

#include <algorithm>
#include <cmath>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/ui/card/card_prop_detail.h"
#include "talvek/ui/share/feed_slots.h"
#include "talvek/ui/share/hero_title.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(CardColumn)
TALVEK_SYMBOL(BeforeAfter)

namespace {

// The middle is halfway between the two sides: (30 + 320) / 2 = 175.
constexpr double leftColumn = 30, middleColumn = 175, rightColumn = 320;

}  // namespace

// The changed card goes to the right, and then the place for the next one is there.
class BeforeAfter::StepAside : public ValueRun {
  public:
    explicit StepAside(const BeforeAfter& page) : page_(page) { begin(); }

  private:
    void tick(double elapsed) override {
        constexpr double lasts = 220;
        const double way = std::min(elapsed / lasts, 1.0);
        // Starts fast and slows towards the end: at half the time three quarters of the way are
        // done, which puts x at 283.75.
        page_.after().setX(std::lerp(middleColumn, rightColumn, way * (2 - way)));
        if (way < 1) return;
        end();
        // By now isChanging_ is false, so this brings back the left column and the arrow.
        page_.arrange();
    }

    const BeforeAfter& page_;
};

CardColumn::CardColumn() : DisplayBase("CardColumn") {
    child("data_mc.mouse_mc").listen(stage::on::tap, this, &CardColumn::showProperties);
    setCard(std::nullopt);
}

void CardColumn::setCard(std::optional<Card> card) {
    card_ = std::move(card);
    child("card.card_mc").removeChildren();
    child("card.cover").setVisible(false);
    child("title").setVisible(card_.has_value());
    child("data_mc").setVisible(card_.has_value());
    child("prompt").setVisible(!card_);
    child("data_mc.edge").setVisible(name() == "after_mc");
    child<ShareYellowGrid9>("card.card_slot").setPlusIconIsShow(hasPrompt_ && !card_);
    // card_ must be set by now, as arrange() reads it, and an emptied column needs this too, so it
    // stands before the return. In a column without a BeforeAfter as parent the cast gives null
    // and nothing is arranged.
    if (const auto* both = dynamic_cast<const BeforeAfter*>(parent())) both->arrange();
    if (!card_) return;

    // The property sheet returns a borrowed card to its holder. Each card has a holder of its own, so one
    // that was replaced meanwhile has nowhere to return to.
    const auto holder = stage::make<stage::Node>();
    card_->picture->setScale(child("card.card_slot").scaleX());
    holder->addChild(card_->picture);
    child("card.card_mc").addChild(holder);

    child<HeroTitle>("title").setCard(card_->name, card_->strengthenLv, card_->highStrengthenLv);
    for (int index = 0; index < LINE_AMOUNT; ++index) {
        auto& row = child("data_mc.line" + std::to_string(index));
        // Rows without a line are hidden, and lines beyond the fourth are not shown.
        row.setVisible(index < std::ssize(card_->lines));
        if (row.visible()) showLine(row, card_->lines[std::size_t(index)]);
    }
}

void CardColumn::showLine(stage::Node& row, const Line& line) {
    constexpr int mostIcons = 8;
    constexpr double iconStep = 25, iconRoom = 112;
    row.child<stage::TextField>("label").setText(line.label);
    auto& value = row.child<stage::TextField>("value");
    value.setColour(line.colour);
    value.setMarkup(line.value);

    auto& icons = row.child("icons");
    icons.removeChildren();
    const int amount = std::min(line.icons, mostIcons);
    for (int index = 0; index < amount; ++index) {
        const auto icon = stage::World::current().get<stage::Symbols>().createPicture(line.icon);
        // Icons run leftwards from the row's right end and move closer when there are many: four
        // stand 25 apart, eight 112 / 8 = 14. With none the loop does not run, so nothing is
        // divided by zero.
        icon->setX(-icon->width() - index * std::min(iconStep, iconRoom / amount));
        icons.addChild(icon);
    }
}

void CardColumn::setPrompt(const std::string& text) {
    // Remembered beyond the next setCard, so the plus sign comes back when the column is emptied
    // again. setExpectation writes the same text but leaves the sign as it was.
    hasPrompt_ = !text.empty();
    child<stage::TextField>("prompt.prompt_txt").setText(text);
    child<ShareYellowGrid9>("card.card_slot").setPlusIconIsShow(hasPrompt_ && !card_);
}

void CardColumn::setExpectation(const std::string& text) {
    child<stage::TextField>("prompt.prompt_txt").setText(text);
    // The right column's words decide whether arrange() shows that column, so new words need a new
    // layout.
    if (const auto* both = dynamic_cast<const BeforeAfter*>(parent())) both->arrange();
}

void CardColumn::cover(const std::string& reason) {
    child<stage::TextField>("card.cover.reason").setMarkup(reason);
    child("card.cover").setVisible(true);
}

void CardColumn::glow(stage::Callback<void()> ended) {
    playCardEffect(child("card.card_slot"), card_ ? "CardLargeEffect4" : "CardLargeEffectGone",
                   std::move(ended));
}

void CardColumn::showProperties() {
    const auto sheet = sheet_.lock();
    // The sheet is held weakly and may be gone; an empty column or a card without details has
    // nothing to open either.
    if (!sheet || !card_ || !card_->detailInfo) return;
    sheet->initData(card_->detailInfo, card_->picture);
    name() == "before_mc" ? sheet->show() : sheet->showLeft();
}

// On a tall screen the cards grow with the panel. An empty place also has the room that values would take.
void BeforeAfter::arrange() const {
    constexpr double designHeight = 548, cardHeight = 264, cardsShare = 0.8;
    constexpr double largest = 1.24, emptyScale = 1.3, largestEmpty = 1.6;
    // A card or mere words on the right are enough to show both sides. Otherwise the left column
    // stands alone in the middle; during a change it is hidden, and the right one takes the
    // middle.
    const bool isExpected =
        after().card_ || !after().child<stage::TextField>("prompt.prompt_txt").text().empty();
    const bool isEmpty = !isExpected && !before().card_;
    child("arrow").setVisible(isExpected && !isChanging_);
    child("rays").setVisible(!isExpected || isChanging_);
    before().setVisible(!isChanging_);
    before().setX(isExpected ? leftColumn : middleColumn);
    after().setVisible(isExpected);
    after().setX(isChanging_ ? middleColumn : rightColumn);

    // Alone, the words have the panel's width.
    constexpr double columnWidth = 274, wordsWidth = 250, allWordsWidth = 540;
    auto& words = before().child<stage::TextField>("prompt.prompt_txt");
    words.setWidth(isEmpty ? allWordsWidth : wordsWidth);
    // Keeps the words centred on the column: x is 12 at the normal width and -133 when they reach
    // out on both sides.
    words.setX((columnWidth - words.width()) / 2);

    // Turns four fifths of the extra height into scale. A panel of 614 has 66 more, so 66 * 0.8 /
    // 264 = 0.2: cards stand at 1.2, an empty place at 1.5. A lower panel does not shrink them.
    const double grown = std::max(child("panel").height() - designHeight, 0.0) * cardsShare / cardHeight;
    for (const CardColumn* column : {&before(), &after()})
        column->child("card").setScale(isEmpty ? std::min(emptyScale + grown, largestEmpty)
                                               : std::min(1 + grown, largest));
}

void BeforeAfter::extend(double by) {
    constexpr double above = 0.45, aboveWords = 0.4;  // the shares of it that lie there
    // The argument is the whole extension, not a step: 100 and then 150 adds 50 the second time,
    // and 0 takes it all back.
    const double more = by - std::exchange(extension_, by);
    child("panel").setHeight(child("panel").height() + more);
    auto& words = before().child("prompt.prompt_txt");
    // The words lie inside the left column and also get its shift: for 100 more they move 40
    // within it, while the column moves 45.
    words.setY(words.y() + more * aboveWords);
    for (stage::Node* part : {&child("rays"), static_cast<stage::Node*>(&before())})
        part->setY(part->y() + more * above);
    arrange();
}

void BeforeAfter::beginChange(const stage::NodePointer& earlier) {
    // A card still stepping aside from the last change would go on moving the right column.
    stepAside_.reset();
    isChanging_ = true;
    arrange();
    if (!earlier) return;
    earlier->setName("earlier");
    // Laid over the new card under a name that showChanged looks for. setCard clears this node, so
    // the new card must be set on the right column before the change begins.
    after().child("card.card_mc").addChild(earlier);
    after().child("data_mc").setVisible(false);
}

void BeforeAfter::showChanged() {
    if (const auto earlier = after().find("card.card_mc.earlier")) earlier->removeFromParent();
    after().child("data_mc").setVisible(after().card_.has_value());
}

void BeforeAfter::stopChange() {
    stepAside_.reset();
    isChanging_ = false;
}

void BeforeAfter::endChange() {
    // After stopChange a late call ends here and does not set the card moving.
    if (!isChanging_) return;
    isChanging_ = false;
    stepAside_ = std::make_unique<StepAside>(*this);
}

void BeforeAfter::setPropertySheet(CardPropDetail& sheet) {
    // Both columns hold the sheet weakly, so the page does not keep it alive. It must already be
    // owned by a shared pointer.
    before().sheet_ = after().sheet_ = std::static_pointer_cast<CardPropDetail>(sheet.shared_from_this());
}

}  // namespace talvek
