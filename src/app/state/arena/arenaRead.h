// The configuration of the arena: its robots, its rewards, its shop; and rules that its screens and
// its server share.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/arena/arenaRecords.h"

namespace arenaRead {

// ---- who fights there

// A robot, the caller's own record; an empty one for an index without a robot.
arenaPlayerRow getNpcInfo(const Value& index);
// The robot of a fight's record, as screens show him.
arenaPlayerRow buildNpcInfoData(const arenaPlayerRow& info);
// What is left there of the strength of the first rank, from 1 downwards.
double strengthAt(int rank);
// The teams of somebody who holds that rank. `seed` tells one from another.
arenaTeamBoard defenceAt(int rank, long long seed);
// The rank at which a team's slot opens; 0 for the slot that is always open.
int getUnLockRank(int team);
int lastRank();  // of the ranking
// A team that the player has set up, with his heroes' records in the place of their ids.
arenaTeam ownTeam(const Table& kept);
// The player's soldiers of that kind who can fight there: also those who are on a march.
double soldiers(ArmyId armyId);
// The player's teams without the soldiers whom he has lost since he set them up.
arenaTeamBoard withPresent(const arenaTeamBoard& kept);
// What is kept of the player's teams as requests tell them. One that he only left as it was gets
// back the soldiers who couldn't come this time. A third one that this opponent doesn't meet waits
// for the next, without the heroes who have gone to another team.
Table asChosen(const Table& teams, const Table& kept);

// ---- fights

// Whether the player was attacked.
bool checkIsEnemyAttack(const arenaBattleRecord& record);
// How many ranks a fight has brought or cost.
std::string calcRankChangeNum(int afterRank, int beforRank);
double calcTeamArmyNum(const arenaTeam& team);
double calcTeamPower(const arenaTeam& team);
double calcFightDataPower(const arenaTeamBoard& board);
// The price of one more fight after so many that were bought today; nothing when there is none.
std::optional<double> getFightPrice(int bought);
// What a fight pays: [{itemID, num}].
Table getFightReward(bool isWin);

// ---- rewards of the ranks

struct RankReward : Record {
  RECORD(RankReward)
  FIELD(Table, rank)    // the first and the last one of the band
  FIELD(Table, reward)  // id, amount
};
List<RankReward> getRankRewardList();
// What a rank is paid at each stage: id, amount; nothing beyond the bands.
Value getRankReward(int rank);
// The hours of the day at which stages end, as texts; 24 is the day's end.
Table rewardStage();
double stageEnd(double time);  // of the stage that runs at that time

// ---- shop

int scoreId();  // the arena's coins
List<arenaGoods> staticGoods();
// What a draw of random goods chooses from.
List<arenaGoods> randomGoods();
int shopRefreshNum();  // refreshes a day
double getRefreshShopPrice(int used);

// ---- questions that the player has muted for the rest of the day

void setNoMoreTipConfig(std::string_view key);
bool isNoMoreTipToday(std::string_view key);

}  // namespace arenaRead
