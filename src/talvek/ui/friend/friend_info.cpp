/*
 * Fills the page of one player, in a full layout when his leading hero is known and a reduced one
 * when he is away. initData writes the texts and arranges the parts; the setters then adjust
 * buttons, counts, the gift and the last result. The parts' own visibility serves as the state:
 * arrange and fillEmptyWell read it back, so the order of calls matters. Whether a gift waits must
 * be set before initData, because setGetEnergyIsEnabled doesn't arrange the page again.
 */
#include "talvek/ui/friend/friend_info.h"

#include "stage/button.h"
#include "stage/clip.h"
#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/friend/friend_events.h"
#include "talvek/ui/friend/panel_friends.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/pvp/kingdom_emblem.h"
#include "talvek/ui/share/parchment.h"

namespace talvek {

using stage::TextField;

// The buttons stand in the middle: two for a stranger, three for a friend.
constexpr double strangersCompareX = 319, friendsCompareX = 214;

FriendInfo::FriendInfo() : DisplayBase("FriendInfo") {
    using Panel = PanelFriends;
    raiseOnTap("title.btn_back", Panel::EVENT_PANEL_FRIEND_INFO_BACK);
    const std::pair<const char*, const char*> buttons[] = {
        {"btn_add_to_friend", Panel::EVENT_PANEL_FRIEND_INFO_ADD},
        {"btn_delete_to_friend", Panel::EVENT_PANEL_FRIEND_INFO_DELETE},
        {"btn_friend_pk", Panel::EVENT_PANEL_FRIENDS_PK_CLICK},
        {"btn_send_energy", Panel::EVENT_PANEL_FRIENDS_SEND_ENERGY_CLICK},
        {"getEnergyMc.btn_get_energy", Panel::EVENT_PANEL_FRIENDS_GET_ENERGY_CLICK},
    };
    for (const auto& [button, event] : buttons) {
        // gamerTag_ is read at the tap, so listeners set once here send the player shown at that
        // moment. The event name is captured by value, since the array it comes from ends with the
        // constructor.
        part(button).listen(stage::on::tap, {this, "raise", [this, event = event](stage::Event&) {
                                                 invokeCallback(FriendApplyDisplayEvent(event, gamerTag_));
                                             }});
    }
}

void FriendInfo::initData(const FriendUiData& player) {
    // What the player has just gained with this friend still rises when the page is filled anew.
    if (std::exchange(gamerTag_, player.gamerTag) != player.gamerTag) {
        for (const char* holder : {"moneyGain", "energyGain"}) part(holder).removeChildren();
    }
    part<TextField>("playerInfo.name").setText(player.name.empty() ? player.gamerTag : player.name);
    part<TextField>("playerInfo.level").setText(std::to_string(player.level));
    part<TextField>("playerInfo.pvpPointLevelName").setText(player.pvpPointLevelName);
    part("playerInfo").setVisible(player.heroLeader.has_value());
    arrange(player.heroLeader.has_value());
    if (player.heroLeader) {
        const auto card = stage::make<HomeCard>();
        card->initByHeroUiData(*player.heroLeader);
        DisplayUtil::replaceContent(part("card"), card);
        showKingdomEmblem(part("playerInfo.kingdom"), player.heroLeader->alliance);
        writeOnParchment(child("body"), player.sign.empty()
                                            ? StringTable::inst().getStr(StringTable::UI_NO_SIGNATURE_TXT)
                                            : player.sign);
        // For a known player the duel and energy controls stay as they were. The part below
        // disables them, so after somebody who was away the caller has to set them again.
        return;
    }
    DisplayUtil::replaceContent(part("card"), stage::make<stage::Image>("card_back"));
    setPkIsEnabled(false);
    setPkResultTxt({});
    // A count of 0 hides the number as well, and the button is disabled with it.
    setSendEnergyTimes(0, false);
    writeOnParchment(child("body"), StringTable::inst().getStr(StringTable::UI_FIREND_SIGNATURE_OFFLINE_TXT));
}

// Of somebody who is away nothing is known but that: his card's back stands in the middle, above these words.
// They lie on the card while his gift waits, which needs their place.
void FriendInfo::arrange(bool isKnown) {
    struct Place {
        const char* name;
        stage::Point known, away, awayWithGift;
    };
    constexpr Place places[] = {{"card", {30, 34}, {171, 30}, {171, 30}},
                                {"sheet", {322, 204}, {174, 412}, {174, 284}},
                                {"description", {344, 0}, {196, 0}, {196, 0}}};
    const bool hasGift = part("getEnergyMc").visible();
    for (const auto& [name, known, away, awayWithGift] : places) {
        // A known player's place doesn't depend on the gift. For one who is away, the gift lifts
        // the sheet from 412 to 284 and leaves the card and the description where they are.
        const stage::Point& place = isKnown ? known : hasGift ? awayWithGift : away;
        part(name).setPosition(place.x, place.y);
    }
    // With a gift the sheet reaches from 284 to 384, and so ends above 412, where it would begin
    // without one.
    part("sheet").setHeight(isKnown ? 190 : hasGift ? 100 : 130);
    part("well").setVisible(isKnown || hasGift);
    part("awayLight").setVisible(!isKnown);
    // The well may just have appeared or gone, and noNews depends on it.
    fillEmptyWell();
}

// A stranger has no gift to collect, so getEnergyMc goes too, which can leave the well empty.
void FriendInfo::showAddButton() {
    for (const char* name : {"btn_send_energy", "send_energy_times", "btn_delete_to_friend", "getEnergyMc"})
        part(name).setVisible(false);
    part("btn_add_to_friend").setVisible(true);
    placeCompare(strangersCompareX);
    fillEmptyWell();
}

// Leaves getEnergyMc alone, as setGetEnergyIsEnabled decides about the gift. The energy count is
// shown whatever its number, so setSendEnergyTimes has to come afterwards for a count of 0 to be
// hidden.
void FriendInfo::showDeleteButton() {
    for (const char* name : {"btn_send_energy", "send_energy_times", "btn_delete_to_friend"})
        part(name).setVisible(true);
    part("btn_add_to_friend").setVisible(false);
    placeCompare(friendsCompareX);
}

void FriendInfo::placeCompare(double x) {
    // The count moves with its button: from 319 to 214 both go 105 to the left, which makes room
    // for the third button.
    for (const char* name : {"btn_friend_pk", "send_pk_times"}) part(name).setX(x);
}

void FriendInfo::setSendEnergyTimes(int count, bool isEnabled) {
    part<TextField>("send_energy_times.num").setText(std::to_string(count));
    part("send_energy_times").setVisible(count > 0);
    part<stage::Button>("btn_send_energy").setEnabled(isEnabled);
}

void FriendInfo::setSendPKTimes(int count) {
    part<TextField>("send_pk_times.num").setText(std::to_string(count));
}

void FriendInfo::setGetEnergyIsEnabled(bool isEnabled) {
    part("getEnergyMc").setVisible(isEnabled);
    fillEmptyWell();
}

void FriendInfo::setGetEnergyNum(int amount) {
    auto& number = part<TextField>("getEnergyMc.num");
    number.setText(std::to_string(amount));
    // The word follows the number, whose width changes with its digits: a number at x 40 that is
    // 30 wide puts it at 78. The text must therefore be set first.
    part("getEnergyMc.txt").setX(number.x() + number.width() + 8);
}

void FriendInfo::setPkIsEnabled(bool isEnabled) {
    part<stage::Button>("btn_friend_pk").setEnabled(isEnabled);
}

void FriendInfo::setPkResultTxt(const std::string& markup) {
    constexpr double boxHeight = 124;
    auto& text = part<TextField>("pkResultMc.txt");
    text.setMarkup(markup);
    // Centres the text in the box once its height is known: 50 high gives y 37, and 51 gives 36.5,
    // cut to 36 to keep to whole units. Text higher than 124 gets a negative y and sticks out at
    // both ends.
    text.setY(int((boxHeight - text.textHeight()) / 2));
    // Empty markup means that there is no result, and hides the box.
    part("pkResultMc").setVisible(!markup.empty());
    fillEmptyWell();
}

// Shows noNews when the well is visible with neither a gift nor a result in it. It is worked out
// from the three parts and not stored, so whatever shows or hides one of them must call this
// afterwards.
void FriendInfo::fillEmptyWell() {
    part("noNews").setVisible(part("well").visible() && !part("getEnergyMc").visible() &&
                              !part("pkResultMc").visible());
}

// Plays a rising "+amount" in the holder. A new gain takes the place of one still playing there,
// so two don't overlap. initData clears moneyGain and energyGain for another player; a gain in a
// different holder would stay until its clip ends.
void FriendInfo::playGain(std::string_view holder, std::string_view icon, int amount) {
    const auto gain = stage::make<stage::Clip>("FriendGain");
    gain->child("gain.icon").addChild(stage::make<stage::Image>(icon));
    gain->child<TextField>("gain.num").setText("+" + std::to_string(amount));
    // The clip takes itself off the stage at its end, so the holder doesn't keep its last frame.
    gain->whenEnded({this, holder, [](stage::Clip& ended) { ended.removeFromParent(); }});
    DisplayUtil::replaceContent(part(holder), gain);
}

}  // namespace talvek
