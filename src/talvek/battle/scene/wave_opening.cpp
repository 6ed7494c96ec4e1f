/*
 * Plays the opening of a wave as a chain in which each stage starts the next from a timer or from
 * the end of an animation. Both ways to start lead to the march, then to the enemies, then to the
 * banner, and `finished` is called 200 ms after the banner's end. When a boss has words, the
 * speakers enter first and the other enemies wait until the speech box has left the stage.
 */
#include "talvek/battle/scene/wave_opening.h"

#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/battle/scene/mc_round_text.h"
#include "talvek/core/util/utility.h"
#include "talvek/hero/hero_data.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"

namespace talvek {

void WaveOpening::startFirstWave() {
    steps_.after(200, [this] {
        playOnAll(field_.cards(Side::own), GpuFightCard::AniType::enterFight,
                  [this] { steps_.after(500, [this] { march(); }); });
    });
}

void WaveOpening::startLaterWave() {
    for (const auto& card : field_.cards(Side::own)) {
        card->restore();
        field_.cardLayer->addChild(card);
    }
    steps_.after(300, [this] { march(); });
}

void WaveOpening::playOnAll(const Cards& cards, GpuFightCard::AniType motion, Steps::Step then) {
    // Without cards no animation would ever end, so the next step has to run at once.
    if (cards.empty()) return then();
    // The callbacks of one call share this counter: with three cards it goes 3, 2, 1, 0, and the
    // last card to finish runs `then`.
    const auto playing = std::make_shared<size_t>(cards.size());
    for (const auto& card : cards) {
        field_.cardLayer->addChild(card);
        card->playAni(motion, steps_.callback([playing, then] {
            if (--*playing == 0) then();
        }));
    }
}

void WaveOpening::march() {
    field_.background->march(plan_.currentWave, {field_.hud.get(), &FightHud::moveDrops});
    playOnAll(field_.cards(Side::own), GpuFightCard::AniType::move,
              [this] { steps_.after(500, [this] { showEnemies(); }); });
    plan_.marchStarts();
}

void WaveOpening::showEnemies() {
    Cards speakers, others;
    for (const auto& card : field_.cards(Side::enemy))
        (card->hasBossWords ? speakers : others).push_back(card);
    if (speakers.empty()) {
        if (plan_.bossWords) Utility::warn(*this, "The boss who should speak is not among the enemies.");
        return playOnAll(others, GpuFightCard::AniType::enterFight, [this] { showBanner(); });
    }
    playOnAll(speakers, GpuFightCard::AniType::enterFight,
              [this, boss = speakers.front(), others] { showBossSpeech(*boss, others); });
}

void WaveOpening::showBossSpeech(const GpuFightCard& boss, const Cards& followers) {
    auto& ui = UIMain::instance();
    isBossSpeaking_ = true;
    ui.showPanelBossChatBox(boss.bossFigure(), boss.design->name, plan_.bossWords->bossWords,
                            steps_.callback([this] { steps_.after(3000, [this] { closeBossSpeech(); }); }));
    stage::World::current().get<stage::Stage>().root().listen(stage::on::release, this,
                                                              &WaveOpening::closeBossSpeech);
    // The box is watched rather than listened to: a notice may take its place without a word.
    steps_.when([box = ui.getPanel(UiConstant::PANEL_BOSS_CHATBOX)] { return !box->onStage(); },
                [this, followers] {
                    // Cleared here as well, because the box may go without `closeBossSpeech`, and
                    // a late timer must not find the flag still set.
                    isBossSpeaking_ = false;
                    playOnAll(followers, GpuFightCard::AniType::enterFight, [this] { showBanner(); });
                });
}

void WaveOpening::closeBossSpeech() {
    // The exchange clears the flag first, so when both the timer and a release on the stage
    // arrive, the second does nothing.
    if (std::exchange(isBossSpeaking_, false)) UIMain::instance().hidePanelBossChatBox();
}

void WaveOpening::showBanner() {
    // Wave 0 is shown as 1; widening before the addition keeps the largest value from overflowing.
    const auto banner = McRoundText::create(int64_t(plan_.currentWave) + 1, plan_.totalWave, field_.scale);
    banner->setPosition(std::trunc(field_.width / 2), std::trunc(field_.height / 2 - 58 * field_.scale));
    banner->cbFinished = steps_.callback([this] { steps_.after(200, plan_.finished); });
    field_.uiLayer->addChild(banner);
}

}  // namespace talvek
