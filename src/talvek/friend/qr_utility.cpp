/*
 * Writes a QR code with a badge in its middle, and reads codes from pictures, first reduced and
 * then in full size.
 */
#include "talvek/friend/qr_utility.h"

#include "stage/bitmap.h"
#include "stage/qr_code.h"

namespace talvek {

stage::Pixels QRUtility::createQR(const std::string& code, int width, int height, const stage::Pixels& logo,
                                  int logoWidth, int logoHeight) {
    auto card = stage::writeQrCode(code, width, height);
    if (logo.data.empty()) return card;
    const auto badge =
        logoWidth > 0 && logoHeight > 0 ? stage::drawOnWhite(logo, logoWidth, logoHeight) : logo;
    // Centred by the card's real size: 200 wide with a badge of 38 gives an offset of 81.
    stage::copyPixels(badge, card, (card.width - badge.width) / 2, (card.height - badge.height) / 2);
    return card;
}

std::string QRUtility::checkQR(const stage::Pixels& image, int width, int height) {
    if (width > 0 && height > 0 && image.width > width) {
        const std::string text = stage::readQrCode(stage::drawOnWhite(image, width, height));
        if (!text.empty()) return text;
    }
    return stage::readQrCode(image);  // a small code in a shot of a large screen
}

QRUtility::Size QRUtility::decodeSize(Size picture) {
    constexpr std::int64_t large = 1000, medium = 300;
    const auto [shorter, longer] = std::minmax(picture.width, picture.height);
    // Scales the longer side to 1000, so 4000 x 3000 becomes 1000 x 750. Below that, 800 x 600 is
    // halved to 400 x 300.
    if (shorter > large) return {int(picture.width * large / longer), int(picture.height * large / longer)};
    if (shorter > medium) return {picture.width / 2, picture.height / 2};
    return picture;
}

}  // namespace talvek
