#pragma once

#include <map>
#include <string>
#include <vector>

#include "talvek/ui/artofwar/art_of_war_ui_data.h"

namespace talvek {

// One line about a hero's stat that a book changes.
struct BookStat {
    std::string label;
    double value = 0;
    bool isRate = false;
    std::int32_t property = 0;

    std::string magnitude() const;  // "120" or "5.2%"
    std::string gain() const { return "+" + magnitude(); }
    // How far it lies above the same stat of that book. Rates count in whole percents.
    std::string gainOver(const ArtOfWarUiData& book) const;
};

// Screens name some stats differently.
enum class StatWording { page, levelUp, row };

// Both in the order of importance: what a book gives, and the changes that aren't 0.
std::vector<BookStat> bookStats(const ArtOfWarUiData& book, StatWording wording);
std::vector<BookStat> bookStatChanges(const std::map<std::int32_t, double>& changes);

}  // namespace talvek
