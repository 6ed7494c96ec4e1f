// Prints every record that the client knows as JSON: class, alias, base, and its members with their types and
// defaults. So the catalogue can be compared with any other source. With --names it prints only what other
// servers know of them, a line for each class: its alias and the names of its members.
#include <iostream>

#include <nlohmann/json.hpp>

#include "stage/world.h"
#include "talvek/core/data/record_json.h"

namespace {

using namespace talvek;

std::string typeName(const TypeDescription& type) {
    switch (type.kind) {
        case TypeKind::Flag:
            return "flag";
        case TypeKind::Integer:
            return "integer";
        case TypeKind::Real:
            return "real";
        case TypeKind::Text:
            return "text";
        case TypeKind::Date:
            return "date";
        case TypeKind::Bytes:
            return "bytes";
        case TypeKind::Any:
            return "any";
        case TypeKind::Record:
            return std::string(type.recordClass().name);
        case TypeKind::Optional:
            return typeName(*type.element) + " or none";
        case TypeKind::List:
            return "list of " + typeName(*type.element);
        case TypeKind::FlagList:
            return "list of flag";
        case TypeKind::Map:
            return "map of " + typeName(*type.element);
    }
    return {};
}

void printNames() {
    for (const RecordClass* recordClass : RecordClass::allOfTheGame()) {
        std::cout << recordClass->alias;
        for (const MemberDescription* member : recordClass->allMembers()) std::cout << ' ' << member->name;
        std::cout << '\n';
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count > 1 && arguments[1] == std::string_view("--names")) {
        printNames();
        return 0;
    }
    const stage::World world;  // some defaults ask it
    auto classes = nlohmann::ordered_json::array();
    for (const RecordClass* recordClass : RecordClass::all()) {
        const auto defaults = toJson(*recordClass->create());
        auto members = nlohmann::ordered_json::array();
        for (const MemberDescription& member : recordClass->members) {
            members.push_back({{"name", member.name},
                               {"type", typeName(*member.type)},
                               {"default", defaults[std::string(member.name)]}});
            if (member.form == TravelForm::NullWhenEmpty) members.back()["travels"] = "as null when empty";
            if (member.form == TravelForm::KeyedArray) members.back()["travels"] = "as an array with keys";
        }
        classes.push_back({{"class", recordClass->name},
                           {"alias", recordClass->alias},
                           {"base", recordClass->base()->name},
                           {"members", members}});
    }
    std::cout << classes.dump(2) << '\n';
}
