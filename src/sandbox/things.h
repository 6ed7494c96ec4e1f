#pragma once

#include <initializer_list>

#include "talvek/game/constant.h"
#include "talvek/monster/monster_data.h"
#include "talvek/msg/player_state.h"

// What players pay and get. An amount of something is a `RewardData`, as in the design data.
namespace sandbox {

talvek::RewardData thing(std::int32_t type, const std::string& designId, std::int64_t amount = 1);
talvek::RewardData money(std::int64_t amount);
talvek::RewardData cash(std::int64_t amount);
talvek::RewardData energy(std::int64_t amount);
talvek::RewardData loyalty(std::int64_t amount);
talvek::RewardData pvpPoints(std::int64_t amount);

// All that one deal costs: `money(500)`, `{money(500), cash(20)}`, or a list of the design data.
struct Price {
    Price() = default;
    Price(const talvek::RewardData& line) : lines{line} {}
    Price(std::initializer_list<talvek::RewardData> all) : lines(all) {}
    Price(const std::vector<std::shared_ptr<talvek::RewardData>>& all, std::int32_t times = 1);

    std::vector<talvek::RewardData> lines;
};

// True when the player could pay.
struct Payment {
    explicit operator bool() const { return lacking == 0; }

    std::int32_t lacking = 0;          // the type of the first line that the player is short of
    std::vector<std::string> cardIds;  // of the cards taken, in the order of the lines
    std::map<std::string, std::vector<std::string>> cardIdsByDesign;
};

// What one line of reward has brought, and the forms in which answers tell it.
struct Granted {
    // For SRewardInfo and the classes derived from it.
    template <class Info = talvek::SRewardInfo>
    std::shared_ptr<Info> rewardInfo(const std::string& strategyId) const {
        auto info = std::make_shared<Info>();
        describe(*info, strategyId);
        return info;
    }
    // Its `rewardId` is the line's own id. What is no card gets one empty uuid: the client credits a line
    // once for each.
    std::shared_ptr<talvek::SUserRewardInfo> userRewardInfo() const;

    talvek::RewardData line;
    std::int32_t amount = 0;
    std::vector<std::string> cardIds;
    std::map<std::string, talvek::TeamProperties> bookTeamProperties;  // by uuid

  private:
    void describe(talvek::SRewardInfo& info, const std::string& strategyId) const;
};

std::vector<std::shared_ptr<talvek::SUserRewardInfo>> userRewardInfos(const std::vector<Granted>& lines);

// Cards as they come new, still nobody's. Null when there is no such design. A hero of level 1 gets the first
// level of its design.
std::shared_ptr<talvek::SHeroInfo> newHeroCard(const std::string& id, const std::string& designId,
                                               std::int32_t level = 1);
std::shared_ptr<talvek::SEquipInfo> newEquipCard(const std::string& id, const std::string& designId);
std::shared_ptr<talvek::SUserArtOfWarBook> newBookCard(const std::string& id, const std::string& designId,
                                                       std::int32_t level = 1);

class Dice;
talvek::TeamProperties drawTeamProperties(const std::string& bookDesignId, Dice& dice);

}  // namespace sandbox
