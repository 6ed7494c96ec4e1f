#include "talvek/pregame/initial_update_checker.h"

#include <algorithm>
#include <set>

#include "stage/damaged_files.h"
#include "stage/digest.h"
#include "stage/log.h"
#include "stage/picture.h"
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
constexpr const char* versionDigests = "version_digests";
constexpr const char* damagedFiles = "damaged";
// Where downloads wait until all have arrived.
constexpr const char *downloadFolder = "downloads", *mendFolder = "mended";

constexpr double mostPatience = 16'000;
constexpr std::chrono::milliseconds waitForOthers(200);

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

// Calls back with each folder on the way to the path, until it gives true. False when it never did.
template <class Condition>
bool anyFolderOf(const std::string& path, Condition condition) {
    for (auto end = path.find('/'); end != std::string::npos; end = path.find('/', end + 1)) {
        if (condition(path.substr(0, end))) return true;
    }
    return false;
}

bool isVersionFile(const std::string& path) {
    return path.starts_with(InitialUpdateChecker::VERSION_FOLDER);
}

// The names come from a server over a plain connection. They may neither lead out of the storage folder nor
// replace what the player has stored himself or what says which versions are there. Null when all is well.
const char* reasonNotToStore(const std::string& path) {
    const Files files;
    if (path.starts_with(Properties::FILE_NAME)) return "it belongs to the player";
    for (const char* own :
         {versionList, newVersionList, versionDigests, damagedFiles,
          InitialUpdateChecker::localCodeVersionCacheFile, InitialUpdateChecker::installedGameFile}) {
        if (path == versionPath(own)) return "the client writes it itself";
    }
    if (files.locate(path, Files::Folder::storage).status == FileStatus::refused) return "the path is unsafe";
    if (files.isFolder(path)) return "this is a folder";
    const auto isInTheWay = [&](const std::string& folder) {
        return isVersionFile(folder) && files.exists(folder, Files::Folder::storage);
    };
    return anyFolderOf(path, isInTheWay) ? "a version file stands in the way" : nullptr;
}

// A file where a folder has to be is there by mistake.
void makeWayFor(const std::string& path) {
    anyFolderOf(path, [](const std::string& folder) {
        if (!isVersionFile(folder) && Files().exists(folder, Files::Folder::storage)) Files().remove(folder);
        return false;
    });
}

void logSkipped(const std::string& path, const char* reason) {
    stage::log(stage::LogLevel::warning, "The server offers " + path + ", which is skipped: " + reason);
}

}  // namespace

InitialUpdateChecker& InitialUpdateChecker::instance() {
    return stage::World::current().get<InitialUpdateChecker>();
}

InitialUpdateChecker::InitialUpdateChecker() {
    stage::World::current().get<stage::DamagedFiles>().found = {this, &InitialUpdateChecker::onDamagedFile};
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
    request_ = http().get(url, {this, &InitialUpdateChecker::onAnswer},
                          {.longestSilence = patience_, .mostBytes = BinBatchLoader::longestList});
}

void InitialUpdateChecker::onAnswer(stage::HttpAnswer& answer) {
    if (answer.outcome == stage::HttpAnswer::Outcome::loaded) {
        const Loaded loaded = loaded_;  // it may start another check
        loaded(answer.bytes);
    } else {
        onFailure(fileName_, answer);
    }
}

void InitialUpdateChecker::onFailure(const std::string& fileName, const stage::HttpAnswer& answer) {
    using Outcome = stage::HttpAnswer::Outcome;
    const std::string reason = fileName + ": " + answer.reason;
    const auto outcome = answer.outcome;
    if (answer.status == 404 && damaged_.erase(fileName) > 0) noteDamaged();  // it has been withdrawn
    batch_.reset();
    if (outcome == Outcome::noRoom) return giveUp(UpdateProblem::room, reason);
    if (outcome == Outcome::notStored) return giveUp(UpdateProblem::storage, reason);
    const bool mayRecover = outcome != Outcome::tooSlow && outcome != Outcome::tooLarge;
    if (mayRecover && reRequests_ < MAX_RECONNECT_TIME) return requestLater();
    if (nextBackup_ < backups_.size()) {
        urlBase_ = backups_[nextBackup_++];
        reRequests_ = 0;
        return requestLater();
    }
    // All are out of reach, so it isn't their fault. The line may delay everything by some seconds.
    nextBackup_ = 0;
    patience_ = std::min(2 * patience_, mostPatience);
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
    lock_.reset();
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
    GlobalTimer::instance().removeCallback(retry_);
    if (!isStorageOurs()) {  // another window updates these files, and leaves less to do
        retry_ =
            GlobalTimer::instance().addCallback({this, "wait", [this, urlBase] { checkGameUpdate(urlBase); }},
                                                waitForOthers.count(), GlobalTimer::Repeat::once);
        return;
    }
    backups_.clear();
    isDamaged_ = false;
    batch_.reset();
    mending_.reset();
    Files().remove(mendFolder);
    readLocalVersions();
    readDamaged();
    start(urlBase, versionList, {this, &InitialUpdateChecker::onVersionList});
}

// The clock of a game that is played by steps would outrun the other window, so that one waits in real time.
bool InitialUpdateChecker::isStorageOurs() {
    const auto& settings = stage::World::current().settings;
    const bool isStepped = settings.audience != stage::WorldSettings::Audience::player;
    if (!lock_) lock_.emplace(settings.storage / "", isStepped ? waitForOthers : std::chrono::milliseconds());
    if (lock_->isTaken()) lock_.reset();
    return lock_.has_value();
}

// With a damaged list there would never be an update again, since a server has nothing for a version that it
// doesn't know. Without one, all that has come since the installation is fetched again.
void InitialUpdateChecker::readLocalVersions() {
    Files files;
    const std::string path = versionPath(versionList);
    const auto stored = files.readText(path, Files::Folder::storage);
    const auto digests = files.readText(versionPath(versionDigests), Files::Folder::storage);
    if (stored && digests && digests->find(stage::md5Text(*stored)) == std::string::npos) {
        stage::log(stage::LogLevel::warning, "The list of versions is damaged; they are fetched again.");
        files.remove(path);
    }
    const auto list = files.readText(path);
    if (list) localVersions_ = Utility::resolveResList(*list);
}

void InitialUpdateChecker::onVersionList(const stage::Bytes& file) {
    serverList_ = file;
    makeWayFor(versionPath(newVersionList));
    Files().write(versionPath(newVersionList), file);
    const Lines server = linesOf(file);
    if (!server.empty()) Constant::run().VERSION_ID = server.back();
    const auto& version = Constant::run().VERSION_ID;
    if (std::exchange(newFilesVersion_, version) != version) Files().remove(downloadFolder);

    auto first = server.begin();
    if (!localVersions_.empty()) {
        first = std::ranges::find(server, localVersions_.back());
        if (first == server.end()) {  // this server doesn't know what is installed, so it has nothing for it
            lock_.reset();
            cbPercent(100);
            return;
        }
        ++first;
    }
    wantedFiles_ = damaged_;
    wantedVersions_.assign(first, server.end());
    if (wantedVersions_.empty() && wantedFiles_.empty()) return finish();
    cbCheckFinished();
    if (wantedVersions_.empty()) return downloadFiles();
    Lines lists;
    for (const auto& version : wantedVersions_) lists.push_back(versionPath(version));
    download(std::move(lists), 10, &InitialUpdateChecker::onPathLists);
}

void InitialUpdateChecker::download(Lines names, int percentOfAll, void (InitialUpdateChecker::*done)()) {
    cbInfo("Downloading " + std::to_string(names.size()) + " files");
    const std::size_t count = names.size();
    arrived_ = 0;
    batch_ = std::make_unique<BinBatchLoader>();
    if (done == &InitialUpdateChecker::onFiles) {
        batch_->storeIn = downloadFolder;
    } else {
        batch_->mostBytes = BinBatchLoader::longestList;
    }
    batch_->progress = {this, "progress", [this, percentOfAll, count] {
                            cbPercent(static_cast<int>(percentOfAll * ++arrived_ / count));
                        }};
    batch_->complete = {this, done};
    batch_->ioError = batch_->securityError = {this, &InitialUpdateChecker::onFailure};
    batch_->load(urlBase_, std::move(names));
}

void InitialUpdateChecker::onPathLists() {
    const auto lists = std::move(batch_);
    for (const auto& list : *lists->result()) {
        if (const auto* const reason = reasonNotToStore(list.resName)) {
            logSkipped(list.resName, reason);
        } else if (!isStored(Files().write(list.resName, list.data), list.resName)) {
            return;
        }
        for (auto& path : linesOf(list.data)) wantedFiles_.insert(std::move(path));
    }
    downloadFiles();
}

// What had arrived before an interruption isn't fetched again.
void InitialUpdateChecker::downloadFiles() {
    newFiles_.clear();
    Lines missing;
    for (const auto& path : wantedFiles_) {
        const auto below = wantedFiles_.lower_bound(path + "/");
        const bool isFolderOfOthers = below != wantedFiles_.end() && below->starts_with(path + "/");
        const auto* const reason = isFolderOfOthers ? "this is a folder" : reasonNotToStore(path);
        if (reason) {
            logSkipped(path, reason);
            continue;
        }
        newFiles_.push_back(path);
        const auto arrived = BinBatchLoader::placeIn(downloadFolder, path);
        if (!Files().exists(arrived, Files::Folder::storage)) missing.push_back(path);
    }
    if (missing.empty()) return onFiles();
    download(std::move(missing), 99, &InitialUpdateChecker::onFiles);
}

// Only now that all are here do they take their places.
void InitialUpdateChecker::onFiles() {
    batch_.reset();
    for (const auto& path : newFiles_) {
        makeWayFor(path);
        if (!isStored(Files().move(BinBatchLoader::placeIn(downloadFolder, path), path), path)) return;
        stage::World::current().get<stage::Pictures>().reread(path);
    }
    Files().remove(downloadFolder);
    for (const auto& path : wantedFiles_) damaged_.erase(path);
    noteDamaged();
    mend();  // what has turned up meanwhile
    finish();
}

// What can't be stored leaves the old version in force.
bool InitialUpdateChecker::isStored(FileStatus status, const std::string& path) {
    if (status == FileStatus::done) return true;
    const bool isFull = status == FileStatus::full;
    giveUp(isFull ? UpdateProblem::room : UpdateProblem::storage, "The file can't be stored: " + path);
    return false;
}

// Without room for the list, the next start downloads the same again. The digest of the old one stays beside
// the new one's, so that the file is in order whichever of them a sudden end leaves.
void InitialUpdateChecker::finish() {
    Files files;
    const std::string path = versionPath(versionList);
    const std::string_view list(reinterpret_cast<const char*>(serverList_.data()), serverList_.size());
    const auto before = files.readText(path, Files::Folder::storage);
    if (before != list) {
        const std::string digests =
            stage::md5Text(list) + "\n" + (before ? stage::md5Text(*before) + "\n" : std::string());
        if (files.write(versionPath(versionDigests), digests) != FileStatus::done ||
            files.write(path, list) != FileStatus::done) {
            stage::log(stage::LogLevel::warning, "The new version can't be noted.");
        }
    }
    lock_.reset();
    cbPercent(100);
}

// ---------------------------------------------------------------- damaged files

void InitialUpdateChecker::discard(const std::string& path) {
    removeDamaged(path);
    isDamaged_ = true;
}

// Others may still wait since an earlier run.
void InitialUpdateChecker::removeDamaged(const std::string& path) {
    Files().remove(path);
    readDamaged();
    damaged_.insert(path);
    noteDamaged();
}

void InitialUpdateChecker::readDamaged() {
    const auto list = Files().readText(versionPath(damagedFiles), Files::Folder::storage);
    for (auto& path : Utility::resolveResList(list.value_or(""))) damaged_.insert(std::move(path));
}

void InitialUpdateChecker::noteDamaged() const {
    if (damaged_.empty()) {
        Files().remove(versionPath(damagedFiles));
        return;
    }
    std::string list;
    for (const auto& path : damaged_) list += path + "\n";
    Files().write(versionPath(damagedFiles), list);
}

void InitialUpdateChecker::onDamagedFile(const std::string& path) {
    if (!Files().exists(path, Files::Folder::storage)) return;  // it is an installed one
    stage::log(stage::LogLevel::warning, path + " is damaged and fetched again.");
    removeDamaged(path);
    stage::World::current().get<stage::Pictures>().reread(path);
    mend();
}

void InitialUpdateChecker::mend() {
    if (mending_ || batch_ || urlBase_.empty()) return;
    Lines names;
    std::ranges::set_difference(damaged_, mended_, std::back_inserter(names));
    if (names.empty()) return;
    mended_.insert(names.begin(), names.end());
    mending_ = std::make_unique<BinBatchLoader>();
    mending_->storeIn = mendFolder;
    mending_->complete = {this, &InitialUpdateChecker::onMended};
    mending_->ioError = mending_->securityError = {this, "give up", [this](const auto&, const auto&) {
                                                       mending_.reset();  // the next check fetches them
                                                   }};
    mending_->load(urlBase_, std::move(names));
}

void InitialUpdateChecker::onMended() {
    const auto files = std::move(mending_);
    for (const auto& file : *files->result()) {
        if (Files().move(file.file, file.resName) != FileStatus::done) continue;
        damaged_.erase(file.resName);
        stage::World::current().get<stage::Pictures>().reread(file.resName);
    }
    Files().remove(mendFolder);
    noteDamaged();
    mend();
}

}  // namespace talvek
