/*
 * Keeps configured panels in a pool by name, so that closing hides them and opening shows the same
 * object again. A push marks the panel with singletonMode, shows it and puts it at the front; the
 * mark makes the panel manager hide the panel instead of detaching it. When the pool exceeds its
 * limit, the lightest other panel is dropped.
 */
#include "app/common/panels/gamePanelManagerSingleton.h"

#include <algorithm>

#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/tables/keyedQueue.h"

namespace {

using Pool = keyedQueue<std::string, Handle<basePanel>>;
Pool& pool() {
  static auto* all = new Pool;
  return *all;
}

const SingletonConf& confOf(std::string_view name) {
  static const SingletonConf none;
  for (const SingletonEntry& e : GUISingletonConf())
    if (e.name == name) return e.conf;
  return none;
}

}  // namespace

std::vector<SingletonEntry>& GUISingletonConf() {
  static auto* all = new std::vector<SingletonEntry>{
      {"bagView", {false, 100}}, {"questView", {false, 200}}, {"heroBagView", {false, 300}}};
  return *all;
}

bool VornDIsSingletonUI(std::string_view name) { return confOf(name).single; }

void VornDPushPanelToUiSingleton(std::string_view name, basePanel* panel) {
  if (!panel) return;
  VornDSetSingletonMode(panel);
  VornDPanelOnShow(*panel);
  pool().pushFront(std::string(name), panel);
  // A panel that is still on the stack isn't dropped without `isForce`, so the pool can stay above
  // its limit for a while.
  if (pool().size() > GUISingletonMaxNum)
    VornDDeleteSingletonPanelByKey(VornDGetLowWeightsPanelKey(name).name);
}

basePanel* VornDGetPanelFromUiSingleton(std::string_view name) {
  Handle<basePanel>* found = pool().get(std::string(name));
  return found ? found->get() : nullptr;
}

void VornDHidePanelFromUiSingleton(std::string_view name) {
  if (basePanel* panel = VornDGetPanelFromUiSingleton(name)) VornDPanelOnHide(*panel);
}

void VornDDeleteSingletonPanelByKey(std::string_view name, bool isForce) {
  // The handle keeps the panel for VornDPanelOnRemove after the pool has let go of it.
  Handle<basePanel> panel(VornDGetPanelFromUiSingleton(name));
  if (!panel || (!isForce && VornDSearchPanelFromManager(panel.get()))) return;
  pool().remove(std::string(name));
  VornDPanelOnRemove(*panel);
}

void VornDDeleteAllSingletonPanel(bool isForce) {
  for (const std::string& name : pool().allKeys()) VornDDeleteSingletonPanelByKey(name, isForce);
}

std::vector<PanelWeight> VornDGetPanelWeights() {
  std::vector<PanelWeight> all;
  int recency = 0;
  // Walks from the oldest entry to the newest. If bagView (100) is older than questView (200),
  // they weigh 101 and 202, so age matters only between close weights.
  for (const Pool::Entry* e = pool().tail(); e; e = e->preNode.get())
    all.push_back({e->key, confOf(e->key).weights + ++recency});
  return all;
}

PanelWeight VornDGetLowWeightsPanelKey(std::string_view exceptName) {
  PanelWeight lowest;
  // An empty name means that nothing is chosen yet. On equal weights the older panel stays chosen.
  for (const PanelWeight& w : VornDGetPanelWeights())
    if (w.name != exceptName && (lowest.name.empty() || w.weight < lowest.weight)) lowest = w;
  return lowest;
}

void VornDPanelOnShow(basePanel& panel) {
  // onPoolShow is thus called only for a panel that was hidden, not for one already visible.
  if (panel.node().isVisible()) return;
  panel.node().setVisible(true);
  panel.onPoolShow();
}

void VornDPanelOnHide(basePanel& panel) {
  panel.node().setVisible(false);
  panel.onPoolHide();
}

void VornDPanelOnRemove(basePanel& panel) {
  panel.onPoolRemove();
  panel.node().removeFromParent();
}

void VornDSetSingletonMode(basePanel* panel) {
  if (panel) panel->singletonMode = true;
}

bool VornDIsSingletonMode(const basePanel* panel) { return panel && panel->singletonMode; }
