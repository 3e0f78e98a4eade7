// Mails that come to the player, and the battles that they report.
#pragma once

#include "app/state/battles/mailMgr.h"

namespace mails {

// Adds the mail to the player's mails, and gives it a number if it has none.
void add(Mail mail);
// Removes the mail, with the replay of the battle that it reports.
void drop(const Mail& mail);
// Sends a message without a sender. `title` and `content` are texts, or {key, …} with the values to
// fill in. The message lists `goods`, {id, num} each, below its text.
void tell(const Value& title, const Value& content, const Table& goods = {});

// Decides a battle, and keeps its replay and the player's report of it. `warType` is a gWarType, 0
// between players.
FoughtBattle fight(const Fighter& attacker, const Fighter& defender, int mailType, int warType = 0);

}  // namespace mails
