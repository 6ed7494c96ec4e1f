#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

// Reading the tables of the design data, where anything may be missing. A table that is keyed by a number has
// the number's decimal text as key.
namespace talvek {

// Null for a missing entry.
template <class Entry>
const Entry* findIn(const std::map<std::string, Entry>& table, const std::string& key) {
    const auto found = table.find(key);
    return found == table.end() ? nullptr : &found->second;
}
template <class Entry>
const Entry* findIn(const std::map<std::string, Entry>& table, std::int32_t key) {
    return findIn(table, std::to_string(key));
}
template <class Entry>
const Entry* findIn(const std::vector<Entry>& list, std::int32_t index) {
    return index >= 0 && static_cast<std::size_t>(index) < list.size() ? &list[index] : nullptr;
}

// The entry itself; 0, null or an empty one when it is missing.
template <class Table, class Key>
const auto& lookUp(const Table& table, const Key& key) {
    static const typename std::remove_cvref_t<decltype(*findIn(table, key))> none{};
    const auto* found = findIn(table, key);
    return found ? *found : none;
}
template <class Table, class Key>
void lookUp(const Table&& table, const Key& key) = delete;  // the entry would be gone with its table

}  // namespace talvek
