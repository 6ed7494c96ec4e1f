/*
 * Fills one page with a hero's data and switches which of its parts is visible. Two tabs share
 * "contentSp", while "combined_mc" takes the place of both the content and the tab strip. No
 * separate field holds that state: the visibility of "combined_mc" tells the back button whether
 * to close it or to leave the page. Each call of showCardInfo starts again on the first tab with
 * the combined skills closed.
 */
#include "talvek/ui/handbook/card_hand_book_detail.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/info/combined_skill_item.h"
#include "talvek/ui/info/hero_skill_info.h"
#include "talvek/ui/info/hero_stats_block.h"
#include "talvek/ui/share/hero_title.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_auto_bottom.h"

namespace talvek {

namespace {

// A note is a plate with a text in its middle, however many lines that has.
void showNote(stage::Node& note, const std::string& words) {
    auto& text = note.child<stage::TextField>("words");
    // The text goes in before its height is measured: 40 high on a plate of 100, it starts at 30.
    // Empty words hide the plate as well.
    text.setText(words);
    text.setY((note.child("plate").height() - text.height()) / 2);
    note.setVisible(!words.empty());
}

}  // namespace

CardHandBookDetail::CardHandBookDetail()
    : DisplayBase("CardHandBookDetail"),
      skills_(stage::make<HeroSkillInfo>(HeroSkillInfo::LeaderLine::hidden)) {
    auto& symbols = stage::World::current().get<stage::Symbols>();
    child<SelectListTitle>("title").registerBackCallback({this, &CardHandBookDetail::onBackHandBook});

    auto& tabs = child<ShareAutoBottom>("strip.bottom");
    // The order must be that of the Tab enum, because the index of a button is compared with its
    // values.
    tabs.setAutoBtn({symbols.create("HeroCommonProp"), symbols.create("HeroSkillProp")});
    tabs.registerChangeBtnCallback({this, &CardHandBookDetail::onChangeBtnSelected});

    skills_->registerShowCombinedSkillCallback({this, &CardHandBookDetail::onClickCombined});
    child("contentSp.skills").addChild(skills_);
}

void CardHandBookDetail::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    // Kept for the combined skills, which are laid out when they are opened and not here.
    screenHeight_ = height;
}

void CardHandBookDetail::showCardInfo(const HeroUiData& hero, const std::string& cardDescription,
                                      const std::string& outputDescription) {
    auto& block = child<HeroStatsBlock>("contentSp.info.block");
    block.child<HeroTitle>("data_mc.hero_title").setNameColor(CardUtil::getQualityColor(hero.color));
    block.setHero(&hero);
    showNote(child("contentSp.info.cardIntro"), cardDescription);
    showNote(child("contentSp.info.intro"), outputDescription);
    skills_->setSkillInfo(&hero);
    // Centred once this hero's skills are in, so that the panel is measured with them.
    skills_->setY((child("contentSp").height() - skills_->panelHeight()) / 2);
    // A copy, so a later tap on the combined skills doesn't depend on the caller's record.
    combinedSkills_ = hero.combinedSkillList;
    setCombinedOpen(false);
    onChangeBtnSelected(PANEL_HANDBOOK_DETAIL_CARD_INFO);
}

// Serves both a tap on a tab and showCardInfo, so the strip's selection is set here too and can't
// differ from the visible half.
void CardHandBookDetail::onChangeBtnSelected(int tab) {
    child("contentSp.info").setVisible(tab == PANEL_HANDBOOK_DETAIL_CARD_INFO);
    child("contentSp.skills").setVisible(tab == PANEL_HANDBOOK_DETAIL_SKILL_INFO);
    child<ShareAutoBottom>("strip.bottom").setSelectIndex(tab);
}

void CardHandBookDetail::onClickCombined() {
    // A hero without combined skills has nothing to open, so the tap leaves the page as it is.
    if (combinedSkills_.empty()) return;
    setCombinedOpen(true);
    child<HeroCombinedSkill>("combined_mc").setSkills(combinedSkills_, screenHeight_);
}

void CardHandBookDetail::setCombinedOpen(bool open) {
    child("combined_mc").setVisible(open);
    child("contentSp").setVisible(!open);
    child("strip").setVisible(!open);
}

void CardHandBookDetail::onBackHandBook() {
    if (child("combined_mc").visible()) return setCombinedOpen(false);
    backCallback_();
}

}  // namespace talvek
