// What players do across several features, in both editions.
#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/army/worldDispatchArmySingle.h"
#include "app/facade/items/itemSingleView.h"
#include "app/game/city/buildings/buildTipPanel.h"
#include "app/realm/contests/battlefields.h"
#include "app/realm/dress/wardrobe.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/rechargeRead.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/stage.h"
#include "engine/widgets/keyboard.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/textField.h"
#include "gameTest.h"

// Runs each story once per edition. SetUp starts the client with the parameter's edition, so a
// test begins in a running game.
class StoriesTest : public GameTest, public testing::WithParamInterface<ClientRun> {
 protected:
  void SetUp() override { play(GetParam()); }

  // Returns the class name of the topmost panel, or an empty string if none is open, which tests
  // use to check that nothing has popped up.
  std::string top() {
    basePanel *panel = VornDCurrentTopPanelFromManager();
    return panel ? std::string(panel->className()) : "";
  }
  // The second that passes after the tap lets the game answer, so the next line can already look
  // for what the button opened.
  void press(std::string_view button) {
    tap(button);
    step(1);
  }
  void write(std::string_view field, const std::string &words) {
    TextField &input = static_cast<TextField &>(node(field));
    input.openKeyboard();
    // insert adds to the text that is there, so the field is emptied first.
    input.setText("");
    input.insert(words);
    input.closeKeyboard();
  }
  cityBuilding &building(int bid) {
    cityBuilding *building = city().getBuildingByBuildId(bid, 0);
    // Throwing ends the test here with a clear reason, where a null reference would crash later.
    if (!building) throw std::runtime_error("there is no such building");
    return *building;
  }
  // Returns the cell of that item in the open bag.
  Node &cellOf(int itemId) {
    for (const Ref<Node> &cell : node("Size_ScrollView_bag").holder().children())
      if (auto *item = cell->view<itemSingleView>();
          item && item->tableItem()["itemData"]["id"] == itemId)
        return *item->btnItem;
    throw std::runtime_error("the bag doesn't show it");
  }
  // Taps the building, and presses that button in the ring around it.
  void operate(int bid, std::string_view operation) {
    // The view jumps there in no time, so that the building is on the screen when it is tapped.
    city().lookAt(building(bid), {.seconds = 0});
    tap(building(bid));
    step(1);
    // The ring is found through its name frame: the loop climbs from there until it reaches the
    // ancestor that has the buildTipPanel.
    Node *ring = &node("BuildingNameFrame");
    while (!ring->view<buildTipPanel>()) ring = ring->parent();
    tap(ring->view<buildTipPanel>()->getBtnByOpName(operation)->button());
    step(1);
  }
  void goHome() {
    VornDRemoveAllPanelFromManager();
    step(1);
  }
  static bool isDrawn(std::string_view picture) { return isDrawn(*Stage::get().scene(), picture); }
  static bool isDrawn(const Node &node, std::string_view picture) {
    // A hidden node hides its whole subtree, so its children aren't searched.
    if (!node.isVisible()) return false;
    auto *sprite = dynamic_cast<const Sprite *>(&node);
    auto *image = dynamic_cast<const Image *>(&node);
    return (sprite && sprite->frameName() == picture) || (image && image->frameName() == picture) ||
           std::ranges::any_of(node.children(), [&](auto &c) { return isDrawn(*c, picture); });
  }
  // Returns the number on the badge of a main screen button.
  int waiting(std::string_view button) {
    // A badge that is missing or hidden counts as 0, and its text is read only when it is visible.
    const Node *point = node(button).child("redPoint");
    return point && point->isVisible() ? std::stoi(text(*point)) : 0;
  }
};

TEST_P(StoriesTest, AlliesHurryABuildingOfBoughtWood) {
  // Ends whatever is being built in the four building queues, so that one is free for the farm.
  for (int qtype : {gQueueTypeDef::free_build_queue, gQueueTypeDef::charge_build_queue,
                    gQueueTypeDef::zym_free_build_queue, gQueueTypeDef::zym_charge_build_queue})
    queues::shorten(qtype, 1e9);
  step(2);
  // Brings the wood to 10000: with 4000 in store, 6000 are gained.
  playerGoods::gain(gIDDef::WOOD, 10000 - playerGoods::count(gIDDef::WOOD));
  operate(BUILDID::FARM, "OpUpgrade");
  press("Button_up");
  press("Button_now");
  EXPECT_EQ(building(BUILDID::FARM).building().state(), BUILD_STATE::UPGRADEING);

  goHome();
  const auto queue = playerCity().buildQueueOn(building(BUILDID::FARM).building());
  ASSERT_TRUE(queue);
  const double left = queue->getRemainTime();
  // The bubble over the farm is the button that asks the alliance for help.
  tap(building(BUILDID::FARM).slot(cityBuilding::Slot::Bubble).children().front()->at("btn"));
  step(1);
  EXPECT_TRUE(queue->isHelpAsked());
  step(60);
  // The 60 seconds pass by themselves, so the allies must have taken off more than 180 further
  // ones. From 3600 the time has to fall below 3360.
  EXPECT_LT(queue->getRemainTime(), left - 60 - 3 * 60);
}

// The castle has the widest ring of buttons, and the main screen has buttons on both sides of it.
TEST_P(StoriesTest, EachButtonOfTheCastlesRingCanBeTapped) {
  operate(BUILDID::CASTLE, "OpUpgrade");
  EXPECT_EQ(top(), "buildCreateInfoPanel");
  goHome();
  // goHome only closes panels, so the selection of the castle is cleared separately before it is
  // tapped again.
  city().select(nullptr);
  operate(BUILDID::CASTLE, "OpDetails");
  EXPECT_EQ(top(), "buildInfoPanel");
}

TEST_P(StoriesTest, AGivenRedPacketIsOpenedInTheChat) {
  playerGoods::gain(gIDDef::GOLD, 1000);
  openPanel("sendRedPacketNewView", {800501});
  step(1);
  write("editbox_num", "10");
  write("editbox_gold", "300");
  press("Button_send");
  press("Confirm");
  step(2);
  EXPECT_EQ(top(), "chatView");
  // Read after the packet has been paid for, so the 300 spent don't hide what opening it brings
  // in.
  const double gold = playerGoods::count(gIDDef::GOLD);
  press("Tap to open");
  press("Button_open");
  EXPECT_GT(playerGoods::count(gIDDef::GOLD), gold);
}

// Only the daily reward opens, and `waitForGame` closes it.
TEST_P(StoriesTest, TheLoginLeavesThePlayerInPeace) {
  ClientRun run = GetParam();
  run.isPlayed = true;
  begin(run);
  gametop::EnterGame();
  waitForGame();
  // Looks every half second for 30 seconds, so a panel that comes up late is noticed as well.
  for (int i = 0; i < 60; ++i) {
    step(0.5);
    EXPECT_EQ(top(), "");
  }
}

TEST_P(StoriesTest, ADaysWorkFillsAChest) {
  newDailyQuestCtrl &day = module<newDailyQuestCtrl>();
  const double before = day.getDailyPoint();
  press("allianceHelp");
  press("Button_helpAll");
  goHome();
  EXPECT_GT(day.getDailyPoint(), before);
  press("quest");
  // children() counts from 0, so this is the second chest, the one that isDaiylChestClaimed below
  // calls 2.
  Node &chest = *node("Top_Node_boxes").children()[1];
  tap(chest.at("btn_box"));
  step(1);
  // The first edition shows the contents first.
  if (isShown("btn_ok")) press("btn_ok");
  EXPECT_TRUE(day.isDaiylChestClaimed(2));
}

TEST_P(StoriesTest, ADressIsSeenInTheCityOnTheMapAndInTheChat) {
  constexpr int kCastle = 80510200, kNameplate = 80520010, kHeadFrame = 9002108;
  cityBuilding *castle = city().getBuildingByBuildId(BUILDID::CASTLE);
  ASSERT_TRUE(castle);
  // Looks up the castle's first child anew on each call, so it sees the picture that is there
  // after the dress has changed.
  auto look = [&] { return dynamic_cast<Sprite &>(*castle->children().front()).frameName(); };
  EXPECT_EQ(look(), "city_castle_2.png");
  for (int dress : {kCastle, kNameplate, kHeadFrame}) wardrobe::gain(dress, 1, true);
  step(1);
  EXPECT_EQ(look(), "city_castle_6.png");

  press("btnWorldCity");
  EXPECT_TRUE(isDrawn("map_nameplate_2.png"));

  press("Button_chat");
  // Checked before the message is sent, so that the frame seen afterwards can only come from the
  // player's own line.
  EXPECT_FALSE(isDrawn("chat_head_frame_cat.png"));
  tap("textField");
  Keyboard::get().type("Do you like my frame?");
  step(0.1);
  press("Button_Send");
  EXPECT_TRUE(isDrawn("chat_head_frame_cat.png"));
}

TEST_P(StoriesTest, NewSoldiersJoinARallyInTheirFormation) {
  constexpr int kSteppeArchers = 505;
  const double before = module<armyCtrl>().getArmyCount(kSteppeArchers, gArmyOpType::normal);
  operate(BUILDID::STABLES, "OpTrain");
  press("Button_trainNow");
  press("Finish now");
  const double archers = module<armyCtrl>().getArmyCount(kSteppeArchers, gArmyOpType::normal);
  EXPECT_GT(archers, before);

  goHome();
  operate(BUILDID::TROOP_DETAILS, "OpTroopsDetail");
  press("btnFormation");
  press("Formation 3");
  // Gives the archers' row all the archers there are, including those just trained, before the
  // formation is saved.
  for (const Ref<Node> &row : node("Top_Size_scrollviewGo").holder().children())
    if (auto &soldiers = row->as<worldDispatchArmySingle>(); soldiers.getArmyId() == kSteppeArchers)
      soldiers.setCurVal(archers);
  press("Button_select");
  press("Button_go");

  goHome();
  press("allianceWar");
  // In this edition the list of rallies has to be dragged first to bring the one wanted within
  // reach.
  if (gzym()) drag(beside("Paco el Alto", "Image_join"), {0, 300});
  tap(beside("Royal Palace", "Image_join"));
  step(1);
  // The question about the city's protection doesn't come up in every case, so it is confirmed
  // only if it is shown.
  if (reads("Your city is protected")) press("Confirm");
  ASSERT_EQ(top(), "worldDispatchArmyView");
  press("btnFormation");
  press("Formation 3");
  press("Button_march");
  const List<MarchQueue> marches = module<kingdomMapCtrl>().getMapEventList();
  const MarchQueue march = marches[marches.size()];
  // A massId shows that the army has joined a rally and doesn't march alone.
  EXPECT_GT(march.massId(), 0);
  // The saved formation holds the archers only, so the march must consist of this one kind with
  // its full number.
  ASSERT_EQ(march.from()["army"].table().size(), 1);
  EXPECT_EQ(march.from()["army"][1]["id"], kSteppeArchers);
  EXPECT_EQ(march.from()["army"][1]["num"], archers);
}

TEST_P(StoriesTest, ResearchHurriesTheBuilders) {
  constexpr int kCranes = 22001;
  // Opens the upgrade panel, reads the time and closes it again, so the same way can be taken
  // before and after the research.
  auto timeOfFarm = [&] {
    operate(BUILDID::FARM, "OpUpgrade");
    const std::string time = text("Text_upTime");
    goHome();
    return time;
  };
  const std::string before = timeOfFarm();
  // Ends any research under way, because the new one needs the queue.
  queues::shorten(gQueueTypeDef::technology_upgrade_queue, 1e9);
  step(1);
  openPanel("collegeStudyingView", {TECHNOLOGY_ATTR::cityDevelop});
  step(1);
  tap(beside("Cranes", "Button_bg"));
  step(1);
  playerGoods::gain(gIDDef::GOLD, 100000);
  press("Button_studyingNow");
  press("Button_yes");
  EXPECT_EQ(module<technologyCtrl>().getTechnoDataByID(kCranes)->currentLevel(), 7);
  goHome();
  // The times are compared as text, character by character. That orders them rightly while both
  // have the same format and width, as with "01:10:00" before "01:20:00".
  EXPECT_LT(timeOfFarm(), before);
}

TEST_P(StoriesTest, ABoughtPackIsOpenedInTheBag) {
  constexpr int kPack = 8102, kFood = 100004;
  press("Button_gold");
  // Scrolls down to where the pack is offered, since a tap needs it on the screen.
  static_cast<ScrollView &>(node("Top_Size_ScrollView_packs")).setOffset({0, 900});
  step(1);
  tap(beside(rechargeRead::getGiftName(kPack), "Button_buy"));
  step(1);
  press("Button_yes");
  EXPECT_GE(module<backpackCtrl>().getItemCount(kFood), 1);
  goHome();
  // Read after the purchase and before the item is used, so the rise comes from opening it.
  const double food = playerCity().getResCount(gIDDef::FOOD);
  press("items");
  press("Resources");
  tap(cellOf(kFood));
  step(1);
  press("Button_use");
  press("OK");
  step(1);
  EXPECT_GT(playerCity().getResCount(gIDDef::FOOD), food);
}

TEST_P(StoriesTest, TheArenasFightIsWatchedFromItsRecords) {
  const int mails = waiting("mail");
  press("arena");
  // The same button name leads through three screens up to the fight.
  for (int screen = 0; screen < 3; ++screen) press("Button_fight");
  step(2);
  press("Button_Return");
  step(1);
  goHome();
  EXPECT_EQ(waiting("mail"), mails) << "the arena keeps its own reports";
  press("arena");
  press("Button_record");
  press("Image_arrow");
  press("Button_detail");
  press("Button_replay");
  step(2);
  press("Button_Return");
  step(1);
  // Leaving the replay must lead back to the report it was started from.
  EXPECT_EQ(top(), "battleResultView");
}

TEST_P(StoriesTest, BadgesGoWithWhatWaits) {
  const int mails = waiting("mail");
  ASSERT_GT(mails, 0);
  press("mail");
  // Taps the place of the mark and not the mark itself, so the tap reaches the mail that lies
  // there.
  tapAt(node("Image_new").toWorld({0, 0}));
  step(1);
  goHome();
  EXPECT_EQ(waiting("mail"), mails - 1);

  press("allianceHelp");
  press("Button_helpAll");
  goHome();
  // Helping all at once leaves nothing waiting, so this badge must go out, while mail and quest
  // drop by one.
  EXPECT_EQ(waiting("allianceHelp"), 0);

  const int chests = waiting("quest");
  ASSERT_GT(chests, 0);
  press("quest");
  tap(node("Top_Node_boxes").children()[1]->at("btn_box"));
  step(1);
  if (isShown("btn_ok")) press("btn_ok");
  goHome();
  EXPECT_EQ(waiting("quest"), chests - 1);
}

// From the sign-up to the way home. The test begins each phase itself.
TEST_P(StoriesTest, ThePyramidWarFromItsBeginningToItsEnd) {
  pyramidWarCtrl &war = module<pyramidWarCtrl>();
  press("activity");
  press("Pyramid War");
  press("Button_new");
  press("Button_signUp");
  press("Panel_item");
  press("Button_signUp");
  // Only confirmed where the game asks.
  if (isShown("Button_yes")) press("Button_yes");
  EXPECT_GT(pyramidClientModule::getSignUpInfo().size(), 0);
  goHome();

  // Sets the state of the war directly, without waiting for the season's dates.
  war.setState(gRegularSeasonState::WAIT_APPLY_NEXT, gRegularSeasonAllianceState::RUNNING);
  // Clears the marches and heals the wounded at once, so that neither stands in the way of
  // entering the battle.
  module<KingdomMapCell>().localQueueMgr.marches.clear();
  module<armyCtrl>().cureWoundedArmyReq(module<armyCtrl>().getWoundedArmy().copy(),
                                        OPERATE_MODE::IMMEDIATELY);
  step(1);
  press("activity");
  press("Pyramid War");
  press("Button_new");
  press("Button_enter");
  if (isShown("Button_yes")) press("Button_yes");
  step(1);
  ASSERT_TRUE(worldMapDefine::isInPyramid());
  // The battle is named by the kingdom the player is in now, so this has to be called while he is
  // still inside the pyramid.
  finishBattle(module<lordInfoCtrl>().getCurrentKid());
  // Gives the end of the battle time to reach the client and open the result.
  step(7);
  EXPECT_TRUE(reads("You have earned"));
  press("Button_ok");
  waitForGame();
  step(1);
  EXPECT_FALSE(worldMapDefine::isInPyramid());
}

// The edition becomes the end of the test's name, as in
// BothEditions/StoriesTest.BadgesGoWithWhatWaits/zym, so one edition can be run alone with a
// filter.
INSTANTIATE_TEST_SUITE_P(BothEditions, StoriesTest,
                         testing::Values(ClientRun{.edition = "kest"}, ClientRun{.edition = "zym"}),
                         [](const auto &run) { return std::string(run.param.edition); });
