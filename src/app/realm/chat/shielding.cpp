// The writers whom the player has blocked, and the channel that was chosen last.

#include "app/realm/base/rule.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/others/realmWorld.h"

namespace {

Table shielded() { return module<chatCtrl>().getAllianceShield(); }

const Rule shield(chatCtrl::shieldUser, [](PlayerId playerId) -> Answer {
  const auto lord = module<realmWorld>().lord(playerId);
  if (!lord) return refusal(gErrDef::Err_UID_NOT_LEGAL);
  const PlayerInfo player = lord->uinfo();
  shielded().set(Key(playerId.text()), player.table.copy());
  return {"MESSAGE_CHAT_SHIELD_USER",
          {{"data", Table{{"uid", playerId}, {"nickName", player.nickName()}}}}};
});

const Rule unshield(chatCtrl::unShieldUser, [](PlayerId playerId) -> Answer {
  const Key key(playerId.text());
  const Value entry = shielded()[key];
  if (entry.isNothing()) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  shielded().set(key, {});
  return {"MESSAGE_CHAT_UNSHIELD_USER", {{"data", Table{{"nickName", entry["nickName"]}}}}};
});

const Rule choose(chatCtrl::setChatChannel, [](int code) {
  records("chatState").set("channel", code);
  return Answer();
});

}  // namespace
