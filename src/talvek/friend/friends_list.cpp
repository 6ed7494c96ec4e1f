/*
 * Turns friend messages into Friends and decides from the stored tags who may get a gift or be
 * fought today. A list message replaces friends and applications outright, but the gift and fight
 * lists change only where it carries a value. The limits come from the design record; without one,
 * sending gifts and fighting are both refused. Building a row asks the shared list in
 * FriendsManager, so the row shows what holds at that moment.
 */
#include "talvek/friend/friends_list.h"

#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip.h"
#include "talvek/friend/friends_data.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/friend/friend_ui_data.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

std::vector<std::shared_ptr<Friends>> makeAll(const std::vector<std::shared_ptr<SFriendInfo>>& infos) {
    std::vector<std::shared_ptr<Friends>> all;
    for (const auto& info : infos) {
        // Null entries end here, so getFriends can read each element without a check.
        if (!info) continue;
        all.push_back(std::make_shared<Friends>());
        all.back()->initByMsg(*info);
    }
    return all;
}

template <class Member>
void takeOver(Member& member, const std::optional<Member>& value) {
    // An absent value keeps what is known; one that is present but empty clears it.
    if (value) member = *value;
}

}  // namespace

// Suited to a new object: a leader, equipment or book missing from the message leaves the old one
// in place.
void Friends::initByMsg(const SFriendInfo& info) {
    gamerTag = info.gamerTag;
    name = info.name;
    level = info.level;
    lastLoginTime = info.lastLoginTime;
    isExist = info.isExist;
    rank = info.rank;
    sign = info.sign.value_or(StringTable::inst().getStr(StringTable::FRIEND_DEFAULT_SIGNITURE));
    if (info.heroLeader) {
        heroLeader = std::make_shared<Hero>();
        heroLeader->initByMsgData(*info.heroLeader);
        // A leader without design data is dropped, so readUiData needs to test only the pointer.
        if (!heroLeader->readDesignData()) heroLeader = nullptr;
    }
    if (!info.equips.empty()) {
        equipGroup = std::make_shared<EquipGroup>();
        equipGroup->initByMsg(info.equips);
    }
    if (info.artOfWarBooks) {
        artOfWarBooks = std::make_shared<UserArtOfWarBook>();
        artOfWarBooks->initMsgBookInfo(*info.artOfWarBooks);
    }
}

FriendUiData Friends::readUiData() const {
    const FriendsList& list = FriendsManager::instance().friends();
    FriendUiData data;
    data.gamerTag = gamerTag;
    data.name = name;
    data.sign = sign;
    data.level = level;
    data.lastLoginTime = lastLoginTime;
    data.isExist = isExist;
    if (heroLeader) {
        // Leaders stand in the centre.
        Hero::Context context;
        context.rank = rank;
        context.slot = Constant::HERO_ROLE_LEADER;
        if (artOfWarBooks) context.books = {nullptr, nullptr, artOfWarBooks};
        if (equipGroup) context.equips = {nullptr, nullptr, equipGroup};
        data.heroLeader = heroLeader->readHeroUiData(std::move(context));
    }
    // A player without a leader isn't offered a gift, whatever the list allows.
    data.isSendEnergy = heroLeader && list.canSendOutEnergy(gamerTag);
    data.isGetEnergy = list.canGetEnergy(gamerTag);
    data.isPK = list.canPkFriendsCheck(gamerTag);
    return data;
}

void FriendsList::initByMsg(const SFriendListResponse& message) {
    friendAmountMax = message.friendAmountMax;
    friends = makeAll(message.friends);
    applys = makeAll(message.applys);
    takeOver(energyReceive, message.energyReceive);
    takeOver(energySendOut, message.energySendOut);
    takeOver(friendsVsUser, message.friendsVsUser);
    takeOver(userVsFriends, message.userVsFriends);
    takeOver(userVsFriendsGamertagList, message.userVsFriendsGamertagList);
}

std::shared_ptr<Friends> FriendsList::getFriends(std::string_view tag) const {
    const auto found = std::ranges::find_if(friends, [&](const auto& one) { return one->gamerTag == tag; });
    return found == friends.end() ? nullptr : *found;
}

bool FriendsList::canGetEnergy(std::string_view tag) const {
    return std::ranges::count(energyReceive, tag) > 0;
}

void FriendsList::removeReceive(std::string_view tag) {
    // Takes out one entry, so two gifts from the same friend need two calls.
    const auto found = std::ranges::find(energyReceive, tag);
    if (found != energyReceive.end()) energyReceive.erase(found);
}

bool FriendsList::canSendOutEnergy(std::string_view tag) const {
    const auto rules = FriendsManager::instance().readInteractData();
    // With a limit of 20, a gift still passes at 19 entries and is refused at 20; a tag already in
    // the list is refused at any size.
    return rules && static_cast<int32_t>(energySendOut.size()) < rules->maxEnergyTimes &&
           !std::ranges::count(energySendOut, tag);
}

void FriendsList::addUserVsFriends(const std::string& tag, std::shared_ptr<SFriendsPKInfo> info) {
    userVsFriends[tag] = std::move(info);
    // A second fight replaces the record but isn't listed twice, as the list's length is counted
    // against pkMaxTimes.
    if (!std::ranges::count(userVsFriendsGamertagList, tag)) userVsFriendsGamertagList.push_back(tag);
}

std::shared_ptr<SFriendsPKInfo> FriendsList::getUserVsFriendsInfo(const std::string& tag) const {
    return lookUp(userVsFriends, tag);
}

std::shared_ptr<SFriendsPKInfo> FriendsList::getFriendsVsUserInfo(const std::string& tag) const {
    return lookUp(friendsVsUser, tag);
}

bool FriendsList::canPkFriendsCheck(std::string_view tag) const {
    const auto opponent = getFriends(tag);
    const auto rules = FriendsManager::instance().readInteractData();
    // The opponent is tested first, since its level is read further on. With a level limit of 40,
    // a player of 40 can't fight a friend of 39.
    return opponent && rules && User::instance().level >= rules->pkUserLevelLimit &&
           opponent->level >= rules->pkUserLevelLimit &&
           !std::ranges::count(userVsFriendsGamertagList, tag) &&
           static_cast<int32_t>(userVsFriendsGamertagList.size()) < rules->pkMaxTimes;
}

}  // namespace talvek
