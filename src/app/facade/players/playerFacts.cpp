/*
 * Answers short questions about players from the lord's controller and the kingdom's status.
 */
#include "app/facade/players/playerFacts.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"

bool VornDIsMale() { return module<lordInfoCtrl>().getLordSex() == 1; }
bool VornDIsSelfKing() { return worldMapDefine::kingdomStatus() == gKingStatus::king; }

bool gCheckLogout(PlayerId uid) { return module<lordInfoCtrl>().isUidSealed(uid); }
std::string gLogoutName(PlayerId uid) {
  // Derived from the uid alone, so the real name isn't needed.
  return "lord" + serviceFunctions::create7NoRepeatNumber(uid);
}
