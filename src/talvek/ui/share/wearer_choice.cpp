/*
 * Asks the player to choose among rows in a box that moves in and out. open builds the box and
 * fits it to the rows, moveBox carries it in a clip, and once the clip stops the box stands in the
 * centre and takes taps. close sends it out the same way, and clearPanel then drops it. box_ is
 * null before the first open and after clearPanel.
 */
#include "talvek/ui/share/wearer_choice.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(WearerChoice)

WearerChoice::WearerChoice() : DisplayBase("WearerChoice") {
    setVisible(false);
}

void WearerChoice::open(const std::string& question, const std::vector<Row>& rows) {
    constexpr double rowHeight = 100, rowsTop = 136, rowsScale = 0.92, belowRows = 24, buttonAndFoot = 106;
    box_ = stage::World::current().get<stage::Symbols>().create("WearerChoiceBox");
    box_->child<stage::TextField>("question").setText(question);
    box_->child("btn_cancel").listen(stage::on::tap, this, &WearerChoice::close);
    auto &frame = box_->child("frame"), &cancel = box_->child("btn_cancel");
    const double fullHeight = frame.height();
    // With 3 rows the button goes to 136 + 276 + 24 = 436 and the frame becomes 542 high. If it
    // was 700 before, the box moves down by 79 and keeps its middle.
    cancel.setY(int(rowsTop + double(rows.size()) * rowHeight * rowsScale + belowRows));
    frame.setHeight(cancel.y() + buttonAndFoot);
    box_->setY(int((fullHeight - frame.height()) / 2));
    double y = 0;
    for (const Row& row : rows) {
        // Gives the row the old y and moves y on: 0, 100, 200. The scale of 0.92 counts only where
        // the box is measured.
        row.item->setY(std::exchange(y, y + rowHeight));
        box_->child("rows").addChild(row.item);
        // A disabled row is shown but gets no listener.
        if (row.item->disable()) continue;
        // The handler holds its own copy of onChoose, as the caller's rows may be gone by the time
        // of the tap. It does not close the box; that is left to onChoose.
        row.item->listen(stage::on::tap,
                         {this, "choose", [choose = row.onChoose](stage::Event&) { choose(); }});
    }
    setVisible(true);
    // Clips take no taps, so the box leaves its clip once it has arrived.
    moveBox("WearerChoiceShowAni").registerStopCallback({this, "opened", [this] {
                                                             child("centre").addChild(box_);
                                                         }});
}

void WearerChoice::close() {
    // After clearPanel there is no box, so another close does nothing.
    if (box_) moveBox("WearerChoiceHideAni").registerStopCallback({this, &WearerChoice::clearPanel});
}

void WearerChoice::clearPanel() {
    setVisible(false);
    child("centre").removeChildren();
    box_ = nullptr;
}

UIAnimation& WearerChoice::moveBox(const char* clip) {
    // A motion that is cut short plays on unseen, and must not act on the next box when it ends.
    for (const auto& running : child("centre").children()) {
        if (auto* earlier = dynamic_cast<UIAnimation*>(running.get())) earlier->registerStopCallback({});
    }
    const auto motion = stage::make<UIAnimation>(clip);
    motion->child("content").addChild(box_);
    // Whatever stood in the centre, an earlier clip or a box at rest, gives way here, so that one
    // motion at a time is on show.
    DisplayUtil::replaceContent(child("centre"), motion);
    // The reference stays good after motion goes, as the centre holds the clip by now.
    return *motion;
}

}  // namespace talvek
