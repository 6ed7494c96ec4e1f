#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "talvek/core/display/display_base.h"
#include "talvek/ui/animation/value_run.h"

namespace talvek {

class CardPropDetail;
struct CardPropInfoData;

// One side of a BeforeAfter: a name, a large card in a frame, and up to four values. A tap on the values
// opens the card's property sheet. It begins as an empty frame.
class CardColumn : public DisplayBase {
  public:
    static constexpr int LINE_AMOUNT = 4;
    static constexpr stage::Colour PLAIN = 0xFFFFFF, CHANGED = 0x00FF00;

    struct Line {
        std::string label;
        std::string value = {};  // may have markup
        stage::Colour colour = PLAIN;
        std::string icon = {};  // art that is shown `icons` times, in place of a value
        int icons = 0;
    };
    struct Card {
        stage::NodePointer picture;  // any large card, at its full size
        std::string name;
        int strengthenLv = 0;
        std::optional<int> highStrengthenLv = {};  // shown in place of the stars
        std::vector<Line> lines = {};
        std::shared_ptr<const CardPropInfoData> detailInfo = {};
    };

    CardColumn();

    void setCard(std::optional<Card> card);  // nullopt empties the column
    // What the empty column asks for, under a plus sign. Taps on its children "card" and "prompt" are the
    // page's to hear.
    void setPrompt(const std::string& text);
    void setExpectation(const std::string& text);  // what will come into the empty column
    // Darkens the card and says why, until the next setCard. The text may have markup.
    void cover(const std::string& reason);
    void glow(stage::Callback<void()> ended = {});
    void showProperties();  // what a tap on the values does
    stage::NodePointer picture() const { return card_ ? card_->picture : nullptr; }

  private:
    friend class BeforeAfter;

    void showLine(stage::Node& row, const Line& line);

    std::optional<Card> card_;
    bool hasPrompt_ = false;
    std::weak_ptr<CardPropDetail> sheet_;
};

// A card as it is and as it will be, side by side on a panel of 624 × 548: evolving, strengthening,
// tempering, breaking through, fusing. While nothing is known to come after it, a card stands alone in the
// middle. What the step costs stands below it and is the page's own.
//
//     <BeforeAfter name="before_after" x="8" y="centre-76"/>
//
//     view.setPropertySheet(panel.child<CardPropDetail>("ani"));
//     view.before().setCard({{.picture = largeCard, .name = equip.name, .lines = {{hpLabel, "120"}}}});
//     view.after().setCard(std::nullopt);
//     slots.afterBeats(0, {this, "glow", [this] { view().before().glow(); }});
class BeforeAfter : public DisplayBase {
  public:
    BeforeAfter() : DisplayBase("BeforeAfter") { arrange(); }

    CardColumn& before() const { return child<CardColumn>("before_mc"); }
    CardColumn& after() const { return child<CardColumn>("after_mc"); }
    // The right card has just come of the left one. It stands in the middle and looks as it did before, until
    // it shows its new self; then it steps aside for the next one.
    void beginChange(const stage::NodePointer& earlier);
    void showChanged();
    void endChange();
    void stopChange();       // at once, when something else is shown
    void extend(double by);  // downwards, beyond the height that the page gives it
    // The screen's overlay. Without one, a tap on the values does nothing.
    void setPropertySheet(CardPropDetail& sheet);

  private:
    friend class CardColumn;
    class StepAside;
    void arrange() const;

    double extension_ = 0;
    bool isChanging_ = false;
    std::unique_ptr<ValueRun> stepAside_;
};

}  // namespace talvek
