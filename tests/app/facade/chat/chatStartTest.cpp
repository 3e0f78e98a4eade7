#include "app/constdef/chat/chatDef.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatStart.h"
#include "gameTest.h"

TEST_F(GameTest, TheLoginBringsTheChatToLife) {
  auto count = [](int channel) {
    return chatMgr<chatDataMgr>().getData(channel, gChatSet::TOTAL)->size();
  };
  step(0.1);
  int kingdom = count(gChatChannel::KINGDOM), alliance = count(gChatChannel::ALLIANCE);
  EXPECT_GE(kingdom, 20);
  EXPECT_GE(alliance, 20);
  step(300);  // others talk now and then
  EXPECT_GT(count(gChatChannel::KINGDOM) + count(gChatChannel::ALLIANCE), kingdom + alliance + 3);
}

TEST_F(GameTest, TheChatFillsThoughItsFirstAnswerGotLost) {
  replies({.isLost = true});
  startChat();
  replies({});
  step(31);
  EXPECT_GE(chatMgr<chatDataMgr>().getData(gChatChannel::KINGDOM, gChatSet::TOTAL)->size(), 20);
}
