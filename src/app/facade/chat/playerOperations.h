// What a player can do with another player, or with what they wrote, as offered by the player
// menus.
#pragma once

#include "engine/base/record.h"

// The player and the message that an operation is about. Only the player's id is required.
struct OperationTarget : Record {
  RECORD(OperationTarget)
  FIELD(Value, playerId)
  FIELD(Value, nickName)
  FIELD(Value, allianceAbbr)
  FIELD(Value, allianceId)
  FIELD(Value, kid)
  FIELD(Value, avatarUrl)
  FIELD(Value, content)      // the text of the message
  FIELD(Table, coordinates)  // {x, y, tkid} of each place in it
  FIELD(Table, players)      // those whom an escort log names: {uid, alliance, nickName}
  FIELD(Value, data)         // the ChatRecord
  FIELD(Value, chatId)       // id of the message, which can be reported only once
  FIELD(Table, customData)
  FIELD(Value, chatChannel)
};

// Removes the operations that open screens which this client doesn't have.
void dropUnbuiltOperations(Table opIds);

// Carries out an operation of chatConst::OpId. `index` selects one of the places or players. Does
// nothing if data that the operation needs is missing. Calls `expelled` when the player has
// confirmed that a member is to be expelled.
void runPlayerOperation(int opId, const OperationTarget& target, int index = 0,
                        const Fn<void()>& expelled = {});
