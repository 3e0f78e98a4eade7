// The store behind the older chat screens, and the bridge to the phone's own chat.
#include "app/constdef/chat/chatConst.h"
#include "app/facade/chat/chatTest.h"
#include "app/facade/chat/older/chatClientParser.h"
#include "app/facade/chat/older/chatData.h"
#include "app/facade/chat/sdk/chatDataClient.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "engine/system/json.h"

namespace {

// Adds the stores of the older screens and of the bridge to the fixture. Both are single instances
// that outlive a test, so they are emptied before the chat managers are dropped.
class ChatDataTest : public ChatTest {
 protected:
  void TearDown() override {
    chatData::get().removeAll();
    chatDataClient::get().removeAll();
    ChatTest::TearDown();
  }
  // A line as the server sends it. `more` is merged last and so replaces the defaults:
  // {{"chatType", 9}} changes the type and leaves the sender as it is.
  static Table textLine(const Table& content, const Table& more = {}) {
    Table line{{"msgID", 7},
               {"from", 5},
               {"nickName", "Bo"},
               {"chatType", gChatTypeDef::chat_kingDom_message},
               {"contentType", gChatTypeDef::chat_content_text},
               {"content", content},
               {"date", 1700000000}};
    line.merge(more);
    return line;
  }
};

// Notes the calls that an older row gets, in their order. A line that fails leaves "sent warning
// ": the sending mark goes first, then the warning appears.
class OldRow : public Object, public ChatRow, public OldChatRow {
 public:
  void hideTip() override { heard += "tip "; }
  void showWaring() override { heard += "warning "; }
  void hideSending() override { heard += "sent "; }
  std::string heard;
};

// What the native side was asked, newest last.
std::vector<std::pair<std::string, Table>> nativeCalls;
// Read by the isSDKVersion operation at the moment it is called, so a test can open or close the
// native chat between two requests.
bool isNativeOpen = false;

// The arguments don't say which operation was called, so each operation gets its own instance, and
// N picks the name that is recorded with them.
template <int N>
Value hearNative(const Args& args) {
  constexpr const char* kNames[] = {"AddMessage", "ShowMsgTip", "ShowSDKDialog", "setUnReadInfo"};
  Table given;
  for (std::size_t i = 0; i < args.size(); ++i) given.push(args[i]);
  nativeCalls.push_back({kNames[N], given});
  return {};
}

}  // namespace

TEST_F(ChatDataTest, ItsLinesArePlain) {
  ChatRecord line = chatClientParser::wrapServerData(
      textLine({{"textType", 0}, {"text", "at x:1 y:2"}}, {{"chatType", 9}}));
  // Unlike the newer records, these keep the coordinates as plain text and get neither htmlText
  // nor nodeType.
  EXPECT_EQ(line.content(), "at x:1 y:2");
  EXPECT_TRUE(line.table["htmlText"].isNothing());
  EXPECT_TRUE(line.table["nodeType"].isNothing());
  struct Case {
    int textType;
    const char *kind, *key, *text;
  };
  using namespace gChatTextType;
  // With the same values, text_auto gives "Undefined" where text_custom fills in the name, and an
  // empty text gives "Undefined" too. For boss_rally the missing bossName becomes "unDefined", but
  // {army1} stays as written. For player_rally the abbr is put before the name: "Al" with "TAG"
  // becomes "[TAG] Al".
  for (const Case& c : std::initializer_list<Case>{
           {text_auto, "hero_share", "from {name}", "Undefined"},
           {text_custom, "hero_share", "from {name}", "from Al"},
           {text_custom, "hero_share", "", "Undefined"},
           {text_custom, "boss_rally", "on {bossName}, {army1}", "on unDefined, {army1}"},
           {text_custom, "player_rally", "on {name}", "on [TAG] Al"}}) {
    Table content{{"textType", c.textType},
                  {"text", c.key},
                  {"chatSysMsgType", c.kind},
                  {"values", Table{{"name", "Al"}, {"abbr", "TAG"}}}};
    EXPECT_EQ(chatClientParser::parseChatContentText(content), c.text) << c.kind;
  }
}

TEST_F(ChatDataTest, AnOwnLineWaitsForItsCopy) {
  chatData& old = chatData::get();
  old.setCurrentChatType(gChatTypeUI::alliance);
  std::vector<ChatRecord> echoes;
  std::vector<Ref<OldRow>> shown;
  // Both echoes have the same text and differ only in their index, so a match by text couldn't
  // tell which of them the server has answered.
  for (int i = 0; i < 2; ++i) {
    long long index = old.getNewChatIndex();
    ChatRecord echo = old.createSendingMessage(gChatTypeUI::alliance,
                                               gChatTypeDef::chat_content_text, "hello", index);
    old.addChatData(Table::list({echo}), false, gChatTypeUI::alliance, {}, true);
    old.sendMsgTimeOutManage(index, gChatTypeUI::alliance);
    // The record is given a bare pointer; `shown` holds the reference that keeps the row alive
    // while updates may still reach it.
    shown.push_back(make<OldRow>());
    echo.itemNode(shown.back().get());
    echoes.push_back(echo);
  }
  int before = old.getAllianceData()->size();
  // The server's copy of the first echo: it has the player's own id as sender and carries the
  // echo's chatIndex. It must complete the waiting line, so the number of rows stays the same.
  old.addChatData(Table::list({textLine(
                      {{"textType", 0}, {"text", "hello"}, {"chatIndex", echoes[0].chatIndex()}},
                      {{"from", chatFunctions::getSelfId()},
                       {"chatType", gChatTypeDef::chat_alliance_message}})}),
                  false, gChatTypeUI::alliance);
  EXPECT_EQ(old.getAllianceData()->size(), before);
  // Both timeouts were started, but the first line has had its copy and must not fail any more:
  // its row hears "tip " alone. The second one runs out.
  step(5.1);
  EXPECT_EQ(chatData::statusOf(echoes[0]), gChatNetStatus::normal);
  EXPECT_EQ(chatData::statusOf(echoes[1]), gChatNetStatus::warn_sending);
  EXPECT_EQ(shown[0]->heard, "tip ");
  EXPECT_EQ(shown[1]->heard, "sent warning ");
}

TEST_F(ChatDataTest, TheNativeChatHearsOnlyWhenItIsThere) {
  nativeCalls.clear();
  ModuleOperation added("chatSDKManager", "AddMessage", hearNative<0>),
      tipped("chatSDKManager", "ShowMsgTip", hearNative<1>),
      asked("chatSDKManager", "ShowSDKDialog", hearNative<2>),
      counted("chatSDKManager", "setUnReadInfo", hearNative<3>),
      version("chatSDKManager", "isSDKVersion", [](const Args&) { return Value(isNativeOpen); });
  chatDataClient& bridge = chatDataClient::get();
  bridge.init();
  Table ask{{"requestId", "r1"}, {"chatType", gChatTypeUI::alliance}, {"pageSize", 3}};
  // The same request is made with the native chat closed and then open. Only the second may get
  // through, which is why exactly one call is expected after the loop.
  for (bool isOpen : {false, true}) {
    isNativeOpen = isOpen;
    bridge.getMessage(ask);
    step(0.1);
  }
  ASSERT_EQ(nativeCalls.size(), 1u);
  Table answer = nativeCalls[0].second[1].table();
  // The answer repeats the requestId, by which the asking side can match it to its request, and
  // holds as many lines as pageSize asked for.
  EXPECT_EQ(answer["requestId"], "r1");
  EXPECT_EQ(answer["parameter"]["chatType"], gChatTypeUI::alliance);
  EXPECT_EQ(answer["parameter"]["msgList"].table().size(), 3);

  bridge.requestUnReadInfo({{"requestId", "r2"}, {"parameter", Table{{"chatType", 1}}}});
  step(0.1);
  EXPECT_EQ(nativeCalls.back().first, "setUnReadInfo");
  EXPECT_EQ(nativeCalls.back().second[1], "r2");

  // A line can be reported once, and only one line within a short time.
  EXPECT_TRUE(bridge.checkReportMsgSDK(5));
  EXPECT_FALSE(bridge.checkReportMsgSDK(5));
  EXPECT_FALSE(bridge.checkReportMsgSDK(6));
  EXPECT_EQ(nativeCalls.back().first, "ShowMsgTip");
}
