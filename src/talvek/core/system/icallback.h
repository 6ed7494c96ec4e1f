#pragma once

#include <concepts>

#include "stage/callback.h"
#include "talvek/core/system/message.h"

namespace talvek {

// Where a message can go: any object with an operation `callback(Message&)`, which is how modules, panels and
// lists hear of things. It is written `this` where one is asked for. A single method or a lambda serves as
// well, and may ask for the message's own class; it doesn't hear of others: `{this, &PanelMail::onRow}`. Like
// every callback it never reaches an object that is gone.
class ICallback : public stage::Callback<void(Message&)> {
  public:
    using Callback::Callback;

    template <class Receiver>
        requires requires(Receiver& receiver, Message& message) { receiver.callback(message); }
    ICallback(Receiver* receiver) : Callback(receiver, &Receiver::callback) {}

    template <class Receiver, class Object, std::derived_from<Message> Own>
        requires(!std::same_as<Own, Message>)
    ICallback(Receiver* receiver, void (Object::*method)(Own&))
        : ICallback(receiver, typeid(Own).name(),
                    [receiver, method](Own& own) { (receiver->*method)(own); }) {}

    template <class Function>
        requires(!std::invocable<Function, Message&>)
    ICallback(const stage::Listener* object, std::string_view name, Function function)
        : Callback(object, name, takingOwn(function, &Function::operator())) {}

  private:
    template <class Function, class Own>
    static auto takingOwn(Function function, void (Function::*)(Own&) const) {
        return [function](Message& message) {
            if (auto* own = dynamic_cast<std::remove_const_t<Own>*>(&message)) function(*own);
        };
    }
};

}  // namespace talvek
