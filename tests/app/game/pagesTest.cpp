// Lists that are loaded in pages: pulling the list requests a refused or lost page again.
#include "app/constdef/errDef.h"
#include "app/state/base/records.h"
#include "clientTest.h"
#include "engine/widgets/scrollView.h"

// Each list is pulled three times, and its request is first refused, then lost, then answered.
// Only the last pull has to make the list longer.
TEST_F(ClientTest, APageThatDoesntComeCanBePulledForAgain) {
  const struct {
    const char *screen, *list, *request;
  } lists[] = {
      {"allianceTaskLogScrollView", "ScrollView_Log", "playerMobilizationCtrl.reqOperateLog"},
      {"allianceInviteView", "Top_Size_ScrollView_players",
       "allianceQuery.queryAllianceInviteList"},
      {"allianceWarehouseLogView", "Top_Size_ScrollView_log",
       "allianceTerritoryAPI.loadTaxRecordList"},
      {"allianceWarHistory", "Size_ScrollView_history", "allianceLog.reqBattleRecord"},
      {"tradeBoardRecordsView", "ScrollView_list", "salesRoomAgCtrl.sendLogMsg"},
  };
  for (const auto& list : lists) {
    SCOPED_TRACE(list.screen);
    begin();
    // These tables are handles onto the realm's records, so the rows pushed here reach the lists
    // that it serves. With 30 rows there is more than a first page to load. Tables count from 1,
    // and the first row is copied so that the new ones are tables of their own.
    Table taxes = records("allianceTerritory")["taxRecords"].table();
    while (taxes.size() < 30) taxes.push(taxes[1].table().copy());
    Table tasks = records("mobilization")["log"].table();
    while (tasks.size() < 30) tasks.push(tasks[1].table().copy());
    open(list.screen, {});
    step(2);
    ScrollView& scroll = static_cast<ScrollView&>(node(list.list));
    int asked = 0;
    ReplyWay way;
    // The lambda holds asked and way by reference: the assignments below change the next answer
    // without a new lambda, but it must not be called after this round. Other requests are
    // answered as usual and not counted.
    replyWay = [&](std::string_view request) {
      if (request != list.request) return ReplyWay{};
      ++asked;
      return way;
    };
    const auto pull = [&] {
      // A pull asks for the next page only from the end of the list.
      scroll.jumpToBottom();
      step(0.1);
      drag(scroll, {0, 200});
      step(2);
    };
    const double height = scroll.innerSize().height;
    way = {.refusal = gErrDef::Err_SERVICE_EXCEPTION};
    pull();
    EXPECT_EQ(asked, 1);
    way = {.isLost = true};
    pull();
    EXPECT_EQ(asked, 2);
    // A lost request has no answer to end it, so the wait for it has to run out before the next
    // pull.
    step(31);
    way = {};
    pull();
    // A lower bound, since the client may also repeat a request by itself.
    EXPECT_GE(asked, 3);
    EXPECT_GT(scroll.innerSize().height, height);
    replies({});
  }
}

TEST_F(ClientTest, AFirstPageThatDoesntComeIsAskedForAgain) {
  for (const char* screen : {"allianceInviteView", "allianceWarehouseLogView", "allianceWarHistory",
                             "tradeBoardRecordsView", "arenaView"}) {
    begin();
    open(screen, {});
    step(2);
    // The number of texts on the complete screen is the measure: lower while the page is missing,
    // the same once it has come. The second begin() gives both openings the same start.
    const std::size_t all = texts().size();
    begin();
    replies({.isLost = true});
    open(screen, {});
    step(31);
    EXPECT_LT(texts().size(), all) << screen;
    replies({});
    // Nothing is tapped or pulled here, so the new request has to come from the screen itself.
    step(5);
    EXPECT_EQ(texts().size(), all) << screen;
  }
}
