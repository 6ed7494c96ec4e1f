#pragma once

#include <optional>
#include <string>
#include <vector>

#include "talvek/core/system/module.h"

namespace talvek {

class PanelEquip;
template <class Panel>
class Screen;
struct EquipEvent;
struct EquipOpenUpgradeEvent;
struct EquipSellEvent;
struct EquipUpgradeExpEvent;
struct SBreakEquipOpenResponse;
struct SBreakEquipResponse;
struct SEquipChangeResponse;
struct SEquipCode;
struct SEquipMoveResponse;
struct SEquipSellCardResponse;
struct SEquipStrenResponse;
struct SEquipUpgradeExpResponse;
struct SEquipUpgradeOpenResponse;

// Equipment: what the heroes of the lineup wear, and how pieces are sold, strengthened, tempered and broken
// through. It answers the pages of PanelEquip, with the lists of equip_lists.h and the rules of EquipGrowth.
// The three ways to grow are in equip_module_growth.cpp.
class EquipModule : public Module {
  public:
    static EquipModule& instance();
    EquipModule();

    void showEquipBagList(std::int32_t tab = 0);
    void showInSlotEquipDetail(std::int32_t slot);                         // of the lineup; it may be empty
    void setSellPanelOpenedByOtherModule(const std::string& resumePanel);  // where leaving the sale leads
    void showSellList();

  private:
    static Screen<PanelEquip> screen();
    static PanelEquip& showScreen();
    void onAnswerLost();
    void onUIBagBack();
    void onUIInSlotBack(const EquipEvent& event);
    void onUIRefreshBag(const EquipEvent& event);

    void onUIShowChangeList(const EquipEvent& event);
    void onUIShowWearers(const EquipEvent& event);
    void onUIPutOn(const EquipEvent& event);
    void onChangeResponse(const SEquipChangeResponse& answer);
    void onUITakeOff(const EquipEvent& event);
    void onMoveResponse(const SEquipMoveResponse& answer);

    void onUIConfirmSell(const EquipSellEvent& event);
    void sell(const std::vector<std::string>& ids);
    void onSellResponse(const SEquipSellCardResponse& answer);
    void onUISellBack();

    void onUIRefreshMoney(const EquipEvent& event);
    void onUIStrengthen(const EquipEvent& event);
    void onStrengthenResponse(const SEquipStrenResponse& answer);

    void onUIShowUpgrade(const EquipEvent& event);
    void onUIShowScrolls(const EquipEvent& event);
    void onUISelectScroll(const EquipOpenUpgradeEvent& event);
    void equipUpgradeOpen(const EquipOpenUpgradeEvent& event);
    void onUpgradeOpenResponse(const SEquipUpgradeOpenResponse& answer);
    void onUIShowUpgradeMaterials(const EquipEvent& event);
    void onUIAutoSelectForUpgrade(const EquipEvent& event);
    void equipUpgradeExp(const EquipUpgradeExpEvent& event);
    void onUpgradeExpResponse(const SEquipUpgradeExpResponse& answer);
    void onEquipCode(const SEquipCode& refusal);

    void onUIShowBreakthrough(const EquipEvent& event);
    void onUIOpenBreakthrough(const EquipEvent& event);
    void onBreakOpenResponse(const SBreakEquipOpenResponse& answer);
    void onUIShowBreakthroughMaterials(const EquipEvent& event);
    void onUIAutoSelectForBreakthrough(const EquipEvent& event);
    void onUIFeedBreakthrough(const EquipUpgradeExpEvent& event);
    void onBreakResponse(const SBreakEquipResponse& answer);

    template <class Request>
    void feed(const EquipUpgradeExpEvent& event);

    bool isForSlot_ = false;         // opened from a hero's slot, and not as the bag
    bool putsOnFromDetail_ = false;  // a piece is put on from its own page, and not from that of a slot
    std::vector<std::string> pendingSale_;
};

}  // namespace talvek
