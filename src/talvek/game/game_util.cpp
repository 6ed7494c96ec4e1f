/*
 * Builds reward dialogs, limits how often something may happen, and finds language-dependent pages
 * and colour names. The reward methods fill a ConfirmUiData line by line through the local add
 * functions and then hand it to ConfirmModule. Nothing is kept here between calls: checkTime
 * stores its time in the caller's variable.
 */
#include "talvek/game/game_util.h"

#include "stage/clock.h"
#include "stage/files.h"
#include "stage/world.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/game/constant.h"
#include "talvek/game/reward_grant.h"
#include "talvek/hero/hero_data.h"
#include "talvek/monster/monster_data.h"
#include "talvek/msg/records.h"
#include "talvek/text/string_table.h"

namespace talvek {
namespace {

void add(std::int32_t& sum, std::int32_t amount) {
    // The sum is formed in double because int32 addition could overflow: 2,000,000,000 twice gives
    // 4,000,000,000, which double holds exactly.
    sum = toInteger(double(sum) + amount);
}

// What has no line of its own in the dialog is shown as a card.
void add(ConfirmUiData& dialog, const RewardData& reward, std::int32_t amount, bool hasPvpLine) {
    switch (reward.type) {
        case Constant::CURRENCY_TYPE_MONEY:
            return add(dialog.money, amount);
        case Constant::CURRENCY_TYPE_CASH:
            return add(dialog.cash, amount);
        case Constant::CURRENCY_TYPE_ENERGY:
            return add(dialog.energy, amount);
        case Constant::CURRENCY_TYPE_PVP_POINT:
            // Without that line, PvP points fall through and become a card, so the amount is still
            // shown.
            if (hasPvpLine) return add(dialog.pvpPoint, amount);
            [[fallthrough]];
        default:
            dialog.cardAry.push_back(reward.readShareCardData(amount));
    }
}

}  // namespace

void GameUtil::showRewardResult(const std::vector<std::shared_ptr<RewardData>>& rewards,
                                const std::string& title, const std::string& text, Callback yesCallBack,
                                Callback noCallBack) {
    ConfirmUiData dialog;
    dialog.titleStr = title;
    dialog.txt01 = text;
    // A dialog that can be refused counts as a question, not as a reward.
    dialog.isReward = !noCallBack;
    for (const auto& reward : rewards) {
        if (reward) add(dialog, *reward, reward->amountMax, true);
    }
    dialog.yesCallBack = std::move(yesCallBack);
    dialog.noCallBack = std::move(noCallBack);
    ConfirmModule::instance().showConfirmPanel(dialog);
}

void GameUtil::showRewardResult(const RewardGrant& grant, const std::string& title, const std::string& text) {
    if (!grant.lines().empty()) showRewardResult(grant.totals(), title, text);
}

void GameUtil::showRewardInfoResult(const std::vector<std::shared_ptr<RewardData>>& rewards,
                                    const std::vector<std::shared_ptr<SUserRewardInfo>>& infos,
                                    const std::string& title, const std::string& text) {
    ConfirmUiData dialog;
    dialog.titleStr = title;
    dialog.txt01 = text;
    dialog.isReward = true;
    // The shorter list sets the end, so surplus entries of the other are ignored, and a pair with
    // a null half is skipped.
    for (std::size_t i = 0; i < std::min(rewards.size(), infos.size()); ++i) {
        if (rewards[i] && infos[i]) add(dialog, *rewards[i], infos[i]->amount, false);
    }
    ConfirmModule::instance().showConfirmPanel(dialog);
}

bool GameUtil::checkTime(double& timeLast, double interval) {
    const double now = stage::World::current().get<stage::Clock>().milliseconds();
    // With a last time of 5000 and an interval of 1000, a call at 6000 is refused and leaves
    // timeLast alone; one at 6001 passes and restarts the wait.
    if (timeLast >= 0 && now - timeLast <= interval) return false;
    timeLast = now;
    return true;
}

std::string GameUtil::language() {
    switch (StringTable::language()) {
        case StringTable::CHT:
            return "cht";
        case StringTable::EN:
            return "en";
        default:
            return "chs";
    }
}

std::string GameUtil::pageFile(const std::string& folder, const std::string& name) {
    const std::string own = folder + "/" + language() + "/", english = folder + "/en/";
    // The order decides: the language's own default page wins over the English page of the right
    // name.
    for (const std::string& page : {own + name, own + "default", english + name, english + "default"}) {
        if (stage::Files().exists(page + ".clip")) return page + ".clip";
    }
    // When none of the four exists, the caller still gets a path, but to a file that isn't there.
    return own + name + ".clip";
}

std::string GameUtil::readQualityColorText(std::int32_t quality) {
    static constexpr std::string_view keys[] = {
        StringTable::COLOR_WHITE,  StringTable::COLOR_GREEN,  StringTable::COLOR_BLUE,
        StringTable::COLOR_PURPLE, StringTable::COLOR_ORANGE, StringTable::COLOR_RED,
    };
    const auto colour = HeroManager::instance().readColor(quality);
    // Colours count from 1, so 1 reads keys[0], white, and 6 reads red; 0 or 7 gives an empty
    // text.
    if (colour < 1 || colour > std::int32_t(std::size(keys))) return {};
    return StringTable::inst().getStr(keys[colour - 1]);
}

}  // namespace talvek
