/*
 * Walks through records and the lists and maps in them by two functions that call each other,
 * building the path on the way.
 */
#include "make_data/walk.h"

namespace make_data {

using namespace talvek;

namespace {

void search(const Value& value, const std::string& path, const Visit& visit) {
    if (const auto record = value.record()) forEachRecord(record, path, visit);
    const auto& list = value.list();
    for (std::size_t index = 0; index < list.size(); ++index)
        search(list[index], path + "[" + std::to_string(index) + "]", visit);
    for (const auto& [key, entry] : value.map()) search(entry, path + "." + key, visit);
}

}  // namespace

void forEachRecord(const std::shared_ptr<Record>& record, const std::string& path, const Visit& visit) {
    // The visitor comes before the members are read, so the walk goes into whatever it has put
    // there.
    visit(*record, path);
    for (const MemberDescription* member : record->recordClass().allMembers())
        search(getValue(member->in(*record), *member->type), path + "." + std::string(member->name), visit);
}

}  // namespace make_data
