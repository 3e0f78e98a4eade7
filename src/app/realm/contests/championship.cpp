// What the pyramid war's championship brings besides its battles: gifts for cheers, the crowd's
// favour, and the rewards of a season's points.
#include "app/common/language/i18n.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/contests/prizes.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/allianceWarltCtrl.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"

namespace {

constexpr int kRounds = 4;
constexpr double kCheerEnd = 600;  // before a match begins
constexpr Prize kCheerGift{200104, 1};

pyramidNewPostSeasonWarCtrl& war() { return module<pyramidNewPostSeasonWarCtrl>(); }

// What has been settled in this season.
Table settled() {
  Table season = records("pyramidPostSeason"), done = season["settled"].table();
  if (done["seasonNo"] == war().getCurSeasonNo()) return done;
  done = {{"seasonNo", war().getCurSeasonNo()}};
  season.set("settled", done);
  return done;
}

void giveForCheers(int round) {
  int won = 0;
  for (int match = 1; match <= 1 << (kRounds - round); ++match) {
    const Table sides = *war().getChampionMatchInfo(round, match);
    for (const PyramidChampionSide& side : List<PyramidChampionSide>(sides))
      won += side.bWin() && war().isAllianceCheerUpForRound(round, side.nAid());
  }
  if (won) givePrizes(i18n("Seasonfight_tips_09"), {{kCheerGift.id, kCheerGift.count * won}});
}

// In its battle, the side with more cheers has the crowd behind it.
void noteCrowd(int round) {
  const long long own = module<allianceMgr>().getOwnAid();
  for (int match = 1; match <= 1 << (kRounds - round); ++match) {
    const Table sides = *war().getChampionMatchInfo(round, match);
    const PyramidChampionSide first = sides[1], second = sides[2];
    if (own && (first.nAid() == own || second.nAid() == own))
      records("allianceWar")
          .set("cheerWinAid", first.nCheer() >= second.nCheer() ? first.nAid() : second.nAid());
  }
}

void settlePoints() {
  const int points = war().getMyPersonalIntegral();
  std::vector<Prize> prizes;
  for (const Value& band : allianceWarltCtrl::getHegemonyPointRewards().values()) {
    if (points < band["point"][1].num() || points > band["point"][2].num()) continue;
    const Table reward = band["reward"].table();
    for (int i = 1; i < reward.size(); i += 2)
      prizes.push_back({reward[i].num(), reward[i + 1].num()});
  }
  givePrizes(i18n("Seasonfight_des_13"), prizes);
}

// Does something once a season.
void once(const std::string& what, const Fn<void()>& act) {
  if (settled()[what].isTrue()) return;
  settled().set(what, true);
  act();
}

const FeatureEntry<Clockwork> seasons({[](double, double now) {
  const int state = war().getPostSeasonWarState();
  if (state != ePyramidWarState::CHAMPIONSHIP && state != ePyramidWarState::END) return;
  if (settled()["points"].isTrue()) return;
  for (int round = 1; round <= kRounds; ++round) {
    const PyramidChampionSide first = (*war().getChampionMatchInfo(round, 1))[1];
    const double begin = first.finialBeginTime();
    if (now < begin - kCheerEnd) return;
    once("crowd" + std::to_string(round), [round] { noteCrowd(round); });
    if (now < begin + PYRAMIDWAR_ALLIANCE_BATTLE_TIME) return;
    once("cheers" + std::to_string(round), [round] { giveForCheers(round); });
  }
  if (state == ePyramidWarState::END) once("points", &settlePoints);
}});

}  // namespace
