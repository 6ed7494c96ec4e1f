#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "stage/bytes.h"
#include "stage/node.h"

namespace stage {

struct SymbolPlan;

// A clip with its pictures, and perhaps fonts, in one file: a page of the manual, the logo, a notice that the
// client downloads. It is laid out like any symbol and uses the game's styles, but it is data only: it names
// no classes and no files, and whatever it contains is checked before it is used.
class ClipPackage {
  public:
    // Throws an error that says what is wrong. A plain picture file counts as a package of that picture.
    explicit ClipPackage(std::span<const std::uint8_t> file);

    // A new node with the content of the first symbol. It needs the package no longer. A symbol that says how
    // high it is spreads over a higher room, by up to a quarter.
    NodePointer create(double room = 0) const;
    // The font file of this name, or nothing.
    const Bytes* font(std::string_view name) const;

  private:
    class Source;

    std::map<std::string, Bytes, std::less<>> files_;
    std::vector<std::shared_ptr<const SymbolPlan>> plans_;
    std::map<std::string, std::string, std::less<>> fonts_;  // name -> file
};

// The other way: `files` holds the art and the fonts, each by the name that "clip.xml" uses and its ending.
Bytes packClip(const std::map<std::string, Bytes, std::less<>>& files);

}  // namespace stage
