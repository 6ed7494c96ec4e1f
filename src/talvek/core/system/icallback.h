#pragma once

#include "stage/callback.h"
#include "talvek/core/system/message.h"

namespace talvek {

// Where a message can go: any object with an operation `callback(Message&)`, which is how modules, panels and
// lists hear of things. It is written `this` where one is asked for. Like every callback it never reaches an
// object that is gone.
class ICallback : public stage::Callback<void(Message&)> {
  public:
    using Callback::Callback;

    template <class Receiver>
    requires requires(Receiver& receiver, Message& message) { receiver.callback(message); }
    ICallback(Receiver* receiver) : Callback(receiver, &Receiver::callback) {}
};

}  // namespace talvek
