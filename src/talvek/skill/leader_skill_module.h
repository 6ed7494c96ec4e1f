#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct LeaderSkillChangeEvent;
struct LeaderSkillSelectHeroEvent;
struct SLeaderSkillConfirmLearn;
struct SLeaderSkillShifting;
struct SLeaderSkillTraining;
struct SLeaderSkillUserDataResp;

// Leader skills are passive skills that a hero holds in up to three slots, one of them active. The player
// trains a skill by self-study or with a master; the server draws it and keeps it until a hero learns it, or
// until the next training takes its place.
class LeaderSkillModule : public Module {
  public:
    static LeaderSkillModule& instance();
    LeaderSkillModule();

    void showPanel();

  private:
    void onUserData(const SLeaderSkillUserDataResp& answer);
    void onBack();
    void onArtOfWarTab();
    void onIntro();

    void train(std::int32_t trainingType);
    void onTrained(const SLeaderSkillTraining& answer);

    void onShowHeroList();
    void onHeroChosen(const LeaderSkillSelectHeroEvent& event);
    void onLearn();
    void onLearnIntoSlot(const LeaderSkillChangeEvent& event);
    void onLearned(const SLeaderSkillConfirmLearn& answer);
    void onSwitchSlot(const LeaderSkillChangeEvent& event);
    void onSwitched(const SLeaderSkillShifting& answer);

    // Asks first when the request would cover an orange or a red skill.
    template <class Request>
    void sendCovering(const std::string& coveredSkillId, Request request);
    void onAnswerLost();

    std::string currHeroId_;
    std::string unconfirmedSkillDataId_;  // trained, and not yet learned
};

}  // namespace talvek
