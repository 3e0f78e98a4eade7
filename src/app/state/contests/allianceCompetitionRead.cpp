/*
 * Builds the league's ladder of tiers from the "competition" config table and answers questions
 * about levels, sign-up, rewards and the shop from that same table. A lookup by level goes through
 * `getAllianceRank`, which builds the whole ladder anew. Names, colours and lane sizes then fall
 * back to the top tier when the level is off the ladder. Reward and shop tables are deep copies,
 * so callers can change them without touching the config.
 */
#include "app/state/contests/allianceCompetitionRead.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable rules("competition");

// Indexed by sub-rank. Entry 0 is empty, so a sub-rank of 0 shows no numeral.
constexpr const char* kRoman[] = {"", "I", "II", "III", "IV", "V"};
// Indexed by main rank less one, so another main rank would need its own colour here.
constexpr Color kRankColors[] = {{176, 132, 92},  {170, 182, 196}, {236, 196, 84},
                                 {120, 206, 220}, {178, 122, 232}, {255, 120, 72}};

// Clamps the rank, so one below R1 reads the row of R1 and one above R6 the row of R6.
Table mainRank(int rank) {
  int known = std::clamp(rank, gACMainRankType::R1, gACMainRankType::R6);
  return rules.rows()["mainRanks"].table()[known].table();
}

}  // namespace

// Returns a tier for each star of each sub-rank. Sub-ranks are counted down to 1. `maxStar`
// is how many stars screens draw. The highest rank has more (`stars`), so screens write the number.
List<CompetitionTier> allianceCompetitionRead::showdown_rank_data() {
  List<CompetitionTier> tiers;
  for (int rank = gACMainRankType::R1; rank <= gACMainRankType::R6; ++rank) {
    Table row = mainRank(rank);
    // The level is the tier's place in the list, counted from 1. If the first rank had 3 sub-ranks
    // of 5 stars, sub-rank 3 with one star would be level 1 and sub-rank 1 with five stars level
    // 15. A row without `stars` uses its `maxStar`.
    for (int sub = row["subRanks"].integer(); sub > 0; --sub)
      for (int star = 1; star <= row["stars"].integer(row["maxStar"].integer()); ++star)
        tiers.push(Table{{"level", tiers.size() + 1},
                         {"mainRank", rank},
                         {"subRank", sub},
                         {"starLv", star},
                         {"maxStar", row["maxStar"]},
                         {"rankImage", getMainRankImg(rank)},
                         {"rankName", row["name"]},
                         {"branchNumber", row["branchNumber"]}});
  }
  return tiers;
}

std::optional<CompetitionTier> allianceCompetitionRead::getAllianceRank(int level) {
  List<CompetitionTier> tiers = showdown_rank_data();
  return level >= 1 && level <= tiers.size() ? std::optional(tiers[level]) : std::nullopt;
}

CompetitionTier allianceCompetitionRead::getMaxAllianceRank() {
  List<CompetitionTier> tiers = showdown_rank_data();
  // Tiers are added from the lowest to the highest and lists count from 1, so the last one is the
  // top.
  return tiers[tiers.size()];
}

allianceCompetitionRead::RankName allianceCompetitionRead::getRankNameAndColor(int level) {
  CompetitionTier tier = getAllianceRank(level).value_or(getMaxAllianceRank());
  return {i18n(tier.rankName(), {{"level", kRoman[std::clamp(tier.subRank(), 0, 5)]}}),
          kRankColors[tier.mainRank() - 1]};
}

std::string allianceCompetitionRead::getRankNameNoSubRank(int level) {
  return getMainRankName(getAllianceRank(level).value_or(getMaxAllianceRank()).mainRank());
}
std::string allianceCompetitionRead::getMainRankImg(int rank) {
  return "icon_competition_rank_" + std::to_string(rank) + ".png";
}
std::string allianceCompetitionRead::getMainRankName(int rank) {
  // Filling {level} with nothing can leave a space at the end: "Gold {level}" becomes "Gold ",
  // which the loop trims to "Gold".
  std::string name = i18n(mainRank(rank)["name"].text(), {{"level", ""}});
  while (name.ends_with(' ')) name.pop_back();
  return name;
}
int allianceCompetitionRead::getBranchMaxPlayer(int level) {
  return getAllianceRank(level).value_or(getMaxAllianceRank()).branchNumber();
}

int allianceCompetitionRead::getSignUpAllianceMinCount() {
  return rules.rows()["minMembers"].integer();
}
int allianceCompetitionRead::getSignUpCastleLevel() { return rules.rows()["castleLv"].integer(); }
bool allianceCompetitionRead::isAllianceLimit() {
  return allianceDesRead::checkRank(gAllianceRank::R4);
}
double allianceCompetitionRead::getPeriodTime() { return rules.rows()["prepareTime"].num(); }
double allianceCompetitionRead::getBattleTime() { return rules.rows()["battleTime"].num(); }

Table allianceCompetitionRead::getGroupRankReward(int rank, int placement) {
  Table list = getGroupRankRewardSpe(rank)["rankRewardList"].table();
  for (const Value& row : list.values()) {
    // `rankIndex` holds one place or a first and last place, both included: {4, 10} covers place
    // 7, while {1} covers only place 1. A placement outside every row gives an empty table.
    Table places = row["rankIndex"].table();
    double last = places.size() > 1 ? places[2].num() : places[1].num();
    if (placement >= places[1].num() && placement <= last) return {{"starNum", row["starNum"]}};
  }
  return {};
}

Table allianceCompetitionRead::getGroupRankRewardSpe(int rank) {
  // The copy comes first because `set` would otherwise write `isSpeReward` into the config table.
  Table rewards = mainRank(rank)["rewards"].table().deepCopy();
  rewards.set("isSpeReward", !rewards["speReward"].table().isEmpty());
  return rewards;
}

Table allianceCompetitionRead::getSkillReward() {
  return rules.rows()["skillRewards"].table().deepCopy();
}

Table allianceCompetitionRead::getShopList(int kingdomStage, int shopTerm) {
  if (kingdomStage <= 0) return {};
  return rules.rows()["shop"].table().deepCopy();
}

allianceCompetitionRead::BothAid allianceCompetitionRead::transformBothAid(AllianceId atkAid,
                                                                           AllianceId defAid) {
  // Swaps only when the player's alliance defends. The test for 0 keeps an empty defender from
  // matching an own id of 0.
  bool isTrans = defAid.num() == module<allianceMgr>().getOwnAid() && defAid.num() != 0;
  if (isTrans) return {defAid, atkAid, true};
  return {atkAid, defAid, false};
}
