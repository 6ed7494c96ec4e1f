#include "talvek/game/net_message_helper.h"

#include <algorithm>

#include "stage/world.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/connection_notices.h"

namespace talvek {
namespace {

TCPLink& link() {
    return stage::World::current().get<TCPLink>();
}

ConnectionNotices& notices() {
    return stage::World::current().get<ConnectionNotices>();
}

bool haveCommon(const std::vector<std::int32_t>& one, const std::vector<std::int32_t>& other) {
    return std::ranges::find_first_of(one, other) != one.end();
}

}  // namespace

NetMessageHelper& NetMessageHelper::instance() {
    return stage::World::current().get<NetMessageHelper>();
}

NetMessageHelper::NetMessageHelper() {
    link().dispatcher().onHandled = {this, &NetMessageHelper::onHandled};
}

NetMessageHelper::WatchDog NetMessageHelper::startConnectWatchDog(double delay) {
    return instance().start({}, delay);
}

void NetMessageHelper::removeConnectWatchDog(WatchDog watchDog, Overlay overlay) {
    instance().end(watchDog, overlay);
}

void NetMessageHelper::send(std::shared_ptr<const NetMessage> request,
                            std::span<const std::int32_t> answers) {
    link().sendMsg(std::move(request));
    if (!answers.empty()) start({answers.begin(), answers.end()}, overlayDelay);
}

NetMessageHelper::WatchDog NetMessageHelper::start(std::vector<std::int32_t> answers, double delay) {
    auto& timer = GlobalTimer::instance();
    const WatchDog id = ++last_;
    if (delay > 0) {
        timer.addCallback({this, &NetMessageHelper::showOverlay}, delay, GlobalTimer::Repeat::once);
    } else {
        showOverlay();
    }
    Wait wait{id, std::move(answers)};
    if (link().isConnected()) {
        wait.connection = link().connectionNumber();
        wait.timeOut = timer.addCallback({this, "time-out", [this, id] { onTimeOut(id); }}, timeOut,
                                         GlobalTimer::Repeat::once);
    } else {
        Utility::debug(*this, "The connection is down; the time-out is not started.");
    }
    waits_.push_back(std::move(wait));
    return id;
}

void NetMessageHelper::end(WatchDog id, Overlay overlay) {
    auto& timer = GlobalTimer::instance();
    timer.removeAllCallback({this, &NetMessageHelper::showOverlay});
    if (overlay == Overlay::hide) notices().hideConnecting();
    const auto wait = std::ranges::find(waits_, id, &Wait::id);
    if (wait == waits_.end()) return;
    timer.removeCallback(wait->timeOut);
    waits_.erase(wait);
}

void NetMessageHelper::onHandled(const NetMessage& answer) {
    std::vector<std::int32_t> numbers{answer.msgNum};
    for (const Wait& wait : waits_) {
        if (std::ranges::find(wait.answers, answer.msgNum) != wait.answers.end()) {
            numbers.insert(numbers.end(), wait.answers.begin(), wait.answers.end());
        }
    }
    std::vector<WatchDog> ended;
    for (const Wait& wait : waits_) {
        if (haveCommon(wait.answers, numbers)) ended.push_back(wait.id);
    }
    for (const WatchDog id : ended) end(id, Overlay::hide);
}

void NetMessageHelper::onTimeOut(WatchDog id) {
    const auto wait = std::ranges::find(waits_, id, &Wait::id);
    if (wait == waits_.end()) return;
    if (wait->connection != link().connectionNumber()) {
        waits_.erase(wait);  // another connection has taken over since
        return;
    }
    end(id, Overlay::hide);
    link().disconnect();
    notices().askToReconnect();
}

void NetMessageHelper::showOverlay() {
    notices().showConnecting();
}

}  // namespace talvek
