#include "app/facade/progress/popUpPrompts.h"

#include <algorithm>
#include <vector>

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

// The windows that have been offered and are still due, for as long as the player is logged in.
struct OfferedWindows : PlayerModule {
  std::vector<const PopUpWindow*> all;
};

void offer(const PopUpWindow& window) {
  // After a quick login, the window may still be queued from before.
  if (g_fgMgr::hasTabByCondition([&](const fgPopWin& w) { return w.name == window.panel; })) return;
  g_fgMgr::add({.name = window.panel, .priority = window.priority, .createFunc = [&window] {
                  if (!window.isDue()) return Handle<basePanel>();  // no longer needed
                  return openPanel(window.panel, window.data ? window.data() : Args{});
                }});
}

}  // namespace

void VornDShowPopUpView() {
  if (VornDIsGameGuide() || VornDCurrentTopPanelFromManager()) return;
  if (!VornDCurrentSceneShowView("mainCityView")) return;
  VornDShowRateStarView();
  VornDShowNoticeApplyView();
  VornDOfferPopUpWindows();
}

void VornDShowRateStarView() {
  if (!module<evaluationCtrl>().getIsPopFrame()) return;
  auto isRating = [](const fgPopWin& entry) { return entry.extraData["isStar"].isTrue(); };
  if (g_fgMgr::hasTabByCondition(isRating)) return;
  g_fgMgr::add({.name = kRating,
                .priority = gFgPriority_win_star,
                .createFunc =
                    [] {
                      // The player may have answered in the meantime.
                      if (!module<evaluationCtrl>().getIsPopFrame()) return Handle<basePanel>();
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

void VornDOfferPopUpWindows() {
  std::vector<const PopUpWindow*>& offered = module<OfferedWindows>().all;
  for (const PopUpWindow* window : FeatureEntry<PopUpWindow>::all()) {
    const bool isDue = window->isDue();
    if (!isDue) {
      std::erase(offered, window);
    } else if (!std::ranges::count(offered, window)) {
      offered.push_back(window);
      offer(*window);
    }
  }
}
