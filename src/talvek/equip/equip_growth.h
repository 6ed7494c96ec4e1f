#pragma once

#include <optional>

#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/equip/equip_list_data.h"

namespace talvek {

class Equip;
struct EquipData;

// The rules by which one of the player's pieces grows, apart from screens and messages: what it costs, what
// can be fed to it, and what it would become. The server decides; these only foresee.
class EquipGrowth {
  public:
    enum class Way { tempering, breakthrough };

    // Empty when the player has no such piece, or its design is unknown.
    static std::optional<EquipGrowth> of(const std::string& equipId);

    Equip& piece() const { return *piece_; }
    const EquipData& design() const { return *design_; }
    std::int32_t strengthenCost() const;
    std::int32_t gatheredExp(Way way) const;
    std::int32_t neededExp(Way way) const;  // in all

    // Those that can open the next tempering level; the ones that the player holds come first.
    std::vector<ShareCardData> scrolls() const;
    bool canOpenTempering(const std::string& scrollId) const;
    std::optional<EquipUiData> temperingPreview(const std::string& scrollId) const;

    // Both need a design that can break through.
    std::optional<EquipUiData> breakthroughPreview() const;
    ShareCardData breakItem() const;

    // The pieces that are chosen already, then the other spare ones.
    EquipList materials(const std::vector<std::string>& chosenIds) const;
    // The cheapest of the pieces that are meant to be fed, as many as are needed. Empty when there is no such
    // piece.
    std::optional<EquipList> automaticPick(Way way) const;
    // Whether the player should be asked before it is fed.
    static bool isPrecious(const Equip& material, Way way);

  private:
    EquipGrowth(std::shared_ptr<Equip> piece, std::shared_ptr<const EquipData> design)
        : piece_(std::move(piece)), design_(std::move(design)) {}

    std::shared_ptr<Equip> piece_;
    std::shared_ptr<const EquipData> design_;
};

}  // namespace talvek
