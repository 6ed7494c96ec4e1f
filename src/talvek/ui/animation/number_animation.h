#pragma once

#include <memory>

#include "talvek/ui/animation/value_run.h"

namespace talvek {

class ShareNumber;

// Counts a gain up in two seconds, and moves the total that the player holds along with it. Result screens
// keep one for each number, and start it once a result.
class NumberAnimation : public ValueRun {
  public:
    enum class Get { countsUp, countsDown };
    enum class Have { rises, falls };

    // `have`, the total, may be null.
    NumberAnimation(std::shared_ptr<ShareNumber> have, std::shared_ptr<ShareNumber> get,
                    Get getWay = Get::countsUp, Have haveWay = Have::rises);

    void start(int getNum);
    void stop();  // shows how it ends, at once and without the callback
    void registerStopCallback(stage::Callback<void()> callback) { stopCallback_ = std::move(callback); }

  private:
    void tick(double elapsed) override;
    void showHave(int counted);

    const std::shared_ptr<ShareNumber> haveObj_, getObj_;
    const Get getWay_;
    const Have haveWay_;
    int getNum_ = 0, getStart_ = 0, haveStart_ = 0;
    stage::Callback<void()> stopCallback_;
};

}  // namespace talvek
