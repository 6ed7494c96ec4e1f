#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "talvek/core/system/module.h"

namespace talvek {

class Hero;
class PanelHeroDetail;
template <class Panel>
class Screen;
enum class GuardPlaces;
enum class HeroDetailTab;
struct ArtOfWarEvent;
struct CardSmallClickEvent;
struct EquipEvent;
struct HeroBodyguardEvent;
struct HeroBodyguardInSlotEvent;
struct HeroInSlotEvent;
struct HeroUiData;
struct SHeroCancelHeroBattleResponse;
struct SHeroChangeHeroResponse;
struct SHeroGuardAddResponse;
struct SHeroGuardOpenResponse;
struct SHeroGuardSetResponse;

// A hero in full: who stands in the lineup, his bodyguards, equipment and skills. It fills and empties the
// lineup's slots and the places for bodyguards, and leads on to the screens of equipment and war books. The
// bodyguards' handlers are in hero_detail_guards.cpp.
class HeroDetailModule : public Module {
  public:
    using WayBack = stage::Callback<void()>;

    static HeroDetailModule& instance();
    HeroDetailModule();

    void showInSlotHeroDetail(std::int32_t slot);  // of the lineup; it may be empty
    // All of the player's heroes, beginning at this one.
    void showHeroDetail(const HeroUiData& hero, GuardPlaces guardPlaces, WayBack back);
    // Somebody else's heroes, only to look at.
    void showAutoHeroDetail(std::vector<HeroUiData> heros, bool showGuards, WayBack back);
    // The page that the player has left for another screen, with his heroes as they are now.
    void showAgain();

    // The tutorial takes these steps for the player.
    void showHeroSlotList(std::int32_t slot);
    void onUIChangeHero(const HeroInSlotEvent& event);
    void onUIBackHome();

  private:
    // The lineup's answers name neither slot nor hero, so each request is remembered until its own has come.
    struct SlotRequest {
        int serial;
        std::int32_t slot;
        std::string heroId;
    };
    using SlotRequests = std::deque<SlotRequest>;

    enum class Page {
        slot,        // of the lineup, or one of its lists
        heroOfList,  // a look at one from the list of heroes for a slot
        ownHeros,    // opened from another screen
        othersHeros,
    };

    static Screen<PanelHeroDetail> screen();
    void showSlotPage(std::int32_t slot, HeroDetailTab tab);
    void showListPage(const std::string& heroId, HeroDetailTab tab);
    void onAnswerLost();
    void onUIBackPrevious();
    void onUISmallCardClick(const CardSmallClickEvent& event);
    void onUIEquipSlotClick(const EquipEvent& event);
    void onUIArtOfWarSlotClick(const ArtOfWarEvent& event);

    void onUIShowHeroList(const HeroInSlotEvent& event);
    void onUICancelHeroBattle(const HeroInSlotEvent& event);
    stage::Callback<void()> remember(SlotRequests& requests, std::int32_t slot, std::string heroId = {});
    std::optional<SlotRequest> takeGranted(SlotRequests& requests, std::int32_t status);
    void onChangeHeroResponse(const SHeroChangeHeroResponse& answer);
    void onCancelHeroBattleResponse(const SHeroCancelHeroBattleResponse& answer);

    void onClickOpenBodyguard(const HeroBodyguardEvent& event);
    void onHeroGuardOpenResponse(const SHeroGuardOpenResponse& answer);
    void onClickEquippedBodyguard(const HeroBodyguardEvent& event);
    void onClickConfrimEquippedBodyguard(const HeroBodyguardInSlotEvent& event);
    void onHeroGuardAddResponse(const SHeroGuardAddResponse& answer);
    void onClickGuardDressEquip(const HeroBodyguardEvent& event);
    void onClickBodyguardEquipNotOpen();
    void onClickConfrimEquippedBodyguardEquip(const HeroBodyguardInSlotEvent& event);
    void onHeroGuardSetEquipResponse(const SHeroGuardSetResponse& answer);
    void onClickEquippedBodyguardListBack();
    void showGuardsAgain(const Hero& master);

    Page page_ = Page::slot;
    GuardPlaces guardPlaces_{};  // of the heroes in the list
    SlotRequests changes_, removals_;
    int lastSerial_ = 0;
    std::int32_t guardIndex_ = 0;  // the place for which a list was opened last
};

}  // namespace talvek
