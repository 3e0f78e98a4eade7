#include "app/realm/alliance/presence.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/realm/base/rule.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace {

// For how many seconds the lord has been offline. Each lord keeps to a rhythm: 10 to 50 minutes
// online, then 2 to 12 hours offline.
double secondsAway(long long uid, double now) {
  const double visit = 600 * double(1 + uid % 5), pause = 3600 * double(2 + uid % 11);
  const double sinceItBegan = std::fmod(now + 600 * double(uid % 101), visit + pause);
  return std::max(0.0, sinceItBegan - visit);
}

const FeatureEntry<Clockwork> visits({[](double before, double now) {
  constexpr double kPause = 60;  // often enough for the times in the member list
  const std::vector<Member> lords = module<realmWorld>().lords();
  if (lords.empty()) return;  // the file of the lords is damaged
  const bool isNewGame = !lords.back().uinfo().table.has("seenAt");
  if (!isNewGame && std::floor(before / kPause) == std::floor(now / kPause)) return;
  for (const Member& lord : lords) {
    const long long uid = lord.minfo().uid();
    if (uid == ownUid()) continue;
    Table known = lord.uinfo().table;
    // In a new game's file, `online` is the number of seconds for which the lord has been offline.
    if (isNewGame) known.set("seenAt", now - lord.uinfo().online());
    const double sinceSeen = std::max(0.0, now - known["seenAt"].num());
    lord.uinfo().online(std::min(secondsAway(uid, now), sinceSeen));
  }
}});

}  // namespace

void showUp(PlayerId uid) {
  const auto lord = module<realmWorld>().lord(uid);
  if (!lord) return;
  lord->uinfo().table.set("seenAt", serviceFunctions::systemTime());
  lord->uinfo().online(0);
}
