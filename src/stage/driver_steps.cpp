/*
 * Turns lines of text into calls of the driver. play reads the lines, and perform takes the first
 * word as the verb, looks it up in steps_ and hands the remaining words to the step found, which
 * reads its own arguments from them in order. A step leaves its reply in answer_ for play to
 * print, and tells of failure by throwing.
 */
#include <algorithm>
#include <cstdlib>
#include <istream>
#include <ostream>

#include <SDL_keycode.h>

#include "stage/album.h"
#include "stage/driver.h"
#include "stage/log.h"
#include "stage/stage.h"
#include "stage/world.h"

// The driver's steps in words.
namespace stage {

namespace {

constexpr const char* blanks = " \t\r";

// Text of nothing but blanks comes out empty: the first search finds nothing, so all of it is
// removed, and npos plus 1 in the second is 0.
std::string_view trimmed(std::string_view text) {
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    return text.substr(0, text.find_last_not_of(blanks) + 1);
}

}  // namespace

// Cuts at the first space outside quotes and keeps the quotes: Row:"Some text".button 5 gives
// Row:"Some text".button and leaves the 5. An unclosed quote takes the rest of the line; with
// nothing left the word is empty.
std::string Driver::Words::next() {
    left_ = trimmed(left_);
    size_t end = 0;
    for (bool isQuoted = false; end < left_.size() && (isQuoted || left_[end] != ' '); ++end) {
        if (left_[end] == '"') isQuoted = !isQuoted;
    }
    const std::string word(left_.substr(0, end));
    left_.remove_prefix(end);
    return word;
}

std::string Driver::Words::rest() {
    return std::string(trimmed(std::exchange(left_, {})));
}

// Only the first character decides, so a name that begins with a digit or a minus counts as a
// number.
bool Driver::Words::isAtNumber() const {
    return trimmed(left_).find_first_of("-0123456789") == 0;
}

double Driver::Words::number(double otherwise) {
    return isAtNumber() ? std::atof(next().c_str()) : otherwise;
}

// A missing x is caught too: number then takes nothing, and the check for y meets the same word.
Point Driver::Words::point() {
    const double x = number(0);
    if (!isAtNumber()) throw Failure("Two numbers are missing");
    return {x, number(0)};
}

void Driver::addStep(std::string usage, std::function<void(Words&)> perform) {
    steps_.push_back({std::move(usage), std::move(perform)});
}

void Driver::addSteps() {
    addStep("tap NAME | tap X Y",
            [this](Words& words) { words.isAtNumber() ? tap(words.point()) : tap(words.rest()); });
    addStep("double NAME (taps it twice)", [this](Words& words) { doubleTap(words.rest()); });
    addStep("press X Y", [this](Words& words) { press(words.point()); });
    addStep("move X Y", [this](Words& words) { move(words.point()); });
    addStep("release X Y", [this](Words& words) { release(words.point()); });
    addStep("drag FROM TO [MS] (each a NAME or X Y)", [this](Words& words) {
        const auto place = [&] { return words.isAtNumber() ? words.point() : middleOf(words.next()); };
        // Both calls take words from the same line, so their order matters; the two are
        // initialized from left to right.
        const Point from = place(), to = place();
        drag(from, to, words.number(200));
    });
    addStep("type NAME TEXT", [this](Words& words) {
        // One word, so a name with spaces needs quotes, while the text after it keeps any quotes
        // it has.
        const auto path = words.next();
        type(path, words.rest());
    });
    addStep("scroll AREA NAME", [this](Words& words) {
        const auto area = words.next();
        scrollTo(area, words.rest());
    });
    addStep("back", [this](Words&) {
        stage_.keyPressed(SDLK_AC_BACK);
        frame();
    });
    addStep("keyboard HEIGHT", [this](Words& words) {
        stage_.keyboardShown(words.number(0));
        frame();
    });
    addStep("open LINK", [this](Words& words) {
        stage_.invoked(words.rest());
        frame();
    });
    addStep("drop FILE (on the window; from the game's folder)", [this](Words& words) {
        World::current().get<Album>().onDrop(World::current().settings.installation / words.rest());
        frame();
    });
    addStep("step [MS]", [this](Words& words) { step(words.number(1000)); });
    addStep("wait NAME [MS]", [this](Words& words) {
        const auto path = words.next();
        waitFor(path, words.number(10'000));
    });
    addStep("gone NAME [MS]", [this](Words& words) {
        const auto path = words.next();
        waitUntilGone(path, words.number(10'000));
    });
    addStep("expect NAME TEXT", [this](Words& words) {
        const auto path = words.next();
        expect(path, words.rest());
    });
    addStep("absent NAME", [this](Words& words) {
        if (const auto path = words.rest(); sees(path)) throw Failure("\"" + path + "\" is to be seen");
    });
    addStep("text NAME", [this](Words& words) { answer_ = text(words.rest()); });
    addStep("tree [NAME [DEPTH]]", [this](Words& words) {
        const auto path = words.next();
        answer_ = tree(path, int(words.number(100)));
    });
    addStep("save FILE.png", [this](Words& words) { savePicture(words.rest()); });
    addStep("help", [this](Words&) {
        for (const auto& known : steps_) answer_ += known.usage + "\n";
        answer_ +=
            "A NAME is like PanelHome.btnLevelup, \"Some text\", Row#2 or Row:\"Some text\".button\n"
            "What follows two blanks and # is a remark.";
    });
}

void Driver::perform(const std::string& line) {
    // Two blanks are asked for because a # may belong to a name, as in Row#2. The words are a view
    // into the line, which has to last until the step is done.
    Words words(std::string_view(line).substr(0, line.find("  # ")));
    const auto verb = words.next();
    if (verb.empty() || verb[0] == '#') return;
    const auto found =
        std::ranges::find(steps_, verb, [](const Step& known) { return Words(known.usage).next(); });
    if (found == steps_.end()) throw Failure("Unknown step \"" + verb + "\"; try help");
    found->perform(words);
}

int Driver::play(std::istream& steps, std::ostream& answers, OnFailure onFailure) {
    int failures = 0;
    // Asks the stage first, so no further line is waited for once it is closing.
    for (std::string line; !stage_.closing() && std::getline(steps, line);) {
        try {
            perform(line);
            // Emptied as it is printed, or the next step would repeat it.
            if (!answer_.empty()) answers << printable(std::exchange(answer_, {})) << std::endl;
        } catch (const std::exception& error) {
            ++failures;
            answers << "failed: " << line << "\n  " << printable(error.what()) << std::endl;
            if (onFailure == OnFailure::stop) break;
        }
    }
    return failures;
}

}  // namespace stage
