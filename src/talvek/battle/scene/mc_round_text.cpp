/*
 * Puts a wave's banner together from pictures and motions in the language of the run. `create`
 * chooses between four sliding characters and a single English caption; `initClasses` prepares the
 * pictures for the same choice, so the two must stay in step.
 */
#include "talvek/battle/scene/mc_round_text.h"

#include "talvek/text/string_table.h"

namespace talvek {

void McRoundText::initClasses() {
    if (StringTable::language() == StringTable::EN) {
        BattleArt::prepare({"Round1", "Round2", "Round3"});
    } else {
        BattleArt::prepare(
            {"CharLeft2", "CharLeft11", "CharLeft12", "CharLeft13", "CharRight1", "CharRight2"});
    }
}

std::shared_ptr<McRoundText> McRoundText::create(int64_t wave, int64_t totalWaves, double scale) {
    if (StringTable::language() == StringTable::EN)
        return stage::make<McRoundTextEn>(wave, totalWaves, scale);
    return stage::make<McRoundText>(wave, scale);
}

McRoundText::McRoundText(double scale) : MotionShow("McRoundText", MotionFolder::scene, {scale, scale}) {}

McRoundText::McRoundText(int64_t wave, double scale) : McRoundText(scale) {
    // There are numerals for three waves: wave 2 takes "CharLeft12", wave 5 is held at
    // "CharLeft13" and wave 0 at "CharLeft11".
    const std::string numeral = "CharLeft1" + std::to_string(std::clamp<int64_t>(wave, 1, 3));
    addLayer(BattleArt::image("CharLeft2", scale), "ef_fightstart_left2.xml");
    addLayer(BattleArt::image(numeral, scale), "ef_fightstart_left1.xml");
    addLayer(BattleArt::image("CharRight1", scale), "ef_fightstart_right1.xml");
    addLayer(BattleArt::image("CharRight2", scale), "ef_fightstart_right2.xml");
}

void McRoundText::onFinished() {
    removeFromParent();
    cbFinished();
}

McRoundTextEn::McRoundTextEn(int64_t wave, int64_t totalWaves, double scale) : McRoundText(scale) {
    // The last wave takes caption 3 whatever its number: wave 2 of 3 shows "Round2", but wave 2 of
    // 2 shows "Round3".
    const bool isEarly = wave < totalWaves && (wave == 1 || wave == 2);
    const std::string caption = std::to_string(isEarly ? wave : 3);
    addLayer(BattleArt::image("Round" + caption, scale), "ef_fightstart_round" + caption + ".xml");
}

}  // namespace talvek
