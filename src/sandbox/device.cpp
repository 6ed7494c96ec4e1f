#include "sandbox/device.h"

#include <fstream>

#include <nlohmann/json.hpp>

#include "sandbox/player_templates.h"
#include "stage/digest.h"
#include "stage/text_markup.h"
#include "stage/world.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/platform/device_udid_manager.h"
#include "talvek/platform/google_play_ane.h"
#include "talvek/platform/umeng_manger_shell.h"

namespace sandbox {

namespace {

constexpr double retryTime = 1000;  // milliseconds

// What the game has sent may be no text at all.
std::string textOf(const nlohmann::json& json) {
    return json.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

}  // namespace

PracticeStore::PracticeStore(const std::filesystem::path& file) : file_(file) {
    bringUpToDate();
}

PracticeStore::~PracticeStore() {
    if (!unsaved_.empty()) bringUpToDate();
}

std::string PracticeStore::call(std::string_view function, const std::vector<Argument>& arguments) {
    const auto text = [&](std::size_t index) {
        const auto* const found =
            index < arguments.size() ? std::get_if<std::string>(&arguments[index]) : nullptr;
        return found ? *found : std::string();
    };
    if (function == "init") {
        isPlayerThere_ = true;
        save();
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
        unsaved_[text(0)] = std::nullopt;
        save();
    }
    return {};
}

void PracticeStore::paid(const std::string& productId, const std::string& payload) {
    const std::string order = newId();
    const nlohmann::json info{{"orderId", order}, {"productId", productId}, {"payload", payload}};
    unsaved_[order] = textOf(info);
    save();
    notify("purchaseSuccess", open_[order]);
}

void PracticeStore::repeat() {
    for (const auto& [order, info] : open_) notify("purchaseSuccess", info);
}

// Only this window's own changes go into the file: others may have bought or used up something since.
bool PracticeStore::bringUpToDate() {
    const stage::FileLock lock = file_.lock();
    if (!lock.isTaken()) read();
    for (const auto& [order, info] : unsaved_) {
        if (info) {
            open_[order] = *info;
        } else {
            open_.erase(order);
        }
    }
    if (unsaved_.empty()) return true;
    if (lock.isTaken() || !file_.write(textOf(open_))) return false;
    unsaved_.clear();
    return true;
}

void PracticeStore::read() {
    std::map<std::string, std::string> orders;
    bool isWhole = false;
    if (const auto saved = file_.read()) {
        const auto purchases = nlohmann::json::parse(*saved, nullptr, false);
        if (purchases.is_object()) {
            for (const auto& [order, info] : purchases.items()) {
                if (info.is_string()) orders[order] = info;
            }
        }
        isWhole = purchases.is_object() && orders.size() == purchases.size();
        if (!isWhole) file_.setAside("it holds other things than purchases");
    }
    // A new file begins with what is known.
    if (!isWhole) {
        orders.merge(open_);
        unsaved_.insert(orders.begin(), orders.end());
    }
    open_ = std::move(orders);
}

void PracticeStore::save() {
    const bool isSaved = bringUpToDate();
    tellOfTrouble();
    if (isSaved) return;
    auto& timer = talvek::GlobalTimer::instance();
    const talvek::GlobalTimer::Callback again{this, &PracticeStore::save};
    timer.removeAllCallback(again);
    timer.addCallback(again, retryTime, talvek::GlobalTimer::Repeat::once);
}

// The server's refusal of the purchase may follow at once, so this has to be answered. While it can't be
// told, each new try to save tells it.
void PracticeStore::tellOfTrouble() {
    const std::string& trouble = file_.trouble();
    if (trouble.empty()) troubleRead_.clear();
    auto& dialogs = talvek::ConfirmModule::instance();
    if (!isPlayerThere_ || trouble.empty() || trouble == troubleRead_ || dialogs.awaitsAnswer()) return;
    talvek::ConfirmUiData notice;
    notice.titleStr = "Practice store";
    notice.txt01 = stage::escapeMarkup(trouble);
    // It may be over by then, and come again.
    notice.yesCallBack = {this, "read", [this, trouble] {
                              if (file_.trouble() == trouble) troubleRead_ = trouble;
                          }};
    notice.mustBeAnswered = true;
    dialogs.showConfirmPanel(notice);
}

std::string PracticeIdentity::call(std::string_view function, const std::vector<Argument>&) {
    if (function == "getOpenUDID") {
        notify("getOpenUDID",
               "<device><udid>" + id_ + "</udid><verifycode>0000000000000000</verifycode></device>");
    }
    return {};
}

PracticeStore& addPracticeDevice(const std::filesystem::path& purchases) {
    auto& extensions = stage::World::current().get<stage::Extensions>();
    const auto store = std::make_shared<PracticeStore>(purchases);
    extensions.add(talvek::GooglePlayAne::EXTENSION_ID, store);
    extensions.add(talvek::UmengMangerShell::EXTENSION_ID, std::make_shared<PracticeAnalytics>());
    std::string id = stage::md5Text(std::filesystem::absolute(purchases).string());
    // A guest who has moved here from another device brought its id along.
    std::ifstream(purchases.parent_path() / "device") >> id;
    extensions.add(talvek::DeviceUDIDManager::EXTENSION_ID, std::make_shared<PracticeIdentity>(id));
    return *store;
}

}  // namespace sandbox
