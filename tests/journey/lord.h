#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "talvek/core/display/control/list_panel.h"
#include "talvek/game/constant.h"
#include "talvek/game_driver.h"
#include "talvek/user/user.h"
#include "tests/journey/diary.h"

namespace talvek {
struct RewardData;
}

namespace journey {

// The scripted player's eyes and fingers. He may read all that the client knows, but he acts only by taps,
// drags and the wheel. What he does with them stands in routines.h.
class Lord {
  public:
    explicit Lord(talvek::GameDriver& driver) : driver(driver) {}

    talvek::GameDriver& driver;
    Diary diary;

    // Thrown by any tap after which the counsellor has led him elsewhere.
    struct LedAway {};

    // ---- tapping

    void tap(const std::string& path);
    bool tapIfOffered(const std::string& path);  // not what is absent, covered or disabled
    void goHome();                               // from anywhere, by the buttons that lead back
    void open(const std::string& path);          // a button of the home screen or of the bottom bar
    void closeDialogs();                         // agrees to nothing that a dialog offers
    void agree();                                // to the dialog, if there is one
    // Sits through a fight, and calls each next wave, until that is on the screen. Returns the seconds.
    double watchUntil(const std::string& path);

    // ---- lists

    template <class Data>
    using Wanted = std::function<bool(const Data&)>;

    // The records of the list on the screen that has such records.
    template <class Data>
    std::vector<std::shared_ptr<Data>> rows() {
        std::vector<std::shared_ptr<Data>> records;
        const auto list = findList([](const talvek::Record& row) { return dynamic_cast<const Data*>(&row); });
        for (int index = 0; list && index < list->itemData().size(); ++index) {
            if (auto record = std::dynamic_pointer_cast<Data>(list->itemData()[index]))
                records.push_back(std::move(record));
        }
        return records;
    }
    // Leafs and scrolls to the first such row, and taps it, or that child of it. False when there is no such
    // row.
    template <class Data>
    bool choose(const Wanted<Data>& isWanted, const std::string& child = {}) {
        return chooseRow(
            [&](const talvek::Record& row) {
                const auto* data = dynamic_cast<const Data*>(&row);
                return data && isWanted(*data);
            },
            child);
    }
    // The same by its id; it must be there.
    template <class Data>
    void pick(const std::string& id, const std::string& child = {}) {
        if (!choose<Data>([&](const Data& row) { return row.id == id; }, child))
            throw stage::Driver::Failure("No row has the id " + id);
    }

    // ---- what has come of it

    // Fails unless this holds in a moment. Then the feature counts as used.
    void achieve(const std::string& feature, const std::function<bool()>& holds);
    // For what may be refused: the feature counts as used if the action has changed what he owns.
    bool attempt(const std::string& feature, const std::function<void()>& action);

    // ---- what he keeps in mind

    // Money for things that can wait: what is left when the heroes' next steps are provided for.
    int spareMoney() const;
    std::map<std::string, int> powerAtDefeat;  // by stage, in this sitting
    int lendersBefriended = 0;

  private:
    bool chooseRow(const Wanted<talvek::Record>& isWanted, const std::string& child);
    std::shared_ptr<talvek::ListPanel> findList(const Wanted<talvek::Record>& isWanted) const;
    bool tapAny(const std::vector<std::string>& names);
    void pause();
    void heedCounsellor();
};

inline talvek::User& me() {
    return talvek::User::instance();
}

// The path of the node of that name in which the text stands.
inline std::string saying(const std::string& name, const std::string& text) {
    return name + ":\"" + text + "\"";
}

bool canPay(const std::vector<std::shared_ptr<talvek::RewardData>>& price);

}  // namespace journey
