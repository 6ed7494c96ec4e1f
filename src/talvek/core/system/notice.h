#pragma once

#include <algorithm>
#include <vector>

#include "stage/callback.h"

namespace talvek {

// Something that any number of others may want to know. Whoever tells it doesn't know them.
template <class... Arguments>
class Notice {
  public:
    using Callback = stage::Callback<void(Arguments...)>;

    // Those with a lower turn are told first, and those with the same turn as they were added.
    void add(Callback callback, int turn = 0) {
        std::erase_if(listeners_, [&](const Listener& known) {
            return !known.callback || known.callback.sameAs(callback);
        });
        const auto place = std::ranges::upper_bound(listeners_, turn, {}, &Listener::turn);
        listeners_.insert(place, {turn, std::move(callback)});
    }
    void operator()(Arguments... arguments) const {
        const auto listeners = listeners_;  // one of them may add another
        for (const Listener& listener : listeners) listener.callback(arguments...);
    }

  private:
    struct Listener {
        int turn;
        Callback callback;
    };

    std::vector<Listener> listeners_;
};

}  // namespace talvek
