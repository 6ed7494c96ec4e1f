/*
 * Fills one row of the server list from its data: a mark for the type, a mark for the status, the
 * name and an optional area line. Everything is set anew on each initData, so a row can be given
 * another server without keeping traces of the last.
 */
#include "talvek/ui/pregame/select_server_item.h"

#include <map>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/game/constant.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/share/share_border_text.h"

namespace talvek {
namespace {

const std::map<std::string_view, const char*> typeMarks{
    {Constant::TYPE_NEW, "NewServer"},
    {Constant::TYPE_RECOMMEND, "RecommendServer"},
};
const std::map<std::string_view, const char*> statusMarks{
    {Constant::STATUS_CROWD, "ServerStatusCrowd"},
    {Constant::STATUS_BUSY, "ServerStatusBusy"},
    {Constant::STATUS_MAINTAIN, "ServerStatusMaintain"},
};

void showMark(stage::Node& holder, const std::map<std::string_view, const char*>& marks,
              const std::string& key, const char* otherwise) {
    // The old mark goes first, even if no new one follows. A key that isn't in the map takes the
    // picture in otherwise; with null there, as for the type, the holder stays empty.
    holder.removeChildren();
    const auto found = marks.find(key);
    const char* const art = found == marks.end() ? otherwise : found->second;
    if (!art) return;
    const auto mark = stage::World::current().get<stage::Symbols>().createPicture(art);
    DisplayUtil::setDisplayObjectCentre(*mark);
    holder.addChild(mark);
}

// A longer text is drawn smaller, as far as the mark of the status.
void fit(ShareBorderText& text) {
    // A text 455 wide gets the scale 364 / 455 = 0.8, and one that fits gets 1, which also undoes
    // an earlier shrinking. The text and its font size have to be set before this, since the width
    // depends on them.
    constexpr double room = 364;
    text.setScale(text.txtWidth() > room ? room / text.txtWidth() : 1);
}

}  // namespace

void SelectServerItem::initData(SelectServerUIData& server) {
    showMark(child("type"), typeMarks, server.type, nullptr);
    showMark(child("statusMc"), statusMarks, server.status, "ServerStatusGood");

    child("current").setVisible(server.isCurrent);
    const bool hasArea = !server.areaName.empty();
    auto& name = child<ShareBorderText>("serverName");
    name.setTextType(ShareBorderText::FONT_CLASS_CHINESE);
    name.setSize(30);
    name.setBold(true);
    name.setAlign(stage::TextAlign::left);
    name.setColor(server.isCurrent ? 0x6FBF86 : 0xFFFFFF);
    const auto current = "(" + StringTable::inst().getStr(StringTable::UI_CUR_SERVER_TXT) + ")";
    name.text(server.isCurrent ? joinWords({server.name, current}) : server.name);
    fit(name);
    // Without an area line the name moves up from 42 to 30.
    name.setY(hasArea ? 42 : 30);

    auto& area = child<ShareBorderText>("areaTxt");
    area.setTextType(ShareBorderText::FONT_CLASS_CHINESE);
    area.setSize(18);
    area.setAlign(stage::TextAlign::left);
    area.text(server.areaName);
    fit(area);
    area.setVisible(hasArea);
}

}  // namespace talvek
