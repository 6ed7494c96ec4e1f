/*
 * Gives rows their tap sound, their link to a panel and their highlight. The sound is one function
 * shared by all rows, and the RowSound constructed last decides which.
 */
#include "talvek/core/display/control/list_item.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/util/utility.h"

namespace talvek {
namespace {

// Null before any constructor runs, so a RowSound made during start-up isn't overwritten.
void (*playTap)() = nullptr;

}  // namespace

RowSound::RowSound(void (*play)()) {
    playTap = play;
}

ListItem::ListItem(std::string_view symbol) : DisplayBase(symbol) {
    listen(stage::on::tap, this, &ListItem::clicked);
}

void ListItem::clicked() {
    if (playTap) playTap();
}

std::shared_ptr<Record> ListItem::data() const {
    if (!data_) Utility::debug(*this, "This row has no record yet.");
    return data_;
}

void ListItem::setPanel(DisplayBase* panel) {
    panel_ = panel;
    panelAlive_ = panel ? panel->signOfLife() : std::weak_ptr<const void>();
}

void ListItem::setBgIsHighlight(bool isHighlight) {
    // The old picture goes first, so repeated calls with true leave just one highlight.
    if (bgHighlight_ && bgHighlight_->parent() == this) removeChild(*bgHighlight_);
    bgHighlight_ = nullptr;
    if (!isHighlight) return;
    bgHighlight_ = stage::World::current().get<stage::Symbols>().createPicture("list_row_highlighted");
    if (!children().empty()) {
        const stage::Rect background = children().front()->bounds();
        bgHighlight_->setPosition(background.x, background.y);
        bgHighlight_->setWidth(background.width);
        bgHighlight_->setHeight(background.height);
    }
    bgHighlight_->ignoreTaps();
    // Index 1 is right above the background and below everything else in the row.
    addChildAt(bgHighlight_, 1);
}

}  // namespace talvek
