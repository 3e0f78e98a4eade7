#include "app/constdef/errDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "clientTest.h"

namespace {

Value page(int armyType, double attack, double defence, double life) {
  return Table{{"armyType", armyType}, {"armyAdds", Table::list({attack, defence, life})}};
}

}  // namespace

class MemberTeamsForBattleTest : public ClientTest {
 protected:
  void show(const Table& members) {
    replies({.isLost = true});
    open("allianceTeamAttrMemberForBattleView", {Table::list({1200042})});
    VornDSendMessage("MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_INFO",
                     {{"err", gErrDef::Err_None}, {"data", members}});
    step(0.2);
  }
  const Table members_{
      {"1", Table{{"playerInfo", Table{{"nickName", "Ada"}}},
                  {"pages", Table{{"1", page(1, 100, 50, 10)}, {"4", page(1, 125, 20, 90)}}}}},
      {"2", Table{{"pages", Table{{"2", page(1, 110, 80, 0)}, {"3", page(8, 5, 5, 5)}}}}}};
};

TEST_F(MemberTeamsForBattleTest, EachTeamIsARowInTheOrderThatIsChosen) {
  show(members_);
  EXPECT_TRUE(reads("[HBL]"));
  EXPECT_EQ(text("Text_army_num_1"), "x3");
  EXPECT_EQ(text("Text_army_num_8"), "x1");
  EXPECT_EQ(text(beside("+12.50%", "Text_number")), "1");
  EXPECT_EQ(text(beside("+11.00%", "Text_nickName")), "????");
  EXPECT_TRUE(beside("+12.50%", "Panel_bg").isVisible());
  EXPECT_FALSE(beside("+11.00%", "Panel_bg").isVisible());

  tap("Button_sort");
  step(0.3);
  tap("Button_sort_2");
  step(0.3);
  EXPECT_EQ(text(beside("+11.00%", "Text_number")), "1") << "the best defence first";

  tap("Button_armyType_8");
  EXPECT_TRUE(text("Text_title_3").ends_with("(Wall Breaker)"));
  tap("Button_armyType_2");
  EXPECT_TRUE(isShown("Text_no_member"));
}

TEST_F(MemberTeamsForBattleTest, ARefusalClosesItAndTellsWhoOpenedIt) {
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  open("allianceTeamAttrMemberForBattleView");
  step(1);
  EXPECT_EQ(sent("MESSAGE_ALLIANCE_LIMIT_MEMBER_VIEW_CLOSE").size(), 1u);
}
