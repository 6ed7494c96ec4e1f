#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace stage {

// Leads connections and downloads that are meant for one port to another. A game can so reach servers that
// took whatever port was free, without a change to its files. A world has no detours unless they are added.
struct Detours {
    std::map<std::uint16_t, std::uint16_t> ports;

    std::uint16_t portFor(std::uint16_t port) const {
        const auto found = ports.find(port);
        return found == ports.end() ? port : found->second;
    }

    std::string addressFor(std::string address) const {
        for (const auto& [from, to] : ports) {
            const std::string old = ":" + std::to_string(from) + "/";
            if (const auto place = address.find(old); place != address.npos)
                return address.replace(place, old.size(), ":" + std::to_string(to) + "/");
        }
        return address;
    }
};

}  // namespace stage
