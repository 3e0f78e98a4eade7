#include "app/state/others/allianceRecords.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/configTable.h"

int placeOfId(const Table& ids, const Value& id) {
  for (int i = 1; i <= ids.size(); ++i)
    if (ids[i].num() == id.num()) return i;
  return 0;
}

void removeId(Table ids, const Value& id) {
  if (int place = placeOfId(ids, id)) ids.remove(place);
}

bool Alliance::hasMember(PlayerId uid) const { return placeOfId(memberlist(), uid) > 0; }
bool Alliance::hasInvitation(PlayerId uid) const { return placeOfId(invitelist(), uid) > 0; }

bool Alliance::isInBestAllianceTime() const {
  return getBestAllianceInfo().endTime() > serviceFunctions::systemTime();
}

Value Member::getProperty(Key name) const {
  for (const Table& part : {minfo().table, uinfo().table})
    if (const Value* value = part.find(name)) return *value;
  return table[name];
}

int Member::getDonateData(ScienceId scienceId, int lv, int tier) const {
  static const ConfigTable resources("resource");
  const bool hasIron = uinfo().cityLevel() >= resources.value(gIDDef::IRON, "unlockLv").integer();
  constexpr int kResources[] = {gIDDef::FOOD, gIDDef::WOOD, gIDDef::IRON};
  const int kinds = int(std::size(kResources)) - !hasIron;
  return kResources[(scienceId.integer() + lv + tier) % kinds];
}
