#pragma once

#include "sandbox/team.h"

namespace stage {
class Random;
}

namespace sandbox {

// A team for trying fights out: at least `size` purple heroes or foes of level 30. Often some of them share a
// combined skill, know a leader skill or carry a drop. A `captain`, by its design id, brings the partners of
// one of its combined skills.
Team randomTeam(stage::Random& random, std::int64_t size, std::string captain = {});

}  // namespace sandbox
