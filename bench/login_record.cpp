// What a player's login record of some 500 KB costs to read and to write, and, as the measure, the same
// structs with msgpack-c. Both end in the same records.
#include <benchmark/benchmark.h>
#include <msgpack.hpp>

#include "talvek/core/data/amf_serializer.h"
#include "talvek/msg/player_state.h"

// Tells msgpack-c the members of a record, which is called r.
#define PACKED(Class, ...)                                                                               \
    template <>                                                                                          \
    struct convert<talvek::Class> {                                                                      \
        const msgpack::object& operator()(const msgpack::object& from, talvek::Class& r) const {         \
            msgpack::type::make_define_array(__VA_ARGS__).msgpack_unpack(from);                          \
            return from;                                                                                 \
        }                                                                                                \
    };                                                                                                   \
    template <>                                                                                          \
    struct pack<talvek::Class> {                                                                         \
        template <class Stream>                                                                          \
        msgpack::packer<Stream>& operator()(msgpack::packer<Stream>& to, const talvek::Class& r) const { \
            msgpack::type::make_define_array(__VA_ARGS__).msgpack_pack(to);                              \
            return to;                                                                                   \
        }                                                                                                \
    };

namespace msgpack {
// Specializations have to stand in the namespace of the template they specialize, and msgpack-c
// keeps its templates in a versioned one, which this macro opens.
MSGPACK_API_VERSION_NAMESPACE(MSGPACK_DEFAULT_API_NS) {
    namespace adaptor {

    // A record becomes an array without names, so a member is known by its place alone. Packing
    // and unpacking share one list and can't disagree about the order. A record has to come after
    // those it holds, because a specialization must be declared before its first use:
    // SInstanceInfo before SInstanceGroupInfo, and SUserInfo last.
    PACKED(SEquipInfo, r.id, r.dataId, r.strengthenLv, r.quality, r.upgradeLv, r.upgradeOpen, r.upgradeExp,
           r.upgradeScrollDataId, r.breakOpen, r.breakExp, r.breakScrollDataId)
    PACKED(SHeroInfo, r.id, r.dataId, r.lvCurr, r.hpCurr, r.hpMax, r.spPower, r.type, r.expCurr,
           r.strengthenLv, r.combatSkillLv, r.specialSkillLv, r.leaderSkillLv, r.leaderSkillDataId,
           r.leaderSkillList, r.currLeaderSkillIdx, r.guards, r.guardEquips, r.highStrengthenLv)
    PACKED(SInstanceInfo, r.groupDataId, r.dataId, r.rank, r.countUsed, r.userBuyActivityTime)
    PACKED(SInstanceGroupInfo, r.dataId, r.instanceList)
    PACKED(SUserArtOfWarBook, r.id, r.dataId, r.experience, r.level, r.teamProperties)
    PACKED(SUserInfo, r.id, r.nickname, r.level, r.money, r.allheros, r.heroSlots, r.allChapterList,
           r.heroChapterList, r.equips, r.heroMaterials, r.items, r.handBookHero, r.userArtOfWarBooks)

    }  // namespace adaptor
}
}  // namespace msgpack

namespace {

using namespace talvek;

// The product wraps at 32 bits, and as the factor is odd, different numbers still get different
// first parts. 1 gives 9e3779b1-7c1d-4e2a-9b3f-000000000001, and 2 begins with 3c6ef362. The text
// has 36 characters and its end mark, which fit into the 40.
std::string uuid(int number) {
    char text[40];
    std::snprintf(text, sizeof text, "%08x-7c1d-4e2a-9b3f-%012x", number * 2654435761u, number);
    return text;
}

// A player who has been at it for a year.
SUserInfo player() {
    // Nothing here is random, so each of the four benchmarks works on the same contents.
    SUserInfo user;
    user.id = uuid(0);
    user.nickname = "Guan Yu";
    user.level = 60;
    // Still within a signed 32-bit number, which ends at 2,147,483,647.
    user.money = 2'000'000'000;
    // Runs on through heroes, equipment and books, so that no two of them share an id: 1 to 1400,
    // 1401 to 4900 and 4901 to 5800. The player has 0.
    int number = 0;
    for (int index = 0; index < 1400; ++index) {
        auto hero = std::make_shared<SHeroInfo>();
        hero->id = uuid(++number);
        // A hundred different names for 1400 heroes, so each name comes up 14 times in the record.
        hero->dataId = "hero_" + std::to_string(index % 100) + "_05";
        hero->lvCurr = index % 60;
        hero->hpCurr = hero->hpMax = 1000.5 + index;
        hero->leaderSkillList = {"leader_1", "leader_2", ""};
        // Five places each, which keep their default values.
        hero->guards.resize(5);
        hero->guardEquips.resize(5);
        user.allheros.push_back(hero);
        // Added for each hero and not for each kind, so this list has 1400 entries too, with the
        // same repeats.
        user.handBookHero.push_back(hero->dataId);
    }
    for (int index = 0; index < 3500; ++index) {
        auto equip = std::make_shared<SEquipInfo>();
        equip->id = uuid(++number);
        equip->dataId = "equip_" + std::to_string(index % 200);
        equip->strengthenLv = index % 80;
        // The key repeats the id inside the record. As the ids differ, no entry replaces another
        // and all 3500 stay.
        user.equips[equip->id] = equip;
    }
    for (int index = 0; index < 900; ++index) {
        auto book = std::make_shared<SUserArtOfWarBook>();
        book->id = uuid(++number);
        book->dataId = "book_" + std::to_string(index % 40);
        book->teamProperties = {{"box_1", "value_3"}, {"box_2", "value_5"}};
        user.userArtOfWarBooks[book->id] = book;
    }
    // Both lists get equal contents but objects of their own, since the groups are made inside the
    // loop. That comes to 2 × 50 × 12 = 1200 instances.
    for (auto* chapters : {&user.allChapterList, &user.heroChapterList}) {
        for (int chapter = 0; chapter < 50; ++chapter) {
            auto group = std::make_shared<SInstanceGroupInfo>();
            group->dataId = "chapter_" + std::to_string(chapter);
            for (int index = 0; index < 12; ++index) {
                auto instance = std::make_shared<SInstanceInfo>();
                instance->groupDataId = group->dataId;
                instance->dataId = group->dataId + "_" + std::to_string(index);
                instance->rank = 5;
                group->instanceList.push_back(instance);
            }
            chapters->push_back(group);
        }
    }
    for (int index = 0; index < 300; ++index) user.items["item_" + std::to_string(index)] = index;
    return user;
}

void readAmf(benchmark::State& state) {
    // Made before the loop, so that building and writing the player stays out of the time.
    const ByteArray bytes = AMFSerializer::serialize(player());
    // The record is freed within the round, so the time covers that as well, as it does in
    // readMsgpack.
    for (auto _ : state) benchmark::DoNotOptimize(AMFSerializer::deserialize(bytes).record<SUserInfo>());
    state.counters["KB"] = static_cast<double>(bytes.size()) / 1024;
}

void readMsgpack(benchmark::State& state) {
    msgpack::sbuffer bytes;
    msgpack::pack(bytes, player());
    for (auto _ : state) {
        // A new record each round, so that the conversion has to allocate everything, as a first
        // reading does.
        auto user = std::make_shared<SUserInfo>();
        // Two steps, both timed: the bytes become a tree of msgpack objects, and the tree is
        // converted to the structs. The handle that owns the tree lives to the end of this
        // statement, so it outlasts the conversion.
        msgpack::unpack(bytes.data(), bytes.size()).get().convert(*user);
        benchmark::DoNotOptimize(user);
    }
    state.counters["KB"] = static_cast<double>(bytes.size()) / 1024;
}

void writeAmf(benchmark::State& state) {
    // Built once, outside the time. The loop only reads it.
    const SUserInfo user = player();
    for (auto _ : state) benchmark::DoNotOptimize(AMFSerializer::serialize(user));
}

void writeMsgpack(benchmark::State& state) {
    const SUserInfo user = player();
    for (auto _ : state) {
        // A new buffer each round, so its growth is part of the time. One kept across rounds would
        // also collect the output of all of them.
        msgpack::sbuffer bytes;
        msgpack::pack(bytes, user);
        benchmark::DoNotOptimize(bytes.data());
    }
}

// Results are printed in this order, which puts each msgpack-c figure right above the one to
// compare with it.
BENCHMARK(readMsgpack)->Unit(benchmark::kMicrosecond);
BENCHMARK(readAmf)->Unit(benchmark::kMicrosecond);
BENCHMARK(writeMsgpack)->Unit(benchmark::kMicrosecond);
BENCHMARK(writeAmf)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
