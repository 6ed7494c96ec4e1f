#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "stage/callback.h"
#include "stage/world.h"
#include "talvek/core/system/message.h"
#include "talvek/core/system/player_scope.h"

namespace talvek {

class DisplayBase;

// The base of every feature: what happens when the player taps something there, or when the server has news
// of it. A module lists its handlers in its constructor, and nowhere else: from that list it is connected to
// the screens and to the game server.
//
//     TALVEK_MODULE(HeroLevelUpModule)
//
//     HeroLevelUpModule::HeroLevelUpModule() {
//         addCallback(MessageType::S_HERO_ADD_EXP_REPONSE, &HeroLevelUpModule::onLevelUp);
//         addCallback(PanelHeroLvup::EVENT_RETURN, &HeroLevelUpModule::onReturn);
//     }
//     void HeroLevelUpModule::onLevelUp(const SHeroAddExpResponse& answer) { … }
class Module : public stage::Listener {
  public:
    // Runs the handler of the message's id.
    virtual void callback(Message& message);

    // Registers the module on the UI root for the events that it has listed.
    virtual void initModule(DisplayBase& ui);
    // The server's messages that it has listed.
    const std::vector<std::int32_t>& messageNumbers() const { return numbers_; }

  protected:
    // A message number or an event name.
    struct MessageId {
        MessageId(const char* event) : text(event) {}
        MessageId(std::string_view event) : text(event) {}
        MessageId(std::string event) : text(std::move(event)) {}
        MessageId(std::int32_t message) : text(std::to_string(message)), number(message) {}

        std::string text;
        std::int32_t number = 0;  // 0 for an event
    };

    // Each takes the place of an earlier handler of that id. A handler takes the message's own class, or
    // nothing.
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
        addCallback(std::move(type), [this, handler] { (static_cast<Object*>(this)->*handler)(); });
    }
    void addCallback(MessageId type, std::function<void()> handler);

  private:
    using Handler = std::function<bool(Message&)>;  // false for a message of another class

    void add(MessageId type, Handler handler);

    std::unordered_map<std::string, Handler> handlers_;
    std::vector<std::string> events_;
    std::vector<std::int32_t> numbers_;
};

// A module's entry in the list of all modules, which the macros below make.
struct ModuleClass {
    ModuleClass(std::string_view name, Module& (*instance)());
    static std::span<const ModuleClass> all();

    std::string_view name;
    Module& (*instance)();
};

}  // namespace talvek

// Stands in the module's source file, and defines its `static Class& instance()`. The module belongs to the
// player: when another one logs in, it is dropped with all that it holds, and a new one is made.
#define TALVEK_MODULE(Class) TALVEK_MODULE_IN(Class, talvek::PlayerScope::get<Class>())
// For the few modules that work before a player is there, and outlast him.
#define TALVEK_LASTING_MODULE(Class) TALVEK_MODULE_IN(Class, stage::World::current().get<Class>())

#define TALVEK_MODULE_IN(Class, place)                      \
    Class& Class::instance() {                              \
        return place;                                       \
    }                                                       \
    static const talvek::ModuleClass entryOf##Class(#Class, \
                                                    []() -> talvek::Module& { return Class::instance(); });
