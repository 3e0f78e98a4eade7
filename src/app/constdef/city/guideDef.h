// The guides that teach new players, in both editions.
#pragma once

#include <string_view>

// A declaration is enough here because the header only returns a reference. Code that uses the
// table must include "engine/base/value.h" itself.
class Table;

// First edition. A guide may start when "MESSAGE_GUIDE_CHECK_MODULE" names its module.
namespace gGuideModule {
// Module ids are text, so compare them only for equality. Ordering them as text goes wrong from
// "10" on, because "10" sorts before "2"; convert to a number first if order matters.
inline constexpr std::string_view CG = "1";
inline constexpr std::string_view MAIN_CITY_GUIDE = "2";
inline constexpr std::string_view WORLD_GUIDE = "3";
inline constexpr std::string_view USE_ITEM_GUIDE = "4";
inline constexpr std::string_view TECH_GUIDE = "5";
inline constexpr std::string_view GENERAL_QUEST_GUIDE = "6";
inline constexpr std::string_view LORD_SKILL_GUIDE = "7";
inline constexpr std::string_view WORLD_LAYOUT = "8";
inline constexpr std::string_view ONLINE_REWARD = "9";
inline constexpr std::string_view DISCOUNT_STORE_GUIDE = "10";
inline constexpr std::string_view LOGIN_REWARD = "11";
inline constexpr std::string_view BUILD_BUILDING = "12";
inline constexpr std::string_view SMITHY = "13";
inline constexpr std::string_view FORGE_EQUIPMENT = "14";
inline constexpr std::string_view WEAR_EQUIPMENT = "15";
inline constexpr std::string_view LOTTERY = "16";
inline constexpr std::string_view MATERIAL_FACTORY = "17";
inline constexpr std::string_view SIEGE_COMBAT = "18";
inline constexpr std::string_view PET_UNLOCK = "19";
inline constexpr std::string_view PET_FEED = "20";
inline constexpr std::string_view PET_ADVANCED = "21";
inline constexpr std::string_view REVIVE_TREE = "22";
inline constexpr std::string_view AUCTION = "23";
inline constexpr std::string_view MP_OPT = "24";
inline constexpr std::string_view MP_REWARD = "25";
inline constexpr std::string_view ELITE_PALACE = "26";
inline constexpr std::string_view PYRAMID_WAR_ENTRANCE = "27";
inline constexpr std::string_view PYRAMID_WAR = "28";
inline constexpr std::string_view AUCTION_INSIDE = "29";
inline constexpr std::string_view NEW_REVIVE_TREE = "30";
inline constexpr std::string_view FORCED = "31";
// The ids skip from "31" to "34", and "37" is missing further down. A loop that counts through the
// modules has to cope with numbers that name nothing.
inline constexpr std::string_view SEARCH_MONSTER = "34";
inline constexpr std::string_view AREA_UNLOCK = "35";
inline constexpr std::string_view BUILD_SPEED_UP = "36";
inline constexpr std::string_view WISH = "38";
inline constexpr std::string_view MIRACLE_BUILDING = "39";
inline constexpr std::string_view WAR_TECH = "40";
inline constexpr std::string_view WAR_GEM = "41";
inline constexpr std::string_view CRYSTAL_MINE = "42";
inline constexpr std::string_view KINGDOM_LEVEL = "43";
inline constexpr std::string_view KINGDOM_LEVEL_SLIDE = "44";
inline constexpr std::string_view TIME_LIMIT_TASK = "45";
inline constexpr std::string_view HERO_GUIDE = "46";
inline constexpr std::string_view HERO_APPOINT_GUIDE = "47";
inline constexpr std::string_view PRINCESS_GUIDE = "48";
inline constexpr std::string_view FIELD_COLLECT = "49";
inline constexpr std::string_view KEST_PVE = "50";
inline constexpr std::string_view PVE_CHAPTER = "51";
inline constexpr std::string_view SQ_GUIDE = "52";
inline constexpr std::string_view DEVIL_VALLEY_ENTRANCE = "53";
inline constexpr std::string_view DEVIL_VALLEY = "54";
}  // namespace gGuideModule

// Steps of the first edition's guides. An id is the number of the gGuideModule times 10000, plus
// the number of the step in the module.
namespace gGuideStep {
// Example: 10100 / 10000 is 1, the CG module, and the remainder 100 is its step. Do the division
// on the number, not on the leading characters, since the module takes one digit here and two from
// module 10 on.
inline constexpr std::string_view CG_FINISH = "10100";
// The steps of a module are usually 100 apart: this module runs from 20100 to 20900 in nine steps.
// The numbers between them are free.
inline constexpr std::string_view BUILD_SAWMILL = "20100";
inline constexpr std::string_view BUILD_STABLES = "20200";
inline constexpr std::string_view BUILD_FARM = "20300";
inline constexpr std::string_view TRIAN_CAVALRY = "20400";
inline constexpr std::string_view TRIAN_CAVALRY_COMPLETE = "20500";
inline constexpr std::string_view GET_SOLDIERS = "20600";
inline constexpr std::string_view BUILD_CHARIOT_PLANT = "20700";
inline constexpr std::string_view GET_QUEST_REWARD = "20800";
inline constexpr std::string_view CLICK_GUIDE_QUEST = "20900";
// This module's three steps have no constant for completion, so code cannot assume that every
// module offers one.
inline constexpr std::string_view GIVE_TROOP = "30100";
inline constexpr std::string_view GATHER = "30200";
inline constexpr std::string_view GAIN_FARM = "30300";
inline constexpr std::string_view USE_ITME = "40100";
inline constexpr std::string_view RESEARCH = "50100";
inline constexpr std::string_view GENERAL_QUEST_COMPLETE = "60100";
inline constexpr std::string_view LORD_SKILL_COMPLETE = "70100";
inline constexpr std::string_view WORLD_LAYOUT_COMPLETE = "80100";
inline constexpr std::string_view ONLINE_REWARD_COMPLETE = "90100";
// The first id with six digits: 100100 is module 10, step 100. It differs from CG_FINISH, "10100",
// by a single zero, and as text it sorts before that id although its number is larger.
inline constexpr std::string_view REFRESH_DISCOUNT_STORE = "100100";
inline constexpr std::string_view LOGIN_REWARD_COMPLETE = "110100";
inline constexpr std::string_view BUILD_BUILDING_COMPLETE = "120100";
inline constexpr std::string_view SMITHY_COMPLETE = "130100";
inline constexpr std::string_view FORGE_EQUIPMENT_COMPLETE = "140100";
inline constexpr std::string_view WEAR_EQUIPMENT_COMPLETE = "150100";
inline constexpr std::string_view LOTTERY_COMPLETE = "160100";
inline constexpr std::string_view MATERIAL_FACTORY_COMPLETE = "170100";
inline constexpr std::string_view SIEGE_COMBAT_COMPLETE = "180100";
inline constexpr std::string_view PET_UNLOCK_COMPLETE = "190100";
inline constexpr std::string_view PET_FEED_COMPLETE = "200100";
inline constexpr std::string_view PET_ADVANCED_COMPLETE = "210100";
// Here step 100 is a stage on the way and 200 is completion. In one-step modules such as AUCTION,
// step 100 is already completion, so the step number alone does not show that a module is done.
inline constexpr std::string_view REVIVE_TREE_DEAD = "220100";
inline constexpr std::string_view REVIVE_TREE_COMPLETE = "220200";
inline constexpr std::string_view AUCTION_COMPLETE = "230100";
inline constexpr std::string_view MP_OPT_COMPLETE = "240100";
inline constexpr std::string_view MP_REWARD_COMPLETE = "250100";
inline constexpr std::string_view ELITE_PALACE_COMPLETE = "260100";
inline constexpr std::string_view PYRAMID_WAR_ENTRANCE_COMPLETE = "270100";
inline constexpr std::string_view PYRAMID_WAR_STEP_1 = "280100";
inline constexpr std::string_view PYRAMID_WAR_STEP_COMPLETE = "280200";
inline constexpr std::string_view AUCTION_INSIDE_COMPLETE = "290100";
// The same pair of steps as in REVIVE_TREE, but in module 30. The two modules have separate ids,
// so finishing 220200 is not the same as finishing 300200.
inline constexpr std::string_view NEW_REVIVE_TREE_DEAD = "300100";
inline constexpr std::string_view NEW_REVIVE_TREE_STEP_COMPLETE = "300200";
inline constexpr std::string_view FORCED_STEP_1 = "310100";
inline constexpr std::string_view FORCED_STEP_2 = "310200";
inline constexpr std::string_view FORCED_STEP_3 = "310300";
inline constexpr std::string_view FORCED_STEP_4 = "310400";
inline constexpr std::string_view FORCED_STEP_5 = "310500";
inline constexpr std::string_view FORCED_STEP_6 = "310600";
// A step between two hundreds: 310650 % 10000 is 650. Adding 100 to step 6 gives 310700, which is
// no step, so the next step cannot be found by arithmetic.
inline constexpr std::string_view FORCED_STEP_6_1 = "310650";
// Completion is 310900, not the next hundred after step 6. Compare with this constant to learn
// whether the forced guide is over.
inline constexpr std::string_view FORCED_STEP_COMPLETE = "310900";
inline constexpr std::string_view SEARCH_MONSTER_STEP_COMPLETE = "340100";
inline constexpr std::string_view AREA_UNLOCK_COMPLETE = "350100";
inline constexpr std::string_view BUILD_SPEED_UP_STEP_COMPLETE = "360100";
inline constexpr std::string_view WISH_STEP_COMPLETE = "380100";
inline constexpr std::string_view MIRACLE_BUILDING_STEP_COMPLETE = "390100";
inline constexpr std::string_view WAR_TECH_STEP_COMPLETE = "400100";
inline constexpr std::string_view WAR_GEM_STEP_COMPLETE = "410100";
inline constexpr std::string_view CRYSTAL_MINE_STEP_COMPLETE = "420100";
inline constexpr std::string_view KINGDOM_LEVEL_STEP_COMPLETE = "430100";
inline constexpr std::string_view KINGDOM_LEVEL_SLIDE_STEP_COMPLETE = "440100";
inline constexpr std::string_view TIME_LIMIT_TASK_STEP_COMPLETE = "450100";
inline constexpr std::string_view HERO_GUIDE_STEP_COMPLETE = "460100";
inline constexpr std::string_view HERO_APPOINT_GUIDE_STEP_COMPLETE = "470100";
inline constexpr std::string_view PRINCESS_GUIDE_STEP_COMPLETE = "480100";
// Sending the army comes first, and the module counts as complete only at 490200.
inline constexpr std::string_view FIELD_COLLECT_SEND_ARMY = "490100";
inline constexpr std::string_view FIELD_COLLECT_COMPLETE = "490200";
inline constexpr std::string_view KEST_PVE_COMPLETE = "500100";
inline constexpr std::string_view PVE_CHAPTER_COMPLETE = "510100";
inline constexpr std::string_view SQ_GUIDE_COMPLETE = "520100";
inline constexpr std::string_view DEVIL_VALLEY_ENTRANCE_COMPLETE = "530100";
inline constexpr std::string_view DEVIL_VALLEY_COMPLETE = "540100";
}  // namespace gGuideStep

namespace gGuideStepStatus {
// The values rise with progress, and a status left at zero reads as CLOSE.
inline constexpr int CLOSE = 0, OPEN = 1, COMPLETE = 2;
}  // namespace gGuideStepStatus

// Scenes of the opening animation. One region has scenes of its own, so pass the path through
// VornDGetGuideSceneCsbByChannel.
struct GuideStepCsb {
  // One scene for one step. Here step is a number, while gGuideStep holds text, and none of the
  // steps listed below occurs in gGuideStep. The scene views point at literals, so a row can be
  // copied without copying the path.
  int group, step;
  std::string_view scene;
};
// Rows are sorted by group, then by step, and each step appears once. Group 1 has four scenes;
// groups 2 and 3 have one each. The steps are not evenly spaced, so find a row by comparing its
// step, not by computing an index. There is no end marker; loop over the array itself.
inline constexpr GuideStepCsb gGuideStepCsb[] = {
    {1, 100400, "ccsFiles_en/OpeningAnimation/scene_003.csb"},
    {1, 100800, "ccsFiles_en/OpeningAnimation/scene_004.csb"},
    {1, 101000, "ccsFiles_en/OpeningAnimation/scene_006.csb"},
    {1, 101100, "ccsFiles_en/OpeningAnimation/scene_007.csb"},
    {2, 101800, "ccsFiles_en/OpeningAnimation/scene_009.csb"},
    {3, 103200, "ccsFiles_en/OpeningAnimation/scene_014.csb"},
};

// Second edition. A guide may start when "MESSAGE_GUIDE_CHECK_MODULE_ZYM" names its step.
namespace gGuideModuleStepCfg_zym {
// These ids do not follow the first edition's formula. 200200 / 10000 is 20, which is PET_FEED in
// gGuideModule, but here the whole number stands for TECH_GUIDE. Treat a step as a single key, and
// do not mix the ids of the two editions. They are numbers here, not text.
inline constexpr int TECH_GUIDE = 200200;
inline constexpr int LORD_SKILL_GUIDE = 200300;
inline constexpr int DISCOUNT_STORE_GUIDE = 200500;
inline constexpr int LOGIN_REWARD = 200600;
inline constexpr int ESCORT = 200900;
inline constexpr int AUCTION = 201000;
inline constexpr int AUCTION_INSIDE = 201100;
inline constexpr int MP_OPT = 201200;
inline constexpr int NEW_REVIVE_TREE = 201300;
inline constexpr int BUILD_SPEED_UP = 201400;
inline constexpr int WISH = 201500;
inline constexpr int MIRACLE_BUILDING = 201600;
inline constexpr int WAR_TECH = 201700;
inline constexpr int WAR_GEM = 201800;
inline constexpr int TIME_LIMIT_TASK = 202000;
inline constexpr int FIELD_COLLECT = 202100;
inline constexpr int SQ_GUIDE = 202300;
// The ids have gaps, here from 202300 to 203100, so an id that lies between two constants is not
// necessarily a step.
inline constexpr int PET = 203100;
inline constexpr int BLACKJACK_GUIDE = 203200;
inline constexpr int SLOT_MACHINE = 203300;
inline constexpr int DUEL_GAME = 203400;
inline constexpr int HUNT_BATTLE = 203500;
inline constexpr int PVE = 203600;
inline constexpr int WARGEM_PALACE = 203800;
inline constexpr int VIP_UNLOCK = 203900;
inline constexpr int OVERVIEW = 204000;
inline constexpr int DAILYTASK = 204100;
inline constexpr int KILLNPC = 204200;
inline constexpr int OCCUPYSTRONGHLOD = 204300;
inline constexpr int RECORDMAINUIBOTTOM = 204400;
inline constexpr int BUILDFARM = 204500;
inline constexpr int BUILDWOOD = 204600;
inline constexpr int PETBUILDINGUNLOCK = 204700;
inline constexpr int MARCHDISPATHNPC = 204800;
inline constexpr int TRAINARMYSPEEDUP = 204900;
inline constexpr int KILLNPCGOTOWORLD = 205000;
inline constexpr int NEWTRIALENTER = 205200;
inline constexpr int NEWTRIALBATTLE = 205300;
inline constexpr int PYRAMIDWARENTER = 205400;
inline constexpr int PYRAMIDWARBATTLE = 205500;
inline constexpr int MIGRATECASTLE = 205600;
inline constexpr int BOUNTYQUEST = 205700;
inline constexpr int WANGTUBAYE = 205900;
inline constexpr int PVE_GUAJI = 206000;
inline constexpr int PVE_WEIPAI = 206100;
inline constexpr int MERITQUEST = 206200;
inline constexpr int ALLIANCE_TERRITORY = 206300;
inline constexpr int ALLIANCE_BUILDING = 206400;
inline constexpr int STRONGHOLD_STUDY = 206500;
inline constexpr int STRONGHOLD_FAMOUS = 206600;
inline constexpr int WORLD_MAP_LARGE_RES = 206700;
inline constexpr int WORLD_MAP_NEUTRAL_BUILD = 206800;
// HERO_DISPATCH_2 is 208000, not the next id. A range from this step to that one would also take
// in BATTLE_BAR, UPGRADE_MILITARY_TENT and UPGRADE_CASTLE, so name the two steps separately.
inline constexpr int HERO_DISPATCH = 207100;
inline constexpr int BATTLE_BAR = 207700;
inline constexpr int UPGRADE_MILITARY_TENT = 207800;
inline constexpr int UPGRADE_CASTLE = 207900;
inline constexpr int HERO_DISPATCH_2 = 208000;
inline constexpr int COLLECT_WORLD_RESOURCE = 208100;
inline constexpr int UPGRADE_DRILL_GROUDS = 208200;
// The three stages are evenly spaced, so stage n is 208200 + n * 100; stage 3 gives 208500.
// MERITQUEST itself, 206200, lies outside this run.
inline constexpr int MERITQUEST_STAGE_1 = 208300;
inline constexpr int MERITQUEST_STAGE_2 = 208400;
inline constexpr int MERITQUEST_STAGE_3 = 208500;
inline constexpr int PET_PIECE_GET = 208600;
inline constexpr int JUMP_TO_PET_PIECES_BUTTON = 208800;
inline constexpr int PET_BUILD_GUIDE = 208900;
inline constexpr int PET_BUILDING_ENTANCE_GUIDE = 209000;
inline constexpr int ALLIANCE_HELP = 209100;
inline constexpr int BATTLE_GUIDE_TALK = 209200;
inline constexpr int BATTLE_GUIDE_TALK_2 = 209300;
inline constexpr int CASTLE_CLICK_FREE_TIME = 209800;
// This id is repeated as a bare number in gGuideShowChapterTaskLight at the end of the file, and
// so are 210400 and 212800. Changing one of them here without changing it there would take the
// highlight away from the step.
inline constexpr int DEMOLISH_CHANGKU_FEIXU = 209900;
// The chapter steps are unevenly spaced: chapter 1 is 210000, chapter 2 is 210700 and chapter 3 is
// 211000. A chapter's number cannot be computed from its id. All nine chapter steps also stand as
// bare numbers in gGuideShowChapterTaskLight, where the last three run backwards, from chapter 9
// to chapter 7. Keep both places the same.
inline constexpr int RECEIVE_CHAPTER_1 = 210000;
// The first edition has the same number as text: "210100" is PET_ADVANCED_COMPLETE in gGuideStep.
// Progress stored without its edition would confuse the two steps.
inline constexpr int DEMOLISH_SPECIFY_STONE = 210100;
inline constexpr int MY_HOMEPAGE = 210200;
inline constexpr int WORLD_MAP_FINGER_SCALE = 210300;
inline constexpr int NO_HERO_DISPATCH = 210400;
inline constexpr int SHOW_GET_XIAOEN = 210500;
inline constexpr int SHOW_SCENE_02 = 210600;
inline constexpr int RECEIVE_CHAPTER_2 = 210700;
inline constexpr int JIUYUAN_TALK = 210800;
inline constexpr int ATTACK_ARMY_TALK = 210900;
inline constexpr int RECEIVE_CHAPTER_3 = 211000;
inline constexpr int ATTACK_ARMY_TALK_WUQIDIAN = 211200;
inline constexpr int RECEIVE_CHAPTER_4 = 211300;
inline constexpr int COLLECT_SOLIDER_VER5 = 211400;
inline constexpr int BUILD_HOSPTITAL_TENT_VER5 = 211500;
inline constexpr int ATTACK_ARMY_TALK_QINGBAOZHAN = 211600;
inline constexpr int RECEIVE_CHAPTER_5 = 211700;
inline constexpr int REPAIR_QINGBAOZHAN = 211800;
inline constexpr int RECEIVE_CHAPTER_6 = 211900;
inline constexpr int RECEIVE_TANSUO_SHEJIYUAN_REWARD = 212000;
inline constexpr int RECEIVE_CHAPTER_7 = 212100;
inline constexpr int REPAIR_QIBINGYING = 212200;
inline constexpr int RECEIVE_CHAPTER_8 = 212300;
inline constexpr int RECEIVE_CHAPTER_9 = 212400;
inline constexpr int RECEIVE_TRAIN_REWARD = 212500;
inline constexpr int REPAIR_COLLEGE = 212600;
inline constexpr int REPAIR_GANGSHAO = 212700;
// Although its id is higher than that of any chapter step, this step comes third in
// gGuideShowChapterTaskLight. The order there is that of the list, not of the numbers, so do not
// sort it.
inline constexpr int RECEIVE_TASK_WAREHOUSE = 212800;
inline constexpr int PET_GUIDE_FEED_TEN = 212900;
inline constexpr int CASTLE_UP_4TO5 = 213000;
inline constexpr int FORGE_EQUIPMENT = 213100;
inline constexpr int RUNE_EQUIPMENT = 213200;
inline constexpr int ARENA = 213300;
inline constexpr int GARRISON = 213400;
inline constexpr int HELP_TRAIN = 213500;
inline constexpr int RESCUE_STATION = 213600;
inline constexpr int FISH_GAME_GUIDE_BEGIN = 214100;
inline constexpr int FISH_GAME_GUIDE_REWARD = 214200;
inline constexpr int REMAINSWAR_OUTSIDE = 214300;
inline constexpr int REMAINSWAR_INSIDE = 214400;
// This step and the next differ by 1, not by 100. Dividing by 100 to shorten an id would merge
// them, since both give 2300.
inline constexpr int HERO_UPGRADE_TASK = 230000;
inline constexpr int HERO_UPGRADE_SKILL_TASK = 230001;
// The two defeat steps stand far above the other ids. Code that takes the highest id as the end of
// the guide would land on them.
inline constexpr int CITY_EVENT_BATTLE_DEFEAT_1 = 900000;
inline constexpr int CITY_EVENT_BATTLE_DEFEAT_2 = 900100;
}  // namespace gGuideModuleStepCfg_zym

// What the second edition's guide preloads at a step.
struct GuideStepCsbZym {
  // One resource that a step needs. Unlike GuideStepCsb, a step may have many rows, so a search
  // must go on after the first match. The name has neither the "ccsFiles_en/" folder nor the
  // ".csb" ending that GuideStepCsb::scene includes, so the two fields are not interchangeable as
  // paths.
  int group, step;
  std::string_view name;
  // A loop that simply ran num times would load nothing for a row with 0; take at least one.
  int num;  // the number of copies; 0 if one is enough
};
// Rows with the same step stand together, in rising order of step. The load is very uneven. The
// three steps of group 1 need ten single items, seven of them at 300400. Step 303000 alone has
// sixteen rows: the counts add up to 131, and its six rows with 0 add one each, so 137 copies in
// all. Names ending in _m and _f come in pairs, so a new figure of this kind needs both rows.
// These steps are not in gGuideModuleStepCfg_zym.
inline constexpr GuideStepCsbZym gGuideStepCsb_zym[] = {
    {1, 300300, "scene_new_01", 0},
    {1, 300400, "scene_new_02", 0},
    {1, 300400, "node_character", 0},
    {1, 300400, "npc/npc_start_2_m", 0},
    {1, 300400, "npc/npc_start_2_f", 0},
    {1, 300400, "npc/npc_gallop_2_f", 0},
    {1, 300400, "npc/npc_gallop_2_m", 0},
    {1, 300400, "hero/horse_idle_2", 0},
    {1, 302500, "npc/npc_walk_1_f", 0},
    {1, 302500, "npc/npc_walk_1_m", 0},
    {2, 303000, "scene_010", 0},
    {2, 303000, "dilei_1", 0},
    {2, 303000, "bandit/bandit_die_2", 10},
    {2, 303000, "bandit/bandit_shoot_2", 8},
    {2, 303000, "deserter/deserter_die_2", 43},
    {2, 303000, "deserter/deserter_shoot_2", 39},
    {2, 303000, "fatman/fatman_die_2", 4},
    {2, 303000, "fatman/fatman_shoot_2", 4},
    {2, 303000, "hero/hero_shoot_1_m", 0},
    {2, 303000, "hero/hero_shoot_1_f", 0},
    {2, 303000, "npc/npc_shoot_1_f", 0},
    {2, 303000, "npc/npc_shoot_1_m", 0},
    {2, 303000, "soldier/soldier01_die01_1", 6},
    {2, 303000, "soldier/soldier01_die02_1", 6},
    {2, 303000, "soldier/soldier02_die01_1", 5},
    {2, 303000, "soldier/soldier02_shoot_1", 6},
};

namespace gGuideVersionDef_zym {
// Each value equals the digit in its name, so a version that was never set reads as version_0.
inline constexpr int version_0 = 0, version_1 = 1, version_2 = 2, version_3 = 3, version_4 = 4;
}  // namespace gGuideVersionDef_zym

// Steps of the second edition that highlight the chapter task, in this order.
inline constexpr int gGuideShowChapterTaskLight[] = {
    210000, 209900, 212800, 210400, 210700, 211000, 211300, 211700, 211900, 212400, 212300, 212100};

// The first call creates the table, and every call returns the same one, which lasts until the
// program ends. Bind the result to a reference, as in auto& cache; a plain auto would construct a
// second Table object. What is put in stays until someone removes it, so a finished guide does not
// empty the cache by itself.
Table& gGuideCsbNodeCache();
