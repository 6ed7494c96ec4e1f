#include "talvek/core/clip/loader_clip.h"

#include "stage/clip_package.h"
#include "stage/files.h"
#include "stage/world.h"
#include "talvek/core/util/utility.h"

namespace talvek {

stage::NodePointer LoaderClip::loaderUrl(const std::string& file) {
    try {
        const auto content = stage::World::current().get<stage::Files>().read(file);
        if (!content) throw std::runtime_error("there is no file " + file);
        return stage::ClipPackage(*content).create();
    } catch (const std::exception& error) {
        Utility::debugStatic("talvek.LoaderClip", std::string("加载错误，ioErrorHandler: ") + error.what());
        return nullptr;
    }
}

}  // namespace talvek
