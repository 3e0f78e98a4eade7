/*
 * Answers questions about the player, their alliance and other lords from the current world
 * records. Nothing is cached here, so an answer can change after a join or a leave. The player's
 * own record leads to the alliance through its id, and the searches for another member go through
 * that alliance and skip the player by uid.
 */
#include "app/realm/alliance/members.h"

#include <vector>

#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/request.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "engine/system/digest.h"

Member ownMember() { return module<realmWorld>().own(); }
std::optional<Alliance> ownAlliance() {
  return module<realmWorld>().alliance(ownMember().minfo().aid());
}
// Picks at random after removing the player. The check for an empty list must come first, because
// the upper bound would otherwise be -1.
std::optional<Member> anyAlly() {
  const auto alliance = ownAlliance();
  if (!alliance) return {};
  std::vector<Member> allies = module<realmWorld>().members(*alliance);
  std::erase_if(allies, [](const Member& ally) { return ally.minfo().uid() == ownUid(); });
  if (allies.empty()) return {};
  return allies[std::size_t(Random::whole(0, (long long)allies.size() - 1))];
}
// Takes the first match in the order of the member list, not a random one.
std::optional<Member> anyOfficer() {
  if (const auto alliance = ownAlliance())
    for (const Member& member : module<realmWorld>().members(*alliance))
      if (member.minfo().uid() != ownUid() && member.minfo().rank() >= gAllianceRank::R4)
        return member;
  return {};
}
bool isOfOwnKingdom(const Alliance& alliance) {
  return alliance.property().sourceKid() == module<lordInfoCtrl>().getMapSourceKid();
}
// An alliance above its limit counts as full too.
bool isFull(const Alliance& alliance) {
  return alliance.getMemberCount() >= alliance.property().limitCount();
}
bool isGoodEnough(const Member& lord, const AllianceProperty& property) {
  return lord.uinfo().cityLevel() >= property.joinLevel() &&
         lord.uinfo().totalFc() >= property.joinPower();
}
bool mayRank(int rank, int permission) {
  const PermissionRow rights = module<permissionCtrl>().getPermissionCfg(permission);
  return rights.data().byId(rank)["status"].isTrue();
}
bool mayOwn(int permission) { return module<permissionCtrl>().hasPlayerPermission(permission); }
Answer notAllowed() { return refusal(module<permissionCtrl>().refusal()); }

void pushMemberUpdate() { push("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}}); }
