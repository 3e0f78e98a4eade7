// What a player can do with one dress: buy it, activate the item that gives it, wear it.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/dress/dressCtrl.h"
#include "engine/text/text.h"

// A look for a certain duration, as the shop offers it.
struct DressOffer {
  DressOffer() = default;
  DressOffer(const Value& skin, double lifetime);

  Value dress, entry, item;  // the dress's id, its entry in the shop, the item that gives it
  Value price, original;     // gold now, and before a discount
  bool isSold = false;
  bool isDiscounted = false;

  // Returns the player's record of the dress, or nothing. If the player has both the dress for a
  // time and an item that gives it again, returns the item, so that it can be used instead of
  // buying another.
  Value held() const;
  // Returns the item's name and how many the player has, such as "Golden Palace (7 days)(0/1)".
  std::string itemText() const;
  // Shows the price. If it is reduced, the old price is struck through, and the new one moves up to
  // make room.
  void showPrice(Text& now, Text& before, double lowY, double highY) const;
};

// Whether answering "yes" to the question plays a sound.
enum class Yes { Silent, Heard };

// Each of these asks the player first. Buying a dress also puts it on. If the price changes while
// the question is open, the player is asked again.
void askToBuyDress(DressId dressId, bool checksGold);
// If the player already has the item's look for ever, the item is turned into gold.
void askToActivateDress(ItemId itemId, Yes yes = Yes::Silent);
void askToWearDress(DressId dressId, Yes yes = Yes::Silent);
