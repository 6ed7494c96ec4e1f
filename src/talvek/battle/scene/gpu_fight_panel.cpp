/*
 * Leads a battle through its waves and reports each turn to its owner by callbacks. initFight()
 * lines up the cards and prepares the opening; once that has finished, startPlayback() waits for
 * the sequence from processFightSequence(), which may come earlier or later. The playback then
 * reports rounds and the end of the wave, which leads to the next wave or to the outcome. What
 * belongs to a single wave lives in Wave, replaced by each initFight() and dropped by dispose().
 */
#include "talvek/battle/scene/gpu_fight_panel.h"

#include <deque>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/battle/instance_data.h"
#include "talvek/battle/scene/fight_outcome.h"
#include "talvek/battle/scene/gpu_buff_text_ani.h"
#include "talvek/battle/scene/gpu_combined_skill.h"
#include "talvek/battle/scene/gpu_skill_effect.h"
#include "talvek/battle/scene/mc_round_text.h"
#include "talvek/battle/scene/scene_buttons.h"
#include "talvek/battle/scene/wave_playback.h"

namespace talvek {
namespace {

// What is still to be read before any battle can begin without a halt.
struct Preparation {
    // The deque's initialiser runs before this body, so the skill effects queue up behind the
    // fixed steps.
    Preparation() {
        for (const auto& id : GpuSkillEffect::effectIds())
            steps.push_back([id] { GpuSkillEffect::initClasses(id); });
    }
    std::deque<std::function<void()>> steps{BattleArt::prepareMotions,   McRoundText::initClasses,
                                            FightNumbers::initClasses,   FightHud::initClasses,
                                            GpuBuffTextAni::initClasses, GpuCombinedSkill::initClasses,
                                            FightOutcome::initClasses};
};

std::string backgroundOf(const SBattleStart& msg, int32_t instType) {
    const auto chapter = InstanceManager::instance().readInstanceGroupData(msg.chapterId, instType);
    const auto instance = chapter ? chapter->readInstanceData(msg.instId) : nullptr;
    // A missing chapter or instance gives an empty string.
    return instance ? instance->levelResource : std::string();
}

}  // namespace

// Opening and playback are optional because each is built in place only when its data is there.
// Members are destroyed in reverse, so the playback goes first and the steps last.
struct GpuFightPanel::Wave {
    bool isLast = true;
    Steps steps;
    std::optional<WaveOpening> opening;
    std::optional<WavePlayback> playback;
};

void GpuFightPanel::initClasses() {
    while (initNextClass()) {
    }
}

// Runs one step a call, so that the work can be spread out. The call that runs the last step still
// returns true; only the next returns false.
bool GpuFightPanel::initNextClass() {
    auto& steps = stage::World::current().get<Preparation>().steps;
    if (steps.empty()) return false;
    const auto step = std::move(steps.front());
    // Taken off the queue before it runs, so a step that throws or calls back in here isn't run
    // twice.
    steps.pop_front();
    step();
    return true;
}

GpuFightPanel::GpuFightPanel(double width, double height)
    : Node("GpuFightPanel"),
      field_(width, height),
      buttonLayer_(stage::make("buttons")),
      btnGo_(stage::make<ButtonGo>(field_.scale)),
      btnExit_(stage::make<ButtonExit>(field_.scale)) {
    // By its plate: its glow reaches far beyond.
    btnGo_->setPosition(width / 2, (height - btnGo_->child("plate").height() * field_.scale) / 2);
    btnGo_->clickCallback = {this, &GpuFightPanel::onBtnGoClicked};
    // Between the two front rows it covers no card.
    btnExit_->setPosition(width - btnExit_->width(), (height - btnExit_->height()) / 2);
    // cbSkipPressed is read at the click, so it can be set after the panel is built.
    btnExit_->clickCallback = {this, "skip", [this] { cbSkipPressed(); }};
    buttonLayer_->addChild(btnGo_);
    buttonLayer_->addChild(btnExit_);

    const auto screen = stage::make<stage::Box>(width, height);
    // The field's edges lie in the dark, so that cards and blows stand out.
    const auto dusk = stage::World::current().get<stage::Symbols>().createPicture("field_dusk");
    dusk->setWidth(width);
    dusk->setHeight(height);
    // From the bottom up: the cut-in covers even the buttons, and the outcome, which goes into the
    // button layer, covers the cards.
    for (const auto& layer :
         std::initializer_list<stage::NodePointer>{screen, field_.background, dusk, field_.cardLayer,
                                                   field_.uiLayer, buttonLayer_, field_.cutInLayer}) {
        addChild(layer);
    }
    setMask(screen);
}

GpuFightPanel::~GpuFightPanel() = default;

void GpuFightPanel::initFight(const SBattleStart& msg, int32_t instType, stage::Callback<void()> cb,
                              const std::string& bgUrl, int32_t totalWave) {
    wave_ = std::make_unique<Wave>();
    // Waves count from zero: of three, wave 2 is the last. With a total of 0 or 1, wave 0 already
    // is. The wider type keeps the subtraction from overflowing.
    wave_->isLast = msg.currentWave >= int64_t(totalWave) - 1;
    btnGo_->setShown(false);
    btnExit_->setVisible(false);
    field_.hud->setRound(0);
    field_.cutInLayer->removeChildren();
    field_.lineUp(Side::enemy, msg.monsters, bossWords ? bossWords->bossDataId : std::string());

    wave_->opening.emplace(field_, WaveOpening::Plan{
                                       .currentWave = msg.currentWave,
                                       .totalWave = totalWave,
                                       .bossWords = bossWords,
                                       .marchStarts = {this, "march", [this] { cbMarchStart(); }},
                                       .finished = {this, &GpuFightPanel::startPlayback},
                                   });
    // Later waves keep the background and their own cards, and only take over the new maximum
    // health. cb, bgUrl and instType go unused on this path, so cb isn't called.
    if (isReady_) {
        field_.renewMaximumHealth(Side::own, msg.heros);
        return wave_->opening->startLaterWave();
    }

    field_.lineUp(Side::own, msg.heros);
    field_.background->load(bgUrl.empty() ? backgroundOf(msg, instType) : bgUrl, msg.currentWave);
    wave_->steps.when([this] { return field_.isLoaded(); }, [this, cb] { onLoaded(cb); });
}

// Art that the start-up hasn't prepared is read only now, so that it doesn't hold up the first picture.
void GpuFightPanel::onLoaded(const stage::Callback<void()>& ready) {
    isReady_ = true;
    wave_->steps.after(0, &GpuFightPanel::initClasses);
    wave_->opening->startFirstWave();
    ready();
}

// Storing it is enough, as startPlayback() watches for it. A second one that comes before the
// first is taken replaces it.
void GpuFightPanel::processFightSequence(const SBattleSequence& msg) {
    msgSequence_ = msg;
}

void GpuFightPanel::startPlayback() {
    wave_->steps.when([this] { return msgSequence_.has_value(); },
                      [this] {
                          // The exchange empties msgSequence_, so the next wave waits for its own
                          // sequence instead of playing this one again.
                          auto& playback = wave_->playback.emplace(field_, *std::exchange(msgSequence_, {}));
                          playback.cbRound = {this, &GpuFightPanel::onRoundShown};
                          playback.cbEnded = {this, &GpuFightPanel::onWaveEnded};
                          playback.start();
                      });
}

void GpuFightPanel::onRoundShown(int32_t round) {
    field_.hud->setRound(round);
    // With a skipAniRound of 3 the button stays hidden in rounds 1 and 2, then remains until the
    // wave ends.
    if (skipRule.isOffered && round >= skipRule.skipAniRound) btnExit_->setVisible(true);
}

void GpuFightPanel::onWaveEnded(bool win) {
    btnExit_->setVisible(false);
    // In the last wave the enemies stay on the scene behind the outcome.
    if (!wave_->isLast && (win || wave_->playback->isSkipped())) field_.dismiss(Side::enemy);
    if (win && !wave_->isLast) {
        btnGo_->setShown(showNextWaveBtn);
        const auto finished = cbWaveFinished;  // which may start the next wave, with callbacks of its own
        return finished();
    }
    // Reached by a win in the last wave and by a defeat in any wave.
    wave_->steps.when([this] { return wave_->playback->hasSettled(); }, [this, win] { showOutcome(win); });
}

void GpuFightPanel::showOutcome(bool win) {
    std::shared_ptr<FightOutcome> outcome;
    if (win) {
        outcome = stage::make<GpuFightWin>(field_.width, field_.height);
    } else {
        outcome = stage::make<GpuFightLose>(field_.width, field_.height);
    }
    // The outcome is captured as a plain pointer: it owns this callback, and a shared one would
    // make it keep itself alive.
    outcome->cbFinished = wave_->steps.callback([this, win, shown = outcome.get()] {
        // The owner may let go of the panel in its callback, so panel and callback are both held
        // here until it returns.
        const auto held = shared_from_this();
        const auto ends = cbFightEnds;
        // With no callback set, the outcome stays on the screen.
        if (ends) shown->removeFromParent();
        ends(win);
    });
    buttonLayer_->addChild(outcome);
    cbBeginWinLoseAnimation(win);
}

void GpuFightPanel::onBtnGoClicked() {
    field_.hud->setRound(0);
    btnGo_->setShown(false);
    cbNextWave();
}

void GpuFightPanel::offerNextWave() {
    btnGo_->setShown(true);
}

void GpuFightPanel::skip() {
    // There is no wave before the first initFight() or after dispose(), and no playback while the
    // opening runs; a skip then does nothing.
    if (wave_ && wave_->playback) wave_->playback->skip();
}

void GpuFightPanel::dispose() {
    // The speech has to be closed first, since the opening is destroyed together with the wave.
    if (wave_ && wave_->opening) wave_->opening->closeBossSpeech();
    wave_ = nullptr;
    field_.dismiss(Side::own);
    field_.dismiss(Side::enemy);
    field_.uiLayer->removeChildren();
    // Takes off the layers that only the constructor adds, so the panel can't show another battle
    // after this.
    removeChildren();
    GpuSkillEffect::adjustCache();
}

}  // namespace talvek
