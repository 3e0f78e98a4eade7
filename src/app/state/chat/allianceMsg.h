// The message boards of alliances, and who may not write on the own one.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"

class allianceMsg : public PlayerModule {
 public:
  // ---- the own alliance's list of the silenced
  bool isLordInShieldList(PlayerId uid) const;
  bool isAllianceInShieldList(AllianceId aid) const;
  // MESSAGE_ALLIACNE_GET_SHIELD_LIST_SUCCESS; then `aMsgList` is up to date.
  Request reqAllianceMessageShieldList();
  // A gAShieldListOperate on {uid} or {aid}: then MESSAGE_ALLIACNE_UNLOCK_SHIELD_SUCCESS, or the
  // list anew.
  Request reqOperateShieldList(int opType, const Table& opList);
  // {shieldlord = [{uid, nickName, abbr, iconID, avatar}], shieldalliance = [{aid, aname, flag,
  // allianceColour}]}
  const Table aMsgList = records("allianceBoards")["shielded"].table();

  // ---- boards

  // A page, the newest entry first; the first page is 1. MESSAGE_ALLIANCE_HISTORY_ALLIANCE_MSG
  // {retdata = {msglist}, nextindex, allianceId}; `nextindex` asks for the next one, and is missing
  // at the end.
  Request reqAllianceMsgList(AllianceId allianceId, int nextIndex);
  // {contentType, content} with a gAllianceChatMsgType. MESSAGE_ALLIANCE_NEW_ALLIANCE_MSG
  // {allianceMsg, allianceId}.
  Request reqSendAllianceMsg(AllianceId allianceId, const Table& content);
};
