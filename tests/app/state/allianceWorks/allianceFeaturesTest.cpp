// The features of an alliance that have a controller of their own.
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/shared/tasks.h"
#include "app/state/activities/taskCtrl.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/chat/mailCtrl.h"
#include "app/state/chat/translateCtrl.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/shop/shopCtrl.h"
#include "realmTest.h"

namespace {

// These tests share the realm that RealmTest sets up and drive it with requests and tick(), whose
// unit is the second. The handles returned by the controllers, such as AllianceTechnology or
// Table, share their data with the controller. A test can therefore keep one and see later
// changes, or write to it to bring about a state that play would take long to reach.
class AllianceFeaturesTest : public RealmTest {
 protected:
  // Returns all points donated for the current level so far.
  static double given(const AllianceTechnology& t) {
    // point() is joined by the points of the stars already reached, so the sum still grows when a
    // donation completes a star.
    return t.point() + allianceltCtrl::getSciStarLvAlreadyPoint(t.id(), t.lv(), t.star());
  }
};

TEST_F(AllianceFeaturesTest, DonatesAndResearches) {
  allianceScience& science = module<allianceScience>();
  EXPECT_EQ(science.getDonateInfo()->donateCount(), 7);
  // Fetched once: the handle shows the donation made below, so given() can be called on it again.
  AllianceTechnology technology = *science.getScienceData(32006);
  double points = given(technology);
  listen("MESSAGE_ALLIACNE_DONATE_SUCCESS");
  science.reqDonateSci(32006, gAScienceDonateNewType::Resource);
  EXPECT_EQ(reply("MESSAGE_ALLIACNE_DONATE_SUCCESS")["sciid"].num(), 32006);
  EXPECT_GT(given(technology), points);
  EXPECT_EQ(science.getDonateInfo()->donateCount(), 6);
  // One donation comes back within 1200 seconds, which takes the count from 6 to 7 again.
  tick(1200);
  EXPECT_EQ(science.getDonateInfo()->donateCount(), 7);

  science.reqResearchSci(31001);  // refused, because another research is running
  // 32010 is the research in progress. It has to end before 31001 can start, which is why the same
  // request is refused above and accepted below.
  int lv = science.getScienceData(32010)->lv();
  tick(7200);
  EXPECT_EQ(science.getScienceData(32010)->lv(), lv + 1);
  science.reqResearchSci(31001);
  EXPECT_EQ(science.queryQueue(SCIENCE_RESEARCH_QUEUE)->data()["sciid"].num(), 31001);
}

// The three technologies raise the attack, defence and life of infantry.
TEST_F(AllianceFeaturesTest, ItsScienceStrengthensArmies) {
  constexpr int kInfantry = 404;
  // Each pair holds the place of an addition in the result of ofArmy() and the technology that
  // raises it. The first pair is spelled out because the list takes its element type from it.
  for (const auto& [index, technology] : {std::pair{1, 32005}, {2, 33002}, {3, 33006}}) {
    AllianceTechnology raised = *module<allianceScience>().getScienceData(technology);
    // The init-capture is needed before C++20, where a lambda can't capture a structured binding
    // directly.
    const auto addition = [&, index = index] {
      return armyAdditions::ofArmy({{kInfantry, 100}}, {})[kInfantry][index].num();
    };
    const double before = addition();
    // Written straight into the shared record, so the level counts at once and no research has to
    // run. One level is worth 10 for each of the three.
    raised.lv(raised.lv() + 1);
    EXPECT_NEAR(addition(), before + 10, 0.01) << technology;
  }
}

TEST_F(AllianceFeaturesTest, ItsLandStrengthensArmies) {
  constexpr int kInfantry = 404, kAttack = 27, kDefence = 28;
  const auto additions = [] {
    return armyAdditions::ofArmy({{kInfantry, 100}}, {})[kInfantry].table();
  };
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);  // this rank may demolish the palace
  const allianceLargeRes& land = module<allianceLargeRes>();
  const Table before = additions();
  const double attack = land.getLandBuff(kAttack), defence = land.getLandBuff(kDefence);
  // Without a buff to lose, the comparisons below would hold even if the land had no effect on
  // armies.
  ASSERT_GT(std::min(attack, defence), 0);
  module<allianceTerritoryAPI>().demolishAllianceBuilding(1, gAllianceBuilding::PALACE);
  // The demolition gets a minute to take effect before the buffs are read again.
  tick(60);
  EXPECT_EQ(land.getLandBuff(kAttack), 0);
  const Table after = additions();
  EXPECT_NEAR(after[1].num(), before[1].num() - attack, 0.01);
  EXPECT_NEAR(after[2].num(), before[2].num() - defence, 0.01);
  // Life is the control: the land gives attack and defence here, so the third addition must stay
  // as it was.
  EXPECT_NEAR(after[3].num(), before[3].num(), 0.01);
}

TEST_F(AllianceFeaturesTest, ItsScienceAllowsForMoreFlags) {
  constexpr int kFlags = 35002;
  const allianceTerritoryAPI& territory = module<allianceTerritoryAPI>();
  const int before = territory.getCurrentFlagLimit();
  AllianceTechnology flags = *module<allianceScience>().getScienceData(kFlags);
  // Each level allows one more flag, so two levels raise the limit by 2. The limit must still be
  // below the maximum afterwards, or the cap could have hidden a wrong step.
  flags.lv(flags.lv() + 2);
  EXPECT_EQ(territory.getCurrentFlagLimit(), before + 2);
  EXPECT_LT(territory.getCurrentFlagLimit(), territory.getFlagLimit());
  // At level 10 the current limit meets the absolute one.
  flags.lv(10);
  EXPECT_EQ(territory.getCurrentFlagLimit(), territory.getFlagLimit()) << "nothing allows for more";
}

TEST_F(AllianceFeaturesTest, ItsScienceBringsMoreOutOfTheTerritory) {
  constexpr int kTerritoryOutput = 35001;
  const allianceLargeRes& warehouse = module<allianceLargeRes>();
  const double speed = warehouse.getLargeResOutputSpeed().byId(gIDDef::ALLIANCE_FOOD).num();
  const double stock = warehouse.getLargeResDetail().byId(gIDDef::ALLIANCE_FOOD).num();
  const auto ofMember = [&] {
    return warehouse.getIncome().outputSpeed().byId(gIDDef::FOOD_SAFE).num();
  };
  const double own = ofMember();
  // The temporary object is enough, since lv() writes to the record that the science controller
  // holds.
  AllianceTechnology(*module<allianceScience>().getScienceData(kTerritoryOutput)).lv(10);
  // Exactly one hour, so the stock grows by one hour's output at the new speed. Level 10 adds a
  // tenth: a speed of 52000 would become 57200, and the stock would gain 57200.
  tick(3600);
  EXPECT_DOUBLE_EQ(warehouse.getLargeResOutputSpeed().byId(gIDDef::ALLIANCE_FOOD).num(),
                   speed * 1.1);
  EXPECT_DOUBLE_EQ(warehouse.getLargeResDetail().byId(gIDDef::ALLIANCE_FOOD).num(),
                   stock + speed * 1.1);
  EXPECT_DOUBLE_EQ(ofMember(), own * 1.1) << "the members' own income is of the land, too";
}

TEST_F(AllianceFeaturesTest, MembersDonateAndOthersOfferAlliances) {
  const realmWorld& world = module<realmWorld>();
  // Sums what the other lords have donated in total. The player is left out, so a rise can't come
  // from his own donations.
  const auto donated = [&world] {
    double all = 0;
    for (const Member& lord : world.lords())
      if (lord.minfo().uid() != world.own().minfo().uid())
        all += lord.minfo().table["sciPointTotal"].num();
    return all;
  };
  const double before = donated();
  // Clears the invitations present at the start, so that those counted after three days must be
  // new.
  module<allianceRelationCtrl>().reqRejectAllyAllianceInvite();
  EXPECT_EQ(module<allianceRelationCtrl>().getAllyInviteNum(), 0);
  for (int day = 0; day < 3; ++day) tick(86400);
  EXPECT_GT(donated(), before);
  EXPECT_GT(module<allianceRelationCtrl>().getAllyInviteNum(), 0);
}

TEST_F(AllianceFeaturesTest, DigsTreasuresAndHelps) {
  allianceTreasureCtrl& treasures = module<allianceTreasureCtrl>();
  EXPECT_EQ(treasures.getDigRewardCount(), 1);
  EXPECT_EQ(treasures.getHelpRewardCount(), 1);
  // Lists count from 1, so this is the first treasure. Its index is kept because the later
  // requests name a treasure by index and not by its place in the list.
  int index = treasures.getTreasureList()[1].index();
  EXPECT_EQ(treasures.getDigBtnStatus().status, gTreasureBtnStatus::COST_GOLD);
  treasures.reqDig(index);
  EXPECT_EQ(treasures.getTreasureList().size(), 4);
  EXPECT_EQ(treasures.getDigedBtnStatus(index).status, gTreasureDigStatus::CALL_HELP);
  tick(86400);
  // The treasure dug above is among the four rewards, as receiving it by its index brings the
  // count down to 3.
  EXPECT_EQ(treasures.getDigRewardCount(), 4);
  // 1 asks for the reward of one's own dig and needs no owner; the test below passes 2 and the
  // owner's uid for a treasure that the player helped with.
  treasures.reqReceive(1, {}, index);
  EXPECT_EQ(treasures.getDigRewardCount(), 3);
  const List<Treasure> others = treasures.getHelpList();
  Treasure other = others[others.size()];  // the newest treasure; the first one needs no more help
  treasures.reqHelpAlies(other.ownUid(), other.index());
  EXPECT_TRUE(treasures.isHelping());
  // Gold ends the help at once: no time passes between the two requests, yet the reward is ready.
  treasures.reqHelpAliesByGold(other.ownUid(), other.index());
  EXPECT_EQ(treasures.getHelpDigStatus(other.ownUid(), other.index()).status,
            gTreasureHelpStatus::REWARD);
}

TEST_F(AllianceFeaturesTest, AlliesAnswerCallsAndDigByThemselves) {
  allianceTreasureCtrl& treasures = module<allianceTreasureCtrl>();
  constexpr int kClosed = 8;
  // The player only calls for help. That an ally's name appears on the treasure later must be the
  // work of the simulated members.
  treasures.reqCallHelp(kClosed);
  tick(1);
  tick(1300);
  for (const Treasure& treasure : treasures.getDigList())
    if (treasure.index() == kClosed) EXPECT_FALSE(treasure.assistNickName().empty());
  // A treasure whose help is finished is taken from the list by claiming its reward. The list
  // falls to 2, and two hours later an ally has added another.
  const Treasure helped = treasures.getHelpList()[3];
  treasures.reqReceive(2, helped.ownUid(), helped.index());
  ASSERT_EQ(treasures.getHelpList().size(), 2);
  tick(2 * 3600);
  EXPECT_EQ(treasures.getHelpList().size(), 3);
}

TEST_F(AllianceFeaturesTest, TheWarehouseFillsByTheHour) {
  auto food = [] {
    return module<allianceLargeRes>().getLargeResDetail().byId(gIDDef::ALLIANCE_FOOD).num();
  };
  const double before = food();
  tick(1);
  tick(3 * 3600);
  // The stock grows by whole hours. 10801 seconds have passed, and the gain is exactly 3 * 52000 =
  // 156000, with nothing for the odd second.
  EXPECT_EQ(food(), before + 3 * 52000);
}

TEST_F(AllianceFeaturesTest, KeepsRelations) {
  allianceRelationCtrl& relations = module<allianceRelationCtrl>();
  EXPECT_EQ(relations.getAllyInviteNum(), 2);
  EXPECT_EQ(relations.getAR().getRelationNum(gAllianceRelationType::ENEMY), 2);
  long long aid = 0;
  // The received invitations are keyed by the id of the alliance that sent them. The loop leaves
  // the last key in aid, and any of them would do.
  for (const Table::Entry& e : relations.getAR().invites("recv")) aid = as<long long>(e.key);
  relations.reqAcceptAllyAllianceInvite(aid);
  EXPECT_EQ(relations.getRelationTypeWith(aid), gAllianceRelationType::ALLY);
  // Two alliances have one relation at a time, so declaring an enemy replaces the alliance made
  // just before instead of standing beside it.
  relations.reqAddEnemyAlliance(aid);
  EXPECT_EQ(relations.getRelationTypeWith(aid), gAllianceRelationType::ENEMY);
  relations.reqDelRelation(aid);
  EXPECT_FALSE(relations.getRelationTypeWith(aid));
  // Takes no id and rejects whatever is left. One of the two invitations was accepted above, so
  // this removes the other.
  relations.reqRejectAllyAllianceInvite();
  EXPECT_EQ(relations.getAllyInviteNum(), 0);
}

TEST_F(AllianceFeaturesTest, HandsOutTheTerritorysIncome) {
  allianceLargeRes& warehouse = module<allianceLargeRes>();
  EXPECT_EQ(module<allianceTerritoryAPI>().getWellDestroyBuildingNum(), 1);
  EXPECT_FALSE(warehouse.isAccumulaMax());
  tick(86400);
  EXPECT_TRUE(warehouse.isAccumulaMax());
  double food = playerGoods::count(gIDDef::FOOD);
  // Both messages must be listened for before the request, because the test checks their order as
  // well as their content.
  listen("MESSAGE_ALLIANCE_ALLIANCE_SHOW_GAIN_ITEMS");
  listen("MESSAGE_ALLIANCE_ALLIANCE_PLAYER_RES_UPDATE");
  module<allianceTerritoryAPI>().reqAllianceGetTerritoryIncome();
  tick();
  ASSERT_EQ(heard_.size(), 2u);  // the message about the gain comes first
  EXPECT_EQ(heard_[0]["msg"], "MESSAGE_ALLIANCE_ALLIANCE_SHOW_GAIN_ITEMS");
  // The sum is 12000 + 158400 = 170400. heard_ counts from 0, while the items inside the message
  // count from 1.
  EXPECT_EQ(heard_[0]["items"][1]["count"], 12000 + 7200 * 22) << "a day holds no more";
  EXPECT_GT(playerGoods::count(gIDDef::FOOD), food);
  // Collecting empties the store, so it can fill again.
  EXPECT_FALSE(warehouse.isAccumulaMax());
}

TEST_F(AllianceFeaturesTest, TakesMobilisationTasks) {
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  EXPECT_EQ(mobilization.getUserMobiAliStatus(), gMobilizationAliStatus::STATUS_NORMAL);
  // A handle on the running mission. Writing its progress below is what makes the controller see
  // the task as done.
  MobilizationTask own = mobilization.getPersonalMissionData()["curmission"].table();
  mobilization.reqMissionComplete(own.tasktypeid());  // the task isn't done yet
  EXPECT_EQ(own.taskstatus(), gMobilizationTaskStatus::TASK_STATUS_DOING);
  // Lifts the progress to exactly the number that the task demands, which is enough to complete
  // it.
  own.curnum(own.conditionnum());
  double score = (*mobilization.getAllianceMobiInfo())["score"].num();
  mobilization.reqMissionComplete(own.tasktypeid());
  // The alliance's score grows by the points of the task, read from the old handle after the
  // mission has been completed.
  EXPECT_EQ((*mobilization.getAllianceMobiInfo())["score"].num(), score + own.point());
  mobilization.reqMissionAccept(1);
  EXPECT_EQ(mobilization.getPersonalMissionData()["curmission"]["taskstatus"].num(),
            gMobilizationTaskStatus::TASK_STATUS_DOING);
  listen("MESSAGE_ALLIANCE_TASK_RANK_INFO_BACK");
  // The argument is the rank at which the page starts. A page holds ten rows, so the next one
  // starts at 11.
  mobilization.reqGroupRankInfo(1);
  EXPECT_TRUE(reply("MESSAGE_ALLIANCE_TASK_RANK_INFO_BACK")["hasMore"].isTrue());
  EXPECT_EQ(mobilization.getGroupRankInfo()["rankdata"].table().size(), 10);
  mobilization.reqGroupRankInfo(11);
  // The answer is taken off here, so that the last check reads the answer to the request from 15
  // and not this one.
  reply("MESSAGE_ALLIANCE_TASK_RANK_INFO_BACK");
  mobilization.reqGroupRankInfo(15);
  EXPECT_FALSE(reply("MESSAGE_ALLIANCE_TASK_RANK_INFO_BACK")["hasMore"].isTrue());
}

TEST_F(AllianceFeaturesTest, TheMobilizationSettlesItsScores) {
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  // Both tables are shared with the controller: the scores set below take part in the settlement,
  // and its results can be read from the same handles.
  Table alliance = *mobilization.getAllianceMobiInfo(),
        personal = mobilization.getPersonalMissionData();
  // One choice for each stage: the second reward of stage 1 and the first of stage 2. A claim
  // succeeds only if the choices cover the stages reached.
  const Table choices{{1, 2}, {2, 1}};
  listen("MESSAGE_ALLIANCE_TASK_GET_AWARD_BACK");
  listen("MESSAGE_ALLIANCE_TASK_ENTER_CALCULATE");
  listen("MESSAGE_ALLIANCE_TASK_ACTIVITY_CLOSE");
  // Returns the error of the answer, so refused and accepted claims can be compared in the same
  // way.
  auto claim = [&] {
    mobilization.reqGetStageAward(choices);
    return reply("MESSAGE_ALLIANCE_TASK_GET_AWARD_BACK")["err"].text();
  };
  EXPECT_NE(claim(), gErrDef::Err_None) << "only once the scores are settled";
  alliance.set("score", 50000);  // wins the group and is promoted
  // After four days the round is over and the scores are settled, which fixes the rank in the
  // group and the next level. Later changes to the score affect only the claim.
  tick(4 * 86400);
  EXPECT_FALSE(reply("MESSAGE_ALLIANCE_TASK_ENTER_CALCULATE").isEmpty());
  EXPECT_EQ(alliance["newmatchlev"].num(), 3);
  EXPECT_EQ(alliance["grouprank"].num(), 1);
  EXPECT_NE(claim(), gErrDef::Err_None) << "seven stages are reached, two are chosen";
  // Lowers the score to one that reaches just the two stages chosen, so the same choices are now
  // accepted.
  alliance.set("score", 3200);
  const double owned = playerGoods::count(100003);
  EXPECT_EQ(claim(), gErrDef::Err_None);
  EXPECT_EQ(playerGoods::count(100003), owned + 1);
  EXPECT_NE(claim(), gErrDef::Err_None) << "once";
  // The number of missions must stay at 3, which shows that the request was refused.
  mobilization.reqMissionAccept(1);
  EXPECT_EQ(personal["totalmissiontimes"].num(), 3) << "no task begins after the end";
  tick(86401);
  EXPECT_FALSE(reply("MESSAGE_ALLIANCE_TASK_ACTIVITY_CLOSE").isEmpty());
  // After the close it takes a little over eight days until the next round is being prepared. The
  // alliance's score is then back at 0, so nothing carries over.
  tick(8 * 86400 + 60);
  tick(1);
  EXPECT_EQ(mobilization.getActivityStatus().status(),
            gMobilizationActivityStatus::ACTIVITY_PREPAREING);
  EXPECT_EQ(alliance["score"].num(), 0);
}

TEST_F(AllianceFeaturesTest, OthersScoreInEachRound) {
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  // The state is set by hand to begin a new round. With each score at 0 first, any points found a
  // day after the opening were made in this round.
  mobilization.setState(gMobilizationActivityStatus::ACTIVITY_PREPAREING);
  for (const Value& entry : mobilization.groupRanking()) EXPECT_EQ(entry["score"].num(), 0);
  mobilization.setState(gMobilizationActivityStatus::ACTIVITY_OPEN);
  tick(1);
  tick(86400);
  // The player does nothing in between, so the alliances must score by themselves.
  for (const Value& entry : mobilization.groupRanking()) EXPECT_GT(entry["score"].num(), 0);
}

TEST_F(AllianceFeaturesTest, NewQuestsTakeThePlaceOfTheOldOnes) {
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  const double gold = playerGoods::count(1001), prize = playerGoods::count(100002);
  // Only the id is kept. The table itself is fetched again after the refreshes, as the place "b"
  // then holds another quest.
  const double before = mobilization.getPsnMissionDta()["b"]["id"].num();
  // The quest at the start is already done, so the first refresh also hands out its prize. The
  // second replaces a fresh quest and must pay nothing; it costs 20 gold.
  mobilization.reqRefreshQuest();
  mobilization.reqRefreshQuest();
  EXPECT_EQ(playerGoods::count(1001), gold - 20) << "the first is free";
  EXPECT_EQ(playerGoods::count(100002), prize + 3) << "of the quest that was done, once";
  const Table quest = mobilization.getPsnMissionDta()["b"].table();
  EXPECT_NE(quest["id"].num(), before);
  // The new quest must also be known to taskCtrl under its dynamic id, or its progress couldn't be
  // looked up there.
  EXPECT_EQ(module<taskCtrl>().getTaskCellByDynamicId(quest["dynamicId"])->taskId(),
            quest["id"].num());
}

TEST_F(AllianceFeaturesTest, FightsInTheLeague) {
  allianceCompetitionCtrl& league = module<allianceCompetitionCtrl>();
  EXPECT_EQ(league.getStatusType(), gAllianceCompetitionViewState::prepare);
  EXPECT_EQ(league.getOwnSignBranch(), 2);
  EXPECT_EQ((*league.getACAllianceData())["members"].table().size(), 29);
  // An alliance in the ranking has a rank; one that isn't in it gives an empty result instead of a
  // number.
  EXPECT_TRUE(allianceCompetitionRead::getAllianceRank(14));
  EXPECT_FALSE(allianceCompetitionRead::getAllianceRank(1000));
  // The player's alliance is passed second here, and isTrans reports that the pair was turned
  // round.
  auto both = allianceCompetitionRead::transformBothAid(1, module<allianceMgr>().getOwnAid());
  EXPECT_TRUE(both.isTrans);
  double currency = league.getCurrencyNum();
  league.reqShopExchange(200105, 2);
  // Two pieces at 80 each.
  EXPECT_EQ(league.getCurrencyNum(), currency - 160);
  league.reqShopExchange(200105, 4);  // more than the shop sells to a player in one term
  // The order is refused as a whole: the count stays at 2 and isn't filled up to the limit.
  EXPECT_EQ(league.getBuyCountByID(200105), 2);
}

TEST_F(AllianceFeaturesTest, TranslatesWhatItKnows) {
  listen("MESSAGE_CHAT_SERVER_TRANSLATE_BACK");
  // The target comes back unchanged in the answer together with the text, so a caller can tell
  // which of its requests was answered.
  module<translateCtrl>().translateContent("Crescemos juntos.", 5, "mine");
  Table answer = reply("MESSAGE_CHAT_SERVER_TRANSLATE_BACK");
  Translation translation = answer["translation"][1];
  EXPECT_EQ(translation.textIn("en"), "We grow together.");
  // A language without a translation gives nothing, rather than the original text.
  EXPECT_FALSE(translation.textIn("la"));
  EXPECT_EQ(answer["target"], "mine");
  EXPECT_EQ(answer["content"], "Crescemos juntos.");
}

TEST_F(AllianceFeaturesTest, SellsItems) {
  shopCtrl& shop = module<shopCtrl>();
  Table lists = shop.getShopItemList();
  EXPECT_GT(lists["hot"].table().size(), 2);
  ShopItem wood = *shop.getShopItemByItemID(100102);
  double gold = playerGoods::count(gIDDef::GOLD);
  shop.reqBuyInItemShop(wood.shopItemID(), 2, false, true);
  // Two pieces for 60, so 30 each.
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 60);  // at a discount
  int limited = 1000009;
  // "cur" is what the player may still buy. Five pieces use it up, and a day later it stands at 5
  // again.
  shop.reqBuyInItemShop(limited, 5);
  EXPECT_EQ((*shop.getLimitDataByID(limited))["cur"].num(), 0);
  // Read again because the limited purchase may have changed the gold; the refused one after it
  // must leave it as it is.
  gold = playerGoods::count(gIDDef::GOLD);
  shop.reqBuyInItemShop(limited, 1);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
  tick(86400);
  EXPECT_EQ((*shop.getLimitDataByID(limited))["cur"].num(), 5);
  EXPECT_EQ(shop.getDressShoppingCartList().count, 1);
}

TEST_F(AllianceFeaturesTest, RewardsTasksOnce) {
  taskCtrl& tasks = module<taskCtrl>();
  listen("MESSAGE_COMMON_ACTIVITY_TASK_REWARD_GETBACK");
  // Claims the reward and returns the error from the answer. Each call is a real claim, so the
  // order of the checks matters.
  auto error = [&](int id) {
    tasks.reqGetTaskReward(id);
    return reply("MESSAGE_COMMON_ACTIVITY_TASK_REWARD_GETBACK")["data"]["err"].text();
  };
  EXPECT_NE(error(90001), gErrDef::Err_None);  // the task isn't finished yet
  EXPECT_EQ(error(90002), gErrDef::Err_None);
  EXPECT_NE(error(90002), gErrDef::Err_None);
  // A refused claim doesn't spoil the task: once 90001 is advanced far enough, the same request
  // pays out.
  tasks::advance(90001, 5);
  EXPECT_EQ(error(90001), gErrDef::Err_None);
}

TEST_F(AllianceFeaturesTest, SendsMails) {
  mailCtrl& mails = module<mailCtrl>();
  EXPECT_EQ(mails.getAllianceRecommonedMail()->property().data()["uinfo"]["allianceAbbr"], "IRM");
  listen("MESSAGE_CHAT_SERVER_NEW_MESSAGE");
  // The members are grouped by rank under text keys; this picks the first one of rank 6.
  Value target = List<Member>(module<allianceMgr>().getMemberList()["6"])[1].minfo().uid();
  mails.sendChatMail(target, {{"content", "Hello"}, {"chatIndex", 7}});
  Mail mail = reply("MESSAGE_CHAT_SERVER_NEW_MESSAGE")["data"][1];
  // The chatIndex given by the sender returns in the new message, so the mail can be matched with
  // the one he wrote.
  EXPECT_EQ(mail.property().data()["chatIndex"].num(), 7);
}

TEST_F(AllianceFeaturesTest, RanksTheConquestWar) {
  listen("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_RANKDATA");
  module<conquestWarCtrl>().getConquestWarRankReq();
  Table data = reply("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_RANKDATA")["data"].table();
  int own = data["myrank"].integer();
  // The rank serves as an index into the list below. Lists count from 1, so 0 would name no row.
  ASSERT_GT(own, 0);
  // The row at the player's rank must carry his score, which ties the two parts of the answer
  // together.
  EXPECT_EQ(data["ranklist"][own]["score"].num(), data["myscore"].num());
}

}  // namespace
