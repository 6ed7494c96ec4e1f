/*
 * Encodes one value or record as AMF3 in a single pass. writeValue handles free Values,
 * writeMember the members of records by their type description, and both lead to writeRecord.
 * Texts, class descriptions and shared objects that were written before are replaced by their
 * numbers, so the counters must advance exactly as a reader's tables do: one number for each
 * object in place, taken before its content is written.
 */
#include "talvek/core/data/amf_writer.h"

#include <bit>
#include <stdexcept>

#include "talvek/core/data/amf_format.h"

namespace talvek {

ByteArray AmfWriter::write(const Value& value) {
    AmfWriter writer;
    writer.writeValue(value);
    return std::move(writer.bytes_);
}

ByteArray AmfWriter::write(const Record& record) {
    AmfWriter writer;
    // Marked as shared, so that a member leading back to this record becomes a reference instead
    // of an endless descent.
    writer.writeRecord({&record, true});
    return std::move(writer.bytes_);
}

void AmfWriter::writeMember(const void* member, const TypeDescription& type, TravelForm form) {
    switch (type.kind) {
        case TypeKind::Flag:
            writeByte(*static_cast<const bool*>(member) ? amf::yes : amf::no);
            break;
        case TypeKind::Integer:
            writeInteger(*static_cast<const std::int32_t*>(member));
            break;
        case TypeKind::Real:
            writeReal(*static_cast<const double*>(member));
            break;
        case TypeKind::Text: {
            const auto& text = *static_cast<const std::string*>(member);
            if (text.empty() && form == TravelForm::NullWhenEmpty) {
                writeByte(amf::null);
            } else {
                writeByte(amf::text);
                writeText(text);
            }
            break;
        }
        case TypeKind::Date:
            writeDate(*static_cast<const Date*>(member));
            break;
        case TypeKind::Bytes:
            writeByte(amf::byteArray);
            // As part of its owner it isn't looked up for a reference, but a reader numbers it all
            // the same; a missed count would shift the references after it.
            ++objectCount_;
            writeBytes(*static_cast<const ByteArray*>(member));
            break;
        case TypeKind::Any:
            writeValue(*static_cast<const Value*>(member));
            break;
        case TypeKind::Record:
            writeRecord(type.seeRecord(member));
            break;
        case TypeKind::Optional:
            if (const void* content = type.seeOptional(member)) {
                writeMember(content, *type.element, form);
            } else {
                writeByte(amf::null);
            }
            break;
        case TypeKind::List: {
            writeByte(amf::array);
            ++objectCount_;
            writeCount(type.listSize(member));
            // The empty key ends the keyed part at once; the dense entries follow.
            writeText({});
            const auto* entry = static_cast<const std::byte*>(type.listEntries(member));
            for (std::size_t left = type.listSize(member); left > 0; --left, entry += type.elementSize) {
                writeMember(entry, *type.element, form);
            }
            break;
        }
        case TypeKind::FlagList: {
            const auto& flags = *static_cast<const std::vector<bool>*>(member);
            writeByte(amf::array);
            ++objectCount_;
            writeCount(flags.size());
            writeText({});
            for (const bool flag : flags) writeByte(flag ? amf::yes : amf::no);
            break;
        }
        case TypeKind::Map: {
            writeByte(form == TravelForm::KeyedArray ? amf::array : amf::object);
            ++objectCount_;
            if (form == TravelForm::KeyedArray) {
                // No dense entries, only keyed ones. A map of "a" to 1 gives 09 01 03 61 04 01 01
                // if "a" is a new text; the last 01 is the empty key that ends it.
                writeCount(0);
            } else {
                writeUntypedTraits();
            }
            // The visitor captures nothing; what it needs reaches it through this struct, passed
            // as an untyped pointer.
            struct Context {
                AmfWriter& writer;
                const TypeDescription& element;
                TravelForm form;
            } context{*this, *type.element, form};
            type.visitMap(member, &context, [](void* to, const std::string& key, const void* value) {
                const auto& [writer, element, elementForm] = *static_cast<Context*>(to);
                if (key.empty()) return;  // would end the map
                writer.writeText(key);
                writer.writeMember(value, element, elementForm);
            });
            writeText({});
            break;
        }
    }
}

void AmfWriter::writeValue(const Value& value) {
    if (value.isNull()) {
        writeByte(amf::null);
    } else if (const auto* flag = value.as<bool>()) {
        writeByte(*flag ? amf::yes : amf::no);
    } else if (const auto* integer = value.as<std::int32_t>()) {
        writeInteger(*integer);
    } else if (const auto* real = value.as<double>()) {
        writeReal(*real);
    } else if (const auto* text = value.as<std::string>()) {
        writeByte(amf::text);
        writeText(*text);
    } else if (const auto* record = value.as<Record>()) {
        writeRecord({record, true});
    } else if (const auto* date = value.as<Date>()) {
        writeDate(*date);
    } else if (const auto* bytes = value.as<ByteArray>()) {
        writeByte(amf::byteArray);
        if (!writeReference(bytes)) writeBytes(*bytes);
    } else if (const auto* list = value.as<Value::List>()) {
        writeByte(amf::array);
        // The marker stands in front of a reference too, so it is written before this check.
        if (writeReference(list)) return;
        writeCount(list->size());
        writeText({});
        for (const Value& entry : *list) writeValue(entry);
    } else if (const auto* map = value.as<Value::Map>()) {
        writeByte(amf::object);
        if (writeReference(map)) return;
        writeUntypedTraits();
        for (const auto& [key, entry] : *map) {
            if (key.empty()) continue;  // would end the map
            writeText(key);
            writeValue(entry);
        }
        writeText({});
    }
}

void AmfWriter::writeRecord(SeenRecord seen) {
    if (!seen.record) {
        writeByte(amf::null);
        return;
    }
    writeByte(amf::object);
    // A record that isn't shared only takes its number; the comma then yields false, and the
    // writing goes on.
    if (seen.isShared ? writeReference(seen.record) : (++objectCount_, false)) return;
    seen.record->settle();
    // The values have to follow in the order of the names that the description lists, which is the
    // order returned here.
    for (const MemberDescription* member : writeTraits(seen.record->recordClass())) {
        writeMember(member->in(*seen.record), *member->type, member->form);
    }
}

const std::vector<const MemberDescription*>& AmfWriter::writeTraits(const RecordClass& recordClass) {
    const auto [known, isNew] = traits_.try_emplace(&recordClass);
    Traits& traits = known->second;
    if (!isNew) {
        // Bit 0 says that the object is in place, the clear bit 1 that its class is described
        // already: index 1 gives 5.
        writeNumber(static_cast<std::uint32_t>(traits.index) << 2 | 1);
        return traits.members;
    }
    // Typed and untyped descriptions share one counter, as they share one table in the reader.
    traits = {traitsCount_++, recordClass.allMembers()};
    // Two members give 2 << 4 | 3 = 35: object and description in place, no free pairs.
    writeNumber(static_cast<std::uint32_t>(traits.members.size()) << 4 | 3);
    writeText(recordClass.alias);
    for (const MemberDescription* member : traits.members) writeText(member->name);
    return traits.members;
}

// An object without a class whose members are all listed by name.
void AmfWriter::writeUntypedTraits() {
    if (untypedTraits_) {
        writeNumber(static_cast<std::uint32_t>(*untypedTraits_) << 2 | 1);
        return;
    }
    untypedTraits_ = traitsCount_++;
    // Object and description in place, dynamic, no listed names. The empty text that follows
    // stands for the missing class.
    writeNumber(0b1011);
    writeText({});
}

// True when the object has been written before, which is all that the place needs then.
bool AmfWriter::writeReference(const void* object) {
    // Objects are told apart by address, so they must stay alive and in place until the writing
    // ends. A list that took number 1 is written as 1 << 1 = 2 the next time.
    const auto [known, isNew] = objects_.emplace(object, objectCount_);
    if (isNew) {
        ++objectCount_;
    } else {
        writeNumber(static_cast<std::uint32_t>(known->second) << 1);
    }
    return !isNew;
}

void AmfWriter::writeDate(Date date) {
    writeByte(amf::date);
    ++objectCount_;
    writeNumber(1);
    writeBigEndian(date.milliseconds);
}

void AmfWriter::writeBytes(const ByteArray& bytes) {
    writeCount(bytes.size());
    bytes_.insert(bytes_.end(), bytes.begin(), bytes.end());
}

void AmfWriter::writeText(std::string_view text) {
    if (text.empty()) {
        // Length 0 in place, 0 << 1 | 1. It bypasses the table because the reader doesn't number
        // empty texts.
        writeByte(1);
        return;
    }
    if (const auto known = texts_.find(text)) {
        writeNumber(*known << 1);
    } else {
        writeCount(text.size());
        bytes_.insert(bytes_.end(), text.begin(), text.end());
    }
}

// The length of what follows, as opposed to a reference.
void AmfWriter::writeCount(std::size_t count) {
    // The low bit leaves 28 of the 29 bits for the length, so 268435455 is the greatest.
    if (count >= 1 << 28) throw std::length_error("too long for AMF3");
    writeNumber(static_cast<std::uint32_t>(count) << 1 | 1);
}

void AmfWriter::writeNumber(std::uint32_t number) {
    if (number < 0x80) {
        writeByte(number);
        return;
    }
    // From 0x200000 on, four bytes are needed. The last carries 8 bits, so the shifts are 22, 15
    // and 8 instead of multiples of 7: 0x200000 gives 80 C0 80 00.
    if (number >= 0x200000) {
        writeByte(0x80 | number >> 22);
        writeByte(0x80 | number >> 15);
        writeByte(0x80 | number >> 8);
        writeByte(number);
        return;
    }
    // 0x4000 gives 81 80 00; below that two bytes do, as 81 00 for 128.
    if (number >= 0x4000) writeByte(0x80 | number >> 14);
    writeByte(0x80 | number >> 7);
    writeByte(number & 0x7F);
}

void AmfWriter::writeInteger(std::int32_t integer) {
    // 268435456 doesn't fit into 29 bits with a sign, so it goes out as a real, which readInto
    // accepts for an Integer member.
    if (integer < amf::leastInteger || integer > amf::greatestInteger) {
        writeReal(integer);
        return;
    }
    writeByte(amf::integer);
    // Cuts a negative number to 29 bits: -1 becomes 0x1FFFFFFF, which readInteger extends to -1
    // again.
    writeNumber(static_cast<std::uint32_t>(integer) & 0x1FFFFFFF);
}

void AmfWriter::writeReal(double real) {
    writeByte(amf::real);
    writeBigEndian(real);
}

void AmfWriter::writeBigEndian(double real) {
    const auto bits = std::bit_cast<std::uint64_t>(real);
    // Highest byte first, as fromBigEndian expects: 1.0 gives 3F F0 and six zero bytes.
    for (int shift = 56; shift >= 0; shift -= 8) writeByte(static_cast<std::uint8_t>(bits >> shift));
}

}  // namespace talvek
