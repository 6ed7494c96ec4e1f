#pragma once

#include <string_view>

namespace talvek {

// The body of an operation that others call already and nobody has built yet. It says so once in the log and
// returns nothing: none, 0, an empty text.
//
//     int RankModule::paradeAmount() { return notBuilt("RankModule.paradeAmount"); }
struct NotBuilt {
    template <class Result>
    operator Result() const {
        return Result();
    }
};
NotBuilt notBuilt(std::string_view operation);

}  // namespace talvek
