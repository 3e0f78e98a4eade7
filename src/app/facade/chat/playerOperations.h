// What a player can do with another one, or with what he wrote, as the menus over players offer it.
#pragma once

#include "engine/base/record.h"

// Whom and what an operation is about, as whoever opens a menu tells it. Only the player's id must
// be there.
struct OperationTarget : Record {
  RECORD(OperationTarget)
  FIELD(Value, playerId)
  FIELD(Value, nickName)
  FIELD(Value, allianceAbbr)
  FIELD(Value, allianceId)
  FIELD(Value, kid)
  FIELD(Value, avatarUrl)
  FIELD(Value, content)      // what he wrote
  FIELD(Table, coordinates)  // {x, y, tkid} of each place in it
  FIELD(Table, players)      // {uid, alliance, nickName} of an escort log
  FIELD(Value, data)         // the ChatRecord
  FIELD(Value, chatId)       // of which only one report is sent
  FIELD(Table, customData)
  FIELD(Value, chatChannel)
};

// Takes out of a menu's operations those whose screen isn't built yet.
void dropUnbuiltOperations(Table opIds);

// Carries out an operation of chatConst::OpId; `index` chooses among the places or the players.
// Nothing happens where what it needs isn't there. `expelled` is called when the player has agreed
// to throw a member out.
void runPlayerOperation(int opId, const OperationTarget& target, int index = 0,
                        const Fn<void()>& expelled = {});
