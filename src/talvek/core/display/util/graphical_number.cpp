/*
 * Builds a number as a row of pictures, one for each digit and perhaps one for the sign, in the
 * look of a registered template. Templates are kept by id in the current world and have to be
 * added before createNumber() asks for them. What addTemplate() refuses is logged and not stored,
 * so a stored template has at least the ten digits, and createNumber() checks the list's length
 * for signs alone.
 */
#include "talvek/core/display/util/graphical_number.h"

#include <map>

#include "stage/world.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/core/util/utility.h"

namespace talvek {
namespace {

// Positions in clazzNameList: the digits are at 0 to 9, with the signs right after them.
constexpr std::size_t digits = 10, plus = 10, minus = 11;

struct Templates {
    std::map<std::string, GraphicalNumberTemplate> byId;
};

std::map<std::string, GraphicalNumberTemplate>& templates() {
    return stage::World::current().get<Templates>().byId;
}

void debug(const std::string& message) {
    Utility::debugStatic("talvek.core.ui.GraphicalNumber", message);
}

}  // namespace

void GraphicalNumber::addTemplate(GraphicalNumberTemplate templ) {
    if (templ.id.empty()) return debug("添加图形字模板失败！模板id为null或空字符串。");
    if (templates().contains(templ.id))
        return debug("添加图形数字模版失败！id为" + templ.id + "的模版已经存在。");
    if (templ.clazzNameList.size() < digits)
        return debug("添加图形字模版失败！模版长度不足，实际长度：" +
                     std::to_string(templ.clazzNameList.size()) + "，所需最小长度：10 ( 0~9, +, - )");
    // Settled before the template is stored, so createNumber() never meets the -1.
    if (templ.plusWidth == -1) templ.plusWidth = templ.numWidth;
    if (templ.minusWidth == -1) templ.minusWidth = templ.numWidth;
    templates().emplace(templ.id, templ);
}

stage::NodePointer GraphicalNumber::createNumber(std::int32_t num, const std::string& templateId, Sign sign) {
    const auto found = templates().find(templateId);
    if (found == templates().end()) {
        debug(templateId.empty() ? "创建图形文字失败！指定的模板id为null或空字符串。"
                                 : "创建图形文字失败！找不到指定的图形模板，id：" + templateId);
        return nullptr;
    }
    const GraphicalNumberTemplate& look = found->second;
    auto number = stage::make<stage::Node>();
    int advance = 0;
    // Puts a picture at the current advance and moves that on only if the picture was found, so a
    // missing sign leaves no gap. With a plus 15 wide and digits 20 wide, "+42" has its pictures
    // at 0, 15 and 35.
    const auto add = [&](std::size_t index, int width) {
        const auto picture = ResManager::instance().getDispResByClassName(look.clazzNameList[index]);
        if (!picture) return false;
        picture->setX(advance);
        number->addChild(picture);
        advance += width;
        return true;
    };

    if (sign == Sign::show) {
        const std::size_t index = num < 0 ? minus : plus;
        const std::string name = num < 0 ? "负号" : "正号";
        // A template may end after the digits or after the plus. The number is then drawn without
        // the sign.
        if (look.clazzNameList.size() <= index) {
            debug("图形文字无法显示" + name + "，模板中不包含对应的符号资源。");
        } else if (!add(index, num < 0 ? look.minusWidth : look.plusWidth)) {
            debug("图形文字的" + name + "读不出来。");
        }
    }
    // Widened first, because the lowest 32-bit number has no positive counterpart in 32 bits. With
    // Sign::hide a negative number shows just its digits.
    for (const char digit : std::to_string(std::abs(std::int64_t(num)))) {
        if (add(std::size_t(digit - '0'), look.numWidth)) continue;
        debug(std::string("创建图形文字失败！字符：") + digit + "，读不出来对应的图形资源。");
        // A number short of a digit would read as another number, so the whole of it is dropped.
        return nullptr;
    }
    return number;
}

}  // namespace talvek
