// Timed activities and events: ids, states and kinds.
#pragma once

#include <string>
#include <string_view>

#include "app/constdef/edition.h"

// Ids of the timed activities, under which the schedule keeps their states and times. The ids from
// 9000000 to 9000999 belong to the common events of the configuration.
namespace gActivityTimeActivityID {
// Sorted by name and numbered without gaps up to 9001072. Since the schedule finds its entries by
// these numbers, a new activity needs a free number: moving the later ones up to keep the order
// would make existing numbers mean other activities.
inline constexpr int ABC_CLUB = 9001001;
inline constexpr int ACTIVITY_GOD_BEAST = 9001002;
inline constexpr int ALLIANCE_COMPETITION = 9001003;
inline constexpr int ALLIANCE_MOBILIZATION_ACTIVITY = 9001004;
inline constexpr int ARENA_ACTIVITY = 9001005;
// This and the next id are separate entries, so the schedule can hold different states and times
// for the two.
inline constexpr int BACK_GOLD_ACTIVITY_COST = 9001006;
inline constexpr int BACK_GOLD_ACTIVITY_RECEIVE = 9001007;
// `gBossType2ActivityId` returns this for `gBossType::boss`.
inline constexpr int BOSS = 9001008;
inline constexpr int BUMPER_ALL = 9001009;
inline constexpr int BUMPER_TREVIFOUNTAIN = 9001010;
inline constexpr int CASTLE_UPGRADE_ACTIVITY = 9001011;
inline constexpr int CIRCUS_TROUPE = 9001012;
inline constexpr int CLICK_PRAISE = 9001013;
inline constexpr int COLLECT_WORDS_ACTIVITY = 9001014;
inline constexpr int CONTINUE_RECHARGE = 9001015;
inline constexpr int CRAZY_GET_POINT_ACTIVITY = 9001016;
// The three daily goals have an id each, so code that handles them all has to check all three.
inline constexpr int DAILY_GOALS_COLL_RES = 9001017;
inline constexpr int DAILY_GOALS_KILL_NPC = 9001018;
inline constexpr int DAILY_GOALS_TRAIN_ARMY = 9001019;
inline constexpr int DEVELOP_ARMAMENT_ACTIVITY = 9001020;
inline constexpr int DEVIL_VALLEY_ACTIVITY = 9001021;
inline constexpr int DRAW_CARD_ACTIVITY = 9001022;
inline constexpr int ESCORT = 9001023;
inline constexpr int EXCHANGE_MALL = 9001024;
inline constexpr int FAMOUS_CITY = 9001025;
inline constexpr int FLOWER_ACTIVITY_RANK = 9001026;
inline constexpr int GORGEOUS_CASTLE_ACTIVITY = 9001027;
inline constexpr int GROUP_BUY = 9001028;
inline constexpr int GROWUPFUND = 9001029;
// Shared by four kinds of boss, `heroBattleBoss1` to `heroBattleBoss4`, so the id alone doesn't
// tell which one is meant.
inline constexpr int HERO_BATTLE_BOSS = 9001030;
inline constexpr int HERO_SHARE = 9001031;
inline constexpr int IOS_RANK = 9001032;
inline constexpr int KILL_MONSTER_RANK = 9001033;
inline constexpr int KINGDOM_BATTLE = 9001034;
inline constexpr int KINGSECRET = 9001035;
inline constexpr int KING_GROUP_BUY_ACTIVITY = 9001036;
inline constexpr int KING_RETURN_ACTIVITY = 9001037;
inline constexpr int LEGEND_HERO_ACTIVITY = 9001038;
inline constexpr int LEGEND_LORD = 9001039;
inline constexpr int LUCKYDAY_ACTIVITY = 9001040;
inline constexpr int MADELEINE_LOTTERY_ACTIVITY = 9001041;
inline constexpr int MONSTERPALACE_ACTIVITY = 9001042;
inline constexpr int MOSTSTRONG_KINGDOM = 9001043;
// Not to be confused with the similar names that follow: the three ids with `RISES` in them are
// different activities to the schedule.
inline constexpr int NEW_KING_RISES_ACTIVITY = 9001044;
inline constexpr int NEW_KING_RISES_ACTIVITY_NORMAL = 9001045;
inline constexpr int NEW_NEWKING_RISES_ACTIVITY = 9001046;
inline constexpr int NOVICE_GIFT_ACTIVITY = 9001047;
inline constexpr int OUTSTANDING = 9001048;
inline constexpr int PERSON_LIMITED_TIME_ACTIVITY = 9001049;
inline constexpr int PICK_LIGHT = 9001050;
inline constexpr int PYRAMIDACTIVITY = 9001051;
inline constexpr int PYRAMID_WAR = 9001052;
inline constexpr int RECHARGE_ALLIANCE_ACTIVITY = 9001053;
inline constexpr int REDEMPTION_MALL = 9001054;
inline constexpr int RED_PACKAGE_ACTIVITY = 9001055;
inline constexpr int ROME_ACTIVITY = 9001056;
inline constexpr int ROSE_GARDEN = 9001057;
inline constexpr int SALESROOM_ACTIVITY = 9001058;
inline constexpr int SEA_WAR_ACT = 9001059;
inline constexpr int SERVER_EXP_DOUBLE_ACTIVITY = 9001060;
inline constexpr int SEVENDAY_RECHARGE_ACTIVITY = 9001061;
inline constexpr int SIEGE_COMBAT = 9001062;
inline constexpr int SIGN_REWARD_ACTIVITY = 9001063;
inline constexpr int SKYDROPGIFT = 9001064;
inline constexpr int SNATCH_ACTIVITY = 9001065;
inline constexpr int START_WORK_REAWARD = 9001066;
inline constexpr int STRENGTH_OF_WAR = 9001067;
inline constexpr int STRONGEST_LORD = 9001068;
inline constexpr int STUFF_WORKSHOP_ACTIVITY = 9001069;
inline constexpr int TREASUREBOWL_ACTIVITY = 9001070;
inline constexpr int TREASURE_MASTER = 9001071;
// The highest number in use. 9001073 is the next free one, and the range can grow until 9002001,
// where the activity centre's own entries begin.
inline constexpr int WORLDCUP_SIEGE_COMBAT = 9001072;
}  // namespace gActivityTimeActivityID

// Ids of entries that the activity centre only displays; there are none.
namespace gActivityShowActivityID {}

// Entries of the activity centre: all timed activities, all entries that are only displayed, and
// the ones listed here.
namespace gACtivityCenterUIEnum {
using namespace gActivityTimeActivityID;
using namespace gActivityShowActivityID;
// These start above the timed ids, so that no two entries of the combined list are equal. The
// using directives make `gACtivityCenterUIEnum::BOSS` mean 9001008; a constant declared here under
// the same name would hide the timed one without an error.
inline constexpr int CUMU_ACTIVITY = 9002001, HERO_TRIAL = 9002002, PYRAMID_BATTLE = 9002003,
                     SURPRISED_DROP = 9002004, BATTLE_HUB = 9002005, DAILY_LOGIN = 9002006,
                     MOBILIZATION_QUESTS = 9002007;
}  // namespace gACtivityCenterUIEnum

// States of activities. Some activities number their states differently, as the following
// namespaces show.
namespace gActivityState {
// 0 is none of these states, so a state that is still 0 matches neither `CLOSE` nor `OPEN`.
inline constexpr int CLOSE = 1, PREPARE = 2, OPEN = 3;
}  // namespace gActivityState

namespace gH5ActivityState {
// The first three agree with `gActivityState`; only `BALANCE` is added.
inline constexpr int CLOSE = 1, PREPARE = 2, OPEN = 3, BALANCE = 4;
}  // namespace gH5ActivityState

namespace gCustomAtyState {
// 2 and 3 agree with `gActivityState`, but an ended activity is 5 or 6 here and not 1. Code that
// asks whether it is over has to test both.
inline constexpr int none = 1, prepare = 2, open = 3, settle = 4, over = 5, force_over = 6;
}  // namespace gCustomAtyState

namespace gGodBeastStatus {
// Agrees with `gActivityState` up to 3. 4 stands for `LOCK` here, but for `BALANCE` in
// `gH5ActivityState`.
inline constexpr int CLOSE = 1, PREPARE = 2, OPEN = 3, LOCK = 4;
}  // namespace gGodBeastStatus

namespace gStrongKidState {
// Counts from 0 and puts `MATCH` at 1, so a comparison with `gActivityState::CLOSE` would take the
// matching stage for a closed activity. `PREPARE` and `OPEN` have the usual numbers.
inline constexpr int CLOSE = 0, MATCH = 1, PREPARE = 2, OPEN = 3;
}  // namespace gStrongKidState

namespace gTroyTreasureStatus {
// `prepare` and `open` are one lower than in `gActivityState`, whose `PREPARE` equals `open` here.
// An activity that isn't running can be `none` at one end or `close` at the other.
inline constexpr int none = 0, prepare = 1, open = 2, settle = 3, close = 4;
}  // namespace gTroyTreasureStatus

namespace gKingdomGuradianStatus {
// There is no open state: 3, which is `OPEN` in `gActivityState`, is the `sign` stage here, and
// `vote` follows it.
inline constexpr int close = 1, preheat = 2, sign = 3, vote = 4;
}  // namespace gKingdomGuradianStatus

namespace gResurrectionActivityState {
// With no stage of preparation, `OPEN` moves down to 2, the number of `PREPARE` in
// `gActivityState`.
inline constexpr int CLOSE = 1, OPEN = 2;
}  // namespace gResurrectionActivityState

namespace gLifeWaterActivityState {
inline constexpr int CLOSE = 1, OPEN = 2;
}  // namespace gLifeWaterActivityState

// States of the legend lord's war.
namespace ACTIVITY_STATE {
// The numbers follow the same course as in `gTroyTreasureStatus`: 0 before anything starts, 2
// while it runs and 4 at the end.
inline constexpr int NONE = 0, PREPARE = 1, ACTIVE = 2, SETTLE = 3, FINISH = 4;
}  // namespace ACTIVITY_STATE

namespace gGroupBuyActivityState {
// The other way round from the two-state namespaces around it: here 1 is open and 2 is closed.
// Testing against `gSnatchActivityState`, for instance, would turn the meaning over.
inline constexpr int OPEN = 1, CLOSE = 2;
}  // namespace gGroupBuyActivityState

namespace gSnatchActivityState {
inline constexpr int CLOSE = 1, OPEN = 2;
}  // namespace gSnatchActivityState

namespace gRomeActivityState {
inline constexpr int CLOSE = 1, OPEN = 2;
}  // namespace gRomeActivityState

namespace gAllianceRomeActivityState {
// 1 and 2 correspond to `CLOSE` and `OPEN` in `gRomeActivityState`, but an activity that has ended
// is 3 here instead of going back to 1.
inline constexpr int NOT_OPEN = 1, RUNNING = 2, FINISH = 3;
}  // namespace gAllianceRomeActivityState

// Activities that add up what a player buys (odd numbers) or spends (even numbers).
namespace gCumuActivityType {
// Three pairs, one without a platform, one for iOS and one for Android. In each, spending is the
// number of buying plus 1, so a further pair has to begin with an odd number, such as 7.
inline constexpr int CUMURECHARGE = 1, CUMUCONSUM = 2, IOS_CUMURECHARGE = 3, IOS_CUMUCONSUM = 4,
                     ANDROID_CUMURECHARGE = 5, ANDROID_CUMUCONSUM = 6;
}  // namespace gCumuActivityType

namespace gBossType {
// The four hero battle bosses must keep consecutive numbers, because `gBossType2ActivityId` tests
// them as a range from the first to the last. 2, 3 and 8 have no name here.
inline constexpr int boss = 1, heroBattleBoss1 = 4, heroBattleBoss2 = 5, heroBattleBoss3 = 6,
                     heroBattleBoss4 = 7, pirateStronghold = 9, wildCattleRider = 10;
}  // namespace gBossType

// The activity that a boss belongs to; 0 for a boss without an activity.
constexpr int gBossType2ActivityId(int bossType) {
  if (bossType == gBossType::boss) return gActivityTimeActivityID::BOSS;
  // Types 4 to 7 all lead to the same activity, 9001030.
  if (bossType >= gBossType::heroBattleBoss1 && bossType <= gBossType::heroBattleBoss4)
    return gActivityTimeActivityID::HERO_BATTLE_BOSS;
  // `pirateStronghold` and `wildCattleRider` end up here, as does a number without a name. 0 isn't
  // an id of any activity above, so callers can test for it.
  return 0;
}

// What the lucky day makes cheaper.
namespace gLuckyDayActivityEffectType {
inline constexpr int BUILD_UPGRADE = 1, TECHNOLOGY_RESEARCH = 2, TRAIN_SOLDIERS = 3;
}  // namespace gLuckyDayActivityEffectType

// Activities whose stages are reached with points.
namespace gActivityID {
// A range of its own, apart from the ids in `gActivityTimeActivityID`, so the two kinds can't be
// exchanged. `KILL_ENEMY` stands apart at 7010 and has its own rate in `GetPointRewardGold`.
inline constexpr int COLLECT_RESOURCE = 7001, KILL_MONSTER = 7002, TRAIN_ARMY = 7003,
                     PROMOTE_POWER = 7004, CITY_DEVELOP = 7005, KILL_ENEMY = 7010;
}  // namespace gActivityID

namespace gActivitySequenceID {
inline constexpr int FIRST = 1, SECOND = 2;
}  // namespace gActivitySequenceID

namespace gActivityRankType {
inline constexpr int STAGE_RANK = 1, TOTAL_RANK = 2;
}  // namespace gActivityRankType

// The gold awarded for a stage of a point activity.
constexpr int GetPointRewardGold(int stageCityLv, int baseGold, int activityID = 0) {
  // At level 5 with a base of 100, this gives 5 * 10 + 100 = 150, and 5 * 30 + 100 = 250 for
  // `KILL_ENEMY`. Without an `activityID`, the default 0 takes the lower rate.
  return stageCityLv * (activityID == gActivityID::KILL_ENEMY ? 30 : 10) + baseGold;
}

inline int GetPointRewardNeedPoint(int stageCityLv, int basePoint) {
  // Here the level multiplies the base, while in `GetPointRewardGold` the base is added. Level 5
  // with a base of 1000 needs 5000 points, or 205000 if `gzym()` holds, as the extra is added once
  // and not per level.
  return stageCityLv * basePoint + (gzym() ? 200000 : 0);
}

// Types of activity: first gifts and sales, then the themed activities.
namespace gActivityType {
// 0 is a real type here, so it can't serve as a mark for "no type", and a type that was never set
// would look like this one.
inline constexpr int LUCK_GIFT = 0;
inline constexpr int VALUE_MONTH_GOOD = 1;
inline constexpr int HOT_SELL = 2;
inline constexpr int STRATEGIC_SUPPLIES = 3;
inline constexpr int WAR_REPLY = 4;
inline constexpr int WORLD_HEGEMONY = 5;
inline constexpr int LEGEND_ALLIANCE = 6;
inline constexpr int LORD_EQUIP = 7;
inline constexpr int RAMADAN_ACTIVITY = 8;
inline constexpr int HOLIDAY_ACTIVITY = 9;
inline constexpr int NOBLE_MOON = 10;
inline constexpr int WARLV_BADGE = 11;
inline constexpr int LOVE_GOLD = 12;
inline constexpr int PUSH_LUCKY = 13;
inline constexpr int VIP_LUCKY = 14;
inline constexpr int ANNIVERSARY_ACTIVITY = 15;
inline constexpr int SUBSCRIPTION_GIFT = 16;
inline constexpr int GOOGLE_GIFT = 17;
inline constexpr int LIFETREE_GIFT = 18;
inline constexpr int BIRTHDAY_GIFT = 19;
inline constexpr int IHAVEADREAM_GIFT = 20;
inline constexpr int VALENTINE_GIFT = 21;
inline constexpr int FESTIVAL_GIFT = 22;
inline constexpr int ZAIN_GIFT = 23;
inline constexpr int THANKSGIVING_GIFT = 24;
inline constexpr int CONTINUE_GIFT = 25;
inline constexpr int GLOBAL_LIMIT = 26;
inline constexpr int RAMADAN_GIFT = 27;
inline constexpr int PET_COMMON = 28;
inline constexpr int SECOND_GIFT = 29;
inline constexpr int SECOND_BOX = 30;
// The themed activities start at 10001, which leaves room for new gifts after 30.
inline constexpr int CITE_LOVER = 10001;
inline constexpr int CITE_CLOVER = 10002;
inline constexpr int CITE_PISCES = 10003;
// 10004 has no name, so a loop from the first themed type to the last meets a number that isn't
// listed.
inline constexpr int CITE_TAURUA = 10005;
inline constexpr int CITE_GEMINI = 10006;
inline constexpr int CITE_RAMADAN = 10007;
inline constexpr int CITE_LEOPARD = 10008;
inline constexpr int CITE_HAWK = 10009;
inline constexpr int CITE_CAMEL = 10010;
inline constexpr int CITE_WOLF = 10011;
inline constexpr int CITE_LION = 10012;
inline constexpr int CITE_PET = 10013;
inline constexpr int CITE_LIFEWATER = 10014;
inline constexpr int CITE_TRAVEL = 10015;
inline constexpr int CITE_CHOCOLATE = 10016;
inline constexpr int CITE_MUSIC = 10017;
inline constexpr int CITE_CORBAN_1 = 10018;
inline constexpr int CITE_CORBAN_2 = 10019;
inline constexpr int CITE_VIRGO = 10020;
inline constexpr int CITE_LIBRA = 10021;
inline constexpr int CITE_AUTUMNALEQUINOX = 10022;
inline constexpr int CITE_BACKSCHOOL = 10023;
inline constexpr int CITE_SMILE = 10024;
inline constexpr int CITE_SWEETY = 10025;
inline constexpr int CITE_DIFFERENT = 10026;
inline constexpr int CITE_HALLOWEEN = 10027;
inline constexpr int CITE_NOTHINGDAY = 10028;
inline constexpr int CITE_THROUGHER = 10029;
inline constexpr int CITE_CHRISTMAS = 10030;
inline constexpr int CITE_NEWYEAR = 10031;
inline constexpr int CITE_SCORPIO = 10032;
inline constexpr int CITE_SAGITTARIUS = 10033;
inline constexpr int CITE_ADDICTIONWORK = 10034;
inline constexpr int CITE_AQUARIUS = 10035;
inline constexpr int CITE_ARIES = 10036;
inline constexpr int CITE_SPRINGCOMMING = 10037;
inline constexpr int CITE_HILARITY = 10038;
inline constexpr int CITE_EASTER = 10039;
}  // namespace gActivityType

namespace gStartWorkActivityMsgType {
// The same numbers as in `gDailyGoalsActivityMsgType`, so a message type means something only
// together with its activity.
inline constexpr int SET_ALL_TASK = 1, SET_TASK = 2;
}  // namespace gStartWorkActivityMsgType

namespace gDailyGoalsActivityMsgType {
inline constexpr int SET_ALL_TASK = 1, SET_TASK = 2;
}  // namespace gDailyGoalsActivityMsgType

namespace gRedemptionMallShopId {
inline constexpr int NEW_KING_RISE = 1500000;
inline constexpr int WOOD_SWORD = 1500001;
inline constexpr int BEAST = 1500002;
inline constexpr int WARRIOR = 1500003;
inline constexpr int HUANG_JIN_GONG = 1500004;
inline constexpr int SEVENDAY_HERO = 1500005;
// 1500006, 1500007 and 1500010 have no name here, so the shops can't be counted from the first and
// last id.
inline constexpr int ARTIFACT_FRAGMENT = 1500008;
inline constexpr int SKYDROP_REDPACKET = 1500009;
inline constexpr int LIMIT_TIME_SURPRISE = 1500011;
}  // namespace gRedemptionMallShopId

namespace gGodBeastLogType {
inline constexpr int deadlyStrike = 1, finalStrike = 2, luckyStrike = 3, changeStrike = 4, crit = 5;
}  // namespace gGodBeastLogType

namespace gCommonEventViewType {
inline constexpr int common_Task1 = 1, common_Task2 = 2, common_Recharge = 3;
}  // namespace gCommonEventViewType

// 10 minutes.
inline constexpr int ACTIVITY_PREPARE_TIME = 600;   // seconds
// 7 * 24 * 3600, in seconds like the time above.
inline constexpr int ACTIVITY_CLOSE_TIME = 604800;  // 7 days
inline constexpr std::string_view STATS_CALL_BACK_KEY = "statsListenerRspCmd";

// Half an hour.
inline constexpr int SNATCH_CALCULATE_TIME = 1800;  // seconds
inline constexpr int SNATCH_MAX_ROUNDINDEX = 4;

// The key under which the number of a player's purchases in a round of the snatch activity is
// stored.
inline std::string SNATCH_PLAYER_BUYCOUNT_RECORD(int number) {
  // Round 2 gives "SNATCH_PLAYER_BUYCOUNT_RECORD_2", so each round has its own count. With another
  // prefix, counts stored earlier would no longer be found.
  return "SNATCH_PLAYER_BUYCOUNT_RECORD_" + std::to_string(number);
}
