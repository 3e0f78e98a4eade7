// The lord: skills, rankings and the search for other lords.
#pragma once

#include <string_view>

// Groups of a lord's attributes.
namespace LORD_ATTR {
inline constexpr std::string_view Auxiliary = "auxiliary";
inline constexpr std::string_view Develop = "develop";
inline constexpr std::string_view Battle = "battle";
}  // namespace LORD_ATTR

namespace lordViewDefine {}

// The limit, before bonuses, up to which stamina recovers by itself; items may exceed it.
inline constexpr int FULL_STAMINA = 100;

namespace lordSkillDefine {
inline constexpr int skillNone = 0;
inline constexpr int skillDes = 1;
inline constexpr int skillActive = 2;
inline constexpr int skillTree = 3;
}  // namespace lordSkillDefine

namespace lordRankingsDef {
inline constexpr int alliancePower = 1;
inline constexpr int allianceKill = 2;
inline constexpr int lordPower = 3;
inline constexpr int lordKill = 4;
inline constexpr int lordCastle = 5;
inline constexpr int lordLevel = 6;
inline constexpr int htStage = 7;
inline constexpr int htLike = 8;
inline constexpr int achieveDoneRatio = 9;
inline constexpr int flowerNum = 10;
inline constexpr int militaryRank = 11;
inline constexpr int kingWarRank = 12;
inline constexpr int allianceTerrScore = 13;
inline constexpr int newTrialTimeRank = 14;
inline constexpr int curMilitaryRanking = 16;
}  // namespace lordRankingsDef

namespace lordSkillIDDefine {
inline constexpr int backAtonce = 11011;
inline constexpr int rescue = 11028;
inline constexpr int harvest = 12008;
inline constexpr int trapAction = 13020;
inline constexpr int gmobilization = 11029;
inline constexpr int fastmarch = 13022;
inline constexpr int fullHP = 13021;
inline constexpr int collectprotect = 12023;
inline constexpr int crazycollect = 12022;
inline constexpr int trainSoldier = 58122;
inline constexpr int trainSoldier2 = 58123;
}  // namespace lordSkillIDDefine

// Why the player searches for a lord; `PIGEON` is for a mail or a gift.
namespace lordSearchType {
inline constexpr int PIGEON = 1;
inline constexpr int OFFICIAL_APPOINT = 2;
inline constexpr int ALLIANCE = 3;
inline constexpr int ALLIANCE_MEMBER = 4;
inline constexpr int ALLY_MEMBER = 5;
inline constexpr int ALL_LORDS = 6;
}  // namespace lordSearchType

namespace gSearchStyle {
inline constexpr int LORD_KINGDOM = 1;
inline constexpr int LORD_ALL_WORLD = 2;
inline constexpr int ALLIANCE_KINGDOM = 3;
inline constexpr int ALLIANCE_WORLD = 4;
}  // namespace gSearchStyle

namespace gLordSkillType {
inline constexpr int BATTLE = 1;
inline constexpr int DEVELOP = 2;
inline constexpr int AUXILIARY = 3;
}  // namespace gLordSkillType
