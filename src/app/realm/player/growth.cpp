// Other lords grow too, each at their own pace: some in leaps, some with weeks of rest.
#include <algorithm>
#include <cmath>
#include <random>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/realm/base/rule.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace {

constexpr double kDay = 86400, kWeek = 7 * kDay;

// Returns the power that the lord gains on an average day. It depends on their initial power,
// because strong players play more.
double paceOf(const Member& lord) {
  constexpr double kLeast = 0.04, kMost = 0.18;
  Table info = lord.uinfo().table;
  if (!info.has("pace")) {
    std::mt19937 character{std::uint32_t(lord.minfo().uid())};
    const double share = kLeast + (kMost - kLeast) * (character() % 1000) / 1000;
    info.set("pace", std::floor(lord.uinfo().totalFc() * share));
  }
  return info["pace"].num();
}

std::uint32_t seedOf(double number) { return std::uint32_t(std::int64_t(number)); }

// Returns the factor for the lord's growth on that day, which is always the same for the same day.
double luckOf(const Member& lord, double day) {
  constexpr double kLeap = 4;
  constexpr int kRests = 15;  // weeks without growth, in a hundred
  constexpr int kLeaps = 5;   // days of great growth, in a hundred
  std::mt19937 week{seedOf(lord.minfo().uid() + std::floor(day / kWeek) * 7919)};
  if (int(week() % 100) < kRests) return 0;
  std::mt19937 today{seedOf(lord.minfo().uid() + std::floor(day / kDay) * 104729)};
  if (int(today() % 100) < kLeaps) return kLeap;
  return 0.5 + today() % 1000 / 1000.0;
}

void grow(const Member& lord, double day) {
  constexpr double kOfCastleLv = 0.3;  // this relative growth in power brings a castle level
  PlayerInfo info = lord.uinfo();
  const double before = info.totalFc(), gained = std::floor(paceOf(lord) * luckOf(lord, day));
  info.totalFc(before + gained);
  std::mt19937 chance{seedOf(double(lord.minfo().uid()) * 31 + std::floor(day / kDay))};
  if (chance() % 1000 < 1000 * gained / (kOfCastleLv * std::max(before, 1.0)))
    info.cityLevel(std::min(info.cityLevel(), CASTLE_MAXLV_NOWAR - 1) + 1);
}

// Lords grow each midnight, even while the player is away.
const FeatureEntry<Clockwork> days({[](double before, double now) {
  realmWorld& world = module<realmWorld>();
  bool hasGrown = false;
  for (double midnight; (midnight = serviceFunctions::getTomorrowZeroHourUTC(before)) <= now;
       before = midnight) {
    for (const Member& lord : world.lords())
      if (lord.minfo().uid() != ownUid()) grow(lord, midnight);
    hasGrown = true;
  }
  if (!hasGrown) return;
  for (const Alliance& alliance : world.alliances()) world.refresh(alliance);
  push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY");
}});

}  // namespace
