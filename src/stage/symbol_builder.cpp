/*
 * Builds the nodes a symbol's plan describes, and records in a SymbolLayout which of them may have
 * to move or stretch later. The builder walks the element tree: build makes a node, fills it with
 * its children, then dresses and places it, so a node is measured only once it is complete.
 * Buttons go through fillButton instead, which sets their looks before measuring them for icon and
 * label. Pictures, texts, styles and nested symbols come from the SymbolSource. One builder serves
 * one symbol, since its layout is moved out at the end.
 */
#include "stage/symbol_builder.h"

#include <algorithm>

#include "stage/button.h"
#include "stage/clip.h"
#include "stage/input_field.h"
#include "stage/log.h"

namespace stage {

namespace {

// Sinks with the button it stands on, and fades with it. Words that would touch the button's rim become
// smaller.
class ButtonLabel : public TextField {
  public:
    void standOn(Button& button) {
        constexpr double rim = 15;
        // Until this is set, room_ is 0 and fit does nothing, so the words can be put in before
        // the label knows its button.
        room_ = button.localBounds().width - 2 * rim;
        fit();
        button.listen(on::change, this, &ButtonLabel::follow);
    }

  protected:
    void textChanged() override {
        TextField::textChanged();
        fit();
    }

  private:
    void fit() {
        const double needed = textWidth();
        // The flag comes last in the condition, so it is raised only when the words really are too
        // wide. Should setFormat lead back to textChanged, the inner call stops here instead of
        // shrinking again.
        if (room_ <= 0 || needed <= room_ || std::exchange(isFitting_, true)) return;
        TextFormat smaller;
        // Scales the size by how much too wide the words are: with room for 100, words 125 wide at
        // size 20 get size 16. Shorter words set later do not bring the old size back.
        smaller.size = format().size.value_or(0) * room_ / needed;
        setFormat(smaller);
        isFitting_ = false;
    }

    void follow(Event& event) {
        const auto look = static_cast<Button*>(event.target)->state();
        const bool sinks = look == Button::Look::down;
        // Moves by one only when the state turns to or from down. Change events that repeat a
        // state would otherwise push the label further each time.
        if (std::exchange(sunk_, sinks) != sinks) setY(y() + (sinks ? 1 : -1));
        setTint(look == Button::Look::disabled ? Colour(0xb5b5c0) : Colour());
    }

    double room_ = 0;
    bool sunk_ = false, isFitting_ = false;
};

}  // namespace

class SymbolBuilder {
  public:
    SymbolBuilder(SymbolSource& source, Clip* clip) : source_(source), clip_(clip) {}

    // Fills the node passed in, but neither dresses nor places it. The layout keeps the plan as
    // well, because its pinned entries point to elements inside that plan.
    SymbolLayout build(Node& node, const SymbolPlanPointer& plan) {
        layout_.plan_ = plan;
        layout_.width_ = plan->root.across.length.value_or(0);
        layout_.height_ = plan->root.down.length.value_or(0);
        if (clip_) {
            clip_->setTimeline(plan);
            layout_.clip_ = clip_;
            layout_.clipLives_ = clip_->signOfLife();
        }
        // Both must hold: a Button can also be the node of a plain symbol, whose root has no
        // button style or looks to apply.
        if (auto* button = dynamic_cast<Button*>(&node); button && plan->root.kind == Element::Kind::button) {
            fillButton(*button, plan->root);
        } else {
            addChildren(node, plan->root, symbolItself);
        }
        // Comes after all children are built, since build hands the moved ones to the clip one by
        // one.
        if (clip_) clip_->showFrame(1);
        return std::move(layout_);
    }

  private:
    // What an element stands in: one that is pinned, by its number, the symbol itself, or something that
    // keeps its size.
    static constexpr int symbolItself = -1, rigid = -2;

    void addChildren(Node& node, const Element& element, int around) {
        for (const auto& child : element.children) {
            // Looks are not children on show; fillButton builds them and hands them to the button.
            if (child.kind == Element::Kind::look) continue;
            const auto made = build(child, around);
            node.addChild(made);
            if (child.kind == Element::Kind::mask) node.setMask(made);
        }
    }

    NodePointer build(const Element& element, int around) {
        // A symbol that grows and has no height of its own gets a layout for its inside, kept with
        // its pinned entry so that the growth can be passed on inwards.
        const bool spreads =
            element.kind == Element::Kind::symbol && element.grow != 0 && !element.down.length;
        const auto inner = spreads ? std::make_shared<SymbolLayout>() : nullptr;
        const auto node = make(element, inner.get());
        if (!element.name.empty()) node->setName(element.name);
        // Inside something that is not recorded, nothing is recorded either: rigid is handed down
        // to all descendants. In a symbol, the first pinned element gets number 0, and its own
        // children then carry 0 as what they stand in.
        int inside = rigid;
        if (around != rigid &&
            (element.across.pinned() || element.down.pinned() || element.sink != 0 || element.grow != 0)) {
            // The number is taken before the push, so it is the index of the new entry. Entries
            // are added before their children's, which puts whatever an element stands in earlier
            // in the list.
            inside = int(layout_.pinned_.size());
            layout_.pinned_.push_back({node, &element, around, element.across.length.value_or(0),
                                       element.down.length.value_or(0), inner});
        }
        if (element.kind != Element::Kind::button) addChildren(*node, element, inside);
        // Scale, rotation and pivot have to be set before place, which measures the node's bounds.
        // The node must still be at 0, 0 then.
        dress(*node, element);
        place(*node, element);
        if (clip_ && !element.moves.empty()) clip_->addMoved(node, element.moves);
        return node;
    }

    NodePointer make(const Element& element, SymbolLayout* inner) {
        using Kind = Element::Kind;
        const double width = element.across.length.value_or(0), height = element.down.length.value_or(0);
        switch (element.kind) {
            case Kind::picture:
                return makePicture(element.of, element.corners, width, height);
            case Kind::box:
                return std::make_shared<Box>(width, height, element.colour, element.opacity);
            case Kind::mask:
                return std::make_shared<Box>(width, height);
            case Kind::text:
                return makeText<TextField>(element, element.style, width, height);
            case Kind::input: {
                auto input = makeText<InputField>(element, element.style, width, height);
                // What is typed doesn't change the field's size. Unless it has one, it is a line high.
                input->setGrowth(TextGrowth::none);
                if (height == 0) input->setSize(width, input->textHeight());
                input->setMultiline(element.multiline);
                input->setMasked(element.password);
                input->setHint(element.hint);
                return input;
            }
            case Kind::button: {
                auto button = source_.button(source_.styles().button(element.style).className);
                fillButton(*button, element);
                return button;
            }
            case Kind::symbol: {
                // The source must return a real node, as it is used at once. When inner is given,
                // the source puts the symbol's own layout there.
                auto node = source_.symbol(element.of, inner);
                if (width > 0) node->setWidth(width);
                if (height > 0) node->setHeight(height);
                if (auto* titled = dynamic_cast<Titled*>(node.get())) {
                    if (hasWords(element)) titled->setTitleText(words(element));
                    if (!element.icon.empty()) titled->setPic(makePicture(element.icon, {}, 0, 0));
                } else {
                    const auto label = node->find<TextField>("label");
                    if (label && hasWords(element)) label->setText(words(element));
                    if (!element.icon.empty()) log(LogLevel::warning, element.of + " takes no icon");
                }
                // With asMade the clip keeps the start that its own symbol gave it.
                if (auto* clip = dynamic_cast<Clip*>(node.get());
                    clip && element.play != Element::Play::asMade) {
                    clip->setStart(element.play == Element::Play::no     ? Clip::Start::whenTold
                                   : element.play == Element::Play::once ? Clip::Start::whenAdded
                                                                         : Clip::Start::whenAddedLooping);
                }
                return node;
            }
            default:
                return std::make_shared<Node>();
        }
    }

    std::shared_ptr<Image> makePicture(std::string_view art, const Corners& corners, double width,
                                       double height) {
        const auto picture = source_.picture(art);
        auto image = std::make_shared<Image>(picture);
        image->setCorners(corners);
        // With one side given, the picture keeps its shape.
        if (!corners.any() && picture && picture->width() > 0 && picture->height() > 0) {
            if (width > 0 && height == 0) height = width * picture->height() / picture->width();
            if (height > 0 && width == 0) width = height * picture->width() / picture->height();
        }
        image->setSize(width, height);
        return image;
    }

    // A text without a height is as large as its words, and stays where its alignment puts it.
    template <class Kind>
    std::shared_ptr<Kind> makeText(const Element& element, std::string_view styleNames, double width,
                                   double height) {
        // The element's own attributes are merged last and so win over the named styles.
        TextStyle style = source_.styles().text(styleNames);
        style.merge(element.textStyle);
        const TextAlign align = style.format.align.value_or(TextAlign::left);
        auto text = std::make_shared<Kind>();
        text->setDefaultFormat(style.format);
        text->setEffects(style.effects);
        text->setSize(width, height);
        // A given height fixes the size. Otherwise the alignment decides which side stays put
        // while the words change.
        text->setGrowth(height > 0                   ? TextGrowth::none
                        : align == TextAlign::left   ? TextGrowth::fromLeft
                        : align == TextAlign::centre ? TextGrowth::fromCentre
                                                     : TextGrowth::fromRight);
        text->setWrap(element.wrap ? TextWrap::atWidth : TextWrap::none);
        text->setMaximumLines(element.lines);
        if (element.markup) {
            text->setMarkup(words(element));
        } else {
            text->setText(words(element));
        }
        return text;
    }

    static bool hasWords(const Element& element) { return !element.text.empty() || !element.key.empty(); }
    std::string words(const Element& element) {
        return element.key.empty() ? element.text : source_.text(element.key, element.text);
    }

    void fillButton(Button& button, const Element& element) {
        const auto& styles = source_.styles();
        const auto& style = styles.button(element.style);
        // The element's size goes before the style's, and 0 stands for neither.
        const double width = element.across.length.value_or(style.width.value_or(0)),
                     height = element.down.length.value_or(style.height.value_or(0));
        const auto look = [&](Button::Look state, const std::string& art) {
            if (art.empty()) return;
            const auto corners = styles.frames.find(art);
            // One disabled plate serves buttons of several sizes.
            const auto up = width > 0 || height > 0 ? nullptr : button.look(Button::Look::up);
            button.setLook(state,
                           makePicture(art, corners == styles.frames.end() ? Corners{} : corners->second,
                                       up ? up->width() : width, up ? up->height() : height));
        };
        look(Button::Look::up, style.up);
        look(Button::Look::over, style.over);
        look(Button::Look::down, style.down);
        look(Button::Look::disabled, style.disabled);
        // Looks drawn as elements come after those of the style and replace them. They are built
        // as rigid, since a button keeps its size.
        for (const auto& child : element.children) {
            if (child.kind != Element::Kind::look) continue;
            const auto node = build(child, rigid);
            if (child.of == "up") button.setLook(Button::Look::up, node);
            if (child.of == "over") button.setLook(Button::Look::over, node);
            if (child.of == "down") button.setLook(Button::Look::down, node);
            if (child.of == "disabled") button.setLook(Button::Look::disabled, node);
            if (child.of == "hit") button.setHitArea(node);
        }
        // Measured once the looks are in but before icon, label and children, so that none of
        // these can shift the middle. In an area 120 wide from 0, an icon 40 wide stands at 40.
        const Rect area = button.localBounds();
        if (!element.icon.empty()) {
            const auto icon = makePicture(element.icon, {}, style.iconWidth, 0);
            icon->setPosition(area.x + (area.width - icon->width()) / 2, style.iconY);
            button.addChild(icon);
        }
        const bool hasOwnLabel =
            std::ranges::find(element.children, "label", &Element::name) != element.children.end();
        // A style with a text style gives the button an empty label even without words, for code
        // to fill later, unless the element brings a child named "label".
        if (hasWords(element) || (!style.text.empty() && !hasOwnLabel)) {
            const auto label = makeText<ButtonLabel>(element, style.text, area.width, 0);
            label->setName("label");
            label->setPosition(area.x, style.textY.value_or(area.y + (area.height - label->height()) / 2));
            label->standOn(button);
            button.addChild(label);
        }
        // Added after the icon and the label, so the children stand above both.
        addChildren(button, element, rigid);
        // Kept to the end, when the looks are set and the label is listening, so that the label
        // can hear of a disabled state and take its tint.
        button.setEnabled(element.enabled);
    }

    static void dress(Node& node, const Element& element) {
        // Multiplies, because the node may already have a scale from its own symbol or from the
        // width and height set in make. The other settings are touched only where the element
        // departs from the default, which leaves the rest as the node was made.
        if (element.scaleX != 1) node.setScaleX(node.scaleX() * element.scaleX);
        if (element.scaleY != 1) node.setScaleY(node.scaleY() * element.scaleY);
        if (element.rotation != 0) node.setRotation(element.rotation);
        if (element.alpha != 1) node.setAlpha(element.alpha);
        if (!element.visible) node.setVisible(false);
        if (element.grey) node.setGrey(true);
        if (element.cached) node.setCached(true);
        if (element.blend != Blend::automatic) node.setBlend(element.blend);
        if (element.tint) node.setTint(*element.tint);
        if (element.takesTaps) node.setTakesTaps(*element.takesTaps);
        if (element.childrenTakeTaps) node.setChildrenTakeTaps(*element.childrenTakeTaps);
        if (element.pivot == "point") node.setPivot(element.pivotPoint.x, element.pivotPoint.y);
        if (element.pivot == "centre") node.centrePivot();
        if (element.pivot == "top") node.centrePivot(0.5, 0);
        if (element.pivot == "bottom") node.centrePivot(0.5, 1);
        if (element.pivot == "left") node.centrePivot(0, 0.5);
        if (element.pivot == "right") node.centrePivot(1, 0.5);
    }

    static void place(Node& node, const Element& element) {
        if (!element.across.pinned() && !element.down.pinned()) {
            return node.setPosition(element.across.start.value_or(0), element.down.start.value_or(0));
        }
        Rect bounds = node.bounds();  // around the position 0, 0
        // Short words in a wide field move the field, not themselves.
        if (element.kind == Element::Kind::text && element.across.length)
            bounds = {0, bounds.y, *element.across.length, bounds.height};
        // A place that code will fill has nothing to measure yet.
        if (element.kind == Element::Kind::holder && element.children.empty())
            bounds = {0, 0, element.across.length.value_or(0), element.down.length.value_or(0)};
        // End and centre are measured on what is visible, so the offset of the bounds is taken off
        // again. In a parent 300 wide, something 100 wide with right="5" goes to 195, or to 245 if
        // its bounds begin at -50; "centre-20" gives 80. A given start is the node's own position
        // and is used unchanged, also when an end stretches the element.
        const auto along = [](const Span& span, double start, double length) {
            if (span.end && !span.start) return span.parentLength - *span.end - length - start;
            if (span.middle) return (span.parentLength - length) / 2 + *span.middle - start;
            return span.start.value_or(0);
        };
        node.setPosition(along(element.across, bounds.x, bounds.width),
                         along(element.down, bounds.y, bounds.height));
    }

    SymbolSource& source_;
    Clip* const clip_;
    SymbolLayout layout_;
};

// A node that is no Clip gives a null clip, and then the timeline and all moves are passed over.
SymbolLayout buildSymbol(Node& node, const SymbolPlanPointer& plan, SymbolSource& source) {
    return SymbolBuilder(source, dynamic_cast<Clip*>(&node)).build(node, plan);
}

}  // namespace stage
