/*
 * Loads the private settings of the link and derives signing keys from them. The constructor
 * doesn't throw for a missing file or bad JSON but logs it, so the caller isn't told.
 */
#include "talvek/core/net/link_settings.h"

#include <nlohmann/json.hpp>

#include "stage/files.h"
#include "stage/log.h"

namespace talvek {

LinkSettings::LinkSettings() {
    const auto text = stage::Files().readText("settings/link.json", stage::Files::Folder::installation);
    if (!text) {
        stage::log(stage::LogLevel::warning, "There are no settings for the link.");
        return;
    }
    try {
        const auto settings = nlohmann::json::parse(*text);
        settings.at("devicePasswordSuffix").get_to(devicePasswordSuffix);
        settings.at("keyOfSeed").get_to(keyOfSeed);
    } catch (const nlohmann::json::exception&) {  // its text may quote the file
        stage::log(stage::LogLevel::error, "The settings for the link can't be read.");
    }
}

// Replaces byte by byte: a 7 at the seed's start makes keyOfSeed[7] the key's first byte. The
// table's 256 entries cover any byte.
LinkSettings::Key LinkSettings::keyOf(const Key& seed) const {
    Key key;
    std::ranges::transform(seed, key.begin(), [&](std::uint8_t byte) { return keyOfSeed[byte]; });
    return key;
}

}  // namespace talvek
