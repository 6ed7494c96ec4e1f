#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/guide/guide_data.h"
#include "talvek/skill/skill_data.h"
#include "talvek/user/user.h"
#include "talvek/user/user_data.h"
#include "talvek/user/user_notices.h"

// What the player gains and spends: money, cash, loyalty and points, energy, experience.
namespace talvek {
namespace {

UserNotices& notices() {
    return stage::World::current().get<UserNotices>();
}

// Nothing when it would fall below 0.
std::optional<int32_t> sumUpTo(int32_t most, int32_t held, int32_t difference) {
    const std::int64_t sum = std::int64_t{held} + difference;
    if (sum < 0) return std::nullopt;
    return static_cast<int32_t>(std::min<std::int64_t>(sum, most));
}

// Whatever shows them unlocks them at that level; the table of levels comes with the tutorial's data.
constexpr const char* featuresThatOpen[] = {
    "GUIDE_QUALITY", "GUIDE_STRENGTHEN", "GUIDE_FRAGMENT",    "GUIDE_REWARD",       "GUIDE_RANK",
    "GUIDE_MALL",    "GUIDE_PVP",        "GUIDE_BATTLE_HERO", "GUIDE_BATTLE_EVENT",
};

}  // namespace

void User::setMoney(int32_t money) {
    money_ = money;
    notices().topBarChanged();
}

void User::setLoyalty(int32_t loyalty) {
    loyalty_ = loyalty;
    notices().topBarChanged();
}

void User::setCash(int32_t cash, const std::string& reason, int32_t amount) {
    const int32_t before = cash_;
    cash_ = cash;
    if (before > cash) {
        notices().cashSpent(reason, amount, (double(before) - cash) / std::max(amount, 1));
    } else if (before < cash && reason != Constant::CHANGE_CASH_TYPE_INPOUR) {
        notices().cashGiven(cappedAmount(std::int64_t{cash} - before));
    }
    notices().topBarChanged();
}

bool User::changeMoney(int32_t difference) {
    const auto sum = sumUpTo(MAX_MONEY, money_, difference);
    if (sum) setMoney(*sum);
    return sum.has_value();
}

bool User::changeCash(int32_t difference, const std::string& reason, int32_t amount) {
    const auto sum = sumUpTo(MAX_CASH, cash_, difference);
    if (sum) setCash(*sum, reason, amount);
    return sum.has_value();
}

bool User::changeLoyalty(int32_t difference) {
    const auto sum = sumUpTo(MAX_LOYALTY, loyalty_, difference);
    if (sum) setLoyalty(*sum);
    return sum.has_value();
}

bool User::changePvpPoint(int32_t difference) {
    const auto sum = sumUpTo(MAX_PVP_POINT, pvpPoint_, difference);
    if (sum) pvpPoint_ = *sum;
    return sum.has_value();
}

int32_t User::energyMax() const {
    const auto rules = userData();
    return rules ? rules->mostEnergy(rankData().get()) : 0;
}

void User::setEnergy(int32_t energy) {
    energy_ = energy;
    notices().topBarChanged();
}

void User::changeEnergy(int32_t difference, AboveMaximum mayRise) {
    const std::int64_t most =
        mayRise == AboveMaximum::yes ? std::numeric_limits<int32_t>::max() : std::max(energy_, energyMax());
    const std::int64_t sum = std::int64_t{energy_} + difference;
    setEnergy(static_cast<int32_t>(std::clamp<std::int64_t>(sum, 0, most)));
}

// Anew after each login, since the server counts the seconds from there as well. A client that is ahead by a
// part of one gains a point that the server's next answer takes away again.
void User::startEnergyClock() {
    GlobalTimer::instance().removeCallback(energyClock_);
    lastEnergyRefreshTime_ = stage::World::current().get<stage::Clock>().milliseconds();
    energyClock_ = GlobalTimer::instance().addCallback({this, &User::refreshEnergyRecTime}, 1000,
                                                       GlobalTimer::Repeat::loopFromLast);
}

// Whole seconds, and what is left of one counts the next time: a countdown that lags behind the server's
// would gain a point that was lost there while the energy was full.
void User::refreshEnergyRecTime() {
    const double now = stage::World::current().get<stage::Clock>().milliseconds();
    const int32_t seconds =
        toInteger((now - lastEnergyRefreshTime_) / Constant::MILLISECOND_PER_SECOND + 1e-6);
    lastEnergyRefreshTime_ += seconds * Constant::MILLISECOND_PER_SECOND;
    std::int64_t left = std::int64_t{energyRecTime} - seconds;

    const auto design = userData();
    if (left <= 0 && design && design->timePerEnergy > 0) {
        const std::int64_t gained = -left / design->timePerEnergy + 1;
        left += gained * design->timePerEnergy;
        changeEnergy(cappedAmount(gained));
    }
    energyRecTime = cappedAmount(left);
    notices().topBarChanged();
}

bool User::changeExp(int32_t gain) {
    const auto design = userData();
    if (!design || gain <= 0 || level >= design->lvMax) {
        Utility::debug(*this, "No experience gained: " + std::to_string(gain));
        return false;
    }
    std::int64_t remaining = std::int64_t{experience} + gain;
    while (level < design->lvMax) {
        const int32_t needed = design->readExp(level);
        if (needed < 0 || remaining < needed) break;
        remaining -= needed;
        reachNextLevel();
    }
    experience = level == design->lvMax ? 0 : toInteger(static_cast<double>(remaining));
    notices().topBarChanged();
    notices().lineupPowerChanged();
    return true;
}

void User::reachNextLevel() {
    ++level;
    notices().levelReached(level);
    const auto& openLevels = GuideManager::instance().mapOpenLevel;
    for (const char* feature : featuresThatOpen) {
        const auto* openLevel = findIn(openLevels, std::string(feature));
        if (openLevel && *openLevel == level) notices().featureOpened(feature);
    }
    if (level == std::min(ArtOfWarManager::instance().needLevel, LeaderSkillManager::instance().levelLimit)) {
        notices().featureOpened(UserNotices::HERO_SKILL);
    }
    if (const auto design = userData()) changeEnergy(design->readLvupEnergy(level - 1));
}

}  // namespace talvek
