#include "talvek/guide/guide_module.h"

#include "talvek/game/net_message_helper.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/guide/guide_data.h"
#include "talvek/msg/guide.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/user.h"

namespace talvek {

bool guide::Progress::holds() const {
    const auto& steps = User::instance().guideStep;
    const auto saved = steps.find(guideId);
    if (saved == steps.end()) return relation == absentOrBelow;
    return relation == exactly ? saved->second == step : saved->second < step;
}

TALVEK_MODULE(GuideModule)

void GuideModule::sendMsg(const std::string& guideId, std::int32_t step) {
    CGuideStepRequest request;
    request.guideId = guideId;
    request.step = step;
    NetMessageHelper::sendChange(request, [guideId, step] { User::instance().guideStep[guideId] = step; });
}

void GuideModule::play(guide::Script script) {
    if (ProjectSettingManager::instance().guideDisable) return;
    playFrom(std::make_shared<const guide::Script>(std::move(script)), 0);
}

void GuideModule::playIf(guide::Progress progress, guide::Script script) {
    if (progress.holds()) play(std::move(script));
}

// The rest of a script is held by the overlay that waits for the tap, and is dropped when another takes its
// place.
void GuideModule::playFrom(const std::shared_ptr<const guide::Script>& script, std::size_t first) {
    auto& ui = UIMain::instance();
    for (std::size_t index = first; index < script->size(); ++index) {
        const guide::Step& step = (*script)[index];
        const UIMain::Callback goOn{this, "go on", [=, this] { playFrom(script, index + 1); }};

        if (const auto* action = std::get_if<guide::Action>(&step)) (*action)();
        if (const auto* save = std::get_if<guide::Save>(&step)) sendMsg(save->guideId, save->step);
        if (const auto* circle = std::get_if<guide::Circle>(&step))
            return ui.showPanelGuideCircle(circle->spot, goOn);
        if (const auto* rectangle = std::get_if<guide::Rectangle>(&step))
            return ui.showPanelGuideRectangle(rectangle->spot, goOn);
        if (const auto* suggestion = std::get_if<guide::Suggestion>(&step))
            return ui.showPanelGuideNoClick(suggestion->spot, GuideShape::circle, goOn);
        if (const auto* line = std::get_if<guide::Line>(&step)) {
            const auto npc = GuideManager::instance().readGuideNpcInfo(line->guideId, line->step,
                                                                       User::instance().alliance);
            if (npc) ui.showPanelGuideBossChat(npc->npcIcon, npc->npcName, npc->npcChatTxt, {}, goOn);
            return;
        }
    }
}

}  // namespace talvek
