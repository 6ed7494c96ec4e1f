#pragma once

#include "talvek/ui/inpour/inpour_ui_data.h"
#include "talvek/ui/share/list_page.h"

namespace talvek {

// The page of the recharge screen, between the two bars. It raises the events of PanelInpour.
class InpourList : public ListPage {
  public:
    void setSize(double width, double height) override;
    void initData(std::vector<InpourUIData> packs, const InpourTermUIData& monthCard,
                  const InpourTermUIData& legendBox);

  private:
    void onChoose(const std::shared_ptr<Record>& row);
    void onBack();
};

}  // namespace talvek
