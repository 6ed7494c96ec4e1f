/*
 * Keeps the current world, which remembers the one before it, and in each world one object per
 * slot, along with the order in which they came, so that the newest can go first.
 */
#include "stage/world.h"

#include <algorithm>
#include <stdexcept>

namespace stage {

namespace {
World* currentWorld = nullptr;
}

World::World(WorldSettings given) : settings(std::move(given)), previous_(currentWorld) {
    currentWorld = this;
}

World::~World() {
    // Objects may still reach each other, and this world, while they go.
    while (!order_.empty()) {
        // The place is emptied before the object dies. Whatever its destructor still creates joins
        // order_ and is taken by a later round.
        auto object = std::move(objects_[order_.back()]);
        order_.pop_back();
    }
    currentWorld = previous_;
}

World& World::current() {
    if (!currentWorld) throw std::logic_error("There is no world yet");
    return *currentWorld;
}

bool World::exists() {
    return currentWorld != nullptr;
}

size_t World::nextSlot() {
    static size_t next = 0;
    return next++;
}

// The reference lasts until a call with a higher slot, which may move all places.
std::shared_ptr<void>& World::placeOf(size_t slot) {
    if (slot >= objects_.size()) objects_.resize(slot + 1);
    return objects_[slot];
}

void World::keep(size_t slot, std::shared_ptr<void> object) {
    auto& place = placeOf(slot);
    // The old object is swapped into the parameter, so it isn't released before order_ is up to
    // date.
    std::swap(place, object);
    std::erase(order_, slot);
    order_.push_back(slot);
}

}  // namespace stage
