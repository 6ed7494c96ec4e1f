/*
 * Turns the struct's fields into a list panel with one record to a page, opens it at the chosen
 * page and puts it into the holder.
 */
#include "talvek/ui/share/card_pages.h"

#include "stage/image.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/text/string_table.h"

namespace talvek {

std::shared_ptr<SingleSelectListPanel> CardPages::showIn(stage::Node& holder) const {
    const auto list = stage::make<SingleSelectListPanel>();
    list->setTitleText(StringTable::inst().getStr(titleKey));
    list->setPic(ResManager::instance().getDispResByClassName(icon));
    list->setDisplayerModel(ListPanel::DISPLAY_MODEL_MEMORY);
    // The page begins below the title bar and extraTop, both of which go into the top menu's
    // height.
    list->initData({.data = records,
                    .dispClazz = pages,
                    .height = height,
                    .p = owner,
                    .amountPerPage = 1,
                    .isShowPageNumber = false,
                    .isHighlight = false,
                    .topMenuHeight = SingleSelectListPanel::TOP_MENU_HEIGHT + extraTop});
    list->setPageIndex(first);
    DisplayUtil::replaceContent(holder, list);
    list->show();
    return list;
}

}  // namespace talvek
