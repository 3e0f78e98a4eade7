#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/game/city/research/collegeDetailsView.h"

namespace {

constexpr double kRow = 50;

class zym_collegeDetailsView : public collegeDetailsView {
 protected:
  const Look& look() const override {
    static const Look look{.idle = {{606, 668}, {610, 670}, 482, 414, 106, -36, -200},
                           .researching = {{606, 418}, {610, 470}, 232, 414, 65, -36, -73},
                           .topLevel = {{606, 368}, {606, 368}, 190, 40},
                           .levelColor = {45, 25, 15},
                           .topLevelColor = {0, 100, 0},
                           .enabled = {255, 255, 255},
                           .enabledGold = {255, 230, 100},
                           .disabled = {200, 200, 200}};
    return look;
  }

  void initUI() override {}
  double rowHeight(int) const override { return kRow; }

  // After free research the card stays open and shows the new level.
  void researched() override {
    if (!isBeforeFree()) return closePanel();
    updateView();
    if (effect_) return;
    const LayoutAnimation won = VornDCreatAnimation("collegeStudyEffect", nullptr, false);
    effect_ = Weak<Node>(won.node.get());
    node().at("Node_upgradeEffect").addChild(won.node);
    won.action->onLastFrame([this] {
      if (effect_) effect_->removeFromParent();
    });
  }

 private:
  Weak<Node> effect_;
};
VIEW_OVERLAY(collegeDetailsView);

}  // namespace
