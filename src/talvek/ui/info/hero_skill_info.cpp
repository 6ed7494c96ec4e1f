#include "talvek/ui/info/hero_skill_info.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/info/combined_skill_item.h"
#include "talvek/ui/share/share_yellow_grid9.h"

namespace talvek {

namespace {

constexpr int mostCombinedLines = 4, fullHeight = 184, highestLine = 64, combinedIconPitch = 102,
              lineWidth = 536;

stage::NodePointer makeCombinedLine(const CombinedSkillUiData& skill) {
    auto line = stage::World::current().get<stage::Symbols>().create("CombinedSkill");
    auto& name = line->child<stage::TextField>("combined_name");
    name.setText(skill.name);
    name.setColour(skill.isActivation ? 0x00FF00 : 0xFFD200);

    auto& icons = line->child("combined_card");
    const auto add = [&icons](const ShareCardData& card) {
        const auto icon = makePictureCard(card);
        icon->setX(-combinedIconPitch * double(icons.children().size()));
        icons.addChild(icon);
    };
    add(skill.combinedMainCard);
    const int partners =
        std::min(int(skill.combinedCardList.size()), CombinedSkillItem::COMBINED_SLOT_AMOUNT);
    std::for_each_n(skill.combinedCardList.begin(), partners, add);
    return line;
}

}  // namespace

HeroSkillInfo::HeroSkillInfo(LeaderLine leaderLine) : DisplayBase("HeroSkillInfo"), leaderLine_(leaderLine) {
    child("combined.combinedSkill_mouse").listen(stage::on::tap, this, &HeroSkillInfo::onCombinedTap);
    if (leaderLine == LeaderLine::hidden) {
        // The combined skills take the middle of the room that is left.
        auto& combined = child("combined");
        combined.setY((combined.y() + child("leaderSkill").y()) / 2);
    }
}

void HeroSkillInfo::setSkillInfo(const HeroUiData* hero) {
    static const HeroUiData nobody;
    const HeroUiData& shown = hero ? *hero : nobody;
    showSkill("combatSkill_slot", shown.combatSkill);
    showSkill("specialSkill_slot", shown.specialSkill);
    showCombinedSkills(shown.combinedSkillList);
    child("combined.combinedSkill_mouse").setVisible(hero != nullptr);

    child("leaderSkill").setVisible(hero && leaderLine_ == LeaderLine::shown);
    const auto& leader = shown.activateLeaderSkill;
    auto& name = child<stage::TextField>("leaderSkill.leaderSkill_name");
    name.setText(leader ? leader->name : StringTable::inst().getStr(StringTable::UI_LEADER_SKILL_NONE));
    name.setColour(leader ? CardUtil::getQualityColor(leader->color) : 0xFFFFFF);
}

void HeroSkillInfo::showSkill(std::string_view rowName, const std::optional<ShareCardData>& skill) {
    auto& row = child(rowName);
    row.child<stage::TextField>("skill_name").setText(skill ? skill->name : "");
    row.child<stage::TextField>("skill_info").setText(skill ? skill->description : "");
    const auto card = skill ? stage::make<SharePropsCard>() : nullptr;
    if (card) card->initByUiData(*skill);
    auto& frame = row.child<ShareYellowGrid9>("skill_mc");
    frame.setType(ShareYellowGrid9::SKILL_SLOT);
    frame.setCard(card);
}

void HeroSkillInfo::showCombinedSkills(const std::vector<CombinedSkillUiData>& skills) {
    const int count = std::min(int(skills.size()), mostCombinedLines);
    child("combined.no_combinedSkill").setVisible(count == 0);
    child("combined.heading").setVisible(count > 0);
    constexpr double wellHeight = 234, panelHeight = 566, emptyWellHeight = 84;
    const double spared = count > 0 ? 0 : wellHeight - emptyWellHeight;
    child("combined.well").setHeight(wellHeight - spared);
    child("panel").setHeight(panelHeight - spared);
    child<stage::TextField>("combined.heading.combinedSkill_slot_info")
        .setText(StringTable::inst().getStr(StringTable::UI_COMBINED_SKILL_TXT) + "(" +
                 std::to_string(count) + ")");

    auto& lines = child("combined.combinedSkill");
    lines.removeChildren();
    for (int index = 0; index < count; ++index) {
        const auto line = makeCombinedLine(skills[std::size_t(index)]);
        // The fewer there are, the larger they stand; the first one below the heading.
        const int height = std::min(fullHeight / count, highestLine);
        line->setY(height * index);
        line->child("combined_name").setY((height - line->child("combined_name").height()) / 2);
        auto& cards = line->child("combined_card");
        cards.setScale((height - 4) / 90.0);
        cards.setX(lineWidth - combinedIconPitch * cards.scaleX());
        line->child("line").setY(height - 1);
        line->child("line").setVisible(index + 1 < count);
        lines.addChild(line);
    }
}

}  // namespace talvek
