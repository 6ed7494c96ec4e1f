#pragma once

#include <array>

#include "talvek/battle/scene/fight_background.h"
#include "talvek/battle/scene/fight_hud.h"
#include "talvek/battle/scene/gpu_fight_card.h"

namespace talvek {

// Where the cards stand. A heavy blow makes it tremble; the numbers, which lie above it, keep still.
class CardLayer : public stage::Node {
  public:
    explicit CardLayer(double scale) : Node("cards"), scale_(scale) {}
    void tremble();

  private:
    void step();

    const double scale_;
    double seconds_ = 0;
    GlobalTimer::Id timer_ = 0;
};

// What stands on the battle scene: the layers, and the cards of both sides by slot. Slots 0 to 2 are a side's
// front row. Places are in the screen's pixels; they stretch with its shape, while art keeps its own.
class FightField {
  public:
    static constexpr int SLOTS = 6, COLUMNS = 3;
    using CardPointer = std::shared_ptr<GpuFightCard>;

    FightField(double width, double height);

    const double width, height;
    const double scale;      // of all art
    const double cardScale;  // of the cards, which have more room on a phone
    const std::shared_ptr<FightBackground> background;
    const std::shared_ptr<CardLayer> cardLayer;
    const stage::NodePointer uiLayer, cutInLayer;
    const std::shared_ptr<FightHud> hud;

    // Makes the cards of a side anew; they are not on the card layer yet. Cards of the `speaker`'s design are
    // marked with `hasBossWords`.
    void lineUp(Side side, const std::vector<std::shared_ptr<SHeroInfo>>& heroes,
                const std::string& speaker = {});
    // A new wave begins with the server's values. The last one may have left a buff, or have ended too early
    // to take one back.
    void renewMaximumHealth(Side side, const std::vector<std::shared_ptr<SHeroInfo>>& heroes);
    // Takes the cards of a side off the scene for good.
    void dismiss(Side side);
    // Whether the background and the faces of all cards are drawn.
    bool isLoaded() const;

    stage::Point slotPosition(Side side, int slot) const;
    // Null for a slot that is empty or doesn't exist, and for a card that has fallen.
    CardPointer standing(Side side, int slot) const;
    // The cards in the order of their slots, the fallen too.
    std::vector<CardPointer> cards(Side side) const;
    std::vector<CardPointer> cards() const;

  private:
    std::array<std::array<CardPointer, SLOTS>, 2> cards_;
};

}  // namespace talvek
