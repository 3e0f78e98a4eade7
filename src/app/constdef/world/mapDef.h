// Objects and marches on the world map, as sent by the game server.
#pragma once

// What a change of the map concerns: an object or a troop.
namespace gMapEventTypeDef {
// Read together with a gMapEventStateDef value: type 2 with state 3 means that a troop was
// deleted. Both lists use 1 and 2, so swapped arguments would go unnoticed by the compiler.
inline constexpr int mapEventTypeMapInstance = 1;
inline constexpr int mapEventTypeTroopInstance = 2;
}  // namespace gMapEventTypeDef

namespace gMapEventStateDef {
inline constexpr int mapEventStateAdd = 1;
inline constexpr int mapEventStateModify = 2;
inline constexpr int mapEventStateDelete = 3;
}  // namespace gMapEventStateDef

// Levels of detail; the higher, the more distant the view.
namespace gWorldLODDef {
// The levels run from 0 without a gap, and gWorldLODConfig lists them in the same order, so a
// level is also the index of its row. A level inserted in only one of the two places breaks this.
inline constexpr int LOD0 = 0;
inline constexpr int LOD1 = 1;
inline constexpr int LOD2 = 2;
inline constexpr int LOD3 = 3;
inline constexpr int LOD4 = 4;
inline constexpr int LOD5 = 5;
}  // namespace gWorldLODDef

// Filled by position. LOD repeats the index of the row, so a row can be passed on alone and still
// tell its level.
struct WorldLOD {
  int LOD;
  double scale;
  double ratioScale;
};
// Keep the rows in order of level: scale falls strictly, from 1.4 at LOD0 to 0.02 at LOD5, so a
// search by scale can rely on it. ratioScale cannot identify a level, since LOD1 and LOD2 share
// 0.0012.
inline constexpr WorldLOD gWorldLODConfig[] = {
    {gWorldLODDef::LOD0, 1.4, 0.0025}, {gWorldLODDef::LOD1, 0.6, 0.0012},
    {gWorldLODDef::LOD2, 0.4, 0.0012}, {gWorldLODDef::LOD3, 0.3, 0.0005},
    {gWorldLODDef::LOD4, 0.1, 0.0002}, {gWorldLODDef::LOD5, 0.02, 0.0001},
};

// What a distant view of the map leaves out: monsters (`npc`) or resource fields (`res`).
// `gWolrdCurLODFliter` is the filter in use.
namespace gWolrdLODFliter {
inline constexpr int npc = 1;
inline constexpr int res = 2;
}  // namespace gWolrdLODFliter
// Unlike the constants around it, this can be changed while the program runs. Being inline, it is
// one variable shared by every source file that includes the header, so a change made in one place
// is seen everywhere. It is a plain int without locking, so access from several threads needs its
// own protection.
inline int gWolrdCurLODFliter = gWolrdLODFliter::npc;

namespace gMapObjTypeDef {
// The prefixes mapType, mapObjType, mapQuest and mapObj all share this one numbering, so a new
// value must be unique across the whole namespace. 2, 3 and 11 have no name here, so a number
// received from the server should not be assumed to match an entry.
inline constexpr int mapTypePlain = 1;
inline constexpr int mapObjTypePlayer = 4;
inline constexpr int mapObjTypeResource = 5;
inline constexpr int mapObjTypeNpc = 6;
inline constexpr int mapObjTypeRelics = 7;
inline constexpr int mapObjTypeCampsite = 8;
inline constexpr int mapObjTypeCastale = 9;
inline constexpr int mapObjTypeBattery = 10;
inline constexpr int mapObjTypeTreasure = 12;
inline constexpr int mapObjTypeChest = 13;
// A type of its own, as is mapTypeLargeResource (38). A check for mapObjTypeResource (5) alone
// matches neither of them.
inline constexpr int mapObjTypeSuperResource = 14;
inline constexpr int mapObjTypeBoss = 15;
inline constexpr int mapObjTypeEscort = 16;
inline constexpr int mapObjTypeBattlefieldSite = 17;
inline constexpr int mapObjTypeFortress = 18;
inline constexpr int mapObjTypeAllianceBuild = 19;
inline constexpr int mapTypeTreasureBowl = 20;
inline constexpr int mapObjTypeKingdomLevelBuild = 21;
inline constexpr int mapObjTypeLegendLord = 22;
inline constexpr int mapTypeHeroBattleBoss1 = 23;
inline constexpr int mapTypeHeroBattleBoss2 = 24;
inline constexpr int mapTypeGodBeast = 25;
inline constexpr int mapTypeStronghold = 26;
inline constexpr int mapTypePve = 27;
inline constexpr int mapObjTypeRemainsWar = 28;
inline constexpr int mapObjNewTrialCity = 29;
inline constexpr int mapObjTypeTory = 30;
inline constexpr int mapTypeSeaMonsterInvade = 31;
inline constexpr int mapTypeRomeAncientRuins = 32;
inline constexpr int mapTypeWorshipBull = 33;
inline constexpr int mapTypeFamousCity = 34;
inline constexpr int mapTypeWildCattleRider = 35;
inline constexpr int mapTypeCloudPeakWarBuilding = 36;
inline constexpr int mapTypeDragon = 37;
inline constexpr int mapTypeLargeResource = 38;
inline constexpr int mapTypeNeutralBuild = 39;
inline constexpr int mapTypeRoseGarden = 40;
inline constexpr int mapTypeBossCapture = 41;
inline constexpr int mapTypeBossRandomPos = 42;
// From here the numbers start again at 100, leaving 44 to 99 without a name. A table indexed
// directly by type would need 107 slots to reach mapQuestConquestNpc.
inline constexpr int mapObjTypeHonorHall = 100;
inline constexpr int mapQuestCommonObject = 101;
inline constexpr int mapQuestMonster = 102;
inline constexpr int mapQuestDuelNpc = 103;
inline constexpr int mapQuestBlackjackNpc = 104;
inline constexpr int mapQuestRescueNpc = 105;
inline constexpr int mapQuestConquestNpc = 106;
// Declared last, but its number follows mapTypeBossRandomPos (42), not the quest objects above it.
// Look here too before choosing a number after 42.
inline constexpr int mapObjAncientRemains = 43;
}  // namespace gMapObjTypeDef

// A position in whole map units. The struct does not check its range; on the kingdom map both
// values must lie between 0 and gMapMaxCoordinate, ends included.
struct MapCoordinate {
  int x;
  int y;
};
// A fixed place, within the limit of 760 on both axes. It has to be revisited if the map is made
// smaller than 502.
inline constexpr MapCoordinate gMapObjHonorHallCoordinate{423, 502};

namespace gMapObjStateTypeDef {
// Starts at 1, so a zero-initialised state matches none of the names and does not mean free.
inline constexpr int gMapObjStateTypeFree = 1;
inline constexpr int gMapObjStateTypeFighting = 2;
inline constexpr int gMapObjStateTypeHurtDie = 3;
inline constexpr int gMapObjStateTypeWorking = 4;
}  // namespace gMapObjStateTypeDef

// Resource fields.
namespace gMapResourceTypeDef {
// A subtype has meaning only together with the object's main type: 1 is gold here, a big pyramid
// in gMapBattlefieldSiteTypeDef and a palace in gMapAllianceBuildType. Check the main type first.
inline constexpr int subMapObjTypeResGold = 1;
inline constexpr int subMapObjTypeResFood = 2;
inline constexpr int subMapObjTypeResWood = 3;
inline constexpr int subMapObjTypeResIron = 4;
inline constexpr int subMapObjTypeResMithril = 5;
}  // namespace gMapResourceTypeDef

// Resource fields of an alliance: the same names, other numbers.
namespace gMapAllianceResourceTypeDef {
// Gold has no entry, so each value is one lower than its namesake in gMapResourceTypeDef: food is
// 1 instead of 2, mithril 4 instead of 5. Using the wrong list gives a valid but different
// resource, since 4 is iron there.
inline constexpr int subMapObjTypeResFood = 1;
inline constexpr int subMapObjTypeResWood = 2;
inline constexpr int subMapObjTypeResIron = 3;
inline constexpr int subMapObjTypeResMithril = 4;
}  // namespace gMapAllianceResourceTypeDef

// Colour of a resource field's level badge.
namespace gMapResourceLvBgColorDef {
inline constexpr int lvBgColorNormal = 1;
inline constexpr int lvBgColorSilver = 2;
inline constexpr int lvBgColorGold = 3;
}  // namespace gMapResourceLvBgColorDef

namespace gMapNewTrialBuildType {
inline constexpr int subMapTypeDVWCastle = 1;
inline constexpr int subMapTypeDVWBattery = 2;
}  // namespace gMapNewTrialBuildType

namespace gMapNewTrialBuildObjId {
// An object id, not a subtype: the castle is 801 here and 1 in gMapNewTrialBuildType. The two must
// not be compared with each other.
inline constexpr int subMapObjIdDVWCastle = 801;
}  // namespace gMapNewTrialBuildObjId

namespace gMapBattlefieldSiteTypeDef {
inline constexpr int subMapObjTypeBigPyramid = 1;
inline constexpr int subMapObjTypeSmallPyramid = 2;
inline constexpr int subMapObjTypeSuplly = 3;
inline constexpr int subMapObjTypeTransport = 4;
inline constexpr int subMapObjTypeBlessTower = 5;
inline constexpr int subMapObjTypeMedicalCenter = 6;
inline constexpr int subMapObjTypeStage = 7;
inline constexpr int subMapObjTypeRelic = 8;
inline constexpr int subMapObjTypeBattery = 9;
}  // namespace gMapBattlefieldSiteTypeDef

namespace gMapAllianceBuildType {
inline constexpr int subTypeAlliancePalace = 1;
inline constexpr int subTypeAllianceFort = 2;
inline constexpr int subTypeAllianceWarHall = 3;
inline constexpr int subTypeAllianceShelter = 4;
inline constexpr int subTypeAllianceKnowledgeTower = 5;
inline constexpr int subTypeAllianceFlag = 6;
inline constexpr int subTypeAllianceCannon = 7;
// Separate from subTypeAlliancePalace (1), just as subTypeAllianceHeightCannon (9) is from
// subTypeAllianceCannon (7). Code meant for both kinds of palace or cannon must test both values.
inline constexpr int subTypeAllianceLowPalace = 8;
inline constexpr int subTypeAllianceHeightCannon = 9;
inline constexpr int subTypeAllianceNeutralBuild = 10;
}  // namespace gMapAllianceBuildType

namespace gMapAllianceRelationType {
// ALLY and FRIENDLY are distinct, so a test for ALLY alone leaves out friendly alliances.
inline constexpr int ALLY = 1;
inline constexpr int FRIENDLY = 2;
inline constexpr int ENEMY = 3;
}  // namespace gMapAllianceRelationType

// Which way a monster faces.
namespace gMapNpcFaceTypeDef {
inline constexpr int monsterFaceType_LeftBottom = 1;
inline constexpr int monsterFaceType_RightBottom = 2;
}  // namespace gMapNpcFaceTypeDef

namespace gNeutralBuildState {
inline constexpr int protect = 1;
inline constexpr int war = 2;
inline constexpr int occupy = 3;
}  // namespace gNeutralBuildState

// Kinds of march.
namespace gMapMoveLineServerType {
// Single and mass marches on the same kind of target have separate numbers, and no arithmetic
// links them: moveLineTypeMassGodBeast is one above its single form, but moveLineTypeMassBoss is
// 21 and moveLineTypeSingleBoss 43. Name both when a rule covers both.
inline constexpr int moveLineTypeKillNpc = 1;
inline constexpr int moveLineTypeAttackLord = 2;
inline constexpr int moveLineTypeScout = 3;
inline constexpr int moveLineTypeCollResource = 4;
inline constexpr int moveLineTypeRelicsExplore = 5;
inline constexpr int moveLineTypeToCamp = 6;
inline constexpr int moveLineTypeResourceHelp = 7;
inline constexpr int moveLineTypeArmyHelp = 8;
inline constexpr int moveLineTypeMass = 9;
// The way back has a type of its own, so this number alone does not tell what the march had set
// out to do.
inline constexpr int moveLineTypeReturn = 10;
inline constexpr int moveLineTypeAttackCamp = 11;
inline constexpr int moveLineTypeAttackResource = 12;
inline constexpr int moveLineTypeMassSlave = 13;
// Here the mass form comes before the single one (14, then 15), while for
// moveLineTypeCloudPeakOccupy it comes after (44, then 45).
inline constexpr int moveLineTypeOccupyMass = 14;
inline constexpr int moveLineTypeOccupy = 15;
inline constexpr int moveLineTypeNpcAttack = 16;
inline constexpr int moveLineTypeDigTreasure = 17;
inline constexpr int moveLineTypeAttackTreasure = 18;
inline constexpr int moveLineTypeChest = 19;
inline constexpr int moveLineTypeSuperResource = 20;
inline constexpr int moveLineTypeMassBoss = 21;
inline constexpr int moveLineTypeEscort = 22;
inline constexpr int moveLineTypeEscortAssist = 23;
inline constexpr int moveLineTypeEscortRob = 24;
// 25 and 26 have no name, so the numbering continues at 27 after moveLineTypeEscortRob.
inline constexpr int moveLineTypeGuardAllianceBuild = 27;
inline constexpr int moveLineTypeAttackAllianceBuild = 28;
inline constexpr int moveLineTypeMassAllianceBuild = 29;
inline constexpr int moveLineTypeSingleGodBeast = 30;
inline constexpr int moveLineTypeMassGodBeast = 31;
inline constexpr int moveLineTypeStronghold = 32;
inline constexpr int moveLineTypeDuel = 33;
inline constexpr int moveLineTypeAttackTroyTreasure = 34;
inline constexpr int moveLineTypeMassTroyTreasure = 35;
inline constexpr int moveLineTypeRomeAncientRuins = 36;
inline constexpr int moveLineTypeBogusNpc = 37;
inline constexpr int moveLineTypeBogusChest = 38;
inline constexpr int moveLineTypeMassBullBoss = 39;
inline constexpr int moveLineTypeWildCattleRider = 40;
inline constexpr int moveLineTypeAttackFamousCity = 41;
inline constexpr int moveLineTypeMassFamousCity = 42;
inline constexpr int moveLineTypeSingleBoss = 43;
inline constexpr int moveLineTypeCloudPeakOccupy = 44;
inline constexpr int moveLineTypeCloudPeakOccupyMass = 45;
inline constexpr int moveLineTypeDragon = 46;
inline constexpr int moveLineTypeAtkNeutralBuild = 47;
inline constexpr int moveLineTypeMassNeutralBuild = 48;
inline constexpr int moveLineTypeRoseGarden = 49;
inline constexpr int moveLineTypeMassCaptureBoss = 50;
inline constexpr int moveLineTypeBountyNpc = 51;
inline constexpr int moveLineTypeBossRandomPos = 52;
inline constexpr int moveLineTypeVisit = 53;
}  // namespace gMapMoveLineServerType

// Status of a march: under way, gathering a rally, working at its target.
namespace gMapMoveLineStatusType {
// Independent of the kind of march, and the numbers overlap: 2 is a rally here but
// moveLineTypeAttackLord in gMapMoveLineServerType. Keep the two in separate variables.
inline constexpr int moveLineStatusTypeMoving = 1;
inline constexpr int moveLineStatusTypeRally = 2;
inline constexpr int moveLineStatusTypeWorking = 3;
}  // namespace gMapMoveLineStatusType

namespace gMapMoveLineColor {
inline constexpr int moveLineColorGreen = 1;
}

// What a team of heroes is put together for.
namespace gMapExpeditionType {
inline constexpr int arena = 1;
inline constexpr int formation = 2;
}  // namespace gMapExpeditionType

// The highest coordinate of the kingdom map; the lowest is 0.
inline constexpr int gMapMaxCoordinate = 760;
