/*
 * Collects what the game hands out, uses the items in the bag, and seeks promotion when its
 * conditions are met. Claims that can be repeated run in loops which end when attempt returns
 * false, so no count of rewards is needed beforehand. What is offered only at times is tapped with
 * tapIfOffered.
 */
#include <algorithm>

#include "talvek/core/util/look_up.h"
#include "talvek/item/item_data.h"
#include "talvek/rank/rank_data.h"
#include "talvek/ui/activity/login_bonus_ui_data.h"
#include "talvek/ui/mail/mail_ui_data.h"
#include "tests/journey/routines.h"

namespace journey {

using namespace talvek;

void claimBonuses(Lord& lord) {
    lord.open("PanelHome.btnReward");
    for (const char* tab : {"PanelBonus.mouse0", "PanelBonus.mouse1"}) {
        lord.tapIfOffered(tab);
        while (lord.attempt("bonuses", [&] { lord.tapIfOffered("BtnReceiveAllBonus"); })) {
        }
    }
}

void readMail(Lord& lord) {
    lord.open("PanelHome.btnReward");
    lord.tap("PanelBonus.mouse2");
    for (const auto& letter : lord.rows<MailUiData>()) {
        // Letters are picked by id and not by position, so the order of the list doesn't matter.
        // Not every letter has to hold a gift, but each one opened is closed before the next is
        // picked.
        if (letter->isRead) continue;
        lord.pick<MailUiData>(letter->id);
        lord.attempt("mail", [&] { lord.tapIfOffered("getBonusBtn"); });
        lord.tap("closeBtn");
    }
}

void claimLoginReward(Lord& lord) {
    lord.open("PanelHome.btnCelebration");
    lord.tap("btn_login_bonus");
    // A row must be open for claiming and not yet claimed. Each call takes one such row, and the
    // loop below calls again for the next.
    const auto claimOne = [&] {
        lord.choose<LoginBonusUiData>([](auto& row) { return row.isCanReceive && !row.isReceive; });
    };
    while (lord.attempt("login reward", claimOne)) {
    }
}

// Chests and purses are opened at once. Food waits until the energy is used up.
void useItems(Lord& lord) {
    // Using an item changes the bag, so the loop walks a copy of it. The amounts are those from
    // before the first use.
    for (const auto& [id, amount] : std::map(me().usableItems.materials)) {
        const auto food = lookUp(ItemManager::instance().mapRecoveryItem, id);
        const bool isFood = food && lookUp(food->mapRecovery, Constant::CURRENCY_TYPE_ENERGY) > 0;
        // Energy is read anew for each item: at 19 he eats, at 20 he doesn't, and one meal that
        // lifts him to 20 leaves the other food in the bag.
        if (amount <= 0 || (isFood && me().energy() >= 20)) continue;
        if (!lord.driver.sees("ItemCardItem")) {
            lord.open("PanelHome.btnCardsBag");
            lord.tap("tabs.mouse3");
        }
        lord.attempt(isFood ? "food" : "chests", [&] {
            lord.choose<ShareCardData>([&](auto& row) { return row.dataId == id; });
            lord.tapIfOffered("BtnUseAllItem");
        });
    }
}

void serveInOffice(Lord& lord) {
    lord.open("btnOfficialRank");
    // There is no next rank above the highest, hence the test for null. Level, points and money
    // must all suffice before the promotion is tapped.
    const auto next = RankManager::instance().readRankData(me().rank + 1);
    if (next && next->conditionUserLevel <= me().level && next->conditionPvpPoint <= me().pvpPoint() &&
        next->conditionMoney <= me().money()) {
        if (!lord.driver.sees("OfficialRankPromotion")) lord.tap("btn_promotion");
        lord.tap("OfficialRankPromotion.btn_promotion");
        lord.achieve("promotion", [&] { return me().rank == next->level; });
        lord.diary.noteFirst("office of " + next->name);
        lord.closeDialogs();
    }
    // Salary and patrol come after the promotion, so he already holds the new office when he asks
    // for them. They are tried without a promotion too.
    lord.attempt("salary", [&] { lord.tapIfOffered("btn_receive"); });
    lord.attempt("patrol", [&] { lord.tapIfOffered("btn_free_parade"); });
}

// The gift code that the manual names, and the gamer tag of a lord who has invited him.
void enterCodes(Lord& lord) {
    // A diary entry for the gift code skips the whole routine, the invitation included.
    if (lord.diary.first("gift code")) return;
    lord.open("btn_system");
    lord.tap("btn_exchange_code");
    lord.driver.type("codeTxt", "WELCOME");
    lord.attempt("gift code", [&] { lord.tap("SystemExchangeCode.btn_confirm"); });

    lord.open("PanelHome.btnReward");
    lord.tap("PanelBonus.mouse3");
    lord.tap("BtnEnterInvitationCode");
    lord.driver.type("txt_code", "LORD40");
    lord.tap("btnConfrim");
    lord.achieve("invitation", [] { return !me().inviterId.empty(); });
}

}  // namespace journey
