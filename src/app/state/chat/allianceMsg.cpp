#include "app/state/chat/allianceMsg.h"

#include <algorithm>

#include "app/state/base/tellLoss.h"
#include "app/state/chat/messageNumber.h"

PLAYER_MODULE(allianceMsg);

static bool isIn(const Table& list, const char* field, const Value& id) {
  return std::ranges::any_of(list.values(),
                             [&](const Value& entry) { return entry[field].num() == id.num(); });
}

// ---- the silenced

bool allianceMsg::isLordInShieldList(const Value& uid) const {
  return isIn(aMsgList["shieldlord"].table(), "uid", uid);
}
bool allianceMsg::isAllianceInShieldList(const Value& aid) const {
  return isIn(aMsgList["shieldalliance"].table(), "aid", aid);
}

Request allianceMsg::reqAllianceMessageShieldList() {
  return ask("allianceMsg.reqAllianceMessageShieldList");
}
Request allianceMsg::reqOperateShieldList(int opType, const Table& opList) {
  return tellLoss(ask("allianceMsg.reqOperateShieldList", {opType, opList}),
                  "MESSAGE_ALLIACNE_GET_SHIELD_LIST_SUCCESS");
}

// ---- boards

Request allianceMsg::reqAllianceMsgList(const Value& allianceId, int nextIndex) {
  return ask("allianceMsg.reqAllianceMsgList", {allianceId, nextIndex});
}
Request allianceMsg::reqSendAllianceMsg(const Value& allianceId, const Table& content) {
  return ask("allianceMsg.reqSendAllianceMsg", {allianceId, content, newMessageNumber()});
}
