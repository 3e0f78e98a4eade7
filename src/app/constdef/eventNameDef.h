// The names of the game's events.
#pragma once

#include <string_view>

namespace gEventName {
// Each text is the constant's own name in capitals, except for the two level-up events further
// down, which begin with "%d@". Comparing string_views compares the characters, case included, so
// a text typed by hand must match exactly. The views point at string literals, which live as long
// as the program, so a copy of a view can be kept.
inline constexpr std::string_view event_alliance_create_success = "EVENT_ALLIANCE_CREATE_SUCCESS";
inline constexpr std::string_view event_alliance_dismiss_success = "EVENT_ALLIANCE_DISMISS_SUCCESS";
inline constexpr std::string_view event_alliance_join_alliance_success =
    "EVENT_ALLIANCE_JOIN_ALLIANCE_SUCCESS";
inline constexpr std::string_view event_alliance_quit_alliance_success =
    "EVENT_ALLIANCE_QUIT_ALLIANCE_SUCCESS";
inline constexpr std::string_view event_alliance_expel_member_success =
    "EVENT_ALLIANCE_EXPEL_MEMBER_SUCCESS";
// Asking to join has its own name, apart from event_alliance_join_alliance_success above. Code
// that handles both has to use both constants, since neither text equals the other.
inline constexpr std::string_view event_alliance_apply_join_success =
    "EVENT_ALLIANCE_APPLY_JOIN_SUCCESS";
// Agreeing comes in two kinds with different texts: this one is for an application,
// event_alliance_agree_invitation_success for an invitation. Cancelling and rejecting exist only
// for applications in this list.
inline constexpr std::string_view event_alliance_agree_application_success =
    "EVENT_ALLIANCE_AGREE_APPLICATION_SUCCESS";
inline constexpr std::string_view event_alliance_cancel_application_success =
    "EVENT_ALLIANCE_CANCEL_APPLICATION_SUCCESS";
inline constexpr std::string_view event_alliance_reject_application_success =
    "EVENT_ALLIANCE_REJECT_APPLICATION_SUCCESS";
inline constexpr std::string_view event_alliance_agree_invitation_success =
    "EVENT_ALLIANCE_AGREE_INVITATION_SUCCESS";
// Promotion and demotion are two names, so code that follows a member's rank in both directions
// needs this one and the next.
inline constexpr std::string_view event_alliance_promote_member_success =
    "EVENT_ALLIANCE_PROMOTE_MEMBER_SUCCESS";
inline constexpr std::string_view event_alliance_demote_member_success =
    "EVENT_ALLIANCE_DEMOTE_MEMBER_SUCCESS";
// This text and the next have no _SUCCESS at the end, unlike their neighbours, so a name put
// together from a pattern would not match them.
inline constexpr std::string_view event_alliance_demise = "EVENT_ALLIANCE_DEMISE";
inline constexpr std::string_view event_alliance_replace_leader = "EVENT_ALLIANCE_REPLACE_LEADER";
inline constexpr std::string_view event_alliance_setting_success = "EVENT_ALLIANCE_SETTING_SUCCESS";
inline constexpr std::string_view event_alliance_store_success = "EVENT_ALLIANCE_STORE_SUCCESS";
// Help has four separate names, from here to event_alliance_del_help_data_success: adding, helping
// one member, helping all, and deleting. A view that shows the whole list of help has to consider
// each of them.
inline constexpr std::string_view event_alliance_add_helpinfo_success =
    "EVENT_ALLIANCE_ADD_HELPINFO_SUCCESS";
inline constexpr std::string_view event_alliance_help_member_success =
    "EVENT_ALLIANCE_HELP_MEMBER_SUCCESS";
inline constexpr std::string_view event_alliance_help_all_success =
    "EVENT_ALLIANCE_HELP_ALL_SUCCESS";
inline constexpr std::string_view event_alliance_del_help_data_success =
    "EVENT_ALLIANCE_DEL_HELP_DATA_SUCCESS";
inline constexpr std::string_view event_alliance_science_success = "EVENT_ALLIANCE_SCIENCE_SUCCESS";
inline constexpr std::string_view event_alliance_log_add_success = "EVENT_ALLIANCE_LOG_ADD_SUCCESS";
// "allianceinfo" is one word here and in the text, as is "alliancemsg" below. With an underscore
// put in, the text would be a different event.
inline constexpr std::string_view event_allianceinfo_update_success =
    "EVENT_ALLIANCEINFO_UPDATE_SUCCESS";
inline constexpr std::string_view event_alliancemsg_push = "EVENT_ALLIANCEMSG_PUSH";
inline constexpr std::string_view event_alliance_update_res_point =
    "EVENT_ALLIANCE_UPDATE_RES_POINT";
inline constexpr std::string_view event_alliance_update_leader_pos =
    "EVENT_ALLIANCE_UPDATE_LEADER_POS";
inline constexpr std::string_view event_alliance_modify_permission =
    "EVENT_ALLIANCE_MODIFY_PERMISSION";
inline constexpr std::string_view event_alliance_relation_change = "EVENT_ALLIANCE_RELATION_CHANGE";
inline constexpr std::string_view event_alliance_update_best_alliance =
    "EVENT_ALLIANCE_UPDATE_BEST_ALLIANCE";
inline constexpr std::string_view event_alliance_update_king_packs_info =
    "EVENT_ALLIANCE_UPDATE_KING_PACKS_INFO";
inline constexpr std::string_view event_sys_update = "EVENT_SYS_UPDATE";
inline constexpr std::string_view event_sys_vip = "EVENT_SYS_VIP";
inline constexpr std::string_view event_sys_activity = "EVENT_SYS_ACTIVITY";
inline constexpr std::string_view event_new_share_mail = "EVENT_NEW_SHARE_MAIL";
// UPDATE stands before the subject in this name and in some others, but after it in names such as
// event_stats_update. Take the constant rather than building the text from a subject.
inline constexpr std::string_view event_update_power = "EVENT_UPDATE_POWER";
inline constexpr std::string_view event_update_lord_upgrade = "EVENT_UPDATE_LORD_UPGRADE";
inline constexpr std::string_view event_update_lord_exp = "EVENT_UPDATE_LORD_EXP";
inline constexpr std::string_view event_build_building = "EVENT_BUILD_BUILDING";
inline constexpr std::string_view event_update_castle = "EVENT_UPDATE_CASTLE";
inline constexpr std::string_view event_update_resource_output = "EVENT_UPDATE_RESOURCE_OUTPUT";
inline constexpr std::string_view event_train_soldier = "EVENT_TRAIN_SOLDIER";
inline constexpr std::string_view event_unlock_empty_area = "EVENT_UNLOCK_EMPTY_AREA";
inline constexpr std::string_view event_research_tech = "EVENT_RESEARCH_TECH";
inline constexpr std::string_view event_lord_battle = "EVENT_LORD_BATTLE";
inline constexpr std::string_view event_explore = "EVENT_EXPLORE";
inline constexpr std::string_view event_kill_monster = "EVENT_KILL_MONSTER";
inline constexpr std::string_view event_gather_resource = "EVENT_GATHER_RESOURCE";
inline constexpr std::string_view event_stats_update = "EVENT_STATS_UPDATE";
// A printf-style pattern, not a finished name: the %d has to be replaced by a number first. With
// 12 it becomes "12@EVENT_CITY_BUILD_LEVEL_UP", so each number gives an event of its own. Sender
// and listener must put in the same number, or their names differ.
inline constexpr std::string_view event_city_build_level_up = "%d@EVENT_CITY_BUILD_LEVEL_UP";
// Also a pattern: 7 gives "7@EVENT_TECH_LEVEL_UP". event_research_tech is a plain name with no
// number in it, so it can't tell by its text which technology is meant.
inline constexpr std::string_view event_tech_level_up = "%d@EVENT_TECH_LEVEL_UP";
inline constexpr std::string_view event_client_req_data_complete = "EVENT_CLIENT_REQ_DATA_COMPLETE";
inline constexpr std::string_view event_skill_update = "EVENT_SKILL_UPDATE";
// One of three similar names; event_sys_vip and event_vip_upgrade have other texts and are not
// aliases of it.
inline constexpr std::string_view event_vip_update = "EVENT_VIP_UPDATE";
inline constexpr std::string_view event_buff_update = "EVENT_BUFF_UPDATE";
inline constexpr std::string_view event_equip_update = "EVENT_EQUIP_UPDATE";
inline constexpr std::string_view event_alliance_rome_activity = "EVENT_ALLIANCE_ROME_ACTIVITY";
// Changes to the entries of this list and an update of the list are different names, this one and
// the next. The shield list for messages has a third.
inline constexpr std::string_view event_alliance_bwidlist_addordel =
    "EVENT_ALLIANCE_BWIDLIST_ADDORDEL";
inline constexpr std::string_view event_alliance_bwidlist_update = "EVENT_ALLIANCE_BWIDLIST_UPDATE";
inline constexpr std::string_view event_alliance_msg_shieldlist_operate =
    "EVENT_ALLIANCE_MSG_SHIELDLIST_OPERATE";
inline constexpr std::string_view event_update_escort_add = "EVENT_UPDATE_ESCORT_ADD";
inline constexpr std::string_view event_conquestwar_win_buff_update =
    "EVENT_CONQUESTWAR_WIN_BUFF_UPDATE";
// The alliance's map objects have one name each (territory, large resource, flag, rose garden),
// and event_alliance_update_res_point is further up. No name here covers them all.
inline constexpr std::string_view event_alliance_update_territory =
    "EVENT_ALLIANCE_UPDATE_TERRITORY";
inline constexpr std::string_view event_alliance_update_large_res =
    "EVENT_ALLIANCE_UPDATE_LARGE_RES";
inline constexpr std::string_view event_alliance_update_flag = "EVENT_ALLIANCE_UPDATE_FLAG";
inline constexpr std::string_view event_alliance_update_rose_garden =
    "EVENT_ALLIANCE_UPDATE_ROSE_GARDEN";
// Differs from event_pyramidwar_appoint in its prefix too: only this one has ALLIANCE in it, so a
// search by prefix finds just one of the two.
inline constexpr std::string_view event_alliance_pyramidwar = "EVENT_ALLIANCE_PYRAMIDWAR";
inline constexpr std::string_view event_pet_update = "EVENT_PET_UPDATE";
inline constexpr std::string_view event_pyramidwar_appoint = "EVENT_PYRAMIDWAR_APPOINT";
inline constexpr std::string_view event_vip_upgrade = "EVENT_VIP_UPGRADE";
inline constexpr std::string_view event_alliance_officer = "EVENT_ALLIANCE_OFFICER";
inline constexpr std::string_view event_common_task = "EVENT_COMMON_TASK";
inline constexpr std::string_view event_alliance_strike_back = "EVENT_ALLIANCE_STRIKE_BACK";
inline constexpr std::string_view event_alliance_worshipbull_activity =
    "EVENT_ALLIANCE_WORSHIPBULL_ACTIVITY";
// The constant has a capital C, but the text is all capitals like the others.
inline constexpr std::string_view event_alliance_famousCity_apply =
    "EVENT_ALLIANCE_FAMOUSCITY_APPLY";
inline constexpr std::string_view event_alliance_gift = "EVENT_ALLIANCE_GIFT";
// NETURAL is spelled alike in the constant and the text. The spelling is part of the event's name,
// so a change to the text has to reach every place that writes it out.
inline constexpr std::string_view event_member_netural_first_reward =
    "EVENT_MEMBER_NETURAL_FIRST_REWARD";
}  // namespace gEventName
