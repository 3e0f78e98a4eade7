#include "app/state/allianceWorks/allianceHelp.h"

#include "app/common/device/settings.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

PLAYER_MODULE(allianceHelp);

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

// Removes the requests of other members. The player's own requests stay, so that the members of
// their next alliance can help.
void allianceHelp::clear() {
  for (int i = requests().size(); i > 0; --i)
    if (requests()[i].uid() != ownUid()) requests().table.remove(i);
}

void allianceHelp::forget(long long uid) {
  for (int i = requests().size(); i > 0; --i)
    if (requests()[i].uid() == uid) requests().table.remove(i);
}

Request allianceHelp::reqHelpBuild(int buildingId, int recordId) {
  return callAllies(buildingId, recordId).then([](const Answer& answer) {
    if (answer.isDone())
      VornDConfigSet("Game:AllianceBuildMainArmyView:initReqHelpNode()~integer",
                     serviceFunctions::systemTime(), {.byUID = true});
  });
}
