// Definitions of many small features.
#pragma once

#include <string_view>

#include "app/constdef/definition.h"

// A closed range of ids: both ends belong to it, so it holds END - START + 1 ids, and a membership
// test needs >= START and <= END. {2, 9996} holds 9995 ids, and {1, 1} holds exactly one. The
// spans below are filled by position, so swapping the two fields would turn each of them round
// without a compile error.
struct IdSpan {
  int START;
  int END;  // the last id of the span
};

// Ids of server nodes.
namespace GAME_NODE_ID_ASSIGN {
// The node spans adjoin without gaps or overlaps from 1 to 49999, so an id in that range belongs
// to exactly one of them. Moving one end means moving the neighbouring START too, or ids become
// shared or lost.
inline constexpr IdSpan LOGIN{1, 1};
// The upper end stops just before the single ids 9997, 9998 and 9999. Raising it would make a game
// node's id match WEB, LEGEND or GLOBAL as well.
inline constexpr IdSpan GAME{2, 9996};
inline constexpr IdSpan WEB{9997, 9997};
inline constexpr IdSpan LEGEND{9998, 9998};
inline constexpr IdSpan GLOBAL{9999, 9999};
// From here on each span holds 10000 ids, so id - START is a zero-based position from 0 to 9999:
// node 10005 is at position 5 of PYRAMID.
inline constexpr IdSpan PYRAMID{10000, 19999};
inline constexpr IdSpan RUINS{20000, 29999};
inline constexpr IdSpan DEVIL_VALLEY{30000, 39999};
inline constexpr IdSpan CLOUD_PEAK{40000, 49999};
}  // namespace GAME_NODE_ID_ASSIGN

// Ids of kingdoms. Ruins, devil valley and pyramid are in a different order than in
// GAME_NODE_ID_ASSIGN.
namespace GAME_KINGDOM_ID_ASSIGN {
// Kingdom ids and node ids are both plain ints, and the same number can mean different things, so
// an id must be tested against the namespace it came from. 9998 is still a GAME kingdom here, but
// the LEGEND node above; 9999 is the LEGEND kingdom, but the GLOBAL node.
inline constexpr IdSpan GAME{1, 9998};
inline constexpr IdSpan LEGEND{9999, 9999};
// Spans from here on hold 20000 ids, twice as many as the node spans, so a kingdom id can't be
// turned into a node id by adding a fixed offset. Kingdom 15000 lies in RUINS, while node 15000
// lies in PYRAMID.
inline constexpr IdSpan RUINS{10000, 29999};
inline constexpr IdSpan DEVIL_VALLEY{30000, 49999};
inline constexpr IdSpan PYRAMID{50000, 69999};
inline constexpr IdSpan CLOUD_PEAK{70000, 89999};
}  // namespace GAME_KINGDOM_ID_ASSIGN

namespace gVisitType {
inline constexpr int normal = 1;
inline constexpr int high = 2;
}  // namespace gVisitType

namespace gKingdomStage {
// Stages rise in steps of ten, so they can be compared with < and >, but the stage's ordinal is
// the value divided by 10: 20 / 10 = 2.
inline constexpr int STAGE_1 = 10;
inline constexpr int STAGE_2 = 20;
inline constexpr int STAGE_3 = 30;
}  // namespace gKingdomStage

namespace gNoticeIconTypeDef {
// Zero is a real icon here, so a plain truth test on the type would treat ICON_BUILD as if there
// were no icon.
inline constexpr int ICON_BUILD = 0;
inline constexpr int ICON_ITEM = 1;
inline constexpr int ICON_SOLIDER = 2;
inline constexpr int ICON_REOURCE = 3;
inline constexpr int ICON_TECH = 4;
inline constexpr int ICON_ARMY = 5;
inline constexpr int ICON_REWARD = 6;
inline constexpr int ICON_RUNE = 7;
}  // namespace gNoticeIconTypeDef

namespace gItemDef {
inline constexpr int PROPS = 1;
inline constexpr int MATERIAL = 2;
}  // namespace gItemDef

inline constexpr int gMaxVBOVerticsSize = 16384;

// Item ids.
inline constexpr int gEquipStrengthenPaper = 210001;
inline constexpr int gUniversalRefineStone = 811042;

namespace gSkillSetDef {
// These ids are text, unlike the numeric ids in gPetIdDef, so compare them as text and only for
// equality. In text order "1000" comes before "999", because '1' is less than '9'.
inline constexpr std::string_view beauty = "999";
inline constexpr std::string_view pet = "1000";
}  // namespace gSkillSetDef

namespace gPetIdDef {
// The five ids run on from 1261 to 1265, in the order deer, lion, eagle, wolf, baozi.
inline constexpr int deerId = 1261;
inline constexpr int lionId = 1262;
inline constexpr int eagleId = 1263;
inline constexpr int wolfId = 1264;
inline constexpr int baoziId = 1265;
}  // namespace gPetIdDef

// Where a thing can be obtained.
namespace gCommonSourceType {
// Numbers run from 1 to 24 without a gap, and 0 is not a source, which leaves it free to mean that
// none is set.
inline constexpr int hero = 1;
inline constexpr int pve = 2;
inline constexpr int killMonster = 3;
inline constexpr int wish = 4;
inline constexpr int travel = 5;
inline constexpr int recharge = 6;
inline constexpr int activity = 7;
inline constexpr int store = 8;
inline constexpr int vipStore = 9;
inline constexpr int vipRecharge = 10;
inline constexpr int qingbao = 11;
inline constexpr int legend = 12;
inline constexpr int petPatrol = 13;
inline constexpr int petExchange = 14;
inline constexpr int hunt = 15;
inline constexpr int petGift = 16;
inline constexpr int allianceShop = 17;
inline constexpr int activitySubPage = 18;
inline constexpr int heroEquipSynthesis = 19;
inline constexpr int heroEquipBreakdown = 20;
inline constexpr int heroEquipPaperSynthesis = 21;
inline constexpr int mergeItem = 22;
inline constexpr int jijiyaosai = 23;
inline constexpr int boxItem = 24;
}  // namespace gCommonSourceType

// Quality grades, and the colours of their texts; `LEGEND` has none.
namespace gQualityDef {
// Grades rise with their numbers from 0 to 6, so they can be compared by size. WHITE is 0, which
// means that a zero-initialised grade can't be told from a real white one.
inline constexpr int WHITE = 0;
inline constexpr int GREEN = 1;
inline constexpr int BLUE = 2;
inline constexpr int PURPLE = 3;
inline constexpr int ORANGE = 4;
inline constexpr int GOLD = 5;
inline constexpr int RED = 6;
// Far outside the run of the other grades, so a loop from WHITE to RED doesn't reach it and an
// array indexed by grade has no place for it. It still passes tests such as quality >= ORANGE,
// since 999 is above 4.
inline constexpr int LEGEND = 999;
}  // namespace gQualityDef

// One byte per channel, 0 to 255, in the order red, green, blue, with no alpha. The rows below are
// filled by position; a constant above 255 in such braces is a narrowing conversion and doesn't
// compile.
struct QualityColor {
  unsigned char r, g, b;
};
// Keyed by grade rather than indexed by position, so the rows depend on the constants and not on
// their order. GOLD, which is 5, gives red 254, green 230 and blue 24. A new grade needs a row of
// its own here to get a colour.
inline constexpr auto gQualityTextColorDef = definitionMap<int, QualityColor>({
    {gQualityDef::WHITE, {255, 255, 255}},
    {gQualityDef::GREEN, {125, 226, 125}},
    {gQualityDef::BLUE, {130, 198, 241}},
    {gQualityDef::PURPLE, {210, 115, 230}},
    {gQualityDef::ORANGE, {255, 162, 41}},
    {gQualityDef::GOLD, {254, 230, 24}},
    {gQualityDef::RED, {250, 110, 110}},
});

// What using an item does.
namespace gItemEffectDef {
// The numbers 12, 40 and 66 have no name in this list, so code that walks from NONE to
// SAVE_HERO_ITEM meets values without a meaning here. NONE is 0, the value of a zero-initialised
// effect.
inline constexpr int NONE = 0;
inline constexpr int BUFF = 1;
inline constexpr int ITEM = 2;
inline constexpr int SCRIPT = 3;
// Several names occur both here and in gItemType with other numbers: RANDOM_MOVE_CITY is 4 here
// and 10 there, CHANGE_NAME is 5 and 26, MARCH_BACK is 13 and 12. Both are plain ints, so the
// compiler doesn't notice a mix-up; 13 in gItemType would be MARCH_SPEED_UP.
inline constexpr int RANDOM_MOVE_CITY = 4;
inline constexpr int CHANGE_NAME = 5;
inline constexpr int CHANGE_ICON = 6;
inline constexpr int MOVE_BUILD = 7;
inline constexpr int GIVE_ITEM = 8;
inline constexpr int MARCH_SPEED_UP = 9;
inline constexpr int ABBR_SPEED_UP = 10;
inline constexpr int ADD_BUILD_QUEUE = 11;
inline constexpr int MARCH_BACK = 13;
inline constexpr int HIGH_MOVE_CITY = 14;
inline constexpr int GUIDE = 15;
inline constexpr int HIGH_MARCH_BACK = 16;
inline constexpr int RANDOM_GIFT = 17;
inline constexpr int TREASUREMAP = 18;
inline constexpr int MERGE_FRAGMENG = 19;
inline constexpr int GOLD_GIFT = 20;
inline constexpr int REPAIR_WALL = 21;
inline constexpr int CHEST = 22;
inline constexpr int JOKE = 23;
inline constexpr int ANIMATION = 24;
inline constexpr int DRESS = 25;
inline constexpr int LEVEL_REWARD = 26;
inline constexpr int THANKSGIVING_CARD = 27;
inline constexpr int EFFECT = 28;
inline constexpr int LOVE_HEART = 29;
inline constexpr int SEND_FLOWER = 30;
// A value of its own, not a combination of RANDOM_GIFT (17) and EFFECT (28). Code that handles
// those two doesn't cover this one unless it tests for 31 as well.
inline constexpr int RANDOM_GIFT_OR_EFFECT = 31;
inline constexpr int SUMMON_BOSS = 32;
inline constexpr int TERR_MOVE_CITY = 33;
inline constexpr int RECHARGE_GOLD_GIFT = 34;
inline constexpr int SINGLE_TRAIN_ADD_COUNT = 35;
inline constexpr int SEND_WORDS_CARD = 36;
inline constexpr int EXCHANGE = 37;
inline constexpr int WAR_GEM = 38;
inline constexpr int CHOISE_GIFT = 39;
inline constexpr int TIME_LIMIT_TASK_TOKEN = 41;
inline constexpr int HERO = 42;
inline constexpr int HERO_FRAGMENT = 43;
inline constexpr int HERO_SKILL = 44;
inline constexpr int HERO_SKILL_FRAGMENT = 45;
inline constexpr int HERO_EXP_ITEM = 46;
inline constexpr int HERO_SKILL_EXP_ITEM = 47;
inline constexpr int HERO_DRAW_CARD_HERO_ITEM = 48;
inline constexpr int HERO_DRAW_CARD_SKILL_ITEM = 49;
inline constexpr int PRO_BOOK = 50;
inline constexpr int BOXSCRIPT = 51;
inline constexpr int JUMPITEM = 52;
inline constexpr int BEAUTY_DIVINE = 53;
inline constexpr int BEAUTY_GIFT = 54;
inline constexpr int BEAUTY_SKILL = 55;
inline constexpr int OUTER_ITEM = 56;
inline constexpr int FRONTTIME_ITEM = 57;
inline constexpr int ARTIFACT_ITEM = 58;
inline constexpr int SPRING_HELP = 59;
inline constexpr int DOULE_KILL_ITEM = 60;
inline constexpr int LEGEND_HERO_DRAW_CARD_HERO_ITEM = 61;
inline constexpr int TROY_ITEM = 62;
inline constexpr int TIME_LIMIT_TASK_ZYM_TOKEN = 63;
inline constexpr int JINGSHI_DAIJINQUAN = 64;
inline constexpr int ALLIANCE_GIFT = 65;
inline constexpr int PET_STAR_EXP_ITEM = 67;
inline constexpr int SAVE_HERO_ITEM = 68;
}  // namespace gItemEffectDef

namespace gItemType {
// The types run from 1 to 35, then jump to 55 and to scattered values from 101 to 107. Use them as
// keys to look up, not as positions in an array.
inline constexpr int GOLD = 1;
inline constexpr int WOOD = 2;
inline constexpr int FOOD = 3;
inline constexpr int STEEL = 4;
inline constexpr int IRON = 5;
inline constexpr int MITHRIL = 6;
inline constexpr int COPPER = 7;
inline constexpr int DRAGON_COIN = 8;
inline constexpr int NEW_PLAYER_MOVE_CITY = 9;
inline constexpr int RANDOM_MOVE_CITY = 10;
inline constexpr int HIGH_MOVE_CITY = 11;
inline constexpr int MARCH_BACK = 12;
inline constexpr int MARCH_SPEED_UP = 13;
inline constexpr int STAMINA = 14;
inline constexpr int GOLDEN_ARROW = 15;
inline constexpr int WAR_BUGLE = 16;
inline constexpr int PEACE_SHIELD = 17;
inline constexpr int ANTI_SCOUT = 18;
inline constexpr int CAMOUFLAGE = 19;
inline constexpr int LURE_ENEMY = 20;
inline constexpr int GATHER_SPEED_BOOST = 21;
inline constexpr int MARCH_LIMIT_BOOST = 22;
inline constexpr int TROOP_ATTACK_BOOST = 23;
inline constexpr int TROOP_DEFENSE_BOOST = 24;
inline constexpr int FOOD_CONSUME_REDUCE = 25;
inline constexpr int CHANGE_NAME = 26;
inline constexpr int CHANGE_ICON = 27;
inline constexpr int GUIDE = 28;
inline constexpr int MOVE_BUILDING = 29;
inline constexpr int BUILDING_CONTRACT = 30;
inline constexpr int ABBR_GENERAL_SPEED_UP = 31;
inline constexpr int ABBR_CURE_SPEED_UP = 32;
inline constexpr int ABBR_TECH_SPEED_UP = 33;
inline constexpr int ABBR_TRAIN_TROOP_SPEED_UP = 34;
// One of the few names with the same number in gItemEffectDef, 35 in both; BEAUTY_SKILL is
// another, with 55. Don't take this as a rule: WAR_GEM is 107 here and 38 there.
inline constexpr int SINGLE_TRAIN_ADD_COUNT = 35;
inline constexpr int BEAUTY_SKILL = 55;
inline constexpr int ALLIANCE_GIFT = 101;
inline constexpr int CASTLE_DRESS_UP = 103;
inline constexpr int CHOISE_GIFT = 104;
inline constexpr int HIGH_CASTLE_DRESS_UP = 105;
inline constexpr int WAR_GEM = 107;
}  // namespace gItemType

// The progress of a task, from not yet started to rewarded.
namespace gTaskStatus {
// The values rise with progress, so status >= COMPLETE also covers REWARD and OVER, while PREAPER
// and PROCESS stay below it. Zero is no status; a zero-initialised task is in none of these
// states.
inline constexpr int PREAPER = 1;
inline constexpr int PROCESS = 2;
inline constexpr int COMPLETE = 3;
inline constexpr int REWARD = 4;
inline constexpr int OVER = 5;
}  // namespace gTaskStatus

namespace gServerQuestStatus {
// The first five values are the same as in gTaskStatus, so the two can share code that deals with
// 1 to 5.
inline constexpr int PREAPER = 1;
inline constexpr int PROCESS = 2;
inline constexpr int COMPLETE = 3;
inline constexpr int REWARD = 4;
inline constexpr int OVER = 5;
// Breaks the order of the list above: 6 lies after OVER, so a test such as status >= COMPLETE
// matches it too. Test for this value first where it needs treatment of its own.
inline constexpr int CANGIVE = 6;
}  // namespace gServerQuestStatus

// The players that a quest of the whole kingdom is for.
namespace gServerQuestObject {
inline constexpr int ALL = 1;
inline constexpr int ALLIANCE = 2;
}  // namespace gServerQuestObject

// What a kingdom can unlock. In the kingdom's record, these numbers are keys, written as text.
namespace gServerQuestUnLockDef {
// Because the record's keys are text, a lookup has to convert the number first: MapZoneHigh is
// sought as "8". The three map zones are not neighbours, being 0, 3 and 8, so the next zone can't
// be reached by adding 1.
inline constexpr int MapZoneLow = 0;
inline constexpr int SuperMonster = 1;
inline constexpr int FamousCityLow = 2;
inline constexpr int MapZoneMid = 3;
inline constexpr int FamousCityHigh = 4;
inline constexpr int Activity = 5;
inline constexpr int KingWar = 6;
inline constexpr int WarLv = 7;
inline constexpr int MapZoneHigh = 8;
// The four levels follow one another, so level n is 8 + n: level 3 gives 11. A fifth level would
// take 13 to keep this true.
inline constexpr int NeutralBuildLv1 = 9;
inline constexpr int NeutralBuildLv2 = 10;
inline constexpr int NeutralBuildLv3 = 11;
inline constexpr int NeutralBuildLv4 = 12;
}  // namespace gServerQuestUnLockDef

// Goals of tasks.
namespace gTaskTypeDef {
// Goals start at 101 and have holes, for example at 117, 135, 145 to 147 and 163 to 167. Match on
// the constants, since a number inside the range may have no goal.
inline constexpr int HERO_COUNT = 101;
inline constexpr int USE_TOOL = 102;
inline constexpr int OCCUPY_STRONGHOLD_COUNT = 103;
inline constexpr int OCCUPY_STRONGHOLD_TIME = 104;
inline constexpr int RECRUIT_NUM = 105;
inline constexpr int GOLD_COST = 106;
inline constexpr int HIGH_RECRUIT_NUM = 107;
inline constexpr int UPGRADE_HERO_STAR_NUM = 108;
inline constexpr int UPGRADE_HERO_LV_NUM = 109;
inline constexpr int ADD_LORD_TOTAL_POWER = 110;
// The powers of buildings and technology are 111 and 112, but that of the army is 114;
// LORD_POWER_REACH lies between them at 113. A range test from 110 to 114 would therefore take in
// that goal as well.
inline constexpr int ADD_LORD_BUILD_POWER = 111;
inline constexpr int ADD_LORD_TECH_POWER = 112;
inline constexpr int LORD_POWER_REACH = 113;
inline constexpr int ADD_LORD_ARMY_POWER = 114;
inline constexpr int PLAYER_LOGIN = 115;
inline constexpr int PLAYER_LOGIN_CONTINUE = 116;
inline constexpr int MYSTERIOUS_MERCHANT_BUYNUM = 118;
inline constexpr int TREASURE_POOL_NUM = 119;
inline constexpr int SPEED_TOOL_USE_TIME = 120;
inline constexpr int COST_PHYSICAL = 121;
inline constexpr int SIEGE_VICTORY_NUM = 122;
inline constexpr int DEFENCE_VICTORY_NUM = 123;
inline constexpr int SIEGE_NUM = 124;
inline constexpr int DEFENCE_NUM = 125;
inline constexpr int PYRAMID_EXPLORE_COUNT = 126;
inline constexpr int ESCORT_COUNT = 127;
inline constexpr int ESCORT_ROB_VICTORY_COUNT = 128;
inline constexpr int MONSTER_PLACE_KILL_BOSS_COUNT = 129;
inline constexpr int MONSTER_PLACE_ATTACK_BOSS_COUNT = 130;
inline constexpr int WHARF_REWARD_CLAIM_COUNT = 131;
inline constexpr int UPGRADE_LORD_SKILL_POINT_COUNT = 132;
inline constexpr int EVERYDAYTASK_CLAIM_REWARD_COUNT = 133;
inline constexpr int VIP_LV_REACH = 134;
inline constexpr int EMBLEM_EXCHANGE_COUNT = 136;
inline constexpr int RECHARGE_GOLD_NUM = 137;
inline constexpr int BUY_RECHARGE_GIFT_COUNT = 138;
inline constexpr int LORD_UPGRADE_LV = 139;
inline constexpr int RELIC_EXPLORE_TIME = 140;
inline constexpr int BUILD_BUILDING_NUM = 141;
inline constexpr int BUILD_UPGRADE_NUM = 142;
inline constexpr int BUILD_LV_NUM = 143;
inline constexpr int RESOURCE_OUTPUT_REACH = 144;
inline constexpr int PROMOTE_RESOURCE_OUTPUT_COUNT = 148;
inline constexpr int UNLOCK_OUTSIDE_LAND_NUM = 149;
inline constexpr int UNLOCK_BUILDING_COUNT = 150;
inline constexpr int ATTACK_MONSTER = 151;
inline constexpr int TRAIN_ARMY_NUM = 152;
inline constexpr int ALLIANCE_HELP_COUNT = 153;
inline constexpr int ALLIANCE_DONATE_COUNT = 154;
inline constexpr int ALLIANCE_DONATE_POINT_REACH = 155;
inline constexpr int JOIN_ALLIANCE = 156;
inline constexpr int ARMY_HELP_COUNT = 157;
inline constexpr int RESOURCE_HELP_COUNT = 158;
inline constexpr int RESOURCE_HELP_NUM = 159;
inline constexpr int RESEACH_TECHNOLOGY_COUNT = 160;
inline constexpr int TECHNOLOGY_RESEACH_NUM = 161;
inline constexpr int COLLECT_RESOURCE_NUM = 162;
inline constexpr int HARVEST_RESOURCE_NUM = 168;
inline constexpr int ATTACK_PVE_COUNT = 169;
inline constexpr int ATTACK_PVE_DAILY_COUNT = 170;
// Separate from SPEED_TOOL_USE_TIME, which is 120: a branch for one doesn't match the other, so a
// change to the handling of either leaves the other as it was.
inline constexpr int SPEED_TOOL_USE_TIME1 = 246;
inline constexpr int BUILDING_POWER_REACH = 284;
inline constexpr int OPERATION = 1000;
}  // namespace gTaskTypeDef

namespace gConditionType {
// These are plain numbers to compare for equality, not bits to combine. VIP_ACTIVE is 3, yet it is
// not ITEM and VIP_LEVEL_AND_ACTIVE together, although 1 | 2 is 3.
inline constexpr int ITEM = 1;
inline constexpr int VIP_LEVEL_AND_ACTIVE = 2;
inline constexpr int VIP_ACTIVE = 3;
inline constexpr int VIP_LEVEL = 4;
inline constexpr int CASTLE_LEVEL = 5;
}  // namespace gConditionType

// When a button of the main screen is shown.
namespace gMainUiCondition {
// The numbers go up to 40 with holes at 9, 10, 11, 13, 21, 23, 29 and 30, so a table of handlers
// has to allow for conditions that have no name.
inline constexpr int castlv_lv = 1;
inline constexpr int guide_id = 2;
inline constexpr int firstRecharge = 3;
inline constexpr int privilegeGift = 4;
inline constexpr int jianghunGift = 5;
inline constexpr int inWar = 6;
inline constexpr int inOtherKing = 7;
inline constexpr int activity = 8;
inline constexpr int kingWarState = 12;
inline constexpr int quest = 14;
inline constexpr int wallborn = 15;
inline constexpr int wanted_quest = 16;
inline constexpr int treatment = 17;
// The disappear_ names have counterparts above at no fixed distance: activity is 8 and this is 18,
// but privilegeGift is 4 against 19, and jianghunGift 5 against 20. Each pair must be matched by
// name, not by adding ten.
inline constexpr int disappear_activity = 18;
inline constexpr int disappear_privilege_gift = 19;
inline constexpr int disappear_jianghun_gift = 20;
inline constexpr int chapter = 22;
inline constexpr int inWarMap = 24;
inline constexpr int build_lv = 25;
inline constexpr int build_unlock = 26;
inline constexpr int new_cowboy = 27;
inline constexpr int seven_day = 28;
inline constexpr int lord_lv = 31;
inline constexpr int completAllQuest = 32;
inline constexpr int signAll = 33;
inline constexpr int baron_missing = 34;
inline constexpr int recharge_over = 35;
inline constexpr int legendary_leader = 36;
inline constexpr int gift = 37;
inline constexpr int remains = 38;
inline constexpr int remains_gift = 39;
inline constexpr int aptoide = 40;
}  // namespace gMainUiCondition

namespace gChapterVersion {
inline constexpr int version_1 = 1;
inline constexpr int version_2 = 2;
inline constexpr int version_3 = 3;
inline constexpr int version_4 = 4;
inline constexpr int version_5 = 5;
inline constexpr int version_6 = 6;
}  // namespace gChapterVersion

namespace gCastleGiftVersion {
inline constexpr int VERSION_3 = 3;
}  // namespace gCastleGiftVersion

namespace gCastleSpeLv {
inline constexpr int LV7 = 7;
}  // namespace gCastleSpeLv

// Areas of the city.
inline constexpr int gTrainAttachArea = 6;
inline constexpr int gAllUnlockArea = 9;

// The steps at which the guides to features of the first edition begin.
namespace gGuideModuleStepCfg {
// Starting steps are at least 100 apart, so a guide that counts its steps up by one has 100
// numbers before it runs into the next: pet begins at 200400 and quest at 200500. Keep that
// distance when adding a guide.
inline constexpr int wargemPalace = 200100;
inline constexpr int remainsWar = 200200;
inline constexpr int pet = 200400;
inline constexpr int quest = 200500;
inline constexpr int wangtubaye = 200600;
// Numbering jumps here from the 200000s to 206000 and goes on in hundreds; 206900 is skipped, as
// 200300 is above.
inline constexpr int PVE_GUAJI = 206000;
inline constexpr int PVE_WEIPAI = 206100;
inline constexpr int CLOUD_PEAK = 206200;
inline constexpr int ALLIANCE_TERRITORY = 206300;
inline constexpr int ALLIANCE_BUILDING = 206400;
inline constexpr int STRONGHOLD_STUDY = 206500;
inline constexpr int STRONGHOLD_FAMOUS = 206600;
inline constexpr int WORLD_MAP_LARGE_RES = 206700;
inline constexpr int WORLD_MAP_NEUTRAL_BUILD = 206800;
inline constexpr int CARRIAGE_ESCORT = 207000;
inline constexpr int RUNE_INCREASE = 207100;
}  // namespace gGuideModuleStepCfg

namespace gPetGuideGridStatus {
inline constexpr int NOT_OPEN = 0;
inline constexpr int COUNT_DOWN = 1;
inline constexpr int WAIT_REWARD = 2;
inline constexpr int FINISH = 3;
}  // namespace gPetGuideGridStatus

// The corner in which a group of buttons is placed.
namespace gMainUIPosition {
// Not a corner, unlike the other four, so code that works out a corner's coordinates has to treat
// 0 separately.
inline constexpr int fixed = 0;
// The corners are numbered clockwise, starting at the top right. The top is therefore 1 and 4, and
// the bottom 2 and 3.
inline constexpr int right_top = 1;
inline constexpr int right_bottom = 2;
inline constexpr int left_bottom = 3;
inline constexpr int left_top = 4;
}  // namespace gMainUIPosition

namespace gMainUiArea {
inline constexpr int city = 1;
inline constexpr int world = 2;
// Equals city | world, since 1 | 2 is 3, so a bit test such as area & city accepts it, while area
// == city does not. A further area numbered 4 would not be part of it until this value became 7.
inline constexpr int all = 3;
}  // namespace gMainUiArea

namespace gMainUiState {
inline constexpr int normal = 1;
inline constexpr int manual = 2;
}  // namespace gMainUiState

namespace gMainBtnType {
inline constexpr int normal = 1;
inline constexpr int stretch = 2;
}  // namespace gMainBtnType

namespace gMainBtnEffectType {
inline constexpr int image = 1;
inline constexpr int csbNode = 2;
inline constexpr int spine = 3;
}  // namespace gMainBtnEffectType

namespace gMsgBoxCloseType {
inline constexpr int comfirm = 1;
inline constexpr int cancel = 2;
// Different from cancel: a handler that tests only for cancel (2) does not run its branch when it
// receives 3. Where both should have the same result, test for both.
inline constexpr int close = 3;
}  // namespace gMsgBoxCloseType

// How a floating message appears (gAniShowType), and what it consists of (gAniNodeType).
namespace gAniShowType {
inline constexpr int flyIn = 1;
inline constexpr int helpflyIn = 2;
}  // namespace gAniShowType

namespace gAniNodeType {
inline constexpr int pic = 1;
inline constexpr int multi_pic = 2;
inline constexpr int text = 3;
inline constexpr int help_tip = 4;
inline constexpr int text_pic = 5;
}  // namespace gAniNodeType

namespace gFLAG_TYPE {
// The flags are text, and "0" is not empty, so checking for an empty string can't tell the two
// apart. Compare with the constants instead.
inline constexpr std::string_view NO_HAVE_NEW_FLAG = "0";
inline constexpr std::string_view HAVE_NEW_FLAG = "1";
}  // namespace gFLAG_TYPE

// A marker to recognise by its text, which is the same as its name. Compare the contents and not
// the data pointers, since equal string literals need not share an address.
inline constexpr std::string_view gPopFailed = "gPopFailed";
// A compile-time constant, so it can't be switched while the program runs; changing it takes a
// rebuild of the code that includes this header.
inline constexpr bool gIsGameHeighQuality = false;

// Phases that the screens of the alliance competition show.
namespace gAllianceCompetitionViewState {
// These numbers are not those of gAllianceCompetitionState, so a server state has to go through
// gAllianceCompetitionViewMap first. Used directly, server state 1 (APPLY) would read as warmUp
// instead of signUp.
inline constexpr int warmUp = 1;
inline constexpr int signUp = 2;
// Stands for all five rounds of preparation, so the round can't be recovered from the view state.
// Keep the server's state and look it up in gACPrepareRound; for battle, use gACBattleRound.
inline constexpr int prepare = 3;
inline constexpr int battle = 4;
inline constexpr int ended = 5;
}  // namespace gAllianceCompetitionViewState

// A base plus the round gives the state: 20 + 3 is 23, PREPARE_3. In the other direction, 23 - 20
// gives round 3. The base itself is not a state, as rounds start at 1.
inline constexpr int ALLIANCE_COMPETITION_STATE_PREPARE_BASE = 20;
// Works like the base for preparation: 30 + 2 is 32, FIGHT_2. The bases are ten apart, so a tenth
// round of preparation would give 30 and an eleventh would give 31, the same as FIGHT_1.
inline constexpr int ALLIANCE_COMPETITION_STATE_FIGHT_BASE = 30;

// Phases that the server reports.
namespace gAllianceCompetitionState {
using ::ALLIANCE_COMPETITION_STATE_FIGHT_BASE;
using ::ALLIANCE_COMPETITION_STATE_PREPARE_BASE;

inline constexpr int NOT_OPEN = 0;
inline constexpr int APPLY = 1;
// Values from here to FIGHT_5 must stay equal to their base plus the round. Otherwise arithmetic
// with the bases and the round tables below would disagree about the same state.
inline constexpr int PREPARE_1 = 21;
inline constexpr int PREPARE_2 = 22;
inline constexpr int PREPARE_3 = 23;
inline constexpr int PREPARE_4 = 24;
inline constexpr int PREPARE_5 = 25;
inline constexpr int FIGHT_1 = 31;
inline constexpr int FIGHT_2 = 32;
inline constexpr int FIGHT_3 = 33;
inline constexpr int FIGHT_4 = 34;
inline constexpr int FIGHT_5 = 35;
// END and ACTIVITY_CLOSE are smaller than the states of the rounds that come before them, so the
// numbers don't follow time. A test such as state >= PREPARE_1 is false for END, since 4 is less
// than 21; use equality or the view map to find out how far the competition is.
inline constexpr int END = 4;
inline constexpr int ACTIVITY_CLOSE = 5;
}  // namespace gAllianceCompetitionState

// Folds the fourteen server states into five view states. FIGHT_3, which is 33, gives battle, 4.
// END gives warmUp, the same as NOT_OPEN, while ACTIVITY_CLOSE is the one state that gives ended.
// A new round needs its rows here as well as in its round table.
inline constexpr auto gAllianceCompetitionViewMap = definitionMap<int, int>({
    {gAllianceCompetitionState::NOT_OPEN, gAllianceCompetitionViewState::warmUp},
    {gAllianceCompetitionState::APPLY, gAllianceCompetitionViewState::signUp},
    {gAllianceCompetitionState::PREPARE_1, gAllianceCompetitionViewState::prepare},
    {gAllianceCompetitionState::PREPARE_2, gAllianceCompetitionViewState::prepare},
    {gAllianceCompetitionState::PREPARE_3, gAllianceCompetitionViewState::prepare},
    {gAllianceCompetitionState::PREPARE_4, gAllianceCompetitionViewState::prepare},
    {gAllianceCompetitionState::PREPARE_5, gAllianceCompetitionViewState::prepare},
    {gAllianceCompetitionState::FIGHT_1, gAllianceCompetitionViewState::battle},
    {gAllianceCompetitionState::FIGHT_2, gAllianceCompetitionViewState::battle},
    {gAllianceCompetitionState::FIGHT_3, gAllianceCompetitionViewState::battle},
    {gAllianceCompetitionState::FIGHT_4, gAllianceCompetitionViewState::battle},
    {gAllianceCompetitionState::FIGHT_5, gAllianceCompetitionViewState::battle},
    {gAllianceCompetitionState::END, gAllianceCompetitionViewState::warmUp},
    {gAllianceCompetitionState::ACTIVITY_CLOSE, gAllianceCompetitionViewState::ended},
});

// The round that a phase belongs to; 0 for a phase outside the rounds.
inline constexpr auto gACPrepareRound = definitionMap<int, int>({
    {gAllianceCompetitionState::PREPARE_1, 1},
    {gAllianceCompetitionState::PREPARE_2, 2},
    {gAllianceCompetitionState::PREPARE_3, 3},
    {gAllianceCompetitionState::PREPARE_4, 4},
    {gAllianceCompetitionState::PREPARE_5, 5},
});
// The counterpart of gACPrepareRound, with no keys in common: 33 has round 3 here and no row
// there, and 23 the reverse. PREPARE_3 and FIGHT_3 thus share the round number 3, and the state
// tells which half of the round it is.
inline constexpr auto gACBattleRound = definitionMap<int, int>({
    {gAllianceCompetitionState::FIGHT_1, 1},
    {gAllianceCompetitionState::FIGHT_2, 2},
    {gAllianceCompetitionState::FIGHT_3, 3},
    {gAllianceCompetitionState::FIGHT_4, 4},
    {gAllianceCompetitionState::FIGHT_5, 5},
});

// Rows of the competition's main panel.
namespace gACFunctionMap {
// Row numbers, not phases: battle is 6 and ended is 9 here, but 4 and 5 in
// gAllianceCompetitionViewState. A view state must not be used as a row number.
inline constexpr int time = 1;
inline constexpr int noAlliance = 2;
inline constexpr int sign_up = 3;
inline constexpr int team_deploymemt = 4;
inline constexpr int partake_failure = 5;
inline constexpr int battle = 6;
inline constexpr int past_battle = 7;
inline constexpr int bye = 8;
inline constexpr int ended = 9;
}  // namespace gACFunctionMap

namespace gACMainRankType {
inline constexpr int R1 = 1;
inline constexpr int R2 = 2;
inline constexpr int R3 = 3;
inline constexpr int R4 = 4;
inline constexpr int R5 = 5;
inline constexpr int R6 = 6;
}  // namespace gACMainRankType

// The three lanes of a battle.
namespace gACWarBranchType {
// Lanes count from 1, so subtract 1 to index an array of three: BOT, 3, is at index 2.
inline constexpr int TOP = 1;
inline constexpr int MID = 2;
inline constexpr int BOT = 3;
}  // namespace gACWarBranchType

// The action that a companion plays.
namespace gBeautyCondition {
inline constexpr int beauty_none = 0;
inline constexpr int beauty_enter = 1;
inline constexpr int beauty_standby = 2;
inline constexpr int beauty_up = 3;
inline constexpr int beauty_bottom = 4;
// The three div actions are consecutive, so number n is 4 + n: the third is 7.
inline constexpr int beauty_div_1 = 5;
inline constexpr int beauty_div_2 = 6;
inline constexpr int beauty_div_3 = 7;
// The gift actions are not consecutive, unlike the div ones: the first is 8, but the second and
// third are 11 and 12, with beauty_patronize and beauty_cloth between them. Adding 1 to this value
// would play beauty_patronize.
inline constexpr int beauty_gift_1 = 8;
inline constexpr int beauty_patronize = 9;
inline constexpr int beauty_cloth = 10;
inline constexpr int beauty_gift_2 = 11;
inline constexpr int beauty_gift_3 = 12;
}  // namespace gBeautyCondition

// Why the companion view refreshes.
namespace gBeautyRefreshType {
inline constexpr int divine = 1;
inline constexpr int gift = 2;
}  // namespace gBeautyRefreshType

// Conditions for earning a star in a battle.
namespace gPveStarType {
// The conditions are numbers to compare for equality. Opposites stand next to each other:
// NOT_ARMY_CLASS and ARMY_CLASS are 4 and 5, NOT_TAKE_HERO and TAKE_HERO are 6 and 7.
inline constexpr int WIN = 1;
inline constexpr int LOSE_POWER_MIN = 2;
inline constexpr int POWER_MIN = 3;
inline constexpr int NOT_ARMY_CLASS = 4;
inline constexpr int ARMY_CLASS = 5;
inline constexpr int NOT_TAKE_HERO = 6;
inline constexpr int TAKE_HERO = 7;
// Names no kind of troops, while the eight values after it, 9 to 16, each name one. A range test
// for the conditions tied to a kind of troops has to begin at 9.
inline constexpr int KILL_POWER = 8;
inline constexpr int KILL_INFANTRY_DF_POWER = 9;
inline constexpr int KILL_INFANTRY_AK_POWER = 10;
inline constexpr int KILL_CAVALRY_POWER = 11;
inline constexpr int KILL_CAVALRY_ARROW_POWER = 12;
inline constexpr int KILL_ARCHER_POWER = 13;
inline constexpr int KILL_CROSSBOW_POWER = 14;
inline constexpr int KILL_SIEGE_VEHICLES_POWER = 15;
inline constexpr int KILL_CHARISTS_POWER = 16;
}  // namespace gPveStarType

namespace gIslandPveType {
inline constexpr int main = 1;
inline constexpr int daily = 2;
}  // namespace gIslandPveType

// The cover over a stage of an island.
namespace gIslandMaskUiType {
// Three values mean locked: 1, 2 and 6. They don't form a range, since has_pass, fighting and
// begin_touch lie between them, so a test for a locked stage has to name all three.
inline constexpr int locked = 1;
inline constexpr int locked_and_show_text = 2;
inline constexpr int has_pass = 3;
inline constexpr int fighting = 4;
inline constexpr int begin_touch = 5;
inline constexpr int locked_and_show_text_with_tip = 6;
}  // namespace gIslandMaskUiType

namespace gFieldShopType {
inline constexpr int pve = 1;
inline constexpr int cowboy = 2;
}  // namespace gFieldShopType

// Filters of the rune list.
namespace gRuneOptionType {
inline constexpr int suit = 1;
inline constexpr int state = 2;
inline constexpr int quality = 3;
inline constexpr int part = 4;
}  // namespace gRuneOptionType

namespace gRuneType {
inline constexpr int heavyGunner = 1;
inline constexpr int shortShooter = 2;
inline constexpr int pistolKnight = 3;
inline constexpr int rifleKnight = 4;
inline constexpr int rifleman = 5;
inline constexpr int sniper = 6;
inline constexpr int artillery = 7;
inline constexpr int blastingCar = 8;
}  // namespace gRuneType

namespace gCardSuit {
// Suits start at 1, so an array of four needs suit - 1. Compared as numbers, diamond is below
// club, the reverse of their order in bridge.
inline constexpr int diamond = 1;
inline constexpr int club = 2;
inline constexpr int heart = 3;
inline constexpr int spade = 4;
}  // namespace gCardSuit

// States of a hand of twenty-one.
namespace gTwentyOneState {
// The values follow the course of a hand: the bet, the deal, the player's cards, the dealer's
// cards, the settlement. None is 0, so a zero-initialised state means that no hand is in progress.
inline constexpr int none = 0;
inline constexpr int bet = 1;
inline constexpr int deal = 2;
inline constexpr int hit = 3;
inline constexpr int dealer_hit = 4;
inline constexpr int settle = 5;
}  // namespace gTwentyOneState

namespace gGameResultType {
// A draw is 0, so zero can't also serve as a sign that the game has no result yet, and a plain
// truth test is true for a loss as well as for a win.
inline constexpr int draw = 0;
inline constexpr int win = 1;
inline constexpr int lose = 2;
}  // namespace gGameResultType

namespace gShopBuyLimitType {
// The numbers don't rank the limits by length: inSale, 2, lies between daily and weekly. Choose by
// equality and not by size.
inline constexpr int none = 0;
inline constexpr int daily = 1;
inline constexpr int inSale = 2;
inline constexpr int weekly = 3;
inline constexpr int month = 4;
inline constexpr int forever = 5;
}  // namespace gShopBuyLimitType

namespace gChestBoxType {
inline constexpr int gift = 1;
inline constexpr int coffee = 2;
inline constexpr int mine = 3;
inline constexpr int treasure = 4;
}  // namespace gChestBoxType

// Where an activity's item drops.
namespace gActivityDropType {
// Zero is a real source, so a drop type that was never set looks the same as KILL_MONSTER.
inline constexpr int KILL_MONSTER = 0;
inline constexpr int COLLECT_RES = 1;
inline constexpr int OUTCITY_RES = 2;
inline constexpr int TREVI_FOUNTAIN = 3;
}  // namespace gActivityDropType

// What the stamina exchange offers.
namespace gPhysicalExchangeType {
inline constexpr int buyPhysical = 1;
inline constexpr int godBeast = 2;
inline constexpr int coffeeItem = 3;
}  // namespace gPhysicalExchangeType

namespace gRescueStationType {
inline constexpr int EVERY_DAY_BOX = 1;
inline constexpr int CITY_RES = 2;
inline constexpr int WORLD_RES = 3;
inline constexpr int ITEM = 4;
inline constexpr int ARMY = 5;
inline constexpr int SYSTEM = 6;
}  // namespace gRescueStationType

namespace RED_PACKAGE_TASK_TYPE {
inline constexpr int RECHARGE_RED_PACKAGE = 1;
inline constexpr int GET_BIG_RED_PACKAGE = 2;
inline constexpr int GET_RED_PACKAGE_COUNT = 3;
}  // namespace RED_PACKAGE_TASK_TYPE

// The status of a red packet for the player.
namespace gUserRedEnvelopesStatus {
// CANNOT_GET and NOT_GET are distinct, so a test for anything but ALREADY_GET accepts both, and
// NONE too. Compare with the one status that is meant.
inline constexpr int NONE = 0;
inline constexpr int CANNOT_GET = 1;
inline constexpr int NOT_GET = 2;
inline constexpr int ALREADY_GET = 3;
}  // namespace gUserRedEnvelopesStatus

// Why an account was closed.
namespace gSealAccountType {
inline constexpr int DEFAULT = 0;
inline constexpr int SELL_RESOURCE = 1;
inline constexpr int TOO_MANY_ACCOUNTS = 2;
inline constexpr int CURSE = 3;
// Lies apart from the run of 0 to 3, so texts for the reasons should be looked up by key; an array
// indexed by this number would need 100 places for five reasons.
inline constexpr int DEVICE = 99;
}  // namespace gSealAccountType

// How a player moves to another kingdom.
namespace gMigrationChannel {
// Zero is a real channel, so a channel that was never set counts as direct.
inline constexpr int direct = 0;
inline constexpr int apply = 1;
inline constexpr int invite = 2;
}  // namespace gMigrationChannel

namespace gLegendaryRewardType {
inline constexpr int item = 1;
inline constexpr int buff = 2;
inline constexpr int res = 3;
// The absence of a reward is 4, not 0, so a plain truth test is true for it. Compare with this
// constant before using the reward's other data.
inline constexpr int NoRewards = 4;
}  // namespace gLegendaryRewardType

namespace gLegendaryReceiveType {
inline constexpr int ordinar = 1;
inline constexpr int supreme = 2;
}  // namespace gLegendaryReceiveType

namespace gBaronReceiveType {
// Not bits, unlike the values of gMainUiArea: normal | premium is 2 | 3, which is 3, and that
// means premium alone. Code for the normal part has to accept both 1 and 2, and code for the
// premium part both 1 and 3.
inline constexpr int both = 1;
inline constexpr int normal = 2;
inline constexpr int premium = 3;
}  // namespace gBaronReceiveType

// Who appraises an antique.
namespace gAntiqueParserType {
inline constexpr int self = 1;
inline constexpr int master = 2;
inline constexpr int member = 3;
}  // namespace gAntiqueParserType

// The verdict on an antique.
namespace gAntiqueParserFlag {
// Don't use the verdict as a truth value: unknown is 2 and would pass for real. Compare with this
// constant instead.
inline constexpr int real = 1;
// Zero, so a verdict that was never filled in reads as bogus and not as unknown.
inline constexpr int bogus = 0;
inline constexpr int unknown = 2;
}  // namespace gAntiqueParserFlag

namespace gAntiqueParserMethod {
inline constexpr int mateiral = 1;
inline constexpr int time = 2;
inline constexpr int technics = 3;
}  // namespace gAntiqueParserMethod

namespace gArtifactAttrSource {
inline constexpr int origin = 1;
inline constexpr int level = 2;
}  // namespace gArtifactAttrSource

// Parts of the lord's combat power.
namespace gLordPowerType {
// Shares one numbering with the single parts, which take 2 to 12. A loop that adds up the parts
// has to start at lordFc, or it would count the total in as well.
inline constexpr int totalFc = 1;
inline constexpr int lordFc = 2;
inline constexpr int armyFc = 3;
inline constexpr int buildFc = 4;
inline constexpr int techFc = 5;
inline constexpr int trapFc = 6;
inline constexpr int equipFc = 7;
inline constexpr int warGemFc = 8;
inline constexpr int heroFc = 9;
inline constexpr int princessFc = 10;
inline constexpr int artifactFc = 11;
inline constexpr int petFc = 12;
}  // namespace gLordPowerType

namespace gConquestWarType {
inline constexpr int normal = 1;
inline constexpr int strongKid = 2;
inline constexpr int gentingWar = 3;
}  // namespace gConquestWarType

namespace gProjectionType {
inline constexpr int normal = 1;
inline constexpr int dimetric = 2;
}  // namespace gProjectionType

namespace gMainSceneInvite {
inline constexpr int circus_apply = 1;
inline constexpr int circus_invite = 2;
}  // namespace gMainSceneInvite

// Rankings of the devil valley.
namespace gDV_RANK_TYPE {
// The one ranking here of persons and by points; the others rank groups by time. For those, the
// value is the number at the end of the name, so GROUP_FINISH_TIME_3 is 3.
inline constexpr int PERSON_FINISH_POINT = 0;
inline constexpr int GROUP_FINISH_TIME_1 = 1;
inline constexpr int GROUP_FINISH_TIME_2 = 2;
inline constexpr int GROUP_FINISH_TIME_3 = 3;
inline constexpr int GROUP_FINISH_TIME_4 = 4;
inline constexpr int GROUP_FINISH_TIME_5 = 5;
}  // namespace gDV_RANK_TYPE

// Limits on moving to another kingdom; cooldowns in seconds.
inline constexpr int gInviteMigrationCD = 3600;
// One hour, the same as for invitations, but a constant of its own, so either cooldown can be
// changed without touching the other.
inline constexpr int gApplyMigrationCD = 3600;
inline constexpr int gMaxApplyMigrationNum = 5;

inline constexpr int gVipToSvipValue = 3;

// Pages of the overview. The second edition calls the page about the pyramid `salon`.
namespace gPandectType {
// The page number for one edition only. Code that runs in both editions should call
// gChangePandectType::pyramid(), which returns this 1 or the 2 of salon.
inline constexpr int pyramid = 1;
}
namespace gZYMPandectType {
// The two editions' page numbers differ, so passing 1 in the second edition would not select this
// page.
inline constexpr int salon = 2;
}
namespace gChangePandectType {
// A function and not a constant, because it asks gzym() on each call. Its body is in the source
// file, so this header doesn't need to include edition.h. The result can't be used where a
// compile-time constant is required, such as a case label.
int pyramid();  // the running edition's page for the pyramid
}
