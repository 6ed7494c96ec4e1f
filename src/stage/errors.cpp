#include "stage/errors.h"

#include <cstdio>
#include <utility>

#include "stage/log.h"

namespace stage {

namespace {
std::vector<std::string_view> running;  // the game runs on one thread
std::string whereItArose;               // filled by the innermost note that an exception passes

std::string joined() {
    std::string text;
    for (auto what : running) text.append(text.empty() ? "" : " > ").append(what);
    return text.empty() ? "start" : text;
}
}  // namespace

Running::Running(std::string_view what) : exceptions_(std::uncaught_exceptions()) {
    if (exceptions_ == 0) whereItArose.clear();  // left by an exception that its own code dealt with
    running.push_back(what);
}

Running::~Running() {
    if (std::uncaught_exceptions() > exceptions_ && whereItArose.empty()) whereItArose = joined();
    running.pop_back();
}

void Errors::listen(Callback<Report> listener) {
    std::erase_if(listeners_, [&](const auto& known) { return !known || known.sameAs(listener); });
    listeners_.push_back(std::move(listener));
}

void Errors::report(const std::string& message) {
    send(message, joined());
}

void Errors::caught(const std::string& message) {
    auto trail = std::exchange(whereItArose, {});
    send(message, trail.empty() ? joined() : trail);
}

void Errors::send(const std::string& message, const std::string& trail) {
    std::fprintf(stderr, "error: %s\n  in %s\n", printable(message).c_str(), printable(trail).c_str());
    if (sending_) return;  // a listener that fails must not report itself for ever
    sending_ = true;
    auto listeners = listeners_;
    for (const auto& listener : listeners) {
        try {
            listener(message, trail);
        } catch (const std::exception& error) {
            std::fprintf(stderr, "error: an error listener failed: %s\n", printable(error.what()).c_str());
        } catch (...) {  // it has reported it, and that report has been printed
        }
    }
    sending_ = false;
}

}  // namespace stage
