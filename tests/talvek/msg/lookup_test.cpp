/*
 * Checks small lookups and conversions on message records directly, without a server or a played
 * game.
 */
#include "talvek/msg/boss.h"
#include "talvek/msg/lottery.h"
#include "talvek/msg/mail.h"

namespace talvek {
namespace {

// Only the id is set, which is all that the lookups go by.
std::shared_ptr<SMailInfo> mail(std::string id) {
    auto mail = std::make_shared<SMailInfo>();
    mail->id = std::move(id);
    return mail;
}

TEST(Mail, IsFoundAlsoWhenItCameLaterAndNoMoreOnceRemoved) {
    SMailNew box;
    // The empty entry in the middle must be skipped by each search.
    box.mailList = {mail("a"), nullptr, mail("b")};
    EXPECT_EQ(box.readInfoById("b"), box.mailList[2]);

    // Added after a lookup has already run, so nothing remembered from that one may hide it.
    box.mailList.push_back(mail("c"));
    EXPECT_EQ(box.readInfoById("c"), box.mailList[3]);

    box.removeInfo("b");
    EXPECT_EQ(box.readInfoById("b"), nullptr);
    // Left are "a", the empty entry and "c".
    EXPECT_EQ(box.mailList.size(), 3u);
}

TEST(Boss, TimeLeftRoundsUpToMinutes) {
    SBossMainPageInfo info;
    // 60 seconds are one minute, and 61 already count as two.
    for (auto [seconds, minutes] : {std::pair{0, 0}, {1, 1}, {60, 1}, {61, 2}, {3600, 60}}) {
        info.timeLeft = seconds;
        EXPECT_EQ(info.readTimeLeftInMinute(), minutes) << seconds;
    }
}

TEST(Lottery, ACloneNamesNoCardYet) {
    SLotteryRewardInfo reward;
    reward.rewardDataId = "hero";
    reward.count = 3;
    reward.rewardUUID = "1";
    reward.uidList = {"1", "2", "3"};
    reward.setLotteryLibraryType(SLotteryRewardInfo::FIXED);

    const auto clone = reward.clone();
    EXPECT_EQ(clone->rewardDataId, "hero");
    EXPECT_EQ(clone->count, 3);
    EXPECT_EQ(clone->lotteryLibraryType(), SLotteryRewardInfo::FIXED);
    // What kind of reward it is and how many are copied, but not which cards were given.
    EXPECT_EQ(clone->rewardUUID, "");
    EXPECT_TRUE(clone->uidList.empty());
}

}  // namespace
}  // namespace talvek
