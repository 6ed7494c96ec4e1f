#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <vector>

#include "stage/callback.h"

namespace stage {

// What is being run right now, outermost first: "frame > GlobalTimer > HeroModule: 1003005". Every dispatcher
// notes itself and what it calls, so an error can say where it arose. The text lives as long as the note.
class Running {
  public:
    explicit Running(std::string_view what);
    ~Running();
    Running(const Running&) = delete;
    Running& operator=(const Running&) = delete;

  private:
    int exceptions_;
};

// Thrown in place of an error that has been reported already and still has to end what was going on.
struct Reported {};

// An exception ends the handler in which it arose, is reported here once, and the program goes on with the
// next one. Whoever wants to know (the log, the report to the server) listens.
class Errors {
  public:
    using Report = void(const std::string& message, const std::string& trail);

    void listen(Callback<Report> listener);
    void report(const std::string& message);

    // Runs a handler. False when it threw; the error has been reported then.
    template <class Handler>
    bool guard(std::string_view what, Handler&& handler) {
        try {
            Running running(what);
            handler();
            return true;
        } catch (const Reported&) {
        } catch (const std::exception& error) {
            caught(error.what());
        } catch (...) {
            caught("an unknown error");
        }
        return false;
    }

  private:
    void caught(const std::string& message);
    void send(const std::string& message, const std::string& trail);

    std::vector<Callback<Report>> listeners_;
    bool sending_ = false;
};

}  // namespace stage
