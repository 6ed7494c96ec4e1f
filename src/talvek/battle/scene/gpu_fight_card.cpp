/*
 * Builds a fighting card from a symbol, a face picture shared through a cache, and two health
 * bars, and keeps its state through blows, motions and waves. The constructor ends with the same
 * setters that the battle uses later, so the first display follows the same rules as the rest. A
 * loss of health moves the bar at once and leaves a trail that a timer shortens until both meet.
 * Motions are remembered by type, so that one isn't started twice at a time and restore() can stop
 * them before the next wave.
 */
#include "talvek/battle/scene/gpu_fight_card.h"

#include <ranges>

#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/battle/scene/battle_art.h"
#include "talvek/core/util/utility.h"
#include "talvek/hero/hero_data.h"
#include "talvek/msg/records.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/card/card_face.h"

namespace talvek {
namespace {

constexpr int32_t bossType = 2;
constexpr double bossSize = 1.25;  // beside his guards
constexpr int32_t mostLowPoints = 2;
constexpr double trailPerSecond = 0.7;  // of the whole bar

bool isHighStrengthenOpen(const HeroData& design, const SHeroInfo& hero) {
    return !design.heroHighStrengthenId.empty() && hero.strengthenLv == design.strengthLvMax;
}

struct FightCardFaces {
    struct Face {
        stage::PicturePointer picture;
        std::shared_ptr<const HeroData> design;
        double windowScale = 0;
    };
    std::map<std::string, Face> cacheCards;
};

// An update or another size of the window asks for a new one. A face that leaves the cache lives on for the
// cards that show it.
stage::PicturePointer fightCardFace(const std::shared_ptr<const HeroData>& design, const SHeroInfo& hero,
                                    const stage::Rect& region, double scale) {
    auto& world = stage::World::current();
    auto& cache = world.get<FightCardFaces>().cacheCards;
    // The bar between the levels keeps 1 and 12 apart from 11 and 2. Design and window scale
    // aren't in the key, so a change in either replaces the entry instead of adding one beside it.
    const std::string key =
        hero.dataId + " | " + std::to_string(hero.strengthenLv) + "|" + std::to_string(hero.highStrengthenLv);
    const double windowScale = world.get<stage::Pictures>().scale();
    const auto known = cache.find(key);
    // The design is compared by pointer, so a newly read one misses even if its contents are
    // equal.
    if (known != cache.end() && known->second.design == design && known->second.windowScale == windowScale)
        return known->second.picture;
    // Only a new key can make the cache grow, so only then does a face have to go. The one with
    // the fewest holders is dropped; among equals it is the one whose key sorts first.
    if (known == cache.end() && cache.size() >= GpuFightCard::CACHE_LEN) {
        cache.erase(std::ranges::min_element(
            cache, {}, [](const auto& face) { return face.second.picture.use_count(); }));
    }
    auto picture =
        world.get<stage::Stage>().pictureOf(stage::make<FightingCard>(*design, hero), region, key, scale);
    cache[key] = {picture, design, windowScale};
    return picture;
}

}  // namespace

FightingCard::FightingCard(const HeroData& design, const SHeroInfo& hero) {
    for (const char* part :
         {"lvImgPrefix", "lvBg", "lvTextInput", "cardHPBarBg", "cardHPBar", "pointBasePos"}) {
        child(part).removeFromParent();
    }
    alliance = design.alliance;
    heroID = hero.dataId;
    heroName = design.name;
    profession = design.profession;
    heroResID = design.readIcon(0);
    strengthenLv = hero.strengthenLv;
    highStrengthenLv = hero.highStrengthenLv;
    highStrengthenIsOpen = isHighStrengthenOpen(design, hero);
    color = HeroManager::instance().readColor(design.qualityInit);
    CardLarge::init();
}

// Members are initialised in the order of their declaration, not of this list. design must stay
// declared ahead of bHighStrengthen, which reads it, as heroDesign has been moved from by then.
GpuFightCard::GpuFightCard(std::shared_ptr<const HeroData> heroDesign, const SHeroInfo& hero, Side side,
                           int posInFight, stage::Point home, double scale)
    : Node((side == Side::own ? "hero" : "enemy") + std::to_string(posInFight)),
      design(std::move(heroDesign)),
      side(side),
      posInFight(posInFight),
      home(home),
      spPowerInit(hero.spPower),
      highStrengthenLv(hero.highStrengthenLv),
      bHighStrengthen(isHighStrengthenOpen(*design, hero)),
      hpMax(hero.hpMax),
      scale_(scale),
      body_(stage::World::current().get<stage::Symbols>().create("FightCard")),
      marchFile_(Utility::randomInt(0, 1) == 0 ? "fightmove01.xml" : "fightmove02.xml") {
    const bool isBoss = side == Side::enemy && hero.type == bossType;
    body_->setScale(isBoss ? bossSize * scale : scale);
    addChild(body_);

    ShareCardData art;
    art.commonResID = design->readIcon(0);
    if (const auto picture = art.initCommonPic()) heroPicture_ = picture->picture();
    auto& card = body_->child("card");
    auto& face = card.child("face");
    face_ = stage::make<stage::Image>(fightCardFace(design, hero, face.localBounds(), card.scaleX()));
    face.addChild(face_);

    hpBar_ = card.find(side == Side::own ? "hpOwn" : "hpEnemy");
    hpBar_->setVisible(true);
    hpTrail_ = card.find("hpTrail");
    // Starting from zero lets the first setHp() lift the trail straight to the bar, without a
    // timer.
    hpTrail_->setScaleX(0);
    body_->child("bossTitle").setVisible(isBoss);
    setHp(hero.hpCurr);
    setSpPower(hero.spPower);
    returnHome();
}

void GpuFightCard::setHp(double hp) {
    // Zero, negative and NaN values all give 0, and so does a maximum that isn't positive. A
    // health of 150 with a maximum of 100 is kept as 100.
    hp_ = hp > 0 && hpMax > 0 ? std::min(hp, hpMax) : 0;
    drawHpBar();
}

// What has just been lost stays as a pale stretch of the bar, and melts away.
void GpuFightCard::drawHpBar() {
    // An infinite maximum shows an empty bar, since infinity divided by infinity would give NaN as
    // a scale. Otherwise 30 of 120 gives 0.25.
    const double share = hp_ > 0 && std::isfinite(hpMax) ? hp_ / hpMax : 0;
    hpBar_->setScaleX(share);
    // A gain that reaches the trail takes it along at once. After a loss, a timer that already
    // runs is left to go on towards the new end of the bar; 0 means that none runs.
    if (share >= hpTrail_->scaleX()) {
        hpTrail_->setScaleX(share);
    } else if (trailTimer_ == 0) {
        trailTimer_ = GlobalTimer::instance().addCallback({this, &GpuFightCard::shortenHpTrail});
    }
}

void GpuFightCard::shortenHpTrail() {
    auto& timer = GlobalTimer::instance();
    // At 35 frames a second the trail loses 0.02 a frame, so a fall from 1 to 0.3 takes about a
    // second. The maximum makes it land on the bar's exact value, which the comparison below
    // relies on.
    hpTrail_->setScaleX(std::max(hpBar_->scaleX(), hpTrail_->scaleX() - trailPerSecond / timer.frameRate()));
    // The id is set back to 0 so that the next loss can start a timer again.
    if (hpTrail_->scaleX() == hpBar_->scaleX()) timer.removeCallback(std::exchange(trailTimer_, 0));
}

void GpuFightCard::setSpPower(int32_t spPower) {
    spPower_ = spPower;
    const auto show = [this](const char* row, int32_t count) {
        for (const auto& point : body_->child(row).children()) point->setVisible(count-- > 0);
    };
    // Only the display is clamped: with a power of 7 five points show, but spPower() still returns
    // 7. Two points light the low row and three the high one, with the other row dark.
    const int32_t shown = std::clamp(spPower, 0, MAX_SP_POWER);
    show("card.lowPoints", shown <= mostLowPoints ? shown : 0);
    show("card.highPoints", shown > mostLowPoints ? shown : 0);
}

void GpuFightCard::addState(int32_t effectType, stage::NodePointer effect) {
    states_[effectType] = std::move(effect);
}

void GpuFightCard::removeState(int32_t effectType) {
    // The entry leaves the map before the effect leaves the scene, so hasState() is already false
    // during the removal. A type that isn't there does nothing.
    if (const auto state = states_.extract(effectType)) state.mapped()->removeFromParent();
}

// Asks for the first entry afresh each time, because removeState() erases the one it was given.
void GpuFightCard::removeAllStates() {
    while (!states_.empty()) removeState(states_.begin()->first);
}

void GpuFightCard::playAni(AniType type, const stage::Callback<void()>& finished) {
    auto& motion = motions_[type];
    // The call is dropped whole: finished is not called for it, so a caller mustn't count on it.
    if (const auto last = motion.lock(); last && last->isPlaying()) return;
    // Indexed by AniType, so the order here must match the enum.
    const char* const files[] = {side == Side::own ? "enter_fight.xml" : "enemy_enter_fight.xml", marchFile_,
                                 "dead.xml", "cast.xml"};
    const bool dies = type == AniType::dead;
    hasFallen_ = hasFallen_ || dies;
    motion = playMotion(BattleArt::motion(MotionFolder::card, files[int(type)]), shared_from_this(),
                        {.autoRemove = dies, .txScale = scale_, .tyScale = scale_}, finished);
}

// The larger size of a boss sits on body_, so a scale of 1 here doesn't undo it.
void GpuFightCard::returnHome() {
    setPosition(home.x, home.y);
    setPivot(0, 0);
    setScale(1);
    setRotation(0);
    setAlpha(1);
    setBlend(stage::Blend::automatic);
}

// Leaves the effects in states_ alone, and doesn't add a fallen card to a parent again; both are
// up to the caller.
void GpuFightCard::restore() {
    for (const auto& started : motions_ | std::views::values) {
        const auto motion = started.lock();
        if (!motion || !motion->isPlaying()) continue;
        // Cleared before the stop, so that no callback of the old wave can run from it.
        motion->clearAllCallback();
        motion->stop();
    }
    hasFallen_ = false;
    hitsPlaying = 0;
    setHp(hpMax);
    setSpPower(spPowerInit);
    setActing(false);
    returnHome();
}

void GpuFightCard::setActing(bool isActing) {
    body_->child("acting").setVisible(isActing);
    if (isActing && parent()) bringToFront();
}

bool GpuFightCard::isLoaded() const {
    // Any state but loading counts, so this tells that the wait is over, not that there is a
    // picture to see.
    return face_->picture()->state() != stage::Picture::State::loading;
}

stage::Rect GpuFightCard::faceBounds() const {
    return face_->boundsIn(*this);
}

stage::NodePointer GpuFightCard::bossFigure() const {
    return stage::make<stage::Image>(heroPicture_);
}

// The portrait comes without a parent or a position; the cut-in gives it both.
stage::NodePointer GpuFightCard::heroImg() const {
    auto portrait = stage::World::current().get<stage::Symbols>().create("CombinedSkillHero");
    const CardFace face(*portrait, CardUtil::Size::large);
    face.fill("cardHeroPic", bossFigure());
    face.drawFrame("cardRankBg", HeroManager::instance().readColor(design->qualityInit));
    face.reachOverFrame("overFrame", design->readIcon(0));
    portrait->setScale(scale_);
    return portrait;
}

}  // namespace talvek
