#pragma once

#include "stage/node.h"
#include "talvek/ui/pvp/boss/boss_ui_data.h"

// What a boss's row and its page have in common. Both have the children "portrait.commonRes",
// "bossNickName", "bossName", "statusTime" and "hpMc"; a report has only the first.
namespace talvek {

void showBossPicture(stage::Node& view, const std::string& commonResID);
void showBossState(stage::Node& view, const BossUiData& boss);  // names, count-down and hit points
void showBossTime(stage::Node& view, std::int32_t minutes, bool isOpen);

}  // namespace talvek
