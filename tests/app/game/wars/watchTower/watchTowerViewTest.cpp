#include <set>

#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/escortDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/wars/watchTower/watchTowerView.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/marches.h"
#include "app/realm/world/raiders.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/base/records.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/allianceWarSettingCtrl.h"
#include "app/state/world/escortAssistCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "clientTest.h"
#include "engine/widgets/scrollView.h"
#include "pyramidBattle.h"

namespace {

class WatchTower : public ClientTest {
 protected:
  KingdomMapCell& map() { return module<kingdomMapCtrl>().kingdomMapCell; }
  void setTowerLevel(int level) {
    for (const Value& building : playerCity().getBuildList().values())
      if (Building b = building; b.bid() == 104) b.lv(level);
  }
  // Advances the clock by `seconds` at once, without the frames in between.
  void pass(double seconds) {
    clock_.step(seconds);
    step(1.5);
  }
};

TEST_F(WatchTower, TheHornLeadsToTheMarchAndSilencesIt) {
  open("mainUIView");
  tap("Top_Button_alarm");
  step(1);
  EXPECT_EQ(opened(), "watchTowerView");
  const MarchQueue first = (*map().localWatchTowerQueueMgr.getAllWatchTowerQueue().begin()).value;
  tap("panelTouch");
  step(1);
  EXPECT_EQ(opened("watchTowerDetailView").size(), 1u);
  EXPECT_EQ(text("btnHide"), "Ignore");
  tap("btnHide");
  EXPECT_EQ(text("btnHide"), "Warn again");
  EXPECT_TRUE(first.isRedFrmIgnore());
  tap("btnHide");
  EXPECT_FALSE(first.isRedFrmIgnore());
}

TEST_F(WatchTower, IgnoresAllOnceThePlayerAgrees) {
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);  // raiders come, too
  open("watchTowerView");
  for (const char* answer : {"Button_close", "OK"}) {
    EXPECT_TRUE(map().localWatchTowerQueueMgr.isRedFrm());
    tap("Button_ignoreAll");
    step(0.5);
    tap(answer);
    step(0.5);
  }
  EXPECT_FALSE(map().localWatchTowerQueueMgr.isRedFrm());
  EXPECT_FALSE(static_cast<Button&>(node("Button_ignoreAll")).isEnabled());
}

TEST_F(WatchTower, AnAttackerWhoAppearsDuringTheQuestionIsNotIgnored) {
  WatchTowerQueueMgr& tower = map().localWatchTowerQueueMgr;
  open("watchTowerView");
  tap("Button_ignoreAll");
  step(0.5);
  const int listed = tower.getAllWatchTowerQueue().count();
  raiders::send(raiders::idle(module<realmWorld>().own().minfo().aid()).front(),
                gMapMoveLineServerType::moveLineTypeAttackLord, playerCity().getCurCityPos(),
                serviceFunctions::systemTime());
  step(1.5);
  ASSERT_EQ(tower.getAllWatchTowerQueue().count(), listed + 1);
  tap("OK");
  step(0.5);
  EXPECT_TRUE(tower.isRedFrm());
  EXPECT_TRUE(static_cast<Button&>(node("Button_ignoreAll")).isEnabled());
  int ignored = 0;
  for (const Table::Entry& e : tower.getAllWatchTowerQueue())
    ignored += MarchQueue(e.value).isRedFrmIgnore();
  EXPECT_EQ(ignored, listed);
}

TEST_F(WatchTower, ALowTowerTellsLittle) {
  struct Case {
    int level;
    std::vector<std::string> hidden;  // the tower levels that the notices ask for
  };
  for (const Case& c : {Case{2, {"5", "7", "11", "26", "29"}}, Case{12, {"26", "29"}},
                        Case{13, {"26", "29"}}, Case{30, {}}}) {
    setTowerLevel(c.level);
    const int march = c.level < 30 ? 519 : 701;  // the highest tower hides nothing of any march
    Handle<View> view = open("watchTowerDetailView", {march});
    step(1);
    std::vector<std::string> missing;
    for (int level : {3, 5, 7, 11, 13, 26, 29}) {
      const std::string notice = i18n("common_text_596", {{"level", level}});
      bool isThere = false;
      std::vector<Node*> nodes{&view->node()};
      for (std::size_t i = 0; i < nodes.size(); ++i) {
        isThere |= text(*nodes[i]) == notice;
        for (const Ref<Node>& child : nodes[i]->children()) nodes.push_back(child.get());
      }
      if (isThere) missing.push_back(std::to_string(level));
    }
    EXPECT_EQ(missing, c.hidden) << c.level;
    EXPECT_EQ(text("textPosition").find("???") != std::string::npos, c.level < 3);
    EXPECT_EQ(reads("???"), c.level < 13) << "the troops of each kind are counted";
  }
}

TEST_F(WatchTower, AnUpgradeThatEndsTellsMoreAtOnce) {
  for (const char* screen : {"watchTowerDetailView", "watchTowerDetailSoulView",
                             "watchTowerSoulView", "watchTowerView"}) {
    setTowerLevel(4);
    open(screen);
    step(0.5);
    EXPECT_TRUE(reads("Needs watch tower Lv. 5")) << screen;
    playerCity().upgradeBuildReq(playerCity().find(BUILDID::WATCH_TOWER, 0)->index(),
                                 OPERATE_MODE::IMMEDIATELY, BUILDID::WATCH_TOWER);
    step(1);
    EXPECT_FALSE(reads("Needs watch tower Lv. 5")) << screen;
  }
  EXPECT_TRUE(reads("Watch tower, Lv. 5"));
}

TEST_F(WatchTower, ItsLastUpgradesTellOfTechnologiesAndTalents) {
  for (auto [section, level] : {std::pair{"btnScience", 26}, {"btnTalent", 29}}) {
    const std::string notice = i18n("common_text_596", {{"level", level}});
    setTowerLevel(level - 1);
    open("watchTowerDetailView", {519});
    step(0.5);
    tap(section);
    EXPECT_TRUE(reads(notice));
    // An update of the march doesn't bring its player's technologies and talents again, so the
    // screen must keep those that it has.
    VornDSendMessage("MESSAGE_SERVER_WATCHTOWER_EDITINFO",
                     {{"indexID", 519}, {"data", *map().localQueueMgr.getQueue(519)}});
    setTowerLevel(level);
    VornDSendMessage("MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK",
                     {{"bid", BUILDID::WATCH_TOWER}, {"iid", 0}});
    EXPECT_FALSE(reads(notice));
  }
}

TEST_F(WatchTower, OnlyAttacksByWeakLordsCanBeIgnoredEvenFromALowTower) {
  for (auto [level, isIgnorable] : {std::pair{10, true}, {26, false}}) {
    module<allianceWarSettingCtrl>().updateSetting(
        Table{{"single", true}, {"level", true}, {"levelNum", level}});
    setTowerLevel(2);
    open("watchTowerDetailView", {519});
    step(1);
    EXPECT_EQ(static_cast<Button&>(node("btnHide")).isEnabled(), isIgnorable) << level;
  }
}

TEST_F(WatchTower, NobodyIsSetAsideWhoIsNoWeakLord) {
  module<allianceWarSettingCtrl>().updateSetting(
      Table{{"single", true}, {"mass", true}, {"level", true}, {"levelNum", 12}});
  open("watchTowerView");
  EXPECT_TRUE(reads("Asks for escort"));
  EXPECT_FALSE(isShown("Node_filer"));
}

TEST_F(WatchTower, DetailsThatNeverComeCanBeLeft) {
  replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
  open("watchTowerDetailView", {519});
  step(0.5);
  tap("textPosition");
  EXPECT_FALSE(reads("Needs watch tower")) << "it is high enough";
  tap(node("Top_CCS_commonFramTitle_watchTowerDetail").at("Button_close"));
  step(0.5);
  EXPECT_FALSE(isShown("textTarget"));
}

TEST_F(WatchTower, AnArmyThatHeardNothingCanBeSentHomeAgain) {
  open("watchTowerDetailView/reinforcement");
  step(0.5);
  replies({.isLost = true});
  tap("Button_back");
  EXPECT_FALSE(isShown("Button_back"));
  step(31);
  replies({});
  tap("Button_back");
  step(1);
  EXPECT_FALSE(isShown("textTarget")) << "it has turned back";
}

TEST_F(WatchTower, AnAnswerForAnotherMarchIsNotShown) {
  replies({.seconds = 5});
  open("watchTowerDetailView", {519});
  step(0.5);
  VornDSendMessage("MESSAGE_SERVER_WATCHTOWER_DETAILBACK",
                   {{"data", *map().localQueueMgr.getQueue(704)}});
  EXPECT_NE(text("textTarget"), "A resource field");
  step(6);
  EXPECT_EQ(text("textTarget"), "Castle");
  VornDSendMessage("MESSAGE_SERVER_WATCHTOWER_REMOVEINFO", {{"indexID", 519}});
  step(0.5);
  EXPECT_FALSE(isShown("textTarget"));
}

TEST_F(WatchTower, AMarchThatHasTurnedBackHasNoDetails) {
  for (const auto& [id, aim] : {std::pair{520, "Scouts"}, {521, "Reinforcements"}}) {
    begin();
    open("watchTowerView");
    step(0.5);
    marches::turnBack(*map().localQueueMgr.getQueue(id));
    step(0.1);
    tap(beside(aim, "panelTouch"));
    step(0.5);
    EXPECT_FALSE(isShown("btnHide")) << aim;
  }
}

TEST_F(WatchTower, ManyChangesShowTogether) {
  open("watchTowerView");
  EXPECT_TRUE(reads("Guardians"));
  step(0.5);
  for (int id : {519, 701, 702})
    VornDSendMessage("MESSAGE_SERVER_WATCHTOWER_REMOVEINFO", {{"indexID", id}});
  EXPECT_TRUE(reads("Guardians"));
  step(2.2);
  EXPECT_FALSE(reads("Guardians"));
}

// Rows that are scrolled out of view need a place of their own, too.
TEST_F(WatchTower, NoMarchHidesAnotherWhenMoreCome) {
  open("watchTowerView");
  auto& list = static_cast<ScrollView&>(node("Top_Size_ScrollView_tower"));
  drag(list, {0, 400});
  for (int i = 0; i < 2; ++i) {
    step(2.1);
    raiders::send(raiders::idle(module<realmWorld>().own().minfo().aid()).front(),
                  gMapMoveLineServerType::moveLineTypeAttackLord, playerCity().getCurCityPos(),
                  serviceFunctions::systemTime());
  }
  std::set<double> places;
  for (const Ref<Node>& row : list.inner().children())
    if (row->isVisible() && row->find("panelTouch"))
      EXPECT_TRUE(places.insert(row->y()).second) << text(row->at("textName"));
  EXPECT_GT(places.size(), 5u);
}

TEST_F(WatchTower, NoPlaceStaysEmptyWhileThePlayerScrolls) {
  open("watchTowerView");
  auto& list = static_cast<ScrollView&>(node("Top_Size_ScrollView_tower"));
  list.jumpToBottom();
  constexpr double kWay = 200;
  list.setInnerPosition({0, -kWay});
  double highest = 0;  // the upper edge of the highest row
  for (const Ref<Node>& row : list.inner().children())
    if (row->isVisible() && row->find("panelTouch")) highest = std::max(highest, row->y());
  EXPECT_GE(highest, kWay + list.height());
}

TEST_F(WatchTower, AnAcceptedInvitationSendsAnArmy) {
  open("watchTowerView");
  module<escortAssistCtrl>().reqAcceptAssist(1200273);
  step(0.5);
  ASSERT_EQ(opened("worldDispatchArmyView").size(), 1u);
  EXPECT_EQ(opened("worldDispatchArmyView")[0][0]["toPoint"]["x"], 375);
  module<escortAssistCtrl>().reqRejectAssist(1200487);
  EXPECT_FALSE(map().localWatchTowerQueueMgr.getWatchTowerData(1200487));
  tap("Button_close");  // the player changes their mind
  step(61);
  EXPECT_TRUE(map().localWatchTowerQueueMgr.getWatchTowerData(1200273));
  EXPECT_GT(MarchQueue(module<escortAssistCtrl>().getInvitations().byId(1200273)).statusEndTime(),
            serviceFunctions::systemTime() + 20 * 60);
  EXPECT_EQ(records("escort")["assists"], 1) << "nobody set out";
}

TEST_F(WatchTower, AlliesAskForEscortsEachDay) {
  open("watchTowerView");
  step(0.5);
  clock_.step(86400);
  step(3);
  const Table asked = module<escortAssistCtrl>().getInvitations();
  ASSERT_EQ(asked.count(), 1);
  const MarchQueue cart = (*asked.begin()).value;
  EXPECT_EQ(cart.getFromAid().num(), double(module<realmWorld>().own().minfo().aid()));
  EXPECT_TRUE(isShown("btnAgree"));
}

TEST_F(WatchTower, APlayerWhoHasAcceptedTheDaysLastEscortMaySendAnArmy) {
  records("escort").set("assists", ESCORT_ASSIST_DAY_MAX - 1);
  open("watchTowerView");
  const std::string invitation = "Asks for escort: a golden coach";
  replies({.isLost = true});
  tap(beside(invitation, "btnAgree"));
  step(31);
  EXPECT_TRUE(reads("No answer"));
  replies({});
  for (int i = 0; i < 2; ++i) {  // the player cancels the first time
    forget();
    tap(beside(invitation, "btnAgree"));
    step(1);
    ASSERT_EQ(opened("worldDispatchArmyView").size(), 1u);
    if (i == 0) tap("Button_close");
    step(0.5);
  }
  tap("March");
  step(0.3);
  clock_.step(120);  // the player is away right after that
  step(2);
  EXPECT_FALSE(reads(invitation));
  EXPECT_EQ(records("escort")["assists"], ESCORT_ASSIST_DAY_MAX);
  const List<Mail> mails = module<mailMgr>().getMails();
  EXPECT_EQ(mails[mails.size()].property().data()["title"]["name"], "[HBL] Haruka")
      << "else he has escorted her for nothing";
}

TEST_F(WatchTower, AnEscortGoesOnThoughOnlyItsAnswerGotLost) {
  const std::string invitation = "Asks for escort: a golden coach";
  open("watchTowerView");
  replies({.isAnswerLost = true});
  tap(beside(invitation, "btnAgree"));
  step(2);
  tap(beside(invitation, "btnAgree"));
  step(31);
  EXPECT_EQ(opened("worldDispatchArmyView").size(), 1u);
  tap("Button_close");
  step(0.5);
  tap(beside(invitation, "btnRefuse"));
  step(31);
  EXPECT_FALSE(reads(invitation));
  EXPECT_FALSE(reads("No answer"));
}

TEST_F(WatchTower, APlayerWhoIsTooLateForAnEscortSendsNoArmy) {
  open("watchTowerView");
  tap(beside("Asks for escort: a golden coach", "btnAgree"));
  step(1);
  const int armies = module<kingdomMapCtrl>().getDispatchQueueCount();
  pass(30 * 60);  // a phone call has delayed the player
  tap("March");
  step(1);
  EXPECT_TRUE(reads("The target is no longer there."));
  EXPECT_EQ(module<kingdomMapCtrl>().getDispatchQueueCount(), armies);
}

TEST_F(WatchTower, APlayerWhoSendsAnotherEscortIsToldThatTheFirstGotNoAnswer) {
  open("watchTowerView");
  replies({.isLost = true});
  tap(beside("Asks for escort: a golden coach", "btnAgree"));
  step(5);
  replies({});
  module<escortAssistCtrl>().reqAcceptAssist(1200487);
  step(26);
  EXPECT_EQ(opened("worldDispatchArmyView").size(), 1u);
  EXPECT_TRUE(reads("No answer"));
}

TEST_F(WatchTower, NoEscortIsSpentWhenNoArmyCanSetOut) {
  const auto sendAllArmies = [] {
    while (module<kingdomMapCtrl>().getDispatchQueueCount() < buildLogic::getExpQueueCount().total)
      module<kingdomMapCtrl>().dispatch({.toPoint = {400, 400}});
  };
  const auto sendAllSoldiers = [] {
    const armyCtrl& army = module<armyCtrl>();
    Table all;
    for (const Value& id : army.getArmyIDList().values())
      all.push(Table{{"id", id}, {"num", army.getArmyCount(id, gArmyOpType::normal)}});
    module<kingdomMapCtrl>().dispatch({.toPoint = {400, 400}, .army = all});
  };
  const auto enterBattlefield = [] {
    module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, 50002);
  };
  for (void (*prevent)() :
       std::initializer_list<void (*)()>{sendAllArmies, sendAllSoldiers, enterBattlefield}) {
    begin();
    prevent();
    open("watchTowerView");
    const Value before = records("escort")["assists"];
    tap(beside("Asks for escort: a golden coach", "btnAgree"));
    step(1);
    EXPECT_EQ(records("escort")["assists"], before);
  }
}

TEST_F(WatchTower, TheRaidersStrikeWaveAfterWave) {
  const auto battles = [] { return module<mailMgr>().getMails().size(); };
  const int before = battles();
  open("watchTowerView");
  EXPECT_FALSE(isShown("Button_soul"));
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  step(0.5);
  EXPECT_TRUE(text("Center_Text_noArmy").starts_with("The raiders march")) << "not: no army does";
  tap("Button_soul");
  pass(301);
  EXPECT_EQ(battles(), before + 1);
  EXPECT_TRUE(reads("Wave 2"));
  pass(10 * 300);
  EXPECT_EQ(module<romeActivityCtrl>().state(), gAllianceRomeActivityState::FINISH);
  EXPECT_TRUE(isShown("Center_Text_noArmy"));
  open("watchTowerView");
  EXPECT_FALSE(isShown("Button_soul"));
}

// To count only what the raid costs, the test removes all other marches and all training.
TEST_F(WatchTower, APlayerWhoDoesNothingInTheRaidKeepsNearlyAllSoldiers) {
  records("queues").set("queues", Table());
  Table marches = map().localQueueMgr.marches;
  for (const Table::Entry& march : marches.copy()) marches.set(march.key, {});
  const auto atHome = [] {
    double count = 0;
    for (const Value& id : module<armyCtrl>().getArmyIDList().values())
      count += module<armyCtrl>().getArmyCount(id, gArmyOpType::normal);
    return count;
  };
  const double before = atHome(), traps = module<armyCtrl>().getTrapTotalCount();
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  pass(11 * 300);
  ASSERT_EQ(module<romeActivityCtrl>().state(), gAllianceRomeActivityState::FINISH);
  EXPECT_LE(atHome(), before);
  EXPECT_GT(atHome(), 0.9 * before);
  EXPECT_LT(module<armyCtrl>().getTrapTotalCount(), traps) << "each works once";
}

TEST_F(WatchTower, AnAttackOnAFieldMeetsThePlayersDiggers) {
  const auto digger = [&] { return *map().localQueueMgr.getQueue(525); };
  ASSERT_TRUE(digger().isWorking());
  const double soldiers = digger().totalNum();
  pass(41 * 60 + 5);
  EXPECT_LT(digger().totalNum(), soldiers);

  const Table field = digger().to();
  const List<Mail> mails = module<mailMgr>().getMails();
  open("mailView", {mails[mails.size()]});
  step(0.1);
  EXPECT_EQ(text("Text_place"),
            "A resource field: X " + field["x"].text() + ", Y " + field["y"].text());
}

TEST_F(WatchTower, DiggersWhoAreBeatenLoseWhatTheyHaveDug) {
  const auto food = [] { return playerGoods::count(gIDDef::FOOD); };
  map().localQueueMgr.getQueue(704)->from().set("army",
                                                Table::list({Table{{"id", 405}, {"num", 30000}}}));
  pass(41 * 60 + 5);
  ASSERT_TRUE(map().localQueueMgr.getQueue(525)->isReturning());
  const List<Mail> mails = module<mailMgr>().getMails();
  open("mailView", {mails[mails.size()]});
  step(0.1);
  EXPECT_EQ(text("Text_amount").front(), '-') << "the report tells it";

  const double before = food();
  pass(61);
  ASSERT_FALSE(map().localQueueMgr.getQueue(525)) << "they are at home";
  EXPECT_LE(food(), before);
}

TEST_F(WatchTower, HeroesWhoAreSeenToLeadTheGuardiansFight) {
  const Table heroes = map().localQueueMgr.getQueue(702)->from()["heros"]["0"].table();
  ASSERT_EQ(heroes.size(), 2);
  pass(33 * 60 + 5);
  const List<Mail> mails = module<mailMgr>().getMails();
  const Value guardians =
      mails[mails.size()].property().data()["battleInfo"]["attackArmyInfo"][1]["detailInfo"];
  for (const Value& hero : heroes.values())
    EXPECT_TRUE(std::ranges::any_of(guardians.table().values(), [&](const Value& fighter) {
      return fighter["battleItemId"] == hero["id"];
    }));
  EXPECT_EQ(map().localQueueMgr.getQueue(702)->totalNum(), 0) << "who has fallen doesn't go home";
}

TEST_F(WatchTower, TheRaidersAreIgnoredForGood) {
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  open("watchTowerView");
  tap("Button_soul");
  step(0.5);
  tap("panelTouch");
  step(0.5);
  EXPECT_EQ(text("textLevel"), "Wave 1");
  WatchTowerQueueMgr& tower = map().localWatchTowerQueueMgr;
  tower.addRecordQ(tower.getAllWatchTowerQueue());
  EXPECT_TRUE(tower.isRedFrm()) << "they come all the same";
  tap("btnHide");
  step(0.5);
  tap("OK");
  step(0.5);
  EXPECT_FALSE(static_cast<Button&>(node("btnHide")).isEnabled());
  EXPECT_FALSE(tower.isRedFrm());
  open("watchTowerSoulView");
  EXPECT_FALSE(static_cast<Button&>(node("Button_ignoreAll")).isEnabled());
  EXPECT_TRUE(KingdomMapCell().localWatchTowerQueueMgr.isIgnoreRomanSoul()) << "after a login, too";
}

TEST_F(WatchTower, TheHallOfWarListsTheRaidersAsLongAsTheyCome) {
  Table all = map().localQueueMgr.marches;
  for (const Table::Entry& march : all.copy()) all.set(march.key, {});
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  open("watchTowerSoulView", {});
  step(0.5);
  tap("Hall of War");
  step(0.5);
  for (int wave : {1, 2}) {
    EXPECT_TRUE(isShown("Text_leftPos")) << wave;
    EXPECT_TRUE(reads("Byzantine raiders")) << wave;
    pass(301);
    step(2.1);
  }
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::FINISH);
  step(3.1);
  EXPECT_FALSE(isShown("Text_leftPos"));
}

// An attack on an alliance's building or on a field concerns the player only while the player has
// soldiers there.
TEST_F(WatchTower, TheHornSoundsWhileThePlayerHasSoldiersWhereEnemiesMarch) {
  using namespace gMapMoveLineServerType;
  Table all = map().localQueueMgr.marches;
  for (const Table::Entry& march : all.copy()) all.set(march.key, {});
  map().localWatchTowerQueueMgr.countRedFrm();
  const CityTile palace{400, 420}, field{385, 389};
  const auto send = [](int type, long long uid, CityTile to, double seconds) {
    return marches::add(Table{{"queueType", type},
                              {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
                              {"statusEndTime", serviceFunctions::systemTime() + seconds},
                              {"data", Table{{"workTime", 3600}}}},
                        uid, to)
        .id();
  };
  open("mainUIView");
  for (const auto& [attack, stay, place] :
       {std::tuple{moveLineTypeAttackAllianceBuild, moveLineTypeGuardAllianceBuild, palace},
        {moveLineTypeAttackResource, moveLineTypeCollResource, field}}) {
    send(attack, 1202475, place, 1000);
    EXPECT_FALSE(isShown("Top_Button_alarm")) << attack;
    const long long own = send(stay, module<realmWorld>().own().minfo().uid(), place, 1);
    step(2);
    EXPECT_TRUE(isShown("Top_Button_alarm")) << attack;
    module<kingdomMapCtrl>().reqBackQueueById(own);
    step(0.5);
    EXPECT_FALSE(isShown("Top_Button_alarm")) << attack;
  }
}

TEST_F(WatchTower, OnABattlefieldTheHornSoundsForSoldiersWhoAreStillAtHome) {
  constexpr long long kDiggers = 525;
  open("mainUIView");
  const auto sounds = [this](int ground) {
    module<lordInfoCtrl>().setPlayerBattleGround(ground, 50002);
    step(0.1);
    return isShown("Top_Button_alarm");
  };
  EXPECT_TRUE(sounds(gPlayerBattleGround::PYRAMID));
  module<kingdomMapCtrl>().reqBackQueueById(kDiggers);
  EXPECT_FALSE(sounds(gPlayerBattleGround::PYRAMID)) << "nobody finds the city there";
  EXPECT_TRUE(sounds(gPlayerBattleGround::CUR_KINGDOM));
}

TEST_F(WatchTower, ALinkThatLeadsNowhereFromABattlefieldOpensNothingElse) {
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  enterPyramidBattle();
  for (const char* screen : {"watchTowerView", "watchTowerSoulView"}) {
    open(screen, {});
    step(0.5);
    tap("textTargetPos");
    step(0.5);
    EXPECT_TRUE(reads("There is no way"));
    EXPECT_EQ(opened(), "") << screen;
  }
}

TEST_F(WatchTower, RaidersDontMarchOnACityThatStandsOnABattlefield) {
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  enterPyramidBattle();
  open("watchTowerSoulView", {});
  pass(301);
  EXPECT_TRUE(reads("Wave 2"));
  EXPECT_FALSE(isShown("textTargetPos"));
}

TEST_F(WatchTower, TellsWhatAMarchGoesTo) {
  struct Case {
    int type;
    Value subType, id;
    std::string name;
  };
  for (const Case& c : {Case{4, {}, {}, "Castle"}, Case{34, {}, {}, "Castle"},
                        Case{39, {}, 999, ""}, Case{5, {}, {}, "A resource field"},
                        Case{30, {}, {}, "The Trojan treasure"}, Case{77, {}, {}, "Castle"}})
    EXPECT_EQ(watchTowerView::reOutDoor(c.type, c.subType, c.id), c.name) << c.type;
}

}  // namespace
