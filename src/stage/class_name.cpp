/*
 * Makes a type's mangled name readable and turns each "::" into a dot, once per type. A static map
 * keeps the results; its entries stay put when it grows, so views handed out earlier remain valid.
 */
#include "stage/class_name.h"

#include <cstdlib>
#include <memory>
#include <string>
#include <typeindex>
#include <unordered_map>

#include <cxxabi.h>

namespace stage {

std::string_view className(const std::type_info& type) {
    static std::unordered_map<std::type_index, std::string> names;
    const auto [entry, isNew] = names.try_emplace(type);
    std::string& name = entry->second;
    if (!isNew) return name;
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> readable(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    name = readable ? readable.get() : type.name();
    for (std::size_t colons; (colons = name.find("::")) != std::string::npos;) name.replace(colons, 2, ".");
    return name;
}

}  // namespace stage
