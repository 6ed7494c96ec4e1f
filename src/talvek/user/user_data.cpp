#include "talvek/user/user_data.h"

#include "talvek/core/util/look_up.h"

namespace talvek {
namespace {

std::string randomEntry(const std::vector<std::string>& list) {
    return list.empty() ? std::string() : list[Utility::randomInt(0, static_cast<int>(list.size()) - 1)];
}

}  // namespace

int32_t UserData::readExp(int32_t level) const {
    const auto* exp = findIn(expList, level - 1);
    return exp ? *exp : -1;
}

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

std::string UserNameLib::readRandomName() const {
    const std::string familyName = randomEntry(familyNameList);
    return familyName + randomEntry(nameList);
}

void UserManager::setDefaultName(const std::string& name) {
    if (Utility::getStringLength(name) <= USERNAME_MAX_LENGTH) defaultName_ = name;
}

}  // namespace talvek
