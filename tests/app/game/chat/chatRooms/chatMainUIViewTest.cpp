#include "app/constdef/panelDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/facade/chat/chatTest.h"
#include "app/realm/chat/speaking.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/scene/stage.h"

namespace {

class ChatMainUIViewTest : public ChatTest {
 protected:
  void SetUp() override {
    ChatTest::SetUp();
    store().setGChatChannel(gChatChannel::KINGDOM);
    strip_ = createView("chatMainUIView");
    strip_.node()->setPosition(320, 200);
    Stage::get().scene()->addChild(strip_.node());
    strip_->call("initWithData");
  }
  // The sender and text of the visible channel's line.
  std::string shown() {
    std::string words;
    for (const char* name : {"Kingdom", "Area", "Alliance"}) {
      Node& line = strip_.node()->at(std::string("CCS_chatMainUIViewBox_") + name);
      double x = line.worldBox().x;
      if (x >= 0 && x < 640) words += text(line.at("text_name")) + text(line.at("text_content"));
    }
    return words;
  }
  void swipe(double way) {
    drag(strip_.node()->at("Button_chat"), {way, 0});
    step(0.5);
  }
  Handle<View> strip_;
};

TEST_F(ChatMainUIViewTest, ASwipeShowsTheNextChannelAndATapOpensTheChat) {
  EXPECT_EQ(shown(), "[SOL] Катюша:Кто идёт на босса вечером?");
  swipe(-100);
  swipe(-100);
  EXPECT_EQ(store().getGChatChannel(), gChatChannel::ALLIANCE);
  EXPECT_EQ(shown().substr(0, 10), "Wei_Zhang:");
  swipe(-100);  // there are no more channels
  EXPECT_EQ(store().getGChatChannel(), gChatChannel::ALLIANCE);
  swipe(31);
  EXPECT_EQ(store().getGChatChannel(), gChatChannel::ALLIANCE);
  EXPECT_EQ(opened("chatView").size(), 1u);
}

// On a battlefield, a tap on the language channel's line would open another chat, so that line is
// left out.
TEST_F(ChatMainUIViewTest, TheChatOfTheLanguageStaysAtHome) {
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 50002);
  swipe(-100);
  EXPECT_EQ(store().getGChatChannel(), gChatChannel::ALLIANCE);
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::CUR_KINGDOM);
  swipe(100);
  EXPECT_EQ(store().getGChatChannel(), gChatChannel::AREA);
}

TEST_F(ChatMainUIViewTest, TheLineFollowsTheNewestMessage) {
  echo({gChatChannel::KINGDOM}, "  one\ntwo ");
  EXPECT_EQ(shown().substr(shown().find(':') + 1), "one,two");
  VornDSendMessage("MESSAGE_CHAT_UPDATE_CHAT_BOX",
                   {{"chatChannel", gChatChannel::KINGDOM}, {"chatSet", gChatSet::TOTAL}});
  EXPECT_TRUE(reads("Tap here to chat."));
}

// A lost message is marked only in the chat, so its sender, who has closed the chat, needs a
// notice.
TEST_F(ChatMainUIViewTest, WhatGotLostIsntShownAsSaid) {
  const std::string before = shown();
  auto& sender = chatMgr<chatSendMgr>();
  const auto say = [&](const ChatPlace& place, const Table& to = {}) {
    sender.sendMessage(
        {.place = place, .messageType = gChatTypeDef::chat_content_text, .message = "Help!"}, to);
  };
  replies({.isLost = true});
  say({gChatChannel::KINGDOM});
  step(0.5);
  EXPECT_EQ(shown(), "[HBL] Aylin:Help!");
  step(5);
  EXPECT_EQ(shown(), before);
  step(25);
  EXPECT_TRUE(reads("No answer came"));
  step(5);
  say({.chatChannel = gChatChannel::MAIL, .key = "letters"}, {{"target", 1200142}});
  step(30.5);
  EXPECT_TRUE(reads("No answer came"));

  replies({});
  sender.confirmSend(MSGBOX_CALLBACK_YES, rows(gChatChannel::KINGDOM)->newest());
  step(0.5);
  EXPECT_EQ(shown(), "[HBL] Aylin:Help!");
}

}  // namespace
