#pragma once

#include <map>
#include <memory>
#include <typeindex>

#include "talvek/core/display/display_base.h"

namespace talvek {

// A screen that shows one of several pages, in a column of the design width in its middle. A page is any
// DisplayBase; it gets the size of the column. The screen's layout needs only a ground and the holder
// "pages":
//
//     <symbol name="PanelHeroLvup" width="640" height="960">
//       <picture name="background" art="background_wall"/>
//       <holder name="pages"/>
//     </symbol>
//
//     showPage<HeroLvupInfoPanel>().initData(hero);
class PagedPanel : public DisplayBase {
  public:
    static constexpr double PAGE_WIDTH = 640;
    static constexpr double PAGE_BLEED = 80;  // a page's scenery may reach so far beyond it on a wide screen

    explicit PagedPanel(std::string_view symbol);

    // A child named "background" grows to cover the screen.
    void setSize(double width, double height) override;
    // Drops all pages, and with them whatever they still wait for.
    virtual void clearPanel();

  protected:
    // The page of this class: made from the arguments when it is first asked for, and kept.
    template <class Page, class... Arguments>
    Page& page(Arguments&&... arguments) {
        if (!madePage<Page>()) keep(typeid(Page), stage::make<Page>(std::forward<Arguments>(arguments)...));
        return *madePage<Page>();
    }
    template <class Page, class... Arguments>
    Page& showPage(Arguments&&... arguments) {
        Page& kept = page<Page>(std::forward<Arguments>(arguments)...);
        putIntoColumn(madePage<Page>());
        return kept;
    }
    // A page for one visit, such as a picker: it is dropped when the next page is shown.
    template <class Page, class... Arguments>
    Page& showNewPage(Arguments&&... arguments) {
        const auto made = stage::make<Page>(std::forward<Arguments>(arguments)...);
        fit(*made);
        putIntoColumn(made);
        return *made;
    }

    // Null before its first use.
    template <class Page>
    std::shared_ptr<Page> madePage() const {
        const auto kept = pages_.find(typeid(Page));
        return kept == pages_.end() ? nullptr : std::static_pointer_cast<Page>(kept->second);
    }
    // Null while a page of another class is shown.
    template <class Page>
    std::shared_ptr<Page> shownPage() const {
        return std::dynamic_pointer_cast<Page>(shown_);
    }

  private:
    void keep(std::type_index kind, std::shared_ptr<DisplayBase> made);
    void fit(DisplayBase& page) const;
    void putIntoColumn(std::shared_ptr<DisplayBase> page);

    std::map<std::type_index, std::shared_ptr<DisplayBase>> pages_;
    std::shared_ptr<DisplayBase> shown_;
    std::shared_ptr<stage::Box> mask_;
    double pageHeight_ = 960;
};

}  // namespace talvek
