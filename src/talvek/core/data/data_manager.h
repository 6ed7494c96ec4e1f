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

// The base of the managers. The tables that were loaded last are the ones that count; who still holds records
// of the older ones may go on using them.
//
//     struct HeroManager : DataManager<HeroManager, HeroData> {
//         std::map<std::string, std::shared_ptr<LevelUpExp>> mapLevelUpExp;
//         TALVEK_RECORD(HeroManager, DataManager, "talvek.hero.HeroManager", mapLevelUpExp)
//     };
template <class Manager, class Data = DesignData>
struct DataManager : ISingletonManager {
    std::map<std::string, std::shared_ptr<Data>> mapDesignData;

    // Empty until the data files are loaded.
    static Manager& instance() { return stage::World::current().get<Manager>(); }

    void setInstance(std::shared_ptr<ISingletonManager> loaded) override {
        const auto manager = std::static_pointer_cast<Manager>(std::move(loaded));
        if (stage::World::current().has<Manager>()) static_cast<DataManager&>(*manager).takeOver(instance());
        stage::World::current().put(manager);
    }

    // Null when there is none. White space around the id doesn't count.
    std::shared_ptr<const Data> readDesignData(std::string_view id) const {
        const auto found = mapDesignData.find(Utility::trim(id));
        return found == mapDesignData.end() ? nullptr : found->second;
    }

    TALVEK_RECORD(DataManager, ISingletonManager, "", mapDesignData)

  protected:
    // For what a manager has noted while the game ran and its new tables don't bring.
    virtual void takeOver(Manager&) {}
};

}  // namespace talvek
