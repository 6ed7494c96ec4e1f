#pragma once

#include <functional>
#include <iosfwd>
#include <stdexcept>
#include <string>
#include <string_view>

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

    // The first visible node of this name, anywhere; further names lead on from there:
    // "PanelHome.btnLevelup".
    NodePointer find(std::string_view path) const;
    Node& node(std::string_view path) const;
    bool sees(std::string_view path) const { return find(path) != nullptr; }
    // All texts inside a node, in their order, a line each.
    std::string text(std::string_view path) const;

    void frame();
    void step(double milliseconds);
    // Plays on until it holds; fails when that takes longer than so much game time.
    void until(const std::function<bool()>& holds, std::string_view what, double limit = 10'000);
    void waitFor(std::string_view path, double limit = 10'000);

    // In the middle of what the node shows. Fails when something else lies on top of it.
    void tap(std::string_view path);
    void tap(Point position);
    void press(Point position);
    void move(Point position);
    void release(Point position);
    void drag(Point from, Point to, double milliseconds = 200);
    Point middleOf(std::string_view path) const;
    void type(std::string_view path, const std::string& text);  // in place of what stands there

    // The visible tree below a node: names, kinds, places, texts.
    std::string tree(std::string_view path = {}, int depth = 100) const;
    void savePicture(const std::string& file);

    // Steps in words, one a line; `help` lists them. Returns the number of steps that failed. With
    // `keepGoing` a failed step is told and the next one read, otherwise it ends the run.
    enum class OnFailure { stop, keepGoing };
    int play(std::istream& steps, std::ostream& answers, OnFailure onFailure);

  private:
    void pass();
    std::string perform(const std::string& line);

    Stage& stage_;
    const Time time_;
    int undrawn_ = 0;  // frames since the last one that was drawn
};

}  // namespace stage
