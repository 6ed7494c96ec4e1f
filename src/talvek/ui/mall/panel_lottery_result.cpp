/*
 * Lays drawn cards face down and turns them in a chain. Each result first clears the last one,
 * then lays its cards, fills the extra rows and calls revealNext, which starts one card and has
 * frame 10 of that card call it again. When revealed_ reaches the number of cards, the extras are
 * shown and the chain ends. cards_ keeps the order of the reveal, and a tap clears everything and
 * closes the panel at any moment.
 */
#include "talvek/ui/mall/panel_lottery_result.h"

#include "stage/clip.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/text_markup.h"
#include "stage/world.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/ui/card/lottery_ani.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelLotteryResult)

namespace {

constexpr int firstRareColour = 4;

bool isRare(const ShareCardData& card) {
    return card.color >= firstRareColour;
}

}  // namespace

// A drawn card that lies face down until its reveal begins. At the clip's end it turns, and its name appears.
class LotteryCard : public stage::Clip {
  public:
    // The base is initialised first, so it can still read card; after the move the body has to use
    // card_. The node must be a text field, since the cast doesn't check it.
    LotteryCard(ShareCardData card, stage::NodePointer nameField)
        : Clip(isRare(card) ? "LotteryRareCard" : "LotteryPlainCard"),
          card_(std::move(card)),
          nameField_(std::static_pointer_cast<stage::TextField>(std::move(nameField))) {
        constexpr stage::Colour omens[]{0xC068FF, 0xFFB040, 0xFF4636};  // purple, orange, red
        // Colour 4 takes the first omen, 5 the second, and 6 or more the third.
        if (isRare(card_)) child("omen").setTint(omens[std::min(card_.color - firstRareColour, 2)]);
    }

    void begin() {
        reveal_ = stage::make<LotteryAni>();  // now, so that its face is drawn before it turns
        reveal_->setCard(card_);
        reveal_->child("rays").setVisible(isRare(card_));
        play();
    }

    void remove() {
        stop();
        // The name field belongs to the place and stays for the next draw, so its text has to be
        // emptied here.
        nameField_->setText("");
        removeFromParent();
    }

  protected:
    void ended() override {
        child("face").addChild(reveal_);
        // The field reads markup, so special characters in the name are escaped before the count
        // is added with a real tag.
        std::string name = stage::escapeMarkup(card_.name);
        if (card_.amount > 1) name += " <font color='#FFCC00'>x" + std::to_string(card_.amount) + "</font>";
        nameField_->setMarkup(name);
        // It is read when the face is seen, not before.
        constexpr int faceFrame = 10;
        nameField_->setAlpha(0);
        reveal_->whenAtFrame(faceFrame, {this, "name", [this](stage::Clip&) { nameField_->setAlpha(1); }});
        if (isRare(card_)) SoundManager::instance().play("skill_light");
    }

  private:
    ShareCardData card_;
    std::shared_ptr<LotteryAni> reveal_;
    std::shared_ptr<stage::TextField> nameField_;
};

PanelLotteryResult::PanelLotteryResult() : DisplayBase("PanelLotteryResult") {
    listen(stage::on::tap, this, &PanelLotteryResult::close);
}

void PanelLotteryResult::setOneLotteryResult(const ShareCardData& card,
                                             const std::vector<LotteryExtraLine>& extras) {
    clear();
    // A common soldier comes in plain light, a legend with gold and rays.
    child("festive").setVisible(isRare(card));
    lay(card, "table.one_card");
    setExtras(extras);
    // One card needs no suspense: the extras are seen at once, while with ten they wait for the
    // last card.
    showExtras();
    revealNext();
}

void PanelLotteryResult::setTenLotteryResult(const std::vector<ShareCardData>& cards,
                                             const std::vector<LotteryExtraLine>& extras) {
    constexpr std::size_t places = 10;
    clear();
    child("festive").setVisible(true);
    for (std::size_t index = 0; index < std::min(cards.size(), places); ++index)
        lay(cards[index], "table.ten_card.place" + std::to_string(index));
    setExtras(extras);
    revealNext();
}

void PanelLotteryResult::lay(const ShareCardData& card, const std::string& place) {
    cards_.push_back(stage::make<LotteryCard>(card, child(place).find("name")));
    child(place).child("card").addChild(cards_.back());
}

void PanelLotteryResult::setExtras(const std::vector<LotteryExtraLine>& extras) {
    auto& rows = child("table.extraMc.getMc");
    for (const auto& extra : extras) {
        const auto row = stage::World::current().get<stage::Symbols>().create("LotteryGetExtraData");
        row->child<stage::TextField>("txt").setText(extra.text);
        row->child<stage::TextField>("num").setText(std::to_string(extra.number));
        // Each row goes below those already there: rows 30 high stand at 0, 30 and 60. This relies
        // on clear having emptied the list.
        row->setY(row->height() * double(rows.children().size()));
        rows.addChild(row);
    }
}

void PanelLotteryResult::showExtras() {
    child("table.extraMc").setVisible(!child("table.extraMc.getMc").children().empty());
}

void PanelLotteryResult::revealNext() {
    constexpr int nextCardFrame = 10;
    // Without any cards this holds on the first call, so the extras still appear.
    if (revealed_ == cards_.size()) return showExtras();
    auto& card = *cards_[revealed_++];
    card.whenAtFrame(nextCardFrame, {this, "next card", [this](stage::Clip&) { revealNext(); }});
    card.begin();
    SoundManager::instance().play(SoundManager::MUSIC_CARD_UPDATED);
}

void PanelLotteryResult::clear() {
    for (const auto& card : cards_) card->remove();
    cards_.clear();
    revealed_ = 0;
    child("table.extraMc.getMc").removeChildren();
    child("table.extraMc").setVisible(false);
}

void PanelLotteryResult::removedFromStage() {
    DisplayBase::removedFromStage();
    // This halts the chain too, since the next card is called from a frame of the one that is
    // playing.
    for (const auto& card : cards_) card->stop();
}

void PanelLotteryResult::close() {
    clear();
    removeFromParent();
    // Raised last, so that a handler finds the panel already empty and taken down.
    invokeCallback(DisplayEvent(EVENT_PANEL_LOTTERY_RESULT_CONFIRM_CLICK));
}

}  // namespace talvek
