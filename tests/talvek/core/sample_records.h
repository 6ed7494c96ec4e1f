#pragma once

#include "talvek/core/net/net_message.h"

// Records that show every kind of member. They are known by their aliases in all tests.
namespace talvek {

struct Sword : Record {
    std::string id;
    int32_t strength = 1;
    std::vector<std::shared_ptr<Sword>> spares;
    std::map<std::string, double> marks;
    TALVEK_RECORD(Sword, Record, "Sword", nullable(id), strength, spares, marks)
};

struct LongSword : Sword {
    bool twoHanded = false;
    std::optional<std::string> name;
    std::vector<bool> nicks;
    std::vector<std::vector<std::string>> owners;
    std::map<std::string, std::vector<std::string>> songs;
    Value secret;
    ByteArray runes;
    Date forged;
    TALVEK_RECORD(LongSword, Sword, "LongSword", twoHanded, name, nicks, nullable(owners), keyedArray(songs),
                  secret, runes, forged)
};

struct Greeting : NetMessage {
    Greeting() : NetMessage(1999001) {}
    TALVEK_RECORD(Greeting, NetMessage, "1999001")
};

}  // namespace talvek
