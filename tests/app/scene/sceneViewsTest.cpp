// The main scene, as the rest of the client uses it.
#include "app/common/device/settings.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/g_fgMgr.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/rules/calendar.h"
#include "app/common/services/atLogin.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/city/buildDef.h"
#include "app/facade/progress/popUpPrompts.h"
#include "app/scene/mainUiMgr.h"
#include "app/state/city/cityBase.h"
#include "engine/scene/stage.h"
#include "gameTest.h"

class SceneViewsTest : public GameTest {
 protected:
  Value ask(std::string_view path, std::string_view question, const Args& args = {}) {
    Ref<Context> flow = g_gameFlow::getObject(path);
    return flow ? flow->invoke(question, args) : Value();
  }
};

TEST_F(SceneViewsTest, OnlyTheNamedViewsAreHidden) {
  Node &ui = VornDCurrentMainUI()->node(), &view = VornDCurrentSceneShowView()->node();
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", true}});
  EXPECT_FALSE(ui.isShown());
  EXPECT_TRUE(view.isShown());
  VornDHideCurrentSceneViewAndMainUI({{"isHideCurrentSceneView", true}});
  EXPECT_FALSE(ui.isShown());
  EXPECT_FALSE(view.isShown());
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", false}, {"isHideCurrentSceneView", false}});
  EXPECT_TRUE(ui.isShown() && view.isShown());
}

TEST_F(SceneViewsTest, OverlaysAreMadeOnceAndHidden) {
  Node* alert = VornDGetRedWarnning();
  ASSERT_TRUE(alert);
  EXPECT_EQ(alert, VornDGetRedWarnning());
  EXPECT_FALSE(alert->isVisible());
  EXPECT_EQ(VornDGetConquestEffect(), VornDGetConquestEffect());
  EXPECT_TRUE(VornDGetCircusNode());
}

TEST_F(SceneViewsTest, OneSwitcherCoversTheScreenUntilItCloses) {
  VornDShowSwitcherView();
  VornDShowSwitcherView();
  int covers = 0;
  for (const Ref<Node>& child : MainSceneBase::running()->node().children())
    covers += child->name() == "switcherView_kest";
  EXPECT_EQ(covers, 1);
  VornDCloseSwitcherView();
  step(1);
  EXPECT_FALSE(VornDHasSwitcherView());
}

TEST_F(SceneViewsTest, WindowsWaitForTheirTurn) {
  std::vector<std::string> opened;
  auto window = [&](const char* name, int priority) {
    g_fgMgr::add({.name = name, .priority = priority, .createFunc = [&opened, name] {
                    opened.push_back(name);
                    Handle<basePanel> panel = VornDCreatePanel("commonPromptBox");
                    panel->notBlockQueue = true;
                    panel->show();
                    return panel;
                  }});
  };
  Handle<basePanel> open = VornDCreatePanel("commonPromptBox");
  open->show();
  window("low", 1);
  window("high", 5);
  step(0.2);
  EXPECT_TRUE(opened.empty()) << "a panel is open";
  EXPECT_TRUE(g_fgMgr::hasTypeInTop(gFgType_panelBlock));
  open->closePanel();
  step(0.2);
  EXPECT_EQ(opened, std::vector<std::string>{"high"});
  EXPECT_TRUE(VornDRemoveTopPanelFromManager());
  step(0.2);
  EXPECT_EQ(opened, (std::vector<std::string>{"high", "low"}));
}

TEST_F(SceneViewsTest, TheCityAsksForARatingOnce) {
  FakeNative phone("ios");
  phone.answers.set("UserSDKManager.getDeviceOSVersion", "16.2");
  VornDConfigSet("Game:evaluationOfStarsView:isAsked~bool", false, {.byUID = true});
  VornDShowRateStarView();
  step(0.5);
  EXPECT_FALSE(isShown("Button_star5")) << "he has only come";
  Building castle = playerCity().getCurCity().getBuildCell(BUILDID::CASTLE, 0)->info();
  castle.lv(castle.lv() + 1);
  VornDShowRateStarView();
  VornDShowRateStarView();
  step(0.5);
  tap("Button_star5");
  tap("Button_rate");
  EXPECT_EQ(phone.sdkCalls().back().name, "UserSDKManager.showStoreReview");
  step(1);
  VornDShowPopUpView();
  step(0.5);
  EXPECT_FALSE(isShown("Button_star5"));
  EXPECT_TRUE(sent("MESSAGE_MAIN_AGREEMENT_BOX").empty()) << "notices were dealt with";
}

TEST_F(SceneViewsTest, APlayerWhoDeclinesNoticesIsAskedOnlyOnce) {
  FakeNative phone("ios");
  VornDConfigSet("Game:IOSNoticePush:saveTime~integer", 0);
  VornDShowPopUpView();
  step(1);
  tap("Not now");
  step(1);
  EXPECT_FALSE(reads("Not now"));
}

// What a feature can add to the game: flows at the login, a pop-up window and a main screen button.
class OwnEntriesTest : public SceneViewsTest {
 protected:
  inline static bool isDue_;
  inline static int heard_;
  static void listen(Context& flow) {
    flow.registerMsg("MESSAGE_ALLIANCE_JOIN_FRESH", [](Context&, const Table&) { ++heard_; });
  }
  const FeatureEntry<AtLogin> start_{{&listen}}, another_{{&listen}};
  const FeatureEntry<PopUpWindow> window_{{.panel = "vipBuyView", .isDue = [] { return isDue_; }}};
  const FeatureEntry<MainButton> button_{{.key = "own",
                                          .place = MainButton::Left,
                                          .order = 15,  // between two other buttons
                                          .icon = "icon_activity_join.png",
                                          .text = "mainUI_help",
                                          .view = "propBuyView",
                                          .waitingCount = [] { return 7; }}};

  void SetUp() override {
    isDue_ = true;
    heard_ = 0;
    SceneViewsTest::SetUp();
  }
  std::string openPanel() {
    step(0.5);
    basePanel* top = VornDCurrentTopPanelFromManager();
    return top ? std::string(top->className()) : "";
  }
};

TEST_F(OwnEntriesTest, RunAtTheLoginAndStandOnTheMainScreen) {
  VornDSendMessage("MESSAGE_ALLIANCE_JOIN_FRESH");
  EXPECT_EQ(heard_, 2) << "each hears what others hear, too";
  EXPECT_EQ(openPanel(), "vipBuyView");
  VornDRemoveTopPanelFromManager();
  EXPECT_EQ(openPanel(), "") << "still due, but the player has seen it";

  EXPECT_LT(node("own").y(), node("allianceWar").y());
  EXPECT_GT(node("own").y(), node("allianceHelp").y());
  EXPECT_EQ(text(*node("own").find("redPoint")), "7");
  tap("own");
  EXPECT_EQ(openPanel(), "propBuyView");
  isDue_ = false;
  VornDOfferPopUpWindows();
  isDue_ = true;
  VornDRemoveTopPanelFromManager();
  EXPECT_EQ(openPanel(), "vipBuyView");
}

TEST_F(SceneViewsTest, EachDayIsAnnounced) {
  for (std::size_t day = 1; day <= 2; ++day) {
    clock_.step(VornDTodayLeftSeconds());  // the device sleeps, and no frame passes
    step(2.1);
    EXPECT_EQ(sent("MESSAGE_GLOBAL_ZERO_REFRESH").size(), day);
  }
}

TEST_F(SceneViewsTest, FlowsAnswerForTheGame) {
  EXPECT_EQ(ask("gamePlay.city", "getCityMode"), 1);
  EXPECT_FALSE(ask("gamePlay.city", "isMoving").isTrue());
  EXPECT_FALSE(ask("gamePlay.city", "isInEditMode").isTrue());
  VornDSendMessage("MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE");
  EXPECT_TRUE(ask("gamePlay.city", "isInEditMode").isTrue());
  EXPECT_FALSE(ask("gamePlay.city", "getRescueEventId").isNothing());
  EXPECT_TRUE(ask("gamePlay._mainUiMgr", "getStatus", {"items"}).isTrue());
  EXPECT_TRUE(ask("gamePlay._mainUiMgr", "getComponentObj", {"nothing"}).isNothing());
  EXPECT_FALSE(VornDIsGameGuide());
  VornDSendMessage("MESSAGE_SERVER_GUIDE_STEP_ON", {{"step", 1007}});
  EXPECT_TRUE(VornDIsGameGuide());
  EXPECT_EQ(ask("gamePlay.guide", "returnStep"), 1007);
  VornDSendMessage("MESSAGE_SERVER_GUIDE_STEP_END", {{"step", 1007}});
  EXPECT_FALSE(VornDIsGameGuide());
  g_gameFlow::getObject()->invoke("callTabOnReport", {"buildCreateInfoPanel", "two queues"});
  EXPECT_NE(g_gameFlow::getObject("report")->getTreeMsg().find("two queues"), std::string::npos);
}
