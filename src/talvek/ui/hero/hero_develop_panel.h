#pragma once

#include "talvek/ui/hero/hero_develop_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

class CardPropDetail;

// What the screens for evolving and for strengthening share: the list in which the player chooses a hero or a
// bodyguard, and the property sheet over their pages.
class HeroDevelopPanel : public PagedPanel {
  public:
    void setSize(double width, double height) override;
    void clearPanel() override;
    // The type is UiConstant::LIST_HERO or LIST_BODYGUARD.
    void showSelectHeroPanel(std::vector<HeroDevelopUiData> list, int type);

  protected:
    struct Tab {
        std::string_view titleKey, infoKey;
        const char* event;
    };
    struct SelectPage {
        Tab heroes, guards;
        const char *icon, *backEvent, *chooseEvent;
    };

    HeroDevelopPanel(std::string_view symbol, const SelectPage& select)
        : PagedPanel(symbol), select_(select) {}

    CardPropDetail& propertySheet() const;

  private:
    void onListBack();
    void onHeroChosen(const std::shared_ptr<Record>& hero);

    SelectPage select_;
};

}  // namespace talvek
