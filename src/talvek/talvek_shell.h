#pragma once

#include <cstdint>
#include <string>

#include "stage/callback.h"
#include "talvek/text/string_table.h"

namespace talvek {

// The first object of the client. It settles which edition this is, waits until the window has its size, and
// builds everything else.
class TalvekShell : public stage::Listener {
  public:
    static constexpr int MAX_FRAMES_BEFORE_START = 1;

    // The stage must be open. The game may have been started by a link, such as a friend's.
    explicit TalvekShell(std::string link = {}, std::int32_t language = StringTable::EN);

  private:
    void onFrame();
    void onResize();
    void start();

    const std::string link_;
    const std::int32_t language_;
    int framesBeforeStart_ = MAX_FRAMES_BEFORE_START;
};

}  // namespace talvek
