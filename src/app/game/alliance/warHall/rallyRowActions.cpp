// What taps on a rally in the war hall do: join the rally, invite others, or send armies home.
#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/world/navigation.h"
#include "app/game/alliance/warHall/allianceWarListRallySingle.h"
#include "app/game/alliance/warHall/rallyInvitations.h"
#include "app/game/alliance/warHall/rallyJoining.h"
#include "app/state/world/kingdomMapCtrl.h"

using namespace gAWarViewMemberType;

// Whether the player has to go to the target on the map to defend it. This holds for targets that
// belong neither to a player nor to an alliance.
bool allianceWarListRallySingle::followsMap() const {
  const int target = tableMainData.to()["objType"].integer();
  return attackType == DEFENDER && target != gMapObjTypeDef::mapObjTypePlayer &&
         target != gMapObjTypeDef::mapObjTypeAllianceBuild;
}

void allianceWarListRallySingle::gotoTarget() {
  const Table to = tableMainData.to();
  VornDGotoWorldMapPoint(Table{{"x", to["x"]}, {"y", to["y"]}}, true, to["kingdomId"]);
  VornDRemoveAllPanelFromManager();
}

void allianceWarListRallySingle::btnClickCallBack() {
  if (followsMap()) return gotoTarget();
  openPanel("allianceWarRallyView", {indexID, tableMainData, attackType});
}

void allianceWarListRallySingle::onJoinClick() {
  if (tableMainData.table.isEmpty()) return;
  switch (showPlus) {
    case Open:
      return followsMap() ? gotoTarget() : onPlusClick();
    case Full:
      return void(VornDShowMsgTip(i18n("dragonbattle_text_82")));
    case First:
      return rallyInvitations::openPicker(indexID);
    case Joined:
      return void(VornDShowMsgTip(i18n("team_join_announce_des")));
    default:
      return void(VornDShowMsgTip(i18n("ZYM_common_text_4976")));
  }
}

void allianceWarListRallySingle::onPlusClick() {
  if (tableMainData.table.isEmpty()) return;
  if (viewType == NONE) return onAddArmy();
  if (viewType == ALLY) return reinforceTarget(tableMainData, maxCount);
  const bool isLeader = viewType == ATTACKER;
  // The row may show another rally by the time the player answers.
  auto act = own([isLeader, asked = tableMainData] {
    if (!isLeader) return sendHelpHome(asked);
    if (checkGathers(asked)) module<kingdomMapCtrl>().reqBackQueueById(asked.id());
  });
  VornDShowMsgBox(i18n(isLeader ? "common_text_3617" : "common_text_3620"), i18n("common_text_204"),
                  {}, onYes(act));
}

void allianceWarListRallySingle::onAddArmy() {
  joinRally({.main = tableMainData,
             .isIn = hasMyArmy,
             .viewType = attackType,
             .dispatch = own([asked = tableMainData](Table target) {
               const auto& map = module<kingdomMapCtrl>().kingdomMapCell;
               const double joined = joinedSoldiers(map.getMassQueuesAttackQueues(asked));
               target.set("maxCount", std::max(0.0, rallyCapacity(asked) - joined));
               openPanel("worldDispatchArmyView", {target, queueTimeUtil::getRemainTime(asked)});
             })});
}
