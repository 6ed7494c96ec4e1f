#pragma once

#include "tests/journey/lord.h"

// What the scripted player does with each feature. A routine first looks whether there is anything to do, so
// it can be called at any time once its feature is open. It may end on any screen.
namespace journey {

// campaign_routines.cpp
bool fightNextBattle(Lord& lord);  // false when energy or tries don't allow one
bool hasFinishedCampaign();
void sweepHeroStages(Lord& lord);

// hero_routines.cpp
void arrangeLineup(Lord& lord);
void levelUpHeroes(Lord& lord);
void evolveHeroes(Lord& lord);
void strengthenHeroes(Lord& lord);
void appointGuards(Lord& lord);
void trainLeaderSkill(Lord& lord);
void openFormation(Lord& lord);
void sellHeroes(Lord& lord);
void joinFragments(Lord& lord);
void takeHeroApart(Lord& lord);

// equipment_routines.cpp
void wearEquipment(Lord& lord);
void strengthenEquipment(Lord& lord);
void temperEquipment(Lord& lord);
void breakEquipmentThrough(Lord& lord);
void sellEquipment(Lord& lord);

// book_routines.cpp
void practiseBooks(Lord& lord);
void handOutBooks(Lord& lord);
void levelUpBooks(Lord& lord);
void fuseBooks(Lord& lord);
void tradeBooks(Lord& lord);

// reward_routines.cpp
void claimBonuses(Lord& lord);
void readMail(Lord& lord);
void claimLoginReward(Lord& lord);
void useItems(Lord& lord);
void serveInOffice(Lord& lord);
void enterCodes(Lord& lord);

// mall_routines.cpp
void drawCards(Lord& lord);
void visitStore(Lord& lord);
void visitMysteryShop(Lord& lord);
void visitExchange(Lord& lord);
void becomeVip(Lord& lord);

// rival_routines.cpp
void meetFriends(Lord& lord);
void fightInArena(Lord& lord);
void fightLastBlood(Lord& lord);
void attackWorldBoss(Lord& lord);
void enterPowerRanking(Lord& lord);

}  // namespace journey
