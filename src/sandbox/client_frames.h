#pragma once

#include <optional>
#include <span>
#include <stdexcept>

#include "stage/bytes.h"
#include "talvek/core/net/link_settings.h"

namespace sandbox {

// What came over a connection is not what a client of this game would send; nothing after it can be trusted.
class BadFrame : public std::runtime_error {
  public:
    using std::runtime_error::runtime_error;
};

// Cuts the stream of bytes that a client sends into payloads. The stream opens with a seed; from then on each
// payload is signed with the seed's key and counted, so none can be forged, repeated or left out.
class ClientFrames {
  public:
    explicit ClientFrames(const talvek::LinkSettings& settings) : settings_(settings) {}

    void add(std::span<const std::uint8_t> bytes);

    // The next payload, once all of it is there. Throws BadFrame.
    std::optional<stage::Bytes> next();

  private:
    std::optional<std::span<const std::uint8_t>> frame(size_t least, size_t most);

    const talvek::LinkSettings& settings_;
    stage::Bytes buffer_;
    std::optional<talvek::LinkSettings::Key> key_;
    std::int32_t counter_ = 0;
};

}  // namespace sandbox
