#include "app/state/allianceWorks/allianceCounterAttackCtrl.h"

#include <algorithm>

#include "app/state/alliance/allianceChange.h"
#include "app/state/player/lordInfoCtrl.h"

PLAYER_MODULE(allianceCounterAttackCtrl);

static const FeatureEntry<AllianceChange> allianceChange(
    {.left = [] { module<allianceCounterAttackCtrl>().begin(); },
     .founded = [] { module<allianceCounterAttackCtrl>().clear(); }});

namespace {

constexpr double kGoalOfLostPower = 0.6;
constexpr double kLeastGoalOfLevel = 500;

}  // namespace

void allianceCounterAttackCtrl::begin() {
  Table file = realm("strikes");
  strikes_ = file["strikes"].table();
  redCount_ = file["redCount"].integer();
}

void allianceCounterAttackCtrl::clear() {
  strikes_ = Table();
  clearRedPoints();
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
