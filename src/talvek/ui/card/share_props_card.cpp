#include "talvek/ui/card/share_props_card.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

namespace {

constexpr int starStep = 14;

struct IconFolder {
    const char *path, *fallback;
};

// Codes above 30 are kinds of the one ten times smaller.
IconFolder iconFolder(std::int32_t type) {
    switch (type > 30 ? type / 10 : type) {
        case Constant::CARD_TYPE_HERO:
        case Constant::CARD_TYPE_HERO_FRAGMENTS:
            return {UiConstant::CARD_SMALL_PATH_ART_ASSETS, "hdefault"};
        case Constant::CARD_TYPE_EQUIP:
            return {UiConstant::EQUIP_SMALL_PATH_ART_ASSETS, "hweapondef"};
        case Constant::CARD_TYPE_SKILL:
            return {UiConstant::SKILL_SMALL_PATH_ART_ASSETS, "skicon_def"};
        case Constant::CARD_TYPE_ARTOFWAR_BOOK:
            return {UiConstant::AOW_SMALL_PATH_ART_ASSETS, "hdefault"};
        default:
            return {UiConstant::ITEM_SMALL_PATH_ART_ASSETS, "hdefault"};
    }
}

stage::NodePointer icon(const ShareCardData& data) {
    auto& resources = ResManager::instance();
    const auto [folder, fallback] = iconFolder(data.type);
    const std::string own = folder + data.smallResID + UiConstant::CARD_RES_POSTFIX;
    return resources.getDisplayRes(
        resources.checkRes(own) ? own : folder + std::string(fallback) + UiConstant::CARD_RES_POSTFIX);
}

}  // namespace

SharePropsCard::SharePropsCard() : Node("SharePropsCard") {
    stage::World::current().get<stage::Symbols>().fill(*this, "SharePropsCard");
    for (const char* name : {"level", "num"})
        child<ShareNumber>(name).setStyle(ShareNumberConst::NUMBER_PIXELS_24);
    auto& amount = child<ShareNumber>("num");
    amount.setAlign(ShareNumberConst::ALIGN_RIGHT);
    amount.setColor(0x00FF00);
}

void SharePropsCard::initByUiData(const ShareCardData& data, Amount amount) {
    auto& symbols = stage::World::current().get<stage::Symbols>();
    auto& stars = child("strengthenList");
    stars.removeChildren();
    for (int i = 0; i < data.strengthenLv; ++i) {
        const auto star = symbols.createPicture("cardStarSmall");
        star->setY(i * starStep);
        stars.addChild(star);
    }

    auto& frame = child("cardRank");
    frame.removeChildren();
    if (data.color >= Constant::COLOR_WHITE && data.color <= Constant::COLOR_RED) {
        frame.addChild(symbols.createPicture("CardSmallRank" + std::to_string(data.color)));
    } else {
        Utility::debug(*this, "There is no frame of the colour " + std::to_string(data.color));
    }
    auto& picture = child("cardPic");
    picture.removeChildren();
    if (const auto shown = icon(data)) picture.addChild(shown);

    child("lv_icon").setVisible(data.level >= 1);
    child("level").setVisible(data.level >= 1);
    child<ShareNumber>("level").setNumber(data.level);
    child("fragment_mc").setVisible(data.isFragment);

    auto& number = child<ShareNumber>("num");
    number.setVisible(amount != Amount::several || data.amount > 1);
    if (amount == Amount::material) {
        number.setColor(data.amountMin >= data.amount ? 0x00FF00 : 0xFF0000);
        number.setNumber(std::to_string(data.amountMin) + "/" + std::to_string(data.amount));
    } else {
        number.setNumber(data.amount);
    }
}

void SharePropsCard::setAutoMcPic(stage::NodePointer picture) {
    auto& overlay = child("auto_mc");
    overlay.removeChildren();
    if (picture) overlay.addChild(std::move(picture));
}

}  // namespace talvek
