/*
 * Opens, covers and closes panels through the game's own free functions, then compares the panel
 * stack, the messages sent and the event logs with what is expected. `spyPanel` and the classes
 * derived from it write down the hooks that the panel code calls, or disturb them. The fixture
 * starts the app on an empty scene before a test and shuts it down afterwards, so each test begins
 * with an empty stack. Later tests put a panel into a game flow, into the pool of reused panels,
 * under another edition and outside the scene.
 */
#include <gtest/gtest.h>

#include <string>

#include "app/MyApp.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/backKey.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/gamePanelManagerSingleton.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/edition.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/scene/stage.h"
#include "engine/widgets/keyboard.h"
#include "engine/widgets/textField.h"

namespace {

// Logs each event as one letter.
class spyPanel : public basePanel {
 public:
  void ctor(const Args&) override { node().setName(className()); }
  void onHidden() override { log += 'h'; }
  void onReveal() override { log += 'r'; }
  void onExitPanel() override { log += 'x'; }
  void onPoolShow() override { log += 's'; }
  void onPoolHide() override { log += 'i'; }
  void onPoolRemove() override { log += 'd'; }
  std::string log;

 protected:
  Ref<Node> makeNode(const ViewTarget&) override { return make<Node>(); }
};
class hastyPanel : public spyPanel {
 public:
  void onEnterPanel() override { closePanel(); }
};
class askingPanel : public spyPanel {
 public:
  // The listener is there from creation on, before `show()`, and the panel is its target. Nothing
  // here removes it, so closing must.
  void onMessageListener() override {
    VornDAddMessage(this, "MY_NEWS", [this](const Table&) { log += 'n'; });
  }
};
// The texts differ so that the log tells which hooks failed and in what order. `onHidden()`
// doesn't throw, so being covered adds no error.
class clumsyPanel : public spyPanel {
 public:
  void onEnterPanel() override { throw Error("entering"); }
  void onExitPanel() override { throw Error("leaving"); }
  void onReveal() override { throw Error("revealed"); }
};
class spyPanelB : public spyPanel {};
// Takes the place of `spyPanelB` while the edition is "zym". It has no VIEW_CLASS of its own;
// VIEW_OVERLAY ties it to the plain name.
class zym_spyPanelB : public spyPanelB {
 public:
  void ctor(const Args&) override { log = "zym"; }
};
VIEW_CLASS(spyPanel);
VIEW_CLASS(hastyPanel);
VIEW_CLASS(askingPanel);
VIEW_CLASS(clumsyPanel);
VIEW_CLASS(spyPanelB);
VIEW_OVERLAY(spyPanelB);

class PanelTest : public testing::Test {
 protected:
  void SetUp() override {
    setEdition("kest");
    MyApp::get().run(MyApp::Begin::EmptyScene);
  }
  void TearDown() override { MyApp::get().shutDown(); }
  // Equal powers let panels lie on each other, so plain calls of `open()` build a stack.
  // `isHidePreBG` makes a new panel take away the background below it. A refused panel is returned
  // too; `isShown_` tells whether it was shown.
  Handle<spyPanel> open(int power = 1) {
    Handle<spyPanel> p = VornDCreatePanel("spyPanel").as<spyPanel>();
    p->showPanelPowerValue = power;
    p->isHidePreBG = true;
    p->setBackGround(204);
    isShown_ = p->show();
    return p;
  }
  bool isShown_ = false;
};

}  // namespace

TEST_F(PanelTest, HidesAndRevealsThePanelBelow) {
  // Declarators are evaluated from left to right, so `b` lies above `a`. Other tests rely on this
  // too.
  Handle<spyPanel> a = open(), b = open();
  EXPECT_FALSE(a->node().isVisible());
  EXPECT_EQ(a->getBackGroundColorOpacity(), 0);
  int active = 0;
  a->onActive = [&] { ++active; };
  b->closePanel();
  EXPECT_TRUE(a->node().isVisible());
  EXPECT_EQ(a->getBackGroundColorOpacity(), 204);
  EXPECT_EQ(a->log, "hr");
  EXPECT_EQ(active, 1);
  EXPECT_EQ(VornDCurrentTopPanelFromManager(), a.get());
}

TEST_F(PanelTest, TellsTheMainSceneWhatItHides) {
  std::string log;
  Ref<Object> scene = make<Object>();
  VornDAddMessage(scene.get(), "MESSAGE_MAINSCEN_HIDE_SCENEVIEW_MAINUI", [&](const Table& m) {
    // Cuts off the six letters of "isHide": "isHideMainUI" with a true value becomes "MainUI+ ".
    for (auto [what, isHidden] : m["hideData"].table())
      log += what.text().substr(6) + (isHidden.isTrue() ? "+ " : "- ");
  });
  VornDAddMessage(scene.get(), "MESSAGE_MAIN_IPHONEX_UPDATE", [&](const Table& m) {
    log += m["onEnter"].isTrue() ? "enter" + m["opacity"].text() + " " : "update ";
  });
  VornDAddMessage(scene.get(), "MESSAGE_NEW_PLAYER_QUEST_NOTICE_HAND_CLEAN",
                  [&](const Table&) { log += "hand "; });
  Handle<spyPanel> panel = VornDCreatePanel("spyPanel").as<spyPanel>();
  panel->isHideCurrentSceneView = panel->isHideSystemNotice = panel->isTranslucentView = true;
  panel->setBackGround(120);
  panel->show();
  EXPECT_EQ(log, "CurrentSceneView+ MainUI+ SystemNotice+ enter120 ");
  EXPECT_EQ(VornDCurrentTopTouchPanelFromManager(), panel.get());
  log.clear();
  panel->closePanel();
  EXPECT_EQ(log, "CurrentSceneView- MainUI- SystemNotice- hand update ");
  EXPECT_FALSE(VornDCurrentTopTouchPanelFromManager());
}

// A message goes out when the combined state changes: the second panel adds no second "hide", and
// closing it says nothing because the first still hides the main UI.
TEST_F(PanelTest, WhatOnePanelHidesAnotherDoesNotShow) {
  std::string log;
  Ref<Object> scene = make<Object>();
  VornDAddMessage(scene.get(), "MESSAGE_MAINSCEN_HIDE_SCENEVIEW_MAINUI", [&](const Table& m) {
    log += m["hideData"]["isHideMainUI"].isTrue() ? "hide " : "show ";
  });
  Handle<spyPanel> panels[2];
  for (Handle<spyPanel>& panel : panels) {
    panel = VornDCreatePanel("spyPanel").as<spyPanel>();
    panel->isHideCurrentSceneView = true;
    panel->show();
  }
  panels[1]->closePanel();
  EXPECT_EQ(log, "hide ");
  panels[0]->closePanel();
  EXPECT_EQ(log, "hide show ");
}

TEST_F(PanelTest, HearsAnAnswerThatComesBeforeItIsShown) {
  Handle<spyPanel> panel = VornDCreatePanel("askingPanel").as<spyPanel>();
  VornDSendMessage("MY_NEWS");
  panel->show();
  VornDSendMessage("MY_NEWS");
  panel->closePanel();
  VornDSendMessage("MY_NEWS");
  // One n from before `show()`, one from after it, then x for the closing. The last message adds
  // nothing.
  EXPECT_EQ(panel->log, "nnx");
}

TEST_F(PanelTest, EnteringAndLeavingFinishWhateverFails) {
  LogRecorder log;
  Handle<basePanel> clumsy = openPanel("clumsyPanel");
  EXPECT_EQ(VornDCurrentTopPanelFromManager(), clumsy.get());
  Handle<spyPanel> above = open();
  above->closePanel();
  EXPECT_TRUE(clumsy->node().isVisible());
  clumsy->closePanel();
  EXPECT_FALSE(clumsy->isOnStage());
  EXPECT_FALSE(clumsy->node().parent());
  EXPECT_TRUE(VornDPanelManager().empty());
  EXPECT_EQ(log.errors(), (std::vector<std::string>{"entering", "revealed", "leaving"}));
}

TEST_F(PanelTest, APanelThatClosedItselfBeforeItWasShownStaysClosed) {
  Handle<basePanel> panel = VornDCreatePanel("spyPanel");
  panel->closePanel();
  // `closePanel()` counts even before the panel is on the stage, so a later `show()` is refused.
  EXPECT_FALSE(panel->show());
  EXPECT_FALSE(panel->isOnStage());
  EXPECT_TRUE(VornDPanelManager().empty());
}

TEST_F(PanelTest, AUniquePanelTakesThePlaceOfTheOpenOne) {
  Handle<spyPanel> old = open();
  Handle<basePanel> fresh = VornDCreateUinquePanel("spyPanel");
  EXPECT_FALSE(old->isOnStage());
  EXPECT_TRUE(VornDPanelManager().empty()) << "made, but not shown";
  EXPECT_NE(fresh.get(), old.get());
}

TEST_F(PanelTest, ClosesManyAtOnce) {
  Handle<spyPanel> a = open(), b = open(), c = open();
  // With true, `b` itself stays and just `c` goes. Without the flag `b` closes as well, as a later
  // test shows.
  VornDRemoveAllAfterPanelFromManager(b.get(), true);
  EXPECT_EQ(VornDPanelManager(), (std::vector<basePanel*>{a.get(), b.get()}));
  EXPECT_TRUE(b->node().isVisible());
  c = open();
  // The stack is a, b, c; `b` goes together with what lies below it.
  VornDRemoveAllPrePanelFromManager(b.get());
  EXPECT_EQ(VornDPanelManager(), (std::vector<basePanel*>{c.get()}));
  a = open();
  b = open();
  VornDRemoveAllExceptPanelFromManager(a.get());
  EXPECT_EQ(VornDPanelManager(), (std::vector<basePanel*>{a.get()}));
  EXPECT_TRUE(a->node().isVisible());
  VornDRemoveAllAfterPanelFromManager(b.get());  // `b` isn't open, so everything closes
  EXPECT_TRUE(VornDPanelManager().empty());
  EXPECT_FALSE(VornDRemoveTopPanelFromManager());
}

TEST_F(PanelTest, APanelThatOpensWhileAllCloseStays) {
  Handle<spyPanel> a = open();
  Handle<spyPanel> late;
  Ref<Object> listener = make<Object>();
  VornDAddMessage(listener.get(), "MESSAGE_MAINUI_PANEL_CLOSE", [&](const Table&) {
    VornDRemoveMessageByTarget(listener.get());
    late = open();
  });
  VornDRemoveAllPanelFromManager();
  EXPECT_EQ(VornDPanelManager(), (std::vector<basePanel*>{late.get()}));
}

TEST_F(PanelTest, APanelThatOpensWhileOthersCloseIsNotClosedWithThem) {
  Handle<spyPanel> a = open(), b = open(), c = open(), late;
  Ref<Object> listener = make<Object>();
  VornDAddMessage(listener.get(), "MESSAGE_MAINUI_PANEL_CLOSE", [&](const Table&) {
    // The listener leaves before it opens `late`. Two panels close here, and the second message
    // would otherwise open one more.
    VornDRemoveMessageByTarget(listener.get());
    late = open();
  });
  // Starts with a, b, c and closes `b` and `c`. `late` comes up meanwhile, but it wasn't open when
  // the closing began, so it stays.
  VornDRemoveAllAfterPanelFromManager(b.get());
  EXPECT_EQ(VornDPanelManager(), (std::vector<basePanel*>{a.get(), late.get()}));
}

TEST_F(PanelTest, APanelThatClosesWhileItOpensCoversNothing) {
  Handle<spyPanel> below = open();
  Handle<basePanel> hasty = VornDCreatePanel("hastyPanel");
  EXPECT_FALSE(hasty->show());
  EXPECT_TRUE(below->node().isVisible());
  EXPECT_EQ(VornDCurrentTopPanelFromManager(), below.get());

  bool hasGoneOn = false;
  // Step s1 calls the panel under the label s2, and the flow goes on with s3 once that call ends.
  // Here it ends at once, since the panel has already closed.
  callTabOnStage({{"s1", [&](Context& c) { c.call(hasty->tabShow(), "s2"); }},
                  {"s3", [&](Context&) { hasGoneOn = true; }}},
                 "opener");
  EXPECT_TRUE(hasGoneOn);
}

TEST_F(PanelTest, ClosingAPanelHidesTheKeyboardItNeeded) {
  Handle<spyPanel> panel = open();
  Ref<TextField> field = make<TextField>();
  Keyboard::get().open(*field);
  // The field isn't part of the panel, so the flag alone makes `closePanel()` close the keyboard.
  panel->isHaveTextField = true;
  panel->closePanel();
  EXPECT_FALSE(Keyboard::get().isOpen());
}

TEST_F(PanelTest, TheBackKeyLeavesTheFieldBeforeThePanel) {
  Handle<spyPanel> panel = open();
  Ref<TextField> field = make<TextField>();
  Keyboard::get().open(*field);
  pressBackKey();
  EXPECT_FALSE(Keyboard::get().isOpen());
  EXPECT_EQ(VornDCurrentTopPanelFromManager(), panel.get());
  pressBackKey();
  EXPECT_FALSE(VornDCurrentTopPanelFromManager());
}

TEST_F(PanelTest, TheStrongerPanelWins) {
  // A stronger panel closes the weaker one below it, so {1, 2} leaves one open. A weaker one is
  // refused, so {2, 1} leaves one too, but the lower. With equal powers both stay.
  struct Case {
    int below, above;
    bool isShown;
    std::size_t open;
  } cases[] = {{1, 1, true, 2}, {1, 2, true, 1}, {2, 1, false, 1}, {2, 2, true, 2}};
  for (const Case& c : cases) {
    open(c.below);
    Handle<spyPanel> above = open(c.above);
    EXPECT_EQ(isShown_, c.isShown) << c.below << c.above;
    EXPECT_EQ(VornDPanelManager().size(), c.open) << c.below << c.above;
    VornDRemoveAllPanelFromManager();
  }
}

TEST_F(PanelTest, AFlowWaitsUntilThePanelCloses) {
  Handle<spyPanel> panel = VornDCreatePanel("spyPanel").as<spyPanel>();
  // `tabShow("result")` names this field of the node; its value is handed to the flow as `r` when
  // the panel closes.
  panel->node().fields().set("result", 7);
  Value result;
  callTabOnStage({{"s1", [&](Context& c) { c.call(panel->tabShow("result"), "s2", {"r"}); }},
                  {"s3", [&](Context& c) { result = c.v["r"]; }}},
                 "opener");
  EXPECT_TRUE(panel->isOnStage());
  EXPECT_TRUE(result.isNothing());
  panel->closePanel();
  EXPECT_EQ(result, 7);
  EXPECT_FALSE(g_gameFlow::getObject("stage.opener"));
}

TEST_F(PanelTest, AFlowThatEndsFirstClosesItsPanel) {
  Handle<spyPanel> panel = VornDCreatePanel("spyPanel").as<spyPanel>();
  callTabOnStage({{"s1", [&](Context& c) { c.call(panel->tabShow(), "s2"); }}}, "opener");
  g_gameFlow::getObject("stage.opener")->stop();
  EXPECT_FALSE(panel->isOnStage());
}

TEST_F(PanelTest, AFlowGoesOnWhenItsPanelMayNotOpen) {
  // A power of 3 beats the new panel's default, so the panel is refused and `tabShow()` must end
  // instead of waiting for a closing that won't come.
  open(3);
  Handle<spyPanel> panel = VornDCreatePanel("spyPanel").as<spyPanel>();
  bool hasGoneOn = false;
  callTabOnStage({{"s1", [&](Context& c) { c.call(panel->tabShow(), "s2"); }},
                  {"s3", [&](Context&) { hasGoneOn = true; }}},
                 "opener");
  EXPECT_TRUE(hasGoneOn);
}

TEST_F(PanelTest, PooledPanelsOutliveTheirClosing) {
  // The table is global, so the test puts it back at the end. The checks are EXPECT because a
  // failing ASSERT would return before that.
  const std::vector<SingletonEntry> before = GUISingletonConf();
  GUISingletonConf() = {
      {"spyPanel", {true, 0}}, {"spyPanelB", {true, 0}}, {"basePanel", {true, 0}}};
  Handle<spyPanel> a = open();
  a->closePanel();
  EXPECT_TRUE(a->isOnStage());
  EXPECT_FALSE(a->node().isVisible());
  EXPECT_TRUE(VornDPanelManager().empty());
  EXPECT_EQ(open().get(), a.get());
  // The first opening logs nothing. Closing a pooled panel hides it (i) instead of ending it, and
  // opening it again shows the same object (s).
  EXPECT_EQ(a->log, "is");

  // The pool holds two panels. The oldest would be removed, but it is open.
  VornDCreatePanel("spyPanelB");
  VornDPushPanelToUiSingleton("basePanel", VornDCreateBasePanel("commonPromptBox").get());
  EXPECT_EQ(VornDGetPanelWeights().size(), 3u);
  // Once closed, the oldest panel may go: i for hiding, then d for leaving the pool and x for
  // leaving the stage.
  a->closePanel();
  VornDCreatePanel("spyPanelB");
  EXPECT_FALSE(VornDGetPanelFromUiSingleton("spyPanel"));
  EXPECT_FALSE(a->isOnStage());
  EXPECT_EQ(a->log, "isidx");
  GUISingletonConf() = before;
}

TEST_F(PanelTest, TheSecondEditionReplacesWhatItHasAVariantOf) {
  EXPECT_EQ(VornDCreatePanel("spyPanelB").as<spyPanel>()->log, "");
  setEdition("zym");
  EXPECT_EQ(VornDCreatePanel("spyPanelB").as<spyPanel>()->log, "zym");
  EXPECT_EQ(VornDCreatePanel("spyPanelB")->className(), "spyPanelB");
  EXPECT_EQ(VornDCreatePanel("spyPanel").as<spyPanel>()->log, "");
}

TEST_F(PanelTest, AMissingClassGivesAnEmptyPanelThatMayBeUsed) {
  // The handle tests false, yet `->` still gives an object that takes calls, so callers needn't
  // check first.
  Handle<basePanel> nothing = VornDCreatePanel("noSuchView");
  EXPECT_FALSE(nothing);
  nothing->initData({1});
  nothing->node().setVisible(false);
  // An empty panel must not hide an open one.
  Handle<spyPanel> below = open();
  EXPECT_FALSE(nothing->show());
  EXPECT_TRUE(below->node().isVisible());
  EXPECT_EQ(VornDCurrentTopPanelFromManager(), below.get());
}

TEST_F(PanelTest, APanelThatNeverEnteredTheSceneLeavesTheStack) {
  {
    // This node isn't on the stage, so the panel joins the stack without entering the scene. When
    // the block ends both handles are gone, and after `freeRetired()` the stack must not hold the
    // dead panel.
    Ref<Node> nowhere = make<Node>();
    Handle<spyPanel> lost = VornDCreatePanel("spyPanel").as<spyPanel>();
    EXPECT_TRUE(lost->show(nowhere.get()));
    EXPECT_EQ(VornDPanelManager().size(), 1u);
  }
  freeRetired();
  EXPECT_TRUE(VornDPanelManager().empty());
}

TEST_F(PanelTest, SheetsAreGivenBackOnce) {
  SpriteFrames& frames = SpriteFrames::get();
  Handle<spyPanel> a = open(), b = open();
  int loaded = 0;
  a->loadImages({{"sheetA"}, {"sheetB"}}, [&] { ++loaded; });
  b->loadImages({{"sheetA"}});
  EXPECT_TRUE(a->isImageLoad("sheetB"));
  Stage::get().frame(1 / 60.0);
  EXPECT_EQ(loaded, 1);
  // Both panels use sheetA. Leaving the stage gives back the sheets of `a` once; giving them back
  // again on the second round would take sheetA from `b`.
  for (int twice = 0; twice < 2; ++twice) {
    a->node().removeFromParent();
    panelLayer()->addChild(a.node());
  }
  EXPECT_TRUE(frames.isSheetLoaded("sheetA"));
  EXPECT_FALSE(frames.isSheetLoaded("sheetB"));
  b->freeImagesOnExit = false;
  b->closePanel();
  EXPECT_TRUE(frames.isSheetLoaded("sheetA"));
  frames.unloadSheet("sheetA");

  // The panel is closed and freed before another frame has run, so the sheet must not stay loaded
  // once the loading ends.
  a->loadImages({{"sheetC"}});
  a->closePanel();
  a = {};
  freeRetired();
  Stage::get().frame(1 / 60.0);
  EXPECT_FALSE(frames.isSheetLoaded("sheetC"));
}
