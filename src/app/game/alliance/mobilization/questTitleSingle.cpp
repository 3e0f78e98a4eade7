// The title of a list of tasks: how many more tasks the player may accept, and a button that raises
// this number for gold.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/panelDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/game/alliance/mobilization/mobilizationTask.h"

// A purchase runs from the button through the box to confirmAdd, which sends the request. The
// number changes only when the message reports back, as it is read from the player's data again.
class questTitleSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

 private:
  void updateBuyTimes();
  void onClick_btn_add();
  void confirmAdd(int result);
};

VIEW_CLASS(questTitleSingle, .isPart = true);
VIEW_SAMPLE(questTitleSingle, [] { return Args{}; });

void questTitleSingle::ctor(const Args&) {
  bindClick(node().at("btnAdd"), [this] { onClick_btn_add(); });
  updateBuyTimes();
}

void questTitleSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_ADD_TIME_BACK", [this](const Table&) {
    // Takes away the mark that confirmAdd has put on this view.
    VornDCloseLoading(this);
    updateBuyTimes();
  });
}

void questTitleSingle::updateBuyTimes() {
  const Table personal = module<playerMobilizationCtrl>().getPersonalMissionData();
  // The button is there only until one extra time has been bought: 0 shows it, 1 hides it.
  node().at("btnAdd").setVisible(personal["buymissiontimes"].num() < 1);
  setChildText(node(), "textuNmber", std::to_string(acceptsLeft()));
}

void questTitleSingle::onClick_btn_add() {
  VornDShowBuyBox(i18n("common_text_3561", {{"num", 1}}),
                  module<playerMobilizationCtrl>().getBuyCost(), i18n("common_text_204"),
                  own([this](int result) { confirmAdd(result); }));
}

void questTitleSingle::confirmAdd(int result) {
  if (result != MSGBOX_CALLBACK_YES) return;
  // The gold is checked after the player agrees and before the loading mark appears, so too little
  // gold ends here with no mark left waiting for an answer.
  if (!VornDEnoughGold(module<playerMobilizationCtrl>().getBuyCost())) return;
  VornDCreatrNewLoading(this);
  module<playerMobilizationCtrl>().reqAddTimes();
}
