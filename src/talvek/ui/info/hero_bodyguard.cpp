/*
 * Shows a hero's places for bodyguards and turns taps on them into events. HeroBodyguard divides
 * the panel's height among four BodyguardHeroInfo rows and gives each the same hero with its own
 * index. A row keeps the hero and the place it found, draws guard and equipment by their separate
 * statuses, and on a tap sends both pointers in a HeroBodyguardEvent. The tap handlers read the
 * place without a check, so they rely on the drawing code to hide the tap areas where there is
 * none.
 */
#include "talvek/ui/info/hero_bodyguard.h"

#include <algorithm>

#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/number_text.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/hero/card_small.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/info/combined_skill_item.h"
#include "talvek/ui/info/hero_bodyguard_event.h"
#include "talvek/ui/info/hero_bodyguard_ui_data.h"
#include "talvek/ui/info/panel_hero_detail.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_main.h"

namespace talvek {

TALVEK_SYMBOL(BodyguardHeroInfo)

namespace {

using enum HeroBodyguardUiData::Status;

// The first fades a whole row without a place, or the equipment part of a place without equipment;
// the second fades the picture of a guard or piece that isn't there yet.
constexpr double closedPlaceAlpha = 0.1, wantedPictureAlpha = 0.2;

// The picture in full of what is there, and faintly of what belongs there.
void showInGuardFrame(ShareYellowGrid9& frame, std::int32_t cardType, const std::string& smallResID,
                      std::int32_t status, bool isUsable) {
    // Type and picture id are all that is filled in; the other fields keep their defaults.
    ShareCardData card;
    card.type = cardType;
    card.smallResID = smallResID;
    const auto picture = makePictureCard(card);
    picture->setAlpha(status == BODYGUARD_EQUIPPED ? 1 : wantedPictureAlpha);
    frame.setCard(picture);
    // The plus marks a place that is open and empty. One that can merely be opened gets none,
    // though its picture is just as faint.
    frame.setPlusIconIsShow(isUsable && status == BODYGUARD_NOT_EQUIPPED);
}

// Gives the hint under a guard and its colour: white to fill the place, red with the level that
// opens it, green to open it now. A filled place, or a status not listed, gives an empty text.
std::pair<std::string, stage::Colour> nextGuardStep(const HeroBodyguardUiData& place) {
    const auto& texts = StringTable::inst();
    switch (place.status) {
        case BODYGUARD_NOT_EQUIPPED:
            return {texts.getStr(StringTable::UI_BODYGUARD_NOT_EQUIPPED_TXT), 0xFFFFFF};
        case BODYGUARD_NOT_OPEN:
            return {texts.getStr(StringTable::UI_BODYGUARD_NOT_OPEN_TXT, {{"$level", place.openLevel}}),
                    0xFF0000};
        case BODYGUARD_CAN_OPEN:
            return {texts.getStr(StringTable::UI_BODYGUARD_CLICK_OPEN_TXT), 0x00FF00};
        default:
            return {};
    }
}

}  // namespace

BodyguardHeroInfo::BodyguardHeroInfo() : DisplayBase("BodyguardHeroInfo") {
    // Listeners are attached once and outlive each initData, so the handlers work on whatever
    // master_ and place_ hold when the tap comes.
    child("guard.mouseMc").listen(stage::on::tap, this, &BodyguardHeroInfo::onGuardTap);
    child("equipment.EquipMouseMc").listen(stage::on::tap, this, &BodyguardHeroInfo::onEquipmentTap);
}

// The master must not be null, as his list is read at once. A hero without a list is treated like
// one whose list is too short: place_ becomes null and the row faint.
void BodyguardHeroInfo::initData(std::shared_ptr<HeroUiData> master, std::int32_t index, GuardPlaces use) {
    master_ = std::move(master);
    place_ = master_->bodyguardData ? lookUp(*master_->bodyguardData, index) : nullptr;
    setAlpha(place_ ? 1 : closedPlaceAlpha);
    child("guard").setVisible(place_ != nullptr);
    if (place_) showGuard(use == GuardPlaces::usable);
    // Runs without a place too, because it must then clear the frame and hide the tap area that an
    // earlier hero may have left.
    showEquipment(use == GuardPlaces::usable);
}

void BodyguardHeroInfo::setHeight(double height) {
    constexpr double designHeight = 107, gap = 4, width = 564, largest = 1.25;
    const double scale = std::min(height / designHeight, largest);
    const double top = (height - designHeight * scale) / 2;
    child("bg").setHeight(height - gap);
    for (const char* part : {"guard", "equipment"}) child(part).setScale(scale);
    child("guard").setY(top);
    // Scaling works from the left, so x shifts to keep the right edge at 564: at 1.25 it is -141,
    // and -141 + 564 * 1.25 = 564.
    child("equipment").setPosition(width * (1 - scale), top);
}

// Needs a place. A guard who isn't there yet still shows picture, name and attribute, but neither
// his strengthening nor the size of his bonus.
void BodyguardHeroInfo::showGuard(bool isUsable) {
    const HeroUiData& guard = place_->bodyguardHeroData;
    const bool isFilled = place_->status == BODYGUARD_EQUIPPED;
    showInGuardFrame(child<ShareYellowGrid9>("guard.cardSlot"), Constant::CARD_TYPE_HERO, guard.smallResID,
                     place_->status, isUsable);
    // A closed place takes no tap, so onGuardTap has no case for it.
    child("guard.mouseMc").setVisible(isUsable && place_->status != BODYGUARD_NOT_OPEN);

    auto& name = child<stage::TextField>("guard.nameTxt");
    name.setText(guard.name);
    name.setColour(CardUtil::getQualityColor(guard.color));
    auto& stars = child<stage::TextField>("guard.strengthenLv");
    stars.setText(isFilled && guard.strengthenLv > 0 ? "+" + std::to_string(guard.strengthenLv) : "");
    // The strengthening stands right behind the name, so the name's text must be set before its
    // width is read.
    stars.setX(name.x() + name.width() + 4);

    child<stage::TextField>("guard.propTxt").setText(place_->addPropTxt);
    std::string_view bonus = isFilled ? std::string_view(place_->addPropValue) : "";
    // Drops the one leading space that the value may carry, so that " +120 +5%" starts at the
    // field's edge; the space between the two stays.
    if (bonus.starts_with(' ')) bonus.remove_prefix(1);
    child<stage::TextField>("guard.propValue").setText(bonus);

    const auto [step, colour] = nextGuardStep(*place_);
    auto& tips = child<stage::TextField>("guard.tipsTxt");
    tips.setText(step);
    tips.setColour(colour);
}

void BodyguardHeroInfo::showEquipment(bool isUsable) {
    const bool hasEquipment = place_ && place_->bodyguardEquipData;
    // Without a place the whole row is already faint, so the equipment stays at 1 and doesn't fade
    // a second time.
    child("equipment").setAlpha(hasEquipment || !place_ ? 1 : closedPlaceAlpha);
    // Unlike the guard's, this area stays open to taps while the status is not open, since
    // onEquipmentTap has an event of its own for that. Equipment already worn takes none.
    child("equipment.EquipMouseMc")
        .setVisible(hasEquipment && isUsable && place_->equipStatus != BODYGUARD_EQUIPPED);
    auto& frame = child<ShareYellowGrid9>("equipment.equipSlot");
    if (hasEquipment) {
        showInGuardFrame(frame, Constant::CARD_TYPE_EQUIP, place_->bodyguardEquipData->smallResID,
                         place_->equipStatus, isUsable);
    } else {
        // Clears what the row showed for an earlier hero or place.
        frame.setCard(nullptr);
        frame.setPlusIconIsShow(false);
    }
}

void BodyguardHeroInfo::onGuardTap() {
    // A filled place asks for a change of guard, one that can be opened asks to be opened, and the
    // rest, in practice an open and empty one, asks for a guard.
    raiseForPlace(place_->status == BODYGUARD_EQUIPPED
                      ? PanelHeroDetail::EVENT_PANEL_DETAIL_CHANGE_BODYGUARD_CLICK
                  : place_->status == BODYGUARD_CAN_OPEN
                      ? PanelHeroDetail::EVENT_PANEL_DETAIL_OPEN_BODYGUARD_SLOT_CLICK
                      : PanelHeroDetail::EVENT_PANEL_DETAIL_EQUIPPED_BODYGUARD_CLICK);
}

void BodyguardHeroInfo::onEquipmentTap() {
    raiseForPlace(place_->equipStatus == BODYGUARD_NOT_OPEN
                      ? PanelHeroDetail::EVENT_PANEL_DETAIL_BODYGUARD_EQUIP_NOT_OPEN_CLICK
                      : PanelHeroDetail::EVENT_PANEL_DETAIL_DRESS_BODYGUARD_EQUIP_CLICK);
}

// The event shares the row's pointers and doesn't copy the data, so the receiver works on the same
// place and master that are drawn here.
void BodyguardHeroInfo::raiseForPlace(const char* name) {
    HeroBodyguardEvent event(name);
    event.bodyguardData = place_;
    event.heroData = master_;
    invokeCallback(event);
}

void HeroBodyguard::initData(const std::shared_ptr<HeroUiData>& hero, GuardPlaces use) {
    const auto card = stage::make<CardSmall>();
    card->initByHeroUiData(*hero);
    DisplayUtil::replaceContent(child("card_mc"), card);
    child<stage::TextField>("pctNum").setText("+" + percentText(hero->addCsProbability, 0));

    constexpr double listTop = 112, foot = 26, tallestPanel = 720;
    // On a screen of 960 the panel is 566 high and each place (566 - 112 - 26) / 4 = 107, just the
    // design height. From 1114 on the panel stays at 720 and a place at 145.5.
    const double height = std::min(UIMain::instance().getUIMainNewHeight() - 394, tallestPanel);
    const double placeHeight = (height - listTop - foot) / BODYGUARD_SUM_MAX;
    for (int index = 0; index < BODYGUARD_SUM_MAX; ++index) {
        auto& place = child<BodyguardHeroInfo>("bodyguard_hero" + std::to_string(index));
        place.initData(hero, index, use);
        place.setY(listTop + index * placeHeight);
        place.setHeight(placeHeight);
    }
    // panelHeight() reads this back, so it fits the hero and screen only after initData.
    child("panel").setHeight(height);
}

}  // namespace talvek
