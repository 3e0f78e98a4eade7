// The bridge to the phone's own chat screen, and the voice rooms.
#include <algorithm>

#include "app/MyApp.h"
#include "app/common/device/settings.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/chat/chatTest.h"
#include "app/facade/chat/sdk/VoiceChatSDKManager.h"
#include "app/facade/chat/sdk/chatDataClient.h"
#include "app/facade/chat/sdk/chatSDKManager.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/overall/gametop.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

namespace {

using gChatDataType::dataType_text;

class ChatSDKTest : public ChatTest {
 protected:
  // Both are static and outlive the fixture: without this, one test's chat type or callback would
  // reach the next.
  ~ChatSDKTest() override {
    chatSDKManager::currentChatType = gChatTypeUI::kingdom;
    userSDKManager::cleanCallBack2SDK();
  }
  // Calls the client as the native side does.
  static void call(const char* name, const Value& args, bool isDelay = false) {
    // The native side passes one JSON text. The name picks the handler, and isDelay decides
    // whether it runs now or on the return to the foreground.
    callFromNative("chatSDKManager_SDK2ClientCallBack",
                   json::write(Table{{"name", name}, {"isDelay", isDelay}, {"args", args}}));
  }
  static void callWith(const char* name, const Table& parameter) {
    call(name, Table{{"requestId", "r1"}, {"parameter", parameter}});
  }
  // The data of the last answer to the native side.
  static Value answerOf(const FakeNative& phone) {
    // Gives an empty value if the last native call wasn't an answer, so that the checks on its
    // fields fail and not the access.
    if (phone.calls.empty() || phone.calls.back().name != "ChatSDKManager.Response") return {};
    // The answer is wrapped twice: URL-encoded JSON, in which the parameter is again JSON as text.
    // The fixed r1 from callWith must come back with it.
    const Value response = json::parse(urlDecode(phone.calls.back().arguments[1].text()));
    EXPECT_EQ(response["requestId"], "r1");
    return json::parse(response["parameter"].text());
  }
};

TEST_F(ChatSDKTest, TheClientsOwnChatIsInUse) {
  for (const char* platform : {"android", "ios", "mac"}) {
    FakeNative phone(platform);
    // On all three platforms the bridge counts as unused, so even opening the chat must not reach
    // the phone.
    EXPECT_FALSE(chatSDKManager::isSDKVersion());
    EXPECT_FALSE(chatSDKManager::IsSDKOpened());
    chatSDKManager::OpenChat();
    EXPECT_TRUE(phone.calls.empty());
  }
}

TEST_F(ChatSDKTest, DataTravelInTheFormOfTheirMethod) {
  // The methods wrap their data differently. A table can travel as JSON inside JSON, which is why
  // its quotes are escaped; a tip goes as bare URL-encoded text, and clearing the effects sends an
  // empty one.
  const struct {
    void (*send)();
    const char *method, *parameter;
  } cases[] = {
      {[] { chatSDKManager::Dismiss(); }, "Dismiss", R"({"parameter":"\"\""})"},
      {[] {
         chatSDKManager::cleanMessages(Table{{"a", 1}});
       },
       "cleanMessages", R"({"parameter":"{\"a\":1}"})"},
      {[] { chatSDKManager::ShowMsgTip("a b"); }, "ShowMsgTip", "a%20b"},
      {[] {
         chatSDKManager::QuitAlliance({{"parameter", Table{{"a", 1}}}});
       },
       "QuitAlliance", R"({"parameter":"{\"a\":1}"})"},
      {[] { chatSDKManager::cleanSystemNotice(); }, "cleanSystemNotice", "{}"},
      {[] { chatSDKManager::addEffects(); }, "AddEffects", R"({"effectType":1})"},
      {[] { chatSDKManager::clearEffects(); }, "ClearEffects", ""},
      {[] {
         chatSDKManager::ShowSDKDialog({{"showMsg", "?"}, {"yesBtnTitle", "y"}});
       },
       "ShowSDKDialog",
       "%7B%22showMsg%22%3A%22%3F%22%2C%22yesBtnTitle%22%3A%22y%22%2C%22noBtnTitle%22%3A%22%22%7D"},
  };
  for (const char* platform : {"android", "ios"}) {
    FakeNative phone(platform);
    for (const auto& c : cases) {
      c.send();
      EXPECT_EQ(phone.calls.back().name, std::string("ChatSDKManager.") + c.method);
      const Value& arguments = phone.calls.back().arguments;
      // On iOS the argument has a name, on Android it has a place.
      EXPECT_EQ(platform == std::string("ios") ? arguments["parameter"] : arguments[1],
                c.parameter);
    }
  }
  FakeNative desktop("mac");
  chatSDKManager::RemoveAll();
  EXPECT_TRUE(desktop.calls.empty());
}

TEST_F(ChatSDKTest, WhateverComesAsTextIsRead) {
  const Table parameter{{"chatType", gChatTypeUI::alliance}};
  // The same data in three wrappings: as a table, with the parameter as JSON text, and with the
  // whole once more as URL-encoded text.
  const Value forms[] = {
      Table{{"parameter", parameter}},
      Table{{"parameter", json::write(parameter)}},
      urlEncode(json::write(Table{{"parameter", json::write(parameter)}})),
  };
  for (const Value& args : forms) {
    chatSDKManager::currentChatType = 0;
    call("onChatTypeChanged", args);
    EXPECT_EQ(chatSDKManager::currentChatType, gChatTypeUI::alliance);
  }
  EXPECT_EQ(sent("MESSAGE_CHAT_GO_TO_CHANNEL").back()["channel"], gChatChannel::ALLIANCE);
  // From an empty text to a name without arguments, none of these may throw or open a screen.
  for (const char* broken : {"", "no JSON", "[]", R"({"name":"noSuch"})", R"({"args":"%"})",
                             R"({"name":"audioRoomInviteAllianceMember"})"})
    callFromNative("chatSDKManager_SDK2ClientCallBack", broken);
  // Handlers must accept calls without the data that they need.
  for (const char* name :
       {"sendMessage", "getMessages", "sendHorn", "joinAlliance", "claimLuckyPack",
        "openPlayerLuck", "openCoordinate", "getUnReadInfo", "sendRead", "getLuckyPackInfo",
        "onChatTypeChanged", "setMessageReaded", "dialogCallBack", "messageAction", "share",
        "chat2PlayerPrivately", "autoTranslation", "onPopupItemClick"})
    call(name, {});
  EXPECT_EQ(opened(), "");
}

TEST_F(ChatSDKTest, ADelayedCallWaitsForTheForeground) {
  const Table mails{{"parameter", Table{{"chatType", gChatTypeUI::mail}}}};
  forget();
  call("onChatTypeChanged", mails, true);
  EXPECT_EQ(chatSDKManager::currentChatType, gChatTypeUI::kingdom);
  // The client goes to the background and comes back, which runs the waiting call. The second
  // round below sends nothing more, so the call runs once.
  for (bool isInFront : {false, true}) MyApp::get().setInFront(isInFront);
  EXPECT_EQ(chatSDKManager::currentChatType, gChatTypeUI::mail);
  EXPECT_EQ(sent("MESSAGE_CHAT_GO_TO_CHANNEL").size(), 1u);
  for (bool isInFront : {false, true}) MyApp::get().setInFront(isInFront);
  EXPECT_EQ(sent("MESSAGE_CHAT_GO_TO_CHANNEL").size(), 1u);
}

TEST_F(ChatSDKTest, ItsQuestionsAreAnswered) {
  FakeNative phone("android");
  callWith("getPlayer", {});
  const Value player = answerOf(phone);
  EXPECT_EQ(player["playerId"], 1200042);
  EXPECT_EQ(player["kid"], player["originalKId"]) << "at home";
  EXPECT_TRUE(json::parse(player["forbiddenTypes"].text()).isTable());
  callWith("getHornCountAndPrice", {});
  EXPECT_TRUE(answerOf(phone)["gold"].isNumber());
  callWith("getPopupItems",
           {{"dataType", dataType_text}, {"playerId", 1200001}, {"content", "hi"}});
  const Table items = answerOf(phone).table();
  ASSERT_GT(items.size(), 0);
  EXPECT_FALSE(items[1]["text"].text().empty());
  // After the logout the question is still answered, with the number 0 and no other field.
  gametop::Logout();
  callWith("getPlayer", {});
  EXPECT_EQ(json::write(answerOf(phone)), R"({"playerId":0})");
}

TEST_F(ChatSDKTest, APrivateMessageGoesToWhomItIsMeantFor) {
  callWith("chat2PlayerPrivately", {});
  EXPECT_EQ(opened(), "");
  callWith("chat2PlayerPrivately", {{"playerId", 1200001}, {"nickName", "Bo"}});
  EXPECT_NE(opened().find("mailChatView"), std::string::npos);
  EXPECT_NE(opened().find("1200001"), std::string::npos);
}

TEST_F(ChatSDKTest, ItsDialogIsAnsweredOnce) {
  std::string heard;
  auto ask = [&](const char* question) {
    chatSDKManager::ShowSDKDialog(
        {{"customData", question}, {"callBackHandle", [&heard](const Args& args) {
                                      heard += args[0].text() + args[1].text() + " ";
                                    }}});
  };
  ask("first");
  // The second question takes the place of the first, whose handler isn't called. One answer thus
  // adds one entry: the button's value, then the word second from customData.
  ask("second");
  call("dialogCallBack", Table{{"btnEvent", MSGBOX_CALLBACK_YES}});
  EXPECT_EQ(heard, Value(MSGBOX_CALLBACK_YES).text() + "second ");
}

// ---- links in the lines

TEST_F(ChatSDKTest, ALinkOpensWhatItPointsTo) {
  using namespace gChatDataType;
  // Opening a screen and leaving the phone's chat are independent: a fight report opens nothing
  // here but still dismisses the chat, while a rally does neither.
  const struct {
    int dataType;
    Table card;
    const char* opens;
    bool isDismissed;
  } cases[] = {
      {dataType_equip_create, {{"id", 5}}, "storageBoxInfoView", true},
      {dataType_fightReport, {}, "", true},
      {dataType_pyramid_share, {}, "pyramidView", true},
      {dataType_rally, {{"queueId", 1}}, "", false},
      {dataType_groupbuy_good, {}, "", false},
      {dataType_pet, {{"values", Table{{"petid", 99999}}}}, "", true},
      {dataType_hero_share, {{"values", Table{{"heroID", 1404}}}}, "heroShowHeroView", true},
      {dataType_hero_share, {}, "", true},
      {dataType_allianceTreasure, {}, "allianceStoreHouseView", true},
      {dataType_remains_war_team_invite, {{"values", Table{{"a", 1}}}}, "", false},
      {dataType_text, {}, "", false},
  };
  for (const auto& c : cases) {
    begin();
    FakeNative phone("android");
    callWith("messageAction",
             {{"dataType", c.dataType}, {"playerId", 1200001}, {"customData", c.card}});
    // Cuts the text at the first bracket, dot or space: from allianceStoreHouseView.gotoBtn(3)
    // only the name of the screen is left. Without such a character the whole text stays.
    EXPECT_EQ(opened().substr(0, opened().find_first_of("(. ")), c.opens) << c.dataType;
    // Compares the number of dismissals with a bool, so true means exactly one, and a second one
    // would fail, too.
    EXPECT_EQ(std::ranges::count(phone.calls, "ChatSDKManager.Dismiss", &FakeNative::Call::name),
              c.isDismissed)
        << c.dataType;
    errors();  // discards errors about missing texts and screens
  }
}

// ---- voice rooms

class VoiceChatTest : public ChatTest {
 protected:
  static VoiceChatSDKManager& voice() { return VoiceChatSDKManager::getInstance(); }
  static void tell(const char* method, const Value& arg0 = {}, const Value& arg1 = {}) {
    callFromNative("VoiceChatSDKManager_Common_Callback",
                   json::write(Table{{"method", method}, {"arg0", arg0}, {"arg1", arg1}}));
  }
  ~VoiceChatTest() override { voice().resetData(); }
};

TEST_F(VoiceChatTest, EachPlatformIsAskedInItsWay) {
  // Numbers travel as text: 5 becomes "5", and a missing user becomes an empty text. Where
  // argument is null, only the name of the call is checked.
  const struct {
    void (*ask)(VoiceChatSDKManager& voice);
    const char *method, *argument;
    Value value;
  } cases[] = {
      {[](auto& v) { v.leaveChannel("7"); }, "leaveChannel", "channel", "7"},
      {[](auto& v) { v.mute({}); }, "mute", "uid", ""},
      {[](auto& v) { v.unmute(5); }, "unmute", "uid", "5"},
      {[](auto& v) { v.start2Speak(); }, "openMic", nullptr, {}},
      {[](auto& v) { v.end2Speak(); }, "closeMic", nullptr, {}},
      {[](auto& v) { v.req4Permission(); }, "request4Permission", nullptr, {}},
      {[](auto& v) { v.getPermissionState(); }, "getIsPermissionAllow", nullptr, {}},
  };
  // Creates the manager before a phone is listening; otherwise its first question would be counted
  // with that of the first case.
  voice();  // asks whether the SDK is ready
  for (const char* platform : {"android", "ios", "mac"}) {
    FakeNative phone(platform);
    for (const auto& c : cases) {
      phone.calls.clear();
      c.ask(voice());
      if (platform == std::string("mac")) {
        EXPECT_TRUE(phone.calls.empty());
        continue;
      }
      ASSERT_EQ(phone.calls.size(), 1u) << c.method;
      EXPECT_EQ(phone.calls[0].name, std::string("VoiceChatSDKManager.") + c.method);
      if (c.argument) {
        const Value& given = phone.calls[0].arguments;
        EXPECT_EQ(platform == std::string("ios") ? given[c.argument] : given[1], c.value);
      }
    }
  }
}

TEST_F(VoiceChatTest, ARoomIsEnteredAndLeft) {
  FakeNative phone("ios");
  voice().openView();
  EXPECT_EQ(opened(), "") << "the SDK isn't ready";
  // The readiness is asked for again at the next opening, so an earlier refusal isn't final.
  phone.answers.set("VoiceChatSDKManager.getIsInitSuccess", true);
  voice().openView();
  EXPECT_EQ(opened(), "voiceChatListView");

  phone.answers.set("VoiceChatSDKManager.joinChannel", "");
  // Two states move apart here: isInVoiceRoom is true as soon as the wish has been passed on,
  // while voiceState waits for the SDK's message.
  voice().joinChannel(12);
  EXPECT_EQ(phone.calls.back().arguments["uid"], "1200042");
  EXPECT_TRUE(voice().isInVoiceRoom);
  EXPECT_EQ(voice().voiceState, gVoiceState::onLine) << "until the SDK says so";
  tell("onJoinChannelSuccess", 12, 34);
  EXPECT_EQ(voice().voiceState, gVoiceState::inRoom);
  EXPECT_EQ(*voice().chatRoomId + " " + *voice().sdkUID, "12 34");
  EXPECT_EQ(opened("voiceChatRoomView").size(), 1u);
  voice().changeSpeakStyle(gSpeakStyle::free);
  // After these two calls the style is hold, although the first asked for free.
  voice().changeIsMute(false);
  EXPECT_EQ(voice().speakStyle, gSpeakStyle::hold);

  // Without an argument the current room is meant, here 12. The state only goes back when the SDK
  // confirms it.
  voice().leaveChannel();
  EXPECT_EQ(phone.calls.back().arguments["channel"], "12");
  tell("onLeaveChannel");
  EXPECT_EQ(voice().voiceState, gVoiceState::onLine);
  EXPECT_FALSE(voice().isInVoiceRoom);
  EXPECT_FALSE(voice().chatRoomId);
  // Outside a room the step is still announced to the client, hence two messages in all, but the
  // SDK isn't asked.
  voice().leaveChannel();
  EXPECT_EQ(sent("MESSAGE_VOICECHAT_PRELEAVECHANNEL").size(), 2u);
  EXPECT_NE(phone.calls.back().name, "VoiceChatSDKManager.leaveChannel") << "he is in none";
}

// Lives outside the test because the lambda that fills it captures nothing. It keeps its contents,
// so the test clears it first.
std::vector<std::string> roomsLeft;

TEST_F(VoiceChatTest, AFailureLeadsBackOutAndTheMusicGoesOn) {
  roomsLeft.clear();
  const ModuleOperation rooms("voiceRoomCtrl", "exitRoom", [](const Args& args) {
    return roomsLeft.push_back(args[0].text()), Value();
  });
  FakeNative phone("android");
  voice().joinChannel(5);
  EXPECT_FALSE(voice().isInVoiceRoom) << "nobody has heard the wish";
  // The text of the error is shown as it is, tags included. The room that was asked for, 5, is
  // left once; with the second error no wish is pending any more, so no further room is left.
  tell("onError", "<b>7</b>");
  step(0.3);
  EXPECT_TRUE(reads("<b>7</b>"));
  EXPECT_EQ(roomsLeft, std::vector<std::string>{"5"});
  tell("onError", 7);
  EXPECT_EQ(roomsLeft.size(), 1u) << "no room was asked for";
  // The word maybe comes last and must not take back the permission that true gave.
  for (const char* answer : {"true", "maybe"}) tell("request4Permission", answer);
  EXPECT_TRUE(voice().vociePermission);
  callFromNative("VoiceChatSDKManager_Common_Callback", "no JSON");
}

TEST_F(VoiceChatTest, ARoomIsSharedOnceInTenMinutes) {
  const struct {
    double seconds;
    bool isLost, isShared;
  } cases[] = {{0, true, false}, {0, false, true}, {599, false, false}, {1, false, true}};
  // The steps add up: a lost request at 0 stores nothing, so the next at 0 goes through. After 599
  // seconds sharing is refused, and one second later, at 600, it's possible again. A failed
  // attempt must not start the ten minutes.
  for (auto [seconds, isLost, isShared] : cases) {
    clock_.step(seconds);
    const std::string key = "Game:voiceChatRoomView:sharelimit~integer";
    // The stored value changes only on success, so comparing it before and after tells whether the
    // room was shared.
    const Value before = VornDConfigGet(key, {.byUID = true});
    replies({.isLost = isLost});
    VoiceChatSDKManager::share("12", "Friends");
    step(0.1);
    EXPECT_EQ(!(VornDConfigGet(key, {.byUID = true}) == before), isShared) << seconds;
  }
}

}  // namespace
