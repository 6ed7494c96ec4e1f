/*
 * Answers HTTP requests for the files of one folder, and fails or delays on demand. An Acceptor
 * starts a Visitor for each connection, which loops from read() through answerLater() and answer()
 * back to read() while the connection is kept alive. They share one State, so faults set on the
 * server also apply to connections already open. A Visitor lives as long as a pending handler
 * holds it.
 */
#include "sandbox/resource_server.h"

#include <algorithm>
#include <charconv>

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>

#include "stage/files.h"
#include "stage/log.h"
#include "stage/world.h"

namespace sandbox {

namespace http = boost::beast::http;
using boost::asio::ip::tcp;
using boost::system::error_code;

namespace {

// What all connections of a server share.
struct State {
    // Grows by one path for each request that reaches answer(), including those that are then cut
    // or left in silence.
    std::vector<std::string> requestedPaths;
    ResourceServer::FaultInjection faults;
};

// One connection, which may ask for several files in turn. The handlers keep it alive.
class Visitor : public std::enable_shared_from_this<Visitor> {
  public:
    using Failure = ResourceServer::FaultInjection::Failure;
    Visitor(tcp::socket socket, std::shared_ptr<const stage::Files> files, std::shared_ptr<State> state)
        : stream_(std::move(socket)),
          wait_(stream_.get_executor()),
          files_(std::move(files)),
          state_(std::move(state)) {}

    void read() {
        // buffer_ is kept, since it may already hold the start of the next request.
        request_ = {};
        // The limit also covers waiting for a further request: an idle connection ends after 30
        // seconds, because nothing follows the error.
        stream_.expires_after(std::chrono::seconds(30));
        http::async_read(stream_, buffer_, request_, [self = shared_from_this()](error_code error, size_t) {
            if (!error) self->answerLater();
        });
    }

  private:
    // Only files take long: by their heads ./play finds out at once who listens here.
    void answerLater() {
        if (state_->faults.delay <= 0 || request_.method() == http::verb::head) return answer();
        wait_.expires_after(std::chrono::milliseconds(int(state_->faults.delay)));
        wait_.async_wait([self = shared_from_this()](error_code error) {
            if (!error) self->answer();
        });
    }

    void answer() {
        state_->requestedPaths.push_back(path());
        if (isFailing() && state_->faults.failure == Failure::cut) return stream_.close();
        // No answer goes out, but the connection stays open for another request until read() runs
        // out of time.
        if (isFailing() && state_->faults.failure == Failure::silence) return read();
        answer_ = {};
        answer_.version(request_.version());
        answer_.keep_alive(request_.keep_alive());
        answer_.set(http::field::server, "talvek-sandbox");  // by which ./play tells it from a stranger
        const bool isHead = request_.method() == http::verb::head;
        // The method is judged before the fault, so a POST gets 405 even where a GET would get
        // 503.
        if (!isHead && request_.method() != http::verb::get) {
            answer_.result(http::status::method_not_allowed);
        } else if (isFailing()) {
            answer_.result(http::status::service_unavailable);
        } else if (auto file = files_->read(path())) {
            answer_.body() = std::move(*file);
        } else {
            answer_.result(http::status::not_found);
        }
        stage::log(stage::LogLevel::info,
                   "Sandbox: " + path() +
                       (answer_.result() == http::status::ok ? " is given out" : " can't be had"));
        answer_.prepare_payload();
        // Cleared only after prepare_payload() has taken the length: a HEAD for a 500-byte file
        // reports 500 and sends no body.
        if (isHead) answer_.body().clear();
        stream_.expires_never();  // a slow visitor gets the whole file
        http::async_write(stream_, answer_, [self = shared_from_this()](error_code error, size_t) {
            if (!error && self->answer_.keep_alive()) self->read();
        });
    }

    bool isFailing() const {
        const auto isMeant = [path = path()](const std::string& start) { return path.starts_with(start); };
        return std::ranges::any_of(state_->faults.failing, isMeant);
    }

    // The path that is asked for, without the slash at its beginning and without a query; "%20" and the like
    // are characters.
    std::string path() const {
        const std::string_view target(request_.target().data(), request_.target().size());
        std::string path;
        for (size_t i = 1; i < target.size() && target[i] != '?'; ++i) {
            unsigned code = 0;
            const auto* digits = target.data() + i + 1;
            // Both hex digits must be there, or the "%" is kept as it stands. "/a%20b?v=1" gives
            // "a b"; an encoded "?" becomes part of the path, as only the raw sign starts the
            // query.
            if (target[i] == '%' && i + 2 < target.size() &&
                std::from_chars(digits, digits + 2, code, 16).ptr == digits + 2) {
                path += static_cast<char>(code);
                i += 2;
            } else {
                path += target[i];
            }
        }
        return path;
    }

    // Must stay declared before wait_, which is initialised from its executor.
    boost::beast::tcp_stream stream_;
    boost::beast::flat_buffer buffer_;
    http::request<http::empty_body> request_;
    http::response<http::vector_body<std::uint8_t>> answer_;
    boost::asio::steady_timer wait_;
    const std::shared_ptr<const stage::Files> files_;
    const std::shared_ptr<State> state_;
};

}  // namespace

// Separate from ResourceServer because the pending accept may outlast it: the handler's own
// reference keeps this object alive until then.
struct ResourceServer::Acceptor : std::enable_shared_from_this<Acceptor> {
    Acceptor(boost::asio::io_context& context, const std::filesystem::path& folder, std::uint16_t port)
        : files(std::make_shared<const stage::Files>(folder, folder)),
          acceptor(context, {boost::asio::ip::address_v4::loopback(), port}) {}

    void accept() {
        acceptor.async_accept([self = shared_from_this()](error_code error, tcp::socket socket) {
            // Closing the acceptor completes the pending accept, and returning here ends the
            // chain. Any other error just leads to the next accept.
            if (!self->acceptor.is_open()) return;
            if (!error) std::make_shared<Visitor>(std::move(socket), self->files, self->state)->read();
            self->accept();
        });
    }

    const std::shared_ptr<const stage::Files> files;
    const std::shared_ptr<State> state = std::make_shared<State>();
    tcp::acceptor acceptor;
};

ResourceServer::ResourceServer(const std::filesystem::path& folder, std::uint16_t port)
    : loop_(stage::World::current().get<stage::EventLoop>().shared_from_this()),
      acceptor_(std::make_shared<Acceptor>(loop_->context(), folder, port)) {
    // Not called in Acceptor's constructor, as shared_from_this() needs a shared_ptr that already
    // owns the object.
    acceptor_->accept();
}

ResourceServer::~ResourceServer() {
    // Only listening ends; Visitors hold the files and the state themselves and can finish.
    acceptor_->acceptor.close();
}

const std::vector<std::string>& ResourceServer::requestedPaths() const {
    return acceptor_->state->requestedPaths;
}

ResourceServer::FaultInjection& ResourceServer::faults() const {
    return acceptor_->state->faults;
}

std::uint16_t ResourceServer::port() const {
    // Asks the socket, because a requested port of 0 is replaced by a free one.
    return acceptor_->acceptor.local_endpoint().port();
}

}  // namespace sandbox
