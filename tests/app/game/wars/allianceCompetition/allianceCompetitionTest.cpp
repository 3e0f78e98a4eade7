/*
 * Plays the alliance competition from sign-up through its rounds to the shop, with the client's
 * screens on one side and the realm's records on the other. Tests set the state of the season,
 * which decides what the screens offer, then tap and let time pass. Many change the records, the
 * clock or the way requests are answered in between, to see how an open screen copes with late,
 * lost or refused answers. Those on replays compare what is counted with what stands in the lanes.
 */
#include "app/MyApp.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/battle/soldierFigures.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "clientTest.h"
#include "engine/text/text.h"
#include "nullCanvas.h"

using namespace gAllianceCompetitionState;

class AllianceCompetitionTest : public ClientTest {
 protected:
  allianceCompetitionCtrl& league() { return module<allianceCompetitionCtrl>(); }
  // The state is set before the screen opens, because the screen is built from it. The second
  // afterwards lets the first answers arrive.
  void openIn(int state, std::string_view screen, const Args& data = {}) {
    league().setState(state);
    open(screen, data);
    step(1);
  }
  // Signs up for the first time, with the troops that the screen proposes.
  void signUpFirst() {
    // With an empty record the player counts as one who has never signed up.
    records("competition").set("player", Table());
    openIn(APPLY, "allianceCompetitionSignUpView");
    tap("Button_sign_up");
    step(0.5);
    tap("Button_march");
    step(0.5);
  }
  // Lists the uids of a lane in their order of battle, each followed by a space, so two equal
  // strings mean the same fighters in the same places.
  std::string order(int lane) {
    std::string uids;
    // Kept in a local because the loop reads from it. A temporary in the range expression could be
    // gone before the first round.
    const Table alliance = *league().getACAllianceData();
    for (const Value& member : alliance["branchMember"][lane].table().values())
      uids += member["uid"].text() + " ";
    return uids;
  }
};

TEST_F(AllianceCompetitionTest, WelcomesOnceASeasonAndShowsTheGroupOnceADay) {
  league().setState(FIGHT_1);
  // The main screen is opened three times in the same state. The first time brings the welcome,
  // the second the group, and the third nothing, for which opened() is empty.
  for (const char* screen :
       {"allianceCompetitionWelcomeView", "allianceCompetitionGroupBattleView", ""}) {
    forget();
    open("allianceCompetitionActivityMainView", {});
    step(1);
    EXPECT_EQ(opened(), screen);
  }
}

// The animation of the stars that a season has brought isn't repeated on each day of the next
// season.
TEST_F(AllianceCompetitionTest, TheStarsMoveOnceWhenASeasonHasEnded) {
  records("competition").set("historyRank", 1);
  records("competition").set("level", 29);  // the third star of a sub-rank
  // END comes twice: the stars move the first time and not the second. Before it, in FIGHT_5, the
  // season still runs and nothing may move. The int in the first pair sets the type for the other
  // states.
  for (auto [state, moves] : {std::pair{int(FIGHT_5), false},
                              {END, true},
                              {END, false},
                              {APPLY, false},
                              {PREPARE_1, false},
                              {FIGHT_1, false}}) {
    league().setState(state);
    const Handle<View> screen = open("allianceCompetitionActivityMainView", {});
    step(0.2);
    // The animation hangs below the star as a child node, so a star without children isn't moving.
    EXPECT_EQ(!screen->node().at("Image_star_3").children().empty(), moves) << state;
  }
}

// In the highest tier an alliance goes on gaining the stars that its victories bring.
TEST_F(AllianceCompetitionTest, ALegendGoesOnCountingItsStars) {
  records("competition").set("level", 80);  // the fifth star of the highest tier
  // Gives all fighters of the alliance so much power that they win the battle that follows.
  for (const Value& lane : records("competition")["branchMember"].table().values())
    for (const Value& uid : lane.table().values())
      module<realmWorld>().lord(uid)->uinfo().totalFc(1e9);
  league().setState(FIGHT_5);
  // The clock jumps over a whole battle, and the short step lets the client and the realm take
  // note of its end.
  clock_.step(allianceCompetitionRead::getBattleTime());
  step(1.1);
  ASSERT_EQ(league().getHistoryRank(), 1);
  open("allianceCompetitionActivityMainView", {});
  step(1);
  // The alliance began at the fifth star, so the season has brought it two more.
  EXPECT_TRUE(reads("X7"));
}

TEST_F(AllianceCompetitionTest, TheGroupStillNamesAnAllianceThatWasDissolved) {
  // The rounds of a phase follow one another, so FIGHT_1 + 1 is the second battle and the first
  // round already has a result.
  league().setState(FIGHT_1 + 1);
  module<realmWorld>().dissolve(*module<realmWorld>().alliance(3106));
  open("allianceCompetitionGroupBattleView");
  step(1);
  EXPECT_TRUE(reads("[IRM] Iron Meadow"));
  tap("Round 1");
  step(0.5);
  // A hidden waiting sign means that the round was loaded although one of its alliances no longer
  // exists.
  EXPECT_EQ(node("Top_Size_ScrollView_battle").at("Node_wait").isVisible(), false);
}

TEST_F(AllianceCompetitionTest, AGroupLeftOpenKeepsItsResultsDuringTheNextSignUp) {
  league().setState(FIGHT_5);
  openIn(END, "allianceCompetitionGroupBattleView");
  ASSERT_TRUE(isShown("Node_result"));
  const std::string score = text("Text_score");
  league().setState(APPLY);
  step(1);
  EXPECT_TRUE(isShown("Node_result"));
  EXPECT_EQ(text("Text_score"), score);
  // The old results can still be read, but their replay is refused once the next sign-up has
  // begun.
  tap("Button_replay");
  step(0.5);
  EXPECT_TRUE(reads("This isn't available now."));
}

TEST_F(AllianceCompetitionTest, TellsWhatThereIsToDo) {
  for (auto [state, subTitle, button] : {std::tuple{int(APPLY), "Sign-up is open", "Deploy"},
                                         {PREPARE_1 + 2, "Round 3: preparation", "Group Battles"},
                                         {FIGHT_1, "Round 1: battle", "Arrange the Lanes"},
                                         {ACTIVITY_CLOSE, "The competition is closed", "Closed"}}) {
    // The welcome or the group may open over the main screen and is closed first. The loop also
    // looks for the subtitle, or it could go on to close the main screen itself.
    openIn(state, "allianceCompetitionActivityMainView");
    while (isShown("Button_close") && !reads(subTitle)) tap("Button_close"), step(0.5);
    EXPECT_TRUE(reads(subTitle)) << state;
    EXPECT_TRUE(reads(button)) << state;
  }
}

// The alliance has signed up with nine members, just enough to take part. When one of them leaves
// during the season, the others can still play it to its end.
TEST_F(AllianceCompetitionTest, AMemberWhoLeavesDuringASeasonDoesNotEndItForTheOthers) {
  // A handle onto the realm's own lanes, so cutting each to three fighters leaves the alliance
  // with 3 * 3 = 9. Tables count from 1, so size() is the index of the last one.
  Table lanes = records("competition")["branchMember"].table();
  for (const Value& lane : lanes.values())
    while (lane.table().size() > 3) lane.table().remove(lane.table().size());
  records("competition")["reserve"].table().set(3, Table());
  step(1.1);
  module<allianceMgr>().reqExpelMember(lanes[gACWarBranchType::TOP][3]);
  step(1.1);
  // Makes sure that the member is really gone, or the check below would pass without anybody
  // having left.
  ASSERT_EQ(lanes[gACWarBranchType::TOP].table().size(), 2);
  open("allianceCompetitionActivityMainView", {});
  step(1);
  EXPECT_FALSE(reads("Your alliance sits this season out."));
}

TEST_F(AllianceCompetitionTest, APlayerWhoChoosesNoLaneFightsInTheEmptiest) {
  // The records place the player in the middle lane. Taken out of it, he has no lane, and as he
  // picks none on the screen, the top one is chosen for him.
  removeId(records("competition")["branchMember"][gACWarBranchType::MID].table(), ownUid());
  openIn(APPLY, "allianceCompetitionSignUpView");
  step(2);
  tap("Button_sign_up");
  step(0.5);
  tap("Button_march");
  step(0.5);
  EXPECT_EQ(league().getOwnSignBranch(), gACWarBranchType::TOP);
}

TEST_F(AllianceCompetitionTest, AMemberChangesHisLane) {
  openIn(APPLY, "allianceCompetitionSignUpView");
  ASSERT_EQ(league().getOwnSignBranch(), gACWarBranchType::MID);
  // The first try goes to a full lane and is refused only after he has confirmed it. The second
  // goes to a free place in the top lane and succeeds.
  tap("Button_bot");
  tap("Button_sign_up");
  step(0.5);
  tap("OK");
  step(0.5);
  EXPECT_TRUE(reads("This team is full."));
  tap(node("Node_top").at("Panel_5"));
  EXPECT_TRUE(reads("Change"));
  tap("Button_sign_up");
  step(0.5);
  tap("OK");
  step(1);
  EXPECT_EQ(league().getOwnSignBranch(), gACWarBranchType::TOP);
}

TEST_F(AllianceCompetitionTest, InAFullLaneTheTroopsCanStillBeChanged) {
  league().setState(APPLY);
  const int lane = league().getOwnSignBranch();
  const std::string before = order(lane);
  const Table troops = Table::list({Table{{"id", 406}, {"num", 7}}});
  // Signing up for the lane he is already in replaces his troops and needs no free place, and he
  // keeps his position in the order.
  league().reqSignUp(lane, Table::list({1404}), troops);
  EXPECT_EQ(league().getACPlayerData()["armies"][1]["num"], 7);
  EXPECT_EQ(order(lane), before);
}

TEST_F(AllianceCompetitionTest, APlayerWhoSendsMoreSoldiersFightsWithMorePower) {
  league().setState(APPLY);
  const Member own = module<realmWorld>().own();
  // Signs the player up again with a share of each kind of soldier and returns the power that
  // results. Rounding up keeps small numbers in play: of 30 soldiers, a share of 0.01 sends one
  // and not none.
  const auto powerWith = [&](const Table& heroes, double share) {
    Table troops;
    for (const Value& id : module<armyCtrl>().getArmyIDList().values())
      troops.push(Table{
          {"id", id},
          {"num", std::ceil(module<armyCtrl>().getArmyCount(id, gArmyOpType::normal) * share)}});
    league().reqSignUp(league().getOwnSignBranch(), heroes, troops);
    return league().powerOf(own);
  };
  const double all = powerWith(Table::list({1404, 1401}), 1);
  EXPECT_GT(all, own.uinfo().totalFc() * 0.5);
  EXPECT_LT(powerWith({}, 0.01), all * 0.05);
  // Without heroes, twice the soldiers should bring about twice the power. The factor is 1.9
  // because the halves were rounded up. Each call signs up and reads its power before it returns,
  // so the two don't disturb each other.
  EXPECT_GT(powerWith({}, 1), powerWith({}, 0.5) * 1.9);
}

// The size of an army is limited, however many soldiers the player has.
TEST_F(AllianceCompetitionTest, APlayerWhoSendsTheLargestArmyFightsWithFullPower) {
  constexpr int kStrongest = 412;
  // So many soldiers that the limit of the army decides, and not the number he owns.
  playerGoods::gain(kStrongest, 1e6);
  league().setState(APPLY);
  const List<Hero> best = module<heroCtrl>().getAllHeros();
  const Table heroes = Table::list({best[1].id(), best[2].id()});
  // The limit is asked for with the same two heroes who are signed up.
  const double most = buildLogic::getExpArmyCount(heroes).total;
  league().reqSignUp(league().getOwnSignBranch(), heroes,
                     Table::list({Table{{"id", kStrongest}, {"num", most}}}));
  const Member own = module<realmWorld>().own();
  EXPECT_NEAR(league().powerOf(own), own.uinfo().totalFc(), 1);
}

TEST_F(AllianceCompetitionTest, OfficersOrderTheirLane) {
  openIn(PREPARE_1, "allianceCompetitionbranchDetailView", {gACWarBranchType::MID});
  const std::string before = order(gACWarBranchType::MID);
  const Node& down = node("Button_down");
  // The point is worked out before the first tap, since the order on the screen changes with it.
  // Both taps then hit the same place, as a quick finger would.
  const Point at = down.toWorld({down.width() / 2, down.height() / 2});
  tapAt(at);
  step(0.2);
  tapAt(at);  // a quick second tap doesn't undo the first one
  EXPECT_EQ(order(gACWarBranchType::MID), before) << "not sent yet";
  // The new order is sent when the officer turns to another lane, not with each tap.
  tap("Button_bot");
  step(1);
  const std::string now = order(gACWarBranchType::MID);
  EXPECT_NE(now, before);
  // A uid here has seven digits and a space after it, so the first two fighters take up 2 * 8 = 16
  // characters. All that follows must be unchanged.
  EXPECT_EQ(now.substr(16), before.substr(16)) << "only the first two have changed places";
  EXPECT_TRUE(reads("Not in the order of battle") || !isShown("Text_fgx_des"));

  openIn(FIGHT_1, "allianceCompetitionbranchDetailView", {gACWarBranchType::MID});
  tap("Button_down");
  EXPECT_TRUE(reads("The order can't be changed during a battle."));
  tap("Button_head_detail");
  step(1);
  EXPECT_TRUE(reads("Troops: "));
  EXPECT_TRUE(sent("MESSAGE_CHAT_REQUEST_LORD_INFO").empty()) << "his card would cover them";
}

TEST_F(AllianceCompetitionTest, AmongTheFightersThePlayersHeroesAreHisOwn) {
  signUpFirst();  // with all available troops, to be among the first
  // The same taps lead to a hero of another member and to one of the player's own, and only the
  // line about the owner differs.
  for (auto [member, owner] : {std::pair{"Ola", "Another lord's hero"}, {"Aylin", "Your hero"}}) {
    openIn(APPLY, "allianceCompetitionbranchDetailView", {gACWarBranchType::MID});
    tap(beside(member, "Button_head_detail"));
    step(1);
    tap("Button_item");
    step(0.5);
    EXPECT_TRUE(reads(owner)) << member;
  }
}

TEST_F(AllianceCompetitionTest, AnOrderThatTheServerDidNotTakeIsNotShown) {
  openIn(PREPARE_1, "allianceCompetitionbranchDetailView", {gACWarBranchType::MID});
  // The texts of the whole screen stand for the order: they must change with the tap and be the
  // same again after the failure.
  const std::vector<std::string> before = texts();
  for (const ReplyWay& way :
       {ReplyWay{.refusal = gErrDef::Err_CONDITION_NOT_REACH}, {.isLost = true}}) {
    replies(way);
    tap("Button_down");
    EXPECT_NE(texts(), before);
    tap("Button_bot");
    // Long enough for the wait for a lost request to run out. A refusal arrives sooner, but both
    // cases can share the step.
    step(35);
    tap("Button_mid");
    step(0.5);
    EXPECT_EQ(texts(), before);
  }
}

TEST_F(AllianceCompetitionTest, ABattleIsFoughtInTheOrderThatIsStillOpen) {
  // The swapped order hasn't been sent by a change of lanes, so it has to reach the realm in
  // another way before the battle: once with the screen open until the end, once with the app
  // leaving the front.
  for (const bool isAway : {false, true}) {
    begin();
    openIn(PREPARE_1 + 2, "allianceCompetitionbranchDetailView", {gACWarBranchType::MID});
    // The fighter in second place before the swap, who must then be the first of his lane in the
    // match.
    const Value second = (*league().getACAllianceData())["branchMember"][2][2]["uid"];
    tap("Button_down");
    MyApp::get().setInFront(!isAway);
    step(0.1);
    // With the app in front the clock stops 5 seconds before the end of the period, and the step
    // of 6 crosses it by one. With the app away the whole period passes unseen.
    clock_.step(allianceCompetitionRead::getPeriodTime() - (isAway ? 0 : 5));
    MyApp::get().setInFront(true);
    step(6);
    ASSERT_EQ(league().getACStatusData().state(), FIGHT_1 + 2);
    const Value match = askModule("leagueMatches", "own", {3});
    EXPECT_EQ(match["memberShowData"]["atk"][2][1]["uid"], second) << isAway;
  }
}

TEST_F(AllianceCompetitionTest, APlayerWhoSendsTroopsTooLateReadsThatSignUpHasEnded) {
  openIn(APPLY, "allianceCompetitionSignUpView");
  tap("Button_sign_up");
  step(0.5);
  // The season moves on while the troops are being chosen, so the order is given on a screen that
  // was opened in time.
  league().setState(PREPARE_1);
  tap("Button_march");
  EXPECT_TRUE(reads("Sign-up has ended."));
}

TEST_F(AllianceCompetitionTest, TheAnswerToHisFirstTroopsLeavesThoseOpenThatHeChoosesNow) {
  openIn(APPLY, "allianceCompetitionSignUpView");
  // The first order goes out after 0.5 seconds and is answered at 5.5. The troops are open again
  // from 1.5 seconds on, and the long step ends at 7.5, so the first answer arrives while he is
  // choosing anew.
  replies({.seconds = 5});
  const auto deploy = [&] {
    tap("Button_sign_up");
    step(0.5);
  };
  deploy();
  tap("Button_march");
  tap("Button_close");
  step(0.5);
  deploy();
  step(6);
  ASSERT_TRUE(isShown("Button_march"));
  tap("Button_march");
  step(6);
  // The answer to the second order does close the screen, as it belongs to the troops shown there.
  EXPECT_FALSE(isShown("Button_march"));
}

TEST_F(AllianceCompetitionTest, APlayerWhoSignsUpReadsNothingOfAMarch) {
  openIn(APPLY, "allianceCompetitionSignUpView");
  tap("Button_sign_up");
  step(0.5);
  // The troops are chosen on a button and screen made for marches, so the wording has to be
  // checked for this use.
  EXPECT_EQ(text("Button_march"), "Deploy");
  EXPECT_FALSE(reads("March") || reads("march") || reads("Load"))
      << "his soldiers stay in the city";
}

TEST_F(AllianceCompetitionTest, APlayerWhoSignsUpForTheFirstTimeFindsTroopsChosen) {
  signUpFirst();
  EXPECT_GT(league().getACPlayerData()["armies"].table().size(), 0);
}

// As in the arena, soldiers fight in the competition without setting out.
TEST_F(AllianceCompetitionTest, APlayerWhoseArmiesAreAwaySignsUpAllTheSame) {
  const armyCtrl& own = module<armyCtrl>();
  Table army;
  for (const Value& id : own.getArmyIDList().values())
    army.push(Table{{"id", id}, {"num", own.getArmyCount(id, gArmyOpType::normal)}});
  // Sends all available soldiers away. The assertion below makes sure that none of the first kind
  // is left, so a sign-up that counted only soldiers at home would have none of them to propose.
  module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeToCamp,
                                     .toPoint = {537, 471},
                                     .army = army});
  ASSERT_EQ(own.getArmyCount(army[1]["id"], gArmyOpType::normal), 0);
  signUpFirst();
  EXPECT_GT(league().getACPlayerData()["armies"].table().size(), 0);
}

TEST_F(AllianceCompetitionTest, AMatchIsWatchedFromTheGroupToItsDuels) {
  openIn(FIGHT_1 + 1, "allianceCompetitionGroupBattleView");
  tap("Round 1");
  step(0.5);
  tap("Button_replay");
  step(2);
  // The number still standing in the first lane shows how far the replay has come: it changes
  // while the replay runs, and holds while it is paused.
  auto standing = [&] { return text("Text_count_1"); };
  const std::string first = standing();
  tap("Button_branch_1");
  step(8);
  EXPECT_NE(standing(), first);
  tap("Button_stop");
  EXPECT_TRUE(reads("Resume"));
  const std::string paused = standing();
  step(5);
  EXPECT_EQ(standing(), paused);
  tap("Button_me");
  step(0.2);
  const std::string skipped = standing();
  // A second skip to the same point must not take the fallen off the number again.
  tap("Button_me");
  step(0.2);
  EXPECT_EQ(standing(), skipped) << "those who fell before count once";
  EXPECT_TRUE(reads("Der Müller")) << "he has won his lane by then, and stands in it";
  tap("Button_stop");
  // Starts the replay from its beginning, so the number is back at the value noted first.
  tap("Button_chongbo");
  EXPECT_EQ(standing(), first);
  EXPECT_TRUE(reads("Pause")) << "it plays again";

  tap("Button_mail");
  step(0.5);
  // The way leads from the list of duels to one duel and then to its report. Both buttons have the
  // same name, so the step between them lets the next screen open.
  tap("Button_detail");
  step(0.5);
  tap("Button_detail");
  step(1);
  ASSERT_EQ(opened("mailView").size(), 1u);
  EXPECT_TRUE(text("Text_mailTitle").starts_with("Ragnhild defeated ")) << text("Text_mailTitle");
  EXPECT_NE(text("Text_soldiersAtk"), "0");
  tap("Button_details");
  step(0.5);
  EXPECT_TRUE(isShown("Node_win")) << "for his alliance";
  EXPECT_FALSE(isShown("Button_ok")) << "a duel can't be watched";
}

TEST_F(AllianceCompetitionTest, AResultCoversNoKingdomsNumber) {
  // Russian labels tend to be long, which brings the kingdoms' names closer to the score.
  begin({.language = "ru"});
  openIn(FIGHT_1 + 1, "allianceCompetitionGroupBattleView");
  tap("Button_round_1");
  step(0.5);
  const Node& result = node("Node_result");
  const Rect score = result.at("Image_score").worldBox();
  for (const char* side : {"Node_blue", "Node_red"})
    EXPECT_FALSE(result.parent()->at(side).at("Text_kingdom").worldBox().intersects(score)) << side;
}

TEST_F(AllianceCompetitionTest, AsManyStandAtTheEndWhetherOneWatchesOrSkips) {
  open("allianceCompetitionVedio", {askModule("leagueMatches", "own", {1}).table()});
  // Collects how many soldiers are alive in each group. Three lanes with two sides each make the
  // six groups expected below.
  const auto standing = [&] {
    std::vector<int> all;
    for (const char* lane : {"Node_lane_1", "Node_lane_2", "Node_lane_3"})
      for (const Ref<Node>& child : node(lane).children())
        if (const auto* soldiers = dynamic_cast<const soldierFigures*>(child.get()))
          all.push_back(soldiers->alive());
    return all;
  };
  step(60);
  const std::vector<int> watched = standing();
  ASSERT_EQ(watched.size(), 6u);
  // This run starts from the skip and not from the first duel. The losses before that point have
  // to be worked out instead of played, and must come to the same numbers.
  tap("Button_me");
  step(60);
  EXPECT_EQ(standing(), watched);
}

// Soldiers who fell in duels that the player skipped are missing from the start of the next duel.
TEST_F(AllianceCompetitionTest, SoldiersWhoFellInSkippedDuelsAreMissingFromTheNext) {
  open("allianceCompetitionVedio", {askModule("leagueMatches", "own", {1}).table()});
  step(5);
  tap("Button_me");
  step(0.1);
  int groups = 0;
  for (const char* lane : {"Node_lane_1", "Node_lane_2", "Node_lane_3"})
    for (const Ref<Node>& child : node(lane).children())
      if (auto* soldiers = dynamic_cast<soldierFigures*>(child.get())) {
        NullCanvas canvas;
        soldiers->draw(canvas);
        // A soldier is drawn with four vertices, so the drawing itself shows that the fallen are
        // left out, and not only the count. Each group gets a new canvas, which starts from zero.
        EXPECT_EQ(canvas.vertices(), 4 * soldiers->alive()) << lane;
        ++groups;
      }
  // Without this count the test would pass if no group were found.
  EXPECT_EQ(groups, 6);
}

TEST_F(AllianceCompetitionTest, TheNamesOfALaneFollowItsBattleAfterAChangeOfLanes) {
  open("allianceCompetitionVedio", {askModule("leagueMatches", "own", {1}).table()});
  auto names = [&] {
    return node("Node_names_left").children().size() + node("Node_names_right").children().size();
  };
  tap("Button_branch_1");
  const std::string all = text("Text_count_1");
  // Waits for the first loss, at most 200 steps of 0.1 or 20 seconds, since the length of a duel
  // isn't fixed here.
  for (int i = 0; i < 200 && text("Text_count_1") == all; ++i) step(0.1);
  step(0.1);  // the first fighter is falling now
  // The lane is changed while a fighter of the other one is still falling. The names must then
  // belong to the new lane and grow fewer as its own fighters fall.
  tap("Button_branch_2");
  const std::size_t before = names();
  step(8);
  EXPECT_LT(names(), before);
}

TEST_F(AllianceCompetitionTest, ARankingThatFailedIsAskedForAgain) {
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  openIn(PREPARE_1, "allianceCompetitionTotleRankView", {3});
  EXPECT_FALSE(reads("Harbour Lights"));
  replies({});
  // Leaving the ranking and coming back asks for it again, so a refused answer must not be kept as
  // an empty ranking.
  tap("Button_myIntegral");
  tap("Button_totalRanking");
  step(0.5);
  EXPECT_TRUE(reads("Harbour Lights"));
}

TEST_F(AllianceCompetitionTest, ALostRankingLoadsAgainByItselfAndItsScreenCanBeClosed) {
  for (auto [screen, data] : {std::pair{"allianceCompetitionGroupBattleView", Args()},
                              {"allianceCompetitionTotleRankView", {3}}}) {
    for (const ReplyWay& way :
         {ReplyWay{.isLost = true}, {.refusal = gErrDef::ERR_REQ_FREQUENTLY}}) {
      replies(way);
      openIn(PREPARE_1, screen, data);
      // After 40 seconds without a ranking the client has to be still trying, since nothing is
      // tapped before it appears.
      step(40);
      EXPECT_FALSE(reads("Harbour Lights")) << screen;
      replies({});
      step(30);
      EXPECT_TRUE(reads("Harbour Lights")) << screen;
    }

    // Here the answers stay lost to the end, and the close button must work all the same.
    replies({.isLost = true});
    openIn(PREPARE_1, screen, data);
    step(40);
    tap("Button_close");
    step(0.5);
  }
}

// This screen opens by itself once a day, so a player can close it even before its answer comes.
TEST_F(AllianceCompetitionTest, APlayerWhoWaitsForTheGroupCanCloseTheScreen) {
  replies({.isLost = true});
  openIn(PREPARE_1, "allianceCompetitionGroupBattleView");
  step(3);
  // A round is chosen before there is a group to show, which must not keep the screen from
  // closing.
  tap("Round 3");
  tap("Button_close");
  step(0.5);
  EXPECT_FALSE(reads("Group Battles"));
}

TEST_F(AllianceCompetitionTest, TheShopSellsWhatTheCoinsPay) {
  EXPECT_TRUE(league().getReceiveStatusAndNum().isThere);
  open("allianceCompetitionShopView");
  step(0.5);
  EXPECT_FALSE(league().getReceiveStatusAndNum().isThere) << "the player has looked at it";
  const double coins = league().getCurrencyNum();
  // Button_buy in the list opens the dialog, and Button_Buy in the dialog pays. The names differ
  // only in one capital.
  tap("Button_buy");
  step(0.5);
  tap("Button_Buy");
  step(1);
  EXPECT_LT(league().getCurrencyNum(), coins);
}

// The answer to the first purchase comes while the second is being chosen.
TEST_F(AllianceCompetitionTest, APlayerWhoBuysTwiceIsOfferedWhatIsLeft) {
  open("allianceCompetitionShopView");
  step(0.5);
  // The first purchase is answered 2 seconds after it is ordered. By then the second dialog is
  // open with its number chosen, and the last step carries the test past the answer.
  replies({.seconds = 2});
  tap("Button_buy");
  step(0.3);
  tap("Button_Buy");
  step(0.3);
  tap("Button_buy");
  step(0.3);
  // Nine taps take the number up to the most on offer. The first purchase uses up one of these, so
  // the open dialog has to come down to most - 1.
  for (int i = 0; i < 9; ++i) tap("Button_add");
  const double most = Value(text("TextField_count")).num();
  step(2);
  EXPECT_EQ(Value(text("TextField_count")).num(), most - 1);
}

// A battle may bring new coins while the player looks at something that they can't afford yet.
TEST_F(AllianceCompetitionTest, APriceThatNewCoinsPayNoLongerReadsAsTooHigh) {
  records("competition").set("currency", 10);
  open("allianceCompetitionShopView");
  step(0.5);
  tap("Button_buy");
  step(0.5);
  const Text& price = static_cast<Text&>(node("Text_needPay"));
  const Color lacking = price.textColor();
  records("competition").set("currency", 100);
  // The record alone changes nothing on the screen; this message tells the open dialog about the
  // coins. The reference to the price stays in use, so the same node has to take the new colour.
  VornDSendMessage("MESSAGE_ALLIACNE_COMPETITION_SHOP_CHANGE");
  EXPECT_NE(price.textColor(), lacking);
}

TEST_F(AllianceCompetitionTest, NobodyIsCalledToAShopWhereHeCanBuyNothing) {
  // Four coins are too few for anything in the shop, so its red point must stay away.
  records("competition").set("currency", 4);
  openIn(PREPARE_1, "allianceCompetitionActivityMainView");
  EXPECT_FALSE(isShown("Image_shop_redPoint"));
}
