/*
 * Turns the static member tables of the record classes into lookup by alias and access by name. A
 * map from alias to class is filled from the build's table on first use, then shared by lookups
 * and registrations. Record::get and Record::set find a member's description along the chain of
 * bases, turn its offset into an address and hand both to getValue or setValue. These switch on
 * the kind of the type and call themselves for what optionals, lists and maps contain.
 */
#include "talvek/core/record.h"

#include <stdexcept>

namespace talvek {

// Written by the build from all headers, see cmake/list_records.cmake.
extern const ClassDescription* const listedRecords[];

namespace {

using Classes = std::map<std::string_view, const RecordClass*>;

// The same class may come twice under one alias; a second class under it throws, and the first
// keeps its place. The map holds views, so the text of an alias must outlive it.
void add(Classes& classes, const RecordClass& added, std::string_view alias) {
    if (alias.empty()) return;
    const auto [entry, isNew] = classes.emplace(alias, &added);
    if (isNew || entry->second == &added) return;
    throw std::logic_error(std::string(entry->second->name) + " and " + std::string(added.name) +
                           " both have the alias " + std::string(alias));
}

Classes listedClasses() {
    Classes listed;
    // A null pointer ends each part as well as the table of parts.
    for (const ClassDescription* const* part = listedRecords; *part; ++part) {
        for (const ClassDescription* description = *part; *description; ++description) {
            const RecordClass& added = (*description)();
            add(listed, added, added.alias);
        }
    }
    return listed;
}

Classes& classesByAlias() {
    // Built on the first call, so a RecordRegistration that runs during static initialisation
    // finds the map filled, whatever the order of the source files.
    static Classes classes = listedClasses();
    return classes;
}

}  // namespace

RecordRegistration::RecordRegistration(ClassDescription description, std::string_view otherAlias) {
    const RecordClass& added = description();
    // The other alias takes the place of the class's own here, so this call adds one entry, not
    // two.
    add(classesByAlias(), added, otherAlias.empty() ? added.alias : otherAlias);
}

const RecordClass* RecordClass::find(std::string_view alias) {
    const auto& classes = classesByAlias();
    const auto found = classes.find(alias);
    return found == classes.end() ? nullptr : found->second;
}

std::vector<const RecordClass*> RecordClass::all() {
    std::vector<const RecordClass*> all;
    for (const auto& [alias, description] : classesByAlias()) {
        // A class with a second alias stands in the map twice; only the entry under its own alias
        // counts here.
        if (alias == description->alias) all.push_back(description);
    }
    return all;
}

std::vector<const RecordClass*> RecordClass::allOfTheGame() {
    std::vector<const RecordClass*> all;
    // Built afresh, because the shared map may already hold registrations.
    for (const auto& [alias, description] : listedClasses()) all.push_back(description);
    return all;
}

const MemberDescription* RecordClass::findMember(std::string_view member) const {
    // The search starts at the class itself, so its own member hides an inherited one of the same
    // name.
    for (const RecordClass* level = this; level; level = level->base()) {
        for (const MemberDescription& candidate : level->members) {
            if (candidate.name == member) return &candidate;
        }
    }
    return nullptr;
}

std::vector<const MemberDescription*> RecordClass::allMembers() const {
    std::vector<const MemberDescription*> all;
    // The recursion ends at Record, whose base is null.
    if (base()) all = base()->allMembers();
    for (const MemberDescription& member : members) all.push_back(&member);
    return all;
}

bool RecordClass::derivesFrom(const RecordClass& other) const {
    for (const RecordClass* level = this; level; level = level->base()) {
        // A class counts as derived from itself. Comparing addresses is enough, since a class has
        // one static description.
        if (level == &other) return true;
    }
    return false;
}

std::shared_ptr<Record> RecordClass::create() const {
    return std::shared_ptr<Record>(make ? make() : nullptr);
}

const RecordClass& Record::classDescription() {
    // The null base ends the walks up the chain, and the null maker is what makes create() return
    // null.
    static constexpr RecordClass description{
        "Record", "", []() -> const RecordClass* { return nullptr; }, {}, sizeof(Record), nullptr};
    return description;
}

Value Record::get(std::string_view name) const {
    const MemberDescription* member = recordClass().findMember(name);
    if (!member) return {};
    settle();
    return getValue(member->in(*this), *member->type);
}

// False doesn't mean unchanged: a list with one entry that didn't fit has still been replaced.
bool Record::set(std::string_view name, const Value& value) {
    const MemberDescription* member = recordClass().findMember(name);
    return member && setValue(member->in(*this), *member->type, value);
}

bool sameContent(const Record& one, const Record& other) {
    if (&one == &other) return true;
    // A derived record never equals one of its base class, even if the members they share agree.
    if (&one.recordClass() != &other.recordClass()) return false;
    one.settle();
    other.settle();
    for (const MemberDescription* member : one.recordClass().allMembers()) {
        if (!(getValue(member->in(one), *member->type) == getValue(member->in(other), *member->type))) {
            return false;
        }
    }
    return true;
}

// The casts rely on the description belonging to the member's real type; nothing here can check
// that.
Value getValue(const void* member, const TypeDescription& type) {
    switch (type.kind) {
        case TypeKind::Flag:
            return *static_cast<const bool*>(member);
        case TypeKind::Integer:
            return *static_cast<const std::int32_t*>(member);
        case TypeKind::Real:
            return *static_cast<const double*>(member);
        case TypeKind::Text:
            return *static_cast<const std::string*>(member);
        case TypeKind::Date:
            return *static_cast<const Date*>(member);
        case TypeKind::Bytes:
            return *static_cast<const ByteArray*>(member);
        case TypeKind::Any:
            return *static_cast<const Value*>(member);
        case TypeKind::Record:
            return type.getRecord(member);
        case TypeKind::Optional: {
            const void* content = type.seeOptional(member);
            return content ? getValue(content, *type.element) : Value();
        }
        case TypeKind::List: {
            Value::List list;
            list.reserve(type.listSize(member));
            // The entry type is unknown here, so the pointer moves by bytes: elementSize is 4 for
            // a list of int32_t.
            const auto* entry = static_cast<const std::byte*>(type.listEntries(member));
            for (std::size_t left = type.listSize(member); left > 0; --left, entry += type.elementSize) {
                list.push_back(getValue(entry, *type.element));
            }
            return list;
        }
        case TypeKind::FlagList: {
            const auto& flags = *static_cast<const std::vector<bool>*>(member);
            return Value::List(flags.begin(), flags.end());
        }
        case TypeKind::Map: {
            // visitMap takes a plain function pointer, which rules out a capturing lambda; the
            // target map and the element type travel through the context pointer instead.
            struct Copy {
                Value::Map map;
                const TypeDescription& element;
            } copy{{}, *type.element};
            type.visitMap(member, &copy, [](void* context, const std::string& key, const void* value) {
                auto& target = *static_cast<Copy*>(context);
                target.map.emplace(key, getValue(value, target.element));
            });
            // A member of a local object isn't moved on return by itself; without the move the map
            // would be copied.
            return std::move(copy.map);
        }
    }
    return {};
}

namespace {

// The map that a value stands for: a list becomes one with decimal keys, and its gaps have none.
std::optional<Value::Map> toMap(const Value& value) {
    if (value.isNull() || value.holds<Value::Map>()) return value.map();
    if (!value.holds<Value::List>()) return std::nullopt;
    Value::Map map;
    for (std::size_t index = 0; index < value.list().size(); ++index) {
        // A list of a, null, c becomes the keys "0" and "2", so later entries keep their index.
        if (!value.list()[index].isNull()) map.emplace(std::to_string(index), value.list()[index]);
    }
    return map;
}

}  // namespace

// Null fits every kind. The plain kinds store what the value's accessor yields first, and the
// result then tells whether the value's type was acceptable.
bool setValue(void* member, const TypeDescription& type, const Value& value) {
    switch (type.kind) {
        case TypeKind::Flag:
            *static_cast<bool*>(member) = value.isNumber() ? value.real() != 0 : value.flag();
            return value.isNull() || value.isNumber() || value.holds<bool>();
        case TypeKind::Integer:
            *static_cast<std::int32_t*>(member) = value.holds<bool>() ? value.flag() : value.integer();
            return value.isNull() || value.isNumber() || value.holds<bool>();
        case TypeKind::Real:
            *static_cast<double*>(member) = value.holds<bool>() ? value.flag() : value.real();
            return value.isNull() || value.isNumber() || value.holds<bool>();
        case TypeKind::Text:
            *static_cast<std::string*>(member) = value.text();
            return value.isNull() || value.holds<std::string>();
        case TypeKind::Date:
            *static_cast<Date*>(member) = value.date({value.real()});
            return value.isNull() || value.isNumber() || value.holds<Date>();
        case TypeKind::Bytes:
            *static_cast<ByteArray*>(member) = value.bytes();
            return value.isNull() || value.holds<ByteArray>();
        case TypeKind::Any:
            *static_cast<Value*>(member) = value;
            return true;
        case TypeKind::Record: {
            auto record = value.record();
            // The check has to come before setRecord, which casts without one. A record of a
            // derived class fits; one of another class leaves null in the member.
            const bool fits = record ? record->recordClass().derivesFrom(type.recordClass()) : value.isNull();
            type.setRecord(member, fits ? std::move(record) : nullptr);
            return fits;
        }
        case TypeKind::Optional: {
            void* content = type.setOptional(member, !value.isNull());
            // No content means that the value was null, which an empty optional represents fully.
            // If the content doesn't fit, the optional is emptied again rather than left holding a
            // default.
            if (!content || setValue(content, *type.element, value)) return true;
            type.setOptional(member, false);
            return false;
        }
        case TypeKind::List: {
            const Value::List& list = value.list();
            // The list is cleared and resized once, so entries start from their defaults and the
            // pointer stays valid throughout the loop.
            auto* entry = static_cast<std::byte*>(type.resizeList(member, list.size()));
            bool fits = value.isNull() || value.holds<Value::List>();
            for (const Value& source : list) {
                // With &= the loop goes on after a misfit: 1, "x", 3 for a list of integers still
                // stores the 3, and the result is false.
                fits &= setValue(entry, *type.element, source);
                entry += type.elementSize;
            }
            return fits;
        }
        case TypeKind::FlagList: {
            auto& flags = *static_cast<std::vector<bool>*>(member);
            flags.clear();
            for (const Value& source : value.list()) flags.push_back(source.flag());
            return value.isNull() || value.holds<Value::List>();
        }
        case TypeKind::Map: {
            const auto map = toMap(value);
            type.clearMap(member);
            // A value that is neither null, map nor list leaves the member empty, as it has been
            // cleared by now.
            if (!map) return false;
            bool fits = true;
            for (const auto& [key, source] : *map) {
                // The map was cleared, so mapEntry makes a default entry for the key, which is
                // then filled in place.
                fits &= setValue(type.mapEntry(member, key), *type.element, source);
            }
            return fits;
        }
    }
    return false;
}

}  // namespace talvek
