/*
 * Gives a row its frozen and its chosen look by laying pictures as large as its ground among its
 * children and switching their visibility. Each picture is made when first needed and then kept.
 * setDisable changes the state in ListItem and the look together, while setFrozen changes the look
 * alone. A child can also take taps of its own, which then don't count for the row.
 */
#include "talvek/ui/share/list_row.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/control/list_panel.h"

namespace talvek {

namespace {

stage::NodePointer groundLike(const stage::Node& ground, std::string_view art) {
    const stage::Rect area = ground.bounds();
    const auto picture = stage::World::current().get<stage::Symbols>().createPicture(art);
    picture->setPosition(area.x, area.y);
    picture->setSize(area.width, area.height);
    return picture;
}

}  // namespace

void ListRow::setDisable(bool disable) {
    ListItem::setDisable(disable);
    setFrozen(disable);
}

void ListRow::setFrozen(bool frozen) {
    // The normal ground is remembered before the insertion at 0, since from then on the frozen
    // picture is the first child. For the same reason setCheckState prefers ground_ to the first
    // child.
    if (frozen && !frozenGround_) {
        ground_ = children().front();
        frozenGround_ = groundLike(*ground_, "list_row_disabled");
        addChildAt(frozenGround_, 0);
    }
    if (!frozenGround_) return;
    ground_->setVisible(!frozen);
    frozenGround_->setVisible(frozen);
    constexpr stage::Colour dim{0xA0A0A0};
    // An empty lit_ has to be ruled out first, or children without a name would match it and keep
    // their colours.
    for (const auto& child : children())
        child->setTint(frozen && (lit_.empty() || child->name() != lit_) ? dim : stage::Colour());
}

void ListRow::setCheckState(bool checked) {
    child("check").setVisible(checked);
    if (checked && !chosenGround_) {
        const auto& ground = ground_ ? ground_ : children().front();
        chosenGround_ = groundLike(*ground, "list_row_highlighted");
        // One place above the normal ground covers it and still leaves the row's contents on top.
        addChildAt(chosenGround_, ground->indexInParent() + 1);
    }
    if (chosenGround_) chosenGround_->setVisible(checked);
}

void ListRow::onOwnTap(std::string_view childPath, stage::Callback<void()> callback) {
    auto& area = child(childPath);
    // The release goes on to the scroll panel, which needs it to end a drag.
    area.listen(stage::on::release, this, &ListRow::endPress);
    area.listen(stage::on::tap, {this, "own tap", [callback = std::move(callback)](stage::Event& event) {
                                     // Only the tap ends here; otherwise it would go on to the row
                                     // and choose it as well.
                                     event.stop();
                                     callback();
                                 }});
}

void ListRow::endPress() {
    if (auto* list = dynamic_cast<ListPanel*>(parent())) list->moveOutsideListPanel();
}

}  // namespace talvek
