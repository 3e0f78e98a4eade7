/*
 * Lets other code call operations of the running city by name, without holding on to its objects.
 * Each call looks the flow up again, and gives an empty value if it isn't there.
 */
#include "app/facade/city/gamePlay.h"

#include "app/common/device/coreHooks.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/edition.h"
#include "engine/scene/view.h"

Value askObject(const Value& object, std::string_view operation, const Args& args) {
  if (Ref<Context> flow = object.object<Context>()) return flow->invoke(operation, args);
  if (Ref<View> view = object.object<View>()) return view->call(operation, args);
  Ref<Node> node = object.object<Node>();
  if (!node || node->views().empty()) return {};
  // The first view that knows the operation answers; later ones aren't asked.
  for (const Ref<View>& view : node->views())
    if (view->has(operation)) return view->call(operation, args);
  return node->views().front()->call(operation, args);  // reports that there is no such operation
}

bool isCityRunning() {
  Ref<Context> city = g_gameFlow::getObject("gamePlay.city");
  return city && !city->isStopped();
}

Value askCity(std::string_view operation, const Args& args) {
  if (!isCityRunning()) return {};
  return g_gameFlow::getObject("gamePlay.city")->invoke(operation, args);
}

Value askMainUiMgr(std::string_view operation, const Args& args) {
  Ref<Context> buttons = g_gameFlow::getObject("gamePlay._mainUiMgr");
  return buttons ? buttons->invoke(operation, args) : Value();
}

bool VornDIsBuildingNow() {
  return gzym() && isCityRunning() && g_gameFlow::getObject("gamePlay.city")->hasSub("build");
}

bool VornDIsMapMovingNow() {
  // If no city runs, askCity gives an empty value, askObject passes the emptiness on, and the
  // result is false.
  return gzym() && askObject(askCity("getMapTouchHandler"), "isMoving").isTrue();
}

// Runs during static initialization, only for its side effect: it hooks up the function below.
[[maybe_unused]] static const bool hearsOfPanels = [] {
  coreHooks().stopNpcSound = VornDStopNpcSound;
  return true;
}();

void VornDStopNpcSound() {
  if (gzym()) askCity("stopAllNpcSound");
}
