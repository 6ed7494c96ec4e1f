#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

namespace talvek {

class Record;

using ByteArray = std::vector<std::uint8_t>;

// A moment, in milliseconds since 1970.
struct Date {
    double milliseconds = 0;
    bool operator==(const Date&) const = default;
};

// A value whose type only its owner knows: an entry of the settings file, the prize of a weighted choice, a
// member of a record reached by its name. Lists, maps and records are shared between copies of a value.
class Value {
  public:
    using List = std::vector<Value>;
    using Map = std::map<std::string, Value>;

    Value() = default;
    Value(std::nullptr_t) {}
    Value(bool flag) : content_(flag) {}
    Value(std::int32_t integer) : content_(integer) {}
    Value(double real) : content_(real) {}
    Value(const char* text) : content_(std::string(text)) {}
    Value(std::string text) : content_(std::move(text)) {}
    Value(Date date) : content_(date) {}
    Value(ByteArray bytes) : content_(std::make_shared<ByteArray>(std::move(bytes))) {}
    Value(List list) : content_(std::make_shared<List>(std::move(list))) {}
    Value(Map map) : content_(std::make_shared<Map>(std::move(map))) {}
    template <class R>
        requires std::is_convertible_v<R*, Record*>
    Value(std::shared_ptr<R> record) {
        if (record) content_.emplace<std::shared_ptr<Record>>(std::move(record));
    }

    bool isNull() const { return std::holds_alternative<std::monostate>(content_); }
    bool isNumber() const { return holds<std::int32_t>() || holds<double>(); }
    template <class T>
    bool holds() const {
        return as<T>() != nullptr;
    }

    // The content where it stands; null when it is of another kind.
    template <class T>
    const T* as() const {
        constexpr bool isSmall =
            std::is_arithmetic_v<T> || std::is_same_v<T, std::string> || std::is_same_v<T, Date>;
        if constexpr (isSmall) {
            return std::get_if<T>(&content_);
        } else {
            const auto* shared = std::get_if<std::shared_ptr<T>>(&content_);
            return shared ? shared->get() : nullptr;
        }
    }

    // Each gives `otherwise` when the value is of another kind. Numbers turn into each other.
    bool flag(bool otherwise = false) const;
    std::int32_t integer(std::int32_t otherwise = 0) const;
    double real(double otherwise = 0) const;
    std::string text(std::string otherwise = {}) const;
    Date date(Date otherwise = {}) const;

    // Each is empty when the value is of another kind.
    const ByteArray& bytes() const;
    const List& list() const;
    const Map& map() const;
    std::shared_ptr<Record> record() const;
    template <class R>
    std::shared_ptr<R> record() const {
        return std::dynamic_pointer_cast<R>(record());
    }

    // Same content; shared lists, maps and records are compared by what they hold.
    bool operator==(const Value& other) const;

  private:
    std::variant<std::monostate, bool, std::int32_t, double, std::string, Date, std::shared_ptr<ByteArray>,
                 std::shared_ptr<List>, std::shared_ptr<Map>, std::shared_ptr<Record>>
        content_;
};

// What a real becomes where a whole number is wanted: cut, and kept within 32 bits.
std::int32_t toInteger(double real);

}  // namespace talvek
