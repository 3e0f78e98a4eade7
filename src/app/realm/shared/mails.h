// Mails that come to the player, and the battles that they report.
#pragma once

#include "app/state/battles/mailMgr.h"

namespace mails {

// Gives the mail its number, if it has none, and its place among the player's.
void add(Mail mail);
// It goes with the replay of the battle that it reports.
void drop(const Mail& mail);
// A message from nobody. Both are texts, or {key, …} with what fills them; goods, {id, num} each,
// are listed below.
void tell(const Value& title, const Value& content, const Table& goods = {});

// Decides a battle, and keeps its replay and the player's report of it. `warType` is a gWarType, 0
// between players.
FoughtBattle fight(const Fighter& attacker, const Fighter& defender, int mailType, int warType = 0);

}  // namespace mails
