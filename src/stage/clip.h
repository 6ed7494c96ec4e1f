#pragma once

#include <memory>
#include <vector>

#include "stage/callback.h"
#include "stage/node.h"

namespace stage {

struct Move;
struct SymbolPlan;

// A node with a timeline: a dialog that slides in, a star that lights up, the plus sign that keeps pulsing.
// The timeline moves, scales, turns and fades named children; what code has put into them stays there, and so
// does what code has changed, until the timeline itself changes it again.
//
// Frames count from 1 and are chosen by the time that has passed, 60 a second, on or off the stage. What
// plays is kept alive until it ends; a clip that loops ends with the node it belongs to.
class Clip : public Node {
  public:
    static constexpr double framesPerSecond = 60;

    // Filled with the symbol of this name, if any is given.
    explicit Clip(std::string_view symbol = {});
    ~Clip() override;

    int frame() const { return frame_; }
    int frames() const { return frames_; }
    // Shows this frame, or the nearest there is. A clip that plays goes on playing.
    void showFrame(int number);

    enum class WhenPlaying { goOn, restart };
    // The whole clip. One that is playing already goes on undisturbed, unless it should restart.
    void play(WhenPlaying whenPlaying = WhenPlaying::goOn);
    // Plays from one frame to another. A last frame of −1, or one beyond the end, means the end.
    void play(int from, int to, WhenPlaying whenPlaying = WhenPlaying::restart);
    // Over and over, until stopped.
    void loop();
    // Stays at the frame that is shown, and calls nobody.
    void stop();
    bool playing() const { return playing_; }

    // Whether the clip plays by itself, each time it comes into view. One that starts looping like this rests
    // out of view.
    enum class Start { whenTold, whenAdded, whenAddedLooping };
    void setStart(Start start) { start_ = start; }

    using Told = Callback<void(Clip&)>;
    // Called at the end of each playback, and after each round of a loop. It may play the clip again.
    void whenEnded(Told callback) { ended_ = std::move(callback); }
    // Called once a playback, as soon as this frame is reached or passed; ahead of the end. An empty callback
    // takes it back.
    void whenAtFrame(int frame, Told callback);

  protected:
    void addedToStage() override;
    void removedFromStage() override;
    // A playback has come to its end.
    virtual void ended();

  private:
    friend class ClipPlayer;
    friend class SymbolBuilder;
    friend class SymbolLayout;

    struct Moved;
    struct AtFrame {
        int frame;
        Told callback;
        bool told = false;
    };
    void setTimeline(std::shared_ptr<const SymbolPlan> plan);
    void addMoved(const NodePointer& node, const std::vector<Move>& moves);
    // The layout has moved the place that the timeline starts from.
    void placeMoved(const Node& node, Point by);
    void begin(int from, int to, bool loops);
    void step(double now);

    std::shared_ptr<const SymbolPlan> plan_;
    std::vector<Moved> moved_;
    std::vector<AtFrame> atFrames_;
    Told ended_;
    int frame_ = 1, frames_ = 1;
    int from_ = 0, to_ = 1;
    double started_ = 0;
    Start start_ = Start::whenTold;
    bool playing_ = false, loops_ = false, ending_ = false, listed_ = false;
    unsigned playback_ = 0;  // counts them, so that a step notices when a callback has begun another
};

}  // namespace stage
