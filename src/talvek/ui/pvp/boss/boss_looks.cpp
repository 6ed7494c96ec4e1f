/*
 * Draws what a boss's views share: the portrait, the names, the hit points and the count-down. The
 * functions keep no state and find their children by path, so a view that lacks one of the paths
 * can't be passed. `showBossState` draws the count-down through `showBossTime`, which can also be
 * called alone when just the time changes.
 */
#include "talvek/ui/pvp/boss/boss_looks.h"

#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/game/constant.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

void showBossPicture(stage::Node& view, const std::string& commonResID) {
    ShareCardData card;
    card.type = Constant::CARD_TYPE_HERO;
    // Drawn for this size, where there is such a picture.
    const std::string poster = commonResID + "_poster";
    const bool hasPoster = ResManager::instance().checkRes(UiConstant::CARD_PATH_ART_ASSETS + poster +
                                                           UiConstant::CARD_RES_POSTFIX);
    // Falls back to the plain picture when there is no poster: for "abc" it tries "abc_poster",
    // then takes "abc".
    card.commonResID = hasPoster ? poster : commonResID;
    card.isUnloadRes = true;
    auto& holder = view.child("portrait.commonRes");
    // Emptied first, so that a second call replaces the picture. If none can be made, the holder
    // stays empty.
    holder.removeChildren();
    if (const auto picture = card.initCommonPic()) holder.addChild(picture);
}

void showBossState(stage::Node& view, const BossUiData& boss) {
    constexpr int fullWidth = 510;
    view.child<stage::TextField>("bossNickName").setText(boss.nickName);
    view.child<stage::TextField>("bossName").setText(boss.name);
    showBossTime(view, boss.minute, boss.openStatus);
    view.child("hpMc.fill.bossOpenHp").setVisible(boss.openStatus);
    view.child("hpMc.fill.bossCloseHp").setVisible(!boss.openStatus);
    // Whole-number arithmetic, multiplied before it is divided: 33 per cent gives 510 * 33 / 100 =
    // 168. Dividing first would give 0 for anything below 100.
    view.child<stage::Box>("hpMc.fill.line").setSize(fullWidth * boss.hpPCT / 100, 28);
    view.child<stage::TextField>("hpMc.percent").setText(std::to_string(boss.hpPCT) + "%");
}

void showBossTime(stage::Node& view, std::int32_t minutes, bool isOpen) {
    const auto& texts = StringTable::inst();
    // Sixty minutes still show as 60 minutes; 61 to 119 show as 1 hour, as the division drops the
    // rest.
    const bool inHours = minutes > 60;
    auto& number = view.child<stage::TextField>("statusTime.timeNum");
    auto& caption = view.child<stage::TextField>("statusTime.timeTxt");
    number.setText(std::to_string(inHours ? minutes / 60 : minutes));
    std::string unit = texts.getStr(inHours ? StringTable::UI_HOUR_TXT : StringTable::UI_MINUTE_TXT);
    unit.erase(0, unit.find_first_not_of(' '));
    caption.setText(joinWords(
        {unit, texts.getStr(isOpen ? StringTable::UI_BOSS_CLOSE_TXT : StringTable::UI_BOSS_OPEN_TXT)}));
    // Must follow the number's `setText`, since the caption is placed 8 to the right of the
    // number's current width.
    caption.setX(number.x() + number.width() + 8);
}

}  // namespace talvek
