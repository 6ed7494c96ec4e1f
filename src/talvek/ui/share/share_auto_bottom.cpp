/*
 * Shows a row of tabs and reports taps on them. setAutoBtn builds the tabs and, over them,
 * separate areas that take the taps; an area's name carries the slot of its tab. A tap travels
 * from the area through tapped to the registered callback, and the choice changes only when
 * setSelectIndex is called. Slots are positions in btnList_, so the other setters make sense after
 * setAutoBtn.
 */
#include "talvek/ui/share/share_auto_bottom.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/animation/level_open_animation.h"
#include "talvek/ui/share/blank.h"
#include "talvek/ui/share/share_bottom_btn.h"
#include "talvek/ui/share/shown_number.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr int pitch = 132, tabMiddle = 83, designWidth = 640;
constexpr std::string_view mouse = "mouse";  // the areas that take the taps are "mouse0", "mouse1" …

}  // namespace

TALVEK_SYMBOL(ShareAutoBottom)

ShareAutoBottom::ShareAutoBottom() {
    stage::World::current().get<stage::Symbols>().fill(*this, "ShareAutoBottom");
}

void ShareAutoBottom::setAutoBtn(const std::vector<stage::NodePointer>& labels) {
    auto& tabs = child("btnMc");
    tabs.removeChildren();
    btnList_.clear();
    for (const auto& label : labels) {
        if (!label) continue;
        auto tab = stage::make<ShareBottomBtn>();
        tab->setNumber("0");
        tab->setPic(label);
        // The place comes from the tabs made so far, so a null label leaves no gap: of {a, null,
        // b}, b is slot 1 at x 132.
        tab->setX(double(pitch * int(btnList_.size())));
        tabs.addChild(tab);
        btnList_.push_back(tab);
    }
    // The areas are added after all tabs, and so lie above them.
    for (std::size_t i = 0; i < btnList_.size(); ++i) {
        auto area = stage::make<Blank>();
        area->setName(std::string(mouse) + std::to_string(i));
        area->setSize(130, 118);
        // Areas are 130 wide at a pitch of 132, so neighbours don't overlap: the first covers 18
        // to 148, the second starts at 150.
        area->setX(btnList_[i]->x() + 18);
        area->listen(stage::on::tap, this, &ShareAutoBottom::tapped);
        tabs.addChild(area);
    }
    child("plinth").setVisible(!btnList_.empty());
    // Chooses the first tab without calling the callback; the screen shows its first content
    // itself.
    setSelectIndex(0);
    // Centres what is visible: if the tabs measure 280 and their content starts at 10, x is 180 -
    // 10 = 170.
    tabs.setX(int((designWidth - tabs.width()) / 2 - tabs.localBounds().x));
}

void ShareAutoBottom::setSelectIndex(int index) {
    selectIndex_ = index;
    // An index without a tab leaves none of them selected.
    for (int i = 0; i < int(btnList_.size()); ++i) btnList_[std::size_t(i)]->setSelect(i == index);
}

void ShareAutoBottom::setNumber(int slot, int count) {
    setNumber(slot, std::to_string(count));
}

void ShareAutoBottom::setNumber(int slot, const std::string& count) {
    // A slot that has no tab is passed over, so screens may set numbers for tabs they left out at
    // the end.
    if (slot >= 0 && slot < int(btnList_.size())) btnList_[std::size_t(slot)]->setNumber(count);
}

void ShareAutoBottom::makeNumbersRed() {
    for (const auto& tab : btnList_) tab->setNumIsRed(true);
}

void ShareAutoBottom::setDisabledIndex(int slot, bool disabled) {
    if (slot < 0 || slot >= int(btnList_.size())) return;
    auto& tab = *btnList_[std::size_t(slot)];
    tab.setDisabled(disabled);
    tab.setAlpha(disabled ? 0.5 : 1);
}

void ShareAutoBottom::tapped(stage::Event& event) {
    // The current node is the area that listens, so "mouse2" gives 2.
    const int index = wholeNumber(std::string_view(event.current->name()).substr(mouse.size()));
    // The chosen tab and disabled ones stay silent. If the screen refuses a change, selectIndex_
    // is still the old one, and another tap reports again.
    if (index == selectIndex_ || btnList_[std::size_t(index)]->child("disabledMc").visible()) return;
    changeBtnCallback_(index);
}

void ShareAutoBottom::showOpenAni(int level, int slot) {
    auto notice = stage::make<LevelOpenAnimation>();
    notice->setNeedLevel(level);
    // The offset 83 is the middle of a tap area, 18 + 130 / 2. The x of the row is settled by
    // setAutoBtn, which must come first.
    notice->setX(child("btnMc").x() + pitch * slot + tabMiddle);
    auto& holder = child("openAni");
    DisplayUtil::replaceContent(holder, notice);
    notice->show();
}

}  // namespace talvek
