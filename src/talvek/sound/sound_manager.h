#pragma once

#include <map>
#include <memory>
#include <string>

#include "stage/sound.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

// All that the player hears, by id: every id is a file of music/. Music and effects have a switch each in the
// settings. One sound at a time loops; it pauses while the game is in the background. One piece of music
// fades into the next, and once played, it stays loaded.
class SoundManager : public stage::Listener {
  public:
    // Music
    static constexpr const char* MUSIC_BG = "bg";
    static constexpr const char* MUSIC_FIGHT = "fight";
    static constexpr const char* MUSIC_WIN = "win";
    static constexpr const char* MUSIC_RESULT = "result";
    static constexpr const char* MUSIC_FAIL = "fail";
    // Effects; so are the sounds that skills name.
    static constexpr const char* MUSIC_LOGO = "Logo";
    static constexpr const char* MUSIC_LEVEL_UP = "level_up";
    static constexpr const char* MUSIC_BUTTON_CLICK = "button_click";
    static constexpr const char* MUSIC_CARD_ABSORBED = "card_absorbed";
    static constexpr const char* MUSIC_CARD_UPDATED = "card_updated";
    static constexpr const char* MUSIC_SCENE_IN = "scene_in";

    static constexpr const char* MUSIC_DIR = "music/";
    static constexpr const char* MUSIC_SETTING = "music_setting";  // keys of Properties
    static constexpr const char* SOUND_SETTING = "sound_setting";
    static constexpr int DEFAULT_LOOP_TIMES = 999;
    static constexpr double FADE = 400;  // milliseconds

    static SoundManager& instance();
    SoundManager();

    // Ids may come with or without the folder. A sound that loops ends all others, effects too, and goes on
    // when its switch is turned on again.
    void play(const std::string& id, bool loop = false);
    void stop(const std::string& id);
    // After so many milliseconds, and then in place of the background music.
    void delayPlay(const std::string& id, double delay, bool loop = false);
    void stopDelayPlay(const std::string& id);

    // The settings panel stores the switches as well.
    void changeMusicSystemSetting(bool b);
    void changeSoundSystemSetting(bool b);
    bool getMusicSetting() const { return musicIsOn_; }
    bool getSoundSetting() const { return soundIsOn_; }
    bool checkSystemSetting(const std::string& id) const;

  private:
    struct GameSound {
        stage::Sound sound;
        std::shared_ptr<stage::SoundChannel> channel;  // the latest; earlier ones play to their end
    };

    void playFile(const std::string& id, bool loop);
    void onDelayOver(const std::string& id, bool loop);
    void onLoadError(const std::string& reason);
    void onPause();
    void onResume();
    bool restartsWithGame() const;

    std::string looping_;
    bool isActive_ = true, musicIsOn_, soundIsOn_;
    std::map<std::string, GameSound> sounds_;
    std::map<std::string, GlobalTimer::Id> delayed_;
};

}  // namespace talvek
