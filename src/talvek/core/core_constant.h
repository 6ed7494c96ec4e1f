#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace talvek {

// The part of `Constant` that the framework itself needs. Everybody else reads it there.
struct CoreConstant {
    // Picture quality.
    static constexpr int32_t QUALITY_TYPE_HIGH = 0;
    static constexpr int32_t QUALITY_TYPE_MEDIUM = 1;
    static constexpr int32_t QUALITY_TYPE_LOW = 2;

    struct Run {
        bool DEVELOPMENT_MODE = false;  // development log, frame rate and uncaught errors on screen
        bool CATCH_ERROR_MODE = true;   // a handler's error is reported before it passes on
        std::optional<std::string> CLIENT_CURRENT_PLATFORM;  // the channel key, set before anything else runs
        std::string EMBED_FONTS;             // family of the downloaded font, empty until there is one
        bool PLATFORM_SOUND_IS_OPEN = true;  // nothing sounds while this is off
        int32_t CURRENT_QUALITY = QUALITY_TYPE_HIGH;
        std::string VERSION_ID = "UNKNOWN";  // the newest resource version; keeps stale files out of caches
        std::optional<std::string> GOOGLEPLAY_KEY;  // the billing key of the first login answer
        int32_t UIMAIN_HEIGHT = 960;                // the UI root's height on the stage, in pixels
        double UIMAIN_SCALE_X = 1;                  // stage pixels per unit of the 640 x 960 design area
        double UIMAIN_SCALE_Y = 1;
    };
    // The current world's values; every restart begins with fresh ones.
    static Run& run();

    // Time, in milliseconds.
    static constexpr double MILLISECOND = 1;
    static constexpr double MILLISECOND_PER_SECOND = 1000;
    static constexpr double MILLISECOND_PER_MINUTE = 60000;
    static constexpr double MILLISECOND_PER_HOUR = 3600000;
    static constexpr double MILLISECOND_PER_DAY = 86400000;
    static constexpr double MILLISECOND_PER_WEEK = 604800000;
};

}  // namespace talvek
