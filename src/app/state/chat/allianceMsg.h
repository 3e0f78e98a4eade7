// The message boards of alliances, and who may not write on that of the player's alliance.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"

class allianceMsg : public PlayerModule {
 public:
  // ---- players and alliances that may not write on the board of the player's alliance
  bool isLordInShieldList(PlayerId uid) const;
  bool isAllianceInShieldList(AllianceId aid) const;
  // Answered by MESSAGE_ALLIACNE_GET_SHIELD_LIST_SUCCESS; `aMsgList` is then up to date.
  static constexpr Question<void()> reqAllianceMessageShieldList{
      "allianceMsg.reqAllianceMessageShieldList"};
  // Applies a gAShieldListOperate to {uid} or {aid}. Answered by
  // MESSAGE_ALLIACNE_UNLOCK_SHIELD_SUCCESS for a removal, else by the updated list.
  static constexpr Order<void(int opType, const Table& opList)> reqOperateShieldList{
      "allianceMsg.reqOperateShieldList"};
  // {shieldlord = [{uid, nickName, abbr, iconID, avatar}], shieldalliance = [{aid, aname, flag,
  // allianceColour}]}
  const Table aMsgList = records("allianceBoards")["shielded"].table();

  // ---- boards

  // Requests a page of a board, the newest entry first; the first page is 1. Answered by
  // MESSAGE_ALLIANCE_HISTORY_ALLIANCE_MSG {retdata = {msglist}, nextindex, allianceId}. `nextindex`
  // is the next page to request, and is missing at the end.
  static constexpr Question<void(AllianceId allianceId, int nextIndex)> reqAllianceMsgList{
      "allianceMsg.reqAllianceMsgList"};
  // `content` is {contentType, content} with a gAllianceChatMsgType. Answered by
  // MESSAGE_ALLIANCE_NEW_ALLIANCE_MSG {allianceMsg, allianceId}.
  Request reqSendAllianceMsg(AllianceId allianceId, const Table& content);

  // ---- the order that `reqSendAllianceMsg` sends
  static constexpr Order<void(AllianceId allianceId, const Table& content, int number)> write{
      "allianceMsg.reqSendAllianceMsg"};
};
