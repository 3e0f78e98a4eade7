// Access to the main scene from anywhere: its view, the main screen, the overlays, and the cover
// during changes of scene. Without a main scene, the returned pointers are null.
#pragma once

#include <string_view>

#include "app/common/panels/mainSceneBase.h"

// The view that the main scene shows. With `targetName`, null unless that is the view's class or
// nickname.
sceneView* VornDCurrentSceneShowView(std::string_view targetName = {});
void VornDMainSceneShowView();
View* VornDCurrentMainUI();

Node* VorDShowWorldResourceMap();
void VorDCloseWordResourceMap();
bool VornDHasResourceView();

// Covers the screen while the scene changes its view. Showing the cover again restarts it.
void VornDShowSwitcherView(bool isAtOnce = false);
void VornDCloseSwitcherView();
bool VornDHasSwitcherView();

// ---- overlays, made when first asked for; hidden until a caller shows them
Node* VornDGetWorldMapFaceToDistanceNode();
Node* VornDGetRedWarnning();
Node* VornDGetConquestEffect();
// The node for notices that appear below the panels.
Node* VornDGetCircusNode();
