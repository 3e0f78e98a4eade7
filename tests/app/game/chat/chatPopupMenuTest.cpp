/*
 * Tests the menu that opens for a player or a line in the chat. The menu gets a list of operations
 * and a table about the line, and a tap either acts itself, sends a message or tells the caller's
 * callback. The fixture records the callback's operations in chosen_, so a test can tell which of
 * these ways was taken.
 */
#include "../../facade/chat/chatTest.h"
#include "app/common/dialogs/msgBox.h"
#include "app/constdef/chat/chatConst.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/chat/chatCtrl.h"

namespace {

using namespace chatConst::OpId;

class ChatPopupMenuTest : public ChatTest {
 protected:
  Handle<basePanel> openMenu(const Table& operations, const Table& more = {}) {
    Table other{{"playerId", 20007}, {"nickName", "Bo"},           {"allianceAbbr", "IRM"},
                {"kid", 12},         {"allianceId", 3106},         {"content", "hello"},
                {"chatId", "line1"}, {"coordinates", coordinates_}};
    // Entries in more replace the defaults of the same name.
    other.merge(more);
    return VornDShowPlayerOperatePanel("[IRM] Bo", operations, other, [this](const Args& args) {
      chosen_.push_back(args[0].integer());
      return Value();
    });
  }

  // The first y lies beyond the map on purpose. The menu gets this very table, so a test can see
  // here what the menu changed.
  Table coordinates_ =
      Table::list({Table{{"x", 312}, {"y", 9000}, {"tkid", 3}}, Table{{"x", 1}, {"y", 2}}});
  std::vector<int> chosen_;
};

TEST_F(ChatPopupMenuTest, OffersTheOperationsInTheirOrderAndTellsTheChoice) {
  Table operations = Table::list({OpShield, OpViewInfo, OpCoordinate, OpCopy});
  openMenu(operations);
  // The menu sorts the caller's own table, which was given in another order.
  EXPECT_TRUE(operations.hasSameContent(Table::list({OpCoordinate, OpViewInfo, OpShield, OpCopy})));
  EXPECT_EQ(text("Text_name"), "[IRM] Bo");
  tap("Lord's profile");
  ASSERT_EQ(sent("MESSAGE_CHAT_REQUEST_LORD_INFO").size(), 1u);
  EXPECT_EQ(sent("MESSAGE_CHAT_REQUEST_LORD_INFO")[0]["playerID"], 20007);
  EXPECT_EQ(sent("MESSAGE_CHAT_REQUEST_LORD_INFO")[0]["kid"], 12);
  // A choice of the profile both sends the request and reaches the callback.
  EXPECT_EQ(chosen_, std::vector{OpViewInfo});
  step(0.5);
  EXPECT_FALSE(isShown("Text_name"));
}

TEST_F(ChatPopupMenuTest, KeepsCoordinatesOnTheMap) {
  openMenu(Table::list({OpCoordinate}));
  tap("Go to X:312 Y:9000");
  // The label shows 9000 as given, but the tap cuts the value to the map's height. Tables count
  // from 1, so this is the first place.
  EXPECT_EQ(coordinates_[1]["y"], chatFunctions::mapHeight);
  EXPECT_TRUE(chosen_.empty());
}

TEST_F(ChatPopupMenuTest, AsksBeforeItExpels) {
  openMenu(Table::list({OnKickOutAlliance}));
  tap("Expel");
  EXPECT_TRUE(reads("Expel Bo from the alliance?"));
  // The callback must stay silent until the question is confirmed.
  EXPECT_TRUE(chosen_.empty());
  tap("Confirm");
  EXPECT_EQ(chosen_, std::vector{OnKickOutAlliance});
}

TEST_F(ChatPopupMenuTest, ReportsALineOnceUnlessItsReportWasLost) {
  // Goes through one report of "line1". Two reasons are tapped in turn to show that the later one
  // replaces the earlier. The long step at the end gives the notice time to go, so that the next
  // call doesn't read an old one.
  auto report = [this](bool isTwice) {
    openMenu(Table::list({OpReport}));
    tap("Report");
    step(0.5);
    tap("Disrespect for a religion");
    tap("Other");
    EXPECT_EQ(beside("Other", "img_selected").isVisible(), true);
    EXPECT_EQ(beside("Disrespect for a religion", "img_selected").isVisible(), false);
    tap("btn_go");
    EXPECT_EQ(reads("You have already reported"), isTwice);
    step(60);
  };
  report(false);
  report(true);
  // Forgetting the report makes the same line reportable again, so the third call expects no
  // notice.
  chatMgr<chatSendMgr>().forgetReport("line1");
  report(false);
}

}  // namespace
