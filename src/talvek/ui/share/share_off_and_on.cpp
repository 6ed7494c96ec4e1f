/*
 * Keeps its state in no field: whichever of the two pictures is visible is the state, and each tap
 * reads it back from there.
 */
#include "talvek/ui/share/share_off_and_on.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(ShareOffAndOn)

ShareOffAndOn::ShareOffAndOn() {
    stage::World::current().get<stage::Symbols>().fill(*this, "ShareOffAndOn");
    setOffAndOn(false);
    listen(stage::on::tap, this, &ShareOffAndOn::tapped);
}

void ShareOffAndOn::setOffAndOn(bool on) {
    child("settings_yes").setVisible(on);
    child("settings_no").setVisible(!on);
}

void ShareOffAndOn::tapped() {
    const bool on = !child("settings_yes").visible();
    // Flipped before the owner is told, so that a callback which calls setOffAndOn has the last
    // word.
    setOffAndOn(on);
    clickCallback_(on);
}

}  // namespace talvek
