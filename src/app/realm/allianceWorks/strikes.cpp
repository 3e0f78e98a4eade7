// Who struck the alliance's members.

#include "app/constdef/panelDef.h"
#include "app/realm/base/rule.h"
#include "app/state/alliance/allianceChange.h"

namespace {

const Rule see("allianceCounterAttackCtrl.clearRedPoints", [] {
  records("strikes").set("redCount", 0);
  return Answer("MESSAGE_GREEN_POINT_UPDATE",
                {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_COUNTERATTACK}});
});

// Nobody has struck a new alliance.
const FeatureEntry<AllianceChange> change(
    {.founded =
         [] {
           records("strikes").merge({{"strikes", Table()}, {"redCount", 0}});
         },
     .getOwned = [] { return records("strikes"); }});

}  // namespace
