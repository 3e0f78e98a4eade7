// Carries out what the player chose in a message's menu, and opens what a shared card shows.
#pragma once

#include "app/facade/chat/chatMgrs.h"
#include "app/state/chat/chatRecords.h"

class chatMenuHandlerMgr : public chatBaseMgr {
 public:
  // Carries out an operation of chatConst::OpId. Does nothing if the operation has no handler.
  void onMenuClick(int opId, const ChatRecord& record);
  // Opens the screen or place behind a card, or sends its request (see cards/).
  void onMenuCommonView(const ChatRecord& record);
  void onMenuCommonView_invite_alliance(const ChatRecord& record);
};
