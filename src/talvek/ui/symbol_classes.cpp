#include "talvek/ui/symbol_classes.h"

#include "stage/symbols.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/animation/connecting_animation.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/confirm/panel_common_confirm.h"
#include "talvek/ui/confirm/panel_simple_confirm.h"
#include "talvek/ui/share/panel_boss_chat_box.h"
#include "talvek/ui/share/panel_npc_chat_box.h"

namespace talvek {

void addSymbolClasses(stage::Symbols& symbols) {
    symbols.setTexts([](std::string_view key) { return StringTable::inst().getStr(key); });
    // One line for each class.
    symbols.addClass<UIAnimation>("UIAnimation");
    symbols.addClass<UIAutoAnimation>("UIAutoAnimation");

    symbols.addClass<ConnectingAnimation>("ConnectingAnimation");
    symbols.addClass<PanelCommonConfirm>("PanelCommonConfirm");
    symbols.addClass<PanelSimpleConfirm>("PanelSimpleConfirm");
    symbols.addClass<PanelBossChatBox>("PanelBossChatBox");
    symbols.addClass<PanelNPCChatBox>("PanelNPCChatBox");
}

}  // namespace talvek
