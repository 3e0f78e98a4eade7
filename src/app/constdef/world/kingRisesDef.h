// The rise of a new king, the seven-day activities and the level of a kingdom.
#pragma once

#include <string_view>

namespace gKingRisesTaskStatus {
// Completion is spread over two values, 2 and 3. A test such as "at least TASK_STATUS_COMPLETE"
// would also take in TASK_STATUS_TIME_OUT, which is 4.
inline constexpr int TASK_STATUS_DOING = 1, TASK_STATUS_COMPLETE = 2, TASK_STATUS_COMPLETE_DONE = 3,
                     TASK_STATUS_TIME_OUT = 4;
}  // namespace gKingRisesTaskStatus

namespace gKingRisesActivityStatus {
// CLOSE is 1, not 0, so a status must be compared by name; used as a truth value, a closed
// activity would count as true.
inline constexpr int CLOSE = 1, PREPARE = 2, OPEN = 3, CALCULATE = 4;
}  // namespace gKingRisesActivityStatus

namespace gSevenDayActivityType {
inline constexpr int HERO_CHALLEBGE = 1, WINTERTRIAL = 2, GULBENFESTIVAl = 3;
}  // namespace gSevenDayActivityType

namespace gNewSevenDayActivityType {
// Numbered apart from gSevenDayActivityType: 1 is FULL_MOON_CELEBRATION here but HERO_CHALLEBGE
// there. A bare number does not tell which of the two lists it belongs to.
inline constexpr int FULL_MOON_CELEBRATION = 1, AUTUMN_DAY = 2, ANNIVERSARY_CELEBRATION = 3,
                     CHRISTMAS = 4, ROSE = 5, BARBECUE = 6;
}  // namespace gNewSevenDayActivityType

// What a task asks for.
namespace gKingRisesConditionTypeDef {
inline constexpr int LOGIN_DAY = 1;
inline constexpr int BUILD_BUILDDING = 2;
inline constexpr int BUILD_UPGRADE = 3;
inline constexpr int ATTACK_MONSTER_LEV = 4;
inline constexpr int ATTACK_MONSTER_TIMES = 5;
inline constexpr int TRAIN_SOLDIER = 6;
inline constexpr int ALLIANCE_HELP = 7;
inline constexpr int CITY_RESOURCE = 8;
inline constexpr int RESEARCH_TIMES = 9;
inline constexpr int PET_AMOUNT = 10;
inline constexpr int PET_FEED_TIMES = 11;
inline constexpr int PET_LEVEL = 12;
inline constexpr int DISCOUNT_STORE = 13;
inline constexpr int WISH_RESOURCE = 14;
inline constexpr int COLLECT_RESOURCE = 15;
inline constexpr int FIGHTING = 16;
inline constexpr int HERO_TRIAL = 17;
inline constexpr int ALLIANCE_DONATE = 18;
inline constexpr int USE_SPEED_UP = 19;
inline constexpr int EXERT_TIREDNESS = 20;
inline constexpr int WIN_SIEGE_BATTLE = 21;
inline constexpr int TRAIN_UPLEV_SOLDIER = 22;
inline constexpr int PYRAMID = 23;
inline constexpr int ESCORT_TIMES = 24;
inline constexpr int ESCORT_PLUNDER = 25;
inline constexpr int MONSTERPALACE_KILL = 26;
inline constexpr int BUILD_UPGRADE_RESOURCE = 27;
inline constexpr int EQUIPMENT_STRENGTHEN = 28;
inline constexpr int EQUIPMENT_REFINE = 29;
// The numbers jump from 29 to 102, and 103 to 105, 108 and 109 have no name. The values therefore
// cannot be looped over as one range or used as indexes into a compact array.
inline constexpr int HERO_LV = 102;
inline constexpr int ATTACK_POINT = 106;
inline constexpr int OCCUPIED_POINT = 107;
inline constexpr int HERO_SUPER_ENLIST_COUNT = 110;
inline constexpr int UPGRADE_HERO_STAR_COUNT = 111;
}  // namespace gKingRisesConditionTypeDef

// Groups of tasks.
namespace gKingRisesFormType {
// Group ids rise in steps of 100, so (id - 4105100) / 100 gives a position from 0 to 14. Some
// names also occur in gKingRisesConditionTypeDef with other values: LOGIN_DAY is 4105100 here and
// 1 there. Both are plain int, so the compiler will not catch a mix-up.
inline constexpr int LOGIN_DAY = 4105100;
inline constexpr int CASTLE_UPGRADE = 4105200;
inline constexpr int KILL_MONSTER = 4105300;
inline constexpr int ARMY_EQUIP_UPGRADE = 4105400;
inline constexpr int TRAIN_SOLDIER = 4105500;
inline constexpr int ALLIANCE_HELP = 4105600;
inline constexpr int RESOURCE_FIND = 4105700;
inline constexpr int TECH_RESEARCH = 4105800;
inline constexpr int PET_FEED = 4105900;
// The step of 100 carries into the thousands here: 4105900 is followed by 4106000, at position 9.
// Code must not expect a shared prefix of 4105.
inline constexpr int TRADE_BUSINESS = 4106000;
inline constexpr int RESOURCE_COLLECT = 4106100;
inline constexpr int POWERFUL = 4106200;
inline constexpr int HELP_EACH = 4106300;
inline constexpr int BETHEONE = 4106400;
inline constexpr int WORLD_BATTLE = 4106500;
}  // namespace gKingRisesFormType

namespace gKingdomLevelExpSource {
// Normal and elite soldiers are separate sources, so a check for training as a whole has to test
// both 4 and 5.
inline constexpr int COLLECT_RES = 1, USE_GOLD = 2, KILL_MONSTER = 3, TRAIN_NORMAL_SOLDIER = 4,
                     TRAIN_ELITE_SOLDIER = 5, BUILD = 6, RESEARCH_TECHNOLOGY = 7;
}  // namespace gKingdomLevelExpSource

namespace gKingdomLevelLogType {
inline constexpr int LOG_EVENTS = 1, LOG_HISTORY = 2;
}  // namespace gKingdomLevelLogType

inline constexpr int NEW_KING_RISES_AWARD_BOX = 706201;  // item
inline constexpr int NEW_KING_RISES_SHOP_WEIGHTS = 999;
// The text is the key, not the identifier. It must stay different from
// QUEUE_KEY_NEW_KING_RISES_CLOSE, or both kinds of entry would land under one key.
inline constexpr std::string_view QUEUE_KEY_NEW_KING_RISES_REWARD =
    "QUEUE_KEY_NEW_KING_RISES_REWARD";
inline constexpr std::string_view QUEUE_KEY_NEW_KING_RISES_CLOSE = "QUEUE_KEY_NEW_KING_RISES_CLOSE";
