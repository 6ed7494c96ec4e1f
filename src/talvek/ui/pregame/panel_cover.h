#pragma once

#include <string>

#include "talvek/core/display/display_base.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

// The title screen. While the game is checked and updated it shows how far that is; then a tap anywhere
// begins the game. PreGameModule leads it, and the shop's platform manager shows the account on it.
class PanelCover : public DisplayBase {
  public:
    static constexpr double LOADING_WIDTH = 400;  // of the full bar

    PanelCover();
    void setSize(double width, double height) override;

    // Each time it is shown, it begins with the check.
    void show() override;
    void hide() override;

    void setVersion(const std::string& version);
    void showChecking();  // taps have to wait until all is loaded
    void showLoading();
    // At 100 the player may begin.
    void setLoadingPercent(int percent);
    void setServerName(const std::string& name, const std::string& areaName = {});

    void setCurrentAccount(const std::string& account);
    void hideCurrentAccount();
    void showLoginBtn();
    void showLogoutBtn();
    void hideLoginBtn();
    void hideLogoutBtn();

    // Makes room for the list of servers or the account, and back.
    void hideLayerChar();
    void showLayerChar();

    // Clip files. One that can't be used changes nothing.
    void setCoverBg(const std::string& file);
    void setLogo(const std::string& file);
    void setLayerCharUrl(const std::string& file);
    void setRightsNoticeClip(const std::string& file);

    // The player is in the game: nothing has to move here any more.
    void clearPanel();

  private:
    void raise(const char* event);
    void placeScene();
    void setBar(int width);
    void pressed();
    void released();
    void left();
    void held();
    void endHold();

    double width_ = 640, height_ = 960;
    bool isReady_ = false;  // loading is over
    bool isHeld_ = false;   // a press waits to become a tap or a hold
    GlobalTimer::Id hold_ = 0;
};

}  // namespace talvek
