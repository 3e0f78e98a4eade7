/*
 * Tests the two ways to bring back soldiers who died in the war: the tree and the life springs,
 * each with its own water and its own list of the fallen. Some cases go through the screens with
 * taps, others call the controllers directly or change the server's records, and the results are
 * compared with texts, stocks and recorded messages. The springs also depend on the state of the
 * Conquest War, on the clock and on help from the alliance. After the clock has been moved, a step
 * is needed before the controllers and open screens follow.
 */
#include <map>

#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatStart.h"
#include "app/game/city/revival/lifeSpringsHelp.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/revival/resurrectionCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "clientTest.h"
#include "engine/widgets/button.h"

// The item the tree takes. The springs take kLifeWater instead, so a test has to fill the stock
// that belongs to its screen.
constexpr int kTreeWater = 301301;

// Gives the tests short ways to both controllers and to the alliance's chat, and clears the chat
// after each test.
class RevivalTest : public ClientTest {
 protected:
  void TearDown() override {
    gChatMgrs().reset();  // otherwise the next test reads what was written here
    ClientTest::TearDown();
  }
  static resurrectionCtrl& tree() { return module<resurrectionCtrl>(); }
  static lifeWaterCtrl& springs() { return module<lifeWaterCtrl>(); }
  static int messages() { return chatMgr<chatDataMgr>().getAllianceData(gChatSet::TOTAL)->size(); }
  // The number of items given to a member, as the server reports it.
  int given(long long uid) {
    // Leaves the answer to this request as the first one recorded. Whatever was recorded earlier
    // is lost, so a test has to read that before it calls this.
    forget();
    springs().reqGetHelpPlayerInfo(uid);
    step(0.1);
    return sent("MESSAGE_SPRINGS_HELP_PLAYER_INFO").at(0)["data"]["count"].integer();
  }
};

TEST_F(RevivalTest, TheTreeShowsWhomItBroughtBack) {
  // Soldiers are counted like goods, by the id of their kind, so the same call tells the water
  // spent and the guards revived.
  const double water = playerGoods::count(kTreeWater), guards = playerGoods::count(406);
  open("resurgenceTreeView");
  const std::string before = text("Text_progress");
  tap("Button_add");
  step(1);
  // The progress doesn't change before the result is shown.
  EXPECT_EQ(text("Text_progress"), before);
  tap("Top_Size_Button_stop");
  step(1);
  EXPECT_EQ(opened("resurgenceArmyInfoView").size(), 1u);
  EXPECT_NE(text("Text_progress"), before);
  EXPECT_EQ(playerGoods::count(kTreeWater), water - 3);
  EXPECT_GT(playerGoods::count(406), guards);
}

TEST_F(RevivalTest, ALateAnswerIsShownWhenItComes) {
  open("resurgenceTreeView");
  replies({.seconds = 5});
  tap("Button_addAll");
  // The answer takes 5 seconds: after 4 nothing may be shown yet, and after 6 there must be
  // exactly one result.
  step(4);
  EXPECT_TRUE(opened("resurgenceArmyInfoView").empty());
  step(2);
  EXPECT_EQ(opened("resurgenceArmyInfoView").size(), 1u);
}

TEST_F(RevivalTest, ALateAnswerIsShownBeforeMoreCanBePaid) {
  // Enough water for further steps, so the button can only be disabled because an answer is still
  // awaited.
  playerGoods::gain(kTreeWater, 100);
  const double before = tree().getResurrectionArmyCount();
  open("resurgenceTreeView");
  replies({.seconds = 5});
  tap("Button_add");
  step(4);
  EXPECT_FALSE(static_cast<Button&>(node("Button_addAll")).isEnabled());
  step(3);
  // Adds up what every opened result has told. The sum must equal the growth of the controller's
  // count, so nobody is revived without being shown.
  double told = 0;
  for (const Args& list : opened("resurgenceArmyInfoView"))
    for (const Value& army : list[0].table().values()) told += army["num"].num();
  EXPECT_EQ(told, tree().getResurrectionArmyCount() - before);
}

TEST_F(RevivalTest, ARefusalLetsThePlayerTryAgain) {
  for (const char* screen : {"resurgenceTreeView", "lifeSpringsView"}) {
    begin();
    playerGoods::gain(kLifeWater, 100);
    open(screen);
    replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
    tap("Button_add");
    step(4);
    replies({});
    tap("Button_add");
    step(4);
    // Two taps but one result: the refused one shows none, and the next one goes through.
    EXPECT_EQ(opened("resurgenceArmyInfoView").size(), 1u) << screen;
  }
}

TEST_F(RevivalTest, APlayerWhoRevivesSoldiersOrHelpsWithoutAnAnswerIsTold) {
  const struct {
    const char* screen;
    Args data;
    const char* button;
  } cases[] = {{"lifeSpringsView", {}, "Button_add"},
               {"resurgenceTreeView", {}, "Button_add"},
               {"lifeSpringsHelpListView", {}, "Button_1"},
               {"lifeSpringsHelpOtherView", {1200821}, "Button_help_one"},
               {"lifeSpringsRequestHelpView", {}, "btn_invite"},
               {"lifeSpringsLogView", {}, "Button_Receive"}};
  for (const auto& c : cases) {
    begin();
    playerGoods::gain(kLifeWater, 100);
    open(c.screen, c.data);
    step(0.5);
    // The request itself is lost here, so nothing happens on the server. After 31 seconds the wait
    // is over and the player must be told.
    replies({.isLost = true});
    tap(c.button);
    step(31);
    EXPECT_TRUE(reads("No answer came.")) << c.screen;
  }
}

TEST_F(RevivalTest, AHigherHallOfReturnRevivesMoreAtATime) {
  const int hall = cityBuildConstDef::fixedBuildDef::ResurrectionHall;
  for (int level : {3, 7}) {
    begin();
    playerCity().getBuildCell(hall, 0)->info().lv(level);
    playerGoods::gain(kTreeWater, 100);
    // Both are read before the request, because the rate belongs to the step about to be taken.
    const double before = tree().getResurrectionArmyCount(),
                 rate = tree().getNextResurrectionArmyCount();
    tree().reqResurrection();
    // A hall of level 3 gives 400 + 300 = 700 and one of level 7 gives 1,100, each with the rate
    // on top.
    EXPECT_EQ(tree().getResurrectionArmyCount() - before, 400 + level * 100 + rate) << level;
    open("buildInfoPanel", {Table{{"bid", hall},
                                  {"iid", 0},
                                  {"btype", BUILD_TYPE::INNER},
                                  {"bstate", BUILD_STATE::NORMAL}}});
    step(0.5);
    EXPECT_TRUE(reads("Revived at a time")) << level;
  }
}

// The tree and the springs revive soldiers who died in the same war. Each revives a share of every
// kind.
TEST_F(RevivalTest, NobodyComesBackTwice) {
  // Each pair is a kind and its dead. The kinds with 2 and 1 dead matter most, since shares of
  // such small numbers have to be rounded.
  const std::pair<int, double> fell[] = {{404, 1000}, {503, 2}, {604, 1}};
  for (const char* place : {"tree", "springs"}) {
    // A new table for each place, so that the tree and the springs don't write into the same list.
    Table armies;
    for (const auto& [id, dead] : fell) armies.push(Table{{"id", id}, {"dead", dead}, {"wait", 0}});
    records("revival")[place].table().set("army", armies);
  }
  playerGoods::gain(kTreeWater, 100);
  playerGoods::gain(kLifeWater, 100);
  std::map<int, double> before;
  for (const auto& [id, dead] : fell) before[id] = playerGoods::count(id);
  tree().reqQuickResurrection();
  EXPECT_EQ(tree().getResurrectionArmyCount(), 300);
  springs().reqSendHelpReliveArmy();
  springs().reqQuickResurrection();
  EXPECT_EQ(springs().getResurrectionArmyCount(), 300) << "the tree takes nothing from them";
  // Checked kind by kind, because a total could hide a single soldier who was revived once by the
  // tree and once by the springs.
  for (const auto& [id, dead] : fell) EXPECT_LE(playerGoods::count(id) - before[id], dead) << id;
  step(0.1);  // the answers come before the screen opens
  open("lifeSpringsView");
  tap("Button_dead");
  EXPECT_TRUE(reads("1,003"));
  EXPECT_TRUE(reads("599")) << "whom both have brought back";
}

TEST_F(RevivalTest, TheTreeTellsHowManyItsLastStepBringsBack) {
  playerGoods::gain(kTreeWater, 100);
  while (tree().getQuickResurrectionInfo().needGood > tree().getNeedNum()) tree().reqResurrection();
  // The loop above stops once all the water still needed fits into one step. If a step took 3 and
  // 5 were needed, one more would be made, leaving 2. What remains is the last step.
  const double left = tree().getQuickResurrectionInfo().resurrectionCount;
  ASSERT_GT(left, 0);
  open("resurgenceTreeView");
  EXPECT_EQ(text("Text_notice"), "Revives " + Value(left).text() + " soldiers.");
}

TEST_F(RevivalTest, TooLittleWaterLeadsToTheOffers) {
  // Leaves exactly 3. A step at the springs takes 5, so 2 are lacking.
  playerGoods::pay(kLifeWater, playerGoods::count(kLifeWater) - 3);
  open("lifeSpringsView");
  tap("Button_add");
  EXPECT_TRUE(reads("You need 2 more Life Water"));
  // The lack is noticed before anything is sent to the server.
  EXPECT_TRUE(sent("MESSAGE_SPRINGS_RESURGENCE_ARMY").empty());
  tap("Confirm");
  step(1);
  EXPECT_TRUE(reads("Life Water"));
  EXPECT_EQ(opened("rechargeGiftViewV4").size(), 1u);

  begin();
  playerGoods::pay(kTreeWater, playerGoods::count(kTreeWater));
  open("resurgenceTreeView");
  tap("Button_add");
  tap("Button_yes");
  step(1);
  EXPECT_EQ(opened("rechargeGiftViewV4").size(), 1u);
}

TEST_F(RevivalTest, WaterThatArrivesIsShown) {
  const struct {
    const char* screen;
    int item;
  } cases[] = {{"lifeSpringsView", kLifeWater}, {"resurgenceTreeView", kTreeWater}};
  for (const auto& c : cases) {
    begin();
    open(c.screen);
    const double owned = playerGoods::count(c.item);
    playerGoods::gain(c.item, 7);
    // The open screen has to follow the stock by itself; it isn't opened again.
    step(0.1);
    EXPECT_EQ(text("Text_water"), Value(owned + 7).text()) << c.screen;
  }
}

TEST_F(RevivalTest, TheFallenAreListed) {
  open("lifeSpringsView");
  tap("Button_dead");
  EXPECT_EQ(text("Text_totalDeadValue"), "18,980");
  EXPECT_TRUE(reads("10,500"));
}

TEST_F(RevivalTest, APlayerWhoHasNothingToGiveCannotHelp) {
  open("lifeSpringsHelpListView");
  step(0.1);
  // Looks the button up on every call, so a list that has been rebuilt is read afresh.
  const auto canHelp = [this] {
    return static_cast<Button&>(beside("Ragnhild", "Button_1")).isBright();
  };
  EXPECT_TRUE(canHelp());
  // Delivers the server's refusal by hand, without a tap, to show that the list reacts to the
  // message itself.
  VornDSendMessage("MESSAGE_SPRINGS_HELP_PLAYER_BACK", {{"err", gErrDef::Err_ITEM_NOT_REACH}});
  EXPECT_FALSE(canHelp());
}

TEST_F(RevivalTest, InAnotherAllianceNobodyOfTheOldOneIsListed) {
  // Only the player's alliance changes. The calls for help of the old one are still on record and
  // must be left out.
  module<realmWorld>().own().minfo().aid(3331);
  open("lifeSpringsHelpListView");
  step(0.1);
  EXPECT_TRUE(reads("Nobody needs help now."));
}

TEST_F(RevivalTest, TheFallenBringMedalsOnce) {
  open("lifeSpringsLogView");
  EXPECT_EQ(text("Text_count"), "5");  // 9 were earned, but 5 is the limit
  tap("Button_Receive");
  step(0.5);
  EXPECT_EQ(playerGoods::count(811004), 5);
  // The first tap has claimed all 5 medals, so this one must add nothing.
  tap("Button_Receive");
  step(0.5);
  EXPECT_EQ(playerGoods::count(811004), 5);
}

TEST_F(RevivalTest, MembersHelpEachOther) {
  startChat();
  step(1);
  playerGoods::gain(kLifeWater, 10);
  open("lifeSpringsHelpListView");
  step(0.1);
  // The name contains something that looks like markup. It has to be shown as it was written, or
  // the row wouldn't be found.
  tap(beside("Théo <u >B.", "Button_1"));
  step(0.5);
  EXPECT_EQ(given(1200821), 5);
  open("lifeSpringsHelpOtherView", {1200821});
  step(0.1);
  tap("Button_help_five");
  step(0.5);
  EXPECT_EQ(given(1200821), 10);

  open("lifeSpringsRequestHelpView");
  step(0.1);
  // Read after the screen has opened, so that the difference counts only what the button posts.
  const int asked = messages();
  tap("btn_invite");
  step(0.5);
  EXPECT_EQ(messages(), asked + 1);
  tap("btn_invite");  // too soon to ask the allies again
  step(0.5);
  EXPECT_EQ(messages(), asked + 1);
  tap("btn_resurgence");
  tap("OK");
  step(0.5);
  EXPECT_TRUE(reads("Help from the alliance: "));
  double helped = 0;
  for (const Table::Entry& kind : springs().getAllianceHelpData()) helped += kind.value.num();
  EXPECT_EQ(helped, 760);  // 4% of 18,980, rounded up
}

TEST_F(RevivalTest, APlayerWhoHelpsTooLateLosesNoWater) {
  playerGoods::gain(kLifeWater, 50);
  const double owned = lifeWaterCount();
  open("lifeSpringsHelpOtherView", {1200821});
  step(0.1);
  // Changed after the screen has read its data, so the screen still offers help that the server no
  // longer accepts.
  records("revival")["springs"]["help"][1].table().set("count", 20);  // another member was quicker
  tap("Button_help_one");
  step(0.5);
  EXPECT_TRUE(reads("No more help is needed."));
  springs().setState(gLifeWaterActivityState::CLOSE);
  step(0.1);
  open("lifeSpringsHelpOtherView", {1200142});
  step(0.1);
  tap("Button_help_one");
  step(0.5);
  EXPECT_TRUE(reads("The springs are dry for now."));
  // Covers both refusals: neither the member who needs nothing more nor the closed springs may
  // cost water.
  EXPECT_EQ(lifeWaterCount(), owned);
}

TEST_F(RevivalTest, NobodyIsAskedWhomToReviveOnceTheSpringsAreDry) {
  open("lifeSpringsRequestHelpView");
  step(0.1);
  tap("btn_resurgence");
  // Asserted, so that the question is known to have been open before the springs close.
  ASSERT_TRUE(reads("You can do this only once."));
  springs().setState(gLifeWaterActivityState::CLOSE);
  step(0.1);
  EXPECT_FALSE(isShown("Button_yes"));
}

TEST_F(RevivalTest, HelpFromTheAllianceComesOnTop) {
  const double own = springs().getQuickResurrectionInfo().resurrectionCount;
  EXPECT_EQ(own, 3494);  // 30% of 18,980, less the 2,200 already revived
  springs().reqSendHelpReliveArmy();
  EXPECT_EQ(springs().getTotalArmy(), 18980);
  // The allies' help must not use up the player's own share: 5,694 less 2,200 stays 3,494.
  EXPECT_EQ(springs().getQuickResurrectionInfo().resurrectionCount, own);
  playerGoods::gain(kLifeWater, 1000);
  springs().reqQuickResurrection();
  EXPECT_EQ(springs().getResurrectionArmyCount(), springs().getResurrectionMaxCanLive());
}

TEST_F(RevivalTest, TheSpringsTellWhoIsLeftAfterTheAlliancesHelp) {
  for (const bool isAnswerLost : {false, true}) {
    begin();
    open("lifeSpringsView");
    const std::string before = text("Text_notice");
    tap("Button_request");
    // Set only after the screen for requests has opened, so that it applies to the revival and not
    // to the loading of that screen.
    replies({.isAnswerLost = isAnswerLost});
    tap("btn_resurgence");
    tap("Button_yes");
    step(1);
    replies({});
    // Outlasts the wait for an answer that never comes, so both passes end with the screen up to
    // date.
    step(32);
    tap("Button_close");
    const std::string after = text("Text_notice");
    EXPECT_NE(after, before);
    open("lifeSpringsView");
    // A screen opened anew reads the current state, so it shows whether the notice of the old one
    // was right.
    EXPECT_EQ(text("Text_notice"), after);
  }
}

TEST_F(RevivalTest, AlliesGiveWhatTheyAreAskedFor) {
  // Looks for the share between two tags, so that 4% isn't found inside 14%.
  const auto isHelp = [this](const char* share) {
    return text("Text_2").find(std::string(">") + share + "<") != std::string::npos;
  };
  open("lifeSpringsRequestHelpView");
  step(0.5);
  EXPECT_TRUE(isHelp("4%"));
  tap("btn_invite");
  // Ten minutes bring the first help from the allies, which raises the share from 4% to 5%. The
  // step after it lets the open screen notice.
  clock_.step(600);
  step(1.1);
  EXPECT_TRUE(isHelp("5%"));
  clock_.step(2 * 3600);
  step(1.1);
  EXPECT_FALSE(isHelp("5%"));
  tap("btn_invite");
  EXPECT_TRUE(reads("No more help is needed."));
}

TEST_F(RevivalTest, APlayerWhoIsAloneInAnAllianceGetsNoHelp) {
  module<allianceMgr>().reqQuitAlliance();
  // The new alliance has the player as its only member, so the call for help reaches nobody who
  // could answer.
  module<allianceMgr>().reqCreateAlliance("Night Owls", "OWL", "", 1, 1, 1);
  const int before = given(ownUid());
  springs().reqSendHelpChat();
  clock_.step(600);
  step(1.1);
  EXPECT_EQ(given(ownUid()), before);
}

TEST_F(RevivalTest, TheAllianceIsAskedOnceTheServerHasTheCall) {
  open("lifeSpringsRequestHelpView");
  step(0.5);
  for (const ReplyWay& way : {ReplyWay{.isLost = true}, ReplyWay{.seconds = 1}}) {
    replies(way);
    tap("btn_invite");
    step(0.5);
    EXPECT_FALSE(reads("Your alliance has been asked"));
    // Half a second has passed already. A lost request must still not be announced after 30 more
    // seconds, while the slow one is answered within the next second.
    step(way.isLost ? 30 : 1);
    EXPECT_EQ(reads("Your alliance has been asked"), !way.isLost);
  }
}

TEST_F(RevivalTest, SoldiersWhoFellInTheWarCanBeRevivedAfterIt) {
  conquestWarCtrl& war = module<conquestWarCtrl>();
  playerGoods::addWounded(404, 1e5);  // the springs revive only soldiers who died in a war
  EXPECT_EQ(springs().getTotalArmy(), 18980);
  // Both lists are open at the same time, and each has to notice the new war on its own.
  open("lifeSpringsDeadArmyInfoView");
  open("resurgenceDeadArmyInfoView");
  const std::string nobody = "No more soldiers from the Conquest War can be revived.";
  EXPECT_FALSE(reads(nobody));
  war.setState(gConquestWarState::OPENING);
  step(1.1);
  // A new war begins with an empty list; those who fell in the last one can't be revived any more.
  EXPECT_EQ(springs().getTotalArmy(), 0);
  EXPECT_EQ(std::ranges::count(texts(), nobody), 2) << "in both open lists";
  playerGoods::addWounded(404, 4000);  // the hospital has no free beds, so they die
  playerGoods::addWounded(404, 2000);
  war.setState(gConquestWarState::FINISH);
  step(1.1);
  open("lifeSpringsView");
  tap("Button_dead");
  EXPECT_EQ(text("Text_totalDeadValue"), "6,000");
  tap("Button_close");
  playerGoods::gain(kLifeWater, 100);
  const double owned = playerGoods::count(404);
  step(0.5);
  tap("Button_addAll");
  step(1);
  // The springs give back 30% of the 6,000 who died, which is 1,800.
  EXPECT_EQ(playerGoods::count(404), owned + 1800);
  open("lifeSpringsLogView");
  EXPECT_EQ(text("Text_count"), "3");

  open("lifeSpringsRequestHelpView");
  step(0.5);
  tap("btn_resurgence");
  EXPECT_TRUE(reads("Nobody has helped yet.")) << "his soldiers aren't lost";
}

TEST_F(RevivalTest, AWarSleptThroughOpensTheSpringsAsOfItsEnd) {
  constexpr double kHour = 3600, kUntilItsEnd = 28 * kHour, kSince = 3 * kHour;
  module<conquestWarCtrl>().setState(gConquestWarState::PREPARE);
  step(1.1);
  // Jumps over the end of the war in one go, by 31 hours, so the client sees it only 3 hours late.
  clock_.step(kUntilItsEnd + kSince);
  step(1.1);
  EXPECT_EQ(springs().getTotalArmy(), 0) << "nobody fell in it";
  // The time left is counted from the end of the war and not from when it was noticed. If the
  // springs were open for 24 hours, about 21 would be left; 700 seconds of difference are allowed.
  EXPECT_NEAR(springs().getOpenLefttime(), springs().openHours * kHour - kSince, 700);
}

TEST_F(RevivalTest, SoldiersWhoDieOnAMarchOfTheWarAreAmongTheFallen) {
  const armyCtrl& army = module<armyCtrl>();
  module<conquestWarCtrl>().setState(gConquestWarState::OPENING);
  step(1.1);
  MapObject foe;
  // Looks for a player without an alliance as the target. The search goes on after a match, so the
  // last one found is attacked.
  for (const MapObject& object : module<realmMap>().objects())
    if (object.objType() == gMapObjTypeDef::mapObjTypePlayer && !object.aid()) foe = object;
  const double before = army.getTotalArmyCount();
  module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeAttackLord,
                                     .toPoint = {foe.x(), foe.y()},
                                     .army = Table::list({Table{{"id", 404}, {"num", 900}}})});
  clock_.step(2400);
  step(1.1);
  EXPECT_GT(springs().getTotalArmy(), 0);
  // What the army has lost in all must be what the springs list, no more and no less.
  EXPECT_EQ(springs().getTotalArmy(), before - army.getTotalArmyCount());
}

TEST_F(RevivalTest, TheSpringsCloseInTime) {
  open("lifeSpringsView");
  step(1.1);
  EXPECT_TRUE(isShown("Sprite_numBg"));
  forget();
  // A whole day, which is long enough for the springs to close while the screen is open.
  clock_.step(86400);
  step(2);
  EXPECT_FALSE(isShown("Sprite_numBg")) << "nothing can be claimed any more";
  // The record was cleared before the jump, so this counts only the closing, which must be
  // announced once.
  EXPECT_EQ(sent("MESSAGE_SPRINGS_RESURGENCE_STATE_CHANGE").size(), 1u);
}

TEST_F(RevivalTest, TheHealingBoxTellsThatTheHealingIsOver) {
  queues::start(gQueueTypeDef::hostpital_queue, 3, {{"army", Table{{"404", 10}}}});
  Handle<View> box = open("speedRescueBox", {});
  int told = 0;
  // The function writes into a local variable by reference, so it may run only while this test is
  // still running.
  box->call("setHandle", {Value([&](const Args& result) -> Value {
              told = result[0].integer();
              return {};
            })});
  // One second longer than the healing takes. The box then has to report its end and close without
  // a tap.
  step(4);
  EXPECT_EQ(told, MSGBOX_CALLBACK_SPEEDUP);
  EXPECT_FALSE(isShown("textDes"));
}
