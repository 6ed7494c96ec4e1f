#pragma once

#include <cstddef>
#include <memory>
#include <vector>

namespace boost::asio {
class io_context;
}

namespace stage {

// Where everything arrives that the game waits for from outside: connections, downloads, sounds and pictures
// read beside the game. The frame loop polls it, so all handlers run on the game's thread and between two
// frames. Practice servers may share it; then one loop drives both ends of a connection.
class EventLoop : public std::enable_shared_from_this<EventLoop> {
  public:
    EventLoop();
    ~EventLoop();

    // Runs the handlers of all that has arrived. False when there was nothing.
    bool poll();

    // Whether something is still on its way. A connection that waits for an answer is not: nobody can tell
    // whether one will come.
    bool busy() const;

    // Polls until nothing is on its way any more; false when that took longer than the limit. Tests do so
    // before they step the clock, so that no answer comes late by accident. What was waited for in vain gets
    // only a moment from then on, until something arrives again.
    bool settle(double limitMilliseconds = 1000);

    // For servers, and for threads that hand over their results with boost::asio::post.
    boost::asio::io_context& context() { return *context_; }

    // Something that takes part in the current world's loop for as long as it lives.
    class Member {
      public:
        Member(const Member&) = delete;
        Member& operator=(const Member&) = delete;

      protected:
        Member();
        virtual ~Member();

        const std::shared_ptr<EventLoop> loop_;  // a member may outlive its world

      private:
        friend EventLoop;
        virtual bool poll() { return false; }
        virtual bool busy() const = 0;
    };

  private:
    std::unique_ptr<boost::asio::io_context> context_;
    std::vector<Member*> members_;  // null for one that left while the loop walked
    int walks_ = 0;
    bool waitedInVain_ = false;
};

}  // namespace stage
