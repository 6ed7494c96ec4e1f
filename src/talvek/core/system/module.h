#pragma once

#include <functional>
#include <string>
#include <unordered_map>

#include "stage/callback.h"
#include "talvek/core/system/message.h"

namespace talvek {

class DisplayBase;

// The base of every feature: what happens when the player taps something there, or when the server has news
// of it. A module lists its handlers in its constructor, by message number or by the name of a panel's event,
// and each handler takes the message's own class:
//
//     HeroLevelUpModule::HeroLevelUpModule() {
//         addCallback(MessageType::S_HERO_ADD_EXP_REPONSE, &HeroLevelUpModule::onLevelUp);
//         addCallback("event_panel_herolvup_return", &HeroLevelUpModule::onReturn);
//     }
//     void HeroLevelUpModule::onLevelUp(SHeroAddExpResponse& answer) { … }
class Module : public stage::Listener {
  public:
    // Runs the handler of the message's id.
    virtual void callback(Message& message);

    // Here a module registers itself on the UI root for the events that it handles.
    virtual void initModule(DisplayBase&) {}

    // Another player has logged in: whatever is still known of the last one goes.
    virtual void forgetPlayer() {}

  protected:
    // A message number or an event name.
    struct MessageId : std::string {
        using std::string::string;
        MessageId(std::string name) : std::string(std::move(name)) {}
        MessageId(std::int32_t number) : std::string(std::to_string(number)) {}
    };

    // Takes the place of an earlier handler of that id.
    template <class Object, class Own>
    void addCallback(MessageId type, void (Object::*handler)(Own&)) {
        add(std::move(type), [this, handler](Message& message) {
            auto* own = dynamic_cast<std::remove_const_t<Own>*>(&message);
            if (own) (static_cast<Object*>(this)->*handler)(*own);
            return own != nullptr;
        });
    }
    template <class Object>
    void addCallback(MessageId type, void (Object::*handler)()) {
        add(std::move(type), [this, handler](Message&) {
            (static_cast<Object*>(this)->*handler)();
            return true;
        });
    }

  private:
    using Handler = std::function<bool(Message&)>;  // false for a message of another class

    void add(MessageId type, Handler handler);

    std::unordered_map<std::string, Handler> handlers_;
};

}  // namespace talvek
