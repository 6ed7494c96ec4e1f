/*
 * Registers itself with the world's error source on construction and turns what it hears into a
 * CClientError that goes out through the TCP link.
 */
#include "talvek/debug/debug_module.h"

#include "stage/errors.h"
#include "stage/world.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/msg/debug.h"

namespace talvek {

TALVEK_LASTING_MODULE(DebugModule)

DebugModule::DebugModule() {
    stage::World::current().get<stage::Errors>().listen({this, &DebugModule::sendClientErrorMsg});
}

void DebugModule::sendClientErrorMsg(const std::string& message, const std::string& stackTrace) {
    // One matching text is enough: an old message with a new stack trace counts as a repeat.
    if (message == lastMessage_ || stackTrace == lastStackTrace_) return;
    lastMessage_ = message;
    lastStackTrace_ = stackTrace;
    auto& link = stage::World::current().get<TCPLink>();
    if (!link.isConnected()) return;
    CClientError error;
    error.message = message;
    error.stackTrace = stackTrace;
    link.sendMsg(error);
}

}  // namespace talvek
