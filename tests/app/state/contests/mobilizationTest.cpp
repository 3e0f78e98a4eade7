// The alliance mobilisation as time passes, also for players who are away.
#include <algorithm>
#include <set>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/realm/shared/tasks.h"
#include "app/state/activities/taskCtrl.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/base/records.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "realmTest.h"

namespace {

using Mobilization = RealmTest;

constexpr int kGathering = 90001;  // the quest to gather food
constexpr int kFoodField = 2, kWoodField = 3;

// Reads the quest's own counter, which the tests compare before and after. The quest must be on
// the player's list, because the result of the search is dereferenced.
double gathered() { return module<taskCtrl>().getTaskCellByDynamicId(kGathering)->current(); }

// Sends 1000 soldiers to the first resource field of this kind. The map must hold such a field,
// and the army must be able to set out: its march is found as the last of the player's own, with
// an index that counts from 1.
MarchQueue sendToField(int field) {
  const std::vector<MapObject> things = module<realmMap>().objects();
  const MapObject place = *std::ranges::find_if(things, [field](const MapObject& thing) {
    return thing.objType() == gMapObjTypeDef::mapObjTypeResource && thing.objId() == field;
  });
  records("army")["troops"].table().set("404", 1000);  // raids may have left fewer
  kingdomMapCtrl& map = module<kingdomMapCtrl>();
  map.dispatch({.queueType = gMapMoveLineServerType::moveLineTypeCollResource,
                .toPoint = {place.x(), place.y()},
                .army = Table::list({Table{{"id", 404}, {"num", 1000}}})});
  return map.getMapEventList()[map.getDispatchQueueCount()];
}

// Returns the rewards of the stages, as the mail lists them.
Table stageGoods() {
  for (const Mail& mail : module<mailMgr>().getMails())
    if (const Table data = mail.property().data(); data["content"]["key"] == "common_text_3599")
      return data["goods"].table();
  return {};
}

}  // namespace

// Enemies attack the player's army at its field 41 minutes after the test begins. The army turns
// back, and what it has dug counts.
TEST_F(Mobilization, WhatArmiesBringCountsIfTheTasksWereStillOpen) {
  // The enemies come after 41 minutes, or 2460 seconds. Tasks that close after 1800 are over by
  // then, so nothing counts. With 3600 they are still open, and the quest moves on by 1.
  for (const auto& [closesIn, counted] : {std::pair{1800, 0}, {3600, 1}}) {
    beginRealmAnew();
    tick(1);  // armies are on their way
    // Moves the end of the tasks while the armies are under way, so that both fall into the single
    // jump of 12 hours below.
    records("mobilization")["activity"]["calculatetime"].table().set(
        "finishTime", serviceFunctions::systemTime() + closesIn);
    const double before = gathered();
    tick(12 * 3600);
    EXPECT_EQ(module<playerMobilizationCtrl>().getActivityStatus().status(),
              gMobilizationActivityStatus::ACTIVITY_CALCULATE);
    EXPECT_EQ(gathered(), before + counted);
  }
}

TEST_F(Mobilization, WhatArmiesBringCountsAlsoIfItHasBegunWhileThePlayerWasAway) {
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  mobilization.setState(gMobilizationActivityStatus::ACTIVITY_PREPAREING);
  tick(1);
  // The army leaves a minute before the tasks open, so it sets out ahead of the round. The 12
  // hours then lead over the beginning and the army's work.
  tick(mobilization.getActivityStatus().preparetime()->getRemainTime() - 60);
  sendToField(kFoodField);
  tick(12 * 3600);
  EXPECT_EQ(gathered(), 1);
}

TEST_F(Mobilization, OnlyFoodCountsWhereItIsAskedFor) {
  const auto countedAt = [this](int field) {
    beginRealmAnew();
    const MarchQueue march = sendToField(field);
    tick(march.moveTime() + 60);
    // The army has dug for about a minute by now. No time passes between the two readings of the
    // counter, so the difference comes from calling the army back.
    const double before = gathered();
    module<kingdomMapCtrl>().reqBackQueueById(march.id());
    // Proves that the army has dug something, or a 0 for the wood would say nothing.
    EXPECT_GT(march.data()["gathered"][1]["num"].num(), 0);
    return gathered() - before;
  };
  EXPECT_EQ(countedAt(kWoodField), 0);
  EXPECT_EQ(countedAt(kFoodField), 1);
}

// The mobilisation must end when the event list says so, or the players could no longer claim their
// rewards.
TEST_F(Mobilization, APlayerWhoWasAwayFindsTheScheduledPhase) {
  using namespace gMobilizationActivityStatus;
  constexpr int kEvent = gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY;
  constexpr double kHour = 3600, kDay = 24 * kHour;
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  tick(1);
  // The calculation lasts a day, so 18 hours after its beginning 6 are left.
  tick(mobilization.getActivityStatus().calculatetime()->getRemainTime() + 18 * kHour);
  ASSERT_EQ(mobilization.getActivityStatus().status(), ACTIVITY_CALCULATE);
  const double end = mobilization.getActivityStatus().closetime()->finishTime();
  EXPECT_NEAR(end - serviceFunctions::systemTime(), 6 * kHour, 5);
  EXPECT_EQ(module<activityShowCtrl>().getTimeInfoByID(kEvent)->finishTime(), end);

  tick(11 * kDay);  // into the next round, in which others have begun tasks
  tick(1);
  ASSERT_EQ(mobilization.getActivityStatus().status(), ACTIVITY_OPEN);
  // From one calculation to the next it is 14 days: 18 hours were gone, 11 days have passed, and 2
  // days and 6 hours must be left.
  const double left = mobilization.getActivityStatus().calculatetime()->getRemainTime();
  EXPECT_NEAR(left, 2 * kDay + 6 * kHour, 5);
  EXPECT_GT(mobilization.groupRanking()[0]["score"].num(), 0);
}

TEST_F(Mobilization, APlayerWhoHasChosenRewardsButNotClaimedThemGetsThem) {
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  tick(1);
  tick(mobilization.getActivityStatus().calculatetime()->getRemainTime() + 18 * 3600);
  // Gives enough points for more than one stage, so that one can be chosen and another left open.
  records("mobilization")["alliance"].table().merge({{"score", 5000}, {"psnScore", 100}});
  ASSERT_GT(mobilization.getStageAwardCount(), 1);
  const Value stages = records("mobilization")["personal"]["awardListInfo"];
  // The reply to the choice is lost, so the choice must be kept until it is sent again. Replies
  // work again before the 31 seconds pass.
  replyWay = [](std::string_view) { return ReplyWay{.isLost = true}; };
  mobilization.selectInfo({{1, 2}});
  replyWay = [](std::string_view) { return ReplyWay(); };
  tick(31);  // the choice is sent again
  tick(6 * 3600 + 5);
  const Table goods = stageGoods();
  // selectInfo() got stage 1 with choice 2, so the mail must begin with the second choice of the
  // first stage. For stage 2 nothing was chosen, and its first choice is given.
  EXPECT_EQ(goods[1]["id"], stages[1][2]["reward"][1]);
  EXPECT_EQ(goods[2]["id"], stages[2][1]["reward"][1]) << "nothing was chosen there";
}

// The activity centre offers the quests exactly while the round's tasks are open, even after rounds
// that the player has missed.
TEST_F(Mobilization, ItsQuestsAreOfferedWhileThereAreSome) {
  constexpr double kDay = 24 * 3600;
  tick(1);
  // A round takes 14 days, so 40, 33 and 58 days skip whole rounds, while the shorter times end at
  // different points of a round.
  for (double days : {5, 9, 40, 3, 33, 7, 58, 2}) {
    tick(days * kDay);
    tick(1);
    EXPECT_EQ(module<activityShowCtrl>().isActivityOpen(gACtivityCenterUIEnum::MOBILIZATION_QUESTS),
              module<playerMobilizationCtrl>().getActivityStatus().status() ==
                  gMobilizationActivityStatus::ACTIVITY_OPEN)
        << days;
  }
}

TEST_F(Mobilization, AlliesAskForEnoughHelpForItsTaskWithinADay) {
  constexpr int kHelping = 18, kOffer = 8;
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  mobilization.reqMissionAbort(kHelping);
  mobilization.reqMissionAccept(kOffer);
  const MobilizationTask task = records("mobilization")["personal"]["curmission"].table();
  // Makes sure that the accepted offer is a task of helping, or the visits below would prove
  // nothing.
  ASSERT_EQ(task.tasktypeid(), kHelping);
  // Six visits four hours apart make the day. At the end the count must match the task's target
  // exactly, neither short of it nor beyond.
  for (int visit = 0; visit < 6; ++visit) {
    module<allianceHelp>().reqHelpAll();
    tick(4 * 3600);
  }
  EXPECT_EQ(task.curnum(), task.conditionnum());
}

TEST_F(Mobilization, ItsRankingListsTheMembersOfEachRound) {
  using namespace gMobilizationActivityStatus;
  constexpr long long kExpelled = 1200788;
  const auto isListed = [](long long uid) {
    const Table ranking = module<playerMobilizationCtrl>().getAllianceRankInfo();
    return std::ranges::any_of(ranking["rankdata"].table().values(),
                               [uid](const Value& row) { return row["uid"].num() == double(uid); });
  };
  tick(1);
  // The member must be listed before he is expelled, or the later check could pass for someone who
  // never was.
  ASSERT_TRUE(isListed(kExpelled));
  module<allianceMgr>().reqExpelMember(kExpelled);
  // These states begin a new round, whose ranking has to follow the members of that moment.
  for (int status : {ACTIVITY_PREPAREING, ACTIVITY_OPEN})
    module<playerMobilizationCtrl>().setState(status);
  tick();
  EXPECT_FALSE(isListed(kExpelled));
  for (const Value& uid : module<realmWorld>().alliance(3100)->memberlist().values())
    EXPECT_TRUE(isListed((long long)uid.num()));
}

// An alliance that the player has just founded gets a place, too, even if the player had no
// alliance in the last round.
TEST_F(Mobilization, EachAllianceHasAPlaceInAGroup) {
  using namespace gMobilizationActivityStatus;
  // Ends the round and begins a new one, then returns the own alliance's place in its group. A
  // place of 0 means that there is none, as after quitting the alliance.
  const auto ownRank = [this] {
    for (int status : {ACTIVITY_CALCULATE, ACTIVITY_PREPAREING, ACTIVITY_OPEN})
      module<playerMobilizationCtrl>().setState(status);
    tick();
    return module<playerMobilizationCtrl>().getGroupRankInfo()["currank"].integer();
  };
  module<allianceMgr>().reqQuitAlliance();
  EXPECT_EQ(ownRank(), 0);
  module<allianceMgr>().reqCreateAlliance("Night Owls", "OWL", "", 1, 1, 1);
  EXPECT_GT(ownRank(), 0);
}

TEST_F(Mobilization, QuestsGiveAllThatTheyShow) {
  for (const Table::Entry& e : module<playerMobilizationCtrl>().getPsnMissionDta()) {
    const Value id = e.value["dynamicId"];
    TaskCell quest = *module<taskCtrl>().getTaskCellByDynamicId(id);
    quest.status(gTaskStatus::COMPLETE);
    const Table shown = taskDetailRead::getTaskReward(quest.taskId(), "id", "num");
    // The amounts are noted before claiming, in the order of the reward's parts. The table counts
    // from 1 and the vector from 0, so part 1 is compared with owned[0].
    std::vector<double> owned;
    for (const Value& part : shown.values()) owned.push_back(playerGoods::count(part["id"]));
    module<taskCtrl>().reqGetTaskReward(id);
    // An empty reward would skip the loop below and pass unchecked.
    ASSERT_FALSE(shown.isEmpty());
    for (int i = 1; i <= shown.size(); ++i)
      EXPECT_EQ(playerGoods::count(shown[i]["id"]),
                owned[std::size_t(i - 1)] + shown[i]["num"].num())
          << "quest " << quest.taskId() << ", " << shown[i]["id"].text();
  }
}

TEST_F(Mobilization, WhatWasNotCollectedComesByMailAtItsEnd) {
  using namespace gMobilizationActivityStatus;
  constexpr int kGathering = 90001;
  const TaskCell quest = *module<taskCtrl>().getTaskCellByDynamicId(kGathering);
  const Value reward = taskDetailRead::getTaskReward(quest.taskId(), "id", "num")[1];
  const Value item = reward["id"], count = reward["num"];
  tick(1);
  const double owned = playerGoods::count(item);
  const int mails = module<mailMgr>().getMails().size();
  // Brings the quest to its target without collecting the reward, which is then paid with one mail
  // when the calculation begins.
  tasks::advance(kGathering, quest.target());
  module<playerMobilizationCtrl>().setState(ACTIVITY_CALCULATE);
  EXPECT_EQ(playerGoods::count(item), owned + count.num());
  EXPECT_EQ(module<mailMgr>().getMails().size(), mails + 1);
  module<playerMobilizationCtrl>().setState(ACTIVITY_CLOSE);
  // Closing can bring stage rewards of its own, so the amount is read again after it. From then on
  // the change of rounds must add nothing.
  const double settled = playerGoods::count(item);
  for (int status : {ACTIVITY_PREPAREING, ACTIVITY_OPEN})
    module<playerMobilizationCtrl>().setState(status);
  EXPECT_EQ(playerGoods::count(item), settled) << "once";
}

TEST_F(Mobilization, APlayerWhoChoosesNoStageRewardsStillGetsSome) {
  using namespace gMobilizationActivityStatus;
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  // Goes from calculation to closing and returns how much of one item this brought. The item is
  // the first reward of choice 1 in stage 1. The claim names choice 1 for four stages, because the
  // result is compared with what comes without choosing.
  const auto ownedAfter = [&](bool isClaimed) {
    mobilization.setState(ACTIVITY_CALCULATE);
    const Table stages = mobilization.getPersonalMissionData()["awardListInfo"].table();
    const Value item = stages[1][1]["reward"][1];
    const double owned = playerGoods::count(item);
    if (isClaimed) mobilization.reqGetStageAward({{1, 1}, {2, 1}, {3, 1}, {4, 1}});
    mobilization.setState(ACTIVITY_CLOSE);
    return playerGoods::count(item) - owned;
  };
  const double given = ownedAfter(false);
  EXPECT_GT(given, 0);
  EXPECT_EQ(stageGoods()[1]["num"], given) << "the mail tells it in one sum";
  // If claimed rewards were paid again at closing, this would be more than what was given before.
  EXPECT_EQ(ownedAfter(true), given) << "as much as whoever chooses, and once";
}

TEST_F(Mobilization, APlayerWhoHasNoQuestsCompletesNone) {
  using namespace gMobilizationActivityStatus;
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  module<allianceMgr>().reqQuitAlliance();
  for (int status : {ACTIVITY_CALCULATE, ACTIVITY_PREPAREING, ACTIVITY_OPEN})
    mobilization.setState(status);
  tick(1);
  ASSERT_FALSE(mobilization.hasQuests());
  // Mails are counted after the round has begun, so that earlier ones are not mistaken for a
  // report of completed quests.
  const int mails = module<mailMgr>().getMails().size();
  for (PlayerDeed deed : {PlayerDeed::Gather, PlayerDeed::Build, PlayerDeed::Hunt})
    tellDeed(deed, 1000);
  mobilization.setState(ACTIVITY_CALCULATE);
  EXPECT_EQ(module<mailMgr>().getMails().size(), mails);
}

TEST_F(Mobilization, ARefreshBringsOtherQuests) {
  using namespace gMobilizationActivityStatus;
  playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  for (int status : {ACTIVITY_PREPAREING, ACTIVITY_OPEN}) mobilization.setState(status);
  tick();
  // The quests are compared by "id" and not by the "dynamicId" with which they are looked up and
  // claimed.
  const auto kinds = [&] {
    std::set<double> ids;
    for (const Table::Entry& e : mobilization.getPsnMissionDta()) ids.insert(e.value["id"].num());
    return ids;
  };
  for (int refresh = 1; refresh <= 3; ++refresh) {
    // Each refresh is compared with the quests just before it, so a kind may come back after two
    // refreshes.
    const std::set<double> former = kinds();
    mobilization.reqRefreshQuest();
    tick();
    for (double id : kinds()) EXPECT_FALSE(former.contains(id)) << "refresh " << refresh;
  }
}
