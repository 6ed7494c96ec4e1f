#pragma once

#include <memory>

#include "talvek/core/display/display_base.h"

namespace talvek {

class CardPropDetailInfo;
class UIAnimation;
struct CardPropInfoData;

// The overlay that lists a large card's properties: the screen darkens, a sheet slides out beside the card,
// and a tap anywhere closes it. It borrows the card from its page meanwhile, and puts it back where it was.
//
// A screen lays `<CardPropDetail name="ani"/>` over its pages and passes its size on. Then:
//
//     overlay.initData(hero.detailInfo, card);
//     overlay.show();
class CardPropDetail : public DisplayBase {
  public:
    CardPropDetail();

    void setSize(double width, double height) override;
    void initData(std::shared_ptr<const CardPropInfoData> data, stage::NodePointer card);
    // The sheet stands to the right of the card, or to its left. Without a record nothing happens.
    void show() override;
    void showLeft();
    void registerStopCallback(stage::Callback<void()> callback) { stopCallback_ = std::move(callback); }
    // Closes at once, and tells nobody.
    void clear();

  private:
    struct Side {
        const char *sheet, *opening, *closing;  // symbols
        double cardCentreX;
    };
    enum class State { hidden, moving, open };

    void open(const Side& side);
    void play(const char* symbol, void (CardPropDetail::*ended)());
    void onOpened() { state_ = State::open; }
    void onTap();
    void onClosed();
    void borrowCard();
    void returnCard();

    State state_ = State::hidden;
    Side side_{};
    double screenHeight_ = 960;
    std::shared_ptr<const CardPropInfoData> data_;
    std::shared_ptr<CardPropDetailInfo> sheet_;
    std::shared_ptr<UIAnimation> motion_;  // the last one that brought the sheet in or took it away
    stage::Callback<void()> stopCallback_;

    stage::NodePointer card_;
    struct {
        std::weak_ptr<stage::Node> parent;
        std::size_t index = 0;
        stage::Point position;
        double scale = 1;
    } cardHome_;
};

}  // namespace talvek
