#include "app/facade/progress/popUpPrompts.h"

#include "app/common/device/coreHooks.h"
#include "app/common/device/settings.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/g_fgMgr.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/sceneViews.h"
#include "app/state/activities/evaluationCtrl.h"

namespace {

constexpr const char* kRating = "evaluationOfStarsView";

[[maybe_unused]] const bool areHooksSet = [] {
  coreHooks().showPopUpView = &VornDShowPopUpView;
  return true;
}();

}  // namespace

void VornDShowPopUpView() {
  if (VornDIsGameGuide() || VornDCurrentTopPanelFromManager()) return;
  if (!VornDCurrentSceneShowView("mainCityView")) return;
  VornDShowRateStarView();
  VornDShowNoticeApplyView();
}

void VornDShowRateStarView() {
  if (!module<evaluationCtrl>().getIsPopFrame()) return;
  auto isRating = [](const fgPopWin& entry) { return entry.extraData["isStar"].isTrue(); };
  if (g_fgMgr::hasTabByCondition(isRating)) return;
  g_fgMgr::add({.name = kRating,
                .priority = gFgPriority_win_star,
                .createFunc =
                    [] {
                      Handle<basePanel> panel = VornDCreatePanel(kRating);
                      if (!panel) return panel;
                      panel->show();
                      panel->node().setZ(0);
                      return panel;
                    },
                .extraData = {{"isStar", true}}});
}

void VornDShowNoticeApplyView() {
  if (VornDConfigGet("Game:IOSNoticePush:saveTime~integer").num() == 0)
    VornDSendMessage("MESSAGE_MAIN_AGREEMENT_BOX", {{"showPush", true}});
}
