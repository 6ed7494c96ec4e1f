/*
 * Fills the login request's password with an MD5 digest, taken over account plus typed password,
 * or over device id plus the settings' suffix when no account is set.
 */
#include "talvek/msg/login.h"

#include "stage/digest.h"
#include "stage/world.h"
#include "talvek/core/net/link_settings.h"
#include "talvek/game/constant.h"

namespace talvek {
namespace {

// The editor of the design data announces a change under a name of its own.
const RecordRegistration editorDataModify{&SForceReLogin::classDescription,
                                          "talvek.premium.SEditorDataModify"};

const std::string& suffix() {
    return stage::World::current().get<LinkSettings>().devicePasswordSuffix;
}

}  // namespace

CMsgLogin::CMsgLogin() : NetMessage(MessageType::C_LOGIN) {
    platformType = Constant::run().CLIENT_CURRENT_PLATFORM.value_or("");
}

void CMsgLogin::encrypt() {
    // An empty password stays empty instead of becoming the digest of the account alone.
    if (!passwd.empty()) passwd = stage::md5Text(account + passwd);
}

void CMsgLogin::encryptDevicePassword() {
    // With an account set, passwd keeps what it holds, so this can follow encrypt().
    if (account.empty()) passwd = readDevicePassword(deviceId);
}

// Unused in this edition.
void CMsgLogin::defaultEncrypt() {
    if (!account.empty()) passwd = stage::md5Text(account + suffix());
}

std::string CMsgLogin::readDevicePassword(std::string_view deviceId) {
    return stage::md5Text(std::string(deviceId) + suffix());
}

void CMsgLogin::clearAccountAndPassword() {
    account.clear();
    passwd.clear();
}

}  // namespace talvek
