// Operations on other players that menus, heads and the native chat ask for by message: it asks the
// player where that is needed, sends the request and tells how it went.
#pragma once

#include "app/facade/chat/chatMgrs.h"
#include "engine/base/value.h"

class chatMsgMgr : public chatBaseMgr {
 public:
  void registerMessageListener() override;

 private:
  // ---- what only the player himself no longer reads
  void msgRequesShieldUser(const Table& message);
  void msgRequestUnShieldUser(const Table& message);
  void onShieldUser(const Table& message);
  void onUnShieldUser(const Table& message);

  // ---- the alliance's list of those who may not speak
  void msgRequesForbidUser(const Table& message);
  void msgReqOperateShieldList(const Table& message);

  // ---- screens of players and alliances
  void requestLordData(const Table& message);
  void sMsgLordData(const Table& message);
  void sMsgReqAllianceInfoBack(const Table& message);

  // ---- the own alliance
  void sMsgAllianceBeKicked(const Table& message);
  void leftAlliance(const Table& message);
};
