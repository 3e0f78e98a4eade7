// Items that speed up an army on the map, or call it back.

#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/errDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/world/marchNews.h"
#include "app/realm/world/marches.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/kingdomMapCtrl.h"

namespace {

bool isUnderWay(const MarchQueue& march) {
  return march.status() == gMapMoveLineStatusType::moveLineStatusTypeMoving;
}

// Returns the march that `extra` names, or else the player's march that arrives last. A recall
// ignores marches that are already on their way home.
std::optional<MarchQueue> meantMarch(const Value& extra, bool isRecall) {
  const KingdomMapCell& map = module<KingdomMapCell>();
  if (const Value id = extra["troopsID"]; !id.isNothing()) return map.localQueueMgr.getQueue(id);
  std::optional<MarchQueue> last;
  for (const MarchQueue& march : map.ownMarches())
    if (isUnderWay(march) && !(isRecall && march.isReturning()) &&
        (!last || march.statusEndTime() > last->statusEndTime()))
      last = march;
  return last;
}

// Whether the march belongs to the player, helps the player or a city where the player also helps,
// or is part of a rally that the player has joined.
bool concernsPlayer(const MarchQueue& march) {
  if (march.uid() == ownUid()) return true;
  if (march.queueType() == gMapMoveLineServerType::moveLineTypeArmyHelp)
    return march.to()["uid"] == ownUid() ||
           module<kingdomMapCtrl>().hasArmyHelpQueue2Player(march.to()["uid"]);
  const KingdomMapCell& map = module<KingdomMapCell>();
  const MarchQueue rally = map.localQueueMgr.getQueue(march.massId()).value_or(march);
  for (const MarchQueue& member : map.getMassQueuesAttackQueues(rally))
    if (member.uid() == ownUid()) return true;
  return false;
}

std::string_view hurry(ItemId, double count, const Value& extra) {
  auto march = meantMarch(extra, false);
  if (!march && extra["troopsID"].isNothing()) return "march_nobody_out";
  // Speeds up the whole rally, because no member arrives before it.
  if (march && march->massId())
    if (const auto rally = module<KingdomMapCell>().localQueueMgr.getQueue(march->massId());
        rally && isUnderWay(*rally))
      march = rally;
  if (!march || !isUnderWay(*march) || !concernsPlayer(*march)) return gErrDef::Err_QUEUE_NOT_FOUND;
  const double now = serviceFunctions::systemTime();
  const double end = now + (march->statusEndTime() - now) / std::pow(2, count);
  // Armies that set out together arrive together.
  for (MarchQueue member : module<KingdomMapCell>().getMassQueuesAttackQueues(*march)) {
    if (!isUnderWay(member)) continue;
    const double start = member.statusStartTime();
    // On the way home, the map also uses `moveTime` to tell how far the army still has to go.
    if (member.isReturning())
      member.moveTime(member.moveTime() * (end - start) / (member.statusEndTime() - start));
    member.statusEndTime(end);
  }
  marchNews::updated(*march);
  return gErrDef::Err_None;
}

std::string_view callBack(ItemId, double, const Value& extra) {
  const auto march = meantMarch(extra, true);
  if (!march || march->uid() != ownUid() || march->isReturning())
    return gErrDef::Err_QUEUE_NOT_FOUND;
  marches::turnBack(*march);
  return gErrDef::Err_None;
}

const FeatureEntry<ItemEffect> speedUp({gItemEffectDef::MARCH_SPEED_UP, &hurry});
const FeatureEntry<ItemEffect> recall({gItemEffectDef::MARCH_BACK, &callBack});

}  // namespace
