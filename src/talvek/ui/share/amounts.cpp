/*
 * Small displays of numbers, each built from a symbol of the library. A constructor fills its node
 * with the symbol, then styles the named children that came with it; the setters afterwards write
 * just the changing values. MoneyConsume also picks a colour whenever it is set, by comparing the
 * cost with the player's money.
 */
#include "talvek/ui/share/amounts.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/core/display/util/text_util.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/share/share_border_text.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr stage::Colour moneyColour{0xDDC943}, tooLittleColour{0xFF0000};

void fill(stage::Node& node, std::string_view symbol) {
    stage::World::current().get<stage::Symbols>().fill(node, symbol);
}

}  // namespace

TALVEK_SYMBOL(HeroBodyguardNum)
TALVEK_SYMBOL(ShortAmount)
TALVEK_SYMBOL(SharePriceMoney)
TALVEK_SYMBOL(MoneyConsume)

HeroBodyguardNum::HeroBodyguardNum() {
    // The fill comes first, as the child that is looked up next is part of the symbol.
    fill(*this, "HeroBodyguardNum");
    auto& num = child<ShareNumber>("bNum");
    num.setStyle(ShareNumberConst::NUMBER_PIXELS_24);
    num.setColor(0x00FF00);
}

void HeroBodyguardNum::setNum(int num) {
    child<ShareNumber>("bNum").setNumber(num);
}

ShortAmount::ShortAmount() {
    fill(*this, "ShortAmount");
    TextUtil::setTextFormat(child<stage::TextField>("times"));
}

void ShortAmount::setAmount(int amount) {
    // Goes through the text setter, which also takes amounts that are not plain numbers.
    setAmountStr(std::to_string(amount));
}

void ShortAmount::setAmountStr(std::string_view amount) {
    child<stage::TextField>("times").setText(amount);
}

SharePriceMoney::SharePriceMoney() {
    fill(*this, "SharePriceMoney");
    auto& words = child<ShareBorderText>("price_txt");
    words.setSize(24);
    // The label is written once here; setPrice changes the number alone.
    words.text(StringTable::inst().getStr(StringTable::UI_PRICE_TXT));
    auto& num = child<ShareNumber>("price_num");
    num.setStyle(ShareNumberConst::NUMBER_PIXELS_28);
    num.setColor(moneyColour);
}

void SharePriceMoney::setPrice(int price) {
    child<ShareNumber>("price_num").setNumber(price);
}

MoneyConsume::MoneyConsume() {
    fill(*this, "MoneyConsume");
    for (const auto* name : {"consumeMoneyNumber", "userMoneyNumber"}) {
        auto& num = child<ShareNumber>(name);
        num.setStyle(ShareNumberConst::NUMBER_PIXELS_28);
        num.setColor(moneyColour);
        num.setAlign(ShareNumberConst::ALIGN_RIGHT);
    }
}

void MoneyConsume::setMoney(int userMoney, int consumeMoney) {
    auto& cost = child<ShareNumber>("consumeMoneyNumber");
    // The colour is chosen anew each time, so a red cost turns back once there is enough. Having
    // exactly the cost is enough: 500 of 500 keeps the money colour, 501 of 500 is red.
    cost.setColor(consumeMoney > userMoney ? tooLittleColour : moneyColour);
    cost.setNumber(consumeMoney);
    child<ShareNumber>("userMoneyNumber").setNumber(userMoney);
}

}  // namespace talvek
