#include "sandbox/design_data.h"

#include "stage/files.h"
#include "stage/log.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/user/user_data.h"

namespace sandbox {

void loadDesignData() {
    const stage::Files files;
    const auto list = files.readText("data_bin/list.txt");
    if (!list) throw std::runtime_error("the game's folder has no design data");
    for (const auto& name : talvek::Utility::resolveResList(*list)) {
        const auto file = files.read("data_bin/" + name);
        if (!file) continue;
        try {
            const auto manager =
                talvek::AMFSerializer::deserialize(*file).record<talvek::ISingletonManager>();
            if (!manager) throw std::runtime_error("it holds no design data");
            manager->setInstance(manager);
        } catch (const std::exception& error) {
            stage::log(stage::LogLevel::error, "Sandbox: " + name + ": " + error.what());
        }
    }
}

void ensureDesignData() {
    if (talvek::UserManager::instance().mapDesignData.empty()) loadDesignData();
}

}  // namespace sandbox
