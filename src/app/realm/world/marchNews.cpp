#include "app/realm/world/marchNews.h"

#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/alliance/tellAllies.h"
#include "app/state/base/request.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCell.h"

using namespace gMapMoveLineServerType;

namespace {

enum class Change { Added, Updated, Removed };

// The messages about a march that is added, updated or removed.
struct Messages {
  MessageName added, updated, removed;
  MessageName of(Change change) const {
    return change == Change::Added ? added : change == Change::Updated ? updated : removed;
  }
};

void tellWarHall(const MarchQueue& march, Change change) {
  constexpr Messages kRally{"MESSAGE_ALLIACNE_WAR_RALLY_ADD_NEW",
                            "MESSAGE_ALLIACNE_WAR_RALLY_MASS_UPDATE_NEW",
                            "MESSAGE_ALLIACNE_WAR_RALLY_DELETE_NEW"};
  constexpr Messages kMain{"MESSAGE_ALLIACNE_WAR_MAIN_ADD_NEW",
                           "MESSAGE_ALLIACNE_WAR_UPDATE_STATUS_NEW",
                           "MESSAGE_ALLIACNE_WAR_MAIN_DELETE_NEW"};
  const KingdomMapCell& map = module<KingdomMapCell>();
  const Value index = map.indexOf(march);
  if (march.massId()) return push(kRally.of(change), {{"indexID", index}});
  if (!map.isWarMarch(march)) return;
  // A reinforcement that has arrived disappears from the war hall, too.
  if (!map.isInWarHall(march)) change = Change::Removed;
  const WarHallEntry entry = map.getWarHallData(index);
  Table told{{"indexID", index}};
  if (entry.queues().size() > 0)
    told.set("data", entry);
  else
    told.set("newClassType", map.classOf(march));
  push(kMain.of(change), told);
  push("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_WAR}});
}

// Updates the screens of rallies, which also list the armies that help or hold the rally's target.
void tellAttackers(const MarchQueue& helper) {
  const int type = helper.queueType();
  if (type != moveLineTypeArmyHelp && type != moveLineTypeGuardAllianceBuild &&
      type != moveLineTypeMassSlave && !marchKind::isOccupation(type))
    return;
  const KingdomMapCell& map = module<KingdomMapCell>();
  for (const Table::Entry& e : map.localQueueMgr.marches)
    if (const MarchQueue rally = e.value;
        marchKind::isRally(rally.queueType()) && rally.getToId() == helper.getToId())
      push("MESSAGE_ALLIACNE_WAR_RALLY_MASS_UPDATE_NEW", {{"indexID", rally.id()}});
}

void tellComing(const MarchQueue& march, Change change) {
  constexpr Messages kIncoming{"MESSAGE_SERVER_WATCHTOWER_ADDINFO",
                               "MESSAGE_SERVER_WATCHTOWER_EDITINFO",
                               "MESSAGE_SERVER_WATCHTOWER_REMOVEINFO"};
  WatchTowerQueueMgr& tower = module<KingdomMapCell>().localWatchTowerQueueMgr;
  if (!tower.isIncoming(march)) change = Change::Removed;
  tower.countRedFrm();
  Table told{{"indexID", march.id()}};
  if (change != Change::Removed) told.set("data", march);
  push(kIncoming.of(change), told);
}

void tellWatchTower(const MarchQueue& march, Change change) {
  const KingdomMapCell& map = module<KingdomMapCell>();
  if (map.localWatchTowerQueueMgr.isMeant(march)) return tellComing(march, change);
  if (march.uid() != ownUid()) return;
  // An army that marches on a place threatens the player as long as the player has soldiers there.
  for (const Table::Entry& e : map.localQueueMgr.marches)
    if (const MarchQueue other = e.value;
        other.uid() != ownUid() && !other.isReturning() && other.getToId() == march.getToId())
      tellComing(other, Change::Added);
}

void tellGarrisons(const MarchQueue& march, Change change) {
  constexpr Messages kBuilding{"MESSAGE_ALLIANCE_BUILD_QUEUE_ADD_NEW",
                               "MESSAGE_ALLIANCE_BUILD_QUEUE_UPDATE_NEW",
                               "MESSAGE_ALLIANCE_BUILD_QUEUE_REMOVE_NEW"};
  constexpr Messages kMine{"MESSAGE_ALLIANCE_BUILD_INFOLIST_ADD",
                           "MESSAGE_ALLIANCE_BUILD_INFOLIST_ADD",
                           "MESSAGE_ALLIANCE_BUILD_INFOLIST_DEL"};
  constexpr Messages kGarden{"MESSAGE_ALLIANCE_ROSE_GARDE_INFOLIST_ADD",
                             "MESSAGE_ALLIANCE_ROSE_GARDE_INFOLIST_ADD",
                             "MESSAGE_ALLIANCE_ROSE_GARDE_INFOLIST_DEL"};
  constexpr Messages kCity{"MESSAGE_REINFORCEMENTS_ADD", "MESSAGE_REINFORCEMENTS_ADD",
                           "MESSAGE_REINFORCEMENTS_SUB"};
  const int type = march.queueType();
  if (marchKind::isOnAllianceBuild(type) || marchKind::isOccupation(type))
    push(kBuilding.of(change), {{"queueID", march.id()}});
  if (!march.isWorking()) return;

  const bool isGone = change == Change::Removed;
  const Value member = isGone ? Value(march.id()) : Value(march.getMemberRecord());
  const Table worker{{"data", member}, {"iid", march.to()["iid"]}};
  if (type == moveLineTypeSuperResource) push(kMine.of(change), worker);
  if (type == moveLineTypeRoseGarden) push(kGarden.of(change), worker);
  if (type == moveLineTypeArmyHelp && march.to()["uid"] == ownUid())
    push(kCity.of(change),
         {{"data", Table::list({isGone ? Value(march.id()) : Value(Table{{"data", march}})})}});
}

// Announces the alliance's rallies in its chat.
void callAllies(const MarchQueue& rally) {
  const long long aid = module<realmWorld>().own().minfo().aid();
  if (rally.status() != gMapMoveLineStatusType::moveLineStatusTypeRally || !aid ||
      !rally.isFromAlliance(aid))
    return;
  const Table target = rally.to();
  Table soldiers;
  for (const Value& troop : rally.from()["army"].table().values()) soldiers.push(troop["id"]);
  Table card{{"chatSysMsgType", gChatSysMsgType::build_rally},
             {"text", "chat_rally_building"},
             {"queueId", rally.id()},
             {"values", Table{{"mapObjType", target["objType"]},
                              {"mapObjId", target["objId"]},
                              {"buildType", target["subMapType"]},
                              {"armyList", soldiers}}}};
  if (target.has("bossType"))
    card.merge(
        {{"chatSysMsgType", gChatSysMsgType::boss_rally},
         {"text", "chat_rally_boss"},
         {"values",
          Table{{"bossType", target["bossType"]}, {"lv", target["lv"]}, {"armyList", soldiers}}}});
  else if (target.has("uid"))
    card.merge({{"chatSysMsgType", gChatSysMsgType::player_rally},
                {"text", "chat_rally_player"},
                {"values", Table{{"name", rally.from()["name"]},
                                 {"abbr", rally.from()["allianceAbb"]},
                                 {"armyList", soldiers}}}});
  tellAllies(rally.uid(), card);
}

void tell(const MarchQueue& march, Change change) {
  tellWarHall(march, change);
  tellAttackers(march);
  tellWatchTower(march, change);
  tellGarrisons(march, change);
}

}  // namespace

void marchNews::added(const MarchQueue& march) {
  tell(march, Change::Added);
  callAllies(march);
}
void marchNews::updated(const MarchQueue& march) { tell(march, Change::Updated); }
void marchNews::removed(const MarchQueue& march) { tell(march, Change::Removed); }
void marchNews::weakened(const MarchQueue& march) {
  if (march.uid() == ownUid())
    push("MESSAGE_ARMY_TOOL_UPDATE", {{"soldiers", march.from()["army"]}});
  tellAttackers(march);
  if (!march.isWorking()) return;
  // Adds the march to the lists of garrisons again, with the soldiers that are left.
  tellGarrisons(march, Change::Removed);
  tellGarrisons(march, Change::Added);
}

void marchNews::raidersCame(const MarchQueue& march) {
  push("MESSAGE_SERVER_WATCHSOULTOWER_ADDINFO", {{"indexID", march.id()}, {"data", march}});
  tellWarHall(march, Change::Added);
}
void marchNews::raidersLeft(const MarchQueue& march) {
  push("MESSAGE_SERVER_WATCHSOULTOWER_REMOVEINFO", {{"indexID", march.id()}});
  tellWarHall(march, Change::Removed);
}
void marchNews::raidersTurned(const MarchQueue& before, const MarchQueue& march) {
  push("MESSAGE_SERVER_WATCHSOULTOWER_EDITINFO", {{"indexID", march.id()}, {"data", march}});
  tellWarHall(before, Change::Removed);
  tellWarHall(march, Change::Added);
}
