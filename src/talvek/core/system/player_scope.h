#pragma once

#include <memory>
#include <typeindex>
#include <utility>
#include <vector>

namespace talvek {

// Holds whatever belongs to the player who is logged in: `User`, the features' modules, and any other object
// that is asked for here. When another player logs in, all of it is dropped at once, so no feature has to
// remember what to forget. A reconnection of the same player drops nothing.
//
//     auto& seen = PlayerScope::get<SeenOffers>();
class PlayerScope {
  public:
    ~PlayerScope() { clear(); }

    // The player's one object of this class, made on first use.
    template <class Object>
    static Object& get() {
        if (void* const found = find(typeid(Object))) return *static_cast<Object*>(found);
        return *static_cast<Object*>(keep(typeid(Object), std::make_shared<Object>()));
    }

    // The newest object goes first.
    static void drop();

  private:
    static void* find(std::type_index type);
    static void* keep(std::type_index type, std::shared_ptr<void> object);
    void clear();

    std::vector<std::pair<std::type_index, std::shared_ptr<void>>> objects_;
};

}  // namespace talvek
