// A player's head in lists and in the older chat rows, with a crown for rulers. It can also show an
// alliance's flag.
#pragma once

#include "app/facade/players/chatHeadNode.h"

class playerAvatarBox : public baseView {
 public:
  // {playerId, imageId, avatar, imgPlayer, chatType, alv, isKing, isLegendKing, isHegemon}
  void initWithData(const Table& data);
  // {allianceId, allianceFlag, playerId, chatType}
  void initWithAllianceData(const Table& data);
  void setBtnTouchEnabled(bool isEnabled) { head_->setBtnTouchEnabled(isEnabled); }
  bool getIsTouchPointInPlayer(Point world) const { return head_->btnPlayer->hits(world); }
  double getItemWidth() const { return chatHeadNode::kSide; }
  double getItemHeight() const { return chatHeadNode::kSide; }
  // On paper, and in the lists of the second edition, the head has no background of its own.
  void setPeperStyle() { head_->setImgPlayerBgVisible(false); }
  void setPlayerAvatarZYMStyle() { head_->setImgPlayerBgVisible(false); }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  Handle<chatHeadNode> head_;
  Image* crown_ = nullptr;
};
