// Which operations a message offers when it is tapped.
#pragma once

#include <vector>

#include "app/facade/chat/chatMgrs.h"
#include "app/state/chat/chatRecords.h"

class chatMenuMgr : public chatBaseMgr {
 public:
  // Operations of chatConst::OpId in the order of their buttons. If there are none, no menu opens.
  std::vector<int> getMenus(const ChatRecord& record) const;
};
