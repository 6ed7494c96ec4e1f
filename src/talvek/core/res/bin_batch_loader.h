#pragma once

#include <map>
#include <string>
#include <vector>

#include "stage/bytes.h"
#include "stage/callback.h"

namespace stage {
struct HttpAnswer;
}

namespace talvek {

// One downloaded file. The name comes from a server, so it is no path yet: Files checks it.
struct BinBatchLoaderInfo {
    std::string urlBase;
    std::string resName;
    stage::Bytes data;
    std::string file;  // in place of the data, where the loader was asked to store it
};

// Downloads a list of files from the resource server, several at a time: what the updater lacks, or the
// pieces of a font. A file that fails is tried again behind the others. Each loader serves one list, and its
// owner keeps it until the end.
class BinBatchLoader : public stage::Listener {
  public:
    int maxRetryCount = 2;
    // Files that may be too large for the memory go into this folder of the storage, each to its own place.
    std::string storeIn;
    static std::string placeIn(const std::string& folder, const std::string& name);
    std::size_t mostBytes = 0;  // of each file otherwise; 0 is what any download may have
    // For files that only name others. More would fill the memory once it is taken apart.
    static constexpr std::size_t longestList = 1 << 20;

    stage::Callback<void()> progress;  // a file has been loaded
    stage::Callback<void()> complete;  // right after the last one's progress
    // A file is given up, so `complete` won't come; the others still load.
    using Failed = stage::Callback<void(const std::string& name, const stage::HttpAnswer& answer)>;
    Failed ioError;
    Failed securityError;  // the address is no web address

    void load(std::string urlBase, std::vector<std::string> list, unsigned maxConcurrentNum = 5);

    // The files in the order in which they arrived. Null while a file is still queued.
    const std::vector<BinBatchLoaderInfo>* result() const;

  private:
    void startNext();
    void onAnswer(const std::string& name, const std::string& file, stage::HttpAnswer& answer);

    std::string urlBase_;
    std::vector<std::string> list_;  // with those to be tried again
    std::size_t next_ = 0;
    unsigned loading_ = 0, mostAtOnce_ = 0;
    std::map<std::string, int> retries_;
    std::vector<BinBatchLoaderInfo> result_;
};

}  // namespace talvek
