/*
 * Checks the design data as a closed economy. Supply starts from what battles, book practice,
 * lotteries and shops give, then applies recipes until nothing new turns up, and the first two
 * tests ask it what is missing. The picture test goes through the design tables directly. The last
 * test follows each piece of equipment through strengthening, evolving and breaking through, and
 * compares its sale price with the least money that can have gone into it. The tests work on the
 * managers' shared tables, which the fixture fills first.
 */
#include <climits>
#include <functional>
#include <set>

#include <gmock/gmock.h>

#include "sandbox/design_data.h"
#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/core/random_box.h"
#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip_data.h"
#include "talvek/exchange/exchange_data.h"
#include "talvek/fragments/fragments_data.h"
#include "talvek/game/constant.h"
#include "talvek/handbook/handbook_data.h"
#include "talvek/hero/hero_data.h"
#include "talvek/hero/hero_guard_data.h"
#include "talvek/item/item_data.h"
#include "talvek/lottery/lottery_data.h"
#include "talvek/monster/monster_data.h"
#include "talvek/randomShop/random_shop_data.h"
#include "talvek/user/user_data.h"
#include "tests/support/test_world.h"

// Whatever the design data asks a player to pay, it must also give him, and again and again: gifts that come
// once, or only for real money, don't count.
namespace journey {
namespace {

using namespace talvek;
using Rewards = std::vector<std::shared_ptr<RewardData>>;

// Knows which things can be had at all. Amounts play no part: whatever can be had once counts as
// available without limit, so only a missing source shows up here, not a scarce one.
class Supply {
  public:
    Supply() {
        addSources();
        addHeroRecipes();
        addEquipmentRecipes();
        addItemRecipes();
        // The exchange stores the present size and returns the one before the last pass. With 10
        // sources it compares 0 with 10 and runs; if that pass adds 3, it compares 10 with 13 and
        // runs again; then 13 equals 13 and it stops. One pass wouldn't do, as a recipe may stand
        // before the one that supplies its price. The set only grows and the products are finite,
        // so the loop must end.
        for (size_t known = 0; std::exchange(known, yielded_.size()) != yielded_.size();) {
            for (const Recipe& recipe : recipes_) {
                // An empty price is always met, so opening a chest needs only the chest. Steps
                // without a product insert the empty string, which yields accepts anyway.
                if (yields(recipe.subject) &&
                    std::ranges::all_of(recipe.price, [&](auto& id) { return yields(id); }))
                    yielded_.insert(recipe.product);
            }
        }
    }

    bool yields(const std::string& thing) const { return thing.empty() || yielded_.contains(thing); }

    // What is asked for an offer, or for a step of a card that can be had.
    std::set<std::string> lackingMaterials() const {
        // Recipes whose subject can't be had are passed over, because nobody could be asked for
        // their price. Each missing material is listed by itself, and one gap may bring others
        // with it: if a scroll is missing, so is whatever is made only with it.
        std::set<std::string> lacking;
        for (const Recipe& recipe : recipes_) {
            for (const auto& material : recipe.price) {
                if (yields(recipe.subject) && !yields(material)) lacking.insert(material);
            }
        }
        return lacking;
    }

  private:
    // Things are design ids; currencies, which all come from battles or bonuses, are empty.
    struct Recipe {
        // What the player must already hold, such as the card to be raised. It is empty for shop
        // offers, which are then open to everybody.
        std::string subject;
        std::vector<std::string> price;
        // Stays empty for steps that only improve the subject. They are kept for the sake of their
        // price.
        std::string product = {};
    };

    static std::string thing(int type, const std::string& id) {
        // Fragments carry the id of the thing they make, so without the prefix having fragments of
        // a hero would pass for having the hero. The fragment recipes in addItemRecipes must spell
        // the prefix the same way.
        const bool isFragment =
            type == Constant::CARD_TYPE_HERO_FRAGMENTS || type == Constant::CARD_TYPE_EQUIP_SCROLL_FRAGMENTS;
        return isFragment ? "fragments of " + id : id;
    }
    // Keeps the order and length of the rewards. The offers rely on this when they take the front
    // of a list made from a single reward.
    static std::vector<std::string> things(const Rewards& rewards) {
        std::vector<std::string> ids;
        for (const auto& reward : rewards) ids.push_back(thing(reward->type, reward->rewardID));
        return ids;
    }
    static std::vector<std::string> materials(const auto& list) {
        std::vector<std::string> ids;
        for (const auto& material : list) ids.push_back(material->materialId);
        return ids;
    }

    // Everything added here counts as available from the start. What a draw or a shop's goods cost
    // is not examined.
    void addSources() {
        for (const auto& [id, box] : MonsterGroupManager::instance().mapReward) {
            for (const auto& drop : things(contentsOf<RewardData>(box))) yielded_.insert(drop);
        }
        for (const auto& [id, practice] : ArtOfWarManager::instance().artOfWarProduction) {
            for (const auto& book : things(contentsOf<RewardData>(practice->basicRewards)))
                yielded_.insert(book);
        }
        for (const auto& [id, library] : LotteryManager::instance().randomLibraryMap) {
            for (const auto& card : contentsOf<LotteryData>(library->lotteryList))
                yielded_.insert(thing(card->type, card->rewardId));
        }
        for (const auto& [id, stall] : RandomShopManager::instance().mapDesignData) {
            for (const auto& goods : contentsOf<ShopData>(stall->dataList))
                yielded_.insert(thing(goods->type, goods->id));
        }
    }

    void addHeroRecipes() {
        const auto& guards = HeroGuardManager::instance();
        for (const auto& [id, hero] : HeroManager::instance().mapDesignData) {
            // Raising the quality turns the card into another design, so this recipe has a
            // product. The strengthening recipes below have only a price.
            if (const auto& step = hero->qualityUpData)
                recipes_.push_back({id, materials(step->resList), step->newCardID});
            for (const auto& [star, list] : hero->strengthenMaterials)
                recipes_.push_back({id, materials(list)});
            if (const auto level = hero->highStrengthenLevel(1))
                recipes_.push_back({id, things(level->consumeItem)});
            // Heroes without guard places end here. Anything added below this line would be
            // skipped for them.
            const auto places = guards.readHeroGuardData(id);
            if (!places) continue;
            for (const auto& place : places->readAllHeroGuardsDetailData()) {
                // A place asks for a certain hero at the lowest quality that counts there, and for
                // a piece of equipment. The id is built from both the hero and that quality, so a
                // lower card of the same hero doesn't meet it.
                const int quality = place->readAttributeStrategyData()->readQualityUpMin();
                recipes_.push_back(
                    {id, {HeroManager::buildHeroDataId(place->dataId, quality), place->equipDataId}});
            }
            for (const auto& [place, cost] :
                 guards.readHeroGuardCostStrategyData(places->costStrategyId)->materials)
                recipes_.push_back({id, things(cost->materials)});
        }
    }

    void addEquipmentRecipes() {
        for (const auto& [id, piece] : EquipManager::instance().mapDesignData) {
            // Each scroll becomes a recipe of its own, since it decides which design comes out.
            // The row's action is not looked at here, whereas the sale test follows only rows that
            // evolve.
            for (const auto& row : piece->upgradeEntrys) {
                for (const auto& scroll : row->params)
                    recipes_.push_back(
                        {id, {scroll}, ItemManager::instance().readEquipScrollMaterial(scroll)->equipDataId});
            }
            if (const auto& step = piece->breakEquipData)
                recipes_.push_back({id, {step->itemID}, step->newEquipID});
        }
    }

    void addItemRecipes() {
        // Each possible content gets its own recipe with the chest as subject, so a chest that
        // can't be had yields nothing.
        for (const auto& [id, chest] : ItemManager::instance().mapTreasureBox) {
            for (const auto& gift : things(contentsOf<RewardData>(chest->randItems)))
                recipes_.push_back({id, {}, gift});
        }
        const auto& fragments = FragmentsManager::instance();
        for (const auto* kinds : {&fragments.mapDesignData, &fragments.mapEquipScrollFragments}) {
            for (const auto& [id, kind] : *kinds) recipes_.push_back({"fragments of " + id, {}, id});
        }
        // Generic, because the two tables hold offers of different types. The reward goes through
        // the same naming as the price, so fragments keep their prefix on both sides.
        const auto addOffers = [this](const auto& offers) {
            for (const auto& [id, offer] : offers)
                recipes_.push_back({{}, things(offer->materials), things({offer->reward}).front()});
        };
        addOffers(ExchangeManager::instance().mapDesignData);
        addOffers(ArtOfWarManager::instance().exchangeData);
        for (const auto& [id, book] : ArtOfWarManager::instance().mapDesignData) {
            if (!book->bookFuseData) continue;
            for (const auto& [partner, rule] : book->bookFuseData->fuseNeedBookIds) {
                // A fresh copy for each partner. With a shared list, the second partner's recipe
                // would ask for the first partner as well.
                auto price = things(book->bookFuseData->fuseConsumeData);
                price.push_back(partner);
                recipes_.push_back({id, price, rule->newBoookData->rewardID});
            }
        }
    }

    std::set<std::string> yielded_;
    std::vector<Recipe> recipes_;
};

struct SupplyTest : testing::Test {
    // The world is a member, so it is already built when the constructor's body loads the design
    // data.
    SupplyTest() { sandbox::loadDesignData(); }

    tests::TestWorld world;
};

TEST_F(SupplyTest, EveryMaterialComesFromSomewhere) {
    EXPECT_THAT(Supply().lackingMaterials(), testing::IsEmpty());
}

TEST_F(SupplyTest, EveryHeroOfTheHandbookAndEveryBookCanBeHad) {
    const Supply supply;
    // Heroes that the handbook doesn't show are exempt, while the books have no such exception.
    // The id is printed with each failure, and the loop goes on to find the others.
    for (const auto& [id, hero] : HeroManager::instance().mapDesignData)
        EXPECT_TRUE(!HandBookManager::instance().containsDataId(id) || supply.yields(id)) << id;
    for (const auto& [id, book] : ArtOfWarManager::instance().mapDesignData)
        EXPECT_TRUE(supply.yields(id)) << id;
}

TEST_F(SupplyTest, WhateverCanBeWonHasAPicture) {
    // The type has to come with the id, because a reward doesn't know which table its id belongs
    // to. An empty picture name counts as missing.
    const auto expectPictures = [](int32_t type, const auto& things) {
        for (const auto& [id, thing] : things) {
            RewardData reward;
            reward.type = type;
            reward.rewardID = id;
            EXPECT_NE(reward.readShareCardData().smallResID, "") << id;
        }
    };
    const auto& items = ItemManager::instance();
    const auto& fragments = FragmentsManager::instance();
    expectPictures(Constant::CARD_TYPE_HERO, HeroManager::instance().mapDesignData);
    expectPictures(Constant::CARD_TYPE_EQUIP, EquipManager::instance().mapDesignData);
    expectPictures(Constant::CARD_TYPE_ARTOFWAR_BOOK, ArtOfWarManager::instance().mapDesignData);
    expectPictures(Constant::CARD_TYPE_ITEM_HERO_MATERIALS, items.mapDesignData);
    expectPictures(Constant::CARD_TYPE_EQUIP_SCROLL, items.mapEquipScroll);
    expectPictures(Constant::CARD_TYPE_TREASURE_BOX, items.mapTreasureBox);
    expectPictures(Constant::CARD_TYPE_RECOVERY_ITEM, items.mapRecoveryItem);
    expectPictures(Constant::CARD_TYPE_SKILL_LVUP_MATERIAL, items.mapSkillLvUpMaterial);
    expectPictures(Constant::CARD_TYPE_HERO_FRAGMENTS, fragments.mapDesignData);
    expectPictures(Constant::CARD_TYPE_EQUIP_SCROLL_FRAGMENTS, fragments.mapEquipScrollFragments);
}

// Strengthening stays with a piece that evolves or breaks through, and half of what its levels cost there
// comes back with the sale. This takes every way in which a piece can have come to its design and level.
TEST_F(SupplyTest, NoPieceSellsForMoreThanItsStrengtheningHasCost) {
    const auto& pieces = EquipManager::instance();
    const int highest = EquipData::mostStrengthenLv(UserManager::instance().getUserData("user")->lvMax);
    // The least money known to bring a design to a level, shared by all the starting pieces.
    std::map<std::pair<std::string, int>, int> cheapest;
    // A std::function, so that the lambda can call itself by name. Each call stands for a piece of
    // this design at this level on which the given cost has been spent.
    const std::function<void(const std::string&, int, int)> reach = [&](const std::string& id, int level,
                                                                        int cost) {
        // A pair not seen before starts at INT_MAX, so the first way to it is always followed.
        // Later ways go on only if they are cheaper, which also ends circles: coming back to the
        // same design and level at the same cost stops here.
        const auto known = cheapest.try_emplace({id, level}, INT_MAX).first;
        if (cost >= known->second) return;
        known->second = cost;
        const auto piece = pieces.readEquipData(id);
        // Only what the sale brings beyond the piece's own price is compared. If a piece priced at
        // 1000 sold for 1600 after 500 had been spent, the gain of 600 would fail. A cheaper way
        // found later repeats the check with the lower cost.
        EXPECT_LE(piece->salePrice(level) - piece->price, cost) << id << " at level " << level;
        if (level < highest) {
            // The price follows the current design's own table, so it matters whether a level is
            // bought before or after the piece changes its design.
            const int price = pieces.readStrengthenMoney(piece->strenPriceStg, level + 1);
            EXPECT_GT(price, 0) << id << " ends at level " << level;
            reach(id, level + 1, cost + price);
        }
        for (const auto& row : piece->upgradeEntrys) {
            if (row->action != UpgradeEntry::ACTION_EVOLVE) continue;
            // Evolving adds no money to the cost but may change the level, while breaking through
            // below keeps both level and cost.
            for (const auto& scroll : row->params)
                reach(ItemManager::instance().readEquipScrollMaterial(scroll)->equipDataId,
                      EquipData::strengthenLvAfterEvolving(level), cost);
        }
        if (const auto& step = piece->breakEquipData; step && !step->newEquipID.empty())
            reach(step->newEquipID, level, cost);
    };
    // Every design is a start at level 0, including those that are otherwise reached only by
    // evolving.
    for (const auto& [id, piece] : pieces.mapDesignData) reach(id, 0, 0);
}

}  // namespace
}  // namespace journey
