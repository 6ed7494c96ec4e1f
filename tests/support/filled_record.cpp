/*
 * Builds a record whose members are all set by their described types, with values taken from one
 * running count. The filler walks a class's members, makes a value for each and calls itself for
 * nested records, lists and maps.
 */
#include "tests/support/filled_record.h"

namespace talvek {
namespace {

class Filler {
  public:
    std::shared_ptr<Record> record(const RecordClass& recordClass) {
        auto record = recordClass.create();
        ++depth_;
        for (const MemberDescription* member : recordClass.allMembers()) {
            // A value that a member does not accept ends the filling at once, rather than leave a
            // gap unnoticed.
            if (!setValue(member->in(*record), *member->type, value(*member->type))) {
                throw std::logic_error("Can't fill " + std::string(member->name));
            }
        }
        --depth_;
        return record;
    }

  private:
    Value value(const TypeDescription& type) {
        // Each call takes a number, containers too: a map of integers at 7 holds 8 under "7" and 9
        // under "key".
        const int32_t next = ++count_;
        switch (type.kind) {
            case TypeKind::Flag:
                return next % 2 == 0;
            case TypeKind::Integer:
                // Odd numbers stay small and positive, even ones go far below zero: 4 gives
                // -268435460.
                return next % 2 ? next : -(1 << 28) - next;  // also beyond 29 bits
            case TypeKind::Real:
                return next + 0.25;
            case TypeKind::Text:
                return "text " + std::to_string(next) + " \u4e2d";
            case TypeKind::Date:
                return Date{1e12 + next};
            case TypeKind::Bytes:
                return ByteArray{0, static_cast<uint8_t>(next), 255};
            case TypeKind::Any:
                return Value::List{next, "any"};
            case TypeKind::Record:
                // Heroes have bodyguards, who are heroes; and a member for records of any class names none.
                return depth_ < 4 && type.recordClass().make ? Value(record(type.recordClass())) : Value();
            case TypeKind::Optional:
                return value(*type.element);
            case TypeKind::List:
                return Value::List{value(*type.element), value(*type.element)};
            case TypeKind::FlagList:
                return Value::List{true, false, next % 2 == 0};
            case TypeKind::Map:
                return Value::Map{{std::to_string(next), value(*type.element)},
                                  {"key", value(*type.element)}};
        }
        return {};
    }

    int32_t count_ = 0;
    int depth_ = 0;
};

}  // namespace

std::shared_ptr<Record> filledRecord(const RecordClass& recordClass) {
    // A new filler each time, so the count starts over and the same class gives the same values.
    return Filler().record(recordClass);
}

}  // namespace talvek
