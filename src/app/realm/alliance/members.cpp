#include "app/realm/alliance/members.h"

#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/request.h"
#include "app/state/others/realmWorld.h"

Member ownMember() { return module<realmWorld>().own(); }
std::optional<Alliance> ownAlliance() {
  return module<realmWorld>().alliance(ownMember().minfo().aid());
}
bool mayOwn(int permission) { return module<permissionCtrl>().hasPlayerPermission(permission); }

void pushMemberUpdate() { push("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}}); }
