/*
 * Gives a test a second, logged-in client without screens. `keep` is registered for the record
 * classes before the connection opens, the constructor throws unless the login succeeds, and
 * waiting is done by stepping the test's driver.
 */
#include "tests/support/other_player.h"

#include "talvek/core/data/amf_serializer.h"
#include "talvek/msg/login.h"
#include "tests/support/game_test.h"

namespace tests {

OtherPlayer::OtherPlayer(GameTest& test, const std::string& name) : test_(test) {
    for (const auto* known : talvek::RecordClass::all()) {
        // atoi gives 0 for an alias that isn't a number, and such a class gets no callback.
        if (const int number = std::atoi(std::string(known->alias).c_str()))
            link_.addCallback(number, {this, &OtherPlayer::keep});
    }
    link_.connect("127.0.0.1", test.server().port());
    test.driver().until([this] { return link_.isConnected(); }, "the other player's connection");
    talvek::CMsgLogin login;
    login.account = talvek::GameDriver::accountOf(name);
    login.passwd = talvek::GameDriver::samplePassword;
    login.encrypt();
    send(login);
    const auto answer = last<talvek::SLoginResponse>();
    if (!answer || answer->stats != talvek::SLoginResponse::SUCCESS)
        throw std::runtime_error(name + " can't log in");
}

void OtherPlayer::wait() {
    test_.driver().step(50);
}

void OtherPlayer::keep(talvek::NetMessage& message) {
    using talvek::AMFSerializer;
    // A round trip through the serializer makes a copy that the inbox owns.
    inbox_.push_back(
        AMFSerializer::deserialize(AMFSerializer::serialize(message)).record<talvek::NetMessage>());
}

}  // namespace tests
