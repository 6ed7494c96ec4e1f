#pragma once

#include <memory>
#include <vector>

#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/core/data/dynamic_data.h"

namespace talvek {

struct ArtOfWarUiData;
struct SUserArtOfWarBook;
struct ShareCardData;
class User;

// A war book that somebody owns.
class UserArtOfWarBook : public DynamicData {
  public:
    void initMsgBookInfo(const SUserArtOfWarBook& info);
    // A new book of that design, which belongs to nobody yet.
    static std::shared_ptr<UserArtOfWarBook> createUserArtOfWarBook(const ArtOfWarData& design);

    std::shared_ptr<const ArtOfWarData> readDesignData() const;
    // What it gives the hero in its slot.
    const PropertyValues& readHeroBonuses() const;
    double readEffect(int32_t property) const { return talvek::readEffect(readHeroBonuses(), property); }
    // What its team properties are, as far as the design data knows them.
    std::vector<std::shared_ptr<const AddPropertyBasicValue>> readTeamProperties() const;

    // The place of this book among the lineup's; -1 when it isn't among them.
    int32_t getBookIndex(const std::vector<std::shared_ptr<UserArtOfWarBook>>& books) const;
    static bool canShowFuseBut(const User& user, int32_t bookLevel, const ArtOfWarFuseData* fuse);

    ArtOfWarUiData readArtOfWarUiData() const;
    ShareCardData readShareCardData() const;

    int32_t experience = 0;  // of all levels together
    int32_t level = 0;
    std::map<std::string, std::string> teamProperties;  // by random box, the value that was drawn from it
};

// The books of a lineup by slot; null for a slot without a book. The one in the centre can strengthen all
// heroes.
using LineupBooks = std::vector<std::shared_ptr<UserArtOfWarBook>>;

// What the centre book's team properties give every hero: each counts the more, the more books share it.
PropertyValues getTeamPropertyValue(const LineupBooks& books);
// How many books of the lineup share each property of the centre book.
std::map<std::string, int32_t> getSameCount(const LineupBooks& books);

}  // namespace talvek
