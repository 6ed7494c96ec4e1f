#pragma once

#include <cstdint>
#include <deque>
#include <memory>

#include "talvek/core/display/display_base.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

class ListPanel;

struct ScrollOptions {
    int amountPerPage = 20;  // of a list; 0 for all records on one page
    bool isShowPageNumber = true;
    bool bgOptimize = true;     // at lower picture quality, long lists get a plain ground
    bool backwardShow = false;  // begins at the end
};

// A window onto something larger, a list or a long text, that a finger or a mouse wheel moves. It follows a
// vertical drag, rolls on after a quick one and springs back from beyond an end; a list of several pages is
// turned by a swipe, and dots show where it is. What moves no further than a tap reaches the content.
//
//     auto scroll = stage::make<ScrollPanel>(list, stage::make<UIScrollBar>(), 640, 700);
//
// A list takes drags as soon as all its rows are there.
class ScrollPanel : public DisplayBase {
  public:
    ScrollPanel(stage::NodePointer body, stage::NodePointer bar, int width, int height,
                const ScrollOptions& options = {});

    const stage::NodePointer& body() const { return scrollBody_; }
    int pageIndex() const;
    int pageAmount() const;
    int innerHeight() const;
    void refreshPageNumber();

    // Another visible height.
    void setSize(double width, double height) override;
    void hide() override;
    void destroy() override;

  protected:
    void addedToStage() override;

  private:
    enum class Direction { none, horizontal, vertical };

    // Where a finger is and when, in stage units and milliseconds.
    struct Moment {
        int x = 0, y = 0;
        std::int64_t time = 0;
    };
    // The latest steps of a vertical drag tell how fast it was.
    struct Step {
        int distance;
        std::int64_t duration, time;
    };
    struct Gesture {
        Moment start, last;
        int finger = 0;
        double scale = 1;  // stage units to one of the panel's own
        int bodyX = 0, bodyY = 0;
        int sumX = 0, sumY = 0;
        Direction direction = Direction::none;
        std::deque<Step> steps;
    };

    int windowHeight() const;
    void fitWindow();
    int minY() const;
    int maxY() const { return 0; }
    bool isTap() const { return childrenTakeTaps(); }

    void awaitGesture();
    void pressed(stage::PointerEvent& event);
    void moved(stage::PointerEvent& event);
    void released(stage::PointerEvent& event);
    void left(stage::PointerEvent& event);
    void lifted(stage::PointerEvent& event);
    void endGesture();
    void wheelTurned(stage::PointerEvent& event);

    bool follow(const Moment& now);
    void dragVertically(const Moment& now);
    double speedOfRelease(std::int64_t now) const;
    void turnPage(const Moment& now);

    void startRoll();
    void stopRoll();
    void autoRollScrollPanelAni();
    void roll();
    void springBack();

    void bodyBuilt();
    void calculateScrollBar();

    int outerWidth_, outerHeight_;
    stage::NodePointer scrollBody_;  // null when there was nothing to make a panel of
    ListPanel* list_ = nullptr;      // the same, when it is a list
    stage::NodePointer scrollBodyContainer_, scrollBar_, pageNumbers_;
    std::shared_ptr<stage::Box> scrollBodyContainerMask_, inductionZone_;
    bool showPageNumber_;
    bool showsSingleRecords_ = false;  // a page for each

    int pageTurnDis_ = 0;
    double pageTurnSpeed_ = 0;
    int clickDistance_ = 40;

    Gesture gesture_;
    double easingSpeed_ = 0;
    int rollAniCount_ = 0;
    GlobalTimer::Id rolling_ = 0;
    bool isReturn_ = false;
};

}  // namespace talvek
