// Red packets: gold that a player gives to a chat, shared among those who come first.
#pragma once

#include <string>

#include "app/state/base/playerModule.h"
#include "app/state/chat/chatRecords.h"

class redenvelopesCtrl : public PlayerModule {
 public:
  // ---- requests; `uid` is the player's

  // MESSAGE_CHAT_SERVER_GET_RED_PACKET {redPacketInfo}: how a packet stands.
  Request sendCheck(const Value& uid, const Value& RID);
  // Takes a share: MESSAGE_CHAT_SERVER_CLAIM_RED_PACKET {redPacketInfo}, or
  // MESSAGE_CHAT_SERVER_GET_RED_PACKET_FAILED {errMsg, isClaim}.
  Request sendGet(const Value& uid, const Value& RID);

  // Whether a share waits for the player.
  static bool isWaiting(const RedPacketInfo& packet);

  // A packet of the player's to the alliance (`type` 1) or the kingdom (2).
  // The chat opens with MESSAGE_ITEM_USE_SUCCESS_RED_PACKET when it came from an item.
  void give(int type, double gold, int shares, const std::string& text, int redEnvelopesType = 0);
  // The use of an item that sends one: {gold, num, text, type}. Answers as an ItemEffect does.
  std::string_view use(const Value& itemId, const Table& packet);

 private:
  void fail(const char* errMsg, bool isClaim);
  int given_ = 0;
};
