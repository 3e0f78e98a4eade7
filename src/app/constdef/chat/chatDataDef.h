// What a chat message holds, and how its text is put together.
#pragma once

#include <string_view>

// Kinds of chat rows. A row counts as text until it is recognised as another kind.
namespace gChatDataType {
inline constexpr int dataType_text = 0;
inline constexpr int dataType_emotion = 1;
inline constexpr int dataType_date = 2;
inline constexpr int dataType_audio = 3;
inline constexpr int dataType_red_packet = 4;
inline constexpr int dataType_rally = 5;
inline constexpr int dataType_fightReport = 6;
inline constexpr int dataType_equip_create = 7;
inline constexpr int dataType_equip_share = 8;
inline constexpr int dataType_hero_share = 9;
inline constexpr int dataType_chat_content_enlist_hero_share = 10;
inline constexpr int dataType_pet = 11;
inline constexpr int dataType_pyramid_share = 12;
inline constexpr int dataType_signup_pyramidwar_success = 13;
inline constexpr int dataType_eliminateGame_share = 14;
inline constexpr int dataType_devil_valley_team = 15;
inline constexpr int dataType_devil_valley_battle = 16;
inline constexpr int dataType_help_resurrect_solider = 17;
inline constexpr int dataType_troy_treasure = 18;
inline constexpr int dataType_alliance_team_attr = 19;
inline constexpr int dataType_city_layout = 20;
inline constexpr int dataType_dress_share = 21;
inline constexpr int dataType_share_voice_room = 22;
inline constexpr int dataType_race_time = 23;
inline constexpr int dataType_wish_askhelp = 24;
inline constexpr int dataType_invite_time = 25;
inline constexpr int dataType_groupbuy_good = 26;
inline constexpr int dataType_hegemonWar = 27;
inline constexpr int dataType_lengendWar = 28;
inline constexpr int dataType_allianceOfficial = 29;
inline constexpr int dataType_allianceTreasure = 30;
inline constexpr int dataType_alliance_beast_call = 31;
inline constexpr int dataType_alliance_beast_rally = 32;
inline constexpr int dataType_alliance_beast_trial = 33;
inline constexpr int dataType_open_escort_buff_alliance = 34;
inline constexpr int dataType_remains_war_share_season_info = 35;
inline constexpr int dataType_remains_war_share_settle_info = 36;
inline constexpr int dataType_remains_war_team_invite = 37;
inline constexpr int dataType_solomonKey_reward = 38;
inline constexpr int dataType_christmas_tree_share = 39;
inline constexpr int dataType_circus_troupe = 40;
inline constexpr int dataType_beauty_town = 41;
inline constexpr int dataType_party_share = 42;
inline constexpr int dataType_worldcup_puzzle = 43;
inline constexpr int dataType_chat_sys_op = 44;
inline constexpr int dataType_chatroom_sys_op = 45;
}  // namespace gChatDataType

// System messages in the alliance and kingdom chats.
namespace gChatSysMsgType {
inline constexpr std::string_view boss_rally = "boss_rally";
inline constexpr std::string_view build_rally = "build_rally";
inline constexpr std::string_view player_rally = "player_rally";
inline constexpr std::string_view map_pos = "map_pos";
inline constexpr std::string_view res_placement = "res_placement";
inline constexpr std::string_view res_complete = "res_complete";
inline constexpr std::string_view alliance_flag = "alliance_flag";
inline constexpr std::string_view alliance_official_appoint = "alliance_official_appoint";
inline constexpr std::string_view alliance_player_gift = "alliance_player_gift";
inline constexpr std::string_view alliance_treasure = "alliance_treasure";
inline constexpr std::string_view alliance_building_ask_for_help = "alliance_building_ask_for_help";
inline constexpr std::string_view alliance_beast_call = "alliance_beast_call";
inline constexpr std::string_view alliance_beast_rally = "alliance_beast_rally";
inline constexpr std::string_view alliance_beast_trial = "alliance_beast_trial";
inline constexpr std::string_view beautiful_town_vote = "beautiful_town_vote";
inline constexpr std::string_view circus_troupe = "circus_troupe";
inline constexpr std::string_view dress_share = "dress_share";
inline constexpr std::string_view groupbuy_good = "groupbuy_good";
inline constexpr std::string_view hegemon_enter_battle = "hegemon_enter_battle";
inline constexpr std::string_view hegemon_war_begin = "hegemon_war_begin";
inline constexpr std::string_view help_trainging = "help_trainging";
inline constexpr std::string_view help_wish = "help_wish";
inline constexpr std::string_view hero_prison_execute = "hero_prison_execute";
inline constexpr std::string_view hero_share = "hero_share";
inline constexpr std::string_view legendking_enter_battle = "legendking_enter_battle";
inline constexpr std::string_view legendking_war_begin = "legendking_war_begin";
inline constexpr std::string_view monsterfiesta_refresh = "monsterfiesta_refresh";
inline constexpr std::string_view pet_reach_max_level = "pet_reach_max_level";
inline constexpr std::string_view pet_share = "pet_share";
inline constexpr std::string_view pet_upgrade_rank = "pet_upgrade_rank";
inline constexpr std::string_view pyramid_post_season_time = "pyramid_post_season_time";
inline constexpr std::string_view pyramid_register_success = "pyramid_register_success";
inline constexpr std::string_view race_time = "race_time";
inline constexpr std::string_view remains_war_share_season_info = "remains_war_share_season_info";
inline constexpr std::string_view remains_war_share_settle_info = "remains_war_share_settle_info";
inline constexpr std::string_view remains_war_team_invite = "remains_war_team_invite";
inline constexpr std::string_view rose_garden_build_begin = "rose_garden_build_begin";
inline constexpr std::string_view rose_garden_build_complete = "rose_garden_build_complete";
inline constexpr std::string_view seize_the_treasure = "seize_the_treasure";
inline constexpr std::string_view share_voice_room = "share_voice_room";
inline constexpr std::string_view solomonKey_reward = "solomonKey_reward";
inline constexpr std::string_view wish_askhelp = "wish_askhelp";
inline constexpr std::string_view worldcup_puzzle = "worldcup_puzzle";
}  // namespace gChatSysMsgType

// Notices to the whole kingdom.
namespace gSystemNoticeKingdomMsgTypeDef {
inline constexpr std::string_view adjust_res = "adjust_res";
inline constexpr std::string_view alliance_officer = "alliance_officer";
inline constexpr std::string_view auction_good_item_begin = "auction_good_item_begin";
inline constexpr std::string_view auction_good_item_will_end = "auction_good_item_will_end";
inline constexpr std::string_view big_red_gift = "big_red_gift";
inline constexpr std::string_view cash_red_gift = "cash_red_gift";
inline constexpr std::string_view castle_occupy = "castle_occupy";
inline constexpr std::string_view castle_occupy_with_7 = "castle_occupy_with_7";
inline constexpr std::string_view castle_occupy_with_7_50 = "castle_occupy_with_7_50";
inline constexpr std::string_view conquest_war_invade = "conquest_war_invade";
inline constexpr std::string_view emperor_rare = "emperor_rare";
inline constexpr std::string_view flower_large_gift = "flower_large_gift";
inline constexpr std::string_view godBeast_open = "godBeast_open";
inline constexpr std::string_view godBeast_rebirth = "godBeast_rebirth";
inline constexpr std::string_view hegemon_attack_build = "hegemon_attack_build";
inline constexpr std::string_view hegemon_build_will_begin = "hegemon_build_will_begin";
inline constexpr std::string_view hegemon_first_kill = "hegemon_first_kill";
inline constexpr std::string_view hegemon_new_king = "hegemon_new_king";
inline constexpr std::string_view hegemon_will_end_early = "hegemon_will_end_early";
inline constexpr std::string_view king_online = "king_online";
inline constexpr std::string_view legendking_attack_build = "legendking_attack_build";
inline constexpr std::string_view legendking_first_kill = "legendking_first_kill";
inline constexpr std::string_view legendking_new_king = "legendking_new_king";
inline constexpr std::string_view legendking_will_end_early = "legendking_will_end_early";
inline constexpr std::string_view luckybless_rare = "luckybless_rare";
inline constexpr std::string_view marshal_offline = "marshal_offline";
inline constexpr std::string_view marshal_online = "marshal_online";
inline constexpr std::string_view monsterfiesta_refresh = "monsterfiesta_refresh";
inline constexpr std::string_view monsterpalce_superaward_elite = "monsterpalce_superaward_elite";
inline constexpr std::string_view monsterpalce_superaward_normal = "monsterpalce_superaward_normal";
inline constexpr std::string_view new_officer = "new_officer";
inline constexpr std::string_view open_escort_buff_alliance = "open_escort_buff_alliance";
inline constexpr std::string_view open_escort_buff_kingdom = "open_escort_buff_kingdom";
inline constexpr std::string_view open_group_buy_good = "open_group_buy_good";
inline constexpr std::string_view order_red_gift = "order_red_gift";
inline constexpr std::string_view pyramid_attack_build = "pyramid_attack_build";
inline constexpr std::string_view pyramid_occupy_all_build = "pyramid_occupy_all_build";
inline constexpr std::string_view pyramid_occupy_build = "pyramid_occupy_build";
inline constexpr std::string_view remains_war_score = "remains_war_score";
inline constexpr std::string_view seize_the_treasure_begin = "seize_the_treasure_begin";
inline constexpr std::string_view seize_the_treasure_end = "seize_the_treasure_end";
inline constexpr std::string_view war_conquer_atk = "war_conquer_atk";
inline constexpr std::string_view war_conquer_def = "war_conquer_def";
inline constexpr std::string_view world_new_treasure_bowl = "world_new_treasure_bowl";
inline constexpr std::string_view world_new_treasure_box = "world_new_treasure_box";
inline constexpr std::string_view world_treasure_bowl_end = "world_treasure_bowl_end";
inline constexpr std::string_view world_treasure_box_end = "world_treasure_box_end";
}  // namespace gSystemNoticeKingdomMsgTypeDef

// How a text is given: as it is, by a text key, or by the message's kind. For a kind, the
// configuration has the text (text_auto), or code composes it (text_custom).
namespace gChatTextType {
inline constexpr int text_plain = 0, text_id = 1, text_auto = 2, text_custom = 3;
}  // namespace gChatTextType

// Content of a message in a team or room.
namespace gChatMsgContentFormatType {
inline constexpr int PLAIN_TEXT = 1, EMOTICON = 2;
}  // namespace gChatMsgContentFormatType

// Content of a chat by mail.
namespace gChatMailContentType {
inline constexpr int content_text = 1, content_emo = 2, content_audio = 3;
}  // namespace gChatMailContentType

// Content of an entry on the message board.
namespace gAllianceChatMsgType {
inline constexpr int text = 0, emoticon = 1;
}  // namespace gAllianceChatMsgType

// Kinds of red packet; 0 is an ordinary one.
namespace gRedEnvelopesType {
inline constexpr int RED_PACKAGE_ACTIVITY = 1, RECHARGE_GOLD_GIFT = 2, GIFT_PACKAGE_ACTIVIT = 3,
                     SECRET_GIFT = 4;
}  // namespace gRedEnvelopesType

// State of a red packet: claimed by the player, expired, or claimed completely by others.
namespace eRedEnvState {
inline constexpr int geted = 1, timeout = 2, allgeted = 3;
}  // namespace eRedEnvState

// The package used for emoticons that don't name one.
inline constexpr std::string_view gDefaultPackageId = "chat_face";

// The content type (gChatTypeDef) with which rows of this data type are sent; 0 for system rows.
int gChatDataType2MessageType(int dataType);
// The data type of rows with this content type; the text type if no data type has it.
int gChatMessageType2DataType(int contentType);

// Whether rows of this type aren't messages. Such rows are never counted.
constexpr bool gFakeDataTypeMap(int dataType) { return dataType == gChatDataType::dataType_date; }

// Names of parts of a chat text: links, which can be tapped, and marks that an icon replaces.
namespace gChatLinkName {
inline constexpr std::string_view coordinate = "coordinate";
}  // namespace gChatLinkName

namespace gChatReplaceName {
inline constexpr std::string_view iconSys = "iconSys";
}  // namespace gChatReplaceName

// Kinds of parts before and after a system text.
namespace gChatRichType {
inline constexpr int text = 1, icon = 2;
}  // namespace gChatRichType

constexpr std::string_view gChatRichType2Str(int richType) {
  if (richType == gChatRichType::text) return "text";
  return richType == gChatRichType::icon ? "icon" : std::string_view();
}

namespace gChatHeadType {
inline constexpr int system = 1, custom = 2;
}  // namespace gChatHeadType

namespace gChatTailType {
inline constexpr int default_ = 1, common = 2, custom = 3;
}  // namespace gChatTailType

// A part before or after a chat text: another text, or an icon.
struct ChatRichCfg {
  int richType = gChatRichType::text;
  std::string_view text = {};       // the text itself
  std::string_view des = {};        // the text key, used if `text` is empty
  bool c = true;                    // can be tapped
  bool i = false;                   // italic
  bool u = false;                   // underlined
  std::string_view linkcolor = {};  // empty for the bubble's own colour
  std::string_view name = {};  // tells a tap's handler what was tapped; empty for the default name
  std::string_view custom = {};  // passed to the handler

  std::string_view icon = "#chat_sys.png";
  int width = 53, height = 31;
  double offsetcx = 0, offsetcy = 0, offsety = 0, scale = 1;
};
// The part before or after a text, by its gChatHeadType or gChatTailType; null if the type has
// none.
const ChatRichCfg* gChatHeadTypeCfg(int headType);
const ChatRichCfg* gChatTailTypeCfg(int tailType);

// How rows of a data type are displayed.
struct ChatDataTypeCfg {
  std::string_view name;  // the name in gChatDataType, such as "dataType_pet"
  int contentType = 0;    // gChatTypeDef of players' messages; 0 for system rows
  int headType = gChatHeadType::system;
  int tailType = 0;               // gChatTailType; 0 if nothing follows the text
  std::string_view tailDes = {};  // text key of the common link; empty for "Go"
  bool underline = false;
  bool noMenuCopy = false;      // its menu can't copy the text
  bool needCommonView = false;  // its menu offers to open a screen
};
// The configuration of a data type; null for an unknown one.
const ChatDataTypeCfg* gChatDataTypeCfg(int dataType);
