/*
 * Sends chat lines, repeats failed ones, checks how often a player may send, and pages through the
 * stored history. Most lines start as an echo, a record put into the store before the server knows
 * of it. The tests then move the clock with step so that replies and timeouts can run, and look at
 * the same record or at the rows of the store to see what came of it.
 */
#include <set>

#include "app/constdef/chat/mailDef.h"
#include "app/facade/chat/chatTest.h"
#include "app/state/chat/mailLogic.h"
#include "app/state/others/realmWorld.h"

using ChatSendMgrTest = ChatTest;

TEST_F(ChatSendMgrTest, WhatIsSentComesBackFromTheServer) {
  int before = rows(gChatChannel::KINGDOM)->size();
  // `before` is taken ahead of echo, which adds a row itself. So before + 1 after the reply means
  // that the server's copy was joined to that row by its chatIndex; a copy with another index
  // would make it before + 2.
  ChatRecord made = echo({gChatChannel::KINGDOM}, "I <b>am</b> at 12:340");
  EXPECT_EQ(made.htmlText().find("<b>"), std::string::npos);
  chatSendMgr::sendToChannel(gChatChannel::KINGDOM,
                             chatSendMgr::wrapSendMessageContent("hi", *made.chatIndex()),
                             gChatTypeDef::chat_content_text);
  step(0.1);
  EXPECT_EQ(rows(gChatChannel::KINGDOM)->size(), before + 1);
  EXPECT_EQ(made.netStatus(), gChatNetStatus::normal);
  EXPECT_GT(made.chatId(), 100000);
}

TEST_F(ChatSendMgrTest, AFailedLineCanBeSentAgain) {
  std::string target = std::to_string(module<realmWorld>().lords()[3].uinfo().uid());
  std::string key = mailLogic::getKeyOfMailList(gMailType::CHAT, target);
  struct Case {
    ChatPlace place;
    Table otherData;
    int status;  // the status after the line was sent again
  };
  for (const Case& c : std::initializer_list<Case>{
           {{gChatChannel::ALLIANCE}, {}, gChatNetStatus::normal},
           {{gChatChannel::MAIL, gChatSet::TOTAL, key},
            {{"target", target}},
            gChatNetStatus::normal},
           {{gChatChannel::CHATROOM, gChatSet::TOTAL, 7001},
            {{"crid", 7001}},
            gChatNetStatus::normal},
           // Without a recipient the line fails again, and the player can try once more.
           {{gChatChannel::MAIL, gChatSet::TOTAL, "x"}, {}, gChatNetStatus::warn_sending}}) {
    ChatRecord made = echo(c.place, "hello", c.otherData);
    // Nothing has been sent to the server up to here: echo only stores the line and starts its
    // timeout, so 5.1 seconds without a reply turn it into a failed one.
    step(5.1);
    ASSERT_EQ(made.netStatus(), gChatNetStatus::warn_sending);
    const auto sendAgain = [&] {
      chatMgr<chatSendMgr>().handleNodeStatusClick(made);
      step(0.5);
      tap("Confirm");
      step(0.5);
    };
    // The first repeat loses its reply on purpose. The line has to fall back to warn_sending,
    // because a click on that status is what offers the next repeat.
    replies({.isLost = true});
    sendAgain();
    step(31);
    ASSERT_EQ(made.netStatus(), gChatNetStatus::warn_sending) << "it can be sent once more";
    replies({});
    sendAgain();
    EXPECT_EQ(made.netStatus(), c.status) << c.place.chatChannel;
  }
}

TEST_F(ChatSendMgrTest, NobodySendsTooOften) {
  chatSendMgr& send = chatMgr<chatSendMgr>();
  constexpr int type = gChatSendIntervalType::kingdomText;
  EXPECT_TRUE(send.checkIntervalTime(type));
  clock_.step(gChatSendInterval(type));
  // The limit itself is still too early: with an interval of n, a check n later is refused and one
  // at n + 1 passes. A refused check doesn't start the wait anew, otherwise the one after it would
  // fail too.
  EXPECT_FALSE(send.checkIntervalTime(type));
  clock_.step(1);
  EXPECT_TRUE(send.checkIntervalTime(type));

  clock_.step(gChatSendInterval(type) + 1);
  // The last sending now lies in the future. A negative elapsed time has to count as allowed, or
  // the player would stay silent until the clock had caught up.
  clock_.setTime(clock_.time() - 3600);
  EXPECT_TRUE(send.checkIntervalTime(type)) << "the phone's clock was set back";

  // An empty id is refused without starting the wait, since 1 passes right after it. Then 2 is
  // refused only for being too soon and isn't remembered as reported, so it passes later, while 1
  // stays refused for good. Here exactly one interval is enough, unlike for texts.
  EXPECT_FALSE(send.checkReportMsg({}));
  EXPECT_TRUE(send.checkReportMsg(1));
  EXPECT_FALSE(send.checkReportMsg(2));
  clock_.step(gChatSendInterval(gChatSendIntervalType::reportMsg));
  EXPECT_FALSE(send.checkReportMsg(1));
  EXPECT_TRUE(send.checkReportMsg(2));
}

TEST_F(ChatSendMgrTest, PagesThroughEachHistory) {
  auto pages = [&](const HistoryRequest& request) {
    int count = 0;
    forget();
    // Returns the number of requests up to and including the one that brings the end message. If
    // the end never comes, the loop stops after 19 requests and returns 20. Without forget, the
    // end message of an earlier paging would stop it at 0.
    while (sent("MESSAGE_CHAT_HISTORY_END").empty() && ++count < 20) {
      chatMgr<chatSendMgr>().requestHistory(request);
      step(0.1);
    }
    return count;
  };
  EXPECT_EQ(pages({.place = {gChatChannel::KINGDOM}}), 4);
  EXPECT_EQ(
      pages({.place = {gChatChannel::CHATROOM, gChatSet::TOTAL, 7001}, .num = 10, .crid = 7001}),
      4);
  std::set<long long> ids;
  // insert tells through `second` whether the id was new, so a line delivered by two pages fails
  // here. Rows of the types in gFakeDataTypeMap are left out of the count.
  for (const ChatRecord& row : *rows(gChatChannel::KINGDOM))
    if (!gFakeDataTypeMap(row.dataType())) EXPECT_TRUE(ids.insert(row.chatId()).second);
  EXPECT_EQ(ids.size(), 84u);

  // The board starts with its first page when it opens.
  std::string key = chatDataMgr::getAllianceMsgChatKey(gChatChannel::ALLIANCEMSG, 1, 3100);
  store().setChatChannelInfo(
      Table{{"chatChannel", gChatChannel::ALLIANCEMSG}, {"key", key}, {"allianceId", 3100}});
  store().setSetParam(gChatChannel::ALLIANCEMSG, 1, key, {{"nextIndex", 1}, {"allianceId", 3100}});
  EXPECT_EQ(pages({.place = {gChatChannel::ALLIANCEMSG, 1, key}}), 2);
  store().setChatChannelInfo({});
}
