/*
 * Downloads from the web with libcurl's multi interface, a step at each `poll`. A request moves
 * from the waiting queue to the running one and then to the finished one, from which `poll` hands
 * the answer to its listener. What arrives is collected in memory or written to a file, and a
 * storage error breaks the transfer off. All transfers add to one count of bytes, by which
 * slowness is judged for all together.
 */
#include "stage/http.h"

#include <algorithm>
#include <cstdio>
#include <deque>

#include <curl/curl.h>

#include "stage/clock.h"
#include "stage/detours.h"
#include "stage/errors.h"
#include "stage/files.h"
#include "stage/world.h"

namespace stage {

namespace {

constexpr const char* webProtocols = "http,https";
constexpr double longestPause = 5000;  // milliseconds between two looks at what has arrived
// Other programs need some of the disk, and so do the player's settings. A look at it now and then will do.
constexpr std::uint64_t reservedRoom = 8 << 20, bytesBetweenLooks = 1 << 20;

double now() {
    return World::current().get<Clock>().milliseconds();
}

bool isWebAddress(const std::string& url) {
    const auto beginsWith = [&](std::string_view start) {
        return url.size() > start.size() && ::strncasecmp(url.data(), start.data(), start.size()) == 0;
    };
    return beginsWith("http://") || beginsWith("https://");
}

}  // namespace

std::string nameInAddress(std::string_view name) {
    std::string escaped;
    for (const char character : name) {
        // Where char is signed, the bytes of UTF-8 letters would be negative and pass for control
        // characters. As unsigned ones they stay as they are. "a b#1" becomes "a%20b%231".
        const auto byte = static_cast<unsigned char>(character);
        if (byte <= ' ' || byte == 0x7F || byte == '#' || byte == '?') {
            char code[4];
            std::snprintf(code, sizeof code, "%%%02X", byte);
            escaped += code;
        } else {
            escaped += character;
        }
    }
    return escaped;
}

// One request from its address to its answer. libcurl keeps a raw pointer to it while it runs, so
// it must not change its place in memory. The queues therefore hold it by `unique_ptr` and hand
// over only the pointer.
struct Http::Transfer {
    Transfer(Request id, std::string url, Done done, Options options, size_t mostBytes)
        : id(id),
          url(std::move(url)),
          done(std::move(done)),
          options(std::move(options)),
          mostBytes(this->options.mostBytes > 0 ? this->options.mostBytes : mostBytes) {}

    Request id;
    std::string url;
    Done done;
    Options options;
    // Has to stay declared after `options`, because its initialiser reads the member and the
    // parameter has been moved from by then.
    size_t mostBytes;
    HttpAnswer answer;
    // Opened with the first bytes that arrive, or in `finish` when the answer has none.
    std::optional<NewFile> file;
    CURL* handle = nullptr;  // while it runs
    double started = 0, lastArrival = 0;
    std::uint64_t received = 0;
    // Points to the count in `Transfers`. `start` sets it before the handle is added, since `take`
    // writes through it without asking.
    std::uint64_t* receivedInAll = nullptr;

    void prepare() {
        started = lastArrival = now();
        handle = curl_easy_init();
        curl_easy_setopt(handle, CURLOPT_URL, World::current().get<Detours>().addressFor(url).c_str());
        // Leads `Transfers::work` from a finished handle back to its transfer.
        curl_easy_setopt(handle, CURLOPT_PRIVATE, this);
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, webProtocols);
        // Redirects are held to the same protocols. One that leads elsewhere ends with
        // CURLE_UNSUPPORTED_PROTOCOL, which `finish` reports as `notAllowed`.
        curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, webProtocols);
        curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
        // Status codes from 400 on end as an error, so the text of an error page is not taken for
        // the file.
        curl_easy_setopt(handle, CURLOPT_FAILONERROR, 1L);
        // Half of it goes to the first address that is silent, and the rest to the next. It is longer than
        // the transfer may take for that, so that `endSlowOnes` says how it has ended.
        curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(options.longestSilence) + 1000);
        // Otherwise giving up on a name server that does not answer would hold up the frame until it does.
        curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
        curl_easy_setopt(handle, CURLOPT_HTTPHEADER, noCache());
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Transfer::receive);
    }

    // The first reason is the true one: what follows is the transfer being broken off.
    void finish(CURLcode code) {
        using enum HttpAnswer::Outcome;
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        answer.status = static_cast<int>(status);
        // An answer without a body never reaches `receive`, so the file is opened here and exists
        // although it is empty. Opening or finishing may fail even now, which is why the reason is
        // looked at only afterwards.
        if (code == CURLE_OK && !options.file.empty() && (file || open())) keep(file->finish());
        if (!answer.reason.empty()) {
            // It is known already.
        } else if (code == CURLE_OK) {
            answer.outcome = loaded;
        } else {
            fail(code == CURLE_UNSUPPORTED_PROTOCOL ? notAllowed : failed, curl_easy_strerror(code));
        }
        // A part of a file is no answer, so the bytes that did arrive are dropped.
        if (answer.outcome != loaded) answer.bytes.clear();
        file.reset();
    }

    void fail(HttpAnswer::Outcome outcome, std::string reason) {
        answer.outcome = outcome;
        answer.reason = std::move(reason);
    }

  private:
    // libcurl doesn't copy a header list, so it must outlive the handles that use it. One static
    // list serves them all.
    static curl_slist* noCache() {
        static const std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers(
            curl_slist_append(curl_slist_append(nullptr, "Cache-Control: no-cache"), "Pragma: no-cache"),
            &curl_slist_free_all);
        return headers.get();
    }

    // Called by libcurl from within `curl_multi_perform`. Returning less than `count` makes it
    // break off the transfer with a write error, while the true reason already stands in the
    // answer.
    static size_t receive(const char* bytes, size_t, size_t count, void* transfer) {
        auto& self = *static_cast<Transfer*>(transfer);
        self.lastArrival = now();
        const std::span data(reinterpret_cast<const std::uint8_t*>(bytes), count);
        return self.take(data) ? count : 0;
    }

    bool take(std::span<const std::uint8_t> data) {
        const auto before = std::exchange(received, received + data.size());
        *receivedInAll += data.size();
        if (!options.file.empty()) {
            if (!file && !open()) return false;
            // True when this data crosses a multiple of 1 MiB: going from 900,000 to 1,100,000
            // bytes changes the quotient from 0 to 1.
            const bool isTimeToLook = before / bytesBetweenLooks != received / bytesBetweenLooks;
            if (isTimeToLook && Files().room() < reservedRoom) return keep(FileStatus::full);
            return keep(file->add(data));
        }
        // Checked before the data is added, so the answer in memory never exceeds the limit.
        if (received > mostBytes) {
            fail(HttpAnswer::Outcome::tooLarge, "The file is too large");
            return false;
        }
        answer.bytes.insert(answer.bytes.end(), data.begin(), data.end());
        return true;
    }

    bool open() {
        curl_off_t size = 0;  // as the server announces it
        curl_easy_getinfo(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size);
        // The size is -1 when the server doesn't tell it, which counts as 0 here. Then only the
        // looks in `take` watch the disk. An announced 20 MiB needs 28 MiB of room.
        const auto needed = static_cast<std::uint64_t>(std::max<curl_off_t>(size, 0));
        if (needed >= bytesBetweenLooks && Files().room() < needed + reservedRoom)
            return keep(FileStatus::full);
        auto made = Files().create(options.file);
        if (!made) return keep(made.status);
        file.emplace(std::move(*made));
        return true;
    }

    // Turns a storage status into go on or stop, and notes the reason. False travels through
    // `take` to `receive`, which then stops the transfer.
    bool keep(FileStatus status) {
        if (status == FileStatus::done) return true;
        const bool isFull = status == FileStatus::full;
        fail(isFull ? HttpAnswer::Outcome::noRoom : HttpAnswer::Outcome::notStored,
             isFull ? "The disk is full" : "The disk can't be written to");
        return false;
    }
};

struct Http::Transfers {
    using List = std::deque<std::unique_ptr<Transfer>>;

    CURLM* multi = curl_multi_init();
    List waiting, running, finished;
    std::uint64_t received = 0;  // by all, ever
    // The count and the time at which the last `leastBytes` were complete; `endSlowOnes` measures
    // from there.
    std::uint64_t receivedWell = 0;
    double wellUntil = 0, lastLook = 0;

    ~Transfers() {
        // The easy handles must leave the multi handle before that is cleaned up.
        for (auto& transfer : running) release(*transfer);
        curl_multi_cleanup(multi);
    }

    void release(Transfer& transfer) {
        curl_multi_remove_handle(multi, transfer.handle);
        curl_easy_cleanup(transfer.handle);
    }

    void start() {
        if (running.empty()) lastLook = now();  // an hour without downloads is no sleep
        while (!waiting.empty() && running.size() < mostAtOnce) {
            waiting.front()->receivedInAll = &received;
            waiting.front()->prepare();
            curl_multi_add_handle(multi, waiting.front()->handle);
            running.push_back(std::move(waiting.front()));
            waiting.pop_front();
        }
    }

    void finish(Transfer* transfer, CURLcode code) {
        // `transfer->finish` still reads the status code from the handle, so `release` may come
        // only after it. From then on the handle is gone, and finished transfers are never
        // released again.
        const auto place = std::ranges::find(running, transfer, &std::unique_ptr<Transfer>::get);
        transfer->finish(code);
        release(*transfer);
        finished.push_back(std::move(*place));
        running.erase(place);
    }

    void work() {
        start();
        if (running.empty()) return;
        int left = 0;
        curl_multi_perform(multi, &left);
        while (const auto* message = curl_multi_info_read(multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            Transfer* transfer = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
            // The message becomes invalid once its handle is removed, so the result is passed on
            // by value.
            finish(transfer, message->data.result);
        }
        // After the reading, so that what has just arrived still counts. The places that have
        // become free are filled at once.
        endSlowOnes();
        start();
    }

    void endSlowOnes() {
        const double time = now(), pause = time - std::exchange(lastLook, time);
        // After a sleep of 60 seconds all starting points move on by 60 seconds, so the sleep
        // counts neither as slowness nor as silence.
        if (pause > longestPause) {  // the device has slept, which is no server's fault
            wellUntil += pause;
            for (auto& transfer : running) {
                transfer->started += pause;
                transfer->lastArrival += pause;
            }
        }
        if (received >= receivedWell + leastBytes) {
            receivedWell = received;
            wellUntil = time;
        }
        // Backwards, because `finish` takes the transfer out of `running`.
        for (size_t i = running.size(); i-- > 0;) {
            auto& transfer = *running[i];
            const bool isSlow = time - std::max(transfer.started, wellUntil) >= slowTime;
            const bool isSilent = time - transfer.lastArrival >= transfer.options.longestSilence;
            // The reason is set first, so `finish` keeps `tooSlow`. A transfer that is merely
            // silent ends as `failed`, with libcurl's words for a timeout.
            if (isSlow) transfer.fail(HttpAnswer::Outcome::tooSlow, "Hardly anything arrives");
            if (isSlow || isSilent) finish(&transfer, CURLE_OPERATION_TIMEDOUT);
        }
    }

    template <class Condition>
    void drop(Condition condition) {
        // Running transfers must leave libcurl before they are destroyed below, as it still points
        // to them. The condition is asked twice for these and must answer the same both times.
        for (auto& transfer : running) {
            if (condition(*transfer)) release(*transfer);
        }
        for (auto* list : {&waiting, &running, &finished}) {
            std::erase_if(*list, [&](const auto& transfer) { return condition(*transfer); });
        }
    }
};

Http::Http() : transfers_(std::make_shared<Transfers>()) {}

Http::~Http() {
    // Emptied here because a `poll` under way may keep the queues alive longer than this object.
    // Its loop then finds nothing more to answer.
    transfers_->drop([](const Transfer&) { return true; });
}

Http::Request Http::get(const std::string& url, Done done, Options options) {
    auto transfer =
        std::make_unique<Transfer>(++lastRequest_, url, std::move(done), std::move(options), mostBytes_);
    // Even a refused address gets its answer through the queue, so the listener is never called
    // before the caller has the request's number.
    if (isWebAddress(url)) {
        transfers_->waiting.push_back(std::move(transfer));
    } else {
        transfer->fail(HttpAnswer::Outcome::notAllowed, "This is no web address");
        transfers_->finished.push_back(std::move(transfer));
    }
    return lastRequest_;
}

void Http::cancel(Request request) {
    transfers_->drop([&](const Transfer& transfer) { return transfer.id == request; });
}

bool Http::busy() const {
    return !transfers_->waiting.empty() || !transfers_->running.empty() || !transfers_->finished.empty();
}

bool Http::poll() {
    if (!busy()) return false;
    const auto transfers = transfers_;  // a listener may destroy this object
    // Done before the work, so that these give up their places to others in the same poll.
    transfers->drop([](const Transfer& transfer) { return !transfer.done; });
    transfers->work();
    bool active = false;
    // What listeners ask for now is answered at the next poll at the earliest.
    for (auto count = transfers->finished.size(); count > 0 && !transfers->finished.empty(); --count) {
        // Taken out before the call, so a listener that cancels its own request doesn't destroy
        // the transfer it is being called from.
        const auto transfer = std::move(transfers->finished.front());
        transfers->finished.pop_front();
        World::current().get<Errors>().guard("Http.get", [&] { transfer->done(transfer->answer); });
        active = true;
    }
    return active;
}

}  // namespace stage
