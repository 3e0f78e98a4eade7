// The fixture itself: what a player can't do must fail.
#include <gtest/gtest-spi.h>

#include "app/common/panels/basePanel.h"
#include "app/constdef/edition.h"
#include "clientTest.h"
#include "engine/text/text.h"

namespace {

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
      button->onClick([button] { button->setRotation(button->rotation() + 1); });
    }
    node->child("hidden")->setVisible(false);
    Node* cover = node->add(make<Node>("cover"), 1);
    cover->setPosition(290, 90);
    cover->setSize(100, 100);
    cover->setTouchEnabled(true);
    return node;
  }
  Text* title_ = nullptr;
};
VIEW_CLASS(probePanel);
VIEW_SAMPLE(probePanel, [] { return Args{"sample"}; });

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
  EXPECT_FALSE(isShown("near"));
}
