#include "talvek/guide/guide_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(GuideModule)

void GuideModule::showGuideStep01() {
    notBuilt("GuideModule.showGuideStep01");
}

void GuideModule::checkGuideStep() {
    notBuilt("GuideModule.checkGuideStep");
}

void GuideModule::chapter1Complete() {
    notBuilt("GuideModule.chapter1Complete");
}

void GuideModule::checkEventBattleGuide() {
    notBuilt("GuideModule.checkEventBattleGuide");
}

void GuideModule::checkBattleListGuide(const std::string&) {
    notBuilt("GuideModule.checkBattleListGuide");
}

void GuideModule::showGuideStepS02() {
    notBuilt("GuideModule.showGuideStepS02");
}

void GuideModule::checkTacticalGuideStep() {
    notBuilt("GuideModule.checkTacticalGuideStep");
}

void GuideModule::showGuideStepS01() {
    notBuilt("GuideModule.showGuideStepS01");
}

void GuideModule::showGuideStepS03() {
    notBuilt("GuideModule.showGuideStepS03");
}

void GuideModule::showLvupHeroList() {
    notBuilt("GuideModule.showLvupHeroList");
}

void GuideModule::showSelectLvupHero() {
    notBuilt("GuideModule.showSelectLvupHero");
}

void GuideModule::showSelectSwallowCardCircle() {
    notBuilt("GuideModule.showSelectSwallowCardCircle");
}

void GuideModule::showSelectLvupCard() {
    notBuilt("GuideModule.showSelectLvupCard");
}

void GuideModule::levleUpModuleBackHome() {
    notBuilt("GuideModule.levleUpModuleBackHome");
}

void GuideModule::showQualityUpGuideInfo() {
    notBuilt("GuideModule.showQualityUpGuideInfo");
}

void GuideModule::showQualityUpGuideList() {
    notBuilt("GuideModule.showQualityUpGuideList");
}

void GuideModule::checkQualityUpGuideStep() {
    notBuilt("GuideModule.checkQualityUpGuideStep");
}

void GuideModule::showQualityUpGuideBack() {
    notBuilt("GuideModule.showQualityUpGuideBack");
}

void GuideModule::showStrengthenGuideInfo() {
    notBuilt("GuideModule.showStrengthenGuideInfo");
}

void GuideModule::showStrengthenGuideList(const std::vector<std::shared_ptr<HeroDevelopUiData>>&) {
    notBuilt("GuideModule.showStrengthenGuideList");
}

void GuideModule::checkStrengthenGuideStep(const std::string&) {
    notBuilt("GuideModule.checkStrengthenGuideStep");
}

void GuideModule::showStrengthenGuideBack() {
    notBuilt("GuideModule.showStrengthenGuideBack");
}

void GuideModule::checkGuideSelectHero(const std::vector<std::shared_ptr<HeroUiData>>&, std::int32_t) {
    notBuilt("GuideModule.checkGuideSelectHero");
}

void GuideModule::checkShowBackHomeCircle() {
    notBuilt("GuideModule.checkShowBackHomeCircle");
}

void GuideModule::onClickLotteryResult() {
    notBuilt("GuideModule.onClickLotteryResult");
}

void GuideModule::checkShowBonusBackHome() {
    notBuilt("GuideModule.checkShowBonusBackHome");
}

void GuideModule::checkCelebrationGuide() {
    notBuilt("GuideModule.checkCelebrationGuide");
}

}  // namespace talvek
