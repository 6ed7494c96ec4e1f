#include "sandbox/campaign.h"
#include "sandbox/game_server.h"
#include "sandbox/player_templates.h"
#include "stage/log.h"
#include "talvek/core/util/utility.h"
#include "talvek/msg/debug.h"
#include "talvek/msg/login.h"
#include "talvek/msg/system.h"
#include "talvek/msg/user.h"
#include "talvek/user/user_data.h"

namespace sandbox {

using namespace talvek;

namespace {

// Who comes for the first time, with an e-mail address or as a device, gets an account.
SLoginResponse::Status findAccount(Session& session, const CMsgLogin& login) {
    auto& accounts = session.server.accounts;
    if (!login.account.empty()) {
        session.account = accounts.findByName(login.account);
        if (!session.account && login.account.find('@') != std::string::npos) {
            session.account = accounts.all.emplace_back(std::make_shared<Account>());
            session.account->name = login.account;
            session.account->setPassword(login.passwd);
        }
        if (!session.account) return SLoginResponse::WRONG_ACCOUNT;
        return session.account->hasPassword(login.passwd) ? SLoginResponse::SUCCESS
                                                          : SLoginResponse::WRONG_PASSWD;
    }
    if (login.deviceId.empty()) return SLoginResponse::WRONG_ACCOUNT;
    if (login.passwd != CMsgLogin::readDevicePassword(login.deviceId)) return SLoginResponse::WRONG_PASSWD;
    session.account = accounts.findByDevice(login.deviceId);
    if (!session.account) {
        session.account = accounts.all.emplace_back(std::make_shared<Account>());
        session.account->deviceId = login.deviceId;
    }
    return SLoginResponse::SUCCESS;
}

void onLogin(Session& session, const CMsgLogin& login) {
    session.account = nullptr;
    SLoginResponse answer;
    answer.stats = findAccount(session, login);
    answer.systemTime = session.server.clock.now();
    if (answer.stats != SLoginResponse::SUCCESS) {
        session.account = nullptr;
        return session.send(answer);
    }

    const auto account = session.account;
    for (const auto& other : std::vector(session.server.sessions())) {
        if (other.get() == &session || other->account != account) continue;
        session.server.kick(*other, SLoginDisconnet::KICK_BY_OTHER_USER_LOGIN);
    }
    if (account->user) session.server.welcome(account);
    answer.user = account->user;
    answer.backToLogin = false;  // there is nothing that the client would have to update first
    answer.activityOpentime = eventOpenings(session.server);
    answer.loginId = account->name;
    answer.zoneId = 1;
    answer.token = newId();
    answer.googlePlayKey = "practice";
    session.send(answer);
}

void onUserCreate(Session& session, const CUserCreateRequest& request) {
    SUserCreateResponse answer;
    if (!session.account) {
        answer.status = SUserCreateResponse::ERROR_ACCOUNT_NOT_EXIST;
    } else if (request.userName.empty()) {
        answer.status = SUserCreateResponse::ERROR_NAME_IS_NULL;
    } else if (Utility::getStringLength(request.userName) > UserManager::USERNAME_MAX_LENGTH) {
        answer.status = SUserCreateResponse::ERROR_NAME_TOO_LONG;
    } else if (session.account->user) {
        answer.status = SUserCreateResponse::ERROR_CREATE_FAIL;
    } else {
        session.account->user = answer.user = newPlayer(request.userName, request.alliance);
        session.server.welcome(session.account);
        answer.regenEnergyTime = answer.user->energyRecTime;
    }
    session.send(answer);
}

// The client sends the same values twice: once to have them checked, once to have them taken.
SSystemBindAccountResponse::Status checkBinding(const Session& session, const std::string& email,
                                                const std::string& password) {
    using Answer = SSystemBindAccountResponse;
    if (email.empty()) return Answer::STATUS_FAIL_EMAIL_NULL;
    if (email.find('@') == std::string::npos) return Answer::STATUS_FAIL_EMAIL_ERROR;
    if (password.empty()) return Answer::STATUS_FAIL_PASSWORD_NULL;
    if (!session.account->name.empty()) return Answer::STATUS_FAIL_ALREADY_BIND;
    if (session.server.accounts.findByName(email)) return Answer::STATUS_FAIL_EMAIL_EXIST;
    return Answer::STATUS_CHECK_SUCCESS;
}

void onBindAccount(Session& session, const CSystemBindAccountRequest& request) {
    SSystemBindAccountResponse answer;
    answer.status = checkBinding(session, request.email, request.password);
    session.send(answer);
}

void onBindAccountConfirm(Session& session, const CSystemBindAccountModifyComfirm& request) {
    SSystemBindAccountResponse answer;
    answer.status = checkBinding(session, request.email, request.password);
    if (answer.status == SSystemBindAccountResponse::STATUS_CHECK_SUCCESS) {
        session.account->name = request.email;
        session.account->setPassword(request.password);
        answer.status = SSystemBindAccountResponse::STATUS_MODIFY_SUCCESS;
    }
    session.send(answer);
}

void onClientError(Session&, const CClientError& error) {
    stage::log(stage::LogLevel::warning, "Sandbox: a client reports \"" + error.message + "\"");
}

}  // namespace

SANDBOX_FEATURE(Account, handlers) {
    handlers.on(&onLogin, Handlers::For::anybody);
    handlers.on(&onUserCreate, Handlers::For::anybody);
    handlers.on(&onBindAccount, Handlers::For::account);
    handlers.on(&onBindAccountConfirm, Handlers::For::account);
    handlers.on(&onClientError, Handlers::For::anybody);
}

}  // namespace sandbox
