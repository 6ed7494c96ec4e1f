#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/extension.h"

namespace talvek {

// Tells the operators' statistics how the game is played. On a device without that service every report does
// nothing.
class UmengMangerShell : public stage::Listener {
  public:
    static constexpr const char* EXTENSION_ID = "talvek.ane.umeng";
    static constexpr int BONUS_SOURCE_PLAYER = 1;

    static UmengMangerShell& instance();

    int currentPaySource = 99;  // reported with purchases

    void init();
    void onResume();
    void onPause();
    void onKillProcess();

    // A level is "chapter_instance" of a campaign.
    void startLevel(const std::string& level);
    void failLevel(const std::string& level);
    void finishLevel(const std::string& level);

    void payForCoin(double money, double coin, int source);
    void useCoin(const std::string& item, int num, double price);
    void bonus(int coin, int trigger);

    void setPlayerInfo(const std::string& id, int age, int gender, const std::string& source);
    void setPlayerLevel(const std::string& level);

  private:
    enum class State { unknown, resumed, paused };

    void call(std::string_view function, const std::vector<stage::Extension::Argument>& arguments = {});
    void flush();
    void listenToPlayer();

    std::shared_ptr<stage::Extension> service_;
    State state_ = State::unknown;
};

}  // namespace talvek
