/*
 * Takes a hero one high-strengthen level further by way of the server. A click on the confirm
 * button checks the hero locally and sends its id; a successful answer uses up the cost, sets the
 * level and rebuilds the attributes; the end of the success animation selects the hero again,
 * which renews the page. The module holds no state: the chosen hero is asked of
 * HeroStrengthenModule each time, while the answer names its own hero.
 */
#include "talvek/hero/hero_again_strengthen_module.h"

#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_strengthen_module.h"
#include "talvek/home/home_module.h"
#include "talvek/msg/hero.h"
#include "talvek/ui/hero/panel_hero_strengthen.h"
#include "talvek/user/user.h"

namespace talvek {

TALVEK_MODULE(HeroAgainStrengthenModule)

namespace {

using HighAnswer = SHeroStrengthenResponseMsg;
// clang-format off
const StatusTable highStrengthenRefusals(StringTable::HERO_HIGH_STRENGTHEN_TITLE, {
    {HighAnswer::FAIL_HIGH_STRENGTHEN_HERO_NOT_EXIST, "Hero or hero data not found", StatusTable::logLine},
    {HighAnswer::FAIL_STRENGTHEN_LEVEL_NOT_ENOUGH, "Star level below six", StatusTable::logLine},
    {HighAnswer::FAIL_HIGH_STRENGTHEN_DESIGN_DATA_NOT_ENOUGH, "High-strengthen data not found", StatusTable::logLine},
    {HighAnswer::FAIL_HIGH_STRENGTHEN_CONSUME_ITEM_NOT_ENOUGH, "Not enough items", StatusTable::logLine},
    {HighAnswer::FAIL_HIGH_STRENGTHEN_LEVEL_GET_MAX, "High-strengthen level at its maximum", StatusTable::logLine},
});
// clang-format on

}  // namespace

HeroAgainStrengthenModule::HeroAgainStrengthenModule() {
    using Panel = PanelHeroStrengthen;
    using Self = HeroAgainStrengthenModule;
    addCallback(Panel::EVENT_PANEL_HERO_STRENGTHEN_HIGH_COMFIRM_CLICK, &Self::onAgainStrengthenRequest);
    addCallback(Panel::EVENT_PANEL_HERO_STRENGTHEN_SUCCESS_ANI_FINISH,
                &Self::onAgainStrengthenSuccessAniFinish);
    addCallback(MessageType::S_HERO_STRENGTHEN_RESPONSE_MSG, &Self::onAgainStrengthenResponse);
}

void HeroAgainStrengthenModule::onAgainStrengthenRequest() {
    // The chosen hero may be a guard, and guards are no longer among the player's heroes.
    const auto hero = User::instance().readHeroOrGuard(HeroStrengthenModule::instance().heroId());
    if (!hero) return;
    const auto design = hero->readDesignData();
    // The stars must be complete: with a strengthLvMax of 6, a hero at 5 is turned down and one at
    // 6 goes on. A hero without design data gets the same message.
    if (!design || hero->strengthenLv < design->strengthLvMax)
        return showHighStrengthenConfim(StringTable::HERO_HIGH_STRENGTHEN_LEVEL_NOT_ENOUGH);
    if (design->heroHighStrengthenId.empty())
        return showHighStrengthenConfim(StringTable::HERO_HIGH_STRENGTHEN_DATA_NOT_EXIST);
    // The next level must lie within the common maximum and also exist for this hero: at level 2
    // with a maximum of 5, the design data still needs a level 3.
    if (hero->highStrengthenLv >= HeroManager::instance().highStrengthenMaxLevel ||
        !design->highStrengthenLevel(hero->highStrengthenLv + 1))
        return showHighStrengthenConfim(StringTable::HERO_HIGH_HIGH_STRENGTHEN_LEVEL_GET_MAX);

    // The request names no level; the one to set comes with the answer.
    CHeroStrengthenRequestMsg request;
    request.herouuId = hero->id;
    NetMessageHelper::sendMsg(request);
}

void HeroAgainStrengthenModule::showHighStrengthenConfim(std::string_view reasonKey) {
    auto dialog = ConfirmUiData::ofTexts(StringTable::HERO_HIGH_STRENGTHEN_TITLE,
                                         StringTable::HERO_HIGH_STRENGTHEN_ERROR_STRING);
    // The title and first text are the same for each refusal; only this line tells the reason.
    dialog.txt02 = StringTable::inst().getStr(reasonKey);
    dialog.backCallBack = {this, "close", [] {}};
    ConfirmModule::instance().showConfirmPanel(dialog);
}

void HeroAgainStrengthenModule::onAgainStrengthenResponse(const SHeroStrengthenResponseMsg& answer) {
    // A refusal leaves hero and items as they are.
    if (answer.status != HighAnswer::SUCCESS_STRENGTHEN) return highStrengthenRefusals.tell(answer.status);
    User& user = User::instance();
    const auto hero = user.readHeroOrGuard(answer.heroId);
    // Without a known hero and a level above 0, nothing is used up or changed.
    if (!hero || answer.heroAgainStrengthenLv <= 0) return;

    // The answer names only the cards that were taken. The amounts are those of the design data.
    const auto design = hero->readDesignData();
    // The cost belongs to the level reached, not the one left: a step from 2 to 3 uses the items
    // of level 3. If that level has no design data, nothing is consumed, but the hero still gets
    // it.
    if (const auto level = design ? design->highStrengthenLevel(answer.heroAgainStrengthenLv) : nullptr) {
        for (const auto& cost : level->consumeItem) {
            if (cost)
                user.consume(lookUp(answer.removeUUids, cost->rewardID), *cost, -1,
                             Constant::CHANGE_CASH_TYPE_HERO_AGAINSTRENGTHEN);
        }
    }
    hero->highStrengthenLv = boundedCount(answer.heroAgainStrengthenLv);
    // It must follow the new level, which it reads for the added properties and the special skill.
    hero->rebuildAttribute();
    // A master's attributes and commanding draw on his guards, so he is rebuilt after the guard
    // has changed.
    const auto master = user.readMasterByGuardId(hero->id);
    if (master) master->rebuildAttribute();

    // Another hero may have been chosen while the answer was on its way; the success is then not
    // shown, though the data has changed.
    if (auto& screen = HeroStrengthenModule::instance(); screen.heroId() == hero->id)
        screen.showHighStrengthenSuccess();
    // For a guard it is the master's slot that needs refreshing.
    HomeModule::instance().refreshHeroSlot(master ? master : hero);
}

void HeroAgainStrengthenModule::onAgainStrengthenSuccessAniFinish() {
    auto& screen = HeroStrengthenModule::instance();
    // The handler is called directly with the event of a selection, for whichever hero is chosen
    // by now.
    screen.onUISelectComfirm(HeroStrengthenEvent(PanelHeroStrengthen::EVENT_SELECT_COMFIRM, screen.heroId()));
}

}  // namespace talvek
