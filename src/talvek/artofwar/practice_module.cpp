/*
 * Runs the practice that turns money, cash and energy into rewards such as war books, either once
 * at a chosen level or as a series. A click first passes canPractise, which tells the player what
 * he lacks, and then sends a request. The answer's rewards are added to the User, then its totals
 * replace his money, cash and energy, and last the view gets the steps to display. The order
 * matters, because a reward may itself touch a sum that the totals already include. While the view
 * displays a series it keeps its own count, so refreshes leave it alone until it reports its end.
 */
#include "talvek/artofwar/art_of_war_module.h"
#include "talvek/artofwar/user_art_of_war_book.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/msg/art_of_war.h"
#include "talvek/ui/artofwar/art_of_war_practice.h"
#include "talvek/ui/artofwar/panel_art_of_war.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

// The same costs serve the view's labels and the check in canPractise. A level without a design
// gives a default BookCosts.
BookCosts practiceCosts(std::int32_t level) {
    const auto& design = lookUp(ArtOfWarManager::instance().artOfWarMake, level);
    return design ? BookCosts{design->costMoney, design->costCash, design->costEnergy} : BookCosts();
}

// Success is silent, and a lack of energy has its own dialog instead of a text from the table.
void tellPracticeStatus(std::int32_t status) {
    using Answer = SSingleMakeResponse;
    static const StatusTable texts(
        StringTable::ARTOFWAR_BOOK_PRACTICE_TITLE,
        {
            {Answer::FAIL_CASH_NOT_ENOUGH, StringTable::ARTOFWAR_BOOK_PRACTICE_ERROR_CASH_ISNOT_ENOUGH},
            {Answer::FAIL_MONEY_NOT_ENOUGH, StringTable::ARTOFWAR_BOOK_PRACTICE_ERROR_MONEY_ISNOT_ENOUGH},
            {Answer::FAIL_ARTOFWAR_BAG_NOT_ENOUGH, StringTable::ARTOFWAR_BOOK_PRACTICE_ERROR_BAG_FULL},
        });
    if (status == Answer::FAIL_ENERGY_NOT_ENOUGH) {
        // Asks for one more than the player has, 8 when he has 7, so that the energy counts as
        // short whatever the practice would have cost.
        ConfirmModule::instance().energyNotEnough(User::instance().energy() + 1);
    } else if (status != Answer::SUCCESS) {
        texts.tell(status);
    }
}

// Tells the player what he lacks first.
bool canPractise(std::int32_t level) {
    // Checks money and cash, then energy, then the bag, and stops at the first lack, so the player
    // gets one message at a time. If both money and cash are short, he hears of the money.
    const User& user = User::instance();
    const BookCosts costs = practiceCosts(level);
    if (user.money() < costs.money || user.cash() < costs.cash) {
        tellPracticeStatus(user.money() < costs.money ? SSingleMakeResponse::FAIL_MONEY_NOT_ENOUGH
                                                      : SSingleMakeResponse::FAIL_CASH_NOT_ENOUGH);
        return false;
    }
    if (ConfirmModule::instance().energyNotEnough(std::int32_t(costs.energy))) return false;
    // The bag is full as soon as the count reaches the maximum: with room for 50, the 50th book
    // closes it.
    const bool isBagFull = std::ssize(user.userArtOfWarBooks) >= user.getMaxArtOfWarBagAmount();
    if (isBagFull) ConfirmModule::instance().artOfWarBookFull();
    return !isBagFull;
}

// Each uuid brings one of the thing. Money is not added: it is in the answer's total.
PracticeStep addArtOfWarMakeReward(std::int32_t level, const Productions& productions,
                                   const std::map<std::string, TeamProperties>& teamProperties) {
    User& user = User::instance();
    PracticeStep step{level, {}};
    // An unknown production or reward costs only its own entry; the others are still added.
    for (const auto& [productionId, info] : productions) {
        const auto production = ArtOfWarManager::instance().readProductionData(productionId);
        const auto reward = production && info ? production->readRewardData(info->rewardId) : nullptr;
        if (!reward) {
            Utility::warnStatic("ArtOfWarModule", "An unknown reward of " + productionId);
            continue;
        }
        // The card is made before money is sorted out below, so that money won is displayed though
        // it isn't added here.
        step.cards.push_back(reward->readShareCardData());
        if (reward->type == Constant::CURRENCY_TYPE_MONEY) continue;
        for (const std::string& uuid : info->uuidlist) {
            user.addRewardData(*reward, 1, uuid);
            // Works only after addRewardData, since the book is looked up in the user's bag by the
            // uuid it has just been given there.
            if (const auto book = user.readArtOfWarBook(uuid))
                book->teamProperties = lookUp(teamProperties, uuid);
        }
    }
    return step;
}

// Uses the same type as the costs, in the same order of money, cash and energy, so that the view
// can set one against the other.
BookCosts ownMeans() {
    const User& user = User::instance();
    return {user.money(), user.cash(), user.energy()};
}

// Serves both kinds of answer, which share these four fields. The values are new totals that
// overwrite the old ones, so call it once the rewards are in.
template <class Answer>
void takePracticeTotals(const Answer& answer, const char* cashReason) {
    User& user = User::instance();
    user.setCash(answer.cash, cashReason);
    user.setMoney(answer.money);
    user.setEnergy(answer.energy);
    user.artOfWarMakes = answer.artOfWarMakes;
}

}  // namespace

// Null without a screen or without a practice view in it. Answers can arrive after the player has
// left, so the callers check for that.
std::shared_ptr<ArtOfWarPractice> ArtOfWarModule::wheel() {
    const auto panel = screen();
    return panel ? panel->artOfWarPractice() : nullptr;
}

void ArtOfWarModule::showPractice() {
    auto& view = showScreen().showArtOfWarPractice();
    view.setAllPracticeTimes(ArtOfWarManager::instance().singleMakeTimes);
    // Levels count from 1, and LEVEL_AMOUNT itself is the last of them.
    for (int level = 1; level <= ArtOfWarPractice::LEVEL_AMOUNT; ++level)
        view.setPracticeNeed(level, practiceCosts(level));
    refreshPractice();
}

// A display that is running counts by itself, and ends here.
void ArtOfWarModule::refreshPractice() {
    const auto view = wheel();
    // Leaves a view alone that is showing rewards; onClickAllPracticeAniStop calls this again when
    // a display has stopped.
    if (!view || view->isShowingRewards()) return;
    const User& user = User::instance();
    view->setPracticeIsEnabled(user.artOfWarMakes);
    view->setArtOfWarBookNum(std::int32_t(user.userArtOfWarBooks.size()), user.getMaxArtOfWarBagAmount());
    refreshUserHave();
}

// A series counts its costs by itself.
void ArtOfWarModule::refreshUserHave() {
    const auto view = wheel();
    if (view && !view->isShowingSeries()) view->setUserHave(ownMeans(), User::instance().energyMax());
}

void ArtOfWarModule::endPractice() {
    if (const auto view = wheel()) view->endPractice();
}

// ---------------------------------------------------------------- once

void ArtOfWarModule::onClickMakeBook(const ArtOfWarPracticeEvent& event) {
    // The practice type of the event is the level. A practice that can't go ahead has to be ended
    // in the view as well, here and in makeResponse.
    if (!canPractise(event.practiceType)) return endPractice();
    CArtOfWarMakeRequest request;
    request.artOfWarMakeLevel = event.practiceType;
    NetMessageHelper::sendMsg(request, {this, &ArtOfWarModule::endPractice});
}

void ArtOfWarModule::makeResponse(const SArtOfWarMakeResponse& answer) {
    // A success without any production is handled like a refusal: neither rewards nor totals are
    // booked.
    if (answer.status != SArtOfWarMakeResponse::MAKE_SUCCESS || answer.productionId.empty()) {
        logRefusal("practise", answer.status);
        return endPractice();
    }
    auto step = addArtOfWarMakeReward(answer.type, answer.productionId, answer.bookTeamProperties);
    takePracticeTotals(answer, Constant::CHANGE_CASH_TYPE_ARTOFWARMAKE);
    if (const auto view = wheel()) view->setPracticeGetReward(std::move(step));
    // Called directly because refreshPractice would turn back from a view that is showing rewards,
    // and the means should change for a single practice even then.
    refreshUserHave();
}

// ---------------------------------------------------------------- a series at one touch

void ArtOfWarModule::onClickSingleMake() {
    const User& user = User::instance();
    // Tested at the level that highMakeType gives for this player. The request itself names no
    // level.
    if (!canPractise(user.highMakeType())) return;
    if (user.level >= ArtOfWarManager::instance().needLevel)
        return NetMessageHelper::sendMsg(CSingleMakeRequest());
    ConfirmModule::instance().tell(StringTable::ARTOFWAR_BOOK_PRACTICE_TITLE,
                                   StringTable::ARTOFWAR_BOOK_PRACTICE_ERROR_LEVEL_NOT_ENOUGH);
}

void ArtOfWarModule::singleMakeResponse(const SSingleMakeResponse& answer) {
    // Kept for onClickAllPracticeAniStop, which tells it only after the display has run.
    singMakeStatus_ = answer.status;
    // Has to be read before the loop, as the rewards may change these sums.
    const BookCosts before = ownMeans();
    std::vector<PracticeStep> steps;
    std::int32_t failureOfLast = SSingleMakeResponse::SUCCESS;
    for (const auto& attempt : answer.rewards) {
        if (!attempt || attempt->type < 1 || attempt->type > ArtOfWarPractice::LEVEL_AMOUNT) {
            Utility::warn(*this, "A practice of no known level is skipped.");
        } else if (attempt->status == SSingleMakeResponse::SUCCESS) {
            // Compares addresses to recognise the last attempt, which works because the loop
            // variable is a reference into the list. A failure further up is passed over; one at
            // the end says why the series broke off.
            steps.push_back(addArtOfWarMakeReward(attempt->type, attempt->rewards, attempt->adTeamProperty));
        } else if (&attempt == &answer.rewards.back()) {
            failureOfLast = attempt->status;
        }
    }
    // After the rewards: gold or energy among them is in the totals already.
    takePracticeTotals(answer, Constant::CHANGE_CASH_TYPE_ARTOFWARSINGLEMAKE);

    const auto view = wheel();
    if (!view) return;
    // The display runs only if something was won and the last attempt didn't fail. After two
    // successes and a third attempt without enough energy, both rewards are booked, but the page
    // is just refreshed and the energy dialog opens.
    if (!steps.empty() && failureOfLast == SSingleMakeResponse::SUCCESS) {
        view->setUserHave(before, User::instance().energyMax());  // the display counts down from there
        return view->setAllPracticeGetReward(std::move(steps));
    }
    refreshPractice();
    // Without any attempt the status of the whole answer has to explain it. If attempts came but
    // none of them set a failure, nothing is told.
    tellPracticeStatus(answer.rewards.empty() ? answer.status : failureOfLast);
}

void ArtOfWarModule::onClickAllPracticeAniStop(const ArtOfWarPracticeEvent& event) {
    // Brings the book count and the means up to date, which were held back while the display ran.
    refreshPractice();
    if (event.isShowTips && screen()) tellPracticeStatus(singMakeStatus_);
}

}  // namespace talvek
