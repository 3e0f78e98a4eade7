#include "app/game/city/research/warTechnologyScrollLine.h"
#include "app/game/city/research/warTechnologyScrollView.h"

namespace {

constexpr Size kView{640, 960};
constexpr double kStraight = 5, kFar = 100;

class zym_warTechnologyScrollView : public warTechnologyScrollView {
 protected:
  void initUI() override {
    for (const char* part :
         {"Bottom_Node_effect", "Top_Node_effect_bg", "CCS_Line_Left", "CCS_Line_Middle",
          "CCS_Line_Right", "CCS_Line_Right_Max", "CCS_Line_Left_Max"})
      node().at(part).setVisible(false);
  }
  void addBackgroundEffect() override {}
  void autoFit() override { scroll_->setSize(kView); }

  void addLine(const Icon& icon, const Icon& needed) override {
    const double dx = icon.base->x() - needed.base->x();
    const char* name = dx > -kStraight && dx < kStraight ? "CCS_Line_Middle"
                       : dx > kFar                       ? "CCS_Line_Left_Max"
                       : dx < -kFar                      ? "CCS_Line_Right_Max"
                       : dx > 0                          ? "CCS_Line_Left"
                                                         : "CCS_Line_Right";
    auto line = createView<warTechnologyScrollLine>(node().at(name).clone());
    line.node()->setVisible(true);
    line.node()->setPosition(icon.base->x(), needed.base->y());
    scroll_->addChild(line.node(), 0);
    line->initData({icon.id, needed.id, treeType_, icon.base->position()});
  }
};
VIEW_OVERLAY(warTechnologyScrollView);

}  // namespace
