// The way from the main screen: over the castle, which the city shows first.
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/edition.h"
#include "app/facade/city/cityBuildings.h"
#include "app/scene/mainUiMgr.h"

namespace {

void openDresses() {
  MainSceneBase* scene = MainSceneBase::running();
  sceneView* shown = scene ? scene->currentSceneShowView() : nullptr;
  // Without a running scene or a shown view the name is empty, which counts as not being on the
  // world map.
  const std::string view(shown ? shown->className() : "");
  auto open = [] { openPanel(gzym() ? "zym_castleChangeView" : "castleChangeView"); };
  gGotoCastle(view, open);
  // From the world map, opening is left to gGotoCastle(), which was handed the same function;
  // opening here too would not wait for the city.
  if (view != "worldMapView") open();
}

// Nothing calls openDresses() by name; it is reached through this entry's open field.
const FeatureEntry<MainButton> dress({.key = "dress",
                                      .place = MainButton::Left,
                                      .order = 30,
                                      .icon = "icon_activity_skin.png",
                                      .text = "mainUI_dress",
                                      .open = &openDresses,
                                      .openLv = 4});

}  // namespace
