#include "talvek/hero/hero_strengthen_module.h"

#include "talvek/core/util/not_built.h"
#include "talvek/user/user.h"

namespace talvek {

TALVEK_MODULE(HeroStrengthenModule)

void HeroStrengthenModule::showStrengthenPanel() {
    notBuilt("HeroStrengthenModule.showStrengthenPanel");
}

std::int32_t HeroStrengthenModule::strengthenAmount() const {
    std::int32_t amount = 0;
    for (const auto& [id, hero] : User::instance().heros()) amount += hero->readStrengthenAmount();
    return amount;
}

}  // namespace talvek
