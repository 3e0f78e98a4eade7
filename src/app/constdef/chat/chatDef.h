// Chat: channels, what is sent in them, and the limits of sending.
#pragma once

#include <string>
#include <string_view>

namespace gChatChannel {
inline constexpr int KINGDOM = 1, ALLIANCE = 2, MAIL = 3, ALLIANCEMSG = 4, CHATROOM = 5,
                     ESCORTKINGDOM = 6, ESCORTALLIANCE = 7, TEAMMSG = 8, AREA = 9, CAMP = 10;
}  // namespace gChatChannel

// Tabs of the chat screen, in the order of the channels.
namespace gChatTypeUI {
inline constexpr int kingdom = 0, alliance = 1, mail = 2, allianceMsg = 3, chatRoom = 4,
                     escortKingdom = 5, escortAlliance = 6, teamMsg = 7, area = 8, camp = 9;
}  // namespace gChatTypeUI

constexpr int gChatTypeUI2ChatChannel(int chatType) { return chatType + 1; }
constexpr int gChatChannel2ChatTypeUI(int channel) { return channel - 1; }

// Whether a row with the date separates the messages of different days.
constexpr bool gNeedInsertDate(int channel) {
  return channel >= gChatChannel::KINGDOM && channel <= gChatChannel::CAMP &&
         channel != gChatChannel::ESCORTKINGDOM && channel != gChatChannel::ESCORTALLIANCE;
}

// Types of chat, and types of message content.
namespace gChatTypeDef {
inline constexpr int chat_alliance_type = 1;
inline constexpr int chat_kingDom_type = 2;
inline constexpr int chat_content_expression = 3;
inline constexpr int chat_content_text = 4;
inline constexpr int chat_send_message_prop = 5;
inline constexpr int chat_send_message_gold = 6;
inline constexpr int chat_alliance_message = 7;
inline constexpr int chat_kingDom_message = 8;
inline constexpr int chat_gm_message = 9;
inline constexpr int chat_mod_message = 10;
inline constexpr int chat_smod_message = 11;
inline constexpr int chat_alliance_sys_message = 12;
inline constexpr int chat_kingDom_sys_message = 13;
inline constexpr int chat_content_system_notice = 15;
inline constexpr int chat_content_system_announcement = 16;
inline constexpr int chat_content_system_announcement_scroll = 17;
inline constexpr int chat_content_system_announcement_with_scroll = 18;
inline constexpr int chat_content_fightReport = 19;
inline constexpr int chat_content_system_new_king = 20;
inline constexpr int chat_content_system_control_king_castle = 21;
inline constexpr int chat_content_system_king_msg = 22;
inline constexpr int chat_content_equip_create = 23;
inline constexpr int chat_content_equip_share = 24;
inline constexpr int chat_content_pyramid_share = 25;
inline constexpr int chat_content_red_packet = 26;
inline constexpr int chat_content_audio = 27;
inline constexpr int chat_content_eliminateGame_share = 28;
inline constexpr int chat_content_enlist_hero_share = 29;
inline constexpr int chat_content_devil_valley_team = 30;
inline constexpr int chat_content_devil_valley_battle = 31;
inline constexpr int chat_content_help_resurrect_solider = 32;
inline constexpr int chat_content_troy_treasure = 33;
inline constexpr int chat_area_type = 34;
inline constexpr int chat_area_message = 35;
inline constexpr int chat_camp_type = 36;
inline constexpr int chat_camp_message = 37;
inline constexpr int chat_content_alliance_team_attr = 1000;
inline constexpr int chat_content_share_city_layout = 1001;
}  // namespace gChatTypeDef

// The number under which the server remembers the channel shown on the main screen; 0 for a channel
// without one.
constexpr int gChatChannel2Server(int channel) {
  switch (channel) {
    case gChatChannel::ALLIANCE:
      return gChatTypeDef::chat_alliance_type;
    case gChatChannel::KINGDOM:
      return gChatTypeDef::chat_kingDom_type;
    case gChatChannel::AREA:
      return gChatTypeDef::chat_area_type;
    case gChatChannel::CAMP:
      return gChatTypeDef::chat_camp_type;
  }
  return 0;
}
constexpr int gServer2ChatChannel(int code) {
  switch (code) {
    case gChatTypeDef::chat_alliance_type:
      return gChatChannel::ALLIANCE;
    case gChatTypeDef::chat_area_type:
      return gChatChannel::AREA;
    case gChatTypeDef::chat_camp_type:
      return gChatChannel::CAMP;
  }
  return gChatChannel::KINGDOM;
}

// The chat that a red packet goes to: 1 alliance, 2 kingdom; 0 where none can be sent.
constexpr int gChatChannel2RPChatType(int channel) {
  if (channel == gChatChannel::ALLIANCE) return 1;
  return channel == gChatChannel::KINGDOM ? 2 : 0;
}
constexpr int gRPChatType2ChatChannel(int type) {
  if (type == 1) return gChatChannel::ALLIANCE;
  return type == 2 ? gChatChannel::KINGDOM : 0;
}

// The lists in which the messages of a channel are kept.
namespace gChatSet {
inline constexpr int TOTAL = 1, NOTICE = 2, RED_PACKET = 3;
}  // namespace gChatSet

// What a history request asks for.
namespace gCannelContentType {
inline constexpr int TOTAL = 1, NOTICE = 2, RED_PACKET = 3;
}  // namespace gCannelContentType

constexpr bool isPublicChatChannel(int channel) {
  return channel == gChatChannel::KINGDOM || channel == gChatChannel::ALLIANCE ||
         channel == gChatChannel::AREA || channel == gChatChannel::CAMP;
}
constexpr bool gNeedCountExist(int channel, int chatSet) {
  return isPublicChatChannel(channel) || channel == gChatChannel::MAIL;
}
constexpr bool gNeedCountRealNum(int channel) { return isPublicChatChannel(channel); }

// Paging through the history: to older messages, or back to newer ones.
namespace gDirection {
inline constexpr int FORWARD = 1, BACKWARDS = 2;
}  // namespace gDirection

// Whether a batch is added in the order in which it came. New messages come oldest first and are
// added in front, history comes newest first and is added at the end, so the newest message is
// always the first.
namespace gDataDirection {
inline constexpr int order = 1, reverse = 2;
}  // namespace gDataDirection

constexpr int gDataDirectionCfg(int channel) { return gDataDirection::order; }
constexpr int gChatPageSize(int channel) { return 20; }

// Where a translated text comes from.
namespace gChatTypeUIFrom {
inline constexpr std::string_view kingdom = "chatKingdom";
inline constexpr std::string_view alliance = "chatAlliance";
inline constexpr std::string_view mail = "chatMail";
inline constexpr std::string_view allianceMsg = "chatAllianceMsg";
inline constexpr std::string_view chatRoom = "chatRoomMsg";
inline constexpr std::string_view teamMsg = "chatTeamMsg";
}  // namespace gChatTypeUIFrom

// The gChatTypeUIFrom of a channel, which also names its history and its translations.
constexpr std::string_view gChatChannel2From(int channel) {
  constexpr std::string_view names[] = {
      "chatKingdom",   "chatAlliance",   "chatMail",    "chatAllianceMsg", "chatRoomMsg",
      "escortKingdom", "escortAlliance", "chatTeamMsg", "chatArea",        "chatCamp"};
  return channel >= 1 && channel <= 10 ? names[channel - 1] : std::string_view();
}
// The channel of a gChatTypeUIFrom; 0 for a name that doesn't belong to a channel.
constexpr int gChatTypeUIFrom2Channel(std::string_view from) {
  for (int channel = 1; channel <= 10; ++channel)
    if (gChatChannel2From(channel) == from) return channel;
  return 0;
}
// Whether messages with that gChatTypeUIFrom are translated automatically; escort news arrives
// translated.
constexpr bool gChatAutoTranslate(std::string_view from) {
  const int channel = gChatTypeUIFrom2Channel(from);
  return channel && channel != gChatChannel::ESCORTKINGDOM &&
         channel != gChatChannel::ESCORTALLIANCE;
}

// The menus of a message.
namespace gMenuType {
inline constexpr int chat_self = 1, chat_other = 2, escort_log = 3;
}  // namespace gMenuType

// What can be shared in a chat.
namespace gChatShareType {
inline constexpr int VOICE_CHAT_ROOM = 1, SHARE_DRESS = 2, BEAUTIFUL_TOWN_VOTE = 3,
                     WISH_ASK_HELP = 4, SHARE_RACE_TIME = 5, SHARE_MAP_POS = 6;
}  // namespace gChatShareType

namespace gChatSkinType {
inline constexpr int CHAT_FRAME = 1, HEAD_FRAME = 2;
}  // namespace gChatSkinType

// Which chat screens are used: the client's own (NATIVE) or the phone's (SDK).
namespace gChatVersion {
inline constexpr int NONE = 0, NATIVE = 1, SDK = 2;
}  // namespace gChatVersion

// The player's status in a room.
namespace gChatRoomState {
inline constexpr int NORMAL = 0, HIDE = 1, KICKED = 2;
}  // namespace gChatRoomState

namespace gChatRoomMsgType {
inline constexpr int CHAT = 1, SYSTEM = 2;
}  // namespace gChatRoomMsgType

namespace gChatRoomChatType {
inline constexpr int TEXT = 1, EMOJI = 2, VOICE = 3, VIDEO = 4, IMAGE = 5;
}  // namespace gChatRoomChatType

namespace gChatRoomSystemType {
inline constexpr int CREATE = 1, ADD_MEMBER = 2, DEL_MEMBER = 3, QUIT_MEMBER = 4, MODIFY_NAME = 5;
}  // namespace gChatRoomSystemType

// Status of a voice or file message.
namespace gMsgStatus {
inline constexpr int WAIT_DOWNLOAD = 1, DOWNLOADING = 2, DOWNLOAD_FAIL = 3, UNREAD = 4, READ = 5;
}  // namespace gMsgStatus

// Chat rooms; intervals in seconds.
inline constexpr int CHATROOM_DATA_MAX_NUM = 500;
inline constexpr int CHATROOM_INACTIVE_CHECK_INTERVAL = 86400;
inline constexpr int CHATROOM_INACTIVE_CLEAR_INTERVAL = 2592000;
inline constexpr int CHATROOM_MAP_IDLE_CHECK_INTERVAL = 43200;
inline constexpr int CHATROOM_MAP_IDLE_CLEAR_INTERVAL = 43200;
inline constexpr int CHATROOM_SEND_TEXT_INTERVAL = 2;
inline constexpr int CHATROOM_SEND_EMOJI_INTERVAL = 5;
inline constexpr int CHATROOM_DATA_SAVE_TO_DB_INTERVAL = 120;

// Maximum lengths of texts, in characters.
namespace gChatMaxLength {
inline constexpr int normalChatLength = 200, allianceChatLength = 200,
                     kongdomNoticeChatLength = 120, redPacketContent = 40;
}  // namespace gChatMaxLength

// Kinds of message, each with its own minimum interval between sends.
namespace gChatSendIntervalType {
inline constexpr int kingdomText = 0;
inline constexpr int kingdomEmotion = 1;
inline constexpr int allianceText = 2;
inline constexpr int allianceEmotion = 3;
inline constexpr int areaText = 4;
inline constexpr int areaEmotion = 5;
inline constexpr int campText = 6;
inline constexpr int campEmotion = 7;
inline constexpr int mailText = 8;
inline constexpr int groupMailText = 9;
inline constexpr int allianceMsgText = 10;
inline constexpr int chatRoomText = 11;
inline constexpr int teamText = 12;
inline constexpr int reportMsg = 13;
}  // namespace gChatSendIntervalType

// The minimum interval between two messages of a kind, in seconds. Developers may shorten it.
int& gChatSendInterval(int intervalType);
// The gChatSendIntervalType of a text in this channel. `mailType` matters for mails only: those to
// a player and those to the alliance have different intervals.
int gChatChannel2MsgInterval(int channel, int mailType = 0);

// Voice messages, in seconds: the timeouts for uploading and downloading, and the delay before a
// loading mark is shown.
namespace gChatCheckOutTime {
inline constexpr double chatAudioUpLoading = 15.0, chatAudioDownLoading = 15.0,
                        chatAudioDelayShowLoading = 0.5;
}  // namespace gChatCheckOutTime

// Seconds after which something sent in a chat expires.
namespace gChatExpired {
inline constexpr int redPacket = 86400;
}  // namespace gChatExpired

// Reasons for a complaint.
namespace gChatReportType {
inline constexpr int ABUSE = 1, ATTACK_FAMILY = 2, RELIGIOUS_VIOLATION = 3,
                     DISCLOSE_ONES_PRIVACY = 4, ATTACK_STATE_LEADERS = 5, OTHER = 6;
}  // namespace gChatReportType

// The state of the voice rooms: not ready, ready, in a room.
namespace gVoiceState {
inline constexpr int offLine = 1, onLine = 2, inRoom = 3;
}  // namespace gVoiceState

// How a player speaks in a voice room: while a button is held, at any time, or not at all.
namespace gSpeakStyle {
inline constexpr int hold = 1, free = 2, mute = 3;
}  // namespace gSpeakStyle

// Owners of loading marks. A mark can only be closed by its owner.
namespace gShowLoadingMark {
inline constexpr std::string_view chat = "chat";
}  // namespace gShowLoadingMark

// The name of a room that hasn't been named yet: a text key.
inline constexpr std::string_view __gCrName_ = "chatroom_default_name";
// The name of a room as players see it; `textOf` returns the text of a key.
template <class TextOf>
std::string gGetCrName(std::string_view crName, const TextOf& textOf) {
  return crName == __gCrName_ ? textOf(crName) : std::string(crName);
}
