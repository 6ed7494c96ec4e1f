/*
 * Tests the small classes that hold the game's data: design tables behind a replaceable singleton,
 * weighted drawing, the properties file and the making of ids. Singletons and services belong to a
 * world, so each test creates its own, and putting a fresh Properties into it plays the part of a
 * restart. The tests of properties work on real files in a temporary game folder, where several
 * objects stand for several windows of the game.
 */
#include <fstream>
#include <set>

#include "stage/clock.h"
#include "stage/file_lock.h"
#include "stage/files.h"
#include "stage/random.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/core/data/data_manager.h"
#include "talvek/core/random_box.h"
#include "talvek/core/util/guid.h"
#include "talvek/core/util/properties.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

struct DragonData : DesignData {
    int32_t heads = 1;
    TALVEK_RECORD(DragonData, DesignData, "talvek.DragonData", heads)
};

// `seen` isn't among the members described in TALVEK_RECORD, so it doesn't travel with the data
// file; takeOver carries it from the old tables to the new ones.
struct DragonManager : DataManager<DragonManager, DragonData> {
    int seen = 0;  // while the game runs
    void takeOver(DragonManager& old) override { seen = old.seen; }
    TALVEK_RECORD(DragonManager, DataManager, "talvek.DragonManager")
};

TALVEK_DESCRIBE(DragonData)
TALVEK_DESCRIBE(DragonManager)

const RecordRegistration registrations[] = {RecordRegistration(&DragonData::classDescription),
                                            RecordRegistration(&DragonManager::classDescription)};

// As the reader of data files does it.
void load(int32_t heads) {
    DragonManager manager;
    manager.mapDesignData["green"] = std::make_shared<DragonData>();
    manager.mapDesignData["green"]->heads = heads;
    // Going through bytes yields a new object whose class is found by its registered alias, which
    // is why both classes are registered above.
    const auto loaded =
        AMFSerializer::deserialize(AMFSerializer::serialize(manager)).record<ISingletonManager>();
    loaded->setInstance(loaded);
}

TEST(DataManager, TheTablesLoadedLastCount) {
    stage::World world;
    EXPECT_EQ(DragonManager::instance().readDesignData("green"), nullptr);
    load(3);
    DragonManager::instance().seen = 7;
    // The id is trimmed before the lookup. The pointer is held so that the test can show that old
    // entries outlive the next load unchanged.
    const auto old = DragonManager::instance().readDesignData(" green\n");
    load(4);
    EXPECT_EQ(old->heads, 3);
    EXPECT_EQ(DragonManager::instance().readDesignData("green")->heads, 4);
    EXPECT_EQ(DragonManager::instance().seen, 7);
    EXPECT_EQ(DragonManager::instance().readDesignData("blue"), nullptr);
}

TEST(RandomBox, DrawsDifferentEntriesTheHeavierOnesMoreOften) {
    stage::World world;
    world.get<stage::Random>().seed(1);
    RandomBox box;
    box.insert("light", 1);
    box.insert("heavy", 2);
    EXPECT_TRUE(box.random(0).empty());
    // Asking for more than the box holds gives nothing at all, not the two it has.
    EXPECT_TRUE(box.random(3).empty());
    EXPECT_THAT(box.random(2), UnorderedElementsAre(Value("light"), Value("heavy")));
    int heavy = 0;
    for (int draw = 0; draw < 10'000; ++draw) heavy += box.random(1)[0] == Value("heavy");
    // Three quarters, not the two thirds of a draw in proportion to weight. It is the chance that
    // a uniform number times 2 beats another times 1: the light one wins in a quarter of the
    // cases.
    EXPECT_NEAR(heavy, 7500, 200);
    // An entry of weight 0 comes behind the others, so it isn't the second of two drawn from
    // three.
    box.insert("never", 0);
    for (int draw = 0; draw < 100; ++draw) EXPECT_NE(box.random(2)[1], Value("never"));
}

TEST(Properties, ComeBackInTheNextRun) {
    tests::TestWorld game;
    // The new object knows only what has reached the file.
    const auto restart = [&] { game.world.put(std::make_shared<Properties>()); };
    EXPECT_EQ(Properties::instance().getProperty("gameQuality", 1), 1);
    Properties::instance().setProperty("gameQuality", 0, Properties::Flush::now);
    // Not yet written when the restart comes, so it is gone afterwards.
    Properties::instance().setProperty("lost", 1, Properties::Flush::later);
    restart();
    EXPECT_EQ(Properties::instance().getProperty("gameQuality", 5), 0);
    EXPECT_TRUE(Properties::instance().containsProperty("gameQuality"));
    EXPECT_FALSE(Properties::instance().containsProperty("lost"));
    Properties::instance().removeProperty("gameQuality", Properties::Flush::now);
    restart();
    EXPECT_FALSE(Properties::instance().containsProperty("gameQuality"));

    const auto mode = std::filesystem::status(game.folder / Properties::FILE_NAME).permissions();
    EXPECT_EQ(mode, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

TEST(Properties, AWindowKeepsWhatAnotherHasRemembered) {
    using enum Properties::Flush;
    const tests::TestWorld game;
    // Reads through a fresh object, so it tells what is in the file and not what a window
    // remembers.
    const auto inTheFile = [](const char* key) { return Properties().getProperty(key, "none"); };
    Properties first;
    first.setProperty("player", "one", now);
    first.setProperty("zone", 1, now);
    Properties second;
    second.setProperty("player", "two", now);
    second.removeProperty("zone", now);
    // Saving writes only this window's own changes. Writing everything it remembers would bring
    // back "one" and the removed zone.
    first.setProperty("music", false, now);
    EXPECT_EQ(inTheFile("player"), "two");
    EXPECT_EQ(inTheFile("zone"), "none");
    EXPECT_EQ(inTheFile("music"), false);
    EXPECT_EQ(first.getProperty("player"), "one");
    // The value equals the one this window remembers, but not the one in the file, so it must be
    // written all the same.
    first.setProperty("player", "one", now);  // this window's player logs in again
    EXPECT_EQ(inTheFile("player"), "one");

    // While another holds the lock, a change stays out of the file but isn't forgotten: the next
    // save, of "sound", takes "player" along.
    std::optional<stage::FileLock> saving(std::in_place, game.folder / Properties::LOCK_FILE_NAME);
    second.setProperty("player", "two", now);
    EXPECT_EQ(inTheFile("player"), "one");
    saving.reset();
    second.setProperty("sound", false, now);
    EXPECT_EQ(inTheFile("player"), "two");
}

TEST(Properties, OnlyTheGamesOwnFolderIsTaken) {
    const tests::TestWorld home;
    const struct {
        const char *there, *named;
        bool isTaken;
    } cases[] = {
        {"new/", "new/saves/", true},
        {"empty/", "empty/../empty", true},
        {"interrupted/.links", "interrupted/", true},
        {"played/talvek_properties", "played/.", true},
        {"letters/thesis.txt", "letters", false},
        {"documents/letters/", "documents/", false},
        {"game.practice/players", "game.practice", false},
    };
    // A name ending in a slash makes just the folder; otherwise a file with some content is put
    // there too.
    for (const auto& [there, named, isTaken] : cases) {
        SCOPED_TRACE(named);
        std::filesystem::create_directories((home.folder / there).parent_path());
        if (!std::string_view(there).ends_with('/')) std::ofstream(home.folder / there) << "content";
        if (!isTaken) {
            EXPECT_THROW(Properties::takeFolder(home.folder / named), std::runtime_error);
            continue;
        }
        const auto folder = Properties::takeFolder(home.folder / named);
        EXPECT_TRUE(folder.has_filename()) << "what lies beside it is named after it";
        std::ofstream(folder / "download") << "content";
        // Once taken, the folder is recognised again even though it now holds a file of another
        // kind.
        EXPECT_EQ(Properties::takeFolder(folder), folder);
    }
}

TEST(Properties, DamagedOnesAreSetAside) {
    tests::TestWorld game;
    stage::Files files;
    // Cut off after a name of eight letters, before its value. The literal is split because the
    // "d" of "deviceId" would otherwise count as another hex digit of the escape.
    files.write(Properties::FILE_NAME,
                "\x0A\x0B\x01\x11"
                "deviceId");
    Properties::instance().setProperty("music_setting", true, Properties::Flush::now);
    EXPECT_EQ(files.readText(Properties::DAMAGED_FILE_NAME),
              "\x0A\x0B\x01\x11"
              "deviceId");
    game.world.put(std::make_shared<Properties>());
    EXPECT_EQ(Properties::instance().getProperty("music_setting"), true);
}

TEST(Guid, IsMadeOfTimeChanceAndCount) {
    stage::World world;
    auto& clock = world.get<stage::Clock>();
    clock.step(0);
    // The time is taken modulo 2^28, which leaves 61, the last digit in base 62, "z". Digits run
    // from 0 to 9, then A to Z, then a to z, so count 35 ends in "Z" and 62 in "10".
    clock.setWallTime(268435456.0 * 5 + 61);
    std::set<std::string> guids;
    for (int count = 0; count < GUID::MAX_COUNT; ++count) {
        const std::string guid = GUID::createGUID();
        EXPECT_EQ(guid.front(), 'z');
        // One digit of time, at most five of chance and two of count.
        EXPECT_LE(guid.size(), 1 + 5 + 2);
        EXPECT_TRUE(count != 35 || guid.ends_with("Z")) << guid;
        EXPECT_TRUE(count != 62 || guid.ends_with("10")) << guid;
        guids.insert(guid);
    }
    EXPECT_EQ(guids.size(), GUID::MAX_COUNT);
    // After MAX_COUNT ids the count starts again at 0.
    EXPECT_EQ(GUID::createGUID().back(), '0');
}

}  // namespace
}  // namespace talvek
