#include "talvek/core/value.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "talvek/core/record.h"

namespace talvek {

std::int32_t toInteger(double real) {
    constexpr double lowest = std::numeric_limits<std::int32_t>::min();
    constexpr double highest = std::numeric_limits<std::int32_t>::max();
    if (std::isnan(real)) return 0;
    return static_cast<std::int32_t>(std::clamp(real, lowest, highest));
}

bool Value::flag(bool otherwise) const {
    const auto* flag = std::get_if<bool>(&content_);
    return flag ? *flag : otherwise;
}

std::int32_t Value::integer(std::int32_t otherwise) const {
    if (const auto* integer = std::get_if<std::int32_t>(&content_)) return *integer;
    if (const auto* real = std::get_if<double>(&content_)) return toInteger(*real);
    return otherwise;
}

double Value::real(double otherwise) const {
    if (const auto* integer = std::get_if<std::int32_t>(&content_)) return *integer;
    if (const auto* real = std::get_if<double>(&content_)) return *real;
    return otherwise;
}

std::string Value::text(std::string otherwise) const {
    const auto* text = std::get_if<std::string>(&content_);
    return text ? *text : otherwise;
}

Date Value::date(Date otherwise) const {
    const auto* date = std::get_if<Date>(&content_);
    return date ? *date : otherwise;
}

namespace {

template <class T, class Content>
const T& sharedOrEmpty(const Content& content) {
    static const T empty;
    const auto* shared = std::get_if<std::shared_ptr<T>>(&content);
    return shared ? **shared : empty;
}

}  // namespace

const ByteArray& Value::bytes() const {
    return sharedOrEmpty<ByteArray>(content_);
}
const Value::List& Value::list() const {
    return sharedOrEmpty<List>(content_);
}
const Value::Map& Value::map() const {
    return sharedOrEmpty<Map>(content_);
}

std::shared_ptr<Record> Value::record() const {
    const auto* record = std::get_if<std::shared_ptr<Record>>(&content_);
    return record ? *record : nullptr;
}

bool Value::operator==(const Value& other) const {
    if (isNumber() && other.isNumber()) return real() == other.real();
    if (content_.index() != other.content_.index()) return false;
    if (holds<ByteArray>()) return bytes() == other.bytes();
    if (holds<List>()) return list() == other.list();
    if (holds<Map>()) return map() == other.map();
    if (holds<Record>()) return sameContent(*record(), *other.record());
    return content_ == other.content_;
}

}  // namespace talvek
