/*
 * Runs two clips in turn inside "mc": one brings the speaker in, the other takes him out. Both are
 * built once and given the same name, words and place, so one can replace the other without a
 * visible change. The tap listener starts the leaving clip, and the end of that clip removes the
 * panel and then reports the stop. The end of the entering clip is reported separately.
 */
#include "talvek/ui/guide/panel_guide_boss_chat.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr double chatWidth = 603;
constexpr stage::Point portraitCorner{300, 379};  // the lower right one

std::shared_ptr<UIAnimation> makeChatClip(std::string_view symbol, UIAnimation::Callback ended) {
    auto clip = stage::World::current().get<stage::Symbols>().create<UIAnimation>(symbol);
    clip->setWhenAdded(UIAnimation::WhenAdded::wait);
    clip->registerStopCallback(std::move(ended));
    return clip;
}

}  // namespace

TALVEK_SYMBOL(PanelGuideBossChat)

PanelGuideBossChat::PanelGuideBossChat()
    : DisplayBase("PanelGuideBossChat"),
      showAni_(makeChatClip("BossChatShowAni", {this, "shown", [this] { showStopCallback_(); }})),
      hideAni_(makeChatClip("GuideBossChatHideAni", {this, &PanelGuideBossChat::onHidden})) {
    listen(stage::on::tap, this, &PanelGuideBossChat::hideAni);
}

// Centres the clips and puts their origin on the lower edge. A width of 640 gives int(18.5), so x
// is 18, a whole pixel.
void PanelGuideBossChat::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    for (const auto& clip : {showAni_, hideAni_}) clip->setPosition(int((width - chatWidth) / 2), height);
}

void PanelGuideBossChat::setBossInfo(const std::string& name, const std::string& txt) {
    // Latin letters need less room than Chinese ones.
    const bool english = StringTable::language() == StringTable::EN;
    for (const auto& clip : {showAni_, hideAni_}) {
        const auto& part = clip->child("chat.txt");
        part.child<stage::TextField>("npc_name").setText(name);
        auto& words = part.child<stage::TextField>("txt");
        words.setMarkup(english ? "<font size='20'>" + txt + "</font>" : txt);
        const auto& sheet = part.child("sheet");
        // The text height is read after the markup is set, as it depends on it. A text of 40 on a
        // sheet of 100 starts 30 below the sheet's top.
        words.setY(sheet.y() + int((sheet.height() - words.textHeight()) / 2));
    }
    // He was on his way out, but has more to say: the end of that must not close the new line unread.
    hideAni_->stop();
}

void PanelGuideBossChat::play(const std::shared_ptr<UIAnimation>& clip) {
    showAni_->stop();
    hideAni_->stop();
    child("mc").removeChildren();
    child("mc").addChild(clip);

    auto& holder = clip->child("chat.pic");
    holder.removeChildren();
    clip->child("chat.pic_frame").setVisible(pic_ != nullptr);
    if (pic_) {
        // The corner stays fixed whatever the picture's size: one of 200 by 250 lies at 100, 129.
        pic_->setPosition(int(portraitCorner.x - pic_->width()), int(portraitCorner.y - pic_->height()));
        holder.addChild(pic_);
    }
    clip->playUIAni();
}

void PanelGuideBossChat::show() {
    play(showAni_);
}

void PanelGuideBossChat::hideAni() {
    // A second tap while he leaves must not start the clip again from its beginning.
    if (!hideAni_->playing()) play(hideAni_);
}

void PanelGuideBossChat::onHidden() {
    if (!parent()) return;  // the tutorial's layer was cleared meanwhile
    // The copy can still be called if the removal drops the last reference to this panel and its
    // members go with it.
    const auto closed = stopCallback_;
    removeFromParent();
    closed();
}

}  // namespace talvek
