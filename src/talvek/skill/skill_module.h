#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct SSkillErrorCode;
struct SSkillLevelUpResponse;

// Raises the skills of heroes when the server has agreed. It has no screen of its own.
class SkillModule : public Module {
  public:
    static SkillModule& instance();
    SkillModule();

  private:
    void onSkillError(const SSkillErrorCode& message);
    void onSkillLevelUp(const SSkillLevelUpResponse& message);
};

}  // namespace talvek
