// A tip that describes an item in a list of rewards while the item is pressed.
#pragma once

#include "app/facade/items/commonItemTips.h"
#include "engine/widgets/scrollView.h"

class rewardTip {
 public:
  // Shows the tip `above` points over the item, or as far below it if the list has no room above.
  // `isAtItem`: it also moves sideways to the item, as far as it fits into the list.
  void show(ScrollView& list, const Node& item, const Value& id, double above,
            bool isAtItem = false);
  void hide();

 private:
  Handle<commonItemTips> tip_;
};
