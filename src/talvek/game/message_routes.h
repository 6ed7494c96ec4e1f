#pragma once

#include <cstdint>
#include <initializer_list>
#include <span>
#include <string_view>

namespace talvek {

// What the server sends, by the module that hears it.
struct MessageRoute {
    std::string_view module;
    std::initializer_list<int32_t> numbers;
};

// Each number stands in it once.
std::span<const MessageRoute> messageRoutes();

}  // namespace talvek
