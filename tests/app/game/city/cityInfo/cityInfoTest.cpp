#include <cmath>
#include <set>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/game/city/cityInfo/cityProduction.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/base/records.h"
#include "app/state/city/buildMoreInfoRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/kestAttributeCtrl.h"
#include "clientTest.h"
#include "engine/widgets/scrollView.h"

class CityInfoTest : public ClientTest {
 protected:
  static int boosted() {
    int count = 0;
    for (const ResBuilding& farm : resBuildings(BUILDID::FARM)) count += farm.isBoosted;
    return count;
  }
};

// Boosting all farms costs nothing for those that are boosted or busy already.
TEST_F(CityInfoTest, OnlyPlainBuildingsArePaidFor) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    const std::vector<ResBuilding> farms = resBuildings(BUILDID::FARM);
    ASSERT_GE(farms.size(), 4u);
    const int tool = cityBase::boostTool(BUILDID::FARM);
    playerGoods::pay(tool, playerGoods::count(tool));
    playerGoods::gain(tool, 1);
    for (const BuildCell& cell : playerCity().getBuildCellList(BUILDID::FARM)) {
      if (cell.info().iid() == farms[0].iid)
        playerCity().boostReq(cell.info(), BUILD_EXCHANGE_MODE::TOOLS);
      if (cell.info().iid() == farms[1].iid) cell.info().state(BUILD_STATE::UPGRADEING);
    }
    step(0.2);
    playerGoods::gain(tool, 1);
    int plain = 0;
    double price = 0;  // depends on the levels; the tool pays for the highest farm
    for (const ResBuilding& farm : resBuildings(BUILDID::FARM))
      if (!farm.isBoosted && !farm.isBusy && ++plain > 1) price += 5 * farm.level;
    const double gold = playerGoods::count(gIDDef::GOLD);
    open("cityInfoView");
    EXPECT_EQ(text(beside("Farm", "Text_btnCount")), std::to_string(plain)) << edition;
    tap(beside("Farm", "Button_addtion"));
    edition == std::string("zym") ? tap("Button_now") : tap("OK");
    step(0.5);
    EXPECT_EQ(boosted(), plain + 1) << edition;
    EXPECT_EQ(playerGoods::count(tool), 0);
    EXPECT_EQ(gold - playerGoods::count(gIDDef::GOLD), price);
  }
}

TEST_F(CityInfoTest, WhatWasBoostedIsNotOfferedAgainAfterALostAnswer) {
  playerGoods::gain(cityBase::boostTool(BUILDID::FARM), 20);
  open("cityInfoView");
  replies({.isAnswerLost = true});
  tap(beside("Farm", "Button_addtion"));
  tap("OK");
  step(31);
  EXPECT_GT(boosted(), 0);
  EXPECT_TRUE(beside("Farm", "Text_addtion").isVisible());
  EXPECT_FALSE(reads("No answer"));
}

// The answer comes while the player is asked for the second time.
TEST_F(CityInfoTest, APlayerWhoAgreesTwiceBoostsABuildingOnce) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    const int tool = cityBase::boostTool(BUILDID::FARM);
    playerGoods::pay(tool, playerGoods::count(tool));
    const double gold = playerGoods::count(gIDDef::GOLD);
    const char* yes = edition == std::string("zym") ? "Button_now" : "OK";
    open("cityInfoView");
    replies({.seconds = 2});
    tap(beside("Farm", "Button_addtion"));
    tap(yes);
    tap(beside("Farm", "Button_addtion"));
    step(3);
    const double paid = gold - playerGoods::count(gIDDef::GOLD);
    EXPECT_GT(paid, 0);
    tap(yes);
    step(3);
    EXPECT_EQ(gold - playerGoods::count(gIDDef::GOLD), paid) << edition;
    EXPECT_FALSE(isShown("Button_yes") || isShown("Button_now")) << edition;
  }
}

TEST_F(CityInfoTest, ABoostThatEndsIsOfferedAnew) {
  playerGoods::gain(cityBase::boostTool(BUILDID::FARM), 20);
  open("cityInfoView");
  Node& boost = beside("Farm", "Button_addtion");
  tap(boost);
  tap("OK");
  step(0.5);
  clock_.step(24 * 3600 - 10);
  step(5);  // some building work has ended meanwhile
  EXPECT_FALSE(boost.isVisible());
  step(10);
  EXPECT_TRUE(boost.isVisible());
}

TEST_F(CityInfoTest, NobodyPaysGoldUnaskedWhenABoostEndsMeanwhile) {
  const int tool = cityBase::boostTool(BUILDID::FARM);
  std::vector<Building> plain;
  for (const ResBuilding& farm : resBuildings(BUILDID::FARM))
    for (const BuildCell& cell : playerCity().getBuildCellList(BUILDID::FARM))
      if (!farm.isBusy && cell.info().iid() == farm.iid) plain.push_back(cell.info());
  ASSERT_GE(plain.size(), 2u);
  plain[0].boostUntil(serviceFunctions::systemTime() + 5);
  playerGoods::pay(tool, playerGoods::count(tool));
  playerGoods::gain(tool, double(plain.size() - 1));
  const double gold = playerGoods::count(gIDDef::GOLD);
  open("cityInfoView");
  tap(beside("Farm", "Button_addtion"));
  step(6);
  tap("OK");
  step(0.5);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
  EXPECT_TRUE(reads("charter is missing"));
}

TEST_F(CityInfoTest, ARowOpensWhatItsOutputIsMadeOf) {
  open("cityInfoView");
  tap(beside("Farm", "Panel_touch"));
  step(0.5);
  EXPECT_TRUE(reads("Output of Food"));
  const std::vector<ResBuilding> farms = resBuildings(BUILDID::FARM);
  double total = 0;
  for (const ResBuilding& farm : farms) total += farm.output.total;
  EXPECT_EQ(text("Text_Perhour"), std::to_string((long long)total) + "/h");
  // The answer brings new figures, so the screen makes its rows anew. The old ones must go.
  const auto rows = [this] {
    return static_cast<ScrollView&>(node("ScrollView_Res")).inner().children().size();
  };
  const std::size_t listed = rows();
  module<kestAttributeCtrl>().reqGetNewModuleData(1);
  step(0.5);
  EXPECT_EQ(rows(), listed);

  auto& list = static_cast<ScrollView&>(node("ScrollView_Res"));
  list.jumpToPercent(80);
  VornDSendMessage("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END");
  EXPECT_NEAR(list.percent(), 80, 1) << "work that ends leaves the reader where he is";
}

// 4200 * 1.735 is 7286.999… in floating point, but the farm yields 7287 an hour.
TEST_F(CityInfoTest, AWholeOutputIsToldWhole) {
  for (int level : {3, 21}) {
    double total = 0;
    for (const BuildCell& cell : playerCity().getBuildCellList(BUILDID::FARM)) {
      Building farm = cell.info();
      farm.lv(level);
      const buildLogic::ResOutput hour =
          buildLogic::getResOutputHour(farm.bid(), level, farm.iid());
      total += hour.total;
      const Value output = buildMoreInfoRead::getInfoData(farm.bid(), farm.iid())[1];
      EXPECT_EQ(output["plusValue"].num(), std::round(hour.totaladd)) << level;
      farm.harvestTime(serviceFunctions::systemTime() - 30 * 86400);
      const double room = cityltCtrl::buildLvInfo(farm.bid(), level, "capacity").num();
      EXPECT_EQ(playerCity().harvestOf(farm), std::round(room * hour.total / hour.baseoutput));
    }
    open("cityInfoView");
    EXPECT_TRUE(reads(thousandsText(std::round(total)))) << level;
  }
}

// The harvest includes bonuses, and a boost doubles all of it while it lasts.
TEST_F(CityInfoTest, TheHarvestIsWhatThePageTells) {
  Building farm = playerCity().getBuildCellList(BUILDID::FARM)[1].info();
  const auto hour = [&] { return buildLogic::getResOutputHour(farm.bid(), farm.lv(), farm.iid()); };
  const double usual = hour().total;
  EXPECT_GT(hour().totaladd, 0);
  for (double boosted : {0.0, 0.5}) {
    playerCity().harvestReq(farm);
    farm.boostUntil(serviceFunctions::systemTime() + boosted * 3600);
    EXPECT_EQ(hour().total, boosted > 0 ? 2 * usual : usual);
    clock_.step(3600);
    step(1);
    EXPECT_NEAR(playerCity().harvestOf(farm), usual * (1 + boosted), usual / 100);
  }
}

// A player who is looking when a bonus begins or ends sees the same figures as one who opens the
// screen afterwards.
TEST_F(CityInfoTest, FiguresFollowABonusThatEnds) {
  const auto all = [this] {
    std::vector<std::string> read = texts();
    std::erase_if(read, [](const std::string& text) { return text.starts_with("Road Maps: "); });
    return std::set<std::string>(read.begin(), read.end());
  };
  const auto openAll = [this] {
    for (const char* screen : {"cityInfoView", "cityInfoResView", "buildInfoPanel",
                               "collegeDetailsView", "castleInfoView"})
      open(screen);
    step(1);
  };
  constexpr double kSoon = 60, kLater = 9 * 86400;  // nothing but the tested bonus ends soon
  for (const std::string ending : {"look", "VIP time", "boost", "research", "allies' research"}) {
    begin();
    const double now = serviceFunctions::systemTime();
    const auto end = [&](std::string_view bonus) {
      return now + (ending == bonus ? kSoon : kLater);
    };
    records("vip").set("activeUntil", end("VIP time"));
    if (ending == "research")  // raises the farms' output
      queues::start(gQueueTypeDef::technology_upgrade_queue, kSoon, {{"technologyID", 21001}});
    Queue alliesResearch = *module<allianceScience>().queryQueue(SCIENCE_RESEARCH_QUEUE);
    alliesResearch.data().set("sciid", 31001);  // raises the output of all buildings
    alliesResearch.finishTime(end("allies' research"));
    for (const BuildCell& farm : playerCity().getBuildCellList(BUILDID::FARM))
      farm.info().boostUntil(end("boost"));
    Table looks = records("dresses")["owned"].table();
    for (const Table::Entry& look : looks.copy())
      if (look.value.num() > 0) looks.set(look.key, end("look"));
    openAll();
    const std::set<std::string> before = all();
    clock_.step(kSoon);
    step(2);
    const std::set<std::string> after = all();
    EXPECT_NE(after, before) << ending;
    openAll();
    EXPECT_EQ(all(), after) << ending;
  }
}
