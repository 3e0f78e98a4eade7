// The main screen's button for dresses. In the city it first moves to the castle, on which the
// player then sees each dress. Over the map the dress-up screen has a castle of its own.
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/edition.h"
#include "app/facade/city/cityBuildings.h"
#include "app/scene/mainUiMgr.h"

namespace {

void openDresses() {
  MainSceneBase* scene = MainSceneBase::running();
  sceneView* shown = scene ? scene->currentSceneShowView() : nullptr;
  if (!shown || shown->className() != "worldMapView") gGotoCastle("", {});
  openPanel(gzym() ? "zym_castleChangeView" : "castleChangeView");
}

const FeatureEntry<MainButton> dress({.key = "dress",
                                      .place = MainButton::Left,
                                      .order = 30,
                                      .icon = "icon_activity_skin.png",
                                      .text = "mainUI_dress",
                                      .open = &openDresses,
                                      .openLv = 4});

}  // namespace
