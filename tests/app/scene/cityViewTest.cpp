#include <cmath>

#include "allocations.h"
#include "app/common/device/settings.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/city/cityEffects.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/progress/dayAndNight.h"
#include "app/facade/world/navigation.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/queues.h"
#include "app/scene/cityArt.h"
#include "app/state/activities/loginRewardCtrl.h"
#include "app/state/activities/timeRewardCtrl.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildPlots.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/city/stuffWorkshopCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/gametop.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"
#include "engine/system/json.h"
#include "gameTest.h"

class CityViewTest : public GameTest {
 protected:
  Point middle() const {
    return {Stage::get().display().width / 2, Stage::get().display().height / 2};
  }
  // Returns where a building is on the screen.
  Point seen(const cityBuilding& building) { return city().pane().fromMap(building.middle()); }
  void touch(const cityBuilding& building) {
    city().lookAt(building, {.seconds = 0});
    forgetTaps();  // the next tap counts, however soon it comes
    tapAt(seen(building));
  }
  // Returns a point of the ground on the screen that the event hall's name covers when it is shown.
  Point groundUnderAName() {
    cityBuilding& hall = *city().getBuildingByBuildId(BUILDID::EVENT_CENTER);
    hall.showName(true);
    city().lookAt(hall, {.seconds = 0});
    const Node& name = hall.slot(cityBuilding::Slot::Name).at("Image_bg");
    const Point ground = name.toWorld({2, name.height() / 2});
    hall.showName(false);
    return ground;
  }
  // Demolishes a farm and returns its slot.
  int freePlot() {
    queues::shorten(buildLogic::builderQueues()[0], 1e9);
    const int slot = playerCity().find(BUILDID::FARM, 1)->index();
    playerCity().demolishBuildReq(slot, {});
    queues::shorten(buildLogic::builderQueues()[0], 1e9);
    step(1.5);
    return slot;
  }
  // Taps a building's badge, which must disappear once its request is made.
  void tapBadge(int bid) {
    cityBuilding& building = *city().getBuildingByBuildId(bid);
    city().lookAt(building, {.seconds = 0});
    const Node& badge = building.slot(cityBuilding::Slot::Bubble).at("buildingToptip");
    tap(badge.at("btn"));
    step(1.5);
    EXPECT_FALSE(badge.isVisible()) << bid;
  }
};

TEST_F(CityViewTest, TheCameraFollowsTheFingerAndGlidesOn) {
  mapPane& pane = city().pane();
  Point before = pane.toMap(middle());
  drag(*city().getBuildingByBuildId(BUILDID::CASTLE), {-100, 0});
  EXPECT_FALSE(city().selected()) << "a drag chooses nothing";
  Point released = pane.toMap(middle());
  EXPECT_NEAR(released.x - before.x, 100 / pane.mapZoom(), 12 / pane.mapZoom());
  EXPECT_TRUE(pane.isMoving());
  step(2);
  EXPECT_GT(pane.toMap(middle()).x, released.x);
  EXPECT_FALSE(pane.isMoving());
  pane.show({-9000, -9000}, middle());
  EXPECT_GE(pane.seen().x, cityArt::kGround.x - 1e-6) << "never beyond the land";
  EXPECT_GE(pane.seen().y, cityArt::kGround.y - 1e-6);
}

TEST_F(CityViewTest, TheBarOverTheWorkshopNamesEachPiece) {
  module<stuffWorkshopCtrl>();  // resumes the work in the workshop
  cityBuilding& workshop = *city().getBuildingByBuildId(BUILDID::MATERIAL_WORKSHOP);
  auto bar = [&] { return text(workshop.slot(cityBuilding::Slot::Progress).at("textTip")); };
  step(2);
  EXPECT_EQ(bar(), itemDesRead::getName(60003));
  clock_.step(600);
  step(4);
  EXPECT_EQ(bar(), itemDesRead::getName(60005));
}

TEST_F(CityViewTest, TheBarOverTheDrillGroundTellsWhoIsPromoted) {
  module<armyCtrl>().promotionArmyReq(BUILDID::DRILL_GROUDS, 505, 500, OPERATE_MODE::NORMAL, 503);
  step(2);
  cityBuilding& ground = *city().getBuildingByBuildId(BUILDID::DRILL_GROUDS);
  EXPECT_EQ(text(ground.slot(cityBuilding::Slot::Progress).at("textTip")), "Steppe Archer: 500");
}

TEST_F(CityViewTest, TheBarNamesAResearchThatOutlastsTheUpgrade) {
  for (int qtype : {gQueueTypeDef::free_build_queue, gQueueTypeDef::charge_build_queue})
    queues::shorten(qtype, 1e9);
  step(2);
  cityBuilding& wonder = *city().getBuildingByBuildId(BUILDID::MIRACLE);
  const int qtype = buildLogic::getIdleBuildQueue().qtype;
  Building(wonder.building()).state(BUILD_STATE::UPGRADEING);
  queues::start(qtype, 600,
                {{"bid", BUILDID::MIRACLE}, {"iid", 0}, {"optype", BUILD_OPERATE_TYPE::UPGRADE}});
  queues::start(gQueueTypeDef::war_tech_research, 7200, {{"technologyID", 26002}});
  const auto bar = [&] { return text(wonder.slot(cityBuilding::Slot::Progress).at("textTip")); };
  step(2);
  EXPECT_EQ(bar(), "Upgrading");
  queues::shorten(qtype, 600);
  step(3);
  EXPECT_EQ(bar(), "War Banners");
}

TEST_F(CityViewTest, TheCountdownOverTheDockGoesWhenTheShipArrives) {
  const auto way = module<queueCtrl>().queryQueue(gQueueTypeDef::time_reward);
  ASSERT_TRUE(way);
  cityBuilding& dock = *city().getBuildingByBuildId(BUILDID::HARBOR);
  EXPECT_FALSE(dock.slot(cityBuilding::Slot::Arrival).children().empty());
  clock_.step(way->getRemainTime() - 3);
  step(6);
  EXPECT_TRUE(module<timeRewardCtrl>().isReady());
  EXPECT_TRUE(dock.slot(cityBuilding::Slot::Arrival).children().empty());
  module<timeRewardCtrl>().receiveReward();
  step(2);
  ASSERT_FALSE(dock.slot(cityBuilding::Slot::Arrival).children().empty()) << "the next one sails";
  EXPECT_NE(text(dock.slot(cityBuilding::Slot::Arrival).at("Text_time")), "00:00:00");
}

TEST_F(CityViewTest, BuildingsLevelsCanBeReadBesideTheirNames) {
  const auto place = [this](int bid, cityBuilding::Slot slot, const char* part) {
    return city().getBuildingByBuildId(bid)->slot(slot).at(part).worldBox();
  };
  // These buildings overlap.
  const int plots[] = {BUILDID::CASTLE, BUILDID::COLLEGE, BUILDID::HARBOR};
  for (int named : plots) {
    city().getBuildingByBuildId(named)->showName(true);
    const Rect name = place(named, cityBuilding::Slot::Name, "Image_bg");
    for (int bid : plots)
      EXPECT_FALSE(name.intersects(place(bid, cityBuilding::Slot::Level, "spriteBuildLvBg")))
          << named << " covers " << bid;
  }
}

TEST_F(CityViewTest, WhatWaitsInTheCommunityIsCountedAtEachReturn) {
  auto tell = [](int count) {
    callFromNative(
        "userSDKManager_sdkMessageCallBack",
        json::write(Table{{"msgType", "community"}, {"count", count}, {"success", true}}));
  };
  auto shown = [&] {
    const Node& slot = city().getBuildingByBuildId(BUILDID::HELP)->slot(cityBuilding::Slot::Bubble);
    const bool isSeen = !slot.children().empty() && slot.children()[0]->isVisible();
    return isSeen ? text(*slot.children()[0]) : "";
  };
  VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_MAP}});
  step(2);
  tell(3);
  VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_CITY}});
  step(2);
  EXPECT_EQ(shown(), "3");
  tell(0);
  EXPECT_EQ(shown(), "");

  tell(2);
  cityBuilding& tent = *city().getBuildingByBuildId(BUILDID::HELP);
  city().lookAt(tent, {.seconds = 0});
  const Node& bubble = *tent.slot(cityBuilding::Slot::Bubble).children()[0];
  tapAt(bubble.toWorld(Point{bubble.width() / 2, bubble.height() / 2}));
  EXPECT_EQ(city().selected(), &tent) << "the count leads there";
}

TEST_F(CityViewTest, ASecondTapOnTheGroundIsNotForTheNameThatHasComeUpThere) {
  const Point ground = groundUnderAName();
  for (int i = 0; i < 2; ++i) {
    tapAt(ground);
    step(0.15);
  }
  EXPECT_TRUE(reads("Event Hall"));
  EXPECT_FALSE(city().selected());
}

TEST_F(CityViewTest, ATapOnTheGroundNamesTheBuildingsWithoutABar) {
  queues::start(gQueueTypeDef::hostpital_queue, 3600,
                {{"bid", BUILDID::HOSTPITAL}, {"army", Table{{"404", 10}}}});
  step(2);
  tapAt(groundUnderAName());
  const auto named = [this](std::string_view name) { return std::ranges::count(texts(), name); };
  EXPECT_EQ(named("Hospital"), 2) << "one of the three shows the healing";
  EXPECT_EQ(named("Market"), 0) << "which is being upgraded";
}

TEST_F(CityViewTest, TwoFingersZoomAboutTheirMiddle) {
  mapPane& pane = city().pane();
  TouchDispatcher& fingers = TouchDispatcher::get();
  const double zoom = 0.9;
  const Point about = cityArt::place(21, 22);  // far from the edges
  pane.show(about, middle(), zoom);
  fingers.began(1, middle() - Point{60, 0});
  fingers.began(2, middle() + Point{60, 0});
  for (int i = 1; i <= 6; ++i) {
    fingers.moved(1, middle() - Point{60.0 + i * 5, 0});
    fingers.moved(2, middle() + Point{60.0 + i * 5, 0});
    step(1.0 / 60);
  }
  fingers.ended(1, middle() - Point{90, 0});
  fingers.ended(2, middle() + Point{90, 0});
  EXPECT_NEAR(pane.mapZoom() / zoom, 1.43, 0.1);  // zooming begins after a short movement
  EXPECT_NEAR(pane.toMap(middle()).x, about.x, 12);
}

// One of the fingers may rest, as a thumb does.
TEST_F(CityViewTest, TwoFingersThatZoomChooseNoBuilding) {
  cityBuilding* market = city().getBuildingByBuildId(BUILDID::MARKET);
  for (const bool isThumbLiftedFirst : {true, false}) {
    city().lookAt(*market, {.seconds = 0});
    const double zoom = city().pane().mapZoom();
    const Point thumb = seen(*market), to = thumb + Point{160, 160};
    TouchDispatcher& fingers = TouchDispatcher::get();
    fingers.began(1, thumb);
    fingers.began(2, thumb + Point{100, 100});
    for (int i = 5; i >= 0; --i) {
      fingers.moved(2, to - Point{10.0 * i, 10.0 * i});
      step(1.0 / 60);
    }
    isThumbLiftedFirst ? fingers.ended(1, thumb) : fingers.ended(2, to);
    isThumbLiftedFirst ? fingers.ended(2, to) : fingers.ended(1, thumb);
    step(1);
    EXPECT_FALSE(city().selected());
    EXPECT_GT(city().pane().mapZoom(), zoom);
    city().pane().zoomAbout(zoom, thumb);
  }
}

TEST_F(CityViewTest, AllThatTheCastleOffersIsOnTheScreenFromNearby) {
  cityBuilding& castle = *city().getBuildingByBuildId(BUILDID::CASTLE);
  Building(castle.building()).lv(17);  // at this level the castle has an offer
  city().lookAt(castle, {.scale = 1.5, .seconds = 0});
  tap(castle);
  step(1);
  for (const char* offer : {"Upgrade", "Castle Offer", "Details"}) {
    const Rect button = beside(offer, "Button").worldBox();
    EXPECT_GE(button.x, 0) << offer;
    EXPECT_LE(button.right(), Stage::get().display().width) << offer;
  }
}

TEST_F(CityViewTest, TheDaysRewardShinesUntilItIsTaken) {
  cityBuilding& centre = *city().getBuildingByBuildId(BUILDID::EVENT_CENTER);
  const auto shines = [&] {
    return std::ranges::any_of(
        centre.slot(cityBuilding::Slot::Work).children(),
        [](const Ref<Node>& mark) { return mark->view<cityBuildEffect>() != nullptr; });
  };
  EXPECT_FALSE(shines());
  clock_.step(24 * 3600);
  step(3);
  EXPECT_TRUE(shines());
  module<loginRewardCtrl>().receiveReward();
  step(3);
  EXPECT_FALSE(shines());
}

TEST_F(CityViewTest, TheWheelZoomsOnlyWhereTheCityIsSeen) {
  mapPane& pane = city().pane();
  const Point about = cityArt::place(21, 22);
  pane.show(about, middle(), 0.9);
  TouchDispatcher::get().turnWheel(middle(), 1);
  EXPECT_NEAR(pane.mapZoom(), 0.9 * 1.15, 1e-6);
  EXPECT_NEAR(pane.toMap(middle()).x, about.x, 1e-6);
  open("allianceCreateFlagView");
  TouchDispatcher::get().turnWheel(middle(), 1);
  EXPECT_NEAR(pane.mapZoom(), 0.9 * 1.15, 1e-6);
}

TEST_F(CityViewTest, ATapChoosesABuildingAndComesNearer) {
  cityBuilding* market = city().getBuildingByBuildId(BUILDID::MARKET);
  ASSERT_TRUE(market);
  city().lookAt(*market, {.seconds = 0});
  TouchDispatcher::get().began(0, seen(*market));
  TouchDispatcher::get().ended(0, seen(*market));
  step(1);
  EXPECT_EQ(city().selected(), market);
  EXPECT_NEAR(seen(*market).x, middle().x, 1);
  EXPECT_TRUE(reads("Market"));
  VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TIP",
                   {{"buildIndex", market->building().index() + 1}});
  EXPECT_TRUE(city().selected()) << "that was another building";
  VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TIP");
  EXPECT_FALSE(city().selected());
}

TEST_F(CityViewTest, ScreensFrameABuildingAndLetGo) {
  cityBuilding* castle = city().getBuildingByBuildId(BUILDID::CASTLE);
  Point before = city().pane().toMap(middle());
  double zoom = city().pane().mapZoom();
  bool isCalled = false;
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                   {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD},
                    {"buildIndex", castle->building().index()},
                    {"scale", 1.2},
                    {"xOffset", 200},
                    {"yOffset", 700},
                    {"noOffsetDuration", true},
                    {"delay", 0.2},
                    {"handle", [&](const Args&) -> Value {
                       isCalled = true;
                       return {};
                     }}});
  EXPECT_NEAR(seen(*castle).x, 200, 0.5);
  EXPECT_NEAR(seen(*castle).y, 700, 0.5);
  EXPECT_NEAR(city().getMapScale(), 1.2, 1e-9);
  step(0.3);
  EXPECT_TRUE(isCalled);
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                   {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_RECOVER}});
  step(1);
  EXPECT_NEAR(city().pane().toMap(middle()).x, before.x, 0.5);
  EXPECT_NEAR(city().getMapScale(), zoom, 1e-6);
}

TEST_F(CityViewTest, JumpsReachTheBuildingInEachEdition) {
  VornDGotoCityBuild(
      {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP_HAND}, {"bid", BUILDID::COLLEGE}});
  step(1);
  ASSERT_TRUE(city().selected());
  EXPECT_EQ(city().selected()->building().bid(), BUILDID::COLLEGE);

  play({.edition = "zym"});
  // The screens of this edition address a building by its id.
  cityBuilding* college = city().getBuildingByBuildId(BUILDID::COLLEGE);
  ASSERT_TRUE(college);
  VornDGotoCityBuild({{"bid", BUILDID::COLLEGE}, {"iid", college->building().dynamicId()}});
  step(1);
  EXPECT_EQ(city().selected(), college);

  // The jump leads to one of several farms, while the world map is open.
  cityBuilding* farm = city().getBuildingByBuildId(BUILDID::FARM, 2);
  const Table jump{{"bid", BUILDID::FARM}, {"iid", farm->building().dynamicId()}};
  VornDGotoWorldMapPoint();
  VornDGotoCityBuild(jump);
  EXPECT_EQ(city().selected(), city().getBuildingByBuildId(BUILDID::FARM, 2));

  // Some screens only want the castle in view behind them.
  city().select(nullptr);
  VornDSendMessage("MESSAGE_ZYM_CITY_GOTO", {{"bid", BUILDID::CASTLE}});
  step(1);
  EXPECT_FALSE(city().selected());
  EXPECT_NEAR(seen(*city().getBuildingByBuildId(BUILDID::CASTLE)).x, middle().x, 1);
}

TEST_F(CityViewTest, AnErrandLeadsToItsBuilding) {
  mildGuideManager::starMildByNewPlayerQuestID(gNewPLayerTaskType::BUILD_UPGRADE,
                                               {{"bid", BUILDID::EMBASSY}, {"lv", 5}});
  EXPECT_EQ(mildGuideManager::getVariate("buildTipPanel", "bid"), BUILDID::EMBASSY);
  step(1.5);
  ASSERT_TRUE(city().selected());
  EXPECT_EQ(city().selected()->building().bid(), BUILDID::EMBASSY);
  EXPECT_EQ(sent("MESSAGE_SHOW_BUILD_TIP_BUTTON_HAND").size(), 1u) << "the ring asked for it";
  EXPECT_TRUE(isShown("buildTopTipHand"));
  mildGuideManager::clean();
  EXPECT_TRUE(mildGuideManager::getVariate("buildTipPanel").isEmpty());

  // If the building is already being upgraded, the hand points at the speed-up.
  mildGuideManager::starMildByNewPlayerQuestID(gNewPLayerTaskType::BUILD_UPGRADE,
                                               {{"bid", BUILDID::MARKET}, {"lv", 15}});
  step(1.5);
  EXPECT_TRUE(isShown("mildEffect"));
  EXPECT_TRUE(mildGuideManager::getVariate("buildTipPanel").isEmpty());
}

TEST_F(CityViewTest, AFreePlotShowsWhatIsToBeBuilt) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    auto pictures = [&] { return node("objects").children().size(); };
    const int slot = freePlot();
    const std::size_t before = pictures();
    for (int bid : {BUILDID::FARM, BUILDID::SAWMILL})
      VornDSendMessage("MESSAGE_MAINCITYVIEW_ADD_BUILD_PREVIEW", {{"index", slot}, {"bid", bid}});
    EXPECT_EQ(pictures(), before + 1) << edition;
    VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_PREVIEW_NEW", {{"index", slot}});
    EXPECT_EQ(pictures(), before);
  }
}

TEST_F(CityViewTest, NothingCoversTheMiddleOfAFreePlot) {
  for (const BuildPlot& plot : buildPlots::free()) {
    const Point place = cityArt::place(plot.x(), plot.y());
    city().select(city().getBuildingByBuildId(BUILDID::MARKET));
    city().pane().show(place, middle(), 1);
    forget();
    tapAt(city().pane().fromMap(place));
    step(0.5);
    EXPECT_EQ(opened("buildCreatePanel").size(), 1u) << plot.index();
    EXPECT_FALSE(city().selected()) << "nothing of another building is offered beside it";
    VornDRemoveAllPanelFromManager();
    step(0.5);
  }
}

TEST_F(CityViewTest, BuildingsChangePlacesInTheMoveMode) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    cityBuilding& market = *city().getBuildingByBuildId(BUILDID::MARKET);
    cityBuilding& college = *city().getBuildingByBuildId(BUILDID::COLLEGE);
    cityBuilding& castle = *city().getBuildingByBuildId(BUILDID::CASTLE);
    Point from = market.position(), to = college.position(), middle = castle.position();
    const int slot = college.building().index();
    auto jumpTo = [&](cityBuilding& b) {
      VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD_TIP_HAND", {{"building", Value(&b)}});
    };
    VornDSendMessage("MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE");
    for (cityBuilding* b : {&market, &castle, &college}) touch(*b);
    step(0.5);
    EXPECT_EQ(market.position(), to) << edition;
    EXPECT_EQ(market.building().index(), slot) << "where it stands the next time, too";
    EXPECT_EQ(college.position(), from);
    EXPECT_EQ(castle.position(), middle);
    city().pane().show(cityArt::place(30, 46), this->middle(), 1.5);  // outside the walls
    TouchDispatcher::get().began(0, this->middle());
    TouchDispatcher::get().ended(0, this->middle());
    EXPECT_FALSE(city().isMoveMode()) << "a tap on the ground ends it";
    VornDSendMessage("MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE");
    jumpTo(market);
    step(1);
    EXPECT_FALSE(city().isMoveMode()) << "an errand leads to what the building offers";
    EXPECT_TRUE(isShown("BuildingNameFrame"));
    VornDSendMessage("MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE");
    VornDRemoveAllPanelFromManager();
    EXPECT_FALSE(city().isMoveMode()) << "nobody says any more that it is on";
    VornDSendMessage("MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE");
    step(1);
    tap("btnClose");
    EXPECT_FALSE(city().isMoveMode()) << "and so does the hint's own button";
    VornDSendMessage("MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE");
    step(1);
    tap("btnWorldCity");
    step(2);
    EXPECT_FALSE(isShown("cityBuildMoveTip")) << "nor does it lead astray on the world map";
  }
}

TEST_F(CityViewTest, WhatWasMovedToAFreePlotCanBeMovedBack) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    const int to = freePlot();
    const cityBuilding& market = *city().getBuildingByBuildId(BUILDID::MARKET);
    const int from = market.building().index();
    VornDSendMessage("MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE");
    for (int slot : {to, from}) {
      touch(market);
      EXPECT_TRUE(reads("Now choose its new place."));
      const std::vector<BuildPlot> plots = buildPlots::free();
      const auto plot =
          std::ranges::find(plots, slot, [](const BuildPlot& p) { return p.index(); });
      ASSERT_NE(plot, plots.end()) << edition << " " << slot;
      const Point place = cityArt::place(plot->x(), plot->y());
      city().pane().show(place, middle(), 1);
      step(0.5);
      tapAt(middle());
      step(0.5);
      EXPECT_EQ(market.building().index(), slot) << edition;
      EXPECT_TRUE(reads("Choose a building to move"));
    }
  }
}

TEST_F(CityViewTest, WhatWasMovedStandsThereThoughTheAnswerGotLost) {
  cityBuilding& market = *city().getBuildingByBuildId(BUILDID::MARKET);
  cityBuilding& depot = *city().getBuildingByBuildId(BUILDID::DEPOT);
  const Point from = market.position(), to = depot.position();
  VornDSendMessage("MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE");
  replies({.isAnswerLost = true});
  for (cityBuilding* b : {&market, &depot}) touch(*b);
  step(31);
  EXPECT_EQ(market.position(), to);
  EXPECT_EQ(depot.position(), from);
  EXPECT_FALSE(reads("No answer came"));
}

// The second move is ordered before the first has been carried out.
TEST_F(CityViewTest, EachMoveLeadsWhereThePlayerHasSeenThePlace) {
  const cityBuilding& market = *city().getBuildingByBuildId(BUILDID::MARKET);
  const cityBuilding& embassy = *city().getBuildingByBuildId(BUILDID::EMBASSY);
  const cityBuilding& depot = *city().getBuildingByBuildId(BUILDID::DEPOT);
  const Point ofEmbassy = embassy.position(), ofDepot = depot.position();
  VornDSendMessage("MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE");
  replies({.seconds = 5});
  for (const cityBuilding* b : {&market, &embassy, &embassy, &depot}) {
    touch(*b);
    step(0.5);
  }
  step(10);
  EXPECT_EQ(market.position(), ofEmbassy);
  EXPECT_EQ(embassy.position(), ofDepot);
}

TEST_F(CityViewTest, AlliesAreAskedToHelpWithEveryWork) {
  queues::start(gQueueTypeDef::hostpital_queue, 3600,
                {{"bid", BUILDID::HOSTPITAL}, {"army", Table{{"404", 10}}}});
  step(2);
  EXPECT_EQ(std::ranges::count(texts(), "Healing 10"), 1) << "in one of three hospitals";
  for (const auto& [bid, qtype] : {std::pair{BUILDID::MARKET, gQueueTypeDef::free_build_queue},
                                   {BUILDID::COLLEGE, gQueueTypeDef::technology_upgrade_queue},
                                   {BUILDID::HOSTPITAL, gQueueTypeDef::hostpital_queue}}) {
    tapBadge(bid);
    EXPECT_TRUE(module<queueCtrl>().queryQueue(qtype)->isHelpAsked()) << bid;
  }
}

// Once a badge has gone, a second tap would hit what is behind it: the ground or the castle.
TEST_F(CityViewTest, APlayerWhoTapsABadgeTwiceAsksAlliesForHelpOnce) {
  for (const auto& [bid, qtype] :
       {std::pair{BUILDID::COLLEGE, gQueueTypeDef::technology_upgrade_queue},
        {BUILDID::MARKET, gQueueTypeDef::free_build_queue}}) {
    SCOPED_TRACE(bid);
    cityBuilding& building = *city().getBuildingByBuildId(bid);
    city().lookAt(building, {.seconds = 0});
    step(2);
    const Node& button = building.slot(cityBuilding::Slot::Bubble).at("buildingToptip").at("btn");
    const Point finger = button.toWorld({button.width() / 2, button.height() / 2});
    for (int i = 0; i < 2; ++i) {
      tapAt(finger);
      step(0.15);
    }
    EXPECT_TRUE(module<queueCtrl>().queryQueue(qtype)->isHelpAsked());
    EXPECT_FALSE(reads("The conditions aren't met."));
    EXPECT_FALSE(city().selected()) << "the second tap was for the badge";
  }
}

TEST_F(CityViewTest, AFingerThatSlipsOnABadgeStillTapsIt) {
  cityBuilding& college = *city().getBuildingByBuildId(BUILDID::COLLEGE);
  city().lookAt(college, {.seconds = 0});
  step(2);
  const Point before = city().pane().toMap(middle());
  drag(college.slot(cityBuilding::Slot::Bubble).at("buildingToptip").at("btn"), {12, 0});
  EXPECT_TRUE(
      module<queueCtrl>().queryQueue(gQueueTypeDef::technology_upgrade_queue)->isHelpAsked());
  EXPECT_EQ(city().pane().toMap(middle()), before) << "the city stays where it is";
}

TEST_F(CityViewTest, AlliesWhoWereAskedAreNotToldAsLost) {
  cityBuilding& college = *city().getBuildingByBuildId(BUILDID::COLLEGE);
  city().lookAt(college, {.seconds = 0});
  step(2);
  Node& badge = college.slot(cityBuilding::Slot::Bubble).at("buildingToptip");
  for (const ReplyWay& way : {ReplyWay{.isLost = true}, ReplyWay{.isAnswerLost = true}}) {
    replies(way);
    tap(badge.at("btn"));
    step(31);
    EXPECT_EQ(badge.isVisible(), way.isLost);
    EXPECT_EQ(reads("No answer"), way.isLost);
    step(10);
  }
}

TEST_F(CityViewTest, TheLastMinutesOfAResearchAreFreeInTheCityToo) {
  queues::start(gQueueTypeDef::war_tech_research, 300, {{"technologyID", 26002}});
  queues::shorten(
      gQueueTypeDef::technology_upgrade_queue,
      module<queueCtrl>().queryQueue(gQueueTypeDef::technology_upgrade_queue)->getRemainTime() -
          300);
  step(2);
  for (const auto& [bid, qtype] :
       {std::pair{BUILDID::COLLEGE, gQueueTypeDef::technology_upgrade_queue},
        {BUILDID::MIRACLE, gQueueTypeDef::war_tech_research}}) {
    tapBadge(bid);
    EXPECT_FALSE(module<queueCtrl>().queryQueue(qtype)) << bid;
  }
}

TEST_F(CityViewTest, RefundedResourcesRiseFromTheBuildingWhoseWorkWasCancelled) {
  const auto cost = [](int id, int count) { return Table::list({id, count}); };
  playerCity().find(BUILDID::HOSTPITAL, 0)->state(BUILD_STATE::UPGRADEING);
  for (const auto& [qtype, data, risen] :
       {std::tuple{gQueueTypeDef::war_tech_research,
                   Table{{"technologyID", 26002}, {"costRes", cost(gIDDef::IRON, 4801)}}, "+2,401"},
        {gQueueTypeDef::stables_queue,
         Table{{"bid", BUILDID::STABLES},
               {"iid", 0},
               {"armyid", 503},
               {"armycount", 10},
               {"costRes", cost(gIDDef::WOOD, 620)}},
         "+310"},
        {gQueueTypeDef::charge_build_queue,
         Table{{"bid", BUILDID::HOSTPITAL}, {"iid", 0}, {"costRes", cost(gIDDef::WOOD, 900)}},
         "+450"}}) {
    queues::start(qtype, 7200, data);
    step(2);
    module<queueCtrl>().cancelQueueReq(qtype);
    step(1);
    EXPECT_TRUE(reads(risen)) << qtype;
    EXPECT_EQ(std::ranges::count_if(texts(), [](const std::string& t) { return t[0] == '+'; }), 1);
    step(3);
  }
}

TEST_F(CityViewTest, WorkersLeaveWithTheirWork) {
  cityBuilding& market = *city().getBuildingByBuildId(BUILDID::MARKET);
  Node& place = market.slot(cityBuilding::Slot::Work);
  step(1);
  ASSERT_EQ(place.children().size(), 1u);
  EXPECT_TRUE(place.children()[0]->find("animNode5")) << "with their hammers";
  queues::shorten(gQueueTypeDef::free_build_queue, 1e9);
  queues::shorten(gQueueTypeDef::charge_build_queue, 1e9);
  step(2);
  ASSERT_EQ(place.children().size(), 1u);
  EXPECT_TRUE(place.children()[0]->find("buildParticleWorkDone1"));
  step(4);
  EXPECT_TRUE(place.children().empty());
}

TEST_F(CityViewTest, ThePlayerChoosesTheNight) {
  EXPECT_FALSE(city().node().find("night"));
  VornDConfigSet("Game:GameOptionsView:nightSwitch~bool", true);
  MainSceneBase::running()->closeView();
  MainSceneBase::running()->showView();
  EXPECT_TRUE(city().node().find("night"));
  EXPECT_TRUE(VornDGetIsNight());
  // A screen previews the city by day, then ends the preview.
  for (std::optional<bool> preview : {std::optional(false), std::optional<bool>()}) {
    g_debugNight = preview;
    VornDSendMessage("MESSAGE_MAINCITYVIEW_TOGGLE_DARK");
    EXPECT_EQ(VornDGetIsNight(), preview.value_or(true));
  }
}

TEST_F(CityViewTest, TheMusicOfTheNightPlaysFromTheLoginOn) {
  play({.edition = "zym"});
  chooseNight(true);
  VornDSendMessage("MESSAGE_MAINSCEN_LOGINAGAIN_QUICK");
  waitForGame();
  EXPECT_EQ(audio_.music(), "music/BGM/mainCity_night.mp3");
}

TEST_F(CityViewTest, ATapOnItsMiddleItsNameOrItsLevelChoosesEachBuilding) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    for (const Value& value : playerCity().getBuildList().values()) {
      cityBuilding* building = city().getBuildingByBuildId(value["bid"], value["iid"]);
      if (!building || building->building().state() == BUILD_STATE::LOCK) continue;
      city().select(nullptr);
      city().lookAt(*building, {.scale = 1, .seconds = 0});
      step(0.1);
      forgetTaps();  // the next tap counts, however soon it comes
      tapAt(city().pane().fromMap(building->middle()));
      EXPECT_EQ(city().selected(), building) << edition << " " << building->name();
      city().select(nullptr);
      building->showName(true);
      const Node& name = building->slot(cityBuilding::Slot::Name).at("Image_bg");
      forgetTaps();
      tapAt(name.toWorld({name.width() - 2, name.height() / 2}));
      EXPECT_EQ(city().selected(), building) << edition << " name of " << building->name();
      if (building->is(BUILDID::CASTLE)) continue;  // the badge for help covers its level
      city().select(nullptr);
      step(0.5);
      tapAt(building->slot(cityBuilding::Slot::Level).toWorld({0, 0}));
      EXPECT_EQ(city().selected(), building) << edition << " level of " << building->name();
    }
  }
}

// A lock is shown over the palace, and the time until the ship arrives over the dock.
TEST_F(CityViewTest, TappingAMarkOverABuildingSelectsTheBuilding) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    cityBuilding& palace = *city().getBuildingByBuildId(BUILDID::ELITE_PALACE);
    cityBuilding& dock = *city().getBuildingByBuildId(BUILDID::HARBOR);
    Node& ship = dock.slot(cityBuilding::Slot::Arrival).at("Image_tip");
    for (auto [building, mark] : {std::pair{&palace, &node("lock")}, {&dock, &ship}}) {
      city().lookAt(*building, {.seconds = 0});
      forgetTaps();
      tapAt(mark->toWorld({mark->width() / 2, mark->height() / 2}));
      EXPECT_EQ(city().selected(), building) << edition;
      VornDRemoveAllPanelFromManager();
      city().select(nullptr);
    }
    VornDSendMessage("MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE");
    city().lookAt(dock, {.seconds = 0});
    forgetTaps();
    tapAt(ship.toWorld({ship.width() / 2, ship.height() / 2}));
    EXPECT_TRUE(city().isMoveMode()) << "there it is moved, too";
  }
}

// A building's progress bar may cover its neighbours, but never the middle of one.
TEST_F(CityViewTest, ATapOnItsBarChoosesEachBuildingThatWorks) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    const Table all = playerCity().getBuildList();
    const Node& ship = node("Image_tip");
    for (const Value& value : all.values()) {
      Building record = value;
      cityBuilding* building = city().getBuildingByBuildId(record.bid(), record.iid());
      if (!building || record.state() == BUILD_STATE::LOCK) continue;
      SCOPED_TRACE(edition + (" " + building->name()));
      const Node& place = building->slot(cityBuilding::Slot::Progress);
      if (place.children().empty()) {
        record.state(BUILD_STATE::UPGRADEING);
        queues::start(buildLogic::builderQueues()[0], 7200,
                      {{"bid", record.bid()}, {"iid", record.iid()}});
        VornDSendMessage("MESSAGE_MAINCITYVIEW_ADD_BUILD_TOP_TIP",
                         {{"buildIndex", record.index()}});
      }
      const Node &icon = place.at("iconImg"), &bar = place.at("spriteLoadingBarBg");
      for (const auto& [part, across] : {std::pair{&icon, 0.5}, {&bar, 0.98}}) {
        city().select(nullptr);
        city().lookAt(*building, {.scale = 1, .seconds = 0});
        for (const Value& other : all.values())
          if (const auto* b = city().getBuildingByBuildId(other["bid"], other["iid"]))
            EXPECT_FALSE(part->hits(seen(*b))) << b->name();
        const Point at = part->toWorld({part->width() * across, part->height() / 2});
        if (ship.worldBox().contains(at)) continue;  // the ship's countdown covers the bar
        forgetTaps();
        tapAt(at);
        EXPECT_EQ(city().selected(), building) << part->name() << " at " << across;
      }
    }
  }
}

TEST_F(CityViewTest, TheResearchBehindTheCastleCanBeTapped) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    cityBuilding& college = *city().getBuildingByBuildId(BUILDID::COLLEGE);
    tapAt(college.slot(cityBuilding::Slot::Progress).toWorld({0, 0}));
    EXPECT_EQ(city().selected(), &college) << edition;
  }
}

// Marks that other features place over a building move with it, and lie above all buildings.
TEST_F(CityViewTest, MarksStandOverTheirBuilding) {
  cityBuilding& market = *city().getBuildingByBuildId(BUILDID::MARKET);
  Node& bubble = market.slot(cityBuilding::Slot::Bubble);
  EXPECT_EQ(&bubble, &market.slot(cityBuilding::Slot::Bubble));
  Point before = bubble.toWorld(Point{});
  EXPECT_GT(before.y, market.toWorld(Point{}).y);
  market.moveTo(market.position() + Point{64, 0});
  EXPECT_NEAR(bubble.toWorld(Point{}).x - before.x, 64 * city().getMapScale(), 0.1);
}

TEST_F(CityViewTest, DraggingTakesNothingFromTheHeapOnceItIsWarm) {
  if (!Allocations::canCount()) GTEST_SKIP();
  stopRealm();
  TouchDispatcher& fingers = TouchDispatcher::get();
  int framesThatTook = 0;
  auto sweep = [&] {  // there and back, in 2.7 seconds
    for (int i = -80; i <= 80; ++i) {
      const Allocations taken;
      fingers.moved(0, {160.0 + std::abs(i) * 4, 700});
      Stage::get().frame(1.0 / 60);
      framesThatTook += taken.count() > 0;
    }
  };
  fingers.began(0, {480, 700});
  sweep();
  framesThatTook = 0;
  sweep();
  EXPECT_LE(framesThatTook, 6)
      << "more than twice a second, when marks and badges are looked at anew";
  fingers.ended(0, {480, 700});
}

TEST_F(CityViewTest, TheCastleGrowsWithItsLevel) {
  cityBuilding& castle = *city().getBuildingByBuildId(BUILDID::CASTLE);
  castle.wear({}, {});
  const auto picture = [&](int level) {
    Building(castle.building()).lv(level);
    castle.refresh();
    return dynamic_cast<Sprite&>(*castle.children()[0]).frame();
  };
  EXPECT_NE(picture(5), picture(6));
  EXPECT_EQ(picture(6), picture(10));
  EXPECT_NE(picture(10), picture(11));
}

TEST_F(CityViewTest, TwoQuickTapsOnABuildingOnlyChooseIt) {
  const cityBuilding& market = *city().getBuildingByBuildId(BUILDID::MARKET);
  const int slot = market.building().index();
  for (const bool isMoving : {false, true}) {
    if (isMoving) VornDSendMessage("MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE");
    city().lookAt(market, {.x = 150, .y = 400, .seconds = 0});
    const Point at = seen(market);
    for (int i = 0; i < 2; ++i) {
      tapAt(at);
      step(0.2);
    }
    step(0.5);
    EXPECT_EQ(city().selected(), &market);
    EXPECT_EQ(opened(), isMoving ? "cityBuildMoveTip" : "");
    EXPECT_EQ(market.building().index(), slot) << "it hasn't changed places";
  }
}

TEST_F(CityViewTest, OpensWithWhateverADamagedSavedGameTells) {
  for (const char* edition : {"kest", "zym"})
    for (const int odd : {2147483647, -2147483647 - 1}) {
      play({.edition = edition});
      for (const Value& building : playerCity().getBuildList().values())
        building.table().merge({{"iid", odd}, {"lv", odd}});
      gametop::EnterGame();
      waitForGame();
      EXPECT_TRUE(city().getBuildingByBuildId(BUILDID::HOSTPITAL)) << edition << odd;
    }
}
