/*
 * Takes the player from the logo to the login. The constructor binds the panels' events to
 * handlers here, and from the end of the logo the work runs as a chain of callbacks: the cover,
 * the cleaning of old downloads, the server list, the check for a newer program, the update of the
 * game's files, and at 100 percent the platform's login view. The order matters, since each step
 * reads what an earlier one left in ServerManager, Properties or the storage folder. A failed
 * check or update puts up a notice whose answer starts it again. A click on the cover then passes
 * control to the platform manager.
 */
#include "talvek/pregame/pre_game_module.h"

#include <algorithm>

#include "stage/browser.h"
#include "stage/clock.h"
#include "stage/file_lock.h"
#include "stage/files.h"
#include "stage/fonts.h"
#include "stage/picture.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/battle/scene/res_initializer.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/core/display/util/debug_message_panel.h"
#include "talvek/core/display/util/fps.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/core/util/properties.h"
#include "talvek/core/util/utility.h"
#include "talvek/font/font_manager.h"
#include "talvek/friend/friends_module.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_main.h"
#include "talvek/gm/gm_module.h"
#include "talvek/gpu_main.h"
#include "talvek/login/login_module.h"
#include "talvek/platform/platform_manager.h"
#include "talvek/pregame/initial_update_checker.h"
#include "talvek/server/server_data.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/account/panel_register.h"
#include "talvek/ui/home/panel_home.h"
#include "talvek/ui/pregame/login_event.h"
#include "talvek/ui/pregame/panel_account_input.h"
#include "talvek/ui/pregame/panel_cover.h"
#include "talvek/ui/pregame/panel_logo.h"
#include "talvek/ui/pregame/panel_select_server.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"

namespace talvek {

using stage::Files;

namespace {

constexpr const char* serverList = "data_bin/ServerManager";
constexpr double commitInterval = 2000;  // milliseconds

stage::Stage& theStage() {
    return stage::World::current().get<stage::Stage>();
}

IPlatformManager& platform() {
    return GameMain::instance().platformManager();
}

// Null when the file is missing or can't be read.
std::shared_ptr<ServerManager> readServers(Files::Folder folder) {
    const auto file = Files().read(serverList, folder);
    if (!file) return nullptr;
    // Stands for content that can be decoded but holds no ServerManager. A decoding error replaces
    // it with its own words, so that the log tells the two cases apart.
    std::string fault = "this is no list of servers";
    try {
        if (auto servers = AMFSerializer::deserialize(*file).record<ServerManager>()) return servers;
    } catch (const AmfError& error) {
        fault = error.what();
    }
    stage::log(stage::LogLevel::error, std::string(serverList) + ": " + fault);
    // Only a download is thrown away. A broken installed list has nothing behind it and is merely
    // logged.
    if (folder == Files::Folder::storage) InitialUpdateChecker::instance().discard(serverList);
    return nullptr;
}

constexpr Screen<PanelCover> coverScreen(UiConstant::PANEL_COVER);
constexpr Popup<PanelRegister> registration(UiConstant::PANEL_REGISTER);

// The entry for this channel in the installed version file. A missing file and a file without such
// an entry both give an empty text, which checkCache compares like any other version.
std::string installedVersion() {
    const auto file =
        std::string(InitialUpdateChecker::VERSION_FOLDER) + InitialUpdateChecker::localCodeVersionAppFile;
    const auto text = Files().readText(file, Files::Folder::installation);
    return Utility::resolveLatestVersion(Utility::resolveResList(text.value_or("")),
                                         Constant::run().CLIENT_CURRENT_PLATFORM.value_or(""))
        .value_or("");
}

// The count is only compared for equality, so its unit and starting point don't matter. A failure
// to read the time doesn't throw, and a list that can't be found gives an empty text.
std::string timeOfInstalledData() {
    const auto list = Files().locate("data_bin/list.txt", Files::Folder::installation);
    std::error_code ignored;
    return list ? std::to_string(std::filesystem::last_write_time(*list, ignored).time_since_epoch().count())
                : "";
}

// The first words of a typeface take several frames. Before the logo nobody sees that, on the cover he would.
void warmUpFonts() {
    const stage::TextFormat faces[] = {{.font = "text"}, {.font = "title"}, {.font = "number"}};
    stage::World::current().get<stage::Fonts>().warmUp("Ag1\n\n", faces, 1);
}

}  // namespace

TALVEK_LASTING_MODULE(PreGameModule)

PreGameModule::PreGameModule() {
    using Ui = UiConstant;
    using Input = PanelAccountInput;
    addCallback(UIMain::EVENT_GAME_INIT, &PreGameModule::onGameInit);
    addCallback(Ui::EVENT_PANEL_LOGO_FINISHED, &PreGameModule::onUILogoFinished);
    addCallback(Ui::EVENT_PANEL_COVER_LOADING_FINISHED, &PreGameModule::onLoadingFinished);
    addCallback(Ui::EVENT_PANEL_COVER_CLICK, &PreGameModule::onCoverClick);
    addCallback(Ui::EVENT_PANEL_COVER_HOVER, &PreGameModule::onCoverHover);
    addCallback(Ui::EVENT_PANEL_COVER_SELECT_SERVER, &PreGameModule::showServerList);
    addCallback(Ui::EVENT_PANEL_COVER_LOGIN_BTN_CLICK, &PreGameModule::onCoverLogin);
    addCallback(Ui::EVENT_PANEL_COVER_LOGOUT_BTN_CLICK, &PreGameModule::onCoverLogout);
    addCallback(PanelSelectServer::EVENT_TYPE_RETURN_PANEL_COVER, &PreGameModule::closeServerList);
    addCallback(PanelSelectServer::EVENT_TYPE_SELECTED_SERVER, &PreGameModule::onServerSelected);
    addCallback(Input::EVENT_TYPE_BTN_RETURN_CLICK, &PreGameModule::onReturnPanelCoverFromAccountInput);
    addCallback(Input::EVENT_TYPE_LOGIN_CLICK, &PreGameModule::onAccountInput);
    addCallback(Input::EVENT_TYPE_LOGIN_FORGET_ACCOUNT_CLICK, &PreGameModule::onForgetAccount);
    addCallback(Input::EVENT_TYPE_LOGIN_QUICK_REG_CLICK, &PreGameModule::onQuickRegister);
    addCallback(PanelRegister::EVENT_PANEL_REGISTER_BACK_CLICK, &PreGameModule::onRegisterBackClick);
    addCallback(PanelRegister::EVENT_PANEL_REGISTER_CONFIRM_CLICK, &PreGameModule::onRegister);

    // cbError is left out here because its handler depends on the phase: checkCodeVersion and
    // checkUpdate each put in their own before they start.
    auto& updater = InitialUpdateChecker::instance();
    updater.cbInfo = {this, "note", [this](const std::string& note) { Utility::debug(*this, note); }};
    updater.cbPercent = {this, &PreGameModule::onPercent};
    updater.cbCheckFinished = {this, &PreGameModule::onDownloading};

    GameMain::instance().initServerInfos();
    // Without a saved quality nothing is set yet; stopFrameCount then chooses one at the first
    // click on the cover that finds a known server.
    const Value quality = Properties::instance().getProperty(Constant::PROPERTIES_KEY_QUALITY);
    if (!quality.isNull()) GameMain::instance().setQuality(quality.integer());

    auto& root = theStage().root();
    root.listen(stage::on::invoke, this, &PreGameModule::onInvoke);
    // What follows is for Android alone. A listener for all platforms has to be added above this
    // line.
    if (!Utility::isAndroid()) return;
    for (const auto event :
         {stage::on::keyboard, stage::on::focusIn, stage::on::focusOut, stage::on::release}) {
        // The release is among these events because adjustToKeyboard does nothing during a touch
        // and has to be called again when the finger is gone.
        root.listen(event, this, &PreGameModule::adjustToKeyboard);
    }
}

// ---------------------------------------------------------------- from the logo to the cover

void PreGameModule::onGameInit() {
    // Both before anything moves, so that the logo plays smoothly and the cover stands at its end.
    warmUpFonts();
    dressCover();
    Screen<PanelLogo>(UiConstant::PANEL_LOGO).open();
    SoundManager::instance().play(SoundManager::MUSIC_LOGO);
    if (!Constant::run().DEVELOPMENT_MODE) return;
    const auto& tools = theStage().tools();
    tools->addChild(stage::make<FPS>());
    DebugMessagePanel::instance().onHidden = {&GmModule::instance(), &GmModule::showGmPanel};
    tools->addChild(DebugMessagePanel::instance().shared_from_this());
}

void PreGameModule::onUILogoFinished() {
    // When the platform shows a splash screen of its own, the flow rests here until somebody calls
    // showLogoFinished.
    if (!platform().showPlatformSplashScreen()) showLogoFinished();
}

void PreGameModule::showLogoFinished() {
    GpuMain::instance().bg->setVisible(true);
    showPanelCoverAndHideLogin_LogoutBtn();
    // Stale downloads must go before the server list is read, or its backups could come from
    // another game's list. The list in turn must be there before the version check, which takes
    // its addresses from it.
    checkCache();
    readServerList();
    checkCodeVersion();
    const auto version = Properties::instance().getProperty(Constant::CODE_VERSION).text();
    if (!version.empty()) coverScreen.prepare().setVersion(version);
    SoundManager::instance().play(SoundManager::MUSIC_BG, true);
}

void PreGameModule::showPanelCoverAndHideLogin_LogoutBtn() {
    const auto shown = coverScreen.ifKept();
    // A cover that already stands on the stage is left alone, so another update doesn't open it a
    // second time. One that was hidden or removed is opened and gets its pictures again.
    if (!shown || !shown->visible() || !shown->onStage()) {
        coverScreen.open();
        dressCover();
    }
    coverScreen.prepare().hideLoginBtn();
    coverScreen.prepare().hideLogoutBtn();
}

void PreGameModule::dressCover() {
    coverScreen.prepare().setCoverBg("clips/coverBg.clip");
    coverScreen.prepare().setLogo("clips/logo.clip");
    coverScreen.prepare().setLayerCharUrl("clips/char.clip");
    coverScreen.prepare().setRightsNoticeClip("clips/copyright.clip");
}

// Downloads belong to the game that fetched them: another version begins without, and so does one that was
// built anew. A window that is updating them has seen to that.
void PreGameModule::checkCache() {
    // Held until this method returns, so that comparing, clearing and writing the note count as
    // one step for other windows. It is free again before the updater wants the same folder.
    const stage::FileLock lock(stage::World::current().settings.storage / "");
    if (lock.isTaken()) return;
    const auto note =
        std::string(InitialUpdateChecker::VERSION_FOLDER) + InitialUpdateChecker::installedGameFile;
    // With version 1.2 and a list written at 500 the note reads "1.2 500". The same version built
    // anew at 900 gives "1.2 900", which differs, and so the downloads go.
    const auto version = installedVersion(), installed = version + " " + timeOfInstalledData();
    const auto noted = Files().readText(note, Files::Folder::storage);
    // A missing note never equals a text, so a first start goes on to the comparison with the
    // settings.
    if (noted == installed) return;
    // A game from before there were such notes has left its version in the settings.
    const bool isSame =
        !noted && Properties::instance().getProperty(Constant::CODE_VERSION).text() == version;
    if (!isSame) clearCache();
    // Written last, because the note lies in the folder that is being cleared. If the game ends in
    // between, the next start finds no matching note and decides again. Downloads that were kept
    // get their note here too.
    Files().write(note, installed);
}

void PreGameModule::clearCache() {
    auto kept = Files().list("", Files::Folder::storage);
    // What stays in this list survives the clearing. The test looks at the beginning of the name,
    // so files that add something to the name of the settings file are kept as well.
    std::erase_if(kept, [](const std::string& name) { return !name.starts_with(Properties::FILE_NAME); });
    Files().clearStorage(kept);
    InitialUpdateChecker::instance().forgetDamaged();
    stage::World::current().get<stage::Pictures>().rereadAll();  // the logo and the cover show some already
}

// The installed list counts. Of a downloaded one only the backups are taken: they are needed just when the
// servers that the game was installed with are gone.
void PreGameModule::readServerList() {
    const auto servers = readServers(Files::Folder::installation);
    // Without a readable installed list the downloaded one isn't even looked at, and ServerManager
    // keeps the instance it had.
    if (!servers) return;
    servers->setInstance(servers);
    const auto downloaded = readServers(Files::Folder::storage);
    // An empty downloaded list of backups doesn't replace the installed ones, and a download that
    // is missing or damaged changes nothing.
    if (downloaded && downloaded->cdn && servers->cdn && !downloaded->cdn->backupCdnList.empty()) {
        servers->cdn->backupCdnList = downloaded->cdn->backupCdnList;
    }
}

// ---------------------------------------------------------------- updates

void PreGameModule::checkCodeVersion() {
    auto& updater = InitialUpdateChecker::instance();
    // Has to be set before the check starts, since an earlier checkUpdate may have left its own
    // handler there.
    updater.cbError = {this, &PreGameModule::onCodeVersionFailed};
    const auto cdn = ServerManager::instance().cdn;
    // A list without resource servers gives an empty address and no backups. The answer comes to
    // onCodeVersion, a failure to onCodeVersionFailed.
    updater.checkCodeUpdate(cdn ? cdn->cdn : "", {this, &PreGameModule::onCodeVersion},
                            cdn ? cdn->backupCdnList : std::vector<std::string>());
}

void PreGameModule::onCodeVersion(const stage::Bytes& file) {
    auto& updater = InitialUpdateChecker::instance();
    // The server that has answered, which needn't be the first one asked. The file update, its
    // repetition and the data of the selected server all take their address from here.
    ServerManager::instance().currentCdnUrl = updater.urlBase();
    if (!updater.newCodeVersion(file)) return checkPlatformDataVersion();

    // The file update isn't started on this path, so an outdated program gets no further than the
    // notice. The clearing also takes the note that checkCache has written.
    clearCache();
    showOutdated();
}

void PreGameModule::showOutdated() {
    auto notice = ConfirmUiData::ofTexts(StringTable::PLATFORM_MSG_TITLE_NEW_VERSION,
                                         StringTable::PLATFORM_MSG_NEW_VERSION);
    notice.yesCallBack = {this, &PreGameModule::openUpdatePage};
    notice.mustBeAnswered = true;
    ConfirmModule::instance().showConfirmPanel(notice);
}

// Whoever comes back from there without a new program still needs one.
void PreGameModule::openUpdatePage() {
    showOutdated();
    const auto cdn = ServerManager::instance().cdn;
    // Without an address the browser stays closed, and the player is back at the notice.
    const std::string page = cdn ? cdn->updateUrl() : "";
    if (!page.empty()) stage::World::current().get<stage::Browser>().open(page);
}

// No resource server answers. The player may try again as soon as the network is back.
void PreGameModule::onCodeVersionFailed(UpdateProblem, const std::string& reason) {
    auto notice = ConfirmUiData::ofTexts(StringTable::GAME_ERROR_TITLE_DISCONNECT,
                                         StringTable::GAME_ERROR_MSG_DISCONNECT);
    // Each failure brings the notice back, so the player goes round between the two until a server
    // answers.
    notice.yesCallBack = {this, &PreGameModule::checkCodeVersion};
    notice.mustBeAnswered = true;
    ConfirmModule::instance().showConfirmPanel(notice);
    Utility::error(*this, "code version check fail! " + reason);  // last, because it ends the handler
}

void PreGameModule::checkPlatformDataVersion() {
    // Relies on onCodeVersion having stored the address, so a version check must have succeeded
    // before.
    checkUpdate(ServerManager::instance().currentCdnUrl);
}

void PreGameModule::checkUpdate(const std::string& cdnUrl) {
    showPanelCoverAndHideLogin_LogoutBtn();
    coverScreen.prepare().showChecking();
    coverScreen.prepare().showLayerChar();  // the choice of an account or a server may have been open
    auto& updater = InitialUpdateChecker::instance();
    // Takes the place of the version check's handler. It has to stay there afterwards, because
    // updateAgain starts the updater directly and sets none.
    updater.cbError = {this, &PreGameModule::onUpdateFailed};
    updater.checkGameUpdate(cdnUrl);
}

void PreGameModule::onDownloading() {
    // Until this call the cover says that it is checking. An update that finds nothing new never
    // gets here.
    coverScreen.prepare().showLoading();
}

void PreGameModule::onPercent(int percent) {
    auto& fonts = FontManager::instance();
    // The files are complete, but a missing Chinese font still has to be loaded, so this 100 is
    // held back.
    if (percent == 100 && fonts.isChineseBlank()) {
        // The font's progress goes straight to setLoadingPercent and not through onPercent, which
        // would ask for the font again.
        fonts.cbPercent = {this, &PreGameModule::setLoadingPercent};
        // If the font is there at once, the 100 goes on below. Otherwise the cover shows its
        // loading state, and the 100 that counts comes from the font manager.
        if (!fonts.loadFontClip()) return coverScreen.prepare().showLoading();
    }
    setLoadingPercent(percent);
}

void PreGameModule::setLoadingPercent(int percent) {
    coverScreen.prepare().setLoadingPercent(percent);
    // Everything below runs only at the end. A value such as 99 just moves the display.
    if (percent < 100) return;
    // When downloading again doesn't help, the installed files have to do.
    if (InitialUpdateChecker::instance().isDamaged() && !isRepaired_) return repair();

    const auto& servers = ServerManager::instance();
    const auto newest = servers.readNewServer();
    // The server of the last visit, or the newest one when none is saved, or an empty id when
    // there is no newest either.
    lastLoginServerId_ =
        Properties::instance().getProperty(Constant::LAST_LOGIN_SERVER_ID).text(newest ? newest->id : "");
    // A saved server may have left the list. Then none is selected, and the id that is kept makes
    // a click on the cover open the server list instead of logging in.
    if (servers.readServerDataById(lastLoginServerId_)) {
        setCurrentServerInfo(lastLoginServerId_);
        platform().showCurrentAccount();
    }
    platform().showPlatformLoginView();
}

void PreGameModule::onUpdateFailed(UpdateProblem problem, const std::string& reason) {
    stage::log(stage::LogLevel::error, "The update has failed. " + reason);
    using Texts = StringTable;
    // Each problem needs its entry here: at() throws for one that is missing, so a new value of
    // UpdateProblem has to be added to this table too.
    static const std::map<UpdateProblem, std::array<std::string_view, 2>> words{
        {UpdateProblem::connection, {Texts::GAME_ERROR_TITLE_DISCONNECT, Texts::GAME_ERROR_MSG_DISCONNECT}},
        {UpdateProblem::room, {Texts::GAME_ERROR_TITLE_STORAGE, Texts::GAME_ERROR_MSG_STORAGE}},
        {UpdateProblem::storage, {Texts::GAME_ERROR_TITLE_DISK, Texts::GAME_ERROR_MSG_DISK}},
    };
    auto notice = ConfirmUiData::ofTexts(words.at(problem)[0], words.at(problem)[1]);
    notice.yesCallBack = {this, &PreGameModule::updateAgain};
    notice.mustBeAnswered = true;
    ConfirmModule::instance().showConfirmPanel(notice);
}

// From the server that has answered, which may be a backup.
void PreGameModule::updateAgain() {
    const auto& current = ServerManager::instance().currentCdnUrl;
    // Unlike checkUpdate this leaves the cover and the error handler as they are. When no version
    // check has stored an address, the one from the game's server data serves.
    InitialUpdateChecker::instance().checkGameUpdate(
        current.empty() ? GameMain::instance().serverInfo().cdnURL : current);
}

void PreGameModule::repair() {
    // Set before the check, which ends in setLoadingPercent again. The first 100 with damaged
    // files leads here, the second passes on to the login, so damage that stays can't make the
    // update go round for ever.
    isRepaired_ = true;
    ConfirmModule::instance().showFastConfirmPanel(
        StringTable::inst().getStr(StringTable::GAME_MSG_FILES_DAMAGED));
    checkPlatformDataVersion();
}

void PreGameModule::onLoadingFinished() {
    GameMain::instance().initGame();
    // Its pictures are drawn while the player logs in. This frame has had enough to do.
    GlobalTimer::instance().addCallback(
        {this, "home", [] { Screen<PanelHome>(UiConstant::PANEL_HOME).prepare(); }}, 0,
        GlobalTimer::Repeat::once);
    // Frames are counted from here to the click on the cover, while little else than the cover is
    // shown.
    startFrameCount();
}

// ---------------------------------------------------------------- the way in

void PreGameModule::onCoverClick() {
    // Without a known server there is nothing to log in to, so the player chooses one first. The
    // frame count goes on meanwhile.
    if (!ServerManager::instance().readServerDataById(lastLoginServerId_)) return showServerList();
    stopFrameCount();
    // The platform decides when the resources begin to load, by calling back to delayPreLoad.
    platform().onUICoverClicked({this, &PreGameModule::delayPreLoad});
}

void PreGameModule::delayPreLoad() {
    const auto& gpu = GpuMain::instance();
    ResInitializer::instance().startLoading(gpu.deviceWidth, gpu.deviceHeight);
}

void PreGameModule::startFrameCount() {
    auto& world = stage::World::current();
    fpsStartTime_ = world.get<stage::Clock>().milliseconds();
    fpsTotalAmount_ = 0;
    // The start time and the count are reset first, so that the first counted frame already
    // belongs to this measurement.
    world.get<stage::Stage>().root().listen(stage::on::frame, this, &PreGameModule::onFrame);
}

void PreGameModule::stopFrameCount() {
    auto& world = stage::World::current();
    world.get<stage::Stage>().root().unlisten(stage::on::frame, this, &PreGameModule::onFrame);
    const double seconds =
        (world.get<stage::Clock>().milliseconds() - fpsStartTime_) / Constant::MILLISECOND_PER_SECOND;
    // With 1000 milliseconds to the second, 300 frames in 5000 milliseconds make 300 / 5 = 60. A
    // click in the same millisecond as the start gives 0 instead of a division by zero.
    LoginModule::instance().msgLogin.fps = seconds > 0 ? toInteger(fpsTotalAmount_ / seconds) : 0;

    auto& properties = Properties::instance();
    // A quality that is already saved stays. The default below follows from the platform, not from
    // the frame rate just measured, and is saved so that it is chosen only once.
    if (properties.containsProperty(Constant::PROPERTIES_KEY_QUALITY)) return;
    const int quality = Utility::isAndroid() ? Constant::QUALITY_TYPE_MEDIUM : Constant::QUALITY_TYPE_HIGH;
    GameMain::instance().setQuality(quality);
    properties.setProperty(Constant::PROPERTIES_KEY_QUALITY, quality, Properties::Flush::now);
}

// ---------------------------------------------------------------- servers

void PreGameModule::setCurrentServerInfo(const std::string& serverId) {
    const auto& servers = ServerManager::instance();
    const auto server = servers.readServerDataById(serverId);
    // An id that isn't in the list changes nothing: the server selected before stays, on the cover
    // as in the settings.
    if (!server) return;
    lastLoginServerId_ = serverId;
    GameMain::instance().setSelectedServerInfo(
        {server->ip, static_cast<std::uint16_t>(server->port), servers.cdn ? servers.currentCdnUrl : ""});
    coverScreen.prepare().setServerName(server->name, server->areaName);
    // Written at once, so that the next start finds this server even if the game is ended
    // abruptly.
    Properties::instance().setProperty(Constant::LAST_LOGIN_SERVER_ID, serverId, Properties::Flush::now);
}

void PreGameModule::showServerList() {
    coverScreen.prepare().hideLayerChar();
    auto& ui = UIMain::instance();
    ui.showOtherLayerPanel(UiConstant::PANEL_SELECTSERVER);
    std::vector<std::shared_ptr<SelectServerUIData>> rows;
    for (const auto& [id, server] : ServerManager::instance().mapDesignData) {
        if (!server) continue;
        // The flag marks the row of the server that is selected now. Entries without data get no
        // row.
        rows.push_back(std::make_shared<SelectServerUIData>(server->readUiData(id == lastLoginServerId_)));
    }
    // The highest index comes first, and equal ones keep the order of the map: indices 3, 5, 3
    // become 5 and then the two 3s as they were.
    std::ranges::stable_sort(rows, std::greater(), &SelectServerUIData::index);
    ui.getClientPanel<PanelSelectServer>(UiConstant::PANEL_SELECTSERVER).showServerList(std::move(rows));
}

void PreGameModule::closeServerList() {
    coverScreen.prepare().showLayerChar();
    UIMain::instance().hideOtherLayerPanel();
    platform().showCurrentAccount();
}

void PreGameModule::onServerSelected(const SelectServerEvent& event) {
    // Has to be read before setCurrentServerInfo overwrites it. Only a change to another server
    // cuts the connection; a first choice or the same server again leaves it.
    const Value last = Properties::instance().getProperty(Constant::LAST_LOGIN_SERVER_ID);
    if (!last.isNull() && last.text() != event.serverId) GameMain::instance().link().disconnect();
    closeServerList();
    setCurrentServerInfo(event.serverId);
}

// ---------------------------------------------------------------- accounts

void PreGameModule::onCoverLogin() {
    platform().onPanelCoverLoginBtnClick();
}

void PreGameModule::onCoverLogout() {
    auto question = ConfirmUiData::ofTexts(StringTable::GAME_MSG_TITLE_LOGOUT_CONFIRM,
                                           StringTable::GAME_MSG_LOGOUT_CONFIRM);
    // The platform logs out only after this answer. The other one leaves everything as it is.
    question.yesCallBack = {this, "log out", [] { platform().onPanelCoverLogoutBtnClick(); }};
    question.noCallBack = {this, "stay", [] {}};
    ConfirmModule::instance().showConfirmPanel(question);
}

// Impatient taps would each log in.
bool PreGameModule::isTooSoon(double& last) const {
    const double now = stage::World::current().get<stage::Clock>().milliseconds();
    // A refused tap doesn't renew the time, so steady tapping isn't locked out for ever. After a
    // tap at 10000 one at 12000 is still refused, as the limit itself counts as too soon, and one
    // at 12001 gets through. The fields start far in the past to let the first tap pass.
    if (now - last <= commitInterval) return true;
    last = now;
    return false;
}

void PreGameModule::onAccountInput(const LoginEvent& event) {
    // Login and registration keep separate times, so one never holds up the other.
    if (!isTooSoon(lastLoginInputCommitTime_)) platform().accountInputCommit(event.account, event.passwd);
}

void PreGameModule::onRegister(const AccountRegisterEvent& event) {
    if (!isTooSoon(lastRegistCommitTime_)) platform().accountRegist(event.email, event.password);
}

void PreGameModule::onReturnPanelCoverFromAccountInput() {
    coverScreen.prepare().showLayerChar();
    UIMain::instance().hideBindAccountLayerPanel();
    platform().showCurrentAccount();
}

void PreGameModule::onQuickRegister() {
    registration.show();
}

void PreGameModule::onRegisterBackClick() {
    registration.hide();
}

// ---------------------------------------------------------------- from outside

void PreGameModule::onInvokeEvent(const std::string& link) {
    // A link without a gamer tag is ignored.
    const auto gamerTag = FriendsModule::getGamerTagFromUri(link);
    if (!gamerTag.empty()) FriendsModule::instance().addUriFriend(gamerTag);
}

// A phone's keyboard lies over the lower part of the screen, which then moves up until the field that the
// player writes in stands above it. Nothing moves away under a finger.
void PreGameModule::adjustToKeyboard() {
    const auto& stage = theStage();
    if (stage.isTouched()) return;
    auto& ui = UIMain::instance();
    // Goes back before anything is measured, or the old shift would be counted into the new one.
    // The flag makes sure that only a shift made here is undone. This also brings the screen down
    // when no field has the focus any more.
    if (std::exchange(uiMoved_, false)) ui.setY(0);
    const auto field = stage.focused();
    if (!field) return;
    const stage::Rect place = field->boundsIn(field->topmost());
    const double free = stage.height() - stage.keyboardHeight();
    if (place.y <= free) return;
    uiMoved_ = true;
    // On a stage 800 high with a keyboard of 300, 500 stay free. A field from 600 to 640 gives 500
    // - 640 = -140, so it then stands from 460 to 500, right above the keyboard.
    ui.setY(free - place.bottom());
}

}  // namespace talvek
