/*
 * Lays out widgets with their captions from left to right and starts a new row when the next one
 * wouldn't fit. Symbols made by add go through place, like finished widgets, and place moves the
 * position on for the next. The caller puts node on a stage, and can ask for the used width and
 * the height once all is placed.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <string_view>

#include "stage/node.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"

// What the tools draw to look at: things beside each other, in rows, each with its name above if it has one.
class Sheet {
  public:
    explicit Sheet(double width = 1280) : width(width) {}

    template <class Kind = stage::Node>
    void add(std::string_view symbol, const std::function<void(Kind&)>& state = {}) {
        auto widget = stage::World::current().get<stage::Symbols>().create<Kind>(symbol);
        // The state is set before placing, because place measures the widget and a later change of
        // size would upset the row.
        if (state) state(*widget);
        place(widget, std::string(symbol));
    }

    void place(const stage::NodePointer& widget, const std::string& caption) {
        const stage::Rect bounds = widget->bounds();
        auto words = stage::make<stage::TextField>();
        words->setDefaultFormat({.size = 14});
        words->setText(caption);
        const double needed = std::max(bounds.width, words->width());
        const double captionHeight = caption.empty() ? 0 : 20;
        // The first thing in a row stays there even if it is wider than the sheet; otherwise it
        // would leave an empty row above it.
        if (x_ > margin && x_ + needed > width) newRow();
        words->setPosition(x_, y_);
        // What lines up is the visible edge, not the origin: a widget at 0 whose bounds begin at
        // -30 goes to 46, so that it is seen from 16 on.
        widget->setPosition(widget->x() + x_ - bounds.x, widget->y() + y_ + captionHeight - bounds.y);
        node->addChild(widget);
        node->addChild(words);
        x_ += needed + margin;
        usedWidth_ = std::max(usedWidth_, x_);
        rowHeight_ = std::max(rowHeight_, bounds.height + captionHeight);
    }
    void newRow() {
        x_ = margin;
        y_ += rowHeight_ + margin;
        rowHeight_ = 0;
    }
    double usedWidth() const { return usedWidth_; }
    double height() const { return y_ + rowHeight_ + margin; }

    const double width;
    const stage::NodePointer node = stage::make();

  private:
    static constexpr double margin = 16;
    double x_ = margin, y_ = margin, rowHeight_ = 0, usedWidth_ = 0;
};
