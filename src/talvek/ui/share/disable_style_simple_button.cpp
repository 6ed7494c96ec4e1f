#include "talvek/ui/share/disable_style_simple_button.h"

#include <algorithm>
#include <vector>

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/ui/share/common_button.h"

namespace talvek {

namespace {

struct Skins {
    std::string_view normal, disabled;
    std::vector<std::string_view> buttons;
};

const std::vector<Skins>& skinTable() {
    static const std::vector<Skins> table{
        // the hubs for celebrations, for fights between players and for shopping, the system page, and the
        // choice of how to pay
        {"BigBtnBg",
         "BigBtnDisabled",
         {"BtnActivityInfo",
          "BtnCommentGood",
          "BtnInpourActivity",
          "BtnInpourSum",
          "BtnLoginBonus",
          "BtnShareBig",
          "BtnSpendActivity",  //
          "BtnAreanEntrance",
          "BtnBoss",
          "BtnFightingRankEntrance",
          "BtnLastBloodEntrance",
          "BtnTempleEntrance",  //
          "BtnMallEntranceExchange",
          "BtnMallEntranceLottery",
          "BtnMallEntranceRandomShop",
          "BtnMallEntranceStore",  //
          "BtnBigHandBook",
          "BtnSystem",
          "BtnSystemAbout",
          "BtnSystemAccountBinding",
          "BtnSystemAnnouncement",
          "BtnSystemChangeAccount",
          "BtnSystemExchangeCode",
          "BtnSystemGuides",
          "BtnSystemHelp",
          "BtnSystemMoreGame",
          "BtnSystemQuit",  //
          "BtnInpourAlipay",
          "BtnInpourGoogleplay",
          "BtnInpourMyCard",
          "BtnInpourUnionpay"}},
        {"BigBtnBgYellow",
         "BigBtnDisabled",
         {"BtnMallEntranceInpour", "BtnMallEntranceMonthCard", "BtnMallEntranceVip"}},
        {"BigBtnCircleNormal", "BigBtnCircleDisabled", {"BtnArtofwarAllPractice"}},
        {"BtnCircleNormal",
         "BtnCircleNormalDisabled",
         {"BtnArenaRefresh", "BtnMoraleUp", "BtnSave", "BtnNextLevel", "BtnPreviousLevel"}},
        {"BtnCircleNormalYellow", "BtnCircleNormalDisabled", {"BtnMoraleUpFill"}},
        {"BtnStyle01Bg", "BtnDisabled", {"BtnViewReward", "BtnBackAttack"}},
        {"BtnNormalYellow", "BtnDisabled", {"BtnBuyMonthCard", "BtnParade"}},
        // the bags and the duties at home, which the main actions stand out from
        {"BtnBgWood",
         "BtnDisabled",
         {"HomeBtnCardsBag", "HomeBtnEquipment", "HomeBtnFragments", "HomeBtnReward", "HomeBtnOfficialRank"}},
        {"BtnBgYellow",
         "BtnDisabled",
         {"BtnConfirm", "BtnGetMailBonus", "BtnReceiveAllBonus", "BtnStartBattleSweepAway",
          "BtnNowRefreshMysteryShop", "BtnLeaderSkillCash"}},
    };
    return table;
}

}  // namespace

void DisableStyleSimpleButton::addClasses(stage::Symbols& symbols) {
    symbols.addClass<DisableStyleSimpleButton>("DisableStyleSimpleButton");
    for (const auto& skins : skinTable()) {
        for (const auto name : skins.buttons) symbols.addClass<DisableStyleSimpleButton>(std::string(name));
    }
}

DisableStyleSimpleButton::DisableStyleSimpleButton(std::string_view symbol) {
    for (const auto& skins : skinTable()) {
        if (std::ranges::find(skins.buttons, symbol) == skins.buttons.end()) continue;
        normalStr_ = skins.normal;
        disabledStr_ = skins.disabled;
    }
    setNormalState();
    if (!symbol.empty()) stage::World::current().get<stage::Symbols>().fill(*this, symbol);
    drawnHitArea_ = hitArea();
    clickWhenTapped(*this);
    listen(stage::on::press, this, &DisableStyleSimpleButton::pressed);
    listen(stage::on::release, this, &DisableStyleSimpleButton::released);
    listen(stage::on::releaseOutside, this, &DisableStyleSimpleButton::released);
}

void DisableStyleSimpleButton::setNormalState() {
    auto& pictures = ResManager::instance();
    setLook(Look::up, pictures.getDispResByClassName(normalStr_));
    setLook(Look::down, pictures.getDispResByClassName(normalStr_ + "Down"));
}

void DisableStyleSimpleButton::setEnabled(bool enabled) {
    if (enabled) {
        setNormalState();
    } else if (!look(Look::disabled)) {
        const auto skin = ResManager::instance().getDispResByClassName(disabledStr_);
        // One disabled skin serves plates of several sizes.
        if (const auto normal = look(Look::up); skin && normal)
            skin->setSize(normal->width(), normal->height());
        setLook(Look::disabled, skin);
    }
    Button::setEnabled(enabled);
    // What it would do stays to be recognised by its colours.
    constexpr double faded = 0.5;
    for (const auto& child : children()) {
        if (child != look(Look::disabled)) child->setAlpha(enabled ? 1 : faded);
    }
}

void DisableStyleSimpleButton::setAutoHitTestState(int x, int y, int w, int h) {
    auto area = stage::make<stage::Box>(w, h, stage::Colour(), 0);
    area->setPosition(x, y);
    setHitArea(area);
}

int DisableStyleSimpleButton::initY() {
    if (!initY_) initY_ = int(y());
    return *initY_;
}

void DisableStyleSimpleButton::pressed() {
    setY(initY() + 1);
}

// A button that has been used once rests a unit higher than it was laid out. Screens count on it where they
// move a badge along.
void DisableStyleSimpleButton::released() {
    setY(initY() - 1);
}

}  // namespace talvek
