#include "talvek/ui/battle/named_card.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/card/share_props_card.h"

namespace talvek {

NamedCard::NamedCard(const ShareCardData& card) : Node("NamedCard") {
    stage::World::current().get<stage::Symbols>().fill(*this, "NamedCard");
    child<SharePropsCard>("card").initByUiData(card);
    child<stage::TextField>("name").setText(card.name);
}

}  // namespace talvek
