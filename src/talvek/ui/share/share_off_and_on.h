#pragma once

#include "stage/node.h"

namespace talvek {

// A switch: it flips with each tap and tells its new state.
class ShareOffAndOn : public stage::Node {
  public:
    ShareOffAndOn();

    void registerClickCallback(stage::Callback<void(bool)> callback) { clickCallback_ = std::move(callback); }
    void setOffAndOn(bool on);  // tells nobody

  private:
    void tapped();

    stage::Callback<void(bool)> clickCallback_;
};

}  // namespace talvek
