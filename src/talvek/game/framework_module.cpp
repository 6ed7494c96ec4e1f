/*
 * Takes in the server's ping by writing one debug line; the handler sends no reply and changes no
 * state.
 */
#include "talvek/game/framework_module.h"

#include "talvek/core/util/utility.h"
#include "talvek/msg/message_type.h"

namespace talvek {

TALVEK_LASTING_MODULE(FrameworkModule)

FrameworkModule::FrameworkModule() {
    addCallback(MessageType::S_FRAMEWORK_PING, &FrameworkModule::onPing);
}

void FrameworkModule::onPing() {
    Utility::debug(*this, "The server's ping arrived.");
}

}  // namespace talvek
