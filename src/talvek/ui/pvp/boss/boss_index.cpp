/*
 * Lists the world bosses and keeps their rows up to date while the list is open. The page and the
 * list work on the same shared records: a refresh writes the new value into the record, then
 * redraws the row if there is one. Bosses are addressed by their index in the list last given to
 * `showBossList`. A tap on a row leaves as an event with that boss's record.
 */
#include "talvek/ui/pvp/boss/boss_index.h"

#include "stage/text_field.h"
#include "talvek/core/util/look_up.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/pvp/boss/boss_looks.h"
#include "talvek/ui/pvp/boss/panel_boss.h"
#include "talvek/ui/share/list_row.h"
#include "talvek/ui/share/raising.h"

namespace talvek {

namespace {

class BossListItem : public ListRowOf<BossUiData> {
  public:
    static constexpr int HEIGHT = 265;

    BossListItem() : ListItemOf("BossListItem") {}

    // The picture is loaded only here. Everything that can change later is in `showState`, so a
    // refresh doesn't load it again.
    void initData(BossUiData& boss) override {
        showBossPicture(*this, boss.commonResID);
        showState(boss);
    }

    void showState(const BossUiData& boss) {
        showBossState(*this, boss);
        setFrozen(!boss.openStatus);
        // A closed boss waits in the dark, like an ember; a slain one has lost his colours.
        const bool isSlain = !boss.finallyKillPlayerName.empty();
        auto& picture = child("portrait.commonRes");
        // Grey and tint work together: a closed boss is grey with a red tint, a slain one in an
        // open fight is grey with white, which leaves the grey as it is.
        picture.setGrey(!boss.openStatus || isSlain);
        picture.setTint(boss.openStatus ? 0xFFFFFF : 0xD0503C);
        // The eyes are told apart by node name, which must be the beginning of the boss's resource
        // name. They glow only while the boss is closed.
        for (const auto& eyes : child("portrait.eyes").children())
            eyes->setVisible(!boss.openStatus && boss.commonResID.starts_with(eyes->name()));
        child("openStatusMc.open").setVisible(boss.openStatus);
        child("openStatusMc.closed").setVisible(!boss.openStatus);
        child("finallyKillMc").setVisible(!boss.finallyKillPlayerName.empty());
        child<stage::TextField>("finallyKillMc.playerName").setText(boss.finallyKillPlayerName);
    }
};

}  // namespace

void BossIndex::showBossList(std::vector<std::shared_ptr<BossUiData>> bosses) {
    // The pointers are kept here and copied into the list below, not moved, because the refresh
    // methods look the bosses up in this vector.
    bosses_ = std::move(bosses);
    const auto& texts = StringTable::inst();
    showList({
        .title = texts.getStr(StringTable::UI_BOSS_LIST_TITLE_TXT),
        .info = texts.getStr(StringTable::UI_BOSS_LIST_INFO_TXT),
        .icon = "boss_title_icon",
        .records = bosses_,
        .rows = &rowsOf<BossListItem>,
        .rowHeight = BossListItem::HEIGHT,
        .rowsPerPage = 0,
        .highlight = ListPanel::Highlight::none,
        .emptyKey = StringTable::UI_BOSS_LIST_EMPTY_TXT,
        .buttons = {titleButton("BtnPlayIntro", PanelBoss::EVENT_PANEL_BOSS_INDEX_PLAY_INTRO_CLICK)},
        .onBack = raising(*this, DisplayEvent(PanelBoss::EVENT_PANEL_BOSS_INDEX_BACK)),
        .onChoose = {this, &BossIndex::onBoss},
    });
}

// Shared by the four refresh methods, which differ only in the field they name. The row's whole
// state is redrawn whichever field has changed, since open status and slayer each affect several
// parts.
template <class Value>
void BossIndex::refresh(Value BossUiData::* member, const Value& value, int index) {
    // An index without a boss is ignored, and the list isn't touched. The record is written before
    // the row is sought, so the value is kept even when there is no row to redraw.
    const auto boss = lookUp(bosses_, index);
    if (!boss) return;
    (*boss).*member = value;
    // A row that isn't built yet will be filled from the record.
    if (const auto row = lookUp(list()->listPanel()->itemList(), index))
        static_cast<BossListItem&>(*row).showState(*boss);
}

// `refreshTime(30, 2)`, for example, sets 30 on the third boss of the list and leaves the others
// as they are.
void BossIndex::refreshTime(std::int32_t minute, int index) {
    refresh(&BossUiData::minute, minute, index);
}

void BossIndex::refreshOpenStatus(bool openStatus, int index) {
    refresh(&BossUiData::openStatus, openStatus, index);
}

void BossIndex::refreshFinallyKill(const std::string& finallyKillPlayerName, int index) {
    refresh(&BossUiData::finallyKillPlayerName, finallyKillPlayerName, index);
}

void BossIndex::refreshHp(std::int32_t hpPCT, int index) {
    refresh(&BossUiData::hpPCT, hpPCT, index);
}

// The cast back from `Record` holds because `showBossList` fills the list with bosses only. The
// listener gets the shared record itself, with all refreshes up to now.
void BossIndex::onBoss(const std::shared_ptr<Record>& boss) {
    invokeCallback(BossIndexEvent(PanelBoss::EVENT_PANEL_BOSS_INDEX_ITEM_CLICK,
                                  std::static_pointer_cast<BossUiData>(boss)));
}

}  // namespace talvek
