#pragma once

#include <concepts>

#include "stage/callback.h"
#include "talvek/core/system/message.h"

namespace talvek {

// Where a message can go: any object with an operation `callback(Message&)`, which is how modules, panels and
// lists hear of things. It is written `this` where one is asked for. A single method serves as well, and may
// take the message's own class: `{this, &PanelMail::onRow}`. Like every callback it never reaches an object
// that is gone.
class ICallback : public stage::Callback<void(Message&)> {
  public:
    using Callback::Callback;

    template <class Receiver>
    requires requires(Receiver& receiver, Message& message) { receiver.callback(message); }
    ICallback(Receiver* receiver) : Callback(receiver, &Receiver::callback) {}

    template <class Receiver, class Object, std::derived_from<Message> Own>
    requires(!std::same_as<Own, Message>) ICallback(Receiver* receiver, void (Object::*method)(Own&))
        : Callback(receiver, typeid(Own).name(), [receiver, method](Message& message) {
              if (auto* own = dynamic_cast<Own*>(&message)) (receiver->*method)(*own);
          }) {}
};

}  // namespace talvek
