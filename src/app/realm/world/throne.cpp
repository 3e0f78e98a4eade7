// The throne of the player's kingdom.

#include "app/realm/base/rule.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/KWKingdomCtrl.h"

namespace {

const Rule nameKing("KWKingdomCtrl.appiontKing", [](const Value& uid) -> Answer {
  if (!module<KWKingdomCtrl>().isProxyKing()) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (!module<realmWorld>().lord(uid)) return refusal(gErrDef::Err_UID_NOT_LEGAL);
  records("kingdom").merge({{"isProxyKing", false}, {"kingUid", uid}});
  return {"MESSAGE_SERVER_KINGDOMWAR_KINGDOMUSR_CHANGED"};
});

}  // namespace
