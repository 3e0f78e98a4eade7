/*
 * Checks small widgets: the VIP badge and its digits, a reward item made from a cloned node, and
 * the window of an opened pack. The VIP functions either make a node or fill the one they are
 * given, so both ways are tried.
 */
#include "app/common/panels/panelFactory.h"
#include "app/facade/players/vipBadges.h"
#include "clientTest.h"
#include "engine/scene/touch.h"

class FacadeWidgetsTest : public ClientTest {
 protected:
  void show(const Ref<Node>& node, Point at) {
    Handle<basePanel> screen = VornDCreateBasePanel("commonTouchView");
    screen->show();
    screen->node().addChild(node);
    node->setPosition(at);
  }
};

TEST_F(FacadeWidgetsTest, ABadgeSaysTheVipLevel) {
  struct Case {
    int level;
    const char* frame;
  };
  // Levels are held between 1 and 25: 12 stays, 30 becomes 25 and 0 becomes 1.
  for (const Case& c : {Case{12, "vip_lv_12.png"}, {30, "vip_lv_25.png"}, {0, "vip_lv_1.png"}}) {
    Ref<Image> badge = VornDSetVipImage(c.level);
    auto* level = static_cast<Image*>(badge->child("img_vip_num_lv"));
    EXPECT_EQ(level->frameName(), c.frame);
    EXPECT_EQ(badge->width(), level->width() * 0.4);
  }
  auto plain = make<Image>();
  // A given image is filled and returned itself, not a new one.
  EXPECT_EQ(VornDSetVipImage(5, plain.get()), plain);

  Ref<Node> digits = VornDSetVipNode(17);
  EXPECT_EQ(static_cast<Sprite*>(digits->childByTag(2))->frameName(), "zym_vip_num_7.png");
  // The node for 17 is used again for 8. The first digit changes, and the second must be hidden or
  // the old 7 would remain.
  VornDSetVipNode(8, digits.get());
  EXPECT_EQ(static_cast<Sprite*>(digits->childByTag(1))->frameName(), "zym_vip_num_8.png");
  EXPECT_FALSE(digits->childByTag(2)->isVisible());
}

TEST_F(FacadeWidgetsTest, ARewardIsCopiedAndHearsPresses) {
  Handle<basePanel> first = VornDCreatePanel("rewardItem");
  // Only the node is cloned; the view around it is made anew, so data and handlers are set on the
  // copy below.
  Handle<View> copy = VornDCreatePanelByCloneNode(first->node().clone(), "rewardItem");
  show(copy.node(), {300, 500});
  copy->call("initData", {Table{{"itemID", 200101}, {"num", 7}}});
  EXPECT_EQ(text("Text_num"), "7");
  int began = 0, ended = 0;
  copy->call("setItemTouchBeginHandle", {Function([&](const Args&) { return Value(++began); })});
  copy->call("setItemCallBack", {Function([&](const Args&) { return Value(++ended); })});
  tap("Button_item");
  // One tap has to run the handler for the press and the one for the release exactly once each.
  EXPECT_EQ(began, 1);
  EXPECT_EQ(ended, 1);
}

TEST_F(FacadeWidgetsTest, PacksShowWhatTheyHeld) {
  open("commonOpenGiftView");
  EXPECT_TRUE(reads("Old Thorne: Fragment"));
  tap("Button_ok");
  EXPECT_FALSE(isShown("Button_ok"));
}
