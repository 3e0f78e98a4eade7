/*
 * Drives the chat store through the same messages that the network code sends, then compares its
 * rows with a short text. A history page and a new line arrive as different messages but end up in
 * one list, newest first, with a row for the day after the lines of that day. Own lines enter the
 * list before the server knows them and are later matched with the server's copy by chat index and
 * date. The managers are shared by the whole program, so the fixture resets them around each test.
 */
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatSendMgr.h"
#include "realmTest.h"

namespace {

constexpr double kDay = 86400;

class ChatDataMgrTest : public RealmTest {
 protected:
  // The reset comes first, because the managers may still hold lines from before. Without the
  // registration, the messages sent by load and push would reach nobody.
  void SetUp() override {
    RealmTest::SetUp();
    gChatMgrs().reset();
    gChatMgrs().registerMessageListener();
    listen("MESSAGE_CHAT_ADD_MESSAGE");
  }
  // Undoes SetUp in reverse order, so that no listener is left when the managers are reset and the
  // base fixture goes down.
  void TearDown() override {
    gChatMgrs().removeMessageListener();
    gChatMgrs().reset();
    RealmTest::TearDown();
  }
  chatDataMgr& store() { return chatMgr<chatDataMgr>(); }

  // A line as the server sends it, dated daysAgo whole days before a fixed time. The fields in
  // more are merged last and so replace the defaults.
  static Table line(int id, double daysAgo = 0, const Table& more = {}) {
    Table made{{"msgID", id},
               {"from", 5},
               {"contentType", 4},
               {"chatType", 8},
               {"content", "text " + std::to_string(id)},
               {"date", 1700000000 - daysAgo * kDay}};
    made.merge(more);
    return made;
  }
  // Delivers a page of history, newest line first. Here more adds to the message around the lines,
  // such as another channel, and not to the lines.
  void load(std::initializer_list<Value> lines, const Table& more = {}) {
    Table payload{{"chatChannel", gChatChannel::KINGDOM}, {"data", Table::list(lines)}};
    payload.merge(more);
    VornDSendMessage("MESSAGE_CHAT_SERVER_LOAD_SUCCESS", payload);
  }
  void push(const Table& line, int channel = gChatChannel::KINGDOM, const Value& key = {}) {
    VornDSendMessage("MESSAGE_CHAT_SERVER_NEW_MESSAGE",
                     {{"chatChannel", channel}, {"key", key}, {"data", Table::list({line})}});
  }
  // The ids of the lines, the newest first, with "|" for a row that shows a day.
  std::string rows(int channel = gChatChannel::KINGDOM, const Value& key = {}) {
    std::string text;
    for (const ChatRecord& row : *store().getData(channel, gChatSet::TOTAL, key))
      text += (text.empty() ? "" : " ") +
              (row.dataType() == gChatDataType::dataType_date ? "|" : std::to_string(row.chatId()));
    return text;
  }
  // Takes the steps of a real sending: get an index, show the line at once, then start the timeout
  // for that index. The stored row and the returned record share their state, so a test can follow
  // the status through the result.
  ChatRecord sendOwn(const char* text) {
    chatSendMgr& send = chatMgr<chatSendMgr>();
    long long index = send.getNewChatIndex();
    ChatPlace place{gChatChannel::KINGDOM};
    ChatRecord echo = send.createSendingMessage({.place = place,
                                                 .messageType = gChatTypeDef::chat_content_text,
                                                 .message = text,
                                                 .chatIndex = index});
    store().addChatData({.place = place, .data = Table::list({echo}), .isWrapped = true});
    send.sendMsgTimeOutManage(index, place);
    return echo;
  }
  // What the server sends back for an own line: a new id, but the chatIndex of the echo, by which
  // the two are matched.
  Table copyOf(const ChatRecord& echo, int id) {
    return line(
        id, 0,
        {{"from", chatFunctions::getSelfId()},
         {"content",
          Table{{"textType", 0}, {"text", echo.content()}, {"chatIndex", *echo.chatIndex()}}}});
  }
};

}  // namespace

TEST_F(ChatDataMgrTest, PutsARowBetweenDays) {
  push(line(10, 1));
  EXPECT_EQ(rows(), "10 |");
  push(line(11, 1));
  push(line(12));
  EXPECT_EQ(rows(), "12 | 11 10 |");
  load({line(9, 2), line(8, 3), line(7, 3)});
  // The page continues at the old end: 9 has a day to itself, 8 and 7 share the next one.
  EXPECT_EQ(rows(), "12 | 11 10 | 9 | 8 7 |");
  EXPECT_EQ(store().getStartId(gChatChannel::KINGDOM, gChatSet::TOTAL), 7);
  heard_.clear();
  load({line(8, 3), line(7, 3)});  // the list already has these lines
  EXPECT_EQ(rows(), "12 | 11 10 | 9 | 8 7 |");
  // The page added no row but is still announced, once.
  EXPECT_EQ(heard_.size(), 1u);
  push(line(12));  // the list already has this line, too
  EXPECT_EQ(rows(), "12 | 11 10 | 9 | 8 7 |");
  listen("MESSAGE_CHAT_HISTORY_END");
  heard_.clear();
  // An empty page causes one message in all, of the two names listened to, even though the server
  // claims that there is more.
  load({}, {{"more", true}});
  EXPECT_EQ(heard_.size(), 1u);
}

TEST_F(ChatDataMgrTest, TheServersCopyConfirmsAnOwnLine) {
  ChatRecord echo = sendOwn("hello");
  EXPECT_EQ(echo.netStatus(), gChatNetStatus::sending);
  // The line doesn't count as read, and history doesn't begin at it.
  EXPECT_EQ(store().getReadChatId({gChatChannel::KINGDOM}), 0);
  EXPECT_EQ(store().getStartId(gChatChannel::KINGDOM, gChatSet::TOTAL), 0);
  // Six seconds without a copy are enough for the warning; the line stays in the list.
  tick(6);
  EXPECT_EQ(echo.netStatus(), gChatNetStatus::warn_sending);
  heard_.clear();
  push(copyOf(echo, 40));
  // The copy adds no row. The waiting line takes over id 40 and the normal status, so no added
  // message is sent either.
  EXPECT_EQ(rows(), "40 |");
  EXPECT_EQ(echo.netStatus(), gChatNetStatus::normal);
  EXPECT_TRUE(heard_.empty());
  // Indices start again after the next login. So a line with a known index is a new line, and the
  // old line keeps its id.
  push(copyOf(echo, 41));
  EXPECT_EQ(rows(), "41 40 |");
  EXPECT_EQ(store().getReadChatId({gChatChannel::KINGDOM}), 41);
}

// The server's copy of the line was lost, and the next page of history begins with the server's
// newest line.
TEST_F(ChatDataMgrTest, AnOwnLineWithoutACopyStandsOnceWhenItsPageComes) {
  ChatRecord echo = sendOwn("hello");
  tick(6);
  Table sent = copyOf(echo, 40), before = copyOf(echo, 39);
  sent.set("date", echo.date());
  before.set("date", echo.date().num() - kDay);  // from an earlier login, with the same index
  // Both lines carry the echo's index, so the date has to decide: 40 is the echo itself, and 39, a
  // day older, becomes a row of its own.
  load({sent, before});
  EXPECT_EQ(rows(), "40 | 39 |");
  EXPECT_EQ(echo.netStatus(), gChatNetStatus::normal);
}

TEST_F(ChatDataMgrTest, ACleanedListTakesItsHistoryAgain) {
  Table alliance{{"chatChannel", gChatChannel::ALLIANCE}};
  load({line(3), line(2)}, alliance);
  Ref<ChatRows> shown = store().getAllianceData(gChatSet::TOTAL);
  VornDSendMessage("MESSAGE_ALLIANCE_QUIT_SUCCESS");
  EXPECT_EQ(rows(gChatChannel::ALLIANCE), "");
  // Two lines and the row for their day. Cleaning puts a new list in place of the old one instead
  // of emptying it.
  EXPECT_EQ(shown->size(), 3);  // the old list, which a screen may still show, is kept
  // The same ids are accepted again, so cleaning also has to forget which lines were known.
  load({line(3), line(2)}, alliance);
  EXPECT_EQ(rows(gChatChannel::ALLIANCE), "3 2 |");
}

TEST_F(ChatDataMgrTest, KeepsConversationsApart) {
  // Mail is kept by conversation, so without a key there is no list at all.
  EXPECT_FALSE(store().getData(gChatChannel::MAIL, gChatSet::TOTAL));
  auto mail = [](int mid) {
    return Table{{"property", Table{{"mid", mid}, {"sender", 5}, {"time", 1700000000}}}};
  };
  push(mail(4), gChatChannel::MAIL, "a");
  push(mail(5), gChatChannel::MAIL, "b");
  EXPECT_EQ(rows(gChatChannel::MAIL, "a"), "4 |");
  EXPECT_EQ(store().getMailStartMid("a"), 4);
  // An unknown conversation has no start, which differs from a start of 0.
  EXPECT_TRUE(store().getMailStartMid("c").isNothing());
  store().cleanMailChatData("a");
  EXPECT_FALSE(store().hasData(gChatChannel::MAIL, gChatSet::TOTAL, "a"));
  EXPECT_EQ(rows(gChatChannel::MAIL, "b"), "5 |");
}

TEST_F(ChatDataMgrTest, ListensOnceUntilItIsTold) {
  // SetUp has registered already. The single removal below has to end the listening completely, so
  // a second registration must not count separately.
  gChatMgrs().registerMessageListener();
  push(line(1));
  EXPECT_EQ(rows(), "1 |");
  gChatMgrs().removeMessageListener();
  push(line(2));
  EXPECT_EQ(rows(), "1 |");
  for (const char* name : {"chatDataMgr", "chatSendMgr", "chatAudioMgr", "chatUnReadMgr"})
    EXPECT_TRUE(gChatMgrs().getMgr(name)) << name;
  EXPECT_FALSE(gChatMgrs().getMgr("chatView"));
}
