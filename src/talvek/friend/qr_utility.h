#pragma once

#include <string>

#include "stage/painter.h"

namespace talvek {

// Makes the card by which friends find the player, and reads the cards of others.
struct QRUtility {
    // The logo lies on a white square in the middle; an empty one is left out.
    static stage::Pixels createQR(const std::string& code, int width = 300, int height = 300,
                                  const stage::Pixels& logo = {}, int logoWidth = 38, int logoHeight = 38);
    // The code's text, or an empty one. A picture that is wider than `width` is first tried at that size.
    static std::string checkQR(const stage::Pixels& image, int width = -1, int height = -1);

    struct Size {
        int width, height;
        bool operator==(const Size&) const = default;
    };
    // How small a picture may become, to be read quickly and still reliably.
    static Size decodeSize(Size picture);
};

}  // namespace talvek
