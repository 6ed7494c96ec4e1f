#pragma once

#include <string>

#include "talvek/core/display/display_base.h"

namespace talvek {

// A speech bubble that grows with its text.
class ShareNPCChatBox : public stage::Node {
  public:
    ShareNPCChatBox();
    void setText(const std::string& text);
};

// A figure with a speech bubble: the adviser who comforts a player after a lost battle. Figure and text are
// set before the panel comes into view.
class PanelNPCChatBox : public DisplayBase {
  public:
    PanelNPCChatBox() { setName("PanelNPCChatBox"); }

    void setPic(stage::NodePointer pic) { pic_ = std::move(pic); }
    void setText(std::string text) { text_ = std::move(text); }

  protected:
    void addedToStage() override;

  private:
    stage::NodePointer pic_;
    std::string text_;
};

}  // namespace talvek
