#pragma once

#include <filesystem>
#include <functional>
#include <iosfwd>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "stage/node.h"

namespace stage {

class Stage;

// Plays the client without a person: it taps what stands on the screen by its name, types, lets time pass and
// reads what a player would see. Tests use it, and so does anybody who plays from a terminal.
//
// The clock is stepped from now on. Before each frame the driver waits until nothing is on its way any more,
// no picture, no download, no answer of a server on this machine, so every run goes the same way. In real
// time it waits for nothing: so one measures how long a player does.
class Driver : public Listener {
  public:
    enum class Time { stepped, real };
    explicit Driver(Stage& stage, Time time = Time::stepped);

    // Something a player can't do: tap what isn't there, what is hidden or covered.
    struct Failure : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    // The first visible node that the path means, anywhere; node_search.h shows what a path can say.
    NodePointer find(std::string_view path) const;
    Node& node(std::string_view path) const;
    bool sees(std::string_view path) const { return find(path) != nullptr; }
    int count(std::string_view path) const { return int(findAll(path).size()); }
    // All texts inside a node, in their order, a line each.
    std::string text(std::string_view path) const;
    // Fails unless the node's texts contain this one.
    void expect(std::string_view path, std::string_view wanted);

    // How much game time tapping, typing, scrolling and `expect` give to what isn't there yet.
    double patience = 0;

    void frame();
    void step(double milliseconds);
    // The clock jumps, as after a device's sleep: a day costs no more than a second.
    void skip(double milliseconds);
    // Plays on until `holds` says so; fails when that takes longer than so much game time.
    void until(const std::function<bool()>& holds, std::string_view what, double limit = 10'000);
    void waitFor(std::string_view path, double limit = 10'000);
    void waitUntilGone(std::string_view path, double limit = 10'000);

    // Taps the middle of what the node shows. Fails when something else lies on top of it.
    void tap(std::string_view path) { tap(tapable(path)); }
    bool canTap(std::string_view path) const { return obstacle(path).empty(); }
    void tap(Point position);
    // Taps twice, as quickly as a finger does. Any other tap waits until it is no part of a double one.
    void doubleTap(std::string_view path, double pause = 80) { doubleTap(tapable(path), pause); }
    void doubleTap(Point position, double pause = 80);
    void press(Point position);
    void move(Point position);
    void release(Point position);
    void drag(Point from, Point to, double milliseconds = 200);
    Point middleOf(std::string_view path) const;
    void type(std::string_view path, const std::string& text);  // in place of what stands there
    // Turns the wheel over the area until the node is in view. It turns no pages.
    void scrollTo(std::string_view area, std::string_view path);

    // The visible tree below a node: names, kinds, places, texts.
    std::string tree(std::string_view path = {}, int depth = 100) const;
    // Saves nothing in a world that nobody watches.
    void savePicture(const std::string& file);
    std::filesystem::path picturesFolder;  // where relative file names lead

    // Steps in words, one a line; `help` lists them. Returns the number of steps that failed. With
    // `keepGoing` a failed step is told and the next one read, otherwise it ends the run.
    enum class OnFailure { stop, keepGoing };
    int play(std::istream& steps, std::ostream& answers, OnFailure onFailure);

  protected:
    // What follows a step's verb. Spaces between quotes don't end a word.
    class Words {
      public:
        explicit Words(std::string_view line) : left_(line) {}
        std::string next();
        std::string rest();
        bool isAtNumber() const;
        double number(double otherwise);
        Point point();

      private:
        std::string_view left_;
    };
    // The usage begins with the verb: "wait NAME [MS]".
    void addStep(std::string usage, std::function<void(Words&)> perform);

  private:
    struct Step {
        std::string usage;
        std::function<void(Words&)> perform;
    };

    std::vector<NodePointer> findAll(std::string_view path) const;
    std::string obstacle(std::string_view path) const;  // why it can't be tapped; empty if it can
    Point placeToTap(const Node& node) const;
    Point tapable(std::string_view path);  // where, once it can be tapped
    bool passUntil(const std::function<bool()>& holds, double limit);
    void pass();
    void addSteps();
    void perform(const std::string& line);

    Stage& stage_;
    const Time time_;
    int undrawn_ = 0;  // frames since the last one that was drawn
    bool drawsNext_ = false;
    std::vector<Step> steps_;
    std::string answer_;  // of the step that is being performed
};

}  // namespace stage
