// A chest that opens when the player has a certain number of the day's points.
#pragma once

#include "app/state/base/request.h"
#include "engine/layout/timeline.h"
#include "engine/scene/view.h"

// The page's data about a chest.
struct PointChest : Record {
  RECORD(PointChest)
  FIELD(int, index)  // from 1
  FIELD(double, goal)
  FIELD(std::optional<double>, curGoal)  // the player's points
  FIELD(bool, isReceived)
  FIELD(bool, isUpdate)  // the chest was already shown, so a claim is animated
  bool isBelowGoal() const { return curGoal() && *curGoal() < goal(); }
  bool isFull() const { return curGoal() && !isBelowGoal(); }
};

class dailyAwardBox : public View {
 public:
  void ctor(const Args& params) override;
  void initWithData(const PointChest& record);
  int getRedPointt() const { return receiveRed_; }

 protected:
  struct Cfg {
    const char* icon;  // a picture's name, with a placeholder for the chest's number
    Color claimed, unclaimed;
  };
  virtual Cfg initCfg() const;
  virtual void tapped();
  virtual void setIsShowEffect(bool isShown) {}
  virtual void chgBoxState(bool isClaimed);

  PointChest record_;

 private:
  bool oldReceived_ = false;
  int receiveRed_ = 0;
};
