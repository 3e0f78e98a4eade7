// What the older dress screens say of an entry of the shop or the wardrobe.
#pragma once

#include <string>

#include "app/state/dress/dressCtrl.h"

namespace dressEntry {

// Brings what is left of a sale up to date; one that is over leaves the entry.
void update(DressRecord& entry);
// Whether it is one of the player's own dresses that lasts for a time or for ever. The classic look
// is none, and neither is an item that gives a dress.
bool isOwned(const DressRecord& entry);
// A classic look is worn while nothing else is.
bool isWorn(const DressRecord& entry);
// How long an own dress still lasts.
std::string lifetimeText(const DressRecord& entry);
// The same, where some dresses for ever have words of their own.
std::string shownLifetime(const DressRecord& entry);
double price(const DressRecord& entry);
// Shows an icon with a cart that the entry can be put into, or taken out of.
void showCartIcon(Node& icon, bool isInCart);

}  // namespace dressEntry
