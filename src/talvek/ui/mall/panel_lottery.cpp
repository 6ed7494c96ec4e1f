/*
 * Lays out one block for each kind of draw and reports which draw was asked for. The table of
 * blocks drives it: its order is the order on the screen, and each row names the child, the event
 * and the pictures of a kind. The constructor runs setType once on each block; sizes, prices and
 * badges can then be set in any order. A tap raises a LotteryEvent on the block itself, with the
 * number of draws.
 */
#include "talvek/ui/mall/panel_lottery.h"

#include <algorithm>
#include <cmath>

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/ui/share/share_btn_number.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

TALVEK_SYMBOL(PanelLottery)
TALVEK_SYMBOL(LotteryItem)

namespace {

struct LotteryBlock {
    PanelLottery::Kind kind;
    const char *child, *event, *scenery, *generals, *caption;
};

// From the top down.
constexpr LotteryBlock lotteryBlocks[]{
    {PanelLottery::PANEL_LOTTERY_CASH, "mc.cash_lottery", PanelLottery::EVENT_PANEL_LOTTERY_CASH_CLICK,
     "LotteryNorthScenery", "LotteryNorthGenerals", "LotteryNorthCaption"},
    {PanelLottery::PANEL_LOTTERY_CASH_SHU, "mc.cash_shu_lottery",
     PanelLottery::EVENT_PANEL_LOTTERY_CASH_SHU_CLICK, "LotterySouthScenery", "LotterySouthGenerals",
     "LotterySouthCaption"},
    {PanelLottery::PANEL_LOTTERY_LOYALTY, "mc.loyalty_lottery",
     PanelLottery::EVENT_PANEL_LOTTERY_LOYALTY_CLICK, "LotteryLoyaltyScenery", "LotteryLoyaltyGenerals",
     "LotteryLoyaltyCaption"},
};

const LotteryBlock& lotteryBlock(PanelLottery::Kind kind) {
    // The result of the search is used without a test for the end, so a new Kind needs a row in
    // the table too.
    return *std::ranges::find(lotteryBlocks, kind, &LotteryBlock::kind);
}

}  // namespace

PanelLottery::PanelLottery() : MallScreen("PanelLottery") {
    raiseOnTap("mc.return_btn", EVENT_PANEL_RETURN_MALL_ENTRANCE);
    for (const auto& entry : lotteryBlocks) block(entry.kind).setType(entry.kind);
}

LotteryItem& PanelLottery::block(Kind kind) const {
    return child<LotteryItem>(lotteryBlock(kind).child);
}

void PanelLottery::setSize(double width, double height) {
    MallScreen::setSize(width, height);
    constexpr double blockWidth = 624, gap = 4;
    // The first block keeps its y, so repeated calls start from the same place.
    double y = block(lotteryBlocks[0].kind).y();
    const double room = height - UiConstant::UI_TOP_HEIGHT - UiConstant::UI_BOTTOM_HEIGHT - y;
    // Shares the room out in whole steps, then keeps the result between 178 and 320. A room of 600
    // gives each block 200 - 4 = 196; 1000 gives 329, cut to 320; 500 gives 162, raised to 178.
    const double blockHeight = std::clamp(std::floor(room / std::size(lotteryBlocks)) - gap,
                                          LotteryItem::leastHeight, LotteryItem::mostHeight);
    for (const auto& entry : lotteryBlocks) {
        block(entry.kind).setSize(blockWidth, blockHeight);
        block(entry.kind).setY(y);
        y += blockHeight + gap;
    }
}

// Adds its pictures to what is already there, so a second call would lay a second set on top.
void LotteryItem::setType(PanelLottery::Kind kind) {
    auto& symbols = stage::World::current().get<stage::Symbols>();
    const auto& entry = lotteryBlock(kind);
    const bool costsGold = kind != PanelLottery::PANEL_LOTTERY_LOYALTY;
    child("bg.scenery").addChild(symbols.create(entry.scenery));
    child("bg.generals").addChild(symbols.create(entry.generals));
    child("caption").addChild(symbols.create(entry.caption));
    child("purple_card_percent").setVisible(costsGold);

    for (const char* price : {"one.price", "ten.price"}) {
        child(price).child("cash").setVisible(costsGold);
        child(price).child("loyalty").setVisible(!costsGold);
    }
    // The listeners outlive this call. They may hold entry by reference because it is a row of the
    // constant table.
    const auto drawOnTap = [&](std::string_view button, int times) {
        child(button).listen(stage::on::tap, {this, "draw", [this, &entry, times](stage::Event&) {
                                                  invokeCallback(LotteryEvent(entry.event, times));
                                              }});
    };
    drawOnTap("one.one_times_btn", 1);
    drawOnTap("ten.ten_times_btn", 10);
}

void LotteryItem::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    // Larger ones would stand in front of the buttons' ends.
    constexpr double largestGenerals = 1.42;
    // This is 1 at the least height. At 320 the scenery grows to about 1.8, while the generals
    // stop at 1.42, which they reach at a height of about 253.
    const double scale = height / leastHeight;
    child("bg.scenery").setScale(scale);
    child("bg.generals").setScale(std::min(scale, largestGenerals));
}

void LotteryItem::setHaveNum(int priceOfOne, int priceOfTen) {
    child<stage::TextField>("one.price.amount").setText(std::to_string(priceOfOne));
    child<stage::TextField>("ten.price.amount").setText(std::to_string(priceOfTen));
}

void LotteryItem::setAmount(int singleDraws, int tenDraws) {
    child<ShareBtnNumber>("one.one_times").setNumber(std::to_string(singleDraws));
    child<ShareBtnNumber>("ten.ten_times").setNumber(std::to_string(tenDraws));
}

void LotteryItem::setPurpleCardPercent(int rate) {
    child<stage::TextField>("purple_card_percent.percent_num").setText(std::to_string(rate) + "%");
}

}  // namespace talvek
