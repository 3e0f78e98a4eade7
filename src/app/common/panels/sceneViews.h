// The main scene as everybody reaches it, without holding it: its view, the main screen, the
// overlays and the cover over changes of scene. Outside of the main scene they answer nothing.
#pragma once

#include <string_view>

#include "app/common/panels/mainSceneBase.h"

// The view that the main scene shows; with a name only if that is the view's class or nickname.
sceneView* VornDCurrentSceneShowView(std::string_view targetName = {});
void VornDMainSceneShowView();
View* VornDCurrentMainUI();

Node* VorDShowWorldResourceMap();
void VorDCloseWordResourceMap();
bool VornDHasResourceView();

// Covers the screen while the scene changes what it shows. Showing it again begins anew.
void VornDShowSwitcherView(bool isAtOnce = false);
void VornDCloseSwitcherView();
bool VornDHasSwitcherView();

// ---- overlays, made when first asked for; hidden until a caller shows them
Node* VornDGetWorldMapFaceToDistanceNode();
Node* VornDGetRedWarnning();
Node* VornDGetConquestEffect();
// Where notices stand below the panels.
Node* VornDGetCircusNode();
