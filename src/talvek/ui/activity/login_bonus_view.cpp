/*
 * Previews up to seven days as a strip of boxes and shows the rewards of the selected one.
 * setGuideBonusAry stores the days and builds their boxes in the same order, so one index serves
 * for both days_ and the strip's children. select relies on this when it marks a box and fills the
 * board.
 */
#include "talvek/ui/activity/login_bonus_view.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/ui/activity/panel_login_bonus.h"
#include "talvek/ui/share/reward_sheet.h"

namespace talvek {

LoginBonusView::LoginBonusView() : DisplayBase("LoginBonusView") {
    raiseOnTap("btn_close", PanelLoginBonus::EVENT_PANEL_LOGIN_BONUS_VIEW_CLOSE_BTN_CLICK);
}

void LoginBonusView::setGuideBonusAry(std::vector<LoginBonusUiData> days) {
    constexpr std::size_t mostDays = 7;
    constexpr double pitch = 80;
    days_ = std::move(days);
    // The smaller number is taken because resize would pad a short list with default days: 3 stay
    // 3, 10 become 7.
    days_.resize(std::min(days_.size(), mostDays));
    auto& strip = child("board.dayMc");
    strip.removeChildren();
    for (std::size_t index = 0; index < days_.size(); ++index) {
        const auto box = stage::World::current().get<stage::Symbols>().create("BonusDay");
        box->child<stage::TextField>("dayNum").setText(std::to_string(days_[index].days));
        box->child("canReceive").setVisible(days_[index].isCanReceive);
        // Starts half the strip's width to the left of 0: three boxes stand at -120, -40 and 40.
        // The casts keep the unsigned subtraction from wrapping.
        box->setX(pitch * (double(index) - double(days_.size()) / 2));
        box->listen(stage::on::tap, {this, "day", [this, index](stage::Event&) { select(index); }});
        strip.addChild(box);
    }
    // select reads days_ without a range check, so an empty list must not get there; the board
    // then stays as it was.
    if (!days_.empty()) select(0);
}

void LoginBonusView::select(std::size_t index) {
    const auto& boxes = child("board.dayMc").children();
    for (std::size_t other = 0; other < boxes.size(); ++other) {
        boxes[other]->child("selectMc").setVisible(other == index);
        boxes[other]->child<stage::TextField>("dayNum").setColour(other == index ? 0xFFBF00 : 0xFFFFFF);
    }
    const LoginBonusUiData& day = days_[index];
    auto& rewards = child<RewardSheet>("board.rewards");
    rewards.setRewards(day.bonusList);
    rewards.centreIn(child("board.room"));
    rewards.showRays(child("board.light.rays"));
    // Exactly one of these three notes is visible, and having been received takes precedence over
    // being receivable.
    child("board.isreceive").setVisible(day.isReceive);
    child("board.canreceive").setVisible(!day.isReceive && day.isCanReceive);
    child("board.otherTxt").setVisible(!day.isReceive && !day.isCanReceive);
}

}  // namespace talvek
