#include "stage/album.h"

#include <boost/asio/posix/stream_descriptor.hpp>
#include <boost/asio/read.hpp>
#include <glib.h>

#include "stage/bitmap.h"
#include "stage/event_loop.h"
#include "stage/files.h"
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

void runChooser(Command command, Album::Picked picked) {
    int output = -1;
    if (!g_spawn_async_with_pipes(nullptr, const_cast<char**>(command.data()), nullptr, G_SPAWN_SEARCH_PATH,
                                  nullptr, nullptr, nullptr, nullptr, &output, nullptr, nullptr)) {
        return picked({});
    }
    namespace asio = boost::asio;
    constexpr std::size_t longestAnswer = 8192;
    auto& context = World::current().get<EventLoop>().context();
    const auto pipe = std::make_shared<asio::posix::stream_descriptor>(context, output);
    const auto answer = std::make_shared<std::string>();
    asio::async_read(
        *pipe, asio::dynamic_buffer(*answer, longestAnswer),
        [pipe, answer, picked = std::move(picked)](const boost::system::error_code&, std::size_t) {
            picked(answer->substr(0, answer->find('\n')));
        });
}

}  // namespace

Album::Album() {
    const auto& settings = World::current().settings;
    if (settings.audience != WorldSettings::Audience::player) {
        folder = settings.storage / "album";
        return;
    }
    const char* pictures = g_get_user_special_dir(G_USER_DIRECTORY_PICTURES);
    folder = pictures ? pictures : g_get_home_dir();
    for (const Command& command : fileChoosers) {
        if (!browse && isInstalled(command.front()))
            browse = [&command](Picked picked) { runChooser(command, std::move(picked)); };
    }
}

bool Album::save(const Pixels& picture, const std::string& name) const {
    const Bytes file = encodePng(picture);
    return !file.empty() && Files(folder, folder).write(name, file) == FileStatus::done;
}

}  // namespace stage
