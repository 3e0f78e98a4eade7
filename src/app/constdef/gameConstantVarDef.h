// Plain numbers that screens compare with: levels, lengths, prices, counts.
#pragma once

inline constexpr int COMMON_CONSTANT = 1;
inline constexpr int BATCH_USE_MIN = 2;
inline constexpr int COMMON_WEEK_DAYS = 7;

// The number in these names is the value, in hours. A comparison with seconds needs a conversion
// first: 4 hours are 4 * 3600 = 14400 seconds.
inline constexpr int TIME_LIMITED_4_HOURS = 4;
inline constexpr int TIME_LIMITED_24_HOURS = 24;
inline constexpr int TIME_LIMITED_48_HOURS = 48;
// One hour more than TIME_LIMITED_24_HOURS, and a limit of its own; the two can't stand in for
// each other.
inline constexpr int TIME_LIMITED_25_HOURS = 25;

inline constexpr int RES_MAX_IN_LOWCASTLE = 500000;

// Levels that something requires, most of them levels of the castle.
inline constexpr int CASTLE_LV2_LIMITED = 2;
inline constexpr int CASTLE_LV3_LIMITED = 3;
inline constexpr int CASTLE_LV4_LIMITED = 4;
inline constexpr int CASTLE_LV5_LIMITED = 5;
inline constexpr int CASTLE_LV6_LIMITED = 6;
inline constexpr int CASTLE_LV7_LIMITED = 7;
inline constexpr int CASTLE_LV8_LIMITED = 8;
inline constexpr int CASTLE_LV9_LIMITED = 9;
inline constexpr int CASTLE_LV10_LIMITED = 10;
// The levels have gaps: there is no constant for 11, nor for 17 to 24. The number in the name is
// the value, so another level needs a new constant, not a new value for an old one.
inline constexpr int CASTLE_LV12_LIMITED = 12;
inline constexpr int CASTLE_LV13_LIMITED = 13;
inline constexpr int CASTLE_LV14_LIMITED = 14;
inline constexpr int CASTLE_LV15_LIMITED = 15;
inline constexpr int CASTLE_LV16_LIMITED = 16;
inline constexpr int CASTLE_LV25_LIMITED = 25;
inline constexpr int CASTLE_LV40_LIMITED = 40;
inline constexpr int CASTLE_LV50_LIMITED = 50;
inline constexpr int CASTLE_LV60_LIMITED = 60;

// The levels without war end at 30 and those with war start at 31, so the two limits must move
// together, or a level falls into both ranges or neither. From 31 to 130 there are 100 levels,
// beside 10 war levels (1 to 10).
inline constexpr int CASTLE_MAXLV_NOWAR = 30;
inline constexpr int CASTLE_MINLV_WAR = 31;
inline constexpr int CASTLE_MAXLV_WAR = 130;
inline constexpr int CASTLE_MAX_WARLV = 10;
inline constexpr int CASTLE_NEX_MAX_WARLV = 10;
inline constexpr int CASTLE_MAXLV_NEW_WAR = 130;
inline constexpr int CASTLE_MIN_WARLV = 1;

// The WATCH_TOWER values are levels even where the name doesn't end in _LV, and they aren't in
// rising order: 13 stands before 11. Compare with each one separately instead of stopping at the
// first that is too high.
inline constexpr int WATCH_TOWER_SCOUT_MIN_LV = 2;
inline constexpr int WATCH_TOWER_VIEW_ARRIVEPOS_LV = 3;
inline constexpr int WATCH_TOWER_VIEW_ARRIVETIME_LV = 5;
inline constexpr int WATCH_TOWER_VIEW_ARMYTOTALCOUNT = 7;
inline constexpr int WATCH_TOWER_VIEW_LORD_LV = 13;
inline constexpr int WATCH_TOWER_VIEW_ARMYCLASS = 11;
inline constexpr int WATCH_TOWER_VIEW_SCIENCE = 26;
inline constexpr int WATCH_TOWER_VIEW_TALENT = 29;

inline constexpr int WALL_ADD_DEFEND_COST_TIME = 30;
inline constexpr int WALL_FIRE_TIME = 30;
inline constexpr int WALL_DEFEND_MOVE_VALUE = 0;
// Equal to DEFENDVIEW_DOWNFIRE_GOLD but independent of it: a new price in one leaves the other at
// 50.
inline constexpr int WALL_PUT_OUT_FIRE_GOLD = 50;
inline constexpr int DEFENDVIEW_DOWNFIRE_GOLD = 50;

inline constexpr int MERCHANTE_REFRESH_MIN_GOLD = 5;
inline constexpr int PET_FEED_COUNT_ONCE = 20;

// Nothing computes this from the two bonuses below. They add up to 2 + 3 = 5, and changing either
// leaves the 6 as it is.
inline constexpr int MAX_MARCH_TROOP = 6;
inline constexpr int VIP_MARCH_ADD = 2;
inline constexpr int SCIENCE_MARCH_ADD = 3;

// Not a range of member ranks: its upper end, 10, lies above ALLIANCE_MAX_RANK, which is 5.
inline constexpr int ALLIANCE_CHANGE_RANK_MIN = 3;
inline constexpr int ALLIANCE_CHANGE_RANK_MAX = 10;
inline constexpr int ALLIANCE_NAME_MIN = 3;
inline constexpr int ALLIANCE_NAME_MAX = 20;
inline constexpr int ALLIANCE_DES_MAX = 200;
inline constexpr int ALLIANCE_MIN_RANK = 1;
inline constexpr int ALLIANCE_MAX_RANK = 5;
inline constexpr int ALLIANCE_BE_NEW_LORD_GOLD = 1000;
inline constexpr int KING_GIFT_RANK = 1;
// Here the maximum is the smaller number, as rank 1 is the top. A rank in between satisfies rank
// >= 2 && rank <= 8; the usual order, MIN <= rank <= MAX, would ask for 8 <= rank <= 2 and never
// hold.
inline constexpr int ALLIANCE_GIFT_MAX_RANK = 2;
inline constexpr int ALLIANCE_GIFT_MIN_RANK = 8;
inline constexpr int DEPOT_LV_ALLIANCE_TRRASURE = 6;
inline constexpr int ALLIANCE_TREASURE_HELP_LIST = 3;  // a tab of allianceStoreHouseView

inline constexpr int MAX_QUALITY = 5;
inline constexpr int MIN_QUALITY = 1;
// Backgrounds go one step further than MAX_QUALITY, so quality 6 is valid only against this limit.
inline constexpr int BG_MAX_QUALITY = 6;
inline constexpr int BG_MIN_QUALITY = 1;

inline constexpr int MAX_ARMY_LV = 12;
inline constexpr int BUILDER_WORK_TIME = 2;

inline constexpr int MIN_VIP_LV_EFFECT = 4;
inline constexpr int VIP_LV8_EFFECT = 8;
inline constexpr int VIP_LV9_EFFECT = 9;
inline constexpr int VIP_LV10_EFFECT = 10;
inline constexpr int VIP_LV15_EFFECT = 15;
// SVIP levels continue the VIP count after VIP_SVIP_LV, 15: SVIP 1 is 15 + 1 = 16, SVIP 4 is 19
// and SVIP 7 is 22. VIP_MAX_LV, 25, is thus SVIP 10.
inline constexpr int SVIP_LV1_EFFECT = 16;
inline constexpr int SVIP_LV4_EFFECT = 19;
inline constexpr int SVIP_LV7_EFFECT = 22;
inline constexpr int VIP_LV2_LIMITED = 2;
inline constexpr int VIP_LV3_LIMITED = 3;
inline constexpr int VIP_LV5_LIMITED = 5;
inline constexpr int VIP_LV6_LIMITED = 6;
inline constexpr int VIP_LV7_LIMITED = 7;
inline constexpr int VIP_LV8_LIMITED = 8;
inline constexpr int VIP_LV9_LIMITED = 9;
inline constexpr int VIP_LV10_LIMITED = 10;
inline constexpr int VIP_LV13_LIMITED = 13;
inline constexpr int VIP_MAX_LV = 25;
inline constexpr int VIP_MIN_LV = 1;
inline constexpr int VIP_SVIP_LV = 15;

// An id, not an amount. It lies outside all the ranges of ID_RANGE, so a search there finds no
// class for it.
inline constexpr int LORD_SKILL_QIANRU = 13032;

inline constexpr int COMMON_PASSWORD_MIN_LEN = 6;
// The lengths here don't say what they count. std::string::size() counts bytes, and a character
// outside ASCII takes two to four of them in UTF-8, so the comparing code decides how long a name
// may be.
inline constexpr int MIN_NICKNAME_LEN = 3;
inline constexpr int MAX_NICKNAME_LEN = 15;
inline constexpr int MAP_COLLECTNAME_MAX = 30;
inline constexpr int MIN_KINGDOM_NAME_LEN = 1;
inline constexpr int MAX_KINGDOM_NAME_LEN = 10;
inline constexpr int MIN_FLAGTEAM_NAME_LEN = 1;
inline constexpr int MIN_BEAUTY_LEN = 3;
inline constexpr int MAX_BEAUTY_LEN = 20;
inline constexpr int MAX_SIGNATURE_LEN = 30;
inline constexpr int MIN_SECOND_PASSWORD_LEN = 6;
inline constexpr int MAX_SECOND_PASSWORD_LEN = 12;
inline constexpr int SEARCH_MIN_LEN = 3;
inline constexpr int HOMEPAGE_LEAVE_COMMENTS_MAX = 50;

inline constexpr int RANK_TOP_SPECIAL = 3;
inline constexpr int RANK_ALLIANCE_MAX_SHOW = 100;
inline constexpr int RANK_MAX_SHOW = 150;
inline constexpr int RANK_MILITARY_MAX_SHOW = 200;
inline constexpr int RANKING_DISPLAY_NUM = 5;
inline constexpr int PYRAMID_SHOW_MIN_FLOOR = 5;
inline constexpr int PYRAMIDBATTLE_MAX_SHOW = 2000;

inline constexpr int TREASUREHUNT_ADD_TIMES = 101;
inline constexpr int TREASUREHUNT_COST_GOLD_MAX = 100;
inline constexpr int TREASUREHUNT_MIN_GOLD_COST = 2;
inline constexpr int TREASUREHUNT_CRITICAL_MAX = 10;

inline constexpr int MAIL_WARMING_MAX_COUNT = 80;

// Stamina.
inline constexpr int HP_SKILL_ADD = 30;
// Costs are negative, to be added to the stamina: 30 + HP_MONSTER = 25. The minimums below are the
// same amounts as positive numbers, so 20 stamina less a boss fight leaves 0. Change a cost and
// its minimum together.
inline constexpr int HP_MONSTER = -5;
inline constexpr int HP_BOSS = -20;
inline constexpr int HP_MIN_MONSTER_CHEST = 5;
inline constexpr int HP_MIN_BOSS = 20;

inline constexpr int MAX_COLLECT_NUM = 100;
inline constexpr int MIN_CAR_LV = 1;
inline constexpr int MAX_CAR_LV = 5;
inline constexpr int MEDAL_MIN_STAR_SHOW = 3;
inline constexpr int MEDAL_MAX_STAR_SHOW = 5;
inline constexpr int MILITARY_MAX_LV = 13;

// Each kind of red bag has two ranges: gold has 50 to 5000 and, for SEND, 10 to 50; recharge has
// 50 to 99999 and 10 to 200. The lower ends agree, so mixing up the kinds shows only at larger
// values.
inline constexpr int REDBAG_GOLD_MIN = 50;
inline constexpr int REDBAG_GOLD_MAX = 5000;
inline constexpr int REDBAG_GOLD_SEND_MIN = 10;
inline constexpr int REDBAG_GOLD_SEND_MAX = 50;
inline constexpr int REDBAG_RECHARGE_MIN = 50;
inline constexpr int REDBAG_RECHARGE_MAX = 99999;
inline constexpr int REDBAG_RECHARGE_SEND_MIN = 10;
inline constexpr int REDBAG_RECHARGE_SEND_MAX = 200;

inline constexpr int GROWUPFUND_AWARD_GOLD = 52000;
inline constexpr int HEROTRIAL_COST_POINTS = 1;
inline constexpr int HEROTRIAL_TOTAL_COUNT = 6;
inline constexpr int HEROTRIAL_VIP8_GET_POINTS = 2;
inline constexpr int LUCKYDAY_TOTAL_TIMES = 3;
inline constexpr int LUCKYDAY_EACHTIME = 60;
inline constexpr int TOTAL_ACTIVITY_MAX_POINTS = 10000000;
inline constexpr int RECHARGE_ACCOUNT_FIRST_GOLD = 6000;
inline constexpr int RECHARGE_DAY_FIRST_GOLD = 2700;
// An item id, not a count: it lies in the ITEM range of ID_RANGE, 100000 to 999999.
inline constexpr int LEGEND_WASHFACE_STONE = 220006;
inline constexpr int HEROBOSS_SINGLE_SCORE = 10;
inline constexpr int HEROBOSS_GROUP_SCORE = 100;
// Two ids for the harvest skill, so a check for it has to accept both. Like LORD_SKILL_QIANRU,
// they lie outside ID_RANGE.
inline constexpr int BEAUTY_SKILL_HARVEST_ID_1 = 58120;
inline constexpr int BEAUTY_SKILL_HARVEST_ID_2 = 58121;
