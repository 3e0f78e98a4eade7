// The message boards of alliances, and who may not write on the own one.
#pragma once

#include <string>

#include "app/state/base/playerModule.h"

class allianceMsg : public PlayerModule {
 public:
  allianceMsg();

  // ---- the own alliance's list of the silenced
  bool isLordInShieldList(const Value& uid) const;
  bool isAllianceInShieldList(const Value& aid) const;
  // MESSAGE_ALLIACNE_GET_SHIELD_LIST_SUCCESS; then `aMsgList` is up to date.
  Request reqAllianceMessageShieldList();
  // A gAShieldListOperate on {uid} or {aid}: then MESSAGE_ALLIACNE_UNLOCK_SHIELD_SUCCESS, or the
  // list anew.
  Request reqOperateShieldList(int opType, const Table& opList);
  // The player's alliance is another one now, with a list of its own.
  void clear() { aMsgList = Table(); }
  // {shieldlord = [{uid, nickName, abbr, iconID, avatar}], shieldalliance = [{aid, aname, flag,
  // allianceColour}]}
  Table aMsgList;

  // ---- boards

  // A page, the newest entry first; the first page is 1. MESSAGE_ALLIANCE_HISTORY_ALLIANCE_MSG
  // {retdata = {msglist}, nextindex}, without the latter at the end.
  Request reqAllianceMsgList(const Value& allianceId, int nextIndex);
  // {contentType, content} with a gAllianceChatMsgType. MESSAGE_ALLIANCE_NEW_ALLIANCE_MSG
  // {allianceMsg}.
  Request reqSendAllianceMsg(const Value& allianceId, const Table& content);

 private:
  Table boardOf(const Value& allianceId);
  Table boards_;  // lists by alliance id, the oldest entry first
};
