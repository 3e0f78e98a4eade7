/*
 * Decides whether the player may join a rally, reinforce a target or invite others, then opens the
 * matching screen or sends the request. The checks return at the first failure, so their order
 * decides what the player is told. joinRally leaves the sending to the caller's dispatch function,
 * which may run later, after a warning has been answered. The state of marches is read from
 * kingdomMapCtrl, and some limits and sources depend on the kind of world the player is in.
 */
#include "app/game/alliance/warHall/rallyJoining.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/progress/playerVersions.h"
#include "app/facade/world/bossWarning.h"
#include "app/facade/world/protectionWarning.h"
#include "app/game/alliance/warHall/rallyInvitations.h"
#include "app/game/alliance/warHall/warTargets.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/peaceOfCity.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapObjTypeDef;

namespace {

kingdomMapCtrl& map() { return module<kingdomMapCtrl>(); }

void tell(const char* key) { VornDShowMsgTip(i18n(key)); }

}  // namespace

void joinRally(const RallyJoining& joining) {
  const MarchQueue& main = joining.main;
  const Table to = main.to(), from = main.from();
  const int target = to["objType"].integer();
  if (joining.isIn) return tell("common_text_652");
  // Without this value there is no limit on marches. With a limit of 5, a rally that already has 5
  // is refused.
  const Value most = main.data()["remainingPlayerNum"];
  if (worldMapDefine::isInCloudPeak() && !most.isNothing() &&
      map().kingdomMapCell.getMassQueuesAttackQueues(main).size() >= most.num())
    return tell("Teamfight_text_242");
  if (joining.room && *joining.room <= 0) return tell("ZYM_common_text_4976");
  if (!VornDEnoughTroops()) return;

  // The army goes to the place the rally starts from, not to its target. massId ties it to the
  // rally, and the target appears just as mainInstanceType.
  const Table order{{"toPoint", Table{{"x", from["x"]}, {"y", from["y"]}}},
                    {"otherData", Table{{"massId", main.id()},
                                        {"endTime", queueTimeUtil::getFinishTime(main)},
                                        {"mainInstanceType", target}}},
                    {"instanceID", from["mapObjId"]},
                    {"targetName", from["name"]},
                    {"dispatchType", worldMapDefine::worldMapTipButtonType_xuanZhan},
                    {"instanceType", mapObjTypePlayer},
                    {"viewType", joining.viewType}};
  // This check and the next look at the rally's target, although the army itself is sent to the
  // leader.
  if (target == mapObjTypeAllianceBuild && map().hasAllianceBuildQueue2MapObj(to["id"]))
    return tell("common_text_704");
  if (target == mapTypeFamousCity && map().hasQueue2MapObj(to["id"]))
    return tell("common_text_2223");

  // Holds copies of dispatch and the order, because a warning may call it after joinRally has
  // returned and joining is gone.
  auto go = [dispatch = joining.dispatch, order] { dispatch(order); };
  // When joining would end the player's protection, they are asked first, unless the target is a
  // building of their own alliance. Both cases return here, so the boss warning below isn't asked
  // on top.
  if (map().reqIsSafe() && peaceOfCity::isEndedBy(main.queueType(), target)) {
    const bool isOwnBuilding = target == mapObjTypeAllianceBuild &&
                               to["aid"].num() == module<allianceMgr>().getOwnTeamID();
    return isOwnBuilding ? go() : warnOfLostProtection(go);
  }
  if (target == mapObjTypeBoss) return warnOfSpentRewards(to["objId"], go);
  go();
}

bool checkGathers(const MarchQueue& rally) {
  if (rally.status() == gMapMoveLineStatusType::moveLineStatusTypeRally) return true;
  tell(rally.isReturning() ? "ZYM_common_text_4973" : "common_text_300");
  return false;
}

// In Cloud Peak, remindNum comes first and maxMassNum stands in when it is missing. If neither is
// there, the capacity is 0.
double rallyCapacity(const MarchQueue& main) {
  const double most = main.maxMassNum().value_or(0);
  return worldMapDefine::isInCloudPeak() ? main.data()["remindNum"].num(most) : most;
}

// The list counts from 1, so starting at 2 leaves out the first march: 100, 40 and 60 soldiers
// give 100. An empty list or a single march gives 0.
double joinedSoldiers(const List<MarchQueue>& marches) {
  double count = 0;
  for (int i = 2; i <= marches.size(); ++i) count += marches[i].totalNum();
  return count;
}

void reinforceTarget(const MarchQueue& main, std::optional<double> room) {
  const Table to = main.to();
  if (map().hasArmyHelpQueue2Player(to["uid"])) return tell("common_text_704");
  // Anything but an alliance building is handled by the message box, which gets the target's uid.
  // A building goes straight to the dispatch screen, after the checks for an earlier march and for
  // troops.
  if (to["objType"].integer() != mapObjTypeAllianceBuild) {
    openPanel("reinforcementsMsgBox",
              {Table{{"uid", to["uid"]},
                     {"dispatchType", worldMapDefine::worldMapTipButtonType_shibingYuabzhu},
                     {"instanceID", to["id"]}}});
    return;
  }
  if (map().hasAllianceBuildQueue2MapObj(to["id"])) return tell("common_text_704");
  if (!VornDEnoughTroops()) return;
  openPanel("worldDispatchArmyView",
            {Table{{"maxCount", room},
                   {"toPoint", Table{{"x", to["x"]}, {"y", to["y"]}}},
                   {"dispatchType", worldMapDefine::worldMapTipButtonType_xiefang},
                   {"instanceID", to["id"]},
                   {"instanceType", mapObjTypeAllianceBuild},
                   {"targetName", warTargets::siteName(to)}}});
}

void sendHelpHome(const MarchQueue& main) {
  const List<MarchQueue> defenders = map().kingdomMapCell.getMassQueuesDefendQueues(main);
  Table ids;
  for (int i = 2; i <= defenders.size(); ++i)  // the first is the target itself
    if (defenders[i].uid() != ownUid()) ids.push(defenders[i].id());
  // One request carries the ids of all helpers.
  map().reqBackAllQueue(ids);
}

// ---- invitations

double rallyInvitations::getSelfInviteMassTime(const Value& indexID) {
  // In the Remains the times are kept by remainsWarCtrl, elsewhere in the player's own member
  // record. Both are looked up by the rally's id.
  const Table times = worldMapDefine::isInRemains()
                          ? askModule("remainsWarCtrl", "getInviteMassTime").table()
                          : module<memberMgr>().getOwnMember().minfo().inviteMassTime();
  return times.byId(indexID).num();
}

double rallyInvitations::coolDown() { return VornDGetConstantValue("ALLIANCE_WAR_INV_CDS").num(); }

// An invitation at 1000 with a wait of 60 leaves 30 at 1030 and 0 at 1060. Without an earlier
// invitation the sum starts from 0, far below the server time, so the result is negative.
double rallyInvitations::remaining(const Value& indexID) {
  return getSelfInviteMassTime(indexID) + coolDown() - serviceFunctions::systemTime();
}

void rallyInvitations::openPicker(const Value& indexID) {
  // Checked here as well, so a caller needn't ask remaining first. At exactly 0 the picker opens.
  if (remaining(indexID) > 0) return tell("alliance_new_07");
  openPanel(worldMapDefine::isInRemains() ? "remainsWarInviteView" : "allianceWarInviteView",
            {indexID});
}
