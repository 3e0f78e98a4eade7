// A row for a march of the raiders in the alliance's event. It looks like the rows of the watch
// tower.
#pragma once

#include "app/game/wars/watchTower/watchTowerProgressBar.h"
#include "app/state/world/marchQueue.h"

class watchTowerSoulSingle : public View {
 public:
  void initData(const MarchQueue::Shown& march);

 protected:
  void ctor(const Args& params) override;

 private:
  Child<Text> aim_{this, "textAim"};
  Handle<watchTowerProgressBar> single_;
  MarchQueue::Shown march_;
};
