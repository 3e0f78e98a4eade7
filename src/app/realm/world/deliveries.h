// What comes home, and what friends send each other: the player reads of it.
#pragma once

#include "app/state/world/marchQueue.h"

// The name of a field, mine or garden, as mails tell it.
Table toldSite(const Table& place);
// What the lord of that city gives the player, {id, num} each.
void bringGifts(const Table& friendsCity, const Table& goods);
// What his soldiers brought from that field, mine or garden while he was away.
void tellHarvest(const Table& place, const Table& goods);
// His soldiers have come to a friend's city.
void tellHelpArrived(const MarchQueue& march);
