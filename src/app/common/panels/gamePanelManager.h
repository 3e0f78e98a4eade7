// The stack of open panels, bottom to top, and what each hides while it is open.
#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/view.h"

class basePanel;

const std::vector<basePanel*>& VornDPanelManager();

void VornDAddPanelToManager(basePanel* panel);
// Closes the panel. One from the pool (gamePanelManagerSingleton.h) is only hidden.
void VornDRemoveFromParent(basePanel* panel);
// Takes the panel off the stack without closing it.
void VornDRemovePanelFromManager(basePanel* panel);
// Removes a panel that is destroyed without having left the scene.
void forgetStackedPanel(basePanel* panel);
bool VornDRemoveTopPanelFromManager();
// Close the panels above, or below, the given one, and that one too unless `notCoverSelf`.
void VornDRemoveAllAfterPanelFromManager(basePanel* panel, bool notCoverSelf = false);
void VornDRemoveAllPrePanelFromManager(basePanel* panel, bool notCoverSelf = false);
void VornDRemoveAllExceptPanelFromManager(basePanel* panel);
void VornDRemoveAllPanelFromManager();
// Runs after every removal: lets waiting pop-ups open, updates the main screen and notifies the
// panel now on top.
void VornDWhenRemovePanelFromManager();

// The lowest open panel of that class, or null.
basePanel* VornDSearchPanelFromManagerByName(std::string_view className);
bool VornDSearchPanelFromManager(const basePanel* panel);
basePanel* VornDCurrentTopPanelFromManager();
basePanel* VornDCurrentTopTouchPanelFromManager();

// Asks the main scene to hide (true) or show (false) its view, the main screen and the notices:
// {isHideCurrentSceneView, isHideMainUI, isHideSystemNotice}. Those left out stay as they are.
void VornDHideCurrentSceneViewAndMainUI(const Table& hideData);

// Hides the panel while a battle is played and restores its visibility afterwards.
void VornDEnterBattleToHidePanel(basePanel& panel);
