#include "sandbox/device.h"

#include <fstream>

#include <nlohmann/json.hpp>

#include "sandbox/player_templates.h"
#include "stage/digest.h"
#include "stage/log.h"
#include "stage/world.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/platform/device_udid_manager.h"
#include "talvek/platform/google_play_ane.h"
#include "talvek/platform/umeng_manger_shell.h"

namespace sandbox {

PracticeStore::PracticeStore(std::filesystem::path file) : file_(std::move(file)) {
    std::ifstream saved(file_);
    const auto purchases = nlohmann::json::parse(saved, nullptr, false);
    if (purchases.is_object()) purchases.get_to(open_);
}

std::string PracticeStore::call(std::string_view function, const std::vector<Argument>& arguments) {
    const auto text = [&](std::size_t index) {
        const auto* const found =
            index < arguments.size() ? std::get_if<std::string>(&arguments[index]) : nullptr;
        return found ? *found : std::string();
    };
    if (function == "init") {
        repeat();
    } else if (function == "pay") {
        if (isRefusing) {
            notify("purchaseFailed", "");
        } else {
            talvek::GlobalTimer::instance().addCallback(
                {this, "pay", [this, product = text(0), payload = text(1)] { paid(product, payload); }},
                delay, talvek::GlobalTimer::Repeat::once);
        }
    } else if (function == "consume") {
        open_.erase(text(0));
        save();
    }
    return {};
}

void PracticeStore::paid(const std::string& productId, const std::string& payload) {
    const std::string order = newId();
    open_[order] = nlohmann::json{{"orderId", order}, {"productId", productId}, {"payload", payload}}.dump();
    save();
    notify("purchaseSuccess", open_[order]);
}

void PracticeStore::repeat() {
    for (const auto& [order, info] : open_) notify("purchaseSuccess", info);
}

void PracticeStore::save() const {
    auto temporary = file_;
    temporary += ".new";
    std::ofstream(temporary) << nlohmann::json(open_);
    std::error_code error;
    std::filesystem::rename(temporary, file_, error);
    if (error) stage::log(stage::LogLevel::error, "Sandbox: the purchases can't be saved.");
}

std::string PracticeAnalytics::call(std::string_view function, const std::vector<Argument>&) {
    stage::log(stage::LogLevel::debug, "Sandbox: the statistics hear of " + std::string(function));
    return {};
}

std::string PracticeIdentity::call(std::string_view function, const std::vector<Argument>&) {
    if (function == "getOpenUDID") {
        notify("getOpenUDID",
               "<device><udid>" + id_ + "</udid><verifycode>0000000000000000</verifycode></device>");
    }
    return {};
}

void addPracticeDevice(const std::filesystem::path& purchases) {
    auto& extensions = stage::World::current().get<stage::Extensions>();
    extensions.add(talvek::GooglePlayAne::EXTENSION_ID, std::make_shared<PracticeStore>(purchases));
    extensions.add(talvek::UmengMangerShell::EXTENSION_ID, std::make_shared<PracticeAnalytics>());
    std::string id = stage::md5Text(std::filesystem::absolute(purchases).string());
    std::ifstream(purchases.parent_path() / "device") >>
        id;  // of a device that has moved here with its guest
    extensions.add(talvek::DeviceUDIDManager::EXTENSION_ID, std::make_shared<PracticeIdentity>(id));
}

}  // namespace sandbox
