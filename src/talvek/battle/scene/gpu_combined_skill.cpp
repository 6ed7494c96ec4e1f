/*
 * Plays the cut-in as one run of motions that starts a step after the node reaches the stage.
 * Bands come first, then the title, then the attackers, whose cards are moved from the card layer
 * into this node for their motion. The end of the first band closes everything: the node leaves
 * its parent, the cards go back and cbFinished is called.
 */
#include "talvek/battle/scene/gpu_combined_skill.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/battle/scene/battle_art.h"
#include "talvek/battle/scene/gpu_single_layer_effect.h"

namespace talvek {
namespace {

// From the bottom up. The first one ends the cut-in.
constexpr struct {
    const char *motionFile, *picture;
} cutInBands[] = {{"bg4.xml", "CbSkillBgDown"},
                  {"bg3.xml", "CbSkillBgUp"},
                  {"bg2.xml", "CbSkillBgDown"},
                  {"bg1.xml", "CbSkillBgUp"},
                  {"title_bg.xml", "CbSkillTitleBg"}};

std::shared_ptr<GpuSingleLayerEffect> cutInLayer(const char* motionFile, const std::string& picture,
                                                 double scaleX, double scaleY) {
    return stage::make<GpuSingleLayerEffect>(BattleArt::motion(MotionFolder::combinedSkill, motionFile),
                                             BattleArt::SKILL_PREFIX + picture, scaleX, scaleY);
}

}  // namespace

void GpuCombinedSkill::initClasses() {
    for (const char* picture :
         {"CbSkillBgDown", "CbSkillBgUp", "CbSkillTitleBg", "CbSkillTitleStatic", "CbSkillUserLight"}) {
        BattleArt::keep(std::string(BattleArt::SKILL_PREFIX) + picture);
    }
}

GpuCombinedSkill::GpuCombinedSkill(const FightField& field, Attackers attackers, const std::string& titleText)
    : Node("GpuCombinedSkill"),
      width_(field.width),
      height_(field.height),
      scale_(field.scale),
      cardLayer_(field.cardLayer),
      attackers_(std::move(attackers)),
      titleText_(titleText) {}

// The cards can't change their parent while the stage is telling this branch of its arrival.
void GpuCombinedSkill::addedToStage() {
    steps_.after(0, [this] { play(); });
}

void GpuCombinedSkill::play() {
    for (const auto& band : cutInBands) {
        const auto layer = cutInLayer(band.motionFile, band.picture, width_ / 640, height_ / 960);
        // Compares addresses, which works only because the loop takes each band by reference; a
        // copy would never match.
        if (&band == cutInBands) layer->cbFinished = {this, &GpuCombinedSkill::onFinished};
        addChild(layer);
    }
    showTitle();
    // From the outside in, so that the one in the middle is on top.
    for (size_t left = 0, right = attackers_.size(); left < right; ++left) {
        showAttacker(left);
        if (left < --right) showAttacker(right);
    }
}

void GpuCombinedSkill::showTitle() {
    const auto title = stage::World::current().get<stage::Symbols>().create("CombinedSkillTitle");
    auto& name = title->child("name");
    name.child<stage::TextField>("txt").setText(titleText_);
    // The name must have its text by now, as its width is measured here. A name 400 wide in a room
    // of 300 shrinks to 0.75; a short one keeps its size. The lower bound of 1 avoids a division
    // by zero when the name is empty.
    name.setScale(std::min(1.0, title->child("room").width() / std::max(name.width(), 1.0)));
    title->setScale(scale_);
    move(title, "title.xml");
}

void GpuCombinedSkill::showAttacker(size_t index) {
    const auto& card = attackers_[index];
    const std::string row = card->posInFight < FightField::COLUMNS ? "higher" : "lower";
    // Spreads the lights evenly with a gap at both edges: three attackers on a width of 640 stand
    // at 160, 320 and 480.
    const double lightX = double(index + 1) * width_ / double(attackers_.size() + 1);

    const auto showLight = [this, lightX, card] {
        giveBack(card);
        const auto light = cutInLayer("user_light.xml", "CbSkillUserLight", scale_, scale_);
        light->setPosition(lightX, height_ - 10 * height_ / 960);
        addChild(light);
    };
    // The shift carries the card from its own column to its light: a home at 100 and a light at
    // 160 give 60.
    move(card, "card_" + row + ".xml", showLight)->setAdditionalTrans(lightX - card->home.x, 0);

    const auto hero = card->heroImg();
    hero->setX(card->home.x);
    const auto fly = [this, hero, row] {
        // The hero is only hidden, and stays a child until the cut-in goes.
        move(hero, "hero_" + row + "_fly.xml", [hero] { hero->setVisible(false); });
    };
    move(hero, "hero_" + row + ".xml", fly)->setAdditionalTrans(lightX - card->home.x, 0);
}

std::shared_ptr<GpuAnimation> GpuCombinedSkill::move(const stage::NodePointer& node,
                                                     const std::string& motionFile, Steps::Step finished) {
    // The hero's second motion finds it already here, so it isn't added again.
    if (node->parent() != this) addChild(node);
    return playMotion(
        BattleArt::motion(MotionFolder::combinedSkill, motionFile), node,
        {.autoRemove = false, .autoRewind = false, .txScale = width_ / 640, .tyScale = height_ / 960},
        finished ? steps_.callback(std::move(finished)) : stage::Callback<void()>());
}

void GpuCombinedSkill::onFinished() {
    // Leaving the parent may drop the last other reference, so this one keeps the node alive until
    // cbFinished returns.
    const auto held = shared_from_this();
    removeFromParent();
    // Goes over the whole list, including cards that showLight has already returned.
    for (const auto& card : attackers_) giveBack(card);
    cbFinished();
}

// A card that has faded waits on its slot beneath the bands, so it is there when they open.
void GpuCombinedSkill::giveBack(const FightField::CardPointer& card) {
    card->returnHome();
    cardLayer_->addChild(card);
}

}  // namespace talvek
