/*
 * Overlays the composite view with a longer strip, a layout that depends on the screen's height,
 * and a merge effect that holds back its result. The class has no flow of its own: it replaces
 * single steps of the base class.
 */
#include <algorithm>

#include "app/game/items/warGem/wargemCompositeView.h"
#include "engine/scene/stage.h"

namespace {

constexpr int kLeastLevels = 10;
constexpr double kStripY = 33;
constexpr double kTallScreen = 1186, kDesign = 960;

}  // namespace

// The strip is placed lower, and the result of a merge shows only when the effect has reached its
// "refresh" event.
class zym_wargemCompositeView : public wargemCompositeView {
 protected:
  void ctor(const Args& params) override { wargemCompositeView::ctor(params); }

  int stripLength() const override {
    // A strip of 7 levels is lengthened to 10, while one of 12 stays as it is.
    return std::max(wargemCompositeView::stripLength(), kLeastLevels);
  }
  double stripY() const override { return kStripY; }

  void initPointAndSize() override {
    const double height = Stage::get().display().height;
    Node& group = node().at("Node_Adapt");
    auto raise = [this](const char* name, double by) {
      Node& part = node().at(name);
      part.setY(part.y() + by);
    };
    // A height of 1136 takes the second case: the group moves down by 60, the sides up by 40 and
    // the top down by 40. At exactly 960 nothing moves.
    if (height > kTallScreen) {
      group.setY(group.y() + 60);
    } else if (height > kDesign) {
      group.setY(group.y() - 60);
      for (const char* side : {"Image_side_left", "Image_side_right"}) raise(side, 40);
      raise("Image_side_top", -40);
    } else if (height < kDesign) {
      group.setScale(0.8);
      group.setY(group.y() + 33);  // keeps the topmost gem below the title
      raise("ScrollView_strip", -6);
      for (const char* side : {"Image_side_left", "Image_side_right"}) raise(side, -60);
      raise("Image_side_top", 100);
    }
  }

  void enterAction(double delay) override { turnIn(node().at("Sprite_next_bg"), delay); }
  // Does nothing on the answer, as the "refresh" event below brings up the result.
  void onMsgRsp() override {}
  void addMergeEffect() override {
    playMerge()->onEvent("refresh", [this] {
      canPlayMergeAni = true;
      refreshMerged();
    });
  }
};

VIEW_OVERLAY(wargemCompositeView);
