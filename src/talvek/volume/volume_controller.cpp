/*
 * Passes play and stop on to a native extension and turns its status reports into volumeChanged.
 * The constructor looks the extension up once, and without one both calls do nothing.
 */
#include "talvek/volume/volume_controller.h"

#include <cstdlib>

#include "stage/extension.h"
#include "stage/world.h"

namespace talvek {

VolumeController& VolumeController::instance() {
    return stage::World::current().get<VolumeController>();
}

VolumeController::VolumeController()
    : extension_(stage::World::current().get<stage::Extensions>().find("talvek.volume")) {
    if (!extension_) return;
    // The handler is in place before init, so a status sent during that call is heard.
    extension_->onStatus = {this, &VolumeController::onStatus};
    extension_->call("init", {});
}

void VolumeController::play(const std::string& id, bool loop) {
    if (extension_) extension_->call("play", {id, loop});
}

void VolumeController::stop(const std::string& id) {
    if (extension_) extension_->call("stop", {id});
}

void VolumeController::onStatus(const std::string& code, const std::string& level) {
    // Other codes are ignored. A level that doesn't begin with a number counts as 0.
    if (code == "volumeChanged") volumeChanged(std::strtod(level.c_str(), nullptr));
}

}  // namespace talvek
