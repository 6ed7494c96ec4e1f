#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "stage/callback.h"
#include "talvek/core/record.h"

namespace stage {
class Image;
}

namespace talvek {

// What any card in a list shows: a reward, a good in a shop, an item, a piece of equipment, a skill. Whoever
// has something to show fills one of these, and the card widgets draw it.
struct ShareCardData : Record {
    std::string id;
    std::string dataId;
    std::string name;
    std::int32_t level = -1;  // shown from 1 on
    std::string description;
    std::int32_t strengthenLv = -1;  // gold stars
    bool highStrengthenIsOpen = false;
    std::int32_t highStrengthenLv = -1;
    std::int32_t color = 1;       // of the frame, 1 white to 6 red
    std::string smallResID;       // the icon
    std::string commonResID;      // the large picture
    std::int32_t type = 1;        // a card or currency type of Constant
    std::int32_t profession = 1;  // of a hero; the kind of a piece of equipment; 11 for a book
    bool isFragment = false;
    std::int32_t amount = 0;
    std::int32_t amountMin = 0;  // a reward's least amount; of a material, what the player holds
    bool isExist = true;         // the player has it, or enough of it
    bool isUnloadRes = false;    // lets go of the picture at once, where many large ones are shown

    // The card's picture, or the one that stands for a missing one of its kind. It fills itself when its file
    // has been read; `shown` is told then, which is at once for a picture that is there already.
    using ImagePointer = std::shared_ptr<stage::Image>;
    ImagePointer initCommonPic(const stage::Callback<void(stage::Image&)>& shown = {}) const;
    ImagePointer initSmallPic() const;
};

}  // namespace talvek
