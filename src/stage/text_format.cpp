/*
 * Combines formats field by field: merge and keepCommon walk the same list of fields and differ in
 * the action they pass.
 */
#include "stage/text_format.h"

namespace stage {
namespace {

// Calls back with each field of both formats.
template <class Action>
void forEachField(TextFormat& mine, const TextFormat& other, Action action) {
    // A field missing from this list would be passed over by both merge and keepCommon.
    action(mine.font, other.font);
    action(mine.size, other.size);
    action(mine.bold, other.bold);
    action(mine.italic, other.italic);
    action(mine.underline, other.underline);
    action(mine.colour, other.colour);
    action(mine.letterSpacing, other.letterSpacing);
    action(mine.leading, other.leading);
    action(mine.align, other.align);
}

}  // namespace

TextFormat& TextFormat::merge(const TextFormat& over) {
    forEachField(*this, over, [](auto& mine, const auto& other) {
        if (other) mine = other;
    });
    return *this;
}

TextFormat& TextFormat::keepCommon(const TextFormat& other) {
    forEachField(*this, other, [](auto& mine, const auto& theirs) {
        // A field left open in theirs follows mine, so it counts as shared.
        if (theirs && mine != theirs) mine.reset();
    });
    return *this;
}

}  // namespace stage
