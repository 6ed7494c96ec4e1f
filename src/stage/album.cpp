/*
 * Lets the player pick a picture through a desktop file chooser that runs as a separate process.
 * The constructor sets browse to the first chooser installed; each call starts it and reads its
 * output on the event loop, so the game goes on meanwhile. The open pipe doubles as the mark that
 * a chooser is still running.
 */
#include "stage/album.h"

#include <boost/asio/posix/stream_descriptor.hpp>
#include <boost/asio/read.hpp>
#include <glib.h>

#include "stage/event_loop.h"
#include "stage/world.h"

namespace stage {

namespace {

using Command = std::vector<const char*>;

// Each prints the file's path and ends.
const Command fileChoosers[] = {
    {"zenity", "--file-selection", "--file-filter=*.png *.jpg *.jpeg *.PNG *.JPG *.JPEG", nullptr},
    {"kdialog", "--getopenfilename", ".", "image/png image/jpeg", nullptr},
};

bool isInstalled(const char* program) {
    gchar* path = g_find_program_in_path(program);
    const bool isFound = path != nullptr;
    g_free(path);
    return isFound;
}

// What it returns expires when the chooser has ended.
std::weak_ptr<void> runChooser(Command command, Album::Picked picked) {
    int output = -1;
    if (!g_spawn_async_with_pipes(nullptr, const_cast<char**>(command.data()), nullptr, G_SPAWN_SEARCH_PATH,
                                  nullptr, nullptr, nullptr, nullptr, &output, nullptr, nullptr)) {
        // Told at once, within the call to browse; the expired result lets the next call try
        // again.
        picked({});
        return {};
    }
    namespace asio = boost::asio;
    constexpr std::size_t longestAnswer = 8192;
    auto& context = World::current().get<EventLoop>().context();
    const auto pipe = std::make_shared<asio::posix::stream_descriptor>(context, output);
    const auto answer = std::make_shared<std::string>();
    // Reading ends when the chooser closes its output or the limit is reached. The end of the
    // output arrives as an error, which is why the error is ignored. The handler holds the last
    // reference to the pipe, so the pipe closes with it.
    asio::async_read(
        *pipe, asio::dynamic_buffer(*answer, longestAnswer),
        [pipe, answer, picked = std::move(picked)](const boost::system::error_code&, std::size_t) {
            // A cancelled chooser prints no path, which gives the empty one.
            picked(answer->substr(0, answer->find('\n')));
        });
    return pipe;
}

}  // namespace

Album::Album() {
    if (World::current().settings.audience != WorldSettings::Audience::player) return;
    for (const Command& command : fileChoosers) {
        if (browse || !isInstalled(command.front())) continue;
        browse = [&command, open = std::weak_ptr<void>()](Picked picked) mutable {
            // While a chooser is open, a further call is dropped and its callback is never called.
            if (open.expired()) open = runChooser(command, std::move(picked));
        };
    }
}

}  // namespace stage
