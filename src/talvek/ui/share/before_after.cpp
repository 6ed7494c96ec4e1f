#include "talvek/ui/share/before_after.h"

#include <algorithm>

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
    showUnknown();
    child("data_mc.edge").setVisible(name() == "after_mc");
    child<ShareYellowGrid9>("card.card_slot").setPlusIconIsShow(hasPrompt_ && !card_);
    if (const auto* both = dynamic_cast<const BeforeAfter*>(parent())) both->fitPlaces();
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
        icon->setX(-icon->width() - index * std::min(iconStep, iconRoom / amount));
        icons.addChild(icon);
    }
}

void CardColumn::setPrompt(const std::string& text) {
    hasPrompt_ = !text.empty();
    showUnknown();
    child<stage::TextField>("prompt.prompt_txt").setText(text);
    child<ShareYellowGrid9>("card.card_slot").setPlusIconIsShow(hasPrompt_ && !card_);
}

// A frame without an outline of its own shows that something unknown will come.
void CardColumn::showUnknown() {
    child("card.unknown").setVisible(!card_ && !hasPrompt_ && !child("card.card_slot.slot_bg").visible());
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
    if (!sheet || !card_ || !card_->detailInfo) return;
    sheet->initData(card_->detailInfo, card_->picture);
    name() == "before_mc" ? sheet->show() : sheet->showLeft();
}

void BeforeAfter::showAlone(bool alone) {
    constexpr double side = 30, middle = 175;
    for (const char* part : {"arrow", "after_mc"}) child(part).setVisible(!alone);
    child("before_mc").setX(alone ? middle : side);
    child("rays").setVisible(alone);
}

// On a tall screen the cards grow with the panel. Two empty places also have the room that values would take.
void BeforeAfter::fitPlaces() const {
    constexpr double designHeight = 548, cardHeight = 264, cardsShare = 0.8, largest = 1.24;
    const double grown = std::max(child("panel").height() - designHeight, 0.0) * cardsShare / cardHeight;
    const bool isEmpty = !before().card_ && !after().card_;
    // Then the words stand below both.
    before().child("prompt").setX(isEmpty ? (after().x() - before().x()) / 2 : 0);
    for (const CardColumn* column : {&before(), &after()})
        column->child("card").setScale(isEmpty ? largest : std::min(1 + grown, largest));
}

void BeforeAfter::setPropertySheet(CardPropDetail& sheet) {
    before().sheet_ = after().sheet_ = std::static_pointer_cast<CardPropDetail>(sheet.shared_from_this());
}

}  // namespace talvek
