/*
 * Fills the closer look at one stage from its list row, and reports the taps on its buttons. The
 * row itself is kept and not just its data, because refresh() reads it again and the battle event
 * carries it. So setListItem must come before refresh(), while the boss and the drops are set
 * independently.
 */
#include "talvek/ui/battle/battle_drop_card_info.h"

#include "stage/text_field.h"
#include "talvek/ui/battle/battle_list_item.h"
#include "talvek/ui/battle/named_card.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

BattleDropCardInfo::BattleDropCardInfo() : DisplayBase("BattleDropCardInfo") {
    child("back_btn").listen(stage::on::tap, this, &BattleDropCardInfo::onBack);
    child("begin_battle_btn").listen(stage::on::tap, this, &BattleDropCardInfo::onBeginBattle);
}

void BattleDropCardInfo::registerBackCallback(stage::Callback<void()> callback) {
    backCallback_ = std::move(callback);
}

void BattleDropCardInfo::setListItem(std::shared_ptr<ListItem> row) {
    // The row must not be null, as its data is read at once.
    subItem_ = std::move(row);
    const auto data = std::dynamic_pointer_cast<BattleSubListItemUiData>(subItem_->data());
    // With data of another type the earlier texts stay, though the new row is already kept.
    if (!data) return;
    child<stage::TextField>("stageName").setText(data->itemName);
    // A negative amount hides the tries altogether; 0 still shows them, in the colour for lacking.
    child("tries").setVisible(data->remainAmount >= 0);
    auto& tries = child<stage::TextField>("tries.remainTime_num");
    tries.setText(std::to_string(data->remainAmount));
    tries.setColour(data->remainAmount > 0 ? StageColours::tries : StageColours::lacking);
    child<stage::TextField>("energy_num").setText(std::to_string(data->energy));
    child("state_mc.Pass").setVisible(data->isPass);
    child("state_mc.NewOpen").setVisible(!data->isPass);
}

void BattleDropCardInfo::setBattleBoss(const std::optional<ShareCardData>& card) {
    child<stage::TextField>("boss_name").setText(card ? card->name : "");
    child("hero_card").setVisible(card.has_value());
    if (card) child<SharePropsCard>("hero_card").initByUiData(plainCard(*card));
}

void BattleDropCardInfo::setBattleDropCard(const std::vector<ShareCardData>& cards) {
    constexpr std::size_t lines = 2, usualPerLine = 5;  // where there are more, all become smaller
    constexpr double cellWidth = 114, nameWidth = 102, nameSize = 18;
    // Half the cards, rounded up, but never under five. Thirteen cards give (13 + 1) / 2 = 7 per
    // line and a scale of 5/7, so a line still takes 7 * 114 * 5/7 = 570, as wide as five cards at
    // full size.
    const std::size_t perLine = std::max(usualPerLine, (cards.size() + lines - 1) / lines);
    const double scale = double(usualPerLine) / double(perLine);
    auto& holder = child("drop_mc");
    holder.removeChildren();
    for (std::size_t index = 0; index < cards.size(); ++index) {
        const auto cell = stage::make<NamedCard>(plainCard(cards[index]));
        auto& name = cell->child<stage::TextField>("name");
        name.setFormat({.size = nameSize});
        // Centres the name, whose field has a width of its own, on the card.
        name.setX((NamedCard::WIDTH - nameWidth) / 2);
        name.setWidth(nameWidth);
        const std::size_t line = index / perLine;
        cell->setScale(scale);
        cell->setPosition(double(index % perLine) * cellWidth * scale,
                          double(line) * NamedCard::ROW_HEIGHT * scale);
        holder.addChild(cell);
    }
}

void BattleDropCardInfo::onBeginBattle() {
    invokeCallback(ListItemEvent(UiConstant::EVENT_PANEL_BATTEL_ENTER_FIGHT, subItem_));
}

}  // namespace talvek
