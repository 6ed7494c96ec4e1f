#include "talvek/guide/guide_module.h"

#include "stage/world.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/guide/guide_data.h"
#include "talvek/msg/guide.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

bool guide::Progress::holds() const {
    const auto& steps = User::instance().guideStep;
    const auto saved = steps.find(guideId);
    if (saved == steps.end()) return relation == absentOrBelow;
    return relation == exactly ? saved->second == step : saved->second < step;
}

TALVEK_MODULE(GuideModule)

GuideModule::GuideModule() {
    stage::World::current().get<UserNotices>().loggedIn.add({this, &GuideModule::repeatLostTap});
}

void GuideModule::sendMsg(const std::string& guideId, std::int32_t step, stage::Callback<void()> dropped) {
    CGuideStepRequest request;
    request.guideId = guideId;
    request.step = step;
    NetMessageHelper::sendChange(
        request, [guideId, step] { User::instance().guideStep[guideId] = step; }, std::move(dropped));
}

// A fight that goes on after a login opens the screens behind it. Their hooks are called again when it is
// over.
void GuideModule::play(guide::Script script) {
    if (ProjectSettingManager::instance().guideDisable || FightScreen::instance().isOn()) return;
    playFrom(std::make_shared<const guide::Script>(std::move(script)), 0);
}

void GuideModule::playIf(guide::Progress progress, guide::Script script) {
    if (progress.holds()) play(std::move(script));
}

// The rest of a script is held by the overlay that waits for the tap, and is dropped when another takes its
// place. If the step that the tap saves is dropped, so is what the tap has asked of the server. The step is
// then taken back, and the same overlay waits for the tap again.
void GuideModule::playFrom(const std::shared_ptr<const guide::Script>& script, std::size_t first) {
    auto& ui = UIMain::instance();
    const auto takeBack = [=, this, steps = User::instance().guideStep] {
        User::instance().guideStep = steps;
        playFrom(script, first - 1);
    };
    savingTap_.reset();
    for (std::size_t index = first; index < script->size(); ++index) {
        const guide::Step& step = (*script)[index];
        const UIMain::Callback goOn{this, "go on", [=, this] { playFrom(script, index + 1); }};

        if (const auto* action = std::get_if<guide::Action>(&step)) (*action)();
        if (const auto* save = std::get_if<guide::Save>(&step); save && first > 0) {
            savingTap_ = {*save, script, first - 1};
            sendMsg(save->guideId, save->step, {this, "take back", takeBack});
        } else if (save) {
            sendMsg(save->guideId, save->step);
        }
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

// A login shows whether the server has heard of a step that was sent just before the link was lost.
void GuideModule::repeatLostTap() {
    const auto tap = savingTap_;
    if (!tap || !guide::before(tap->save.guideId, tap->save.step).holds()) return;
    if (FightScreen::instance().isOn()) return sendMsg(tap->save.guideId, tap->save.step);
    playFrom(tap->script, tap->overlay);
}

}  // namespace talvek
