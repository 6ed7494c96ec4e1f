#include "stage/http.h"

#include <algorithm>
#include <deque>

#include <curl/curl.h>

#include "stage/clock.h"
#include "stage/detours.h"
#include "stage/errors.h"
#include "stage/world.h"

namespace stage {

namespace {

constexpr const char* webProtocols = "http,https";
constexpr double longestSilence = 30'000;  // milliseconds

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

struct Http::Transfer {
    Transfer(Request id, std::string url, Done done, size_t mostBytes)
        : id(id), url(std::move(url)), done(std::move(done)), mostBytes(mostBytes) {}

    Request id;
    std::string url;
    Done done;
    size_t mostBytes;
    HttpAnswer answer;
    CURL* handle = nullptr;  // while it runs
    double lastArrival = 0;

    void prepare() {
        lastArrival = now();
        handle = curl_easy_init();
        curl_easy_setopt(handle, CURLOPT_URL, World::current().get<Detours>().addressFor(url).c_str());
        curl_easy_setopt(handle, CURLOPT_PRIVATE, this);
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, webProtocols);
        curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, webProtocols);
        curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
        curl_easy_setopt(handle, CURLOPT_FAILONERROR, 1L);
        // Otherwise giving up on a name server that does not answer would hold up the frame until it does.
        curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
        curl_easy_setopt(handle, CURLOPT_HTTPHEADER, noCache());
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Transfer::receive);
    }

    void finish(CURLcode code) {
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        answer.status = static_cast<int>(status);
        if (code == CURLE_OK) {
            answer.outcome = HttpAnswer::Outcome::loaded;
        } else if (code == CURLE_UNSUPPORTED_PROTOCOL) {
            answer.outcome = HttpAnswer::Outcome::notAllowed;
        }
        if (code != CURLE_OK) fail(curl_easy_strerror(code));
    }

    // The first reason is the true one: what follows is the transfer being broken off.
    void fail(const char* reason) {
        if (answer.reason.empty()) answer.reason = reason;
        answer.bytes.clear();
    }

  private:
    static curl_slist* noCache() {
        static const std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers(
            curl_slist_append(curl_slist_append(nullptr, "Cache-Control: no-cache"), "Pragma: no-cache"),
            &curl_slist_free_all);
        return headers.get();
    }

    static size_t receive(const char* bytes, size_t, size_t count, void* transfer) {
        auto& self = *static_cast<Transfer*>(transfer);
        self.lastArrival = now();
        auto& received = self.answer.bytes;
        if (received.size() + count > self.mostBytes) {
            self.answer.reason = "The file is too large";
            return 0;
        }
        received.insert(received.end(), bytes, bytes + count);
        return count;
    }
};

struct Http::Transfers {
    using List = std::deque<std::unique_ptr<Transfer>>;

    CURLM* multi = curl_multi_init();
    List waiting, running, finished;

    ~Transfers() {
        for (auto& transfer : running) release(*transfer);
        curl_multi_cleanup(multi);
    }

    void release(Transfer& transfer) {
        curl_multi_remove_handle(multi, transfer.handle);
        curl_easy_cleanup(transfer.handle);
    }

    void start() {
        while (!waiting.empty() && running.size() < mostAtOnce) {
            waiting.front()->prepare();
            curl_multi_add_handle(multi, waiting.front()->handle);
            running.push_back(std::move(waiting.front()));
            waiting.pop_front();
        }
    }

    void finish(Transfer* transfer, CURLcode code) {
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
            finish(transfer, message->data.result);
        }
        const auto last = now() - longestSilence;
        for (size_t i = running.size(); i-- > 0;) {
            if (running[i]->lastArrival <= last) finish(running[i].get(), CURLE_OPERATION_TIMEDOUT);
        }
        start();
    }

    template <class Condition>
    void drop(Condition condition) {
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
    transfers_->drop([](const Transfer&) { return true; });
}

Http::Request Http::get(const std::string& url, Done done) {
    auto transfer = std::make_unique<Transfer>(++lastRequest_, url, std::move(done), mostBytes_);
    if (isWebAddress(url)) {
        transfers_->waiting.push_back(std::move(transfer));
    } else {
        transfer->answer.outcome = HttpAnswer::Outcome::notAllowed;
        transfer->answer.reason = "This is no web address";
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
    transfers->drop([](const Transfer& transfer) { return !transfer.done; });
    transfers->work();
    bool active = false;
    // What listeners ask for now is answered at the next poll at the earliest.
    for (auto count = transfers->finished.size(); count > 0 && !transfers->finished.empty(); --count) {
        const auto transfer = std::move(transfers->finished.front());
        transfers->finished.pop_front();
        World::current().get<Errors>().guard("Http.get", [&] { transfer->done(transfer->answer); });
        active = true;
    }
    return active;
}

}  // namespace stage
