#pragma once

#include "stage/world.h"
#include "talvek/core/data/design_data.h"
#include "talvek/core/util/utility.h"

namespace talvek {

// What a data file holds as a whole: the tables of one feature. Whoever has read the file installs it.
struct ISingletonManager : Record {
    // Makes `loaded`, which is this object, the one that the game asks from now on.
    virtual void setInstance(std::shared_ptr<ISingletonManager> loaded) = 0;
};

// The base of all managers. What was loaded last is what counts; who still holds records of the older tables
// may go on using them.
template <class Manager>
struct SingletonManager : ISingletonManager {
    // Empty until the data files are loaded.
    static Manager& instance() { return stage::World::current().get<Manager>(); }

    void setInstance(std::shared_ptr<ISingletonManager> loaded) override {
        const auto manager = std::static_pointer_cast<Manager>(std::move(loaded));
        SingletonManager& base = *manager;
        if (stage::World::current().has<Manager>()) base.takeOver(instance());
        stage::World::current().put(manager);
    }

    TALVEK_TEMPLATE_RECORD(SingletonManager, ISingletonManager)

  protected:
    // For what a manager has noted while the game ran and its new tables don't bring.
    virtual void takeOver(Manager&) {}
};

// A manager whose records are found by their ids.
//
//     struct HeroManager : DataManager<HeroManager, HeroData> {
//         std::map<std::string, std::shared_ptr<LevelUpExp>> mapLevelUpExp;
//         TALVEK_RECORD(HeroManager, DataManager, "talvek.hero.HeroManager", mapLevelUpExp)
//     };
template <class Manager, class Data>
struct DataManager : SingletonManager<Manager> {
    std::map<std::string, std::shared_ptr<Data>> mapDesignData;

    // Null for an unknown id. White space around the id doesn't count.
    std::shared_ptr<const Data> readDesignData(std::string_view id) const {
        const auto found = mapDesignData.find(Utility::trim(id));
        return found == mapDesignData.end() ? nullptr : found->second;
    }

    TALVEK_TEMPLATE_RECORD(DataManager, SingletonManager<Manager>, mapDesignData)
};

}  // namespace talvek
