#include "talvek/core/net/net_message.h"

namespace talvek {

std::string NetMessage::toString() const {
    return "[" + std::to_string(msgNum) + "] " + std::string(recordClass().name);
}

}  // namespace talvek
