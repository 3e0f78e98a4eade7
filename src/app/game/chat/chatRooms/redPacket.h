// A red packet that the player can open.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/state/chat/chatRecords.h"

class redPacket : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // A RedPacketInfo, and the chat message that was tapped.
  void initData(const Args& data) override;

 private:
  void showDetail(const RedPacketInfo& info);
  void claim();

  RedPacketInfo info_;
  std::string words_;
};
