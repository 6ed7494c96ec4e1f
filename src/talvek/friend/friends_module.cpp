/*
 * Runs the friend screen and its requests: the list, applications, looking up and adding a player,
 * removal and the signature. Panel events turn into messages, and the answers fill the FriendsList
 * held by FriendsManager or end in a dialog. Views are switched through showView, which records
 * the one on show; a refresh and the return from another screen both go by that record. A player
 * who was looked up is kept apart from the friends, and the caller of an add request waits in a
 * callback until a code arrives.
 */
#include "talvek/friend/friends_module.h"

#include <boost/algorithm/string/case_conv.hpp>

#include "stage/text_markup.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/friend/friends_data.h"
#include "talvek/friend/friends_list.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/hero/hero_detail_module.h"
#include "talvek/invite/invite_data.h"
#include "talvek/sensitive/sensitive_word_manager.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/friend/friend_events.h"
#include "talvek/ui/friend/panel_friends.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/share/redraw_in_place.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

const std::map<std::int32_t, std::string_view> friendCodeTexts = {
    {SFriendCode::APPLY_IS_SEND, StringTable::FRIEND_ERROR_MSG_SENT},
    {SFriendCode::SIGN_CHANGE_SUCCESS, StringTable::FRIEND_ERROR_MSG_SIGNITURE_CHANGED},
    {SFriendCode::STATUS_SELF_FULL, StringTable::FRIEND_ERROR_MSG_LIST_FULL},
    {SFriendCode::STATUS_DEST_FULL, StringTable::FRIEND_ERROR_MSG_FRIENDS_LIST_FULL},
    {SFriendCode::STATUS_APPLY_NOT_EXIST, StringTable::FRIEND_ERROR_MSG_APPLY_INEXISTENT},
    {SFriendCode::STATUS_USER_NOT_EXIST, StringTable::FRIEND_ERROR_MSG_DEST_INEXISTENT},
    {SFriendCode::STATUS_ADD_FRIEND_IS_SELF, StringTable::FRIEND_ERROR_MSG_IS_YOURSELF},
    {SFriendCode::STATUS_ADD_FRIEND_IS_ALREADY, StringTable::FRIEND_ERROR_MSG_ALREADY_ADDED},
};

// The key of the text that says why this tag can't become a friend's; empty when it can.
std::string_view objectionTo(const std::string& tag) {
    // Expects a tag in capitals: the stored tags are compared with case, and the input field's
    // default text is raised to capitals to match. That default text counts as no entry at all.
    if (tag.empty() || tag == boost::to_upper_copy(ApplyList::defaultInputTxt()))
        return StringTable::FRIEND_ERROR_MSG_WRONG_ID;
    if (tag == User::instance().gamerTag) return StringTable::FRIEND_ERROR_MSG_IS_YOURSELF;
    if (FriendsManager::instance().friends().isFriend(tag))
        return StringTable::FRIEND_ERROR_MSG_ALREADY_ADDED;
    return {};
}

std::vector<FriendUiData> sortedRows(const std::vector<std::shared_ptr<Friends>>& players) {
    std::vector<FriendUiData> rows;
    for (const auto& player : players) rows.push_back(player->readUiData());
    // Descending, so true comes before false: online first, then those with a gift waiting, then
    // those who can be sent one. An online player without a gift stands above an offline one with
    // a gift. Equal rows keep the order of the list.
    std::ranges::stable_sort(rows, std::greater(), [](const FriendUiData& row) {
        return std::tuple(row.isOnline(), row.isGetEnergy, row.isSendEnergy);
    });
    return rows;
}

}  // namespace

TALVEK_MODULE(FriendsModule)

template <class Request>
void FriendsModule::requestForTag(const FriendApplyDisplayEvent& event) {
    // The tag goes out as the event has it, without the capitals and checks of addFriendRequest.
    Request request;
    request.gamerTag = event.gamerTag;
    NetMessageHelper::sendMsg(request);
}

FriendsModule::FriendsModule() {
    using Self = FriendsModule;
    using Panel = PanelFriends;
    addCallback(MessageType::S_FRIEND_LIST_RESPONE, &Self::onFriendsListResponse);
    addCallback(MessageType::S_FRIEND_CODE, &Self::onFriendsCode);
    addCallback(MessageType::S_FRIEND_INFO_LOAD_REPONSE, &Self::onFriendLoadResponse);
    addCallback(MessageType::S_FRIENDS_ENERGY_SEND_OUT_RESPONSE, &Self::onFriendsSendOutEnergyResponse);
    addCallback(MessageType::S_FRIENDS_ENERGY_GET_RESPONSE, &Self::onFriendsGetEnergyResponse);
    addCallback(MessageType::S_FRIENDS_ENERGY_RECEIVE, &Self::onFriendsReceiveEnergy);
    addCallback(MessageType::S_FRIENDS_PK_RESPONSE, &Self::onFriendsPkResponse);
    addCallback(MessageType::S_FRIENDS_PK_NOTIFY, &Self::onFriendsPKNotify);
    GameDay::instance().begun(Daily::midnight).add({this, &Self::onNewDay});

    addCallback(Panel::EVENT_PANEL_FRIENDLIST_ADD_FRIEND, &Self::showApplyList);
    addCallback(Panel::EVENT_PANEL_FRIENDLIST_MY_INFO, &Self::showMyInfo);
    addCallback(Panel::EVENT_PANEL_ITEM_HERO_INFO_CLICK, &Self::onUIItemHeroInfoClick);
    addCallback(Panel::EVENT_PANEL_ITEM_FRIEND_INFO_CLICK, &Self::onUIItemFriendInfoClick);

    addCallback(Panel::EVENT_PANEL_APPLYLIST_BACK, &Self::showFriendList);
    addCallback(Panel::EVENT_PANEL_APPLYLIST_AGREE, &Self::requestForTag<CFriendAgreeApplyRequest>);
    addCallback(Panel::EVENT_PANEL_APPLYLIST_REFUSE, &Self::requestForTag<CFriendRefuseApplyRequest>);
    addCallback(Panel::EVENT_PANEL_APPLYLIST_ADD, &Self::onUIApplyListAdd);
    addCallback(Panel::EVENT_PANEL_APPLYLIST_SCAN, &Self::showScanQr);

    addCallback(Panel::EVENT_PANEL_MYINFO_BACK, &Self::showFriendList);
    addCallback(Panel::EVENT_PANEL_MYINFO_SIGN_CONFIRM, &Self::onUIMyInfoSignConfirm);
    addCallback(Panel::EVENT_PANEL_FRIENDS_INVITATION_INTRO_CLICK, &Self::onUIInviteIntro);

    addCallback(Panel::EVENT_PANEL_SCAN_QR_BACK, &Self::showApplyList);
    addCallback(Panel::EVENT_PANEL_SCAN_QR_FINISH, &Self::onUIScanQrFinish);
    addCallback(Panel::EVENT_PANEL_SCAN_QR_SELECT_PIC, &Self::onUIScanQrSelectPic);

    addCallback(Panel::EVENT_PANEL_FRIEND_INFO_BACK, &Self::onUIFriendInfoBack);
    addCallback(Panel::EVENT_PANEL_FRIEND_INFO_ADD, &Self::onUIFriendInfoAdd);
    addCallback(Panel::EVENT_PANEL_FRIEND_INFO_DELETE, &Self::onUIFriendInfoDelete);
    addCallback(Panel::EVENT_PANEL_FRIENDS_SEND_ENERGY_CLICK, &Self::requestForTag<CFriendsSendOutEnergy>);
    addCallback(Panel::EVENT_PANEL_FRIENDS_GET_ENERGY_CLICK, &Self::onUIFriendsGetEnergy);
    addCallback(Panel::EVENT_PANEL_FRIENDS_PK_CLICK, &Self::onUIFriendsPK);
}

// ---------------------------------------------------------------- views

Screen<PanelFriends> FriendsModule::screen() {
    return Screen<PanelFriends>(UiConstant::PANEL_FRIEND);
}

bool FriendsModule::isShown(View view) const {
    // currentPanel_ keeps its value while another screen covers this one, so the screen itself is
    // asked too.
    return currentPanel_ == view && screen().isShown();
}

void FriendsModule::show() {
    // Opened first, since showFriendList does nothing without a kept panel.
    screen().open();
    showFriendList();
}

// Also the way back from the hero details. It returns to the view that was left and doesn't refill
// its lists.
void FriendsModule::showCurrentPanel() {
    screen().open();
    showView(currentPanel_);
}

// A list is also refilled behind another screen, whose bar must stay as it is.
void FriendsModule::showView(View view) {
    // Without a kept panel nothing is recorded, and currentPanel_ keeps its former value.
    const auto panel = screen().ifKept();
    if (!panel) return;
    switch (currentPanel_ = view) {
        case NO_VIEW:
            return;
        case PANEL_FRIEND_LIST:
            panel->showFriendList();
            break;
        case PANEL_APPLY_LIST:
            panel->showApplyList();
            break;
        case PANEL_MY_INFO:
            panel->showMyInfo();
            break;
        case PANEL_SCAN_QR:
            panel->showScanQr();
            break;
        case PANEL_FRIEND_INFO:
            panel->showFriendInfo();
            break;
    }
    // currentPanel_ was set above, so this comes down to whether the screen is on show. The bottom
    // bar goes with the friend list alone.
    if (isShown(view)) UIMain::instance().showBottom(view == PANEL_FRIEND_LIST);
}

void FriendsModule::showFriendList() {
    const auto panel = screen().ifKept();
    if (!panel) return;
    const auto& list = FriendsManager::instance().friends();
    panel->friendList().initData(sortedRows(list.friends), list.friendAmountMax);
    panel->friendList().setNewFriendsNumber(int(list.applys.size()));
    showView(PANEL_FRIEND_LIST);
}

void FriendsModule::showApplyList() {
    const auto panel = screen().ifKept();
    if (!panel) return;
    const auto& list = FriendsManager::instance().friends();
    panel->applyList().initData(sortedRows(list.applys), int(list.friends.size()), list.friendAmountMax);
    showView(PANEL_APPLY_LIST);
}

void FriendsModule::showFriendInfo(const FriendUiData& player, InfoStatus status) {
    // Back reads this later: a looked-up player leads back to the applications, a friend to the
    // list.
    friendInfoStatus_ = status;
    showView(PANEL_FRIEND_INFO);
    setInteractiveData(player.gamerTag);
    auto& view = screen().ensureOpen().friendInfo();
    view.initData(player);
    status == FRIEND_INFO_STATUS_ADD ? view.showAddButton() : view.showDeleteButton();
}

void FriendsModule::refreshView() {
    const auto panel = screen().ifKept();
    if (!panel) return;
    // The two lists are refilled from FriendsManager even behind another screen; the other views
    // have nothing to refill here.
    redrawInPlace(*panel, [this] {
        if (currentPanel_ == PANEL_FRIEND_LIST) showFriendList();
        if (currentPanel_ == PANEL_APPLY_LIST) showApplyList();
    });
    // ensureOpen is reached only with this view on show, so a refresh in the background doesn't
    // open the screen.
    if (isShown(PANEL_FRIEND_INFO)) refreshFriendInfo(screen().ensureOpen().friendInfo().gamerTag());
}

void FriendsModule::onUIItemHeroInfoClick(const FriendHeroInfoDisplayEvent& event) {
    HeroDetailModule::instance().showAutoHeroDetail({event.hero}, true,
                                                    {this, &FriendsModule::showCurrentPanel});
}

void FriendsModule::onUIItemFriendInfoClick(const FriendInfoDisplayEvent& event) {
    showFriendInfo(event.friendData, FRIEND_INFO_STATUS_DELETE);
}

void FriendsModule::onUIFriendInfoBack() {
    friendInfoStatus_ == FRIEND_INFO_STATUS_ADD ? showApplyList() : showFriendList();
}

void FriendsModule::onUIInviteIntro() {
    const auto& setting = InviteManager::instance().setting;
    ConfirmModule::instance().showSimpleConfirmPanel(
        StringTable::inst().getStr(StringTable::INTIVE_MSG_TITLE), setting ? setting->intro : "");
}

// ---------------------------------------------------------------- list, applications, signature

void FriendsModule::onFriendsListResponse(const SFriendListResponse& list) {
    FriendsManager::instance().friends().initByMsg(list);
    hasList_ = true;
    checkUriFriend();
    refreshView();
}

void FriendsModule::onFriendsCode(const SFriendCode& answer) {
    const auto& texts = StringTable::inst();
    ConfirmUiData dialog;
    dialog.titleStr = texts.getStr(StringTable::FRIEND_MSG_TITLE_COMMON);
    // A code without an entry leaves the text unset; at alone would throw on it.
    if (friendCodeTexts.contains(answer.code)) dialog.txt01 = texts.getStr(friendCodeTexts.at(answer.code));
    // Taken out as it is handed over, so a later code can't call it again. The first code to
    // arrive takes it, whichever request it answers.
    dialog.yesCallBack = std::exchange(callback_, {});
    ConfirmModule::instance().showConfirmPanel(dialog);
}

// done is tied to a dialog's confirmation: the one with the objection if the tag is refused here,
// or else the one onFriendsCode shows for the server's code. Only one caller can wait, so a second
// request replaces the callback of the first.
void FriendsModule::addFriendRequest(const std::string& gamerTag, stage::Callback<void()> done) {
    CFriendAddRequest request;
    request.gamerTag = boost::to_upper_copy(gamerTag);
    if (const auto objection = objectionTo(request.gamerTag); !objection.empty()) {
        auto dialog = ConfirmUiData::ofTexts(StringTable::FRIEND_ERROR_TITLE_ADD_FAIL, objection);
        dialog.yesCallBack = std::move(done);
        return ConfirmModule::instance().showConfirmPanel(dialog);
    }
    callback_ = std::move(done);
    // When the callback given here runs, the waiting caller is dropped, and a later code dialog
    // won't call it.
    NetMessageHelper::sendMsg(request, {this, "forget the caller", [this] { callback_ = {}; }});
}

// True means that the tag was accepted, not that the player exists: the answer may still be on its
// way. False means that a dialog has given the reason.
bool FriendsModule::loadFriendInfo(const std::string& gamerTag) {
    CFriendInfoLoadRequest request;
    request.gamerTag = boost::to_upper_copy(gamerTag);
    if (const auto objection = objectionTo(request.gamerTag); !objection.empty()) {
        // An existing friend is reported as a failed addition, the other objections as wrong
        // input.
        const auto title = objection == StringTable::FRIEND_ERROR_MSG_ALREADY_ADDED
                               ? StringTable::FRIEND_ERROR_TITLE_ADD_FAIL
                               : StringTable::FRIEND_ERROR_TITLE_WRONG_INFO;
        ConfirmModule::instance().showConfirmPanel(ConfirmUiData::ofTexts(title, objection));
        return false;
    }
    // The last player loaded is kept, so asking again for the same tag shows that copy without a
    // request.
    if (friendTemp_ && friendTemp_->gamerTag == request.gamerTag) {
        showFriendInfo(friendTemp_->readUiData(), FRIEND_INFO_STATUS_ADD);
    } else {
        NetMessageHelper::sendMsg(request);
    }
    return true;
}

void FriendsModule::onFriendLoadResponse(const SFriendInfoLoadResponse& answer) {
    // An answer without a player changes nothing, and the one loaded before stays.
    if (!answer.friend_) return;
    friendTemp_ = std::make_shared<Friends>();
    friendTemp_->initByMsg(*answer.friend_);
    // If the player has left the screen meanwhile, it isn't brought back; the data waits for the
    // next request with the same tag.
    if (isShown(currentPanel_)) showFriendInfo(friendTemp_->readUiData(), FRIEND_INFO_STATUS_ADD);
}

void FriendsModule::onUIApplyListAdd(const FriendApplyDisplayEvent& event) {
    loadFriendInfo(event.gamerTag);
}

void FriendsModule::onUIFriendInfoAdd(const FriendApplyDisplayEvent& event) {
    // The view changes without waiting for the answer; a code that comes back is shown by
    // onFriendsCode.
    addFriendRequest(event.gamerTag);
    showApplyList();
}

void FriendsModule::onUIFriendInfoDelete(const FriendApplyDisplayEvent& event) {
    auto question =
        ConfirmUiData::ofTexts(StringTable::FRIEND_MSG_DELETE_TITLE, StringTable::FRIEND_MSG_DELETE_WARNING);
    // The event is copied, as the question is answered after this call has returned. The list is
    // then drawn from what is stored, since nothing is removed from it here.
    question.yesCallBack = {this, "delete", [this, event] {
                                requestForTag<CFriendRemoveRequest>(event);
                                showFriendList();
                            }};
    question.noCallBack = {this, "keep", [] {}};
    ConfirmModule::instance().showConfirmPanel(question);
}

void FriendsModule::onUIMyInfoSignConfirm(const ChangeSignDisplayEvent& event) {
    if (const auto* word = SensitiveWordManager::instance().checkSensitiveWord(event.sign)) {
        auto refusal = ConfirmUiData::ofTexts(StringTable::FRIEND_ERROR_MSG_SIGNITURE,
                                              StringTable::FRIEND_ERROR_MSG_SIGNITURE_IN_SENSITIVE_WORD);
        // The word is escaped so that characters in it aren't read as markup by the dialog.
        refusal.txt01 = joinWords({refusal.txt01, stage::escapeMarkup(*word)});
        return ConfirmModule::instance().showConfirmPanel(refusal);
    }
    CFriendSignChange request;
    request.sign = event.sign;
    // The stored signature is changed by the callback, not by this call. The text is copied into
    // it because the event may be gone by the time it runs.
    NetMessageHelper::sendChange(request, [sign = event.sign] { User::instance().sign = sign; });
}

}  // namespace talvek
