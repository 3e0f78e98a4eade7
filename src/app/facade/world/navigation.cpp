#include "app/facade/world/navigation.h"

#include "app/common/device/coreHooks.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/edition.h"
#include "app/constdef/sceneViewDef.h"
#include "app/constdef/world/worldMapDef.h"
#include "app/facade/world/mapQuestions.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {

bool isBattlefield(int kingdomClass) {
  return kingdomClass == gKingdomClassType::pyramid || kingdomClass == gKingdomClassType::remains;
}

bool mayChangeClass(int from, int to, bool inPyramid) {
  if (isBattlefield(to)) return inPyramid || module<lordInfoCtrl>().getAnchorStatus() == 1;
  if (inPyramid) return true;
  auto isOrdinary = [](int c) {
    return c == gKingdomClassType::normal || c == gKingdomClassType::legendLord;
  };
  return (isOrdinary(from) && isOrdinary(to)) || VornDIsWatchingPyramidBattle();
}

// Returns `point` with numbers as coordinates, and converts the caller's record, too. Without a
// point, returns the tile of the player's own city.
Value tileOf(const Value& point) {
  if (!point.isTable()) {
    if (!gametop::isLoggedIn()) return {};
    CityTile own = playerCity().getCurCityPos();
    return Table{{"x", own.x}, {"y", own.y}};
  }
  Table tile = point.table();
  if (!tile["x"].isNumber()) {
    tile.set("x", tile["x"].num());
    tile.set("y", tile["y"].num());
  }
  return tile;
}

// The tile of an object on the map, which is a node with a view or a record.
Value tileOfInstance(const Value& instance) {
  Ref<Node> node = instance.object<Node>();
  View* view = node ? node->view<View>() : nullptr;
  return view ? view->call("getTilePoint") : instance["tilePoint"];
}

// The world map's view, or null.
View* shownMap() { return VornDCurrentSceneShowView("worldMapView"); }

}  // namespace

bool VornDGotoWorldMapPoint(const MapJump& jump) {
  coreHooks().forgetSDKCallbacks();
  const std::optional<int> shown = worldMapDefine::currentMapKindomID;
  Value target = jump.kingdomID;
  if (target.isNothing() && gametop::isLoggedIn())
    target = jump.point.isTable() ? module<lordInfoCtrl>().getMapSourceKid()
                                  : module<gametop>().getMapID();

  bool changesScene = jump.inPyramid;
  if (!shown || target.num() != *shown) {
    int to = worldMapDefine::getKingdomMapClassByKingdomId(target);
    int from = shown ? worldMapDefine::getKingdomMapClassByKingdomId(*shown)
                     : module<kingdomMapCtrl>().getKingdomClass();
    if (from == 0) from = gKingdomClassType::normal;
    if (from != to) {
      if (!mayChangeClass(from, to, jump.inPyramid)) {
        if (!jump.doNotJump) VornDShowMsgTip(i18n("common_text_3249"));
        return false;
      }
      changesScene = true;
    } else if (isBattlefield(to) && !jump.inPyramid && shown) {
      target = *shown;  // stay on the battlefield that is shown
    }
  }
  if (jump.doNotJump) return true;

  Table request{{"kingdomID", target},
                {"tilePoint", tileOf(jump.point)},
                {"isSelected", jump.isSelected},
                {"layInstance", jump.layInstance},
                {"layInstanceData", jump.layInstanceData},
                {"isSearch", jump.isSearch},
                {"isQuickSelect", jump.isQuickSelect},
                {"toMapScaleData", jump.toMapScaleData}};
  if (!target.isNothing()) worldMapDefine::currentMapKindomID = target.integer();
  if (shownMap() && !changesScene) {
    VornDSendMessage("MESSAGE_WORLD_MAP_GOTO_TILEPOINT", request);
  } else {
    VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW",
                     {{"viewType", VIEW_TYPE_MAP}, {"otherData", request}});
  }
  return true;
}

void VornDGotoWorldMoveLine(MarchId moveLineID, bool isHideMenu, const Value& queueData,
                            const Value& params) {
  VornDSendMessage("MESSAGE_WORLD_MAP_SHOW_TROOPTIP", {{"moveLineID", moveLineID},
                                                       {"isHideMenu", isHideMenu},
                                                       {"queueData", queueData},
                                                       {"params", params}});
}

// ---- questions to the world map

Value VornDGetClosestInstanceInWorldMap(const Value& instanceType, bool moveto, bool havePlayer,
                                        const Value& param, const Value& posTable) {
  View* map = shownMap();
  if (!map) return {};
  Value closest =
      map->call("getClosestInstanceFromManager", {instanceType, havePlayer, param, posTable});
  if (moveto && !closest.isNothing())
    VornDGotoWorldMapPoint(tileOfInstance(closest), true, worldMapDefine::currentMapKindomID);
  return closest;
}

Value VornDGetInstanceInWorldMapAtTile(int x, int y) {
  View* map = shownMap();
  return map ? map->call("getInstanceAtTile", {x, y}) : Value();
}

CityTile VornDGetDisplayCenterWorldMapPoint() {
  View* map = shownMap();
  if (!map) return {0, 0};
  Value tile = map->call("getDisplayCenterTilePoint");
  return {tile["x"].integer(), tile["y"].integer()};
}

// ---- the city

void VornDGotoCityBuild(const Table& data, std::string_view targetView) {
  if (!VornDCurrentSceneShowView(targetView)) {
    return VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW",
                            {{"viewType", VIEW_TYPE_CITY}, {"otherData", data}});
  }
  if (gzym()) {
    Value id = data["dynamicId"].isNothing() ? data["iid"] : data["dynamicId"];
    return VornDSendMessage("MESSAGE_ZYM_CITY_GOTO",
                            {{"action", "hand"}, {"bid", data["bid"]}, {"dynamicId", id}});
  }
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD_TIP_HAND",
                   {{"offsetType", data["offsetType"]},
                    {"bid", data["bid"]},
                    {"iid", data["iid"]},
                    {"isLockArea", data["isLockArea"]}});
}

void VornDGotoCityBuildMove(const Table& data) {
  if (!MainSceneBase::running()) return;
  if (VornDCurrentSceneShowView("mainCityView")) {
    VornDSendMessage("MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE");
  } else {
    VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW",
                     {{"viewType", VIEW_TYPE_CITY}, {"otherData", data}});
  }
}

bool VornDIsInMainCity() {
  Ref<Context> city = g_gameFlow::getObject("gamePlay.city");
  return city && !city->invoke("isEntering").isTrue();
}
