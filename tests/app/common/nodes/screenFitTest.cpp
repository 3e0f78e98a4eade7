// Layouts on screens of other heights than they were drawn for.
#include "app/common/device/coreHooks.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/rechargeDef.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/stage.h"
#include "stageFixture.h"

namespace {

constexpr double kHeight = 100;  // the height of every child

// Sets the edition before every test, and puts the display and the hooks back after it, since
// these are shared by the whole program. A test draws a layout from a list of Places, sets the
// screen, runs one of the fitting functions and compares the same list with the result.
class ScreenFitTest : public StageFixture {
 protected:
  void SetUp() override {
    StageFixture::SetUp();
    setEdition("kest");
  }
  void TearDown() override {
    coreHooks() = hooks_;
    Stage::get().setDisplay({});
    StageFixture::TearDown();
  }
  // One child of a layout: `y` is where it is drawn, `fittedY` and `height` are what the fit
  // should make of it. Every child is drawn kHeight high, so a `height` given here is purely an
  // expectation.
  struct Place {
    const char* name;
    double y, fittedY;
    double height = kHeight;
  };
  static Ref<Node> layout(double height, const std::vector<Place>& places) {
    Ref<Node> root = make<Node>();
    root->setSize(640, height);
    for (const Place& place : places) {
      Node* child = root->add(make<Node>(place.name));
      child->setSize(200, kHeight);
      child->setY(place.y);
    }
    return root;
  }
  static void expectPlaces(const Node& root, const std::vector<Place>& places) {
    for (const Place& place : places) {
      const Node& child = *root.child(place.name);
      EXPECT_NEAR(child.y(), place.fittedY, 0.01) << place.name;
      EXPECT_EQ(child.height(), place.height) << place.name;
    }
  }

 private:
  // Copied when the fixture is built, which is before SetUp() and so before a test can replace a
  // hook.
  const CoreHooks hooks_ = coreHooks();
};

TEST_F(ScreenFitTest, APanelFitsItselfWhenItIsMade) {
  Stage::get().setDisplay({.height = 1334, .insetTop = 40, .insetBottom = 34});
  // The screen is 1334 - 1136 = 198 higher than the layout. Top moves by all of it and Size grows
  // by it. Center moves by half, 99, plus the lower inset of 34. FullScreenCenter goes to the
  // middle of the screen with both insets: (1334 + 40 + 34) / 2 = 704. In Node_Top the word isn't
  // at the beginning, so nothing happens.
  const std::vector<Place> places = {{"Top_title", 1100, 1298},
                                     {"Center_list", 568, 667 + 34},
                                     {"FullScreenCenter_glow", 568, 704},
                                     {"Bottom_buttons", 60, 60},
                                     {"Top_Size_list", 100, 298, kHeight + 198},
                                     {"Node_Top", 100, 100}};
  Ref<Node> root = layout(1136, places);
  Handle<basePanel> panel = VornDCreateCloneBasePanel(root, "fitted");
  expectPlaces(*root, places);
  EXPECT_EQ(panel->node().height(), 1334);
  EXPECT_EQ(panel->node().name(), "fitted");

  // A root that is 1000 high instead of 1136 is left as it was drawn, whatever its children are
  // called.
  const std::vector<Place> asDrawn = {{"Top_title", 900, 900}, {"Size_list", 100, 100}};
  Ref<Node> other = layout(1000, asDrawn);
  VornDCreateCloneBasePanel(other, "unfitted");
  expectPlaces(*other, asDrawn);
}

TEST_F(ScreenFitTest, AnAdvertTakesItsRoomBelowTheTitle) {
  for (const char* edition : {"kest", "zym"}) {
    setEdition(edition);
    // Read after setEdition(), because the height of the advert depends on the edition.
    const double room = gzym() ? RECHARGE_AD_HEIGHT_ZYM : RECHARGE_AD_HEIGHT;
    coreHooks().screenAdvert = [](std::string_view) { return Table{{"ADType", 1}}; };
    Stage::get().setDisplay({.height = 1334});
    // The advert hangs on the title added first, which still moves by the full 198. What lies
    // below gives up the advert's room, and so does the second child whose name begins like a
    // title.
    const std::vector<Place> places = {{"Top_list", 1000, 1198 - room},
                                       {"Top_CCS_commonFramTitle_title", 1100, 1298},
                                       {"Top_CCS_commonFramTitle_again", 1100, 1298 - room}};
    Ref<Node> root = layout(1136, places);
    Handle<basePanel> panel = VornDCreateCloneBasePanel(root, "withAdvert");
    expectPlaces(*root, places);
    EXPECT_EQ(panel->isADShow.type, ScreenAdvert::Placed);
    const Node* advert =
        root->child("Top_CCS_commonFramTitle_title")->child("rechargeTinyPageNode");
    ASSERT_TRUE(advert);
    EXPECT_EQ(advert->y(), RECHARGE_AD_OFFSET_Y);
  }
}

TEST_F(ScreenFitTest, AScaledPanelHasRulesOfItsOwn) {
  struct Case {
    // NewCenterEx scales y with the screen: 500 * 1334 / 1136 = 587.15. NewCenter adds 70 to that,
    // or 34 on the screen with a lower inset of 34. At 1136 and below nothing moves, so a lower
    // screen doesn't push the children together.
    Display display;
    std::vector<Place> places;
  } cases[] = {{{.height = 1334},
                {{"Top_a", 1000, 1198},
                 {"Center_a", 300, 579},
                 {"NewCenter_a", 500, 657.15},
                 {"NewCenterEx_a", 500, 587.15},
                 {"Size_a", 10, 10, kHeight + 198}}},
               {{.height = 1334, .insetBottom = 34}, {{"NewCenter_a", 500, 621.15}}},
               {{.height = 1136}, {{"Top_a", 1000, 1000}, {"NewCenter_a", 500, 500}}},
               {{.height = 1100}, {{"Top_a", 1000, 1000}, {"Center_a", 300, 300}}}};
  for (const Case& c : cases) {
    Stage::get().setDisplay(c.display);
    Ref<Node> root = layout(1136, c.places);
    createView<basePanelEx>(baseView::wrapLayout(root));
    expectPlaces(*root, c.places);
  }
}

TEST_F(ScreenFitTest, PartsOfScreensAreFittedByTheWordsOfTheirNames) {
  // No height is passed, so the layout counts as 960 high: Top moves by 1136 - 960 = 176, Center
  // by half of it, and Size grows by 176.
  const std::vector<Place> taller = {{"Top_Node", 900, 1076},
                                     {"Center_Node", 480, 568},
                                     {"Size_ScrollView", 0, 0, kHeight + 176},
                                     {"Node_list", 50, 50}};
  Ref<Node> part = layout(960, taller);
  Node* inner = part->child("Node_list")->add(make<Node>("Top_inner"));
  inner->setY(7);
  VornDDeviceFitOffset(*part);
  expectPlaces(*part, taller);
  EXPECT_EQ(inner->y(), 7) << "only direct children";

  coreHooks().screenAdvert = [](std::string_view screen) {
    return Table{{"ADType", screen == "sold" ? Value(1) : Value(false)}};
  };
  // The advert takes 100 of the 176, which leaves 76 for both the move and the growth.
  const std::vector<Place> withAdvert = {{"Top_Node", 900, 976},
                                         {"Size_ScrollView", 0, 0, kHeight + 76}};
  part = layout(960, withAdvert);
  VornDDeviceFitOffset(*part, "sold");
  expectPlaces(*part, withAdvert);
  EXPECT_EQ(part->field("isADShow")["ADType"], 1);

  Stage::get().setDisplay({.height = 960});
  // On a lower screen the same difference is negative: 960 - 1136 = -176, so Top goes from 900
  // down to 724.
  const std::vector<Place> lower = {{"Top_Node", 900, 724}, {"Size_list", 0, 0, kHeight - 176}};
  part = layout(1136, lower);
  VornDDeviceFitOffset(*part, {}, 1136);
  expectPlaces(*part, lower);
}

}  // namespace
