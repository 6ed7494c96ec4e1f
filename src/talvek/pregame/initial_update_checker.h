#pragma once

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "stage/bytes.h"
#include "stage/file_lock.h"
#include "stage/files.h"
#include "stage/http.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

class BinBatchLoader;

enum class UpdateProblem {
    connection,  // no server answers, or hardly sends anything
    room,        // the device is full
    storage,     // its disk can't be written to
};

// Keeps the installed game in step with the resource server before anybody logs in: is the program itself too
// old, and which files have changed since the last visit? Downloads go to the storage folder, where they
// stand in for installed files of the same path. The pre-game flow starts it and shows how far it is.
class InitialUpdateChecker : public stage::Listener {
  public:
    static constexpr int MAX_RECONNECT_TIME = 3;
    static constexpr double RECONNECT_INTERVAL = 3000;  // milliseconds
    static constexpr const char* VERSION_FOLDER = "versions/";
    static constexpr const char* localCodeVersionCacheFile = "codeVersion_tmp";  // the server's, as last seen
    static constexpr const char* localCodeVersionAppFile = "codeVersion";
    static constexpr const char* installedGameFile = "installed";  // the game that the downloads belong to

    static InitialUpdateChecker& instance();
    InitialUpdateChecker();

    stage::Callback<void(const std::string& note)> cbInfo;
    stage::Callback<void(int percent)> cbPercent;  // 100 once, when all is done
    stage::Callback<void()> cbCheckFinished;       // there is something to download
    stage::Callback<void(UpdateProblem problem, const std::string& reason)> cbError;

    // Fetches the code version. When a server doesn't answer, the backups are asked in their order.
    using Loaded = stage::Callback<void(const stage::Bytes& file)>;
    void checkCodeUpdate(const std::string& urlBase, Loaded fileLoadComplete,
                         std::vector<std::string> backupUrl = {});
    // Whether that file names a newer program for this channel than the one that runs.
    bool newCodeVersion(const stage::Bytes& file);

    // Downloads what has changed. A check that is still going on ends. While another window of the game
    // updates the same folder, this one waits for it.
    void checkGameUpdate(const std::string& urlBase);

    // A downloaded file turned out to be damaged. It goes, the installed one serves in its place, and the
    // next check fetches it again.
    void discard(const std::string& path);
    bool isDamaged() const { return isDamaged_; }  // since the last check began
    void forgetDamaged() { damaged_.clear(); }     // all downloads are gone

    const std::string& urlBase() const { return urlBase_; }  // ends in "/"; may have become a backup

  private:
    using Lines = std::vector<std::string>;

    void start(const std::string& urlBase, const char* fileName, Loaded loaded);
    void request();
    void onAnswer(stage::HttpAnswer& answer);
    void onFailure(const std::string& fileName, const stage::HttpAnswer& answer);
    void requestLater();
    void giveUp(UpdateProblem problem, const std::string& reason);

    void readInstalledCodeVersion();
    bool isStorageOurs();
    void readLocalVersions();
    void onVersionList(const stage::Bytes& file);
    void download(Lines names, int percentOfAll, void (InitialUpdateChecker::*done)());
    void onPathLists();
    void downloadFiles();
    void onFiles();
    bool isStored(stage::FileStatus status, const std::string& path);
    void finish();

    // Damaged files that turn up while the game is played are fetched at once.
    void onDamagedFile(const std::string& path);
    void mend();
    void onMended();
    void removeDamaged(const std::string& path);
    void readDamaged();
    void noteDamaged() const;

    std::string urlBase_;
    std::vector<std::string> backups_;
    std::size_t nextBackup_ = 0;  // a server that has failed stays behind for the whole run

    // The version file that is being fetched.
    const char* fileName_ = "";
    Loaded loaded_;
    int reRequests_ = 0;
    double patience_ = 4000;  // with a silent server, in milliseconds
    stage::Http::Request request_ = 0;
    GlobalTimer::Id retry_ = 0;
    std::optional<stage::FileLock> lock_;  // on the storage folder, while it is updated

    Lines codeVersion_, localVersions_;
    bool isDamaged_ = false;
    std::set<std::string> damaged_;  // files that are gone and wait to be fetched again; kept over a restart
    stage::Bytes serverList_;        // of versions, as it came
    Lines wantedVersions_;
    std::set<std::string> wantedFiles_;
    Lines newFiles_;               // those of them that take their places together
    std::string newFilesVersion_;  // to which what waits in the download folder belongs
    std::unique_ptr<BinBatchLoader> batch_, mending_;
    std::set<std::string> mended_;  // each is tried only once a run
    std::size_t arrived_ = 0;
};

}  // namespace talvek
