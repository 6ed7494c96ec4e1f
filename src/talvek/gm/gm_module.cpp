/*
 * Shows a console that sends typed commands to the server and logs its verdicts. The panel is
 * built once and later only hidden, so its nodes and listeners last from one showing to the next.
 * The log is kept beside the panel, and lastCommand_ is the only link from an answer back to what
 * was typed.
 */
#include "talvek/gm/gm_module.h"

#include "stage/input_field.h"
#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/text_util.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/msg/gm.h"
#include "talvek/pvp/lastblood/last_blood_module.h"

namespace talvek {

TALVEK_LASTING_MODULE(GmModule)

GmModule::GmModule() {
    addCallback(MessageType::S_GM_COMMAND_RESULT, &GmModule::onResult);
}

void GmModule::showGmPanel() {
    auto& stage = stage::World::current().get<stage::Stage>();
    if (!panel_) {
        panel_ = stage::World::current().get<stage::Symbols>().create("GmPanel");
        for (const char* label : {"btnSend.label", "btnCancel.label"})
            TextUtil::setTextFormat(panel_->child<stage::TextField>(label));
        panel_->child("btnSend").listen(stage::on::tap, this, &GmModule::onSend);
        panel_->child("btnCancel").listen(stage::on::tap, this, &GmModule::onCancel);
        // Adds no text, but fills the new field with whatever was logged before the panel existed.
        addToLog("");
    }
    // Worked out at each showing, so the panel is centred even if the stage has changed its width.
    panel_->setPosition((stage.width() - panel_->width()) / 2, 0);
    panel_->setVisible(true);
    stage.tools()->addChild(panel_);
}

void GmModule::onCancel() {
    panel_->setVisible(false);
}

void GmModule::onSend() {
    lastCommand_ = panel_->child<stage::InputField>("input").text();
    addToLog(lastCommand_ + "\n");
    CGmCommand request;
    request.command = lastCommand_;
    NetMessageHelper::sendMsg(request);
}

void GmModule::onResult(const SGmCommandResult& answer) {
    switch (answer.result) {
        case SGmCommandResult::SUCESS:
            // The reset has changed data that the client holds, so it is requested anew. The match
            // is exact, and the same command with a trailing space would bring no refresh.
            if (lastCommand_ == TIPS_RESET_LASTBLOOD_TIMES)
                LastBloodModule::instance().requestBasicData(LastBloodModule::Panel::keep);
            return;
        case SGmCommandResult::AUTHORITY_FAIL:
            return addToLog("无GM权限！\n");
        case SGmCommandResult::INVALID_COMMAND:
            return addToLog("无效的命令！\n");
        case SGmCommandResult::PROCESS_FAIL:
            return addToLog("处理失败！\n");
        default:
            return addToLog("\n");
    }
}

void GmModule::addToLog(const std::string& line) {
    log_ += line;
    // Before the first showing the text only gathers in log_.
    if (!panel_) return;
    auto& field = panel_->child<stage::TextField>("log");
    // The text is set first, because the furthest scroll position depends on it.
    field.setText(log_);
    field.setScroll(field.maximumScroll());
}

}  // namespace talvek
