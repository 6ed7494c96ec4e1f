#include "talvek/ui/share/list_row.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/control/list_panel.h"

namespace talvek {

void ListRow::setDisable(bool disable) {
    ListItem::setDisable(disable);
    setFrozen(disable);
}

void ListRow::setFrozen(bool frozen) {
    if (frozen && !frozenGround_) {
        ground_ = children().front();
        const stage::Rect area = ground_->bounds();
        const auto picture = stage::World::current().get<stage::Symbols>().createPicture("list_row_disabled");
        picture->setPosition(area.x, area.y);
        picture->setSize(area.width, area.height);
        frozenGround_ = picture;
        addChildAt(frozenGround_, 0);
    }
    if (!frozenGround_) return;
    ground_->setVisible(!frozen);
    frozenGround_->setVisible(frozen);
    constexpr stage::Colour dim{0xA0A0A0};
    for (const auto& child : children())
        child->setTint(frozen && (lit_.empty() || child->name() != lit_) ? dim : stage::Colour());
}

void ListRow::onOwnTap(std::string_view childPath, stage::Callback<void()> callback) {
    auto& area = child(childPath);
    // The release goes on to the scroll panel, which needs it to end a drag.
    area.listen(stage::on::release, this, &ListRow::endPress);
    area.listen(stage::on::tap, {this, "own tap", [callback = std::move(callback)](stage::Event& event) {
                                     event.stop();
                                     callback();
                                 }});
}

void ListRow::endPress() {
    if (auto* list = dynamic_cast<ListPanel*>(parent())) list->moveOutsideListPanel();
}

}  // namespace talvek
