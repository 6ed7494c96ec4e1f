/*
 * Fills a dialog with a block of content and a row of answers at its foot. setConfirmContent or
 * setConfirmBtnContent goes first, then showConfirmBtn: it needs the board that showBlock has
 * fitted, and choices_, which the first call sets or clears. A tap sends the button's callback
 * along in a DialogAnswerEvent; the panel doesn't run it itself.
 */
#include "talvek/ui/confirm/panel_common_confirm.h"

#include <algorithm>
#include <array>

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/confirm/confrim_content.h"
#include "talvek/ui/share/ui_scroll_bar.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr double buttonGap = 18, blockWidth = 598;  // a block's column with its margins

// By the buttons' codes.
constexpr std::array<std::string_view, 14> buttonSymbols{"BtnConfirm",        "BtnCancel",
                                                         "BtnBack",           "BtnOffEquip",
                                                         "BtnAllSell",        "BtnAutoSell",
                                                         "BtnSell",           "BtnAddHeroBag",
                                                         "BtnUpdate",         "BtnAddEquipBag",
                                                         "BtnUseAllItem",     "BtnFragmentAll",
                                                         "BtnAddArtofwarBag", "BtnDecompositionAllCard"};

}  // namespace

TALVEK_SYMBOL(PanelCommonConfirm)

PanelCommonConfirm::PanelCommonConfirm() : DisplayBase("PanelCommonConfirm") {}

// Just stores the size. What is already laid out stays as it is until the next call that fills the
// dialog.
void PanelCommonConfirm::setSize(double width, double height) {
    width_ = width;
    height_ = height;
}

// A block that is higher than the board can be scrolls.
void PanelCommonConfirm::showBlock(const std::string& title, stage::NodePointer block,
                                   DialogBoard::Mood mood) {
    // On a screen of 960, a block of 800 is cut to 636 and scrolls, and the board is fitted around
    // 636.
    const double room = DialogBoard::room(height_), height = std::min(block->height(), room);
    if (block->height() > room) {
        block = stage::make<ScrollPanel>(block, stage::make<UIScrollBar>(), 595, int(room),
                                         ScrollOptions{.amountPerPage = 1, .isShowPageNumber = false});
    }
    auto& content = child("content");
    DisplayUtil::replaceContent(content, std::move(block));
    auto& board = child<DialogBoard>("board");
    content.setPosition(int((width_ - blockWidth) / 2), board.fitAround(height, width_, height_, mood));
    auto& field = child<stage::TextField>("title");
    field.setText(title);
    // After fitAround, because the title is placed by the board's new position.
    board.showTitle(field);
}

void PanelCommonConfirm::setConfirmContent(const ConfirmUiData& uiData) {
    // Lets go of the choices from an earlier question; showConfirmBtn would otherwise keep room
    // for a row that is no longer on show.
    choices_ = nullptr;
    const auto block = stage::make<ConfrimContent>();
    block->setConfirmContent(uiData);
    showBlock(uiData.titleStr, block,
              uiData.isReward ? DialogBoard::Mood::festive : DialogBoard::Mood::plain);
}

void PanelCommonConfirm::setConfirmBtnContent(const ConfirmUiData& uiData) {
    const auto block = stage::World::current().get<stage::Symbols>().create("ConfrimBtnContent");
    auto& text = block->child<stage::TextField>("txt01");
    text.setMarkup(uiData.txt01);
    text.setVisible(!uiData.txt01.empty());
    showBlock(uiData.titleStr, block, DialogBoard::Mood::plain);
    choices_ = block->child("btnMc").shared_from_this();
    // Laid after showBlock, so the board is fitted without these buttons. They need no room among
    // the content, as showConfirmBtn moves them to the foot of the board.
    layRow(*choices_, uiData.centerBtnAry);
}

void PanelCommonConfirm::showConfirmBtn(const std::vector<CommonConfirmBtn>& btn) {
    auto& answers = child("btnMc");
    layRow(answers, btn);

    // What there is to choose from and the answers stand in one row.
    const double y = child<DialogBoard>("board").buttonsY();
    const double choicesWidth = choices_ ? choices_->width() + buttonGap : 0;
    const double width = choicesWidth + answers.width();
    // Rows that are too wide shrink together to BUTTONS_WIDTH, and none grows. The 1.0 below the
    // line guards against two empty rows. On a panel of 640, choices of 200 and answers of 300
    // come to 518 with the gap: they keep their size, start at 61, and the answers follow at 279.
    const double scale = std::min(1.0, DialogBoard::BUTTONS_WIDTH / std::max(width, 1.0));
    const double x = int((width_ - width * scale) / 2);
    if (choices_) {
        const auto& content = child("content");
        choices_->setScale(scale);
        // choices_ lies within content and the answers lie on the panel, so content's position is
        // taken off to bring both to the same height.
        choices_->setPosition(x - content.x(), y - content.y());
    }
    answers.setScale(scale);
    answers.setPosition(int(x + choicesWidth * scale), y);
}

void PanelCommonConfirm::layRow(stage::Node& row, const std::vector<CommonConfirmBtn>& buttons) {
    row.removeChildren();
    // showConfirmBtn may have shrunk this row before; its width has to be measured at full size,
    // or the new buttons would be spaced by a shrunken one.
    row.setScale(1);
    for (const auto& entry : buttons) {
        // The type is an index into buttonSymbols, whose order must match the codes; one beyond
        // the table makes at() throw.
        const auto symbol = buttonSymbols.at(entry.type);
        const auto button = stage::World::current().get<stage::Symbols>().create(symbol);
        button->setX(row.children().empty() ? 0 : row.width() + buttonGap);
        // The listener holds its own copy of the callback, so the vector of buttons may go once
        // the row is laid.
        button->listen(stage::on::tap, {this, "answer", [this, answer = entry.cb](stage::Event&) {
                                            invokeCallback(DialogAnswerEvent(answer));
                                        }});
        row.addChild(button);
        if (entry.price <= 0) continue;
        const auto price = stage::World::current().get<stage::Symbols>().create("ButtonPrice");
        price->child<stage::TextField>("amount").setText(std::to_string(entry.price));
        price->setX(button->x());
        // The price is added after its button and lies over it, so it has to let taps through. A
        // price of 0 or less adds none.
        price->ignoreTaps();
        row.addChild(price);
    }
}

}  // namespace talvek
