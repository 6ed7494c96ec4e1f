/*
 * Builds the lists of heroes that can be developed, words the warnings before cards are lost, and
 * turns the server's refusal codes into messages. For a list, each hero becomes a record for one
 * kind of development, is dropped if his master or a missing next step forbids it, and is then
 * sorted by how ready he is. The warning is made by lossWarning and completed with buttons by
 * confirmLosses, which asks only if something would be lost. The module keeps no state of its own
 * between calls.
 */
#include "talvek/hero/hero_develop_module.h"

#include <algorithm>

#include "stage/text_markup.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/collation.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_order.h"
#include "talvek/msg/hero.h"
#include "talvek/user/user.h"

namespace talvek {

TALVEK_MODULE(HeroDevelopModule)

namespace {

using Code = SHeroDevelopCode;
// clang-format off
const StatusTable developRefusals(StringTable::HERO_COMMOM_TITLE, {
    {Code::HERO_NOT_EXIST, StringTable::HERO_ERROR_HERO_NOT_EXIST},
    {Code::HERO_AMOUNT_WRONG, StringTable::HERO_ERROR_HERO_AMOUNT_WRONG},
    {Code::MONEY_NOT_ENOUGHT, StringTable::HERO_ERROR_MONEY_NOT_ENOUGHT},
    {Code::HERO_FIGHTING, StringTable::HERO_ERROR_HERO_FIGHTING},
    {Code::HERO_LEVEL_MAX, StringTable::HERO_ERROR_HERO_LEVEL_MAX},
    {Code::HERO_LEVEL_NOT_ENOUGH, StringTable::HERO_ERROR_HERO_LEVEL_NOT_ENOUGH},
    {Code::MATERIAL_NOT_ENOUGH, StringTable::HERO_ERROR_MATERIAL_NOT_ENOUGH},
    {Code::NEXT_CARD_NOT_EXIST, StringTable::HERO_ERROR_NEXT_CARD_NOT_EXIST},
    {Code::STRENGTHEN_LV_MAX, StringTable::HERO_ERROR_STRENGTHEN_LV_MAX},
    {Code::HERO_NOT_ENOUGH, StringTable::HERO_ERROR_HERO_NOT_ENOUGH},
    {Code::HERO_QUALITY_NOT_ENOUGH, StringTable::HERO_ERROR_HERO_QUALITY_NOT_ENOUGH},
    {Code::COMMANDING_NOT_ENOUGH, StringTable::HERO_ERROR_COMMANDING_NOT_ENOUGH},
    {Code::HERO_STRENGHEN_LEVEL_NOT_ENOUGH, StringTable::HERO_ERROR_HERO_STRENGHEN_LEVEL_NOT_ENOUGH},
    {Code::USER_LEVEL_NOT_ENOUGH, StringTable::HERO_ERROR_USER_LEVEL_NOT_ENOUGH},
    {Code::DATA_NOT_EXIST, StringTable::HERO_ERROR_DATA_NOT_EXIST},
    {Code::HERO_NOT_MATCH, StringTable::HERO_ERROR_HERO_NOT_MATCH},
    {Code::HERO_GUARD_NOT_OPEN, StringTable::HERO_ERROR_HERO_GUARD_NOT_OPEN},
    {Code::HERO_GUARD_OPEN_ALREADY, StringTable::HERO_ERROR_HERO_GUARD_OPEN_ALREADY},
    {Code::HERO_GUARD_QUALITY_ERROR, StringTable::HERO_ERROR_HERO_GUARD_QUALITY_ERROR},
    {Code::HERO_GUARD_STRENGTHEN_ERROR, StringTable::HERO_ERROR_HERO_GUARD_STRENGTHEN_ERROR},
    {Code::HERO_GUARD_ADD_ERROR, StringTable::HERO_ERROR_HERO_GUARD_ADD_ERROR},
    {Code::HERO_GUARD_SET_EQUIP_ERROR, StringTable::HERO_ERROR_HERO_GUARD_SET_EQUIP_ERROR},
});
// clang-format on

// A bodyguard never gets ahead of its master.
bool isBehindMaster(const HeroDevelopUiData& guard, const Hero& master) {
    // Being level with the master is already too far, since the step would lead past him. Under a
    // master at +3, a guard at +2 is offered and one at +3 is not. Quality follows the same rule
    // below.
    if (guard.dataType == HeroDevelopUiData::TYPE_STRENGTHEN) return guard.strengthenLv < master.strengthenLv;
    return guard.quality < master.quality();
}

std::string masterLine(const Hero& master) {
    const auto design = master.readDesignData();
    if (!design) return {};
    // The name is escaped because it goes into text with markup, where its own signs could be read
    // as such. A strengthening of 3 appears as "+3", and 0 leaves its place blank.
    return StringTable::inst().getStr(
        StringTable::HERO_GUARD_DEVELOP,
        {{"[$lv]", master.lvCurr},
         {"[$name]", stage::escapeMarkup(design->name)},
         {"[$slv]", master.strengthenLv > 0 ? "+" + std::to_string(master.strengthenLv) : ""},
         {"[$color]", HeroManager::getColorCode(design->qualityInit)}});
}

bool hasNextStep(const HeroDevelopUiData& hero) {
    // A hero at the end of ordinary strengthening stays in that list if high strengthening is open
    // to him. For a quality upgrade, a missing next card rules him out.
    return hero.status != HeroDevelopUiData::NEXT_NOT_EXIST ||
           (hero.dataType == HeroDevelopUiData::TYPE_STRENGTHEN && hero.highStrengthenIsOpen);
}

// The smaller number is listed first. Those who are ready are placed by their lineup index. Behind
// them come the ones short of material, then those short of level, then the rest, among them
// heroes who stay only for high strengthening.
int developGroup(const HeroDevelopUiData& hero) {
    switch (hero.status) {
        case HeroDevelopUiData::OK:
            return lineupListPlace(User::instance().readHeroSlotIndex(hero.id));
        case HeroDevelopUiData::MATERIAL_NOT_ENOUGH:
            return PLACE_BEHIND_LINEUP + 1;
        case HeroDevelopUiData::LEVEL_NOT_ENOUGH:
            return PLACE_BEHIND_LINEUP + 2;
        default:
            return PLACE_BEHIND_LINEUP + 3;
    }
}

}  // namespace

HeroDevelopModule::HeroDevelopModule() {
    addCallback(MessageType::S_HERO_DEVELOP_CODE, &HeroDevelopModule::onErrorCode);
}

void HeroDevelopModule::onErrorCode(const SHeroDevelopCode& answer) {
    developRefusals.tell(answer.code);
}

std::vector<HeroDevelopUiData> HeroDevelopModule::readDevelopList(
    const std::vector<std::shared_ptr<Hero>>& heroes, HeroDevelopUiData::DataType type) {
    std::vector<HeroDevelopUiData> list;
    for (const auto& hero : heroes) {
        auto data = type == HeroDevelopUiData::TYPE_QUALITY_UP ? hero->readHeroQualityUpUiData()
                                                               : hero->readHeroStrengthenUiData();
        // The type has to be set before the checks below, because isBehindMaster and hasNextStep
        // both decide by it.
        data.dataType = type;
        // Only a bodyguard has a master. For anybody else the rule about masters is skipped and no
        // line about one is added.
        if (const auto master = User::instance().readMasterByGuardId(hero->id)) {
            if (!isBehindMaster(data, *master)) continue;
            data.bodyguardHeroInfo = masterLine(*master);
        }
        if (hasNextStep(data)) list.push_back(std::move(data));
    }
    // Within a group, dataId brings equal cards together, and among these the lowest level comes
    // first. What is equal in all three keeps the order of the heroes passed in.
    std::ranges::stable_sort(list, [](const auto& one, const auto& other) {
        if (const auto order = developGroup(one) <=> developGroup(other); order != 0) return order < 0;
        if (const auto order = compareTexts(one.dataId, other.dataId); order != 0) return order < 0;
        return one.lvCurr < other.lvCurr;
    });
    return list;
}

ConfirmUiData HeroDevelopModule::lossWarning(std::string_view textKey,
                                             const std::vector<std::shared_ptr<Hero>>& cards) {
    auto warning = ConfirmUiData::ofTexts(StringTable::HERO_QUALITY_UP_WARNING_TITLE, textKey);
    for (const auto& card : cards) {
        warning.cardAry.push_back(card->readShareCardData());
        // One card with guards is enough for the note. Further ones set the same text again, so it
        // appears once.
        if (card->readGuardAmount() > 0) warning.txt02 = GUARDS_GO_TOO;
    }
    return warning;
}

void HeroDevelopModule::confirmLosses(std::string_view textKey,
                                      const std::vector<std::shared_ptr<Hero>>& cards,
                                      const ConfirmUiData::Callback& goOn,
                                      const ConfirmUiData::Callback& whenAsked, const std::string& alsoLost) {
    // With nothing to lose, goOn runs before this returns, and whenAsked is not called because no
    // question was shown.
    if (cards.empty() && alsoLost.empty()) return goOn();
    auto question = lossWarning(textKey, cards);
    // Without cards, the loss that alsoLost tells of takes the place of the question's first text.
    // With cards, it goes on a line above the note about guards, which may be empty.
    if (cards.empty()) {
        question.txt01 = alsoLost;
    } else if (!alsoLost.empty()) {
        question.txt02 = alsoLost + "\n" + question.txt02;
    }
    question.offerConfirmOrCancel(goOn);
    ConfirmModule::instance().showConfirmPanel(question);
    // This comes after the panel is shown, so whatever it releases is still held while the
    // question is being put up.
    whenAsked();
}

}  // namespace talvek
