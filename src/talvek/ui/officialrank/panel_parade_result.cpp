/*
 * Fills the result dialog in two independent steps, the picture and then the text with its
 * rewards, and raises one event when the player confirms.
 */
#include "talvek/ui/officialrank/panel_parade_result.h"

#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/ui/share/reward_sheet.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

TALVEK_SYMBOL(PanelParadeResult)

PanelParadeResult::PanelParadeResult() : DisplayBase("PanelParadeResult") {
    raiseOnTap("btn_confirm", EVENT_PANEL_PARADE_RESULT_CLICK_CONFIRM);
}

void PanelParadeResult::setPicResId(const std::string& id) {
    auto& holder = child("content.npcBox.npcPic");
    // Cleared before the lookup, so that a picture that can't be found leaves the holder empty
    // instead of showing the one before.
    holder.removeChildren();
    const std::string file = UiConstant::CARD_PATH_ART_ASSETS + id + UiConstant::CARD_RES_POSTFIX;
    if (const auto picture = ResManager::instance().getDisplayRes(file)) holder.addChild(picture);
}

void PanelParadeResult::setContent(const std::vector<ShareCardData>& rewards, const std::string& npcTxt) {
    const stage::Rect paper = child("content.npcBox.bg").bounds();
    auto& words = child<stage::TextField>("content.npcBox.info");
    words.setText(npcTxt);
    // Measured after the text is set, since its height depends on it. On paper at y 10 and 100
    // high, words 40 high go to 40; fractions are cut off.
    words.setY(int(paper.y + (paper.height - words.height()) / 2));

    auto& sheet = child<RewardSheet>("content.getReward");
    sheet.setRewards(rewards);
    sheet.centreIn(child("content.rewardArea"));
    sheet.showRays(child("content.light.rays"));
}

}  // namespace talvek
