/*
 * Builds the lists of heroes and scrolls that can be taken apart, asks the player to confirm, and
 * sends the request. Rows come from the holdings of User, matched against the tables of
 * DecomposeManager. A clicked row goes through onRow to a question, whose buttons end in sendHero
 * or sendScroll. Asking and sending leave the holdings as they are; the response handlers take
 * away what was used, grant the rewards through receive and bring an open panel up to date.
 */
#include "talvek/decompose/decompose_module.h"

#include <algorithm>

#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/collation.h"
#include "talvek/core/util/look_up.h"
#include "talvek/decompose/decompose_data.h"
#include "talvek/fragments/fragments_module.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/game/reward_grant.h"
#include "talvek/hero/hero.h"
#include "talvek/item/item_data.h"
#include "talvek/msg/decompose.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/fragment/panel_decompose_card.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"

namespace talvek {

TALVEK_MODULE(DecomposeModule)

namespace {

// Null for a missing design and for one without a first line. Only the second is warned about, as
// a missing design just means that there is nothing to take apart.
std::shared_ptr<const RewardData> firstYield(const std::shared_ptr<const DecomposeData>& design) {
    if (!design) return nullptr;
    const auto line = lookUp(design->decomPoseData, 0);
    if (!line) Utility::warn(*design, design->id + " yields nothing.");
    return line;
}

// Only fragments get a picture in the list.
DecomposeCardUiData rowYielding(const std::string& id, const RewardData& line, std::int32_t fragmentType) {
    DecomposeCardUiData row;
    row.id = id;
    row.getCardNum = line.amountMax;
    // For any other type getCard stays as the row was created, so whoever reads it has to know how
    // the row came about.
    if (line.type == fragmentType) row.getCard = line.readShareCardData(1);
    return row;
}

// Gives no row for a hero whose design is missing, whose quality is not in the list, who stands in
// a slot, or who has neither stars nor a yield. The dereferences in heroRows and askAboutHero rely
// on decomPoseCard being filled in every row that does come back.
std::optional<DecomposeCardUiData> decomposeRow(const Hero& hero) {
    const auto& manager = DecomposeManager::instance();
    const auto design = hero.readDesignData();
    if (!design || !manager.allowsQuality(design->qualityInit) ||
        User::instance().checkHeroInAllSlot(hero.id))
        return std::nullopt;
    DecomposeCardUiData row;
    // Stars take precedence over any record in the tables: the yield is then the hero's own card,
    // set back to level 1 and no stars, in the number that the table gives for his stars.
    if (hero.strengthenLv > 0) {
        row.id = hero.id;
        row.getCard = design->readShareCardData();
        row.getCard->level = 1;
        row.getCard->strengthenLv = 0;
        row.getCardNum = lookUp(manager.strengthDecomposeCard, hero.strengthenLv);
    } else if (const auto line = firstYield(manager.readDecomposeData(hero.dataId))) {
        row = rowYielding(hero.id, *line, Constant::CARD_TYPE_HERO_FRAGMENTS);
    } else {
        return std::nullopt;
    }
    // Has to come after the branches, because rowYielding replaces the whole row.
    row.decomPoseCard = hero.readHeroUiData();
    return row;
}

std::optional<DecomposeCardUiData> decomposeRow(const std::string& scrollId) {
    const auto scroll = ItemManager::instance().readEquipScrollMaterial(scrollId);
    const auto line = firstYield(DecomposeManager::instance().readDecomposeEquipScrollData(scrollId));
    const std::int32_t held = User::instance().equipScrollsMaterials.getAmount(scrollId);
    // The held amount is read afresh, so a scroll that has just been used up gives no row.
    // onScrollResponse uses this to tell whether to update or remove its line.
    if (!scroll || !line || held <= 0) return std::nullopt;
    auto row = rowYielding(scrollId, *line, Constant::CARD_TYPE_EQUIP_SCROLL_FRAGMENTS);
    row.decomPoseEquipScroll = scroll->readScrollCard(held);
    return row;
}

// Widens the amount before multiplying, so that a large stack does not overflow: 50000 a piece
// times 50000 pieces is 2500000000, more than a signed 32-bit number holds.
std::string yieldText(std::string_view key, const RewardData& line, std::int32_t times = 1) {
    return StringTable::inst().getStr(key, {{"[$num]", std::int64_t(line.amountMax) * times},
                                            {"[$cardName]", line.readShareCardData().name}});
}

ConfirmUiData decomposeQuestion() {
    auto question =
        ConfirmUiData::ofTexts(StringTable::DECOMPOSE_CONFIRM_TITLE_TXT, StringTable::DECOMPOSE_CONFIRM_TXT);
    // The line break at the end lets the callers append their yields directly. For a hero with
    // stars this text is replaced as a whole.
    question.txt02 = StringTable::inst().getStr(StringTable::DECOMPOSE_TIPS01) + "\n";
    question.destroysCards = true;
    return question;
}

std::vector<DecomposeCardUiData> heroRows() {
    std::vector<DecomposeCardUiData> rows;
    for (const auto& [id, hero] : User::instance().heros()) {
        if (auto row = decomposeRow(*hero)) rows.push_back(std::move(*row));
    }
    // Most stars first, then by data id. The sort is stable, so equal heroes keep the order in
    // which User lists them and do not jump about when the list is rebuilt.
    std::ranges::stable_sort(rows, [](const auto& one, const auto& other) {
        const HeroUiData &hero = *one.decomPoseCard, &otherHero = *other.decomPoseCard;
        if (hero.strengthenLv != otherHero.strengthenLv) return hero.strengthenLv > otherHero.strengthenLv;
        return compareTexts(hero.dataId, otherHero.dataId) < 0;
    });
    return rows;
}

std::vector<DecomposeCardUiData> scrollRows() {
    std::vector<DecomposeCardUiData> rows;
    for (const auto& [id, amount] : User::instance().equipScrollsMaterials.materials) {
        // The amount from the map is not needed here, since decomposeRow looks it up itself and
        // drops scrolls of which none are held.
        if (auto row = decomposeRow(id)) rows.push_back(std::move(*row));
    }
    std::ranges::stable_sort(rows, [](const auto& one, const auto& other) {
        return compareTexts(one.decomPoseEquipScroll->dataId, other.decomPoseEquipScroll->dataId) < 0;
    });
    return rows;
}

constexpr Screen<PanelDecomposeCard> decomposeScreen(UiConstant::PANEL_DECOMPOSE_CARD);

}  // namespace

DecomposeModule::DecomposeModule() {
    using Panel = PanelDecomposeCard;
    using Self = DecomposeModule;
    addCallback(Panel::EVENT_PANEL_DECOMPOSE_CARD_BACK_CLICK, &Self::onBack);
    addCallback(Panel::EVENT_PANEL_DECOMPOSE_CARD_BTN_CLICK, &Self::showDecomposePanel);
    addCallback(Panel::EVENT_PANEL_DECOMPOSE_EQUIPSCROLL_BTN_CLICK, &Self::showScrollList);
    addCallback(Panel::EVENT_PANEL_DECOMPOSE_CARD_ITEM_CLICK, &Self::onRow);
    addCallback(MessageType::S_DECOMPOSE_CARD_RESPONSE, &Self::onHeroResponse);
    addCallback(MessageType::S_DECOMPOSE_EQUIPSCROLL_RESPONSE, &Self::onScrollResponse);
    addCallback(MessageType::S_DECOMPOSE_CODE, &Self::onCode);
    // A new game day rebuilds the list too, but only while the panel is shown, as refresh checks
    // that first.
    GameDay::instance().renewed.add({this, &Self::refresh});
}

// ---------------------------------------------------------------- the lists

void DecomposeModule::showDecomposePanel() {
    decomposeScreen.open().showDecomposeCardList(heroRows());
}

void DecomposeModule::showScrollList() {
    decomposeScreen.open().showDecomposeEquipScrollCardList(scrollRows());
}

// Rebuilds whichever of the two lists the panel shows from the current holdings. It does nothing
// when the panel is not shown, so handlers may call it at any time.
void DecomposeModule::refresh() {
    const auto panel = decomposeScreen.ifShown();
    if (!panel) return;
    if (panel->kind() == PanelDecomposeCard::DECOMPOSE_HERO) {
        panel->showDecomposeCardList(heroRows());
    } else {
        panel->showDecomposeEquipScrollCardList(scrollRows());
    }
}

void DecomposeModule::onBack() {
    decomposeScreen.drop();
    FragmentsModule::instance().showFragmentList();
}

// ---------------------------------------------------------------- asking

void DecomposeModule::onRow(const DecomposeCardEvent& event) {
    if (event.type == PanelDecomposeCard::DECOMPOSE_HERO) return askAboutHero(event.data);
    askAboutScroll(event.data);
}

void DecomposeModule::askAboutHero(const DecomposeCardUiData& row) {
    const auto hero = User::instance().readHero(row.id);
    // The row is a copy from when the list was built, and the hero may have gone since. The list
    // is then built anew instead of asking.
    if (!hero) return showDecomposePanel();
    auto question = decomposeQuestion();
    question.cardAry = {hero->readShareCardData()};
    // decomposeRow fills getCard for each hero with stars, which is why it can be read here. For a
    // hero without stars it may be unset, so the other branch goes back to the design.
    if (row.decomPoseCard->strengthenLv > 0) {
        question.txt02 = StringTable::inst().getStr(StringTable::DECOMPOSE_TIPS02,
                                                    {{"[$num]", row.getCardNum},
                                                     {"[$cardName]", row.getCard->name},
                                                     {"[$strengthenLv]", row.getCard->strengthenLv}});
    } else if (const auto design = DecomposeManager::instance().readDecomposeData(hero->dataId)) {
        // The question names every line of the yield, while the list had room for the first alone.
        for (const auto& line : design->decomPoseData) {
            if (line) question.txt02 += yieldText(StringTable::DECOMPOSE_TIPS03, *line) + "\n";
        }
    }
    if (hero->readGuardAmount() > 0)
        question.txt02 += "\n" + StringTable::inst().getStr(StringTable::DECOMPOSE_GUARDS_ARE_LOST);
    // The id is copied into the handler, because the row is only borrowed for this call and the
    // player answers later.
    question.offerConfirmOrCancel({this, "hero", [this, id = row.id] { sendHero(id); }});
    ConfirmModule::instance().showConfirmPanel(question);
}

void DecomposeModule::askAboutScroll(const DecomposeCardUiData& row) {
    // Yield and amount are read again rather than taken from the row, which may be out of date. If
    // nothing is left to take apart, the list is shown anew.
    const auto line = firstYield(DecomposeManager::instance().readDecomposeEquipScrollData(row.id));
    const std::int32_t held = User::instance().equipScrollsMaterials.getAmount(row.id);
    if (!line || held <= 0) return showScrollList();
    // The outer lambda borrows the row and runs only within this method. The inner one outlives it
    // and so keeps its own copies of id and amount.
    const auto answer = [&](CommonConfirmBtn::Type type, Amount amount) {
        return CommonConfirmBtn{type,
                                {this, "scroll", [this, id = row.id, amount] { sendScroll(id, amount); }}};
    };
    auto question = decomposeQuestion();
    question.cardAry.emplace_back(*row.decomPoseEquipScroll).amount = held;
    question.txt02 += yieldText(StringTable::DECOMPOSE_TIPS03, *line);
    question.btnAry = {answer(CommonConfirmBtn::BTN_CONFIRM, Amount::one)};
    // With a single scroll both buttons would do the same, so the second appears from two on. For
    // 3 scrolls that yield 10 each, the texts name 10 and 30.
    if (held > 1) {
        question.txt02 += "\n\n" + yieldText(StringTable::DECOMPOSE_TIPS04, *line, held);
        question.btnAry.push_back(answer(CommonConfirmBtn::BTN_DECOMPOSITION_ALL, Amount::all));
    }
    question.btnAry.push_back({CommonConfirmBtn::BTN_CANCEL});
    ConfirmModule::instance().showConfirmPanel(question);
}

void DecomposeModule::sendHero(const std::string& heroId) const {
    CDecomposeCardRequest request;
    request.heroId = heroId;
    NetMessageHelper::sendMsg(request);
}

void DecomposeModule::sendScroll(const std::string& scrollId, Amount amount) const {
    CDecomposeEquipScrollRequest request;
    request.equipScrollId = scrollId;
    // Only this flag travels, not a count. How many scrolls "all" means is worked out from the
    // holdings when the answer comes.
    request.isDecomposeAll = amount == Amount::all;
    NetMessageHelper::sendMsg(request);
}

// ---------------------------------------------------------------- the answers

void DecomposeModule::onHeroResponse(const SDecomposeCardResponse& answer) {
    // The hero goes and the rewards are added before the refresh, since the list is rebuilt from
    // User. Refreshing earlier would still show him and miss the new copies.
    User::instance().removeHero(answer.heroId);
    receive(answer.getCardList);
    refresh();  // a strengthened hero leaves copies that can be taken apart, too
}

void DecomposeModule::onScrollResponse(const SDecomposeEquipScrollResponse& answer) {
    auto& scrolls = User::instance().equipScrollsMaterials;
    const std::string& id = answer.equipScrollId;
    // Must precede decomposeRow below, which reads the amount that is left. Of 3 scrolls, taking
    // one apart leaves 2 and the row is updated; taking all leaves 0 and the row is removed.
    scrolls.useMaterial(id, answer.isDecomposeAll ? scrolls.getAmount(id) : 1);
    if (const auto panel = decomposeScreen.ifShown()) {
        if (const auto row = decomposeRow(id)) {
            panel->refreshDecomposeCardListItem(*row);
        } else {
            panel->removeDecomposeCardListItem(id);
        }
    }
    receive(answer.getCardList);
}

// The holdings were not touched when the request was sent, so there is nothing to undo here.
void DecomposeModule::onCode(const SDecomposeCode& answer) {
    Utility::debug(*this, "Nothing was taken apart: " + std::to_string(answer.code));
}

// Grants the rewards first and then shows them. The cards come from the server's answer, not from
// the design lines that the question quoted. Null entries get no card.
void DecomposeModule::receive(const std::vector<std::shared_ptr<SDecomposeRewardInfo>>& rewards) const {
    RewardGrant(RewardGrant::ZeroCount::isNothing).addAll(rewards);
    auto result =
        ConfirmUiData::ofTexts(StringTable::DECOMPOSE_SUCCESS_TITLE_TXT, StringTable::DECOMPOSE_GET_TXT);
    for (const auto& reward : rewards) {
        if (reward) result.cardAry.push_back(reward->getRewardData()->readShareCardData());
    }
    ConfirmModule::instance().showConfirmPanel(result);
}

}  // namespace talvek
