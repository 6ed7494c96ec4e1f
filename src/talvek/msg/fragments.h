/*
 * Carries an order to compose from fragments to the server and its outcome back, for a single
 * piece or for a given amount. The two orders differ in how a refusal returns: the single one
 * lists two answers, a result or a bare code, while the bulk one lists just its response, which
 * holds a status of its own. Both responses repeat the fragment's id and type, so the counts in
 * them can be tied to a fragment without the request at hand.
 */
#pragma once

#include <array>

#include "talvek/msg/records.h"

// Composing heroes and equipment scrolls from fragments. Each of the two kinds has a universal fragment that
// stands in for some of the right ones.
namespace talvek {

struct CFragmentsComposeRequest : NetMessage {
    enum FragmentType : int32_t { FRAGMENT_TYPE_HERO = 0, FRAGMENT_TYPE_EQUIP = 1 };
    std::string fragmentId;
    int32_t fragmentType = FRAGMENT_TYPE_HERO;
    bool useCommonFragmentsFirst = false;
    CFragmentsComposeRequest() : NetMessage(MessageType::C_FRAGMENTS_COMPOSE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_FRAGMENT_COMPOSE_RESPONSE,
                                        MessageType::S_FRAGMENTS_COMPOSE_CODE};
    TALVEK_RECORD(CFragmentsComposeRequest, NetMessage, "1007001", fragmentId, fragmentType,
                  useCommonFragmentsFirst)
};

// Why nothing was composed.
struct SFragmentComposeCode : NetMessage {
    enum Code : int32_t { SUCCESS = 0, FRAGMENTS_NOT_ENOUGH = -1 };
    int32_t code = 0;
    SFragmentComposeCode() : NetMessage(MessageType::S_FRAGMENTS_COMPOSE_CODE) {}
    TALVEK_RECORD(SFragmentComposeCode, NetMessage, "1007002", code)
};

// Either a hero or a scroll, and how many fragments are left.
struct SFragmentComposeResponse : NetMessage {
    // Stays null when a scroll was composed, so test it before use.
    std::shared_ptr<SHeroInfo> newHero;
    std::string newEquipScroll;
    int32_t fragmentType = 0;
    std::string fragmentId;
    int32_t amount = 0;
    int32_t commonFragmentAmount = 0;
    SFragmentComposeResponse() : NetMessage(MessageType::S_FRAGMENT_COMPOSE_RESPONSE) {}
    TALVEK_RECORD(SFragmentComposeResponse, NetMessage, "1007003", newHero, newEquipScroll, fragmentType,
                  nullable(fragmentId), amount, commonFragmentAmount)
};

// Composes several at once.
struct CAllFragmentsComposeRequest : NetMessage {
    enum FragmentType : int32_t { FRAGMENT_TYPE_HERO = 0, FRAGMENT_TYPE_EQUIP = 1 };
    std::string fragmentId;
    int32_t fragmentType = FRAGMENT_TYPE_HERO;
    bool useCommonFragmentsFirst = false;
    // How many to compose, unlike the field of that name in SFragmentComposeResponse, which counts
    // fragments left. It starts at 0, so the sender has to set it.
    int32_t amount = 0;
    CAllFragmentsComposeRequest() : NetMessage(MessageType::C_ALL_FRAGMENTS_COMPOSE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_ALL_FRAGMENTS_COMPOSE_RESPONSE};
    TALVEK_RECORD(CAllFragmentsComposeRequest, NetMessage, "1007004", fragmentId, fragmentType,
                  useCommonFragmentsFirst, amount)
};

struct SAllFragmentsComposeResponse : NetMessage {
    // Failure is 1 here but -1 in SFragmentComposeCode, so a test for negative values would miss
    // it.
    enum Status : int32_t { SUCCESS = 0, FAIL = 1 };
    std::vector<std::shared_ptr<SHeroInfo>> newHero;
    std::vector<std::string> equipScrolls;  // one entry per scroll
    int32_t fragmentType = 0;
    std::string fragmentId;
    int32_t amount = 0;
    int32_t commonFragmentAmount = 0;
    // The spelling counts: the record lists the member under this name, and another one would need
    // named(), as friend_ has in friend.h.
    int32_t stutas = 0;
    SAllFragmentsComposeResponse() : NetMessage(MessageType::S_ALL_FRAGMENTS_COMPOSE_RESPONSE) {}
    TALVEK_RECORD(SAllFragmentsComposeResponse, NetMessage, "1007005", newHero, equipScrolls, fragmentType,
                  nullable(fragmentId), amount, commonFragmentAmount, stutas)
};

}  // namespace talvek
