#include "app/state/others/formerAlliances.h"

#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"

std::optional<Alliance> dissolvedAlliance(AllianceId aid) {
  const Value former = records("alliances")["dissolved"].table().byId(aid);
  return former.isTable() ? std::optional<Alliance>(former) : std::nullopt;
}

std::optional<Alliance> allianceEver(AllianceId aid) {
  const auto alliance = module<realmWorld>().alliance(aid);
  return alliance ? alliance : dissolvedAlliance(aid);
}
