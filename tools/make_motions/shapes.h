#pragma once

#include <filesystem>
#include <string>

#include <pugixml.hpp>

namespace make_motions {

// The drawings that skill effects are made of. Each is drawn once, with the names of tones for colours, and
// becomes a picture in any of the palettes beside it.
class Shapes {
  public:
    explicit Shapes(const std::filesystem::path& file);
    void paint(const std::string& shape, const std::string& palette,
               const std::filesystem::path& picture) const;

  private:
    pugi::xml_document document_;
};

}  // namespace make_motions
