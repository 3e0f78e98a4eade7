// Who receives a red packet, the alliance or the kingdom, and the words that go with it.
#pragma once

#include <string>

#include "engine/scene/view.h"
#include "engine/widgets/checkBox.h"
#include "engine/widgets/textField.h"

// Made over the node that holds the two boxes.
class packetReceivers : public View {
 public:
  void ctor(const Args& params) override;
  void changeType(bool isAlliance);
  // The choice can't be changed.
  void lock();
  bool isAlliance() const { return isAlliance_; }
  int type() const { return isAlliance_ ? 1 : 2; }  // as requests have it
  // Whether there is anybody to send it to. If not, the player may join an alliance.
  bool check() const;
  // The chat opens on their channel once the packet is there.
  void rememberChannel() const;

 private:
  bool isAlliance_ = false;
  Child<CheckBox> alliance_{this, "Button_alliance"}, kingdom_{this, "Button_kingdom"};
};

// The labels that all forms have: whom to, how much, how many, what to say.
void showPacketLabels(const Node& form);
void initPacketMessage(TextField& field);
// What the player wrote, or else the usual words.
std::string packetMessage(const TextField& field);
