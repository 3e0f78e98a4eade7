#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceMgr.h"
#include "clientTest.h"

namespace {

class AllianceBlackWhiteViewTest : public ClientTest {};

TEST_F(AllianceBlackWhiteViewTest, OfficersTakeAlliancesOffTheListTheySee) {
  const allianceBWList& lists = module<allianceBWList>();
  open("allianceBlackWhiteView");
  step(0.3);
  for (auto [list, isBlack] : {std::pair{"Black List", true}, {"White List", false}}) {
    if (!isBlack) tap(list);
    step(0.2);
    const auto shown = [&, isBlack = isBlack] {
      return isBlack ? lists.bwDetailList.blackList() : lists.bwDetailList.whiteList();
    };
    const int before = shown().size();
    ASSERT_GT(before, 0) << list;
    tap("Take off");
    step(0.2);
    EXPECT_TRUE(reads(std::string("off the ") + list));
    tap("Confirm");
    step(0.5);
    EXPECT_EQ(shown().size(), before - 1) << list;
  }
}

TEST_F(AllianceBlackWhiteViewTest, AnAllianceThatIsTakenOffDisappearsThoughTheNewListGetsLost) {
  open("allianceBlackWhiteView");
  step(0.3);
  const auto takeOff = [this] {
    tap("Take off");
    step(0.2);
    tap("Confirm");
  };
  const InGame game(*this);
  replies({.isLost = true});
  takeOff();
  step(32);  // the list is then requested again, and this request is lost, too
  replies({});
  takeOff();
  step(1);
  EXPECT_FALSE(isShown("Button_delete"));
  EXPECT_TRUE(reads("No alliance is on the black list."));
}

TEST_F(AllianceBlackWhiteViewTest, TheOtherListKnowsWhatWasAddedMeanwhile) {
  open("allianceBlackWhiteView");
  step(0.3);
  const Alliance other = *module<allianceMgr>().getAlliance(3378);
  module<allianceBWList>().addAllianceBWList(3378, gAllianceBWListType::WHITE);
  step(0.3);
  tap("White List");
  step(0.3);
  EXPECT_TRUE(reads(other.property().name()));
}

TEST_F(AllianceBlackWhiteViewTest, AnEntryNeedsAllianceScore) {
  open("allianceBlackWhiteView");
  step(0.3);
  const double cost = module<allianceBWList>().getScoreCost(gAllianceBWListType::BLACK);
  module<allianceMgr>().getAllianceInfo().property().table.set("bonus", cost - 1);
  tap("Button_add");
  step(0.2);
  EXPECT_TRUE(reads("have enough funds"));
}

}  // namespace
