/*
 * Plays and stops sounds by id, either through the device's own player or through stage sounds
 * kept in sounds_. A call to play passes the platform switch and then the music or effect switch
 * before it reaches one of the two. The name in looping_ outlives a stop, and so the settings and
 * onResume can start the loop again. Delayed sounds wait in delayed_ and then go through play as
 * well.
 */
#include "talvek/sound/sound_manager.h"

#include <algorithm>
#include <array>

#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/display/control/list_item.h"
#include "talvek/core/util/properties.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/volume/volume_controller.h"

namespace talvek {
namespace {

// Can be applied twice without harm: "bg" becomes "music/bg", and "music/bg" stays. The maps use
// this form as their key.
std::string withFolder(const std::string& id) {
    return id.find(SoundManager::MUSIC_DIR) == std::string::npos ? SoundManager::MUSIC_DIR + id : id;
}

bool isMusic(const std::string& id) {
    static constexpr std::array music{SoundManager::MUSIC_BG, SoundManager::MUSIC_FIGHT,
                                      SoundManager::MUSIC_WIN, SoundManager::MUSIC_RESULT,
                                      SoundManager::MUSIC_FAIL};
    return std::ranges::any_of(music, [&](const char* one) { return withFolder(one) == withFolder(id); });
}

const RowSound rowSound([] { SoundManager::instance().play(SoundManager::MUSIC_BUTTON_CLICK); });

}  // namespace

SoundManager& SoundManager::instance() {
    return stage::World::current().get<SoundManager>();
}

SoundManager::SoundManager()
    : musicIsOn_(Properties::instance().getProperty(MUSIC_SETTING).flag(true)),
      soundIsOn_(Properties::instance().getProperty(SOUND_SETTING).flag(true)) {
    auto& root = stage::World::current().get<stage::Stage>().root();
    root.listen(stage::on::pause, this, &SoundManager::onPause);
    root.listen(stage::on::resume, this, &SoundManager::onResume);
}

void SoundManager::play(const std::string& id, bool loop) {
    if (!Constant::run().PLATFORM_SOUND_IS_OPEN) return;
    const std::string name = withFolder(id);
    // Remembered before the switch is checked, so music asked for while it is off starts once
    // changeMusicSystemSetting turns it on.
    if (loop) looping_ = name;
    if (!checkSystemSetting(name)) return;
    auto& device = VolumeController::instance();
    if (device.platformSupport()) {
        device.play(name, loop);
    } else {
        playFile(name, loop);
    }
}

void SoundManager::playFile(const std::string& id, bool loop) {
    auto known = sounds_.find(id);
    if (known == sounds_.end()) {
        stage::Sound sound(id + ".mp3", {this, &SoundManager::onLoadError});
        known = sounds_.emplace(id, GameSound{std::move(sound), nullptr}).first;
    }
    // In the background the sound gets its entry but doesn't play. A loop is already in looping_
    // and starts in onResume; a single sound is dropped.
    if (!isActive_) return;
    auto& [sound, channel] = known->second;
    if (loop && channel) channel->stop(FADE);  // music never sounds over itself
    channel = loop ? sound.play(0, DEFAULT_LOOP_TIMES, FADE) : sound.play();
    if (!loop) return;
    for (auto next = sounds_.begin(); next != sounds_.end();) {
        // The iterator moves on and the name is copied before stop, which erases the entry of an
        // effect and would invalidate both.
        const std::string other = (next++)->first;
        if (other != id) stop(other);
    }
}

void SoundManager::onLoadError(const std::string& reason) {
    Utility::warn(*this, "Sound file load error: " + reason);
}

void SoundManager::stop(const std::string& id) {
    const std::string name = withFolder(id);
    auto& device = VolumeController::instance();
    if (device.platformSupport()) return device.stop(name);
    const auto known = sounds_.find(name);
    if (known == sounds_.end() || !known->second.channel) return;
    std::exchange(known->second.channel, nullptr)->stop(FADE);
    // Effects give up their entry and are created anew next time; music keeps its own for the next
    // play.
    if (!isMusic(name)) sounds_.erase(known);
}

void SoundManager::delayPlay(const std::string& id, double delay, bool loop) {
    const std::string name = withFolder(id);
    auto& timer = GlobalTimer::instance();
    // A new call replaces the timer of the same id: with a delay of 1000, calls at 0 and at 300
    // milliseconds lead to one start, at 1300.
    timer.removeCallback(delayed_[name]);
    delayed_[name] = timer.addCallback({this, name, [this, name, loop] { onDelayOver(name, loop); }}, delay,
                                       GlobalTimer::Repeat::once);
}

void SoundManager::onDelayOver(const std::string& id, bool loop) {
    delayed_.erase(id);
    stop(MUSIC_BG);
    play(id, loop);
}

// Works on either side of the delay: it cancels a timer that still runs and stops a sound that has
// already begun.
void SoundManager::stopDelayPlay(const std::string& id) {
    const std::string name = withFolder(id);
    if (const auto delayed = delayed_.find(name); delayed != delayed_.end()) {
        GlobalTimer::instance().removeCallback(delayed->second);
        delayed_.erase(delayed);
    }
    stop(name);
}

void SoundManager::changeMusicSystemSetting(bool b) {
    musicIsOn_ = b;
    // Both flags are set before play is called, which returns early while either is off.
    if (b) Constant::run().PLATFORM_SOUND_IS_OPEN = true;
    if (!isMusic(looping_)) return;
    if (b) {
        play(looping_, true);
    } else {
        stop(looping_);
    }
}

void SoundManager::changeSoundSystemSetting(bool b) {
    soundIsOn_ = b;
    if (b) Constant::run().PLATFORM_SOUND_IS_OPEN = true;
}

bool SoundManager::checkSystemSetting(const std::string& id) const {
    return isMusic(id) ? musicIsOn_ : soundIsOn_;
}

// The device's own player looks after itself.
bool SoundManager::restartsWithGame() const {
    return !looping_.empty() && checkSystemSetting(looping_) &&
           !VolumeController::instance().platformSupport();
}

void SoundManager::onPause() {
    isActive_ = false;
    if (restartsWithGame()) stop(looping_);
}

void SoundManager::onResume() {
    // Must precede play, or playFile would return at its isActive_ check and the loop would stay
    // silent.
    isActive_ = true;
    if (!restartsWithGame()) return;
    stop(looping_);
    play(looping_, true);
}

}  // namespace talvek
