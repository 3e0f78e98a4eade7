#include "app/state/allianceWorks/allianceHelp.h"

#include "app/common/device/settings.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

PLAYER_MODULE(allianceHelp);

static Request followList(const Request& order) {
  return tellLoss(order, "MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS");
}

static List<HelpRequest> requests() { return records("allianceHelp")["requests"]; }

double allianceHelp::getHonorData() const {
  const Table earned = records("allianceHelp");
  const double utc = 0;
  return serviceFunctions::isSameDayByServerTimeZone(earned["honorTime"].num(), {}, utc)
             ? earned["honor"].num()
             : 0;
}

allianceHelp::HelpList allianceHelp::getHelpList() const {
  List<HelpRequest> total, others;
  for (const HelpRequest& asked : requests()) {
    const auto lord = module<realmWorld>().lord(asked.uid());
    if (!lord) continue;
    HelpRequest request = asked.table.copy();
    request.nickName(lord->uinfo().nickName());
    request.iconID(lord->uinfo().iconID());
    total.push(request);
    if (request.uid() != ownUid()) others.push(request);
  }
  return Table{{"totalhelplist", total}, {"otherhelplist", others}};
}

// Keeps the player's own requests, with which the members of their next alliance can help.
void allianceHelp::clear() {
  for (int i = requests().size(); i > 0; --i)
    if (requests()[i].uid() != ownUid()) requests().table.remove(i);
}

void allianceHelp::forget(long long uid) {
  for (int i = requests().size(); i > 0; --i)
    if (requests()[i].uid() == uid) requests().table.remove(i);
}

Request allianceHelp::reqHelpAll() { return followList(ask("allianceHelp.reqHelpAll")); }
Request allianceHelp::reqHelpOne(long long uid, int queueTp) {
  return followList(ask("allianceHelp.reqHelpOne", {uid, queueTp}));
}
Request allianceHelp::reqHelpQueue(int qtype) {
  return followList(ask("allianceHelp.reqHelpQueue", {qtype})).then([qtype](const Answer& answer) {
    // The city already shows that help was requested.
    if (answer.isLost && !module<queueCtrl>().isNeedReqHelp(qtype)) hideLoss();
  });
}

Request allianceHelp::reqHelpBuild(int buildingId, int recordId) {
  return tellLoss(ask("allianceHelp.reqHelpBuild", {buildingId, recordId}))
      .then([](const Answer& answer) {
        if (answer.isDone())
          VornDConfigSet("Game:AllianceBuildMainArmyView:initReqHelpNode()~integer",
                         serviceFunctions::systemTime(), {.byUID = true});
      });
}
