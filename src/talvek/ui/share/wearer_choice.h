#pragma once

#include <memory>
#include <string>
#include <vector>

#include "talvek/core/display/control/list_item.h"

namespace talvek {

class UIAnimation;

// The overlay that asks which hero of the lineup should wear something. A choice leaves it open: the module
// closes it when the server has agreed.
class WearerChoice : public DisplayBase {
  public:
    struct Row {
        std::shared_ptr<ListItem> item;  // a disabled one takes no taps
        stage::Callback<void()> onChoose;
    };

    WearerChoice();

    void open(const std::string& question, const std::vector<Row>& rows);  // five at most
    void close();
    void clearPanel();  // closes at once

  private:
    UIAnimation& moveBox(const char* clip);

    stage::NodePointer box_;
};

}  // namespace talvek
