/*
 * Decodes AMF3 in one forward pass. A value goes one of two ways: readValue builds a free Value,
 * while readInto fills the member of a record directly and falls back to readValue and setValue
 * when the marker doesn't suit. Later bytes may refer by number to earlier texts, class
 * descriptions and objects, so three tables grow in the order in which the payload introduces
 * these. A Level on the stack keeps the table entry, depth and height of an object that is being
 * read.
 */
#include "talvek/core/data/amf_reader.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <cstring>

#include "talvek/core/data/amf_format.h"

namespace talvek {
namespace {

// Far more than any message or table needs, and still safe for everything that walks through the result.
constexpr int deepest = 100;

// What a payload may fill: a byte of it makes at most one entry of a list or one member of a record.
constexpr std::size_t memoryForAny = 1 << 20;
constexpr std::size_t memoryPerByte = 128;

// An array with more gaps than this is keyed by ids, not by places.
constexpr std::size_t mostGaps = 1000;

constexpr std::size_t mapEntryMemory = 64 + sizeof(Value);

// Shifts the bytes into an unsigned number, first byte highest, and reinterprets its bits: 00 00
// 01 02 gives 258. Only types of 4 or 8 bytes compile.
template <class Number>
Number fromBigEndian(const std::uint8_t* bytes) {
    std::conditional_t<sizeof(Number) == 8, std::uint64_t, std::uint32_t> bits = 0;
    for (std::size_t index = 0; index < sizeof bits; ++index) bits = bits << 8 | bytes[index];
    return std::bit_cast<Number>(bits);
}

// The place that a key such as "12" means in a list.
std::optional<std::size_t> toIndex(std::string_view key) {
    // "12" gives 12. "012" is refused because its place would turn back into another key, "12";
    // "-1", "1a", an empty key and "4294967296", which overflows 32 bits, are refused as well.
    std::uint32_t index = 0;
    const auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), index);
    const bool isWhole = error == std::errc() && end == key.data() + key.size();
    return isWhole && (key == "0" || key.front() != '0') ? std::optional<std::size_t>(index) : std::nullopt;
}

}  // namespace

// Create it once an object turns out to stand in place, and before any of its entries is read: the
// constructor claims the next reference number, and the objects inside must get higher ones. The
// destructor completes the entry.
class AmfReader::Level {
  public:
    explicit Level(AmfReader& reader)
        : reader_(reader),
          index_(reader.complex_.size()),
          allowance_(reader.allowance_),
          outerHeight_(std::exchange(reader.height_, 0)) {
        if (++reader.depth_ > deepest) throw AmfError("nested too deeply");
        reader.complex_.emplace_back();
    }
    Level(const Level&) = delete;
    Level& operator=(const Level&) = delete;
    ~Level() {
        Complex& complex = reader_.complex_[index_];
        complex.memory = allowance_ - reader_.allowance_;
        // A list of plain numbers ends with height 0 + 1 = 1, a list around it with 2. Until this
        // line runs the height is 0, which tells referenced that the object is unfinished.
        complex.height = reader_.height_ + 1;
        reader_.height_ = std::max(outerHeight_, complex.height);
        --reader_.depth_;
    }

    // What a reference to this gives. A record is kept here from the start: even if nobody wants it in the
    // end, its lists may be referred to.
    void holds(Value value) { reader_.complex_[index_].value = std::move(value); }
    // The place itself is remembered, not its content, so it must neither move nor be filled again
    // while references can still come.
    void standsIn(const void* member, const TypeDescription& type) {
        reader_.complex_[index_].member = member;
        reader_.complex_[index_].type = &type;
    }

  private:
    AmfReader& reader_;
    std::size_t index_;
    std::size_t allowance_;
    int outerHeight_;
};

AmfReader::AmfReader(std::span<const std::uint8_t> bytes)
    : begin_(bytes.data()), next_(bytes.data()), end_(bytes.data() + bytes.size()) {}

Value AmfReader::read() {
    texts_.clear();
    traits_.clear();
    complex_.clear();
    depth_ = height_ = 0;
    // Only the bytes from here on count: with 1000 of them left, the payload may fill 1048576 +
    // 128 * 1000 = 1176576 bytes.
    allowance_ = memoryForAny + memoryPerByte * static_cast<std::size_t>(end_ - next_);
    return readValue(readByte());
}

// Moves past the marker, header and name, so a call of read afterwards would start in the middle
// of the object.
std::string_view AmfReader::readAlias() {
    if (readByte() != amf::object) return {};
    return (readNumber() & 7) == 3 ? readText() : std::string_view();  // the class is described here
}

// A return means that the member is filled; a break sends the value the long way at the end. A
// text for an Integer member, for example, is read by readValue and handed to setValue.
void AmfReader::readInto(void* member, const TypeDescription& type) {
    const std::uint8_t marker = readByte();
    switch (type.kind) {
        case TypeKind::Flag:
            if (marker != amf::yes && marker != amf::no) break;
            *static_cast<bool*>(member) = marker == amf::yes;
            return;
        case TypeKind::Integer:
            if (marker == amf::integer) {
                *static_cast<std::int32_t*>(member) = readInteger();
            } else if (marker == amf::real) {
                *static_cast<std::int32_t*>(member) = toInteger(readReal());
            } else {
                break;
            }
            return;
        case TypeKind::Real:
            if (marker == amf::real) {
                *static_cast<double*>(member) = readReal();
            } else if (marker == amf::integer) {
                *static_cast<double*>(member) = readInteger();
            } else {
                break;
            }
            return;
        case TypeKind::Text:
            if (marker != amf::text) break;
            *static_cast<std::string*>(member) = readText();
            return;
        case TypeKind::List:
        case TypeKind::FlagList:
            if (marker != amf::array) break;
            readListInto(member, type);
            return;
        case TypeKind::Map:
            if (marker == amf::object) {
                readObjectInto(member, type);
            } else if (marker == amf::array) {
                readArrayInto(member, type);
            } else {
                break;
            }
            return;
        case TypeKind::Optional:
            if (marker == amf::null || marker == amf::undefined) break;
            // Gives the marker back, since the inner readInto takes it again.
            --next_;
            readInto(type.setOptional(member, true), *type.element);
            return;
        default:
            break;
    }
    setValue(member, type, readValue(marker));
}

void AmfReader::readListInto(void* member, const TypeDescription& type) {
    const std::uint32_t header = readNumber();
    // A low bit of 0 makes the rest the number of an earlier object, 1 makes it the length of one
    // in place: header 7 is a list of 3 entries, header 6 refers to object 3.
    if (!(header & 1)) {
        setValue(member, type, referenced(header >> 1));
        return;
    }
    Level level(*this);
    const std::size_t count = checkCount(header >> 1);
    // Keyed entries come before the dense ones. With keys, only the end shows whether this is a
    // list at all, so it is built as a Value first.
    if (const std::string_view key = readText(); !key.empty()) {
        const Value list = readEntries(count, key);
        setValue(member, type, list);
        level.holds(list);
        return;
    }
    // Pays for the entries and also for as many Values, because a reference to this list copies it
    // as Values and is charged the same sum.
    allot(count * (type.elementSize + sizeof(Value)));
    if (type.kind == TypeKind::FlagList) {
        auto& flags = *static_cast<std::vector<bool>*>(member);
        flags.assign(count, false);
        for (std::size_t index = 0; index < count; ++index) flags[index] = readValue(readByte()).flag();
    } else {
        // The list has its full length from the start, so the places of its entries can be referred to.
        auto* entry = static_cast<std::byte*>(type.resizeList(member, count));
        for (std::size_t left = count; left > 0; --left, entry += type.elementSize) {
            readInto(entry, *type.element);
        }
    }
    level.standsIn(member, type);
}

void AmfReader::readArrayInto(void* map, const TypeDescription& type) {
    const std::uint32_t header = readNumber();
    if (!(header & 1)) {
        setValue(map, type, referenced(header >> 1));
        return;
    }
    Level level(*this);
    const std::size_t count = checkCount(header >> 1);
    type.clearMap(map);
    for (auto key = readText(); !key.empty(); key = readText()) readEntryInto(map, type, key);
    // Dense entries are stored under "0", "1" and so on. Where a keyed entry has taken such a key
    // already, the keyed one stays.
    for (std::size_t index = 0; index < count; ++index) readEntryInto(map, type, std::to_string(index));
    level.standsIn(map, type);
}

void AmfReader::readObjectInto(void* map, const TypeDescription& type) {
    const std::uint32_t header = readNumber();
    const Traits* traits = header & 1 ? &readTraits(header) : nullptr;
    // Neither way may have a Level here: a reference has no number of its own, and readRecord
    // claims one for the record itself.
    if (!traits || traits->recordClass) {
        setValue(map, type, traits ? Value(readRecord(*traits)) : referenced(header >> 1));
        return;
    }
    Level level(*this);
    type.clearMap(map);
    for (const std::string_view name : traits->names) readEntryInto(map, type, name);
    if (traits->isDynamic) {
        for (auto key = readText(); !key.empty(); key = readText()) readEntryInto(map, type, key);
    }
    level.standsIn(map, type);
}

void AmfReader::readEntryInto(void* map, const TypeDescription& type, std::string_view key) {
    allot(mapEntryMemory + key.size());
    // The map grows only when the key is new. Otherwise the value is still read, so that the next
    // key is found.
    const std::size_t before = type.mapSize(map);
    void* entry = type.mapEntry(map, key);
    if (type.mapSize(map) > before) {
        readInto(entry, *type.element);
    } else {
        readValue(readByte());  // the first one stays: something may refer to what is in it
    }
}

Value AmfReader::readValue(std::uint8_t marker) {
    switch (marker) {
        case amf::undefined:
        case amf::null:
            return {};
        case amf::no:
            return false;
        case amf::yes:
            return true;
        case amf::integer:
            return readInteger();
        case amf::real:
            return readReal();
        case amf::text:
            return std::string(readText());
        case amf::xmlDocument:
        case amf::xml:
        case amf::date:
        case amf::byteArray:
            return readWhole(marker);
        case amf::array:
            return readArray();
        case amf::object:
            return readObject();
        case amf::integerVector:
        case amf::unsignedVector:
        case amf::realVector:
        case amf::objectVector:
            return readVector(marker);
        case amf::dictionary:
            return readDictionary();
        default:
            throw AmfError("no value begins with " + std::to_string(marker));
    }
}

Value AmfReader::readWhole(std::uint8_t marker) {
    const std::uint32_t header = readNumber();
    if (!(header & 1)) return referenced(header >> 1);
    Level level(*this);
    Value value;
    if (marker == amf::date) {
        value = Date{readReal()};
    } else {
        const std::size_t size = header >> 1;
        const std::uint8_t* bytes = take(size);
        allot(size);
        value = marker == amf::byteArray ? Value(ByteArray(bytes, bytes + size))
                                         : Value(std::string(bytes, bytes + size));
    }
    level.holds(value);
    return value;
}

Value AmfReader::readArray() {
    const std::uint32_t header = readNumber();
    if (!(header & 1)) return referenced(header >> 1);
    Level level(*this);
    const std::size_t count = checkCount(header >> 1);
    Value entries = readEntries(count, readText());
    level.holds(entries);
    return entries;
}

// Entries with keys come first, the dense ones follow. Keys that are all small numbers belong to a list with
// gaps.
Value AmfReader::readEntries(std::size_t denseCount, std::string_view key) {
    Value::Map map;
    std::size_t size = denseCount;
    bool isList = true;
    for (; !key.empty(); key = readText()) {
        allot(mapEntryMemory + key.size());
        const auto index = toIndex(key);
        isList = isList && index;
        // Once a key is no number, index may be empty and the size no longer matters.
        if (isList) size = std::max(size, *index + 1);
        map.insert_or_assign(std::string(key), readValue(readByte()));
    }
    // Two dense entries and a key "5" make size 6, within 2 + 1 + 1000, so it is a list with
    // places 2 to 4 left null. A lone key "200001" makes 200002, above 0 + 1 + 1000, so it is a
    // map: a few bytes can't force a huge list.
    if (isList && size <= denseCount + map.size() + mostGaps) {
        allot(size * sizeof(Value));
        Value::List list(size);
        for (auto& [place, value] : map) list[*toIndex(place)] = std::move(value);
        for (std::size_t index = 0; index < denseCount; ++index) list[index] = readValue(readByte());
        return list;
    }
    for (std::size_t index = 0; index < denseCount; ++index) {
        allot(mapEntryMemory);
        map.insert_or_assign(std::to_string(index), readValue(readByte()));
    }
    return map;
}

Value AmfReader::readObject() {
    const std::uint32_t header = readNumber();
    if (!(header & 1)) return referenced(header >> 1);
    const Traits& traits = readTraits(header);
    if (traits.recordClass) return readRecord(traits);
    Level level(*this);
    Value::Map map;
    const auto readEntry = [&](std::string_view key) {
        allot(mapEntryMemory + key.size());
        map.insert_or_assign(std::string(key), readValue(readByte()));
    };
    for (const std::string_view name : traits.names) readEntry(name);
    if (traits.isDynamic) {
        for (auto key = readText(); !key.empty(); key = readText()) readEntry(key);
    }
    const Value value(std::move(map));
    level.holds(value);
    return value;
}

std::shared_ptr<Record> AmfReader::readRecord(const Traits& traits) {
    Level level(*this);
    allot(traits.recordClass->size);
    auto record = traits.recordClass->create();
    level.holds(record);
    // A null stands for an unknown or repeated name. Its value is read and dropped, so that the
    // next one is found at its place.
    for (const MemberDescription* member : traits.members) {
        if (member) {
            readInto(member->in(*record), *member->type);
        } else {
            readValue(readByte());
        }
    }
    if (!traits.isDynamic) return record;
    for (auto key = readText(); !key.empty(); key = readText()) {
        const Value value = readValue(readByte());
        const MemberDescription* member = traits.recordClass->findMember(key);
        // A member that the class description listed is filled already, and references may point
        // into it, so a later pair of the same name is dropped.
        if (member && !traits.knows(member)) setValue(member->in(*record), *member->type, value);
    }
    return record;
}

Value AmfReader::readVector(std::uint8_t marker) {
    const std::uint32_t header = readNumber();
    if (!(header & 1)) return referenced(header >> 1);
    Level level(*this);
    const std::size_t count = checkCount(header >> 1);
    readByte();  // whether its length is fixed
    // The name isn't used, but reading it enters it in the table of texts, which later text
    // references count on.
    if (marker == amf::objectVector) readText();
    allot(count * sizeof(Value));
    Value::List list(count);
    for (Value& entry : list) {
        switch (marker) {
            case amf::integerVector:
                entry = fromBigEndian<std::int32_t>(take(4));
                break;
            case amf::unsignedVector: {
                const auto number = fromBigEndian<std::uint32_t>(take(4));
                // Numbers from 2147483648 up don't fit an int32, so they become reals.
                entry = number >> 31 ? Value(static_cast<double>(number))
                                     : Value(static_cast<std::int32_t>(number));
                break;
            }
            case amf::realVector:
                entry = readReal();
                break;
            default:
                entry = readValue(readByte());
        }
    }
    const Value value(std::move(list));
    level.holds(value);
    return value;
}

// Keys are texts or numbers; entries under any other key can't be reached by anyone and are left out.
Value AmfReader::readDictionary() {
    const std::uint32_t header = readNumber();
    if (!(header & 1)) return referenced(header >> 1);
    Level level(*this);
    const std::size_t count = checkCount(header >> 1);
    readByte();  // whether it keeps its keys alive
    Value::Map map;
    for (std::size_t index = 0; index < count; ++index) {
        // Both are read in full even if the entry is then left out, since objects in them take
        // reference numbers.
        const Value key = readValue(readByte());
        Value value = readValue(readByte());
        allot(mapEntryMemory);
        if (key.holds<std::string>()) map.insert_or_assign(key.text(), std::move(value));
        if (key.isNumber()) map.insert_or_assign(std::to_string(key.integer()), std::move(value));
    }
    const Value value(std::move(map));
    level.holds(value);
    return value;
}

Value AmfReader::referenced(std::size_t index) {
    if (index >= complex_.size()) throw AmfError("refers to nothing");
    const Complex& target = complex_[index];
    if (target.height == 0) return {};  // it encloses the reference, and a circle would never be freed
    // The object hangs below the current level with all that is in it: at depth 60, one of height
    // 50 would make 110, more than 100.
    if (depth_ + target.height > deepest) throw AmfError("nested too deeply");
    // Passes the height on to the enclosing level, or chains of references could build a nesting
    // that goes unnoticed.
    height_ = std::max(height_, target.height);
    if (target.value.holds<Record>()) return target.value;
    // The sum also counts towards the enclosing level, so a row of lists that each refer twice to
    // the one before doubles in price at every step and soon uses up the allowance.
    allot(target.memory);  // for a copy
    if (!target.member) return target.value;
    return getValue(target.member, *target.type);
}

const AmfReader::Traits& AmfReader::readTraits(std::uint32_t header) {
    // The caller has tested bit 0. Bit 1 tells a description in place from the number of an
    // earlier one, bit 3 allows free pairs, and the count starts at bit 4. Header 35 is binary
    // 100011: in place, not dynamic, 2 names.
    if (!(header & 2)) {
        if (header >> 2 >= traits_.size()) throw AmfError("refers to no class");
        return traits_[header >> 2];
    }
    if (header & 4) throw AmfError("an object in a format of its own");
    Traits traits;
    traits.isDynamic = header & 8;
    const std::size_t count = checkCount(header >> 4);
    if (const auto alias = readText(); !alias.empty()) traits.recordClass = RecordClass::find(alias);
    for (std::size_t index = 0; index < count; ++index) {
        const std::string_view name = readText();
        if (!traits.recordClass) {
            traits.names.push_back(name);
            continue;
        }
        const MemberDescription* member = traits.recordClass->findMember(name);
        // Of a name that comes twice only the first gets the member, so a place that references
        // may point to isn't filled again.
        if (member && !traits.knows(member)) {
            traits.known.push_back(member);
        } else {
            member = nullptr;
        }
        traits.members.push_back(member);
    }
    // Callers hold this reference while nested objects add descriptions; emplace_back on a deque
    // leaves references to its elements valid.
    return traits_.emplace_back(std::move(traits));
}

std::string_view AmfReader::readText() {
    const std::uint32_t header = readNumber();
    if (!(header & 1)) {
        if (header >> 1 >= texts_.size()) throw AmfError("refers to no text");
        const std::string_view text = texts_[header >> 1];
        // Text in place has used up its own bytes, but a reference of one byte can repeat a long
        // text again and again.
        allot(text.size());
        return text;
    }
    const std::size_t size = header >> 1;
    const std::string_view text(reinterpret_cast<const char*>(take(size)), size);
    // Empty texts get no number in AMF3; counting one would shift the references after it.
    if (size > 0) texts_.push_back(text);
    return text;
}

// Up to three bytes give 7 bits each, with the top bit saying that more follow; a fourth gives all
// 8, which makes 29. The bytes 81 00 are 1 * 128 + 0 = 128.
std::uint32_t AmfReader::readNumber() {
    std::uint32_t number = 0;
    for (int index = 0; index < 3; ++index) {
        const std::uint8_t byte = readByte();
        number = number << 7 | (byte & 0x7F);
        if (!(byte & 0x80)) return number;
    }
    return number << 8 | readByte();
}

std::int32_t AmfReader::readInteger() {
    const std::uint32_t number = readNumber();
    // Moving bit 28 to bit 31 lets the shift back copy it downwards: 0x1FFFFFFF becomes 0xFFFFFFF8
    // and then -1.
    return static_cast<std::int32_t>(number << 3) >> 3;  // the sign stands in the 29th bit
}

double AmfReader::readReal() {
    return fromBigEndian<double>(take(8));
}

std::uint8_t AmfReader::readByte() {
    if (next_ == end_) throw AmfError("ends too early");
    return *next_++;
}

const std::uint8_t* AmfReader::take(std::size_t count) {
    // Compares with what is left before the pointer moves, so next_ can't pass the end.
    if (count > static_cast<std::size_t>(end_ - next_)) throw AmfError("ends too early");
    return std::exchange(next_, next_ + count);
}

std::size_t AmfReader::checkCount(std::size_t count) const {
    // An entry takes at least one byte, so a larger count can't be filled. Lists sized by a
    // checked count stay in proportion to the payload.
    if (count > static_cast<std::size_t>(end_ - next_)) throw AmfError("more entries than bytes");
    return count;
}

void AmfReader::allot(std::size_t memory) {
    // Compared before the subtraction, which would otherwise wrap around to a huge allowance.
    if (memory > allowance_) throw AmfError("asks for more memory than it deserves");
    allowance_ -= memory;
}

}  // namespace talvek
