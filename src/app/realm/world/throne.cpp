// The throne of the player's kingdom, and its gifts.

#include <vector>

#include "app/constdef/alliance/allianceDef.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/allianceNews.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/KWKingdomCtrl.h"
#include "engine/system/digest.h"

namespace {

const Rule nameKing(KWKingdomCtrl::appiontKing, [](PlayerId uid) -> Answer {
  if (!module<KWKingdomCtrl>().isProxyKing()) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (!module<realmWorld>().lord(uid)) return refusal(gErrDef::Err_UID_NOT_LEGAL);
  records("kingdom").set("isProxyKing", false);
  return {"MESSAGE_SERVER_KINGDOMWAR_KINGDOMUSR_CHANGED"};
});

// Once a week, the alliance's log says that its leader has given one of the king's packs to a
// member. This is never the player, and nothing happens while the player is the leader.
const FeatureEntry<Clockwork> gifts({[](double before, double now) {
  constexpr double kWeek = 7 * 86400;
  constexpr int kPacks = 3;
  const realmWorld& world = module<realmWorld>();
  const MemberInfo own = world.own().minfo();
  const auto alliance = world.alliance(own.aid());
  if (!timesBetween(before, now, kWeek) || !alliance || own.rank() == gAllianceRank::R6) return;
  std::vector<std::string> members;
  for (const Member& member : world.members(*alliance))
    if (member.minfo().uid() != own.uid() && member.minfo().rank() != gAllianceRank::R6)
      members.push_back(member.uinfo().nickName());
  if (members.empty()) return;
  allianceNews::add(
      gALogType::GRANT_KINGWAR_REWARD,
      {{"giftId", Random::whole(1, kPacks)},
       {"userCid", alliance->property().leaderName()},
       {"userUid", members[std::size_t(Random::whole(0, (long long)members.size() - 1))]}});
}});

}  // namespace
