// An offer for gold that the player may buy once he has so many points of the day.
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
  // What is grayed with the picture; the second edition's.
  virtual void setFrameNode(Node* image) {}

 protected:
  virtual void showState();
  virtual void setIsShowEffect(bool isShown);
  virtual void tapped();
  bool isReached() const;
  bool isBought() const;

  PointTreasure record_;
};
