/*
 * Builds the root display with its stack of layers, fits it to the device and swaps the screens
 * shown in it. A change of screen runs through showPanel with a key and bars: the old panel is
 * hidden, the new one is taken from plDict_ or made, its pictures are awaited, and then bars and
 * tab follow. plDict_ holds the panels by key, while shown_ keeps the current one alive even after
 * its key was deleted. Ways back collect in opened_, where back() looks for the latest one of the
 * current screen. setSize has to come before the first panel, which is given the logical size when
 * it is made.
 */
#include "talvek/ui/ui_main.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

#include "stage/awaited_pictures.h"
#include "stage/image.h"
#include "stage/scenery.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/connection_notices.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/ui/dialog_layer.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main_bottom.h"

namespace talvek {
namespace {

constexpr double designWidth = 640, designHeight = 960;

// The cover and the first sight of home answer no quick tap: they may take so many milliseconds until they
// can come up whole.
constexpr double longestWaitOnTheWayIn = 3000;

using Bars = UIMain::Bars;
using Tab = UIMainBottom::Tab;

stage::AwaitedPictures& awaitedPictures() {
    return stage::World::current().get<stage::AwaitedPictures>();
}

// What panels.inc says of a panel.
struct PanelTraits {
    std::string_view className;
    Bars bars = Bars::none;
    std::optional<Tab> tab;
};

// The include turns each PANEL row into one entry. What follows the id fills PanelTraits in the
// order of its members, and what a row leaves out keeps its default: no class name, no bars, no
// tab.
const std::map<std::string_view, PanelTraits> panelTraits = {
#define PANEL(constant, id, ...) {id, PanelTraits{__VA_ARGS__}},
#include "talvek/ui/panels.inc"
#undef PANEL
};

const PanelTraits& traitsOf(std::string_view key) {
    const auto row = panelTraits.find(key);
    if (row == panelTraits.end()) throw std::logic_error("There is no panel " + std::string(key));
    return row->second;
}

template <class Layer = DisplayBase>
std::shared_ptr<Layer> makeLayer(std::string_view name) {
    auto layer = stage::make<Layer>();
    layer->setName(std::string(name));
    return layer;
}

// The file of the picture that a screen stands before, or nothing.
std::string_view groundOf(const DisplayBase& panel) {
    // An empty answer covers both a panel without a "background" image and an image without a
    // picture. getClientPanel reads it as the sign of a dialog or a bar.
    const auto ground = panel.find<stage::Image>("background");
    return ground && ground->picture() ? std::string_view(ground->picture()->name()) : std::string_view();
}

}  // namespace

UIMain& UIMain::instance() {
    return stage::World::current().get<UIMain>();
}

UIMain::UIMain()
    : layer02_(makeLayer("layer02")),
      layer01_(makeLayer("layer01")),
      bindAccountLayer_(makeLayer("bindAccountLayer")),
      otherLayer_(makeLayer("otherLayer")),
      layer0_(makeLayer<DialogLayer>("layer0")),
      guideLayer_(makeLayer("guideLayer")),
      announcementLayer_(makeLayer("announcementLayer")),
      connectLayer_(makeLayer("connectLayer")),
      layers_{layer02_, layer01_,    bindAccountLayer_,  otherLayer_,
              layer0_,  guideLayer_, announcementLayer_, connectLayer_},
      mask_(stage::make<stage::Box>(designWidth, designHeight)) {
    setName("UIMain");
    setEventRoot({this, "root", [this](DisplayEvent& event) { dispatch(event); }});
    DisplayBase::setSize(designWidth, designHeight);
    addChild(mask_);
    setMask(mask_);
    // Adds the layers in the order of layers_, so the stack is built from the screen up to the
    // connection overlay.
    reDisplayAllChildren();
    layer01_->setTakesTaps(false);
    layer02_->setTakesTaps(false);
    // The tutorial waits behind a dialog, and the news behind one that must be answered.
    layer0_->onDialog = {this, "dialog", [this](bool isOpen) {
                             guideLayer_->setVisible(!isOpen);
                             announcementLayer_->setVisible(!isOpen || !layer0_->isReserved());
                         }};

    auto& notices = stage::World::current().get<ConnectionNotices>();
    notices.showConnecting = {this, &UIMain::showConnectingAnimation};
    notices.hideConnecting = {this, &UIMain::hideConnectingAnimation};

    // A double tap must not send a second request before the overlay is there.
    const auto shield = makeLayer("tapShield");
    // The box has no size yet and is fully transparent. The callback below holds shared copies of
    // it and of the shield, which keeps both alive while they are off the display.
    const auto area = stage::make<stage::Box>(0, 0, stage::Colour(), 0);
    shield->addChild(area);
    notices.blockTaps = {this, "shield", [=, this](bool isBlocked) {
                             if (!isBlocked) return shield->removeFromParent();
                             // Measured at each block and not once, because the mask gets its real
                             // size only in setSize, after this constructor.
                             area->setSize(mask_->width(), mask_->height());
                             connectLayer_->addChild(shield);
                         }};
}

void UIMain::setSize(double width, double height) {
    // The smaller ratio wins, so the whole design area fits. A device of 1280 x 2400 gives min(2,
    // 2.5) = 2 and a logical area of 640 x 1200; one of 1200 x 960 gives min(1.875, 1) = 1 and
    // 1200 x 960. Both sides must be above zero, since they are divided by the scale.
    const double scale = std::min(width / designWidth, height / designHeight);
    newWidth_ = width / scale;
    newHeight_ = height / scale;
    // Named with its class because the plain call would enter this override again.
    DisplayBase::setSize(newWidth_, newHeight_);
    mask_->setSize(newWidth_, newHeight_);
    layer01_->setSize(newWidth_, newHeight_);
    layer02_->setSize(newWidth_, newHeight_);
    layer0_->setSize(newWidth_, newHeight_);
    setScale(scale);
    Utility::debug(*this,
                   "The design area is " + std::to_string(newWidth_) + " x " + std::to_string(newHeight_));
}

void UIMain::addedToStage() {
    // exchange sets the flag and hands back its old value, so a root that comes onto the stage a
    // second time doesn't start the game again.
    if (std::exchange(started_, true)) return;
    GlobalTimer::instance().addCallback({this, &UIMain::start}, 50, GlobalTimer::Repeat::once);
}

void UIMain::start() {
    DisplayEvent event(EVENT_GAME_INIT);
    dispatch(event);
}

// ---------------------------------------------------------------- panels

void UIMain::showPanel(std::string_view key) {
    // The bars are looked up before anything changes, so an unlisted key throws here with the old
    // screen intact. For the same reason PANEL_FIGHT needs a row when it is shown through this
    // overload.
    showPanel(key, traitsOf(key).bars);
}

void UIMain::showPanel(std::string_view key, WayBack back) {
    // Recorded before the screen comes. When the key is home or the cover, showPanel clears it
    // again at once with the rest of opened_.
    setWayBack(key, std::move(back));
    showPanel(key);
}

void UIMain::showPanel(std::string_view key, Bars bars) {
    // back() compares this count before and after a way back to learn whether a screen really
    // came, so the battle has to be counted too.
    ++screensShown_;
    // The battle has no panel here: only its key is noted, shown_ stays null, and the bars are
    // left as they are.
    if (key == UiConstant::PANEL_FIGHT) {
        hideCurrentPanel();
        currPanelID_ = key;
        return;
    }
    const auto& traits = traitsOf(key);  // throws while the current screen is still there
    if (key == UiConstant::PANEL_HOME || key == UiConstant::PANEL_COVER) forgetWaysBack();
    hideCurrentPanel();
    // When the current screen is asked for again, the same object comes back after its hide(),
    // unless it was deleted meanwhile; then a new one is made.
    shown_ = getClientPanel(key);
    // A panel that comes out of plDict_ has not touched the scenery on its way here, so its ground
    // is named for old and new panels alike.
    stage::World::current().get<stage::Scenery>().enter(groundOf(*shown_));
    shown_->setStatus(true);
    (key == UiConstant::PANEL_SYSTEM_ANNOUNCEMENT ? announcementLayer_ : layer02_)->addChild(shown_);
    currPanelID_ = key;
    if (key == UiConstant::PANEL_COVER || key == UiConstant::PANEL_HOME) {
        awaitedPictures().await(longestWaitOnTheWayIn);
    } else {
        awaitedPictures().await();
    }
    shown_->show();
    showBar(UiConstant::UIMAIN_TOP, bars == Bars::top || bars == Bars::both);
    showBottom(bars == Bars::bottom || bars == Bars::both);
    // Looked up only after showBottom, which may just have made the bar. If no bar was ever made,
    // the cast of null gives null and nothing is lit.
    const auto tabs = std::dynamic_pointer_cast<UIMainBottom>(getPanel(UiConstant::UIMAIN_BOTTOM));
    if (tabs && traits.tab) tabs->light(*traits.tab);
    if (key != UiConstant::PANEL_COVER && key != UiConstant::PANEL_LOGO) {
        SoundManager::instance().play(SoundManager::MUSIC_SCENE_IN);
    }
}

// A module that is done with its panel has often dropped it already; then its screen only has to go.
void UIMain::hideCurrentPanel() {
    if (currPanelID_.empty() || currPanelID_ == UiConstant::PANEL_FIGHT) return;
    if (const auto panel = getPanel(currPanelID_)) {
        panel->hide();
        panel->setStatus(false);
    } else {
        Utility::debug(*this, currPanelID_ + " has been dropped already.");
    }
    // Takes off shown_ and not the panel found above, because the key may have lost its panel
    // since or may stand for a newer one.
    if (shown_) shown_->removeFromParent();
    shown_ = nullptr;
}

void UIMain::showBottom(bool bShowBottom) {
    showBar(UiConstant::UIMAIN_BOTTOM, bShowBottom);
}

void UIMain::showBar(std::string_view key, bool shown) {
    if (shown) {
        const auto bar = getClientPanel(key);
        layer01_->addChild(bar);
        bar->show();
    } else if (hasBar(key)) {
        const auto bar = getPanel(key);
        bar->removeFromParent();
        bar->hide();
    }
}

std::string_view UIMain::classOf(std::string_view key) {
    // A row without a class name means that the id itself names the class.
    const auto className = traitsOf(key).className;
    return className.empty() ? key : className;
}

bool UIMain::hasBar(std::string_view key) const {
    const auto bar = getPanel(key);
    // Being made is not enough: the bar must hang in layer01_. The answer stays the same while
    // hideAllChildren has that layer off the display, so wayHere still notes the right bars then.
    return bar && bar->parent() == layer01_.get();
}

UIMain::PanelPointer UIMain::getPanel(std::string_view key) const {
    const auto panel = plDict_.find(key);
    return panel == plDict_.end() ? nullptr : panel->second;
}

UIMain::PanelPointer UIMain::getClientPanel(std::string_view key) {
    if (auto panel = getPanel(key)) return panel;
    auto& scenery = stage::World::current().get<stage::Scenery>();
    // A copy from before leave(), to be put back whole. Whether that is needed shows only once the
    // panel exists, since groundOf looks for the image inside it.
    const auto before = scenery;
    scenery.leave();
    auto panel = stage::World::current().get<stage::Symbols>().create<DisplayBase>(classOf(key));
    plDict_.emplace(key, panel);
    // Handed over once, at the making; UIMain::setSize doesn't go through plDict_ afterwards.
    panel->setSize(newWidth_, newHeight_);
    // A dialog or a bar takes nobody out of his hall.
    if (groundOf(*panel).empty()) scenery = before;
    return panel;
}

void UIMain::otherClass(std::string_view key) const {
    // The template in the header relies on this never returning, for it dereferences the cast
    // pointer right after.
    throw std::logic_error(std::string(key) + " is not of the class that is asked for.");
}

void UIMain::deletePanel(std::string_view key) {
    // Drops the ways back from this screen, not those that lead to it. The key must not be a view
    // into opened_ or plDict_, whose text could go while it is still needed.
    std::erase_if(opened_, [&](const Opened& screen) { return screen.key == key; });
    if (const auto panel = plDict_.find(key); panel != plDict_.end()) plDict_.erase(panel);
}

void UIMain::deletePlayersPanels() {
    using C = UiConstant;
    static constexpr std::string_view lasting[] = {
        C::PANEL_LOGO,           C::PANEL_COVER,         C::PANEL_LOGIN,       C::PANEL_SELECTSERVER,
        C::PANEL_ACCOUNT_INPUT,  C::PANEL_REGISTER,      C::PANEL_CREATE_USER, C::CONNECTING_ANIMATION,
        C::PANEL_COMMON_CONFRIM, C::PANEL_SIMPLE_CONFIRM};
    // A guide hangs in a holder that plDict_ doesn't know. Taking off just the guide below would
    // leave that holder in its layer, still catching taps.
    hideAllGuide();
    // The loop runs over a copy because deletePanel erases from plDict_ itself.
    for (const auto& [key, panel] : std::map(plDict_)) {
        if (std::ranges::find(lasting, key) != std::end(lasting)) continue;
        // The current screen stays in sight until the next one comes, but its key goes, so asking
        // for it again makes a new panel.
        if (panel != shown_) panel->removeFromParent();
        deletePanel(key);
    }
}

// ---------------------------------------------------------------- the way back

void UIMain::setWayBack(std::string_view key, WayBack back) {
    // An earlier entry with the same key is not replaced; the serial tells the two apart.
    opened_.push_back({std::string(key), std::move(back), ++lastOpened_});
}

UIMain::WayBack UIMain::wayTo(std::string_view key) {
    // The lambda keeps a string of its own, since the view may be gone by the time the way is
    // used.
    return {this, key, [this, key = std::string(key)] { showPanel(key); }};
}

UIMain::WayBack UIMain::wayHere() {
    // The bars are noted now, not when the way is used: with only the bottom one up, bars(false,
    // true) gives 0 + 2, which is Bars::bottom.
    const Bars shown = bars(hasBar(UiConstant::UIMAIN_TOP), hasBar(UiConstant::UIMAIN_BOTTOM));
    return {this, currPanelID_, [this, key = currPanelID_, shown] { showPanel(key, shown); }};
}

bool UIMain::back() {
    // Searched from the end, so the latest entry of the current screen counts.
    const auto last = std::ranges::find(opened_.rbegin(), opened_.rend(), currPanelID_, &Opened::key);
    if (last == opened_.rend()) return false;
    // Copied whole, because the way back may change opened_: showing home clears it, and the
    // iterator would then point nowhere.
    const auto [left, back, serial] = *last;
    const int shownBefore = screensShown_;
    back();
    // Some screens come with the server's answer. Until then the player may ask again.
    if (screensShown_ == shownBefore) return true;
    std::erase_if(opened_, [&](const Opened& screen) { return screen.serial == serial; });
    // A way back may lead to the same key; its panel is then on show and must stay. Otherwise the
    // panel goes, and with it whatever else opened_ holds under that key.
    if (currPanelID_ != left) deletePanel(left);
    return true;
}

void UIMain::forgetWaysBack() {
    opened_.clear();
}

// ---------------------------------------------------------------- layers

void UIMain::hideAllChildren() {
    setTakesTaps(false);  // the battle scene and its buttons lie beneath
    layer01_->removeFromParent();
    layer02_->removeFromParent();
}

void UIMain::reDisplayAllChildren() {
    setTakesTaps(true);
    // Goes through the whole stack from the bottom up instead of adding only the two layers that
    // were taken off, so it also does no harm when nothing was hidden.
    for (const auto& layer : layers_) addChild(layer);
}

void UIMain::showBindAccountLayer() {
    // Fetched first, so that a throw leaves screen and bars in place.
    const auto panel = getClientPanel(UiConstant::PANEL_BIND_ACCOUNT);
    hideAllChildren();
    bindAccountLayer_->removeChildren();
    panel->show();
    bindAccountLayer_->addChild(panel);
}

void UIMain::hideBindAccountLayer() {
    bindAccountLayer_->removeChildren();
    reDisplayAllChildren();
}

stage::NodePointer UIMain::panelBindAccount() const {
    const auto panels = bindAccountLayer_->children();
    // This can also be the account input, which showPanelAccountInput puts into the same layer.
    return panels.empty() ? nullptr : panels.front();
}

UIMain::PanelPointer UIMain::showAlone(const LayerPointer& layer, std::string_view key) {
    const auto panel = getClientPanel(key);
    // The dialogs' layer has its own way of clearing and adding. In neither branch is show()
    // called here; showConfirmPanel calls it on the returned panel.
    if (layer == layer0_) {
        layer0_->showAlone(panel);
    } else {
        layer->removeChildren();
        layer->addChild(panel);
        awaitedPictures().await();
    }
    return panel;
}

void UIMain::showConfirmLayerPanel(std::string_view key) {
    showAlone(layer0_, key);
}

void UIMain::showPanelLotteryResult() {
    showAlone(layer0_, UiConstant::PANEL_LOTTERY_RESULT);
}

void UIMain::showPanelFragmentResult() {
    showAlone(layer0_, UiConstant::PANEL_FRAGMENT_RESULT);
}

// Unused in this edition.
void UIMain::showConfirmPanel() {
    showAlone(layer0_, UiConstant::PANEL_CONFIRM)->show();
}

void UIMain::hidePanelNPCChatBox() {
    layer0_->clear();
}

void UIMain::showOtherLayerPanel(std::string_view key) {
    showAlone(otherLayer_, key);
}

void UIMain::hideOtherLayerPanel() {
    otherLayer_->removeChildren();
}

void UIMain::showPanelAccountInput() {
    showAlone(bindAccountLayer_, UiConstant::PANEL_ACCOUNT_INPUT);
}

void UIMain::hideBindAccountLayerPanel() {
    bindAccountLayer_->removeChildren();
}

void UIMain::closeChoices() {
    hideOtherLayerPanel();
    // Puts screen and bars back as well, whether or not they had been taken off.
    hideBindAccountLayer();
}

}  // namespace talvek
