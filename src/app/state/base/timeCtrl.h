// The server's clock, on which every countdown runs.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class timeCtrl : public PlayerModule {
 public:
  double getServerTime() const;  // whole seconds since 1970
  // How many seconds the server's clock is ahead of the device's.
  double ahead() const { return ahead_; }
  void setAhead(double seconds) { ahead_ = seconds; }
  // Asks the server for the time. With `checkServerIsOK4SDKCallBack`, the SDK's push service starts
  // when the answer comes.
  Request getServerTimeReq(const Table& data = {});
  static constexpr Question<void()> askServerTime{"timeCtrl.getServerTimeReq"};

 private:
  double ahead_ = 0;
};
