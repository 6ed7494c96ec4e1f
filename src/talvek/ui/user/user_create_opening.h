#pragma once

#include "stage/node.h"

namespace talvek {

// How the war began, told to a new player. Once it is told, the next tap goes on.
class UserCreateOpening : public stage::Node {
  public:
    explicit UserCreateOpening(stage::Callback<void()> finished);

    void playAuto();

  private:
    void onToldAll();
    void onTap();

    stage::Callback<void()> finished_;
    bool isTold_ = false;
};

}  // namespace talvek
