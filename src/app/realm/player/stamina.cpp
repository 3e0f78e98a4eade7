// Stamina recovers by itself until it is full. A faster recovery also raises the maximum, so that a
// player who looks in once a day benefits from it.

#include <algorithm>
#include <cmath>

#include "app/constdef/player/lordDef.h"
#include "app/realm/base/rule.h"
#include "app/state/base/playerBonus.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

constexpr double kPause = 360;  // seconds until the next point comes back

const FeatureEntry<Clockwork> recovery({[](double before, double now) {
  LordBase lord = records("lordInfo")["base"];
  const double pause = hurriedTime(kPause, PlayerBonus::Stamina);
  if (!lord.table.has("nextStamina")) lord.table.set("nextStamina", before + pause);
  const double next = lord.table["nextStamina"].num();
  if (now < next) return;
  const double full = std::floor(FULL_STAMINA * (1 + bonusOf(PlayerBonus::Stamina)));
  const bool isFull = lord.physical() >= full;
  const double points = !isFull ? 1 + std::floor((now - next) / pause) : 0;
  lord.table.set("nextStamina", points > 0 ? next + points * pause : now + pause);
  if (points <= 0) return;
  lord.physical(std::min(full, lord.physical() + points));
  push("MESSAGE_LORDINFO_UPDATE_BASE");
}});

}  // namespace
