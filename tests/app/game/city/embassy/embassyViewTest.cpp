#include "app/common/rules/calendar.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/allianceWorks/allianceRank.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/playerGoods.h"
#include "clientTest.h"
#include "engine/widgets/button.h"

class EmbassyViewTest : public ClientTest {
 protected:
  int requests() { return module<allianceHelp>().getHelpList().totalhelplist().size(); }
};

TEST_F(EmbassyViewTest, HelpingEarnsHonourUntilNobodyWaits) {
  open("embassyView");
  step(0.2);
  ASSERT_EQ(requests(), 5);
  const double honour = playerGoods::count(gIDDef::ALLIANCE_HONOR);
  tap(beside("Upgrades the Castle to level 21", "Button_help"));
  step(0.2);
  EXPECT_EQ(requests(), 4);
  EXPECT_TRUE(reads("20/2,000"));
  EXPECT_EQ(playerGoods::count(gIDDef::ALLIANCE_HONOR), honour + 20);
  // The player can earn only 70 more honour today.
  records("allianceHelp").merge({{"honor", 1930}, {"honorTime", serviceFunctions::systemTime()}});
  tap("Button_helpAll");
  step(0.2);
  EXPECT_EQ(playerGoods::count(gIDDef::ALLIANCE_HONOR), honour + 90);
  EXPECT_TRUE(reads("Nobody needs help right now."));
  EXPECT_FALSE(dynamic_cast<Button&>(node("Button_helpAll")).isEnabled());
}

TEST_F(EmbassyViewTest, AMemberWhoWasExpelledNoLongerAsksForHelp) {
  constexpr long long kMateo = 1200788;
  open("embassyView");
  step(0.2);
  ASSERT_TRUE(reads("Mateo Ríos"));
  module<allianceMgr>().reqExpelMember(kMateo);
  open("embassyView");
  step(0.2);
  EXPECT_FALSE(reads("Mateo Ríos"));
  EXPECT_EQ(requests(), 4);
}

TEST_F(EmbassyViewTest, AlliesReadWithWhatTheyHelp) {
  const Building tower = *playerCity().find(BUILDID::WATCH_TOWER, 0);
  const int next = tower.lv() + 1;
  playerCity().upgradeBuildReq(tower.index(), OPERATE_MODE::NORMAL, BUILDID::WATCH_TOWER);
  tower.requestAllianceHelp();
  // The market is being upgraded when the test begins.
  playerCity().find(BUILDID::MARKET, 0)->requestAllianceHelp();
  module<allianceHelp>().reqHelpQueue(gQueueTypeDef::technology_upgrade_queue);
  open("embassyView");
  step(0.2);
  EXPECT_TRUE(reads("Upgrades the Watchtower to level " + std::to_string(next)));
  EXPECT_TRUE(reads("Upgrades the Market to level 13"));
  EXPECT_TRUE(reads("Researches Road Maps"));
}

TEST_F(EmbassyViewTest, ADemolitionIsNotCalledAnUpgrade) {
  const Building hospital = *playerCity().find(BUILDID::HOSTPITAL, 1);
  playerCity().demolishBuildReq(hospital.index(), {});
  hospital.requestAllianceHelp();
  open("embassyView");
  step(0.2);
  const std::string level = std::to_string(hospital.lv());
  EXPECT_TRUE(reads("Hospital, Level " + level + ", is being demolished"));
}

TEST_F(EmbassyViewTest, AsManyHelpAsThereAreAllies) {
  module<allianceMgr>().reqQuitAlliance();
  module<allianceMgr>().reqCreateAlliance("Night Owls", "OWL", "", 1, 1, 1);
  module<allianceHelp>().reqHelpQueue(gQueueTypeDef::technology_upgrade_queue);
  step(40);
  const List<HelpRequest> asked = module<allianceHelp>().getHelpList().totalhelplist();
  ASSERT_EQ(asked.size(), 1);
  EXPECT_EQ(asked[1].curHp(), 0) << "he is alone";
}

TEST_F(EmbassyViewTest, CountdownsEndWithWhatTheyCount) {
  begin({.edition = "kest"});
  EXPECT_NEAR(module<allianceRank>().getDayRankLeftTime(), VornDTodayLeftSeconds(), 1);
  allianceHelp& help = module<allianceHelp>();
  records("allianceHelp").merge({{"honor", 400}, {"honorTime", serviceFunctions::systemTime()}});
  clock_.step(serviceFunctions::getTodayRemainTime() - 1);
  EXPECT_EQ(help.getHonorData(), 400);
  clock_.step(1);
  EXPECT_EQ(help.getHonorData(), 0);
}

TEST_F(EmbassyViewTest, APlayerWhoFindsAnAllianceFromHereComesBackAsAMember) {
  for (const char* screen : {"embassyView", "marketNoAlliance"}) {
    begin();
    module<allianceMgr>().reqQuitAlliance();
    step(0.5);  // leaving the alliance closes all screens
    open(screen);
    step(0.5);
    tap("Button_join");
    step(0.5);
    module<allianceMgr>().reqJoinAlliance(3106);
    step(0.5);
    tap("Button_close");
    step(0.5);
    EXPECT_FALSE(isShown("Button_join")) << screen;
  }
  EXPECT_FALSE(reads("Join one to trade."));
}
