// A kind of red packet on the sending screen's wheel.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"

class sendRedPacketGiftSingle : public baseView {
 public:
  void initData(int itemId);
  int getClassData() const { return classData; }
  // Only the chosen kind shows its name and light effects.
  void setChosen(bool isChosen);

 private:
  int classData = 0;
  Node* picture_ = nullptr;
  Child<Text> name_{this, "textName"};
  Child<Node> nameGround_{this, "common_pve_bg06_5"};
};

// The kinds, in their order on the wheel.
inline constexpr int kGoldPacket = 800501, kPaidPacket = 805301, kSecretPacket = 811141;
inline constexpr int kPacketKinds[] = {kGoldPacket, kPaidPacket, kSecretPacket};
