#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/world/marches.h"
#include "app/realm/world/raiders.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "clientTest.h"
#include "engine/widgets/button.h"
#include "pyramidBattle.h"

using ReinforcementsTest = ClientTest;

TEST_F(ReinforcementsTest, AlliesTroopsAreLookedAtAndSentHome) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("reinforcementsView");
    step(0.5);
    EXPECT_EQ(text("Text_total"), "27,000/55,000");
    EXPECT_FALSE(isShown("Button_home"));
    const double below = beside("Boris_V", "Text_name").worldBox().y;
    tap(beside("Ola", "Text_power"));
    step(0.2);
    EXPECT_LT(beside("Boris_V", "Text_name").worldBox().y, below - 100) << "it makes room";
    VornDSendMessage("MESSAGE_REINFORCEMENTS_ADD", {{"data", Table()}});
    EXPECT_TRUE(isShown("Button_home")) << "nothing new has come";
    tap("Button_home");
    step(1);
    EXPECT_FALSE(reads("Ola"));
    EXPECT_EQ(text("Text_total"), "11,000/55,000");
    const int embassy = playerCity().find(BUILDID::EMBASSY, 0)->index();
    playerCity().upgradeBuildReq(embassy, OPERATE_MODE::IMMEDIATELY, BUILDID::EMBASSY);
    step(0.5);
    EXPECT_EQ(text("Text_total"), "11,000/60,000");
  }
}

TEST_F(ReinforcementsTest, AfterABattleTheListCountsWhoIsLeft) {
  const Member enemy = raiders::idle(module<realmWorld>().own().minfo().aid()).front();
  marches::add(Table{{"queueType", gMapMoveLineServerType::moveLineTypeAttackLord},
                     {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
                     {"statusEndTime", serviceFunctions::systemTime() + 1},
                     {"from", Table{{"army", Table::list({Table{{"id", 405}, {"num", 40000}}})}}}},
               enemy.minfo().uid(), playerCity().getCurCityPos());
  open("reinforcementsView");
  const std::string before = text("Text_total");
  step(2);
  const std::string after = text("Text_total");
  EXPECT_NE(after, before);
  VornDRemoveAllPanelFromManager();
  open("reinforcementsView");
  EXPECT_EQ(text("Text_total"), after);
}

TEST_F(ReinforcementsTest, ReinforcementsAreListedWhileThePlayerIsOnABattlefield) {
  open("reinforcementsView");
  step(0.5);
  tap("Button_close");
  enterPyramidBattle();
  step(1);
  ASSERT_TRUE(worldMapDefine::isInWar());
  open("reinforcementsView");
  step(0.5);
  tap("Text_pos");
  step(0.5);
  EXPECT_TRUE(reads("There is no way"));
}

TEST_F(ReinforcementsTest, TheBoxTellsHowManyMayGo) {
  struct Case {
    Table room;
    int type;
    const char* says;
    bool canSend;
  };
  for (const Case& c : {
           Case{{{"curNum", 4000}, {"maxNum", 9000}}, 0, "4,000/9,000", true},
           Case{{{"curNum", 9000}, {"maxNum", 9000}}, 0, "No more troops fit in here.", false},
           Case{{{"curNum", 0}, {"maxNum", 0}}, 0, "This city can't take in any troops.", false},
           Case{{{"curNum", 7}, {"maxNum", 0}},
                gMapObjTypeDef::mapTypeFamousCity,
                "0/110,000",
                true},
           Case{{{"curNum", 9}, {"maxNum", 9}, {"totalPlayerNum", 3}, {"totalMaxPlayerNum", 3}},
                0,
                "No more players can join this rally.",
                false},
       }) {
    SCOPED_TRACE(c.says);
    begin();
    replies({.isLost = true});
    open("reinforcementsMsgBox",
         {Table{{"uid", 1200173},
                {"dispatchType", worldMapDefine::worldMapTipButtonType_shibingYuabzhu},
                {"instanceType", c.type}}});
    step(0.2);
    EXPECT_FALSE(isShown("Button_send"));
    VornDSendMessage("MESSAGE_WORLD_MAP_ARMYHELP_REQDATA", {{"data", c.room}});
    EXPECT_TRUE(reads(c.says));
    EXPECT_EQ(static_cast<Button&>(node("Button_send")).isEnabled(), c.canSend);
    if (!c.canSend) continue;
    tap("Button_send");
    ASSERT_EQ(opened("worldDispatchArmyView").size(), 1u);
    EXPECT_EQ(opened("worldDispatchArmyView")[0][0]["maxCount"], c.type ? 110000 : 5000);
  }
}

TEST_F(ReinforcementsTest, ABoxKnowsItsOwnAnswer) {
  open("reinforcementsMsgBox");
  step(0.5);
  const std::string room = text("Text_count");
  VornDSendMessage("MESSAGE_WORLD_MAP_ARMYHELP_REQDATA",
                   {{"data", Table{{"curNum", 1}, {"maxNum", 2}}}}, 1200199);
  EXPECT_EQ(text("Text_count"), room) << "about another ally, late";
}

TEST_F(ReinforcementsTest, AfterALostAnswerTheBoxAsksAgain) {
  replies({.isLost = true});
  open("reinforcementsMsgBox");
  step(31);
  replies({});
  EXPECT_FALSE(static_cast<Button&>(node("Button_send")).isEnabled());
  step(4);
  EXPECT_TRUE(static_cast<Button&>(node("Button_send")).isEnabled());
}
