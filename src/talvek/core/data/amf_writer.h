#pragma once

#include <optional>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "talvek/core/data/text_table.h"
#include "talvek/core/record.h"

namespace talvek {

// Writes records and values in AMF3. A text, class or shared object that comes again is written as a
// reference to the first.
class AmfWriter {
  public:
    static ByteArray write(const Value& value);
    static ByteArray write(const Record& record);

  private:
    struct Traits {
        std::size_t index;
        std::vector<const MemberDescription*> members;
    };

    void writeMember(const void* member, const TypeDescription& type, TravelForm form);
    void writeValue(const Value& value);
    void writeRecord(SeenRecord seen);
    const std::vector<const MemberDescription*>& writeTraits(const RecordClass& recordClass);
    void writeUntypedTraits();
    bool writeReference(const void* object);

    void writeDate(Date date);
    void writeBytes(const ByteArray& bytes);
    void writeText(std::string_view text);
    void writeCount(std::size_t count);
    void writeNumber(std::uint32_t number);  // 29 bits
    void writeInteger(std::int32_t integer);
    void writeReal(double real);
    void writeBigEndian(double real);
    void writeByte(std::uint8_t byte) { bytes_.push_back(byte); }

    ByteArray bytes_;
    TextTable texts_;
    std::unordered_map<const RecordClass*, Traits> traits_;
    std::optional<std::size_t> untypedTraits_;
    std::size_t traitsCount_ = 0;
    std::unordered_map<const void*, std::size_t> objects_;  // those that may come again
    std::size_t objectCount_ = 0;
};

}  // namespace talvek
