#include "app/state/allianceWorks/famousCityCtrl.h"

#include "app/state/others/realmWorld.h"

PLAYER_MODULE(famousCityCtrl);

bool famousCityCtrl::canAppointWithUid(const Value& uid) const {
  realmWorld& world = module<realmWorld>();
  const auto member = world.lord(uid);
  return canAppoint() && member && member->minfo().aid() &&
         member->minfo().aid() == world.own().minfo().aid() &&
         getInfo()["appointed"].table().byId(uid).isNothing();
}

std::optional<Table> famousCityCtrl::getFamousCityActivity() const {
  const Value activity = getInfo()["activity"];
  return activity.isTable() ? std::optional(activity.table()) : std::nullopt;
}
