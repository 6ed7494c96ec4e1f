#pragma once

#include "stage/painter.h"
#include "talvek/core/display/display_base.h"

namespace talvek {

// What others find the player by: his gamer tag and his QR card. He also writes his signature here.
class MyInfo : public DisplayBase {
  public:
    MyInfo();

    void initData(const std::string& gamerTag, const stage::Pixels& qrImage);
    void setSignTxt(const std::string& sign);

  private:
    void onEdit();
    void onConfirm();
};

}  // namespace talvek
