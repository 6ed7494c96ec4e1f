/*
 * Builds a small card with its name from card data, and plays the motion for a card that was won.
 */
#include "talvek/ui/battle/named_card.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/animation/xml_animation.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/card/share_props_card.h"

namespace talvek {

NamedCard::NamedCard(const ShareCardData& card) : Node("NamedCard") {
    // Must come first: it brings the children "card" and "name" that the next lines look up.
    stage::World::current().get<stage::Symbols>().fill(*this, "NamedCard");
    child<SharePropsCard>("card").initByUiData(card);
    child<stage::TextField>("name").setText(card.name);
}

void playWonCard(const stage::NodePointer& holder) {
    constexpr const char* motion = "art_assets/action/ui/fight_result_getcard.xml";
    // Nothing here keeps the animation, so the caller gets no handle to stop it.
    std::make_shared<XmlAnimation>(ResManager::instance().getXMLRes(motion), holder,
                                   XmlAnimationSettings{.autoRemove = false, .name = {}, .isSilent = true})
        ->start();
}

}  // namespace talvek
