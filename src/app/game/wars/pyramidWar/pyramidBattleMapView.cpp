// The buttons over the map of a battlefield.
#include "app/common/nodes/clicks.h"
#include "app/common/panels/baseView.h"
#include "app/common/panels/panelFactory.h"
#include "app/facade/world/mapQuestions.h"
#include "engine/scene/stage.h"

class pyramidBattleMapView : public baseView {
 public:
  void ctor(const Args&) override {
    // The layout stands in the middle of the screen.
    node().at("Node_buttons").setY(Stage::get().display().height / 2);
    bindClick(node().at("Button_score"), [] { openPanel("pyramidBattleFieldIntegral"); });
    bindClick(node().at("Button_learn"), [] { openPanel("pyramidBattleIntroduceView"); });
    Node& talents = node().at("Button_talent");
    talents.setVisible(!VornDIsWatchingPyramidBattle());
    bindClick(talents, [] {
      Handle<basePanel> panel = VornDCreatePanel("pyramidBattleTalentSelectView");
      panel->initData(Args{});
      panel->show();
    });
  }
};

VIEW_CLASS(pyramidBattleMapView, .isPart = true);
