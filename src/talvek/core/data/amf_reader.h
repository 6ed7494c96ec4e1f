#pragma once

#include <algorithm>
#include <deque>
#include <span>
#include <stdexcept>
#include <string_view>
#include <vector>

#include "talvek/core/record.h"

namespace talvek {

// A payload that isn't AMF3, or that asks for more than it deserves.
class AmfError : public std::runtime_error {
  public:
    using std::runtime_error::runtime_error;
};

// Reads values in AMF3, the format of everything that the game server and the data files say. Objects whose
// class is known by its alias become records, all others maps. The bytes may come from anybody: whatever is
// wrong with them ends in an AmfError, never in more than that. A reference to an enclosing object reads as
// null.
//
// Records are filled in place, with no value in between. A value that doesn't suit its member takes the long
// way, as a Value that is converted or dropped.
class AmfReader {
  public:
    // The bytes must outlive the reader.
    explicit AmfReader(std::span<const std::uint8_t> bytes);

    // The next value. Each one has references of its own.
    Value read();
    // Only the alias of the next value's class, known or not; empty for one without.
    std::string_view readAlias();
    std::size_t position() const { return static_cast<std::size_t>(next_ - begin_); }

  private:
    struct Traits {
        const RecordClass* recordClass = nullptr;  // null for an untyped object
        // In the order of the data; null for what the class doesn't know, or for a repetition.
        std::vector<const MemberDescription*> members;
        std::vector<const MemberDescription*> known;  // the others
        std::vector<std::string_view> names;          // of an untyped object
        bool isDynamic = false;

        bool knows(const MemberDescription* member) const {
            return std::find(known.begin(), known.end(), member) != known.end();
        }
    };

    // What a later reference may point to. A list or map that was read straight into a record has its member
    // and type here, everything else is a value.
    struct Complex {
        Value value;
        const void* member = nullptr;
        const TypeDescription* type = nullptr;
        std::size_t memory = 0;
        int height = 0;  // levels from here down to its deepest entry; 0 while it is being read
    };

    // Stands for one list, map or object while its entries are read.
    class Level;

    void readInto(void* member, const TypeDescription& type);
    void readListInto(void* member, const TypeDescription& type);
    void readArrayInto(void* map, const TypeDescription& type);
    void readObjectInto(void* map, const TypeDescription& type);
    void readEntryInto(void* map, const TypeDescription& type, std::string_view key);

    Value readValue(std::uint8_t marker);
    Value readObject();
    Value readArray();
    Value readVector(std::uint8_t marker);
    Value readDictionary();
    Value readWhole(std::uint8_t marker);  // a date, byte array or XML text
    std::shared_ptr<Record> readRecord(const Traits& traits);
    Value readEntries(std::size_t denseCount, std::string_view key);

    Value referenced(std::size_t index);
    const Traits& readTraits(std::uint32_t header);
    std::string_view readText();
    std::uint32_t readNumber();  // 29 bits
    std::int32_t readInteger();
    double readReal();
    std::uint8_t readByte();
    const std::uint8_t* take(std::size_t count);
    std::size_t checkCount(std::size_t count) const;
    void allot(std::size_t memory);

    const std::uint8_t* begin_;
    const std::uint8_t* next_;
    const std::uint8_t* end_;
    std::size_t allowance_ = 0;  // memory that the payload may still fill
    int depth_ = 0;
    int height_ = 0;  // of what was read so far at the current level
    std::vector<std::string_view> texts_;
    std::deque<Traits> traits_;
    std::deque<Complex> complex_;  // thousands, which a vector would move again and again
};

}  // namespace talvek
