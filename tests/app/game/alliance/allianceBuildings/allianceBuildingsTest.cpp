#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/facade/world/alliancePlacing.h"
#include "app/game/alliance/allianceBuildings/allianceBuildView.h"
#include "app/realm/allianceWorks/damage.h"
#include "app/realm/allianceWorks/guards.h"
#include "app/realm/world/marches.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "gameTest.h"

namespace World = gAllianceBuildingWorldState;

namespace {

allianceTerritoryAPI& territory() { return module<allianceTerritoryAPI>(); }

TerritoryBuilding building(int bid, int state) {
  for (const TerritoryBuilding& b : territory().getBuildings())
    if (b.bid() == bid && b.buildingState() == state) return b;
  ADD_FAILURE() << "no such building";
  return {};
}

MemberInfo own() { return module<realmWorld>().own().minfo(); }

}  // namespace

class AllianceBuildingsTest : public ClientTest {};

// ---- the list

TEST_F(AllianceBuildingsTest, OneKindIsOpenAtATime) {
  open("allianceBuildView");
  step(0.2);
  EXPECT_FALSE(reads("Main Buildings"));
  tap("Alliance Buildings");
  tap("Main Buildings");
  step(0.1);
  EXPECT_TRUE(reads("Outpost"));
  tap("Cannons");
  step(0.1);
  EXPECT_TRUE(reads("Heavy Cannon"));
  EXPECT_FALSE(reads("Outpost"));
  tap("Cannons");
  step(0.1);
  EXPECT_FALSE(reads("Heavy Cannon"));
}

TEST_F(AllianceBuildingsTest, LookingAtAnotherKingdomForbidsNoBuildingAtHome) {
  constexpr int kYoungKingdom = 19;
  // Lose all answers, so that the client doesn't know who holds the strongholds. If it knew that
  // the alliance lacks one, it would forbid building for that reason.
  replies({.isLost = true});
  for (int shown : {GAME_KINGDOM_ID_ASSIGN::PYRAMID.START, kYoungKingdom}) {
    worldMapDefine::currentMapKindomID = shown;
    open("allianceBuildView", {gAllianceBuildUIListType::MAIN_BUILD});
    step(0.2);
    EXPECT_TRUE(reads("Outpost"));
    EXPECT_FALSE(reads("Opens when the kingdom has unlocked")) << shown;
  }
}

TEST_F(AllianceBuildingsTest, OtherScreensChooseWhichPageIsOpen) {
  Handle<View> view = open("allianceBuildView");
  view->call("setBuildBuringState");
  step(0.1);
  EXPECT_FALSE(isShown("Panel_build")) << "the territory's page stays";
  tap("Alliance Buildings");
  step(0.1);
  EXPECT_TRUE(reads("Under attack"));
  view->call("setBuildPos", {Table{{"x", 12}, {"y", 34}}, gAllianceBuildUIListType::CANNON});
  step(0.1);
  EXPECT_TRUE(reads("Heavy Cannon"));
  EXPECT_EQ(alliancePlacing::startTile(), (CityTile{12, 34}));
  forget();
  tap("Button_close");
  step(0.1);
  EXPECT_FALSE(alliancePlacing::getParam().buildMovePos);
  EXPECT_EQ(sent("MESSAGE_GREEN_POINT_UPDATE").size(), 1u) << "the buildings were seen";
}

TEST_F(AllianceBuildingsTest, TheTerritorysPageHasAHelpOfItsOwn) {
  open("allianceBuildView");
  step(0.1);
  forget();
  tap(node("Bottom_Node_territory").at("Button_help"));
  EXPECT_EQ(opened("alliancePersonResSpeedView").size(), 1u);
  tap("Button_close");
  tap(node("Top_Node_help").at("Button_help"));
  EXPECT_TRUE(reads(i18n("AllianceArea_text_22")));
}

TEST_F(AllianceBuildingsTest, RowsFollowTheirBuildings) {
  open("allianceBuildView", {gAllianceBuildUIListType::MAIN_BUILD});
  step(0.1);
  EXPECT_EQ(text(beside("Main Buildings", "Text_count")), "1/2");
  territory().placeAllianceBuilding(gAllianceBuilding::LOW_PALACE, {340, 340});
  step(0.1);
  EXPECT_EQ(text(beside("Main Buildings", "Text_count")), "2/2");
  EXPECT_TRUE(reads("X 340, Y 340"));
}

TEST_F(AllianceBuildingsTest, SafeBuildingsArentSaidToNeedSoldiers) {
  open("allianceBuildView/danger");
  step(0.1);
  EXPECT_TRUE(reads("need soldiers"));
  clock_.step(2 * 3600);  // enemies have torn down the building in danger
  step(1.1);
  EXPECT_EQ(text(beside("In Danger", "Text_count")), "0");
  EXPECT_FALSE(reads("need soldiers"));
}

// The second order is refused: the next flag costs more, and an alliance can have only one outpost.
TEST_F(AllianceBuildingsTest, TwoOrderedAtThePriceOfOneAreOne) {
  for (const int bid : {gAllianceBuilding::FLAG, gAllianceBuilding::LOW_PALACE}) {
    begin();
    const int before = territory().countOf(bid);
    const InGame game(*this);
    replies({.seconds = 2});
    for (const CityTile tile : {CityTile{410, 400}, {414, 400}})
      territory().placeAllianceBuilding(bid, tile);
    step(3);
    EXPECT_EQ(territory().countOf(bid), before + 1);
    EXPECT_TRUE(reads("changed in the meantime")) << bid;
  }
}

// Another flag is ordered while the question is open, which raises the price.
TEST_F(AllianceBuildingsTest, AFlagThatHasGrownDearerIsAskedForAnew) {
  int ordered = 0;
  open("allianceBuildFlagBuildView")->call("setHandle", {[&ordered](const Args&) -> Value {
                                             return ++ordered, Value();
                                           }});
  tap("Button_build");
  step(0.5);
  EXPECT_TRUE(reads("140,000"));
  territory().placeAllianceBuilding(gAllianceBuilding::FLAG, {410, 400});
  for (const int before : {0, 1}) {
    tap("Build");
    step(0.5);
    EXPECT_EQ(ordered, before);
    EXPECT_EQ(reads("150,000"), before == 0);
  }
}

TEST_F(AllianceBuildingsTest, AFullIncomeIsMarkedUntilItIsClaimed) {
  EXPECT_FALSE(module<allianceLargeRes>().isAccumulaMax());
  clock_.step(86400);
  open("allianceBuildView");
  step(0.2);
  EXPECT_TRUE(isShown("Image_territoryCount"));
  EXPECT_TRUE(isShown("Node_Claim_rp"));
  tap("Button_Claim");
  step(0.2);
  EXPECT_FALSE(isShown("Image_territoryCount"));
  EXPECT_FALSE(isShown("Node_Claim_rp"));
}

TEST_F(AllianceBuildingsTest, APlayerWhoseCityStandsOutsideTheLandIsToldUntilItMoves) {
  const auto isOutside = [&] {
    open("allianceBuildView");
    step(0.2);
    const bool isTold = isShown("Panel_TransferCity");
    tap("Button_close");
    return isTold;
  };
  const CityTile home = playerCity().getCurCityPos();
  EXPECT_FALSE(isOutside());
  playerCity().updateCityPos({home.x - 40, home.y});
  EXPECT_TRUE(isOutside());
  playerCity().updateCityPos(home);
  EXPECT_FALSE(isOutside());
}

// ---- costs

TEST_F(AllianceBuildingsTest, TheWarehouseIsNeverEmptied) {
  const double score = module<allianceMgr>().getAllianceProperty("bonus").num();
  const double food = module<allianceLargeRes>().getLargeResDetail().byId(1044).num();
  struct {
    int id;
    double count;
    bool isEnough;
  } cases[] = {{gIDDef::ALLIANCE_SCORE, score, true}, {gIDDef::ALLIANCE_SCORE, score + 1, false},
               {gIDDef::ALLIANCE_FOOD, food, false},  {gIDDef::ALLIANCE_FOOD, food - 1, true},
               {gIDDef::FOOD, 1e12, false},           {200101, 1e9, false}};
  for (const auto& c : cases) {
    open("allianceMainBuildNoticeView",
         {Table{{"res", Table::list({Table{{"itemid", c.id}, {"count", c.count}}})}}});
    EXPECT_EQ(node("Button_yes").isTouchEnabled(), c.isEnough) << c.id << " " << c.count;
    tap("Button_no");
  }
  // Whether "Build" is disabled now and enabled `seconds` later, when the resources suffice.
  const auto isEnoughAfter = [this](double seconds, int id, double count) {
    open("allianceMainBuildNoticeView",
         {Table{{"res", Table::list({Table{{"itemid", id}, {"count", count}}})}}});
    const bool wasEnough = node("Button_yes").isTouchEnabled();
    clock_.step(seconds);
    step(1.1);
    return !wasEnough && node("Button_yes").isTouchEnabled();
  };
  EXPECT_TRUE(isEnoughAfter(3600, gIDDef::ALLIANCE_FOOD, food)) << "the warehouse fills up";
  EXPECT_TRUE(isEnoughAfter(900, gIDDef::ALLIANCE_SCORE,
                            module<allianceMgr>().getAllianceProperty("bonus").num() + 1))
      << "allies donate";
}

// ---- a cannon and its limits

TEST_F(AllianceBuildingsTest, ACannonTellsWhyItCantBeBuilt) {
  const TerritoryBuilding heavy = building(gAllianceBuilding::HEIGHT_CANNON, World::NONE);
  open("allianceBuildCannonSingle", {heavy});
  tap("Button_build");
  EXPECT_EQ(opened("allianceMainBuildNoticeView").size(), 1u);
  tap("Button_no");
  own().rank(gAllianceRank::R1);
  open("allianceBuildCannonSingle", {heavy});
  EXPECT_FALSE(static_cast<Button&>(node("Button_build")).isBright());
  tap("Button_build");
  EXPECT_TRUE(reads("Only officers can do that."));
}

// ---- a building's end

TEST_F(AllianceBuildingsTest, NotEveryMemberCanDemolishEveryBuilding) {
  open("allianceBuildMainInfoView", {building(gAllianceBuilding::PALACE, World::complete)});
  tap("Demolish");
  EXPECT_TRUE(reads("Only the Leader can demolish")) << "the player is no leader";
  tap("Button_close");

  open("allianceBuildMainInfoView", {building(gAllianceBuilding::FLAG, World::dismantle)});
  tap("Demolish");
  EXPECT_TRUE(reads("under attack can't be demolished"));
  tap("Button_close");

  const TerritoryBuilding cannon = building(gAllianceBuilding::CANNON, World::complete);
  open("allianceBuildMainInfoView", {cannon});
  tap("Demolish");
  tap("Confirm");
  step(0.1);
  EXPECT_FALSE(isShown("Button_recycle"));
  EXPECT_FALSE(cannon.isPlaced());
}

TEST_F(AllianceBuildingsTest, WhatEnemiesTearDownIsGoneInTheEnd) {
  const TerritoryBuilding flag = building(gAllianceBuilding::FLAG, World::dismantle);
  const CityTile tile = flag.getPos();
  open("allianceBuildMainInfoView", {flag});
  EXPECT_TRUE(reads("6,599/30,000") || reads("6,600/30,000"));
  step(10);
  EXPECT_TRUE(reads("6,586/30,000") || reads("6,587/30,000"));
  // With enough guards, the building is repaired instead.
  setGuards(tile, 40000);
  step(0.1);
  EXPECT_TRUE(reads("Under repair"));
  const double speed = flag.buildSpeed();
  setGuards(tile, 0);
  EXPECT_LT(flag.buildSpeed(), speed);
}

TEST_F(AllianceBuildingsTest, WhatIsRepairedIsntSaidToBeAttacked) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    damageBuilding(building(gAllianceBuilding::PALACE, World::complete).getPos());
    open("allianceBuildView/danger");
    step(0.2);
    EXPECT_EQ(text(beside("Alliance Palace", "Text_pro")), "Under repair") << edition;
  }
}

TEST_F(AllianceBuildingsTest, TheMoreSoldiersRepairTheFasterItIsDone) {
  const TerritoryBuilding palace = building(gAllianceBuilding::PALACE, World::complete);
  damageBuilding(palace.getPos());
  double before = 0;
  for (double soldiers : {0, 1000, 20000}) {
    setGuards(palace.getPos(), soldiers);
    EXPECT_GT(palace.buildSpeed(), before) << soldiers;
    before = palace.buildSpeed();
  }
}

// ---- the notice of another alliance's building

TEST_F(AllianceBuildingsTest, ANoticeLeadsToTheOwnerWithinTheKingdom) {
  open("allianceBuildNoticeView", {gAllianceBuilding::PALACE, 3106, false});
  EXPECT_FALSE(node("Button_look").isTouchEnabled());
  open("allianceBuildNoticeView", {gAllianceBuilding::PALACE, 3106, true});
  forget();
  tap("Button_look");
  step(0.1);
  EXPECT_EQ(opened("allianceInfoView").size(), 1u);
}

TEST_F(AllianceBuildingsTest, ANoticeLeadsToNoOwnerThatWasAskedForAtAnotherBuilding) {
  replies({.seconds = 3});
  for (int aid : {3106, 3239}) {
    VornDRemoveAllPanelFromManager();
    step(1);
    open("allianceBuildNoticeView", {gAllianceBuilding::PALACE, aid, true});
    tap("Button_look");
  }
  step(5);
  const std::vector<Args> owners = opened("allianceInfoView");
  ASSERT_EQ(owners.size(), 1u);
  EXPECT_EQ(Alliance(owners[0][0]).property().aid(), 3239);
}

// ---- the garrison

class GarrisonTest : public ClientTest {
 protected:
  MarchQueue sendOwn(int seconds = 2, CityTile to = {396, 410}) {
    return send(gMapMoveLineServerType::moveLineTypeGuardAllianceBuild, own().uid(), 900, seconds,
                to);
  }
  MarchQueue send(int type, long long uid, int soldiers, int seconds, CityTile to) {
    return marches::add(
        Table{{"queueType", type},
              {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
              {"statusEndTime", serviceFunctions::systemTime() + seconds},
              {"moveTime", seconds},
              {"from", Table{{"army", Table::list({Table{{"id", 405}, {"num", soldiers}}})}}}},
        uid, to);
  }
};

TEST_F(GarrisonTest, ListsWhoGuardsAndWhoComes) {
  open("allianceBuildMainArmyView");
  step(0.1);
  EXPECT_TRUE(reads("75,000"));
  EXPECT_TRUE(isShown("Button_join"));
  forget();
  tap("Button_join");
  EXPECT_EQ(opened("worldDispatchArmyView").size(), 1u);
  EXPECT_EQ(text("Text_target"), "Alliance Palace");
}

TEST_F(GarrisonTest, FollowsTheMarchesOfTheAlliance) {
  open("allianceBuildMainArmyView");
  const MarchQueue march = sendOwn();
  step(1);
  EXPECT_TRUE(reads("Aylin"));
  EXPECT_FALSE(isShown("Button_join")) << "the player is on his way";
  step(3);
  EXPECT_TRUE(reads("75,900"));
  EXPECT_EQ(text(beside("Aylin", "Text_btn_info")), "Recall");
  tap(beside("Aylin", "Button_info"));
  step(1);
  EXPECT_TRUE(march.isReturning());
  EXPECT_FALSE(reads("Aylin"));
}

TEST_F(GarrisonTest, CallsForHelpAreReadInTheAlliancesChat) {
  for (const auto& [site, button, line] :
       {std::tuple{"/building", "Ask for help", "Flag at X:396 Y:404 needs builders."},
        {"", "Call for guards", "Alliance Palace at X:396 Y:410 needs guards."}}) {
    clock_.step(3600);  // an hour after the last call
    begin({.edition = "zym"});
    open(std::string("allianceBuildMainArmyView") + site);
    forget();
    tap(button);
    step(2);
    const std::vector<Table> lines = sent("MESSAGE_CHAT_SERVER_NEW_MESSAGE");
    ASSERT_FALSE(lines.empty());
    const Value content = lines.front()["data"][1]["content"];
    EXPECT_EQ(chatDataParser::parseChatContentText(content, false, {}), line);
  }
}

TEST_F(GarrisonTest, TwoQuickTapsCallTheArmyHomeAndNothingElse) {
  open("allianceBuildMainArmyView");
  const MarchQueue march = sendOwn();
  step(4);
  const Node& recall = beside("Aylin", "Button_info");
  const Point at = recall.toWorld({recall.width() / 2, recall.height() / 2});
  forget();
  tapAt(at);
  step(0.3);
  tapAt(at);
  step(0.5);
  EXPECT_TRUE(march.isReturning());
  EXPECT_EQ(opened(), "") << "of the next in the list";
}

TEST_F(GarrisonTest, ComesBackFromTheBackgroundWithTheRightTime) {
  open("allianceBuildMainArmyView");
  sendOwn(3600);
  step(2.1);
  ASSERT_TRUE(reads("00:59:5"));
  clock_.step(3000);  // no frames are drawn in the meantime
  step(1.1);
  EXPECT_TRUE(reads("00:09:5"));
}

TEST_F(GarrisonTest, UnfoldsTroopsAndChangesTheCaptain) {
  open("allianceBuildMainArmyView");
  step(0.1);
  EXPECT_TRUE(beside("DonRamiro", "Node_Captain").isShown());
  tap("DonRamiro");
  step(0.1);
  EXPECT_TRUE(isShown("hero_panel") || reads("10,250"));
  tap("DonRamiro");
  step(0.1);
  EXPECT_FALSE(reads("10,250"));
  Node& row = beside("Mateo Ríos", "Node_Captain");
  for (const Ref<Node>& mark : row.children())
    if (mark->isVisible()) tap(mark->at("Image_leader"));
  tap("Confirm");
  step(0.2);
  EXPECT_TRUE(reads("leads the garrison now"));
}

TEST_F(GarrisonTest, TheMemberWhoCameFirstLeadsAgainWhenTheCaptainHasLeft) {
  const auto captain = [] {
    return module<kingdomMapCtrl>().getBuild(*module<realmMap>().at(396, 410))["captainerId"];
  };
  const Value first = captain();
  sendOwn();
  open("allianceBuildMainArmyView");
  step(3);
  module<kingdomMapCtrl>().reqChangeBuildCaptain(own().uid(), 396, 410);
  step(0.5);
  EXPECT_EQ(captain(), own().uid());
  tap("Recall");
  step(1);
  EXPECT_EQ(captain(), first);
  EXPECT_TRUE(beside("DonRamiro", "Node_Captain").children()[0]->isVisible()) << "his mark";
}

TEST_F(GarrisonTest, AMemberWhoSetsOutFirstButArrivesLaterDoesNotLead) {
  constexpr CityTile kFlag{402, 410};
  constexpr int kAlly = 1200460;
  send(gMapMoveLineServerType::moveLineTypeGuardAllianceBuild, kAlly, 900, 10, kFlag);
  sendOwn(2, kFlag);
  step(12);
  const Table build = module<kingdomMapCtrl>().getBuild(*module<realmMap>().at(402, 410));
  EXPECT_EQ(build["guards"].table().size(), 2);
  EXPECT_EQ(build["captainerId"], own().uid());
}

// Guards who lost a battle would otherwise stay idle in the building while it is repaired.
TEST_F(GarrisonTest, GuardsWhoAreBeatenLeaveTheBuilding) {
  open("allianceBuildMainArmyView");
  step(0.1);
  EXPECT_TRUE(reads("DonRamiro"));
  constexpr int kStranger = 3131;
  send(gMapMoveLineServerType::moveLineTypeAttackAllianceBuild,
       module<allianceMgr>().getAlliance(kStranger)->property().leader(), 900000, 1, {396, 410});
  step(3);
  EXPECT_TRUE(reads("Under repair"));
  EXPECT_FALSE(reads("DonRamiro"));
}

TEST_F(GarrisonTest, BuildersEarnHonourUpToADaysLimit) {
  const CityTile site = building(gAllianceBuilding::FLAG, World::build).getPos();
  const double before = own().playerHonor();
  sendOwn(2, site);
  open("allianceShopView");
  step(62.5);
  EXPECT_NEAR(own().playerHonor(), before + 60, 1);
  EXPECT_TRUE(reads(thousandsText(own().playerHonor()))) << "in the shop, which stands open";
  const auto today = [&] {
    return module<kingdomMapCtrl>()
        .getBuild(*module<realmMap>().at(site.x, site.y))["buildInfo"]["todayBuildScore"]
        .num();
  };
  clock_.step(3 * 3600);
  step(2);
  EXPECT_LE(today(), 5000);
  EXPECT_EQ(own().playerHonor() - before, today() - 340);
}

TEST_F(GarrisonTest, APlayerWhoBuildsOverMidnightGetsTheHonourOfBothDays) {
  constexpr CityTile kSite{360, 400};
  const double now = serviceFunctions::systemTime();
  clock_.step(serviceFunctions::getTomorrowZeroHourUTC(now) - now - 4000);
  territory().placeAllianceBuilding(gAllianceBuilding::HEIGHT_CANNON, kSite);
  sendOwn(0, kSite);
  step(2);
  const double before = own().playerHonor();
  clock_.step(6000);
  step(2);
  EXPECT_NEAR(own().playerHonor(), before + 6000, 5);
  EXPECT_NEAR(records("kingdomMap")["todayBuildScore"].num(), 2000, 10);
}

TEST_F(GarrisonTest, TheHonourOfTheDayGrowsWhileThePlayerBuilds) {
  begin({.edition = "zym"});
  sendOwn(0, building(gAllianceBuilding::FLAG, World::build).getPos());
  open("allianceBuildMainArmyView/building");
  EXPECT_TRUE(reads(">340<"));
  step(65);
  EXPECT_TRUE(reads(">40")) << "a minute's more";
}

TEST_F(GarrisonTest, TheTipAboutTheCaptainFitsTheScreenInBothDirections) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    open("allianceBuildMainArmyView");
    step(0.1);
    Node& mark = beside("DonRamiro", "Node_Captain").at("Image_leader");
    tap(mark);
    const Node& tip = *mark.parent()->children().back();
    const Rect ground = tip.at("Image_bg").worldBox();
    EXPECT_GE(ground.x, 0) << language;
    EXPECT_LE(ground.right(), 640) << language;
  }
}

TEST_F(GarrisonTest, ATapOnWhatACaptainDoesReachesNothingUnderIt) {
  open("allianceBuildMainArmyView");
  step(0.1);
  Node& mark = beside("DonRamiro", "Node_Captain").at("Image_leader");
  tap(mark);
  const Rect tip = mark.parent()->children().back()->at("Image_bg").worldBox();
  const Node& other = beside("Mateo Ríos", "Node_Captain");  // a tap there would change the captain
  forget();
  tapAt({other.toWorld({0, 0}).x, tip.y + 10});
  step(1);
  EXPECT_EQ(opened("dispatchArmyDetailInfo").size(), 1u) << opened();
  EXPECT_FALSE(reads("Do you want to make this player the captain"));
  EXPECT_FALSE(reads("13,500")) << "the row hasn't unfolded";
}

TEST_F(GarrisonTest, EachRowOpensTheLordThatItAskedFor) {
  open("allianceBuildMainArmyView");
  step(0.1);
  forget();
  replies({.seconds = 1});
  tap(beside("DonRamiro", "Button_info"));
  tap(beside("Mateo Ríos", "Button_info"));
  step(2);
  EXPECT_EQ(opened("lordView").size(), 2u);
  EXPECT_NE(opened("lordView")[0][0]["base"]["uid"], opened("lordView")[1][0]["base"]["uid"]);
}

TEST_F(GarrisonTest, ClosesWhenTheBuildingIsLostOrGone) {
  for (bool isLost : {true, false}) {
    open("allianceBuildMainArmyView");
    step(0.1);
    for (const Ref<Node>& mark : beside("Mateo Ríos", "Node_Captain").children())
      if (mark->isVisible()) tap(mark->at("Image_leader"));
    ASSERT_TRUE(reads("captain of the garrison?"));
    const auto object = module<realmMap>().at(396, 410);
    Table build = module<kingdomMapCtrl>().getBuild(*object);
    build.set("defAid", 3106);
    if (isLost)
      VornDSendMessage("MESSAGE_SERVER_WORLD_MAP_REQUEST_OBJECT_INFO",
                       {{"data", Table{{"build", build}}}});
    else
      VornDSendMessage("MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE",
                       {{"data", Table::list({Table{{"id", object->id()}}})}});
    step(0.1);
    EXPECT_FALSE(reads("DonRamiro"));
    EXPECT_FALSE(reads("captain of the garrison?"));
  }
}

TEST_F(GarrisonTest, OfficersCallForGuardsOnceInAWhile) {
  begin({.edition = "zym"});
  open("allianceBuildMainArmyView");
  step(0.1);
  EXPECT_EQ(text("Button_Help"), "Call for guards");
  damageBuilding({396, 410});
  step(1);
  EXPECT_EQ(text("Button_Help"), "Ask for help") << "it needs repair";
  tap("Button_Help");
  step(1);
  EXPECT_TRUE(isShown("Text_cd_time"));
  tap("Button_Help");
  EXPECT_TRUE(reads("Your alliance has just been called."));
  const int before = module<kingdomMapCtrl>().garrison(396, 410).size();
  step(600);
  EXPECT_FALSE(isShown("Text_cd_time"));
  EXPECT_GT(module<kingdomMapCtrl>().garrison(396, 410).size(), before) << "some have come";
}

// ---- mines

TEST_F(AllianceBuildingsTest, AMineIsBuiltAndDugByMembers) {
  allianceBuild& mines = module<allianceBuild>();
  auto status = [&](int bid) {
    for (const AllianceMine& mine : mines.getBuildingList())
      if (mine.bid() == bid) return mine.getBuildingStatus();
    return -1;
  };
  EXPECT_EQ(status(3721), gAllianceBuildingStatus::UNSET) << "another mine stands";
  EXPECT_EQ(status(3724), gAllianceBuildingStatus::LOCK);
  mines.setBuildingStatus(3722, gAllianceBuildingStatus::NONE);
  EXPECT_EQ(status(3721), gAllianceBuildingStatus::FREE);

  const double wood = module<allianceLargeRes>().getLargeResDetail().byId(1045).num();
  mines.placeBuilding(3721, {404, 411});
  EXPECT_EQ(module<allianceLargeRes>().getLargeResDetail().byId(1045).num(), wood - 900000);
  EXPECT_EQ(status(3721), gAllianceBuildingStatus::BUILD);
  const AllianceMine mine = mines.getBuildingList()[1];
  step(60);
  EXPECT_EQ(mine.getBuildValueInfo().current, 0) << "nobody works there";
  open("allianceBuildInfoView", {mine.bid(), mine.getIID()});
  step(0.5);
  MarchQueue march = marches::add(
      Table{{"queueType", gMapMoveLineServerType::moveLineTypeSuperResource},
            {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
            {"statusEndTime", serviceFunctions::systemTime() + 1},
            {"moveTime", 1},
            {"from", Table{{"army", Table::list({Table{{"id", 405}, {"num", 50000}}})}}}},
      own().uid(), {404, 411});
  step(101.5);
  EXPECT_FALSE(reads("Unfinished"));
  EXPECT_NEAR(mine.getBuildValueInfo().current, 10000, 300);
  mines.setBuildingStatus(3721, gAllianceBuildingStatus::COMPLETE);
  step(3600);
  module<kingdomMapCtrl>().reqBackQueueById(march.id());
  EXPECT_NEAR(march.data()["gathered"][1]["num"].num(), 194000, 350);  // 100,000 without bonuses
  EXPECT_EQ(march.data()["gathered"][1]["id"], gIDDef::FOOD);
}

// ---- from the list to the map

class PlacingTest : public GameTest {};

TEST_F(PlacingTest, APalaceGoesTheWholeWay) {
  {
    const ActsAtOnce asTheServer;
    for (const Value& row : records("mapObjects")["objects"].table().values())
      // Without this stronghold, the player's alliance couldn't build the outpost.
      if (row["objId"] == 3804) row.table().set("aid", own().aid());
  }
  VornDGotoWorldMapPoint(Table{{"x", 385}, {"y", 413}}, false);
  step(2);
  open("allianceBuildView", {gAllianceBuildUIListType::MAIN_BUILD});
  step(0.2);
  tap("Button_build");
  tap("Button_yes");
  step(2);
  EXPECT_FALSE(reads("Main Buildings")) << "all screens are closed";
  tap("Button_build");
  step(0.2);
  const TerritoryBuilding outpost = building(gAllianceBuilding::LOW_PALACE, World::build);
  ASSERT_TRUE(outpost.isPlaced());
  EXPECT_EQ(outpost.buildSpeed(), 0) << "soldiers must build it";
}

TEST_F(PlacingTest, APlayerWhoLooksAtAnotherKingdomBuildsNearHisLeader) {
  constexpr int kOtherKingdom = 19;
  VornDGotoWorldMapPoint(Table{{"x", 300}, {"y", 300}}, false, kOtherKingdom);
  step(2);
  open("allianceBuildView", {gAllianceBuildUIListType::CANNON});
  step(0.2);
  tap(beside("Heavy Cannon", "Button_build"));
  tap("Button_yes");
  step(2);
  EXPECT_EQ(VornDGetDisplayCenterWorldMapPoint(), module<allianceMgr>().getLeaderPos());
}
