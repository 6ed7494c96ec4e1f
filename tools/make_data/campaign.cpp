/*
 * Builds the campaign's stages, waves and reward boxes as JSON from the source. makeCampaign takes
 * the chapters of each map, then the events, through one ChapterMaker, which writes waves and
 * boxes straight into the Campaign and returns each chapter's group for the caller to store.
 * Stages form a chain: each names the one before it as its condition, and a chapter names the last
 * stage of the chapter before. The maker remembers used stage ids and its place among the foes, so
 * the order of calls shapes the result.
 */
#include <algorithm>
#include <array>
#include <cmath>

#include "make_data/source.h"

// Chapters of stages. Each stage is a little harder than the last. Its waves grow in equal steps, and the
// boss waits in the last one.
namespace make_data {

namespace {

// There are six slots and at() throws for a seventh monster, so a crowd may not be above 6.
constexpr std::array slotOrder{2, 4, 3, 1, 6, 5};  // in which a wave fills up
constexpr int fewestMonsters = 2;

// A chapter names some numbers for its first and for its last stage.
int between(const Json& ends, double progress) {
    // The cast drops the fraction: ends of 5 and 20 give 12 at progress 0.5.
    return static_cast<int>(std::lerp(ends.at(0).get<double>(), ends.at(1).get<double>(), progress));
}

class ChapterMaker {
  public:
    explicit ChapterMaker(Campaign& campaign) : campaign_(campaign) {}

    Json make(const Json& chapter, const std::string& opensAfter) {
        allowOnly(chapter, {"id", "name", "order", "level", "special", "tries", "energy", "place", "monsters",
                            "crowd", "waves", "pay", "foes", "drops", "stages"});
        const std::string id = chapter.at("id");
        Json group{{"name", chapter.at("name")},
                   {"conditionInstanceID", opensAfter},
                   {"conditionUserLv", chapter.at("level")},
                   {"sortId", chapter.at("order")},
                   {"isSpecial", valueOr(chapter, "special", false)}};
        const Json& stages = chapter.at("stages");
        std::string previous;
        for (std::size_t number = 1; number <= stages.size(); ++number) {
            const Json& stage = stages.at(number - 1);
            const std::string stageId = stage.value("id", id + "_" + twoDigits(static_cast<int>(number)));
            group["instanceList"].push_back(
                makeNamed(stageId, [&] { return makeStage(stageId, chapter, stage, number, previous); }));
            previous = stageId;
        }
        // The caller reads this once make has returned, to open the next chapter with it.
        lastStage = previous;
        return group;
    }

    // The ids of their groups. Monsters draw from the chapter's drops; a boss with finds always leaves
    // one of those.
    Json makeWaves(const std::string& stageId, const Json& chapter, const Json& stage, double progress,
                   int waves) {
        // Campaign stages and events share this set. A second use of an id would overwrite the
        // waves of the first.
        if (!stages_.insert(stageId).second) throw std::runtime_error("there is another stage of that name");
        Json& boxes = campaign_.monsters["mapReward"];
        const std::string chapterBox = chapter.at("id");
        boxes[chapterBox]["box"] = chapter.at("drops");
        const std::string bossBox = stage.contains("finds") ? stageId : chapterBox;
        for (const Json& find : stage.value("finds", Json::array()))
            boxes[bossBox]["box"].push_back(Json::array({find, 1}));

        Json ids = Json::array();
        for (int wave = 1; wave <= waves; ++wave) {
            const std::string id = stageId + "_" + std::to_string(wave);
            // Counts back from the last wave: a crowd of 5 in three waves gives 3, 4 and 5, but a
            // crowd of 3 gives 2, 2 and 3.
            const int crowd =
                std::max(fewestMonsters, between(chapter.at("crowd"), progress) - (waves - wave));
            campaign_.monsters["mapDesignData"][id] =
                makeWave(chapter, stage, progress, crowd, wave == waves ? bossBox : "");
            ids.push_back(id);
        }
        return ids;
    }

    std::string lastStage;

  private:
    Json makeStage(const std::string& id, const Json& chapter, Json stage, std::size_t number,
                   const std::string& previous) {
        allowOnly(stage, {"id", "name", "text", "boss", "words", "exp", "prize", "finds"});
        // The stage is a copy, so the prize can join the finds without changing the source. From
        // here on it is a find like the others, both in the box and in the reward list.
        if (stage.contains("prize")) stage["finds"].push_back(stage.at("prize"));
        const std::size_t last = chapter.at("stages").size();
        // Runs from 0 to 1: the third of five stages gets 2 / 4 = 0.5. The max keeps a single
        // stage from dividing by zero.
        const double progress = double(number - 1) / double(std::max<std::size_t>(last - 1, 1));
        const int level = between(chapter.at("monsters"), progress);
        Json instance{{"id", id},
                      {"name", stage.at("name")},
                      {"description", stage.at("text")},
                      {"maxCount", chapter.at("tries")},
                      {"energyRequired", chapter.at("energy")},
                      {"levelResource", chapter.at("place")},
                      {"conditionInstanceID", previous},
                      {"bossID", stage.at("boss")},
                      {"bossWords", stage.at("words")},
                      {"rewardExp", stage.value("exp", 14 * level)},
                      {"rewardMoney", valueOr(chapter, "pay", 60) * level},
                      {"activityTimeCost", 20},
                      {"maxBuyActivityTime", 2}};
        // Five stages have 1, 1, 2, 2 and 3 waves by default. The first test wins, so a chapter of
        // only two stages ends with a single wave.
        const int waves = number <= 2 ? 1 : number < last ? 2 : valueOr(chapter, "waves", 3);
        instance["monsterGroups"] = makeWaves(id, chapter, stage, progress, waves);
        Json& rewards = instance["rewardList"];
        rewards = stage.value("finds", Json::array());
        for (const Json& drop : chapter.at("drops")) rewards.push_back(drop.at(0));
        return instance;
    }

    // The boss takes the middle of the front row, in the wave that has a box for him. No other monster is his
    // double, or both would speak his words.
    Json makeWave(const Json& chapter, const Json& stage, double progress, int crowd,
                  const std::string& bossBox) {
        // A copy, so that the boss can be struck out. Some foe must be left, since the index below
        // is a remainder by the size of this list.
        std::vector<Json> foes = chapter.at("foes");
        std::erase(foes, stage.at("boss"));
        const int level = between(chapter.at("monsters"), progress);
        Json group = Json::object();
        for (int count = 0; count < crowd; ++count) {
            const std::string slot = std::to_string(slotOrder.at(static_cast<std::size_t>(count)));
            const bool isBoss = !bossBox.empty() && count == 0;
            // The boss doesn't move the counter on. It runs on from wave to wave: with foes A, B
            // and C, four places take A, B, C and A, and the next foe is B.
            group["id" + slot] = isBoss ? stage.at("boss") : foes.at(nextFoe_++ % foes.size());
            group["level" + slot] = isBoss ? level + 2 : level;
            group["rewardID" + slot] = isBoss ? Json(bossBox) : chapter.at("id");
            if (isBoss) group["type" + slot] = 2;
        }
        return group;
    }

    Campaign& campaign_;
    std::set<std::string> stages_;
    std::size_t nextFoe_ = 0;
};

}  // namespace

Campaign makeCampaign(const Json& source) {
    Campaign campaign{source.at("manager"), source.at("monsterManager")};
    ChapterMaker maker(campaign);
    for (const auto& [map, chapters] : source.at("campaigns").items()) {
        // Starts empty for each map, so a map's first chapter names no stage as its condition.
        std::string opensAfter;
        Json& groups = campaign.instances[map];
        makeEach(chapters, [&](const std::string& id, const Json& chapter) {
            groups[id] = maker.make(chapter, opensAfter);
            opensAfter = maker.lastStage;
        });
    }
    // An event stage is its own chapter here; the rest of it stands in ActivityManager.json.
    makeEach(source.at("events"), [&](const std::string& id, const Json& event) {
        // The event serves as both chapter and stage, and progress 0 picks the first end of its
        // crowd and levels.
        maker.makeWaves(id, event, event, 0, event.at("waves"));
    });
    return campaign;
}

}  // namespace make_data
