#include "stage/text_format.h"

namespace stage {
namespace {

template <class Value>
void take(std::optional<Value>& mine, const std::optional<Value>& over) {
    if (over) mine = over;
}

}  // namespace

TextFormat& TextFormat::merge(const TextFormat& over) {
    take(font, over.font);
    take(size, over.size);
    take(bold, over.bold);
    take(italic, over.italic);
    take(underline, over.underline);
    take(colour, over.colour);
    take(letterSpacing, over.letterSpacing);
    take(leading, over.leading);
    take(align, over.align);
    return *this;
}

}  // namespace stage
