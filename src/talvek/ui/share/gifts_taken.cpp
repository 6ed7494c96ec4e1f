/*
 * Shows that gifts were taken, with a clip of light centred on them that removes itself when it
 * stops. Marking leaves the gifts in place and puts a tick on them; showing moves them into the
 * clip, so that they go with it.
 */
#include "talvek/ui/share/gifts_taken.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/animation/ui_animation.h"

namespace talvek {

namespace {

// The light behind them, which goes out by itself.
std::shared_ptr<UIAnimation> makeGlory(const stage::Node& gifts, const stage::Node& layer) {
    const stage::Rect area = gifts.boundsIn(layer);
    const auto clip = stage::make<UIAnimation>("GiftsTaken");
    clip->setPosition(area.x + area.width / 2, area.y + area.height / 2);
    clip->ignoreTaps();
    clip->registerStopCallback({clip.get(), "end", [node = clip.get()] { node->removeFromParent(); }});
    return clip;
}

}  // namespace

void markGiftsTaken(stage::Node& gifts, stage::Node& layer) {
    for (const auto& gift : gifts.child("cards").children())
        gift->addChild(stage::World::current().get<stage::Symbols>().create("GiftTick"));
    layer.addChild(makeGlory(gifts, layer));
}

void showGiftsTaken(const stage::NodePointer& gifts, stage::Node& layer) {
    if (!gifts || !gifts->parent()) return;
    // Measured before the gifts change parents, as the target for the scale below.
    const double width = gifts->boundsIn(layer).width;
    const auto clip = makeGlory(*gifts, layer);
    clip->child("gifts").addChild(gifts);
    // Undoes any scale of the clip's own holder: gifts that were 300 wide and now measure 150 get
    // twice their scale.
    gifts->setScale(gifts->scaleX() * width / gifts->boundsIn(*clip).width);
    // Measured again, because the new scale has changed the bounds that are centred next.
    const stage::Rect now = gifts->boundsIn(*clip);
    gifts->setPosition(gifts->x() - now.x - now.width / 2, gifts->y() - now.y - now.height / 2);
    layer.addChild(clip);
}

}  // namespace talvek
