#include "talvek/shareCard/share_card_data.h"

#include "talvek/core/res/res_manager.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

namespace {

// Where the art of a kind lies, and what stands in for a missing picture.
struct Art {
    struct {
        const char *folder, *fallback;
    } large, icon;
};

Art artOf(int32_t type) {
    // Codes above 30 are kinds of the one ten times smaller, and money comes from the heroes.
    switch (type > 30 ? type / 10 : type) {
        case Constant::CARD_TYPE_HERO:
        case Constant::CARD_TYPE_HERO_FRAGMENTS:
            return {{UiConstant::CARD_PATH_ART_ASSETS, "pdefault"},
                    {UiConstant::CARD_SMALL_PATH_ART_ASSETS, Constant::ICON_SMALL_DEFALUT}};
        case Constant::CARD_TYPE_EQUIP:
            return {{UiConstant::EQUIP_PATH_ART_ASSETS, "weapondef"},
                    {UiConstant::EQUIP_SMALL_PATH_ART_ASSETS, "hweapondef"}};
        case Constant::CARD_TYPE_SKILL:
            return {{UiConstant::SKILL_PATH_ART_ASSETS, "skicon_def"},
                    {UiConstant::SKILL_SMALL_PATH_ART_ASSETS, "skicon_def"}};
        case Constant::CARD_TYPE_ARTOFWAR_BOOK:
            return {{UiConstant::AOW_PATH_ART_ASSETS, "adefault"},
                    {UiConstant::AOW_SMALL_PATH_ART_ASSETS, Constant::ICON_SMALL_DEFALUT}};
        default:
            return {{UiConstant::ITEM_PATH_ART_ASSETS, "pdefault"},
                    {UiConstant::ITEM_SMALL_PATH_ART_ASSETS, Constant::ICON_SMALL_DEFALUT}};
    }
}

ShareCardData::ImagePointer fetch(const auto& art, const std::string& id, bool isUnloadRes,
                                  const ResManager::Loaded& shown) {
    auto& pictures = ResManager::instance();
    const auto path = [&](const std::string& name) {
        return art.folder + name + UiConstant::CARD_RES_POSTFIX;
    };
    const bool isThere = !id.empty() && pictures.checkRes(path(id));
    if (!isThere && !id.empty()) Utility::warnStatic("ShareCardData", "There is no picture " + path(id));
    const std::string url = path(isThere ? id : art.fallback);
    auto image = pictures.getDisplayRes(url, shown);
    if (isUnloadRes) pictures.unloadRes(url);
    return image;
}

}  // namespace

ShareCardData::ImagePointer ShareCardData::initCommonPic(
    const stage::Callback<void(stage::Image&)>& shown) const {
    return fetch(artOf(type).large, commonResID, isUnloadRes, shown);
}

ShareCardData::ImagePointer ShareCardData::initSmallPic() const {
    return fetch(artOf(type).icon, smallResID, isUnloadRes, {});
}

}  // namespace talvek
