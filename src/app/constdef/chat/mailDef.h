// Mails and battle reports: kinds, boxes and what produced them.
#pragma once

#include <string_view>

// Kinds of mail. CHAT addresses a mail to a player, ALLIANCE_GROUP_MAIL to the alliance.
namespace gMailType {
// Several names return in gMailSetType or gMailSource with other numbers: CHAT is 5 as a kind, 1
// as a box and 25 as a source. All are plain ints, so the compiler accepts a value from the wrong
// list; keep the namespace in front of the name.
inline constexpr int BATTLE_REPORT = 1;
inline constexpr int SYSTEM_NOTICE = 2;
inline constexpr int ACTIVITY_NOTICE = 3;
inline constexpr int RESOURCE_GATHER_REPORT = 4;
inline constexpr int CHAT = 5;
inline constexpr int EXPLORE = 6;
inline constexpr int GUIDE = 7;
inline constexpr int ALLIANCE_GROUP_MAIL = 8;
inline constexpr int RESOURCE_HELP_REPORT = 9;
inline constexpr int ALLIANCE_INVITATION = 10;
inline constexpr int QUIT_ALLIANCE = 11;
inline constexpr int ALLIANCE_APPLICATION = 12;
inline constexpr int MONSTER_REPORT = 13;
inline constexpr int INVITE_MOVE_CITY = 14;
inline constexpr int GIVE_ITEM = 15;
inline constexpr int ROMAN_SOUL_REPORT = 16;
// ALLIANCE and ACTIVITY are kinds apart from ALLIANCE_GROUP_MAIL (8) and ACTIVITY_NOTICE (3), so a
// test for one doesn't match the other.
inline constexpr int ALLIANCE = 17;
inline constexpr int ACTIVITY = 18;
// No fixed offset leads from a report kind to the box of the same name: PYRAMID_BATTLE_REPORT is
// 19 here and 10 as a box, nine less, but ROMAN_SOUL_REPORT is 16 and 9, seven less.
inline constexpr int PYRAMID_BATTLE_REPORT = 19;
inline constexpr int SCOUT_REPORT = 20;
inline constexpr int RUINS_BATTLE_REPORT = 21;
inline constexpr int DEVILVALLEY_BATTLE_REPORT = 22;
inline constexpr int WILD_CATTLE_RIDER_REPORT = 23;
inline constexpr int ALLIANCE_INTRODUCE = 24;
inline constexpr int ALLIANCE_FLAG = 25;
inline constexpr int ARENA_BATTLE = 26;
}  // namespace gMailType

// The box that a mail is kept in.
namespace gMailSetType {
inline constexpr int CHAT = 1;
inline constexpr int ALLIANCE = 2;
inline constexpr int BATTLE = 3;
inline constexpr int ACT = 4;
inline constexpr int NOTICE = 5;
inline constexpr int SYS = 6;
inline constexpr int MONSTER_REPORT = 7;
inline constexpr int RESOURCE_GATHER_REPORT = 8;
inline constexpr int ROMAN_SOUL_REPORT = 9;
inline constexpr int PYRAMID_BATTLE_REPORT = 10;
inline constexpr int SCOUT_REPORT = 11;
inline constexpr int RUINS_BATTLE_REPORT = 12;
inline constexpr int DEVILVALLEY_BATTLE_REPORT = 13;
// No gMailType carries this name; among the sources, DRY_RUNNING_ATTACK_SUCCESS and
// DRY_RUNNING_ATTACK_FAIL do.
inline constexpr int DRY_RUNNING = 14;
inline constexpr int ARENA_REPORT = 15;
// Lies far above the unbroken run from 1 to 15, so boxes can't be walked by counting up to the
// highest one, and an array indexed by box would need 10002 slots for 16 boxes.
inline constexpr int ALLIANCE_COMPETITION = 10001;
}  // namespace gMailSetType

// The event that produced a mail.
namespace gMailSource {
// Up to 16, odd numbers are successes and even ones failures, and each defence lies four above its
// attack: ATTACT_CITY_LOSE is 2, DEFENSE_CITY_LOSE 6. Neither rule holds for the whole list, so
// test for the names and not for parity or distance.
inline constexpr int ATTACT_CITY_VICTORY = 1;
inline constexpr int ATTACT_CITY_LOSE = 2;
inline constexpr int ATTACT_TROOP_VICTORY = 3;
inline constexpr int ATTACT_TROOP_LOSE = 4;
inline constexpr int DEFENSE_CITY_VICTORY = 5;
inline constexpr int DEFENSE_CITY_LOSE = 6;
inline constexpr int DEFENSE_TROOP_VICTORY = 7;
inline constexpr int DEFENSE_TROOP_LOSE = 8;
inline constexpr int SCOUT_CITY_SUCCESS = 9;
inline constexpr int SCOUT_CITY_FAILED = 10;
inline constexpr int SCOUT_TROOP_SUCCESS = 11;
inline constexpr int SCOUT_TROOP_FAILED = 12;
inline constexpr int BE_SCOUTED_CITY_SUCCESS = 13;
inline constexpr int BE_SCOUTED_CITY_FAILED = 14;
inline constexpr int BE_SCOUTED_TROOP_SUCCESS = 15;
inline constexpr int BE_SCOUTED_TROOP_FAILED = 16;
inline constexpr int OCCUPY = 17;
inline constexpr int SYSTEM_NOTICE = 18;
inline constexpr int SYSTEM_NOTICE_BIND_ACCOUNT = 19;
inline constexpr int SYSTEM_NOTICE_LOGIN = 20;
inline constexpr int SYSTEM_NOTICE_SERVER_MAINTENANCE = 21;
inline constexpr int SYSTEM_NOTICE_OFFICIAL = 22;
inline constexpr int ACTIVITY_NOTICE = 23;
inline constexpr int RESOURCE_GATHER_REPORT = 24;
inline constexpr int CHAT = 25;
inline constexpr int EXPLORE = 26;
inline constexpr int ALLIANCE_GROUP_MAIL = 27;
inline constexpr int RESOURCE_HELP_REPORT = 28;
inline constexpr int ALLIANCE_INVITATION = 29;
inline constexpr int QUIT_ALLIANCE = 30;
inline constexpr int ALLIANCE_APPLICATION = 31;
inline constexpr int INVITE_MOVE_CITY = 32;
inline constexpr int MONSTER_BATTLE_SUCCESS = 33;
inline constexpr int MONSTER_BATTLE_FAILED = 34;
// A third outcome of a monster battle: a source that isn't MONSTER_BATTLE_SUCCESS is not therefore
// MONSTER_BATTLE_FAILED.
inline constexpr int MONSTER_BATTLE_MISS = 35;
inline constexpr int GUIDE_SYSTEM = 36;
inline constexpr int ALLIANCE_COMPETITION_BATTLE_SUCCESS = 37;
inline constexpr int ALLIANCE_COMPETITION_BATTLE_FAIL = 38;
inline constexpr int ARENA_BATTLE_WIN = 39;
inline constexpr int ARENA_BATTLE_LOSE = 40;
inline constexpr int ATTACK_ALLIANCEBUILD_SUCCESS = 41;
inline constexpr int ATTACK_ALLIANCEBUILD_FAILED = 42;
inline constexpr int ATTACK_CATAPULT_VICTORY = 43;
inline constexpr int ATTACK_CATAPULT_LOSE = 44;
inline constexpr int ATTACK_DEVILVALLEYBUILD_SUCCESS = 45;
inline constexpr int ATTACK_DEVILVALLEYBUILD_FAILED = 46;
inline constexpr int ATTACK_FORTRESS_VICTORY = 47;
inline constexpr int ATTACK_FORTRESS_LOSE = 48;
inline constexpr int ATTACK_LEGENDLORD_SUCCESS = 49;
inline constexpr int ATTACK_LEGENDLORD_FAILED = 50;
inline constexpr int ATTACK_NEUTRAL_BUILD_SUCCESS = 51;
inline constexpr int ATTACK_NEUTRAL_BUILD_FAIL = 52;
inline constexpr int ATTACK_PALACE_VICTORY = 53;
inline constexpr int ATTACK_PALACE_LOSE = 54;
inline constexpr int ATTACK_PYRAMIDBUILD_SUCCESS = 55;
inline constexpr int ATTACK_PYRAMIDBUILD_FAILED = 56;
inline constexpr int ATTACK_REMAINS_NPC_SUCCESS = 57;
inline constexpr int ATTACK_REMAINS_NPC_FAILED = 58;
// Has no failed partner, which shifts the pairs after it: successes are even from 60 to 64, until
// the equally single CLOUD_PEAK_WAR_SCOUTED_SUCCESS (66) makes them odd again from 67.
inline constexpr int ATTACK_STRONGHOLD_SUCCESS = 59;
inline constexpr int ATTACK_TROY_TREASURE_SUCCESS = 60;
inline constexpr int ATTACK_TROY_TREASURE_FAILED = 61;
inline constexpr int Attack_Treasure_Map_Success = 62;
inline constexpr int Attack_Treasure_Map_Failed = 63;
inline constexpr int CLOUD_PEAK_WAR_ATTACK_SUCCESS = 64;
inline constexpr int CLOUD_PEAK_WAR_ATTACK_FAIL = 65;
inline constexpr int CLOUD_PEAK_WAR_SCOUTED_SUCCESS = 66;
inline constexpr int DEFENSE_ALLIANCEBUILD_SUCCESS = 67;
inline constexpr int DEFENSE_ALLIANCEBUILD_FAILED = 68;
inline constexpr int DEFENSE_CATAPULT_VICTORY = 69;
inline constexpr int DEFENSE_CATAPULT_LOSE = 70;
inline constexpr int DEFENSE_DEVILVALLEYBUILD_SUCCESS = 71;
inline constexpr int DEFENSE_DEVILVALLEYBUILD_FAILED = 72;
inline constexpr int DEFENSE_FORTRESS_VICTORY = 73;
inline constexpr int DEFENSE_FORTRESS_LOSE = 74;
inline constexpr int DEFENSE_LEGENDLORD_SUCCESS = 75;
inline constexpr int DEFENSE_LEGENDLORD_FAILED = 76;
inline constexpr int DEFENSE_PALACE_VICTORY = 77;
inline constexpr int DEFENSE_PALACE_LOSE = 78;
inline constexpr int DEFENSE_PYRAMIDBUILD_SUCCESS = 79;
inline constexpr int DEFENSE_PYRAMIDBUILD_FAILED = 80;
inline constexpr int DEVILVALLEY_ROME_BATTLE_SUCCESS = 81;
inline constexpr int DEVILVALLEY_ROME_BATTLE_FAILED = 82;
inline constexpr int DRY_RUNNING_ATTACK_SUCCESS = 83;
inline constexpr int DRY_RUNNING_ATTACK_FAIL = 84;
inline constexpr int Defense_Treasure_Map_Success = 85;
inline constexpr int Defense_Treasure_Map_Failed = 86;
inline constexpr int FAMOUS_CITY_ATTACK_SUCCESS = 87;
inline constexpr int FAMOUS_CITY_ATTACK_FAIL = 88;
inline constexpr int ROME_RUINS_BATTLE_SUCCESS = 89;
inline constexpr int ROME_RUINS_BATTLE_FAILED = 90;
// From here to 100 there are only successes. Failed scouting has sources for cities and troops
// alone, 10 and 12 for the scouting side and 14 and 16 for the scouted one.
inline constexpr int SCOUTED_RUINS_SUCCESS = 91;
inline constexpr int SCOUT_ALLIANCEBUILD_SUCCESS = 92;
inline constexpr int SCOUT_CATAPULT_SUCCESS = 93;
inline constexpr int SCOUT_FAMOUS_CITY_SUCCESS = 94;
inline constexpr int SCOUT_FORTRESS_SUCCESS = 95;
inline constexpr int SCOUT_LEGENDLORD_SUCCESS = 96;
inline constexpr int SCOUT_NEUTRAL_BUILD_SUCCESS = 97;
inline constexpr int SCOUT_PALACE_SUCCESS = 98;
inline constexpr int SCOUT_PYRAMIDBUILD_SUCCESS = 99;
inline constexpr int SCOUT_TROYTREASURE_SUCCESS = 100;
}  // namespace gMailSource

namespace gMailDataVersion {
// These are text, unlike the other constants here, so a version is compared as a string: "1"
// equals SPLIT_COUNT, while "01" or a number 1 does not.
inline constexpr std::string_view NO_SPLIT_COUNT = "0", SPLIT_COUNT = "1";
}  // namespace gMailDataVersion

namespace gShareMailType {
// NONE is 1, so a zero-initialised field holds neither of these values and has to be set to NONE
// explicitly.
inline constexpr int NONE = 1, KINGDOM_WAR = 2;
}  // namespace gShareMailType

namespace gMailExtraStatus {
// NONE is a third state and not zero: used as a plain condition, it counts as true just like YES.
// A zero-initialised field reads as NO. Compare with the constant that is meant.
inline constexpr int NO = 0, YES = 1, NONE = 2;
}  // namespace gMailExtraStatus
