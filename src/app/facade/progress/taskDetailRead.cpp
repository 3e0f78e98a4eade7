#include "app/facade/progress/taskDetailRead.h"

#include <algorithm>
#include <set>

#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/facade/world/navigation.h"
#include "app/facade/world/nearestTile.h"
#include "app/facade/world/prey.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/buildingEntity.h"
#include "app/state/city/cityBase.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"

READER_OPERATION(taskDetailRead, getTaskDesDetail);

namespace {

const ConfigTable tasks("task");

std::string textKey(const char* prefix, TaskId taskId) { return prefix + taskId.text(); }

Table amounts(TaskId taskId) { return {{"num", tasks.value(taskId, "num")}}; }

enum class JumpType { None, Screen, Building, Place };

JumpType typeOf(const Table& jump) {
  if (jump.has("view")) return JumpType::Screen;
  if (jump.has("bid")) return JumpType::Building;
  return jump.has("point") || jump.has("map") ? JumpType::Place : JumpType::None;
}

// Returns `point`, or for {objType, objId} the nearest object of that kind to which none of the
// player's armies is marching. `objId` may be left out. Monsters are chosen so that the player can
// beat them.
Value placeOf(const Table& jump) {
  if (!jump.has("objType")) return jump["point"];
  const bool isHunt = jump["objType"] == gMapObjTypeDef::mapObjTypeNpc;
  const int beaten = isHunt ? std::max(1, prey::highestLevel()) : 0;
  std::set<std::string> taken;
  for (const MarchQueue& march : module<kingdomMapCtrl>().getMapEventList())
    taken.insert(march.getToId().text());
  Table tiles;
  for (const MapObject& thing : module<realmMap>().objects())
    if (thing.objType() == jump["objType"].integer() &&
        (!jump.has("objId") || thing.objId() == jump["objId"].integer()) &&
        (!isHunt || thing.lv() <= beaten) && !taken.contains(thing.id()))
      tiles.push(Table{{"x", thing.x()}, {"y", thing.y()}});
  return tiles.isEmpty() ? Value() : nearestTile(tiles);
}

// Returns `jump` with the building to go to: if possible, one where the task can be done now.
Table buildingOf(const Table& jump) {
  Table building = jump.copy();
  building.set("bid", module<cityBuildMgr>().idleOf(jump["bid"]));
  if (!jump["isToUpgrade"].isTrue()) return building;
  const cityBase::ProperBuild next = playerCity().getProperBuildIdWhichCanUpgrade();
  if (next.bid > 0)
    building.merge({{"bid", next.bid}, {"iid", next.iid}, {"dynamicId", next.dynamicId}});
  return building;
}

}  // namespace

std::string taskDetailRead::getTaskName(TaskId taskId) {
  return tasks.has(taskId) ? i18n(textKey("task_name_", taskId)) : "";
}

std::string taskDetailRead::getTaskDesDetail(TaskId taskId) {
  return tasks.has(taskId) ? i18n(textKey("task_des_", taskId), amounts(taskId)) : "";
}

std::string taskDetailRead::getTaskDesDetailHtmlStr(TaskId taskId, const std::string& color,
                                                    const std::string& numberColor) {
  if (!tasks.has(taskId)) return "";
  Table styles;
  if (!color.empty()) styles.set("__default", inColor(color));
  if (!numberColor.empty()) styles.set("num", inColor(numberColor));
  return i18n_html(textKey("task_des_", taskId), amounts(taskId), styles);
}

std::string taskDetailRead::getTaskPic(TaskId taskId) { return tasks.value(taskId, "pic").text(); }

Table taskDetailRead::getTaskReward(TaskId taskId, std::string_view idField,
                                    std::string_view countField) {
  Table rewards;
  for (const auto& [id, count] : pairsOf(tasks.value(taskId, "reward").table()))
    rewards.push(Table{{idField, id}, {countField, count}});
  return rewards;
}

std::optional<double> taskDetailRead::getTaskDesRate(TaskId taskId) {
  const Value rate = tasks.value(taskId, "rate");
  return rate.isNothing() ? std::nullopt : std::optional(rate.num());
}

int taskDetailRead::getTaskJumpType(TaskId taskId) {
  return int(typeOf(tasks.value(taskId, "jump").table()));
}

bool taskDetailRead::canTaskJump(TaskId taskId) { return getTaskJumpType(taskId) != 0; }

void taskDetailRead::doTaskJump(TaskId taskId, const Table& jumpData) {
  const Table jump = jumpData.isEmpty() ? tasks.value(taskId, "jump").table() : jumpData;
  switch (typeOf(jump)) {
    case JumpType::Screen: {
      if (jump["view"] == "arenaView") return openArena();
      const bool isOutside = jump.has("outsideView") && !module<allianceMgr>().hasJoinAlliance();
      const Handle<basePanel> screen =
          VornDCreatePanel(jump[isOutside ? "outsideView" : "view"].text());
      if (jump["isShop"].isTrue()) screen->call("initShowBtn", {false});
      return void(screen->show());
    }
    case JumpType::Building:
      VornDRemoveAllPanelFromManager();
      return VornDGotoCityBuild(buildingOf(jump));
    case JumpType::Place:
      VornDGotoWorldMapPoint({.point = placeOf(jump), .isSelected = jump.has("objType")});
      return VornDRemoveAllPanelFromManager();
    case JumpType::None:
      return;
  }
}
