// An offer that the player can buy for gold after earning enough of the day's points.
#pragma once

#include "engine/scene/view.h"

struct PointTreasure : Record {
  RECORD(PointTreasure)
  FIELD(int, index)
  FIELD(double, score)
  FIELD(bool, isReceived)
};

class dailyAwardTreasure : public View {
 public:
  void ctor(const Args& params) override;
  void initWithData(const PointTreasure& record);
  // Second edition: sets a frame that is grayed together with the picture.
  virtual void setFrameNode(Node* image) {}

 protected:
  virtual void showState();
  virtual void setIsShowEffect(bool isShown);
  virtual void tapped();
  bool isReached() const;
  bool isBought() const;

  PointTreasure record_;
};
