#pragma once

#include <string>

#include "talvek/core/display/display_base.h"

namespace talvek {

struct CardPropInfoData;

// One kind of patrol, as the rank page offers it.
struct PatrolOffer {
    int left = 0;     // today
    int minutes = 0;  // until the next one
    int cash = 0;     // its price
    bool isPossible = false;
};

// The player's office: its title and bonuses, the day's salary, and the two kinds of patrol. Nothing on it
// counts down by itself; the module fills it anew after every answer.
class OfficialRankIndex : public DisplayBase {
  public:
    OfficialRankIndex();

    void setHavePvpPoint(int points);
    void setOfficialRankName(const std::string& levelName, const std::string& name);
    void setOfficialRankAddProp(const CardPropInfoData& bonuses);
    void setOfficialRankReceiveSalary(int money, int cash, bool isReceive);
    void setFreeParade(const PatrolOffer& offer);
    void setCashParade(const PatrolOffer& offer);
    void setParadeText(const std::string& text);
    void setPromotionBtnIsVisible(bool visible);
};

// The player's office beside the next one, and what a promotion asks for.
class OfficialRankPromotion : public DisplayBase {
  public:
    struct Condition {
        int have = 0, need = 0;
        bool isMet() const { return have >= need; }
    };

    OfficialRankPromotion();

    void setOfficialRankCurName(const std::string& levelName, const std::string& name);
    void setOfficialRankNextName(const std::string& levelName, const std::string& name);
    void setofficialRankCurAddProp(const CardPropInfoData& bonuses);
    void setofficialRankNextAddProp(const CardPropInfoData& bonuses);
    void setOfficialRankPromotion(Condition merit, Condition money, Condition level);
};

}  // namespace talvek
