// How chat messages are drawn.
#pragma once

#include <string_view>

// Kinds of cells: whole rows (`date` and all `group_…`), and the parts inside rows.
namespace gChatNodeType {
inline constexpr int text = 1;
inline constexpr int emoticon = 2;
inline constexpr int audio = 3;
inline constexpr int date = 4;
inline constexpr int head = 5;
inline constexpr int name = 6;
inline constexpr int status = 7;
inline constexpr int vip = 8;
inline constexpr int vip_begin = 9;
inline constexpr int extraNode = 10;
inline constexpr int redpacket = 11;
inline constexpr int goldredpacket = 12;
inline constexpr int rally = 13;
inline constexpr int reqhelp = 14;
inline constexpr int systip = 15;
inline constexpr int troy = 16;
inline constexpr int group_text = 17;
inline constexpr int group_emoticon = 18;
inline constexpr int group_audio = 19;
inline constexpr int group_red_packet = 20;
inline constexpr int group_req_help = 21;
inline constexpr int group_sys_text = 22;
inline constexpr int group_troy_treasure = 23;
}  // namespace gChatNodeType

// The base of the keys under which cells are kept for reuse. Some cells of a type differ by a tag;
// their key is this number plus the tag.
constexpr int gChatNodeTypeTag(int nodeType) { return nodeType * 1000; }

// The gChatNodeType of the row that draws a data type; 0 for a text row.
int gChatDataType2NodeType(int dataType);

// The side on which a message is shown.
namespace gChatDirection {
inline constexpr int left = 0, right = 1;
}  // namespace gChatDirection

namespace gChatContentAlign {
inline constexpr int left = 1, center = 2, right = 3;
}  // namespace gChatContentAlign

// The side on which a message's menu opens.
namespace gMenuAlignVType {
inline constexpr int top = 1, bottom = 2;
}  // namespace gMenuAlignVType

namespace gChatNetStatus {
inline constexpr int normal = 0, sending = 1, uploading = 2, downloading = 3, translating = 4,
                     warn_sending = 5, warn_uploading = 6, warn_downloading = 7,
                     warn_translating = 8;
}  // namespace gChatNetStatus

// What the mark beside a message shows about its transfer.
namespace gChatNodeStatus {
inline constexpr std::string_view normal = "normal";
inline constexpr std::string_view loading = "loading";
inline constexpr std::string_view warning = "warning";
inline constexpr std::string_view translating = "translating";
inline constexpr std::string_view unread = "unread";
}  // namespace gChatNodeStatus

constexpr std::string_view gChatNetStatus2NodeStatus(int netStatus) {
  switch (netStatus) {
    case gChatNetStatus::sending:
    case gChatNetStatus::uploading:
    case gChatNetStatus::downloading:
      return gChatNodeStatus::loading;
    case gChatNetStatus::translating:
      return gChatNodeStatus::translating;
    case gChatNetStatus::warn_sending:
    case gChatNetStatus::warn_uploading:
    case gChatNetStatus::warn_downloading:
    case gChatNetStatus::warn_translating:
      return gChatNodeStatus::warning;
  }
  return gChatNodeStatus::normal;
}

namespace gChatReadStatus {
inline constexpr int normal = 0, unread = 1;
}  // namespace gChatReadStatus

// Whether a voice message is being played.
namespace gPlayStatus {
inline constexpr int normal = 0, playing_audio = 1;
}  // namespace gPlayStatus

namespace gChatTheme {
inline constexpr int normal = 0, dark = 1;
}  // namespace gChatTheme

inline int gCurrentChatTheme = gChatTheme::normal;

namespace gChatEmoticonType {
inline constexpr int normal = 1, animation = 2;
}  // namespace gChatEmoticonType

// Kinds of picture that are only loaded when a message needs them.
namespace gChatFileType {
inline constexpr int bubble = 1, avatarframe = 2, headwear = 3, emo_animation = 4;
}  // namespace gChatFileType

// Where a picture comes from: it ships with the client, or is downloaded.
namespace gChatResType {
inline constexpr int localType = 1, downloadType = 2;
}  // namespace gChatResType

// Keywords that make a picture fly across the chat.
namespace gChatKeyWordEffectType {
inline constexpr int beefsteak = 1;
inline constexpr int braciola = 2;
inline constexpr int bye = 3;
inline constexpr int cake = 4;
inline constexpr int charismas_tree = 5;
inline constexpr int cheerup = 6;
inline constexpr int chicken_wing = 7;
inline constexpr int clap = 8;
inline constexpr int coffee = 9;
inline constexpr int coloured_lantern_1 = 10;
inline constexpr int coloured_lantern_2 = 11;
inline constexpr int fireworks = 12;
inline constexpr int flower = 13;
inline constexpr int heart = 14;
inline constexpr int moon = 15;
inline constexpr int please = 16;
inline constexpr int pumpkin_lamp = 17;
inline constexpr int sheep = 18;
inline constexpr int shit = 19;
inline constexpr int sword = 20;
inline constexpr int thumb = 21;
}  // namespace gChatKeyWordEffectType

namespace gChatEffectType {
inline constexpr int attack = 1;
}  // namespace gChatEffectType

inline bool gChatDebug = false;  // whether cells draw their outlines, for developers

// Bubbles in which messages are shown. BUBBLE_ID_NORMAL looks different in each theme. The bubbles
// of dresses have ids from 101 on.
namespace gBubbleId {
inline constexpr int BUBBLE_ID_NORMAL = 1;
inline constexpr int BUBBLE_ID_SELF = 2;
inline constexpr int BUBBLE_ID_SELF_NIGHT = 3;
inline constexpr int BUBBLE_ID_OTHER = 4;
inline constexpr int BUBBLE_ID_OTHER_NIGHT = 5;
inline constexpr int BUBBLE_ID_SYSTEM = 6;
inline constexpr int BUBBLE_ID_SYSTEM_NIGHT = 7;
inline constexpr int BUBBLE_ID_KING = 8;
inline constexpr int BUBBLE_ID_LEGEND_KING = 9;
inline constexpr int BUBBLE_ID_HORN = 10;
inline constexpr int BUBBLE_ID_RED_PACKET = 11;
inline constexpr int BUBBLE_ID_SUPER_PACKET = 12;
inline constexpr int BUBBLE_ID_REQ_RESURRECT_SOLIDER = 13;
inline constexpr int BUBBLE_ID_TROY_TREASURE = 14;
inline constexpr int BUBBLE_ID_NEWYEAR = 15;
}  // namespace gBubbleId

constexpr bool gBubbleIsNoraml(int id) {
  return id >= gBubbleId::BUBBLE_ID_NORMAL && id <= gBubbleId::BUBBLE_ID_OTHER_NIGHT;
}
constexpr bool gBubbleIsSystem(int id) {
  return id == gBubbleId::BUBBLE_ID_SYSTEM || id == gBubbleId::BUBBLE_ID_SYSTEM_NIGHT;
}
// Whether this is a special bubble, whose pictures ship with the client.
constexpr bool gBubbleIdNoCheck(int id) {
  return id >= gBubbleId::BUBBLE_ID_KING && id <= gBubbleId::BUBBLE_ID_NEWYEAR;
}

// Positions in the lists of a skin, which count from 1: the four sides, and the part of a bubble's
// picture that stretches.
namespace gPadding {
inline constexpr int left = 1, right = 2, top = 3, bottom = 4;
}  // namespace gPadding

namespace gMargin = gPadding;

namespace gCapInsets {
inline constexpr int x = 1, y = 2, width = 3, height = 4;
}  // namespace gCapInsets

namespace gHeadWearId {
inline constexpr int HEAD_ID_NORMAL = 1, HEAD_ID_KING = 2;
}  // namespace gHeadWearId

namespace gAvatarFrameId {
inline constexpr int AVATAR_FRAME_ID_NORMAL = 1, AVATAR_FRAME_ID_CAT = 2,
                     AVATAR_FRAME_ID_EXALTED = 3, AVATAR_FRAME_ID_CAMEL = 4,
                     AVATAR_FRAME_ID_OFFLINE_RACE = 5, AVATAR_FRAME_ID_WORLDCUP = 6;
}  // namespace gAvatarFrameId
