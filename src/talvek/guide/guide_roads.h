#pragma once

#include "talvek/game/constant.h"
#include "talvek/guide/guide_script.h"

// The guides' ids, and the stretches of script that several guides share.
namespace talvek::guide {

constexpr const char *N01 = Constant::GUIDE_STEP_01, *N02 = Constant::GUIDE_STEP_02,
                     *N03 = Constant::GUIDE_STEP_03, *N04 = Constant::GUIDE_STEP_04,
                     *N05 = Constant::GUIDE_STEP_05, *N06 = Constant::GUIDE_STEP_06,
                     *N07 = Constant::GUIDE_STEP_07, *N08 = Constant::GUIDE_STEP_08,
                     *N09 = Constant::GUIDE_STEP_09, *N10 = Constant::GUIDE_STEP_10,
                     *N11 = Constant::GUIDE_STEP_11, *N12 = Constant::GUIDE_STEP_12,
                     *N13 = Constant::GUIDE_STEP_13, *N14 = Constant::GUIDE_STEP_14;
constexpr const char *S01 = Constant::GUIDE_STEP_S01, *S02 = Constant::GUIDE_STEP_S02,
                     *S03 = Constant::GUIDE_STEP_S03, *S04 = Constant::GUIDE_STEP_S04,
                     *S05 = Constant::GUIDE_STEP_S05, *S06 = Constant::GUIDE_STEP_S06;

constexpr std::int32_t reinforcementsLevel = 10, strengthenLevel = 14;

GuideSpot battleTab();
void showNormalChapters();
Script toHome();  // by the bottom bar

// How the guides of features begin, at home.
Script toLevelUp();
Script toQualityUp();
Script toLottery();
Script toEmptySlot();
Script toBonuses();
Script toStrengthen();

}  // namespace talvek::guide
