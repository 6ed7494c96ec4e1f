/*
 * Shows the speaker with two clips in turn, one that brings him in and one that takes him away.
 * addedToStage makes both from the name and words set by then, so later changes wait for the next
 * showing. When the first clip stops, onShown puts the second in its place, where it rests until
 * playHideBossChatBoxAni starts it; its end calls the hide callback. There is one figure and one
 * ground, which furnish hands to the clip on view.
 */
#include "talvek/ui/share/panel_boss_chat_box.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr double leastSheet = 130, sheetMargin = 34;

}  // namespace

TALVEK_SYMBOL(PanelBossChatBox)

PanelBossChatBox::PanelBossChatBox()
    : ani_(stage::make("ani")), bg_(stage::World::current().get<stage::Symbols>().create("BossChatBg")) {
    setName("PanelBossChatBox");
    addChild(ani_);
}

void PanelBossChatBox::setSize(double width, double height) {
    const double left = int((width - 640) / 2);
    bg_->setWidth(width);
    // The ground stands inside ani_, so this undoes the shift below: at a width of 1000, ani_
    // moves right by 180 and the ground back by 180.
    bg_->setX(-left);
    ani_->setPosition(left, height - 485);
}

std::shared_ptr<UIAnimation> PanelBossChatBox::makeClip(std::string_view symbol) const {
    auto clip = stage::World::current().get<stage::Symbols>().create<UIAnimation>(symbol);
    auto& chat = clip->child("chat");
    chat.child<stage::TextField>("npc_name").setText(name_);
    auto& words = chat.child<stage::TextField>("txt");
    words.setMarkup(txt_);
    // The sheet stands on its foot and is as high as the words need.
    auto& sheet = chat.child("sheet");
    // The foot is measured before the height changes. With the foot at 300, words 100 high need a
    // sheet of 168 from 132, and start at 166, which leaves the margin of 34. Words 40 high get
    // the least sheet of 130.
    const double foot = sheet.y() + sheet.height();
    sheet.setHeight(std::max(leastSheet, words.textHeight() + 2 * sheetMargin));
    sheet.setY(foot - sheet.height());
    words.setY(int(foot - (sheet.height() + words.textHeight()) / 2));
    chat.child("npc_name").setY(sheet.y() - 40);
    return clip;
}

// Figure and ground go from the clip that has ended into the next one.
void PanelBossChatBox::furnish(UIAnimation& clip) {
    if (pic_) {
        // The figure's right edge comes to 260 and its foot to 365, whatever its size: one of 300
        // by 400 stands at -40, -35.
        pic_->setPosition(int(260 - pic_->width()), int(322 - pic_->height()) + 43);
        clip.child("npc_icon").addChild(pic_);
    }
    clip.child("npc_frame").setVisible(pic_ != nullptr);
    clip.child("bg").addChild(bg_);
}

void PanelBossChatBox::addedToStage() {
    ani_->removeChildren();
    const auto showAni = makeClip("BossChatBoxShowAni");
    showAni->registerStopCallback({this, &PanelBossChatBox::onShown});
    furnish(*showAni);
    ani_->addChild(showAni);

    chatHideAni_ = makeClip("BossChatHideAni");
    // Otherwise the clip would start to leave as soon as onShown adds it.
    chatHideAni_->setWhenAdded(UIAnimation::WhenAdded::wait);
    chatHideAni_->registerStopCallback({this, &PanelBossChatBox::onHidden});
}

void PanelBossChatBox::onShown() {
    ani_->removeChildren();
    furnish(*chatHideAni_);
    ani_->addChild(chatHideAni_);
    // Told last, when the second clip is in place, so the callback may send him away at once.
    stopCallback_();
}

void PanelBossChatBox::playHideBossChatBoxAni() {
    if (chatHideAni_) chatHideAni_->playUIAni();
}

void PanelBossChatBox::onHidden() {
    hideStopCallback_();
}

void PanelBossChatBox::hide() {
    // Callbacks and figure serve one showing and must be set again for the next; name and words
    // stay.
    stopCallback_ = hideStopCallback_ = clientHideStop_ = {};
    pic_ = nullptr;
    ani_->removeChildren();
}

}  // namespace talvek
