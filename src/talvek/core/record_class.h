#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "talvek/core/value.h"

// The tables behind TALVEK_RECORD (see record.h): what a member's type is and how to reach into it. There is
// one description for each type that members have, not for each class, which keeps 500 classes quick to
// build.
namespace talvek {

struct RecordClass;
using ClassDescription = const RecordClass& (*)();

enum class TypeKind : std::uint8_t {
    Flag,
    Integer,
    Real,
    Text,
    Date,
    Bytes,
    Any,
    Record,
    Optional,
    List,
    FlagList,  // std::vector<bool>, whose entries have no addresses
    Map,
};

struct SeenRecord {
    const Record* record = nullptr;
    bool isShared = false;  // somebody else holds it too
};

// Only the entries that its kind needs are set.
struct TypeDescription {
    TypeKind kind;
    const TypeDescription* element = nullptr;  // of an optional, a list or a map
    std::size_t elementSize = 0;

    ClassDescription recordClass = nullptr;
    std::shared_ptr<Record> (*getRecord)(const void* member) = nullptr;
    SeenRecord (*seeRecord)(const void* member) = nullptr;
    void (*setRecord)(void* member, std::shared_ptr<Record> record) = nullptr;  // of that class, or null

    const void* (*seeOptional)(const void* member) = nullptr;       // null when it holds nothing
    void* (*setOptional)(void* member, bool holdsValue) = nullptr;  // gives the value to fill

    std::size_t (*listSize)(const void* member) = nullptr;
    const void* (*listEntries)(const void* member) = nullptr;
    void* (*resizeList)(void* member, std::size_t size) = nullptr;  // gives the first entry

    std::size_t (*mapSize)(const void* member) = nullptr;
    void (*visitMap)(const void* member, void* context,
                     void (*visit)(void* context, const std::string& key, const void* value)) = nullptr;
    void* (*mapEntry)(void* member, std::string_view key) = nullptr;  // made when missing
    void (*clearMap)(void* member) = nullptr;
};

template <class T>
struct DescriptionOf;

template <class T>
inline constexpr TypeDescription typeDescription = DescriptionOf<T>::make();

template <TypeKind kind>
struct PlainDescription {
    static constexpr TypeDescription make() { return {.kind = kind}; }
};
template <>
struct DescriptionOf<bool> : PlainDescription<TypeKind::Flag> {};
template <>
struct DescriptionOf<std::int32_t> : PlainDescription<TypeKind::Integer> {};
template <>
struct DescriptionOf<double> : PlainDescription<TypeKind::Real> {};
template <>
struct DescriptionOf<std::string> : PlainDescription<TypeKind::Text> {};
template <>
struct DescriptionOf<Date> : PlainDescription<TypeKind::Date> {};
template <>
struct DescriptionOf<ByteArray> : PlainDescription<TypeKind::Bytes> {};
template <>
struct DescriptionOf<Value> : PlainDescription<TypeKind::Any> {};
template <>
struct DescriptionOf<std::vector<bool>> : PlainDescription<TypeKind::FlagList> {};

template <class R>
struct DescriptionOf<std::shared_ptr<R>> {
    using Member = std::shared_ptr<R>;
    static constexpr TypeDescription make() {
        return {
            .kind = TypeKind::Record,
            .recordClass = []() -> const RecordClass& { return R::classDescription(); },
            .getRecord = [](const void* member) -> std::shared_ptr<Record> {
                return *static_cast<const Member*>(member);
            },
            .seeRecord = [](const void* member) -> SeenRecord {
                const auto& record = *static_cast<const Member*>(member);
                return {record.get(), record.use_count() > 1};
            },
            .setRecord =
                [](void* member, std::shared_ptr<Record> record) {
                    *static_cast<Member*>(member) = std::static_pointer_cast<R>(std::move(record));
                },
        };
    }
};

template <class T>
struct DescriptionOf<std::optional<T>> {
    using Member = std::optional<T>;
    static constexpr TypeDescription make() {
        return {
            .kind = TypeKind::Optional,
            .element = &typeDescription<T>,
            .seeOptional = [](const void* member) -> const void* {
                const auto& optional = *static_cast<const Member*>(member);
                return optional ? &*optional : nullptr;
            },
            .setOptional = [](void* member, bool holdsValue) -> void* {
                auto& optional = *static_cast<Member*>(member);
                if (holdsValue) return &optional.emplace();
                optional.reset();
                return nullptr;
            },
        };
    }
};

template <class T>
struct DescriptionOf<std::vector<T>> {
    using Member = std::vector<T>;
    static constexpr TypeDescription make() {
        return {
            .kind = TypeKind::List,
            .element = &typeDescription<T>,
            .elementSize = sizeof(T),
            .listSize = [](const void* member) { return static_cast<const Member*>(member)->size(); },
            .listEntries = [](const void* member) -> const void* {
                return static_cast<const Member*>(member)->data();
            },
            .resizeList = [](void* member, std::size_t size) -> void* {
                auto& list = *static_cast<Member*>(member);
                list.clear();
                list.resize(size);
                return list.data();
            },
        };
    }
};

template <class T>
struct DescriptionOf<std::map<std::string, T>> {
    using Member = std::map<std::string, T>;
    static constexpr TypeDescription make() {
        return {
            .kind = TypeKind::Map,
            .element = &typeDescription<T>,
            .mapSize = [](const void* member) { return static_cast<const Member*>(member)->size(); },
            .visitMap =
                [](const void* member, void* context, void (*visit)(void*, const std::string&, const void*)) {
                    for (const auto& [key, value] : *static_cast<const Member*>(member)) {
                        visit(context, key, &value);
                    }
                },
            .mapEntry = [](void* member, std::string_view key) -> void* {
                return &(*static_cast<Member*>(member))[std::string(key)];
            },
            .clearMap = [](void* member) { static_cast<Member*>(member)->clear(); },
        };
    }
};

// How a member travels where its type leaves a choice.
enum class TravelForm : std::uint8_t {
    Plain,
    NullWhenEmpty,  // an empty text, also one inside a list or map, travels as null
    KeyedArray,     // a map travels as the keyed part of an array
};

struct MemberDescription {
    std::string_view name;
    const TypeDescription* type = nullptr;
    std::size_t offset = 0;
    TravelForm form = TravelForm::Plain;

    void* in(Record& record) const { return reinterpret_cast<std::byte*>(&record) + offset; }
    const void* in(const Record& record) const {
        return reinterpret_cast<const std::byte*>(&record) + offset;
    }
};

struct RecordClass {
    std::string_view name;
    std::string_view alias;        // its name on the wire; empty when it never travels by itself
    const RecordClass* (*base)();  // gives null for Record itself
    std::span<const MemberDescription> members;  // without the inherited ones
    std::size_t size;                            // of one object, in bytes
    Record* (*make)();                           // with its defaults

    // Inherited members count; null for an unknown name.
    const MemberDescription* findMember(std::string_view member) const;
    // Inherited ones first.
    std::vector<const MemberDescription*> allMembers() const;
    bool derivesFrom(const RecordClass& other) const;

    std::shared_ptr<Record> create() const;  // null for Record itself, which is nothing in particular

    // Null when no class has that alias.
    static const RecordClass* find(std::string_view alias);
    // Every class with an alias, in the order of the aliases.
    static std::vector<const RecordClass*> all();
    // The same without those that only a RecordRegistration makes known: the game's own, which other servers
    // know too.
    static std::vector<const RecordClass*> allOfTheGame();
};

// Copies a member out into a value of its own, and back. Setting turns numbers into each other. What doesn't
// fit is left out, be it one entry of a list; the result is false then.
Value getValue(const void* member, const TypeDescription& type);
bool setValue(void* member, const TypeDescription& type, const Value& value);

// Makes a class known by its alias where the build doesn't see it, or by another one that a peer also uses.
class RecordRegistration {
  public:
    explicit RecordRegistration(ClassDescription description, std::string_view otherAlias = {});
};

}  // namespace talvek
