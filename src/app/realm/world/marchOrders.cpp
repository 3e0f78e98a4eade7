// The player's orders to their armies.

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/items/buffs.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/marches.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/others/allianceRecords.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/escortAssistCtrl.h"
#include "app/state/world/garrisonPlaces.h"
#include "app/state/world/huntStamina.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/peaceOfCity.h"
#include "app/state/world/worldMapDefine.h"

namespace {

double loadOf(const Table& army, double plus) {
  double load = 0;
  for (const Value& troop : army.values())
    load += troop["num"].num() * armyDesRead::getFreeWeightAndSp(troop["id"]);
  return wholeBelow(load * (1 + plus));
}

// Whether the player has enough of everything in a list of {id, num}.
template <class F>
bool isEnough(const Table& list, F&& owned) {
  Table sums;
  for (const Value& row : list.values()) {
    if (row["num"].num() < 0) return false;
    sums.setById(row["id"], sums.byId(row["id"]).num() + row["num"].num());
  }
  return std::ranges::all_of(list.values(), [&](const Value& row) {
    return owned(row["id"]) >= sums.byId(row["id"]).num();
  });
}

// Before the war has begun, only scouts may enter the enemy's kingdom.
bool mayMarchOn(const std::optional<MapObject>& target, int queueType) {
  return target && (queueType == gMapMoveLineServerType::moveLineTypeScout ||
                    module<conquestWarCtrl>().isFoughtIn(target->kingdomId()));
}

// The target that the player saw may be gone. A single attacker marches there in vain, but a rally,
// help or a garrison needs a target.
bool needsTarget(int queueType) {
  using namespace gMapMoveLineServerType;
  return marchKind::isRally(queueType) || queueType == moveLineTypeResourceHelp ||
         queueType == moveLineTypeDigTreasure ||
         (marchKind::isStationed(queueType) && queueType != moveLineTypeToCamp);
}

// Whether others have taken the building in the meantime, so that the player can't guard it.
bool isLost(const MapObject& target, int queueType) {
  return queueType == gMapMoveLineServerType::moveLineTypeGuardAllianceBuild && target.aid() &&
         target.aid() != module<realmWorld>().own().minfo().aid();
}

// Whether the player wants to escort a cart that has already left: the accepted invitation is
// removed when the cart leaves.
bool hasCartLeft(const MapObject& target, int queueType) {
  const Value invitation = module<escortAssistCtrl>().getInvitations().byId(target.uid());
  return queueType == gMapMoveLineServerType::moveLineTypeEscortAssist &&
         !invitation["data"]["isAccepted"].isTrue();
}

// Whether the player wants to help a lord of another alliance. The lord may have changed alliance
// while the player was choosing what to send.
bool isForStranger(const MapObject& target, int queueType) {
  if (queueType != gMapMoveLineServerType::moveLineTypeArmyHelp &&
      queueType != gMapMoveLineServerType::moveLineTypeResourceHelp)
    return false;
  const realmWorld& world = module<realmWorld>();
  const auto helped = world.lord(target.uid());
  return helped && helped->minfo().aid() != world.own().minfo().aid();
}

// The player can have only one army at a place to guard a building, to dig or to pick roses.
bool isForOneArmy(int queueType) {
  using namespace gMapMoveLineServerType;
  return queueType == moveLineTypeGuardAllianceBuild || queueType == moveLineTypeCollResource ||
         queueType == moveLineTypeDigTreasure || queueType == moveLineTypeSuperResource ||
         queueType == moveLineTypeRoseGarden;
}

// Returns why no second army can go there. The player may have ordered it before hearing of the
// first.
std::string_view whyOnlyOne(int queueType, const std::optional<MapObject>& target,
                            long long rally) {
  const kingdomMapCtrl& map = module<kingdomMapCtrl>();
  for (const MarchQueue& own : map.kingdomMapCell.ownMarches()) {
    if (rally && (own.id() == rally || own.massId() == rally)) return "common_text_652";
    if (target && isForOneArmy(queueType) && own.queueType() == queueType &&
        own.getToId() == target->id())
      return "common_text_2223";
  }
  if (target && queueType == gMapMoveLineServerType::moveLineTypeGuardAllianceBuild)
    if (const char* why = garrisonPlaces::whyFull(target->id())) return why;
  const bool isHelp = queueType == gMapMoveLineServerType::moveLineTypeArmyHelp;
  if (target && isHelp && map.hasArmyHelpQueue2Player(target->uid())) return "common_text_704";
  return gErrDef::Err_None;
}

// Whether any of the heroes already leads another army. The player may have ordered this before
// hearing of that army.
bool isAnyOut(const Table& heroes) {
  const Table out = module<heroCtrl>().getHeroesOut();
  return std::ranges::any_of(heroes.values(),
                             [&](const Value& id) { return out.byId(id).isTrue(); });
}

// Whether the order ends the peace shield of the player's city. A player who joins a rally attacks
// the target of the rally.
bool endsPeace(int queueType, const std::optional<MapObject>& target, long long rally) {
  const auto leader = module<KingdomMapCell>().localQueueMgr.getQueue(rally);
  if (leader) return peaceOfCity::isEndedBy(leader->queueType(), leader->to()["objType"].integer());
  return target && peaceOfCity::isEndedBy(queueType, target->objType());
}

// Returns why the rally can't be joined any more: it has set out, or is over.
std::string_view whyClosed(long long rally) {
  const auto leader = module<KingdomMapCell>().localQueueMgr.getQueue(rally);
  if (!leader || leader->isReturning()) return "ZYM_common_text_4973";
  return leader->status() == gMapMoveLineStatusType::moveLineStatusTypeRally ? gErrDef::Err_None
                                                                             : "common_text_300";
}

const Rule dispatch(
    kingdomMapCtrl::send,
    [](int queueType, int x, int y, const Table& army, const Table& heroes, double rallyTime,
       MarchId massId, const Table& resourceList, const std::string& farTarget,
       int /*recalls*/) -> Answer {
      const auto rally = (long long)massId.num();
      // While the player's city is on a battlefield, no army can leave it.
      if (worldMapDefine::isInWar()) return refusal(gErrDef::Err_IN_OTHER_KINGDOM);
      const bool isRally = marchKind::isRally(queueType);
      if (isRally && (!module<permissionCtrl>().hasPlayerPermission(gAPermission::LAUNCH_WAR) ||
                      buildLogic::getHallofwarCapacity().total <= 0))
        return refusal(gErrDef::Err_CONDITION_NOT_REACH);
      if (rally && whyClosed(rally) != gErrDef::Err_None) return refusal(whyClosed(rally));
      const auto target =
          farTarget.empty() ? module<realmMap>().at(x, y) : module<realmMap>().object(farTarget);
      if (target ? hasCartLeft(*target, queueType) : needsTarget(queueType))
        return refusal(gErrDef::Err_MAP_QUEUE_POS_CHANGE);
      if (target && isLost(*target, queueType)) return refusal("common_text_2083");
      if (target && isForStranger(*target, queueType))
        return refusal(gErrDef::Err_NOT_SAME_ALLIANCE);
      const auto whyNot = whyOnlyOne(queueType, target, rally);
      if (whyNot != gErrDef::Err_None) return refusal(whyNot);
      const bool isOnAlly = farTarget.empty() && marchKind::isAttack(queueType) && target &&
                            module<allianceRelationCtrl>().isAlly(target->aid());
      if (isOnAlly || (!farTarget.empty() && !mayMarchOn(target, queueType)))
        return refusal(gErrDef::Err_CONDITION_NOT_REACH);
      if (isAnyOut(heroes)) return refusal(gErrDef::ERR_REQ_FREQUENTLY);
      armyCtrl& troops = module<armyCtrl>();
      const auto atHome = [&](const Value& id) {
        return troops.getArmyCount(id, gArmyOpType::normal);
      };
      if (!isEnough(army, atHome)) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
      // Protected resources can't be sent.
      if (!isEnough(resourceList, [](const Value& id) { return playerCity().getNormalRes(id); }))
        return refusal(gErrDef::Err_RESOUCH_NOT_REACH);
      const double stamina = target ? huntStamina(target->objType()) : 0;
      if (!playerGoods::pay(gIDDef::STAMINA, stamina))
        return refusal(gErrDef::Err_CONDITION_NOT_REACH);
      for (const Value& troop : army.values()) playerGoods::gain(troop["id"], -troop["num"].num());
      for (const Value& res : resourceList.values()) playerGoods::pay(res["id"], res["num"].num());

      const kingdomMapCtrl& map = module<kingdomMapCtrl>();
      const int dispatchType = isRally ? worldMapDefine::worldMapTipButtonType_jijie
                               : queueType == gMapMoveLineServerType::moveLineTypeScout
                                   ? worldMapDefine::worldMapTipButtonType_zhencha
                                   : 0;
      const double moveTime =
          map.getArmyMoveTime(target ? target->objType() : 0, dispatchType, army, {x, y}, heroes);
      Table sent;
      for (const Value& id : heroes.values())
        if (const auto hero = module<heroCtrl>().getHero(id)) sent.push(hero->table.copy());
      marches::add(
          Table{
              {"queueType", queueType},
              {"status", isRally ? gMapMoveLineStatusType::moveLineStatusTypeRally
                                 : gMapMoveLineStatusType::moveLineStatusTypeMoving},
              {"statusEndTime", serviceFunctions::systemTime() + (isRally ? rallyTime : moveTime)},
              {"moveTime", moveTime},
              {"massId", rally},
              {"to", marches::farTarget(farTarget)},
              {"from", Table{{"army", army}, {"heros", Table{{std::to_string(ownUid()), sent}}}}},
              {"data", Table{{"data", Table{{"resourceList", resourceList}}},
                             {"taxRate", resourceList.isEmpty()
                                             ? Value()
                                             : Value(buildLogic::getMarketRate().total * 1000)},
                             {"load", loadOf(army, map.getArmyWeightPlus(heroes))},
                             {"loadPlus", map.getArmyWeightPlus(heroes)},
                             {"stamina", stamina}}}},
          ownUid(), {x, y});
      push("MESSAGE_ARMY_TOOL_UPDATE", {{"soldiers", army}});
      if (map.reqIsSafe() && endsPeace(queueType, target, rally)) cityBuffs::endPeace();
      return {};
    });

// Notes that the member was sent home from the rally. They only come again if the player calls
// them.
void dismiss(const MarchQueue& rally, long long uid) {
  Table data = rally.data(), sentHome = data["sentHome"].table();
  removeId(data["called"].table(), uid);
  sentHome.push(uid);
  data.set("sentHome", sentHome);
}

const Rule callBack(kingdomMapCtrl::callBack, [](const Table& ids) {
  const auto& all = module<KingdomMapCell>().localQueueMgr;
  for (const Value& id : ids.values()) {
    const auto march = all.getQueue(id);
    if (!march) continue;
    if (const auto rally = all.getQueue(march->massId())) dismiss(*rally, march->uid());
    marches::turnBack(*march);
  }
  return Answer();
});

const Rule inviteOthers(kingdomMapCtrl::reqInviteJoinMass,
                        [](const Value& indexID, const Table& uids) -> Answer {
                          if (uids.isEmpty()) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
                          const auto why = whyClosed((long long)indexID.num());
                          if (why != gErrDef::Err_None) return refusal(why);
                          MemberInfo own = module<realmWorld>().own().minfo();
                          Table times = own.inviteMassTime();
                          times.setById(indexID, serviceFunctions::systemTime());
                          own.inviteMassTime(times);
                          const MarchQueue rally =
                              *module<KingdomMapCell>().localQueueMgr.getQueue(indexID);
                          rally.data().set("called", uids);
                          return {"MESSAGE_ALLIANCE_WAR_INVITE_TIME"};
                        });

const Rule leaveWar(kingdomMapCtrl::reqExitAllianceWar, []() -> Answer {
  if (!worldMapDefine::isInPyramid()) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  askModule("allianceWarCtrl", "leave");
  return {"MESSAGE_UI_PYRAMID_REQ_EXIT_RSP"};
});

}  // namespace
