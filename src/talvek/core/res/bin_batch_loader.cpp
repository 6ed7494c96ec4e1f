/*
 * Moves a limited set of HTTP requests along one growing list. startNext fills the free slots from
 * next_ on; onAnswer stores the bytes or appends the name for another try, frees its slot and
 * calls startNext again. storeIn and mostBytes are read as each request starts, so they have to be
 * set before load.
 */
#include "talvek/core/res/bin_batch_loader.h"

#include "stage/digest.h"
#include "stage/http.h"
#include "stage/world.h"
#include "talvek/core/util/utility.h"

namespace talvek {

std::string BinBatchLoader::placeIn(const std::string& folder, const std::string& name) {
    // The digest stands in for the name, so that slashes in it make no subfolders and the same
    // name leads to the same place again.
    return folder + "/" + stage::md5Text(name);
}

void BinBatchLoader::load(std::string urlBase, std::vector<std::string> list, unsigned maxConcurrentNum) {
    urlBase_ = std::move(urlBase);
    list_ = std::move(list);
    mostAtOnce_ = maxConcurrentNum;
    startNext();
}

const std::vector<BinBatchLoaderInfo>* BinBatchLoader::result() const {
    // Not null means only that each request has been started. Those under way may still add files,
    // or queue one again, which makes this null once more.
    return next_ < list_.size() ? nullptr : &result_;
}

void BinBatchLoader::startNext() {
    auto& http = stage::World::current().get<stage::Http>();
    while (next_ < list_.size() && loading_ < mostAtOnce_) {
        const std::string name = list_[next_++];
        const std::string file = storeIn.empty() ? "" : placeIn(storeIn, name);
        ++loading_;
        http.get(
            Utility::createURLRequestNoCache(urlBase_ + stage::nameInAddress(name)),
            {this, name, [this, name, file](stage::HttpAnswer& answer) { onAnswer(name, file, answer); }},
            {.file = file, .mostBytes = mostBytes});
    }
}

void BinBatchLoader::onAnswer(const std::string& name, const std::string& file, stage::HttpAnswer& answer) {
    using Outcome = stage::HttpAnswer::Outcome;
    // Whoever is told may let go of this loader.
    const auto [whenLoaded, whenComplete] = std::pair(progress, complete);
    const auto whenFailed = answer.outcome == Outcome::notAllowed ? securityError : ioError;

    if (answer.outcome == Outcome::loaded) {
        result_.push_back({urlBase_, name, std::move(answer.bytes), file});
    } else if (answer.outcome == Outcome::failed && retries_[name] < maxRetryCount) {
        ++retries_[name];
        list_.push_back(name);
    } else {
        // A file that is given up goes on counting as loading, so the list is never complete.
        return whenFailed(name, answer);
    }
    --loading_;
    startNext();
    if (answer.outcome != Outcome::loaded) return;
    // Read after the refill, so zero means that nothing is queued either, and before whenLoaded,
    // after which no member may be touched.
    const bool isLast = loading_ == 0;
    whenLoaded();
    if (isLast) whenComplete();
}

}  // namespace talvek
