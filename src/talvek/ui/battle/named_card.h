#pragma once

#include "stage/node.h"

namespace talvek {

struct ShareCardData;

// A small card with its name beneath: what a stage may drop, and what it has dropped.
class NamedCard : public stage::Node {
  public:
    static constexpr double WIDTH = 104, ROW_HEIGHT = 150;

    explicit NamedCard(const ShareCardData& card);
};

// How a card that was won comes in: the node that holds it flies to its place.
void playWonCard(const stage::NodePointer& holder);

}  // namespace talvek
