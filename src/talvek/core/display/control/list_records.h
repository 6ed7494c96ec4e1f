#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <vector>

#include "talvek/core/record.h"

namespace talvek {

// View records as the model gives them, ready to be shared between a panel and its rows.
template <class Data>
std::vector<std::shared_ptr<Data>> sharedRecords(std::vector<Data> records) {
    std::vector<std::shared_ptr<Data>> shared;
    for (auto& record : records) shared.push_back(std::make_shared<Data>(std::move(record)));
    return shared;
}

// What a list shows, a row for each record, of whatever class the records are. A list made of a shared vector
// works on that vector itself, so a record that is removed from the list is gone for its owner too. Design
// records are constant; their rows are a `ListItemOf<const Data>`.
class ListRecords {
  public:
    ListRecords() : ListRecords(std::vector<std::shared_ptr<Record>>()) {}

    template <class Data>
    ListRecords(std::shared_ptr<std::vector<std::shared_ptr<Data>>> records) {
        size_ = [records] { return records->size(); };
        at_ = [records](std::size_t index) -> std::shared_ptr<Record> {
            return std::const_pointer_cast<std::remove_const_t<Data>>((*records)[index]);
        };
        erase_ = [records](std::size_t index) { records->erase(records->begin() + std::ptrdiff_t(index)); };
    }
    template <class Data>
    ListRecords(std::vector<std::shared_ptr<Data>> records)
        : ListRecords(std::make_shared<std::vector<std::shared_ptr<Data>>>(std::move(records))) {}
    template <std::derived_from<Record> Data>
    ListRecords(std::vector<Data> records) : ListRecords(sharedRecords(std::move(records))) {}

    int size() const { return int(size_()); }
    std::shared_ptr<Record> operator[](int index) const { return at_(std::size_t(index)); }
    void erase(int index) { erase_(std::size_t(index)); }
    int indexOf(const Record& record) const;  // -1 when it is not among them

  private:
    std::function<std::size_t()> size_;
    std::function<std::shared_ptr<Record>(std::size_t)> at_;
    std::function<void(std::size_t)> erase_;
};

}  // namespace talvek
