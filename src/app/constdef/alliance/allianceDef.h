// Alliances: ranks, rights, menus, log, gifts, buildings and the war hall.
#pragma once

#include <string_view>

#include "app/constdef/condTypeDef.h"
#include "app/constdef/definition.h"
#include "app/constdef/gameIDDef.h"

// A higher number is a higher rank. R0 is a new member, R4 the lowest officer, R6 the leader.
namespace gAllianceRank {
inline constexpr int R0 = 0, R1 = 1, R2 = 2, R3 = 3, R4 = 4, R5 = 5, R6 = 6;
}  // namespace gAllianceRank

namespace gAllianceOfficerType {
inline constexpr int COMMANDER = 1, DIPLOMATIST = 2, PLANNER = 3, RECRUITER = 4;
}  // namespace gAllianceOfficerType

// The permissions of ranks. The ids also identify the entries of the member menus.
namespace gAPermission {
inline constexpr int MODIFY_RANK_NAME = 1;
inline constexpr int MODIFY_FLAG = 2;
inline constexpr int MODIFY_ABBR = 3;
inline constexpr int MODIFY_NAME = 4;
inline constexpr int DISMISS = 5;
inline constexpr int DEMISE = 6;
inline constexpr int REPLACE_LEADER = 7;
inline constexpr int EXPEL_MEMBER = 8;
inline constexpr int MODIFY_MANIFESTO = 9;
inline constexpr int MODIFY_RECRUIT = 10;
inline constexpr int RECRUIT = 11;
inline constexpr int EDIT_NOTICE = 12;
inline constexpr int MODIFY_LANGUAGE = 13;
inline constexpr int INPUT_ITEMS = 14;
inline constexpr int RESEARCH_TECH = 15;
inline constexpr int DEMOTE_MEMBER = 16;
inline constexpr int PROMOTE_MEMBER = 17;
inline constexpr int INVITE_MOVE_CITY = 18;
inline constexpr int QUIT = 19;
inline constexpr int VIEW_PERMISSION = 20;
inline constexpr int HELP_ALLIANCE = 21;
inline constexpr int HELP_RESOURCE = 22;
inline constexpr int HELP_SOLDIERS = 23;
inline constexpr int VIEW_MEMBERS = 24;
inline constexpr int MAIL_ALL = 25;
inline constexpr int MESSAGE_SHIELD = 26;
inline constexpr int BWLIST = 27;
inline constexpr int VIEW_MEMBER_ONLINE_INFO = 28;
inline constexpr int SET_BUILDING = 29;
inline constexpr int VIEW_MEMBER_POS = 30;
inline constexpr int LAUNCH_WAR = 31;
inline constexpr int BANDD_PALACE = 32;
inline constexpr int BANDD_FLAG = 33;
inline constexpr int BUILD_FLAG_USE_GOLD = 34;
inline constexpr int ALLOCATE_TAXES = 35;
inline constexpr int PYRAMID_WAR_APPLY = 36;
inline constexpr int PYRAMID_WAR_MANAGE = 37;
inline constexpr int ALLIANCE_MOLIBITION_QUEST = 38;
inline constexpr int LMZH_OPEN = 39;
inline constexpr int APPOINT_OFFICER = 40;
inline constexpr int RELIEVE_OFFICER = 41;
inline constexpr int RECOMMENT_SCIENCE = 42;
inline constexpr int VIEW_LIMTEAMINFO = 43;
inline constexpr int BANDD_CANNON = 44;
inline constexpr int CANNON_ATTACK = 45;
inline constexpr int BUILD_ROSE_GARDEN = 46;
inline constexpr int ALLIANCE_JUERISDICTION = 47;
inline constexpr int ALLIANCE_WELCOME = 48;
inline constexpr int CHANGE_CAPTAIN = 49;
inline constexpr int REJECT = 99;
inline constexpr int APPOINT_KING = 100;
}  // namespace gAPermission

// How players join: immediately, or by applying.
namespace gARecruit {
inline constexpr std::string_view public_ = "public", private_ = "private";
}  // namespace gARecruit

inline constexpr int ALLIANCE_RELATION_ALLY_MAX = 3;
inline constexpr int ALLIANCE_RELATION_ALLY_INVITE_SEND_MAX = 5;
inline constexpr int ALLIANCE_RELATION_TOTAL_ALTER_DAY_MAX = 10;

namespace gAllianceRelationType {
inline constexpr int ALLY = 1, FRIENDLY = 2, ENEMY = 3;
}  // namespace gAllianceRelationType

// Whether an alliance is on the black list or on the white list.
namespace gAllianceBWListType {
inline constexpr int BLACK = 1, WHITE = 2;
}  // namespace gAllianceBWListType

// Muting a player or an alliance on the message board, and unmuting them.
namespace gAShieldListOperate {
inline constexpr int add = 1, del = 2;
}  // namespace gAShieldListOperate

// Periods of the donation ranking, in the order of its tabs.
namespace gARankType {
inline constexpr int DAY = 1, WEEK = 2, HISTORY = 3;
}  // namespace gARankType

// What moves an alliance up in the list shown to players without an alliance.
namespace gMechanismType {
inline constexpr int language = 1, apply = 2, sure = 3;
}  // namespace gMechanismType

namespace gAJoinBtnType {
inline constexpr int JOIN = 1, APPLY = 2, CANCEL = 3;
}  // namespace gAJoinBtnType

// An invitation to move one's city to a given tile, or to anywhere near it.
namespace gInviteMoveCityType {
inline constexpr int EXACT = 1, BLUR = 2;
}  // namespace gInviteMoveCityType

// Entries of the alliance home; also used as node tags.
namespace ALLIANCE_MAIN_MENU_TYPE {
inline constexpr int LOG = 1;
inline constexpr int BATTLE = 2;
inline constexpr int BUILD = 3;
inline constexpr int NEUTRAL = 4;
inline constexpr int SCIENCE = 5;
inline constexpr int STORE = 6;
inline constexpr int STOREHOUSE = 7;
inline constexpr int HELP = 8;
inline constexpr int GIFT = 9;
inline constexpr int COUNTERATTACK = 10;
inline constexpr int MESSAGE = 11;
inline constexpr int MANAGE = 12;
inline constexpr int STRONG_HOLD = 13;
}  // namespace ALLIANCE_MAIN_MENU_TYPE

// Entries of the management menu.
namespace gAManage {
inline constexpr int ALLIANCE_RELATION = 1;
inline constexpr int ALLIANCE_WAREHOUSE = 2;
inline constexpr int BWLIST = 3;
inline constexpr int COUNTERATTACK = 4;
inline constexpr int DISMISS = 5;
inline constexpr int DONATE_RANKINGS = 6;
inline constexpr int OFFICER_EXPLAIN = 7;
inline constexpr int OTHER_ALLIANCE = 8;
inline constexpr int QUIT = 9;
inline constexpr int RANK_INFO = 10;
inline constexpr int SETTINGS = 11;
inline constexpr int UNLOCK_MESSAGES = 12;
inline constexpr int VIEW_ALLIANCE = 13;
inline constexpr int VIEW_BANNER = 14;
}  // namespace gAManage

// Entries of the alliance settings. NICKNAME is the abbreviation, RANK the titles of the ranks.
namespace gaSettings {
inline constexpr int SLOGAN = 1, RECRUITMENT = 2, NAME = 3, NICKNAME = 4, LANGUAGE = 5, RANK = 6,
                     WELCOME_MSG = 7;
}  // namespace gaSettings

// Why some players in a member list can't be chosen.
namespace SHOW_STATUS_TYPE {
inline constexpr int gift_package = 1, legend_official = 2;
}  // namespace SHOW_STATUS_TYPE

namespace gALogType {
inline constexpr int JOIN_ALLIANCE = 1;
inline constexpr int QUIT_ALLIANCE = 2;
inline constexpr int CITY_PLUNDER = 3;
inline constexpr int RES_POINT_PLUNDER = 4;
inline constexpr int TECHNOLOGY_REACH = 5;
inline constexpr int ROME_ACTIVITY = 6;
inline constexpr int ADD_ALLIANCE_BWLIST = 7;
inline constexpr int DEL_ALLIANE_BWLIST = 8;
inline constexpr int ARMY_POINT_PLUNDER = 9;
inline constexpr int NOTICE = 10;
inline constexpr int AGREE_APPLY_JOIN_ALLIANCE = 11;
inline constexpr int AGREE_INVITE_JOIN_ALLIANCE = 12;
inline constexpr int SET_BUILDING = 13;
inline constexpr int DEMOLISH_BUILDING = 14;
inline constexpr int RECYCLING_BUILDING = 15;
inline constexpr int MODIFY_PERMISSION = 16;
inline constexpr int ALLIANCE_BUILD_BE_ATTACKED = 17;
inline constexpr int ALLIANCE_BUILD_BE_MASSED = 18;
inline constexpr int GRANT_KINGWAR_REWARD = 19;
inline constexpr int ROSE_GARDEN = 20;
}  // namespace gALogType

namespace gAllianceGiftType {
inline constexpr int NORMAL = 1, RARE = 2, HONOR = 3;
}  // namespace gAllianceGiftType

// Where a gift comes from: a monster on the map, or a package that a member bought.
namespace gAllianceGiftSource {
inline constexpr int MAPOBJ = 1, PACKAGE = 2;
}  // namespace gAllianceGiftSource

namespace gAHelpType {
inline constexpr int BUILD_UPGRADE = 1, CURE_ARMY = 2, TECH_RESEARCH = 3, FORGING_EQUIP = 4,
                     CITY_BROKEN_HELP = 5;
}  // namespace gAHelpType

inline constexpr int ALLIACE_DANTE_POINT_TIME = 1200;  // seconds until one donation point returns

// Columns of a technology level: cost, honour and science points of each donation level.
namespace gAScienceLv {
inline constexpr std::string_view JUNIOR_USE = "juniorUse";
inline constexpr std::string_view JUNIOR_HONOR = "juniorHonor";
inline constexpr std::string_view JUNIOR_SCI_POINT = "juniorSciPoint";
inline constexpr std::string_view MIDDLE_USE = "middleUse";
inline constexpr std::string_view MIDDLE_HONOR = "middleHonor";
inline constexpr std::string_view MIDDLE_SCI_POINT = "middleSciPoint";
inline constexpr std::string_view SENIOR_USE = "seniorUse";
inline constexpr std::string_view SENIOR_HONOR = "seniorHonor";
inline constexpr std::string_view SENIOR_SCI_POINT = "seniorSciPoint";
}  // namespace gAScienceLv

// Columns of a technology.
namespace gAScienceInfo {
inline constexpr std::string_view GROUP = "group", MAXLV = "maxLv", MAXSTAR = "maxStar";
}  // namespace gAScienceInfo

namespace gAScienceDonateType {
inline constexpr int Junior = 1, Middle = 2, Senior = 3;
}  // namespace gAScienceDonateType

namespace gAScienceDonateNewType {
inline constexpr int Resource = 1, Gold = 2;
}  // namespace gAScienceDonateNewType

namespace gAllianceStoreRecordType {
inline constexpr int ITEMSHOP = 1, STORE = 2;
}  // namespace gAllianceStoreRecordType

inline constexpr int ALLIANCE_TREASURE_GOLD_REFRESH = 50;  // gold to get new treasures early

namespace gTreasureBtnStatus {
inline constexpr int FREE = 1, COST_GOLD = 2, UNDIG = 3;
}  // namespace gTreasureBtnStatus

// The state of a dug-up treasure for its owner. The same field of a row may hold a
// gTreasureHelpStatus instead, so no number is used twice.
namespace gTreasureDigStatus {
inline constexpr int CALL_HELP = 1, CALLED_HELP = 2, BE_HELPED = 3, REWARD = 4;
}  // namespace gTreasureDigStatus

// The state of a dug-up treasure for a member who may help its owner.
namespace gTreasureHelpStatus {
inline constexpr int CAN_HELP = 11, CANNOT_HELP = 12, HELPED = 13, REWARD = 14;
}  // namespace gTreasureHelpStatus

// Kinds of building, used as the `objId` of a building on the map. The numbers are therefore the
// same as in gMapAllianceBuildType, which lacks only the altar.
namespace gAllianceBuilding {
inline constexpr int PALACE = 1, FLAG = 6, CANNON = 7, LOW_PALACE = 8, HEIGHT_CANNON = 9,
                     ALTAR = 11;
}  // namespace gAllianceBuilding

// State of a building on the map; NONE if it isn't there.
namespace gAllianceBuildingWorldState {
inline constexpr int NONE = 0, build = 1, complete = 2, dismantle = 3, recovering = 4;
}  // namespace gAllianceBuildingWorldState

// State of a building slot. Records are also compared with gAllianceBuildingWorldState, so states
// that are in both have the same number.
namespace gAllianceBuildingStatus {
inline constexpr int NONE = 0, BUILD = 1, COMPLETE = 2, UNSET = 11, LOCK = 12, FREE = 13,
                     DESTROY = 14;
}  // namespace gAllianceBuildingStatus

// The castle level from which a member gets a resource from the territory.
inline constexpr auto gAllianceResLvLimit = definitionMap<int, int>({
    {gIDDef::FOOD_SAFE, 0},
    {gIDDef::WOOD_SAFE, 0},
    {gIDDef::IRON_SAFE, 10},
    {gIDDef::MITHRIL_SAFE, 15},
});

// Tabs of the building list.
namespace gAllianceBuildUIListType {
inline constexpr int MAIN_BUILD = 1, RESOURCE = 2, FLAG = 3, CANNON = 4, ROSE_GUARD = 5, STATE = 6;
}  // namespace gAllianceBuildUIListType

// Tabs of the war hall: attacks by the alliance, attacks on it, activities.
#define G_ALLIANCE_QUEUE_CLASS_TYPE(X) X(pvp, 1) X(pvp_def, 2) X(pve, 3)
DEFINITIONS(gAllianceQueueClassType, int, G_ALLIANCE_QUEUE_CLASS_TYPE)
#undef G_ALLIANCE_QUEUE_CLASS_TYPE

// Kinds of row in a rally or garrison. Garrisons are sorted by them, so a free place comes after
// all marches.
namespace gAWarRallyMemberType {
inline constexpr int FULL = 1, QUEUE = 2, OPEN = 3, CLOSED = 4, LOCK = 5;
}  // namespace gAWarRallyMemberType

namespace gAWarViewMemberType {
inline constexpr int NONE = 0, ATTACKER = 1, DEFENDER = 2, HELPER = 3, ALLY = 4;
}  // namespace gAWarViewMemberType

// Camps of a battlefield: red in the south, blue in the north.
namespace gAllianceWarCampType {
inline constexpr int red = 1, blue = 2;
}  // namespace gAllianceWarCampType

// Marks that officers set on the map.
namespace gAllianceMarkType {
inline constexpr int attack = 1, defence = 2, moon = 3, star = 4;
}  // namespace gAllianceMarkType
