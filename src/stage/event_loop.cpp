#include "stage/event_loop.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include <boost/asio/io_context.hpp>

#include "stage/errors.h"
#include "stage/world.h"

namespace stage {

EventLoop::EventLoop() : context_(std::make_unique<boost::asio::io_context>()) {}

EventLoop::~EventLoop() = default;

bool EventLoop::poll() {
    auto& errors = World::current().get<Errors>();
    bool active = true;  // a handler that fails has run, too, and others may wait behind it
    errors.guard("EventLoop", [&] {
        context_->restart();
        active = context_->poll() > 0;
    });
    ++walks_;
    // Handlers may add members, which the walk then reaches too.
    for (size_t i = 0; i < members_.size(); ++i) {
        errors.guard("EventLoop", [&] {
            if (members_[i] && members_[i]->poll()) active = true;
        });
    }
    if (--walks_ == 0) std::erase(members_, nullptr);
    return active;
}

bool EventLoop::busy() const {
    return std::ranges::any_of(members_, [](const Member* member) { return member && member->busy(); });
}

bool EventLoop::settle(double limitMilliseconds) {
    using namespace std::chrono;
    // A silent server would otherwise cost every frame of a test the whole limit.
    const auto limit = [&] { return waitedInVain_ ? std::min(limitMilliseconds, 2.0) : limitMilliseconds; };
    double waited = 0;
    for (auto last = steady_clock::now(); waited < limit();) {
        if (poll()) {
            waitedInVain_ = false;
        } else if (!busy()) {
            return true;
        } else {
            std::this_thread::sleep_for(microseconds(50));
        }
        // A longer round means that the machine is busy with others, and what is awaited lacks that time too.
        const auto now = steady_clock::now();
        waited += std::min(duration<double, std::milli>(now - last).count(), 1.0);
        last = now;
    }
    waitedInVain_ = true;
    return false;
}

EventLoop::Member::Member() : loop_(World::current().get<EventLoop>().shared_from_this()) {
    loop_->members_.push_back(this);
}

EventLoop::Member::~Member() {
    auto& members = loop_->members_;
    const auto place = std::ranges::find(members, this);
    if (loop_->walks_ > 0) {
        *place = nullptr;
    } else {
        members.erase(place);
    }
}

}  // namespace stage
