#include "talvek/ui/share/gifts_taken.h"

#include "talvek/ui/animation/ui_animation.h"

namespace talvek {

void showGiftsTaken(const stage::NodePointer& gifts, stage::Node& layer) {
    if (!gifts || !gifts->parent()) return;
    const stage::Rect area = gifts->boundsIn(layer);
    const auto clip = stage::make<UIAnimation>("GiftsTaken");
    clip->setPosition(area.x + area.width / 2, area.y + area.height / 2);
    clip->ignoreTaps();
    clip->registerStopCallback({clip.get(), "end", [node = clip.get()] { node->removeFromParent(); }});
    clip->child("gifts").addChild(gifts);
    gifts->setScale(gifts->scaleX() * area.width / gifts->boundsIn(*clip).width);
    const stage::Rect now = gifts->boundsIn(*clip);
    gifts->setPosition(gifts->x() - now.x - now.width / 2, gifts->y() - now.y - now.height / 2);
    layer.addChild(clip);
}

}  // namespace talvek
