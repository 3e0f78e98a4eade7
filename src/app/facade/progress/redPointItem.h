// A badge that follows one count by itself. It is made over a layout, whose "Image_badge" shows
// the number.
#pragma once

#include "app/common/panels/baseView.h"

class redPointItem : public baseView {
 public:
  // The name is the `type` of the badge notices that tell the count; hidden until the first.
  void initData(const Value& redPointName);
  void onMessageListener() override;

 private:
  void showCount(double count);

  Value name_;
};
