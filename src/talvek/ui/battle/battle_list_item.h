#pragma once

#include "talvek/core/display/control/list_panel.h"
#include "talvek/ui/battle/battle_list_ui_data.h"
#include "talvek/ui/share/list_row.h"

namespace talvek {

// What the rows of chapters and of stages have in common: the ground of their campaign, a title and a status.
class CampaignRow : public ListRow {
  public:
    static constexpr int HEIGHT = 120, CHAPTER_HEIGHT = 208;

    using ListRow::ListRow;

    void setBgIsHighlight(bool isHighlight) override;

  protected:
    enum class Look { normal, frozen };
    void showTitle(const std::string& name, Look look);  // a frozen row takes no taps
    void showGround(bool isHero, bool isHeroSpecial);
    void showVista(const std::string& place);  // a battlefield without one leaves the ground plain
    void showPicture(std::string_view holder, const char* art);  // its right end there; null removes it

  private:
    bool isHero_ = false;
};

// A chapter: whether it is new, passed or locked, and when an event opens or closes.
class BattleListItem : public ListItemOf<BattleListItemUiData, CampaignRow> {
  public:
    BattleListItem() : ListItemOf("BattleListItem") {}

    void initData(BattleListItemUiData& chapter) override;

  private:
    void showFigure(const std::string& chapterId);  // the hero whom it is about, if he has a picture
    void showRemainTime(const BattleListItemUiData& chapter);
};

// A stage: its boss, stars, tries and price in energy. A tap on the boss's card asks for the drops.
class BattleSubListItem : public ListItemOf<BattleSubListItemUiData, CampaignRow> {
  public:
    BattleSubListItem() : BattleSubListItem(BossCard::showsDrops) {}

    void initData(BattleSubListItemUiData& stage) override;

  protected:
    enum class BossCard { showsDrops, partOfRow };
    explicit BattleSubListItem(BossCard bossCard);

  private:
    void showTries(const BattleSubListItemUiData& stage);
    void showStars(int rank);
    void onBossCard();
};

// The colours of a stage's numbers.
struct StageColours {
    static constexpr std::uint32_t tries = 0x70ADFF, energy = 0xDDC943, forSale = 0x00FF00,
                                   lacking = 0xFF0000;
};

// Lights the price of the stages that so much energy is enough for, and reddens the others.
void showAffordable(const ListPanel& stages, std::int32_t energy);

// A card without level and amount, as bosses and possible drops are shown.
ShareCardData plainCard(ShareCardData card);
// The boss of a stage's record in full; null for one without.
stage::NodePointer largeBossCard(const Record& stage);

}  // namespace talvek
