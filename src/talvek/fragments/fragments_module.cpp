/*
 * Lists one kind of fragments, asks the player about the row that was clicked and books what the
 * server answers. The buttons of the question send a request for one card or for as many as can be
 * made, and the counts in User stay as they are until the answer comes. Its cards are then added
 * to the player and revealed, and the end of the reveal redraws the list. Between calls only the
 * kind on show and the switch for universal fragments are kept here, and the switch goes out with
 * each request.
 */
#include "talvek/fragments/fragments_module.h"

#include <algorithm>

#include "stage/world.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/decompose/decompose_module.h"
#include "talvek/fragments/fragment_list.h"
#include "talvek/fragments/fragments_data.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/hero/hero.h"
#include "talvek/home/home_module.h"
#include "talvek/msg/fragments.h"
#include "talvek/shareCard/share_card_data_manager.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/text/unbroken.h"
#include "talvek/ui/fragment/panel_fragment.h"
#include "talvek/ui/fragment/panel_fragment_result.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/share/redraw_in_place.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(FragmentsModule)

namespace {

using Kind = FragmentsModule::Kind;
constexpr Screen<PanelFragment> fragmentScreen(UiConstant::PANEL_FRAGMENT);

// One of the player's two bags of fragments, with what the design data says of its kind.
struct FragmentBag {
    static FragmentBag of(Kind kind) {
        User& user = User::instance();
        const auto& design = FragmentsManager::instance();
        if (kind == Kind::heroes)
            return {user.heroFragments, design.heroCommonFragmentId, design.heroFragmentsLastName};
        return {user.equipScrollFragments, design.equipScrollCommonFragmentId,
                design.equipScrollFragmentsLastName};
    }
    std::vector<FragmentUiData> rows() const { return listFragments(counts, commonId); }
    // Counts rows, not cards: a usable row adds one however many cards its fragments would make.
    // The rows are built anew on each call, so the number follows the current counts.
    std::int32_t composable() const {
        return std::int32_t(std::ranges::count_if(rows(), &FragmentUiData::canUse));
    }

    // A reference into User, so an update through a bag changes the player's own counts, even when
    // the bag is const.
    MaterialContainer& counts;
    std::string commonId, lastName;
};

template <class Request>
Request composeRequest(const FragmentUiData& row, bool useCommonFragmentsFirst) {
    Request request;
    request.fragmentId = row.fragmentId;
    request.fragmentType = row.type == Constant::CARD_TYPE_HERO_FRAGMENTS ? Request::FRAGMENT_TYPE_HERO
                                                                          : Request::FRAGMENT_TYPE_EQUIP;
    request.useCommonFragmentsFirst = useCommonFragmentsFirst;
    return request;
}

template <class Answer>
void applyFragmentCounts(const Answer& answer) {
    // Both answers are measured by the constant of the single request, so the two request types
    // must agree on its value. Any other type is booked as scrolls.
    const bool areHeroes = answer.fragmentType == CFragmentsComposeRequest::FRAGMENT_TYPE_HERO;
    const auto bag = FragmentBag::of(areHeroes ? Kind::heroes : Kind::scrolls);
    // The universal fragments are updated in the same call, as a composition can use up some of
    // them too.
    bag.counts.updateMaterials(
        {{answer.fragmentId, answer.amount}, {bag.commonId, answer.commonFragmentAmount}});
}

}  // namespace

FragmentsModule::FragmentsModule() {
    using Self = FragmentsModule;
    addCallback(PanelFragment::EVENT_FRAGMENT_HERO_BTN_CLICKED, [this] { showFragmentList(Kind::heroes); });
    addCallback(PanelFragment::EVENT_FRAGMENT_EQUIPSCROLL_BTN_CLICKED,
                [this] { showFragmentList(Kind::scrolls); });
    addCallback(PanelFragment::FRAGMENT_FIRST_COMMON_BTN_CHANGE, &Self::onFirstCommonChange);
    addCallback(PanelFragment::EVENT_FRAGMENT_DECOMPOSE_CARD_BTN_CLICKED, &Self::onDecomposeClick);
    addCallback(PanelFragment::FRAGMENT_RETURN_HOME, &Self::returnHome);
    addCallback(PanelFragmentResult::PANEL_EVENT_FRAGMENTRESULT_ANI_PLAY_END, &Self::refreshByReconnect);
    addCallback(MessageType::S_FRAGMENT_COMPOSE_RESPONSE, &Self::onComposeResponse);
    addCallback(MessageType::S_ALL_FRAGMENTS_COMPOSE_RESPONSE, &Self::onComposeAllResponse);
    addCallback(MessageType::S_FRAGMENTS_COMPOSE_CODE, &Self::onComposeCode);
    stage::World::current().get<UserNotices>().loggedIn.add({this, &FragmentsModule::refreshByReconnect},
                                                            UserNotices::FRAGMENTS);
}

// ---------------------------------------------------------------- the list

void FragmentsModule::showFragmentList(Kind kind) {
    // Remembered for refreshByReconnect, which redraws the same kind.
    currentFragmentsType_ = kind;
    auto& panel = fragmentScreen.open();
    const auto bag = FragmentBag::of(kind);
    // Kind and Tab are converted by number, so their values have to stay in step.
    panel.showFragmentList(bag.rows(), PanelFragment::Tab(kind));
    panel.registerSelectItemCallback({this, &FragmentsModule::onFragmentItemClick});
    panel.subTitle().setCommonFragmentAmount(bag.counts.getAmount(bag.commonId), bag.lastName);
    panel.subTitle().setCommonFragmentsFirst(useCommonFragmentsFirst_);
    for (const Kind tab : {Kind::heroes, Kind::scrolls})
        panel.setFragmentNum(FragmentBag::of(tab).composable(), PanelFragment::Tab(tab));
}

// With two hero rows and one scroll row ready, this gives 3. It needs no open screen, as it reads
// the counts in User.
std::int32_t FragmentsModule::fragmentsAmount() const {
    return FragmentBag::of(Kind::heroes).composable() + FragmentBag::of(Kind::scrolls).composable();
}

// Besides logins it serves the end of a reveal, refusals and answers that brought no card.
void FragmentsModule::refreshByReconnect() {
    if (const auto panel = fragmentScreen.ifShown())
        redrawInPlace(*panel, [this] { showFragmentList(currentFragmentsType_); });
}

void FragmentsModule::onFirstCommonChange() {
    // Nothing is sent here; the server learns of the switch with the next request. Reopening the
    // list keeps it, as showFragmentList hands it to the sub title again.
    useCommonFragmentsFirst_ = !useCommonFragmentsFirst_;
    if (const auto panel = fragmentScreen.ifShown())
        panel->subTitle().setCommonFragmentsFirst(useCommonFragmentsFirst_);
}

void FragmentsModule::returnHome() {
    HomeModule::instance().goBack();
}

void FragmentsModule::onDecomposeClick() {
    fragmentScreen.drop();
    DecomposeModule::instance().showDecomposePanel();
}

// ---------------------------------------------------------------- composing

void FragmentsModule::onFragmentItemClick(const FragmentUiData& uiData) {
    auto& dialogs = ConfirmModule::instance();
    // A full hero bag ends the click before a question is asked; scrolls aren't held up by it.
    if (uiData.type == Constant::CARD_TYPE_HERO_FRAGMENTS && dialogs.heroBagFull(UiConstant::PANEL_FRAGMENT))
        return;
    ConfirmUiData question;
    question.titleStr = StringTable::inst().getStr(StringTable::FRAGMENTS_MSG_TITLE_COMMON);
    question.txt01 = describeComposition(uiData);
    // Hero data is looked up by the fragment's own id, and a row without a match gets no card in
    // the dialog. The card takes the row's colour in place of its own.
    if (const auto hero = HeroManager::instance().readHeroData(uiData.fragmentId))
        question.cardAry.emplace_back(hero->readShareCardData()).color = uiData.color;
    if (uiData.usableCommonAmount() > 0)
        question.txt02 = StringTable::inst().getStr(StringTable::FRAGMENTS_MSG_ALL_MAY_TAKE_UNIVERSAL);
    // The row is copied into the callbacks, since the buttons are pressed after this call has
    // returned and the reference may be gone by then. The switch, however, is read when the
    // request is made.
    question.btnAry = {
        {CommonConfirmBtn::BTN_CONFIRM, {this, "compose", [this, uiData] { sendCompose(uiData); }}},
        {CommonConfirmBtn::BTN_FRAMENTS_ALL,
         {this, "compose all", [this, uiData] { onFramentsAllClick(uiData); }}},
        {CommonConfirmBtn::BTN_CANCEL}};
    dialogs.showConfirmPanel(question);
}

std::string FragmentsModule::describeComposition(const FragmentUiData& uiData) const {
    const auto& texts = StringTable::inst();
    const auto times = [](const std::string& name, std::int32_t count) {
        return unbroken(name + "*" + std::to_string(count));
    };
    // The universal share is taken off the fragment's own: with 30 required and 5 universal ones
    // used, the text names 25 and 5.
    const std::int32_t common = commonFragmentsUsed(uiData, useCommonFragmentsFirst_);
    std::string text = joinWords({texts.getStr(StringTable::FRAGMENTS_MSG_CONSUME),
                                  times(uiData.name, uiData.requireAmount - common)});
    // With the switch on, the universal part is named even when its number is 0.
    if (common > 0 || useCommonFragmentsFirst_)
        text += ", " + times(texts.getStr(StringTable::FRAGMENTS_MSG_FRAG_TYPE_GENERAL), common);

    const auto fragment = FragmentsManager::instance().readFragmentsData(uiData.fragmentId);
    const std::string product = fragment ? fragment->readProductName() : "";
    text += "\n" + joinWords({texts.getStr(StringTable::FRAGMENTS_MSG_RESULT, {{"$result", product}}),
                              times(product, 1)});
    return "<font color='#00ff00' size='24'>" + text + "</font>";
}

void FragmentsModule::sendCompose(const FragmentUiData& uiData) const {
    NetMessageHelper::sendMsg(composeRequest<CFragmentsComposeRequest>(uiData, useCommonFragmentsFirst_));
}

// It asks for as many as there would be with universal fragments to spare; the server makes what it can.
void FragmentsModule::onFramentsAllClick(const FragmentUiData& uiData) const {
    auto request = composeRequest<CAllFragmentsComposeRequest>(uiData, useCommonFragmentsFirst_);
    // The fewest own fragments a card can cost, when universal ones fill in as much as they may.
    // With 30 required, 10 of them replaceable and 65 owned, that is 20 a card, and 65 / 20 gives
    // 3. Where universal fragments could cover the whole cost, the test avoids a division by zero
    // and the amount is 0.
    const std::int32_t leastOwn = uiData.requireAmount - uiData.commonCanUseAmount;
    request.amount = leastOwn > 0 ? uiData.userAmount / leastOwn : 0;
    NetMessageHelper::sendMsg(request);
}

void FragmentsModule::onComposeResponse(const SFragmentComposeResponse& answer) {
    // The counts come first, because receive redraws the list at once when there is no card to
    // reveal.
    applyFragmentCounts(answer);
    if (answer.newHero) return receive({answer.newHero}, {});
    receive({}, {answer.newEquipScroll});
}

void FragmentsModule::onComposeAllResponse(const SAllFragmentsComposeResponse& answer) {
    // Any other status leaves counts and cards untouched.
    if (answer.stutas != SAllFragmentsComposeResponse::SUCCESS)
        return Utility::debug(*this, "Nothing was composed.");
    applyFragmentCounts(answer);
    receive(answer.newHero, answer.newHero.empty() ? answer.equipScrolls : std::vector<std::string>());
}

// All cards of one answer are alike, so one reveal shows them with their number.
void FragmentsModule::receive(const std::vector<std::shared_ptr<SHeroInfo>>& heroes,
                              const std::vector<std::string>& scrolls) {
    User& user = User::instance();
    const auto& cards = ShareCardDataManager::instance();
    ShareCardData card;
    // An entry that is null or has no design data is neither added nor counted. Each accepted one
    // raises the card's amount by one, so three entries of which one is null reveal a card with 2.
    for (const auto& info : heroes) {
        if (!info || !HeroManager::instance().readHeroData(info->dataId)) continue;
        auto hero = std::make_shared<Hero>();
        hero->initByMsgData(*info);
        user.addHero(std::move(hero));
        user.addHandBookHero(info->dataId);
        cards.initShareCardData(card, info->dataId, Constant::CARD_TYPE_HERO, info->lvCurr, card.amount + 1);
    }
    for (const std::string& id : scrolls) {
        if (id.empty()) continue;
        user.equipScrollsMaterials.addMaterial(id, 1);
        cards.initShareCardData(card, id, Constant::CARD_TYPE_EQUIP_SCROLL, -1, card.amount + 1);
    }
    // Without a reveal no end of one will redraw the list, so it is done here.
    if (card.amount == 0) return refreshByReconnect();
    auto& ui = UIMain::instance();
    ui.showPanelFragmentResult();
    ui.getClientPanel<PanelFragmentResult>(UiConstant::PANEL_FRAGMENT_RESULT).setCard(card);
}

void FragmentsModule::onComposeCode(const SFragmentComposeCode& answer) {
    const auto& texts = StringTable::inst();
    const auto reason = answer.code == SFragmentComposeCode::FRAGMENTS_NOT_ENOUGH
                            ? StringTable::FRAGMENTS_ERROR_MSG_NOT_ENOUGH_FRAGS
                            : StringTable::FRAGMENTS_ERROR_MSG_INTERNAL_ERROR;
    ConfirmModule::instance().showSimpleConfirmPanel(
        texts.getStr(StringTable::FRAGMENTS_MSG_TITLE_COMMON),
        joinWords({texts.getStr(StringTable::FRAGMENTS_ERROR_TITLE), texts.getStr(reason)}));
    refreshByReconnect();
}

}  // namespace talvek
