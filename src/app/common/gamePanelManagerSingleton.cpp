/*
 * Keeps panels by name in a pool and, when there are too many, picks the one of lowest weight for
 * deletion. Pushing marks a panel, shows it and puts it last; hiding leaves it in the pool;
 * deleting takes it out and detaches its node. The order of the pool is part of the weights, so a
 * change to it also changes which panel goes first.
 */
#include "app/common/gamePanelManagerSingleton.h"

#include <algorithm>

#include "app/common/basePanel.h"
#include "app/common/gamePanelManager.h"

namespace {

struct Pooled {
  std::string name;
  Handle<basePanel> panel;
};

// The least recently opened first.
std::vector<Pooled>& pool() {
  static auto* all = new std::vector<Pooled>;
  return *all;
}

std::vector<Pooled>::iterator findPooled(std::string_view name) {
  return std::find_if(pool().begin(), pool().end(),
                      [&](const Pooled& p) { return p.name == name; });
}

// Names that aren't listed get the default settings. The reference points into the list and holds
// only until the list changes.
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
  // Taken before the old entry is erased, which may hold the same panel.
  Handle<basePanel> kept(panel);
  auto old = findPooled(name);
  if (old != pool().end()) pool().erase(old);
  pool().push_back({std::string(name), kept});
  if (int(pool().size()) > GUISingletonMaxNum) {
    // The new panel is left out of the choice, so that it can't push itself out.
    VornDDeleteSingletonPanelByKey(VornDGetLowWeightsPanelKey(name).name);
  }
}

basePanel* VornDGetPanelFromUiSingleton(std::string_view name) {
  auto found = findPooled(name);
  return found == pool().end() ? nullptr : found->panel.get();
}

void VornDHidePanelFromUiSingleton(std::string_view name) {
  if (basePanel* panel = VornDGetPanelFromUiSingleton(name)) VornDPanelOnHide(*panel);
}

void VornDDeleteSingletonPanelByKey(std::string_view name, bool isForce) {
  auto found = findPooled(name);
  if (found == pool().end()) return;
  if (!isForce && VornDSearchPanelFromManager(found->panel.get())) return;
  // Keeps the panel alive for the hooks below, which run when the pool no longer knows it.
  Handle<basePanel> panel = found->panel;
  pool().erase(found);
  VornDPanelOnRemove(*panel);
}

void VornDDeleteAllSingletonPanel(bool isForce) {
  // A copy, because each deletion erases from the pool and the names passed on must outlive that.
  std::vector<Pooled> all = pool();
  for (const Pooled& p : all) VornDDeleteSingletonPanelByKey(p.name, isForce);
}

std::vector<PanelWeight> VornDGetPanelWeights() {
  std::vector<PanelWeight> all;
  int recency = 0;
  // Places count from 1: bagView with 100 in third place gets 103, questView with 200 in first
  // place 201, so bagView is the lower one although it was opened later.
  for (const Pooled& p : pool()) all.push_back({p.name, confOf(p.name).weights + ++recency});
  return all;
}

PanelWeight VornDGetLowWeightsPanelKey(std::string_view exceptName) {
  PanelWeight lowest;
  // An empty name means that nothing is chosen yet; it is also the result when there is no other
  // panel.
  for (const PanelWeight& w : VornDGetPanelWeights())
    if (w.name != exceptName && (lowest.name.empty() || w.weight < lowest.weight)) lowest = w;
  return lowest;
}

void VornDPanelOnShow(basePanel& panel) {
  // Keeps onPoolShow from running again for a visible panel; hiding has no such test.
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
