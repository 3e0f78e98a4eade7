#include "app/facade/popUpPrompts.h"

#include "app/common/coreHooks.h"
#include "app/common/g_fgMgr.h"
#include "app/common/gameMessageManager.h"
#include "app/common/gamePanelManager.h"
#include "app/common/panelFactory.h"
#include "app/common/sceneViews.h"
#include "app/common/screenFit.h"
#include "app/common/settings.h"
#include "app/state/evaluationCtrl.h"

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
