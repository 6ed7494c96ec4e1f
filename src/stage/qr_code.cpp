/*
 * Converts between text and pictures of QR codes with ZXing. Writing turns the library's matrix
 * into opaque pixels, and reading reduces a picture to one byte of brightness a pixel before the
 * library searches it.
 */
#include "stage/qr_code.h"

#define ZX_USE_UTF8
#include <ZXing/BitMatrix.h>
#include <ZXing/MultiFormatWriter.h>
#include <ZXing/ReadBarcode.h>

namespace stage {

Pixels writeQrCode(const std::string& text, int width, int height) {
    constexpr int levelM = 4;  // of the library's scale from 0 to 8
    constexpr int quietModules = 2;
    const auto matrix = ZXing::MultiFormatWriter(ZXing::BarcodeFormat::QRCode)
                            .setEccLevel(levelM)
                            .setMargin(quietModules)
                            .encode(text, width, height);
    // The matrix decides the size, not the arguments.
    Pixels code(matrix.width(), matrix.height());
    auto pixel = code.data.begin();
    for (int y = 0; y < code.height; ++y) {
        for (int x = 0; x < code.width; ++x) *pixel++ = matrix.get(x, y) ? 0xFF000000 : 0xFFFFFFFF;
    }
    return code;
}

std::string readQrCode(const Pixels& picture) {
    if (picture.data.empty()) return {};
    std::vector<std::uint8_t> luminance;
    luminance.reserve(picture.data.size());
    // Lays the premultiplied grey on white by adding what alpha lacks: a clear pixel gives 0 + 255
    // - 0 = 255, black at alpha 128 gives 127.
    for (const Pixels grey = picture.greyed(); const std::uint32_t pixel : grey.data)
        luminance.push_back(std::uint8_t((pixel & 255) + 255 - (pixel >> 24)));
    const auto hints = ZXing::DecodeHints()
                           .setFormats(ZXing::BarcodeFormat::QRCode)
                           .setTryHarder(true)
                           .setBinarizer(ZXing::Binarizer::LocalAverage);
    const auto found =
        ZXing::ReadBarcode({luminance.data(), picture.width, picture.height, ZXing::ImageFormat::Lum}, hints);
    return found.isValid() ? found.text() : std::string();
}

}  // namespace stage
