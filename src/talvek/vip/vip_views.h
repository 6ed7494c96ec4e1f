#pragma once

#include <vector>

#include "talvek/ui/vip/vip_ui_data.h"

// The VIP levels and gifts as one player sees them.
namespace talvek {

class User;
struct VipRankData;

VIPLevelUiData getVipLevelUiData(const User& user, const VipRankData& rank);
std::vector<VIPShopUiData> getVipShopUiData(const User& user);  // of his level, in the order of their ids

}  // namespace talvek
