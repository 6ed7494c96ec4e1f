/*
 * Plays queued notices through one reused clip. showAni queues a text and starts it if nothing is
 * playing; whenever the clip stops, showNext takes the next text or goes idle.
 */
#include "talvek/ui/confirm/panel_simple_confirm.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/share/share_border_text.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelSimpleConfirm)

PanelSimpleConfirm::PanelSimpleConfirm() : DisplayBase("PanelSimpleConfirm") {
    ignoreTaps();
}

void PanelSimpleConfirm::setSize(double width, double) {
    width_ = width;
}

bool PanelSimpleConfirm::showAni(const std::string& str) {
    // The text being played has left the queue already, so ten more can wait behind it.
    if (txtList_.size() >= txtListLen_) return false;
    txtList_.push_back(str);
    if (idle_) showNext();
    return true;
}

void PanelSimpleConfirm::showNext() {
    idle_ = txtList_.empty();
    if (idle_) return;
    // Built once and kept, so setSize has to come before the first notice. At width 640 the text
    // starts at (640 - 540) / 2 = 50.
    if (!clip_) {
        constexpr double textWidth = 540;
        clip_ = stage::World::current().get<stage::Symbols>().create<UIAnimation>("SimpleConfirmAni");
        clip_->setWhenAdded(UIAnimation::WhenAdded::wait);
        clip_->registerStopCallback({this, &PanelSimpleConfirm::showNext});
        auto& text = clip_->child<ShareBorderText>("mc.txt");
        text.setSize(24);
        text.setColor(0x8EFF33);
        text.setAlign(stage::TextAlign::centre);
        text.setMultiline(true);
        text.setTxtWidth(textWidth);
        text.setX(int((width_ - textWidth) / 2));
        clip_->child("mc.bg").setWidth(width_);
    }
    auto& text = clip_->child<ShareBorderText>("mc.txt");
    text.text(txtList_.front());
    // Leaves the same margin below as above: a text 30 high at y 10 gives 50.
    clip_->child("mc.bg").setHeight(text.height() + 2 * text.y());
    txtList_.pop_front();
    auto& ani = child("ani");
    DisplayUtil::replaceContent(ani, clip_);
    clip_->playUIAni();
}

}  // namespace talvek
