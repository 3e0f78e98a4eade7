// Operations on other players, which menus, portraits and the native chat request through the
// message bus. Asks the player for confirmation where needed, sends the request to the server and
// reports the result.
#pragma once

#include "app/facade/chat/chatMgrs.h"
#include "engine/base/value.h"

class chatMsgMgr : public chatBaseMgr {
 public:
  enum class Style { Live, Older };  // the older chat shows no loading mark
  explicit chatMsgMgr(Style style = Style::Live) : style_(style) {}
  void registerMessageListener() override;

 protected:
  // Called when the player has left the alliance or was expelled, or when the alliance was
  // dissolved.
  virtual void leftAlliance(bool isKicked);

 private:
  void tellOf(const char* key, const Table& message) const;

  // ---- blocking a player, whose messages the server then no longer sends
  void msgRequesShieldUser(const Table& message);
  void msgRequestUnShieldUser(const Table& message);

  // ---- players and alliances that the player's alliance has silenced
  void msgRequesForbidUser(const Table& message);
  void msgReqOperateShieldList(const Table& message);

  // ---- screens of players and alliances
  void requestLordData(const Table& message);
  void sMsgLordData(const Table& message);
  void sMsgReqAllianceInfoBack(const Table& message);

  Style style_;
};
