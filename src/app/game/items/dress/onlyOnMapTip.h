// Tells the player when a look shows only on the world map. The tip comes once per choice and is
// removed when another look is chosen.
#pragma once

#include "app/common/dialogs/commonPromptTip.h"

class OnlyOnMapTip {
 public:
  void tell(int dressId);

 private:
  int told_ = 0;
  Handle<commonPromptTip> tip_;
};
