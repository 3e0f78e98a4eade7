/*
 * Turns a chat channel into a waiting time in two steps. gChatChannel2MsgInterval picks the
 * interval type, and gChatSendInterval uses that type as an index into one table of seconds shared
 * by every caller.
 */
#include "app/constdef/chatDef.h"

#include "app/constdef/mailDef.h"

int& gChatSendInterval(int intervalType) {
  static int seconds[] = {
      5,
      10,  // kingdom: text, emoticon
      2,
      5,  // alliance
      5,
      10,  // area
      5,
      10,  // camp
      2,
      5,                            // mail to a player, to the alliance
      5,                            // message board
      CHATROOM_SEND_TEXT_INTERVAL,  // chat room
      2,                            // team
      30,                           // complaints
  };
  // A new interval type needs its own row, or this stops the build; that works only while
  // reportMsg stays the last type.
  static_assert(std::size(seconds) == gChatSendIntervalType::reportMsg + 1);
  // An index outside the table, such as -1 or 14, selects row 0, which starts at 5. The result is
  // a reference into the static table, so assigning to it changes the interval for later calls
  // too.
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
      // mailType matters only for this channel; the other cases ignore it.
      return mailType == gMailType::ALLIANCE_GROUP_MAIL ? gChatSendIntervalType::groupMailText
                                                        : gChatSendIntervalType::mailText;
    case gChatChannel::ALLIANCEMSG:
      return gChatSendIntervalType::allianceMsgText;
    case gChatChannel::CHATROOM:
      return gChatSendIntervalType::chatRoomText;
    case gChatChannel::TEAMMSG:
      return gChatSendIntervalType::teamText;
  }
  return gChatSendIntervalType::kingdomText;
}
