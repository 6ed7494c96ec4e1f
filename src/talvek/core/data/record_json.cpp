#include "talvek/core/data/record_json.h"

#include <limits>

#include <nlohmann/json.hpp>

namespace talvek {

namespace {

using Json = nlohmann::ordered_json;

constexpr const char* classKey = "class";

class JsonReader {
  public:
    std::vector<std::string> problems;

    void readMembers(const Json& json, Record& record, const std::string& path) {
        if (!json.is_object()) return complain(path, "this is no object");
        for (const auto& [name, value] : json.items()) {
            if (name == classKey) continue;
            const std::string place = path.empty() ? name : path + "." + name;
            if (const auto* member = record.recordClass().findMember(name)) {
                read(value, member->in(record), *member->type, place);
            } else {
                complain(place, "there is no such member");
            }
        }
    }

  private:
    void read(const Json& json, void* member, const TypeDescription& type, const std::string& path) {
        const auto entry = [&](const auto& key) { return path + "." + key; };
        if (json.is_null()) {
            setValue(member, type, {});
        } else if (type.kind == TypeKind::Optional) {
            read(json, type.setOptional(member, true), *type.element, path);
        } else if (type.kind == TypeKind::Record && json.is_object()) {
            type.setRecord(member, readRecord(json, type.recordClass(), path));
        } else if (type.kind == TypeKind::List && json.is_array()) {
            auto* place = static_cast<std::byte*>(type.resizeList(member, json.size()));
            for (size_t i = 0; i < json.size(); ++i, place += type.elementSize) {
                read(json[i], place, *type.element, entry(std::to_string(i)));
            }
        } else if (type.kind == TypeKind::Map && json.is_object()) {
            type.clearMap(member);
            for (const auto& [key, value] : json.items()) {
                read(value, type.mapEntry(member, key), *type.element, entry(key));
            }
        } else if (!setValue(member, type, readValue(json, path))) {
            complain(path, "this value doesn't fit");
        }
    }

    std::shared_ptr<Record> readRecord(const Json& json, const RecordClass& expected,
                                       const std::string& path) {
        const RecordClass* found = &expected;
        if (const auto alias = json.find(classKey); alias != json.end()) {
            found = alias->is_string() ? RecordClass::find(alias->get<std::string>()) : nullptr;
        }
        if (!found || !found->derivesFrom(expected)) {
            complain(path, "there is no such class here");
            return nullptr;
        }
        auto record = found->create();
        readMembers(json, *record, path);
        return record;
    }

    Value readValue(const Json& json, const std::string& path) {
        if (json.is_boolean()) return json.get<bool>();
        if (json.is_string()) return json.get<std::string>();
        if (json.is_number()) {
            const auto real = json.get<double>();
            using Limits = std::numeric_limits<std::int32_t>;
            const bool isSmall = real >= Limits::min() && real <= Limits::max();
            if (json.is_number_integer() && isSmall) return json.get<std::int32_t>();
            return real;
        }
        if (json.is_array()) {
            Value::List list;
            for (const Json& entry : json) list.push_back(readValue(entry, path));
            return list;
        }
        if (!json.is_object()) return {};
        if (json.contains(classKey)) return readRecord(json, Record::classDescription(), path);
        Value::Map map;
        for (const auto& [key, value] : json.items()) map.emplace(key, readValue(value, path));
        return map;
    }

    void complain(const std::string& path, const char* problem) { problems.push_back(path + ": " + problem); }
};

Json write(const Value& value, const TypeDescription* type);

Json writeMembers(const Record& record) {
    Json json = Json::object();
    const auto untouched = record.recordClass().create();
    record.settle();
    untouched->settle();
    for (const auto* member : record.recordClass().allMembers()) {
        const Value value = getValue(member->in(record), *member->type);
        if (value == getValue(member->in(std::as_const(*untouched)), *member->type)) continue;
        json[std::string(member->name)] = write(value, member->type);
    }
    return json;
}

// The type says of which class a record is expected to be; none says nothing.
Json write(const Value& value, const TypeDescription* type) {
    if (type && type->kind == TypeKind::Optional) type = type->element;
    const auto* element = type ? type->element : nullptr;
    if (value.holds<bool>()) return value.flag();
    if (value.holds<std::int32_t>()) return value.integer();
    if (value.isNumber()) return value.real();
    if (value.holds<std::string>()) return value.text();
    if (value.holds<Date>()) return value.date().milliseconds;
    if (value.holds<Value::List>()) {
        Json json = Json::array();
        for (const Value& entry : value.list()) json.push_back(write(entry, element));
        return json;
    }
    if (value.holds<Value::Map>()) {
        Json json = Json::object();
        for (const auto& [key, entry] : value.map()) json[key] = write(entry, element);
        return json;
    }
    const auto record = value.record();
    if (!record) return nullptr;
    const bool isExpected =
        type && type->kind == TypeKind::Record && &type->recordClass() == &record->recordClass();
    if (isExpected) return writeMembers(*record);
    Json json;
    json[classKey] = std::string(record->recordClass().alias);
    json.update(writeMembers(*record));
    return json;
}

}  // namespace

std::vector<std::string> readJson(std::string_view json, Record& record) {
    JsonReader reader;
    try {
        reader.readMembers(Json::parse(json, nullptr, true, true), record, "");
    } catch (const Json::parse_error& error) {
        reader.problems.push_back("byte " + std::to_string(error.byte) + ": this is no JSON");
    }
    return reader.problems;
}

std::string writeJson(const Record& record) {
    return writeMembers(record).dump(2, ' ', false, Json::error_handler_t::replace) + "\n";
}

}  // namespace talvek
