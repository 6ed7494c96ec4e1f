#include "talvek/hero/hero_quality_up_module.h"

#include "talvek/core/util/not_built.h"
#include "talvek/user/user.h"

namespace talvek {

TALVEK_MODULE(HeroQualityUpModule)

void HeroQualityUpModule::showQualityUpPanel() {
    notBuilt("HeroQualityUpModule.showQualityUpPanel");
}

std::int32_t HeroQualityUpModule::qualityUpAmount() const {
    std::int32_t amount = 0;
    for (const auto& [id, hero] : User::instance().heros()) amount += hero->readQualityUpAmount();
    return amount;
}

}  // namespace talvek
