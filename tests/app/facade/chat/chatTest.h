// The chat of a player who has logged in.
#pragma once

#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/facade/chat/chatStart.h"
#include "clientTest.h"

// Fixture with a running client and a started chat. The order in SetUp matters: the chat starts on
// a client that has begun, and the short step lets its first replies arrive before a test counts
// rows.
class ChatTest : public ClientTest {
 protected:
  void SetUp() override {
    begin();
    startChat();
    step(0.1);
  }
  void TearDown() override {
    // The managers are held globally and would carry their rows into the next test. They go first,
    // while the client they work with is still there.
    gChatMgrs().reset();
    ClientTest::TearDown();
  }
  chatDataMgr& store() { return chatMgr<chatDataMgr>(); }
  Ref<ChatRows> rows(int channel, const Value& key = {}) {
    return store().getData(channel, gChatSet::TOTAL, key);
  }
  // The newest line of that kind.
  ChatRecord line(int channel, int dataType, const Value& key = {}) {
    // Takes the first match, which is the newest only as long as the rows keep the newest line at
    // the front. Without a match the record is empty.
    for (const ChatRecord& row : *rows(channel, key))
      if (row.dataType() == dataType) return row;
    return {};
  }
  // A text of the player that is still being sent, with `otherData` in its record.
  ChatRecord echo(const ChatPlace& place, const char* text, const Table& otherData = {}) {
    // The record and its timeout share one index, which ties the two together. No request is made
    // here: a test that wants a reply has to send the line itself, or the timeout will mark it as
    // failed.
    chatSendMgr& send = chatMgr<chatSendMgr>();
    long long index = send.getNewChatIndex();
    ChatRecord made = send.createSendingMessage({.place = place,
                                                 .messageType = gChatTypeDef::chat_content_text,
                                                 .message = text,
                                                 .chatIndex = index});
    made.otherData(otherData);
    store().addChatData({.place = place, .data = Table::list({made}), .isWrapped = true});
    send.sendMsgTimeOutManage(index, place);
    return made;
  }
  static std::string lastCall(const FakeNative& phone) {
    return phone.sdkCalls().empty() ? "" : phone.sdkCalls().back().name;
  }
  static void tell(const char* callback, const char* answer) { callFromNative(callback, answer); }
};

// A row that records the updates it gets.
class HearingRow : public Object, public ChatRow {
 public:
  // Each call appends a word and a space, so a test sees order and repeats at once:
  // updateNetStatus followed by reInit(true) leaves "net quiet ".
  void updateNetStatus() override { heard += "net "; }
  void updatePlayStatus() override { heard += "play "; }
  void updateReadStatus() override { heard += "read "; }
  void onThemeUpdate() override { heard += "theme "; }
  void reInit(bool ignoreUpdateScroll) override { heard += ignoreUpdateScroll ? "quiet " : "new "; }
  void onNotifyFileDownloaded(std::string_view file, int) override {
    heard += std::string(file) + " ";
  }
  std::string heard;
};
