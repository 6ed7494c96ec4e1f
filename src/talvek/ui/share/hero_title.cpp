/*
 * Lays out a name and its "+n" as one centred line. The constructor fills the node from its symbol
 * and notes the width and the name's height on the page; setCard picks colour and number, then
 * leaves the layout to setInfo. setInfo can be called again and again, since it starts from full
 * scale and the noted position.
 */
#include "talvek/ui/share/hero_title.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/share/share_border_text.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOLS(HeroTitle, "HeroTitle01", "HeroTitle02")

HeroTitle::HeroTitle(std::string_view symbol) {
    stage::World::current().get<stage::Symbols>().fill(*this, symbol);
    if (symbol == "HeroTitle02") titleWidth_ = 280;
    nameY_ = child("hero_name").y();
    child<ShareBorderText>("hero_name").setSize(30);
    auto& level = child<ShareBorderText>("strengthenLv");
    level.setSize(24);
    level.setColor(0x00FF00);
    level.setTextType(ShareBorderText::FONT_CLASS_NUMBER);
}

void HeroTitle::setNameColor(stage::Colour color) {
    child<ShareBorderText>("hero_name").setColor(color);
}

void HeroTitle::setStrengthenLvColor(stage::Colour color) {
    child<ShareBorderText>("strengthenLv").setColor(color);
}

void HeroTitle::setCard(std::string_view name, int strengthenLv, std::optional<int> highStrengthenLv) {
    // A high level replaces the plain one in the number, too, not just in colour.
    setStrengthenLvColor(highStrengthenLv ? CardUtil::getHighStrengthenColor(*highStrengthenLv) : 0x00FF00);
    setInfo(name, highStrengthenLv.value_or(strengthenLv));
}

void HeroTitle::setInfo(std::string_view heroName, int strengthenLv) {
    auto& name = child<ShareBorderText>("hero_name");
    auto& level = child<ShareBorderText>("strengthenLv");
    name.setScale(1);
    name.text(heroName);
    // At zero or below the level is hidden and takes no width.
    level.setVisible(strengthenLv > 0);
    if (strengthenLv > 0) level.text("+" + std::to_string(strengthenLv));
    const double levelWidth = strengthenLv > 0 ? level.width() : 0;
    // A long name shrinks around the middle of its line.
    const double fullHeight = name.height();
    // With 340 to fill, a level 40 wide and a name 400 wide, the name is scaled to 300 / 400 =
    // 0.75. The level keeps its size.
    if (name.width() + levelWidth > titleWidth_) name.setScale((titleWidth_ - levelWidth) / name.width());
    name.setY(nameY_ + (fullHeight - name.height()) / 2);
    // A name 200 wide with a level of 40 starts at 8 + 50 = 58, and the level follows at 261.
    name.setX(8 + int((titleWidth_ - name.width() - levelWidth) / 2));
    level.setX(name.x() + name.width() + 3);
}

}  // namespace talvek
