#include "talvek/pregame/initial_update_checker.h"

#include <algorithm>
#include <set>

#include "stage/files.h"
#include "stage/log.h"
#include "stage/world.h"
#include "talvek/core/res/bin_batch_loader.h"
#include "talvek/core/util/properties.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"

namespace talvek {

using stage::Files;
using stage::FileStatus;

namespace {

constexpr const char* versionList = "version";
constexpr const char* newVersionList = "version_tmp";

std::string versionPath(const std::string& name) {
    return InitialUpdateChecker::VERSION_FOLDER + name;
}

std::vector<std::string> linesOf(const stage::Bytes& file) {
    return Utility::resolveResList({reinterpret_cast<const char*>(file.data()), file.size()});
}

std::optional<std::string> versionOfChannel(const std::vector<std::string>& lines) {
    return Utility::resolveLatestVersion(lines, Constant::run().CLIENT_CURRENT_PLATFORM.value_or(""));
}

stage::Http& http() {
    return stage::World::current().get<stage::Http>();
}

// The names come from a server over a plain connection. They may neither lead out of the storage folder nor
// replace what the player has stored himself.
bool mayBeStored(const std::string& path) {
    if (path.starts_with(Properties::FILE_NAME)) return false;
    return Files().locate(path, Files::Folder::storage).status != FileStatus::refused;
}

}  // namespace

InitialUpdateChecker& InitialUpdateChecker::instance() {
    return stage::World::current().get<InitialUpdateChecker>();
}

// ---------------------------------------------------------------- version files

void InitialUpdateChecker::start(const std::string& urlBase, const char* fileName, Loaded loaded) {
    batch_.reset();
    http().cancel(request_);
    GlobalTimer::instance().removeCallback(retry_);
    urlBase_ = urlBase;
    fileName_ = fileName;
    loaded_ = std::move(loaded);
    reRequests_ = 0;
    readInstalledCodeVersion();
    cbInfo(std::string("Checking ") + fileName);
    request();
}

void InitialUpdateChecker::request() {
    const auto url =
        Utility::createURLRequestNoCache(urlBase_ + versionPath(fileName_), Utility::Freshness::always);
    request_ = http().get(url, {this, &InitialUpdateChecker::onAnswer});
}

void InitialUpdateChecker::onAnswer(stage::HttpAnswer& answer) {
    if (answer.outcome == stage::HttpAnswer::Outcome::loaded) {
        const Loaded loaded = loaded_;  // it may start another check
        loaded(answer.bytes);
    } else {
        onFailure(answer.reason);
    }
}

void InitialUpdateChecker::onFailure(const std::string& reason) {
    batch_.reset();
    if (reRequests_ < MAX_RECONNECT_TIME) return requestLater();
    if (nextBackup_ < backups_.size()) {
        urlBase_ = backups_[nextBackup_++];
        reRequests_ = 0;
        return requestLater();
    }
    nextBackup_ = 0;  // all are out of reach, so it isn't their fault
    giveUp(UpdateProblem::connection, reason);
}

void InitialUpdateChecker::requestLater() {
    const double wait = reRequests_ == 0 ? -1 : RECONNECT_INTERVAL;
    ++reRequests_;
    retry_ = GlobalTimer::instance().addCallback({this, &InitialUpdateChecker::request}, wait,
                                                 GlobalTimer::Repeat::once);
}

void InitialUpdateChecker::giveUp(UpdateProblem problem, const std::string& reason) {
    batch_.reset();
    cbError(problem, reason);
}

// ---------------------------------------------------------------- the program

void InitialUpdateChecker::checkCodeUpdate(const std::string& urlBase, Loaded fileLoadComplete,
                                           std::vector<std::string> backupUrl) {
    backups_ = std::move(backupUrl);
    start(urlBase, localCodeVersionAppFile, std::move(fileLoadComplete));
}

void InitialUpdateChecker::readInstalledCodeVersion() {
    const auto file = Files().readText(versionPath(localCodeVersionAppFile), Files::Folder::installation);
    codeVersion_ = file ? Utility::resolveResList(*file) : Lines();
    if (const auto version = versionOfChannel(codeVersion_)) {
        Properties::instance().setProperty(Constant::CODE_VERSION, *version, Properties::Flush::now);
    }
}

bool InitialUpdateChecker::newCodeVersion(const stage::Bytes& file) {
    Files().write(versionPath(localCodeVersionCacheFile), file);
    return Utility::isLocalVersionOld(versionOfChannel(codeVersion_), versionOfChannel(linesOf(file)));
}

// ---------------------------------------------------------------- the game's files

void InitialUpdateChecker::checkGameUpdate(const std::string& urlBase) {
    backups_.clear();
    isDamaged_ = false;
    const auto local = Files().readText(versionPath(versionList));
    if (local) localVersions_ = Utility::resolveResList(*local);
    start(urlBase, versionList, {this, &InitialUpdateChecker::onVersionList});
}

void InitialUpdateChecker::discard(const std::string& path) {
    Files().remove(path);
    Files().remove(versionPath(versionList));
    localVersions_.clear();
    isDamaged_ = true;
}

void InitialUpdateChecker::onVersionList(const stage::Bytes& file) {
    serverList_ = file;
    Files().write(versionPath(newVersionList), file);
    const Lines server = linesOf(file);
    if (!server.empty()) Constant::run().VERSION_ID = server.back();

    auto first = server.begin();
    if (!localVersions_.empty()) {
        first = std::ranges::find(server, localVersions_.back());
        if (first == server.end()) {  // this server doesn't know what is installed, so it has nothing for it
            cbPercent(100);
            return;
        }
        ++first;
    }
    wantedVersions_.assign(first, server.end());
    if (wantedVersions_.empty()) return finish();
    cbCheckFinished();
    Lines lists;
    for (const auto& version : wantedVersions_) lists.push_back(versionPath(version));
    download(std::move(lists), 10, &InitialUpdateChecker::onPathLists);
}

void InitialUpdateChecker::download(Lines names, int percentOfAll, void (InitialUpdateChecker::*done)()) {
    cbInfo("Downloading " + std::to_string(names.size()) + " files");
    const std::size_t count = names.size();
    arrived_ = 0;
    batch_ = std::make_unique<BinBatchLoader>();
    batch_->progress = {this, "progress", [this, percentOfAll, count] {
                            cbPercent(static_cast<int>(percentOfAll * ++arrived_ / count));
                        }};
    batch_->complete = {this, done};
    batch_->ioError = batch_->securityError = {this, &InitialUpdateChecker::onFailure};
    batch_->load(urlBase_, std::move(names));
}

void InitialUpdateChecker::onPathLists() {
    const auto lists = std::move(batch_);
    std::set<std::string> paths;
    for (const auto& list : *lists->result()) {
        if (!store(list.resName, list.data)) return;
        for (auto& path : linesOf(list.data)) {
            if (mayBeStored(path)) {
                paths.insert(std::move(path));
            } else {
                stage::log(stage::LogLevel::warning, "The server offers a file with an unsafe path: " + path);
            }
        }
    }
    if (paths.empty()) return finish();
    download({paths.begin(), paths.end()}, 99, &InitialUpdateChecker::onFiles);
}

void InitialUpdateChecker::onFiles() {
    const auto files = std::move(batch_);
    for (const auto& file : *files->result()) {
        if (!store(file.resName, file.data)) return;
    }
    finish();
}

// What can't be stored, on a full disk for instance, leaves the old version in force.
bool InitialUpdateChecker::store(const std::string& path, const stage::Bytes& bytes) {
    const auto status = Files().write(path, bytes);
    if (status == FileStatus::refused) {
        stage::log(stage::LogLevel::warning, "The server's file can't have this path: " + path);
    } else if (status != FileStatus::done) {
        giveUp(UpdateProblem::storage, "The file can't be stored: " + path);
        return false;
    }
    return true;
}

// Without room for the list, the next start downloads the same again.
void InitialUpdateChecker::finish() {
    if (Files().write(versionPath(versionList), serverList_) != FileStatus::done) {
        stage::log(stage::LogLevel::warning, "The new version can't be noted.");
    }
    cbPercent(100);
}

}  // namespace talvek
