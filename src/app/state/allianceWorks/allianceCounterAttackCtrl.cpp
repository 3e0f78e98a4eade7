#include "app/state/allianceWorks/allianceCounterAttackCtrl.h"

#include <algorithm>

#include "app/constdef/panelDef.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"

PLAYER_MODULE(allianceCounterAttackCtrl);

namespace {

constexpr double kGoalOfLostPower = 0.6;
constexpr double kLeastGoalOfLevel = 500;

}  // namespace

// Leaves out attackers who have become members or allies since their attack.
Table allianceCounterAttackCtrl::getStrikeList() const {
  const long long own = module<realmWorld>().own().minfo().aid();
  Table strikes = records("strikes")["strikes"].table().deepCopy();
  for (const Table::Entry& e : strikes.copy()) {
    StrikeRecord strike = e.value;
    const auto lord = module<realmWorld>().lord(strike.nUid());
    if (!lord) continue;
    const long long aid = lord->minfo().aid();
    if (aid && (aid == own || module<allianceRelationCtrl>().isAlly(aid))) {
      strikes.set(e.key, {});
      continue;
    }
    const PlayerInfo striker = lord->uinfo();
    strike.strName(striker.nickName());
    strike.strAbbr(striker.allianceAbbr());
    strike.nHeadID(striker.iconID());
    strike.strAvatarID(striker.avatar());
    strike.cityLevel(striker.cityLevel());
    strike.stPos(Table{{"x", striker.table["x"]}, {"y", striker.table["y"]}});
  }
  return strikes;
}

int allianceCounterAttackCtrl::getRedCount() const {
  int count = 0;
  for (const Table::Entry& e : getStrikeList()) count += StrikeRecord(e.value).isNew();
  return count;
}

double allianceCounterAttackCtrl::getTargetGoal(double nLostPower, int cityLevel) const {
  return std::max(nLostPower * kGoalOfLostPower, kLeastGoalOfLevel * cityLevel);
}

void allianceCounterAttackCtrl::doCounterAttack(const StrikeRecord& strike) {
  announce("MESSAGE_WORLD_MAP_GOTO_TILEPOINT",
           {{"kingdomID", module<lordInfoCtrl>().getMapSourceKid()},
            {"tilePoint", strike.stPos()},
            {"isSelected", true}});
}
