#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "stage/bytes.h"
#include "stage/callback.h"
#include "stage/event_loop.h"

namespace stage {

struct HttpAnswer {
    enum class Outcome {
        loaded,
        failed,      // no connection, an error page, too slow, too large: trying again may help
        notAllowed,  // the address is not one of the web; trying again never helps
    };
    Outcome outcome = Outcome::failed;
    int status = 0;      // the server's code, 0 when none came
    std::string reason;  // why it was not loaded
    Bytes bytes;
};

// Fetches files from the web, always from the server itself and never from a cache. A few requests run at
// once, the others wait in line. Answers come from the event loop, never from inside `get`.
class Http : public EventLoop::Member {
  public:
    Http();
    ~Http() override;

    using Request = std::uint64_t;
    using Done = Callback<void(HttpAnswer&)>;

    static constexpr size_t mostAtOnce = 5;

    // A request ends without an answer when the listener is gone.
    Request get(const std::string& url, Done done);

    // No answer follows. Requests that are over, or never were, may be cancelled too.
    void cancel(Request request);

    // A request fails when nothing has arrived for 30 seconds, or when more than so many bytes have.
    void setMostBytes(size_t bytes) { mostBytes_ = bytes; }

    bool busy() const override;

  private:
    struct Transfer;
    struct Transfers;

    bool poll() override;

    std::shared_ptr<Transfers> transfers_;
    size_t mostBytes_ = 256 << 20;
    Request lastRequest_ = 0;
};

}  // namespace stage
