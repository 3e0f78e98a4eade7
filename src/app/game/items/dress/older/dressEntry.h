// What the older dress screens need to know about an entry of the shop or the wardrobe.
#pragma once

#include <string>

#include "app/state/dress/dressCtrl.h"

namespace dressEntry {

// Updates the remaining time of a sale. A sale that is over is removed from the entry.
void update(DressRecord& entry);
// Whether the entry is a dress that the player owns, for a time or forever. The classic look
// doesn't count, nor does an item that gives a dress.
bool isOwned(const DressRecord& entry);
// Whether the player wears the entry's look. The classic look counts as worn while no other look
// is.
bool isWorn(const DressRecord& entry);
// Returns how long an owned dress still lasts.
std::string lifetimeText(const DressRecord& entry);
// Returns `lifetimeText`, or for some permanent dresses a text of their own.
std::string shownLifetime(const DressRecord& entry);
double price(const DressRecord& entry);
// Shows the icon for putting the entry into the cart or, if `isInCart`, for taking it out.
void showCartIcon(Node& icon, bool isInCart);

}  // namespace dressEntry
