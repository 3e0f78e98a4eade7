// Red packets in the chat: which screen a tapped one opens, what a claim changes, and where the
// chat goes when the player has sent one.
#pragma once

#include "app/constdef/chat/chatDef.h"
#include "app/facade/chat/chatMgrs.h"
#include "app/state/chat/chatRecords.h"

class chatRedPacketMgr : public chatBaseMgr {
 public:
  void reset() override;
  void registerMessageListener() override;

  // Sets which message was tapped. Call this before requesting the packet's state.
  void setReqChatMessage(const ChatRecord& message) { reqChatMessage_ = message; }
  // With true, the next answer opens the list of who got what, whatever state the packet is in.
  void setIsReqViewRedPacket(bool value) { isReqViewRedPacket_ = value; }
  bool getIsReqViewRedPacket() const { return isReqViewRedPacket_; }
  // The gChatChannel of the packet that the player is sending.
  void setSendRPChannel(int channel) { sendRPChannel = channel; }

  void setAllianceSurpise(const Value& value) { allianceSurpise_ = value.isTrue(); }
  void setKingdomSurprise(const Value& value) { kingdomSurpise_ = value.isTrue(); }
  void setAreaSurprise(const Value& value) { areaSurpise_ = value.isTrue(); }
  void setCampSurprise(const Value& value) { campSurpise_ = value.isTrue(); }
  bool hasAllianceSurprise() const { return allianceSurpise_; }
  bool hasKingdomSurprise() const { return kingdomSurpise_; }
  bool hasAreaSurprise() const { return areaSurpise_; }
  bool hasCampSurprise() const { return campSurpise_; }

  Value sendRPChannel;

 private:
  void sMsgRedPacketBack(const RedPacketInfo& info);
  void sMsgUseRedPacketSuccess();
  // Updates the messages that show this packet.
  void showState(const RedPacketInfo& info, bool isClaimed);

  ChatRecord reqChatMessage_;
  bool isReqViewRedPacket_ = false;
  bool allianceSurpise_ = false, kingdomSurpise_ = false, areaSurpise_ = false,
       campSurpise_ = false;
};
