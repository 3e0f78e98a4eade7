// The server's clock, on which every countdown runs.
#pragma once

#include "app/state/base/playerModule.h"

class timeCtrl : public PlayerModule {
 public:
  double getServerTime() const;  // whole seconds since 1970
  // Asks the server for it. With `checkServerIsOK4SDKCallBack` the answer lets the SDK's push
  // service begin.
  Request getServerTimeReq(const Table& data = {});
};
