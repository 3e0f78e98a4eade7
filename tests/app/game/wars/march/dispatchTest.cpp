/*
 * Sends armies from the dispatch screen and checks what becomes of them. A test usually builds an
 * order with `target`, opens the screen with it, taps the march button and compares the number of
 * marches, or the newest march itself, with what was there before. Slow and lost answers are
 * arranged through `replies`, to see that an army is neither sent twice nor mistaken for another.
 * Further tests change soldiers, boosts or heroes while the screen is open, and the last one
 * follows a hunt up to its report.
 */
#include <algorithm>
#include <vector>

#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/commonSlider.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/items/buffs.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/raiders.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"
#include "clientTest.h"
#include "engine/widgets/keyboard.h"
#include "engine/widgets/textField.h"

// The helpers supply an order's target and count the marches. Tests look at the difference from
// the count at their beginning, since the world may already have marches of its own.
class DispatchTest : public ClientTest {
 protected:
  // Returns a target for the order: an ally's city, a building that the alliance guards, or an
  // enemy's city.
  static CityTile placeFor(int dispatchType) {
    // An order that is neither of the two named here goes to the enemy's city.
    if (dispatchType == worldMapDefine::worldMapTipButtonType_shibingYuabzhu) return {409, 436};
    return dispatchType == worldMapDefine::worldMapTipButtonType_xiefang ? CityTile{396, 410}
                                                                         : CityTile{537, 471};
  }
  // The place follows from the order, but the kind of target is always a resource here. A test
  // that needs another kind, place or limit overwrites that entry before it opens the screen.
  static Table target(int dispatchType) {
    const CityTile place = placeFor(dispatchType);
    return {{"toPoint", Table{{"x", place.x}, {"y", place.y}}},
            {"dispatchType", dispatchType},
            {"instanceType", gMapObjTypeDef::mapObjTypeResource},
            {"targetName", "A farm"}};
  }
  static int marches() { return module<kingdomMapCtrl>().getDispatchQueueCount(); }
};

TEST_F(DispatchTest, AnArmyOfTheChosenSoldiersSetsOut) {
  int out = marches();
  open("worldDispatchArmyView", {target(worldMapDefine::worldMapTipButtonType_caiji)});
  // The screen opens with soldiers already chosen, and the button switches between all and none.
  tap("Button_most");  // removes all soldiers again
  // With nobody chosen, no march may begin.
  tap("Button_march");
  EXPECT_EQ(marches(), out);
  tap("Button_most");
  double limit = buildLogic::getExpArmyCount().unchangesize;
  // The answer takes a second, so the second tap below falls into the wait and must not send
  // another army.
  replies({.seconds = 1});
  tap("Button_march");
  tap("Button_march");
  step(1.1);
  EXPECT_EQ(marches(), out + 1);
  // The list counts from 1 and its newest march stands last, so the size is also the index of the
  // army just sent.
  const List<MarchQueue> all = module<kingdomMapCtrl>().getMapEventList();
  double gone = all[all.size()].totalNum();
  EXPECT_GT(gone, 0);
  // The limit leaves out what heroes add. The factor gives them room, while an army of all
  // soldiers would still stand out.
  EXPECT_LE(gone, limit * 1.5);
  EXPECT_FALSE(isShown("Button_march"));
  EXPECT_EQ(std::ranges::count(texts(), "Your army is on its way."), 1);
}

TEST_F(DispatchTest, AnArmySentWithoutAnAnswerIsntOfferedAgain) {
  const int out = marches();
  // In the first case the order never arrives, and in the second it is carried out but the answer
  // is missing.
  for (const ReplyWay& way : {ReplyWay{.isLost = true}, ReplyWay{.isAnswerLost = true}}) {
    open("worldDispatchArmyView", {target(worldMapDefine::worldMapTipButtonType_caiji)});
    replies(way);
    tap("Button_march");
    step(31);
    EXPECT_EQ(isShown("Button_march"), way.isLost);
    // The flag counts as 0 or 1: an order whose answer alone was lost has put one more army on its
    // way. Since the first case sends none, `out` holds for both rounds.
    EXPECT_EQ(marches(), out + way.isAnswerLost);
    VornDRemoveAllPanelFromManager();
  }
}

TEST_F(DispatchTest, AnArmyThatWasCalledHomeCanSetOutAgainAtOnce) {
  for (const bool isRecallAnswered : {true, false}) {
    begin();
    const int out = marches();
    const auto send = [this] {
      open("worldDispatchArmyView", {target(worldMapDefine::worldMapTipButtonType_caiji)});
      tap("Button_march");
      step(1);
      VornDRemoveAllPanelFromManager();
    };
    // The first army sets out, but the screen never hears so. The order is still waiting for its
    // answer when the army is called back.
    replies({.isAnswerLost = true});
    send();
    ASSERT_EQ(marches(), out + 1);
    replies({.isAnswerLost = !isRecallAnswered});
    const List<MarchQueue> all = module<kingdomMapCtrl>().getMapEventList();
    module<kingdomMapCtrl>().reqBackQueueById(all[all.size()].id());
    step(3);
    ASSERT_EQ(marches(), out);
    replies({});
    // The same order goes out once more. It must not be taken for the first one, which has already
    // come home, and be held back.
    send();
    EXPECT_EQ(marches(), out + 1) << isRecallAnswered;
  }
}

TEST_F(DispatchTest, ASecondArmyIsNotTakenForAFirstThatNeverSetOut) {
  open("worldDispatchArmyView", {target(worldMapDefine::worldMapTipButtonType_caiji)});
  replies({.isLost = true});
  tap("Button_march");
  step(1);
  VornDRemoveAllPanelFromManager();
  replies({});
  open("worldDispatchArmyView", {target(worldMapDefine::worldMapTipButtonType_xiefang)});
  // This order is answered and goes to another target, so a new march appears while the first
  // order still waits.
  tap("Button_march");
  // Together with the second above, this makes 30.5 seconds since the first order, just past its
  // wait. The new march must not count as its success.
  step(29.5);
  EXPECT_TRUE(reads("No answer came."));
  EXPECT_FALSE(reads("Your army is on its way."));
}

TEST_F(DispatchTest, SoldiersWhoFallMeanwhileCannotSetOutButThoseWhoComeHomeCan) {
  records("army").set("troops", Table{{"404", 500}});
  // The table shares its contents with the queue, so removing entries here removes the marches
  // themselves. The loop walks over a copy, because the table changes under it.
  Table others = module<kingdomMapCtrl>().kingdomMapCell.localQueueMgr.marches;
  // Removes all marches, since allies could help against the raider.
  for (const Table::Entry& march : others.copy()) others.set(march.key, {});
  // A raider who has nothing to do is sent against the player's city, starting now.
  raiders::send(raiders::idle(module<realmWorld>().own().minfo().aid()).front(),
                gMapMoveLineServerType::moveLineTypeAttackLord, playerCity().getCurCityPos(),
                serviceFunctions::systemTime());
  open("worldDispatchArmyView", {target(worldMapDefine::worldMapTipButtonType_caiji)});
  EXPECT_TRUE(reads("Soldiers 500/"));
  // Jumps over the whole way of the raider, so his attack falls while the dispatch screen is open.
  clock_.setTime(clock_.time() + raiders::kWay);
  step(1.1);
  EXPECT_TRUE(reads("Soldiers 0/"));
  // Soldiers who come back are not chosen by themselves, which is why the button is tapped before
  // the count is read again.
  playerGoods::gain(404, 300);
  step(0.1);
  tap("Button_most");
  EXPECT_TRUE(reads("Soldiers 300/"));
}

TEST_F(DispatchTest, SoldiersWhoComeHomeDoNotInterruptTheTypingOfACount) {
  records("army").set("troops", Table{{"404", 500}, {"405", 500}});
  open("worldDispatchArmyView", {target(worldMapDefine::worldMapTipButtonType_caiji)});
  // The screen starts with all soldiers chosen, so three taps lead to none, then all, then none.
  // The typed number is thus the whole count.
  tap("Button_most");
  tap("Button_most");
  tap("Button_most");
  const std::string name = armyDesRead::getName(404, false);
  static_cast<TextField&>(beside(name, "TextField_count")).openKeyboard();
  Keyboard::get().type("1");
  // The row is refreshed between the two digits. If this set the field anew, the 1 would be lost
  // and the second digit would not make 12.
  playerGoods::gain(404, 300);
  step(0.1);
  Keyboard::get().type("2");
  EXPECT_TRUE(reads("Soldiers 12/"));
  EXPECT_EQ(text(beside(name, "TextField_count")), "12");
  playerGoods::gain(410, 300);  // from now on the row shows other soldiers
  step(0.1);
  // The field has been taken from its soldiers, so this digit must not reach anybody, and the
  // count stays 12 instead of 123.
  Keyboard::get().type("3");
  EXPECT_TRUE(reads("Soldiers 12/"));
}

TEST_F(DispatchTest, AHeavierResourceLetsTheArmyCarryLessOfIt) {
  records("army").set("troops", Table{{"404", 100}});
  // The same 100 soldiers carry 1,524 from field 2 but 254 from field 4, so a piece there weighs
  // six times as much. From field 1 they can carry nothing.
  for (const auto& [field, load] : {std::pair{2, "Load 1,524"}, {4, "Load 254"}, {1, "Load 0"}}) {
    Table aim = target(worldMapDefine::worldMapTipButtonType_caiji);
    // The screen learns the field's resource from the joined id, not from the point on the map.
    aim.set("instanceID",
            kingdomMapUtil::joinId({.objType = aim["instanceType"].integer(), .objId = field}));
    open("worldDispatchArmyView", {aim});
    EXPECT_EQ(text("Text_load"), load);
  }
}

TEST_F(DispatchTest, APlayerWhoMarchesAgainstAnotherPlayerIsWarned) {
  using namespace worldMapDefine;
  // The warning depends on the kind of target and not on the order alone: the same attack against
  // a boss goes without it.
  for (auto [order, type, isWarned] :
       {std::tuple{worldMapTipButtonType_gongji, gMapObjTypeDef::mapObjTypePlayer, true},
        {worldMapTipButtonType_jijie, gMapObjTypeDef::mapObjTypePlayer, true},
        {worldMapTipButtonType_gongji, gMapObjTypeDef::mapObjTypeBoss, false}}) {
    Table aim = target(order);
    aim.set("instanceType", type);
    open("worldDispatchArmyView", {aim});
    tap("Button_march");
    step(0.1);
    EXPECT_EQ(reads("Marching against another player"), isWarned) << order << " " << type;
    VornDRemoveAllPanelFromManager();
  }
}

TEST_F(DispatchTest, EachOrderBecomesItsMarch) {
  using namespace worldMapDefine;
  using namespace gMapObjTypeDef;
  using namespace gMapMoveLineServerType;
  struct Case {
    int order, target, march;
  };
  // An order alone does not decide the march. Collecting leads to three different marches and
  // attacking to six, depending on the kind of target.
  for (const Case& c :
       {Case{worldMapTipButtonType_shibingYuabzhu, mapObjTypePlayer, moveLineTypeArmyHelp},
        {worldMapTipButtonType_xiefang, mapObjTypeAllianceBuild, moveLineTypeGuardAllianceBuild},
        {worldMapTipButtonType_caiji, mapObjTypeResource, moveLineTypeCollResource},
        {worldMapTipButtonType_caiji, mapObjTypeTreasure, moveLineTypeDigTreasure},
        {worldMapTipButtonType_caiji, mapObjTypeSuperResource, moveLineTypeSuperResource},
        {worldMapTipButtonType_jianzaohuayuan, mapObjTypeResource, moveLineTypeRoseGarden},
        {worldMapTipButtonType_zhencha, mapObjTypePlayer, moveLineTypeScout},
        {worldMapTipButtonType_gongji, mapObjTypePlayer, moveLineTypeAttackLord},
        {worldMapTipButtonType_gongji, mapObjTypeNpc, moveLineTypeKillNpc},
        {worldMapTipButtonType_gongji, mapObjTypeAllianceBuild, moveLineTypeAttackAllianceBuild},
        {worldMapTipButtonType_gongji, mapTypeNeutralBuild, moveLineTypeAtkNeutralBuild},
        {worldMapTipButtonType_gongji, mapObjTypeCastale, moveLineTypeOccupy},
        {worldMapTipButtonType_jijie, mapObjTypePlayer, moveLineTypeMass}}) {
    begin();
    Table order = target(c.order);
    // The limit of 50 makes the size of the army known in advance, so that it can be compared
    // below.
    order.merge({{"instanceType", c.target}, {"maxCount", 50}});
    open("worldDispatchArmyView", {order});
    const bool isRally = c.march == moveLineTypeMass;
    // A rally needs a time to gather. These 15 minutes are the 900 seconds that its march has to
    // show at the end.
    if (isRally) tap("15 min");
    // All 50 soldiers are expected to come from kind 406, so the loss in this one number shows
    // that they have left the city.
    const double soldiers = module<armyCtrl>().getArmyCount(406, gArmyOpType::normal);
    tap("Button_march");
    if (isRally || c.march == moveLineTypeAttackLord) tap("OK");  // a warning comes first
    step(0.1);
    const List<MarchQueue> all = module<kingdomMapCtrl>().getMapEventList();
    const MarchQueue march = all[all.size()];
    EXPECT_EQ(march.queueType(), c.march) << c.order << " " << c.target;
    EXPECT_TRUE(march.isHeadingFor(placeFor(c.order).x, placeFor(c.order).y));
    // Scouts go without soldiers and heroes, so nothing leaves the city with them.
    const bool isAlone = c.march == moveLineTypeScout;
    EXPECT_EQ(march.totalNum(), isAlone ? 0 : 50);
    EXPECT_EQ(march.from()["heros"].table().byId(march.uid()).table().isEmpty(), isAlone);
    EXPECT_EQ(soldiers - module<armyCtrl>().getArmyCount(406, gArmyOpType::normal),
              isAlone ? 0 : 50);
    if (isRally) EXPECT_NEAR(march.getStatusRemainTime(), 900, 1);
  }
}

TEST_F(DispatchTest, TheTargetMayTakeFewerSoldiers) {
  Table few = target(worldMapDefine::worldMapTipButtonType_xiefang);
  few.set("maxCount", 500);
  Handle<View> view = open("worldDispatchArmyView", {few});
  EXPECT_EQ(text("Text_count"), "Soldiers 500/500");
  // The limit falls while 500 soldiers are chosen, and the choice has to shrink with it.
  view->call("updateMaxCount", {120});
  EXPECT_EQ(text("Text_count"), "Soldiers 120/120");
}

TEST_F(DispatchTest, AFormationKeepsItsKindsWhereFewerCanGo) {
  // The formation has 1,500 and 500 soldiers, three to one. Cut to the limit of 400, it has to
  // keep that share: 400 * 1500 / 2000 = 300 and 400 * 500 / 2000 = 100. Filling up with the first
  // kind alone would lose the other.
  module<armyCtrl>().setArmyCompile({{"404", 1500}, {"604", 500}}, 1, {}, false, {}, {});
  Table few = target(worldMapDefine::worldMapTipButtonType_xiefang);
  few.set("maxCount", 400);
  open("worldDispatchArmyView", {few});
  tap("btnFormation");
  tap("Ore");
  step(0.1);
  EXPECT_EQ(text("Text_count"), "Soldiers 400/400");
  tap("Button_march");
  step(0.1);
  const List<MarchQueue> all = module<kingdomMapCtrl>().getMapEventList();
  const Table army = all[all.size()].from()["army"].table();
  ASSERT_EQ(army.size(), 2);
  for (const Value& troop : army.values()) EXPECT_EQ(troop["num"], troop["id"] == 404 ? 300 : 100);
}

TEST_F(DispatchTest, TwoQuickTapsOnAFormationLeaveItAsItIs) {
  open("worldDispatchArmyView", {target(worldMapDefine::worldMapTipButtonType_caiji)});
  tap("btnFormation");
  const Node& elk = *node("scrollviewFormation").holder().childByTag(2);
  // The point is worked out before the first tap, because that tap may close the list and the
  // second one then falls on whatever lies below.
  const Point at = elk.toWorld({elk.width() / 2, elk.height() / 2});
  for (int i = 0; i < 2; ++i) {
    tapAt(at);
    step(0.1);
  }
  EXPECT_EQ(text("Text_count").find("Soldiers 2,100/"), 0u) << "more soldiers lie below";
}

TEST_F(DispatchTest, AFormationThatIsPutTogetherNowMarches) {
  begin({.edition = "zym"});
  open("worldDispatchArmyView", {target(worldMapDefine::worldMapTipButtonType_caiji)});
  const std::string all = text("Text_count");
  // Finishes the screen on which a formation is put together. A count of 0 closes it without a
  // choice, and any other count is set on the slider and confirmed first.
  const auto edit = [this](double count) {
    step(0.1);
    EXPECT_TRUE(reads("Choose who leads the formation"));
    if (count > 0) {
      node("CCS_commonSlider_count").as<commonSlider>().updateSlier(count);
      tap("Button_go");
    }
    tap("Button_close");
    step(0.1);
  };
  tap("btnFormation");
  tap("Formation 3");  // this formation is still empty
  step(0.1);
  module<armyCtrl>().setArmyCompileName(3, "Miners");
  // The formation has a name now but still no soldiers, so the army that was chosen before has to
  // stay.
  edit(0);
  EXPECT_EQ(text("Text_count"), all);
  // The name and the picture of a formation both lead to the editor. The counts differ, so the
  // second round cannot pass with the result of the first.
  for (const auto& [count, way] : {std::pair{120, "textName"}, {140, "spriteIcon"}}) {
    tap("btnFormation");
    tap(node("scrollviewFormation").holder().childByTag(3)->at(way));
    edit(count);
    EXPECT_EQ(text("Text_count").find("Soldiers " + std::to_string(count) + "/"), 0u);
  }
  // The name changes while the formation is in use, and the label has to follow without a new
  // choice.
  module<armyCtrl>().setArmyCompileName(3, "Foe");
  step(0.1);
  EXPECT_EQ(text("textFormation"), "Foe");
}

TEST_F(DispatchTest, AnotherHeroCanLead) {
  open("worldDispatchArmyView", {target(worldMapDefine::worldMapTipButtonType_caiji)});
  // Opens the choice of heroes for the first place in the army.
  tap("CCS_heroHeadView_1");
  tap("Princess Ilse");
  tap("Button_ok");
  EXPECT_TRUE(reads("Princess Ilse"));
}

TEST_F(DispatchTest, NoHeroLeadsTwoArmies) {
  std::vector<double> leaders;
  Table few = target(worldMapDefine::worldMapTipButtonType_caiji);
  few.set("maxCount", 500);  // leaves soldiers for the second army
  // The two armies go to different fields, one after the other, and the first is still away when
  // the second is put together.
  for (const CityTile field : {CityTile{426, 416}, {377, 416}}) {
    few.set("toPoint", Table{{"x", field.x}, {"y", field.y}});
    open("worldDispatchArmyView", {few});
    tap("Button_march");
    step(0.1);
    const List<MarchQueue> all = module<kingdomMapCtrl>().getMapEventList();
    const MarchQueue march = all[all.size()];
    for (const Value& hero : march.from()["heros"].table().byId(march.uid()).table().values())
      leaders.push_back(hero["id"].num());
  }
  // Equal heroes stand side by side after sorting, so looking at neighbours is enough to find one
  // who leads twice.
  std::ranges::sort(leaders);
  // Without this the check below would also pass if the armies had no heroes at all.
  EXPECT_GE(leaders.size(), 3u);
  EXPECT_EQ(std::ranges::adjacent_find(leaders), leaders.end());
}

// The first order is slow, and the player opens the next target meanwhile.
TEST_F(DispatchTest, ASecondArmyDoesNotTakeTheHeroesOfAnUnansweredFirst) {
  const int out = marches();
  // The first answer comes after 4 seconds, but the second order is given about one second after
  // the first.
  replies({.seconds = 4});
  for (int order : {worldMapDefine::worldMapTipButtonType_caiji,
                    worldMapDefine::worldMapTipButtonType_xiefang}) {
    VornDRemoveAllPanelFromManager();
    Table few = target(order);
    few.set("maxCount", 500);
    open("worldDispatchArmyView", {few});
    tap("Button_march");
    step(1);
  }
  step(4);
  // The second army had chosen its heroes before the first was confirmed. It was held back with a
  // request to wait, so there is a single new march.
  EXPECT_EQ(marches(), out + 1);
  EXPECT_TRUE(reads("wait a moment"));
  replies({});
  tap("Button_march");  // other heroes lead the new army
  step(0.1);
  EXPECT_EQ(marches(), out + 2);
}

TEST_F(DispatchTest, AHeroWhoHasSetOutWhileHeIsOfferedLeadsNoSecondArmy) {
  Table few = target(worldMapDefine::worldMapTipButtonType_caiji);
  few.set("maxCount", 500);
  Table next = few.copy();
  next.set("toPoint", Table{{"x", 377}, {"y", 416}});
  // By the time the player chooses, neither hero is free: Captain Rook has set out with the first
  // army, and Marshal Idris is the second hero of the new one.
  for (const char* chosen : {"Captain Rook", "Marshal Idris"}) {
    SCOPED_TRACE(chosen);
    begin();
    const int out = marches();
    replies({.seconds = 4});
    open("worldDispatchArmyView", {few});
    tap("Button_march");
    VornDRemoveAllPanelFromManager();
    open("worldDispatchArmyView", {next});
    tap("CCS_heroHeadView_1");
    // The answer to the first order arrives within these 5 seconds, while the list of heroes is
    // open.
    step(5);
    replies({});
    tap(chosen);
    tap("Button_ok");
    const std::vector<std::string> all = texts();
    // The hero may be named once on the screen, but not again as the leader of the new army.
    EXPECT_LE(std::ranges::count(all, chosen), 1);
    tap("Button_march");
    step(0.1);
    // Losing the chosen hero must not stop the army, which still has to set out.
    EXPECT_EQ(marches(), out + 2);
  }
}

TEST_F(DispatchTest, HeroesLetMoreSoldiersFollow) {
  auto alone = buildLogic::getExpArmyCount();
  auto led = buildLogic::getExpArmyCount(Table::list({1404, 1401}));
  // Heroes raise the total alone. The basic size, by which other tests measure an army, is the
  // same with and without them.
  EXPECT_EQ(alone.unchangesize, led.unchangesize);
  EXPECT_GT(led.total, alone.total);
}

TEST_F(DispatchTest, ABoostThatBeginsOrEndsMeanwhileChangesHowManyCanGo) {
  constexpr double kHour = 3600;
  // Twice as long as the boost below, so the city is still under its shield when the boost ends.
  cityBuffs::add(gBuffEffect::PEACE_SHIELD, 2 * kHour, 0);  // so that no soldiers are wounded
  open("worldDispatchArmyView", {target(worldMapDefine::worldMapTipButtonType_caiji)});
  const std::string before = text("Text_count");
  cityBuffs::add(gBuffEffect::MARCH_LIMIT_BOOST, kHour, 100);
  step(0.1);
  EXPECT_NE(text("Text_count"), before);
  // The boost runs out exactly now, and the steps after it give the screen time to take back the
  // larger limit.
  clock_.step(kHour);
  step(2);
  EXPECT_EQ(text("Text_count"), before);
}

TEST_F(DispatchTest, APlayerWhoLacksStaminaForAHuntCanDrinkFirst) {
  const int out = marches();
  // Adds or takes away the difference, so that exactly 4 stamina remain whatever the player had,
  // one less than the hunt costs.
  playerGoods::gain(gIDDef::STAMINA, 4 - playerGoods::count(gIDDef::STAMINA));
  Table prey = target(worldMapDefine::worldMapTipButtonType_gongji);
  // Each monster overwrites the point of the one before, so the last one in the list becomes the
  // prey.
  for (const MapObject& object : module<realmMap>().objects())
    if (object.objType() == gMapObjTypeDef::mapObjTypeNpc)
      prey.set("toPoint", Table{{"x", object.x()}, {"y", object.y()}});
  prey.set("instanceType", gMapObjTypeDef::mapObjTypeNpc);
  open("worldDispatchArmyView", {prey});
  EXPECT_EQ(text("Text_load"), "Stamina: 5");
  // Instead of sending the army, this brings up the drinks. One of them gives 10 stamina, which
  // makes 14 and is enough for the 5 that the hunt needs.
  tap("Button_march");
  step(0.5);
  EXPECT_EQ(marches(), out);
  tap(beside("10 Stamina", "Button_use"));
  step(0.5);
  tap("Button_close");
  step(0.5);
  tap("Button_march");
  step(0.1);
  EXPECT_EQ(marches(), out + 1);
}

TEST_F(DispatchTest, AHuntEndsWithAReport) {
  struct Case {
    ClientRun run;
    const char* title;
  };
  for (const Case& c :
       {Case{{}, "You defeated "},
        Case{{.edition = "zym", .language = "ar", .height = 960}, "ربحت الهجوم: "}}) {
    begin(c.run);
    MapObject prey;
    // Takes the last monster of level 5, so that both runs hunt prey of the same strength.
    for (const MapObject& object : module<realmMap>().objects())
      if (object.objType() == gMapObjTypeDef::mapObjTypeNpc && object.lv() == 5) prey = object;
    open("worldDispatchArmyView",
         {Table{{"toPoint", Table{{"x", prey.x()}, {"y", prey.y()}}},
                {"dispatchType", worldMapDefine::worldMapTipButtonType_gongji},
                {"instanceType", gMapObjTypeDef::mapObjTypeNpc},
                {"targetName", "A monster"}}});
    tap("Button_march");
    // An hour is enough for the way and the fight, and the step after it lets the game catch up
    // and write the report.
    clock_.step(3600);
    step(1.1);
    open("mailView");
    step(0.5);
    const std::string title = c.title + worldMapDefine::getMonsterName(prey.objId());
    tap(title);
    step(0.5);
    // The survivors are the soldiers sent, less those whom the other side killed.
    const auto count = [this](const char* label) {
      // The labels have commas between the thousands, at which `std::stoi` would stop reading:
      // "1,250" would become 1.
      std::string digits = text(label);
      std::erase(digits, ',');
      return std::stoi(digits);
    };
    EXPECT_EQ(count("Text_soldiersAtk") - count("Text_killedDef"), count("Text_leftAtk"));
    // The hunt was won, so the attackers must have killed as many as the other side had.
    EXPECT_EQ(count("Text_killedAtk"), count("Text_soldiersDef"));
    tap("Button_details");
    step(3);
    EXPECT_TRUE(isShown("Button_ok"));
  }
}
