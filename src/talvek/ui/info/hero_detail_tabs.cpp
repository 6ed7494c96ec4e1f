/*
 * Fills the content area of a hero's page with his card, skills or bodyguards, and keeps the row
 * of buttons below in step. setHero stores the hero and the options, sets up the buttons and opens
 * the tab asked for; later taps on a button arrive through onTab. Both ways end in showTab, which
 * replaces the content, places it, marks the button and then tells the page. A content object is
 * kept once made, but filled again from the stored hero at each showing.
 */
#include "talvek/ui/info/hero_detail_tabs.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/animation/level_open_animation.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/info/hero_card_info.h"
#include "talvek/ui/info/hero_skill_info.h"
#include "talvek/ui/share/share_auto_bottom.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_main.h"

namespace talvek {

TALVEK_SYMBOL(HeroDetailInfoBottom)

HeroDetailInfoBottom::HeroDetailInfoBottom() : DisplayBase("HeroDetailInfoBottom") {
    child("bodyguard_lock").listen(stage::on::tap, this, &HeroDetailInfoBottom::onLockTap);
}

void HeroDetailInfoBottom::setTabs(bool hasBodyguards, const HeroDetailOptions& options) {
    auto& symbols = stage::World::current().get<stage::Symbols>();
    auto& tabs = child<ShareAutoBottom>("tabs");
    // The order of the buttons must be that of HeroDetailTab: onTab casts a button's index to the
    // enum, and setBtnSelected casts back.
    tabs.setAutoBtn({symbols.create("HeroCommonProp"), symbols.create("HeroSkillProp"),
                     hasBodyguards ? symbols.create("BodyguardIcon") : nullptr});
    tabs.setDisabledIndex(int(HeroDetailTab::bodyguards), !options.bodyguardIsOpen);
    child("bodyguard_lock").setVisible(hasBodyguards && !options.bodyguardIsOpen);
    openLevel_ = options.bodyguardOpenLevel;
}

void HeroDetailInfoBottom::setBtnSelected(HeroDetailTab tab) {
    child<ShareAutoBottom>("tabs").setSelectIndex(int(tab));
}

void HeroDetailInfoBottom::registerChangeBtnCallback(stage::Callback<void(int)> callback) {
    child<ShareAutoBottom>("tabs").registerChangeBtnCallback(std::move(callback));
}

void HeroDetailInfoBottom::onLockTap() {
    auto& holder = child("bodyguard_open_ani");
    // While a notice is still in the holder further taps do nothing, so quick tapping does not
    // stack them.
    if (!holder.children().empty()) return;
    const auto notice = stage::make<LevelOpenAnimation>();
    notice->setNeedLevel(openLevel_);
    holder.addChild(notice);
    notice->show();
}

// Holds references to two children of the page, so the page must have them before this is
// constructed and must outlive it.
HeroDetailTabs::HeroDetailTabs(stage::Node& page, stage::Callback<void(HeroDetailTab)> tabShown)
    : content_(page.child("contentSp")),
      bottom_(page.child<HeroDetailInfoBottom>("bottom")),
      tabShown_(std::move(tabShown)) {
    bottom_.registerChangeBtnCallback({this, &HeroDetailTabs::onTab});
}

void HeroDetailTabs::setHero(std::shared_ptr<HeroUiData> hero, std::int32_t slot,
                             const HeroDetailOptions& options) {
    hero_ = std::move(hero);
    slot_ = slot;
    guardPlaces_ = options.guardPlaces;
    const bool hasBodyguards = hero_ && hero_->bodyguardData;
    bottom_.setTabs(hasBodyguards, options);
    // A wish for the bodyguards falls back to the card when the hero has none, and an empty slot
    // opens on the card whatever was asked.
    const bool hasTab = hero_ && (hasBodyguards || options.tab != HeroDetailTab::bodyguards);
    showTab(hasTab ? options.tab : HeroDetailTab::card);
}

void HeroDetailTabs::onTab(int index) {
    if (hero_) showTab(HeroDetailTab(index));
}

void HeroDetailTabs::showTab(HeroDetailTab tab) {
    tab_ = tab;
    content_.removeChildren();
    // Has to come before heightOf, which reads the skills or bodyguards object that is made and
    // filled here.
    const auto content = fillContent(tab);
    // The card takes all the height that a phone has; the other tabs stand in the middle of it.
    constexpr double designHeight = 960, designContent = 566;
    // The content area ends at y 566, and extra screen height is added above it, at negative y. On
    // a screen 1136 high the room is 742, so skills 500 high get y = 566 - 621 = -55, with 121
    // free above and below.
    const double room = UIMain::instance().getUIMainNewHeight() - designHeight + designContent;
    content->setY(tab == HeroDetailTab::card ? 0 : designContent - (room + heightOf(tab)) / 2);
    content_.addChild(content);
    bottom_.setBtnSelected(tab);
    // Told last, when tab_, the content and the button already agree.
    tabShown_(tab);
}

double HeroDetailTabs::heightOf(HeroDetailTab tab) const {
    return tab == HeroDetailTab::skills ? skillInfo_->panelHeight() : bodyguardInfo_->panelHeight();
}

stage::NodePointer HeroDetailTabs::fillContent(HeroDetailTab tab) {
    if (tab == HeroDetailTab::skills) {
        if (!skillInfo_) skillInfo_ = stage::make<HeroSkillInfo>();
        skillInfo_->registerShowCombinedSkillCallback({this, &HeroDetailTabs::onCombinedTap});
        skillInfo_->setSkillInfo(hero_.get());
        return skillInfo_;
    }
    if (tab == HeroDetailTab::bodyguards) {
        if (!bodyguardInfo_) bodyguardInfo_ = stage::make<HeroBodyguard>();
        bodyguardInfo_->initData(hero_, guardPlaces_);
        return bodyguardInfo_;
    }
    if (!cardInfo_) cardInfo_ = stage::make<HeroCardInfo>();
    cardInfo_->initHeroInfo(hero_, slot_);
    return cardInfo_;
}

void HeroDetailTabs::onCombinedTap() {
    content_.raise(COMBINED_CLICK, stage::Node::Bubbles::yes);
}

}  // namespace talvek
