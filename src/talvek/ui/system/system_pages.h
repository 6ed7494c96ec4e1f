#pragma once

#include <string>
#include <string_view>

#include "talvek/core/display/display_base.h"

namespace talvek {

// The first page of the system screen: the buttons of its layout, in their order.
class SystemIndex : public DisplayBase {
  public:
    SystemIndex() : DisplayBase("SystemIndex") {}

    void setBtnEvent(std::string_view button, std::string event);  // that a tap raises
    void setBtnIsVisible(bool visible, std::string_view button);
    void refreshBtn();  // sets the visible ones three to a row, without gaps
};

// A page behind one of the index's buttons; its "btn_back" leads there again.
class SystemPage : public DisplayBase {
  public:
    explicit SystemPage(std::string_view symbol);
};

// Music, sound and picture quality. The setters raise nothing.
class SystemSettings : public SystemPage {
  public:
    SystemSettings();

    void setMusicOnOff(bool on);
    void setSoundOnOff(bool on);
    void setPictureQuality(int quality);

  private:
    void onMusic(bool on);
    void onSound(bool on);
    void raiseSwitch(const char* name, bool on);
    void onQualityStep(int step);
};

// A packaged clip to be read. A file that can't be used leaves what is there.
class SystemReadingPage : public SystemPage {
  public:
    SystemReadingPage() : SystemPage("SystemReadingPage") {}

    void setFile(const std::string& file);
};
class SystemGuides : public SystemReadingPage {};
class SystemAnnouncement : public SystemReadingPage {};

// The account that the game is bound to, or why it should be bound. Empty until it is told which.
class SystemAccountBind : public SystemPage {
  public:
    SystemAccountBind();

    // Bound, `text1` is the account. Otherwise the texts replace the explanation and the bonus, unless empty.
    void setBindStatus(bool bound, const std::string& text1 = {}, const std::string& text2 = {});
};

// Where a gift code is typed.
class SystemExchangeCode : public SystemPage {
  public:
    SystemExchangeCode();

  private:
    void onConfirm();
};

}  // namespace talvek
