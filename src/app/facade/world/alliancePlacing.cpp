/*
 * Supports placing an alliance building: where to start on the map, what to ask about the cost,
 * and how to get the map into view. A shared Param carries the state between the steps and is
 * emptied when the player is reset. The ways to the map remove all open panels after the jump, as
 * these would cover it.
 */
#include "app/facade/world/alliancePlacing.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/world/mapQuestions.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceBuildingltCtrl.h"
#include "app/state/base/playerReset.h"

namespace {

constexpr std::string_view kNameColor = "#ffc000";

const FeatureEntry<PlayerReset> forgotten({[] { alliancePlacing::getParam() = {}; }});

Table tableOf(CityTile tile) { return {{"x", tile.x}, {"y", tile.y}}; }

}  // namespace

alliancePlacing::Param& alliancePlacing::getParam() {
  // One object for the whole program; callers get a reference and change it in place.
  static Param param;
  return param;
}

std::optional<CityTile> alliancePlacing::startTile() {
  // A building that is being moved starts from its own position, whatever the map shows.
  if (getParam().buildMovePos) return getParam().buildMovePos;
  // The middle of the map only counts while the map shows the player's own kingdom, where the
  // alliance builds.
  if (VornDIsWorldMap() && VornDIsLookMyKingdom()) return VornDGetDisplayCenterWorldMapPoint();
  const auto leader = module<allianceMgr>().getLeaderPos();
  // The leader's position is the last resort, and {-1, -1} stands for none: the caller then gets
  // no tile.
  return leader && *leader == CityTile{-1, -1} ? std::nullopt : leader;
}

std::string alliancePlacing::question(const std::string& buildName) {
  return i18n_embed_html(
      "AllianceArea_text_24", Table{{"s1", inColor(kNameColor)}, {"__default", inColor("#FFFFFF")}},
      Table{{"buildName", Table{{"value", buildName}, {"color", inColor(kNameColor)}}}});
}

// Only asks; `build` is copied into the box's callback and runs when the box calls it.
void alliancePlacing::askCost(const std::string& buildName, const Table& cost, Fn<void()> build) {
  VornDShowAllianceBuildMsgBox(question(buildName), cost, [build](const Args&) {
    build();
    return Value();
  });
}

void alliancePlacing::askCost(int bid, const Value& order, Fn<void()> build) {
  // Looks up the cost for this building and order, then brings it into the {itemid, count} form
  // that the other askCost passes to the box.
  const Table cost = allianceBuildingltCtrl::getAllianceBuildCostRes1(bid, order);
  askCost(allianceDesRead::getBuildName(bid),
          serviceFunctions::tableFormat(cost, {"itemid", "count"}), build);
}

void alliancePlacing::place(CityTile start, int layInstance, const Table& layInstanceData,
                            double toScale) {
  // A `toScale` of 0 or less sends an empty value in place of a scale, so 1.5 arrives as {toScale
  // = 1.5} and 0 as nothing.
  VornDGotoWorldMapPoint(
      {.point = tableOf(start),
       .layInstance = layInstance,
       .layInstanceData = layInstanceData,
       .toMapScaleData = toScale > 0 ? Value(Table{{"toScale", toScale}}) : Value()});
  VornDRemoveAllPanelFromManager();
}

void alliancePlacing::showOnMap(CityTile pos) {
  VornDGotoWorldMapPoint(tableOf(pos), true);
  VornDRemoveAllPanelFromManager();
}

void alliancePlacing::lookAt(SiteId bid, CityTile pos) {
  // The click is reported first, with the position as a table of x and y, and then the map moves.
  userSDKManager::logEvent(TDonEvent::click_alliance_build_pos,
                           Table{{"bid", bid}, {"pos", tableOf(pos)}});
  showOnMap(pos);
}
