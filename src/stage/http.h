#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "stage/bytes.h"
#include "stage/callback.h"
#include "stage/event_loop.h"

namespace stage {

struct HttpAnswer {
    enum class Outcome {
        loaded,
        failed,      // no connection, an error page, silence: trying again may help
        tooSlow,     // hardly anything arrives: trying again only takes longer
        tooLarge,    // for the memory
        noRoom,      // the disk is full
        notStored,   // the disk can't be written to
        notAllowed,  // the address is not one of the web
    };
    Outcome outcome = Outcome::failed;
    int status = 0;      // the server's status code; 0 without an answer
    std::string reason;  // why it was not loaded
    Bytes bytes;         // empty when the answer went into a file
};

// A file's name as part of an address. "/" and what is escaped already stay.
std::string nameInAddress(std::string_view name);

// Fetches files from the web, always from the server itself and never from a cache. A few requests run at
// once, the others wait in line. Answers come from the event loop, never from inside `get`.
class Http : public EventLoop::Member {
  public:
    Http();
    ~Http() override;

    using Request = std::uint64_t;
    using Done = Callback<void(HttpAnswer&)>;

    static constexpr size_t mostAtOnce = 5;

    // When all requests together bring less than this for so long, they end as too slow.
    static constexpr std::uint64_t leastBytes = 40 * 1024;
    static constexpr double slowTime = 40'000;  // milliseconds

    struct Options {
        // Where in the storage folder the answer goes, which may then be as large as the disk has room. It is
        // there when it is complete. Otherwise the answer holds the bytes.
        std::string file;
        double longestSilence = slowTime;  // after which it has failed
        size_t mostBytes = 0;              // of an answer that goes into the memory; 0 is what any may have
    };
    // A request ends without an answer when the listener is gone.
    Request get(const std::string& url, Done done, Options options);
    Request get(const std::string& url, Done done) { return get(url, std::move(done), {}); }

    // No answer follows. Requests that are over, or never were, may be cancelled too.
    void cancel(Request request);

    // What an answer may fill of the memory.
    void setMostBytes(size_t bytes) { mostBytes_ = bytes; }

    bool busy() const override;

  private:
    struct Transfer;
    struct Transfers;

    bool poll() override;

    std::shared_ptr<Transfers> transfers_;
    size_t mostBytes_ = 64 << 20;
    Request lastRequest_ = 0;
};

}  // namespace stage
