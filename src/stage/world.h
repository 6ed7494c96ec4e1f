#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace stage {

// Where and as what the program runs. Tests give each world folders of its own.
struct WorldSettings {
    std::filesystem::path installation;  // shipped files, never written
    std::filesystem::path storage;       // downloaded files and settings; may be emptied at any time
    enum class Profile { desktop, android } profile = Profile::desktop;

    // Drawing without a graphics card and decoding sounds cost many times more than the game itself, so a
    // run that is played by steps leaves out what nobody takes in. Measures and taps are the same for all.
    enum class Audience {
        player,  // frames are drawn and sounds are played
        camera,  // silent; only the pictures that are asked for are drawn
        nobody,  // silent; no window, no graphics driver, no pixels
    } audience = Audience::player;
};

// One run of the client. Every object that the rest of the code reaches through a static `instance` hangs
// on the current world, so dropping the world and making a new one is a restart. Beside it, only the lists of
// classes, modules and messages are global, which are full before the program begins, and `Running`.
class World {
  public:
    explicit World(WorldSettings settings = {});
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    static World& current();
    static bool exists();

    // The world's one object of this class, made on first use. The newest goes first at the end.
    template <class Object>
    Object& get() {
        auto& place = placeOf(slot<Object>());
        if (!place) {
            auto made = std::make_shared<Object>();
            // Its constructor may have asked for other objects, or have installed itself.
            if (auto& now = placeOf(slot<Object>()); !now) keep(slot<Object>(), std::move(made));
        }
        return *static_cast<Object*>(placeOf(slot<Object>()).get());
    }

    template <class Object>
    bool has() {
        return placeOf(slot<Object>()) != nullptr;
    }

    // Installs an object in place of the one held, if any; whoever holds the old one may go on using it.
    template <class Object>
    void put(std::shared_ptr<Object> object) {
        keep(slot<Object>(), std::move(object));
    }

    const WorldSettings settings;

  private:
    static size_t nextSlot();
    template <class Object>
    static size_t slot() {
        static const size_t mine = nextSlot();
        return mine;
    }
    std::shared_ptr<void>& placeOf(size_t slot);
    void keep(size_t slot, std::shared_ptr<void> object);

    std::vector<std::shared_ptr<void>> objects_;
    std::vector<size_t> order_;
    World* previous_;
};

}  // namespace stage
