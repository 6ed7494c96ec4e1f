#pragma once

#include "talvek/ui/hero/hero_develop_data.h"
#include "talvek/ui/share/before_after.h"

namespace talvek {

class FeedSlots;

// The page that offers a hero's next step: the hero before and after, the materials, the money, and the
// button that takes the step. Its three kinds differ in the values that they compare.
class HeroDevelopInfo : public DisplayBase {
  public:
    void setSize(double width, double height) override;
    void setBtnEnabled(bool enabled);

  protected:
    struct Settings {
        std::string_view symbol, titleKey, icon;
        const char *backEvent, *confirmEvent, *selectEvent, *materialEvent;
    };
    enum class Side { before, after };

    HeroDevelopInfo(const Settings& settings, CardPropDetail& propertySheet);

    // After a success the materials that were shown stay until they burn away.
    void showStep(const DevelopInfoUiData& data, DevelopView view);
    // Adds the values to a card that has its picture, name and stars. On the after side, `before` is what it
    // is compared with; otherwise it is the hero itself.
    virtual void describe(CardColumn::Card& card, const HeroDevelopUiData& hero,
                          const HeroDevelopUiData& before, Side side) const = 0;
    // One card glows, the materials burn, and the other card glows.
    virtual void playSuccess();
    void glowAfterBeats(int beats, CardColumn& column, stage::Callback<void()> ended = {});

    BeforeAfter& cards() const { return child<BeforeAfter>("before_after"); }
    FeedSlots& slots() const;
    bool showsSuccess() const { return view_ == DevelopView::success; }

    bool showsHeldMaterials_ = false;  // as "3/5"

  private:
    void showHero(CardColumn& column, const DevelopInfoUiData& data, Side side);
    void showMaterials(const std::vector<ShareCardData>& materials);

    const char* materialEvent_;
    void fitCards();

    DevelopView view_ = DevelopView::preview;
    bool isEmpty_ = true;
    stage::NodePointer earlier_;  // the card as it was before the success
};

class HeroQualityUpInfo : public HeroDevelopInfo {
  public:
    explicit HeroQualityUpInfo(CardPropDetail& propertySheet);
    void initData(const QualityUpInfoUiData& data, DevelopView view);

  private:
    void describe(CardColumn::Card& card, const HeroDevelopUiData& hero, const HeroDevelopUiData& before,
                  Side side) const override;
};

class HeroStrengthenInfo : public HeroDevelopInfo {
  public:
    explicit HeroStrengthenInfo(CardPropDetail& propertySheet);
    void initData(const StrengthenInfoUiData& data, DevelopView view);

  private:
    void describe(CardColumn::Card& card, const HeroDevelopUiData& hero, const HeroDevelopUiData& before,
                  Side side) const override;
};

// Beyond the last star. After a success the hero stands on the left again, and when it has glowed the page
// asks for the next level.
class HeroHighStrengthenInfo : public HeroDevelopInfo {
  public:
    static constexpr int MATERIAL_AMOUNT = 2;

    explicit HeroHighStrengthenInfo(CardPropDetail& propertySheet);
    void initData(const StrengthenInfoUiData& data, DevelopView view);

  private:
    void describe(CardColumn::Card& card, const HeroDevelopUiData& hero, const HeroDevelopUiData& before,
                  Side side) const override;
    void playSuccess() override;
    void onSuccessShown();
};

}  // namespace talvek
