#include "sandbox/lords.h"

namespace sandbox {

void ensureLords(Accounts&) {}

}  // namespace sandbox
