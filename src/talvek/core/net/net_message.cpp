/*
 * Names a message for the log by its number and its actual class.
 */
#include "talvek/core/net/net_message.h"

#include "stage/class_name.h"

namespace talvek {

std::string NetMessage::toString() const {
    return "[" + std::to_string(msgNum) + "] " + std::string(stage::className(typeid(*this)));
}

}  // namespace talvek
