// A badge that keeps its count up to date by itself. It needs a layout whose "Image_badge" shows
// the number.
#pragma once

#include "app/common/panels/baseView.h"

class redPointItem : public baseView {
 public:
  // Shows the count of the MESSAGE_GREEN_POINT_UPDATE messages whose `type` is `redPointName`. The
  // badge is hidden until the first one.
  void initData(const Value& redPointName);
  void onMessageListener() override;

 private:
  void showCount(double count);

  Value name_;
};
