// The server's clock, on which every countdown runs.
#pragma once

#include "app/state/base/playerModule.h"

class timeCtrl : public PlayerModule {
 public:
  double getServerTime() const;  // whole seconds since 1970
  // By how many seconds it is ahead of the device's clock.
  double ahead() const { return ahead_; }
  void setAhead(double seconds) { ahead_ = seconds; }
  // Asks the server for it. With `checkServerIsOK4SDKCallBack` the answer lets the SDK's push
  // service begin.
  Request getServerTimeReq(const Table& data = {});

 private:
  double ahead_ = 0;
};
