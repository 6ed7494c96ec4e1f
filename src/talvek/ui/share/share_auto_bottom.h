#pragma once

#include <memory>
#include <string>
#include <vector>

#include "stage/node.h"

namespace talvek {

class ShareBottomBtn;

// The row of tabs by which a screen changes what it shows. It never changes its own choice: it tells which
// other tab was tapped, and the screen calls `setSelectIndex` when it has changed, or says why it doesn't.
//
//     auto& tabs = child<ShareAutoBottom>("bottom");
//     tabs.setAutoBtn({symbols.create("HeroCommonProp"), symbols.create("HeroSkillProp")});
//     tabs.registerChangeBtnCallback({this, &PanelPVPHeroDetail::showTab});
class ShareAutoBottom : public stage::Node {
  public:
    ShareAutoBottom();

    // One to four labels; null ones are left out. The first tab is chosen.
    void setAutoBtn(const std::vector<stage::NodePointer>& labels);
    void registerChangeBtnCallback(stage::Callback<void(int)> callback) {
        changeBtnCallback_ = std::move(callback);
    }
    void setSelectIndex(int index);
    void setNumber(int slot, int count);  // the badge of a tab; 0 hides it
    void setNumber(int slot, const std::string& count);
    void makeNumbersRed();  // before the first number
    void setDisabledIndex(int slot, bool disabled);
    // Over a tab whose feature opens later: at which level.
    void showOpenAni(int level, int slot);

  private:
    void tapped(stage::Event& event);

    std::vector<std::shared_ptr<ShareBottomBtn>> btnList_;
    stage::Callback<void(int)> changeBtnCallback_;
    int selectIndex_ = 0;
};

}  // namespace talvek
