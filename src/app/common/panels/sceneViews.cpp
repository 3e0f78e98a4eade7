/*
 * Finds the running main scene afresh on each call and passes requests on to it, so no pointer to
 * a scene is kept here. Overlays and the cover are looked up by node name among the scene's
 * children, which makes the scene itself the record of what exists. The cover hangs on the stage's
 * current scene instead of the main scene, so it also works while no main scene is running.
 */
#include "app/common/panels/sceneViews.h"

#include "app/common/nodes/nodeLookup.h"
#include "engine/layout/layout.h"
#include "engine/layout/timeline.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/stage.h"

namespace {

constexpr const char* kSwitcher = "switcherView_kest";
constexpr int kConquestZ = 2, kDistanceZ = 3, kAlertZ = 7;

// Returns the scene's overlay of that name, which is created on first use.
template <class F>
Node* overlay(const char* name, int z, F create) {
  MainSceneBase* main = MainSceneBase::running();
  if (!main) return nullptr;
  Node& scene = main->node();
  // Callers share one node per name, and `create` runs when the scene has no such child. A new
  // main scene therefore gets new overlays.
  if (Node* known = scene.child(name)) return known;
  Ref<Node> made = create();
  // The name is what the next call searches for; without it, each call would add another overlay.
  made->setName(name);
  made->setVisible(false);
  return scene.add(made, z);
}

// With `isReal`, the middle of the full height, lowered by the bottom inset: a full height of 1200
// and an inset of 40 give y = 560. Otherwise the middle of the plain display height.
Point screenMiddle(bool isReal) {
  const Display& display = Stage::get().display();
  return {display.width / 2,
          isReal ? display.fullHeight() / 2 - display.insetBottom : display.height / 2};
}

Node* switcher() {
  Node* scene = Stage::get().scene();
  return scene ? scene->child(kSwitcher) : nullptr;
}

}  // namespace

sceneView* VornDCurrentSceneShowView(std::string_view targetName) {
  MainSceneBase* main = MainSceneBase::running();
  sceneView* shown = main ? main->currentSceneShowView() : nullptr;
  // An empty name accepts whatever view is shown.
  if (!shown || targetName.empty()) return shown;
  bool isMeant = shown->className() == targetName || shown->nickName() == targetName;
  return isMeant ? shown : nullptr;
}

void VornDMainSceneShowView() {
  if (MainSceneBase* main = MainSceneBase::running()) main->showView();
}

View* VornDCurrentMainUI() {
  MainSceneBase* main = MainSceneBase::running();
  return main ? main->currentMainUI() : nullptr;
}

Node* VorDShowWorldResourceMap() {
  MainSceneBase* main = MainSceneBase::running();
  return main ? main->createWorldResourceMap() : nullptr;
}

void VorDCloseWordResourceMap() {
  if (MainSceneBase* main = MainSceneBase::running()) main->removeWorldResourceMap();
}

bool VornDHasResourceView() {
  MainSceneBase* main = MainSceneBase::running();
  return main && main->getWorldResourceMap();
}

// ---- the cover

void VornDShowSwitcherView(bool isAtOnce) {
  Node* scene = Stage::get().scene();
  if (!scene) return;
  // The old cover goes first, because `switcher` finds covers by name and two of them couldn't be
  // told apart.
  if (Node* old = switcher()) old->removeFromParent();
  createView(kSwitcher)->call("showSwitcher", {Value(scene), isAtOnce});
}

void VornDCloseSwitcherView() {
  Node* shown = switcher();
  // Without a cover, or if its node carries no view, there is nothing to close and the call does
  // nothing.
  if (View* view = shown ? shown->view<View>() : nullptr) view->call("closeSwitcher");
}

bool VornDHasSwitcherView() { return switcher() != nullptr; }

// ---- overlays

Node* VornDGetWorldMapFaceToDistanceNode() {
  return overlay("faceToDistanceNode", kDistanceZ, [] {
    Ref<Node> distance = createView("worldMapFaceToDistance").node();
    distance->setPosition(screenMiddle(false));
    return distance;
  });
}

Node* VornDGetRedWarnning() {
  return overlay("redWarnning", kAlertZ, [] {
    Ref<Image> frame = make<Image>("common_alert.png");
    const Display& display = Stage::get().display();
    // The frame takes the full height and is centred with the inset counted in, to match.
    frame->setSize({display.width, display.fullHeight()});
    frame->setPosition(screenMiddle(true));
    return frame;
  });
}

Node* VornDGetConquestEffect() {
  return overlay("conquestEffect", kConquestZ, [] {
    Ref<Node> place = make<Node>();
    place->setPosition(screenMiddle(true));
    Ref<Node> effect = tryLoadLayout("conquestEffect");
    // Without the layout the overlay is an empty node, so callers still get something to show and
    // hide.
    if (!effect) return place;
    place->addChild(effect, 100);
    playTimeline(*effect, "conquestEffect");
    // The side images keep their width and are stretched to the height of the display.
    for (const char* side : {"Image_Left", "Image_Right"})
      if (Node* image = VornDGetChildByName(effect.get(), side))
        image->setSize(image->width(), Stage::get().display().height);
    return place;
  });
}

// Unlike the overlays, this node isn't created on demand: the result is null if the scene has no
// such child.
Node* VornDGetCircusNode() {
  MainSceneBase* main = MainSceneBase::running();
  return main ? main->node().child("nodeNotifyUnder") : nullptr;
}
