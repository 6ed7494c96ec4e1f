#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "stage/callback.h"
#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// One button of a dialog. Its answer runs first, then the dialog closes; without one it only closes.
struct CommonConfirmBtn {
    enum Type {
        BTN_CONFIRM,
        BTN_CANCEL,
        BTN_BACK,
        BTN_OFF_EQUIP,
        BTN_ALL_SELL,
        BTN_AUTO_SELL,
        BTN_SELL,
        BTN_ADD_HERO_BAG,
        BTN_LEVEL_UP,
        BTN_ADD_EQUIP_BAG,
        BTN_USE_ALL_ITEM,
        BTN_FRAMENTS_ALL,
        BTN_ADD_ART_OF_WAR_BAG,
        BTN_DECOMPOSITION_ALL,
    };

    Type type = BTN_CONFIRM;
    stage::Callback<void()> cb = {};
    std::int32_t price = 0;  // in gold: what the tap costs at once. It stands on the button
};

// What a feature asks of the player, or tells him. ConfirmModule shows it. Everything is optional.
struct ConfirmUiData {
    using Callback = stage::Callback<void()>;

    // A dialog with a title and a text from the table of texts.
    static ConfirmUiData ofTexts(std::string_view titleKey, std::string_view textKey);
    // The text repeats the title: "Prayer failure: Insufficient Gold".
    static ConfirmUiData ofFailure(std::string_view titleKey, std::string_view reasonKey);

    void offerConfirmOrCancel(Callback confirmed);  // these two buttons at the foot

    std::string titleStr;
    std::string txt01;  // may have markup: escape what players have written
    std::vector<ShareCardData> cardAry;
    std::string txt02;
    bool isReward = false;       // it tells what the player has just won, and looks festive
    bool destroysCards = false;  // a crack runs through them
    // The player can't go on otherwise, or would lose something: he was logged out, the connection is lost,
    // the disk is full. Nothing takes such a dialog's place for good but another one.
    bool mustBeAnswered = false;

    // Changes: above 0 the player gains, below he pays.
    std::int32_t cash = 0;
    std::int32_t money = 0;
    std::int32_t energy = 0;
    std::int32_t loyalty = 0;
    std::int32_t exp = 0;
    std::int32_t pvpPoint = 0;

    // The buttons at the foot: one for each answer that is set, or all of `btnAry` in their place.
    Callback yesCallBack, noCallBack, backCallBack;
    std::vector<CommonConfirmBtn> btnAry;
    // What to choose from, in the middle; only showConfirmBtnPanel has it.
    std::vector<CommonConfirmBtn> centerBtnAry;
};

}  // namespace talvek
