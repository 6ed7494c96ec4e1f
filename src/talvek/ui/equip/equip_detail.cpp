/*
 * Leafs through a list of pieces and keeps the offered action in step with the one in view.
 * buildList makes the pages, and onPageChanged sets shown_, shows the offer and asks for the money
 * figures. shown_ shares its record with an entry of list_, so a write through either is seen by
 * both. Taps inside a page travel as events through its panel, while the buttons below send an
 * EquipEvent with the id of shown_. Results of an action come back through the refresh methods,
 * which update the record and redraw.
 */
#include "talvek/ui/equip/equip_detail.h"

#include <algorithm>

#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/equip/equip_event.h"
#include "talvek/ui/equip/equip_looks.h"
#include "talvek/ui/equip/panel_equip.h"
#include "talvek/ui/share/amounts.h"
#include "talvek/ui/share/card_pages.h"
#include "talvek/ui/share/feed_slots.h"
#include "talvek/ui/share/parchment.h"

namespace talvek {

namespace {

// showOffer compares these by address, so an Offer must carry one of these two pointers, not
// another string with the same text.
constexpr const char *temperButton = "btn_upgrade_equip", *breakthroughButton = "btn_breakthrough";

}  // namespace

EquipDetailItem::EquipDetailItem() : ListItemOf("EquipDetailItem") {
    for (const auto& [area, event] : {std::pair{"info_mouse", EVENT_INFO_CLICK},
                                      {"previous_mouse", EVENT_PREVIOUS_CLICK},
                                      {"next_mouse", EVENT_NEXT_CLICK}}) {
        // The panel is looked up at the tap, not here, since a new item need not have one yet.
        child(area).listen(stage::on::tap, {this, "raise", [this, event = event](stage::Event&) {
                                                if (panel()) panel()->invokeCallback(DisplayEvent(event));
                                            }});
    }
}

void EquipDetailItem::initData(EquipUiData& equip) {
    const auto& texts = StringTable::inst();
    // Null for a type that has no look; the type text is then blank.
    const auto* look = EquipLook::of(equip.equipType);
    // Slot 0 counts as worn; only a negative number means that nobody wears the piece.
    const bool isWorn = equip.equipInSlot >= 0;
    // Kept because getCard hands it to the properties callback. Each initData makes a new card, so
    // it agrees with the values shown.
    card_ = makeLargeCard(equip);
    DisplayUtil::replaceContent(child("card_mc"), card_);
    showEquipValues(child("data_mc"), equip);
    child<stage::TextField>("type_txt").setText(look ? texts.getStr(look->nameKey) : "");
    child("worn_txt").setVisible(isWorn);
    child("not_worn_txt").setVisible(!isWorn);
    child<stage::TextField>("wearer").setText(equip.equipInSlotHeroName);
    showSlotLabel(child("slot_label"), equip.equipInSlot);
    writeOnParchment(*this, equip.description);
}

EquipDetail::EquipDetail() : DisplayBase("EquipDetail") {
    for (const auto& [button, event] : {std::pair{"btn_dress_equip", PanelEquip::EVENT_DETAIL_CHANGE_EQUIP},
                                        {"btn_strength_equip", PanelEquip::EVENT_STRENGTH_EQUIP},
                                        {temperButton, PanelEquip::EVENT_UPGRADE_EQUIP},
                                        {breakthroughButton, PanelEquip::EVENT_BREAKTHROUGH_EQUIP}}) {
        child("actions").child(button).listen(
            stage::on::tap, {this, "raise", [this, event = event](stage::Event&) { raiseForPiece(event); }});
    }
    addCallback(EquipDetailItem::EVENT_INFO_CLICK, {this, &EquipDetail::onInfo});
    // With a single piece the arrows are hidden, but the tap areas belong to the page itself, so
    // the size is checked here and for the next one.
    addCallback(EquipDetailItem::EVENT_PREVIOUS_CLICK, {this, "previous", [this](Message&) {
                                                            if (list_.size() > 1)
                                                                pages_->listPanel()->showPreList();
                                                        }});
    addCallback(EquipDetailItem::EVENT_NEXT_CLICK, {this, "next", [this](Message&) {
                                                        if (list_.size() > 1)
                                                            pages_->listPanel()->showNextList();
                                                    }});
}

void EquipDetail::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    pageHeight_ = int(height);
}

void EquipDetail::showEquipDetailInfo(EquipList list, const std::string& equipId) {
    list_ = std::move(list);
    if (list_.empty()) return;
    const auto wanted = std::ranges::find(list_, equipId, &EquipUiData::id);
    shown_ = wanted == list_.end() ? list_.front() : *wanted;
    buildList();
}

void EquipDetail::buildList() {
    constexpr int designHeight = 960;
    // Compares pointers, so shown_ has to be an entry of list_ itself, not an equal copy.
    const int index = int(std::ranges::find(list_, shown_) - list_.begin());
    // Half of the height beyond 960 goes above the page: a height of 1136 gives an extraTop of 88.
    pages_ = CardPages{.titleKey = StringTable::UI_EQUIP_PROP_TXT,
                       .icon = PanelEquip::TITLE_ICON,
                       .records = list_,
                       .pages = &rowsOf<EquipDetailItem>,
                       .owner = this,
                       .first = index,
                       .height = pageHeight_,
                       .extraTop = (pageHeight_ - designHeight) / 2}
                 .showIn(child("list"));
    pages_->registerBackCallback(back_);
    pages_->registerChangeListPageCallback({this, &EquipDetail::onPageChanged});
    child("arrows").setVisible(list_.size() > 1);
    // Called directly so that the first piece gets its offer and money request before any leafing.
    onPageChanged(index);
}

void EquipDetail::onPageChanged(int index) {
    shown_ = list_.at(std::size_t(index));
    showOffer(offerOnLeafing(*shown_));
    raiseForPiece(PanelEquip::EVENT_REFRESH_MONEY);
}

// The order of the checks matters. Colour 2 gets only a text, whatever its level. Colour 3 at
// level 5 gets the temper button, but at level 6 without upgradeMax neither button nor text. With
// upgradeMax, the breakthrough button needs level 6, isBreakthrough and no breakthroughMax.
EquipDetail::Offer EquipDetail::offerOnLeafing(const EquipUiData& equip) {
    constexpr int blue = 3, breakthroughLevel = 6;
    if (equip.color < blue) return {.textKey = StringTable::UI_IS_NOT_UPGRADE_EQUIP_TXT};
    if (!equip.upgradeMax) return {.button = equip.upgradeLv < breakthroughLevel ? temperButton : nullptr};
    if (equip.upgradeLv < breakthroughLevel || !equip.isBreakthrough)
        return {.textKey = StringTable::UI_IS_UPGRADE_MAX_EQUIP_TXT};
    if (equip.breakthroughMax) return {.textKey = StringTable::UI_IS_BREAKTHROUGH_MAX_EQUIP_TXT};
    return {.button = breakthroughButton};
}

EquipDetail::Offer EquipDetail::offerAfterGrowing(const EquipUiData& equip) {
    if (!equip.upgradeMax) return {.button = temperButton};
    if (equip.isBreakthrough && !equip.breakthroughMax) return {.button = breakthroughButton};
    return {.textKey = StringTable::UI_IS_UPGRADE_MAX_EQUIP_TXT};
}

// A null button matches neither name, so both are hidden.
void EquipDetail::showOffer(const Offer& offer) {
    for (const auto* button : {temperButton, breakthroughButton})
        child("actions").child(button).setVisible(button == offer.button);
    child<stage::TextField>("actions.UpgradeTxt")
        .setText(offer.textKey.empty() ? "" : StringTable::inst().getStr(offer.textKey));
}

void EquipDetail::setStrengthNeedMoney(std::int32_t needMoney, std::int32_t haveMoney) {
    child<MoneyConsume>("actions.strength_need_money").setMoney(haveMoney, needMoney);
}

void EquipDetail::afterStrengthRefreshEquipDetailInto(const EquipUiData& equip) {
    // With a slow answer the player may have leafed on.
    const auto listed = std::ranges::find(list_, equip.id, &EquipUiData::id);
    // Writes into the record instead of replacing the pointer, so shown_ stays an entry of the
    // list.
    if (listed != list_.end()) **listed = equip;
    if (const auto item = shownItem(); item && shown_->id == equip.id) {
        item->initData(*shown_);
        playCardEffect(item->child("card_slot"), "CardLargeEffect4");
    }
    // Goes out for the piece now in view, even if the answer was about another one.
    raiseForPiece(PanelEquip::EVENT_REFRESH_MONEY);
}

void EquipDetail::refreshCurItemData(const EquipUiData& equip) {
    if (!shown_) return;
    *shown_ = equip;
    // The piece may have become another one, so all pages are built anew. This also drops the
    // pages of what removeListItems took out.
    buildList();
    // Has to follow buildList, whose onPageChanged shows the offer for leafing. This one replaces
    // it until the page changes: a piece of colour 2 below its maximum gets the temper button
    // here.
    showOffer(offerAfterGrowing(equip));
}

// The piece in view is spared even if its id is listed. Without it in list_, buildList would get
// an index past the end and at() in onPageChanged would throw.
void EquipDetail::removeListItems(const std::vector<std::string>& ids) {
    std::erase_if(
        list_, [&](const auto& equip) { return equip != shown_ && std::ranges::count(ids, equip->id) > 0; });
}

void EquipDetail::raiseForPiece(const char* event) {
    if (shown_) invokeCallback(EquipEvent(event, shown_->id));
}

std::shared_ptr<EquipDetailItem> EquipDetail::shownItem() const {
    // No pages exist before the first list that isn't empty, and callers have to expect null.
    if (!pages_) return nullptr;
    return std::dynamic_pointer_cast<EquipDetailItem>(
        pages_->listPanel()->itemList().at(std::size_t(pages_->pageIndex())));
}

void EquipDetail::onInfo(Message&) {
    // Pages are built only once shown_ is set, so an item in view means that shown_ can be
    // dereferenced.
    if (const auto item = shownItem()) properties_(*shown_, item->getCard());
}

}  // namespace talvek
