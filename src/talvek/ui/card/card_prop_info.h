#pragma once

#include <optional>

#include "talvek/core/display/display_base.h"

namespace talvek {

struct CardPropInfoData;

// One property: its name and its value. On a sheet the value ends at the right edge. A centred line has its
// origin between the two, so that several share one axis.
class CardPropInfo : public DisplayBase {
  public:
    enum class Form { plain, percent };
    enum class Sign { plus, none };

    CardPropInfo() : DisplayBase("CardPropInfo") {}

    // Ahead of initData.
    stage::Colour propNumColor = 0xFFFFFF;  // 0 is always grey
    bool isCenter = false;

    void initData(std::string_view label, double value, Form form = Form::plain, Sign sign = Sign::plus);
};

// The sheet that lists the properties of a card, with an arrow that points at the card.
// CardPropDetailRightInfo stands to the right of its card, CardPropDetailLeftInfo to the left.
class CardPropDetailInfo : public DisplayBase {
  public:
    explicit CardPropDetailInfo(std::string_view symbol) : DisplayBase(symbol) {}

    void setArrowY(double y) { child("arrow").setY(y); }
    void initData(const CardPropInfoData& data);
};

}  // namespace talvek
