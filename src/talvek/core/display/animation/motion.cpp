/*
 * Reads motions from XML into keyframes and plays them back one frame at a time. Motion::file
 * returns a motion that is still in use if its file's version hasn't changed; otherwise it reads
 * the text and lets parse build it. MotionCursor::start then gives the opening pose, and each step
 * gives a change to add and, at some keyframes, a pose to take up first. The cursor must be
 * started before it can step, and keyframe indices must rise strictly: a next index that isn't
 * above the frame just played ends the motion, and so does the empty keyframe past the last one.
 */
#include "talvek/core/display/animation/motion.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include <pugixml.hpp>

#include "stage/damaged_files.h"
#include "stage/file_version.h"
#include "stage/files.h"
#include "stage/log.h"
#include "stage/world.h"
#include "talvek/core/util/bounded.h"

namespace talvek {

namespace {

constexpr int longestMotion = 100'000;  // frames: half an hour, far beyond any

// The files name elements with varying prefixes, so children are known by their place.
pugi::xml_node childAt(const pugi::xml_node& parent, int place) {
    // Only elements use up the place, so text and comments between them don't shift the count. A
    // place past the end gives an empty node, on which further lookups are harmless and yield
    // fallbacks.
    for (const pugi::xml_node& child : parent.children())
        if (child.type() == pugi::node_element && place-- == 0) return child;
    return {};
}

double number(const pugi::xml_node& element, const char* name, double fallback = 0) {
    // An infinite or undefined value would spread into every pose added up after it, so it counts
    // as missing.
    const double value = element.attribute(name).as_double(fallback);
    return std::isfinite(value) ? value : fallback;
}

std::optional<double> given(const pugi::xml_node& element, const char* name) {
    // A missing attribute must stay distinct from 0: without a value the pose keeps that of the
    // keyframe before.
    if (!element.attribute(name)) return std::nullopt;
    return number(element, name);
}

Motion::Source sourceFrom(const pugi::xml_node& element) {
    const auto bounds = childAt(childAt(element, 0), 0), point = childAt(childAt(element, 1), 0);
    return {
        number(element, "x"),
        number(element, "y"),
        number(element, "scaleX", 1),
        number(element, "scaleY", 1),
        number(element, "rotation"),
        {number(bounds, "left"), number(bounds, "top"), number(bounds, "width"), number(bounds, "height")},
        {number(point, "x"), number(point, "y")}};
}

Motion::Keyframe keyframeFrom(const pugi::xml_node& element) {
    Motion::Keyframe key;
    // The limit keeps the difference of two indices well within an int and bounds how long a
    // broken file can play.
    key.index = std::clamp(element.attribute("index").as_int(), 0, longestMotion);
    // The attribute's presence decides, not its value.
    key.tween = bool(element.attribute("tweenSnap"));
    key.x = given(element, "x");
    key.y = given(element, "y");
    key.scaleX = given(element, "scaleX");
    key.scaleY = given(element, "scaleY");
    key.rotation = given(element, "rotation");
    key.alpha = number(childAt(childAt(element, 0), 0), "alphaMultiplier", 1);
    key.rotateDirection = element.attribute("rotateDirection").as_string();
    key.rotateTimes = number(element, "rotateTimes");
    // Without the attribute the blend stays empty and a step leaves the element's mode alone; an
    // unknown name gives automatic instead.
    if (const auto blend = element.attribute("blendMode")) key.blend = parseBlendMode(blend.as_string());
    return key;
}

// What the world's animations share; a motion that nobody plays any more is forgotten.
struct MotionsInUse {
    struct Entry {
        // Weak, so the map keeps no motion alive. The entry itself stays and is filled again by
        // the next read.
        std::weak_ptr<const Motion> motion;
        stage::FileVersion version;
    };
    std::unordered_map<std::string, Entry> byPath;
};

}  // namespace

MotionPointer Motion::file(const std::string& path) {
    auto& known = stage::World::current().get<MotionsInUse>().byPath[path];
    // Taken before the text is read: if the file changes in between, the stored version is the
    // older one and the next call reads again.
    const auto version = stage::FileVersion::of(path);
    if (auto motion = known.motion.lock(); motion && known.version == version) return motion;
    const auto text = stage::World::current().get<stage::Files>().readText(path);
    auto motion = text ? parse(*text) : nullptr;
    if (!motion) {
        stage::log(stage::LogLevel::warning, "no motion in " + path);
        if (!version.place.empty()) stage::World::current().get<stage::DamagedFiles>().found(path);
        // Tries again only if the version differs by now; with the same version the failure
        // stands.
        if (stage::FileVersion::of(path) != version) return file(path);  // another stands in
    }
    // A null motion stored here can't be locked later, so a path that failed is read anew at the
    // next call.
    known = {motion, version};
    return motion;
}

MotionPointer Motion::parse(std::string_view xml) {
    pugi::xml_document document;
    if (!document.load_buffer(xml.data(), xml.size())) return nullptr;
    const auto root = document.document_element();
    if (std::string_view(root.name()) != "Motion") return nullptr;
    auto motion = std::make_shared<Motion>();
    // The first element holds the source in its first child, whatever either is called; each later
    // one is a keyframe. A file without keyframes still gives a motion.
    bool first = true;
    for (const pugi::xml_node& child : root.children()) {
        if (child.type() != pugi::node_element) continue;
        if (first)
            motion->source = sourceFrom(childAt(child, 0));
        else
            motion->keyframes.push_back(keyframeFrom(child));
        first = false;
    }
    return motion;
}

const Motion::Keyframe& Motion::keyframe(size_t position) const {
    static const Keyframe none;
    return position < keyframes.size() ? keyframes[position] : none;
}

int Motion::tweenFrames() const {
    // Summed in 64 bits, since many spans of up to 100000 can pass an int. Keys at 0 (tween), 10
    // (hold) and 25 give 10; the last key has no span.
    std::int64_t frames = 0;
    for (size_t i = 0; i + 1 < keyframes.size(); ++i)
        if (keyframes[i].tween) frames += keyframes[i + 1].index - keyframes[i].index;
    return cappedAmount(frames);
}

Pose Motion::Keyframe::after(const Pose& before) const {
    return {x.value_or(before.x),
            y.value_or(before.y),
            scaleX.value_or(before.scaleX),
            scaleY.value_or(before.scaleY),
            rotation.value_or(before.rotation),
            alpha};
}

stage::Blend parseBlendMode(std::string_view name) {
    static const std::unordered_map<std::string_view, stage::Blend> modes{
        {"none", stage::Blend::none},     {"normal", stage::Blend::normal},
        {"add", stage::Blend::add},       {"multiply", stage::Blend::multiply},
        {"screen", stage::Blend::screen}, {"erase", stage::Blend::erase}};
    const auto mode = modes.find(name);
    return mode == modes.end() ? stage::Blend::automatic : mode->second;
}

// The motion must not be null. Without keyframes the target is the empty one at index 0, so a
// single step follows and then the end.
MotionCursor::Start MotionCursor::start(MotionPointer motion) {
    motion_ = std::move(motion);
    target_ = motion_->keyframe(0);
    targetPose_ = target_.after({});
    change_ = {0, 0, 0, 0, 0, 0};
    next_ = 1;
    frame_ = 0;
    tweened_ = false;
    Pose first = targetPose_;
    // Whole turns are part of the pose that is shown: a rotateTimes of 2 adds 720 degrees.
    first.rotation += 360 * target_.rotateTimes;
    return {first, target_.blend.value_or(stage::Blend::automatic)};
}

std::optional<MotionCursor::Step> MotionCursor::step() {
    if (!motion_ || frame_ > target_.index) return std::nullopt;
    Step step;
    if (frame_ == target_.index) {
        // Must be read before next_ moves on in the line below.
        step.isFirst = next_ == 1;
        const Motion::Keyframe& following = motion_->keyframe(next_++);
        const Pose pose = following.after(targetPose_);
        // A pose that was moved towards is already there; one after a hold is taken up now.
        if (!tweened_ || !target_.tween) {
            // Also done on reaching a key that holds: the exact pose replaces the sum of many
            // small changes.
            step.jump = targetPose_;
            step.jump->rotation += 360 * target_.rotateTimes;
        }
        change_ = {0, 0, 0, 0, 0, 0};
        // Keys at 10 and 14 that take x from 0 to 8 give 2 a frame, added in the steps of frames
        // 10 to 13, so x is 8 when frame 14 reaches the next key. A span of 0 would divide by
        // zero.
        if (const double span = following.index - target_.index; target_.tween && span != 0) {
            change_ = {(pose.x - targetPose_.x) / span,
                       (pose.y - targetPose_.y) / span,
                       (pose.scaleX - targetPose_.scaleX) / span,
                       (pose.scaleY - targetPose_.scaleY) / span,
                       turnBetween(target_, targetPose_.rotation, pose.rotation) / span,
                       (pose.alpha - targetPose_.alpha) / span};
        }
        step.keyReached = true;
        step.blend = target_.blend;
        tweened_ = target_.tween;
        target_ = following;
        targetPose_ = pose;
    }
    step.change = change_;
    step.tweened = tweened_;
    ++frame_;
    return step;
}

double MotionCursor::turnBetween(const Motion::Keyframe& key, double from, double to) {
    const double turn = to - from, extra = 360 * key.rotateTimes;
    if (key.rotateDirection.empty()) return turn + extra;
    // Adds as many full turns as make the way clockwise: from 90 to 30 is -60, which becomes 300.
    // The "ccw" case mirrors it, so 30 to 90 becomes -300. Any other name means no turning at all.
    if (key.rotateDirection == "cw") return turn + (turn < 0 ? 360 * std::ceil(-turn / 360) : 0) + extra;
    if (key.rotateDirection == "ccw") return turn - (turn > 0 ? 360 * std::ceil(turn / 360) : 0) - extra;
    return 0;
}

}  // namespace talvek
