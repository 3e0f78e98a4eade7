// The receivers of a red packet, either the alliance or the kingdom, and the words that go with it.
#pragma once

#include <string>

#include "engine/scene/view.h"
#include "engine/widgets/checkBox.h"
#include "engine/widgets/textField.h"

// Created on the node that holds the two boxes.
class packetReceivers : public View {
 public:
  void ctor(const Args& params) override;
  void changeType(bool isAlliance);
  // Keeps the player from changing the receivers.
  void lock();
  bool isAlliance() const { return isAlliance_; }
  int type() const { return isAlliance_ ? 1 : 2; }  // the number that requests use
  // Whether the chosen receivers exist. If not, offers to join an alliance.
  bool check() const;
  // Makes the chat open on the receivers' channel once the packet is there.
  void rememberChannel() const;

 private:
  bool isAlliance_ = false;
  Child<CheckBox> alliance_{this, "Button_alliance"}, kingdom_{this, "Button_kingdom"};
};

// Sets the labels that all forms have: the receivers, the amount, the number of shares, and the
// words.
void showPacketLabels(const Node& form);
void initPacketMessage(TextField& field);
// Returns the player's words, or else the default ones.
std::string packetMessage(const TextField& field);
