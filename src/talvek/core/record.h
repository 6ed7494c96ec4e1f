#pragma once

#include "talvek/core/record_class.h"

// Everything that travels or comes from a file is a record: messages, what they nest, design data, settings.
// A record lists its members once, at the end of its struct:
//
//     struct SHeroInfo : Record {
//         std::string id;
//         int32_t lvCurr = 0;
//         std::vector<std::shared_ptr<SHeroInfo>> guards;  // null for an empty slot
//         TALVEK_RECORD(SHeroInfo, Record, "2001002", nullable(id), lvCurr, guards)
//     };
//
// From that list come the wire format in both directions, creation by alias, JSON, and access by name.
//
// Members are of type bool, int32_t, double, std::string, Date, ByteArray, Value, std::shared_ptr of a
// record, and std::optional, std::vector and std::map<std::string, …> of these. In the list a member may be
// marked:
//     nullable(name)    an empty text in it travels as null
//     keyedArray(name)  a map that travels as an array with keys
//     named(name, "n")  travels as "n"; `name` is only for the code
//
// Nothing else needs to be told of a new record: the build searches the headers of src/talvek for
// TALVEK_RECORD, describes the classes and writes the table of aliases, so neither a forgotten list nor a
// linker that drops unused files can lose one. Records that stand elsewhere, in tests for instance, are
// described by a TALVEK_DESCRIBE(SHeroInfo) in some source file, and made known by a RecordRegistration.
namespace talvek {

class Record {
  public:
    virtual ~Record() = default;
    Record() = default;
    Record(const Record&) = default;
    Record& operator=(const Record&) = default;

    static const RecordClass& classDescription();
    virtual const RecordClass& recordClass() const { return classDescription(); }

    // A member by its name. Null, or false, when there is no such member; false also when something didn't
    // fit.
    Value get(std::string_view member) const;
    bool set(std::string_view member, const Value& value);

    // Brings members up to date that are worked out from others, before all of them are read.
    virtual void settle() const {}
};

// Same class and same content, nested records included.
bool sameContent(const Record& one, const Record& other);

}  // namespace talvek

// What a class description is made from stays a template, which only TALVEK_DESCRIBE turns into code: in one
// file of the program, not in each that uses the record.
#define TALVEK_RECORD(Class, Base, alias, ...)                 \
    static const ::talvek::RecordClass& classDescription();    \
    const ::talvek::RecordClass& recordClass() const override; \
    TALVEK_DESCRIPTION(Class, Base, alias __VA_OPT__(, ) __VA_ARGS__)

// For bases that are templates, and so are no class of their own.
#define TALVEK_TEMPLATE_RECORD(Class, Base, ...)             \
    static const ::talvek::RecordClass& classDescription() { \
        return describeMembers<Class>();                     \
    }                                                        \
    TALVEK_DESCRIPTION(Class, Base, "" __VA_OPT__(, ) __VA_ARGS__)

#define TALVEK_DESCRIBE(Class)                                \
    const ::talvek::RecordClass& Class::classDescription() {  \
        return describeMembers<Class>();                      \
    }                                                         \
    const ::talvek::RecordClass& Class::recordClass() const { \
        return classDescription();                            \
    }

#define TALVEK_DESCRIPTION(Class, Base, alias, ...)                                                         \
    template <class This>                                                                                   \
    static const ::talvek::RecordClass& describeMembers() {                                                 \
        static constexpr ::talvek::MemberDescription members[] = {TALVEK_EACH(__VA_ARGS__){}};              \
        static constexpr ::talvek::RecordClass description{#Class,                                          \
                                                           alias,                                           \
                                                           [] { return &Base::classDescription(); },        \
                                                           {members, std::size(members) - 1},               \
                                                           sizeof(This),                                    \
                                                           []() -> ::talvek::Record* { return new This; }}; \
        return description;                                                                                 \
    }

// One line of the member table. A mark such as nullable(name) is recognised by pasting: for a plain name the
// pasted word is no macro, and the second to fourth arguments are the defaults given here.
#define TALVEK_MEMBER(member) TALVEK_MEMBER_PICK(TALVEK_MARK_##member, Plain, member, #member, )
#define TALVEK_MEMBER_PICK(...) TALVEK_MEMBER_LINE(__VA_ARGS__)
#define TALVEK_MEMBER_LINE(ignored, form, member, name, ...)                           \
    {name, &::talvek::typeDescription<decltype(This::member)>, offsetof(This, member), \
     ::talvek::TravelForm::form},
#define TALVEK_MARK_nullable(member) , NullWhenEmpty, member, #member
#define TALVEK_MARK_keyedArray(member) , KeyedArray, member, #member
#define TALVEK_MARK_named(member, name) , Plain, member, name

// Applies TALVEK_MEMBER to up to 128 names: eight in one go, then the preprocessor is made to look again.
#define TALVEK_EACH(...) __VA_OPT__(TALVEK_SCAN_16(TALVEK_EACH_1(__VA_ARGS__)))
#define TALVEK_SCAN_16(...) TALVEK_SCAN_4(TALVEK_SCAN_4(TALVEK_SCAN_4(TALVEK_SCAN_4(__VA_ARGS__))))
#define TALVEK_SCAN_4(...) TALVEK_SCAN(TALVEK_SCAN(TALVEK_SCAN(TALVEK_SCAN(__VA_ARGS__))))
#define TALVEK_SCAN(...) __VA_ARGS__
#define TALVEK_EACH_1(member, ...) TALVEK_MEMBER(member) __VA_OPT__(TALVEK_EACH_2(__VA_ARGS__))
#define TALVEK_EACH_2(member, ...) TALVEK_MEMBER(member) __VA_OPT__(TALVEK_EACH_3(__VA_ARGS__))
#define TALVEK_EACH_3(member, ...) TALVEK_MEMBER(member) __VA_OPT__(TALVEK_EACH_4(__VA_ARGS__))
#define TALVEK_EACH_4(member, ...) TALVEK_MEMBER(member) __VA_OPT__(TALVEK_EACH_5(__VA_ARGS__))
#define TALVEK_EACH_5(member, ...) TALVEK_MEMBER(member) __VA_OPT__(TALVEK_EACH_6(__VA_ARGS__))
#define TALVEK_EACH_6(member, ...) TALVEK_MEMBER(member) __VA_OPT__(TALVEK_EACH_7(__VA_ARGS__))
#define TALVEK_EACH_7(member, ...) TALVEK_MEMBER(member) __VA_OPT__(TALVEK_EACH_8(__VA_ARGS__))
#define TALVEK_EACH_8(member, ...) \
    TALVEK_MEMBER(member) __VA_OPT__(TALVEK_EACH_AGAIN TALVEK_PARENTHESES(__VA_ARGS__))
#define TALVEK_EACH_AGAIN() TALVEK_EACH_1
#define TALVEK_PARENTHESES ()
