#pragma once

#include "talvek/core/data/amf_reader.h"
#include "talvek/core/data/amf_writer.h"

namespace talvek {

// One object to bytes and back, as messages, data files and the settings file hold it.
struct AMFSerializer {
    static ByteArray serialize(const Record& record) { return AmfWriter::write(record); }
    static ByteArray serialize(const Value& value) { return AmfWriter::write(value); }
    // Throws an AmfError for bytes that hold no object.
    static Value deserialize(std::span<const std::uint8_t> bytes) { return AmfReader(bytes).read(); }
    // The class of the object, without reading the rest: its alias, which lies in the bytes, and itself. Null
    // for an object whose class isn't known.
    static std::string_view aliasOf(std::span<const std::uint8_t> bytes) {
        return AmfReader(bytes).readAlias();
    }
    static const RecordClass* classOf(std::span<const std::uint8_t> bytes) {
        return RecordClass::find(aliasOf(bytes));
    }
};

}  // namespace talvek
