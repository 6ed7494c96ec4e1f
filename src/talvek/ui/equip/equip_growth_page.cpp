/*
 * Runs the two pages on which a piece of equipment grows, tempering and breakthrough, with one set
 * of code steered by a Variant. A visit begins with setBeforeData, which shows the box for opening
 * a stage; open then shows the feeding box with the experience bar. Pieces handed to takeSelection
 * are only planned, and they count once showFeedResult reports them as fed. When the bar is full,
 * the page goes back to the opening box, or to the closing text if the piece can grow no further.
 * Taps change nothing here by themselves: they go out as events that carry the id of the current
 * piece.
 */
#include "talvek/ui/equip/equip_growth_page.h"

#include <algorithm>

#include "stage/button.h"
#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/core/util/bounded.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/equip/equip_event.h"
#include "talvek/ui/equip/equip_looks.h"
#include "talvek/ui/equip/panel_equip.h"
#include "talvek/ui/share/before_after.h"
#include "talvek/ui/share/feed_slots.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_exp.h"
#include "talvek/ui/share/share_text.h"
#include "talvek/ui/share/share_yellow_grid9.h"

namespace talvek {

namespace {

// The page keeps a reference to its variant and no copy, so both variants have to live as long as
// any page. The initialisers must keep the order in which Variant declares its fields.
const EquipGrowthPage::Variant temperingVariant{
    .name = "EquipUpgrade",
    .title = StringTable::UI_EQUIP_UPGRADE_TITLE_TXT,
    .info = StringTable::UI_EQUIP_UPGRADE_TITLE_INFO_TXT,
    .feedPrompt = StringTable::UI_EQUIP_UPGRADE_SELECT_NEED_MATERIAL_TXT,
    .barLabel = StringTable::UI_EQUIP_UPGRADE_VALUE_TXT,
    .maximumText = StringTable::UI_IS_UPGRADE_MAX_EQUIP_TXT,
    .pickerTitle = StringTable::UI_EQUIP_UPGRADE_MATERIAL_TXT,
    .feedLabel = StringTable::UI_EQUIP_UPGRADE_BUTTON_TXT,
    .openEvent = PanelEquip::EVENT_OPEN_UPGRADE,
    .materialsEvent = PanelEquip::EVENT_SHOW_UPGRADE_MATERIAL,
    .autoSelectEvent = PanelEquip::EVENT_UPGRADE_AUTO_SELECT,
    .feedEvent = PanelEquip::EVENT_UPGRADE_EXP,
};

// It fills the same fields as the tempering variant. A field left out would still compile, but
// would leave an empty text key or a null event name, which the constructor of the page uses
// unchecked.
const EquipGrowthPage::Variant breakthroughVariant{
    .name = "EquipBreakthrough",
    .title = StringTable::UI_EQUIP_BREAKTHROUGH_TITLE_TXT,
    .info = StringTable::UI_EQUIP_BREAKTHROUGH_TITLE_INFO_TXT,
    .feedPrompt = StringTable::UI_EQUIP_BREAKTHROUGH_SELECT_NEED_MATERIAL_TXT,
    .barLabel = StringTable::UI_EQUIP_BREAKTHROUGH_VALUE_TXT,
    .maximumText = StringTable::UI_IS_BREAKTHROUGH_MAX_EQUIP_TXT,
    .pickerTitle = StringTable::UI_EQUIP_BREAKTHROUGH_MATERIAL_TXT,
    .feedLabel = StringTable::UI_EQUIP_BREAKTHROUGH_BUTTON_TXT,
    .openEvent = PanelEquip::EVENT_OPEN_BREAKTHROUGH,
    .materialsEvent = PanelEquip::EVENT_SHOW_BREAKTHROUGH_MATERIAL,
    .autoSelectEvent = PanelEquip::EVENT_BREAKTHROUGH_AUTO_SELECT,
    .feedEvent = PanelEquip::EVENT_BREAKTHROUGH_EXP,
};

// Both columns are built here, so that their four lines stand in the same order and can be read
// across. Only the colour tells them apart: PLAIN for the piece as it is, CHANGED for the piece as
// it will be.
CardColumn::Card equipColumn(const EquipUiData& equip, stage::Colour colour) {
    const auto line = [colour](std::string_view key, std::int32_t value) {
        return CardColumn::Line{StringTable::inst().getStr(key), std::to_string(value), colour};
    };
    return {.picture = makeLargeCard(equip),
            .name = equip.name,
            .strengthenLv = equip.upgradeLv,
            .lines = {line(StringTable::UI_HP_TXT, equip.addHp),
                      line(StringTable::UI_ATTACK_TXT, equip.addAttack),
                      line(StringTable::UI_ARMOR_PHYSICAL_TXT, equip.addPhysicalArmor),
                      line(StringTable::UI_ARMOR_MAGICAL_TXT, equip.addMagicalArmor)},
            .detailInfo = equip.detailInfo};
}

}  // namespace

// Both kinds hand the same name to DisplayBase and then take their own from the variant, which
// also supplies the texts and events that differ. Children are found by path, so a path changed
// here has to match the layout of both pages.
EquipGrowthPage::EquipGrowthPage(const Variant& variant) : DisplayBase("EquipGrowthPage"), variant_(variant) {
    const auto& texts = StringTable::inst();
    setName(variant.name);
    auto& title = child<SelectListTitle>("title_mc");
    title.setTitleText(texts.getStr(variant.title));
    title.txt01().setText(texts.getStr(variant.info));
    title.setPic(ResManager::instance().getDispResByClassName(PanelEquip::TITLE_ICON));
    title.registerBackCallback({this, &EquipGrowthPage::onBack});
    child<stage::TextField>("boxes.select_material.select_material_txt")
        .setText(texts.getStr(variant.feedPrompt));
    child<stage::TextField>("boxes.select_material.bar_txt").setText(texts.getStr(variant.barLabel));
    child<stage::TextField>("boxes.select_material.btn_feed.label")
        .setText(StringTable::inst().getStr(variant.feedLabel));
    child<stage::TextField>("boxes.max_txt").setText(texts.getStr(variant.maximumText));
    child<ShareExp>("boxes.select_material.exp_line").setExpWidth(342);
    child<ShareYellowGrid9>("boxes.open_box.scroll_slot").setType(ShareYellowGrid9::PROPS_SLOT);
    for (auto* column : {&cards().before(), &cards().after()})
        column->child("card").listen(stage::on::tap, column, &CardColumn::showProperties);
    slots().setType(ShareYellowGrid9::PROPS_SLOT);
    slots().setPlusIconIsShow(true);

    // These three taps need no more than the piece and its opener, so they share raiseForPiece.
    // The capture copies the event pointer, because the loop's table is gone by the time a tap
    // comes.
    for (const auto& [path, event] : {std::pair{"open_box.btn_open", variant.openEvent},
                                      {"select_material.mouse_mc", variant.materialsEvent},
                                      {"select_material.btn_auto_select_card", variant.autoSelectEvent}}) {
        child("boxes").child(path).listen(
            stage::on::tap, {this, "raise", [this, event = event](stage::Event&) { raiseForPiece(event); }});
    }
    // Feeding stands apart from the table above because its event also has to carry the ids of the
    // chosen pieces.
    child("boxes.select_material.btn_feed").listen(stage::on::tap, this, &EquipGrowthPage::onFeed);
}

BeforeAfter& EquipGrowthPage::cards() const {
    return child<BeforeAfter>("before_after");
}

FeedSlots& EquipGrowthPage::slots() const {
    return child<FeedSlots>("boxes.select_material.slots");
}

void EquipGrowthPage::setPropertySheet(CardPropDetail& sheet) {
    cards().setPropertySheet(sheet);
}

// Clears the right column and the opener as well, so a caller sets those two afterwards, as
// setCardData does. The experience is zeroed before takeSelection, which redraws the bar from it.
// Until open is called, missingExp gives 0.
void EquipGrowthPage::setBeforeData(const EquipUiData& equip) {
    before_ = equip;
    curExp_ = maxExp_ = 0;
    cards().before().setCard(equipColumn(equip, CardColumn::PLAIN));
    setAfterData({});
    showOpener(nullptr, "");
    takeSelection({});
    showBox(Box::opening);
}

// Without a value the right column is emptied.
void EquipGrowthPage::setAfterData(const std::optional<EquipUiData>& equip) {
    cards().after().setCard(equip ? std::optional(equipColumn(*equip, CardColumn::CHANGED)) : std::nullopt);
}

// There are three cases. Null shows the plus icon and no card; an opener that the player holds
// shows its card and enables the button; one that he doesn't hold shows its card as not held and
// leaves the button off. The id is kept in the last case too, so later events still name that
// opener.
void EquipGrowthPage::showOpener(const ShareCardData* opener, const std::string& caption) {
    const bool isHeld = opener && opener->isExist;
    openerId_ = opener ? opener->id : "";
    auto& slot = child<ShareYellowGrid9>("boxes.open_box.scroll_slot");
    slot.setPlusIconIsShow(!opener);
    DisplayUtil::replaceContent(child("boxes.open_box.opener"),
                                opener ? makeSmallCard(*opener, Held(isHeld)) : nullptr);
    child<stage::TextField>("boxes.open_box.select_scroll_name").setText(caption);
    child<stage::Button>("boxes.open_box.btn_open").setEnabled(isHeld);
}

// The numbers are stored before showExp reads them. A selection made earlier is not dropped here
// and would count in the planned amount.
void EquipGrowthPage::open(std::int32_t curExp, std::int32_t maxExp) {
    curExp_ = curExp;
    maxExp_ = maxExp;
    showExp();
    showBox(Box::feeding);
}

// Exactly one of the three boxes is visible after each call.
void EquipGrowthPage::showBox(Box box) {
    child("boxes.open_box").setVisible(box == Box::opening);
    child("boxes.select_material").setVisible(box == Box::feeding);
    child("boxes.max_txt").setVisible(box == Box::maximum);
}

// Replaces the whole selection and adds nothing to the last one; an empty one clears the slots and
// turns the feed button off. selection_ is set first, since showExp and enableButtons both read
// it.
void EquipGrowthPage::takeSelection(Picked<EquipUiData> picked) {
    selection_ = std::move(picked);
    std::vector<stage::NodePointer> smallCards;
    for (const auto& equip : selection_.cards) {
        auto card = equipCardData(*equip);
        // The level is cleared on the local card data only, so the selected piece itself keeps its
        // level.
        card.strengthenLv = 0;
        const auto small = smallCards.emplace_back(makeSmallCard(card));
        small->setPosition(-4, -4);
    }
    slots().setCards(smallCards);
    showExp();
    enableButtons();
}

void EquipGrowthPage::enableButtons() {
    child<stage::Button>("boxes.select_material.btn_feed").setEnabled(!selection_.cards.empty());
    child<stage::Button>("boxes.select_material.btn_auto_select_card").setEnabled(true);
}

// Draws the experience reached and, beyond it, what the selection would add. With 120 of 300 and
// pieces worth 30 and 50, the bars stand at the shares of 120 and 200 and the text reads
// "200/300". The text isn't capped, so a selection worth 200 would read "320/300".
void EquipGrowthPage::showExp() {
    const std::int64_t planned = curExp_ + selection_.sum(&EquipUiData::upgradeExp);
    auto& bar = child<ShareExp>("boxes.select_material.exp_line");
    bar.setCurExp(shareOf(curExp_, maxExp_));
    bar.setLvupExp(shareOf(planned, maxExp_));
    child<stage::TextField>("boxes.select_material.exp_num")
        .setText(std::to_string(planned) + "/" + std::to_string(maxExp_));
}

// Called once the feed has been accepted. What was planned becomes real: with 120 reached and 80
// selected, curExp_ becomes 200.
void EquipGrowthPage::showFeedResult(const EquipUiData& result) {
    before_ = result;  // a server may give it another uuid with any feed
    // The exchange empties the selection while its sum is taken. The calls below therefore find
    // nothing selected, so the fed pieces aren't counted twice and the feed button goes off.
    curExp_ += std::exchange(selection_, {}).sum(&EquipUiData::upgradeExp);
    showExp();
    enableButtons();
    // This has to follow enableButtons, which has just turned the button on. It stays off until
    // the delayed call below turns it on again.
    child<stage::Button>("boxes.select_material.btn_auto_select_card").setEnabled(false);
    slots().feed(cards().before().child("card.card_slot"), FeedSlots::Sound::none);
    // The maximum keeps the number of beats from falling below zero when there are no slots to
    // wait for.
    slots().afterBeats(std::max(slots().amount() - 1, 0), {this, &EquipGrowthPage::enableButtons});
    cards().before().glow();
    if (curExp_ >= maxExp_) complete();
}

// Ends a stage. The left column is redrawn from the piece that showFeedResult has stored, and the
// opener is cleared, so the open button stays off until showOpener gets one that the player holds.
void EquipGrowthPage::complete() {
    cards().before().setCard(equipColumn(before_, CardColumn::PLAIN));
    setAfterData({});
    showOpener(nullptr, "");
    showBox(before_.upgradeMax ? Box::maximum : Box::opening);
}

// The slot in the lineup is left at its default of -1 here, unlike in onFeed. The scroll id is
// empty while no opener is shown.
void EquipGrowthPage::raiseForPiece(const char* event) {
    EquipOpenUpgradeEvent told(event, before_.id);
    told.equipScrollId = openerId_;
    invokeCallback(told);
}

void EquipGrowthPage::onFeed() {
    EquipUpgradeExpEvent event(variant_.feedEvent, before_.id, before_.equipInSlot);
    event.useEquipIdList = selection_.ids();
    invokeCallback(event);
}

EquipUpgrade::EquipUpgrade() : EquipGrowthPage(temperingVariant) {
    child("boxes.open_box.mouse_mc").listen(stage::on::tap, {this, "scrolls", [this](stage::Event&) {
                                                                 raiseForPiece(
                                                                     PanelEquip::EVENT_SHOW_UPGRADE_SCROLL);
                                                             }});
}

// A scroll with an amount of 0 is still shown and still reported, but the button that opens the
// stage stays off. The scroll is copied because isExist has to be set from the amount. showOpener
// comes before the event, which reads the id stored there.
void EquipUpgrade::chooseScroll(const ShareCardData& scroll) {
    auto opener = scroll;
    opener.isExist = scroll.amount > 0;
    showOpener(&opener, joinWords({StringTable::inst().getStr(StringTable::UI_SELECTED_EQUIP_SCROLL_TXT),
                                   scroll.name}));
    raiseForPiece(PanelEquip::EVENT_SELECT_SCROLL);
}

EquipBreakthrough::EquipBreakthrough() : EquipGrowthPage(breakthroughVariant) {
    child("boxes.open_box.select_scroll_txt").setVisible(false);
}

// setBeforeData has to come first, since it empties the right column and the opener that the next
// two calls fill. Whether the stage can be opened depends on the isExist that the item brings
// along.
void EquipBreakthrough::setCardData(const EquipUiData& before, const std::optional<EquipUiData>& after,
                                    const ShareCardData& item) {
    setBeforeData(before);
    setAfterData(after);
    showOpener(&item, item.name);
}

}  // namespace talvek
