#include "stage/sound.h"

#include <algorithm>
#include <future>
#include <mutex>

#include <SDL.h>
#include <SDL_mixer.h>
#include <mpg123.h>

#include "stage/clock.h"
#include "stage/damaged_files.h"
#include "stage/errors.h"
#include "stage/event_loop.h"
#include "stage/files.h"
#include "stage/world.h"

namespace stage {

namespace {

constexpr int samplesPerSecond = 44'100;
constexpr std::uint32_t bytesPerSample = 4;  // two sides of 16 bits
constexpr double bytesPerMillisecond = samplesPerSecond * bytesPerSample / 1000.0;

struct FreeChunk {
    // Whatever still plays the chunk falls silent.
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
};
using Chunk = std::unique_ptr<Mix_Chunk, FreeChunk>;

double now() {
    return World::current().get<Clock>().milliseconds();
}

// Where nobody listens, a sound is only looked for, and every one lasts equally long.
bool isDecoded() {
    return World::current().settings.audience == WorldSettings::Audience::player;
}
constexpr double undecodedLength = 1000;

struct Loaded {
    Chunk chunk;
    std::string error;
};

// The mixer could do this itself, but it stays locked meanwhile: for the tenth of a second that a piece of
// music takes, all sound and the next frame would halt. Null for what is no MP3.
Chunk decodeMp3(const std::filesystem::path& file) {
    const std::unique_ptr<mpg123_handle, void (*)(mpg123_handle*)> decoder(mpg123_new(nullptr, nullptr),
                                                                           mpg123_delete);
    if (!decoder) return nullptr;
    mpg123_param(decoder.get(), MPG123_ADD_FLAGS, MPG123_QUIET | MPG123_FORCE_STEREO, 0);
    mpg123_param(decoder.get(), MPG123_FORCE_RATE, samplesPerSecond, 0);
    mpg123_format_none(decoder.get());
    mpg123_format(decoder.get(), samplesPerSecond, MPG123_STEREO, MPG123_ENC_SIGNED_16);
    if (mpg123_open(decoder.get(), file.c_str()) != MPG123_OK) return nullptr;

    std::vector<std::uint8_t> samples;
    for (int status = MPG123_OK; status == MPG123_OK || status == MPG123_NEW_FORMAT;) {
        std::uint8_t block[16'384];
        std::size_t length = 0;
        status = mpg123_read(decoder.get(), block, sizeof block, &length);
        samples.insert(samples.end(), block, block + length);
    }
    auto* kept = samples.empty() ? nullptr : static_cast<std::uint8_t*>(SDL_malloc(samples.size()));
    if (!kept) return nullptr;
    std::ranges::copy(samples, kept);
    Chunk chunk(Mix_QuickLoad_RAW(kept, std::uint32_t(samples.size())));
    if (chunk) {
        chunk->allocated = 1;  // it frees the samples
    } else {
        SDL_free(kept);
    }
    return chunk;
}

// The library decodes for a device, so one must be open. Where nobody listens there is none, and only files
// that can't be read come here.
Loaded load(const FileContent<std::filesystem::path>& file, const std::shared_future<void>& deviceIsOpen) {
    if (!file) return {nullptr, file.status == FileStatus::missing ? "There is no such file" : "Not allowed"};
    deviceIsOpen.wait();
    // The library opens its decoders at the first file of a kind, which only one thread may do.
    static std::mutex decoders;
    const std::lock_guard lock(decoders);
    Chunk chunk = file->extension() == ".mp3" ? decodeMp3(*file) : nullptr;
    if (!chunk) chunk.reset(Mix_LoadWAV(file->c_str()));
    std::string error = chunk ? "" : Mix_GetError();
    SDL_TLSCleanup();  // SDL keeps errors for each thread, and this one ends now
    return {std::move(chunk), std::move(error)};
}

}  // namespace

struct Sound::Samples {
    std::string path;
    OnError onError;
    std::future<Loaded> loading;
    Chunk chunk;  // null while loading, or when that failed
    bool isUndecoded = false;

    bool isLoading() const { return loading.valid(); }
};

struct SoundChannel::Playing {
    std::shared_ptr<Sound::Samples> samples;
    double position;
    int repeats;
    double fade;
    double volume = 1;

    Chunk part = nullptr;  // what it plays of the samples, once it has begun
    int device = -1;       // the mixer's channel when it can be heard
    double end = 0;
    bool hasBegun = false;
    bool isLeaving = false;  // stopped, but still to be heard for a moment

    void start(bool audible) {
        hasBegun = true;
        if (samples->isUndecoded) {
            end = now() + undecodedLength * (repeats + 1.0);
            return;
        }
        const auto& whole = *samples->chunk;
        const auto before = std::clamp<double>(position * bytesPerMillisecond, 0, whole.alen);
        const auto skipped = static_cast<std::uint32_t>(before) / bytesPerSample * bytesPerSample;
        part.reset(Mix_QuickLoad_RAW(whole.abuf + skipped, whole.alen - skipped));
        end = now() + part->alen / bytesPerMillisecond * (repeats + 1.0);
        if (!audible || part->alen == 0) return;
        int channel = Mix_GroupAvailable(-1);
        if (channel < 0) {
            Mix_AllocateChannels(2 * Mix_AllocateChannels(-1));
            channel = Mix_GroupAvailable(-1);
        }
        Mix_Volume(channel, mixerVolume());  // before it begins, because it is what a fade leads to
        device = fade > 0 ? Mix_FadeInChannel(channel, part.get(), repeats, static_cast<int>(fade))
                          : Mix_PlayChannel(channel, part.get(), repeats);
    }

    void leave(double milliseconds) {
        isLeaving = true;
        end = now() + milliseconds;
        // What has only begun to fade in is still silent, and the mixer wouldn't fade it out.
        if (isHeard() && Mix_FadeOutChannel(device, static_cast<int>(milliseconds)) == 0)
            Mix_HaltChannel(device);
    }

    // The mixer gives a channel away again as soon as it is silent.
    bool isHeard() const { return device >= 0 && Mix_Playing(device) && Mix_GetChunk(device) == part.get(); }

    bool isOver() const { return device >= 0 ? !isHeard() : now() >= end; }

    void setVolume(double given) {
        volume = std::clamp(given, 0.0, 1.0);
        if (isHeard()) Mix_Volume(device, mixerVolume());
    }

    int mixerVolume() const { return static_cast<int>(volume * MIX_MAX_VOLUME); }
};

// The device, and all that plays on it or would if there were one. Where there is none, the search for it
// takes a tenth of a second, so it is opened beside the game.
class SoundMixer : public EventLoop::Member {
  public:
    SoundMixer() {
        if (!isDecoded()) return;
        if (World::current().get<Clock>().isStepped()) {
            openForShow();
        } else {
            search_ = std::async(std::launch::async, [] {
                const bool isFound = open(1024);
                SDL_TLSCleanup();  // the thread's errors
                return isFound;
            });
        }
    }

    ~SoundMixer() override {
        if (search_.valid()) endSearch();
        for (const auto& samples : loading) samples->loading.wait();  // its owner may live on
        for (const auto& channel : channels) channel->stop();
        if (isOpen_) {
            Mix_CloseAudio();
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
        }
    }

    void load(const std::shared_ptr<Sound::Samples>& samples,
              const FileContent<std::filesystem::path>& file) {
        samples->loading = std::async(std::launch::async, stage::load, file, deviceIsOpen_);
        loading.push_back(samples);
    }

    std::vector<std::shared_ptr<Sound::Samples>> loading;
    std::vector<std::shared_ptr<SoundChannel>> channels;

  private:
    void endSearch() {
        audible_ = isOpen_ = search_.get();
        isOpen_ ? opened_.set_value() : openForShow();
    }

    // It has small buffers because closing it takes as long as playing them.
    void openForShow() {
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
        isOpen_ = open(256);
        SDL_ResetHint(SDL_HINT_AUDIODRIVER);
        opened_.set_value();
    }

    static bool open(int bufferedSamples) {
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
        if (Mix_OpenAudioDevice(samplesPerSecond, AUDIO_S16SYS, 2, bufferedSamples, nullptr, 0) == 0)
            return true;
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }

    bool busy() const override { return !loading.empty(); }

    bool poll() override {
        if (search_.valid() && search_.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
            endSearch();
        const bool active = finishLoading();
        return playOn() || active;
    }

    bool finishLoading() {
        const auto isReady = [](const auto& samples) {
            return samples->loading.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
        };
        const auto ready = std::ranges::stable_partition(loading, std::not_fn(isReady));
        const std::vector finished(ready.begin(), ready.end());
        loading.erase(ready.begin(), ready.end());
        for (const auto& samples : finished) {
            auto loaded = samples->loading.get();
            samples->chunk = std::move(loaded.chunk);
            if (samples->chunk || loadAnother(samples)) continue;
            World::current().get<Errors>().guard("Sound.onError", [&] { samples->onError(loaded.error); });
        }
        return !finished.empty();
    }

    // In place of a damaged download the installed file may serve.
    bool loadAnother(const std::shared_ptr<Sound::Samples>& samples) {
        const auto& files = World::current().get<Files>();
        const auto damaged = files.locate(samples->path);
        if (!damaged) return false;
        World::current().get<DamagedFiles>().found(samples->path);
        const auto other = files.locate(samples->path);
        if (!other || *other == *damaged) return false;
        load(samples, other);
        return true;
    }

    bool playOn() {
        std::vector<std::shared_ptr<SoundChannel>> ended;
        std::erase_if(channels, [&](const auto& channel) {
            auto& playing = channel->playing_;
            if (!playing) return true;  // stopped
            if (playing->samples->isLoading()) return false;
            if (playing->samples->chunk || playing->samples->isUndecoded) {
                if (!playing->hasBegun) playing->start(audible_);
                if (!playing->isOver()) return false;
            }
            ended.push_back(channel);
            return true;
        });
        for (const auto& channel : ended) {
            if (!channel->playing_) continue;  // stopped by the one before
            const auto onEnd = channel->onEnd;
            channel->stop();
            World::current().get<Errors>().guard("SoundChannel.onEnd", [&] { onEnd(); });
        }
        return !ended.empty();
    }

    std::future<bool> search_;
    std::promise<void> opened_;
    std::shared_future<void> deviceIsOpen_ = opened_.get_future().share();
    bool isOpen_ = false, audible_ = false;
};

SoundChannel::SoundChannel(std::unique_ptr<Playing> playing) : playing_(std::move(playing)) {}

SoundChannel::~SoundChannel() = default;

bool SoundChannel::isPlaying() const {
    return playing_ && !playing_->isLeaving;
}

void SoundChannel::stop(double fade) {
    onEnd = {};
    if (fade > 0 && playing_ && playing_->hasBegun) {
        if (!playing_->isLeaving) playing_->leave(fade);
    } else {
        playing_.reset();
    }
}

void SoundChannel::setVolume(double volume) {
    if (playing_) playing_->setVolume(volume);
}

Sound::Sound(const std::string& path, OnError onError)
    : samples_(std::make_shared<Samples>(Samples{path, std::move(onError), {}, {}})) {
    auto& mixer = World::current().get<SoundMixer>();
    const auto file = World::current().get<Files>().locate(path);
    samples_->isUndecoded = file && !isDecoded();
    if (samples_->isUndecoded) return;
    mixer.load(samples_, file);
}

std::shared_ptr<SoundChannel> Sound::play(double position, int repeats, double fade) const {
    auto playing = std::make_unique<SoundChannel::Playing>(samples_, position, repeats, fade);
    std::shared_ptr<SoundChannel> channel(new SoundChannel(std::move(playing)));
    World::current().get<SoundMixer>().channels.push_back(channel);
    return channel;
}

std::vector<std::string> Sound::playing() {
    std::vector<std::string> paths;
    for (const auto& channel : World::current().get<SoundMixer>().channels) {
        if (channel->isPlaying()) paths.push_back(channel->playing_->samples->path);
    }
    return paths;
}

}  // namespace stage
