/*
 * Fills six slots with cards and burns them one by one towards the card that eats them. setCards
 * fixes how many slots are in use; feed then finds the page that holds both the slots and the
 * eater, remembers the eater's middle and schedules one burn for each used slot. A burn empties
 * its slot, sends the card off as a FlyingCard and plays the effect. Scheduled steps are kept by
 * their ids, so that the next setCards can cancel them.
 */
#include "talvek/ui/share/feed_slots.h"

#include <algorithm>
#include <cmath>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

// A card on its way from its slot into the one that it feeds. It gets faster, smaller and brighter.
class FlyingCard : public stage::Node {
  public:
    // The card moves from its old parent into this node, on top of the light. Both have their
    // pivot in the middle and lie at the origin, so that step() shrinks them around the point that
    // flies.
    FlyingCard(const stage::NodePointer& card, stage::Point from, stage::Point to)
        : Node("FlyingCard"), from_(from), to_(to) {
        const auto light = stage::World::current().get<stage::Symbols>().createPicture("light_warm");
        light->centrePivot();
        light->setPosition(0, 0);
        light->setBlend(stage::Blend::add);
        addChild(light);
        card->centrePivot();
        card->setPosition(0, 0);
        addChild(card);
        ignoreTaps();
        setPosition(from.x, from.y);
        timer_ = GlobalTimer::instance().addCallback({this, &FlyingCard::step});
    }

  private:
    void step() {
        constexpr double seconds = 0.22, height = 60;
        // Progress depends on the frame rate: at 60 frames a second a step adds 1 / 13.2, and the
        // fourteenth reaches 1, where min() stops it.
        flown_ = std::min(1.0, flown_ + 1 / (seconds * GlobalTimer::instance().frameRate()));
        // Squaring makes the flight start slowly and end fast. The arc is 0 at both ends and rises
        // to 60 units where way is 0.5.
        const double way = flown_ * flown_, arc = height * 4 * way * (1 - way);
        setPosition(std::lerp(from_.x, to_.x, way), std::lerp(from_.y, to_.y, way) - arc);
        setScale(std::lerp(1.0, 0.45, way));
        if (flown_ < 1) return;
        // The timer goes first: leaving the parent may drop the last reference to this node, so no
        // member is touched after it.
        GlobalTimer::instance().removeCallback(timer_);
        removeFromParent();
    }

    const stage::Point from_, to_;
    double flown_ = 0;
    GlobalTimer::Id timer_ = 0;
};

// It shines far beyond the card's holder, which would take the taps meant for what lies around it.
class CardEffect : public UIAnimation {
  public:
    using UIAnimation::UIAnimation;
    Touched touchedAt(stage::Point) override { return {}; }
};

// A node counts as inside itself. When the climb runs out of parents the result is false.
bool isInside(const stage::Node& node, const stage::Node& other) {
    const stage::Node* at = &node;
    while (at && at != &other) at = at->parent();
    return at;
}

}  // namespace

TALVEK_SYMBOL(FeedSlots)

// The clip stands beside the card, so that it goes on when the card is emptied or hidden.
void playCardEffect(stage::Node& card, std::string_view effect, stage::Callback<void()> ended) {
    // The card must have a parent, since the clip is placed in the parent's coordinates and added
    // there.
    const auto clip = stage::make<CardEffect>(effect);
    const stage::Rect area = card.bounds();
    clip->setPosition(area.x + area.width / 2, area.y + area.height / 2);
    clip->setScale(card.scaleX());
    // The callback holds a plain pointer, because a shared one, kept by the clip itself, would
    // keep the clip alive for good.
    clip->registerStopCallback({clip.get(), "end", [node = clip.get(), ended = std::move(ended)] {
                                    ended();
                                    node->removeFromParent();
                                }});
    card.parent()->addChild(clip);
}

FeedSlots::FeedSlots() : Node("FeedSlots") {
    stage::World::current().get<stage::Symbols>().fill(*this, "FeedSlots");
    setType(ShareYellowGrid9::HERO_SLOT);
}

ShareYellowGrid9& FeedSlots::slot(int index) const {
    return child<ShareYellowGrid9>("slot" + std::to_string(index));
}

void FeedSlots::setType(std::string_view type) {
    for (int index = 0; index < SLOT_AMOUNT; ++index) slot(index).setType(type);
}

// The choice is remembered, so that setCard can show the plus again when a slot is emptied later.
void FeedSlots::setPlusIconIsShow(bool shown) {
    showsPlus_ = shown;
    for (int index = 0; index < SLOT_AMOUNT; ++index)
        slot(index).setPlusIconIsShow(shown && slot(index).child("icon_mc").children().empty());
}

void FeedSlots::setCards(const std::vector<stage::NodePointer>& cards) {
    // A burn left over from the last feeding would otherwise empty a slot that has just got its
    // new card.
    for (const auto step : std::exchange(steps_, {})) GlobalTimer::instance().removeCallback(step);
    // Cards beyond the sixth are ignored: of eight, amount_ is 6.
    amount_ = std::min(int(cards.size()), SLOT_AMOUNT);
    for (int index = 0; index < SLOT_AMOUNT; ++index)
        setCard(index, index < amount_ ? cards[std::size_t(index)] : nullptr);
}

// A null card empties the slot.
void FeedSlots::setCard(int index, const stage::NodePointer& card) {
    slot(index).setAutoBg(card);
    slot(index).setPlusIconIsShow(showsPlus_ && !card);
}

void FeedSlots::feed(const stage::Node& eater, Sound sound) {
    // They fly above all that the page shows.
    stage::Node* page = parent();
    while (page && page->parent() && !isInside(eater, *page)) page = page->parent();
    // Held weakly, since the burns come later and the page may be gone by then.
    if (page) page_ = page->shared_from_this();
    const stage::Rect area = eater.localBounds();
    // Kept in stage coordinates and fixed now; burn() turns it into the page's own. An eater that
    // moves afterwards isn't followed.
    eater_ = eater.toStage({area.x + area.width / 2, area.y + area.height / 2});
    // Three cards burn after 0, 100 and 200 ms, so a step given to afterBeats(amount()) comes at
    // 300 ms, a beat after the last.
    for (int index = 0; index < amount_; ++index)
        afterBeats(index, {this, "burn", [this, index, sound] { burn(index, sound); }});
}

void FeedSlots::afterBeats(int beats, stage::Callback<void()> step) {
    steps_.push_back(GlobalTimer::instance().addCallback({this, "step", [step = std::move(step)] { step(); }},
                                                         beats * BEAT, GlobalTimer::Repeat::once));
}

void FeedSlots::burn(int index, Sound sound) {
    const stage::Rect area = slot(index).bounds();
    const auto fed = slot(index).child("icon_mc").children();
    // The copy keeps the cards alive while setCard empties the slot, and stays whole while they
    // move to new parents.
    const std::vector<stage::NodePointer> cards(fed.begin(), fed.end());
    setCard(index, nullptr);
    if (const auto page = page_.lock()) {
        const stage::Point middle = toOther({area.x + area.width / 2, area.y + area.height / 2}, *page);
        for (const auto& card : cards)
            page->addChild(stage::make<FlyingCard>(card, middle, page->toLocal(eater_)));
    }
    playCardEffect(slot(index), "CardSmallEffect1");
    if (sound == Sound::absorbed) SoundManager::instance().play(SoundManager::MUSIC_CARD_ABSORBED);
}

}  // namespace talvek
