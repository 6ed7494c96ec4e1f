/*
 * Fills dialog records with texts looked up by key, and sets up the common pair of confirm and
 * cancel buttons.
 */
#include "talvek/confirm/confirm_ui_data.h"

#include "talvek/text/string_table.h"

namespace talvek {

ConfirmUiData ConfirmUiData::ofFailure(std::string_view titleKey, std::string_view reasonKey) {
    auto dialog = ofTexts(titleKey, reasonKey);
    dialog.txt01 = dialog.titleStr + ": " + dialog.txt01;
    return dialog;
}

ConfirmUiData ConfirmUiData::ofTexts(std::string_view titleKey, std::string_view textKey) {
    const auto& texts = StringTable::inst();
    ConfirmUiData data;
    data.titleStr = texts.getStr(titleKey);
    data.txt01 = texts.getStr(textKey);
    return data;
}

void ConfirmUiData::offerConfirmOrCancel(Callback confirmed) {
    // Replaces the whole list, which ConfirmModule prefers to the yes, no and back callbacks.
    // Cancel has no callback, so it only closes.
    btnAry = {{CommonConfirmBtn::BTN_CONFIRM, std::move(confirmed)}, {CommonConfirmBtn::BTN_CANCEL}};
}

}  // namespace talvek
