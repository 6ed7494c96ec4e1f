/*
 * Plays timelines: for a frame number it works out each property's value from the symbol's moves
 * and writes what has changed into the children. play() and loop() go through begin(), which notes
 * the start time and hands the clip to the world's ClipPlayer. On every frame event the player
 * steps its clips, and step() turns the time passed into a frame, runs the frame callbacks and
 * then ended(). Callbacks may start or stop clips, so the player walks a copy of its list and
 * step() compares playback_ after each one.
 */
#include "stage/clip.h"

#include <array>
#include <cmath>

#include "stage/clock.h"
#include "stage/errors.h"
#include "stage/stage.h"
#include "stage/symbol_file.h"
#include "stage/symbols.h"
#include "stage/world.h"

namespace stage {

namespace {

// Maps 0 to 0 and 1 to 1. In between, `back` overshoots: halfway, rest is -0.5 and the result 1 +
// 0.25 * 0.35 = 1.0875.
double eased(Ease ease, double way) {
    switch (ease) {
        case Ease::in:
            return way * way;
        case Ease::out:
            return way * (2 - way);
        case Ease::inOut:
            return way < 0.5 ? 2 * way * way : 1 - 2 * (1 - way) * (1 - way);
        case Ease::back: {  // a little too far, and back
            const double rest = way - 1;
            return 1 + rest * rest * (2.7 * rest + 1.7);
        }
        default:
            return way;
    }
}

// Replays the property's moves up to this frame. Finished ones set the value and the first
// unfinished one ends the search, so the moves must be in order of time. From 10 to 30 over frames
// 1 to 11, linear, frame 6 gives 20. With fromPlace the target counts from the laid-out place, not
// from where the move before ended.
double valueAt(int frame, Property property, double place, const std::vector<Move>& moves) {
    double value = place;
    for (const auto& move : moves) {
        if (move.property != property) continue;
        const double target = move.fromPlace ? place + move.value : move.value;
        if (frame >= move.to) {
            value = target;
        } else {
            // Visibility has no halfway: it changes when the move's last frame is reached. Passing
            // both comparisons means to > from, so the division is never by zero.
            if (frame > move.from && property != Property::visible) {
                const double way = double(frame - move.from) / (move.to - move.from);
                value += (target - value) * eased(move.ease, way);
            }
            break;
        }
    }
    return value;
}

double read(const Node& node, Property property) {
    switch (property) {
        case Property::x:
            return node.x();
        case Property::y:
            return node.y();
        case Property::scaleX:
            return node.scaleX();
        case Property::scaleY:
            return node.scaleY();
        case Property::rotation:
            return node.rotation();
        case Property::alpha:
            return node.alpha();
        case Property::visible:
            return node.visible();
    }
    return 0;
}

void write(Node& node, Property property, double value) {
    switch (property) {
        case Property::x:
            return node.setX(value);
        case Property::y:
            return node.setY(value);
        case Property::scaleX:
            return node.setScaleX(value);
        case Property::scaleY:
            return node.setScaleY(value);
        case Property::rotation:
            return node.setRotation(value);
        case Property::alpha:
            return node.setAlpha(value);
        case Property::visible:
            return node.setVisible(value > 0.5);
    }
}

}  // namespace

// Moves every clip that plays, once a frame.
class ClipPlayer : public Listener {
  public:
    ClipPlayer() { World::current().get<Stage>().root().listen(on::frame, this, &ClipPlayer::tick); }

    enum class Hold { keep, letGo };
    void start(Clip& clip, Hold hold) {
        auto entry = playing_.end();
        if (clip.listed_) {
            // An address alone doesn't identify a clip, as a new one may lie where a dead one was;
            // hence the look at `alive`.
            entry = std::find_if(playing_.begin(), playing_.end(), [&](const Entry& known) {
                return known.clip == &clip && !known.alive.expired();
            });
        }
        if (entry == playing_.end()) entry = playing_.insert(entry, {&clip, clip.signOfLife(), nullptr});
        clip.listed_ = true;
        entry->kept = hold == Hold::keep ? clip.weak_from_this().lock() : nullptr;
    }

  private:
    struct Entry {
        Clip* clip;
        std::weak_ptr<const void> alive;
        NodePointer kept;
    };

    void tick() {
        const double now = World::current().get<Clock>().milliseconds();
        auto& errors = World::current().get<Errors>();
        const auto playing = playing_;  // callbacks start and stop others; and none of these dies meanwhile
        for (const auto& entry : playing) {
            if (entry.alive.expired() || !entry.clip->playing()) continue;
            // A looping clip has no `kept` reference, so without this one a callback could destroy
            // it in the middle of its step.
            const auto held = entry.clip->weak_from_this().lock();
            errors.guard("clip " + entry.clip->name(), [&] { entry.clip->step(now); });
            // Cleared after the step, so that begin() sees ending_ just when it is called from
            // within the clip's own ending.
            if (!entry.alive.expired()) entry.clip->ending_ = false;
        }
        // Letting go of a clip may run handlers that start others.
        const auto done = std::stable_partition(playing_.begin(), playing_.end(), [](const Entry& entry) {
            return !entry.alive.expired() && entry.clip->playing();
        });
        // These copies hold their references beyond the erase, so no clip dies, and no handler
        // inserts into playing_, while the vector is being changed.
        const std::vector<Entry> letGo(done, playing_.end());
        for (const auto& entry : letGo) {
            if (!entry.alive.expired()) entry.clip->listed_ = false;
        }
        playing_.erase(done, playing_.end());
    }

    std::vector<Entry> playing_;
};

struct Clip::Moved {
    std::weak_ptr<Node> node;
    // Not owned: the moves must live as long as the clip uses them.
    const std::vector<Move>* moves;
    std::array<double, properties> made{}, set{};  // as laid out, and as the timeline last set it
};

Clip::Clip(std::string_view symbol) {
    if (!symbol.empty()) World::current().get<Symbols>().fill(*this, symbol);
}

Clip::~Clip() = default;

// ---------------------------------------------------------------- the timeline

void Clip::setTimeline(std::shared_ptr<const SymbolPlan> plan) {
    plan_ = std::move(plan);
    frames_ = plan_->frames;
    if (plan_->root.play == Element::Play::once) start_ = Start::whenAdded;
    if (plan_->root.play == Element::Play::loop) start_ = Start::whenAddedLooping;
}

void Clip::addMoved(const NodePointer& node, const std::vector<Move>& moves) {
    Moved moved{node, &moves};
    for (size_t i = 0; i < properties; ++i) moved.made[i] = moved.set[i] = read(*node, Property(i));
    moved_.push_back(std::move(moved));
}

// Both values shift together. Were `set` left behind, the next showFrame() would take the shift
// for a change by the timeline and overwrite what code has done to the node.
void Clip::placeMoved(const Node& node, Point by) {
    for (auto& moved : moved_) {
        if (moved.node.lock().get() != &node) continue;
        for (auto* values : {&moved.made, &moved.set}) {
            (*values)[size_t(Property::x)] += by.x;
            (*values)[size_t(Property::y)] += by.y;
        }
    }
}

void Clip::showFrame(int number) {
    frame_ = std::clamp(number, 1, frames_);
    for (auto& moved : moved_) {
        const auto node = moved.node.lock();
        if (!node) continue;
        for (size_t i = 0; i < properties; ++i) {
            const double value = valueAt(frame_, Property(i), moved.made[i], *moved.moves);
            // Compared with what the timeline set last, not with what the node has now; this is
            // how changes made by code survive until the timeline's own value changes.
            if (value == moved.set[i]) continue;
            moved.set[i] = value;
            write(*node, Property(i), value);
        }
    }
}

// ---------------------------------------------------------------- playing

void Clip::play(WhenPlaying whenPlaying) {
    play(0, frames_, whenPlaying);
}

void Clip::play(int from, int to, WhenPlaying whenPlaying) {
    if (playing_ && whenPlaying == WhenPlaying::goOn) return;
    begin(from, to, false);
}

void Clip::loop() {
    begin(0, frames_, true);
}

// The whole clip starts from 0, which shows frame 1 but counts as the moment before it: 30 frames
// take exactly half a second. A `to` that lies before `from` is raised to it, and such a playback
// ends at the next tick.
void Clip::begin(int from, int to, bool loops) {
    from = std::clamp(from, 0, frames_);
    to = to < 0 ? frames_ : std::clamp(to, from, frames_);
    // A clip that plays the same again from its own end is a loop too, and must not be kept alive for ever.
    const bool again = loops || (ending_ && from == from_ && to == to_);
    from_ = from;
    to_ = to;
    loops_ = loops;
    playing_ = true;
    ++playback_;
    started_ = World::current().get<Clock>().milliseconds();
    for (auto& at : atFrames_) at.told = false;
    showFrame(from);
    World::current().get<ClipPlayer>().start(*this, again ? ClipPlayer::Hold::letGo : ClipPlayer::Hold::keep);
}

void Clip::stop() {
    playing_ = false;
    // Makes a step whose callback has called stop() return without calling anybody else.
    ++playback_;
}

void Clip::step(double now) {
    // Sixty steps of a sixtieth are a hair less than a second.
    const double passed = std::floor((now - started_) * framesPerSecond / 1000 + 1e-4);
    showFrame(int(std::min<double>(from_ + passed, to_)));

    const unsigned playback = playback_;
    // By index and with a copy of the callback, because a callback may call whenAtFrame() and so
    // move or replace the entries.
    for (size_t i = 0; i < atFrames_.size(); ++i) {
        auto& at = atFrames_[i];
        if (at.told || at.frame > frame_ || at.frame < from_) continue;
        at.told = true;
        const auto callback = at.callback;
        callback(*this);
        if (playback != playback_) return;
    }
    if (from_ + passed < to_) return;
    if (loops_) {
        // Drops the whole rounds and keeps the remainder, so a loop doesn't drift: with 30 frames
        // and 65 passed, the start moves on by 60 frames, 1000 ms, and 5 remain. The minimum of 1
        // avoids a division by zero when both ends are the same frame.
        const double round = std::max(to_ - from_, 1);
        started_ += std::floor(passed / round) * round * 1000 / framesPerSecond;
        for (auto& at : atFrames_) at.told = false;
    } else {
        // Set before ended(), so that a play() in the callback isn't taken for one that is already
        // under way.
        playing_ = false;
        ending_ = true;
    }
    ended();
}

void Clip::ended() {
    const auto callback = ended_;  // it may set another
    callback(*this);
}

void Clip::whenAtFrame(int frame, Told callback) {
    std::erase_if(atFrames_, [&](const AtFrame& at) { return at.frame == frame; });
    if (!callback) return;
    const auto later =
        std::find_if(atFrames_.begin(), atFrames_.end(), [&](const AtFrame& at) { return at.frame > frame; });
    // Kept in order of frames, as step() calls them in this order. One added at or behind the
    // current frame of a running playback counts as told and waits for the next playback or round.
    atFrames_.insert(later, {frame, std::move(callback), playing_ && frame <= frame_});
}

void Clip::addedToStage() {
    if (start_ == Start::whenAdded) play();
    if (start_ == Start::whenAddedLooping && !playing_) loop();
}

void Clip::removedFromStage() {
    // Stops the loop alone; a playback that runs once goes on out of view.
    if (start_ == Start::whenAddedLooping && loops_) stop();
}

}  // namespace stage
