// A red packet that is paid for with money: the server's permission, the purchase, and the packet.
#pragma once

#include <string>

#include "app/common/panels/baseView.h"
#include "app/game/chat/redPackets/packetReceivers.h"

// Created on a node within the form. It handles the answers while that node is on the stage.
class paidPacket : public baseView {
 public:
  // `sent` runs when the packet is in the chat.
  void init(const Handle<packetReceivers>& receivers, Fn<void()> sent);
  // An offer: {rid, price, result = [currency, amount]}.
  void send(const Table& offer, int shares, const std::string& text);
  void onMessageListener() override;

 private:
  void ask(int shares, const std::string& text);
  Node* form() const { return node().parent(); }  // the loading mark covers the form

  Handle<packetReceivers> receivers_;
  Fn<void()> sent_;
  Value rid_;
  bool isAsking_ = false;
};
