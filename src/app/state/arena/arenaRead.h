// The configuration of the arena (its robots, rewards and shop), and rules shared by its screens
// and its server.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/arena/arenaRecords.h"

namespace arenaRead {

// ---- opponents and teams

// The robot with the number `index`, as a record that the caller may change; empty if there is
// none.
arenaPlayerRow getNpcInfo(const Value& index);
// Returns a robot from a fight's record, completed with every field that screens show.
arenaPlayerRow buildNpcInfoData(const arenaPlayerRow& info);
// How strong an opponent at this rank is, as a share of the strength at the first rank.
double strengthAt(int rank);
// The teams that defend a rank. Different seeds give different teams.
arenaTeamBoard defenceAt(int rank, long long seed);
// The rank at which a team's slot opens; 0 for the slot that is always open.
int getUnLockRank(int team);
int lastRank();
// A team that the player has saved, with the heroes' records in place of their ids.
arenaTeam ownTeam(const Table& kept);
// How many healthy soldiers of one kind the player has. Soldiers out on a march can fight in the
// arena too.
double soldiers(ArmyId armyId);
// The player's teams without the soldiers lost since they were set up.
arenaTeamBoard withPresent(const arenaTeamBoard& kept);
// Merges the teams that a request sends into the saved ones. A team sent unchanged keeps its saved
// soldiers, including those who are unavailable this time. A team that isn't sent, such as the
// third one against an opponent with two, stays as it is, except for heroes who have moved to
// another team.
Table asChosen(const Table& teams, const Table& kept);

// ---- fights

// Whether the player was attacked.
bool checkIsEnemyAttack(const arenaBattleRecord& record);
// The number of ranks gained or lost by a fight, as a text.
std::string calcRankChangeNum(int afterRank, int beforRank);
double calcTeamArmyNum(const arenaTeam& team);
double calcTeamPower(const arenaTeam& team);
double calcFightDataPower(const arenaTeamBoard& board);
// The price of one more fight when `bought` have been bought today; nothing when no more can be
// bought.
std::optional<double> getFightPrice(int bought);
// The reward of a fight: [{itemID, num}].
Table getFightReward(bool isWin);

// ---- rewards of the ranks

struct RankReward : Record {
  RECORD(RankReward)
  FIELD(Table, rank)    // the first and the last rank that get the reward
  FIELD(Table, reward)  // id, amount
};
List<RankReward> getRankRewardList();
// The reward of a rank at the end of each stage: id, amount; nothing for a rank without one.
Value getRankReward(int rank);
// The hours of the day at which stages end, as texts; 24 is the day's end.
Table rewardStage();
double stageEnd(double time);  // when the stage that runs at `time` ends

// ---- shop

int scoreId();  // id of the arena's coins
List<arenaGoods> staticGoods();
// The goods from which the random offers are drawn.
List<arenaGoods> randomGoods();
int shopRefreshNum();  // refreshes per day
double getRefreshShopPrice(int used);

// ---- questions that the player has muted for the rest of the day

void setNoMoreTipConfig(std::string_view key);
bool isNoMoreTipToday(std::string_view key);

}  // namespace arenaRead
