/*
 * Turns wishes such as going home or choosing a row into taps, drags and wheel turns, and judges
 * what came of them by the player's own data. Taps end in pause(), which lets the game run on and
 * then follows the guide. If the guide took over, LedAway leaves through the calling routine, so a
 * routine can be cut off after a tap and begun again from its start. Waiting and searching are
 * bounded, and end in Failure when the bound is reached. Lists are searched by their records
 * first, then moved until the row can be touched.
 */
#include "tests/journey/lord.h"

#include "stage/button.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/core/util/look_up.h"
#include "talvek/hero/hero.h"

namespace journey {

using namespace talvek;
using Failure = stage::Driver::Failure;

namespace {

// In milliseconds. The game runs on during the pause; the time that a person would take to think beyond that
// only goes into the diary.
constexpr double pauseAfterTap = 500, thoughtPerTap = 1000, longestFight = 600'000;

// The last one goes away by itself, and comes back at home until he has followed it.
constexpr const char* pointers[] = {"PanelGuideCircle", "PanelGuideRectangle", "PanelGuideNoClick"};
// Tried from top to bottom, so a confirmation is declined by BtnBack or BtnCancel where one can be
// tapped; BtnConfirm is left for those that offer no other way out.
const std::vector<std::string> buttonsThatCloseDialogs{"PanelCommonConfirm.BtnBack",
                                                       "PanelCommonConfirm.BtnCancel",
                                                       "PanelCommonConfirm.BtnConfirm",
                                                       "add_friend_ani.btn_cancel",
                                                       "PanelFightResult",
                                                       "PanelLotteryResult",
                                                       "PanelFragmentResult",
                                                       "PanelParadeResult.btn_confirm"};
const std::vector<std::string> buttonsThatLeadBack{"btn_close", "closeBtn",   "btn_back", "BtnBack",
                                                   "btnBack",   "return_btn", "backBtn"};

stage::Stage& theStage() {
    return stage::World::current().get<stage::Stage>();
}

stage::Point centreOf(const stage::Rect& place) {
    return {place.x + place.width / 2, place.y + place.height / 2};
}

// All that can be gained or paid, but for energy, which comes back by itself.
auto possessions() {
    // The tuple holds values, not references, so a snapshot stays as it was while the action
    // changes the user. Heroes, equipment and books are compared by number, so improving one shows
    // up only through what it costs.
    const User& user = me();
    return std::tuple(user.money(), user.cash(), user.loyalty(), user.pvpPoint(), user.heros().size(),
                      user.equips.size(), user.userArtOfWarBooks.size(), user.heroMaterials.materials,
                      user.usableItems.materials, user.items().materials, user.heroFragments.materials,
                      user.equipScrollsMaterials.materials, user.equipScrollFragments.materials);
}

}  // namespace

// ---------------------------------------------------------------- tapping

void Lord::pause() {
    driver.step(pauseAfterTap);
    diary.correctPlayTime(thoughtPerTap);
    heedCounsellor();
}

void Lord::heedCounsellor() {
    const auto isPointing = [this] {
        return std::ranges::any_of(pointers, [this](const char* pointer) { return driver.sees(pointer); });
    };
    bool wasLed = false;
    while (isPointing() || driver.sees("PanelGuideBossChat")) {
        // Asked anew in each round, since one pointer may give way to the next. A boss chat alone
        // is followed to its end without setting the flag, so the interrupted routine simply
        // carries on.
        wasLed |= isPointing();
        driver.followGuide();
        diary.correctPlayTime(thoughtPerTap);
    }
    if (wasLed) throw LedAway();
}

void Lord::tap(const std::string& path) {
    driver.tap(path);
    pause();
}

bool Lord::tapIfOffered(const std::string& path) {
    if (!driver.canTap(path)) return false;
    // canTap() comes first, so the node is looked up only once it is known to be there. A node
    // that isn't a Button has no enabled state and is tapped as it is.
    if (const auto* button = dynamic_cast<stage::Button*>(&driver.node(path)); button && !button->enabled())
        return false;
    tap(path);
    return true;
}

// Pages that lie beneath the one in front may have buttons of the same name.
bool Lord::tapAny(const std::vector<std::string>& names) {
    for (const auto& name : names) {
        // With three nodes called btn_close this tries btn_close#3, #2 and #1, and stops at the
        // first that takes the tap. An earlier name in the list wins over a later one.
        for (int place = driver.count(name); place > 0; --place) {
            if (tapIfOffered(name + "#" + std::to_string(place))) return true;
        }
    }
    return false;
}

void Lord::closeDialogs() {
    // One dialog may lie under another, so this repeats until nothing more can be tapped. The
    // limit keeps a dialog that keeps coming back from holding up the run.
    for (int dialog = 0; dialog < 20 && tapAny(buttonsThatCloseDialogs); ++dialog) {
    }
}

void Lord::agree() {
    if (driver.sees("PanelCommonConfirm")) tap("PanelCommonConfirm.BtnConfirm");
}

void Lord::goHome() {
    for (int attempt = 0; attempt < 20; ++attempt) {
        heedCounsellor();
        // The fight is sat out first, because its result panel is among the dialogs that the next
        // step taps away.
        if (driver.sees("GpuFightPanel")) watchUntil("PanelFightResult");
        closeDialogs();
        if (driver.canTap("PanelHome.btnLevelup")) return;
        if (!tapAny(buttonsThatLeadBack) && !tapIfOffered("UIMainBottom.btn_home")) driver.step(500);
    }
    throw Failure("There is no way home");
}

void Lord::open(const std::string& path) {
    goHome();
    tap(path);
}

double Lord::watchUntil(const std::string& path) {
    const auto& clock = stage::World::current().get<stage::Clock>();
    const double start = clock.milliseconds();
    while (!driver.sees(path)) {
        // Ten minutes on the game's clock. A confirmation ends the wait at once, since this loop
        // taps nothing but ButtonGo and could not answer it.
        if (clock.milliseconds() - start > longestFight || driver.sees("PanelCommonConfirm"))
            throw Failure("The fight doesn't lead to " + path);
        if (!tapIfOffered("ButtonGo")) driver.step(500);
    }
    return (clock.milliseconds() - start) / 1000;
}

// ---------------------------------------------------------------- lists

std::shared_ptr<ListPanel> Lord::findList(const Wanted<Record>& isWanted) const {
    std::vector<stage::NodePointer> waiting{theStage().root().shared_from_this()};
    while (!waiting.empty()) {
        // Taken from the end, so the last child is searched before its earlier siblings. A hidden
        // node is dropped with all that is below it.
        const auto node = std::move(waiting.back());
        waiting.pop_back();
        if (!node->visible()) continue;
        if (const auto list = std::dynamic_pointer_cast<ListPanel>(node)) {
            for (int index = 0; index < list->itemData().size(); ++index) {
                if (list->itemData()[index] && isWanted(*list->itemData()[index])) return list;
            }
        }
        waiting.insert(waiting.end(), node->children().begin(), node->children().end());
    }
    return nullptr;
}

bool Lord::chooseRow(const Wanted<Record>& isWanted, const std::string& child) {
    const auto list = findList(isWanted);
    if (!list) return false;
    // Needs no bound: findList() has just found a match in this same list.
    int index = 0;
    while (!list->itemData()[index] || !isWanted(*list->itemData()[index])) ++index;

    const stage::Node* window = list.get();
    while (window->parent() && !dynamic_cast<const ScrollPanel*>(window)) window = window->parent();
    const stage::Point centre = centreOf(window->shownBounds());

    for (int move = 0; move < 500; ++move) {
        // The end index is exclusive. If the page holds rows 20 to 39 and row 45 is wanted, the
        // drag runs from right to left, to a later page; for row 5 it runs the other way.
        if (index < list->itemBeginIndex() || index > list->itemEndIndex() - 1) {
            const double swipe = index < list->itemBeginIndex() ? 190 : -190;
            driver.drag({centre.x - swipe, centre.y}, {centre.x + swipe, centre.y});
            driver.step(500);
            pause();
            continue;
        }
        const auto row = lookUp(list->itemList(), index);
        if (row && row->parent()) {
            const stage::Node& target = child.empty() ? *row : row->child(child);
            const stage::Point place = centreOf(target.boundsIn(target.topmost()));
            // A row can exist and still be clipped or covered. The tap is made only if a touch
            // there would land inside the row; otherwise the list is scrolled further.
            if (row->contains(theStage().touchedAt(place).get())) {
                driver.tap(place);
                pause();
                return true;
            }
        }
        // Reckoned from the index, so it works even while the row has no node. Row 7 on a page
        // beginning at 5 has its middle at 2.5 row heights; above the window's centre the wheel
        // turns by 1, else by -1.
        const double y = list->toStage({0, (index - list->itemBeginIndex() + 0.5) * list->itemHeight}).y;
        theStage().wheelTurned(centre, y < centre.y ? 1 : -1);
        driver.step(30);
    }
    throw Failure("Row " + std::to_string(index) + " of the list can't be reached");
}

// ---------------------------------------------------------------- what has come of it

void Lord::achieve(const std::string& feature, const std::function<bool()>& holds) {
    driver.until(holds, feature, 5000);
    diary.noteFirst(feature);
}

bool Lord::attempt(const std::string& feature, const std::function<void()>& action) {
    const auto before = possessions();
    action();
    // Compared before the dialogs are closed, so that only the action itself is judged.
    const bool hasChanged = possessions() != before;
    if (hasChanged) diary.noteFirst(feature);
    closeDialogs();
    return hasChanged;
}

// The reserve is the dearest single step, not the sum of all. At level 10 it starts at 6000; an
// evolution for 8000 and a star for 5000 make it 8000, so 7500 money gives -500. Callers must
// expect a negative result.
int Lord::spareMoney() const {
    int reserve = 60 * me().level * me().level;
    for (const auto& hero : me().heroSlots) {
        if (!hero) continue;
        const auto design = hero->readDesignData();
        if (hero->canQualityUp()) reserve = std::max(reserve, design->qualityUpData->moneyRequirement);
        if (!hero->canStrengthen()) continue;
        const auto star = HeroManager::instance().readStrengthenStrategy(design->strengthenStrategyId,
                                                                         hero->strengthenLv + 1);
        if (star) reserve = std::max(reserve, star->money);
    }
    return me().money() - reserve;
}

// Each part is held against its upper amount, on its own. An empty price counts as payable.
bool canPay(const std::vector<std::shared_ptr<RewardData>>& price) {
    return std::ranges::all_of(price, [](const auto& part) {
        return me().readUsableAmount(part->type, part->rewardID) >= part->amountMax;
    });
}

}  // namespace journey
