// Tells that a look shows only on the world map: once for each choice, and no longer than that.
#pragma once

#include "app/common/dialogs/commonPromptTip.h"

class OnlyOnMapTip {
 public:
  void tell(int dressId);

 private:
  int told_ = 0;
  Handle<commonPromptTip> tip_;
};
