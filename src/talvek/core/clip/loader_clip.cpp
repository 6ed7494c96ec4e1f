/*
 * Builds a node from a clip file. After a failure it reports the file as damaged and tries again
 * only if the lookup then leads elsewhere.
 */
#include "talvek/core/clip/loader_clip.h"

#include "stage/clip_package.h"
#include "stage/damaged_files.h"
#include "stage/files.h"
#include "stage/world.h"
#include "talvek/core/util/utility.h"

namespace talvek {

stage::NodePointer LoaderClip::loaderUrl(const std::string& file, double room) {
    const auto& files = stage::World::current().get<stage::Files>();
    while (true) {
        // Taken before the read, to be compared with the place found after a failure.
        const auto place = files.locate(file);
        try {
            const auto content = files.read(file);
            if (!content) throw std::runtime_error("there is no file " + file);
            return stage::ClipPackage(*content).create(room);
        } catch (const std::exception& error) {
            Utility::warnStatic("talvek.LoaderClip",
                                std::string("加载错误，ioErrorHandler: ") + error.what());
        }
        if (!place) return nullptr;
        stage::World::current().get<stage::DamagedFiles>().found(file);
        const auto other = files.locate(file);
        // The same place would only fail again, without end.
        if (!other || *other == *place) return nullptr;
    }
}

}  // namespace talvek
