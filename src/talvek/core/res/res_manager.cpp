/*
 * Lends out images and motions from one map, in which each entry counts its users. The getters go
 * through reference, which loads on a miss, checks the kind, trims the map and counts the new
 * user; unloadRes takes one count back and drops the entry at zero. Callbacks for images wait in
 * waiting_ until onSettled hears that their picture is ready or has failed.
 */
#include "talvek/core/res/res_manager.h"

#include <algorithm>
#include <ranges>

#include "stage/errors.h"
#include "stage/files.h"
#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/util/utility.h"

namespace talvek {

ResManager& ResManager::instance() {
    return stage::World::current().get<ResManager>();
}

bool ResManager::checkRes(const std::string& url) const {
    if (url.empty()) return false;
    // The map answers first, and so also says yes to art held under a name that is no file.
    return resources_.contains(url) || stage::World::current().get<stage::Files>().exists(url);
}

// A user is counted only where a resource is returned. A caller that got null has nothing to give
// back through unloadRes.
template <class Load>
ResManager::ResourcePointer ResManager::reference(const std::string& key, Kind kind, Load&& load) {
    auto found = resources_.find(key);
    if (found == resources_.end()) {
        Resource loaded{kind};
        load(loaded);
        // A failed load isn't stored, so the next request for the key tries again.
        if (!loaded.picture && !loaded.motion) {
            Utility::warn(*this, "访问的资源不存在！ url = " + key);
            return nullptr;
        }
        found = resources_.emplace(key, std::make_shared<Resource>(std::move(loaded))).first;
    }
    // This copy keeps the resource alive: checkAndUnload may erase its entry, which also makes
    // `found` invalid.
    const ResourcePointer resource = found->second;
    if (resource->kind != kind) {
        // Both arrays are indexed by Kind and have to follow its order.
        static constexpr const char* names[] = {"ImageRes", "XMLRes", "MemImageRes"};
        static constexpr const char* uses[] = {"DisplayRes", "XMLRes", "MemImageRes"};
        Utility::warn(*this, std::string("加载失败！试图把：") + names[int(resource->kind)] + "，当做 " +
                                 uses[int(kind)] + " 使用。");
        return nullptr;
    }
    checkAndUnload();
    ++resource->counter;
    return resource;
}

ResManager::ImagePointer ResManager::getDisplayRes(const std::string& url, const Loaded& cb) {
    auto& world = stage::World::current();
    const auto resource = reference(url, Kind::ImageRes, [&](Resource& loaded) {
        if (world.get<stage::Files>().exists(url)) loaded.picture = world.get<stage::Pictures>().file(url);
    });
    if (!resource) return nullptr;
    auto image = stage::make<stage::Image>(resource->picture);
    if (cb) {
        // Queued before the picture is asked, so that onSettled finds the entry even if it is
        // called at once. The entry also keeps the image alive until then.
        waiting_.push_back({image, cb});
        resource->picture->whenSettled({this, &ResManager::onSettled});
    }
    return image;
}

// The newest first: what was asked for last is what the player looks at.
void ResManager::onSettled(stage::Picture& picture) {
    const auto isFilled = [&](const Waiting& waiting) { return waiting.image->picture().get() == &picture; };
    // Each round searches afresh, because a callback may ask for more art and so change waiting_.
    // The entry is taken out before its callback runs, so it is told once.
    while (true) {
        const auto last = std::ranges::find_if(waiting_ | std::views::reverse, isFilled);
        if (last == waiting_.rend()) return;
        const Waiting filled = std::move(*last);
        // A reverse iterator's base lies one element further on. For the last of three,
        // last.base() is the end, and the base of the next one is index 2, the element itself.
        waiting_.erase(std::next(last).base());
        stage::World::current().get<stage::Errors>().guard(picture.name(),
                                                           [&] { filled.callback(*filled.image); });
    }
}

MotionPointer ResManager::getXMLRes(const std::string& url) {
    const auto resource =
        reference(url, Kind::XMLRes, [&](Resource& loaded) { loaded.motion = Motion::file(url); });
    return resource ? resource->motion : nullptr;
}

ResManager::ImagePointer ResManager::getDispResByClassName(const std::string& name) {
    if (name.empty()) return nullptr;
    auto& world = stage::World::current();
    auto& pictures = world.get<stage::Pictures>();
    auto& symbols = world.get<stage::Symbols>();
    // "talvek.battle.res.WinTitle" becomes "WinTitle". Without a dot rfind gives npos, and npos +
    // 1 is 0, so the whole name stays.
    const std::string art = pictures.isKnown(name) ? name : name.substr(name.rfind('.') + 1);
    // The key is the full name, not the shortened one, so unloadRes has to be given the same name.
    const auto resource = reference(name, Kind::MemImageRes, [&](Resource& loaded) {
        if (pictures.isKnown(art)) {
            loaded.picture = pictures.named(art);
        } else if (symbols.isKnown(art)) {
            const auto symbol = symbols.create(art);
            loaded.picture = world.get<stage::Stage>().pictureOf(symbol, symbol->localBounds(), name);
        }
    });
    if (!resource) return nullptr;
    return pictures.isKnown(art) ? symbols.createPicture(art) : stage::make<stage::Image>(resource->picture);
}

void ResManager::unloadRes(const std::string& url) {
    const auto found = resources_.find(url);
    if (found == resources_.end()) {
        // An entry that checkAndUnload has dropped while in use ends up here too when it is given
        // back.
        Utility::debug(*this, "试图卸载不存在的资源：" + url);
    } else if (--found->second->counter <= 0) {
        resources_.erase(found);
    }
}

// What has just been loaded has no user yet, so it always goes; whoever asked for it has it all the same.
void ResManager::checkAndUnload() {
    if (resources_.size() <= MAX_RES_AMOUNT_CACHED) return;
    std::vector<int> counters;
    for (const auto& [key, resource] : resources_) counters.push_back(resource->counter);
    // With 101 entries the middle is index 50. If one counter is 0, sixty are 1 and forty are 3,
    // the middle value is 1, so 61 entries go and 40 stay. Ties go along with the middle: if all
    // counters are equal, the map is emptied.
    const auto middle = counters.begin() + std::ptrdiff_t(counters.size() / 2);
    std::ranges::nth_element(counters, middle);
    std::erase_if(resources_, [&](const auto& entry) { return entry.second->counter <= *middle; });
}

}  // namespace talvek
