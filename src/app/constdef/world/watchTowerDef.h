// The watch tower: marches towards the player, and what each level of the tower reveals about them.
#pragma once

#include <string_view>

#include "app/constdef/definition.h"
#include "app/constdef/world/mapDef.h"

// Kinds of incoming march.
namespace gIntelligenceType {
inline constexpr int reinforcementSent = 1;
inline constexpr int resourceHelp = 2;
inline constexpr int scouts = 3;
inline constexpr int attack = 4;
inline constexpr int mass = 5;
inline constexpr int escortAssist = 6;
}  // namespace gIntelligenceType

namespace gDataType {
inline constexpr int march = 1;
inline constexpr int resource = 2;
}  // namespace gDataType

namespace gAttackStatus {
inline constexpr int assembled = 1;
inline constexpr int march = 2;
inline constexpr int attack = 3;
inline constexpr int treasure = 4;
}  // namespace gAttackStatus

// The target of a scout or of an attack.
namespace gScoutsType {
inline constexpr int castle = 1;
inline constexpr int collect = 2;
inline constexpr int stationed = 3;
inline constexpr int treasure = 4;
inline constexpr int allianceBuild = 5;
}  // namespace gScoutsType
namespace gAttackType = gScoutsType;

// Kinds of change to the list of marches.
namespace gWatchTowerDataOptType {
inline constexpr int add = 1;
inline constexpr int remove = 2;
inline constexpr int update = 3;
}  // namespace gWatchTowerDataOptType

namespace gClientStyleType {
inline constexpr int normal = 1;
inline constexpr int romanSoul = 2;
}  // namespace gClientStyleType

// Text keys for the target of a march, by the kind of map object.
inline constexpr auto gClientTargetBuildName = definitionMap<int, std::string_view>({
    {gMapObjTypeDef::mapTypePlain, "common_text_491"},
    {gMapObjTypeDef::mapObjTypePlayer, "buildDes_name_101"},
    {gMapObjTypeDef::mapObjTypeResource, "common_text_597"},
    {gMapObjTypeDef::mapObjTypeNpc, "common_text_1077"},
    {gMapObjTypeDef::mapObjTypeRelics, "battlefield_build_name_08"},
    {gMapObjTypeDef::mapObjTypeCampsite, "common_text_598"},
    {gMapObjTypeDef::mapObjTypeCastale, "common_text_839"},
    {gMapObjTypeDef::mapObjTypeBattery, "common_text_840"},
    {gMapObjTypeDef::mapObjTypeTreasure, "mail_text_138"},
    {gMapObjTypeDef::mapObjTypeChest, "common_text_1672"},
    {gMapObjTypeDef::mapObjTypeSuperResource, "common_text_2126"},
    {gMapObjTypeDef::mapObjTypeBoss, "mail_text_195"},
    {gMapObjTypeDef::mapObjTypeEscort, "mail_text_228"},
    {gMapObjTypeDef::mapObjTypeBattlefieldSite, "common_text_2517"},
    {gMapObjTypeDef::mapObjTypeFortress, "common_text_2859"},
    {gMapObjTypeDef::mapObjTypeAllianceBuild, "common_text_2914"},
    {gMapObjTypeDef::mapObjTypeLegendLord, "common_text_4242"},
    {gMapObjTypeDef::mapTypeGodBeast, "world_boss_name_01"},
    {gMapObjTypeDef::mapTypeStronghold, "hero_stronghold_title_15"},
});

namespace gClientSaveRedPointTbl {}

// Details that the tower can reveal.
namespace gWatchTowerAuthType {
inline constexpr int target = 2001;
inline constexpr int targetPos = 2002;
inline constexpr int reciveTime = 2003;
inline constexpr int totalArmy = 2004;
inline constexpr int allLordLevel = 2005;
inline constexpr int armyType = 2006;
inline constexpr int detailArmy = 2007;
inline constexpr int tech = 2008;
inline constexpr int skill = 2009;
}  // namespace gWatchTowerAuthType

struct WatchTowerSetting {
  int lv;
  int auth;
};
// The tower level that reveals each detail, in order.
inline constexpr WatchTowerSetting gWatchTowerSetting[] = {
    {1, gWatchTowerAuthType::target},       {3, gWatchTowerAuthType::targetPos},
    {5, gWatchTowerAuthType::reciveTime},   {7, gWatchTowerAuthType::totalArmy},
    {9, gWatchTowerAuthType::allLordLevel}, {11, gWatchTowerAuthType::armyType},
    {13, gWatchTowerAuthType::detailArmy},  {26, gWatchTowerAuthType::tech},
    {29, gWatchTowerAuthType::skill},
};
