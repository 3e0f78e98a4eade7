// Tests the fixture itself: what a player can't do must fail.
#include <gtest/gtest-spi.h>

#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/edition.h"
#include "app/realm/base/rule.h"
#include "clientTest.h"
#include "engine/text/text.h"

namespace {

// A panel with one button for each case that `touch` tells apart: reachable, off the screen,
// hidden and covered.
class probePanel : public basePanel {
 public:
  void initData(const Args& data) override { title_->setText(data[0].text()); }

 protected:
  Ref<Node> makeNode(const ViewTarget&) override {
    Ref<Node> node = make<Node>("probe");
    node->setSize(640, 960);
    title_ = node->add(make<Text>("", 20), 5);
    title_->setName("Text_title");
    for (auto [name, x] :
         {std::pair{"near", 100.0}, {"far", 900.0}, {"hidden", 200.0}, {"under", 300.0}}) {
      Node* button = node->add(make<Node>(name));
      button->setPosition(x, 100);
      button->setSize(50, 50);
      // The rotation counts the clicks, so a test can read from the node how often it was tapped.
      button->onClick([button] { button->setRotation(button->rotation() + 1); });
    }
    node->child("hidden")->setVisible(false);
    // The cover is larger than `under`, lies over its middle and is added at 1, above the buttons.
    // It must take touches itself, or it wouldn't be the one named in the failure.
    Node* cover = node->add(make<Node>("cover"), 1);
    cover->setPosition(290, 90);
    cover->setSize(100, 100);
    cover->setTouchEnabled(true);
    return node;
  }
  Text* title_ = nullptr;
};
VIEW_CLASS(probePanel);
// The data used by `open("probePanel")`; the phase below is opened as "probePanel/end".
VIEW_SAMPLE(probePanel, [] { return Args{"sample"}; });
VIEW_PHASE(probePanel, end, [] { return Args{"the end"}; });

constexpr Question<void(int number)> reqPage{"probeCtrl.reqPage"};
// Answers with a message that `sent` can count, so the test of replies needs no real screen.
const Rule page(reqPage, [](int number) -> Answer {
  return {"MESSAGE_ALLIANCE_GIFT_INIT", {{"page", number}}};
});

}  // namespace

TEST_F(ClientTest, OpensReadsAndTaps) {
  open("probePanel");
  EXPECT_EQ(text("Text_title"), "sample");
  EXPECT_TRUE(reads("samp"));
  tap("near");
  EXPECT_EQ(node("near").rotation(), 1);
  open("probePanel", {"other"});
  EXPECT_EQ(text("Text_title"), "other");
  EXPECT_EQ(node("near").rotation(), 0) << "names are looked for on the topmost panel";
  EXPECT_EQ(sent("MESSAGE_MAINUI_OPEN_BASEVIEW").size(), 2u);
}

TEST_F(ClientTest, WhatAPlayerCantTapFails) {
  open("probePanel");
  // The macro wants exactly one failure with this text, so `touch` has to return after the first
  // obstacle it finds.
  EXPECT_NONFATAL_FAILURE(tap("far"), "off the screen");
  EXPECT_NONFATAL_FAILURE(tap("hidden"), "hidden");
  EXPECT_NONFATAL_FAILURE(tap("under"), "\"cover\" takes the touch");
  EXPECT_NONFATAL_FAILURE(tap("nowhere"), "Nothing is called or reads \"nowhere\"");
}

TEST_F(ClientTest, EachRunIsAsAskedFor) {
  begin({.edition = "zym", .language = "ar", .height = 960});
  EXPECT_TRUE(gzym());
  open("probePanel");
  EXPECT_EQ(node("probe").height(), 960);
  begin();
  EXPECT_FALSE(gzym());
  // The panel belonged to the run that the second `begin` ended. `isShown` answers false for a
  // missing node without failing the test.
  EXPECT_FALSE(isShown("near"));
}

TEST_F(ClientTest, KnowsWhatWasOpenedAndWithWhat) {
  open("probePanel/end");
  EXPECT_EQ(text("Text_title"), "the end");
  EXPECT_EQ(opened(), "") << "the test did that";
  // Opened past the fixture's `open`, so its record isn't dropped and counts as the client's
  // doing.
  openPanel("probePanel", {"a", 1});
  EXPECT_EQ(opened(), "probePanel(\"a\",1)");
  forget();
  Handle<basePanel> missing = VornDCreatePanel("notBuiltView");
  // Calls made before `show` are recorded too and appear once the panel is shown, behind the data,
  // although `initData` comes last here.
  missing->call("setPage", {3});
  EXPECT_EQ(opened(), "") << "it isn't shown yet";
  missing->show();
  missing->initData({Table{{"id", 7}}});
  EXPECT_EQ(opened(), "notBuiltView({\"id\":7}).setPage(3)");
  EXPECT_EQ(opened("notBuiltView").at(0)[0]["id"], 7);
  // Fetching the error also clears it; otherwise `TearDown` would fail the test.
  EXPECT_EQ(errors().size(), 1u) << "nobody has listed it as absent";
}

TEST_F(ClientTest, ClosedScreensAreFreed) {
  const Weak<basePanel> panel(open("probePanel").as<basePanel>().get());
  // The panel gets its own node as data. If the records kept that object, they would hold the node
  // after the panel has closed.
  panel->initData({"title", Value(&panel->node())});
  VornDRemoveAllPanelFromManager();
  step(0.1);
  EXPECT_FALSE(panel);
}

TEST_F(ClientTest, RepliesComeLateNeverOrAsARefusal) {
  auto pages = [&] { return sent("MESSAGE_ALLIANCE_GIFT_INIT").size(); };
  replies({.seconds = 2});
  reqPage(1);
  // The two steps lie on both sides of the delay: 1.9 s is too early, 2.1 s in total is enough.
  step(1.9);
  EXPECT_EQ(pages(), 0u);
  step(0.2);
  EXPECT_EQ(pages(), 1u);
  replies({.isLost = true});
  reqPage(2);
  step(60);
  EXPECT_EQ(pages(), 1u);
  replies({.refusal = gErrDef::Err_GOLD_NOT_REACH});
  reqPage(3);
  step(1);
  EXPECT_EQ(pages(), 1u);
  // A refusal brings no message but a text that the player can read.
  EXPECT_TRUE(reads("You don't have enough gold."));
}
