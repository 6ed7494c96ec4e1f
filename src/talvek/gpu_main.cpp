/*
 * Sets up the client's screen: it chooses the resolution to draw for, puts the background and the
 * user interface on the stage, and on Android answers the back key and the loss of the graphics
 * device. The resolution has to be settled first, since the background and the interface are laid
 * out in its units. Both are then enlarged by scaleFactor to fill the real stage.
 */
#include "talvek/gpu_main.h"

#include <cmath>

#include "stage/image.h"
#include "stage/keys.h"
#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/core/util/utility.h"
#include "talvek/font/font_manager.h"
#include "talvek/game/constant.h"
#include "talvek/platform/umeng_manger_shell.h"
#include "talvek/platform/wyrta_toolkit_manager.h"
#include "talvek/pregame/pre_game_module.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/ui_main.h"

namespace talvek {
namespace {

stage::Stage& theStage() {
    return stage::World::current().get<stage::Stage>();
}

}  // namespace

GpuMain& GpuMain::instance() {
    return stage::World::current().get<GpuMain>();
}

GpuMain::GpuMain() {
    auto& stage = theStage();
    GlobalTimer::instance().initialize(stage);
    adjustResolution();
    auto& ui = UIMain::instance();
    PreGameModule::instance().initModule(ui);

    drawBg2D(int(deviceWidth), int(deviceHeight));
    // Added before the interface, so that it lies beneath it.
    stage.ui()->addChild(bg);
    bg->setVisible(false);
    ui.setSize(deviceWidth, deviceHeight);
    stage.ui()->addChild(ui.shared_from_this());
    // The present scale is multiplied, not replaced, so one that a node already has is kept.
    for (stage::Node* node : {static_cast<stage::Node*>(&ui), bg.get()}) {
        node->setScale(node->scaleX() * scaleFactor);
    }

    // These come from the stage's own size, not from the reduced device size.
    auto& run = Constant::run();
    run.UIMAIN_HEIGHT = int(stage.height());
    // Unused in this edition: what follows a finger asks for its own scale, which is the same both ways.
    run.UIMAIN_SCALE_X = stage.width() / 640;
    run.UIMAIN_SCALE_Y = stage.height() / 960;

    adjustForAndroid();
    FontManager::instance().preloadFontClip();
    UmengMangerShell::instance().init();
}

void GpuMain::adjustResolution() {
    const auto& stage = theStage();
    // The longer side decides, and nothing is ever scaled below 1. A stage of 1920 by 1080 gives
    // 1.5 and thus 1280 by 720, while 1024 by 768 stays as it is.
    scaleFactor = std::max(1.0, std::max(stage.width(), stage.height()) / maxSize);
    deviceWidth = stage.width() / scaleFactor;
    deviceHeight = stage.height() / scaleFactor;
}

// The picture fills tall screens. Beside it, wider ones have strips of cloth with a border.
void GpuMain::drawBg2D(int width, int height) {
    // The middle column is at most two thirds as wide as the screen is high. At 1280 by 720 it is
    // 480 wide and leaves 400 on either side; at 720 by 1280 it takes the full width and leaves 0.
    const int centre = std::min(width, int(height * 2.0 / 3));
    const double left = (width - centre) / 2.0;
    auto& symbols = stage::World::current().get<stage::Symbols>();
    bg = stage::make<stage::Node>("bg");
    const auto picture = symbols.create("UIBackground");
    // As large as the same wall behind a page, so that it stands still when the screen changes.
    picture->setScale(std::max(centre / 640.0, height / picture->height()));
    // Placed only after the scaling, whose larger ratio covers both directions. Where the picture
    // is bigger than the screen, the offset is negative and the surplus is split evenly.
    picture->setPosition((width - picture->width()) / 2, (height - picture->height()) / 2);
    bg->addChild(picture);
    // Less than a pixel at the side leaves nothing to cover.
    if (left < 1) return;

    // In the example of 1280 by 720 the strips start at 0 and 880. The borders are added after
    // their strips and lie on top of them, against the edges of the middle column.
    for (const bool isRight : {false, true}) {
        const auto strip = symbols.createPicture("BgRes");
        strip->setSize(left, height);
        strip->setX(isRight ? left + centre : 0);
        bg->addChild(strip);
        const auto border = symbols.createPicture(isRight ? "BorderResRight" : "BorderResLeft");
        border->setHeight(height);
        border->setX(isRight ? left + centre : left - border->width());
        bg->addChild(border);
    }
}

void GpuMain::adjustForAndroid() {
    if (!Utility::isAndroid()) return;
    auto& root = theStage().root();
    root.listen(stage::on::key, this, &GpuMain::handleKeys);
    root.listen(stage::on::graphicsLost, this, &GpuMain::onLostDeviceContext);
}

void GpuMain::handleKeys(stage::KeyEvent& event) {
    // Other keys pass through untouched.
    if (!stage::isBackKey(event.key)) return;
    // Keeps the key's default action from running while the player is still being asked.
    event.defaultPrevented = true;
    auto question = ConfirmUiData::ofTexts(StringTable::CONFIRM_TITLE_EXIT, StringTable::CONFIRM_MSG_EXIT);
    question.yesCallBack = {this, &GpuMain::onExit};
    question.noCallBack = {this, "stay", [] {}};
    ConfirmModule::instance().showConfirmPanel(question);
}

void GpuMain::onExit() {
    // Reported before the stage closes, while the client is still running.
    UmengMangerShell::instance().onKillProcess();
    theStage().close();
}

// Pictures that the game has drawn itself are gone, and nobody could draw all of them anew.
void GpuMain::onLostDeviceContext() {
    auto notice =
        ConfirmUiData::ofTexts(StringTable::CONFIRM_TITLE_EXIT, StringTable::CONFIRM_ERROR_EXIT_ON_RESIZE);
    notice.yesCallBack = {this, "restart", [] { WyrtaToolkitManager::gameReboot(); }};
    // The notice has no second callback, so the restart is the only way on.
    notice.mustBeAnswered = true;
    ConfirmModule::instance().showConfirmPanel(notice);
}

}  // namespace talvek
