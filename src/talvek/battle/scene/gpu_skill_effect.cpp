/*
 * Builds skill effects from map files and plays them between two cards. A map is read once for
 * each id, and the constructor turns its lines into a stack of layers. The path and the cards must
 * be set before the effect is added, because `addedToStage` starts the cards' motions and sets the
 * count of layers under way. When the last layer has reported, the effect leaves its parent and
 * tells `cbFinished`. Maps and pooled effects are shared within one world.
 */
#include "talvek/battle/scene/gpu_skill_effect.h"

#include <map>
#include <ranges>

#include "stage/files.h"
#include "stage/world.h"
#include "talvek/battle/scene/battle_art.h"
#include "talvek/core/util/utility.h"

namespace talvek {

struct GpuSkillEffect::Map {
    // The groups from the bottom up, by the word that their lines contain.
    static constexpr std::array<std::string_view, 3> groupWords{"caster", "path", "target"};
    struct Group {
        std::vector<std::string> motionFiles;         // the first one lies on top
        std::map<std::string, std::string> pictures;  // by motion file
    };
    std::array<Group, groupWords.size()> groups;
};

namespace {

using EffectMap = GpuSkillEffect::Map;

// These keep their size and stand upright on the two cards. All others are turned and stretched from one to
// the other.
constexpr std::string_view anchoredEffects[] = {"eff_888",       "eff_999",      "eff_cb",
                                                "eff_cb_range",  "eff_cb_magic", "buff_silence",
                                                "buff_blocking", "buff_stunning"};

struct SkillEffects {
    std::map<std::string, std::optional<EffectMap>> maps;  // by the path of their file
    std::map<std::string, std::vector<GpuSkillEffect::Pointer>> pool;
};

SkillEffects& skillEffects() {
    return stage::World::current().get<SkillEffects>();
}

std::nullopt_t noEffect(const std::string& reason) {
    Utility::warnStatic("GpuSkillEffect", reason);
    return std::nullopt;
}

std::optional<EffectMap> readEffectMap(const std::string& id, const std::string& path) {
    if (id.empty()) return noEffect("The effect has no id.");
    const auto text = stage::World::current().get<stage::Files>().readText(path);
    if (!text) return noEffect("The resource does not exist: " + path);
    const auto lines = Utility::resolveResList(*text);
    if (lines.empty()) return noEffect("There are no layers in " + path);

    EffectMap map;
    for (const std::string& line : lines) {
        // The word may stand anywhere in the line, and the order of `groupWords` decides: a line
        // with both "caster" and "target" goes to the caster group.
        const auto word = std::ranges::find_if(
            EffectMap::groupWords, [&](std::string_view group) { return line.find(group) != line.npos; });
        const size_t equals = line.find('=');
        if (word == EffectMap::groupWords.end() || equals == line.npos) {
            return noEffect("Resource lines must begin with caster, path or target and name a picture: " +
                            line);
        }
        // For the id eff_001, the line "caster1.xml=glow" names the motion eff_001/caster1.xml and
        // a picture ending in "eff_001.glow". A second equals sign ends the picture's name;
        // without one, the count is far too large and `substr` stops at the end of the line.
        const std::string file = id + "/" + line.substr(0, equals);
        const std::string picture = line.substr(equals + 1, line.find('=', equals + 1) - equals - 1);
        auto& group = map.groups[size_t(word - EffectMap::groupWords.begin())];
        group.motionFiles.push_back(file);
        group.pictures[file] = BattleArt::SKILL_PREFIX + id + "." + picture;
    }
    return map;
}

const std::optional<EffectMap>& effectMap(const std::string& id) {
    const auto [known, isNew] =
        skillEffects().maps.try_emplace(BattleArt::path(MotionFolder::skill) + id + "/map");
    // A failed reading is kept as an empty entry, so a faulty map is warned about once and not at
    // each use.
    if (isNew) known->second = readEffectMap(id, known->first);
    return known->second;
}

bool isFreeEffect(const GpuSkillEffect::Pointer& pooled) {
    return pooled.use_count() == 1;
}

}  // namespace

std::vector<std::string> GpuSkillEffect::effectIds() {
    std::string folder = BattleArt::path(MotionFolder::skill);
    folder.pop_back();
    std::vector<std::string> ids;
    for (const std::string& name : stage::World::current().get<stage::Files>().list(folder)) {
        if (name.ends_with('/')) ids.push_back(name.substr(0, name.size() - 1));
    }
    return ids;
}

void GpuSkillEffect::initClasses(const std::string& id) {
    // The new effect is dropped at once. Making it is what reads the map and asks for the motions
    // and pictures of its layers.
    createSkillEffectWithoutCache(id, 1, Repeat::once);
    for (const char* file : {"/attack.xml", "/hit.xml"}) BattleArt::motion(MotionFolder::skill, id + file);
}

GpuSkillEffect::Pointer GpuSkillEffect::createSkillEffectWithoutCache(const std::string& id, double scale,
                                                                      Repeat repeat) {
    const auto& map = effectMap(id);
    return map ? stage::make<GpuSkillEffect>(id, *map, scale, repeat) : nullptr;
}

GpuSkillEffect::Pointer GpuSkillEffect::createSkillEffect(const std::string& id, double scale,
                                                          Repeat repeat) {
    auto& pooled = skillEffects().pool[id];
    for (const Pointer& effect : pooled) {
        // `repeat` is fixed when the layers are made, so a free effect must agree in it. The
        // callback and cards of its last use are cleared; its path stays until `setPath` is called
        // again.
        if (!isFreeEffect(effect) || effect->repeat_ != repeat) continue;
        effect->cbFinished = {};
        effect->attacker_ = effect->target_ = {};
        return effect;
    }
    auto effect = createSkillEffectWithoutCache(id, scale, repeat);
    if (effect && Utility::isAndroid()) pooled.push_back(effect);
    return effect;
}

void GpuSkillEffect::initSkillEffect(const std::string& id, double scale, int count) {
    for (int made = 0; made < count; ++made) {
        if (auto effect = createSkillEffectWithoutCache(id, scale, Repeat::once)) {
            skillEffects().pool[id].push_back(std::move(effect));
        }
    }
}

void GpuSkillEffect::adjustCache() {
    for (auto& pooled : skillEffects().pool | std::views::values) {
        // With eight effects, three of them free, two are erased and the loop stops at six; with
        // one free, seven remain. `erase` returns the next position, which keeps the iterator
        // valid.
        for (auto effect = pooled.begin(); effect != pooled.end() && pooled.size() > MAX_CACHE_LENGTH;) {
            effect = isFreeEffect(*effect) ? pooled.erase(effect) : effect + 1;
        }
    }
}

GpuSkillEffect::GpuSkillEffect(const std::string& id, const Map& map, double scale, Repeat repeat)
    : Node(id), scale_(scale), repeat_(repeat) {
    for (const auto& group : map.groups) {
        // A later child lies above an earlier one, so the lines are added backwards to leave the
        // group's first on top.
        for (const std::string& file : group.motionFiles | std::views::reverse) {
            auto layer = stage::make<GpuSingleLayerEffect>(BattleArt::motion(MotionFolder::skill, file),
                                                           group.pictures.at(file), scale, scale, repeat);
            layer->cbFinished = {this, &GpuSkillEffect::onSingleEffectFinished};
            addChild(layer);
            layers_.push_back(layer);
            if (&group == &map.groups.back()) targetLayers_.push_back(layer);
        }
    }
}

void GpuSkillEffect::setPath(stage::Point caster, stage::Point target) {
    setPosition(caster.x, caster.y);
    const stage::Point way = target - caster;
    if (std::ranges::find(anchoredEffects, name()) != std::end(anchoredEffects)) {
        for (const auto& layer : targetLayers_) layer->setPosition(way.x, way.y);
        return;
    }
    // The layers already carry `scale_`, so it is divided out: at a scale of 2, a target 540
    // pixels away needs a factor of 0.5.
    setScale(std::hypot(way.x, way.y) / (scale_ * STANDARD_HEIGHT));
    // The y axis points down. A way of (300, -300) gives an arc tangent of -45 degrees and so a
    // turn of 45; a level way would divide by zero and takes 90 or -90. The opposite way (-300,
    // 300) also gives 45, which is why `isUpsideDown` has to tell down from up.
    setRotation(way.y != 0 ? -stage::degrees(std::atan(way.x / way.y)) : way.x >= 0 ? 90 : -90);
    for (const auto& layer : layers_) layer->isUpsideDown = way.y > 0;
}

void GpuSkillEffect::setAttacker(const stage::NodePointer& card, stage::Callback<void()> cbAttackFinished) {
    attacker_ = {card, std::move(cbAttackFinished)};
}

void GpuSkillEffect::setTarget(const stage::NodePointer& card, stage::Callback<void()> cbHitFinished) {
    target_ = {card, std::move(cbHitFinished)};
}

void GpuSkillEffect::addedToStage() {
    playing_ = layers_.size();
    play(attacker_, "/attack.xml", {.autoRemove = false});
    play(target_, "/hit.xml", {.autoRemove = false, .autoRewind = false});
}

void GpuSkillEffect::play(const Role& role, const char* file, GpuAnimationSettings settings) const {
    const auto card = role.card.lock();
    // A card that was not set or no longer exists plays nothing, and its `finished` isn't called.
    if (!card) return;
    settings.txScale = settings.tyScale = scale_;
    playMotion(BattleArt::motion(MotionFolder::skill, name() + file), card, settings, role.finished);
}

void GpuSkillEffect::onSingleEffectFinished() {
    if (--playing_ > 0) return;
    // Leaving the parent may release the last other owner; this pointer keeps the effect alive
    // until `cbFinished` has returned.
    const auto held = shared_from_this();
    removeFromParent();
    cbFinished();
}

}  // namespace talvek
