// In the second edition the seconds are at the end of the bubble away from the head.
#include "app/constdef/chat/chatNodeDef.h"
#include "app/game/chat/chatRooms/cells/chatAudioNode.h"

class zym_chatAudioNode : public chatAudioNode {
 protected:
  Places placesOf(bool isRA) const override {
    Point left = bubble().getContentPos(), right = bubble().getContentPosRB();
    double half = secondsWidth() / 2, middle = left.y + 16;
    if (isRA) return {{left.x + 12, left.y}, {right.x - half, middle}};
    if (data_.direction() == gChatDirection::right) {
      double padding = skin_ ? skin_->padding()[gPadding::right].num() : 15;
      // Without a skin the padding is 15, so seconds 30 wide get x = 15 + 15 = 30.
      return {{right.x - 7, right.y - 4}, {half + padding, middle}};
    }
    return {{25, right.y - 4}, {bubble().getBubbleWidth() - 60, middle}};
  }

  void alignContent() override {
    // Runs first, so that the x set below is the one that stays.
    chatAudioNode::alignContent();
    Text* time = bottomLabel();
    if (!time) return;
    bool isRight = data_.direction() == gChatDirection::right;
    // In a bubble 200 wide, a label 50 wide gets x = 40 for the right direction and 200 - 40 - 50
    // = 110 otherwise.
    time->setX(isRight ? 40 : bubble().getBubbleWidth() - 40 - time->width());
  }
};

VIEW_OVERLAY(chatAudioNode);
