/*
 * Runs the overlay through its states: hidden, moving while the sheet slides in, open, moving
 * again, and hidden. Both ends of a motion arrive through the callback given to play, and a tap
 * counts only while the sheet is open. The record and the card are let go on closing, so initData
 * comes before each show.
 */
#include "talvek/ui/card/card_prop_detail.h"

#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/card/card_prop_info.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(CardPropDetail)

CardPropDetail::CardPropDetail() : DisplayBase("CardPropDetail") {
    setVisible(false);
    setChildrenTakeTaps(false);
    listen(stage::on::tap, this, &CardPropDetail::onTap);
}

void CardPropDetail::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    screenHeight_ = height;
}

void CardPropDetail::initData(std::shared_ptr<const CardPropInfoData> data, stage::NodePointer card) {
    // The old card must go home first: returnCard works on card_, and would otherwise put the new
    // card in the old one's place.
    clear();
    data_ = std::move(data);
    card_ = std::move(card);
}

void CardPropDetail::show() {
    open({"CardPropDetailRightInfo", "CardPropDetailInfoShowAni", "CardPropDetailInfoHideAni", 136});
}

void CardPropDetail::showLeft() {
    open({"CardPropDetailLeftInfo", "CardPropDetailInfoLeftShowAni", "CardPropDetailInfoLeftHideAni", 504});
}

void CardPropDetail::open(const Side& side) {
    if (!data_ || state_ != State::hidden) return;
    side_ = side;
    sheet_ = stage::make<CardPropDetailInfo>(side.sheet);
    // The height comes before the data, since the sheet chooses its line heights by it. The card
    // is borrowed after both, for the arrow is placed by the finished board.
    sheet_->setSize(640, screenHeight_);
    sheet_->initData(*data_);
    setVisible(true);
    borrowCard();
    play(side.opening, &CardPropDetail::onOpened);
}

void CardPropDetail::play(const char* symbol, void (CardPropDetail::*ended)()) {
    state_ = State::moving;
    motion_ = stage::make<UIAnimation>(symbol);
    motion_->child("card_prop_detail").addChild(sheet_);
    motion_->registerStopCallback({this, ended});
    DisplayUtil::replaceContent(child("column.ani"), motion_);
}

void CardPropDetail::onTap() {
    if (state_ == State::open) play(side_.closing, &CardPropDetail::onClosed);
}

void CardPropDetail::onClosed() {
    // Cleared before the listener is told, so it finds the card back home and may open the overlay
    // again.
    clear();
    stopCallback_();
}

void CardPropDetail::clear() {
    // A motion that is cut short plays on unseen, and must not act on the next sheet when it ends.
    if (const auto motion = std::exchange(motion_, nullptr)) motion->registerStopCallback({});
    returnCard();
    child("column.ani").removeChildren();
    setVisible(false);
    state_ = State::hidden;
    data_ = nullptr;
    sheet_ = nullptr;
    card_ = nullptr;
}

// The card keeps its height on the screen, and steps aside for the sheet.
void CardPropDetail::borrowCard() {
    if (!card_ || !card_->parent()) return;
    auto& holder = child("column.card");
    const stage::Point place = card_->position();
    const double y = card_->parent()->toOther(place, holder).y;
    // Two points one unit apart show how much larger or smaller the overlay's units are. On a page
    // drawn at half size this gives 0.5.
    const double across = card_->parent()->toOther({place.x + 1, place.y}, holder).x -
                          card_->parent()->toOther(place, holder).x;
    // Noted before addChild changes the parent. The weak pointer lets the page go away meanwhile.
    cardHome_ = {card_->parent()->weak_from_this(), std::size_t(card_->indexInParent()), place,
                 card_->scaleX()};
    holder.addChild(card_);
    card_->setScale(card_->scaleX() * across);  // as large as it was, if that fits beside the sheet
    const double centreY = y + card_->height() / 2;
    constexpr double roomBesideSheet = 244;
    // A card 305 wide shrinks by 244 / 305 = 0.8. Its middle was taken before, so it stays at the
    // same height.
    if (card_->width() > roomBesideSheet) card_->setScale(card_->scaleX() * roomBesideSheet / card_->width());
    card_->setPosition(side_.cardCentreX - card_->width() / 2, centreY - card_->height() / 2);
    sheet_->setArrowY(centreY);
}

void CardPropDetail::returnCard() {
    // The parent is taken out of cardHome_, so a second call moves nothing.
    if (const auto parent = std::exchange(cardHome_.parent, {}).lock()) {
        parent->addChildAt(card_, cardHome_.index);
        card_->setPosition(cardHome_.position.x, cardHome_.position.y);
        card_->setScale(cardHome_.scale);
    }
    child("column.card").removeChildren();
}

}  // namespace talvek
