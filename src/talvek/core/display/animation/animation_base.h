#pragma once

#include <memory>
#include <string>

#include "stage/node.h"
#include "talvek/core/display/display_event.h"
#include "talvek/core/system/event_dispatcher.h"

namespace talvek {

// Something that plays on a drawn thing: a card that falls, a panel that flies in. Whoever wants to know how
// it goes registers for one of its effect events. It moves its content and never owns it: the content belongs
// to the tree, and the animation ends when the content is gone.
//
// Animations are made with std::make_shared. One that plays lives until it ends, even if nobody holds it.
class AnimationBase : public stage::Listener, public std::enable_shared_from_this<AnimationBase> {
  public:
    static constexpr auto EFFECT_EVENT_STARTED = "effect_started";
    static constexpr auto EFFECT_EVENT_ENDED = "effect_ended";    // an XmlAnimation came to its end by itself
    static constexpr auto EFFECT_EVENT_STOPED = "effect_stoped";  // any other end, and all ends of the others
    static constexpr auto EFFECT_EVENT_PAUSED = "effect_paused";
    static constexpr auto EFFECT_EVENT_RESUMED = "effect_resumed";
    static constexpr auto EFFECT_EVENT_AFTER_LAST_FRAME = "effect_after_last_frame";  // an XmlAnimation loops

    virtual void start() = 0;
    virtual void stop() = 0;
    virtual void resume() = 0;
    virtual void pause() = 0;
    void replay();
    virtual void destroy() = 0;
    virtual bool isPlaying() const = 0;

    // One receiver for each event; a second one takes the place of the first.
    void addCallback(const std::string& msgID, ICallback callback);
    void removeCallback(const std::string& msgID);
    void clearAllCallback();
    bool hasCallback(const std::string& type) const;

  protected:
    explicit AnimationBase(bool isSilent) : isSilent_(isSilent) {}

    bool isSilent() const { return isSilent_; }
    // Tells the event's receiver, if there is one and the animation isn't silent.
    void notify(DisplayEvent& event, const char* id);

    // While it plays, the world holds the animation. Whatever may end it and goes on afterwards takes hold of
    // it first.
    void setPlaying(bool playing);
    std::shared_ptr<AnimationBase> hold() { return weak_from_this().lock(); }

  private:
    EventDispatcher callbacks_;
    bool isSilent_;
};

}  // namespace talvek
