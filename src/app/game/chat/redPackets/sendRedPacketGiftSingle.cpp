/*
 * Shows one kind of packet on the wheel by making one of three ready pictures visible, and marks
 * the chosen kind with its name and effects.
 */
#include "app/game/chat/redPackets/sendRedPacketGiftSingle.h"

#include "app/state/items/itemDesRead.h"

VIEW_CLASS(sendRedPacketGiftSingle, .isPart = true);

void sendRedPacketGiftSingle::initData(int itemId) {
  // In the order of kPacketKinds, as both are read with the same index.
  constexpr const char* kPictures[] = {"Node_1_0", "Node_1_1", "Node_1"};
  classData = itemId;
  for (int i = 0; i < int(std::size(kPacketKinds)); ++i) {
    Node& picture = node().at(kPictures[i]);
    picture.setVisible(kPacketKinds[i] == itemId);
    if (kPacketKinds[i] == itemId) picture_ = &picture;
  }
  name_->setText(itemDesRead::getName(itemId));
}

void sendRedPacketGiftSingle::setChosen(bool isChosen) {
  name_->setVisible(isChosen);
  nameGround_->setVisible(isChosen);
  // Stays null for an item that is none of the kinds.
  if (!picture_) return;
  for (const char* effect : {"Node_ef_b", "Node_ef_q"}) picture_->at(effect).setVisible(isChosen);
}
