/*
 * Compares two UTF-8 texts with ICU's collator for the root locale, which is taken from the
 * current world and tied to no device language.
 */
#include "talvek/core/util/collation.h"

#include <memory>

#include <unicode/coll.h>

#include "stage/world.h"

namespace talvek {
namespace {

struct Collation {
    UErrorCode status = U_ZERO_ERROR;
    const std::unique_ptr<icu::Collator> collator{
        icu::Collator::createInstance(icu::Locale::getRoot(), status)};
};

}  // namespace

std::weak_ordering compareTexts(std::string_view one, std::string_view other) {
    const auto& collator = stage::World::current().get<Collation>().collator;
    // Without a collator the bytes decide, and "Bear" then comes before "apple".
    if (!collator) return one <=> other;
    UErrorCode status = U_ZERO_ERROR;
    return static_cast<int>(collator->compareUTF8(one, other, status)) <=> 0;
}

}  // namespace talvek
