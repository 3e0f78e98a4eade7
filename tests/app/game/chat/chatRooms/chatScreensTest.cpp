#include <limits>

#include "app/MyApp.h"
#include "app/common/dialogs/loading.h"
#include "app/common/panels/backKey.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/facade/chat/chatMenuHandlerMgr.h"
#include "app/facade/chat/chatScreens.h"
#include "app/facade/chat/chatStart.h"
#include "app/facade/chat/chatThemeMgr.h"
#include "app/game/chat/chatRooms/list/chatScrollView.h"
#include "app/realm/chat/redPackets.h"
#include "app/realm/chat/speaking.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/recordWrites.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/touch.h"
#include "engine/widgets/button.h"
#include "engine/widgets/keyboard.h"
#include "engine/widgets/textField.h"
#include "gameTest.h"

namespace {

constexpr int kHorn = 502001;

class ChatScreensTest : public ClientTest {
 protected:
  void TearDown() override {
    gChatMgrs().reset();
    ClientTest::TearDown();
  }
  void openChannel(const char* tab) {
    open("chatView");
    step(0.5);
    if (tab) tap(tab);
    step(0.5);
  }
  void write(const std::string& text) {
    tap("textField");
    Keyboard::get().type(text);
    step(0.1);
  }
  void say(const std::string& text) {
    write(text);
    tap("Button_Send");
    step(0.5);
  }
  std::string written() { return static_cast<TextField&>(node("textField")).text(); }
  Ref<ChatRows> rows(int channel, const Value& key = {}) {
    return chatMgr<chatDataMgr>().getData(channel, gChatSet::TOTAL, key);
  }
  ChatRecord newest(int channel, const Value& key = {}) { return rows(channel, key)->newest(); }
  ScrollView& list() { return static_cast<ScrollView&>(node("Size_scrollView")); }
  // Another player sends `text` to the channel.
  void hear(int channel, const char* text) {
    {
      const RealmActs acts;
      speak(channel, 1200142, gChatTypeDef::chat_content_text,
            Table{{"textType", 0}, {"text", text}});
    }
    step(1);
  }
  // Holds a finger on the node for `seconds`, then moves the finger sideways by `way` and lifts it.
  void hold(const char* name, double seconds, double way = 0) {
    Node& held = node(name);
    Point at = held.toWorld({held.width() / 2, held.height() / 2});
    TouchDispatcher::get().began(1, at);
    step(seconds);
    TouchDispatcher::get().moved(1, at + Point{way, 0});
    step(0.1);
    TouchDispatcher::get().ended(1, at + Point{way, 0});
    step(0.5);
  }
};

}  // namespace

TEST_F(ChatScreensTest, AChatOpensAtItsNewestMessage) {
  for (double height : {960, 1136}) {
    begin({.height = height});
    openChannel("Alliance");
    EXPECT_EQ(list().innerPosition().y, 0) << height;
  }
}

TEST_F(ChatScreensTest, TheBackKeyFirstClosesWhatLiesOverTheTalk) {
  openChannel("Alliance");
  for (const char* opener : {"Button_Emotion", "btn_quick_send", "btn_top_info"}) {
    tap(opener);
    step(0.5);
    pressBackKey();
    step(0.5);
    EXPECT_TRUE(isShown("textField")) << opener;
  }
  pressBackKey();
  step(0.5);
  EXPECT_FALSE(isShown("textField"));
}

TEST_F(ChatScreensTest, APlayerWhoWritesToHisFormerAllianceIsToldThatHeHasLeftIt) {
  startChat();
  const long long former = module<allianceMgr>().getOwnAid();
  module<allianceMgr>().reqQuitAlliance();
  step(1);
  open("mailChatView", {Table{{"targetType", gMailType::ALLIANCE_GROUP_MAIL}, {"target", former}}});
  step(0.5);
  say("Is anybody there?");
  EXPECT_TRUE(reads("You are no longer in this alliance."));
}

TEST_F(ChatScreensTest, APlayerWhoHasJoinedAnAllianceMeanwhileCannotBeInvited) {
  realmWorld& world = module<realmWorld>();
  const Alliance own = *world.alliance(world.own().minfo().aid());
  world.setLeader(own, world.own());
  openChannel(nullptr);
  constexpr const char* kLine = "Selling nothing, buying nothing, just here for the view.";
  for (const ChatRecord& row : *rows(gChatChannel::KINGDOM))
    if (row.content() == kLine) world.enter(*world.lord(row.playerId()), own, gAllianceRank::R1);
  tap(kLine);
  step(0.5);
  tap("Invite");
  step(0.5);
  tap("OK");
  step(0.5);
  EXPECT_TRUE(reads("This player has joined an alliance already."));
}

// The calendar, for example, opens a second chat for a player who came to the calendar from the
// chat.
TEST_F(ChatScreensTest, AChatOverAnotherHasItsLinesToo) {
  startChat();
  for (int i = 0; i < 2; ++i) {
    openPanel("chatView");
    step(0.5);
  }
  EXPECT_TRUE(reads("Selling nothing"));
  tap("Button_close");
  step(0.5);
  EXPECT_FALSE(isShown("textField"));
}

TEST_F(ChatScreensTest, TheKingdomsChatIsThatOfThePlayersHome) {
  worldMapDefine::currentMapKindomID = 17;  // the player has looked at another kingdom's map
  openChannel(nullptr);
  EXPECT_TRUE(reads("Saltmarsh#12"));
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 50002);
  openChannel(nullptr);
  EXPECT_TRUE(reads("Saltmarsh#12"));
  EXPECT_TRUE(reads("Lotte#12")) << "away from home, names have their kingdom";
}

TEST_F(ChatScreensTest, NoticesHaveNoColoursOfTheDayAtNight) {
  openChannel("Alliance");
  tap("btn_top_info");
  step(1);
  for (bool isNight : {true, false}) {
    chatMgr<chatThemeMgr>().changeToChatTheme(isNight ? gChatTheme::dark : gChatTheme::normal);
    int coloured = 0;
    for (const ChatRecord& notice :
         *chatMgr<chatDataMgr>().getData(gChatChannel::ALLIANCE, gChatSet::NOTICE))
      coloured += notice.htmlText().find("#190A00") != std::string::npos;
    EXPECT_EQ(coloured > 0, !isNight);
  }
}

// The notice is also a message in the channel, but the player has tapped the one in the list of
// notices.
TEST_F(ChatScreensTest, ANoticeIsTranslatedWhereItWasTapped) {
  begin({.language = "ar"});
  startChat();
  step(0.1);
  speak(gChatChannel::KINGDOM, 1200142, gChatTypeDef::chat_content_text,
        Table{{"textType", 0}, {"text", "Good morning everybody!"}},
        {{"chatType", gChatTypeDef::chat_send_message_prop}});
  openChannel(nullptr);
  tap("btn_top_info");
  step(1);
  const ChatRecord notice =
      chatMgr<chatDataMgr>().getData(gChatChannel::KINGDOM, gChatSet::NOTICE)->newest();
  chatMgr<chatMenuHandlerMgr>().onMenuClick(chatConst::OpId::OpTranslate, notice);
  step(1);
  EXPECT_EQ(notice.netStatus(), gChatNetStatus::normal);
  EXPECT_FALSE(reads("Good morning everybody!"));
}

TEST_F(ChatScreensTest, ALostTranslationComesAtTheSecondTap) {
  openChannel(nullptr);
  const InGame running(*this);
  for (const bool isLost : {true, false}) {
    replies({.isLost = isLost});
    tap("Кто идёт на босса вечером?");
    step(0.5);
    tap("Translate");
    step(5.5);
  }
  EXPECT_TRUE(reads("Who is coming to the boss tonight?"));
  step(19);
  EXPECT_FALSE(reads("No answer came")) << "it stands there";
}

// ---- right after the login

TEST_F(ChatScreensTest, AnEmptyChatShowsThatItsLinesAreUnderWay) {
  const InGame running(*this);
  replies({.seconds = 4});
  startChat();
  step(2);
  openPanel("chatView");
  step(1);
  EXPECT_TRUE(VornDGetLoading(&list()));
  step(1.5);  // the history requested at the login arrives first
  EXPECT_TRUE(reads("Selling nothing"));
  EXPECT_FALSE(VornDGetLoading(&list()));
  const int lines = rows(gChatChannel::KINGDOM)->size();
  step(3);
  EXPECT_EQ(rows(gChatChannel::KINGDOM)->size(), lines) << "each stands once";
}

TEST_F(ChatScreensTest, TheChannelOfALanguageIsWrittenInIt) {
  begin({.language = "de"});
  openChannel("Sprache");
  EXPECT_TRUE(reads("Guten Abend!"));
  EXPECT_TRUE(reads("Meine Burg wird angegriffen")) << "also what a Persian player writes there";
}

// ---- writing

TEST_F(ChatScreensTest, WhatThePlayerWritesGoesToTheOpenChannel) {
  for (auto [tab, channel] : {std::pair<const char*, int>{nullptr, gChatChannel::KINGDOM},
                              std::pair<const char*, int>{"Alliance", gChatChannel::ALLIANCE},
                              std::pair<const char*, int>{"Language", gChatChannel::AREA}}) {
    openChannel(tab);
    std::string words = "Hello " + std::to_string(channel);
    say("  " + words);
    EXPECT_EQ(newest(channel).content(), "  " + words);
    EXPECT_EQ(newest(channel).netStatus(), gChatNetStatus::normal) << "the server has it";
    EXPECT_TRUE(reads(words)) << "the list goes down to it";
    EXPECT_EQ(written(), "");
  }
}

TEST_F(ChatScreensTest, ACommandThatATesterWritesIsntShownAsLost) {
  openChannel(nullptr);
  say("/kgyzzt");
  EXPECT_EQ(newest(gChatChannel::KINGDOM).netStatus(), gChatNetStatus::normal);
}

// In Korean the last syllable is still being composed when the player sends it.
TEST_F(ChatScreensTest, WhatIsStillBeingComposedIsSentAsItStands) {
  openChannel("Alliance");
  tap("textField");
  Keyboard::get().compose("네");
  step(0.1);
  tap("Button_Send");
  step(0.5);
  EXPECT_EQ(newest(gChatChannel::ALLIANCE).content(), "네");
  EXPECT_EQ(written(), "");
}

// On a phone, touches don't reach the messages while the keyboard is open.
TEST_F(ChatScreensTest, TheMessagesMoveAsSoonAsTheKeyboardIsAway) {
  const FakeNative phone("ios");
  openChannel("Alliance");
  write("abc");
  const Point before = list().offset();
  tapAt({320, 600});
  EXPECT_FALSE(Keyboard::get().isOpen());
  EXPECT_EQ(opened(), "") << "that touch was for the keyboard";
  say("Good evening");
  drag(list(), {0, -200});
  EXPECT_NE(list().offset(), before);
}

TEST_F(ChatScreensTest, ALongTextIsMendedWhereItIsTapped) {
  const FakeNative phone("ios");
  for (const char* screen : {"chatView", "mailChatView"}) {
    open(screen);
    step(1);
    std::string text = "ood evening!";
    while (text.size() < 90) text += " Who comes along?";
    write(text);
    const Rect field = node("textField").worldBox();
    tapAt({field.x + 10, field.top() - 15});
    Keyboard::get().type("G");
    EXPECT_EQ(written(), "G" + text) << screen;
    tapAt({320, field.top() + 40});
    EXPECT_FALSE(Keyboard::get().isOpen());
  }
}

TEST_F(ChatScreensTest, WhereALongTextStoodATapStillClosesTheEmoticons) {
  openChannel("Alliance");
  write(
      "Good evening! Who comes along? We meet at the stronghold, and then we go on to the palace.");
  tap("Button_Emotion");
  step(0.5);
  tap("Button_Send");
  step(0.5);
  forget();
  tapAt({320, node("textBg").worldBox().top() + 30});
  EXPECT_EQ(opened(), "") << "the menu of a message";
  EXPECT_TRUE(isShown("Button_Emotion"));
}

// The server's copy came late or not at all, so the player has sent the message again.
TEST_F(ChatScreensTest, ALineThatIsSentAgainStandsOnce) {
  const auto sendAgain = [&](int channel, const Value& key) {
    ASSERT_EQ(rows(channel, key)->newest().netStatus(), gChatNetStatus::warn_sending);
    chatMgr<chatSendMgr>().confirmSend(MSGBOX_CALLBACK_YES, rows(channel, key)->newest());
  };
  openChannel(nullptr);
  const int lines = rows(gChatChannel::KINGDOM)->size();
  const int kept = module<chatDataModuleAPI>().channel(gChatChannel::KINGDOM).lines().size();
  replies({.seconds = 8});
  say("Slow");
  step(6);
  sendAgain(gChatChannel::KINGDOM, {});
  step(10);
  EXPECT_EQ(newest(gChatChannel::KINGDOM).netStatus(), gChatNetStatus::normal);
  EXPECT_EQ(rows(gChatChannel::KINGDOM)->size(), lines + 1);
  EXPECT_EQ(module<chatDataModuleAPI>().channel(gChatChannel::KINGDOM).lines().size(), kept + 1);

  replies({});
  const int mails = module<mailMgr>().getMails().size();
  const Value key =
      chatDataMgr::getMailChatKey(gChatChannel::MAIL, gChatSet::TOTAL, gMailType::CHAT, 1200142);
  VornDCreateChatView(Table{{"targetType", gMailType::CHAT}, {"target", 1200142}});
  step(1);
  replies({.isAnswerLost = true});
  say("Can you send wood?");
  step(6);
  replies({});
  module<chatDataModuleAPI>().begin();  // repeats the login's request, whose first answer was lost
  sendAgain(gChatChannel::MAIL, key);
  step(1);
  EXPECT_EQ(rows(gChatChannel::MAIL, key)->newest().netStatus(), gChatNetStatus::normal);
  EXPECT_EQ(module<mailMgr>().getMails().size(), mails + 1);

  replies({.isAnswerLost = true});
  hold("Button_audio", 3.2);
  step(6);
  replies({});
  sendAgain(gChatChannel::MAIL, key);
  step(1);
  EXPECT_EQ(module<mailMgr>().getMails().size(), mails + 2) << "a voice, too";
}

// Changing the language restarts the numbering of the player's messages. A greeting whose number
// was used before must not be taken for a repeated message.
TEST_F(ChatScreensTest, AGreetingInAnotherLanguageIsHeardToo) {
  const auto lines = [] {
    return module<chatDataModuleAPI>().channel(gChatChannel::KINGDOM).lines().size();
  };
  startChat();
  const int before = lines();
  for (int greeted = 1; greeted <= 2; ++greeted) {
    openChannel(nullptr);
    say("Hello");
    EXPECT_EQ(lines(), before + greeted);
  }
}

// A ready-made phrase only shows when the server sends it back, so a lost phrase can't be marked.
TEST_F(ChatScreensTest, ALostPhraseIsTold) {
  openChannel("Alliance");
  tap("btn_quick_send");
  step(0.5);
  replies({.isLost = true});
  tap("Fall back!");
  step(30.5);
  EXPECT_TRUE(reads("No answer came"));
}

// Only a text that never reached the chat returns to the field. The player would pay twice for any
// other.
TEST_F(ChatScreensTest, OnlyATextThatNeverReachedTheChatReturnsToTheField) {
  openChannel(nullptr);
  tap("btn_k_notice");
  for (const ReplyWay& way : {ReplyWay{.isAnswerLost = true}, ReplyWay{.isLost = true}}) {
    write("Open gates!");
    tap("Button_Send");
    step(0.5);
    replies(way);
    tap("Confirm");
    step(31);
    EXPECT_EQ(written(), way.isLost ? "Open gates!" : "");
    EXPECT_EQ(reads("No answer came"), way.isLost);
    replies({});
  }
  VornDCreateAllianceChatView({{"allianceId", module<allianceMgr>().getAllianceProperty("aid")}});
  step(1);
  for (const ReplyWay& way : {ReplyWay{.isAnswerLost = true}, ReplyWay{.isLost = true}}) {
    replies(way);
    say(way.isLost ? "Never" : "Once");
    replies({});
    write("Next");
    step(31);
    EXPECT_TRUE(reads("Once"));
    EXPECT_EQ(reads("No answer came"), way.isLost);
    EXPECT_EQ(written(), "Next") << "what he writes now stays";
    tap("Button_Send");
    step(1);
    EXPECT_EQ(written(), way.isLost ? "Never" : "");
    step(60);  // entries must be some seconds apart
  }
}

TEST_F(ChatScreensTest, ABoardKeepsItsEntriesWhileNothingComes) {
  constexpr const char* kOlder = "有人一起打怪吗？";
  openChannel(nullptr);
  VornDCreateAllianceChatView({{"allianceId", module<allianceMgr>().getAllianceProperty("aid")}});
  step(1);
  replies({.isLost = true});
  say("Once");
  step(65);
  EXPECT_TRUE(reads(kOlder));
  EXPECT_EQ(written(), "Once");
}

// The board's first page has failed to load. The client requests it again later, when the player
// has already loaded the whole board by pulling.
TEST_F(ChatScreensTest, ABoardThatOpenedLateStandsOnce) {
  openChannel(nullptr);
  const Value aid = module<allianceMgr>().getAllianceProperty("aid");
  replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
  VornDCreateAllianceChatView({{"allianceId", aid}});
  step(3.5);
  replies({});
  const Value key =
      chatDataMgr::getAllianceMsgChatKey(gChatChannel::ALLIANCEMSG, gChatSet::TOTAL, aid);
  for (int pulls = 0; pulls < 4; ++pulls) {
    drag(list(), {0, -700});
    step(0.5);
  }
  const int all = rows(gChatChannel::ALLIANCEMSG, key)->size();
  EXPECT_GT(all, 34) << "with its days";
  step(20);
  EXPECT_EQ(rows(gChatChannel::ALLIANCEMSG, key)->size(), all);
}

TEST_F(ChatScreensTest, ABoardGivesBackAllThatWasLost) {
  openChannel(nullptr);
  VornDCreateAllianceChatView({{"allianceId", module<allianceMgr>().getAllianceProperty("aid")}});
  step(1);
  replies({.isLost = true});
  for (const char* text : {"One", "Two", "Three"}) {
    say(text);
    step(6);
  }
  step(90);
  replies({});
  for (const char* text : {"One", "Two", "Three"}) {
    EXPECT_EQ(written(), text);
    tap("Button_Send");
    step(6);
  }
  EXPECT_EQ(written(), "");
}

// The player can't find a blocked stranger elsewhere: the stranger's messages are hidden, and the
// castle may be anywhere.
TEST_F(ChatScreensTest, ABlockedStrangerIsFoundFromThePlayersOwnProfile) {
  constexpr int kStranger = 1207097;
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    startChat();
    open("lordView");
    EXPECT_FALSE(isShown("Button_unblock")) << "there is nobody";
    module<chatCtrl>().shieldUser(kStranger);
    step(0.1);
    tap("Blocked Players");
    step(0.5);
    tap("Hugo");
    tap("Unblock");
    step(0.5);
    EXPECT_FALSE(module<chatCtrl>().isShielded(kStranger));
    EXPECT_FALSE(isShown("Button_unblock"));
  }
}

TEST_F(ChatScreensTest, ABlockedLordsProfileUnblocksHim) {
  constexpr int kLord = 1200142;
  startChat();
  for (const ReplyWay& way : {ReplyWay{}, ReplyWay{.isAnswerLost = true}}) {
    module<chatCtrl>().shieldUser(kLord);
    step(0.1);
    VornDSendMessage("MESSAGE_CHAT_REQUEST_LORD_INFO", {{"playerID", kLord}});
    step(1);
    replies(way);
    tap("Unblock");
    step(way.isAnswerLost ? 30.5 : 0.5);
    EXPECT_FALSE(module<chatCtrl>().isShielded(kLord));
    EXPECT_FALSE(isShown("Button_unblock"));
    EXPECT_TRUE(reads("Ragnhild is no longer blocked"));
    replies({});
  }
}

TEST_F(ChatScreensTest, APlayerWhoBlocksAPenFriendReadsThatMailStillArrives) {
  open("mailChatView");
  step(1);
  tap("Can you send me some wood tonight?");
  tap("Block");
  step(0.5);
  EXPECT_TRUE(reads("Mail still arrives."));
  tap("Confirm");
  step(1);
  EXPECT_TRUE(reads("Can you send me some wood tonight?"));
}

TEST_F(ChatScreensTest, EmptyMessagesAndMessagesSentTooSoonAreHeldBack) {
  openChannel(nullptr);
  write("   ");
  EXPECT_FALSE(static_cast<Button&>(node("Button_Send")).isEnabled());
  say("one");
  const int before = rows(gChatChannel::KINGDOM)->size();
  write("two");
  tap("Button_Send");
  step(0.1);
  EXPECT_TRUE(reads("You are writing too fast"));
  EXPECT_EQ(written(), "two");
  EXPECT_EQ(rows(gChatChannel::KINGDOM)->size(), before);
}

TEST_F(ChatScreensTest, AHornCarriesANoticeToTheKingdom) {
  openChannel(nullptr);
  backpackCtrl& bag = module<backpackCtrl>();
  const double horns = bag.getItemCount(kHorn);
  ASSERT_GT(horns, 0);
  tap("btn_k_notice");
  write("The gates are open!");
  tap("Button_Send");
  step(0.5);
  tap("Cancel");
  step(0.5);
  EXPECT_EQ(written(), "The gates are open!");
  tap("Button_Send");
  step(0.5);
  tap("Confirm");
  step(0.5);
  EXPECT_EQ(bag.getItemCount(kHorn), horns - 1);
  EXPECT_TRUE(newest(gChatChannel::KINGDOM).isKNotice());
  EXPECT_EQ(written(), "");

  // Without a horn, the notice costs gold.
  playerGoods::gain(kHorn, 1 - horns);
  const double gold = playerGoods::count(gIDDef::GOLD);
  step(30);
  write("They are still open!");
  tap("Button_Send");
  step(0.5);
  tap("Confirm");
  step(0.5);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 100);
  EXPECT_EQ(newest(gChatChannel::KINGDOM).content(), "They are still open!");
  tap("btn_k_notice");
  EXPECT_TRUE(isShown("Button_Emotion"));
}

TEST_F(ChatScreensTest, AHornCarriesTheBeginningOfALongText) {
  openChannel(nullptr);
  write(std::string(150, 'a'));
  tap("btn_k_notice");
  tap("Button_Send");
  step(0.5);
  tap("Confirm");
  step(0.5);
  EXPECT_EQ(newest(gChatChannel::KINGDOM).content(), std::string(120, 'a'));
  EXPECT_EQ(written(), "");
}

// A refused notice returns to its channel's text field, which grows and moves that channel's
// messages up. The messages of the chat now open must stay.
TEST_F(ChatScreensTest, ATextThatIsGivenBackMovesTheMessagesOfItsOwnChat) {
  const auto gap = [this] {
    step(0.5);
    return list().worldBox().y - node("textBg").worldBox().top();
  };
  openChannel(nullptr);
  const double usual = gap();
  tap("btn_k_notice");
  write("Who wants to fight tonight meets us at the gate of the old tower, with two armies");
  const InGame running(*this);
  replies({.seconds = 1, .refusal = gErrDef::Err_SERVICE_EXCEPTION});
  tap("Button_Send");
  step(0.5);
  tap("Confirm");
  step(0.2);
  tap("Alliance");
  step(1.5);
  EXPECT_NEAR(gap(), usual, 1);
  tap("Kingdom");
  EXPECT_NEAR(gap(), usual, 1);
  EXPECT_FALSE(written().empty());
}

// The text field for notices is wider, so that the same text takes fewer lines.
TEST_F(ChatScreensTest, TheMessagesComeDownWhenANoticeTakesFewerLines) {
  openChannel(nullptr);
  const double y = list().worldBox().y;
  write("The gates are open until Sunday, all");
  step(0.5);
  ASSERT_GT(list().worldBox().y, y + 10);
  tap("btn_k_notice");
  step(0.5);
  EXPECT_NEAR(list().worldBox().y, y, 1);
  EXPECT_EQ(node("spritebg_notice").height(), node("textBg").height());
}

TEST_F(ChatScreensTest, SendingWhileTheEmoticonsCloseLeavesNoGapBelowTheMessages) {
  openChannel(nullptr);
  const double y = list().worldBox().y;
  write("A long line that I have to say about the war and the boss and the weather of tonight");
  tap("Button_Emotion");
  step(0.5);
  tap("Button_Keypad");
  tap("Button_Send");
  step(1);
  EXPECT_NEAR(list().worldBox().y, y, 1);
}

TEST_F(ChatScreensTest, EmoticonsAndPhrasesAreSentByATap) {
  openChannel("Alliance");
  tap("Button_Emotion");
  step(0.5);
  tap("Img");
  step(0.5);
  EXPECT_EQ(newest(gChatChannel::ALLIANCE).dataType(), gChatDataType::dataType_emotion);
  EXPECT_EQ(newest(gChatChannel::ALLIANCE).emoticonId().text(), "1");
  EXPECT_TRUE(isShown("Button_Keypad"));
  tap("Button_Keypad");
  step(1);
  EXPECT_TRUE(isShown("Button_Emotion"));
  EXPECT_TRUE(Keyboard::get().isOpen());

  tap("btn_quick_send");
  step(0.5);
  tap("Fall back!");
  step(0.5);
  EXPECT_EQ(newest(gChatChannel::ALLIANCE).content(), "Fall back!");
  EXPECT_FALSE(isShown("scrollBg"));
}

TEST_F(ChatScreensTest, NobodyWritesIntoAChatThatHeHasLeft) {
  openChannel(nullptr);
  tap("Button_Emotion");
  step(0.5);
  tap("Button_Keypad");
  tap("Alliance");
  step(1);
  EXPECT_FALSE(Keyboard::get().isOpen());
}

TEST_F(ChatScreensTest, ASecondQuickTapIsntForWhatHasComeUnderTheFinger) {
  const auto tapTwice = [this](const char* name) {
    const Node& button = node(name);
    const Point at = button.toWorld({button.width() / 2, button.height() / 2});
    for (const double pause : {0.2, 1.0}) {
      tapAt(at);
      step(pause);
    }
  };
  openChannel("Alliance");
  tap("btn_top_info");
  step(1);
  forget();
  tapTwice("Button_toggle");
  EXPECT_EQ(opened(), "") << "the menu of a message";
  tapTwice("btn_quick_send");
  EXPECT_TRUE(isShown("scrollBg"));
  const int before = rows(gChatChannel::ALLIANCE)->size();
  tapTwice("Button_Emotion");
  EXPECT_TRUE(isShown("Button_Keypad"));
  EXPECT_EQ(rows(gChatChannel::ALLIANCE)->size(), before) << "no emoticon was chosen";
  write("Hello");
  tapTwice("Button_Send");
  EXPECT_FALSE(reads("Too short")) << "he has nothing to say";
  hold("Button_audio", 1.5);
  EXPECT_EQ(newest(gChatChannel::ALLIANCE).dataType(), gChatDataType::dataType_audio);
}

TEST_F(ChatScreensTest, ATapOnTheTitleReachesNoMessageBehindIt) {
  for (const char* screen : {"chatView", "chatView/alliance", "mailChatView"})
    for (double below : {20, 70, 125}) {  // the distance from the title's upper edge
      // This screen has no tabs.
      if (below > 80 && screen == std::string_view("mailChatView")) continue;
      open(screen);
      step(1);
      tap("Button_Emotion");
      step(0.5);
      forget();
      tapAt({200, node("Image_titleBg").worldBox().top() - below});
      step(0.5);
      EXPECT_EQ(opened(), "") << screen << below;
      EXPECT_TRUE(isShown("Button_Emotion")) << "a tap beside the emoticons closes them";
    }
}

TEST_F(ChatScreensTest, PhrasesDontCoverWhatIsSaidInAnotherWay) {
  openChannel("Alliance");
  for (const bool isVoice : {false, true}) {
    tap("btn_quick_send");
    step(0.5);
    EXPECT_TRUE(isShown("scrollBg"));
    isVoice ? hold("Button_audio", 3.2) : say("Hello");
    EXPECT_FALSE(isShown("scrollBg"));
  }
}

// The messages of a short chat start at the top, where the title would cover the emoticon.
TEST_F(ChatScreensTest, AnEmoticonThatBeginsAChatShowsAboveItsPicker) {
  startChat();
  VornDCreateChatView(Table{{"targetType", gMailType::CHAT}, {"target", 1200142}});
  step(1);
  tap("Button_Emotion");
  step(0.5);
  tap("Img");
  step(0.5);
  const Node& bubble = node("bubble_bg");
  EXPECT_LT(bubble.toWorld({0, bubble.height()}).y, node("Button_close").toWorld({0, 0}).y);
}

TEST_F(ChatScreensTest, AVoiceMessageLastsAsLongAsItsButtonIsHeld) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    open("chatView/alliance");
    step(1);
    const int before = rows(gChatChannel::ALLIANCE)->size();
    const double cancels = std::string(language) == "ar" ? 400 : -400;
    hold("Button_audio", 0.5);
    hold("Button_audio", 3.2, cancels);
    EXPECT_EQ(rows(gChatChannel::ALLIANCE)->size(), before) << language;
    EXPECT_TRUE(isShown("Button_Emotion"));
    hold("Button_audio", 3.2, -cancels / 8);
    EXPECT_EQ(newest(gChatChannel::ALLIANCE).dataType(), gChatDataType::dataType_audio);
    EXPECT_EQ(newest(gChatChannel::ALLIANCE).customData()["audioLen"].integer(), 3);
    EXPECT_EQ(newest(gChatChannel::ALLIANCE).netStatus(), gChatNetStatus::normal);
    hold("Button_audio", 61);
    EXPECT_EQ(newest(gChatChannel::ALLIANCE).customData()["audioLen"].integer(), 59);
  }
}

TEST_F(ChatScreensTest, AFingerThatTremblesAtOnceRecordsAllTheSame) {
  openChannel("Alliance");
  Node& held = node("Button_audio");
  Point at = held.toWorld({held.width() / 2, held.height() / 2});
  TouchDispatcher::get().began(1, at);
  TouchDispatcher::get().moved(1, at - Point{3, 0});
  step(3.2);
  TouchDispatcher::get().ended(1, at);
  step(0.5);
  EXPECT_EQ(newest(gChatChannel::ALLIANCE).dataType(), gChatDataType::dataType_audio);
}

TEST_F(ChatScreensTest, APlayerWhoPressesAgainAtOnceSeesThatTheGameRecords) {
  openChannel("Alliance");
  Node& held = node("Button_audio");
  const Point at = held.toWorld({held.width() / 2, held.height() / 2});
  for (const double seconds : {0.1, 1.0}) {
    TouchDispatcher::get().began(1, at);
    step(seconds);
    EXPECT_TRUE(isShown("text_record_time")) << seconds;
    EXPECT_FALSE(isShown("Button_Emotion")) << seconds;
    TouchDispatcher::get().ended(1, at);
    step(0.05);
  }
}

TEST_F(ChatScreensTest, TwoPressesWithinASlowFrameRecordOnce) {
  openChannel("Alliance");
  Node& held = node("Button_audio");
  const Point at = held.toWorld({held.width() / 2, held.height() / 2});
  TouchDispatcher::get().began(1, at);
  TouchDispatcher::get().ended(1, at);
  TouchDispatcher::get().began(1, at);
  step(3.2);
  TouchDispatcher::get().ended(1, at);
  step(0.5);
  EXPECT_EQ(newest(gChatChannel::ALLIANCE).customData()["audioLen"].integer(), 3);
}

TEST_F(ChatScreensTest, ACallThatComesInSendsNothingHalfSaid) {
  openChannel("Alliance");
  const int before = rows(gChatChannel::ALLIANCE)->size();
  Node& held = node("Button_audio");
  TouchDispatcher::get().began(1, held.toWorld({held.width() / 2, held.height() / 2}));
  step(3.2);
  for (const bool isInFront : {false, true}) MyApp::get().setInFront(isInFront);
  step(1);
  EXPECT_EQ(rows(gChatChannel::ALLIANCE)->size(), before);
  say("I was called");
  EXPECT_EQ(rows(gChatChannel::ALLIANCE)->size(), before + 1);
}

// ---- reading

TEST_F(ChatScreensTest, TheListStaysWhereThePlayerReads) {
  openChannel(nullptr);
  hear(gChatChannel::KINGDOM, "first");
  EXPECT_EQ(list().innerPosition().y, 0) << "at the end it follows";
  EXPECT_FALSE(isShown("btn_new_number"));

  list().setInnerPosition({0, -400});
  ChatRecord read = (*rows(gChatChannel::KINGDOM))[6];
  auto placeOf = [&] { return read.itemPosY() + list().innerPosition().y; };
  const double before = placeOf();
  hear(gChatChannel::KINGDOM, "second");
  EXPECT_EQ(placeOf(), before);
  EXPECT_EQ(text("txt_new_number"), "1");
  tap("btn_new_number");
  step(1);
  EXPECT_EQ(list().innerPosition().y, 0);
  EXPECT_FALSE(isShown("btn_new_number"));
}

TEST_F(ChatScreensTest, ALineThatBeginsAboveTheScreenHasItsMenuOnIt) {
  begin({.height = 853});
  openChannel(nullptr);
  std::string words;
  for (int i = 0; i < gChatMaxLength::normalChatLength; ++i) words += "有";
  for (const std::string& line : {words, std::string("gg"), std::string("gg")})
    hear(gChatChannel::KINGDOM, line.c_str());
  tapAt({250, 420});
  step(0.5);
  tap("Translate");
}

TEST_F(ChatScreensTest, AMenuNeverStandsAtAnotherMessage) {
  openChannel(nullptr);
  hear(gChatChannel::KINGDOM, "gg");
  tap("gg");
  drag(node("Button_menu"), {30, 0});
  EXPECT_TRUE(isShown("Button_menu")) << "its own row was dragged";
  drag(list(), {0, -200});
  EXPECT_FALSE(isShown("Button_menu"));
}

TEST_F(ChatScreensTest, APullPastTheTopLoadsOlderMessagesToTheLast) {
  openChannel(nullptr);
  int last = 0, pages = 0;
  while (rows(gChatChannel::KINGDOM)->size() > last && ++pages < 20) {
    last = rows(gChatChannel::KINGDOM)->size();
    list().jumpToTop();
    step(0.1);
    drag(list(), {0, -300});
    step(1);
  }
  EXPECT_GT(pages, 2);
  EXPECT_TRUE(reads("That's all"));
  // Only visible messages have cells.
  EXPECT_LT(list().inner().children().size(), 40u);
}

TEST_F(ChatScreensTest, APullThatBringsNothingIsTold) {
  openChannel(nullptr);
  list().jumpToTop();
  step(0.1);
  replies({.isLost = true});
  drag(list(), {0, -300});
  step(31);
  EXPECT_TRUE(reads("No answer came"));
}

// Players don't pull at a page that seems to be empty.
TEST_F(ChatScreensTest, AFirstPageWhoseAnswerWasLostLoadsWithoutAPull) {
  openChannel(nullptr);
  for (const auto& [opener, waiting] :
       {std::pair{"btn_top_info", "Captain Rook"}, std::pair{"chat_tip_bg_rp", "Be quick!"}}) {
    replies({.isLost = true});
    tap(opener);
    step(31);
    EXPECT_FALSE(reads(waiting));
    replies({});
    step(5);
    EXPECT_TRUE(reads(waiting));
    if (isShown("Button_toggle")) tap("Button_toggle");
    step(0.5);
  }
}

// Opening a chat saves the chosen channel and the last message read. The player isn't told when
// saving fails.
TEST_F(ChatScreensTest, WhileTheServerFailsAChatOpensInPeace) {
  openChannel(nullptr);
  replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
  tap("Alliance");
  step(0.5);
  EXPECT_FALSE(reads("The server is busy"));
}

TEST_F(ChatScreensTest, TipsLeadToWhatIsUnread) {
  openChannel(nullptr);
  chatMgr<chatSendMgr>().requestHistory({.place = {gChatChannel::KINGDOM}});
  step(1);
  tap("chat_tip_bg");
  step(2);
  EXPECT_FALSE(isShown("chat_tip_bg"));
  EXPECT_LT(list().innerPosition().y, -200);
  tap("chat_tip_bg_rp");
  step(1);
  EXPECT_EQ(VornDCurrentTopPanelFromManager()->className(), "chatRedPacketView");
  tap("Tap to open");
  step(1);
  EXPECT_EQ(VornDCurrentTopPanelFromManager()->className(), "redPacket");
  EXPECT_FALSE(VornDGetLoading()) << "nothing is waited for";
}

// The button leads to the first unread message, even after hundreds of messages and while more
// arrive.
TEST_F(ChatScreensTest, TheWayToTheUnreadEndsAtTheFirstOfIt) {
  constexpr int kUnread = 200, kMeanwhile = 3;
  const auto talk = [](int from, int to) {
    for (int i = from; i <= to; ++i)
      speak(gChatChannel::KINGDOM, 1200142, gChatTypeDef::chat_content_text,
            Table{{"textType", 0}, {"text", "Line " + std::to_string(i)}});
  };
  openChannel(nullptr);
  VornDCurrentTopPanelFromManager()->closePanel();
  step(0.5);
  talk(1, kUnread);
  step(0.5);
  openPanel("chatView");
  step(1);
  tap("chat_tip_bg");
  talk(kUnread + 1, kUnread + kMeanwhile);
  step(1);
  const ChatRecord first = (*rows(gChatChannel::KINGDOM))[kUnread + kMeanwhile];
  ASSERT_EQ(first.content(), "Line 1");
  const double top = list().height() - list().innerPosition().y;
  EXPECT_NEAR(first.itemPosY() + first.itemHeight(), top, 1);
}

TEST_F(ChatScreensTest, TheWayToTheUnreadIsOfferedUntilItIsThere) {
  openChannel(nullptr);
  replies({.isLost = true});
  tap("chat_tip_bg");
  step(31);
  int pages = 0;
  replyWay = [&](std::string_view request) {
    return ReplyWay{.isLost = request == "chatDataModuleAPI.load" && ++pages == 2};
  };
  forget();
  tap("chat_tip_bg");
  step(40);
  EXPECT_EQ(sent("MESSAGE_CHAT_SERVER_LOAD_SUCCESS").size(), 2u) << "no gap stays";
  EXPECT_FALSE(isShown("chat_tip_bg"));
}

// The newest page of messages arrives late. Meanwhile, the player has sent messages, and has tapped
// the tip that leads to the unread ones.
TEST_F(ChatScreensTest, MessagesThatArriveLateStandInTheirOrder) {
  bool isLate = true, isDeaf = false;
  replyWay = [&](std::string_view request) {
    return ReplyWay{.isLost = (isLate && request == "chatDataModuleAPI.begin") ||
                              (isDeaf && request == "chatCtrl.send")};
  };
  openChannel(nullptr);
  say("Hello");
  step(6);
  isDeaf = true;
  say("Anybody here?");
  tap("chat_tip_bg");
  step(2);
  isLate = false;
  step(40);
  long long newer = std::numeric_limits<long long>::max();
  for (const ChatRecord& row : *rows(gChatChannel::KINGDOM)) {
    if (row.dataType() == gChatDataType::dataType_date || row.isUnsent()) continue;
    EXPECT_LT(row.chatId(), newer);
    newer = row.chatId();
  }
}

TEST_F(ChatScreensTest, AnOpenedSecretPacketSpeaksTheReadersLanguage) {
  redPackets::give(1, 500, 10, "Uzun yaşa!", gRedEnvelopesType::SECRET_GIFT, 1);
  openChannel("Alliance");
  tap("Long live the king!");
  step(1);
  EXPECT_EQ(text("Text_words"), "Long live the king!");
  tap("Button_open");
  step(1);
  EXPECT_TRUE(isShown("Text_own"));
  EXPECT_EQ(text("Text_words"), "Long live the king!");
}

TEST_F(ChatScreensTest, AShareWhoseAnswerGotLostIsShown) {
  openChannel(nullptr);
  const InGame running(*this);
  replies({.isLost = true});
  tap("Tap to open");
  step(30.5);
  EXPECT_TRUE(reads("try again"));
  replies({});
  tap("Tap to open");
  step(1);
  replies({.isAnswerLost = true});
  tap("Button_open");
  step(30.5);
  EXPECT_TRUE(isShown("Text_own"));
}

TEST_F(ChatScreensTest, ARedPacketThatIsOverOffersNothingMore) {
  openChannel(nullptr);
  tap("Tap to open");
  step(1);
  clock_.step(gChatExpired::redPacket);
  tap("Button_open");
  step(1);
  EXPECT_TRUE(reads("This red packet has expired"));
  EXPECT_FALSE(reads("Tap to open"));
  EXPECT_FALSE(isShown("chat_tip_bg_rp"));
}

TEST_F(ChatScreensTest, ARedPacketThatOthersHaveEmptiedIsntOfferedToOpen) {
  openChannel(nullptr);
  tap("Tap to open");
  step(1);
  ASSERT_TRUE(isShown("Button_open"));
  for (const ChatServerRecord& line :
       module<chatDataModuleAPI>().channel(gChatChannel::KINGDOM).lines())
    if (const Value packet = line.content()["redPacketInfo"]; packet.isTable())
      packet.table().set("left", 0);
  tap("Button_open");
  step(1);
  EXPECT_TRUE(reads("Others were quicker"));
  EXPECT_FALSE(isShown("Button_open"));
  EXPECT_TRUE(isShown("Button_detail"));
}

TEST_F(ChatScreensTest, WithoutAnAllianceItsPageOffersOne) {
  module<allianceMgr>().reqQuitAlliance();
  step(1);
  openChannel("Alliance");
  forget();
  tap("btnJoin");
  EXPECT_EQ(sent("MESSAGE_CHAT_OPEN_UI_ALLIANCE").size(), 1u);
}

TEST_F(ChatScreensTest, APlayerWhoLeavesTheAllianceIsTakenFromItsChatToTheKingdoms) {
  openChannel("Alliance");
  module<allianceMgr>().reqQuitAlliance();
  step(1);
  EXPECT_EQ(chatMgr<chatDataMgr>().getGChatChannel(), gChatChannel::KINGDOM);
}

// ---- conversations

TEST_F(ChatScreensTest, ANewAllianceHasNoLinesOfTheOneBefore) {
  openChannel("Alliance");
  ASSERT_TRUE(reads("Samling ikväll"));
  VornDRemoveAllPanelFromManager();
  const InGame running(*this);
  replies({.isAnswerLost = true});
  module<allianceMgr>().reqQuitAlliance();
  step(5);
  replies({});
  module<allianceMgr>().reqJoinAlliance(3106);
  step(1);
  openPanel("chatView", {Table{{"chatChannel", gChatChannel::ALLIANCE}}});
  step(1);
  EXPECT_TRUE(reads("Iron Meadow"));
  EXPECT_FALSE(reads("Samling ikväll"));
}

TEST_F(ChatScreensTest, WhatIsSaidBeforeAnAllianceIsKnownToBeJoinedStays) {
  openChannel("Alliance");
  VornDRemoveAllPanelFromManager();
  const InGame running(*this);
  module<allianceMgr>().reqQuitAlliance();
  step(1);
  replies({.isAnswerLost = true});
  module<allianceMgr>().reqJoinAlliance(3106);
  step(1);
  replies({});
  hear(gChatChannel::ALLIANCE, "Welcome!");
  step(40);
  hear(gChatChannel::ALLIANCE, "Good evening");
  openPanel("chatView", {Table{{"chatChannel", gChatChannel::ALLIANCE}}});
  step(1);
  EXPECT_TRUE(reads("Welcome!"));
}

TEST_F(ChatScreensTest, AMailGoesToItsPlayer) {
  startChat();
  step(0.5);
  Table to{{"targetType", gMailType::CHAT}, {"target", 1200142}, {"nickName", "Ragnhild"}};
  VornDCreateChatView(to);
  step(1);
  EXPECT_TRUE(reads("Ragnhild"));
  say("Can you send wood?");
  Value key =
      chatDataMgr::getMailChatKey(gChatChannel::MAIL, gChatSet::TOTAL, gMailType::CHAT, 1200142);
  EXPECT_EQ(rows(gChatChannel::MAIL, key)->newest().content(), "Can you send wood?");
  EXPECT_EQ(rows(gChatChannel::MAIL, key)->newest().netStatus(), gChatNetStatus::normal);
  VornDCreateChatView(to);  // as a tap on an avatar in the chat does
  step(1);
  EXPECT_TRUE(reads("Can you send wood?"));
  VornDRemoveAllPanelFromManager();
  step(0.5);
  EXPECT_TRUE(chatMgr<chatDataMgr>().getChatChannelInfo().isNothing());
}

TEST_F(ChatScreensTest, ALetterKeepsItsWritersFrame) {
  startChat();
  const Value key =
      chatDataMgr::getMailChatKey(gChatChannel::MAIL, gChatSet::TOTAL, gMailType::CHAT, 1200142);
  const auto frame = [&] {
    VornDRemoveAllPanelFromManager();
    VornDCreateChatView(Table{{"targetType", gMailType::CHAT}, {"target", 1200142}});
    step(1);
    if (rows(gChatChannel::MAIL, key)->isEmpty()) say("Can you send wood?");
    return rows(gChatChannel::MAIL, key)->newest().avatarFrameId();
  };
  const int worn = frame();
  ASSERT_NE(worn, gAvatarFrameId::AVATAR_FRAME_ID_NORMAL);
  chatMgr<chatDataMgr>().reset();  // as the next login does
  EXPECT_EQ(frame(), worn);
}

// Playing a recording must not write its local id into the saved letter. Such a write logs an
// error, which fails the test.
TEST_F(ChatScreensTest, ALetterThatIsHeardStaysAsItWas) {
  open("mailChatView");
  step(1);
  hold("Button_audio", 3.2);
  open("mailChatView");  // the chat opens anew, as after the next login
  step(1);
  tap("3''");
  step(1);
}

TEST_F(ChatScreensTest, LettersStandOnceWhenTheirChatOpensAgain) {
  startChat();
  const auto open = [this] {
    VornDRemoveAllPanelFromManager();
    VornDCreateChatView(Table{{"targetType", gMailType::CHAT}, {"target", 1200142}});
    step(1);
  };
  open();
  replies({.isLost = true});
  say("Late");
  step(6);
  replies({});
  say("First");
  const Value key =
      chatDataMgr::getMailChatKey(gChatChannel::MAIL, gChatSet::TOTAL, gMailType::CHAT, 1200142);
  const int letters = rows(gChatChannel::MAIL, key)->size();
  open();
  EXPECT_EQ(rows(gChatChannel::MAIL, key)->size(), letters);
  for (const ChatRecord& letter : *rows(gChatChannel::MAIL, key))
    chatMgr<chatSendMgr>().confirmSend(MSGBOX_CALLBACK_YES, letter);
  step(1);
  open();
  EXPECT_EQ(rows(gChatChannel::MAIL, key)->size(), letters);
}

// Only the answer was lost: the letter has arrived, although it is marked as unsent.
TEST_F(ChatScreensTest, ALetterWhoseAnswerAloneGotLostIsFoundByItself) {
  open("mailChatView");
  step(1);
  const Value key =
      chatDataMgr::getMailChatKey(gChatChannel::MAIL, gChatSet::TOTAL, gMailType::CHAT, 1200273);
  const int lines = rows(gChatChannel::MAIL, key)->size();
  replies({.isAnswerLost = true});
  say("Did you get this?");
  step(6);
  EXPECT_EQ(newest(gChatChannel::MAIL, key).netStatus(), gChatNetStatus::warn_sending);
  replies({.isLost = true});
  step(30);
  replies({});
  step(40);
  EXPECT_EQ(newest(gChatChannel::MAIL, key).netStatus(), gChatNetStatus::normal);
  EXPECT_EQ(rows(gChatChannel::MAIL, key)->size(), lines + 1);
}

TEST_F(ChatScreensTest, APlayerWhoWritesFromAPenFriendsCardSeesTheWholeConversation) {
  open("mailChatView");
  step(1);
  write("Sure");
  tapAt({67, 212});  // the pen friend's avatar
  step(1);
  tap("Write");
  step(1);
  EXPECT_EQ(written(), "");
  EXPECT_TRUE(reads("Can you send me some wood tonight?"));
  say("How much?");
  EXPECT_TRUE(reads("How much?"));
  for (const char* closed : {"the new conversation", "the card"}) {
    tap("Button_close");
    step(1);
    EXPECT_TRUE(reads("How much?")) << closed;
  }
  EXPECT_EQ(written(), "Sure");
}

TEST_F(ChatScreensTest, AVoiceInALetterStaysThereWhenItsWriterJoinsAnAlliance) {
  constexpr int kOpenAlliance = 3106;
  module<allianceMgr>().reqQuitAlliance();
  step(1);
  openChannel("Alliance");
  VornDCreateChatView(Table{{"targetType", gMailType::CHAT}, {"target", 1200142}});
  step(1);
  module<allianceMgr>().reqJoinAlliance(kOpenAlliance);
  step(1);
  ASSERT_TRUE(module<allianceMgr>().hasJoinAlliance());
  hold("Button_audio", 3.2);
  const Value key =
      chatDataMgr::getMailChatKey(gChatChannel::MAIL, gChatSet::TOTAL, gMailType::CHAT, 1200142);
  EXPECT_EQ(rows(gChatChannel::MAIL, key)->newest().dataType(), gChatDataType::dataType_audio);
  tap("Button_close");
  step(0.5);
  EXPECT_TRUE(isShown("Button_audio")) << "the alliance's page has come meanwhile";
}

TEST_F(ChatScreensTest, ABoardShowsAMessageWhenTheServerHasIt) {
  openChannel(nullptr);
  const auto writeTo = [this](int lord) {
    VornDCreateChatView(Table{{"targetType", gMailType::CHAT}, {"target", lord}});
    step(0.5);
  };
  writeTo(1200273);
  Value board = module<allianceMgr>().getAllianceProperty("aid");
  VornDCreateAllianceChatView({{"allianceId", board}});
  step(1);
  replies({.seconds = 2});
  say("  Well met!");
  EXPECT_FALSE(reads("Well met!"));
  writeTo(1200142);
  step(3);
  tap("Button_close");
  step(0.5);
  EXPECT_TRUE(reads("Well met!")) << "it came while he wrote a letter";
  step(5);
  say("Anybody here?");
  step(3);
  EXPECT_TRUE(reads("Anybody here?"));
  VornDCreateAllianceChatView({{"allianceId", board}});
  step(1);
  // Closing the board shows the letter, and closing the letter shows the chat.
  for (int channel : {gChatChannel::MAIL, gChatChannel::KINGDOM}) {
    VornDCurrentTopPanelFromManager()->closePanel();
    step(0.5);
    EXPECT_EQ(chatMgr<chatDataMgr>().getChatChannel().integer(), channel);
  }
}

// The player can write even when the board's first page has failed to load.
TEST_F(ChatScreensTest, AnEntryStandsOnceOnABoardWhosePageComesAfterIt) {
  replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
  open("allianceChatView");
  step(1);
  replies({});
  say("Anybody here?");
  step(4);
  EXPECT_TRUE(reads("[HBL] Wei_Zhang"));
  const std::vector<std::string> all = texts();
  EXPECT_EQ(std::ranges::count(all, "Anybody here?"), 1);
}

TEST_F(ChatScreensTest, ATextThatABoardRefusesStaysInTheField) {
  openChannel(nullptr);
  VornDCreateAllianceChatView({{"allianceId", module<allianceMgr>().getAllianceProperty("aid")}});
  step(1);
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  say("Well met!");
  EXPECT_EQ(written(), "Well met!");
}
