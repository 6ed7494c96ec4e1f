/*
 * Keeps one object per class in the current world's scope, in the order in which they were
 * completed. get calls keep when find has nothing, and drop takes them off from the newest back.
 */
#include "talvek/core/system/player_scope.h"

#include "stage/world.h"

namespace talvek {
namespace {

PlayerScope& currentScope() {
    return stage::World::current().get<PlayerScope>();
}

}  // namespace

void* PlayerScope::find(std::type_index type) {
    for (const auto& [known, object] : currentScope().objects_) {
        if (known == type) return object.get();
    }
    return nullptr;
}

void* PlayerScope::keep(std::type_index type, std::shared_ptr<void> object) {
    // Comes after the object's constructor, so whatever that constructor asked for lies before it
    // and outlives it.
    return currentScope().objects_.emplace_back(type, std::move(object)).second.get();
}

void PlayerScope::drop() {
    currentScope().clear();
}

// An object may still ask for older ones while it goes.
void PlayerScope::clear() {
    while (!objects_.empty()) {
        // Off the list before it is destroyed, so its destructor can search objects_ without
        // finding itself.
        const auto object = std::move(objects_.back().second);
        objects_.pop_back();
    }
}

}  // namespace talvek
