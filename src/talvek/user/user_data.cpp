/*
 * Turns a player's level, purchases and official rank into the limits that hold for him, reading
 * the per-level lists of the design data. The read methods look a level up as it is, while the bag
 * sizes and commanding points keep to the last entry for levels beyond the list.
 */
#include "talvek/user/user_data.h"

#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/rank/rank_data.h"

namespace talvek {
namespace {

// The empty list is caught first, since its last index would be -1.
std::string randomEntry(const std::vector<std::string>& list) {
    return list.empty() ? std::string() : list[Utility::randomInt(0, static_cast<int>(list.size()) - 1)];
}

// With three entries, level 5 becomes min(5, 3) - 1 = 2, the last index. Level 0 and an empty list
// both give -1, which is left to lookUp.
int32_t entryOfLevel(const std::vector<int32_t>& list, int32_t level) {
    return lookUp(list, std::min(level, static_cast<int32_t>(list.size())) - 1);
}

}  // namespace

int32_t UserData::readExp(int32_t level) const {
    const auto* exp = findIn(expList, level - 1);
    return exp ? *exp : -1;
}

// With energyWhenLvUp at 20, level 5 brings 25; a level outside 1 to lvMax brings nothing.
int32_t UserData::readLvupEnergy(int32_t level) const {
    return level >= 1 && level <= lvMax ? level + energyWhenLvUp : 0;
}

int32_t UserData::readCommandingPt(int32_t level) const {
    return lookUp(commandingPtList, level - 1);
}

int32_t UserData::readMaxHeroCount(int32_t level) const {
    return lookUp(maxHeroList, level - 1);
}

int32_t UserData::readFriendCount(int32_t level) const {
    return lookUp(friendList, level - 1);
}

int32_t UserData::heroBagSize(int32_t level, int32_t timesBought) const {
    return entryOfLevel(maxHeroList, level) + timesBought * heroListPerTime;
}

int32_t UserData::equipBagSize(int32_t timesBought) const {
    return initEquipListCount + timesBought * equipListPerTime;
}

int32_t UserData::bookBagSize(int32_t timesBought) const {
    return initArtOfWarBookListCount + timesBought * artOfWarBookListPerTime;
}

int32_t UserData::commandingPoints(int32_t level, const RankData* rank) const {
    return entryOfLevel(commandingPtList, level) + (rank ? rank->addUserCommanding : 0);
}

int32_t UserData::mostEnergy(const RankData* rank) const {
    // The sum is made in 64 bits, so it can't overflow before cappedAmount narrows it.
    return cappedAmount(std::int64_t{energyMax} + (rank ? rank->addUserEnergyMax : 0));
}

std::string UserNameLib::readRandomName() const {
    // Drawn in a statement of its own, because the operands of + may be evaluated in either order.
    const std::string familyName = randomEntry(familyNameList);
    return familyName + randomEntry(nameList);
}

void UserManager::setDefaultName(const std::string& name) {
    // A name that is too long leaves the former one in place.
    if (Utility::getStringLength(name) <= USERNAME_MAX_LENGTH) defaultName_ = name;
}

}  // namespace talvek
