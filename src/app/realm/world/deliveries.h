// Goods that one lord sends to another.
#pragma once

#include "app/state/world/marchQueue.h"

// Gives the player the goods, {id, num} each, that the lord of that city has sent.
void bringGifts(const Table& friendsCity, const Table& goods);
