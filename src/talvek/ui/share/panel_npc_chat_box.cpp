/*
 * Builds the figure and its bubble anew from the stored picture and text each time the panel comes
 * onto the stage. A change made while it is in view therefore shows only the next time.
 */
#include "talvek/ui/share/panel_npc_chat_box.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelNPCChatBox)

ShareNPCChatBox::ShareNPCChatBox() {
    stage::World::current().get<stage::Symbols>().fill(*this, "ShareNPCChatBox");
}

void ShareNPCChatBox::setText(const std::string& text) {
    auto& txt = child<stage::TextField>("txt");
    auto& body = child("chat_bg");
    txt.setText(text);
    // Up to two lines share a bubble of 160; from three on it follows the text, so 120 of text
    // gives 180 and starts at 30.
    const double height = txt.lineCount() > 2 ? txt.textHeight() + 60 : 160;
    body.setHeight(height);
    txt.setY(int((height - txt.textHeight()) / 2));
    child("chat_box_bottom").setY(height - 31);
}

void PanelNPCChatBox::addedToStage() {
    removeChildren();
    auto clip = stage::World::current().get<stage::Symbols>().create<UIAnimation>("NPCChatBoxAni");

    auto portrait = stage::make();
    auto mask = stage::make<stage::Box>(281, 296);
    portrait->addChild(mask);
    portrait->setMask(mask);
    // The mask cuts the figure to 281 by 296; without a figure the portrait stays empty.
    if (pic_) portrait->addChild(pic_);
    clip->child("npc_icon").addChild(portrait);

    auto bubble = stage::make<ShareNPCChatBox>();
    bubble->setText(text_);
    // Needs the height that setText has just settled: the bubble's foot stays put and it grows
    // upwards.
    bubble->setY(-bubble->height());
    clip->child("checkbox").addChild(bubble);
    addChild(clip);
}

}  // namespace talvek
