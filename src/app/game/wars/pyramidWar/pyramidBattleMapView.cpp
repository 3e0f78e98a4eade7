// The buttons over the map of a battlefield.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/baseView.h"
#include "app/common/panels/panelFactory.h"
#include "app/facade/world/mapQuestions.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/scene/stage.h"

class pyramidBattleMapView : public baseView {
 public:
  void ctor(const Args&) override {
    // The origin of the layout is the middle of the screen.
    node().at("Node_buttons").setY(Stage::get().display().height / 2);
    bind("score", [] {
      // Players who watched the battle are still here when it is over. Then there are no scores to
      // show.
      if (module<kingdomMapCtrl>().getPyramidWarStatusTime() > 0)
        openPanel("pyramidBattleFieldIntegral");
      else
        VornDShowMsgTip(i18n("devilvalley_text_40"));
    });
    bind("learn", [] { openPanel("pyramidBattleIntroduceView"); });
    node().at("Button_talent").setVisible(!VornDIsWatchingPyramidBattle());
    bind("talent", [] {
      Handle<basePanel> panel = VornDCreatePanel("pyramidBattleTalentSelectView");
      panel->initData(Args{});
      panel->show();
    });
  }

 private:
  // Binds the button and its caption.
  void bind(const std::string& name, const Fn<void()>& open) {
    for (const char* part : {"Button_", "Image_"}) bindClick(node().at(part + name), open);
  }
};

VIEW_CLASS(pyramidBattleMapView, .isPart = true);
