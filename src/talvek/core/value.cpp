/*
 * Reads a `Value` as the type that the caller expects and gives a fallback instead of failing when
 * it holds another. Integers and reals stand in for each other, in reading as in comparing; other
 * kinds are not converted. Small contents are returned as copies, while bytes, lists and maps come
 * as references into the shared content.
 */
#include "talvek/core/value.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "talvek/core/record.h"

namespace talvek {

std::int32_t toInteger(double real) {
    constexpr double lowest = std::numeric_limits<std::int32_t>::min();
    constexpr double highest = std::numeric_limits<std::int32_t>::max();
    if (std::isnan(real)) return 0;
    // Clamped before the cast, which is undefined for reals beyond the range: 3e9 gives
    // 2147483647, and -2.7 is cut to -2.
    return static_cast<std::int32_t>(std::clamp(real, lowest, highest));
}

bool Value::flag(bool otherwise) const {
    const auto* flag = as<bool>();
    return flag ? *flag : otherwise;
}

std::int32_t Value::integer(std::int32_t otherwise) const {
    if (const auto* integer = as<std::int32_t>()) return *integer;
    if (const auto* real = as<double>()) return toInteger(*real);
    return otherwise;
}

double Value::real(double otherwise) const {
    if (const auto* integer = as<std::int32_t>()) return *integer;
    if (const auto* real = as<double>()) return *real;
    return otherwise;
}

std::string Value::text(std::string otherwise) const {
    const auto* text = as<std::string>();
    return text ? *text : otherwise;
}

Date Value::date(Date otherwise) const {
    const auto* date = as<Date>();
    return date ? *date : otherwise;
}

namespace {

template <class T>
const T& contentOrEmpty(const Value& value) {
    // One empty object for each type outlives the calls, so a reference to it stays valid. A
    // reference to real content lasts only while some value still shares that content.
    static const T empty;
    const T* content = value.as<T>();
    return content ? *content : empty;
}

}  // namespace

const ByteArray& Value::bytes() const {
    return contentOrEmpty<ByteArray>(*this);
}
const Value::List& Value::list() const {
    return contentOrEmpty<List>(*this);
}
const Value::Map& Value::map() const {
    return contentOrEmpty<Map>(*this);
}

std::shared_ptr<Record> Value::record() const {
    const auto* record = std::get_if<std::shared_ptr<Record>>(&content_);
    return record ? *record : nullptr;
}

bool Value::operator==(const Value& other) const {
    // Must come before the kinds are compared, or the integer 3 and the real 3.0 would differ.
    if (isNumber() && other.isNumber()) return real() == other.real();
    if (content_.index() != other.content_.index()) return false;
    // From here to records the contents are compared, because `==` on the variant would only
    // compare the pointers.
    if (holds<ByteArray>()) return bytes() == other.bytes();
    if (holds<List>()) return list() == other.list();
    if (holds<Map>()) return map() == other.map();
    // Neither pointer is null: a null record given to the constructor leaves the value null, not a
    // record.
    if (holds<Record>()) return sameContent(*record(), *other.record());
    return content_ == other.content_;
}

}  // namespace talvek
