/*
 * Hands an extension's news to the world's event loop, which calls onStatus later.
 */
#include "stage/extension.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>

#include "stage/event_loop.h"
#include "stage/world.h"

namespace stage {

void Extension::notify(std::string code, std::string level) {
    boost::asio::post(World::current().get<EventLoop>().context(),
                      [device = weak_from_this(), code = std::move(code), level = std::move(level)] {
                          // The queue holds it weakly, so news of a destroyed extension is
                          // dropped.
                          if (const auto alive = device.lock()) alive->onStatus(code, level);
                      });
}

}  // namespace stage
