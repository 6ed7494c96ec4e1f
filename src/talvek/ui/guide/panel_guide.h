#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/ui/guide/guide_spot_data.h"

namespace talvek {

class UIAnimation;

// A pointer of the tutorial: it highlights one spot, and only that spot takes a tap. The UI root shows it
// and blocks everything beneath.
class PanelGuide : public DisplayBase {
  public:
    using Callback = stage::Callback<void()>;

    void setSize(double, double) override {}  // it is as large as what it points at
    // The pointer lies on the visible node of that path, and moves with it. Until there is one, it stays
    // where it was put. Its hand keeps within a screen of that size.
    void setTarget(std::string path, stage::Point screen);
    bool isOnTarget() const { return !target_.expired(); }
    void registerStopCallback(Callback callback) { stopCallback_ = std::move(callback); }
    void registerUIMainStopCallback(Callback callback) { uiMainStopCallback_ = std::move(callback); }
    virtual void pointAgain() {}  // the player has tapped elsewhere
    // For the one that can be either.
    virtual void setGuideType(GuideShape shape) { shape_ = shape; }

  protected:
    PanelGuide(std::string_view symbol, GuideShape shape) : DisplayBase(symbol), shape_(shape) {}

    void addedToStage() override;
    void removedFromStage() override;

    GuideShape shape() const { return shape_; }
    // The clip of that name waits until `play` shows it, and then tells its end.
    void prepare(std::string_view clip, Callback ended = {});
    void play(std::string_view clip);
    void conceal(std::string_view clip);

    enum class Tapped { no, yes };
    // The pointer has gone: first the UI root lifts the block, then the tutorial goes on.
    void finish(Tapped tapped);

  private:
    struct Hand {
        stage::Rect place;  // that it points at
        stage::Point tip;
        double right = 1, down = 1;  // -1 where it reaches to the left or up
    };

    void follow();
    void fitTo(stage::Point size);
    stage::Rect fixedPlace() const;  // while no target can be seen
    void layHand(const stage::Rect& place);
    Hand handFor(const stage::Rect& place) const;

    GuideShape shape_;
    std::string targetPath_;
    stage::Point screen_;
    std::weak_ptr<stage::Node> target_;
    Hand hand_;
    GlobalTimer::Id following_ = 0;
    Callback stopCallback_, uiMainStopCallback_;
};

// A ring around a button, and a hand that shows the tap. It takes taps once the ring has closed.
class PanelGuideCircle : public PanelGuide {
  public:
    PanelGuideCircle();
    void show() override;
    void hide() override;
    void pointAgain() override;
    void hideAni();

  private:
    void onShown();
};

// A frame around a row of a list.
class PanelGuideRectangle : public PanelGuide {
  public:
    PanelGuideRectangle();
    void show() override;
    void pointAgain() override;
    void hideAni();
};

// A ring or a frame that only suggests: left alone for three seconds, it goes and leads nowhere.
class PanelGuideNoClick : public PanelGuide {
  public:
    PanelGuideNoClick();
    void show() override;
    void hide() override;
    void hideAni();

  private:
    void playNew(std::string_view circle, std::string_view rectangle, Callback ended);
    void onShown();
    void onTap();
    void stopShowing();

    GlobalTimer::Id patience_ = 0;
    bool isHiding_ = false;
    Tapped tapped_ = Tapped::no;
};

}  // namespace talvek
