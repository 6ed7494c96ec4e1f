#pragma once

#include <deque>
#include <memory>
#include <string>

#include "talvek/core/display/display_base.h"

namespace talvek {

class UIAnimation;

// Short notices that go by themselves, one after another.
class PanelSimpleConfirm : public DisplayBase {
  public:
    PanelSimpleConfirm();
    void setSize(double width, double height) override;

    // False, and the text is lost, when too many wait already.
    bool showAni(const std::string& str);

  private:
    void showNext();

    std::shared_ptr<UIAnimation> clip_;
    std::deque<std::string> txtList_;
    static constexpr std::size_t txtListLen_ = 10;
    bool idle_ = true;
    double width_ = 640;
};

}  // namespace talvek
