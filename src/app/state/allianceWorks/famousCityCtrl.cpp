/*
 * Decides whom the player may appoint and how near the war is. Appointments combine the server's
 * `famousCities` record with the lords in realmWorld; the war's state and timing come from the
 * activity schedule. Each answer is worked out anew from these sources.
 */
#include "app/state/allianceWorks/famousCityCtrl.h"

#include "app/constdef/activityDef.h"
#include "app/constdef/world/famousCityDef.h"
#include "app/state/others/realmWorld.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(famousCityCtrl);

bool famousCityCtrl::canAppointWithUid(PlayerId uid) const {
  realmWorld& world = module<realmWorld>();
  const auto member = world.lord(uid);
  // Without the test for an alliance, two players who have none would count as members of the same
  // one.
  return canAppoint() && member && member->minfo().aid() &&
         member->minfo().aid() == world.own().minfo().aid() &&
         getInfo()["appointed"].table().byId(uid).isNothing();
}

std::optional<Table> famousCityCtrl::getFamousCityActivity() const {
  using namespace gFamousCityActivityState;
  const int state = module<activityShowCtrl>().getStateByID(gActivityTimeActivityID::FAMOUS_CITY);
  // Every state other than CLOSE and OPEN is shown as SHOW.
  if (state == gActivityState::CLOSE) return {};
  return Table{{"curState", state == gActivityState::OPEN ? WAR : SHOW}};
}

bool famousCityCtrl::isAtWar() const {
  return module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::FAMOUS_CITY);
}

double famousCityCtrl::getTimeToWar() const {
  const int id = gActivityTimeActivityID::FAMOUS_CITY;
  const activityShowCtrl& schedule = module<activityShowCtrl>();
  // The time info is dereferenced only while the war is being prepared.
  return schedule.getStateByID(id) == gActivityState::PREPARE
             ? schedule.getTimeInfoByID(id)->getRemainTime()
             : 0;
}
