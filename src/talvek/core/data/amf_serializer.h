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
    // Names the object's class, without reading the rest. It lies in the bytes.
    static std::string_view aliasOf(std::span<const std::uint8_t> bytes) {
        return AmfReader(bytes).readAlias();
    }
};

}  // namespace talvek
