#include "talvek/game/game_main.h"

#include <algorithm>
#include <atomic>
#include <system_error>
#include <thread>

#include <nlohmann/json.hpp>

#include "stage/errors.h"
#include "stage/files.h"
#include "stage/log.h"
#include "stage/memory.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/core/data/data_manager.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/game/modules.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/platform/google_play_platform_manager.h"
#include "talvek/pregame/initial_update_checker.h"
#include "talvek/server/server_data.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/user.h"

namespace talvek {

using stage::Files;

namespace {

constexpr const char *dataFolder = "data_bin/", *dataList = "data_bin/list.txt";

// The managers of the channels. A build needs only its own.
constexpr struct {
    std::string_view channel;
    std::shared_ptr<IPlatformManager> (*make)();
} platformManagers[] = {
    {Constant::CLIENT_PLATFORM_GOOGLEPLAY_EN,
     []() -> std::shared_ptr<IPlatformManager> { return std::make_shared<GooglePlayPlatformManager>(); }},
};

// One table of the design data, as its file gives it.
struct ReadTable {
    std::shared_ptr<ISingletonManager> manager;  // null when no file is of use
    struct Damage {
        Files::Folder folder;
        std::string reason;
    };
    std::vector<Damage> damaged;
};

// Null when there is no such file. Throws when it can't be used.
std::shared_ptr<ISingletonManager> readManager(const std::string& path, Files::Folder folder) {
    const auto file = Files().read(path, folder);
    if (file.status == stage::FileStatus::missing) return nullptr;
    if (!file) throw std::runtime_error("it can't be read");
    auto manager = AMFSerializer::deserialize(*file).record<ISingletonManager>();
    if (!manager) throw std::runtime_error("it holds no design data");
    if (folder == Files::Folder::storage) {
        // An installed table's file has the name of its class. What it holds may itself be damaged.
        const std::string_view table = manager->recordClass().name;
        if (path != std::string(dataFolder).append(table) &&
            Files().exists(path, Files::Folder::installation))
            throw std::runtime_error("it holds another table, " + std::string(table));
    }
    return manager;
}

ReadTable readTable(const std::string& path) {
    ReadTable table;
    for (const auto folder : {Files::Folder::storage, Files::Folder::installation}) {
        if (table.manager) break;
        try {
            table.manager = readManager(path, folder);
        } catch (const std::exception& error) {
            table.damaged.push_back({folder, error.what()});
        }
    }
    return table;
}

// A frame waits for all of them, so several threads read. Tables know nothing of the game until they are
// installed, and their constructors must not ask the world for anything.
std::vector<ReadTable> readTables(const std::vector<std::string>& paths) {
    std::vector<ReadTable> tables(paths.size());
    std::atomic<std::size_t> next = 0;
    const auto read = [&] {
        for (std::size_t index = next++; index < paths.size(); index = next++)
            tables[index] = readTable(paths[index]);
    };
    constexpr int helperCount = 3;
    std::vector<std::jthread> helpers;
    try {
        while (helpers.size() < helperCount)
            helpers.emplace_back([&] {
                stage::fetchMemory(2 << 20);
                read();
            });
    } catch (const std::system_error&) {  // no more threads: those that there are do it
    }
    read();
    helpers.clear();
    return tables;
}

std::optional<std::vector<std::string>> readDataList(Files::Folder folder) {
    const auto list = Files().readText(dataList, folder);
    if (!list) return std::nullopt;
    return Utility::resolveResList(*list);
}

// A downloaded list may bring new tables, and may do without the switches that stand in
// ProjectSettingManager. One that lacks any other table of the installed game is damaged. The installed list
// may be so as well, and then names what isn't there.
std::optional<std::vector<std::string>> findDataList() {
    const auto installed = readDataList(Files::Folder::installation);
    const auto downloaded = readDataList(Files::Folder::storage);
    if (!downloaded) return installed;
    for (const auto& name : installed.value_or(std::vector<std::string>())) {
        if (name == "ProjectSettingManager" || std::ranges::count(*downloaded, name) > 0) continue;
        if (!Files().exists(dataFolder + name, Files::Folder::installation)) continue;
        stage::World::current().get<stage::Errors>().report(std::string(dataList) + ": it lacks " + name);
        InitialUpdateChecker::instance().discard(dataList);
        return installed;
    }
    return downloaded;
}

}  // namespace

GameMain& GameMain::instance() {
    return stage::World::current().get<GameMain>();
}

IPlatformManager& GameMain::platformManager() {
    if (platformManager_) return *platformManager_;
    const auto channel = Constant::run().CLIENT_CURRENT_PLATFORM.value_or("");
    for (const auto& row : platformManagers) {
        if (row.channel == channel) return *(platformManager_ = row.make());
    }
    Utility::warn(*this, "There is no manager for the channel \"" + channel + "\".");
    return stage::World::current().get<IPlatformManager>();
}

TCPLink& GameMain::link() const {
    return stage::World::current().get<TCPLink>();
}

// Unused in this edition.
User& GameMain::user() const {
    return User::instance();
}

void GameMain::setQuality(int quality) {
    quality_ = Constant::run().CURRENT_QUALITY = quality;
    using Quality = stage::Stage::Quality;
    stage::World::current().get<stage::Stage>().setQuality(
        quality == Constant::QUALITY_TYPE_LOW ? Quality::low : Quality::high);
}

ServerInfo GameMain::serverInfo() const {
    if (selectedServerInfo_) return *selectedServerInfo_;
    const auto* const first = ServerInfo::getServerInfo(serverIdx_);
    return first ? *first : ServerInfo();
}

// No address stands in the code.
void GameMain::initServerInfos() {
    constexpr const char* file = "settings/servers.json";
    const auto text = Files().readText(file, Files::Folder::installation);
    if (!text) return;
    try {
        const auto settings = nlohmann::json::parse(*text);
        for (const auto& server : settings.at("servers")) {
            ServerInfo::insertServerInfos(server.at("serverIP"), server.at("serverPort"),
                                          server.at("cdnURL"));
        }
        settings.at("serverIdx").get_to(serverIdx_);
    } catch (const nlohmann::json::exception& error) {
        stage::log(stage::LogLevel::error, std::string(file) + ": " + error.what());
    }
}

void GameMain::initGame() {
    loadDesignData();
    connectModules();
}

// A downloaded file that is damaged must not keep the game from starting, again and again: it is given up,
// and the installed one serves in its place.
void GameMain::loadDesignData() {
    const auto list = findDataList();
    if (!list) return Utility::warn(*this, "There is no list of design data.");
    auto& errors = stage::World::current().get<stage::Errors>();
    auto& updater = InitialUpdateChecker::instance();
    std::vector<std::string> paths;
    for (const auto& name : *list) paths.push_back(dataFolder + name);
    const auto tables = readTables(paths);
    std::string unusable;
    for (std::size_t index = 0; index < paths.size(); ++index) {
        const auto& [manager, damaged] = tables[index];
        for (const auto& [folder, reason] : damaged) {
            errors.report(paths[index] + ": " + reason);
            if (folder == Files::Folder::storage) updater.discard(paths[index]);
        }
        if (manager) {
            // The list of servers says where passwords go, so only the installed one counts. The cover has
            // read it.
            if (!dynamic_cast<const ServerManager*>(manager.get())) manager->setInstance(manager);
            continue;
        }
        Utility::warn(*this, "There is no usable file " + paths[index]);
        if (!damaged.empty()) unusable = paths[index];
    }
    if (unusable.empty()) return;
    const auto& texts = StringTable::inst();
    ConfirmModule::instance().showSimpleConfirmPanel(
        texts.getStr(StringTable::CONFIRM_TITLE_ERROR),
        texts.getStr(StringTable::CONFIRM_ERROR_MSG_UNDEFINED) + " " + unusable);
}

void GameMain::connectModules() {
    for (const auto& entry : modulesInOrder()) {
        Module& module = entry.instance();
        for (const auto number : module.messageNumbers()) link().addCallback(number, &module);
        module.initModule(UIMain::instance());
    }
}

void GameMain::forgetPlayer() {
    NetMessageHelper::dropAll();
    UIMain::instance().deletePlayersPanels();
    PlayerScope::drop();
    connectModules();
}

}  // namespace talvek
