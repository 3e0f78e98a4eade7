// Players who ask the player to escort their carts with them.

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/escortDef.h"
#include "app/realm/base/rule.h"
#include "app/state/world/escortAssistCtrl.h"
#include "app/state/world/escortCtrl.h"
#include "app/state/world/marchQueue.h"

namespace {

Table invitations() { return module<escortAssistCtrl>().getInvitations(); }

void remove(const Value& uid) {
  invitations().setById(uid, {});
  push("MESSAGE_SERVER_WATCHTOWER_REMOVEINFO", {{"indexID", uid}});
}

// The invitation stays for the minute in which the army has to set out.
const Rule accept("escortAssistCtrl.reqAcceptAssist", [](const Value& uid) -> Answer {
  MarchQueue invitation = invitations().byId(uid).table();
  const bool isAccepted = invitation.data()["isAccepted"].isTrue();
  if (invitation.id() == 0 || (!isAccepted && module<escortCtrl>().isReachAssistLimit()))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (!isAccepted) {
    Table state = records("escort");
    state.set("assists", state["assists"].num() + 1);
    invitation.data().set("isAccepted", true);
    invitation.statusStartTime(serviceFunctions::systemTime());
    invitation.statusEndTime(invitation.statusStartTime() +
                             ESCORT_ASSIST_ACCEPT_WAIT_ESCORT_TIMEOUT);
    push("MESSAGE_SERVER_WATCHTOWER_EDITINFO",
         {{"indexID", invitation.id()}, {"data", invitation}});
  }
  return {"MESSAGE_SERVER_ESCORT_WATCHTOWER_INVITE_ACCEPTED", {{"data", Table{{"uid", uid}}}}};
});

const Rule reject("escortAssistCtrl.reqRejectAssist", [](const Value& uid) {
  if (invitations().byId(uid).isTable()) remove(MarchQueue(invitations().byId(uid)).id());
  return Answer();
});

const FeatureEntry<Clockwork> time({[](double before, double now) {
  if (!serviceFunctions::isSameDayByServerTimeZone(before, now))
    records("escort").set("assists", 0);
  for (const Table::Entry& e : invitations())
    if (MarchQueue(e.value).statusEndTime() <= now) remove(MarchQueue(e.value).id());
}});

}  // namespace
