/*
 * Runs the chat as part of the whole game, from the login on. The channels must fill by
 * themselves, also when the first request gets no reply or a refusal, and a line sent after each
 * login must appear as a new row. The tests compare counts of rows before and after a stretch of
 * game time.
 */
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/errDef.h"
#include "app/facade/account/login.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/facade/chat/chatStart.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "gameTest.h"

TEST_F(GameTest, TheLoginBringsTheChatToLife) {
  auto count = [](int channel) {
    return chatMgr<chatDataMgr>().getData(channel, gChatSet::TOTAL)->size();
  };
  step(0.1);
  int kingdom = count(gChatChannel::KINGDOM), alliance = count(gChatChannel::ALLIANCE);
  EXPECT_GE(kingdom, 20);
  EXPECT_GE(alliance, 20);
  step(300);  // other players write now and then
  EXPECT_GT(count(gChatChannel::KINGDOM) + count(gChatChannel::ALLIANCE), kingdom + alliance + 3);
}

TEST_F(GameTest, TheChatFillsThoughItsFirstAnswerFailed) {
  for (const ReplyWay& way :
       {ReplyWay{.isLost = true}, ReplyWay{.refusal = gErrDef::Err_SERVICE_EXCEPTION}}) {
    replies(way);
    startChat();
    step(1);
    EXPECT_FALSE(reads("The server is busy")) << "he has asked for nothing";
    // Replies work again before the time moves on, so that an attempt made by the chat itself
    // within the next 36 seconds can succeed; the test doesn't start the chat a second time.
    replies({});
    step(36);
    EXPECT_GE(chatMgr<chatDataMgr>().getData(gChatChannel::KINGDOM, gChatSet::TOTAL)->size(), 20);
  }
}

// The line has the same text and index as at the last login, but mustn't be taken for the same
// line.
TEST_F(GameTest, TheSameGreetingIsShownAfterEachLogin) {
  const auto lines = [] {
    return module<chatDataModuleAPI>().channel(gChatChannel::KINGDOM).lines().size();
  };
  for (int login = 0; login < 2; ++login) {
    const int before = lines();
    chatMgr<chatSendMgr>().sendMessage({.place = {gChatChannel::KINGDOM},
                                        .messageType = gChatTypeDef::chat_content_text,
                                        .message = "Hello"});
    step(1);
    EXPECT_EQ(lines(), before + 1);
    // Only the reply to this one request is lost, so the rest of the next login goes through. The
    // second greeting is therefore sent while the chat has no answer to its begin request.
    replyWay = [](std::string_view request) {
      return ReplyWay{.isLost = request == "chatDataModuleAPI.begin"};
    };
    VornDQuickLogin();
    waitForGame();
  }
}
