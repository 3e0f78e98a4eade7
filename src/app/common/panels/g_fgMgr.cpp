/*
 * Keeps windows waiting in order of priority and opens the front one when nothing stands in the
 * way. add inserts an entry and calls step, which schedules openNext for the next tick; openNext
 * tests the conditions only then. Nothing polls, so whatever clears an obstacle has to call step
 * again.
 */
#include "app/common/panels/g_fgMgr.h"

#include <algorithm>

#include "app/common/nodes/screenFit.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/mainSceneBase.h"
#include "engine/base/scheduler.h"

namespace {

std::vector<fgPopWin>& waiting() {
  static auto* all = new std::vector<fgPopWin>;
  return *all;
}

Weak<Node>& openWindow() {
  static auto* node = new Weak<Node>;
  return *node;
}

bool isBlocked() {
  return std::ranges::any_of(VornDPanelManager(),
                             [](const basePanel* panel) { return !panel->notBlockQueue; });
}

bool isWindowOpen() { return openWindow() && openWindow()->isOnStage(); }

void openNext() {
  MainSceneBase* scene = MainSceneBase::running();
  bool isInGame = scene && scene->currentSceneShowView();
  if (waiting().empty() || !isInGame || isBlocked() || isWindowOpen() || VornDIsGameGuide()) return;
  fgPopWin next = waiting().front();
  waiting().erase(waiting().begin());
  if (Handle<basePanel> window = next.createFunc()) {
    openWindow() = window.node();
  } else {
    // No window opened, so none will close and call step; the queue has to move itself on.
    g_fgMgr::step();
  }
}

}  // namespace

void g_fgMgr::add(const fgPopWin& entry) {
  // A new window waits behind those of the same priority.
  auto place = std::ranges::find_if(
      waiting(), [&](const fgPopWin& other) { return other.priority < entry.priority; });
  // Into priorities 5, 3, 3 a new 4 goes after the 5, and a new 3 goes to the end.
  waiting().insert(place, entry);
  step();
}

bool g_fgMgr::hasTabByCondition(const Fn<bool(const fgPopWin&)>& condition) {
  return std::ranges::any_of(waiting(), condition);
}

bool g_fgMgr::hasTypeInTop(int type) {
  return type == gFgType_panelBlock ? isBlocked() : isWindowOpen();
}

void g_fgMgr::step() {
  if (!waiting().empty()) Scheduler::main().after(0, &openNext);
}

void g_fgMgr::clear() { waiting().clear(); }
