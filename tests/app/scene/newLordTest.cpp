// The first minutes of a new lord, whose city is still bare.
#include <algorithm>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/facade/progress/popUpPrompts.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/game/chat/mail/mailTexts.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/freeGround.h"
#include "app/realm/world/raiders.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/records.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "engine/scene/stage.h"
#include "gameTest.h"

class NewLordTest : public GameTest {
 protected:
  static constexpr int kIronMeadow = 3106;  // the alliance that is recommended to new lords
  static int languageOf(const Value& uid) {
    return module<realmWorld>().lord(uid)->uinfo().language();
  }
  void SetUp() override {}
  void TearDown() override {
    GameTest::TearDown();
    keepRecords({});
  }
  void beginAnew(const char* edition) {
    keepRecords({}, true);
    play({.edition = edition});
  }

  void pass(double seconds) {
    constexpr double kCoarse = 0.25;
    InGame running(*this);
    for (double left = seconds; left > 0; left -= kCoarse) {
      clock_.step(kCoarse);
      Stage::get().frame(kCoarse);
    }
  }

  // Plays like somebody who taps the quest, then whatever the finger points at or the screen
  // offers. Returns the quests in the order in which they first appeared.
  std::vector<std::string> follow(double minutes) {
    const auto pointedAt = [](auto& self, Node& in) -> Node* {
      for (const Ref<Node>& child : in.children()) {
        const bool isHand = child->name() == "mildEffect" || child->name() == "buildTopTipHand";
        if (isHand && child->isShown()) return in.find("Button") ? in.find("Button") : &in;
        if (Node* found = self(self, *child)) return found;
      }
      return nullptr;
    };
    std::vector<std::string> quests;
    for (const double end = clock_.time() + minutes * 60; clock_.time() < end; pass(5)) {
      VornDRemoveAllPanelFromManager();
      pass(1);
      if (VornDCurrentSceneShowView("worldMapView")) tap("btnWorldCity");
      pass(2);
      if (!isShown("Button_quest")) continue;  // the player waits for the army
      if (!std::ranges::count(quests, text("Button_quest"))) quests.push_back(text("Button_quest"));
      tap("Button_quest");
      pass(2);
      for (int taps = 0; taps < 3; ++taps) {
        Node* next = pointedAt(pointedAt, *Stage::get().scene());
        for (const char* name : {"btnUnlock", "Button_up", "Button_attack", "Button_march"})
          if (!next && isShown(name)) next = &node(name);
        if (!next) break;
        tap(*next);
        pass(1.5);
      }
    }
    return quests;
  }
};

TEST_F(NewLordTest, SeesTheFilmAndThenWhatToBuild) {
  for (const char* edition : {"kest", "zym"}) {
    SCOPED_TRACE(edition);
    beginAnew(edition);
    EXPECT_EQ(opened(), "OpeningAnimation");
    tap("Button_skip");
    step(3);
    VornDRemoveAllPanelFromManager();
    forget();
    EXPECT_EQ(playerCity().getCastleLv(), 1);
    EXPECT_EQ(module<heroCtrl>().getHeroMgr().getAllHeros().size(), 3u);
    tap("Button_quest");
    step(2);
    EXPECT_TRUE(opened().starts_with("buildCreatePanel")) << opened();
  }
}

TEST_F(NewLordTest, IsTakenByTheAllianceThatRecommendsItself) {
  beginAnew("kest");
  tap("Button_skip");
  step(3);
  EXPECT_TRUE(opened("allianceRecommendView").empty()) << "he sees his city first";
  {
    const RealmActs acts;
    Building(*playerCity().find(BUILDID::CASTLE, {})).lv(5);
  }
  VornDOfferPopUpWindows();
  step(3);
  const std::vector<Args> recommended = opened("allianceRecommendView");
  ASSERT_EQ(recommended.size(), 1u);
  const CityTile home = playerCity().getCurCityPos();
  std::vector<MapObject> others = module<realmMap>().objects();
  std::erase_if(others,
                [&](const MapObject& thing) { return thing.x() == home.x && thing.y() == home.y; });
  EXPECT_TRUE(freeGround::isFree(home, gCitySize, others));

  module<allianceMgr>().reqJoinAlliance(recommended[0][0]);
  step(1);
  EXPECT_EQ(module<realmWorld>().own().minfo().aid(), recommended[0][0].num());
  EXPECT_EQ(module<allianceGiftCtrl>().getGiftRedPointNum().total, 0) << "he hasn't earned any";
  EXPECT_EQ(module<allianceTreasureCtrl>().getDigList().size(), 0);
  EXPECT_EQ(module<allianceTreasureCtrl>().getHelpList().size(), 0);
  // The alliance keeps the land that it already had on the map.
  for (const TerritoryBuilding& building : module<allianceTerritoryAPI>().getBuildings()) {
    if (!building.isPlaced()) continue;
    const auto before = std::ranges::find_if(others, [&](const MapObject& thing) {
      return thing.x() == building.getPos().x && thing.y() == building.getPos().y;
    });
    ASSERT_NE(before, others.end()) << building.bid();
    EXPECT_EQ(before->aid(), recommended[0][0].num()) << building.bid();
  }
}

// Each chat line in the realm's files was written for a certain lord. An ally who says it instead
// must speak the same language.
TEST_F(NewLordTest, HearsHisAlliesInTheirOwnLanguages) {
  beginAnew("kest");
  tap("Button_skip");
  step(3);
  module<allianceMgr>().reqJoinAlliance(kIronMeadow);
  for (int i = 0; i < 60; ++i) {
    clock_.step(30);
    step(1);
  }
  const KeptChannel alliance = module<chatDataModuleAPI>().channel(gChatChannel::ALLIANCE);
  int said = 0;
  for (const ChatServerRecord& line : alliance.lines())
    for (const Value& first : alliance.talk().values())
      if (first["text"] == line.content()["text"] && ++said)
        EXPECT_EQ(languageOf(line.from()), languageOf(first["from"])) << first["text"].text();
  EXPECT_GT(said, 3);
}

// The player joins with all the soldiers that a new lord has, so the rally mustn't lose.
TEST_F(NewLordTest, WinsTheFirstRallyThatHeCanJoin) {
  beginAnew("kest");
  tap("Button_skip");
  step(3);
  module<allianceMgr>().reqJoinAlliance(kIronMeadow);
  step(1);
  kingdomMapCtrl& map = module<kingdomMapCtrl>();
  std::optional<MarchQueue> rally;
  for (const Table::Entry& e : map.kingdomMapCell.localQueueMgr.marches)
    if (const MarchQueue march = e.value;
        march.status() == gMapMoveLineStatusType::moveLineStatusTypeRally &&
        march.isFromAlliance(module<allianceMgr>().getOwnAid()))
      rally = march;
  ASSERT_TRUE(rally);
  map.dispatch({.queueType = gMapMoveLineServerType::moveLineTypeMassSlave,
                .toPoint = {rally->from()["x"].integer(), rally->from()["y"].integer()},
                .army = Table::list({Table{{"id", 401}, {"num", 100}}}),
                .massId = rally->id()});
  ASSERT_EQ(map.getDispatchQueueCount(), 1);
  clock_.step(rally->getStatusRemainTime() + rally->moveTime() + 60);
  step(2);
  std::string titles;
  for (const Mail& mail : module<mailMgr>().getMails()) titles += mailTexts::title(mail) + "\n";
  EXPECT_NE(titles.find("You defeated [HBL]"), titles.npos) << titles;
}

TEST_F(NewLordTest, IsLedThroughHisCityAndToHisFirstHunt) {
  for (const char* edition : {"kest", "zym"}) {
    SCOPED_TRACE(edition);
    beginAnew(edition);
    tap("Button_skip");
    step(3);
    const std::vector<std::string> quests = follow(20);
    for (const char* quest : {"Hospital: reach level 1", "Castle: reach level 2",
                              "College: reach level 1", "Hunt monsters"})
      EXPECT_TRUE(std::ranges::count(quests, quest)) << quest;
    EXPECT_TRUE(mailTexts::title(module<mailMgr>().getMails()[1]).starts_with("You defeated"));
  }
}

// Whatever the player taps in the first minutes on a bad network mustn't block them later.
TEST_F(NewLordTest, GoesOnAfterABadNetwork) {
  for (const char* edition : {"kest", "zym"})
    for (const ReplyWay way :
         {ReplyWay{.isLost = true}, ReplyWay{.isAnswerLost = true}, ReplyWay{.seconds = 8}}) {
      SCOPED_TRACE(std::string(edition) + (way.isLost         ? " lost"
                                           : way.isAnswerLost ? " unheard"
                                                              : " late"));
      beginAnew(edition);
      tap("Button_skip");
      step(3);
      replies(way);
      follow(2);
      replies({});
      pass(35);
      follow(8);
      EXPECT_GE(playerCity().getCastleLv(), 2);
    }
}

// The day without raids begins when the player joins the alliance. Below castle level 6, no raiders
// come even after that day.
TEST_F(NewLordTest, HasADayInHisAllianceBeforeRaidersCome) {
  for (const int castleLv : {5, 6}) {
    beginAnew("kest");
    {
      const RealmActs acts;
      playerCity().find(BUILDID::CASTLE, {})->lv(castleLv);
    }
    const auto isRaidedAfter = [&](double seconds) {
      clock_.step(seconds);
      step(2);
      return module<romeActivityCtrl>().isOpenAllianceRomeActivity();
    };
    isRaidedAfter(3600);
    module<allianceMgr>().reqJoinAlliance(kIronMeadow);
    EXPECT_FALSE(isRaidedAfter(3600));
    EXPECT_EQ(isRaidedAfter(86400), castleLv > 5);
  }
}

// The player has as many soldiers as usual at that castle level. Later waves are too strong to beat
// alone.
TEST_F(NewLordTest, HoldsHisCityAgainstTheFirstRaiders) {
  for (const auto& [castleLv, soldiers] : {std::pair{6, 200}, {10, 560}}) {
    beginAnew("kest");
    {
      const RealmActs acts;
      playerCity().find(BUILDID::CASTLE, {})->lv(castleLv);
      playerGoods::gain(401, soldiers - module<armyCtrl>().getArmyCount(401, gArmyOpType::normal));
    }
    module<allianceMgr>().reqJoinAlliance(kIronMeadow);
    step(2);
    module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
    for (int wave = 1; wave <= 4; ++wave) {
      clock_.step(301);
      step(2);
      EXPECT_EQ(records("romeActivity")["lost"].num(), 0) << castleLv << ", wave " << wave;
    }
  }
}

// Friends, who may be far stronger than the raider, join some raids, but none against a weak
// player.
TEST_F(NewLordTest, IsRaidedByNobodyFarStronger) {
  beginAnew("zym");
  {
    const RealmActs acts;
    for (const int bid : {BUILDID::CASTLE, BUILDID::WALLS}) playerCity().find(bid, {})->lv(10);
    playerGoods::gain(401, 300);
  }
  const std::vector<Member> lords = raiders::idle(0);
  const Member raider =
      std::ranges::min(lords, {}, [](const Member& lord) { return lord.uinfo().totalFc(); });
  for (int raid = 0; raid < 20; ++raid) {
    raiders::send(raider, gMapMoveLineServerType::moveLineTypeAttackLord,
                  playerCity().getCurCityPos(), serviceFunctions::systemTime());
    clock_.step(raiders::kWay + 1);
    step(1);
    ASSERT_GT(module<armyCtrl>().getArmyCount(401, gArmyOpType::normal), 0) << raid;
  }
}

// Only newcomers are spared, not players who rejoin within a day.
TEST_F(NewLordTest, EscapesNoRaidersByLeavingHisAllianceForAMoment) {
  for (const auto& [hoursOutside, isRaided] : {std::pair{2, true}, {26, false}}) {
    beginAnew("kest");
    {
      const RealmActs acts;
      playerCity().find(BUILDID::CASTLE, {})->lv(6);
    }
    const auto passHours = [&](int hours) {
      step(2);
      clock_.step(hours * 3600);
      step(2);
    };
    module<allianceMgr>().reqJoinAlliance(kIronMeadow);
    passHours(23);
    module<allianceMgr>().reqQuitAlliance();
    passHours(hoursOutside);
    EXPECT_FALSE(module<allianceMgr>().hasJoinAlliance());
    module<allianceMgr>().reqJoinAlliance(kIronMeadow);
    step(4);
    EXPECT_TRUE(module<allianceMgr>().hasJoinAlliance());
    EXPECT_EQ(module<romeActivityCtrl>().isOpenAllianceRomeActivity(), isRaided) << hoursOutside;
  }
}

TEST_F(NewLordTest, WinsHisFirstFightInTheArena) {
  beginAnew("zym");
  {
    const RealmActs acts;
    playerCity().find(BUILDID::CASTLE, {})->lv(8);
  }
  const Value hero = module<heroCtrl>().getAllHeros()[1].id();
  // The kind that can be trained first.
  const Table soldiers{{"401", Table{{"id", 401}, {"num", 100}}}};
  module<arenaCtrl>().reqFight(Table{
      {"rank", arenaRead::lastRank()},
      {"uid", 0},
      {"teams",
       Table{{"1", Table{{"index", "1"}, {"armies", soldiers}, {"heros", Table{{"1", hero}}}}}}}});
  step(1);
  EXPECT_EQ(module<arenaCtrl>().getCurRank(), arenaRead::lastRank());
}

// The monster must be weak enough for one army, however many soldiers wait at home.
TEST_F(NewLordTest, IsLedToAMonsterThatOneArmyBeats) {
  beginAnew("kest");
  tap("Button_skip");
  step(3);
  VornDRemoveAllPanelFromManager();
  playerGoods::gain(module<armyCtrl>().getArmyIDList()[1], 500000);
  constexpr int kHuntForAlliance = 503;
  taskDetailRead::doTaskJump(kHuntForAlliance);
  step(3);
  tap("Button_attack");
  step(1);
  tap("Button_march");
  step(1);
  const MarchQueue march = module<kingdomMapCtrl>().getMapEventList()[1];
  clock_.step(march.getStatusRemainTime() + 1);
  step(1);
  EXPECT_TRUE(mailTexts::title(module<mailMgr>().getMails()[1]).starts_with("You defeated"));
}

// The daily reward hides the city, so it waits until the player has settled in.
TEST_F(NewLordTest, GetsTheDailyRewardAfterTheFirstSteps) {
  beginAnew("zym");
  tap("Button_skip");
  step(3);
  for (const int castle : {2, 3}) {
    {
      const RealmActs acts;
      records("loginReward").set("receivedAt", 0);
      playerCity().find(BUILDID::CASTLE, {})->lv(castle);
    }
    VornDOfferPopUpWindows();
    step(3);
    EXPECT_EQ(opened("dailyLoginView").empty(), castle == 2);
  }
}

// The mobilisation began before the player joined an alliance, so the player doesn't take part.
TEST_F(NewLordTest, BelongsToNoAllianceThatIsAtWork) {
  beginAnew("kest");
  tap("Button_skip");
  step(3);
  module<allianceMgr>().reqJoinAlliance(kIronMeadow);
  using namespace gMobilizationActivityStatus;
  for (const auto& [castle, phase, tip] :
       {std::tuple{2, ACTIVITY_OPEN, "You weren't in an alliance"},
        {15, ACTIVITY_OPEN, "You weren't in an alliance"},
        {2, ACTIVITY_CALCULATE, "weren't in this alliance yet, or it had fewer than 25 members"},
        {15, ACTIVITY_CALCULATE,
         "weren't in this alliance yet, or it had fewer than 25 members"}}) {
    playerCity().find(BUILDID::CASTLE, {})->lv(castle);
    module<playerMobilizationCtrl>().setState(phase);
    VornDRemoveAllPanelFromManager();
    open("eventUIShowView");
    step(0.5);
    tap("Alliance Mobilization");
    step(1);
    EXPECT_FALSE(reads("Harbour Lights"));
    EXPECT_TRUE(reads(tip)) << castle << " " << phase;
    step(3);
  }
}

// An event's button may lead to a building that the castle is still too low for.
TEST_F(NewLordTest, IsLedToTheLockedBuildingInsteadOfItsScreen) {
  beginAnew("kest");
  tap("Button_skip");
  step(3);
  VornDRemoveAllPanelFromManager();
  using namespace gActivityTimeActivityID;
  for (const int event : {BUMPER_TREVIFOUNTAIN, STUFF_WORKSHOP_ACTIVITY}) {
    open("activityDetailView", {Table{{"id", event}}});
    forget();
    tap("Button_go");
    step(2);
    EXPECT_TRUE(reads("Castle level") && isShown("Button_up")) << event;
  }
  const Building market = *playerCity().find(BUILDID::MARKET, {});
  playerCity().unlockBuildReq(market.index(), market.bid());
  step(1);
  EXPECT_EQ(market.state(), BUILD_STATE::LOCK) << "it needs a higher castle";
}

TEST_F(NewLordTest, GetsForVipTimeWhatItCosts) {
  beginAnew("kest");
  const double usual = bonusOf(PlayerBonus::Building);
  module<vipCtrl>().reqBuyActiveDay();
  EXPECT_GT(bonusOf(PlayerBonus::Building), usual);
}
