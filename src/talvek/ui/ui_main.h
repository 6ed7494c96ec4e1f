#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "talvek/core/display/display_base.h"
#include "talvek/ui/guide/guide_spot_data.h"

namespace talvek {

class DialogLayer;
class PanelGuideBossChat;

// The root of everything that the player sees but the battle scene. It fits the 640 x 960 design area to the
// device, stacks eight layers, makes each panel when it is first asked for, and shows one screen at a time
// with the bars that belong to it.
//
// It is also where panels and modules meet. A module registers here for the events that it handles, and
// whatever a panel raises arrives here. Modules reach their own screens through `Screen` (screen.h).
class UIMain : public DisplayBase {
  public:
    // Raised once, as soon as the root is seen: the start-up begins.
    static constexpr const char* EVENT_GAME_INIT = "game_init";

    using PanelPointer = std::shared_ptr<DisplayBase>;

    static UIMain& instance();
    UIMain();

    // Fits the design area to that shape, and shows it at that size. One side of the logical area is as long
    // as designed, the other as long or longer. Panels made from now on get its size; only the start calls
    // this.
    void setSize(double width, double height) override;
    double getUIMainNewWidth() const { return newWidth_; }
    double getUIMainNewHeight() const { return newHeight_; }

    // ---- panels
    enum class Bars { none = 0, top = 1, bottom = 2, both = 3 };
    static Bars bars(bool top, bool bottom) { return Bars((top ? 1 : 0) + (bottom ? 2 : 0)); }
    using WayBack = stage::Callback<void()>;  // shows the screen that "Back" leads to

    // The current screen makes way. The new one has the bars and the lit tab that panels.inc gives it; who
    // opens it for another screen hands over the way back. The battle scene (PANEL_FIGHT) only takes the
    // place of a screen.
    void showPanel(std::string_view key);
    void showPanel(std::string_view key, Bars bars);  // for a screen whose bars change
    void showPanel(std::string_view key, WayBack back);
    template <class Panel, class... How>
    Panel& showPanel(std::string_view key, How... how) {
        showPanel(key, how...);
        return getClientPanel<Panel>(key);
    }
    void showBottom(bool bShowBottom);
    const std::string& currentPanel() const { return currPanelID_; }

    // ---- the way back
    // A screen that was opened for another one keeps its way back, also while the player looks at others from
    // there, and over a reconnection. It is forgotten when he uses it, when he comes home or to the cover,
    // when he chooses a tab, and with the screen itself.
    void setWayBack(std::string_view key, WayBack back);  // for a screen that is shown next
    WayBack wayTo(std::string_view key);                  // to a screen as it was left
    WayBack wayHere();                                    // to the current one, with the bars that it has
    // Leaves the current screen for good, for the one that it was opened for. False, and nothing happens,
    // when it wasn't opened for another one.
    bool back();
    void forgetWaysBack();

    static std::string_view classOf(std::string_view key);

    // The panel if it was made already, or else null.
    PanelPointer getPanel(std::string_view key) const;
    template <class Panel>
    std::shared_ptr<Panel> getPanel(std::string_view key) const {
        return std::dynamic_pointer_cast<Panel>(getPanel(key));
    }
    // The panel, made if need be; it is shown by others. Throws for an id that panels.inc doesn't list.
    PanelPointer getClientPanel(std::string_view key);
    template <class Panel>
    Panel& getClientPanel(std::string_view key) {
        auto panel = std::dynamic_pointer_cast<Panel>(getClientPanel(key));
        if (!panel) otherClass(key);
        return *panel;
    }
    // The next use makes a new one. A screen that is shown stays until the next one comes.
    void deletePanel(std::string_view key);
    void deletePlayersPanels();  // all but those of the way in

    // ---- while a battle or the account binding has the screen
    void hideAllChildren();       // takes screens and bars off as they are
    void reDisplayAllChildren();  // puts them back
    void showBindAccountLayer();
    void hideBindAccountLayer();
    stage::NodePointer panelBindAccount() const;

    // ---- one panel alone in a layer; what was there goes without being told
    void showConfirmLayerPanel(std::string_view key);
    void showPanelLotteryResult();
    void showPanelFragmentResult();
    void showConfirmPanel();
    void hidePanelNPCChatBox();  // clears the dialogs' layer, whatever is in it
    void showOtherLayerPanel(std::string_view key);
    void hideOtherLayerPanel();
    void showPanelAccountInput();
    void hideBindAccountLayerPanel();
    void closeChoices();  // whatever lies open between the screen and the dialogs

    // ---- dialogs; ConfirmModule has the usual ones
    // The panel comes with a motion, over the dialogs' own ground.
    void showCommonAni(stage::Node& panel);
    bool hideCommonAni(stage::Node& panel);  // false, and it stays, while a dialog comes
    // Runs the answer to the dialog on show, which then goes. False when it has opened something else there.
    bool answerDialog(stage::Node& panel, const stage::Callback<void()>& answer);
    // The player can't go on without this panel. Until it is null again, or a return to the cover, nothing
    // takes its place.
    void reserveDialogs(const stage::Node* panel);
    bool areDialogsReserved() const;

    // ---- a boss who speaks, unless a dialog is open
    using Callback = stage::Callback<void()>;
    void showPanelBossChatBox(const stage::NodePointer& pic, const std::string& name, const std::string& txt,
                              Callback cb = {}, Callback hidecb = {});
    void hidePanelBossChatBox();

    // ---- waiting for the server
    void showConnectingAnimation();
    void hideConnectingAnimation();

    // ---- the tutorial: one guide at a time, and only its spot takes taps. It waits behind an open dialog.
    void showPanelGuideRectangle(const GuideSpot& spot, Callback hideCb);
    void showPanelGuideCircle(const GuideSpot& spot, Callback hideCb);
    void showPanelGuideNoClick(const GuideSpot& spot, GuideShape shape, Callback hideCb);
    // He appears once his portrait is there.
    void showPanelGuideBossChat(const std::string& iconUrl, const std::string& name, const std::string& txt,
                                Callback cb = {}, Callback hidecb = {});
    void hideAllGuide();

  protected:
    void addedToStage() override;

  private:
    using LayerPointer = std::shared_ptr<DisplayBase>;

    void start();
    [[noreturn]] void otherClass(std::string_view key) const;
    void hideCurrentPanel();
    void showBar(std::string_view key, bool shown);
    bool hasBar(std::string_view key) const;
    PanelPointer showAlone(const LayerPointer& layer, std::string_view key);
    void onBossChatBoxHidden();
    void showGuide(std::string_view key, const GuideSpot& spot, GuideShape shape, Callback hideCb);
    void showSpeaker(PanelGuideBossChat& speaker, stage::NodePointer portrait);

    // The layers, from the bottom to the top.
    LayerPointer layer02_;                 // the screen
    LayerPointer layer01_;                 // the bars
    LayerPointer bindAccountLayer_;        // binding or entering an account
    LayerPointer otherLayer_;              // the choice of a formation or a server
    std::shared_ptr<DialogLayer> layer0_;  // dialogs, short notices, results, a boss who speaks
    LayerPointer guideLayer_;              // the tutorial
    LayerPointer announcementLayer_;       // news, above everything that could be going on
    LayerPointer connectLayer_;            // waiting for the server
    std::array<LayerPointer, 8> layers_;

    std::shared_ptr<stage::Box> mask_;
    bool started_ = false;
    double newWidth_ = 0, newHeight_ = 0;
    std::map<std::string, PanelPointer, std::less<>> plDict_;
    std::string currPanelID_;
    int screensShown_ = 0;
    struct Opened {
        std::string key;
        WayBack back;
        int serial;
    };
    std::vector<Opened> opened_;  // for another screen, the latest last
    int lastOpened_ = 0;
    int guide_ = 0;       // counts the changes of the tutorial's layer
    PanelPointer shown_;  // the current screen, also when its module has dropped it since
};

}  // namespace talvek
