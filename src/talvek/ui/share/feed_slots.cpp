#include "talvek/ui/share/feed_slots.h"

#include <algorithm>

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(FeedSlots)

// The clip stands beside the card, so that it goes on when the card is emptied or hidden.
void playCardEffect(stage::Node& card, std::string_view effect, stage::Callback<void()> ended) {
    const auto clip = stage::make<UIAnimation>(effect);
    const stage::Rect area = card.bounds();
    clip->setPosition(area.x + area.width / 2, area.y + area.height / 2);
    clip->setScale(card.scaleX());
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

void FeedSlots::setPlusIconIsShow(bool shown) {
    showsPlus_ = shown;
    for (int index = 0; index < SLOT_AMOUNT; ++index)
        slot(index).setPlusIconIsShow(shown && slot(index).child("icon_mc").children().empty());
}

void FeedSlots::setCards(const std::vector<stage::NodePointer>& cards) {
    for (const auto step : std::exchange(steps_, {})) GlobalTimer::instance().removeCallback(step);
    amount_ = std::min(int(cards.size()), SLOT_AMOUNT);
    for (int index = 0; index < SLOT_AMOUNT; ++index)
        setCard(index, index < amount_ ? cards[std::size_t(index)] : nullptr);
}

void FeedSlots::setCard(int index, const stage::NodePointer& card) {
    slot(index).setAutoBg(card);
    slot(index).setPlusIconIsShow(showsPlus_ && !card);
}

void FeedSlots::feed(Sound sound) {
    for (int index = 0; index < amount_; ++index)
        afterBeats(index, {this, "burn", [this, index, sound] { burn(index, sound); }});
}

void FeedSlots::afterBeats(int beats, stage::Callback<void()> step) {
    steps_.push_back(GlobalTimer::instance().addCallback({this, "step", [step = std::move(step)] { step(); }},
                                                         beats * BEAT, GlobalTimer::Repeat::once));
}

void FeedSlots::burn(int index, Sound sound) {
    setCard(index, nullptr);
    playCardEffect(slot(index), "CardSmallEffect1");
    if (sound == Sound::absorbed) SoundManager::instance().play(SoundManager::MUSIC_CARD_ABSORBED);
}

}  // namespace talvek
