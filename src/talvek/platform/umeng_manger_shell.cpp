#include "talvek/platform/umeng_manger_shell.h"

#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/util/utility.h"
#include "talvek/user/user_notices.h"

namespace talvek {

UmengMangerShell& UmengMangerShell::instance() {
    return stage::World::current().get<UmengMangerShell>();
}

void UmengMangerShell::init() {
    if (service_) return;
    auto& world = stage::World::current();
    service_ = world.get<stage::Extensions>().find(EXTENSION_ID);
    if (!service_) return;
    // No key and no channel: the service has its own.
    call("umeng_function_init", {true, std::string(), std::string()});
    Utility::debug(*this, service_->call("umeng_function_getDeviceInfo", {}));
    call("umeng_function_updateOnlineConfig");
    onResume();
    auto& root = world.get<stage::Stage>().root();
    root.listen(stage::on::pause, this, &UmengMangerShell::onPause);
    root.listen(stage::on::resume, this, &UmengMangerShell::onResume);
    listenToPlayer();
}

void UmengMangerShell::listenToPlayer() {
    auto& notices = stage::World::current().get<UserNotices>();
    notices.levelReached.add(
        {this, "level", [this](std::int32_t level) { setPlayerLevel(std::to_string(level)); }});
    notices.cashSpent.add({this, &UmengMangerShell::useCoin});
    notices.cashGiven.add({this, "bonus", [this](std::int32_t cash) { bonus(cash, BONUS_SOURCE_PLAYER); }});
}

void UmengMangerShell::call(std::string_view function,
                            const std::vector<stage::Extension::Argument>& arguments) {
    if (service_) service_->call(function, arguments);
}

void UmengMangerShell::flush() {
    call("umeng_function_flush");
}

void UmengMangerShell::onResume() {
    if (state_ == State::resumed) return;
    state_ = State::resumed;
    call("umeng_function_onResume");
}

void UmengMangerShell::onPause() {
    if (state_ == State::paused) return;
    state_ = State::paused;
    call("umeng_function_onPause");
    flush();
}

void UmengMangerShell::onKillProcess() {
    call("umeng_function_onKillProcess");
}

void UmengMangerShell::startLevel(const std::string& level) {
    call("umeng_function_startLevel", {level});
}

void UmengMangerShell::failLevel(const std::string& level) {
    call("umeng_function_failLevel", {level});
}

void UmengMangerShell::finishLevel(const std::string& level) {
    call("umeng_function_finishLevel", {level});
}

void UmengMangerShell::payForCoin(double money, double coin, int source) {
    call("umeng_function_pay", {money, coin, source});
    flush();
}

void UmengMangerShell::useCoin(const std::string& item, int num, double price) {
    call("umeng_function_use", {item, num, price});
}

void UmengMangerShell::bonus(int coin, int trigger) {
    call("umeng_function_bonus", {coin, trigger});
}

void UmengMangerShell::setPlayerInfo(const std::string& id, int age, int gender, const std::string& source) {
    call("umeng_function_setPlayerInfo", {id, age, gender, source});
}

void UmengMangerShell::setPlayerLevel(const std::string& level) {
    call("umeng_function_setPlayerLevel", {level});
}

}  // namespace talvek
