// Draws the player's attention to their special soldiers, who decide the conquest war.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "engine/widgets/button.h"

namespace {

// Names the special soldiers by their item id and offers one button, which either says what level
// is still needed or clears the panels and starts the guide to the soldiers' machine.
constexpr int kSpecialSoldiers = 110401;

void go() {
  const auto [isOpen, needLevel] = module<armyCtrl>().isOpenSpecial();
  // While the soldiers are locked the tip is all that happens, and the panels stay open.
  if (!isOpen) return void(VornDShowMsgTip(i18n("island_title_4", {{"lv", needLevel}})));
  // Clears the panels before the guide starts, so that it doesn't begin behind them. Nothing after
  // this uses the tip, which is why `go` needs no `this`.
  VornDRemoveAllPanelFromManager();
  mildGuideManager::starMildByNewPlayerQuestID(gNewPLayerTaskType::JUMP_TO_SPECIAL_SOLIDER_MACHINE);
}

}  // namespace

class kingdomBattleSpecialTip : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, itemDesRead::getName(kSpecialSoldiers));
    Button& button = node().at<Button>("Button_go");
    button.setTitle(i18n("specialsoldier_text_71"));
    VornDSingleLineScaleBtn(button, 200, true);
    bindClick(button, [] { go(); });
  }
};

VIEW_CLASS(kingdomBattleSpecialTip);
VIEW_SAMPLE(kingdomBattleSpecialTip, [] { return Args{}; });
