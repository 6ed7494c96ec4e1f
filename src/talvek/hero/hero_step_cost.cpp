/*
 * Holds what the steps of a hero share: which cards would go, how the cost is shown, the levels
 * lost and the commanding check. copiesToUseUp is the base: hasCopies counts its list, lossesAmong
 * judges the front of it and addHeroCards shows it. Showing, warning and checking thus agree on
 * the cards.
 */
#include "talvek/hero/hero_step_cost.h"

#include <algorithm>

#include "talvek/core/util/look_up.h"
#include "talvek/hero/hero_guard_data.h"
#include "talvek/item/item_data.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

void addItemCard(std::vector<ShareCardData>& cards, const HeroMaterialLine& line) {
    if (!ItemManager::instance().readDesignData(line.id)) return;
    RewardData item;
    item.type = line.type;
    item.rewardID = line.id;
    ShareCardData& card = cards.emplace_back(item.readShareCardData(line.amount));
    card.amountMin = User::instance().heroMaterials.getAmount(line.id);
    card.isExist = card.amountMin >= line.amount;
}

void addHeroCards(std::vector<ShareCardData>& cards, const HeroMaterialLine& line, const Hero& hero) {
    constexpr std::int32_t mostShown = 6;
    const auto design = HeroManager::instance().readHeroData(line.id);
    if (!design) return;
    const auto copies = copiesToUseUp(line, hero);
    // Cards are made for the copies needed, not for those owned, so missing ones show as empty
    // slots. At most 6 appear, even if the line asks for more.
    for (std::int32_t index = 0; index < std::min(line.amount, mostShown); ++index) {
        const auto copy = lookUp(copies, index);
        ShareCardData& card = cards.emplace_back(design->readShareCardData());
        card.amount = 1;
        // Falls by one from card to card and stops at 0: one copy for an amount of 3 gives 1, 0,
        // 0.
        card.amountMin = std::max(std::int32_t(copies.size()) - index, 0);
        card.isExist = copy != nullptr;
        card.strengthenLv = copy ? copy->strengthenLv : line.leastStars;
        card.level = copy ? copy->lvCurr : -1;
    }
}

}  // namespace

std::vector<std::shared_ptr<Hero>> copiesToUseUp(const HeroMaterialLine& line, const Hero& hero) {
    const User& user = User::instance();
    return line.copiesAmong(user.readHeroByDataId(line.id), hero.id,
                            [&](const std::string& id) { return user.checkHeroInAllSlot(id); });
}

bool hasCopies(const HeroMaterialLine& line, const Hero& hero) {
    // std::ssize gives a signed count, so it compares with the signed amount without conversion to
    // unsigned.
    return !line.isHeroCard() || std::ssize(copiesToUseUp(line, hero)) >= line.amount;
}

std::vector<std::shared_ptr<Hero>> lossesAmong(const std::vector<HeroMaterialLine>& lines, const Hero& hero,
                                               const IsLoss& isLoss) {
    std::vector<std::shared_ptr<Hero>> losses;
    for (const HeroMaterialLine& line : lines) {
        if (!line.isHeroCard()) continue;
        auto copies = copiesToUseUp(line, hero);
        // Only the first copies up to the amount will go, so later ones are no loss. With fewer
        // copies than needed, the list keeps its length and gains no null entries.
        copies.resize(std::min(copies.size(), std::size_t(line.amount)));
        for (const auto& copy : copies) {
            if (isLoss(line, *copy)) losses.push_back(copy);
        }
    }
    return losses;
}

void addCost(DevelopInfoUiData& preview, const Hero& hero, std::int32_t money,
             const std::vector<HeroMaterialLine>& lines) {
    for (const HeroMaterialLine& line : lines) {
        if (line.isItem()) addItemCard(preview.materials, line);
        if (line.isHeroCard()) addHeroCards(preview.materials, line, hero);
    }
    preview.moneyNeed = money;
    preview.moneyCurr = User::instance().money();
    // Needs heroBefore to be set. A status of OK with 499 of 500 in money still doesn't pass.
    preview.pass = preview.heroBefore->status == HeroDevelopUiData::OK && preview.moneyCurr >= money;
}

Hero withLevelsLost(Hero hero, std::int32_t levels) {
    // Level 1 is the floor: level 10 with 4 levels lost gives 6, level 2 gives 1.
    hero.lvCurr = std::max(hero.lvCurr - levels, 1);
    hero.expCurr = 0;
    // Advancement past the last star is not carried into the next step.
    hero.highStrengthenLv = 0;
    return hero;
}

bool exceedsCommanding(const Hero& hero, const Hero& after) {
    const User& user = User::instance();
    const auto master = user.readMasterByGuardId(hero.id);
    if (!master) return user.checkChangeHeroCommanding(hero.id, after.commanding);
    const auto& guards = HeroGuardManager::instance();
    // Takes the guard's old share out of the master's points and puts the new one in: 60 with a
    // share going from 10 to 15 is tested as 65.
    return user.checkChangeHeroCommanding(
        master->id, master->commanding - guards.readCommanding(hero) + guards.readCommanding(after));
}

}  // namespace talvek
