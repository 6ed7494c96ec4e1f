/*
 * Turns art into textures without holding up the game: request() queues a job, threads read and
 * draw it into pixels, and poll() uploads the outcome on the game's thread. A picture keeps an
 * entry for each size asked for, plain and grey apart; one without a texture is under way or has
 * failed. Picture::texture() chooses among the entries and asks for a better one. A result counts
 * only while the picture still has the source its job was given, so reread() makes older work
 * void. serve() must have brought a painter before fromPixels() is called.
 */
#include "stage/picture.h"

#include <condition_variable>
#include <deque>
#include <fstream>
#include <mutex>
#include <thread>

#include "stage/awaited_pictures.h"
#include "stage/bitmap.h"
#include "stage/damaged_files.h"
#include "stage/errors.h"
#include "stage/files.h"
#include "stage/image.h"
#include "stage/log.h"
#include "stage/picture_source.h"
#include "stage/world.h"

namespace stage {

// askedFor repeats the job's scale bit for bit, since poll() finds the picture's entry by exact
// comparison.
struct Pictures::Result {
    std::weak_ptr<Picture> picture;
    std::shared_ptr<const PictureSource> source;
    bool grey = false;
    double askedFor = 0;
    DrawnPicture drawn;
    std::string error;
};

// Threads that read and draw, and never touch a node or the graphics card.
struct Pictures::Workers {
    struct Job {
        std::weak_ptr<Picture> picture;
        std::shared_ptr<const PictureSource> source;
        double scale = 1;
        bool grey = false;
    };

    // Starts the threads with the first job: many runs never have one.
    void start() {
        // This may be 0 when the number isn't known. The clamp makes that 3, so there are at least
        // two threads and at most four.
        const unsigned processors = std::thread::hardware_concurrency();
        for (unsigned i = 0; i < std::clamp(processors, 3u, 5u) - 1; ++i)
            threads.emplace_back([this] { work(); });
    }
    ~Workers() {
        {
            // Without the mutex a thread about to sleep could miss the flag and the wake-up, and
            // join() would wait for ever. Waiting jobs are dropped, but one being drawn is
            // finished first.
            const std::lock_guard lock(mutex);
            ending = true;
            jobs.clear();
        }
        wake.notify_all();
        for (auto& thread : threads) thread.join();
    }

    void work() {
        std::unique_lock lock(mutex);
        while (true) {
            wake.wait(lock, [this] { return ending || !jobs.empty(); });
            if (ending) return;
            Job job = std::move(jobs.front());
            jobs.pop_front();
            lock.unlock();
            Result result{job.picture, job.source, job.grey, job.scale, {}, {}};
            // A picture that nobody holds any more isn't drawn, but its empty result still goes
            // back, because poll() counts underWay down by results.
            if (!job.picture.expired()) draw(job, result);
            lock.lock();
            results.push_back(std::move(result));
        }
    }

    static void draw(const Job& job, Result& result) {
        try {
            Bytes read;
            if (!job.source->path.empty()) {
                std::ifstream file(job.source->path, std::ios::binary);
                read.assign(std::istreambuf_iterator<char>(file), {});
                if (!file) throw std::runtime_error("the file can't be read");
            }
            const Bytes& bytes = job.source->path.empty() ? job.source->bytes : read;
            result.drawn = drawPicture(bytes, job.source->scale, job.scale, job.grey);
        } catch (const std::exception& error) {
            // An exception that left the thread would end the program, so it travels as text and
            // poll() logs it.
            result.error = error.what();
        }
    }

    // Guards jobs, results and ending. The list of threads is used without it, by the game's
    // thread alone.
    std::mutex mutex;
    std::condition_variable wake;
    std::deque<Job> jobs;
    std::vector<Result> results;
    bool ending = false;
    int underWay = 0;  // only the game's thread counts
    std::vector<std::thread> threads;
};

// ---------------------------------------------------------------- one picture

Picture::~Picture() = default;

void Picture::whenSettled(Callback<void(Picture&)> callback) {
    if (state_ == State::loading) {
        waiting_.push_back(std::move(callback));
    } else {
        callback(*this);
    }
}

void Picture::settle(State state) {
    // State first, then the list is emptied, then the calls: a callback that uses whenSettled()
    // again is answered at once and doesn't grow the list being walked.
    state_ = state;
    const auto waiting = std::exchange(waiting_, {});
    for (const auto& callback : waiting) {
        World::current().get<Errors>().guard("picture " + name_, [&] { callback(*this); });
    }
}

TexturePointer Picture::texture(double scale, bool grey) {
    scale = std::min(scale, sharpest_);
    auto& sizes = grey ? grey_ : plain_;
    auto found = best(sizes, scale);
    if (found && source_ && pictures_->painter_ && !pictures_->painter_->holds(found)) {
        // Entries without a texture stay, because poll() expects to find those whose jobs are
        // under way.
        std::erase_if(sizes, [](const Drawn& size) { return size.texture != nullptr; });
        found = nullptr;
    }
    const bool canDraw = !pictures_->painter_ || pictures_->painter_->hasRenderer();
    if (source_ && state_ != State::failed && canDraw) {
        const double has = found ? found->scale : 0;
        // What begins very small will soon grow.
        const double wanted = !found && scale < pictures_->scale_ * 0.35 ? pictures_->scale_ : scale;
        // With a texture of scale 2, a wish above 2.2 or below 0.9 asks for another. Without a
        // texture, has is 0 and any positive scale asks. Asking every frame is fine, since
        // request() ignores sizes that have an entry.
        if (scale > has * 1.1 || scale < has * 0.45) pictures_->request(*this, wanted, grey);
    }
    if (!found && grey) found = best(plain_, scale);
    if (!found && state_ != State::failed) World::current().get<AwaitedPictures>().isMissing();
    return found;
}

// The smallest that is large enough, or else the largest. A size that nothing has shown for a while goes.
TexturePointer Picture::best(Sizes& sizes, double scale) {
    const int frame = pictures_->painter_ ? pictures_->painter_->frame() : 0;
    Drawn* best = nullptr;
    for (Drawn& size : sizes) {
        if (!size.texture) continue;
        const double has = size.texture->scale, before = best ? best->texture->scale : 0;
        // While the choice so far is too small, a larger one wins; once it is large enough within
        // a tenth, only a smaller one that also is replaces it. Of 1, 2 and 4 for a scale of 2.1,
        // 1 gives way to 2, which reaches 2.2, and 4 is passed over.
        if (before * 1.1 < scale ? has > before : has * 1.1 >= scale && has < before) best = &size;
    }
    if (!best) return nullptr;
    best->lastFrame = frame;
    // Copied before the clean-up, because erase_if shifts the elements that best points into.
    const auto found = best->texture;
    if (sizes.size() > 1) {
        // The chosen entry carries the current frame and entries under way have no texture, so
        // neither goes.
        std::erase_if(sizes, [&](const Drawn& size) { return size.texture && frame - size.lastFrame > 60; });
    }
    return found;
}

// ---------------------------------------------------------------- all pictures

Pictures::Pictures() : workers_(std::make_unique<Workers>()) {}
// Destroying the workers joins their threads, so this can wait for a drawing to finish.
Pictures::~Pictures() = default;

void Pictures::serve(Painter* painter, double scale) {
    painter_ = painter;
    scale_ = scale;
}

// Rounds the scale to steps of half a doubling, a factor of about 1.41, counted from scale_, and
// queues a job. With scale_ 2 and detail_ 1, a wish for 2.1 gives log2(1.05) * 2 - 0.27 = -0.13,
// rounded up to step 0, so 2. A wish for 2.5 gives 0.37, so step 1 and about 2.83, if the picture
// is small enough.
void Pictures::request(Picture& picture, double scale, bool grey) {
    // Sizes come in steps, so that a picture that grows and shrinks isn't drawn anew all the time; a screen
    // at rest has exactly the size it needs. A tenth too small is near enough.
    const double steps = std::ceil(std::log2(scale / scale_) * 2 - 0.27);
    // Mist or light that is stretched far beyond the screen gains nothing from more pixels than the screen
    // has.
    const double stepsToFillScreen = std::log2(640 * 960 / std::max(picture.width_ * picture.height_, 1.0));
    // The logarithm of an area is twice that of a side, so it counts in the same half doublings.
    // 320 by 480 units give log2(4) = 2 steps, which doubles each side; 640 by 960 or more gives
    // none. Six steps, eight times the side, are the limit, which a picture of unknown size gets
    // too.
    const double most = std::clamp(std::ceil(stepsToFillScreen), 0.0, 6.0);
    scale = detail_ * scale_ * std::exp2(std::clamp(steps, -8.0, most) / 2);
    auto& sizes = grey ? picture.grey_ : picture.plain_;
    // Exact comparison works because equal steps compute the same number. This also ends repeated
    // asking when the limit or detail_ keeps textures smaller than texture() wants.
    if (std::ranges::find(sizes, scale, &Picture::Drawn::askedFor) != sizes.end()) return;
    // poll() relies on finding this entry. Whoever removes it while the job is under way must give
    // the picture another source as well.
    sizes.push_back({scale});
    if (workers_->threads.empty()) workers_->start();
    ++workers_->underWay;
    {
        const std::lock_guard lock(workers_->mutex);
        // The job holds the picture weakly, so the queue keeps no unused art alive, and shares the
        // source, which reread() replaces rather than alters.
        workers_->jobs.push_back({picture.weak_from_this(), picture.source_, scale, grey});
    }
    workers_->wake.notify_one();
}

// For a player, art is drawn ahead of being shown. For others its size will do until then.
void Pictures::requestUnseen() {
    if (new_.empty()) return;
    const bool drawsAhead = World::current().settings.audience == WorldSettings::Audience::player;
    std::vector<PicturePointer> measured;
    std::erase_if(new_, [&](New& made) {
        const auto picture = made.picture.lock();
        if (!picture || !picture->plain_.empty() || !picture->grey_.empty()) return true;
        // The first poll only marks the picture. That leaves a frame in which whoever shows it can
        // ask for the size really needed.
        if (!std::exchange(made.hadItsFrame, true)) return false;
        // Without a width the header has told nothing, and only drawing will give the size.
        if (drawsAhead || picture->width_ <= 0) {
            request(*picture, scale_, false);
        } else {
            measured.push_back(picture);
        }
        return true;
    });
    // Settled after the walk, since a callback that makes a picture adds to new_, which must not
    // change during erase_if.
    for (const auto& picture : measured) picture->settle(Picture::State::ready);
}

bool Pictures::busy() const {
    return workers_->underWay > 0 || !new_.empty();
}

bool Pictures::poll() {
    const bool hadNew = !new_.empty();
    requestUnseen();
    std::vector<Result> results;
    {
        const std::lock_guard lock(workers_->mutex);
        // Swapping keeps the lock short; uploads and callbacks run without it.
        results.swap(workers_->results);
    }
    for (auto& result : results) {
        --workers_->underWay;
        const auto picture = result.picture.lock();
        if (!picture || picture->source_ != result.source) continue;
        if (!result.error.empty()) {
            log(LogLevel::warning, "Picture " + picture->name_ + ": " + result.error);
            // This call may give the picture another source. The old result must then neither
            // touch the new sizes nor settle the picture as failed.
            if (!result.source->path.empty()) World::current().get<DamagedFiles>().found(picture->name_);
            if (picture->source_ != result.source) continue;  // another file stands in
        }
        auto& sizes = result.grey ? picture->grey_ : picture->plain_;
        const auto size = std::ranges::find(sizes, result.askedFor, &Picture::Drawn::askedFor);
        // After an error the entry stays without a texture, so request() won't queue the same size
        // again.
        if (result.error.empty()) {
            picture->width_ = result.drawn.size.width;
            picture->height_ = result.drawn.size.height;
        }
        if (!painter_) {
            sizes.erase(size);  // it is asked for again once there is a window
        } else if (result.error.empty()) {
            try {
                size->texture =
                    painter_->droppable(painter_->upload(result.drawn.pixels, result.drawn.scale));
                // Otherwise the entry would count as unseen since frame 0, and best() could drop
                // it before it is first shown.
                size->lastFrame = painter_->frame();
                // A bitmap asked for at 4 may come back at 2. texture() then lowers later wishes
                // to 2, which this texture meets, and the asking ends.
                if (result.drawn.scale < result.askedFor * 0.99) picture->sharpest_ = result.drawn.scale;
            } catch (const std::exception& error) {
                result.error = error.what();
                log(LogLevel::warning, "Picture " + picture->name_ + ": " + result.error);
            }
        }
        for (Image* image : picture->shownBy_) image->pictureChanged();
        // Further sizes of a picture that is already ready leave its state alone, even when they
        // fail.
        if (picture->state_ == Picture::State::loading) {
            picture->settle(result.error.empty() ? Picture::State::ready : Picture::State::failed);
        }
    }
    return hadNew || !results.empty();
}

// Takes over the name from an earlier picture, which lives on with those who hold it. With a
// source the picture stays loading and waits in new_; without one it is ready and empty, and the
// caller sets what differs.
PicturePointer Pictures::make(std::string name, std::shared_ptr<PictureSource> source) {
    auto picture = std::make_shared<Picture>();
    picture->pictures_ = this;
    picture->name_ = std::move(name);
    known_[picture->name_] = picture;
    if (!source) {
        picture->state_ = Picture::State::ready;
        return picture;
    }
    Bytes head(source->bytes.begin(),
               source->bytes.begin() + ptrdiff_t(std::min<size_t>(source->bytes.size(), 4096)));
    if (!source->path.empty()) {
        std::ifstream file(source->path, std::ios::binary);
        head.resize(2048);
        file.read(reinterpret_cast<char*>(head.data()), ptrdiff_t(head.size()));
        // Cut to what was read, so that the zeros after a short file don't pass for its content.
        head.resize(size_t(file.gcount()));
    }
    if (const auto size = sizeFromHeader(head)) {
        // A bitmap 200 pixels wide with scale 2 is 100 units wide.
        picture->width_ = size->width / source->scale;
        picture->height_ = size->height / source->scale;
    }
    picture->source_ = std::move(source);
    new_.push_back({picture});
    return picture;
}

static std::shared_ptr<PictureSource> fileSource(const FileVersion& version, double scale) {
    auto source = std::make_shared<PictureSource>();
    source->path = version.place.string();
    source->version = version;
    source->scale = scale;
    return source;
}

PicturePointer Pictures::file(std::string_view path, double scale) {
    std::string name(path);
    const auto version = FileVersion::of(path);
    const auto known = known_[name].lock();
    // A picture without a source is compared as an empty version. The scale isn't compared: a
    // known, unchanged picture keeps the one it was made with.
    if (known && version == (known->source_ ? known->source_->version : FileVersion())) return known;
    if (version.place.empty()) {
        auto picture = make(std::move(name), nullptr);
        picture->state_ = Picture::State::failed;
        log(LogLevel::warning, "There is no picture " + picture->name_);
        return picture;
    }
    return make(std::move(name), fileSource(version, scale));
}

void Pictures::rereadAll() {
    artFound_ = false;
    for (const auto& [name, held] : known_) {
        const auto picture = held.lock();
        // reread() only looks names up in known_; adding one there could upset this loop.
        if (picture && picture->source_ && !picture->source_->path.empty()) reread(name);
    }
}

void Pictures::reread(const std::string& path) {
    if (path.starts_with("art/")) artFound_ = false;
    const auto known = known_.find(path);
    const auto picture = known == known_.end() ? nullptr : known->second.lock();
    const auto version = FileVersion::of(path);
    // When the file is gone, the picture keeps what it showed last.
    if (!picture || version.place.empty()) return;
    const auto& before = picture->source_;
    if (before && before->version == version) return;
    // before refers to source_ itself, so the scale is read before the assignment replaces it.
    picture->source_ = fileSource(version, before ? before->scale : 1);
    // Callbacks still in waiting_ will hear of the new file's outcome. Until then texture() gives
    // null, as both lists are emptied.
    picture->state_ = Picture::State::loading;
    picture->plain_.clear();
    picture->grey_.clear();
    picture->sharpest_ = 1e9;
    request(*picture, scale_, false);
}

PicturePointer Pictures::fromBytes(std::string name, Bytes bytes, double scale) {
    const auto known = known_[name].lock();
    if (known && known->source_ && known->source_->bytes == bytes && known->source_->scale == scale)
        return known;
    auto source = std::make_shared<PictureSource>();
    source->bytes = std::move(bytes);
    source->scale = scale;
    return make(std::move(name), std::move(source));
}

PicturePointer Pictures::fromPixels(std::string name, const Pixels& pixels, double scale) {
    if (!painter_) throw std::logic_error("Pictures need a stage");
    Pixels bordered(pixels.width + 2 * Painter::border, pixels.height + 2 * Painter::border);
    copyPixels(pixels, bordered, Painter::border, Painter::border);
    auto picture = awaited(std::move(name), pixels.width / scale, pixels.height / scale);
    fill(*picture, painter_->upload(bordered, scale));
    // Neither texture goes through droppable(), because without a source nothing could draw it
    // again.
    picture->grey_ = {{0, painter_->upload(bordered.greyed(), scale)}};
    return picture;
}

PicturePointer Pictures::awaited(std::string name, double width, double height) {
    auto picture = make(std::move(name), nullptr);
    // make() has set it to ready; loading lets whenSettled() wait for fill().
    picture->state_ = Picture::State::loading;
    picture->width_ = width;
    picture->height_ = height;
    return picture;
}

void Pictures::fill(Picture& picture, TexturePointer texture) {
    // Noted before the next line moves the texture away. A null texture means that the drawing
    // failed.
    const bool isDrawn = texture != nullptr;
    picture.plain_ = {{0, std::move(texture)}};
    for (Image* image : picture.shownBy_) image->pictureChanged();
    picture.settle(isDrawn ? Picture::State::ready : Picture::State::failed);
}

// ---------------------------------------------------------------- shipped art

void Pictures::findArt() {
    artFound_ = true;
    art_.clear();
    auto& files = World::current().get<Files>();
    std::vector<std::string> folders{"art"};
    while (!folders.empty()) {
        const std::string folder = folders.back();
        folders.pop_back();
        for (const auto& name : files.list(folder)) {
            const std::string path = folder + "/" + name;
            const size_t dot = name.rfind('.');
            if (name.ends_with('/')) {
                folders.push_back(path.substr(0, path.size() - 1));
            } else if (name.ends_with(".svg") || name.ends_with(".png") || name.ends_with(".jpg")) {
                // emplace() keeps the first find, so a later file with the same name in another
                // folder or with another ending is ignored.
                art_.emplace(name.substr(0, dot), path);
            }
        }
    }
}

bool Pictures::isKnown(std::string_view name) {
    if (!artFound_) findArt();
    return art_.contains(std::string(name));
}

PicturePointer Pictures::named(std::string_view name) {
    const std::string key(name);
    if (isKnown(name)) {
        // Screens ask too often for a look at the file each time.
        const auto shown = known_[art_[key]].lock();
        return shown ? shown : file(art_[key]);
    }
    // Finds the placeholder of an earlier call while someone holds it, or another picture made
    // under this name.
    if (auto known = known_[key].lock()) return known;
    // missing_ outlives the placeholders, so a name is logged once even when its picture is made
    // again.
    if (std::find(missing_.begin(), missing_.end(), key) == missing_.end()) {
        missing_.push_back(key);
        log(LogLevel::warning, "There is no art \"" + key + "\" yet");
    }
    std::string label;
    // Signs such as an ampersand would break the markup, so fire-ball_2 becomes fire ball 2. The
    // cast is there because isalnum() must not get a negative number.
    for (const char letter : key) label += std::isalnum(static_cast<unsigned char>(letter)) ? letter : ' ';
    const std::string drawing =
        "<svg xmlns='http://www.w3.org/2000/svg' width='100' height='100'>"
        "<rect x='1' y='1' width='98' height='98' fill='#804080' fill-opacity='0.35' stroke='#ff80ff' "
        "stroke-dasharray='6 4' stroke-width='2'/><text x='50' y='54' font-size='11' fill='white' "
        "text-anchor='middle'>" +
        label + "</text></svg>";
    return fromBytes(key, Bytes(drawing.begin(), drawing.end()));
}

}  // namespace stage
