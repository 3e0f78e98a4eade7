// Red packets: gold that a player gives to a chat, shared among those who come first.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/chat/chatRecords.h"

class redenvelopesCtrl : public PlayerModule {
 public:
  // ---- requests

  // Asks for the state of a packet. Answered by MESSAGE_CHAT_SERVER_GET_RED_PACKET {redPacketInfo}.
  static constexpr Order<void(const Value& RID)> sendCheck{"redenvelopesCtrl.sendCheck"};
  // Takes a share. Answered by MESSAGE_CHAT_SERVER_CLAIM_RED_PACKET {redPacketInfo}, or by
  // MESSAGE_CHAT_SERVER_GET_RED_PACKET_FAILED {errMsg, isClaim}.
  static constexpr Order<void(const Value& RID)> sendGet{"redenvelopesCtrl.sendGet"};

  // The currency of the packets that open with a phrase.
  static constexpr int kFestivalGold = 811151;
  static int currencyOf(const RedPacketInfo& packet);

  static bool isOver(const RedPacketInfo& packet);
  static bool isWaiting(const RedPacketInfo& packet);  // whether a share waits for the player
};
