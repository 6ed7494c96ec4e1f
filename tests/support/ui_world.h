#pragma once

#include <string_view>

#include "stage/driver.h"
#include "stage/symbols.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/symbol_classes.h"
#include "tests/support/test_world.h"

namespace tests {

// An open stage on which the game's symbols can be made, in English, with somebody to tap them.
struct UiWorld : TestWorld {
    explicit UiWorld(int width = 640, int height = 960, Audience audience = usualAudience())
        : TestWorld(audience), stage(open(width, height)), driver(stage) {
        driver.picturesFolder = picturesFolder();
        talvek::GlobalTimer::instance().initialize(stage);
        talvek::StringTable::setLanguage(talvek::StringTable::EN);
        talvek::addSymbolClasses(symbols);
    }

    template <class Kind = stage::Node>
    std::shared_ptr<Kind> add(std::string_view symbol, double x = 0, double y = 0) {
        auto made = symbols.create<Kind>(symbol);
        made->setPosition(x, y);
        stage.ui()->addChild(made);
        return made;
    }

    stage::Stage& stage;
    stage::Driver driver;
    stage::Symbols& symbols = world.get<stage::Symbols>();
};

// Notes what it is told.
template <class... Told>
struct Witness : stage::Listener {
    std::vector<std::tuple<Told...>> told;
    stage::Callback<void(Told...)> callback() {
        return {this, "note", [this](Told... what) { told.emplace_back(what...); }};
    }
    auto times() const { return told.size(); }
};

}  // namespace tests
