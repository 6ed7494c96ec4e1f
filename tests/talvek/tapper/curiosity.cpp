/*
 * Finds what can be tapped on the stage and chooses the next tap, drawn towards what has been
 * tried least. findTapTargets walks the visible nodes, gives each target a path as its name and a
 * spot where a tap really reaches it. Curiosity remembers targets by that path from one choice to
 * the next, so the path must stay the same when a screen is opened again. It also learns which
 * targets a tap brought up, and so finds its way back to places with something new.
 */
#include "tests/talvek/tapper/curiosity.h"

#include <algorithm>
#include <cmath>

#include "stage/input_field.h"

namespace tests {

namespace {

constexpr int rowsToldApart = 5;  // further rows of a list count as the last of these
// Counted in letters, not in words.
constexpr size_t wordsOfADialog = 28;

bool listensToFingers(const stage::Node& node) {
    return node.hasListeners(stage::on::tap) || node.hasListeners(stage::on::press) ||
           node.hasListeners(stage::on::release);
}

void collectLetters(const stage::Node& node, std::string& letters) {
    if (!node.visible() || letters.size() >= wordsOfADialog) return;
    for (const char letter : node.shownText()) {
        // Digits are left out, so a question that differs only in a number keeps its name. The
        // cast is needed because isalpha is undefined for negative characters.
        if (std::isalpha(uint8_t(letter)) && letters.size() < wordsOfADialog) letters += letter;
    }
    for (const auto& child : node.children()) collectLetters(*child, letters);
}

// One panel shows all questions, so they are told apart by their first words.
std::string nameInPath(const stage::Node& node) {
    if (node.name() != "PanelCommonConfirm") return node.name();
    std::string letters;
    collectLetters(node, letters);
    return node.name() + ":" + letters;
}

struct TargetSearch {
    stage::Stage& stage;
    sandbox::Dice& dice;
    std::vector<TapTarget> found;
    std::map<std::string, int> namesakes;

    // The path is passed by value, so a branch cannot alter that of its neighbours. It starts
    // afresh at each panel, which is therefore called the same wherever it hangs.
    void search(const stage::Node& node, std::string path) {
        if (!node.visible()) return;
        const auto& name = node.name();
        if (name.starts_with("Panel") || name.starts_with("UIMain")) path.clear();
        if (!name.empty()) path += (path.empty() ? "" : ".") + nameInPath(node);
        if (listensToFingers(node)) add(node, path);
        if (!node.childrenTakeTaps()) return;
        for (const auto& child : node.children()) search(*child, path);
    }

    // Any spot will do: a holder may listen for all its children, and a button may be half covered.
    void add(const stage::Node& node, const std::string& path) {
        const auto area = node.shownBounds().cutBy({0, 0, stage.width(), stage.height()});
        if (area.empty()) return;
        // First a random spot, then the middle. With x 100, width 40 and a roll of 0.25 the first
        // is 100 + 40 * 0.25 = 110, the second 120. A node that is covered at both is left out for
        // this time.
        for (const double spread : {1.0, 0.0}) {
            const stage::Point position{area.x + area.width * (0.5 + spread * (dice.real() - 0.5)),
                                        area.y + area.height * (0.5 + spread * (dice.real() - 0.5))};
            if (!node.contains(stage.touchedAt(position).get())) continue;
            // The first namesake keeps the bare path and the second gets "#2". From the fifth on
            // all are "#5" and share one memory, so long lists do not look endlessly new.
            const int place = std::min(++namesakes[path], rowsToldApart);
            return found.push_back({place == 1 ? path : path + "#" + std::to_string(place), position,
                                    dynamic_cast<const stage::InputField*>(&node) != nullptr});
        }
    }
};

}  // namespace

std::vector<TapTarget> findTapTargets(stage::Stage& stage, sandbox::Dice& dice) {
    TargetSearch search{stage, dice};
    for (const auto& branch : stage.root().children()) search.search(*branch, "");
    return search.found;
}

// Needs at least one target, and returns a reference into the caller's list. The entries of known_
// must stay where they are when others are added, because chosen_ and leadsTo point to them.
const TapTarget& Curiosity::choose(const std::vector<TapTarget>& targets, sandbox::Dice& dice) {
    ++choices_;
    if (chosen_) chosen_->leadsTo.clear();
    std::vector<double> weights;
    for (const auto& target : targets) {
        Known& known = known_[target.path];
        // Whatever was not there at the previous choice counts as brought up by the last tap. At
        // choice 8, a target last seen at 7 is old, while one last seen at 5 is a result. A path
        // that occurs twice is added once, as lastSeen is already 8 the second time.
        if (chosen_ && known.lastSeen < choices_ - 1) chosen_->leadsTo.push_back(&known);
        known.lastSeen = choices_;
        // Three taps leave 1 / 4 = 0.25, but a target that leads to something untried still gets
        // 0.6, and one a step further away 0.36. Looking through a known door thus beats repeating
        // a worn one.
        known.appeal = 1.0 / (1 + known.taps);
        for (const Known* next : known.leadsTo) known.appeal = std::max(known.appeal, 0.6 * next->appeal);
        // The cube widens the gap: 1 stays 1, 0.6 becomes 0.216 and 0.25 about 0.016. Nothing
        // falls to zero, so every target can still be chosen.
        weights.push_back(std::pow(known.appeal, 3));
    }
    const TapTarget& target = targets[size_t(dice.weighted(weights))];
    chosen_ = &known_[target.path];
    ++chosen_->taps;
    return target;
}

}  // namespace tests
