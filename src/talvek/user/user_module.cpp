#include "talvek/user/user_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

UserModule& UserModule::instance() {
    return stage::World::current().get<UserModule>();
}

void UserModule::showCreateUserUiPanel() {
    notBuilt("UserModule.showCreateUserUiPanel");
}

}  // namespace talvek
