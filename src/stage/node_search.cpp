/*
 * Looks nodes up by a path and gathers the texts that a node shows. A Selector eats one part from
 * the front of the path and searches everything below a root for it; findVisible repeats that,
 * with the first hit of each part as the root for the next. The texts come from one walk over the
 * visible nodes, which also serves to match a name that is given with a text.
 */
#include "stage/node_search.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <deque>
#include <stdexcept>

namespace stage {

namespace {

void collectTexts(const Node& node, std::string& texts) {
    if (!node.visible()) return;
    if (const auto shown = node.shownText(); !shown.empty())
        texts.append(texts.empty() ? "" : "\n").append(shown);
    for (const auto& child : node.children()) collectTexts(*child, texts);
}

// "Lv 1" doesn't stand in "Lv 12".
bool hasWords(std::string_view text, std::string_view words) {
    // A place splits a word when letters or digits stand on both sides. For "Lv 1" in "Lv 12" the
    // end is place 4, between "1" and "2", so that find doesn't count.
    const auto isInWord = [&](size_t place) {
        return place > 0 && place < text.size() && std::isalnum(uint8_t(text[place - 1])) &&
               std::isalnum(uint8_t(text[place]));
    };
    for (size_t place = text.find(words); place != text.npos; place = text.find(words, place + 1)) {
        if (!isInWord(place) && !isInWord(place + words.size())) return true;
    }
    return false;
}

// One part of a path: name, "text", name:"text", each with or without #place.
struct Selector {
    std::string_view name, text;
    size_t place = 0;  // from 1; 0 for any

    // Takes it from the path's beginning.
    explicit Selector(std::string_view& path) {
        // A count past the end, npos among them, takes all that is left, so a missing delimiter
        // needs no case of its own.
        const auto take = [&](size_t count) {
            const auto taken = path.substr(0, count);
            path.remove_prefix(taken.size());
            return taken;
        };
        name = take(path.find_first_of(".#:\""));
        if (path.starts_with(':')) take(1);
        if (path.starts_with('"')) {
            take(1);
            text = take(path.find('"'));
            take(1);
        }
        if (path.starts_with('#')) {
            // Of "#2.btnTake" this takes "#2" and keeps "2" in digits. Without a number place
            // stays 0 and the check below throws.
            const auto digits = take(path.find('.')).substr(1);
            std::from_chars(digits.data(), digits.data() + digits.size(), place);
            if (place == 0) throw std::invalid_argument("Places count from #1");
        }
        take(1);
    }

    bool matches(const Node& node) const {
        if (name.empty()) return !text.empty() && hasWords(node.shownText(), text);
        if (node.name() != name) return false;
        std::string texts;
        if (!text.empty()) collectTexts(node, texts);
        // Without a text both strings are empty, and hasWords accepts empty words at once, so the
        // name alone decides.
        return hasWords(texts, text);
    }

    // Names nearest to the root first; texts topmost first, since a dialog may repeat what lies beneath it.
    std::vector<NodePointer> below(const Node& root) const {
        std::vector<NodePointer> found;
        for (std::deque<NodePointer> waiting(root.children().begin(), root.children().end());
             !waiting.empty();) {
            const auto node = std::move(waiting.front());
            waiting.pop_front();
            if (!node->visible() || node->alpha() <= 0) continue;
            if (matches(*node)) found.push_back(node);
            // Children at the back give breadth first, for names. At the front they come before
            // their parent's siblings, which keeps texts in tree order until the reversal below.
            waiting.insert(name.empty() ? waiting.begin() : waiting.end(), node->children().begin(),
                           node->children().end());
        }
        if (name.empty()) {
            std::ranges::reverse(found);
            const auto isExact = [&](const auto& node) { return node->shownText() == text; };
            if (std::ranges::any_of(found, isExact)) std::erase_if(found, std::not_fn(isExact));
        }
        if (place == 0) return found;
        // Rounding y lets nodes of one row, say at 99.8 and 100.2, sort by x.
        std::ranges::stable_sort(found, {}, [](const auto& node) {
            const Rect bounds = node->boundsIn(node->topmost());
            return std::pair(std::round(bounds.y), bounds.x);
        });
        return place <= found.size() ? std::vector{found[place - 1]} : std::vector<NodePointer>();
    }
};

}  // namespace

std::vector<NodePointer> findVisible(const Node& root, std::string_view path) {
    auto found = Selector(path).below(root);
    while (!found.empty() && !path.empty()) found = Selector(path).below(*found.front());
    return found;
}

std::string visibleTexts(const Node& node) {
    constexpr std::string_view noBreakSpace = "\u00A0";
    std::string texts;
    collectTexts(node, texts);
    for (auto place = texts.find(noBreakSpace); place != texts.npos; place = texts.find(noBreakSpace, place))
        texts.replace(place, noBreakSpace.size(), " ");  // they look alike
    return texts;
}

}  // namespace stage
