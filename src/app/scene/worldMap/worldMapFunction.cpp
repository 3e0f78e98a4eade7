/*
 * Turns directions into picture names for drawn soldiers, and leads the player to the alliance's
 * wagon or to the choice of an army. The wagon is searched for among the local marches at each
 * call. Two of the functions are also registered as module operations, which adapt their arguments
 * and results to generic values.
 */
#include "app/scene/worldMap/worldMapFunction.h"

#include <cmath>
#include <numbers>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/world/navigation.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/kingdomMapCell.h"

namespace {

constexpr double kDegrees = 180 / std::numbers::pi;
constexpr int kStep = 45;  // degrees between two drawn directions

// The alliance's wagon, or nothing.
std::optional<MarchQueue> escort() {
  // Without an alliance the id is 0, and no march matches.
  const Value own = module<realmWorld>().own().minfo().aid();
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
    if (MarchQueue march = e.value;
        march.queueType() == gMapMoveLineServerType::moveLineTypeEscort && own.num() &&
        march.isFromAlliance(own))
      return march;
  return {};
}

}  // namespace

worldMapFunction::SoldierLook worldMapFunction::getSoliderImgAngelByRotation(double rotation) {
  int turns = int(std::lround(rotation / kStep)) % 8;
  // `%` keeps the sign in C++: -90 degrees gives -2, which becomes 6.
  if (turns < 0) turns += 8;
  // `turns` counts steps of 45 degrees, clockwise from "up". Soldiers who look right are mirrored.
  const bool isToRight = turns > 0 && turns < 4;
  // 100 degrees rounds to 2 turns and gives "90", flipped. 270 degrees is 6 turns, which gives (8
  // - 6) * 45 = "90", not flipped.
  return {std::to_string((isToRight ? turns : (8 - turns) % 8) * kStep), isToRight};
}

worldMapFunction::SoldierLook worldMapFunction::getSoliderImgAngel(Point from, Point to) {
  // atan2 counts counterclockwise from the right, the other function clockwise from up. A way
  // straight down has -90 there and becomes 180.
  return getSoliderImgAngelByRotation(90 - std::atan2(to.y - from.y, to.x - from.x) * kDegrees);
}

void worldMapFunction::gotoDispatch(const Table& request) {
  Handle<basePanel> panel = VornDCreatePanel("worldDispatchArmyView");
  if (!panel) return;
  panel->initData({request});
  panel->show();
}

bool worldMapFunction::GotoEscort(const Fn<void()>& after) {
  auto wagon = escort();
  if (!wagon) return false;
  // The march is selected only if the map could move to its start. `after` runs in both cases.
  if (VornDGotoWorldMapPoint({.point = wagon->from()})) VornDGotoWorldMoveLine(wagon->id());
  after();
  return true;
}

static const ModuleOperation goToEscort("worldMapFunction", "GotoEscort", [](const Args& args) {
  return Value(worldMapFunction::GotoEscort([after = args[0].function()] { after({}); }));
});

void worldMapEscort::req4escort() {
  if (!worldMapFunction::GotoEscort({})) VornDShowMsgTip(i18n("map_no_escort"));
}

static const ModuleOperation requestEscort("worldMapEscort", "req4escort", [](const Args&) {
  worldMapEscort::req4escort();
  return Value();
});
