/*
 * Shows another player's heroes slot by slot, with a strip of heroes above and two tabs below. The
 * owner first hands in heroes and gear, which are only stored, and then picks a slot, which fills
 * the sheets from both. Taps on the strip lead to the same filling, and taps on the tabs only swap
 * the visible sheet.
 */
#include "talvek/ui/pvp/panel_pvp_hero_detail.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/ui/hero/hero_team_detail_info.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/info/hero_skill_info.h"
#include "talvek/ui/info/hero_slot_gear.h"
#include "talvek/ui/info/hero_stats_block.h"
#include "talvek/ui/pvp/kingdom_emblem.h"
#include "talvek/ui/share/share_auto_bottom.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelPVPHeroDetail)

PanelPVPHeroDetail::PanelPVPHeroDetail()
    : DisplayBase("PanelPVPHeroDetail"),
      skillInfo_(
          stage::make<HeroSkillInfo>(HeroSkillInfo::LeaderLine::hidden, HeroSkillInfo::Room::aboveGear)) {
    // It hangs under "sheets.skills", so showTab hides and shows it together with that sheet.
    child("sheets.skills").addChild(skillInfo_);
    auto& strip = child<HeroTeamDetailInfo>("top.hero_team_list");
    strip.registerBackCallback({this, &PanelPVPHeroDetail::onBack});
    strip.registerShowHeroInfoCallback({this, &PanelPVPHeroDetail::onHero});

    auto& symbols = stage::World::current().get<stage::Symbols>();
    auto& tabs = child<ShareAutoBottom>("bottom.tabs");
    // The order must match the enum Tab, because showTab gets the index of the button: 0 is the
    // card and 1 the skills.
    tabs.setAutoBtn({symbols.create("HeroCommonProp"), symbols.create("HeroSkillProp")});
    tabs.registerChangeBtnCallback({this, &PanelPVPHeroDetail::showTab});
}

void PanelPVPHeroDetail::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    DisplayUtil::coverWithHall(child("background"), width, height);
}

void PanelPVPHeroDetail::initHeroTeamData(std::vector<std::shared_ptr<HeroUiData>> heros) {
    heros_ = std::move(heros);
    child<HeroTeamDetailInfo>("top.hero_team_list").initData(heros_);
}

// Heroes and gear must be in place before this call, since later changes to them do not refill the
// sheets. The slot is stored before the strip is told, so onHero ignores a report of that same
// slot.
void PanelPVPHeroDetail::showInSlotHeroDetailInfo(int slot) {
    slot_ = slot;
    child<HeroTeamDetailInfo>("top.hero_team_list").select(slot);
    // A slot without a hero gives null, which is passed on to the stats and skills, and also
    // leaves the book out.
    const HeroUiData* hero = lookUp(heros_, slot).get();
    child<HeroStatsBlock>("sheets.card.stats").setHero(hero);
    skillInfo_->setSkillInfo(hero);

    // Points into the hero's own record, which heros_ keeps alive during this call.
    const ArtOfWarUiData* book = hero && hero->artOfWar ? &*hero->artOfWar : nullptr;
    child<HeroSlotGear>("sheets.otherInfo").setGear(lookUp(equips_, slot), book, HeroSlotGear::Places::fixed);
    auto& bookInfo = child<ArtOfWarInfoBox>("sheets.card.artofwar_info");
    bookInfo.setVisible(book != nullptr);
    if (book) bookInfo.setBook(*book);
    // Each newly filled slot starts on the card, whichever tab was open before.
    showTab(PANEL_PVP_HERO_DETAIL_CARD_INFO);
}

void PanelPVPHeroDetail::setPlayerData(std::int32_t kingdom, const std::string& playerName,
                                       const std::string& rankName, std::int32_t level) {
    const auto& owner = child("sheets.card.user_info");
    owner.child<stage::TextField>("playerName").setText(playerName);
    owner.child<stage::TextField>("pvpPointLevelName").setText(rankName);
    owner.child<stage::TextField>("level").setText(std::to_string(level));
    // The test relies on the kingdoms' constants lying in one run from WEI to HAN. A value outside
    // it gets the emblem of SHU.
    const bool hasEmblem = kingdom >= Constant::ALLIANCE_WEI && kingdom <= Constant::ALLIANCE_HAN;
    showKingdomEmblem(owner.child("kingdom_icon"), hasEmblem ? kingdom : Constant::ALLIANCE_SHU);
}

void PanelPVPHeroDetail::onHero(int slot) {
    // Tapping the hero already shown must do nothing, or the player would be thrown from the
    // skills back to the card.
    if (slot != slot_) showInSlotHeroDetailInfo(slot);
}

void PanelPVPHeroDetail::showTab(int tab) {
    child("sheets.card").setVisible(tab == PANEL_PVP_HERO_DETAIL_CARD_INFO);
    child("sheets.skills").setVisible(tab == PANEL_PVP_HERO_DETAIL_SKILL_INFO);
    child<ShareAutoBottom>("bottom.tabs").setSelectIndex(tab);
}

}  // namespace talvek
