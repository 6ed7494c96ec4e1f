/*
 * Shows a list of heroes as pages to swipe through, with one HeroDetailOtherInfoItem and its tabs
 * for each. showHeroDetailInfo keeps the heroes in the order of the pages, so the panel's page
 * index finds both the hero and his row. The combined skills of the hero on show are laid over the
 * pages, and going back closes them before it leaves the view. setSize should come first, since
 * the pages take their height from it.
 */
#include "talvek/ui/info/hero_detail_other_info.h"

#include "stage/image.h"
#include "talvek/core/util/look_up.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/info/combined_skill_item.h"
#include "talvek/ui/info/panel_hero_detail.h"
#include "talvek/ui/share/card_pages.h"

namespace talvek {

namespace {

// What one page needs. Each has its own copy of the options, so all pages start on the same tab
// and then go their own ways.
struct HeroPageData : Record {
    std::shared_ptr<HeroUiData> hero;
    HeroDetailOptions options;
};

class HeroDetailOtherInfoItem : public ListItemOf<HeroPageData> {
  public:
    HeroDetailOtherInfoItem() : ListItemOf("HeroDetailOtherInfoItem"), tabs_(*this) {}

    // The row fills the screen below the list's title.
    void setSize(double width, double height) override {
        // The height given is that of the whole screen, title included; without the deduction the
        // row would run past the lower edge.
        DisplayBase::setSize(width, height - SingleSelectListPanel::TOP_MENU_HEIGHT);
    }
    // Slot -1 marks a hero of a list, not of the lineup.
    void initData(HeroPageData& page) override { tabs_.setHero(page.hero, -1, page.options); }
    HeroDetailTab tab() const { return tabs_.tab(); }

  private:
    HeroDetailTabs tabs_;
};

}  // namespace

HeroDetailOtherInfo::HeroDetailOtherInfo() : DisplayBase("HeroDetailOtherInfo") {
    listen(HeroDetailTabs::COMBINED_CLICK, this, &HeroDetailOtherInfo::showCombinedSkills);
}

void HeroDetailOtherInfo::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    // Kept for the pages and for the combined skills, which are both built later; until a size is
    // set, 960 stands in.
    screenHeight_ = height;
}

void HeroDetailOtherInfo::showHeroDetailInfo(std::vector<std::shared_ptr<HeroUiData>> heros, int index,
                                             const HeroDetailOptions& options) {
    herolist_ = std::move(heros);
    std::vector<HeroPageData> pages;
    for (const auto& hero : herolist_) {
        auto& page = pages.emplace_back();
        page.hero = hero;
        page.options = options;
    }

    listPanel_ = CardPages{.titleKey = StringTable::UI_HERO_CARD_PROP_TXT,
                           .icon = PanelHeroDetail::TITLE_ICON,
                           .records = std::move(pages),
                           .pages = &rowsOf<HeroDetailOtherInfoItem>,
                           .owner = this,
                           .first = index,
                           .height = int(screenHeight_)}
                     .showIn(child("list"));
    listPanel_->registerBackCallback({this, &HeroDetailOtherInfo::onBack});
    // Has to follow the assignment of listPanel_, which it uses, and brings the pages back if
    // combined skills were still open.
    closeCombinedSkills();
}

// Before anything is shown the list of heroes is empty, so this returns an empty id before
// listPanel_ is used. If the page has no row of the expected type, the hero is reported with the
// card tab.
std::pair<std::string, HeroDetailTab> HeroDetailOtherInfo::shownHero() const {
    const auto& hero = lookUp(herolist_, listPanel_ ? listPanel_->pageIndex() : 0);
    if (!hero) return {};
    const auto page = std::dynamic_pointer_cast<HeroDetailOtherInfoItem>(
        lookUp(listPanel_->listPanel()->itemList(), listPanel_->pageIndex()));
    return {hero->id, page ? page->tab() : HeroDetailTab::card};
}

void HeroDetailOtherInfo::showCombinedSkills() {
    const auto& hero = lookUp(herolist_, listPanel_->pageIndex());
    if (!hero) return;
    auto& list = child<HeroCombinedSkill>("combinedList");
    list.setSkills(hero->combinedSkillList, screenHeight_);
    list.setVisible(true);
    // Hides the pages but not the panel around them, whose back callback is still needed to close
    // the skills.
    listPanel_->child("list_mc").setVisible(false);
}

void HeroDetailOtherInfo::closeCombinedSkills() {
    child("combinedList").setVisible(false);
    listPanel_->child("list_mc").setVisible(true);
}

void HeroDetailOtherInfo::onBack() {
    // The first step back closes the combined skills; the next one leaves the view.
    if (child("combinedList").visible()) return closeCombinedSkills();
    invokeCallback(DisplayEvent(PanelHeroDetail::EVENT_PANEL_DETAIL_BACK_PREVIOUS));
}

}  // namespace talvek
