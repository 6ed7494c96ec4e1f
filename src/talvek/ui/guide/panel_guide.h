#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

// A pointer of the tutorial: it highlights one spot, and only that spot takes a tap. The UI root places it
// and blocks everything beneath.
class PanelGuide : public DisplayBase {
  public:
    using Callback = stage::Callback<void()>;
    enum class Shape { circle = 1, rectangle = 2 };

    using DisplayBase::DisplayBase;

    void registerStopCallback(Callback callback) { stopCallback_ = std::move(callback); }
    void registerUIMainStopCallback(Callback callback) { uiMainStopCallback_ = std::move(callback); }
    // For the one that can be either.
    virtual void setGuideType(Shape) {}

  protected:
    enum class Tapped { no, yes };
    // The pointer has gone: first the UI root lifts the block, then the tutorial goes on.
    void finish(Tapped tapped) {
        const auto uiMain = uiMainStopCallback_, stop = stopCallback_;
        uiMain();
        hide();
        if (tapped == Tapped::yes) stop();
    }

  private:
    Callback stopCallback_, uiMainStopCallback_;
};

// Somebody who explains the next step of the tutorial. A tap anywhere sends him away.
class GuideSpeaker : public DisplayBase {
  public:
    using Callback = stage::Callback<void()>;

    using DisplayBase::DisplayBase;

    virtual void setBossInfo(const std::string& name, const std::string& txt) = 0;
    virtual void setPic(stage::NodePointer portrait) = 0;  // or none
    void registerShowStopCallback(Callback callback) { showStopCallback_ = std::move(callback); }
    void registerStopCallback(Callback callback) { stopCallback_ = std::move(callback); }

  protected:
    Callback showStopCallback_, stopCallback_;
};

}  // namespace talvek
