#pragma once

#include <vector>

#include "stage/callback.h"

namespace talvek {

// Something that any number of others may want to know. Whoever tells it doesn't know them.
template <class... Arguments>
class Notice {
  public:
    using Callback = stage::Callback<void(Arguments...)>;

    void add(Callback callback) {
        std::erase_if(callbacks_, [&](const Callback& known) { return !known || known.sameAs(callback); });
        callbacks_.push_back(std::move(callback));
    }
    void operator()(Arguments... arguments) const {
        const auto callbacks = callbacks_;  // one of them may add another
        for (const Callback& callback : callbacks) callback(arguments...);
    }

  private:
    std::vector<Callback> callbacks_;
};

}  // namespace talvek
