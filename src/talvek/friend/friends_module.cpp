#include "talvek/friend/friends_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

FriendsModule& FriendsModule::instance() {
    return stage::World::current().get<FriendsModule>();
}

std::string FriendsModule::getGamerTagFromUri(const std::string&) {
    return notBuilt("FriendsModule.getGamerTagFromUri");
}

void FriendsModule::addUriFriend(const std::string&) {
    notBuilt("FriendsModule.addUriFriend");
}

void FriendsModule::show() {
    notBuilt("FriendsModule.show");
}

}  // namespace talvek
