/*
 * Sells gold and keeps account of it. A bill request is checked and numbered, then a purchase
 * report is checked against the player and the orders credited so far, and creditProduct books the
 * amount and grants the gold. Gold bought and spent comes back through the Gold events, which add
 * it to the running activity and mail the tiers it passes. The totals and dates lie in the
 * player's purchase record, and InpourMemory adds the orders, the legend box total and the
 * activity starts. The functions outside the unnamed namespace answer other features from the same
 * two records.
 */
#include <cmath>

#include <nlohmann/json.hpp>

#include "sandbox/game_server.h"
#include "sandbox/handlers.h"
#include "sandbox/inpour.h"
#include "sandbox/mail.h"
#include "sandbox/player_templates.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/inpour/inpour_data.h"
#include "talvek/msg/inpour.h"
#include "talvek/vip/vip_data.h"

namespace sandbox {

using namespace talvek;

struct InpourMemory : Record {
    // Keeps a reported order from being credited twice. A refund leaves this list alone, so old
    // reports stay refused.
    std::vector<std::string> creditedOrders;
    std::int32_t legendBoxCashTotal = 0;        // the login record has no place for it
    double buyingSince = 0, spendingSince = 0;  // the starts of the activities that the totals belong to
    TALVEK_RECORD(InpourMemory, Record, "sandbox.InpourMemory", creditedOrders, legendBoxCashTotal,
                  buyingSince, spendingSince)
};
SANDBOX_RECORD(InpourMemory)

namespace {

const std::string storeChannel = Constant::CLIENT_PLATFORM_GOOGLEPLAY_EN;

bool stillRuns(const Player& player, double boughtAt, std::int32_t days) {
    // A time of 0 means never bought. The day of purchase counts as the first: with 30 days,
    // something bought on the 1st at 15:00 still runs on the 30th, where the limit is the 1st at
    // 0:00, and has ended on the 31st.
    return boughtAt > 0 && boughtAt >= player.server().clock.todayAt(0) - (days - 1) * ServerClock::day;
}

// ---------------------------------------------------------------- orders

void refuseOrder(Player& player, SInpourErrorCode::Code code, const std::string& productId,
                 const std::string& orderId = {}) {
    SInpourErrorCode refusal;
    refusal.code = code;
    refusal.itemId = refusal.productId = productId;
    refusal.orderId = orderId;
    player.send(refusal);
}

// What can be refused is refused here, before any money is taken.
void onBillRequest(Player& player, const CInpourRequest& request) {
    const auto& products = InpourManager::instance();
    const std::string& id = request.inpourId;
    if (!products.readInpourData(id, storeChannel))
        return refuseOrder(player, SInpourErrorCode::INVALID_INPOUR_ID, id);
    // A month card or legend box can't be bought again while it runs, as a new purchase would
    // overwrite its date and lose the days that are left.
    if (products.isMonthCard(id, storeChannel) && hasMonthCard(player))
        return refuseOrder(player, SInpourErrorCode::MONTHLY_INPOUR_CD, id);
    if (products.isLegendBox(id) && hasLegendBox(player))
        return refuseOrder(player, SInpourErrorCode::LEGEND_BOX_CD, id);
    // A trial save: no bill is given out while the gold couldn't be kept.
    if (!player.server().saveNow()) return refuseOrder(player, SInpourErrorCode::INPOUR_CLOSED, id);

    SInpourPPBillInfo bill;
    // The number isn't stored. onPurchaseReport takes it from the payload of the report.
    bill.billNo = newId();
    bill.dataId = id;
    player.send(bill);
}

// Books a product under one of three totals, for month cards, legend boxes or packs, which
// goldBought adds up. The checks are the caller's: this credits whatever it is given.
SInpourResponse creditProduct(Player& player, const InpourData& product) {
    const auto& products = InpourManager::instance();
    auto& bought = purchasesOf(player);
    SInpourResponse credit;
    credit.productId = product.id;
    credit.cash = product.amount;
    credit.extra = product.extra;
    if (products.isMonthCard(product.id, storeChannel)) {
        credit.monthlyInpourTime = bought.lastMonthlyInpourTime = player.server().clock.now();
        bought.monthCardCashTotal += credit.cash;
    } else if (products.isLegendBox(product.id)) {
        credit.legendBoxBuyTime = bought.lastLegendBoxBuyTime = player.server().clock.now();
        player.memory<InpourMemory>().legendBoxCashTotal += credit.cash;
        if (products.legendBox)
            player.info().arenaAttackTimesLeft += products.legendBox->arenaBattleIncreaseTimes;
    } else {
        // Has to be asked before the total grows. A first pack of 100 with 10 extra and a multiple
        // of 2 gets 10 + 110 * 1 = 120 extra, so 220 in all. Month cards and legend boxes don't
        // use up this bonus, since they have totals of their own.
        if (bought.inpourCashTotal == 0 && !ProjectSettingManager::instance().FirstInpourDisable)
            credit.extra += (product.amount + product.extra) * (product.firstInpourMultiple - 1);
        bought.inpourCashTotal += credit.cash;
    }
    player.grant(cash(credit.cash + credit.extra));
    // Listeners hear of the amount without the extra, so bonus gold doesn't count towards an
    // activity.
    player.server().handlers().run(Handlers::Gold::bought, player, credit.cash);
    return credit;
}

// The report is the practice store's, and is believed; a real server would ask the store.
void onPurchaseReport(Player& player, const CGoogleplayUncompletePurchase& request) {
    // Without exceptions, a broken text gives a discarded value that contains no field. All fields
    // are then empty, and the missing order number refuses the report.
    const auto report = nlohmann::json::parse(request.purchaseInfo, nullptr, false);
    const auto field = [&](const char* name) {
        return report.contains(name) && report[name].is_string() ? report[name].get<std::string>() : "";
    };
    const std::string orderId = field("orderId"), productId = field("productId"), payload = field("payload");
    const auto refuse = [&](SInpourErrorCode::Code code) { refuseOrder(player, code, productId, orderId); };

    // The payload is the bill number and the player's id around the first comma: "B7,U3" is bill
    // B7 of player U3.
    const auto comma = payload.find(',');
    if (orderId.empty() || comma == std::string::npos) return refuse(SInpourErrorCode::JAILBREAK_BUG);
    if (payload.substr(comma + 1) != player.info().id) return refuse(SInpourErrorCode::OTHER_USER_INPOUR);
    auto& credited = player.memory<InpourMemory>().creditedOrders;
    if (std::ranges::count(credited, orderId) > 0) return refuse(SInpourErrorCode::REPET_INPOUR);
    const auto product = InpourManager::instance().readInpourData(productId, storeChannel);
    if (!product) return refuse(SInpourErrorCode::INVALID_INPOUR_ID);

    // The store forgets the purchase as soon as the client has its gold. Where nothing can be saved, it stays
    // open.
    if (!player.server().saveNow()) return refuse(SInpourErrorCode::INPOUR_CLOSED);
    // Noted before the gold is granted, so that the save below keeps both together.
    credited.push_back(orderId);
    SInpourResponse credit = creditProduct(player, *product);
    credit.billNo = payload.substr(0, comma);
    credit.orderId = orderId;
    // Saved before the answer goes out, because no further report can be counted on once the
    // client has it.
    player.server().saveNow();
    player.send(credit);
}

// "refund" makes the player one who has never bought anything. He keeps his gold.
bool refundPurchases(Player& player, const std::string&) {
    // This also clears the dates and activity ids, so the month card and the legend box end, and
    // the activity totals begin again.
    purchasesOf(player) = {};
    player.memory<InpourMemory>().legendBoxCashTotal = 0;
    // Read before the VIP level falls, since the allowance depends on it.
    const std::int32_t refreshesBefore = player.vipAllowance().prayTime;
    player.info().vipLevel = 0;
    auto& refreshes = player.info().randomShopData->shopCashResetTimes;
    // Refreshes that were used stay used: with 4 left of 5 and a new allowance of 2, 4 - 5 + 2 = 1
    // is left. The result can't fall below 0.
    refreshes = std::max(refreshes - refreshesBefore + player.vipAllowance().prayTime, 0);
    return true;
}

// ---------------------------------------------------------------- timed activities

// The id is empty while none is open. A total begins at 0 with each activity, and each round of it.
void followActivity(const Player& player,
                    const std::map<std::string, std::shared_ptr<CashActivityData>>& activities,
                    std::string& currentId, double& currentStart, std::int32_t& total) {
    const double now = player.server().clock.now();
    const CashActivityData* open = nullptr;
    for (const auto& [id, activity] : activities) {
        // NAN fails every comparison, so a missing activity is never taken as open.
        const double start = activity ? activity->parseTime() : NAN;
        // Of several that run at once, the earliest start wins, and with equal starts the first in
        // the map.
        if (start < now && now < start + activity->duration * ServerClock::minute &&
            (!open || start < open->parseTime()))
            open = activity.get();
    }
    const std::string openId = open ? open->id : "";
    const double openStart = open ? open->parseTime() : 0;
    // The start is compared too, because a new round of an activity may come under the same id.
    if (currentId != openId || currentStart != openStart) total = 0;
    currentId = openId;
    currentStart = openStart;
}

void followCashActivities(Player& player) {
    const auto& design = InpourManager::instance();
    auto& bought = purchasesOf(player);
    auto& memory = player.memory<InpourMemory>();
    followActivity(player, design.inpourActivity, bought.currentInpourActivityID, memory.buyingSince,
                   bought.activityInpourAmount);
    followActivity(player, design.consumeActivity, bought.currentConsumeActivityID, memory.spendingSince,
                   bought.activityConsumeAmount);
}

// The client has no claim for these tiers, so each is mailed as the total passes it. Returns the new total.
std::int32_t addToActivity(const Player& player, const CashActivityData& activity, std::int32_t& total,
                           std::int32_t amount) {
    // Added as doubles, since the sum of two 32-bit amounts may overflow.
    const std::int32_t before = std::exchange(total, toInteger(double(total) + amount));
    for (const auto& tier : activity.amountToRewards) {
        // The old total is excluded and the new one included, so a tier is passed once. Going from
        // 90 to 590 with tiers at 100, 500 and 1000 mails the first two.
        if (tier && before < tier->amount && tier->amount <= total) {
            sendMail(player, activity.name + ": " + tier->name, tier->decription + ". " + activity.decription,
                     attachmentsOf(tier->rewardList));
        }
    }
    return total;
}

void countGoldBought(Player& player, std::int32_t amount) {
    // An activity may have ended or begun since login. Without this the amount would be added to
    // an old total.
    followCashActivities(player);
    auto& bought = purchasesOf(player);
    const auto activity = InpourManager::instance().readInpourActivityData(bought.currentInpourActivityID);
    if (!activity) return;
    SCashTransactionActivity totals;
    totals.activityInpourAmount = addToActivity(player, *activity, bought.activityInpourAmount, amount);
    player.push(totals);
}

// The same path as for bought gold, but with an activity and a total of its own.
void countGoldSpent(Player& player, std::int32_t amount) {
    followCashActivities(player);
    auto& bought = purchasesOf(player);
    const auto activity = InpourManager::instance().readConsumeActivityData(bought.currentConsumeActivityID);
    if (!activity) return;
    SCashTransactionActivity totals;
    totals.activityConsumeAmount = addToActivity(player, *activity, bought.activityConsumeAmount, amount);
    player.push(totals);
}

}  // namespace

SInpourInfo& purchasesOf(const Player& player) {
    // The record is made when it is first needed. Callers get a reference to the player's own, so
    // what they write there stays.
    auto& bought = player.info().inpourData;
    if (!bought) bought = std::make_shared<SInpourInfo>();
    return *bought;
}

std::int32_t goldBought(const Player& player) {
    const auto& bought = purchasesOf(player);
    return bought.inpourCashTotal + bought.monthCardCashTotal +
           player.memory<InpourMemory>().legendBoxCashTotal;
}

bool hasMonthCard(const Player& player) {
    return stillRuns(player, purchasesOf(player).lastMonthlyInpourTime, InpourManager::MONTHLY_INPOUR_DAY);
}

bool hasLegendBox(const Player& player) {
    return stillRuns(player, purchasesOf(player).lastLegendBoxBuyTime,
                     InpourManager::LEGEND_BOX_VALID_PERIOD);
}

SANDBOX_FEATURE(Inpour, handlers) {
    handlers.on(&onBillRequest);
    handlers.on(&onPurchaseReport);
    handlers.onCommand("refund", &refundPurchases);
    handlers.at(Handlers::Moment::login, &followCashActivities);
    handlers.at(Handlers::Gold::bought, &countGoldBought);
    handlers.at(Handlers::Gold::spent, &countGoldSpent);
}

}  // namespace sandbox
