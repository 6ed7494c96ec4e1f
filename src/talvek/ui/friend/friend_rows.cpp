/*
 * Draws one player per row from a FriendUiData and turns taps on the row into events. Both kinds
 * of row call showPlayer first for the name and the leader's card, then add what depends on
 * whether the player is online. The taps are bound once in the constructors and read data() when
 * they come, so they speak for the player whom the row holds at that moment.
 */
#include "talvek/ui/friend/friend_rows.h"

#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/util/number_text.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/friend/friend_events.h"
#include "talvek/ui/friend/panel_friends.h"
#include "talvek/ui/hero/card_small.h"
#include "talvek/ui/hero/card_util.h"

namespace talvek {
namespace {

std::string levelText(const FriendUiData& player) {
    return StringTable::inst().getStr(StringTable::UI_LEVEL_TXT) + " " + std::to_string(player.level);
}

// The largest unit that fits is used and the rest is cut off: 5,400,000 ms is more than an hour
// and less than a day, so 1.5 hours is shown as 1 hour. Less than a minute gives 0 minutes.
std::string loginText(double lastLoginTime) {
    constexpr double minute = Constant::MILLISECOND_PER_MINUTE, hour = Constant::MILLISECOND_PER_HOUR,
                     day = Constant::MILLISECOND_PER_DAY;
    // A login time slightly ahead of the server time would give a negative number, so it counts as
    // zero.
    const double elapsed = std::max(0.0, Utility::getServerTime() - lastLoginTime);
    const auto [unit, key] = elapsed < hour  ? std::pair(minute, StringTable::UI_MINUTE_TXT)
                             : elapsed < day ? std::pair(hour, StringTable::UI_HOUR_TXT)
                                             : std::pair(day, StringTable::UI_DAY_TXT);
    const auto& texts = StringTable::inst();
    return joinWords({std::to_string(cutToWhole(elapsed / unit)), texts.getStr(key),
                      texts.getStr(StringTable::UI_FIREND_LOGIN_INFO_TXT)});
}

}  // namespace

FriendRow::FriendRow(std::string_view symbol) : ListItemOf(symbol) {
    onOwnTap("leader.card", {this, &FriendRow::onLeader});
}

void FriendRow::showPlayer(const FriendUiData& player) {
    const auto& hero = player.heroLeader;
    // The empty slot stays as the card if the player has no leader.
    stage::NodePointer card = stage::make<stage::Image>("hero_slot_bg");
    if (hero) {
        const auto leader = stage::make<CardSmall>();
        leader->initByHeroUiData(*hero);
        card = leader;
    }
    // All three places are replaced on each call, so a row that is filled again doesn't keep the
    // card, round or profession of the player before. A player without a name is shown by his
    // gamer tag.
    DisplayUtil::replaceContent(child("leader.card"), card);
    DisplayUtil::replaceContent(child("leader.strengthenRound"),
                                hero ? CardUtil::getStrengthenSmallRound(hero->strengthenLv) : nullptr);
    DisplayUtil::replaceContent(child("leader.profession"),
                                hero ? CardUtil::getProfessionSmallPic(hero->profession) : nullptr);
    child<stage::TextField>("leader.name")
        .setText(player.name.empty() ? joinWords({"ID:", player.gamerTag}) : player.name);
}

void FriendRow::onLeader() {
    // The leader is dereferenced on the word of opensLeader alone, so an override must return
    // false for a player without one.
    if (const auto player = data(); player && opensLeader(*player)) {
        invokeCallback(
            FriendHeroInfoDisplayEvent(PanelFriends::EVENT_PANEL_ITEM_HERO_INFO_CLICK, *player->heroLeader));
    }
}

void FriendInfoListItem::initData(FriendUiData& player) {
    showPlayer(player);
    child<stage::TextField>("level").setText(player.isOnline() ? levelText(player) : "");
    auto& login = child<stage::TextField>("login");
    login.setText(player.isOnline() ? loginText(player.lastLoginTime)
                                    : StringTable::inst().getStr(StringTable::UI_FIREND_OFFLINE_TXT));
    login.setColour(player.isOnline() ? 0x00FF00 : 0xFFFFFF);

    constexpr double gap = 2;
    const std::pair<const char*, bool> labels[] = {
        {"canSend", player.isSendEnergy}, {"canGet", player.isGetEnergy}, {"canPK", player.isPK}};
    double x = 0;
    // Shown labels close up to the left, and a hidden one takes no room: if canSend is 40 wide and
    // canGet is hidden, canPK lands at 42.
    for (const auto& [name, isShown] : labels) {
        auto& label = child("labels").child(name);
        label.setVisible(isShown);
        label.setX(x);
        if (isShown) x += label.width() + gap;
    }
}

FriendApplyListItem::FriendApplyListItem() : FriendRow("FriendApplyListItem") {
    for (const auto& [button, event] :
         {std::pair("btn_comfirm", PanelFriends::EVENT_PANEL_APPLYLIST_AGREE),
          std::pair("btn_cancel", PanelFriends::EVENT_PANEL_APPLYLIST_REFUSE)}) {
        // The event is copied into the lambda because the loop's pair is gone by the time of a
        // tap.
        onOwnTap(button, {this, button, [this, event = event] {
                              invokeCallback(FriendApplyDisplayEvent(event, data()->gamerTag));
                          }});
    }
}

void FriendApplyListItem::initData(FriendUiData& player) {
    showPlayer(player);
    child<stage::TextField>("level").setText(
        player.isOnline() ? levelText(player)
                          : StringTable::inst().getStr(StringTable::UI_FIREND_OFFLINE_TXT));
    // An offline applicant keeps his row but loses both answers; opensLeader refuses his card in
    // the same way.
    for (const char* button : {"btn_comfirm", "btn_cancel"}) child(button).setVisible(player.isOnline());
    setDisable(true);
    setFrozen(false);
}

}  // namespace talvek
