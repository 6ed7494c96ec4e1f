#pragma once

#include <string_view>

#include "stage/node.h"

namespace talvek {

// How many bodyguards a hero has.
class HeroBodyguardNum : public stage::Node {
  public:
    HeroBodyguardNum();
    void setNum(int num);
};

// A small amount in plain letters. Unused in this edition.
class ShortAmount : public stage::Node {
  public:
    ShortAmount();
    void setAmount(int amount);
    void setAmountStr(std::string_view amount);
};

// What a hero can be sold for.
class SharePriceMoney : public stage::Node {
  public:
    SharePriceMoney();
    void setPrice(int price);
};

// What something costs, beside the money that the player has; red when it is too little.
class MoneyConsume : public stage::Node {
  public:
    MoneyConsume();
    void setMoney(int userMoney, int consumeMoney);
};

}  // namespace talvek
