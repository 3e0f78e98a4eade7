// Translations, unread lines, voice messages, red packets, themes and the operations on players.
#include "app/common/device/serverConfig.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/chat/chatAudioMgr.h"
#include "app/facade/chat/chatMenuHandlerMgr.h"
#include "app/facade/chat/chatMenuMgr.h"
#include "app/facade/chat/chatRedPacketMgr.h"
#include "app/facade/chat/chatResMgr.h"
#include "app/facade/chat/chatTest.h"
#include "app/facade/chat/chatThemeMgr.h"
#include "app/facade/chat/chatTranslateMgr.h"
#include "app/facade/chat/chatUnReadMgr.h"
#include "app/realm/chat/redPackets.h"
#include "app/realm/chat/speaking.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/records.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "engine/system/digest.h"

using ChatManagersTest = ChatTest;
using namespace chatConst::OpId;

TEST_F(ChatManagersTest, WhatAnAllianceSaidStaysThere) {
  chatDataModuleAPI& server = module<chatDataModuleAPI>();
  redPackets::give(1, 300, 20, "For you");
  // The number must be read before the player leaves, because afterwards the channel yields no row
  // to read it from. The numbering isn't set back by the change: the first line spoken later has a
  // greater msgID, although the list was empty in between.
  const double last = server.getNewest(gChatChannel::ALLIANCE)[1]["msgID"].num();
  step(0.1);
  module<allianceMgr>().reqQuitAlliance();
  step(0.1);
  EXPECT_TRUE(server.getNewest(gChatChannel::ALLIANCE).isEmpty());
  speak(gChatChannel::ALLIANCE, 1200747, gChatTypeDef::chat_content_text, "Welcome!");
  EXPECT_GT(server.getNewest(gChatChannel::ALLIANCE)[1]["msgID"].num(), last);
}

TEST_F(ChatManagersTest, TheNextPlayerBeginsInTheKingdomsChat) {
  store().setGChatChannel(gChatChannel::ALLIANCE);
  resetPlayerModules();
  startChat();
  step(0.1);
  EXPECT_EQ(store().getGChatChannel(), gChatChannel::KINGDOM);
}

TEST_F(ChatManagersTest, TranslatesALineAndBack) {
  chatTranslateMgr& translations = chatMgr<chatTranslateMgr>();
  speak(gChatChannel::ALLIANCE, 1200747, gChatTypeDef::chat_content_text,
        "Qualità prima della quantità.");
  step(0.1);
  ChatRecord foreign = rows(gChatChannel::ALLIANCE)->newest();
  auto row = make<HearingRow>();
  foreign.itemNode(row.get());
  translations.reqTranslate("chatAlliance", {foreign}, false);
  // The same line is requested twice while the first answer is still pending. The second call must
  // be swallowed, which the single answer counted below proves.
  translations.reqTranslate("chatAlliance", {foreign}, false);
  EXPECT_EQ(foreign.netStatus(), gChatNetStatus::translating);
  step(0.1);
  EXPECT_EQ(sent("MESSAGE_CHAT_SERVER_TRANSLATE_BACK").size(), 1u);
  EXPECT_EQ(foreign.text(), "Quality before quantity.");
  EXPECT_EQ(foreign.translation()["translateInfo"], "Translated from Italiano");
  EXPECT_EQ(row->heard, "net quiet ");
  // Each toggle turns the shown text over: Italian after this call, English again after the next.
  // The second one is needed because the language change below must find a translated line to put
  // back.
  translations.toggleTranslate(foreign);
  EXPECT_EQ(foreign.text(), "Qualità prima della quantità.");
  translations.toggleTranslate(foreign);
  // std::exchange sets the global language and hands back the old one. It has to be restored right
  // after the refresh, since the following lines compare with GameLanguageCopy.
  std::string before = std::exchange(GameLanguageCopy, "la");  // a language without a translation
  store().refreshLanguage();
  GameLanguageCopy = before;
  EXPECT_EQ(foreign.text(), "Qualità prima della quantità.");

  // A text in the game's own language is only translated when the player asks for it.
  foreign.translation(Table{{"sl", GameLanguageCopy}, {"tText", foreign.translation()["tText"]}});
  // Here the source language sl equals the game's, so the automatic refresh leaves the line alone,
  // while the same call without the flag applies the stored tText.
  translations.refreshTranslation(foreign, {.isAutoTranslate = true});
  EXPECT_EQ(foreign.text(), "Qualità prima della quantità.");
  translations.refreshTranslation(foreign, {});
  EXPECT_EQ(foreign.text(), "Quality before quantity.");
  ChatRecord own(Table{{"isSelf", true}}), system(Table{{"isSysMsg", true}});
  EXPECT_FALSE(translations.needTranslate(own) || translations.needTranslate(system));

  // Without an answer, a translation can be requested again, even if its line is gone.
  translations.reqTranslate("chatAlliance", {foreign}, false);
  store().cleanAllianceData();
  // With the listeners gone no answer can end the request, so the 5.1 seconds must do it by
  // themselves.
  gChatMgrs().removeMessageListener();
  step(5.1);
  EXPECT_FALSE(translations.isReqTranslating(foreign));
}

// The mail is a record of the realm. If the screen wrote to it, the log would have an error.
TEST_F(ChatManagersTest, AMailRemembersWhetherItIsShownTranslated) {
  // The mail's data and said share one table. That's why the last line can read through said what
  // toggling wrote into the mail.
  const Table mail = records("mails")["all"][1].table(), said{{"content", "Ciao"}};
  mail["property"].table().set("data", said);
  const InGame running(*this);
  chatMgr<chatTranslateMgr>().toggleTranslate(Table{{"chatChannel", gChatChannel::MAIL},
                                                    {"mail", mail},
                                                    {"htmlText", "Ciao"},
                                                    {"isShowTranslate", true}});
  EXPECT_EQ(said["isShowTranslate"], false);
}

// An automatic request that brings nothing is remembered. Otherwise the chat could ask for the
// same text again and again, while a request by the player stays possible.
TEST_F(ChatManagersTest, WhatHasNoTranslationIsAskedForOnce) {
  chatTranslateMgr& translations = chatMgr<chatTranslateMgr>();
  records("translations").set("isAutomatic", true);
  speak(gChatChannel::ALLIANCE, 1200747, gChatTypeDef::chat_content_text, "Nobody knows this.");
  step(0.1);
  const ChatRecord foreign = rows(gChatChannel::ALLIANCE)->newest();
  EXPECT_TRUE(translations.needAutoTranslate(foreign));
  translations.reqTranslate("chatAlliance", {foreign}, true);
  step(0.1);
  EXPECT_FALSE(translations.needAutoTranslate(foreign));
  EXPECT_TRUE(translations.needTranslate(foreign)) << "the player can still ask";
}

TEST_F(ChatManagersTest, LoadsAllThatIsUnread) {
  chatUnReadMgr& unread = chatMgr<chatUnReadMgr>();
  unread.reqUnReadInfo(gChatChannel::KINGDOM);
  step(0.1);
  auto info = unread.getUnReadInfo(gChatChannel::KINGDOM);
  ASSERT_TRUE(info);
  EXPECT_EQ(info->num, 26);
  EXPECT_TRUE(info->hasRedPacket);
  // The first unread line isn't in the store yet. Without this check the same question after
  // loading would prove nothing.
  EXPECT_FALSE(store().hasExistData(gChatChannel::KINGDOM, 1, {}, info->chatId));
  forget();
  unread.requestAllHistoryData({gChatChannel::KINGDOM}, *info);
  // Loading already runs when the second call comes, so it must add nothing: the 26 lines arrive
  // in two pages, and the list jumps once. The call of forget above makes both counts begin at
  // zero.
  unread.requestAllHistoryData({gChatChannel::KINGDOM}, *info);
  step(0.3);
  EXPECT_TRUE(store().hasExistData(gChatChannel::KINGDOM, 1, {}, info->chatId));
  EXPECT_EQ(sent("MESSAGE_CHAT_SERVER_LOAD_SUCCESS").size(), 2u);
  EXPECT_EQ(sent("MESSAGE_CHAT_SCROLL_JUMPTO_TOP").size(), 1u);
  // Starts at the greatest possible number so that the first row passes. The rows run from the
  // newest to the oldest, and neighbours may have equal numbers.
  long long before = std::numeric_limits<long long>::max();
  for (const ChatRecord& row : *rows(gChatChannel::KINGDOM)) {
    EXPECT_LE(row.chatId(), before);
    before = row.chatId();
  }
  unread.reqReadChatMsg({gChatChannel::KINGDOM});
  unread.reqUnReadInfo(gChatChannel::KINGDOM);
  step(0.1);
  EXPECT_EQ(unread.getUnReadInfo(gChatChannel::KINGDOM)->num, 0);
}

// The player's own lines may lie between the unread ones, for example when the phone has ended the
// client during a conversation. They don't count as unread, but must be loaded, too.
TEST_F(ChatManagersTest, WhatIsUnreadHasNoGapWhereThePlayerTalkedHimself) {
  // Two speakers with 40 turns each make 80 lines, and each of the stranger's lines is followed by
  // one of the player's own.
  constexpr int kTurns = 40;
  const int before = module<chatDataModuleAPI>().channel(gChatChannel::ALLIANCE).lines().size();
  for (int i = 0; i < kTurns; ++i)
    for (long long uid : {1200142LL, ownUid()})
      speak(gChatChannel::ALLIANCE, uid, gChatTypeDef::chat_content_text, Table{{"text", "gg"}});
  step(0.1);
  startChat();
  step(0.1);
  chatUnReadMgr& unread = chatMgr<chatUnReadMgr>();
  // The lines count from 1, so before + 1 is the first line of the talk, and the stranger said it.
  const ChatServerRecord first =
      module<chatDataModuleAPI>().channel(gChatChannel::ALLIANCE).lines()[before + 1];
  // The count is 40, as own lines aren't unread, but 80 lines lie between the first unread one and
  // the end. Loading must therefore go on until it reaches the given number and not stop after 40
  // lines.
  unread.requestAllHistoryData({gChatChannel::ALLIANCE},
                               {lineNumber(first.msgID()), kTurns, false});
  step(0.3);
  EXPECT_EQ(store().getExtraRealNum(gChatChannel::ALLIANCE, gChatSet::TOTAL), 2 * kTurns);
}

TEST_F(ChatManagersTest, TheServerForgetsWhatIsOld) {
  constexpr int kSaid = 1200;
  auto lines = [] { return module<chatDataModuleAPI>().channel(gChatChannel::KINGDOM).lines(); };
  const long long last = lineNumber(lines()[lines().size()].msgID());
  for (int i = 0; i < kSaid; ++i)
    speak(gChatChannel::KINGDOM, 1200142, gChatTypeDef::chat_content_text, Table{{"text", "gg"}});
  // The list stays shorter than the 1200 lines just added, so old ones were dropped. The numbers
  // go on regardless: if the last was 50, it's now 1250.
  EXPECT_LT(lines().size(), kSaid);
  EXPECT_EQ(lineNumber(lines()[lines().size()].msgID()), last + kSaid);
}

TEST_F(ChatManagersTest, LoadsWhatIsUnreadIntoAnEmptyList) {
  struct Case {
    int channel, num;
    std::size_t pages;
  };
  for (const Case& c : {Case{gChatChannel::ALLIANCE, 25, 2}, Case{gChatChannel::AREA, 5, 1}}) {
    // The numbers are taken as consecutive: with a newest line of 100 and 25 unread ones, the
    // first is 100 - 25 + 1 = 76. It has to be worked out before cleanData removes the newest row.
    long long first = rows(c.channel)->newest().chatId() - c.num + 1;
    store().cleanData(c.channel, gChatSet::TOTAL);
    forget();
    chatMgr<chatUnReadMgr>().requestAllHistoryData({c.channel}, {first, c.num, false});
    step(0.3);
    // 25 lines take two pages and 5 lines one. The oldest row is exactly the first unread one, so
    // the last page leaves nothing beyond it in the list.
    EXPECT_EQ(sent("MESSAGE_CHAT_SERVER_LOAD_SUCCESS").size(), c.pages);
    EXPECT_EQ(rows(c.channel)->oldest().chatId(), first);
    long long before = std::numeric_limits<long long>::max();
    for (const ChatRecord& row : *rows(c.channel)) {
      EXPECT_LE(row.chatId(), before);
      before = row.chatId();
    }
  }
}

TEST_F(ChatManagersTest, RecordsAndSendsAVoice) {
  FakeNative phone;
  store().setChatChannelInfo(Table{{"chatChannel", gChatChannel::ALLIANCE}, {"chatSet", 1}});
  // A length of 75 is shown as 59 seconds, so the display is capped.
  chatMgr<chatAudioMgr>().setCurrentAudioLen(75);
  // The native side reports the end of the recording under the local name 17. The answer about the
  // upload below carries the same name, which ties it to this line.
  tell("userSDKManager_stopCaptureCallBack", "17");
  step(0.1);
  ChatRecord voice = rows(gChatChannel::ALLIANCE)->newest();
  EXPECT_EQ(voice.content(), "59''");
  EXPECT_EQ(lastCall(phone), "UserSDKManager.uploadRec");
  // Waits until the upload is overdue. The warning isn't final: the answer that comes later still
  // moves the line on to sending, and from there to normal.
  step(gChatCheckOutTime::chatAudioUpLoading);
  EXPECT_EQ(voice.netStatus(), gChatNetStatus::warn_uploading);
  tell("userSDKManager_uploadRecCallBack",
       R"({"finished":true,"localIdentifier":"17","remoteIdentifier":"far"})");
  EXPECT_EQ(voice.netStatus(), gChatNetStatus::sending);
  step(0.1);
  EXPECT_EQ(voice.netStatus(), gChatNetStatus::normal);
  store().setChatChannelInfo({});
}

TEST_F(ChatManagersTest, PlaysOneVoiceAtATime) {
  FakeNative phone;
  chatAudioMgr& audio = chatMgr<chatAudioMgr>();
  chatMgr<chatSendMgr>().requestHistory({.place = {gChatChannel::ALLIANCE}, .pageSize = 100});
  step(0.1);
  std::vector<ChatRecord> voices;
  for (const ChatRecord& row : *rows(gChatChannel::ALLIANCE))
    if (row.dataType() == gChatDataType::dataType_audio) voices.push_back(row);
  ASSERT_EQ(voices.size(), 2u);
  auto first = make<HearingRow>(), second = make<HearingRow>();
  voices[0].itemNode(first.get());
  voices[1].itemNode(second.get());
  auto load = [&](ChatRecord& voice, const char* answer) {
    audio.playOrStop(voice);
    EXPECT_EQ(lastCall(phone), "UserSDKManager.downloadRec");
    tell("userSDKManager_downloadRecCallBack", answer);
  };
  load(voices[0], R"({"finished":true,"localIdentifier":"1","remoteIdentifier":"voice_0002"})");
  EXPECT_EQ(voices[0].playStatus(), gPlayStatus::playing_audio);
  load(voices[1], R"({"finished":true,"localIdentifier":"2","remoteIdentifier":"voice_0001"})");
  EXPECT_EQ(voices[0].playStatus(), gPlayStatus::normal);
  EXPECT_EQ(voices[1].playStatus(), gPlayStatus::playing_audio);
  EXPECT_TRUE(audio_.isMusicPaused());
  audio.playOrStop(voices[1]);  // a second tap ends the playback
  EXPECT_EQ(lastCall(phone), "UserSDKManager.stopPlay");
  EXPECT_FALSE(audio_.isMusicPaused());
  // This time no download is answered, because the recording has had its local name since the
  // first tap.
  audio.playOrStop(voices[1]);
  step(7.1);  // the length of the recording
  EXPECT_EQ(voices[1].playStatus(), gPlayStatus::normal);
  EXPECT_FALSE(audio_.isMusicPaused());
  // A recording that arrives after its row has left the screen isn't played.
  voices[0].customData().table().set("localAudioId", {});
  // The local name was removed so that a download is needed again, and the row is detached before
  // its answer comes. The new name is still kept, but nothing plays.
  voices[0].itemNode(nullptr);
  load(voices[0], R"({"finished":true,"localIdentifier":"3","remoteIdentifier":"voice_0002"})");
  EXPECT_EQ(voices[0].playStatus(), gPlayStatus::normal);
  EXPECT_EQ(voices[0].customData()["localAudioId"], "3");
}

TEST_F(ChatManagersTest, TheNightChangesTheBubbles) {
  chatThemeMgr& themes = chatMgr<chatThemeMgr>();
  ChatRecord other = line(gChatChannel::KINGDOM, gChatDataType::dataType_text);
  ASSERT_EQ(other.bubbleId(), gBubbleId::BUBBLE_ID_OTHER);
  // Drops the messages so far, so that the eight updates counted below all come from the change of
  // theme.
  forget();
  themes.changeToChatTheme(gChatTheme::dark);
  EXPECT_EQ(other.bubbleId(), gBubbleId::BUBBLE_ID_OTHER_NIGHT);
  EXPECT_EQ(sent("MESSAGE_CHAT_UPDATE_SCROLLVIEW").size(), 8u);
  themes.changeToChatTheme(gChatTheme::normal);
  EXPECT_EQ(other.bubbleId(), gBubbleId::BUBBLE_ID_OTHER);
}

TEST_F(ChatManagersTest, RowsHearOfTheirPictures) {
  chatResMgr& pictures = chatMgr<chatResMgr>();
  ChatRecord waiting = rows(gChatChannel::KINGDOM)->newest();
  waiting.bubbleId(101);
  waiting.itemWidth(100);
  auto row = make<HearingRow>();
  waiting.itemNode(row.get());
  // Marks the picture of bubble 101 as absent. Until it arrives, the row gets the plain bubble,
  // together with the name of the file that is missing.
  pictures.setHasRes("chat_bubble_rose.png", false);
  auto shown = chatFunctions::getShowBubbleId(waiting, true);
  EXPECT_EQ(shown.missingFile, "chat_bubble_rose.png");
  EXPECT_EQ(shown.bubbleId, gBubbleId::BUBBLE_ID_OTHER);
  forget();
  VornDSendMessage("MESSAGE_FILE_DOWNLOAD_SUCCESS", {{"file", "chat_bubble_rose.png"}});
  EXPECT_EQ(row->heard, "chat_bubble_rose.png ");
  step(0.4);
  EXPECT_EQ(sent("MESSAGE_CHAT_UPDATE_SCROLLVIEW").size(), 1u);
  EXPECT_EQ(chatFunctions::getShowBubbleId(waiting, true).bubbleId, 101);
}

TEST_F(ChatManagersTest, ATipOfARedPacketGoesWhenThePacketIsOver) {
  auto isTold = [&] {
    chatMgr<chatUnReadMgr>().reqUnReadInfo(gChatChannel::ALLIANCE);
    step(0.1);
    return chatMgr<chatUnReadMgr>().getUnReadInfo(gChatChannel::ALLIANCE)->hasRedPacket;
  };
  EXPECT_TRUE(isTold());
  double now = deviceSeconds();
  // The limit itself counts as over: a packet whose age equals gChatExpired::redPacket has
  // expired, one that is a second younger hasn't.
  EXPECT_FALSE(chatFunctions::getIsRPExpiredByTime(now - gChatExpired::redPacket + 1));
  EXPECT_TRUE(chatFunctions::getIsRPExpiredByTime(now - gChatExpired::redPacket));
  clock_.step(gChatExpired::redPacket);
  EXPECT_FALSE(isTold());
}

TEST_F(ChatManagersTest, OffersWhatCanBeDone) {
  const chatMenuMgr& menus = chatMgr<chatMenuMgr>();
  ChatRecord text = line(gChatChannel::KINGDOM, gChatDataType::dataType_text);
  using Menu = std::vector<int>;
  EXPECT_EQ(menus.getMenus(text), (Menu{OpCopy, OpTranslate, OpShield, OpReport}));
  module<chatCtrl>().shieldUser(text.playerId());
  EXPECT_EQ(menus.getMenus(text), (Menu{OpCopy, OpTranslate, OpUnShield, OpReport}));
  // A copy of the table, because a record refers to its data, and changing the type of text itself
  // would change the line that the later copies are made from.
  ChatRecord emoticon(text.table.copy());
  emoticon.dataType(gChatDataType::dataType_emotion);
  EXPECT_EQ(menus.getMenus(emoticon), (Menu{OpUnShield}));
  ChatRecord herald(text.table.copy());
  herald.npcId(1000);
  EXPECT_TRUE(menus.getMenus(herald).empty());
  ChatRecord own(text.table.copy());
  own.playerId(chatFunctions::getSelfId());
  EXPECT_EQ(menus.getMenus(own), (Menu{OpCopy}));
  // Shared content can only be viewed if it opens something.
  own.dataType(gChatDataType::dataType_rally);
  EXPECT_EQ(menus.getMenus(own), (Menu{OpCopy, OpCommonView}));
  own.dataType(gChatDataType::dataType_wish_askhelp);
  // The type goes from rally to wish and back on one record, so the menu must follow the present
  // type and keep nothing from the previous call.
  EXPECT_EQ(menus.getMenus(own), (Menu{OpCopy}));
  own.dataType(gChatDataType::dataType_rally);
  EXPECT_EQ(menus.getMenus(own), (Menu{OpCopy, OpCommonView}));
}

TEST_F(ChatManagersTest, BlocksAPlayerOnceAsked) {
  ChatRecord text = line(gChatChannel::KINGDOM, gChatDataType::dataType_text);
  chatMenuHandlerMgr& handlers = chatMgr<chatMenuHandlerMgr>();
  handlers.onMenuClick(OpShield, text);
  step(0.5);
  // The click only opens a question. Nothing is blocked until the player confirms.
  EXPECT_FALSE(chatFunctions::getIsShield(text.playerId()));
  tap("Confirm");
  step(0.5);
  EXPECT_TRUE(chatFunctions::getIsShield(text.playerId()));
  EXPECT_TRUE(reads("is blocked"));
  // The server no longer sends what the blocked player says.
  int before = rows(gChatChannel::KINGDOM)->size();
  speak(gChatChannel::KINGDOM, text.playerId(), 4, "hey");
  step(0.1);
  EXPECT_EQ(rows(gChatChannel::KINGDOM)->size(), before);
  FakeNative phone;
  handlers.onMenuClick(OpCopy, text);
  EXPECT_EQ(phone.calls.back().arguments[1], text.content());

  // When the chat starts again, the server also leaves out what the blocked player said before.
  store().reset();
  module<chatDataModuleAPI>().begin();
  step(0.1);
  // Without this check, an empty list would let the loop pass unnoticed. Date rows are exempt, as
  // no player said them.
  EXPECT_FALSE(rows(gChatChannel::KINGDOM)->isEmpty());
  for (const ChatRecord& row : *rows(gChatChannel::KINGDOM))
    EXPECT_TRUE(row.dataType() == gChatDataType::dataType_date ||
                row.playerId() != text.playerId());
}

TEST_F(ChatManagersTest, ACardOpensWhatItShows) {
  ChatRecord invitation = line(gChatChannel::KINGDOM, gChatDataType::dataType_text);
  invitation = ChatRecord(invitation.table.copy());
  invitation.dataType(gChatDataType::dataType_invite_time);
  invitation.allianceId(3106);
  chatMgr<chatMenuHandlerMgr>().onMenuCommonView(invitation);
  step(0.5);
  EXPECT_TRUE(reads("IRM"));

  // The chat opens nothing for answers to other requests.
  std::size_t open = VornDPanelManager().size();
  // The first answer has an alliance but no sign that the chat asked; the second has the sign but
  // no alliance. Either must leave the number of open panels unchanged.
  for (const Table& answer :
       {Table{{"alliance", Table{{"aid", 3106}}}}, Table{{"clientData", Table{{"from", "chat"}}}}})
    VornDSendMessage("MESSAGE_ALLIANCE_REQ_INFO_BACK", answer);
  EXPECT_EQ(VornDPanelManager().size(), open);
}

TEST_F(ChatManagersTest, ARedPacketIsOpenedOnce) {
  ChatRecord packet = line(gChatChannel::KINGDOM, gChatDataType::dataType_red_packet);
  Value RID = packet.customData()["redPacketInfo"]["RID"];
  auto row = make<HearingRow>();
  packet.itemNode(row.get());
  auto check = [&] {
    module<redenvelopesCtrl>().sendCheck(RID);
    step(0.5);
  };
  // Loads the list of red packets as well, so that the same packet exists in two lists and both
  // have to learn that it was taken.
  chatMgr<chatSendMgr>().requestHistory({.place = {gChatChannel::KINGDOM, gChatSet::RED_PACKET}});
  // The first time, the player only looks at who got what.
  chatMgr<chatRedPacketMgr>().setIsReqViewRedPacket(true);
  // The flag holds for one check: this one shows no button, though the packet is untouched, and
  // the next one does without any further call.
  check();
  EXPECT_FALSE(isShown("Button_open"));
  check();
  tap("Button_open");
  step(0.5);
  EXPECT_EQ(packet.customData()["redPacketInfo"]["getStatus"],
            gUserRedEnvelopesStatus::ALREADY_GET);
  EXPECT_EQ(row->heard, "new ");
  bool isListed = false;
  for (const ChatRecord& listed : *store().getKingdomData(gChatSet::RED_PACKET)) {
    Value info = listed.customData()["redPacketInfo"];
    if (!(info["RID"] == RID.view())) continue;
    isListed = true;
    EXPECT_EQ(info["getStatus"], gUserRedEnvelopesStatus::ALREADY_GET);
  }
  EXPECT_TRUE(isListed);
  EXPECT_TRUE(reads("Aylin"));
  EXPECT_FALSE(isShown("Button_open"));
  forget();
  // Bypasses the button and asks directly. The server refuses a second share, and exactly one
  // failure is reported.
  module<redenvelopesCtrl>().sendGet(RID);
  step(0.1);
  EXPECT_EQ(sent("MESSAGE_CHAT_SERVER_GET_RED_PACKET_FAILED").size(), 1u);
  check();  // from now on it only shows who got what
  EXPECT_FALSE(isShown("Button_open"));
}

TEST_F(ChatManagersTest, AComplaintIsSignedAndTellsTheChosenReason) {
  // The table refers to the live settings, so the values count for the panel opened below.
  Table config = gSvrConfig();
  config.set("complainAddr", "https://example.org/complain");
  config.set("complainKey", "secret");
  open("chatReportView", {Table{{"message", "rude"}, {"nickName", "Bo"}}, 4712});
  tap("Other");
  tap("Tells private things of others");
  tap("btn_go");
  // The settings are emptied before the assertion, because a failed ASSERT_EQ leaves the test at
  // once and would carry them into the next ones.
  config.set("complainAddr", "");
  config.set("complainKey", "");
  ASSERT_EQ(http_.asked.size(), 1u);
  std::map<std::string, std::string> form;
  for (const auto& [name, value] : http_.asked[0].request.form) form[name] = value;
  // The signature is the digest of the creation time directly followed by the key.
  EXPECT_EQ(form["sign"], md5(form["createtime"] + "secret"));
  EXPECT_EQ(form["type"], std::to_string(gChatReportType::DISCLOSE_ONES_PRIVACY));
  EXPECT_EQ(form["other"], R"({"name":"Bo"})");
}
