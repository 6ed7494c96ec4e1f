/*
 * Fills the views of the VIP panel from their UI data: shop gifts, level pages and the row of
 * stars. A level's page hands its privileged item to an inner gift view, through the same initData
 * that the shop's rows use. The page handles the touches on that gift itself, lighting it while
 * pressed and passing a tap on as a VIPItemEvent. Its two arrow buttons turn the surrounding list
 * directly.
 */
#include "talvek/ui/vip/vip_items.h"

#include <algorithm>

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/control/list_panel.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/clip/clip_page.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/vip/panel_vip.h"

namespace talvek {

namespace {

constexpr stage::Colour enoughGold = 0xBB73FF, someLeft = 0x00FF00, tooLittle = 0xFF3B30;

}  // namespace

TALVEK_SYMBOL(VIPShopItem)
TALVEK_SYMBOL(VIPOpenStar)

void VIPShopItem::initData(VIPShopUiData& gift) {
    child<SharePropsCard>("card").initByUiData(gift.cardData);
    child<stage::TextField>("giftName").setText(gift.cardData.name);
    child<stage::TextField>("describe").setText(gift.cardData.description);

    child("cost").setVisible(!gift.isBuy);
    child("bought").setVisible(gift.isBuy);
    auto& price = child<stage::TextField>("cost.price");
    price.setText(std::to_string(gift.price));
    price.setColour(gift.cashIsEnough ? enoughGold : tooLittle);

    child("canBuy").setVisible(gift.lastBuyTimes >= 0);
    auto& times = child<stage::TextField>("canBuy.times");
    times.setText(std::to_string(gift.lastBuyTimes));
    times.setColour(gift.lastBuyTimes > 0 ? someLeft : tooLittle);
    keepLit("card");
    // Of the counts only 0 freezes: a level's gift has -1 and stays open until isBuy is set. Too
    // little gold colours the price but freezes nothing.
    setDisable(gift.isBuy || gift.lastBuyTimes == 0);
}

// ---------------------------------------------------------------- a level

VIPLevelItem::VIPLevelItem() : ListItemOf("VIPLevelItem") {
    gift().listen(stage::on::press, this, &VIPLevelItem::onGiftPressed);
    // A press can also end outside the gift, and with release alone the highlight could stay on.
    for (const auto end : {stage::on::release, stage::on::releaseOutside, stage::on::leave})
        gift().listen(end, this, &VIPLevelItem::onGiftReleased);
    gift().listen(stage::on::tap, this, &VIPLevelItem::onGiftTapped);
    child("previous_btn").listen(stage::on::tap, this, &VIPLevelItem::onPrevious);
    child("next_btn").listen(stage::on::tap, this, &VIPLevelItem::onNext);
}

// Unlike a row, it fills all that the list has below its title.
void VIPLevelItem::setSize(double width, double height) {
    DisplayBase::setSize(width, height - SingleSelectListPanel::TOP_MENU_HEIGHT);
}

void VIPLevelItem::initData(VIPLevelUiData& level) {
    const bool isReached = level.lv <= level.lvCurr;
    child<stage::TextField>("levelName").setText(level.name);
    child<stage::TextField>("levelNumber")
        .setText(joinWords(
            {std::to_string(level.lv), StringTable::inst().getStr(StringTable::UI_VIP_LEVEL_NAME_TXT)}));
    child("vipComplete").setVisible(isReached);
    child("vipUnComplete").setVisible(!isReached);
    child("currentLevel").setVisible(level.lv == level.lvCurr);

    const auto& window = child("clipWindow");
    child("clipMc").removeChildren();
    showClipPage(child("clipMc"), level.clipFile, int(window.width()), int(window.height()));

    gift().setVisible(!level.privilegedItemData.id.empty());
    gift().initData(level.privilegedItemData);
    // This must follow the gift's initData, which sets the frozen state by its own data and would
    // open the gift of a level that isn't reached yet.
    if (!isReached) gift().setDisable(true);
}

void VIPLevelItem::onGiftPressed() {
    gift().setBgIsHighlight(!gift().disable());
}

void VIPLevelItem::onGiftReleased() {
    gift().setBgIsHighlight(false);
}

void VIPLevelItem::onGiftTapped() {
    if (!gift().disable()) invokeCallback(VIPItemEvent(data()->privilegedItemData));
}

void VIPLevelItem::onPrevious(stage::Event& event) {
    event.stop();
    if (auto* list = dynamic_cast<ListPanel*>(parent())) list->showPreList();
}

void VIPLevelItem::onNext(stage::Event& event) {
    event.stop();
    if (auto* list = dynamic_cast<ListPanel*>(parent())) list->showNextList();
}

// ---------------------------------------------------------------- the stars

void VIPOpenStar::setVipLevel(int cur, int max) {
    constexpr int mostStars = 30;
    constexpr double starWidth = 40, room = 600;
    const int stars = std::clamp(max, 0, mostStars);
    removeChildren();
    for (int index = 0; index < stars; ++index) {
        const auto star =
            stage::World::current().get<stage::Symbols>().create(index < cur ? "VIPOpen" : "VIPUnopened");
        // The row starts half its length to the left: 5 stars begin at -100, and the last is
        // placed at 60. Dividing by 2.0 keeps the half of an odd count.
        star->setX((index - stars / 2.0) * starWidth);
        addChild(star);
    }
    // Only a row longer than the room shrinks: 20 stars take 800, which gives 0.75, while up to 15
    // stars keep the scale at 1.
    setScale(room / std::max(room, stars * starWidth));
}

}  // namespace talvek
