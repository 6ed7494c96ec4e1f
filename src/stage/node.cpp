/*
 * Keeps the tree of things on the stage, and measures, hit-tests and paints it. Parents own their
 * children through shared pointers, while children point back with a plain one that is cleared
 * when they part. Changes travel upwards: contentChanged marks a node and its ancestors with the
 * number of the current drawing, by which cached copies are found stale, and measuresChanged drops
 * the stored bounds, which localBounds computes again when asked. Painting and taps travel
 * downwards, through each node's matrix or its inverse. Handlers may change the tree at nearly
 * every step, so the code holds shared pointers and copies of lists while they run.
 */
#include "stage/node.h"

#include <stdexcept>

#include "stage/errors.h"
#include "stage/painter.h"
#include "stage/picture.h"
#include "stage/world.h"

namespace stage {

namespace {
constexpr double largestCache = 4000;  // in pixels; what is larger is drawn anew each time
}

// The picture of a cached node's content, with the circumstances it was drawn in. paintCached
// compares them with the present ones to decide whether the picture still serves.
struct Node::Cache {
    TexturePointer texture;
    uint64_t drawnIn = 0;
    Rect region;      // of the content
    Rect lastRegion;  // when it was last shown
    Rect area;        // of the texture
    bool grey = false;
    double windowScale = 0;  // that of Pictures, when it was drawn
};

Node::Node() = default;
Node::Node(std::string name) : name_(std::move(name)) {}

Node::~Node() {
    // Children that somebody else holds live on, so they must not keep a pointer to this node.
    for (auto& child : children_) {
        child->parent_ = nullptr;
        if (child->onStage_) child->enterStage(false);
    }
}

// ---------------------------------------------------------------- the tree

void Node::addChild(NodePointer child) {
    addChildAt(std::move(child), children_.size());
}

void Node::addChildAt(NodePointer child, size_t index) {
    if (!child) return;
    // This also refuses adding a node to itself, since contains counts the node. A circle would
    // keep the walks along parent_ from ending.
    if (child->contains(this)) throw std::logic_error("A node can't be added inside itself: " + child->name_);
    if (child->parent_ == this) {
        const auto from = std::find(children_.begin(), children_.end(), child);
        // Moving within the same parent shifts only this child and raises no events. In A B C D, A
        // moved to 2 gives B C A D, and D moved to 1 gives A D B C. An index past the end means
        // the last place.
        const auto to = children_.begin() + ptrdiff_t(std::min(index, children_.size() - 1));
        if (from < to) {
            std::rotate(from, from + 1, to + 1);
        } else {
            std::rotate(to, from, from + 1);
        }
        // The order matters to the picture but not to the bounds, so nothing is measured anew.
        contentChanged();
        return;
    }
    child->removeFromParent();
    if (child->parent_) return;  // whoever heard of that has given it another place
    // The index is limited only now, because handlers of the removal may have changed the list.
    children_.insert(children_.begin() + ptrdiff_t(std::min(index, children_.size())), child);
    child->parent_ = this;
    child->placeChanged();
    measuresChanged();
    // This comes last: the handlers it calls must find the child fully in place.
    if (onStage_) child->enterStage(true);
}

void Node::removeChild(Node& child) {
    const auto place = std::find_if(children_.begin(), children_.end(),
                                    [&](const NodePointer& known) { return known.get() == &child; });
    if (place == children_.end()) return;
    const NodePointer kept = *place;  // its handlers may run now
    children_.erase(place);
    kept->parent_ = nullptr;
    // A removed child can't go on cutting what its former parent shows.
    if (mask_.lock() == kept) setMask(nullptr);
    contentChanged();
    measuresChanged();
    // By now the tree is consistent again, so handlers may change it or add the child elsewhere.
    if (kept->onStage_) kept->enterStage(false);
}

// Looks at the list afresh after each removal, so children that handlers add meanwhile go as well.
void Node::removeChildren() {
    while (!children_.empty()) removeChild(*children_.back());
}

void Node::removeFromParent() {
    if (parent_) parent_->removeChild(*this);
}

void Node::bringToFront() {
    // Adding it to the parent it already has only reorders, so the node doesn't leave the stage.
    if (parent_) parent_->addChild(shared_from_this());
}

int Node::indexInParent() const {
    if (!parent_) return -1;
    const auto& siblings = parent_->children_;
    return int(
        std::find_if(siblings.begin(), siblings.end(), [this](auto& node) { return node.get() == this; }) -
        siblings.begin());
}

// A node contains itself; for null the answer is false.
bool Node::contains(const Node* other) const {
    while (other && other != this) other = other->parent_;
    return other == this;
}

const Node& Node::topmost() const {
    const Node* node = this;
    while (node->parent_) node = node->parent_;
    return *node;
}

// Takes names joined by dots, one for each level. Where several children share a name, the search
// goes on to the next one if the rest of the path fails: "panel.title" finds the title in the
// second panel if the first has none.
NodePointer Node::find(std::string_view path) const {
    const auto dot = path.find('.');
    const auto first = path.substr(0, dot);
    for (const auto& child : children_) {
        if (child->name_ == first) {
            if (dot == path.npos) return child;
            if (auto found = child->find(path.substr(dot + 1))) return found;
        }
    }
    return nullptr;
}

void Node::missing(std::string_view path) const {
    throw std::runtime_error("\"" + name_ + "\" has no child \"" + std::string(path) +
                             "\" of the kind asked for");
}

void Node::enterStage(bool entering) {
    // A handler may drop the last other pointer to this node.
    const auto kept = weak_from_this().lock();
    // Makes a second call harmless, as when a handler has added a child that is also in the list
    // below.
    if (onStage_ == entering) return;
    onStage_ = entering;
    if (entering) {
        addedToStage();
    } else {
        removedFromStage();
    }
    raise(entering ? on::added : on::removed);
    const auto children = children_;  // handlers may change the list
    for (const auto& child : children) {
        // A handler has turned the state round, and that inner call has already dealt with the
        // children.
        if (onStage_ != entering) return;
        if (child->parent_ == this) child->enterStage(entering);
    }
}

// ---------------------------------------------------------------- place and look

void Node::setPosition(double x, double y) {
    if (x == x_ && y == y_) return;
    x_ = x;
    y_ = y;
    placeChanged();
    // The node's own bounds are in its own coordinates and stay valid; only the parent's depend on
    // where it is.
    if (parent_) parent_->measuresChanged();
}

void Node::setScale(double x, double y) {
    if (x == scaleX_ && y == scaleY_) return;
    scaleX_ = x;
    scaleY_ = y;
    placeChanged();
    if (parent_) parent_->measuresChanged();
}

void Node::setRotation(double degrees) {
    if (degrees == rotation_) return;
    rotation_ = degrees;
    placeChanged();
    if (parent_) parent_->measuresChanged();
}

void Node::setPivot(double x, double y) {
    if (pivot_ == Point{x, y}) return;
    pivot_ = {x, y};
    placeChanged();
    if (parent_) parent_->measuresChanged();
}

void Node::centrePivot(double fractionX, double fractionY) {
    // Fractions of 0.5 mean the middle: bounds from x 10 with width 40 give a pivot at x 30. As
    // the pivot is what stands at the node's position, the picture shifts.
    const Rect& own = localBounds();
    setPivot(own.x + own.width * fractionX, own.y + own.height * fractionY);
}

void Node::setAlpha(double alpha) {
    if (alpha == alpha_) return;
    alpha_ = alpha;
    placeChanged();
}

void Node::setVisible(bool visible) {
    if (visible == visible_) return;
    visible_ = visible;
    // The parent is told directly, since placeChanged does nothing for a node that has just been
    // hidden.
    if (parent_) {
        parent_->contentChanged();
        parent_->measuresChanged();
    }
}

void Node::setBlend(Blend blend) {
    if (blend == blend_) return;
    blend_ = blend;
    placeChanged();
}

void Node::setTint(Colour tint) {
    if (tint == tint_) return;
    tint_ = tint;
    placeChanged();
}

void Node::setGrey(bool grey) {
    if (grey == grey_) return;
    grey_ = grey;
    placeChanged();
}

void Node::setMask(const NodePointer& child) {
    // The mask is held weakly, so hasMask_ keeps in mind that one was set.
    mask_ = child;
    hasMask_ = child != nullptr;
    contentResized();
}

void Node::setCached(bool cached) {
    if (cached == this->cached()) return;
    cache_ = cached ? std::make_unique<Cache>() : nullptr;
    contentChanged();
}

// ---------------------------------------------------------------- changes

void Node::placeChanged() {
    // Marks the parent and not the node itself: position, alpha and tint are no part of its own
    // cached copy, so a cached group can move or fade without being drawn anew.
    if (parent_ && visible_) parent_->contentChanged();
}

void Node::contentChanged() {
    // Once marked in this drawing, all above are marked too. A hidden node changes nothing above it until it
    // is shown, which marks its parent.
    for (Node* node = this; node && node->changedIn_ != drawing_; node = node->parent_) {
        node->changedIn_ = drawing_;
        if (!node->visible_) return;
    }
}

void Node::contentResized() {
    contentChanged();
    measuresChanged();
}

void Node::measuresChanged() {
    // Where a node isn't measured, its ancestors aren't either, but for those it is hidden from.
    for (Node* node = this; node && node->measured_; node = node->parent_) node->measured_ = false;
}

// ---------------------------------------------------------------- measures

Matrix Node::matrix() const {
    Matrix own;
    // Scales first, then turns, then moves. Without a turn, sine and cosine aren't needed.
    if (rotation_ == 0) {
        own = {scaleX_, 0, 0, scaleY_, x_, y_};
    } else {
        const double cosine = std::cos(radians(rotation_)), sine = std::sin(radians(rotation_));
        own = {cosine * scaleX_, sine * scaleX_, -sine * scaleY_, cosine * scaleY_, x_, y_};
    }
    // Shifts everything so that the pivot lands on the position. At x 100 with scale 2 and a pivot
    // at x 10, tx becomes 80, and the pivot is mapped to 80 + 2 * 10 = 100.
    if (pivot_.x != 0 || pivot_.y != 0) {
        own.tx -= own.a * pivot_.x + own.c * pivot_.y;
        own.ty -= own.b * pivot_.x + own.d * pivot_.y;
    }
    return own;
}

Matrix Node::matrixToStage() const {
    Matrix whole = matrix();
    // Each ancestor's matrix goes in front, so the innermost is applied first.
    for (const Node* node = parent_; node; node = node->parent_) whole = node->matrix() * whole;
    return whole;
}

const Rect& Node::localBounds() const {
    // Asking a child for its bounds measures it too, so below a measured node the visible children
    // that count are measured. measuresChanged relies on this when it stops early.
    if (!measured_) {
        bounds_ = contentBounds();
        for (const auto& child : children_) {
            if (child->visible_ && child->isMeasured()) bounds_ = bounds_.unitedWith(child->bounds());
        }
        // The cut comes after the union, so children that reach beyond the mask don't widen the
        // node.
        if (hasMask_) bounds_ = bounds_.cutBy(maskRect());
        measured_ = true;
    }
    return bounds_;
}

Rect Node::boundsIn(const Node& other) const {
    // Goes by way of the topmost node, so both nodes must be in the same tree.
    return (other.matrixToStage().inverse() * matrixToStage())(localBounds());
}

double Node::width() const {
    return bounds().width;
}
double Node::height() const {
    return bounds().height;
}

void Node::setWidth(double width) {
    // A turned node is as wide as its own width and height together make it.
    const double cosine = std::abs(std::cos(radians(rotation_))),
                 sine = std::abs(std::sin(radians(rotation_)));
    const Rect& own = localBounds();
    // Near a quarter turn scaleX hardly affects the width, and dividing by the cosine would give
    // huge scales, so nothing changes.
    if (own.width <= 0 || cosine < 1e-6) return;
    // Takes off what the height adds to the width and solves for the scale: unturned, 200 for an
    // own width of 50 gives 4. The scale doesn't go below 0, even if the height alone is too much,
    // and a mirrored node loses its mirroring.
    setScaleX(std::max(0.0, (width - sine * std::abs(scaleY_) * own.height) / (cosine * own.width)));
}

void Node::setHeight(double height) {
    const double cosine = std::abs(std::cos(radians(rotation_))),
                 sine = std::abs(std::sin(radians(rotation_)));
    const Rect& own = localBounds();
    if (own.height <= 0 || cosine < 1e-6) return;
    // Turned by 30 degrees, with scaleX 1 and an own size of 100 by 40, a height of 100 gives (100
    // - 50) / (0.866 * 40), about 1.44.
    setScaleY(std::max(0.0, (height - sine * std::abs(scaleX_) * own.width) / (cosine * own.height)));
}

// ---------------------------------------------------------------- taps

Rect Node::maskRect() const {
    const auto mask = mask_.lock();
    // In the node's own coordinates. A mask that no longer exists gives an empty rectangle.
    return mask ? mask->bounds() : Rect{};
}

// Finds the frontmost node that takes a tap at this point. If something is hit but doesn't take
// taps, the answer is unclaimed, and the nearest ancestor that does becomes the target: a tap on a
// label that takes none goes to the button around it.
Node::Touched Node::touchedAt(Point inParent) {
    if (!visible_) return {};
    const Point own = matrix().inverse()(inParent);
    if (hasMask_ && !maskRect().contains(own)) return {};
    bool unclaimed = false;
    if (childrenTakeTaps_) {
        const auto mask = mask_.lock();
        // From front to back, the reverse of painting. An unclaimed hit doesn't end the search, so
        // a sibling further back may still take the tap.
        for (size_t i = children_.size(); i-- > 0;) {
            if (children_[i] == mask) continue;
            const Touched touched = children_[i]->touchedAt(own);
            if (touched.target) return touched;
            unclaimed |= touched.unclaimed;
        }
        unclaimed |= covers(own);
    } else {
        // The children can't be targets here, but their shapes still count as part of this node.
        unclaimed = touchesAnything(own);
    }
    if (unclaimed && takesTaps_) return {this, false};
    return {nullptr, unclaimed};
}

bool Node::touchesAnything(Point own) const {
    // The node's own mask isn't looked at here; the caller has done so, as the loop below does for
    // each child.
    if (covers(own)) return true;
    const auto mask = mask_.lock();
    for (const auto& child : children_) {
        if (!child->visible_ || child == mask) continue;
        const Point inChild = child->matrix().inverse()(own);
        if (child->hasMask_ && !child->maskRect().contains(inChild)) continue;
        if (child->touchesAnything(inChild)) return true;
    }
    return false;
}

// ---------------------------------------------------------------- events

void Node::listen(std::string_view kind, EventCallback callback) {
    for (const auto& listener : eventListeners_) {
        if (listener->kind == kind && listener->callback.sameAs(callback)) {
            // Listening twice with the same callback has no further effect.
            if (listener->callback) return;
            listener->callback = std::move(callback);  // a new object where a dead one stood
            return;
        }
    }
    std::erase_if(eventListeners_, [](const auto& listener) { return !listener->callback; });
    eventListeners_.push_back(
        std::make_shared<EventListener>(EventListener{std::string(kind), std::move(callback)}));
}

void Node::unlisten(std::string_view kind, const EventCallback& callback) {
    std::erase_if(eventListeners_, [&](const auto& listener) {
        const bool gone = listener->kind == kind && listener->callback.sameAs(callback);
        // A tell that is under way goes through a copy of the list, and learns from this flag not
        // to call the listener any more.
        if (gone) listener->removed = true;
        return gone;
    });
}

bool Node::hasListeners(std::string_view kind) const {
    return std::any_of(eventListeners_.begin(), eventListeners_.end(),
                       [&](const auto& listener) { return listener->kind == kind && listener->callback; });
}

void Node::tell(Event& event) {
    if (eventListeners_.empty() || !World::exists()) return;
    event.current = this;
    const auto listeners = eventListeners_;  // who is added now is told next time
    auto& errors = World::current().get<Errors>();
    for (const auto& listener : listeners) {
        // Listeners share one list for all kinds of event, and one may have been removed by
        // another a moment ago.
        if (listener->kind != event.kind || listener->removed) continue;
        const std::string what = name_ + " " + listener->kind;
        errors.guard(what, [&] { listener->callback(event); });
    }
}

void Node::raise(Event& event, Bubbles bubbles) {
    event.target = this;
    // Whatever the handlers do to the tree, the event takes the road that was there when it arose.
    std::vector<NodePointer> road;
    if (bubbles == Bubbles::yes) {
        for (Node* node = parent_; node; node = node->parent_) {
            // Holding the ancestors keeps them alive until their turn, even if a handler takes
            // them off the tree.
            if (auto kept = node->weak_from_this().lock()) road.push_back(std::move(kept));
        }
    }
    const auto kept = weak_from_this().lock();
    tell(event);
    for (const auto& node : road) {
        // Stopping takes effect between nodes: the other listeners of the same node still hear of
        // the event.
        if (event.stopped) return;
        node->tell(event);
    }
}

void Node::raise(std::string_view kind, Bubbles bubbles) {
    // With bubbling, an ancestor may be listening even if nobody does here.
    if (eventListeners_.empty() && bubbles == Bubbles::no) return;
    Event event(kind);
    raise(event, bubbles);
}

// ---------------------------------------------------------------- drawing

Rect Node::shownBounds() const {
    // The node's own mask has already cut its local bounds, so only those of its ancestors remain.
    Rect shown = boundsIn(topmost());
    for (const Node* above = parent_; above; above = above->parent_) {
        if (const auto mask = above->mask_.lock()) shown = shown.cutBy(mask->boundsIn(topmost()));
    }
    return shown;
}

void Node::paint(Painter& painter, const Matrix& toPixels) {
    if (!visible_ || alpha_ <= 0) return;
    // The manner is passed down through the painter and put back at the end, so that siblings
    // don't inherit it. Alpha multiplies on the way: 0.5 within 0.5 paints at 0.25.
    const auto outer = painter.manner;
    auto& manner = painter.manner;
    manner.alpha *= std::min(alpha_, 1.0);
    manner.tint = manner.tint.times(tint_);
    if (blend_ != Blend::automatic) manner.blend = blend_;
    manner.grey |= grey_;
    const Matrix own = toPixels * matrix();
    if (cache_) {
        paintCached(painter, own);
    } else {
        paintContent(painter, own);
    }
    manner = outer;
}

void Node::paintContent(Painter& painter, const Matrix& toPixels) {
    auto& clip = painter.manner.clip;
    const auto outerClip = clip;
    const auto mask = mask_.lock();
    if (hasMask_) {
        const Rect shown = toPixels(maskRect());
        // Rounds the edges and not the width, so that masks which touch still meet on the same
        // pixel: 10.4 to 30.7 becomes 10 to 31.
        const double left = std::round(shown.x), top = std::round(shown.y);
        clip = clip.cutBy({left, top, std::round(shown.right()) - left, std::round(shown.bottom()) - top});
    }
    // With nothing left to show, the whole branch is skipped.
    if (!clip.empty()) {
        draw(painter, toPixels);
        for (const auto& child : children_) {
            // The mask only lends its bounds and isn't painted itself.
            if (child != mask) child->paint(painter, toPixels);
        }
    }
    clip = outerClip;
}

void Node::paintCached(Painter& painter, const Matrix& toPixels) {
    const Rect region = localBounds();
    if (region.empty()) return;
    const double scale = toPixels.scale();
    if (std::max(region.width, region.height) * scale > largestCache) return paintContent(painter, toPixels);
    auto& cache = *cache_;
    // A copy that is a little too small does while its group grows, but in another window it would stay.
    const double windowScale = World::current().get<Pictures>().scale();
    // While an effect spreads inside, each frame would need a new texture. Only a fading group can't do
    // without.
    const bool isGrowing = std::exchange(cache.lastRegion, region) != region && cache.texture;
    // While the bounds change from one painting to the next, the content is painted directly. A
    // fading group needs the copy even then: painted one by one, overlapping children would show
    // through each other.
    if (isGrowing && painter.manner.alpha >= 1) return paintContent(painter, toPixels);
    // The painter is asked first, as the last condition reads the texture. A copy drawn at scale 1
    // serves for scales from about 0.83 to 1.25; beyond that it is drawn again.
    if (!painter.holds(cache.texture) || changedIn_ > cache.drawnIn || cache.region != region ||
        cache.grey != painter.manner.grey || cache.windowScale != windowScale ||
        std::abs(cache.texture->scale / scale - 1) > 0.2) {
        // Whole pixels, so that the copy is as sharp as what it shows.
        const double left = std::floor(region.x * scale), top = std::floor(region.y * scale);
        // At scale 2, a region from 0.3 to 10.3 covers pixels 0.6 to 20.6. It is widened to 0 to
        // 21, so the area runs from 0 to 10.5.
        cache.area = {left / scale, top / scale, (std::ceil(region.right() * scale) - left) / scale,
                      (std::ceil(region.bottom() * scale) - top) / scale};
        const auto outer = painter.manner;
        // The copy is drawn without the outer alpha, tint, blend and clip, which would otherwise
        // take effect twice. Grey is drawn into it, which is why a change of grey asks for a new
        // copy.
        painter.manner = {};
        painter.manner.grey = outer.grey;
        cache.texture = painter.droppable(painter.intoTexture(
            cache.area, scale, [&](const Matrix& toTexture) { paintContent(painter, toTexture); }));
        // From here on the outer alpha applies once, to the group as a whole.
        painter.manner = outer;
        cache.drawnIn = drawing_;
        cache.region = region;
        cache.grey = outer.grey;
        cache.windowScale = windowScale;
    }
    painter.picture(cache.texture, {0, 0, cache.area.width, cache.area.height}, cache.area,
                    Painter::sharpened(toPixels, cache.texture->scale));
}

}  // namespace stage
