/*
 * Lays out a hero's skills on a panel that is as high as his combined skills need. The constructor
 * picks a layout and measures its panel and well once; these heights, less what the options take
 * away, limit every later filling. setSkillInfo writes the two skill rows, rebuilds the combined
 * lines and sets the leader line, and can be called again for another hero. Whoever places the
 * panel by panelHeight must fill it first, since filling changes its height.
 */
#include "talvek/ui/info/hero_skill_info.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/info/combined_skill_item.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/ui_main.h"

namespace talvek {

namespace {

constexpr int mostCombinedLines = 4;
// leaderPitch is what hiding the leader line frees: the combined skills move up by it, and the
// panel loses it.
constexpr double leastPhone = 1100, leaderPitch = 52;

// Above the gear the large layout is taken on any screen; the constructor then takes the gear's
// share off its heights.
const char* layoutFor(HeroSkillInfo::Room room) {
    const bool isLarge =
        room == HeroSkillInfo::Room::aboveGear || UIMain::instance().getUIMainNewHeight() >= leastPhone;
    return isLarge ? "HeroSkillInfoLarge" : "HeroSkillInfo";
}

// A line's cards end at its right edge: the main one last, his partners to the left of him.
stage::NodePointer makeCombinedLine(const CombinedSkillUiData& skill, double height) {
    constexpr double width = 536, side = 104, pitch = 108, air = 8, leastName = 150;
    auto& symbols = stage::World::current().get<stage::Symbols>();
    auto line = symbols.create("CombinedSkill");
    auto& cards = line->child("combined_card");
    const auto add = [&](const ShareCardData& card) {
        const auto frame = symbols.create<ShareYellowGrid9>("ShareYellowSmallGrid9");
        frame->setCard(makePictureCard(card));
        // The x counts from the right edge of the line, where the holder is placed below. The
        // children are counted before the new one is added, so the main card stands at -104 and
        // the first partner at -212.
        frame->setX(-pitch * double(cards.children().size()) - side);
        cards.addChild(frame);
    };
    add(skill.combinedMainCard);
    // Bounded by the list as well as by the slots, so that for_each_n does not run past the end of
    // a short list.
    const int partners =
        std::min(int(skill.combinedCardList.size()), CombinedSkillItem::COMBINED_SLOT_AMOUNT);
    std::for_each_n(skill.combinedCardList.begin(), partners, add);
    const double cardsWidth = pitch * (partners + 1);
    const double scale = std::min((height - air) / side, (width - leastName) / cardsWidth);
    cards.setScale(scale);
    cards.setPosition(width, (height - side * scale) / 2);

    auto& name = line->child<stage::TextField>("combined_name");
    name.setWidth(width - cardsWidth * scale - air);
    name.setText(skill.name);
    name.setColour(skill.isActivation ? 0x00FF00 : 0xFFD200);
    // Centred last, because the width and the text can change the height of the field.
    name.setY((height - name.height()) / 2);
    line->child("line").setY(height - 1);
    return line;
}

}  // namespace

// Panel and well are measured while they still have the layout's own heights. showCombinedSkills
// resizes both, so a later measurement would give those of the last hero.
HeroSkillInfo::HeroSkillInfo(LeaderLine leaderLine, Room room)
    : DisplayBase(layoutFor(room)),
      leaderLine_(leaderLine),
      panelHeight_(child("panel").height()),
      wellHeight_(child("combined.well").height()) {
    setName("HeroSkillInfo");
    child("combined.combinedSkill_mouse").listen(stage::on::tap, this, &HeroSkillInfo::onCombinedTap);
    if (leaderLine == LeaderLine::hidden) {
        auto& combined = child("combined");
        combined.setY(combined.y() - leaderPitch);
        panelHeight_ -= leaderPitch;
    }
    if (room == Room::aboveGear) {
        constexpr double gearsShare = 108;  // of the room for combined skills
        // Both heights lose the same amount, so what lies around the well keeps its size and only
        // the combined skills get less room.
        panelHeight_ -= gearsShare;
        wellHeight_ -= gearsShare;
    }
}

void HeroSkillInfo::setSkillInfo(const HeroUiData* hero) {
    // Stands in for a null hero, so that an empty page takes the same path and the texts and cards
    // of the last hero are overwritten.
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

// The row is reused from hero to hero, so a missing skill must clear both texts and the card; the
// frame keeps its empty skill slot.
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
    // The fewer there are, the larger they stand. Well and panel are as high as their content.
    constexpr double headingHeight = 42, foot = 8, highestLine = 118, emptyWell = 84;
    // A well of 400 leaves 350 for lines: four get 87.5 each, while two would get 175 and are held
    // to 118, which makes the well 42 + 236 + 8 = 286. With no skills the division is skipped.
    const double lineHeight =
        count > 0 ? std::min((wellHeight_ - headingHeight - foot) / count, highestLine) : 0;
    const double well = count > 0 ? headingHeight + lineHeight * count + foot : emptyWell;
    child("combined.well").setHeight(well);
    child("combined.combinedSkill_mouse").setHeight(well);
    // The panel shrinks by as much as the well does, so the margin below the well stays the same.
    child("panel").setHeight(panelHeight_ - wellHeight_ + well);
    child<stage::TextField>("combined.heading.combinedSkill_slot_info")
        .setText(joinWords({StringTable::inst().getStr(StringTable::UI_COMBINED_SKILL_TXT),
                            "(" + std::to_string(count) + ")"}));

    auto& lines = child("combined.combinedSkill");
    lines.removeChildren();
    for (int index = 0; index < count; ++index) {
        const auto line = makeCombinedLine(skills[std::size_t(index)], lineHeight);
        line->setY(lineHeight * index);
        // The rule separates two lines, so the last one has none.
        line->child("line").setVisible(index + 1 < count);
        lines.addChild(line);
    }
}

}  // namespace talvek
