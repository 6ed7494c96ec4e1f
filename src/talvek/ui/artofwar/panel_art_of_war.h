/*
 * Declares the screen on which war books are practised, levelled up, sold, fused and given to
 * heroes. Data goes in through the show methods, and the player's decisions come out as events,
 * whose names stand here grouped by the event class that carries them. The panel keeps no books as
 * members: lists come in by value and move on into the page or its callbacks, so marking a book as
 * disabled never touches the caller's own.
 */
#pragma once

#include "talvek/ui/artofwar/art_of_war_event.h"
#include "talvek/ui/artofwar/art_of_war_letter_exchange_ui_data.h"
#include "talvek/ui/artofwar/book_views_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

// Only references and shared pointers to these two pages appear below, so declaring them is enough
// here; code that calls their methods must include their own headers.
class ArtOfWarLvup;
class ArtOfWarPractice;

// The screen of the war books. The practice wheel and the level-up page last as long as the screen; every
// other page is made for one visit from the books as they are then, so none can offer a book that is gone.
// ArtOfWarModule decides what they show.
class PanelArtOfWar : public PagedPanel {
  public:
    // The names of this first group need no book id: EVENT_BOOKROOM, for one, is raised as a plain
    // DisplayEvent. Sender and listener must agree on the exact text, so refer to the constant
    // instead of repeating the string.
    static constexpr const char* EVENT_PRACTICE_BACK_HOME = "event_panel_artofwar_practice_back_home_click";
    static constexpr const char* EVENT_CHANGE_LEADER_SKILL =
        "event_panel_artofwar_practice_change_leader_skill_click";
    static constexpr const char* EVENT_AUTO_PRACTICE = "event_panel_artofwar_auto_practice_click";
    // The text says booklvup where the constant says practice, so search for both when tracing
    // this event.
    static constexpr const char* EVENT_BACK_PRACTICE = "event_panel_artofwar_booklvup_back_index_click";
    static constexpr const char* EVENT_BOOKROOM = "event_panel_artofwar_bookroom_click";
    static constexpr const char* EVENT_LETTER_EXCHANGE = "event_panel_artofwar_letter_exchange_click";
    static constexpr const char* EVENT_SELL_BOOK_BTN = "event_panel_artofwar_sell_book_btn_click";
    static constexpr const char* EVENT_BACK_HERO_DETAIL = "event_panel_artofwar_back_hero_detail_click";
    static constexpr const char* EVENT_LETTER_EXCHANGE_BACK =
        "event_panel_artofwar_letter_exchange_back_click";
    // ArtOfWarPracticeEvent
    static constexpr const char* EVENT_PRACTICE = "event_panel_artofwar_practice_click";
    static constexpr const char* EVENT_PRACTICE_ANIMATION_STOP =
        "event_panel_artofwar_practice_animation_stop_click";
    static constexpr const char* EVENT_ALL_PRACTICE_ANIMATION_STOP =
        "event_panel_artofwar_all_practice_animation_stop_click";
    // ArtOfWarLetterExchangeEvent
    static constexpr const char* EVENT_CONFIRM_LETTER_EXCHANGE =
        "event_panel_artofwar_confirm_letter_exchange_click";
    // ArtOfWarEvent
    static constexpr const char* EVENT_BOOK_DETAIL = "event_panel_artofwar_booklvup_back_detail_click";
    static constexpr const char* EVENT_DECOMPOSE = "event_panel_artofwar_decompose_click";
    static constexpr const char* EVENT_DETAIL_DRESS_BOOK = "event_panel_artofwar_detail_dress_book_click";
    static constexpr const char* EVENT_CHANGE_BOOK = "event_panel_artofwar_change_book_click";
    // Raised from the list of heroes: the book was settled first, and the slot is that of the
    // chosen hero.
    static constexpr const char* EVENT_CONFIRM_CHANGE_BOOK =
        "event_panel_artofwar_detail_confirm_change_book_click";
    // The reverse of EVENT_CONFIRM_CHANGE_BOOK: the slot was settled first, and the book is the
    // one chosen from the list.
    static constexpr const char* EVENT_HERO_DETAIL_CONFIRM_CHANGE_BOOK =
        "event_panel_artofwar_hero_detail_confirm_change_book_click";
    // The text has the prefix of another panel and not artofwar, so a search by the usual prefix
    // misses it.
    static constexpr const char* EVENT_PANEL_ARTOFWAR_CHANGE_ITEM_REFRESH =
        "event_panel_equip_change_item_refresh";
    static constexpr const char* EVENT_BOOKLVUP = "event_panel_artofwar_booklvup_click";
    static constexpr const char* EVENT_SWALLOW_CARD = "event_panel_artofwar_booklvup_swallow_card_click";
    static constexpr const char* EVENT_AUTO_SELECT_SWALLOW_CARD =
        "event_panel_artofwar_booklvup_auto_select_swallow_card_click";
    static constexpr const char* EVENT_ALL_SELECT_LVUP =
        "event_panel_artofwar_booklvup_all_select_lvup_click";
    static constexpr const char* EVENT_COMPOSE = "event_panel_artofwar_compose_click";
    static constexpr const char* EVENT_SELECT_COMPOSE_BOOK = "event_panel_artofwar_select_compose_book_click";
    // ArtOfWarSelectCardEvent
    static constexpr const char* EVENT_CONFIRM_SWALLOW_CARD_SELECT =
        "event_panel_artofwar_booklvup_confirm_swallow_card_select";
    static constexpr const char* EVENT_CONFIRM_LVUP = "event_panel_artofwar_booklvup_confirm_lvup_click";
    // Carries the main book's id and a list with exactly one partner's id.
    static constexpr const char* EVENT_CONFIRM_SELECT_COMPOSE_BOOK =
        "event_panel_artofwar_confirm_select_compose_book_click";
    static constexpr const char* EVENT_COMPOSE_BOOK_BTN = "event_panel_artofwar_compose_book_btn_click";
    // Carries an empty book id; the books to sell are in the list of ids.
    static constexpr const char* EVENT_CONFIRM_SELL_BOOK = "event_panel_artofwar_confirm_sell_book_click";

    // Shared by the picker and list pages that this panel opens, so changing it changes the title
    // of each.
    static constexpr const char* TITLE_ICON = "artofwar_title_icon";

    using Books = std::vector<ArtOfWarUiData>;

    PanelArtOfWar() : PagedPanel("PanelArtOfWar") {}

    void setSize(double width, double height) override;
    void clearPanel() override;

    // The getters give null before the page's first use.
    ArtOfWarPractice& showArtOfWarPractice();
    std::shared_ptr<ArtOfWarPractice> artOfWarPractice() const;
    // True only while the practice page is on show; a page that was made earlier and then left
    // doesn't count.
    bool isShowingPractice() const;
    ArtOfWarLvup& showArtOfWarLvup();
    std::shared_ptr<ArtOfWarLvup> artOfWarLvup() const;
    // Reads its ticks from the level-up page, so it belongs after showArtOfWarLvup. The number of
    // picks is limited by the feed slots, and needExp goes into the same limit.
    void showPanelSwallowCardList(const std::string& bookId, Books candidates, std::int64_t needExp);

    void showArtOfWarBookRoom(Books books, std::int32_t letters);
    void showBookDetail(Books books, const std::string& bookId);  // one book at least
    void showSellBookList(Books books);
    void showArtOfWarLetterExchange(std::vector<ArtOfWarLetterExchangeUiData> offers);
    void showBookCompose(const BookFuseUiData& fuse);
    void showPartnerList(const std::string& mainBookId, Books partners);

    void showArtOfWarBookHeroDetail(const ArtOfWarUiData& book, std::int32_t slot);
    // Takes the list by value because it rewrites isEnabled in each book, according to the slot.
    void showSlotBookList(Books books, std::int32_t slot);
    // Opens over the panel through the wearer choice and makes no new page; closeArtOfWarInBattle
    // ends it.
    void showArtOfWarInBattleList(const std::vector<ArtOfWarHeroUiData>& heroes, const std::string& bookId);
    void closeArtOfWarInBattle();

  private:
    void showBookChoice(Books books, stage::Callback<void()> onBack,
                        std::function<void(const std::string& bookId)> onChoose);
    void backToBookRoom();
};

}  // namespace talvek
