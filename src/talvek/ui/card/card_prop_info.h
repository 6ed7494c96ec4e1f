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

    explicit CardPropInfo(std::string_view symbol = "CardPropInfo") : DisplayBase(symbol) {}

    // Ahead of initData.
    stage::Colour propNumColor = 0xFFFFFF;  // 0 is always grey
    bool isCenter = false;

    void initData(std::string_view label, double value, Form form = Form::plain, Sign sign = Sign::plus);
};

// The sheet that lists the properties of a card, with an arrow that points at the card. It is as high as its
// lines. CardPropDetailRightInfo stands to the right of its card, CardPropDetailLeftInfo to the left.
class CardPropDetailInfo : public DisplayBase {
  public:
    explicit CardPropDetailInfo(std::string_view symbol) : DisplayBase(symbol) {}

    void setSize(double width, double height) override;
    void initData(const CardPropInfoData& data);
    // Where the card's middle is, ahead of which the sheet stands as far as the screen allows.
    void setArrowY(double y);

  private:
    double screenHeight_ = 960;
};

}  // namespace talvek
