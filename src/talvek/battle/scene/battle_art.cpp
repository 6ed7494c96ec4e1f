/*
 * Finds the motions and pictures of battles and keeps them between uses. Motions are cached in the
 * current world under their full path, so the two quality sets never share an entry; pictures go
 * through `keep` under their full name. `playMotion` then starts what `motion` returned on a node,
 * and copes with a null motion.
 */
#include "talvek/battle/scene/battle_art.h"

#include <unordered_map>

#include "stage/files.h"
#include "stage/world.h"
#include "talvek/battle/scene/res_initializer.h"
#include "talvek/core/gpu/image_wrapper.h"
#include "talvek/core/res/res_manager.h"

namespace talvek {
namespace {

struct BattleMotions {
    std::unordered_map<std::string, MotionPointer> byPath;  // null for a file that is missing
};

}  // namespace

// The rows must stand in the order of `MotionFolder`, whose value is the index. `combinedSkill`
// gives art_assets/action/panel_fight/combined_skill/ at quality 0 and
// art_assets/action/panel_fight_30/combined_skill/ at any other.
std::string BattleArt::path(MotionFolder folder) {
    static constexpr struct {
        const char *set, *below;
    } folders[] = {{"panel_fight", ""},
                   {"panel_fight", "combined_skill/"},
                   {"panel_fight", "win_lose/"},
                   {"fight_card", ""},
                   {"skill", ""}};
    const auto& [set, below] = folders[int(folder)];
    return std::string("art_assets/action/") + set +
           (ResInitializer::instance().quality() == 0 ? "/" : "_30/") + below;
}

MotionPointer BattleArt::motion(MotionFolder folder, const std::string& file) {
    auto& world = stage::World::current();
    const auto [known, isNew] = world.get<BattleMotions>().byPath.try_emplace(path(folder) + file);
    // A missing file leaves its null entry in the map, so the files are asked once per path, and
    // one that turns up later in the same world stays unknown.
    if (isNew && world.get<stage::Files>().exists(known->first)) known->second = Motion::file(known->first);
    return known->second;
}

void BattleArt::prepareMotions() {
    using enum MotionFolder;
    for (const MotionFolder folder : {scene, combinedSkill, winLose, card, skill}) {
        std::string directory = path(folder);
        directory.pop_back();
        for (const auto& file : stage::World::current().get<stage::Files>().list(directory)) {
            if (file.ends_with(".xml")) motion(folder, file);
        }
    }
}

// Returns its own argument, so the result for a temporary string lasts no longer than the caller's
// expression, as in `image`.
const std::string& BattleArt::keep(const std::string& name) {
    if (ImageWrapper::checkResByName(name)) return name;
    if (const auto art = ResManager::instance().getDispResByClassName(name)) {
        // The wrapper is dropped at the end of the block; building it under this name must come
        // before `ResManager` unloads the art.
        const ImageWrapper kept(art, 1, 1, name);
        ResManager::instance().unloadRes(name);
    }
    return name;
}

void BattleArt::prepare(std::initializer_list<const char*> pictures) {
    for (const char* picture : pictures) keep(std::string(SCENE_PREFIX) + picture);
}

std::shared_ptr<stage::Image> BattleArt::image(const std::string& picture, double scale) {
    auto image = stage::make<ImageWrapper>(keep(SCENE_PREFIX + picture));
    image->setName(picture);
    image->setScale(scale);
    return image;
}

std::shared_ptr<GpuAnimation> playMotion(const MotionPointer& motion, const stage::NodePointer& content,
                                         const GpuAnimationSettings& settings,
                                         const stage::Callback<void()>& finished) {
    // In place of a missing motion the node stands still for a frame, so that every wait for an end is over.
    auto animation =
        std::make_shared<GpuAnimation>(motion ? motion : std::make_shared<Motion>(), content, settings);
    // Registered before the start, so that the end can't come first.
    if (finished) {
        animation->addCallback(AnimationBase::EFFECT_EVENT_STOPED,
                               {animation.get(), "finished", [finished](Message&) { finished(); }});
    }
    animation->start();
    return animation;
}

}  // namespace talvek
