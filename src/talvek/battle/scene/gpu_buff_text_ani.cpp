/*
 * Builds the label for a changed attribute out of pictures found through one table, keyed by
 * effect type. Preparing the pictures, asking whether a label exists and building one all read
 * that table, so a new row serves all three. The constructor only lays out arrow and text; the
 * motion starts on arrival at the stage.
 */
#include "talvek/battle/scene/gpu_buff_text_ani.h"

#include "talvek/battle/scene/battle_art.h"
#include "talvek/skill/skill_data.h"

namespace talvek {
namespace {

struct BuffLabel {
    int32_t effectType;
    const char* name;
    bool hasDirection = true;  // an arrow, and one picture for up and one for down

    // The physical attack row gives "BuffPhysicalAttackDown" for a debuff, while "BuffBlocking"
    // stays the same both ways.
    std::string picture(bool isDebuff) const {
        return std::string(name) + (!hasDirection ? "" : isDebuff ? "Down" : "Up");
    }
};

constexpr BuffLabel buffLabels[] = {
    {SkillEffectData::EFFECT_PASSIVE_PHYSICAL_ATTACK, "BuffPhysicalAttack"},
    {SkillEffectData::EFFECT_PASSIVE_MAGICAL_ATTACK, "BuffMagicalAttack"},
    {SkillEffectData::EFFECT_PASSIVE_PHYSICAL_ARMOR, "BuffPhysicalArmor"},
    {SkillEffectData::EFFECT_PASSIVE_MAGICAL_ARMOR, "BuffMagicalArmor"},
    {SkillEffectData::EFFECT_PASSIVE_CRITICAL, "BuffCritical"},
    {SkillEffectData::EFFECT_PASSIVE_ANTI_CRITICAL, "BuffAntiCritical"},
    {SkillEffectData::EFFECT_PASSIVE_DODGE_RATE, "BuffDodge"},
    {SkillEffectData::EFFECT_PASSIVE_HIT_RATE, "BuffHitRate"},
    {SkillEffectData::EFFECT_PASSIVE_CRITICAL_DAMAGE, "BuffCriticalDmg"},
    {SkillEffectData::EFFECT_PASSIVE_PHYSICAL_IMMUNITY, "BuffPhysicalImmunity"},
    {SkillEffectData::EFFECT_PASSIVE_MAGICAL_IMMUNITY, "BuffMagicalImmunity"},
    {SkillEffectData::EFFECT_SPECIAL_POWER, "BuffSpPower"},
    {SkillEffectData::EFFECT_DAMAGE_REFLECTION, "BuffDmgReflection", false},
    {SkillEffectData::EFFECT_BLOCKING, "BuffBlocking", false},
    {SkillEffectData::EFFECT_PASSIVE_HP_MAX, "BuffHpMax"},
};

const BuffLabel* findBuffLabel(int32_t effectType) {
    const auto* found = std::ranges::find(buffLabels, effectType, &BuffLabel::effectType);
    return found == std::end(buffLabels) ? nullptr : found;
}

}  // namespace

void GpuBuffTextAni::initClasses() {
    BattleArt::prepare({"BuffArrowUp", "BuffArrowDown"});
    for (const BuffLabel& label : buffLabels) {
        BattleArt::prepare({label.picture(false).c_str(), label.picture(true).c_str()});
    }
}

bool GpuBuffTextAni::hasLabel(int32_t effectType) {
    return findBuffLabel(effectType) != nullptr;
}

GpuBuffTextAni::GpuBuffTextAni(int32_t effectType, bool isDebuff, double scale)
    : Node("GpuBuffTextAni"), isDebuff_(isDebuff), scale_(scale) {
    const BuffLabel* label = findBuffLabel(effectType);
    // An effect type without a row leaves a node with no children.
    if (!label) return;
    const auto text = BattleArt::image(label->picture(isDebuff), 1);
    if (label->hasDirection) {
        const auto arrow = BattleArt::image(isDebuff ? "BuffArrowDown" : "BuffArrowUp", 1);
        addChild(arrow);
        // The text is centred on the arrow's height: an arrow 40 high and a text 24 high put it 8
        // down.
        text->setPosition(arrow->width(), (arrow->height() - text->height()) / 2);
    }
    addChild(text);
    constexpr double room = 172;  // between the labels of both neighbours
    // Measured once both children are in. A label 344 wide is halved on top of the scale, one of
    // 172 or less isn't shrunk.
    setScale(scale * std::min(1.0, room / width()));
}

// shared_from_this() needs a shared pointer that owns the node, and there is none yet while the
// constructor runs.
void GpuBuffTextAni::addedToStage() {
    playMotion(BattleArt::motion(MotionFolder::skill, isDebuff_ ? "text_debuff.xml" : "text_buff.xml"),
               shared_from_this(), {.autoRewind = false, .txScale = scale_, .tyScale = scale_});
}

}  // namespace talvek
