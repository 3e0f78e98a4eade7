// Mails to the player about goods that come home, and about help between friends.
#pragma once

#include "app/state/world/marchQueue.h"

// Returns the name of a field, mine or garden in the form that mails use.
Table toldSite(const Table& place);
// Gives the player the goods, {id, num} each, that the lord of that city has sent.
void bringGifts(const Table& friendsCity, const Table& goods);
// Reports what the player's soldiers brought from that field, mine or garden while the player was
// away.
void tellHarvest(const Table& place, const Table& goods);
// Reports that the player's soldiers have arrived at a friend's city.
void tellHelpArrived(const MarchQueue& march);
