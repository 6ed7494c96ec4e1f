#pragma once

#include <deque>
#include <string>

#include "stage/node.h"

namespace talvek {

// The frame rate and the memory in use, as numbers and as a graph of the last second. Development mode only.
class FPS : public stage::Node {
  public:
    FPS();

    static std::string memoryText(double bytes);

  private:
    class Graph;

    void addedToStage() override;
    void place();
    void onFrame();

    std::shared_ptr<Graph> graph_;
    int frames_ = 0;
    double lastText_ = 0, lastFrame_ = 0;
};

}  // namespace talvek
