#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "stage/node.h"

namespace stage {

// The visible nodes below the root that a path means, the likeliest first. Each part of the path is looked
// for at any depth inside the one before:
//     PanelHome.btnLevelup
//     PanelMail."Take all"       the text that says so (or, failing that, contains it)
//     MailItem#2.btnTake         the second one in reading order
//     MailItem:"Welcome".btnTake the one in which that text stands
// Throws std::invalid_argument for a place below 1.
std::vector<NodePointer> findVisible(const Node& root, std::string_view path);

// All texts that are shown inside a node, in their order, a line each.
std::string visibleTexts(const Node& node);

}  // namespace stage
