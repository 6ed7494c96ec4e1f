/*
 * Carries links from a second program to the running game through a local datagram socket, which
 * is named by a file. The constructor first sends an empty datagram: if that gets through, another
 * game listens and this inbox stays without a receiver. Otherwise it takes over the file and waits
 * for links on the world's event loop. Each link that isn't empty goes to the stage, and then the
 * next wait begins. The destructor removes the file and closes the socket, which ends the waiting.
 */
#include "stage/link_inbox.h"

#include <array>

#include <boost/asio/io_context.hpp>
#include <boost/asio/local/datagram_protocol.hpp>

#include "stage/errors.h"
#include "stage/event_loop.h"
#include "stage/log.h"
#include "stage/stage.h"
#include "stage/world.h"

namespace stage {

using boost::asio::local::datagram_protocol;

namespace {

// Doesn't wait for a game that hangs; it takes in a few links, and then none.
boost::system::error_code send(const std::filesystem::path& place, const std::string& link) {
    boost::asio::io_context context;
    boost::system::error_code error;
    datagram_protocol::socket socket(context);
    socket.open({}, error);
    socket.non_blocking(true, error);
    try {
        socket.send_to(boost::asio::buffer(link), {place.string()}, 0, error);
    } catch (const boost::system::system_error& tooLong) {  // the name, for a socket
        return tooLong.code();
    }
    return error;
}

}  // namespace

struct LinkInbox::Receiver {
    explicit Receiver(const std::filesystem::path& place)
        : place(place), socket(World::current().get<EventLoop>().context(), {place.string()}) {}

    const std::filesystem::path place;
    datagram_protocol::socket socket;
    std::array<char, 2000> link{};  // longer ones are cut
};

LinkInbox::LinkInbox(const std::filesystem::path& place) {
    const auto answer = send(place, "");
    // A full queue also shows that a game is there, so its file must stay.
    if (!answer || answer == boost::asio::error::would_block) return;
    try {
        std::filesystem::remove(place);  // of a game that didn't end by itself
        receiver_ = std::make_shared<Receiver>(place);
        receive(receiver_);
    } catch (const std::exception& error) {
        log(LogLevel::warning, std::string("Links can't reach the running game: ") + error.what());
    }
}

// The file goes first: later it could be that of the next game.
LinkInbox::~LinkInbox() {
    // Without a receiver the file isn't ours, and another game may be listening at it.
    if (!receiver_) return;
    std::error_code ignored;
    std::filesystem::remove(receiver_->place, ignored);
    receiver_->socket.close();
}

void LinkInbox::receive(const std::shared_ptr<Receiver>& receiver) {
    // The handler shares the receiver, so the buffer outlives the inbox until the closed socket
    // has reported its error.
    receiver->socket.async_receive(boost::asio::buffer(receiver->link),
                                   [receiver](const boost::system::error_code& error, std::size_t length) {
                                       if (error) return;
                                       const std::string link(receiver->link.data(), length);
                                       auto& world = World::current();
                                       // An empty one only asks whether somebody listens.
                                       if (!link.empty()) {
                                           world.get<Errors>().guard(
                                               "link", [&] { world.get<Stage>().invoked(link); });
                                       }
                                       receive(receiver);
                                   });
}

bool LinkInbox::handOver(const std::filesystem::path& place, const std::string& link) {
    // A full queue counts as a failure here, unlike in the constructor.
    return !send(place, link);
}

}  // namespace stage
