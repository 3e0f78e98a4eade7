#include "app/common/device/serverConfig.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatConst.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/facade/chat/chatTest.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/others/realmWorld.h"

namespace {

using namespace chatConst::OpId;

class ChatPopupMenuTest : public ChatTest {
 protected:
  Handle<basePanel> openMenu(const Table& operations, const Table& more = {}) {
    Table other{{"playerId", 20007}, {"nickName", "Bo"},           {"allianceAbbr", "IRM"},
                {"kid", 12},         {"allianceId", 3106},         {"content", "hello"},
                {"chatId", "line1"}, {"coordinates", coordinates_}};
    other.merge(more);
    return VornDShowPlayerOperatePanel("[IRM] Bo", operations, other, [this](const Args& args) {
      chosen_.push_back(args[0].integer());
      return Value();
    });
  }

  Table coordinates_ = Table::list(
      {Table{{"x", 312}, {"y", 9000}, {"tkid", 3}}, Table{{"x", 1}, {"y", 2}, {"tkid", 3}}});
  std::vector<int> chosen_;
};

TEST_F(ChatPopupMenuTest, OffersTheOperationsInTheirOrderAndTellsTheChoice) {
  Table operations = Table::list({OpShield, OpViewInfo, OpCoordinate, OpCopy});
  openMenu(operations);
  EXPECT_TRUE(operations.hasSameContent(Table::list({OpCoordinate, OpViewInfo, OpShield, OpCopy})));
  EXPECT_EQ(text("Text_name"), "[IRM] Bo");
  tap("Lord's profile");
  ASSERT_EQ(sent("MESSAGE_CHAT_REQUEST_LORD_INFO").size(), 1u);
  EXPECT_EQ(sent("MESSAGE_CHAT_REQUEST_LORD_INFO")[0]["playerID"], 20007);
  EXPECT_EQ(sent("MESSAGE_CHAT_REQUEST_LORD_INFO")[0]["kid"], 12);
  EXPECT_EQ(chosen_, std::vector{OpViewInfo});
  step(0.5);
  EXPECT_FALSE(isShown("Text_name"));
}

TEST_F(ChatPopupMenuTest, EachButtonDealsWithThePlayerWhoWrote) {
  constexpr int kPlayer = 1201994, kGuest = 1205800;
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
  const auto choose = [&](int operation, int player = kPlayer) {
    VornDRemoveAllPanelFromManager();
    openMenu(Table::list({operation}), {{"playerId", player}});
    forget();
    tap("Button_1");
    step(0.5);
    if (isShown("Button_yes")) tap("Button_yes");
    step(0.5);
  };
  choose(OpSendEmail);
  EXPECT_EQ(opened(), R"(mailChatView.initWithData({"targetType":5,"target":1201994,)"
                      R"("nickName":"Bo","allianceAbbr":"IRM"}))");
  choose(OpReport);
  ASSERT_EQ(opened().substr(0, 20), "chatReportView.init(");
  EXPECT_NE(opened().find(R"("bycomplainid":1201994,"message":"hello")"), std::string::npos);
  choose(OpViewAlliance);
  ASSERT_EQ(sent("MESSAGE_ALLIANCE_REQ_INFO_BACK").size(), 1u);
  EXPECT_EQ(sent("MESSAGE_ALLIANCE_REQ_INFO_BACK")[0]["alliance"]["property"]["aid"], 3106);
  FakeNative phone("ios");
  choose(OpCopy);
  EXPECT_EQ(phone.calls.back().arguments["text"], "hello");
  choose(OpShield);
  EXPECT_TRUE(module<chatCtrl>().isShielded(kPlayer));
  choose(OpUnShield);
  EXPECT_FALSE(module<chatCtrl>().isShielded(kPlayer));
  choose(OpForbidLord);
  EXPECT_TRUE(module<allianceMsg>().isLordInShieldList(kPlayer));
  choose(OpInvite, kGuest);
  EXPECT_TRUE(module<allianceMgr>().getAllianceInfo().hasInvitation(kGuest));
}

TEST_F(ChatPopupMenuTest, KeepsCoordinatesOnTheMap) {
  openMenu(Table::list({OpCoordinate}));
  tap("Go to X:312 Y:9000");
  EXPECT_EQ(coordinates_[1]["y"], chatFunctions::mapHeight);
  EXPECT_TRUE(chosen_.empty());
  openMenu(Table::list({OpCoordinate, OpCoordinate}));
  tap("Go to X:1 Y:2");
  EXPECT_TRUE(reads("X:1 Y:2")) << "on the map's card";
}

TEST_F(ChatPopupMenuTest, AsksBeforeItExpels) {
  constexpr int kMember = 1201538;
  const auto isMember = [] { return module<realmWorld>().lord(kMember)->minfo().aid() == 3100; };
  openMenu(Table::list({OnKickOutAlliance}), {{"playerId", kMember}});
  tap("Expel");
  EXPECT_TRUE(reads("Expel Bo from the alliance?"));
  EXPECT_TRUE(chosen_.empty());
  EXPECT_TRUE(isMember());
  tap("Confirm");
  step(0.5);
  EXPECT_EQ(chosen_, std::vector{OnKickOutAlliance});
  EXPECT_FALSE(isMember());
}

TEST_F(ChatPopupMenuTest, ReportsALineOnceUnlessItsReportWasLost) {
  Table(gSvrConfig()).set("complainAddr", "https://example.org/complain");
  auto report = [this](int status, const char* told) {
    openMenu(Table::list({OpReport}));
    tap("Report");
    step(0.5);
    tap("Disrespect for a religion");
    tap("Other");
    EXPECT_EQ(beside("Other", "img_selected").isVisible(), true);
    EXPECT_EQ(beside("Disrespect for a religion", "img_selected").isVisible(), false);
    tap("btn_go");
    if (status) http_.asked.back().answer({.status = status});
    step(0.2);
    EXPECT_TRUE(reads(told)) << told;
    step(60);
  };
  report(500, "Thank you");
  report(200, "Thank you");
  report(0, "You have already reported");
  Table(gSvrConfig()).set("complainAddr", "");
  chatMgr<chatSendMgr>().forgetReports();
  report(0, "Thank you");
  report(0, "You have already reported");
}

}  // namespace
