#include "talvek/battlearray/battle_array_module.h"

#include "talvek/core/util/look_up.h"
#include "talvek/core/util/not_built.h"
#include "talvek/msg/battle_array.h"
#include "talvek/user/user.h"

namespace talvek {

TALVEK_MODULE(BattleArrayModule)

BattleArrayModule::BattleArrayModule() {
    addCallback(MessageType::S_BATTLE_ARRAY_REFRESH_RESPONSE, &BattleArrayModule::onRefresh);
    addCallback(MessageType::S_BATTLE_ARRAY_UPDATE_RESPONSE, &BattleArrayModule::onUpdate);
}

void BattleArrayModule::showPanel() {
    notBuilt("BattleArrayModule.showPanel");
}

void BattleArrayModule::onRefresh(const SBattleArrayRefreshResponse& push) {
    const User& user = User::instance();
    const auto& formation = lookUp(user.battleArrayData, user.curBattleArray);
    if (!formation || !push.bAInfo) return Utility::debug(*this, "No formation to refresh");
    formation->initByMsgInfo(*push.bAInfo);
}

// The places of a fused book are rewritten by the answer that brings it.
void BattleArrayModule::onUpdate(const SBattleArrayUpdateResponse& push) {
    if (push.replaceUid.empty()) return;  // it would match every empty place
    for (const auto& formation : User::instance().battleArrayData) {
        if (!formation) continue;
        if (push.type == SBattleArrayUpdateResponse::HERO) {
            std::ranges::replace(formation->heroSlots, push.replaceUid, push.afterUid);
        } else if (push.type == SBattleArrayUpdateResponse::EQUIP) {
            for (auto& worn : formation->equipSlots)
                std::ranges::replace(worn, push.replaceUid, push.afterUid);
        }
    }
}

}  // namespace talvek
