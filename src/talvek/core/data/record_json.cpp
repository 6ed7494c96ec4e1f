/*
 * Turns records into JSON and back, guided by the type descriptions of their members. Reading
 * alternates between readRecord, which picks the class and fills the members, and readValue, which
 * shapes each piece of JSON to the type that awaits it. The path grows on the way down, so that an
 * error can name its place. Writing mirrors this with writeRecord and writeMember, and toJson
 * takes over for values that carry their kind themselves.
 */
#include "talvek/core/data/record_json.h"

#include <limits>

#include <nlohmann/json.hpp>

namespace talvek {
namespace {

using Json = nlohmann::ordered_json;

[[noreturn]] void fail(const std::string& path, const std::string& reason) {
    throw JsonError((path.empty() ? "the top" : path) + ": " + reason);
}

std::string below(const std::string& path, std::string_view name) {
    return path.empty() ? std::string(name) : path + "." + std::string(name);
}

// What RecordClass::find gives wins; the slower walk through all classes compares plain names and
// runs only when it gives nothing.
const RecordClass* findClass(const std::string& name) {
    if (const RecordClass* found = RecordClass::find(name)) return found;
    for (const RecordClass* candidate : RecordClass::all()) {
        if (candidate->name == name) return candidate;
    }
    return nullptr;
}

std::shared_ptr<Record> readRecord(const Json& json, const RecordClass* expected, const std::string& path,
                                   UnknownMembers unknown);

// The value for a member of that type; without a type, whatever the text looks like.
Value readValue(const Json& json, const TypeDescription* type, const std::string& path,
                UnknownMembers unknown) {
    // An optional is unwrapped first, so 60 for an optional integer is checked as an integer. Null
    // goes on without a type and ends as an empty value.
    if (type && type->kind == TypeKind::Optional)
        return readValue(json, json.is_null() ? nullptr : type->element, path, unknown);
    const TypeDescription* element = type ? type->element : nullptr;
    switch (json.type()) {
        case Json::value_t::null:
            return {};
        case Json::value_t::boolean:
            return json.get<bool>();
        case Json::value_t::number_integer:
        case Json::value_t::number_unsigned:
        case Json::value_t::number_float: {
            const double real = json.get<double>();
            // Comes before the integer test, or a small date such as 0 would turn into an integer.
            if (type && type->kind == TypeKind::Date) return Date{real};
            // 60 and 60.0 both become the integer 60. 2.5 stays a real, which an integer member
            // refuses on the next line.
            if (real == toInteger(real)) return toInteger(real);
            if (type && type->kind == TypeKind::Integer) fail(path, "no whole number of 32 bits");
            return real;
        }
        case Json::value_t::string:
            return json.get<std::string>();
        case Json::value_t::array: {
            // Only the member's type tells bytes from a list of numbers; without it, [1, 2]
            // becomes a list of two integers.
            if (type && type->kind == TypeKind::Bytes) return json.get<ByteArray>();
            Value::List list;
            for (const Json& entry : json) {
                const std::string place = path + "[" + std::to_string(list.size()) + "]";
                list.push_back(readValue(entry, element, place, unknown));
            }
            return list;
        }
        case Json::value_t::object: {
            const bool isRecord = type && type->kind == TypeKind::Record;
            const bool mayBeRecord = !type || type->kind == TypeKind::Any;
            if (isRecord) return readRecord(json, &type->recordClass(), path, unknown);
            // Where the type leaves it open, a "class" key makes the object a record. A member
            // that asks for a map takes the same key as an ordinary entry.
            if (mayBeRecord && json.contains("class")) return readRecord(json, nullptr, path, unknown);
            Value::Map map;
            for (const auto& [key, entry] : json.items())
                map.emplace(key, readValue(entry, element, below(path, key), unknown));
            return map;
        }
        default:
            fail(path, "no such value");
    }
}

std::shared_ptr<Record> readRecord(const Json& json, const RecordClass* expected, const std::string& path,
                                   UnknownMembers unknown) {
    const bool skips = unknown == UnknownMembers::skipped;
    if (!json.is_object()) fail(path, "no record");
    const RecordClass* recordClass = expected;
    if (const auto name = json.find("class"); name != json.end()) {
        // A "class" that is no text counts as unknown too. When unknown things are skipped, the
        // whole record becomes null and its members aren't looked at.
        recordClass = name->is_string() ? findClass(name->get<std::string>()) : nullptr;
        if (!recordClass && skips) return nullptr;
        if (!recordClass) fail(path, "no record class is called " + name->dump());
    }
    if (!recordClass) fail(path, "\"class\" is missing");
    // The typed recordFromJson casts the result without a check of its own, so a foreign class has
    // to be stopped here.
    if (expected && !recordClass->derivesFrom(*expected)) fail(path, "no " + std::string(expected->name));
    auto record = recordClass->create();
    for (const auto& [name, value] : json.items()) {
        const MemberDescription* member = recordClass->findMember(name);
        // "class" is passed over only if the record has no member of that name. Skipped members
        // are dropped before their values are read.
        if (!member && (name == "class" || skips)) continue;
        const std::string place = below(path, name);
        if (!member) fail(place, std::string(recordClass->name) + " has no such member");
        // readValue doesn't compare every kind with the type: a text comes back as text even for
        // an integer member, so setValue has to judge whether it fits.
        if (!setValue(member->in(*record), *member->type, readValue(value, member->type, place, unknown))) {
            fail(place, "a value of another kind");
        }
    }
    return record;
}

// `expected` is the class that a reader knows without being told.
Json writeRecord(const Record& record, const RecordClass* expected);

Json writeMember(const void* member, const TypeDescription& type) {
    switch (type.kind) {
        case TypeKind::Record: {
            const Record* record = type.seeRecord(member).record;
            return record ? writeRecord(*record, &type.recordClass()) : Json();
        }
        case TypeKind::Optional: {
            const void* content = type.seeOptional(member);
            return content ? writeMember(content, *type.element) : Json();
        }
        case TypeKind::List: {
            Json list = Json::array();
            // The entries' type is known only at run time, so the walk counts in bytes: with an
            // elementSize of 16, three entries stand at 0, 16 and 32.
            const auto* entry = static_cast<const std::byte*>(type.listEntries(member));
            for (std::size_t left = type.listSize(member); left > 0; --left, entry += type.elementSize) {
                list.push_back(writeMember(entry, *type.element));
            }
            return list;
        }
        case TypeKind::Map: {
            struct Context {
                Json map = Json::object();
                const TypeDescription& element;
            } context{.element = *type.element};
            type.visitMap(member, &context, [](void* to, const std::string& key, const void* value) {
                auto& [map, element] = *static_cast<Context*>(to);
                map[key] = writeMember(value, element);
            });
            return std::move(context.map);
        }
        default:
            // A value without a fixed type may hold a record. toJson then writes its "class", by
            // which readValue knows it again.
            return toJson(getValue(member, type));
    }
}

Json writeRecord(const Record& record, const RecordClass* expected) {
    const RecordClass& recordClass = record.recordClass();
    Json json = Json::object();
    // Names the class where a reader couldn't tell it from the member, so also when nothing is
    // expected. An empty alias gives way to the name, which findClass accepts as well.
    if (&recordClass != expected)
        json["class"] = recordClass.alias.empty() ? recordClass.name : recordClass.alias;
    record.settle();
    for (const MemberDescription* member : recordClass.allMembers()) {
        json[std::string(member->name)] = writeMember(member->in(record), *member->type);
    }
    return json;
}

}  // namespace

Json toJson(const Record& record) {
    return writeRecord(record, nullptr);
}

Json toJson(const Value& value) {
    if (const auto* flag = value.as<bool>()) return *flag;
    if (const auto* integer = value.as<std::int32_t>()) return *integer;
    if (const auto* real = value.as<double>()) return *real;
    if (const auto* text = value.as<std::string>()) return *text;
    // Becomes a bare number, so only a member of type Date reads it back as a date.
    if (const auto* date = value.as<Date>()) return date->milliseconds;
    if (const auto* bytes = value.as<ByteArray>()) return *bytes;
    if (const auto* record = value.as<Record>()) return toJson(*record);
    if (const auto* list = value.as<Value::List>()) {
        Json json = Json::array();
        for (const Value& entry : *list) json.push_back(toJson(entry));
        return json;
    }
    if (const auto* map = value.as<Value::Map>()) {
        Json json = Json::object();
        for (const auto& [key, entry] : *map) json[key] = toJson(entry);
        return json;
    }
    return {};
}

std::shared_ptr<Record> recordFromJson(const Json& json, const RecordClass* expected,
                                       UnknownMembers unknown) {
    return readRecord(json, expected, "", unknown);
}

}  // namespace talvek
