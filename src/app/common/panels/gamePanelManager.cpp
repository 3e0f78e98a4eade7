/*
 * Keeps the open panels in one stack, hides what a new panel covers and restores it when the panel
 * goes. There are two ways off the stack for an open panel: unstack uncovers the panel below,
 * while dropAndClose leaves that to its caller, so that closing several panels doesn't briefly
 * reveal those in between. The closing loops walk a copy and check each entry against the live
 * stack, because closing a panel can change it.
 */
#include "app/common/panels/gamePanelManager.h"

#include <algorithm>

#include "app/common/device/coreHooks.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/g_fgMgr.h"
#include "app/common/panels/gamePanelManagerSingleton.h"
#include "app/common/strings/logger.h"
#include "engine/base/error.h"
#include "engine/scene/secondTap.h"

namespace {

// The background opacity of a panel for which none was saved.
constexpr double kUsualBackground = 204;

// The stack holds raw pointers and owns nothing, so a panel must be off it before it is destroyed.
std::vector<basePanel*>& stack() {
  static auto* all = new std::vector<basePanel*>;
  return *all;
}

// Whether the panel is the only one on the stack with this flag, so that opening or closing it
// changes what is hidden.
bool changes(const basePanel& panel, bool basePanel::*flag) {
  // The panel itself is skipped, so the answer is the same before and after it is pushed or
  // erased. If A and B both set the flag, closing B changes nothing, and closing A afterwards
  // shows the hidden parts again.
  return panel.*flag && std::ranges::none_of(stack(), [&](const basePanel* other) {
           return other != &panel && other->*flag;
         });
}

void askSceneToHide(const basePanel& panel, bool isHidden) {
  Table hideData;
  if (changes(panel, &basePanel::isHideCurrentSceneView)) {
    hideData.set("isHideCurrentSceneView", isHidden);
    hideData.set("isHideMainUI", isHidden);
  }
  if (changes(panel, &basePanel::isHideSystemNotice)) hideData.set("isHideSystemNotice", isHidden);
  if (!hideData.isEmpty()) guarded([&] { VornDHideCurrentSceneViewAndMainUI(hideData); });
}

void restoreBackground(basePanel& panel) {
  panel.setBackGround(panel.beforeOpa.value_or(kUsualBackground));
}

// Restores what `closed` hid of `below`, the panel under it.
void uncover(basePanel& below, const basePanel& closed) {
  if (closed.isHidePrePanel) {
    // The node is made visible before onReveal, so the hook finds the panel already showing.
    below.node().setVisible(true);
    guarded([&] { below.onReveal(); });
  }
  if (closed.isHidePreBG && below.isHidePreBG) restoreBackground(below);
}

basePanel* below(const basePanel* panel) {
  // Gives null both for the bottom panel and for one that isn't on the stack.
  auto at = std::find(stack().begin(), stack().end(), panel);
  return at == stack().end() || at == stack().begin() ? nullptr : *(at - 1);
}

void unstack(basePanel* panel) {
  askSceneToHide(*panel, false);
  // below finds the neighbour by the panel's own place, so the panel may only be erased
  // afterwards.
  if (basePanel* next = below(panel)) uncover(*next, *panel);
  std::erase(stack(), panel);
  noteOldScreen();
}

// Takes the panel off the stack and closes it, without restoring the panel that it covered.
void dropAndClose(basePanel* panel) {
  // Closing detaches the node, and its parent may be the last owner; this reference keeps the
  // panel valid until the end.
  Ref<Node> alive(&panel->node());
  // The panel leaves the stack first. VornDRemoveFromParent then finds no panel below it and
  // restores no background, and a nested VornDRemovePanelFromManager has nothing to unstack.
  std::erase(stack(), panel);
  noteOldScreen();
  askSceneToHide(*panel, false);
  VornDRemoveFromParent(panel);
}

}  // namespace

const std::vector<basePanel*>& VornDPanelManager() { return stack(); }

void VornDHideCurrentSceneViewAndMainUI(const Table& hideData) {
  VornDSendMessage("MESSAGE_MAINSCEN_HIDE_SCENEVIEW_MAINUI", {{"hideData", hideData}});
}

void VornDAddPanelToManager(basePanel* panel) {
  if (!panel) return;
  // Must be read before the push, after which the new panel is itself the top.
  basePanel* last = VornDCurrentTopPanelFromManager();
  askSceneToHide(*panel, true);
  if (last && panel->isHidePrePanel) {
    last->node().setVisible(false);
    guarded([&] { last->onHidden(); });
  }
  if (last && panel->isHidePreBG) {
    // Saved before it is set to 0: a lower panel with opacity 150 gets 150 back from
    // restoreBackground, not the usual 204.
    last->beforeOpa = last->getBackGroundColorOpacity();
    last->setBackGround(0);
  }
  stack().push_back(panel);
  noteNewScreen();
  coreHooks().panelStacked(panel->className());
  if (panel->isTranslucentView) {
    VornDSendMessage("MESSAGE_MAIN_IPHONEX_UPDATE",
                     {{"onEnter", true}, {"opacity", panel->getBackGroundColorOpacity()}});
  }
}

void VornDRemoveFromParent(basePanel* panel) {
  if (!panel) return;
  // A pooled panel stays attached to its parent, so it is taken off the stack here explicitly.
  if (panel->singletonMode) {
    VornDHidePanelFromUiSingleton(panel->className());
    VornDRemovePanelFromManager(panel);
    return;
  }
  if (panel->isHidePreBG)
    if (basePanel* next = below(panel)) restoreBackground(*next);
  panel->node().removeFromParent();
}

void VornDRemovePanelFromManager(basePanel* panel) {
  if (!panel) return;
  // For a panel that isn't stacked nothing is uncovered, but the follow-up still runs.
  if (VornDSearchPanelFromManager(panel)) unstack(panel);
  VornDWhenRemovePanelFromManager();
}

void forgetStackedPanel(basePanel* panel) { std::erase(stack(), panel); }

bool VornDRemoveTopPanelFromManager() {
  basePanel* top = VornDCurrentTopPanelFromManager();
  if (!top) return false;
  // The panel is used again after unstack, whose hooks might release it.
  Ref<Node> alive(&top->node());
  unstack(top);
  VornDRemoveFromParent(top);
  VornDWhenRemovePanelFromManager();
  return true;
}

// Here and in the functions below, panels that open while others close stay open.
void VornDRemoveAllAfterPanelFromManager(basePanel* panel, bool notCoverSelf) {
  if (!panel) return;
  std::vector<basePanel*> all = stack();
  Handle<basePanel> above;
  // Walks from the top down and uncovers only the panel that remains. With A, B, C, D and B given,
  // D and C close, and B gets back what C hid; without `notCoverSelf` B closes too and A is
  // uncovered. The given panel should be on the stack, since nothing else ends the loop early.
  for (std::size_t i = all.size(); i-- > 0;) {
    basePanel* top = all[i];
    // A panel from the copy may have been closed by an earlier step. The search only compares
    // pointers, so it doesn't touch a destroyed panel.
    if (!VornDSearchPanelFromManager(top)) continue;
    if (top == panel && notCoverSelf) {
      if (above) uncover(*top, *above);
      break;
    }
    // uncover reads the flags of the closed panel on the next pass, so a handle to it is kept.
    above = Handle<basePanel>(top);
    if (basePanel* next = below(top); next && top == panel) uncover(*next, *top);
    dropAndClose(top);
    if (top == panel) break;
  }
  VornDWhenRemovePanelFromManager();
}

void VornDRemoveAllPrePanelFromManager(basePanel* panel, bool notCoverSelf) {
  if (!panel) return;
  std::vector<basePanel*> all = stack();
  // Going from the bottom up, each closed panel has none of the copied ones left under it, so
  // there is nothing to uncover.
  for (basePanel* bottom : all) {
    if (bottom == panel && notCoverSelf) break;
    if (VornDSearchPanelFromManager(bottom)) dropAndClose(bottom);
    if (bottom == panel) break;
  }
  VornDWhenRemovePanelFromManager();
}

void VornDRemoveAllExceptPanelFromManager(basePanel* panel) {
  if (!panel) return;
  std::vector<basePanel*> all = stack();
  for (std::size_t i = all.size(); i-- > 0;) {
    if (all[i] == panel || !VornDSearchPanelFromManager(all[i])) continue;
    // Only the panel directly above the given one has hidden parts of it, so only that one's flags
    // count.
    if (i > 0 && all[i - 1] == panel) uncover(*panel, *all[i]);
    dropAndClose(all[i]);
  }
  VornDWhenRemovePanelFromManager();
  coreHooks().dismissNativeChat();
}

void VornDRemoveAllPanelFromManager() {
  Log::d("remove all");
  coreHooks().forgetSDKCallbacks();
  std::vector<basePanel*> all = stack();
  for (basePanel* panel : all)
    if (VornDSearchPanelFromManager(panel)) dropAndClose(panel);
  VornDWhenRemovePanelFromManager();
}

void VornDWhenRemovePanelFromManager() {
  coreHooks().showPopUpView();
  g_fgMgr::step();
  VornDSendMessage("MESSAGE_NEW_PLAYER_QUEST_NOTICE_HAND_CLEAN");
  VornDSendMessage("MESSAGE_MAIN_IPHONEX_UPDATE");
  // The top is looked up last, because the calls before it may have changed the stack.
  if (basePanel* top = VornDCurrentTopPanelFromManager()) top->onActive();
}

basePanel* VornDSearchPanelFromManagerByName(std::string_view className) {
  for (basePanel* panel : stack())
    if (panel->classKey().name() == className) return panel;
  return nullptr;
}

bool VornDSearchPanelFromManager(const basePanel* panel) {
  return std::find(stack().begin(), stack().end(), panel) != stack().end();
}

basePanel* VornDCurrentTopPanelFromManager() { return stack().empty() ? nullptr : stack().back(); }

basePanel* VornDCurrentTopTouchPanelFromManager() {
  for (std::size_t i = stack().size(); i-- > 0;)
    if (stack()[i]->isTranslucentView) return stack()[i];
  return nullptr;
}

void VornDEnterBattleToHidePanel(basePanel& panel) {
  static const Key before("_battle_first_visible");
  auto refitMainScreen = [&panel](bool wasVisible) {
    if (wasVisible && panel.isTranslucentView) VornDSendMessage("MESSAGE_MAIN_IPHONEX_UPDATE");
  };
  VornDAddMessage(&panel, "MESSAGE_UI_BATTLE_START", [=, &panel](const Table&) {
    Node& node = panel.node();
    // A second start before the end must not overwrite the saved value with the false that is set
    // below.
    if (node.field(before).isNothing()) node.fields().set(before, node.isVisible());
    node.setVisible(false);
    refitMainScreen(node.field(before).isTrue());
  });
  VornDAddMessage(&panel, "MESSAGE_UI_BATTLE_END", [=, &panel](const Table&) {
    Value wasVisible = panel.node().field(before);
    // An end without a start before it leaves the panel as it is.
    if (wasVisible.isNothing()) return;
    panel.node().setVisible(wasVisible.isTrue());
    // Clearing the field lets the next battle save the visibility afresh.
    panel.node().fields().set(before, {});
    refitMainScreen(wasVisible.isTrue());
  });
}
