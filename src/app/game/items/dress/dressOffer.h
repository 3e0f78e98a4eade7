// What a player can do with one dress: buy it, activate the item that gives it, wear it.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/dress/dressCtrl.h"
#include "engine/text/text.h"

// A look for a time, as the shop has it.
struct DressOffer {
  DressOffer() = default;
  DressOffer(const Value& skin, double lifetime);

  Value dress, entry, item;  // the dress's id, its entry in the shop, the item that gives it
  Value price, original;     // gold now, and before a discount
  bool isSold = false;
  bool isDiscounted = false;

  // The player's own record of the dress; nothing when he has none. An item in his bag comes before
  // a dress that ends: he needn't buy what he has.
  Value held() const;
  // "Golden Palace (7 days)(0/1)"
  std::string itemText() const;
  // The old price is struck through, and the new one moves up to make room.
  void showPrice(Text& now, Text& before, double lowY, double highY) const;
};

// For how long a look is offered: as the item in his bag gives it, rather than for a first time
// that he hasn't chosen, or that can't be had.
double timeToOffer(const Value& skin, double time, bool isChosen);

// Where no answer comes to it, the player is told, and what was paid or worn all the same shows.
void orderLook(const Request& request);
// Each asks first. Buying puts the dress on, too; where the price changes over the question, the
// player is asked again.
void askToBuyDress(DressId dressId, bool checksGold);
void askToUseDressItem(ItemId itemId);
// The same for an item whose look the player may own for ever: then it brings gold.
void askToActivateDress(ItemId itemId);
void askToWearDress(DressId dressId);
