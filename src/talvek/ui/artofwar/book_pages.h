#pragma once

#include "talvek/ui/artofwar/book_views_data.h"
#include "talvek/ui/share/list_page.h"

namespace talvek {

// The library: all books, and below them the letters with the way to their exchange.
class ArtOfWarBookRoom : public DisplayBase {
  public:
    ArtOfWarBookRoom();
    void setSize(double width, double height) override;
    void showBookList(std::vector<ArtOfWarUiData> books, std::int32_t letters);
};

// One book a page, to leaf through, with what can be done with the one that is shown.
class ArtOfWarBookDetail : public DisplayBase {
  public:
    ArtOfWarBookDetail();
    void setSize(double width, double height) override;
    // Opens at the first book when the one that is named is not among them.
    void showArtOfWarBookDetailInfo(std::vector<ArtOfWarUiData> books, const std::string& bookId);

  private:
    void onPageChanged(int page);

    std::vector<std::shared_ptr<ArtOfWarUiData>> books_;
    std::string bookId_;
    int pageHeight_ = 960;
};

// The book of a slot of the lineup, as the hero detail opens it.
class ArtOfWarBookHeroDetail : public DisplayBase {
  public:
    ArtOfWarBookHeroDetail(const ArtOfWarUiData& book, std::int32_t slot);
};

// The main book beside what it would become, and below them the partner and the costs.
class ArtOfWarBookCompose : public DisplayBase {
  public:
    explicit ArtOfWarBookCompose(const BookFuseUiData& fuse);

  private:
    void showPartner(const std::optional<ArtOfWarUiData>& partner);
    void showCosts(const BookFuseUiData& fuse);
};

}  // namespace talvek
