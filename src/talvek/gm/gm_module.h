#pragma once

#include <string>

#include "stage/node.h"
#include "talvek/core/system/module.h"

namespace talvek {

struct SGmCommandResult;

// A console in which a developer types commands of a game master. The server alone understands and allows
// them.
class GmModule : public Module {
  public:
    static constexpr const char* TIPS_RESET_LASTBLOOD_TIMES = "resetlb";

    static GmModule& instance();
    GmModule();

    void showGmPanel();

  private:
    void onSend();
    void onCancel();
    void onResult(const SGmCommandResult& answer);
    void addToLog(const std::string& line);

    stage::NodePointer panel_;  // made when it is first shown
    std::string log_, lastCommand_;
};

}  // namespace talvek
