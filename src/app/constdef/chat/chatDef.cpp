/*
 * Keeps the minimum intervals between sends and picks the kind of interval that applies to a text
 * in a channel. The two functions work in sequence: gChatChannel2MsgInterval gives a kind, not
 * seconds, and gChatSendInterval turns that kind into seconds.
 */
#include "app/constdef/chat/chatDef.h"

#include "app/constdef/chat/mailDef.h"

// Returns a reference into a static array, so a changed interval holds for all later callers until
// the program ends.
int& gChatSendInterval(int intervalType) {
  // In the order of gChatSendIntervalType.
  static int seconds[] = {
      5,   // kingdomText
      10,  // kingdomEmotion
      2,   // allianceText
      5,   // allianceEmotion
      5,   // areaText
      10,  // areaEmotion
      5,   // campText
      10,  // campEmotion
      2,   // mailText
      5,   // groupMailText
      5,   // allianceMsgText
      CHATROOM_SEND_TEXT_INTERVAL,
      2,   // teamText
      30,  // reportMsg
  };
  static_assert(std::size(seconds) == gChatSendIntervalType::reportMsg + 1);
  // An unknown kind shares the entry of kingdomText, for reading and for writing.
  return seconds[intervalType >= 0 && intervalType < int(std::size(seconds)) ? intervalType : 0];
}

int gChatChannel2MsgInterval(int channel, int mailType) {
  switch (channel) {
    case gChatChannel::ALLIANCE:
      return gChatSendIntervalType::allianceText;
    case gChatChannel::AREA:
      return gChatSendIntervalType::areaText;
    case gChatChannel::CAMP:
      return gChatSendIntervalType::campText;
    case gChatChannel::MAIL:
      return mailType == gMailType::ALLIANCE_GROUP_MAIL ? gChatSendIntervalType::groupMailText
                                                        : gChatSendIntervalType::mailText;
    case gChatChannel::ALLIANCEMSG:
      return gChatSendIntervalType::allianceMsgText;
    case gChatChannel::CHATROOM:
      return gChatSendIntervalType::chatRoomText;
    case gChatChannel::TEAMMSG:
      return gChatSendIntervalType::teamText;
  }
  // Reached by the kingdom, both escort channels and unknown channels.
  return gChatSendIntervalType::kingdomText;
}
