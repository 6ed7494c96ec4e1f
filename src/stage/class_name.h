#pragma once

#include <string_view>
#include <typeinfo>

namespace stage {

// "talvek.HeroModule", for the log and for reports. The text lives as long as the program.
std::string_view className(const std::type_info& type);

}  // namespace stage
