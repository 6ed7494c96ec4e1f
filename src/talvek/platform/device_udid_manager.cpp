/*
 * Asks the device's native extension for its id and passes the XML answer on to a single receiver.
 */
#include "talvek/platform/device_udid_manager.h"

#include <pugixml.hpp>

#include "stage/extension.h"
#include "stage/world.h"

namespace talvek {
namespace {

constexpr const char* getOpenUdid = "getOpenUDID";
constexpr std::string_view noVerifyCode = "0000000000000000";

}  // namespace

DeviceUDIDManager& DeviceUDIDManager::instance() {
    return stage::World::current().get<DeviceUDIDManager>();
}

void DeviceUDIDManager::requestDeviceUDID(Received callback) {
    const auto device = stage::World::current().get<stage::Extensions>().find(EXTENSION_ID);
    if (!device) return;
    // Stored before the call, so that an answer arriving during it finds its receiver. A second
    // request replaces the first one's receiver.
    received_ = std::move(callback);
    device->onStatus = {this, &DeviceUDIDManager::onStatus};
    device->call(getOpenUdid, {});
}

void DeviceUDIDManager::onStatus(const std::string& code, const std::string& level) {
    pugi::xml_document document;
    // Other codes, and text that does not parse as XML, are dropped, and the receiver hears
    // nothing.
    if (code != getOpenUdid || !document.load_string(level.c_str())) return;
    const auto answer = document.document_element();
    std::string verifyCode = answer.child("verifycode").text().get();
    if (verifyCode == noVerifyCode) verifyCode.clear();
    received_(answer.child("udid").text().get(), verifyCode);
}

}  // namespace talvek
