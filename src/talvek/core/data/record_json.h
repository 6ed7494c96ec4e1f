#pragma once

#include <stdexcept>

#include <nlohmann/json_fwd.hpp>

#include "talvek/core/record.h"

// Records as people write and read them: design data, sample players, what a tool prints.
//
//     { "class": "talvek.hero.HeroManager", "mapDesignData": { "hero_01": { "name": "Guan", "lvMax": 60 } } }
//
// Members that are left out keep their defaults. A nested record needs "class" only where it is of another
// class than its member asks for.
namespace talvek {

// Tells where in the text the mistake stands: "mapDesignData.hero_01.lvMax: …".
class JsonError : public std::runtime_error {
  public:
    using std::runtime_error::runtime_error;
};

nlohmann::ordered_json toJson(const Record& record);
nlohmann::ordered_json toJson(const Value& value);

// Members and classes that nobody knows. People make spelling mistakes, but what an earlier version of the
// program has saved may hold some that have gone since.
enum class UnknownMembers { refused, skipped };

// The class is the one that "class" names, by alias or by name, else the given one. Throws a JsonError for a
// value that doesn't fit.
std::shared_ptr<Record> recordFromJson(const nlohmann::ordered_json& json,
                                       const RecordClass* expected = nullptr,
                                       UnknownMembers unknown = UnknownMembers::refused);

template <class R>
std::shared_ptr<R> recordFromJson(const nlohmann::ordered_json& json,
                                  UnknownMembers unknown = UnknownMembers::refused) {
    return std::static_pointer_cast<R>(recordFromJson(json, &R::classDescription(), unknown));
}

}  // namespace talvek
