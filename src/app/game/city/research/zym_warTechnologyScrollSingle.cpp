#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/game/city/research/warTechnologyScrollSingle.h"

namespace {

constexpr Point kRing{-1, -1};

class zym_warTechnologyScrollSingle : public warTechnologyScrollSingle {
 protected:
  const Look& look() const override {
    static const Look look{.normalColor = {75, 25, 5},
                           .grayColor = {65, 65, 65},
                           .lvGrayColor = {165, 165, 165},
                           .lvNormalColor = {255, 255, 255},
                           .labelNameColor = {75, 25, 5},
                           .lableNameMaxColor = {75, 25, 5},
                           .lableLvMaxColor = {88, 255, 22}};
    return look;
  }
  void initUI() override {
    ring_ = VornDCreatAnimation("collegeZhixianyanjiu").node;
    ring_->setPosition(kRing);
    ring_->setVisible(false);
    node().at("Node_bg1").addChild(ring_);
  }
  void runGear(bool isRun) override { ring_->setVisible(isRun); }
  void autoFixLabelScale() override {}
  Size thaiName() const override { return {104, 20}; }

 private:
  Ref<Node> ring_;
};
VIEW_OVERLAY(warTechnologyScrollSingle);

}  // namespace
