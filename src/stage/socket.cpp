#include "stage/socket.h"

#include <chrono>
#include <future>
#include <map>
#include <thread>

#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>

#include "stage/bytes.h"
#include "stage/clock.h"
#include "stage/detours.h"
#include "stage/errors.h"
#include "stage/world.h"

namespace stage {

using boost::asio::ip::tcp;
using boost::system::error_code;

namespace {

// A connection whose two ends both live in this program, as in tests. Only here can anybody know that a byte
// has been sent and not yet received.
struct Line {
    std::int64_t bytesUnderWay = 0;
    int ends = 0;
    bool wasJoined = false;
    // Another program gets a moment to answer what was written last: a stepped clock would outrun it.
    std::chrono::steady_clock::time_point answerDue;

    bool busy() const {
        return wasJoined ? bytesUnderWay != 0 || ends == 1 : std::chrono::steady_clock::now() < answerDue;
    }
};

struct Lines {
    std::map<std::pair<std::uint16_t, std::uint16_t>, std::weak_ptr<Line>> byPorts;

    std::shared_ptr<Line> join(const tcp::socket& socket) {
        error_code error;
        const auto one = socket.local_endpoint(error), other = socket.remote_endpoint(error);
        if (error || !one.address().is_loopback()) return std::make_shared<Line>();
        std::erase_if(byPorts, [](const auto& entry) { return entry.second.expired(); });
        auto& known = byPorts[std::minmax(one.port(), other.port())];
        auto line = known.lock();
        if (!line || line->ends == 0) known = line = std::make_shared<Line>();
        line->wasJoined = ++line->ends == 2;
        return line;
    }
};

using Addresses = std::vector<tcp::endpoint>;

// A look-up can't be broken off, and a silent name server makes it last longer than the game may take to end.
// So its thread is left alone, and shares nothing with the game but the promise.
std::future<Addresses> lookUp(const std::string& host, std::uint16_t port) {
    std::packaged_task<Addresses()> task([host, port] {
        boost::asio::io_context own;
        const auto found = tcp::resolver(own).resolve(host, std::to_string(port));
        return Addresses(found.begin(), found.end());
    });
    auto addresses = task.get_future();
    std::thread(std::move(task)).detach();
    return addresses;
}

double now() {
    return World::current().get<Clock>().milliseconds();
}

template <class Handler, class... Arguments>
void raise(std::string_view what, const Handler& handler, Arguments&&... arguments) {
    // The handler may destroy the object that holds it.
    auto copy = handler;
    World::current().get<Errors>().guard(what, [&] { copy(std::forward<Arguments>(arguments)...); });
}

}  // namespace

// What the loop's handlers hold. It outlives a closed socket until the last of them has run.
struct Socket::Connection : std::enable_shared_from_this<Connection> {
    Connection(Socket* owner, tcp::socket socket) : owner(owner), socket(std::move(socket)) {}

    Socket* owner;  // null once closed
    tcp::socket socket;
    std::future<Addresses> addresses;      // valid while they are looked up
    double end = 0, endOfThisAddress = 0;  // of the attempt to connect
    Bytes outgoing;
    bool waitsToWrite = false;
    std::shared_ptr<Line> line;  // once connected

    void resolve(const std::string& host, std::uint16_t port) {
        error_code notNumeric;
        const auto address = boost::asio::ip::make_address(host, notNumeric);
        if (!notNumeric) return reach({tcp::endpoint(address, port)});
        addresses = lookUp(host, port);
    }

    // One after the other. A silent one gets half of the time that is left, the last one all of it.
    void reach(const Addresses& found) {
        const auto limitTime = [this, left = found.size()](error_code, const tcp::endpoint&) mutable {
            endOfThisAddress = --left > 0 ? (now() + end) / 2 : end;
            return true;
        };
        boost::asio::async_connect(socket, found, limitTime,
                                   [self = shared_from_this()](error_code error, const tcp::endpoint&) {
                                       if (!self->owner) return;
                                       if (error) return self->owner->fail(error.message());
                                       self->begin();
                                       raise("Socket.onConnected", self->owner->onConnected);
                                   });
    }

    void begin() {
        line = World::current().get<Lines>().join(socket);
        error_code ignored;
        socket.non_blocking(true, ignored);
        socket.set_option(tcp::no_delay(true), ignored);
        waitToRead();
    }

    void waitToRead() {
        socket.async_wait(tcp::socket::wait_read, [self = shared_from_this()](error_code) {
            if (self->owner) self->read();
        });
    }

    void read() {
        error_code error;
        Bytes bytes(std::max<size_t>(socket.available(error), 1));  // none are there at the end either
        bytes.resize(socket.read_some(boost::asio::buffer(bytes), error));
        if (error && error != boost::asio::error::would_block) {
            auto onClosed = owner->onClosed;
            owner->close();
            return raise("Socket.onClosed", onClosed);
        }
        line->bytesUnderWay -= static_cast<std::int64_t>(bytes.size());
        if (!bytes.empty()) line->answerDue = {};
        waitToRead();
        if (!bytes.empty()) raise("Socket.onData", owner->onData, std::span<const std::uint8_t>(bytes));
    }

    void write() {
        error_code error;
        size_t sent = 0;
        while (!error && sent < outgoing.size()) {
            sent += socket.write_some(boost::asio::buffer(outgoing) + sent, error);
        }
        outgoing.erase(outgoing.begin(), outgoing.begin() + static_cast<std::ptrdiff_t>(sent));
        line->bytesUnderWay += static_cast<std::int64_t>(sent);
        line->answerDue = std::chrono::steady_clock::now() + std::chrono::milliseconds(500);
        // Reading notices any other error.
        if (error != boost::asio::error::would_block || waitsToWrite) return;
        waitsToWrite = true;
        socket.async_wait(tcp::socket::wait_write, [self = shared_from_this()](error_code) {
            self->waitsToWrite = false;
            if (self->owner) self->write();
        });
    }

    void close() {
        owner = nullptr;
        error_code ignored;
        socket.close(ignored);
        if (line) --line->ends;
    }
};

Socket::Socket() = default;

Socket::~Socket() {
    close();
}

Socket::State Socket::state() const {
    if (!connection_) return State::closed;
    return connection_->line ? State::connected : State::connecting;
}

void Socket::connect(const std::string& host, std::uint16_t port) {
    close();
    connection_ = std::make_shared<Connection>(this, tcp::socket(loop_->context()));
    connection_->end = now() + connectTimeout_;
    connection_->resolve(host, World::current().get<Detours>().portFor(port));
}

void Socket::write(std::span<const std::uint8_t> bytes) {
    if (state() != State::connected) return;
    connection_->outgoing.insert(connection_->outgoing.end(), bytes.begin(), bytes.end());
    connection_->write();
}

void Socket::close() {
    if (const auto connection = std::move(connection_)) connection->close();
}

void Socket::fail(const std::string& reason) {
    close();
    raise("Socket.onError", onError, reason);
}

bool Socket::poll() {
    if (state() != State::connecting) return false;
    const auto connection = connection_;
    if (now() >= connection->end) {
        fail("The connection timed out");
        return true;
    }
    auto& addresses = connection->addresses;
    if (!addresses.valid()) {
        error_code ignored;
        if (now() >= connection->endOfThisAddress) connection->socket.cancel(ignored);  // the next is tried
        return false;
    }
    if (addresses.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    try {
        connection->reach(addresses.get());
    } catch (const std::exception& error) {
        fail(error.what());
    }
    return true;
}

bool Socket::busy() const {
    if (!connection_) return false;
    return !connection_->line || !connection_->outgoing.empty() || connection_->line->busy();
}

// Held by the handler that waits for the next connection.
struct SocketServer::Acceptor {
    Acceptor(SocketServer* owner, boost::asio::io_context& context, std::uint16_t port)
        : owner(owner), acceptor(context, {boost::asio::ip::address_v4::loopback(), port}) {}

    SocketServer* owner;
    tcp::acceptor acceptor;
    bool waits = false;
};

SocketServer::SocketServer(std::uint16_t port)
    : acceptor_(std::make_shared<Acceptor>(this, loop_->context(), port)) {}

SocketServer::~SocketServer() {
    acceptor_->owner = nullptr;
    acceptor_->acceptor.close();
}

std::uint16_t SocketServer::port() const {
    return acceptor_->acceptor.local_endpoint().port();
}

bool SocketServer::poll() {
    if (!acceptor_->waits) accept(acceptor_);
    return false;
}

void SocketServer::accept(const std::shared_ptr<Acceptor>& acceptor) {
    acceptor->waits = true;
    acceptor->acceptor.async_accept([acceptor](error_code error, tcp::socket socket) {
        acceptor->waits = false;
        // After an error, such as too many open files, the next poll is early enough to try again.
        if (!acceptor->owner || error) return;
        accept(acceptor);
        auto accepted = std::make_unique<Socket>();
        accepted->connection_ = std::make_shared<Socket::Connection>(accepted.get(), std::move(socket));
        accepted->connection_->begin();
        raise("SocketServer.onConnection", acceptor->owner->onConnection, std::move(accepted));
    });
}

}  // namespace stage
