// Tells in a list of rewards what a thing is while a finger rests on it.
#pragma once

#include "app/facade/items/commonItemTips.h"
#include "engine/widgets/scrollView.h"

class rewardTip {
 public:
  // So far over the thing; below it where the list shows no room above.
  void show(ScrollView& list, const Node& item, const Value& id, double above);
  void hide();

 private:
  Handle<commonItemTips> tip_;
};
