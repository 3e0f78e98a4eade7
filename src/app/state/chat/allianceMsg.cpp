/*
 * Looks up players and alliances in the shielded lists of `allianceBoards`, and numbers each
 * message before it goes out as the order `write`.
 */
#include "app/state/chat/allianceMsg.h"

#include <algorithm>

#include "app/state/chat/messageNumber.h"

PLAYER_MODULE(allianceMsg);

// Ids are compared as numbers. An empty list matches nobody.
static bool isIn(const Table& list, const char* field, const Value& id) {
  return std::ranges::any_of(list.values(),
                             [&](const Value& entry) { return entry[field].num() == id.num(); });
}

// ---- who may not write

bool allianceMsg::isLordInShieldList(PlayerId uid) const {
  return isIn(aMsgList["shieldlord"].table(), "uid", uid);
}
bool allianceMsg::isAllianceInShieldList(AllianceId aid) const {
  return isIn(aMsgList["shieldalliance"].table(), "aid", aid);
}

// ---- boards

Request allianceMsg::reqSendAllianceMsg(AllianceId allianceId, const Table& content) {
  return write(allianceId, content, newMessageNumber());
}
