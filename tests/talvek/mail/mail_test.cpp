/*
 * Works the mail page from the player's side and the mailbox from the server's. Letters reach the
 * client in the answer to a list request, in a pushed SMailNew, or through the login that follows
 * a dead line. The tests bring them in by one of these ways and then compare the rows on the
 * screen, the count of unread letters and the number of requests sent. One test leaves the page
 * aside and talks to the server as a second player.
 */
#include "sandbox/mail.h"

#include <gmock/gmock.h>

#include "talvek/login/login_module.h"
#include "talvek/msg/mail.h"
#include "tests/support/game_test.h"
#include "tests/support/other_player.h"

namespace talvek {
namespace {

using testing::SizeIs;

struct MailTest : tests::GameTest {
    void openMailTab() { play("tap PanelHome.btnReward\n tap mouse2\n wait MailItem"); }
    void write(const std::string& title, const std::vector<RewardData>& attachments,
               const std::string& text = "Text") {
        sandbox::sendMail(*server().findPlayer(player().id), title, text, attachments);
    }
    // The letter is written between the cut and the login, so no push can deliver it and the
    // client has to learn of it after reconnecting.
    void receiveOnADeadLine(const std::string& title) {
        cutLink();
        write(title, {});
        LoginModule::instance().connectServer();
        driver().step(1000);
    }
    // The title serves as the id too, so letters in one test need different titles. The time is in
    // milliseconds.
    static std::shared_ptr<SMailInfo> letter(const std::string& title, double time) {
        auto mail = std::make_shared<SMailInfo>();
        mail->id = mail->title = title;
        mail->timeStamp = time;
        return mail;
    }
};

TEST_F(MailTest, TheListIsAskedForAtMostEveryTenSeconds) {
    start();
    openMailTab();
    // Leaving the tab and coming back at once shows the list the client already has. Only the
    // visit after 10000 ms asks the server again.
    play("tap mouse0\n tap mouse2\n wait MailItem");
    EXPECT_EQ(requestCount<CMailListRequest>(), 1);
    play("tap mouse0\n step 10000\n tap mouse2");
    EXPECT_EQ(requestCount<CMailListRequest>(), 2);
}

TEST_F(MailTest, ALetterThatIsReadWhileTheLinkIsDownNoLongerCounts) {
    start();
    openMailTab();
    const int unread = user().newMailAmount;
    cutLink();
    play("tap MailItem#1\n step 3000");
    // The count has to drop although the line was down when the letter was tapped.
    EXPECT_EQ(user().newMailAmount, unread - 1);
}

TEST_F(MailTest, ALetterIsOneMoreUntilTheFirstAnswerBringsTheList) {
    start();
    const int unread = user().newMailAmount;
    SMailNew news;
    news.mailList = {letter("Newest", 1.5e12)};
    // The list has not been asked for yet, so the client can only add the pushed letter to the
    // number it knows.
    push(news);
    EXPECT_EQ(user().newMailAmount, unread + 1);
    // The answer repeats "Newest", which was pushed before. The list replaces the earlier count,
    // so 2 letters remain, not unread + 1 + 2.
    news.mailList.push_back(letter("Older", 1e12));
    answerNext<CMailListRequest>(news);
    openMailTab();
    play("absent MailItem#3");
    EXPECT_EQ(user().newMailAmount, 2);
}

TEST_F(MailTest, PushesAreAppendedAndTheNewestComesFirst) {
    start();
    openMailTab();
    SMailNew news;
    // With refreshAll set, the push replaces the whole list. The second push, without it, is added
    // to what is there.
    news.refreshAll = true;
    // The empty entry has to be skipped, which leaves two letters here and three after the next
    // push. They arrive out of order and are sorted by time: 1394183100000 is shown as 2014-03-07
    // 09:05:00.
    news.mailList = {letter("Middle", 1394183100000), nullptr, letter("Oldest", 1e12)};
    push(news);
    news.refreshAll = false;
    news.mailList = {letter("Newest", 1.5e12)};
    push(news);
    play("expect MailItem#1 Newest\n expect MailItem#2 2014-03-07 09:05:00\n expect MailItem#3 Oldest");
    EXPECT_EQ(user().newMailAmount, 3);
}

TEST_F(MailTest, WhatCameOnADeadLineIsInTheOpenMailWhichStaysAsItIs) {
    start();
    for (int day = 1; day <= 12; ++day) {
        // A millisecond between letters gives each its own time, so their order is certain.
        driver().step(1);
        write("Day " + std::to_string(day), {});
    }
    openMailTab();
    play("scroll PanelMail MailItem:\"Welcome\"");  // the oldest, far below
    receiveOnADeadLine("News");
    // "Day 1" is still in view and "News" is not, so the list kept its place. The new letter is
    // there all the same, once one scrolls to it.
    play("wait MailItem:\"Day 1\"\n absent MailItem:\"News\"\n scroll PanelMail MailItem:\"News\"");

    play("tap BtnDestroyMail\n step 600\n tap MailItem:\"News\"");
    // This letter arrives while "News" is marked for deletion. The mark has to survive the new
    // list and must not slip to another row, so exactly one letter is deleted.
    receiveOnADeadLine("More to read");
    play("tap btn_confirm\n wait MailItem:\"More to read\"\n absent MailItem:\"News\"");
    EXPECT_THAT(lastRequest<CMailDelete>().mailList, SizeIs(1));
    EXPECT_EQ(requestCount<CMailListRequest>(), 3) << "one with the tap, and one after each login";
}

TEST_F(MailTest, ALetterThatIsGoneIsReadToItsEndButGivesNothing) {
    start();
    openMailTab();
    play("step 600\n tap MailItem:\"Welcome\"\n wait getBonusBtn\n step 600");
    SMailNew none;
    // An empty list with refreshAll takes away every letter, also the one being read. Its text
    // stays until the panel is closed, but the button for its gifts must go.
    none.refreshAll = true;
    push(none);
    play("expect PanelReadMail crossed the river\n absent getBonusBtn\n tap closeBtn\n absent MailItem");
}

TEST_F(MailTest, EveryKindOfAttachmentIsCredited) {
    using namespace sandbox;
    start();
    const auto heroes = user().readAllHeros().size();
    driver().step(1000);
    std::string tale;
    // Four times the sentence makes a text long enough to show in the saved picture how the panel
    // copes with it.
    for (int i = 0; i < 4; ++i) tale += "The carts were three days on the road, and the rain never stopped. ";
    write("Spoils of the very long campaign beyond the northern passes",
          {thing(1, "wei04_03", 3), thing(3, "weapon05"), thing(11, "book01"), thing(8, "tea", 2),
           loyalty(30), pvpPoints(9), energy(5), money(500), cash(200)},
          tale);
    openMailTab();
    play(
        "step 600\n tap MailItem:\"Spoils\"\n step 600\n save mail_long.png\n tap getBonusBtn\n gone "
        "getBonusBtn");
    // The nine attachments together have to bring exactly three heroes.
    EXPECT_EQ(user().readAllHeros().size(), heroes + 3);
}

TEST_F(MailTest, AFullBoxMakesRoomWithoutLosingAGift) {
    // The second player sends requests straight to the server, so its mailbox can be checked
    // without the client's screens.
    start();
    tests::OtherPlayer master(*this, "master");
    const auto reader = *server().findPlayerByNickname("Master");
    // Asks the server anew on each call, so the result is its present list, oldest letter first.
    const auto letters = [&] {
        master.send(CMailListRequest());
        return master.last<SMailNew>()->mailList;
    };
    sandbox::sendMail(reader, "Read", "");
    CMailRead read;
    // The letter just sent is the last in the list. Reading it makes it the one that can be given
    // up later.
    read.mailId = letters().back()->id;
    master.send(read);
    while (letters().size() < 100) sandbox::sendMail(reader, "More", "");
    // The box already holds 100 letters, so one has to go. It must be the read one without gifts,
    // not the oldest, whose gifts are still waiting.
    sandbox::sendMail(reader, "The last", "");
    const auto all = letters();
    EXPECT_EQ(all.size(), 100U);
    EXPECT_EQ(std::ranges::count(all, "Read", &SMailInfo::title), 0);
    EXPECT_EQ(all.front()->title, "Welcome, my lord") << "its gifts are still there";
}

TEST_F(MailTest, ALetterWhoseGiftsWereTakenByALostRequestOffersThemNoMore) {
    start();
    openMailTab();
    // The server hands out the gifts, but its answer never arrives. The client learns only from
    // the list it fetches after the new login that they are gone.
    holdAnswers();
    play("tap MailItem:\"Welcome\"\n step 600\n tap getBonusBtn\n step 200");
    cutLink();
    play("yes\n gone PanelCommonConfirm\n absent PanelReadMail\n step 600");
    play("tap MailItem:\"Welcome\"\n step 600\n wait PanelReadMail\n absent getBonusBtn");
    EXPECT_EQ(requestCount<CMailListRequest>(), 2);
}

TEST_F(MailTest, AFailedTakeChangesNothing) {
    start();
    openMailTab();
    play("step 600\n tap MailItem:\"Welcome\"\n step 600");
    SMailGetAttachmentsResp refusal;
    // This code is passed over without a dialog, while the internal error below is shown. After
    // both, the letter must still offer its gifts.
    refusal.code = MailErrorCode::FAIL_MAIL_HAS_NO_ATTACHMENT;
    answerNext<CMailGetAttachments>(refusal);
    play("tap getBonusBtn\n step 600\n absent PanelCommonConfirm");
    refusal.code = MailErrorCode::FAIL_INTERNAL_SERVER_ERROR;
    answerNext<CMailGetAttachments>(refusal);
    play("tap getBonusBtn\n dialog Internal server error!\n yes");
    play("step 600\n tap MailItem:\"Welcome\"\n wait getBonusBtn");
}

TEST_F(MailTest, OnlyLettersWithAttachmentsAreAskedAboutAlsoAfterAReconnection) {
    start();
    write("Plain", {});
    openMailTab();
    // Nothing is chosen yet, so confirming must not send an empty request.
    play("tap BtnDestroyMail\n tap btn_confirm");
    EXPECT_EQ(requestCount<CMailDelete>(), 0);
    cutLink();
    // Chosen on a dead line, the letter is still deleted with a single request, and having no
    // attachments it raises no question.
    play("step 600\n tap MailItem:\"Plain\"\n tap btn_confirm\n step 1000\n absent PanelCommonConfirm");
    EXPECT_EQ(requestCount<CMailDelete>(), 1);
    EXPECT_EQ(user().newMailAmount, 2);

    play(
        "tap mouse2\n tap BtnDestroyMail\n step 600\n tap MailItem:\"Welcome\"\n tap btn_confirm\n dialog "
        "Attachments\n no");
    // Turning the question down keeps the letter, so the count stays at the one request for
    // "Plain".
    EXPECT_EQ(requestCount<CMailDelete>(), 1);
}

}  // namespace
}  // namespace talvek
