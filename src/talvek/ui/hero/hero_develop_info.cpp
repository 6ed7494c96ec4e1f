/*
 * Fills the pages on which a hero evolves, gains stars or goes beyond the last star. The initData
 * of each page calls showStep, which sets the cards of both sides through showHero, and that in
 * turn asks the page's own describe for the values to compare. A preview then puts the materials
 * into the slots, while a success leaves the old ones there and lets playSuccess burn them in a
 * sequence timed by the beats of FeedSlots. Taps leave the page as events whose names come from
 * the Settings given to the constructor.
 */
#include "talvek/ui/hero/hero_develop_info.h"

#include "stage/button.h"
#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/util/number_text.h"
#include "talvek/game/constant.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/hero/panel_hero_quality_up.h"
#include "talvek/ui/hero/panel_hero_strengthen.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/share/amounts.h"
#include "talvek/ui/share/feed_slots.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_yellow_grid9.h"

namespace talvek {

namespace {

// Added to the number of filled slots to time the closing glow: with three materials it comes at
// beat 5.
constexpr int beatsBeforeLastGlow = 2;

// Marks any difference, a fall as well as a rise. On the before side a hero is compared with
// itself, so its lines stay plain.
CardColumn::Line comparedLine(std::string_view labelKey, std::int64_t value, std::int64_t before) {
    return {StringTable::inst().getStr(labelKey), std::to_string(value),
            value != before ? CardColumn::CHANGED : CardColumn::PLAIN};
}

CardColumn::Line hpLine(const HeroUiData& hero, const HeroUiData& before) {
    return comparedLine(StringTable::UI_HP_TXT, hero.hpMax, before.hpMax);
}

// The hero being shown decides which attack is listed, and the earlier value is of that same kind,
// even if the other kind was the higher one before. When both are equal the magical one is shown.
CardColumn::Line attackLine(const HeroUiData& hero, const HeroUiData& before) {
    if (hero.physicalAttack > hero.magicalAttack)
        return comparedLine(StringTable::UI_PHYSICAL_ATTACK_TXT, hero.physicalAttack, before.physicalAttack);
    return comparedLine(StringTable::UI_MAGICAL_ATTACK_TXT, hero.magicalAttack, before.magicalAttack);
}

CardColumn::Line armourLine(std::string_view labelKey, double CardPropInfoData::* armour,
                            const HeroUiData& hero, const HeroUiData& before) {
    // Without details only the label is shown. If just the earlier details are missing, the hero
    // is compared with itself and the line stays plain.
    if (!hero.detailInfo) return {StringTable::inst().getStr(labelKey)};
    const auto& earlier = before.detailInfo ? *before.detailInfo : *hero.detailInfo;
    // Both numbers are cut before they are compared, so a change that the player couldn't see in
    // the text isn't marked.
    return comparedLine(labelKey, cutToWhole(*hero.detailInfo.*armour), cutToWhole(earlier.*armour));
}

// "31/32": the level, and the level that the next step needs.
CardColumn::Line levelLine(const HeroDevelopUiData& hero, const HeroDevelopUiData& before, bool isAfter) {
    auto line = comparedLine(StringTable::UI_LEVEL_TXT, hero.lvCurr, before.lvCurr);
    // Green marks a requirement that the step has changed, which can only happen on the after
    // side. Red is kept for the before side: level 31 of a needed 32 is red there, and after a
    // step that raises the need to 40 the 40 is green.
    const std::string colour = hero.lvRequirement != before.lvRequirement     ? "#00ff00"
                               : !isAfter && hero.lvCurr < hero.lvRequirement ? "#ff0000"
                                                                              : "#ffffff";
    line.value += "/<font color='" + colour + "'>" + std::to_string(hero.lvRequirement) + "</font>";
    return line;
}

}  // namespace

// The event names are kept as bare pointers, here and in the callbacks, so they must live at least
// as long as the page. String literals and static constants do.
HeroDevelopInfo::HeroDevelopInfo(const Settings& settings, CardPropDetail& propertySheet)
    : DisplayBase(settings.symbol), materialEvent_(settings.materialEvent) {
    const auto& texts = StringTable::inst();
    auto& title = child<SelectListTitle>("title_mc");
    title.setTitleText(texts.getStr(settings.titleKey));
    title.setPic(stage::World::current().get<stage::Symbols>().createPicture(settings.icon));
    title.registerBackCallback(
        {this, "back", [this, event = settings.backEvent] { invokeCallback(DisplayEvent(event)); }});
    raiseOnTap("confirm_btn", settings.confirmEvent);
    // Both the card and the prompt in its empty place lead to the choice of a hero, so a hero who
    // is already shown can be exchanged in the same way.
    for (const char* area : {"card", "prompt"})
        raiseOnTap("before_after.before_mc." + std::string(area), settings.selectEvent);
    cards().setPropertySheet(propertySheet);
    cards().before().setPrompt(texts.getStr(StringTable::UI_CLICK_SELECT_HERO_TXT));
    slots().setType(ShareYellowGrid9::PROPS_SLOT);
}

FeedSlots& HeroDevelopInfo::slots() const {
    return child<FeedSlots>("materials.slots");
}

void HeroDevelopInfo::setSize(double width, double height) {
    // The extra height is taken off before the base class lays out its children, and fitCards
    // works it out anew for the new size.
    cards().extend(0);
    DisplayBase::setSize(width, height);
    fitCards();
}

// Until a hero is chosen no material is needed, and his place has that room, too.
void HeroDevelopInfo::fitCards() {
    auto& materials = child("materials");
    materials.setVisible(!isEmpty_);
    // The panel has to be measured without its extension, or each call would start from the height
    // that the last one left.
    cards().extend(0);
    const double end = cards().y() + cards().child("panel").height();
    // Stretches the cards down to the lower edge of the materials panel. If the cards end at 400
    // and that panel reaches from 420 to 600, the extension is 200.
    if (isEmpty_) cards().extend(materials.y() + materials.child("panel").height() - end);
}

void HeroDevelopInfo::setBtnEnabled(bool enabled) {
    child<stage::Button>("confirm_btn").setEnabled(enabled);
}

// The order matters. The view is set first because showsSuccess reads it, and the fit needs to
// know whether there is a hero at all.
void HeroDevelopInfo::showStep(const DevelopInfoUiData& data, DevelopView view) {
    view_ = view;
    // The old picture has to be fetched before showHero replaces it, since playSuccess starts the
    // change from it. It is let go at the end of this method.
    earlier_ = showsSuccess() ? cards().before().picture() : nullptr;
    cards().stopChange();
    isEmpty_ = !data.heroBefore && !data.heroAfter;
    fitCards();
    setBtnEnabled(data.pass);
    showHero(cards().before(), data, Side::before);
    showHero(cards().after(), data, Side::after);
    child<MoneyConsume>("need_money").setMoney(data.moneyCurr, data.moneyNeed);
    // On a success data.materials isn't looked at: the cards still in the slots are the ones that
    // playSuccess burns.
    showsSuccess() ? playSuccess() : showMaterials(data.materials);
    earlier_ = nullptr;
}

// A side without a hero is emptied. The after side can also stand alone, and is then compared with
// itself, so nothing on it is marked as changed.
void HeroDevelopInfo::showHero(CardColumn& column, const DevelopInfoUiData& data, Side side) {
    const auto& hero = side == Side::before ? data.heroBefore : data.heroAfter;
    if (!hero) return column.setCard(std::nullopt);
    const auto picture = stage::make<HomeCard>();
    picture->initByHeroUiData(*hero);
    CardColumn::Card card{.picture = picture,
                          .name = hero->name,
                          .strengthenLv = hero->strengthenLv,
                          .detailInfo = hero->detailInfo};
    // Comes after the common fields are set, so that a page can add to them or overwrite them.
    describe(card, *hero, data.heroBefore ? *data.heroBefore : *hero, side);
    column.setCard(std::move(card));
}

void HeroDevelopInfo::showMaterials(const std::vector<ShareCardData>& materials) {
    std::vector<stage::NodePointer> smallCards;
    for (const auto& material : materials) {
        const auto card = stage::make<SharePropsCard>();
        card->initByUiData(material, showsHeldMaterials_ ? SharePropsCard::Amount::material
                                                         : SharePropsCard::Amount::several);
        if (!material.isExist)
            card->setAutoMcPic(stage::World::current().get<stage::Symbols>().create("MissingMaterial"));
        // SharePropsCard draws its frame inside its own bounds, so the shift brings the frame to
        // the corner of the slot.
        card->setPosition(-4, -4);  // its frame begins that far inside it
        // The page of an item tells how many the player holds.
        ShareCardData held = material;
        // Only the copy for the event is changed. The small card has already been filled from the
        // material as it came.
        if (held.type != Constant::CARD_TYPE_HERO) held.amount = held.amountMin;
        // The callback owns its copy, because a tap can come long after the list passed to this
        // method is gone.
        card->listen(stage::on::tap, {this, "material", [this, held](stage::Event&) {
                                          invokeCallback(ItemCardItemClickEvent(materialEvent_, held));
                                      }});
        smallCards.push_back(card);
    }
    slots().setCards(smallCards);
}

// With three materials, the new card glows at beat 0 and the materials fly to it. At beat 5 the
// changed values appear together with a second glow, and endChange runs when that glow is over.
void HeroDevelopInfo::playSuccess() {
    cards().beginChange(earlier_);
    const int lastBeat = slots().amount() + beatsBeforeLastGlow;
    glowAfterBeats(0, cards().after());
    slots().feed(cards().after().child("card.card_slot"));
    slots().afterBeats(lastBeat, {&cards(), &BeforeAfter::showChanged});
    glowAfterBeats(lastBeat, cards().after(), {&cards(), &BeforeAfter::endChange});
}

// Sound and glow start together when the beat comes, not when this is called. The column is held
// by reference, so it must still exist at that beat.
void HeroDevelopInfo::glowAfterBeats(int beats, CardColumn& column, stage::Callback<void()> ended) {
    slots().afterBeats(beats, {&column, "glow", [&column, ended = std::move(ended)] {
                                   column.glow(ended);
                                   SoundManager::instance().play(SoundManager::MUSIC_CARD_UPDATED);
                               }});
}

// ---------------------------------------------------------------- evolution

HeroQualityUpInfo::HeroQualityUpInfo(CardPropDetail& propertySheet)
    : HeroDevelopInfo({.symbol = "HeroQualityUpInfo",
                       .titleKey = StringTable::UI_HERO_QUALITY_UP_TXT,
                       .icon = PanelHeroQualityUp::TITLE_ICON,
                       .backEvent = PanelHeroQualityUp::EVENT_INFO_CANCEL,
                       .confirmEvent = PanelHeroQualityUp::EVENT_INFO_COMFIRM,
                       .selectEvent = PanelHeroQualityUp::EVENT_INFO_SELECT,
                       .materialEvent = PanelHeroQualityUp::EVENT_MATERIAL_SMALL_CARD_CLICK},
                      propertySheet) {
    // Makes showMaterials use the material form of the amount, where the other pages use the one
    // for several. It is set here so that it holds from the first showStep on.
    showsHeldMaterials_ = true;
}

void HeroQualityUpInfo::initData(const QualityUpInfoUiData& data, DevelopView view) {
    showStep(data, view);
    // Without a hero on the before side the number is 0, and so is the case where no stars are
    // needed: neither gets a cover.
    if (const int stars = data.heroBefore ? data.heroBefore->qualityUpNeedStar : 0; stars > 0) {
        // Laid on after showStep has put the hero's card in place, as it tells what that hero
        // still lacks.
        cards().before().cover(
            StringTable::inst().getStr(StringTable::UI_HERO_NEEDS_STARS_TXT, {{"$stars", stars}}));
    }
}

void HeroQualityUpInfo::describe(CardColumn::Card& card, const HeroDevelopUiData& hero,
                                 const HeroDevelopUiData& before, Side side) const {
    // Left unset while the stage beyond the last star is closed to the hero, so the card gets no
    // such level.
    if (hero.highStrengthenIsOpen) card.highStrengthenLv = hero.highStrengthenLv;
    // The last line isn't compared with the earlier hero. The probability is a fraction, so 0.25
    // reads "25%".
    card.lines = {levelLine(hero, before, side == Side::after),
                  hpLine(hero, before),
                  attackLine(hero, before),
                  {StringTable::inst().getStr(StringTable::UI_COMBINED_TXT),
                   std::to_string(cutToWhole(hero.csProbability * 100)) + "%"}};
}

// ---------------------------------------------------------------- stars

HeroStrengthenInfo::HeroStrengthenInfo(CardPropDetail& propertySheet)
    : HeroDevelopInfo(
          {.symbol = "HeroStrengthenInfo",
           .titleKey = StringTable::UI_HERO_STRENGTHEN_TXT,
           .icon = PanelHeroStrengthen::TITLE_ICON,
           .backEvent = PanelHeroStrengthen::EVENT_INFO_CANCEL,
           .confirmEvent = PanelHeroStrengthen::EVENT_INFO_COMFIRM,
           .selectEvent = PanelHeroStrengthen::EVENT_INFO_SELECT,
           .materialEvent = PanelHeroStrengthen::EVENT_PANEL_HERO_STRENGTHEN_MATERIAL_SMALL_CARD_CLICK},
          propertySheet) {}

void HeroStrengthenInfo::initData(const StrengthenInfoUiData& data, DevelopView view) {
    showStep(data, view);
    if (data.heroBefore && data.heroBefore->lacksQuality())
        cards().before().cover(StringTable::inst().getStr(StringTable::UI_HERO_QUALITY_TOO_LOW_TXT));
}

// The power is shown as a row of icons, not as a number. Above 2 all of them change their art: a
// value of 3 gives three of "cardPowerPoint2".
void HeroStrengthenInfo::describe(CardColumn::Card& card, const HeroDevelopUiData& hero,
                                  const HeroDevelopUiData& before, Side side) const {
    card.lines = {levelLine(hero, before, side == Side::after),
                  hpLine(hero, before),
                  attackLine(hero, before),
                  {.label = StringTable::inst().getStr(StringTable::UI_PROP_SP_POWER_INIT_TXT),
                   .icon = hero.spPowerInit > 2 ? "cardPowerPoint2" : "cardPowerPoint1",
                   .icons = hero.spPowerInit}};
}

// ---------------------------------------------------------------- beyond the last star

HeroHighStrengthenInfo::HeroHighStrengthenInfo(CardPropDetail& propertySheet)
    : HeroDevelopInfo(
          {.symbol = "HeroHighStrengthenInfo",
           .titleKey = StringTable::UI_HERO_HIGH_STRENGTHEN_TXT,
           .icon = PanelHeroStrengthen::TITLE_ICON,
           .backEvent = PanelHeroStrengthen::EVENT_INFO_CANCEL,
           .confirmEvent = PanelHeroStrengthen::EVENT_PANEL_HERO_STRENGTHEN_HIGH_COMFIRM_CLICK,
           .selectEvent = PanelHeroStrengthen::EVENT_INFO_SELECT,
           .materialEvent = PanelHeroStrengthen::EVENT_PANEL_HERO_STRENGTHEN_MATERIAL_SMALL_CARD_CLICK},
          propertySheet) {
    // The symbol has places for SLOT_AMOUNT materials, numbered from 0. This step uses two, so
    // everything from "slot2" on is hidden for good.
    for (int index = MATERIAL_AMOUNT; index < FeedSlots::SLOT_AMOUNT; ++index)
        slots().child("slot" + std::to_string(index)).setVisible(false);
    child<ShareYellowGrid9>("special_skill.skill_slot").setType(ShareYellowGrid9::SKILL_SLOT);
}

void HeroHighStrengthenInfo::initData(const StrengthenInfoUiData& data, DevelopView view) {
    showStep(data, view);
    // A success never shows the skill, even if the data brings one for the level after it.
    const bool bringsSkill = data.getSpecialSkill && !showsSuccess();
    child("special_skill").setVisible(bringsSkill);
    // The two places of material stand in the middle, unless the skill needs the room.
    constexpr double pitch = 94, panelWidth = 624, side = 32;
    // In the middle, x is (624 - 2 * 94) / 2 = 218. Beside a skill it is 32.
    slots().setX(bringsSkill ? side : (panelWidth - MATERIAL_AMOUNT * pitch) / 2);
    if (!bringsSkill) return;
    const auto card = stage::make<SharePropsCard>();
    card->initByUiData(*data.getSpecialSkill);
    card->setPosition(-4, -4);
    child<ShareYellowGrid9>("special_skill.skill_slot").setAutoBg(card);
    child<stage::TextField>("special_skill.skill_name").setText(data.getSpecialSkill->name);
}

// There is no level line here, so the side makes no difference. The level beyond the last star
// goes to the card itself.
void HeroHighStrengthenInfo::describe(CardColumn::Card& card, const HeroDevelopUiData& hero,
                                      const HeroDevelopUiData& before, Side) const {
    card.highStrengthenLv = hero.highStrengthenLv;
    card.lines = {
        hpLine(hero, before), attackLine(hero, before),
        armourLine(StringTable::UI_ARMOR_PHYSICAL_TXT, &CardPropInfoData::propArmorPhysical, hero, before),
        armourLine(StringTable::UI_ARMOR_MAGICAL_TXT, &CardPropInfoData::propArmorMagical, hero, before)};
}

// Unlike the shared sequence, this one changes no values on the way, and the materials fly to the
// card on the left. With two of them its glow comes at beat 4.
void HeroHighStrengthenInfo::playSuccess() {
    glowAfterBeats(0, cards().after());
    // With empty slots the sequence ends after the first glow, and the event for its end isn't
    // raised.
    if (slots().amount() == 0) return;
    slots().feed(cards().before().child("card.card_slot"));
    glowAfterBeats(slots().amount() + beatsBeforeLastGlow, cards().before(),
                   {this, &HeroHighStrengthenInfo::onSuccessShown});
}

// A player who has turned to the list or to another hero meanwhile stays there.
void HeroHighStrengthenInfo::onSuccessShown() {
    // The glow ends some beats later. By then the page may have lost its parent, or a new showStep
    // may have set it back to a preview, and in both cases the event is held back.
    if (parent() && showsSuccess())
        invokeCallback(DisplayEvent(PanelHeroStrengthen::EVENT_PANEL_HERO_STRENGTHEN_SUCCESS_ANI_FINISH));
}

}  // namespace talvek
