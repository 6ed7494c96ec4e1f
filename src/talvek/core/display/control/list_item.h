#pragma once

#include <memory>
#include <string_view>
#include <typeinfo>

#include "talvek/core/display/display_base.h"

namespace talvek {

// One row of a list: a hero in the bag, a letter, an offer of the shop. It shows one record, and the list may
// give it another one later. Rows derive from ListItemOf, which knows the record's class; docs/lists.md shows
// one.
class ListItem : public DisplayBase {
  public:
    // Filled with the symbol of this name, if any is given.
    explicit ListItem(std::string_view symbol = {});

    // Shows the record. A row is used again for other records, so whatever depends on the record is set here.
    virtual void initData(const std::shared_ptr<Record>& data) { data_ = data; }
    std::shared_ptr<Record> data() const;
    void setData(std::shared_ptr<Record> data) { data_ = std::move(data); }

    // The list calls it with the size of the whole list.
    void setSize(double, double) override {}

    // A disabled row can't be chosen. Rows that look different then override this, and call it.
    virtual void setDisable(bool disable) { disable_ = disable; }
    bool disable() const { return disable_; }

    // The panel that owns the list, on which the row raises its events. Null when the list has no owner, or
    // the owner is gone.
    DisplayBase* panel() const { return panelAlive_.expired() ? nullptr : panel_; }
    void setPanel(DisplayBase* panel);

    // While a finger is on the row. The highlight covers the row's background, its bottom-most child.
    virtual void setBgIsHighlight(bool isHighlight);

  protected:
    void onResize() override {}  // rows have no layout

  private:
    void clicked();

    std::shared_ptr<Record> data_;
    DisplayBase* panel_ = nullptr;
    std::weak_ptr<const void> panelAlive_;
    stage::NodePointer bgHighlight_;
    bool disable_ = false;
};

// What a tap on any row sounds like. The framework has no sounds: who has them enters this one before the
// program begins, as classes enter their lists.
struct RowSound {
    explicit RowSound(void (*play)());
};

// A row that shows records of one class.
template <class Data, class Row = ListItem>
class ListItemOf : public Row {
  public:
    using Row::Row;

    virtual void initData(Data& data) = 0;
    void initData(const std::shared_ptr<Record>& record) final {
        this->setData(record);
        if (const auto own = data()) initData(*own);
    }
    std::shared_ptr<Data> data() const { return std::dynamic_pointer_cast<Data>(ListItem::data()); }
};

// Which rows a list makes. It is written rowsOf<MailItem>.
struct RowClass {
    std::shared_ptr<ListItem> (*make)();
    const std::type_info& (*type)();

    bool made(const ListItem& item) const { return typeid(item) == type(); }
};
template <class Row>
inline constexpr RowClass rowsOf{[]() -> std::shared_ptr<ListItem> { return std::make_shared<Row>(); },
                                 []() -> const std::type_info& { return typeid(Row); }};

// A record that is shown by rows of its own, in a list of others.
struct ListItemData : Record {
    const RowClass* strClass = nullptr;
};

// The player has chosen a row.
struct ListItemEvent : DisplayEvent {
    explicit ListItemEvent(std::string name, std::shared_ptr<ListItem> item = nullptr)
        : DisplayEvent(std::move(name)), item(std::move(item)) {}

    std::shared_ptr<ListItem> item;

    // The record of that row; null when it is of another class.
    template <class Data>
    std::shared_ptr<Data> data() const {
        return item ? std::dynamic_pointer_cast<Data>(item->data()) : nullptr;
    }
};

}  // namespace talvek
