/*
 * Keeps the language id in the current world, where getter and setter reach the same number; it is
 * `CHS` until one is set.
 */
#include "talvek/core/util/language.h"

#include "stage/world.h"

namespace talvek {
namespace {

struct LanguageOfTheRun {
    int32_t id = Language::CHS;
};

int32_t& ofTheRun() {
    return stage::World::current().get<LanguageOfTheRun>().id;
}

}  // namespace

int32_t Language::language() {
    return ofTheRun();
}

void Language::setLanguage(int32_t language) {
    ofTheRun() = language;
}

}  // namespace talvek
