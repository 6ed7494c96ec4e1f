#pragma once

#include <initializer_list>

#include "stage/image.h"
#include "talvek/core/gpu/animation/gpu_animation.h"

namespace talvek {

// Each folder has a twin for 30 frames a second.
enum class MotionFolder { scene, combinedSkill, winLose, card, skill };

// The pictures and motions of battles. Each is read once and kept for the run, so nothing is read while a
// fight plays.
struct BattleArt {
    static constexpr const char* SCENE_PREFIX = "talvek.battle.res.";
    static constexpr const char* SKILL_PREFIX = "talvek.skill.res.";

    // The folder's path in the set that this run plays, with a closing slash.
    static std::string path(MotionFolder folder);
    // Null when the set has no such file.
    static MotionPointer motion(MotionFolder folder, const std::string& file);
    // Reads the motions of all folders; those of skill effects are read with their maps.
    static void prepareMotions();

    // Keeps the art of this full name for `ImageWrapper`, and returns the name.
    static const std::string& keep(const std::string& name);
    // These two take the short names of the scene's own pictures. Missing art gives an empty image.
    static void prepare(std::initializer_list<const char*> pictures);
    static std::shared_ptr<stage::Image> image(const std::string& picture, double scale);
};

// Starts a motion on a node. `finished` is told at its end; for a motion that is missing, in the next frame.
std::shared_ptr<GpuAnimation> playMotion(const MotionPointer& motion, const stage::NodePointer& content,
                                         const GpuAnimationSettings& settings,
                                         const stage::Callback<void()>& finished = {});

}  // namespace talvek
