// The world map's definitions: which map the player is on, and what the things on it are called.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/constdef/wholeDefine.h"
#include "engine/base/geometry.h"
#include "engine/base/value.h"
#include "engine/scene/node.h"

namespace worldMapDefine {

// ---- kingdoms
inline constexpr int LEGENDLORD_KINGDOM_ID = GAME_KINGDOM_ID_ASSIGN::LEGEND.START;
inline std::optional<int> currentMapKindomID;  // the kingdom whose map was shown last
inline Value kingdomStatusManager;             // where the king's menu was opened from
int kingdomStatus();                           // gKingStatus
int kingWarStatus();                           // gKingdomWarStatusType, 0 before the first war
std::string getKingdomName(bool isWithId = true);
// The gKingdomClassType of a kingdom; without `kid`, of the one whose map was shown last.
int getKingdomMapClassByKingdomId(KingdomId kid = {});
bool isPyramidKingdomID(KingdomId kid);

// ---- where the player is
bool isInPyramid();
bool isInRemains();
bool isInLegendLord();
bool isInCloudPeak();
bool isInNewTrial();       // the Devil Valley
bool isInWar();            // on any war map
bool isInKingdomBattle();  // in the war for the player's kingdom, or the conquest war
bool inInCrossWar();       // on a map where several kingdoms meet
bool isInTeamStatus();     // whether the player fights for a team, not the alliance
bool isInTeamWarForbid();  // in a war that disables alliance features
// Whether a war disables the features that belong to the player's own kingdom. With `notify`, the
// player is told so.
bool isInWarForbid(bool notify = false);

// ---- ways to send troops, as the dispatch screen takes them
inline constexpr int worldMapTipButtonType_shibingYuabzhu = 1;  // soldiers to a player
inline constexpr int worldMapTipButtonType_ziyuanYuanzhu = 2;   // resources to a player
inline constexpr int worldMapTipButtonType_xiefang = 3;         // to guard a building
inline constexpr int worldMapTipButtonType_xuanZhan = 4;        // to join a rally
inline constexpr int worldMapTipButtonType_jianzao = 5;         // to build
inline constexpr int worldMapTipButtonType_caiji = 6;           // to gather
inline constexpr int worldMapTipButtonType_jianzaohuayuan = 7;  // to the rose garden
inline constexpr int worldMapTipButtonType_bangzhuyayun = 8;    // to escort
inline constexpr int worldMapTipButtonType_gongji = 9;          // to attack
inline constexpr int worldMapTipButtonType_zhencha = 10;        // to scout
inline constexpr int worldMapTipButtonType_jijie = 11;          // to begin a rally

// ---- pictures of soldiers
inline constexpr int soldierType_GongjianBing = 5, soldierType_JingYing = 2;
std::string getSoliderImageNameByType(int type);
Size getSoliderSize(int type);
double armySize(int type);  // despite its name, how far apart the soldiers of an army stand

// ---- names and pictures
std::string getMonsterName(ObjId objId);
int getMonsterLevel(ObjId objId);
int getMonsterKind(ObjId objId);  // determines name and picture
std::string getResourceName(ObjId objId);
std::string getLargeResourceName(ObjId objId);
std::string getAllianceResourceNameByType(ObjId objId);
std::string getWorldBossName(ObjId bossType);  // text key
Table getWorldBossShow(ObjId id);              // {name, effects, icon, BuildUpIcon, micon}
int getJinakangmoBossLv(ObjId bossType);
Table getChestpackShow(ObjId objId, int level);  // {name}
std::string getNeutralBuildingName(SiteId bid);
int getNeutralBuildingLv(SiteId bid);
std::string getNeutralBuildingModel(SiteId bid);
std::string getAllianceBuildModel(SiteId bid);  // picture of an alliance's building or mine
std::string getNeutralBuildTypeIcon(SiteId bid);
int getNeutralBuildingMaxTeamCount(SiteId bid);
int getPyramidbuildingType(ObjId objId);
std::string getPyramidbuildingName(const Value& buildType);
std::string getPyramidbuildingImage(const Value& buildType);
std::string getPyramidbuildingImageToWar(const Value& buildType);
Color getBuildingNameColorGzym(bool isOwnAlliance, int relationType);
// {size, radioation} of an alliance building, in tiles: how wide it is, and how far the land around
// it reaches on each side.
Table getAllianceBuildInfo(SiteId bid);
Table getMultiMonsterConfig(ObjId monsterId);  // [{monsterImage, posX, posY, scale}]
Ref<Node> createCityImageWithLevel(int castleLv);
Ref<Node> getHDMonsterGroupByMonsterId(ObjId monsterId);

}  // namespace worldMapDefine
