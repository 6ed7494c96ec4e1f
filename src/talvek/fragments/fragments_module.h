#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "talvek/core/system/module.h"

namespace talvek {

struct FragmentUiData;
struct SAllFragmentsComposeResponse;
struct SFragmentComposeCode;
struct SFragmentComposeResponse;
struct SHeroInfo;

// Heroes and equipment scrolls that are put together from fragments, one at a time or as many as there are
// fragments for. The server decides what is used up; the new card is revealed, and the list follows after
// that.
class FragmentsModule : public Module {
  public:
    static FragmentsModule& instance();
    FragmentsModule();

    enum class Kind { heroes = 1, scrolls = 2 };
    void showFragmentList(Kind kind = Kind::heroes);
    std::int32_t fragmentsAmount() const;  // kinds of which there are enough
    void refreshByReconnect();             // the list, if it is on show

  private:
    void onFirstCommonChange();
    void onFragmentItemClick(const FragmentUiData& uiData);
    std::string describeComposition(const FragmentUiData& uiData) const;
    void sendCompose(const FragmentUiData& uiData) const;
    void onFramentsAllClick(const FragmentUiData& uiData) const;

    void onComposeResponse(const SFragmentComposeResponse& answer);
    void onComposeAllResponse(const SAllFragmentsComposeResponse& answer);
    void onComposeCode(const SFragmentComposeCode& answer);
    void receive(const std::vector<std::shared_ptr<SHeroInfo>>& heroes,
                 const std::vector<std::string>& scrolls);

    void returnHome();
    void onDecomposeClick();

    bool useCommonFragmentsFirst_ = false;
    Kind currentFragmentsType_ = Kind::heroes;
};

}  // namespace talvek
