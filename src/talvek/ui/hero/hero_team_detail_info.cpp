/*
 * Builds the lineup's title bar, fills its slots and moves the highlight. A tap on a slot goes out
 * through the registered callback with the slot's number and doesn't move the highlight itself;
 * select does that, by setting a target that moveHighlight approaches on each timer call.
 */
#include "talvek/ui/hero/hero_team_detail_info.h"

#include <cmath>

#include "stage/image.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/ui/hero/card_small.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(HeroTeamDetailInfo)

HeroTeamDetailInfo::HeroTeamDetailInfo() : DisplayBase("HeroTeamDetailInfo") {
    for (int slot = 0; slot < TEAM_NUM; ++slot) {
        const std::string name = "hero_no" + std::to_string(slot);
        auto& item = child(name);
        item.child("txt_mc").addChild(ResManager::instance().getDispResByClassName(name + "_txt"));
        item.child<ShareYellowGrid9>("small_card").setType(ShareYellowGrid9::HERO_SLOT);
        item.listen(stage::on::tap,
                    {this, "tap", [this, slot](stage::Event&) { showHeroInfoCallback_(slot); }});
    }
    child("btn_back").listen(stage::on::tap, this, &HeroTeamDetailInfo::onBack);
}

void HeroTeamDetailInfo::initData(const std::vector<std::shared_ptr<HeroUiData>>& heros) {
    for (int slot = 0; slot < TEAM_NUM; ++slot) {
        std::shared_ptr<CardSmall> card;
        if (const auto& hero = lookUp(heros, slot)) {
            card = stage::make<CardSmall>();
            card->initByHeroUiData(*hero);
        }
        child<ShareYellowGrid9>("hero_no" + std::to_string(slot) + ".small_card").setCard(card);
    }
}

void HeroTeamDetailInfo::select(int index) {
    if (index < 0 || index >= TEAM_NUM) return Utility::debug(*this, "set select index out of TeamList!");
    // The highlight's positions lie 100 apart, beginning at -2, so index 3 gives 298.
    iconBgTarget_ = -2 + 100 * index;
    steps_.push_back(GlobalTimer::instance().addCallback({this, &HeroTeamDetailInfo::moveHighlight}));
}

void HeroTeamDetailInfo::moveHighlight() {
    auto& highlight = child("btn_highlight_bg");
    // Each call leaves 4/9 of the way: 300 to go becomes about 133, then 59. The last unit is
    // jumped, so that the glide comes to an end.
    highlight.setX(highlight.x() + (iconBgTarget_ - highlight.x()) / 1.8);
    if (std::abs(iconBgTarget_ - highlight.x()) > 1) return;
    highlight.setX(iconBgTarget_);
    // Each selection added its own timer callback, so the whole list is removed at the goal; one
    // left behind would go on being called.
    for (const auto step : std::exchange(steps_, {})) GlobalTimer::instance().removeCallback(step);
}

}  // namespace talvek
