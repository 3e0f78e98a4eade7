// The rules of the alliance league: tiers, lanes, phases, rewards and its shop.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/geometry.h"
#include "engine/base/record.h"

struct CompetitionTier : Record {
  RECORD(CompetitionTier)
  FIELD(int, level)     // one level per star
  FIELD(int, mainRank)  // gACMainRankType
  FIELD(int, subRank)   // shown as a Roman numeral
  FIELD(int, starLv)
  FIELD(int, maxStar)
  FIELD(std::string, rankImage)
  FIELD(std::string, rankName)  // text key with {level}
  FIELD(int, branchNumber)      // players in a lane
};

namespace allianceCompetitionRead {

// ---- tiers; the functions return copies, since screens change them
List<CompetitionTier> showdown_rank_data();
std::optional<CompetitionTier> getAllianceRank(int level);
CompetitionTier getMaxAllianceRank();
struct RankName {
  std::string name;
  Color color;
};
RankName getRankNameAndColor(int level);
std::string getRankNameNoSubRank(int level);
std::string getMainRankImg(int mainRank);
std::string getMainRankName(int mainRank);
int getBranchMaxPlayer(int level);

// ---- taking part
int getSignUpAllianceMinCount();
int getSignUpCastleLevel();
bool isAllianceLimit();  // whether the player may arrange the lanes
double getPeriodTime();  // seconds to prepare a battle
double getBattleTime();  // seconds that a battle lasts

// ---- rewards and shop
Table getGroupRankReward(int mainRank, int placement);  // {starNum}
// {isSpeReward, rankRewardList, speReward}
Table getGroupRankRewardSpe(int mainRank);
Table getSkillReward();                             // {reward1, reward2}
Table getShopList(int kingdomStage, int shopTerm);  // [{itemID, pay, itemLimit}]

// The attacker and the defender in the order in which screens show them: the player's own alliance
// is on the left. `isTrans` says whether the two were swapped for this.
struct BothAid {
  Value left, right;
  bool isTrans = false;
};
BothAid transformBothAid(AllianceId atkAid, AllianceId defAid);

}  // namespace allianceCompetitionRead
