#include "make_data/source.h"

#include "talvek/skill/skill_data.h"

namespace make_data {

namespace {

using Effect = talvek::SkillEffectData;

int typeOf(const Json& effect) {
    return valueOr<int>(effect, "effectType", Effect::EFFECT_DIRECT_DAMAGE);
}

void show(Json& effect, const Json& folder) {
    effect["mapEffectRes"]["3"] = folder;
}

// Only blows have a look of their own. All else looks alike in every skill, so that players know it again.
void showEffects(Json& skill, const Json& blow, const Json& looks) {
    for (Json& effect : skill.at("effectList")) {
        const int type = typeOf(effect);
        if (type == Effect::EFFECT_DIRECT_DAMAGE || type == Effect::EFFECT_DIRECT_DAMAGE_PENETRATE)
            show(effect, blow);
        else if (type == Effect::EFFECT_HEALING)
            show(effect, looks.at("healing"));
        else
            show(effect,
                 looks.at(valueOr(effect, "targetType", 0) == Effect::TARGET_TYPE_ALLY ? "blessing"
                                                                                       : "weakening"));
    }
}

}  // namespace

void addSkillLooks(Json& manager, const Json& looks) {
    for (const auto& [id, look] : looks.at("skills").items())
        if (!manager.at("mapDesignData").contains(id)) throw std::runtime_error("there is no skill " + id);
    for (auto& [id, skill] : manager.at("mapDesignData").items()) {
        Json look = looks.at("otherwise");
        look.update(valueOr(looks.at("skills"), id.c_str(), Json::object()));
        skill["soundId"] = look.at("sound");
        showEffects(skill, look.at("effect"), looks);
    }
    for (Json& skill : manager.at("mapCombinedSkill")) {
        skill["soundId"] = looks.at("combinedSound");
        showEffects(skill, looks.at("otherwise").at("effect"), looks);
    }
    // What a passive skill names stays on the card for as long as the state lasts.
    for (Json& skill : manager.at("mapPassiveSkill")) {
        for (Json& effect : skill.at("effectList")) {
            if (typeOf(effect) == Effect::EFFECT_STUNNING) show(effect, looks.at("stunned"));
            if (typeOf(effect) == Effect::EFFECT_SILENCE) show(effect, looks.at("silenced"));
        }
    }
}

}  // namespace make_data
