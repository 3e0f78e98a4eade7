#include "app/state/world/escortAssistCtrl.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/escortDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/base/putOff.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/escortCtrl.h"
#include "app/state/world/marchQueue.h"
#include "app/state/world/realmMap.h"

PLAYER_MODULE(escortAssistCtrl);

escortAssistCtrl::escortAssistCtrl() {
  for (const Value& row : realm("escort")["invitations"].table().values()) add(row);
  timer_ = Scheduler::main().every(1, [this](double) { advance(); });
}

escortAssistCtrl::~escortAssistCtrl() { Scheduler::main().cancel(timer_); }

void escortAssistCtrl::add(const Value& row) {
  auto lord = module<realmWorld>().lord(row["uid"]);
  auto city = module<realmMap>().city(row["uid"]);
  if (!lord || !city) return;
  MarchQueue invitation = Table{{"id", row["uid"]},
                                {"uid", row["uid"]},
                                {"queueType", gMapMoveLineServerType::moveLineTypeEscort},
                                {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
                                {"statusStartTime", row["startTime"]},
                                {"statusEndTime", row["endTime"]},
                                {"data", Table{{"cartLv", row["cartLv"]}}},
                                {"from", Table{{"uid", row["uid"]},
                                               {"name", lord->uinfo().nickName()},
                                               {"allianceAbb", lord->uinfo().allianceAbbr()},
                                               {"aid", city->aid()},
                                               {"headid", lord->uinfo().iconID()},
                                               {"avatar", lord->uinfo().avatar()},
                                               {"level", city->lv()},
                                               {"x", city->x()},
                                               {"y", city->y()}}}};
  invitations_.setById(row["uid"], invitation);
}

void escortAssistCtrl::remove(const Value& uid) {
  invitations_.setById(uid, {});
  announce("MESSAGE_SERVER_WATCHTOWER_REMOVEINFO", {{"indexID", uid}});
}

void escortAssistCtrl::advance() {
  for (const Table::Entry& e : invitations_)
    if (MarchQueue(e.value).getStatusRemainTime() <= 0) remove(MarchQueue(e.value).id());
}

Request escortAssistCtrl::reqAcceptAssist(const Value& uid) {
  return putOff("escortAssistCtrl.reqAcceptAssist", std::tie(uid), [this](const Value& uid) {
    MarchQueue invitation = invitations_.byId(uid).table();
    const bool isAccepted = invitation.data()["isAccepted"].isTrue();
    if (invitation.id() == 0 || (!isAccepted && module<escortCtrl>().isReachAssistLimit()))
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    if (!isAccepted) {
      module<escortCtrl>().addAssist();
      invitation.data().set("isAccepted", true);
      invitation.statusStartTime(serviceFunctions::systemTime());
      invitation.statusEndTime(invitation.statusStartTime() +
                               ESCORT_ASSIST_ACCEPT_WAIT_ESCORT_TIMEOUT);
      announce("MESSAGE_SERVER_WATCHTOWER_EDITINFO",
               {{"indexID", invitation.id()}, {"data", invitation}});
    }
    answer("MESSAGE_SERVER_ESCORT_WATCHTOWER_INVITE_ACCEPTED", {{"data", Table{{"uid", uid}}}});
  });
}

Request escortAssistCtrl::reqRejectAssist(const Value& uid) {
  return putOff("escortAssistCtrl.reqRejectAssist", std::tie(uid), [this](const Value& uid) {
    if (invitations_.byId(uid).isTable()) remove(MarchQueue(invitations_.byId(uid)).id());
    answer();
  });
}
