/*
 * Redeems gift keys: it finds the design that lists the code, refuses codes and kinds already
 * used, and then grants either the rewards or gold. One record type serves two memories, the
 * server's for codes and the player's for kinds.
 */
#include "sandbox/game_server.h"
#include "sandbox/handlers.h"
#include "sandbox/inpour.h"
#include "talvek/giftkey/gift_key_data.h"
#include "talvek/msg/gift_key.h"

namespace sandbox {

using namespace talvek;

// The server's holds the codes that anybody has used; a player's the kinds of keys that he has had.
struct GiftKeyMemory : Record {
    std::vector<std::string> used;
    bool has(const std::string& entry) const { return std::ranges::count(used, entry) > 0; }
    TALVEK_RECORD(GiftKeyMemory, Record, "sandbox.GiftKeyMemory", used)
};
SANDBOX_RECORD(GiftKeyMemory)

namespace {

// Goes through all designs for an exact match; null when no design lists the code.
std::shared_ptr<const GiftKeyData> findGiftKey(const std::string& code) {
    for (const auto& [id, key] : GiftKeyManager::instance().mapDesignData) {
        if (key && std::ranges::count(key->codeList, code) > 0) return key;
    }
    return nullptr;
}

void onGiftKey(Player& player, const CGiftKeyUseRequest& request) {
    const auto refuse = [&](SGiftKeyUseCode::Code code) {
        SGiftKeyUseCode refusal;
        refusal.code = code;
        player.send(refusal);
    };
    auto& codes = player.server().memory<GiftKeyMemory>();
    auto& kinds = player.memory<GiftKeyMemory>();
    const auto key = findGiftKey(request.giftkey);
    if (!key) return refuse(SGiftKeyUseCode::ERROR_DATA_NOT_EXIST);
    if (codes.has(request.giftkey)) return refuse(SGiftKeyUseCode::ERROR_KEY_USED);
    // When codes A and B belong to one key, a player who has used A is refused B, which stays free
    // for others.
    if (kinds.has(key->id)) return refuse(SGiftKeyUseCode::ERROR_LIMIT_AMOUNT_USED);
    codes.used.push_back(request.giftkey);
    kinds.used.push_back(key->id);

    SGiftKeyUseReponse answer;
    answer.dataId = key->id;
    answer.rewardInfoList = userRewardInfos(player.grant(key->rewards));
    // Gold comes only from a key without rewards: 100 with a surcharge of 20 grants 120, but just
    // 100 count as bought below.
    if (key->rewards.empty())
        answer.addRechargeCash = player.grant(cash(key->rechargeAmount + key->surchargeValue)).amount;
    // Read after granting, so it includes the new gold.
    answer.userCash = player.info().cash;
    if (key->rechargeAmount > 0) {
        purchasesOf(player).inpourCashTotal += key->rechargeAmount;
        player.server().handlers().run(Handlers::Gold::bought, player, key->rechargeAmount);
    }
    player.send(answer);
}

}  // namespace

SANDBOX_FEATURE(GiftKey, handlers) {
    handlers.on(&onGiftKey);
}

}  // namespace sandbox
