// The witch, who plays a prank on the city of another lord. The player chooses the lord.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/player/lordDef.h"
#include "app/state/activities/treviFountainCtrl.h"
#include "engine/effects/skeleton.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"

// A small panel over the fountain. It only leads to the chooser of lords and closes as soon as
// that is shown.
class witchAttackView : public basePanel {
 public:
  void ctor(const Args& params) override;

 private:
  void showWitch();
  void btnSelectClick();
};

VIEW_CLASS(witchAttackView);
VIEW_SAMPLE(witchAttackView, [] { return Args{}; });

void witchAttackView::ctor(const Args&) {
  isHidePrePanel = false;  // the fountain stays visible in the background
  bindBtnClose();
  const Display& display = Stage::get().display();
  // The touch panel is stretched over the whole display, whatever its size in the layout.
  node().at("Panel_touch").setSize(display.width, display.height);
  showWitch();
  Button& select = node().at<Button>("Button_select");
  select.setTitle(i18n("common_text_2234"));
  bindClick(select, [this] { btnSelectClick(); });
}

// The witch fades in from transparent within a third of a second. Her first animation plays once,
// and its end starts the second, which loops.
void witchAttackView::showWitch() {
  Ref<Skeleton> witch = make<Skeleton>("spine/ui/nvwu1.json");
  witch->setPosition(-100, -360);
  witch->setOpacity(0);
  witch->run(fadeTo(1.0 / 3, 255));
  witch->setAnimation(0, "animation01", false);
  // The callback is kept by the skeleton itself, so it captures a plain pointer. A Ref would make
  // the skeleton hold itself and never be freed.
  witch->onComplete(
      [witch = witch.get()](const std::string&) { witch->setAnimation(0, "animation02", true); });
  node().at("Node_witch").addChild(witch);
}

void witchAttackView::btnSelectClick() {
  Handle<basePanel> chooser = VornDCreatePanel("lordSelectView");
  chooser->initData({lordSearchType::ALLIANCE, 1, i18n("common_text_073")});
  chooser->call("setSearchType", {lordSearchType::PIGEON});
  chooser->call("setTitleText", {i18n("common_text_2234")});
  chooser->call("showOwnKingdom", {true});
  // The handler captures nothing of this panel, which is closed below before the player has
  // chosen. If no uid comes back, no prank is sent, and the tip appears only for an answer that is
  // done.
  chooser->call("setHandle", {Value([](const Args& chosen) {
                  const Value uid = chosen[0][1];
                  if (uid.isNothing()) return;
                  module<treviFountainCtrl>()
                      .sendWitchAttackCity((long long)uid.num())
                      .then([](const Answer& answer) {
                        if (answer.isDone()) VornDShowMsgTip(i18n("fountain_witch_sent"));
                      });
                })});
  chooser->show();
  closePanel();
}
