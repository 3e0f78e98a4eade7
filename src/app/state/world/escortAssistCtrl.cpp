#include "app/state/world/escortAssistCtrl.h"

#include "app/constdef/world/mapDef.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/marchQueue.h"
#include "app/state/world/realmMap.h"

PLAYER_MODULE(escortAssistCtrl);

// As a march, with what is known of the inviter.
static MarchQueue invitationOf(const Value& row, const Member& lord, const MapObject& city) {
  return Table{{"id", row["uid"]},
               {"uid", row["uid"]},
               {"queueType", gMapMoveLineServerType::moveLineTypeEscort},
               {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
               {"statusStartTime", row["startTime"]},
               {"statusEndTime", row["endTime"]},
               {"data", Table{{"cartLv", row["cartLv"]}}},
               {"from", Table{{"uid", row["uid"]},
                              {"name", lord.uinfo().nickName()},
                              {"allianceAbb", lord.uinfo().allianceAbbr()},
                              {"aid", city.aid()},
                              {"headid", lord.uinfo().iconID()},
                              {"avatar", lord.uinfo().avatar()},
                              {"level", city.lv()},
                              {"x", city.x()},
                              {"y", city.y()}}}};
}

// The realm's file only names who invites.
escortAssistCtrl::escortAssistCtrl() {
  Table told = records("escort"), invitations;
  for (const Table::Entry& e : told["invitations"].table()) {
    const Value row = e.value, uid = row["uid"];
    const auto lord = module<realmWorld>().lord(uid);
    const auto city = module<realmMap>().city(uid);
    if (lord && city)
      invitations.setById(uid,
                          row["from"].isTable() ? row : Value(invitationOf(row, *lord, *city)));
  }
  told.set("invitations", invitations);
}

Table escortAssistCtrl::getInvitations() const { return records("escort")["invitations"].table(); }

Request escortAssistCtrl::reqAcceptAssist(const Value& uid) {
  return ask("escortAssistCtrl.reqAcceptAssist", {uid});
}
Request escortAssistCtrl::reqRejectAssist(const Value& uid) {
  return ask("escortAssistCtrl.reqRejectAssist", {uid});
}
