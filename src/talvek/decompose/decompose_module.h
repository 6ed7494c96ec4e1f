#pragma once

#include <memory>
#include <string>
#include <vector>

#include "talvek/core/system/module.h"

namespace talvek {

struct DecomposeCardEvent;
struct DecomposeCardUiData;
struct SDecomposeCardResponse;
struct SDecomposeCode;
struct SDecomposeEquipScrollResponse;
struct SDecomposeRewardInfo;

// Takes spare heroes and scrolls apart, mostly for fragments. The screen is reached from the fragments, and
// leads back to them.
class DecomposeModule : public Module {
  public:
    static DecomposeModule& instance();
    DecomposeModule();

    void showDecomposePanel();  // on its heroes

  private:
    enum class Amount : bool { one, all };

    void showScrollList();
    void refresh();  // the list on show
    void onBack();
    void onRow(const DecomposeCardEvent& event);
    void askAboutHero(const DecomposeCardUiData& row);
    void askAboutScroll(const DecomposeCardUiData& row);
    void sendHero(const std::string& heroId) const;
    void sendScroll(const std::string& scrollId, Amount amount) const;

    void onHeroResponse(const SDecomposeCardResponse& answer);
    void onScrollResponse(const SDecomposeEquipScrollResponse& answer);
    void onCode(const SDecomposeCode& answer);
    void receive(const std::vector<std::shared_ptr<SDecomposeRewardInfo>>& rewards) const;
};

}  // namespace talvek
