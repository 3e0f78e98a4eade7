// Operations on other players that menus, heads and the native chat ask for by message: it asks the
// player where that is needed, sends the request and tells how it went.
#pragma once

#include "app/facade/chat/chatMgrs.h"
#include "engine/base/value.h"

class chatMsgMgr : public chatBaseMgr {
 public:
  enum class Style { Live, Older };  // the older chat shows no loading mark
  explicit chatMsgMgr(Style style = Style::Live) : style_(style) {}
  void registerMessageListener() override;

 protected:
  // Runs when the player has left his alliance, was expelled, or the alliance has ended.
  virtual void leftAlliance(bool isKicked);

 private:
  void tellOf(const char* key, const Table& message) const;

  // ---- what only the player himself no longer reads
  void msgRequesShieldUser(const Table& message);
  void msgRequestUnShieldUser(const Table& message);

  // ---- the alliance's list of those who may not speak
  void msgRequesForbidUser(const Table& message);
  void msgReqOperateShieldList(const Table& message);

  // ---- screens of players and alliances
  void requestLordData(const Table& message);
  void sMsgLordData(const Table& message);
  void sMsgReqAllianceInfoBack(const Table& message);

  Style style_;
};
