#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "stage/image.h"
#include "talvek/core/display/animation/motion.h"

namespace talvek {

// The art and motions that screens borrow: card art and motions by the path of their file, shipped art by its
// name. It counts who still needs what, and keeps it at hand until the last one has given it back. What has
// been handed out stays usable in any case. It stands on the stage's pictures, which fill themselves when
// their file has been read.
class ResManager : public stage::Listener {
  public:
    static constexpr std::size_t MAX_RES_AMOUNT_CACHED = 100;  // with more, the less wanted half goes

    static ResManager& instance();

    using ImagePointer = std::shared_ptr<stage::Image>;
    // Told once the image shows its picture, or that the file holds no picture (its state is `failed` then).
    using Loaded = stage::Callback<void(stage::Image&)>;

    // Whether a file is there, so that callers can choose other art for a missing one.
    bool checkRes(const std::string& url) const;
    // Each gives null, and a warning in the log, when there is no such file or art.
    ImagePointer getDisplayRes(const std::string& url, const Loaded& cb = {});
    MotionPointer getXMLRes(const std::string& url);
    // Shipped art, or a symbol drawn into a picture. A name with a package, "talvek.battle.res.WinTitle",
    // also finds what is called by its last part alone.
    ImagePointer getDispResByClassName(const std::string& name);
    void unloadRes(const std::string& url);

  private:
    enum class Kind { ImageRes, XMLRes, MemImageRes };
    struct Resource {
        Kind kind;
        stage::PicturePointer picture;
        MotionPointer motion;
        int counter = 0;
    };
    using ResourcePointer = std::shared_ptr<Resource>;
    struct Waiting {
        ImagePointer image;
        Loaded callback;
    };

    // Counts one more user of what is held under the key, or of what `load` brings.
    template <class Load>
    ResourcePointer reference(const std::string& key, Kind kind, Load&& load);
    void checkAndUnload();
    void onSettled(stage::Picture& picture);

    std::unordered_map<std::string, ResourcePointer> resources_;
    std::vector<Waiting> waiting_;
};

}  // namespace talvek
