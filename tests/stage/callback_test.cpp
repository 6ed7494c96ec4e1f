/*
 * Checks how callbacks are compared and how they fall silent with their listener, and in which
 * order a World builds and destroys the objects it owns.
 */
#include "stage/callback.h"

#include "stage/world.h"

namespace stage {
namespace {

struct Ear : Listener {
    int heard = 0;
    void hear(int what) { heard += what; }
    void wake() { ++heard; }
};

TEST(Callback, IsKnownByObjectAndNameAndNeverReachesADeadObject) {
    auto ear = std::make_unique<Ear>();
    Callback<void(int)> hear(ear.get(), &Ear::hear), again(ear.get(), &Ear::hear),
        wake(ear.get(), &Ear::wake);
    EXPECT_TRUE(hear.sameAs(again));
    EXPECT_FALSE(hear.sameAs(wake));
    hear(5);
    wake(5);
    // The 5 given to hear counts in full, while wake takes no argument and adds 1.
    EXPECT_EQ(ear->heard, 6);
    ear.reset();
    EXPECT_FALSE(hear);
    hear(5);
}

TEST(World, KeepsOneObjectAClassAndDropsTheNewestFirst) {
    static std::vector<std::string> gone;
    struct Old {
        ~Old() { gone.push_back("old"); }
    };
    struct Young {
        // Asking for Old inside this constructor finishes Old first, so Young is the newer object
        // and has to go first.
        Young() { World::current().get<Old>(); }
        ~Young() { gone.push_back("young"); }
    };
    gone.clear();
    {
        World world;
        EXPECT_EQ(&world.get<Young>(), &world.get<Young>());
        EXPECT_TRUE(world.has<Old>());
    }
    EXPECT_EQ(gone, (std::vector<std::string>{"young", "old"}));
    EXPECT_FALSE(World::exists());
}

}  // namespace
}  // namespace stage
