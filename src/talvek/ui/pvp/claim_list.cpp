#include "talvek/ui/pvp/claim_list.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/bonus/bonus_item.h"
#include "talvek/ui/share/disable_style_simple_button.h"

namespace talvek {

ListPage::List claimListOf(ListPage& page, std::vector<BonusUiData> rewards, const char* claimEvent,
                           const char* claimAllEvent) {
    const auto claim = [&page, claimEvent](const std::shared_ptr<Record>& row) {
        page.invokeCallback(BonusEvent(claimEvent, dynamic_cast<const BonusUiData&>(*row)));
    };
    const auto claimAll = [&page, claimAllEvent](stage::Event&) {
        page.invokeCallback(DisplayEvent(claimAllEvent));
    };
    const auto button =
        stage::World::current().get<stage::Symbols>().create<DisableStyleSimpleButton>("BtnReceiveAllBonus");
    button->listen(stage::on::tap, {&page, "claim all", claimAll});
    return {
        .title = StringTable::inst().getStr(StringTable::UI_BONUS_LIST_TITLE_TXT),
        .icon = "lastB_bonus_title_icon",
        .records = std::move(rewards),
        .rows = &rowsOf<BonusItem>,
        .emptyText = "You have claimed every reward.",
        .buttons = {button},
        .onChoose = {&page, "claim", claim},
    };
}

}  // namespace talvek
