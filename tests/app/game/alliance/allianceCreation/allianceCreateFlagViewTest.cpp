/*
 * Opens the flag chooser with a given emblem and colour, changes both by tapping, dragging or
 * drawing lots, and compares what the chooser hands back. openWith passes a handler that stores
 * its arguments in chosen_, and confirmed reads them after tapping the confirm button.
 */
#include "app/common/language/mirroring.h"
#include "clientTest.h"
#include "engine/pictures/sprite.h"

namespace {

class AllianceCreateFlagViewTest : public ClientTest {
 protected:
  void openWith(int flagId, int colorId) {
    // Emptied first, so that a chooser that never calls its handler can't pass with the previous
    // case's choice.
    chosen_ = {};
    open("allianceCreateFlagView",
         {Table{{"flagId", flagId},
                {"colorId", colorId},
                {"comfirmHandle", Value([this](const Args& args) { chosen_ = args; })}}});
  }
  std::string shown(const char* slot) {
    return dynamic_cast<Sprite&>(*node("spineFlag").find(slot)).frameName();
  }
  Args confirmed() {
    tap("Button_confirm");
    return chosen_;
  }
  Args chosen_;
};

TEST_F(AllianceCreateFlagViewTest, HandsBackEmblemAndColour) {
  openWith(3, 7);
  EXPECT_EQ(shown("logo"), "l_03.png");
  EXPECT_EQ(shown("flag"), "f_07.png");
  Node& tenth = *node("Node_emblems").childByTag(10);
  tap(*tenth.find("Button_emblem"));
  EXPECT_EQ(shown("logo"), "l_10.png");
  EXPECT_TRUE(tenth.find("Image_selected")->isVisible());
  tapAt(node("Image_color2").toWorld({20, 20}));
  EXPECT_EQ(shown("flag"), "f_02.png");
  EXPECT_EQ(confirmed(), (Args{10, 2}));
  EXPECT_FALSE(isShown("Node_emblems"));
}

TEST_F(AllianceCreateFlagViewTest, ColourFollowsTheKnob) {
  struct {
    // Horizontal way of the knob, starting from colour 5: 47 still gives 5, 49 gives 6, and -500
    // and 500 stop at the end colours 1 and 10.
    double way;
    int color;
  } cases[] = {{47, 5}, {49, 6}, {-1, 4}, {-500, 1}, {500, 10}};
  for (const auto& c : cases) {
    openWith(1, 5);
    drag(node("Image_knob"), {c.way, 0});
    EXPECT_EQ(confirmed(), (Args{1, c.color})) << c.way;
  }
}

TEST_F(AllianceCreateFlagViewTest, DrawsLots) {
  openWith(1, 1);
  for (int i = 0; i < 5; ++i) tap("Button_random");
  int flagId = confirmed()[0].integer();
  EXPECT_GE(flagId, 1);
  EXPECT_LE(flagId, 10);
}

}  // namespace
