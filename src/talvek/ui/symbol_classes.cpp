#include "talvek/ui/symbol_classes.h"

#include "stage/symbols.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/account/panel_register.h"
#include "talvek/ui/animation/connecting_animation.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/card/share_simple_card_small.h"
#include "talvek/ui/clip/panel_loader_clip.h"
#include "talvek/ui/confirm/panel_common_confirm.h"
#include "talvek/ui/confirm/panel_simple_confirm.h"
#include "talvek/ui/hero/card_small.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/home/num_button.h"
#include "talvek/ui/home/panel_home.h"
#include "talvek/ui/pregame/cover_animation.h"
#include "talvek/ui/pregame/panel_account_input.h"
#include "talvek/ui/pregame/panel_cover.h"
#include "talvek/ui/pregame/panel_login.h"
#include "talvek/ui/pregame/panel_logo.h"
#include "talvek/ui/pregame/panel_select_server.h"
#include "talvek/ui/share/amounts.h"
#include "talvek/ui/share/blank.h"
#include "talvek/ui/share/common_button.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/hero_title.h"
#include "talvek/ui/share/multiple_select_list_panel.h"
#include "talvek/ui/share/panel_boss_chat_box.h"
#include "talvek/ui/share/panel_npc_chat_box.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_auto_bottom.h"
#include "talvek/ui/share/share_border_text.h"
#include "talvek/ui/share/share_bottom_btn.h"
#include "talvek/ui/share/share_btn_number.h"
#include "talvek/ui/share/share_check_box.h"
#include "talvek/ui/share/share_exp.h"
#include "talvek/ui/share/share_off_and_on.h"
#include "talvek/ui/share/share_text.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "talvek/ui/share/ui_scroll_bar.h"
#include "talvek/ui/system/panel_system_announcement.h"
#include "talvek/ui/ui_main_bottom.h"
#include "talvek/ui/ui_main_top.h"
#include "talvek/ui/user/panel_create_user.h"

namespace talvek {

void addSymbolClasses(stage::Symbols& symbols) {
    symbols.setTexts([](std::string_view key) { return StringTable::inst().getStr(key); });
    // One line for each class.
    symbols.addClass<UIAnimation>("UIAnimation");
    symbols.addClass<UIAutoAnimation>("UIAutoAnimation");
    symbols.addClass<ShareNumber>("ShareNumber");
    symbols.addClass<ShareBorderText>("ShareBorderText");
    symbols.addClass<ShareText>("ShareText");

    // buttons and what else is tapped
    DisableStyleSimpleButton::addClasses(symbols);
    symbols.addClass<CommonButton>("CommonButton");
    symbols.addClass<NumButton>("NumButton");
    symbols.addClass<Blank>("Blank");
    symbols.addClass<ShareBottomBtn>("ShareBottomBtn");
    symbols.addClass<ShareAutoBottom>("ShareAutoBottom");
    symbols.addClass<ShareCheckBox>("ShareCheckBox");
    symbols.addClass<ShareOffAndOn>("ShareOffAndOn");

    // widgets that show something
    symbols.addClass<SharePropsCard>("SharePropsCard");
    symbols.addClass<ShareCardLarge>("ShareCardLarge");
    symbols.addClass<ShareSimpleCardSmall>("ShareSimpleCardSmall");
    symbols.addClass<CardSmall>("CardSmall");
    symbols.addClass<CardLarge>("CardLarge");
    symbols.addClass<HomeCard>("HomeCard");
    symbols.addClass<PlusIcon>("PlusIcon");
    for (const auto* grid : {"ShareYellowSmallGrid9", "ShareYellowCommonGrid9", "ShareYellowCommon2Grid9",
                             "ShareYellowLargeGrid9"})
        symbols.addClass<ShareYellowGrid9>(grid);
    symbols.addClass<HeroTitle>("HeroTitle01");
    symbols.addClass<HeroTitle>("HeroTitle02");
    symbols.addClass<ShareBtnNumber>("ShareBtnNumber");
    symbols.addClass<ShareBtnNumber>("ShareBtnRedNumber");
    symbols.addClass<HeroBodyguardNum>("HeroBodyguardNum");
    symbols.addClass<ShortAmount>("ShortAmount");
    symbols.addClass<SharePriceMoney>("SharePriceMoney");
    symbols.addClass<MoneyConsume>("MoneyConsume");
    symbols.addClass<ShareExp>("ShareExp");

    // lists
    symbols.addClass<SelectListTitle>("SelectListTitle");
    symbols.addClass<SingleSelectListPanel>("SingleSelectListPanel");
    symbols.addClass<MultipleSelectListPanel>("MultipleSelectListPanel");
    symbols.addClass<UIScrollBar>("UIScrollBar");

    // panels
    symbols.addClass<UIMainTop>("UIMainTop");
    symbols.addClass<UIMainBottom>("UIMainBottom");
    symbols.addClass<ConnectingAnimation>("ConnectingAnimation");
    symbols.addClass<PanelCommonConfirm>("PanelCommonConfirm");
    symbols.addClass<PanelSimpleConfirm>("PanelSimpleConfirm");
    symbols.addClass<PanelBossChatBox>("PanelBossChatBox");
    symbols.addClass<PanelNPCChatBox>("PanelNPCChatBox");
    symbols.addClass<CoverAnimation>("CoverAnimation");
    symbols.addClass<PanelLogo>("PanelLogo");
    symbols.addClass<PanelCover>("PanelCover");
    symbols.addClass<PanelSelectServer>("PanelSelectServer");
    symbols.addClass<PanelAccountInput>("PanelAccountInput");
    symbols.addClass<PanelRegister>("PanelRegister");
    symbols.addClass<PanelLogin>("PanelLogin");
    symbols.addClass<PanelHome>("PanelHome");
    symbols.addClass<PanelCreateUser>("PanelCreateUser");
    symbols.addClass<PanelLoaderClip>("PanelLoaderClip");
    symbols.addClass<PanelSystemAnnouncement>("PanelSystemAnnouncement");
}

}  // namespace talvek
