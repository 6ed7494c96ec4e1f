#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "talvek/core/display/control/list_panel.h"

namespace talvek {

class MultipleSelectListPanel;

// The cards that the player has picked, in the order of picking.
template <class Data>
struct Picked {
    std::vector<std::shared_ptr<Data>> cards;

    std::vector<std::string> ids() const {
        std::vector<std::string> result;
        for (const auto& card : cards) result.push_back(card->id);
        return result;
    }
    std::int64_t sum(std::int32_t Data::* worth) const {
        std::int64_t result = 0;
        for (const auto& card : cards) result += (*card).*worth;
        return result;
    }
};

// A page on which the player ticks cards. With a limit they are material: the title says how many more may be
// ticked, or by how much their experience is too much, and at the limit the other rows freeze. Without one it
// serves for selling. Records need `id`, `isSelected` and `isEnabled`; rows are ListRows that show both
// marks.
//
//     showNewPage<PickerPage>().open<HeroUiData>({.title = …, .cards = heroes, .rows = &rowsOf<HeroListItem>,
//                                                 .onBack = {this, &PanelCardsBag::onBack},
//                                                 .onConfirm = {this, &PanelCardsBag::onSell}});
class PickerPage : public DisplayBase {
  public:
    struct Limit {
        std::size_t cards;
        std::int64_t neededExp;  // more may be ticked, with a warning
    };

    template <class Data>
    struct Settings {
        std::string title = {};
        std::string info = {};  // a line below the title
        std::string icon = {};  // art
        std::vector<std::shared_ptr<Data>> cards = {};
        const RowClass* rows = nullptr;
        std::optional<Limit> limit = {};
        std::int32_t Data::* exp = nullptr;    // what a card gives, with a limit
        std::vector<std::string> ticked = {};  // ids, from the last visit
        stage::Callback<void()> onBack = {};
        // With a limit, confirming while no card was ever ticked counts as going back.
        stage::Callback<void(const Picked<Data>&)> onConfirm = {};
    };

    PickerPage();

    void setSize(double width, double height) override;  // ahead of open

    template <class Data>
    void open(Settings<Data> settings) {
        for (const auto& card : settings.cards) {
            const std::int32_t exp = settings.exp ? (*card).*settings.exp : 0;
            candidates_.push_back({card->id, exp, &card->isSelected, &card->isEnabled});
        }
        limit_ = settings.limit;
        onBack_ = settings.onBack;
        onConfirm_ = [cards = settings.cards, tell = settings.onConfirm](const std::vector<int>& ticked) {
            Picked<Data> picked;
            for (const int index : ticked) picked.cards.push_back(cards[std::size_t(index)]);
            tell(picked);
        };
        showTitle(settings.title, settings.info, settings.icon);
        showCards(settings.cards, *settings.rows, settings.ticked);
    }

    // What a tap on that row, and one on the confirm button, does.
    void toggle(int index);
    void confirm();

  private:
    struct Candidate {
        std::string id;
        std::int32_t exp;
        bool *isSelected, *isEnabled;  // in its record, which the list keeps alive
    };

    void showTitle(const std::string& title, const std::string& info, const std::string& icon);
    void showCards(ListRecords cards, const RowClass& rows, const std::vector<std::string>& ticked);
    void onRow(ListItem& row);
    bool isFull() const { return limit_ && ticked_.size() >= limit_->cards; }
    void markCards();
    void showRoom();
    MultipleSelectListPanel& list() const;

    std::vector<Candidate> candidates_;
    std::vector<int> ticked_;  // places among the candidates
    bool wasTicked_ = false;
    std::optional<Limit> limit_;
    stage::Callback<void()> onBack_;
    std::function<void(const std::vector<int>&)> onConfirm_;
    int pageHeight_ = 960;
};

}  // namespace talvek
