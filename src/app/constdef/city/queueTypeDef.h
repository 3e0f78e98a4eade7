// The player's timed queues.
#pragma once

#include <string_view>

namespace gNPCHelperTypeDef {
// These numbers are separate from gQueueTypeDef. A helper for build is 4, while the build queues
// are 1200 and 1201, so going from one to the other needs an explicit mapping.
inline constexpr int troops = 1;
inline constexpr int college = 2;
inline constexpr int army = 3;
inline constexpr int build = 4;
inline constexpr int stuff = 5;
}  // namespace gNPCHelperTypeDef

// Everything that takes time: building, training, research, marches, cooldowns. The second edition
// builds with the `zym_` queues.
namespace gQueueTypeDef {
// The ids aren't dense: 1209 to 1211, 1243 and 1246 have no constant, and the numbers jump from
// 1255 to 1500. A loop from the first id to the last would meet values without a name here.
inline constexpr int free_build_queue = 1200;
inline constexpr int charge_build_queue = 1201;
inline constexpr int hostpital_queue = 1202;
inline constexpr int chariot_plant_queue = 1203;
inline constexpr int stables_queue = 1204;
inline constexpr int range_queue = 1205;
inline constexpr int barracks_queue = 1206;
inline constexpr int frotress_queue = 1207;
inline constexpr int elite_queue = 1208;
inline constexpr int technology_upgrade_queue = 1212;
// The skill_ queues form two runs, 1213 to 1218 and 1247 to 1249. A single range check would
// either miss the second run or take in unrelated queues such as vip_time (1219).
inline constexpr int skill_immediatelt_return = 1213;
inline constexpr int skill_help = 1214;
inline constexpr int skill_bumper = 1215;
inline constexpr int skill_resorrce_protection = 1216;
inline constexpr int skill_alliance_march = 1217;
inline constexpr int skill_dap = 1218;
inline constexpr int vip_time = 1219;
// The four moveline_ queues are consecutive, 1220 to 1223, so a range check over them holds as
// long as nothing else is put between them.
inline constexpr int moveline_embassy = 1220;
inline constexpr int moveline_map = 1221;
inline constexpr int moveline_hall_or_war = 1222;
inline constexpr int moveline_wacth_tower = 1223;
inline constexpr int walls_burn = 1224;
inline constexpr int walls_defence = 1225;
inline constexpr int physical_recovery = 1226;
inline constexpr int time_reward = 1227;
inline constexpr int world_resource_cool = 1228;
inline constexpr int forge_equipment = 1229;
inline constexpr int change_resource_rate = 1230;
inline constexpr int trial_march = 1231;
inline constexpr int auto_trial_prepare = 1232;
inline constexpr int general_mibilization = 1233;
inline constexpr int crazy_gather = 1234;
inline constexpr int gather_protect = 1235;
inline constexpr int rapid_march = 1236;
inline constexpr int physical_abundant = 1237;
inline constexpr int stuff_workshop = 1238;
inline constexpr int find_monster_free = 1239;
inline constexpr int escort_assist_invite_send = 1240;
inline constexpr int escort_assist_wait_self_escort = 1241;
inline constexpr int escort_assist_wait_other_escort = 1242;
inline constexpr int king_war_rank_pack = 1244;
inline constexpr int hostpital_pyramidwar_cd_queue = 1245;
inline constexpr int skill_mass_num = 1247;
inline constexpr int skill_resource_up = 1248;
inline constexpr int skill_sneak_into = 1249;
inline constexpr int war_tech_research = 1250;
inline constexpr int city_breaked_help_pkg = 1251;
inline constexpr int drill_promote_army = 1252;
inline constexpr int lucky_bless = 1253;
inline constexpr int rescue_task = 1254;
inline constexpr int smelt_increase = 1255;
// The two build queues lie 300 above those of the first edition: 1200 becomes 1500 and 1201
// becomes 1501. The offset ends there, since 1502 - 300 = 1202 is hostpital_queue and not a build
// tracker.
inline constexpr int zym_free_build_queue = 1500;
inline constexpr int zym_charge_build_queue = 1501;
inline constexpr int zym_build_tracker_time = 1502;
}  // namespace gQueueTypeDef

// Ids of queues of which there is only one.
inline constexpr std::string_view gWorldResourceCoolQueueId = "1";
// A queue id, not a queue type: change_resource_rate is type 1230, while its queue has the id "2".
inline constexpr std::string_view gChangeResourceRateQueueId = "2";
inline constexpr std::string_view gAllianceWarCoolQueueId = "3";
// The id is text and unrelated in value to the type king_war_rank_pack, which is 1244.
inline constexpr std::string_view gKingWarRankPackQueueId = "4";
