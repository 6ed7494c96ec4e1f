#pragma once

#include <memory>
#include <vector>

#include "talvek/confirm/confirm_ui_data.h"
#include "talvek/core/system/module.h"
#include "talvek/ui/hero/hero_ui_data.h"

namespace talvek {

class Hero;
struct SHeroDevelopCode;

// What all ways of developing a hero share: the server's refusals, also those for bodyguards, the order of
// the lists in which the player chooses whom to evolve or to strengthen, and the question before precious
// cards are used up.
class HeroDevelopModule : public Module {
  public:
    static HeroDevelopModule& instance();
    HeroDevelopModule();

    // Those of the heroes, or of the bodyguards, that have a next step: the lineup's that are ready come
    // first, then the others by how near they are to it.
    static std::vector<HeroDevelopUiData> readDevelopList(const std::vector<std::shared_ptr<Hero>>& heroes,
                                                          HeroDevelopUiData::DataType type);

    // A dialog, still without buttons, that shows cards which the player would be sorry to lose.
    static ConfirmUiData lossWarning(std::string_view textKey,
                                     const std::vector<std::shared_ptr<Hero>>& cards);
    // Asks before such cards go, and before what `alsoLost` tells of. Without either it goes on at once.
    // `whenAsked` is called as soon as the question is shown, and releases what waits for an answer: there is
    // none if a notice takes the question's place.
    static void confirmLosses(std::string_view textKey, const std::vector<std::shared_ptr<Hero>>& cards,
                              const ConfirmUiData::Callback& goOn,
                              const ConfirmUiData::Callback& whenAsked = {},
                              const std::string& alsoLost = "");
    static constexpr std::string_view GUARDS_GO_TOO =
        "The guards of these generals will be lost when the generals are swallowed.";

  private:
    void onErrorCode(const SHeroDevelopCode& answer);
};

}  // namespace talvek
