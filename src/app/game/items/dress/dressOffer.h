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

  // The player's record of the dress; nothing when there is none. An item in the bag has priority
  // over a dress that expires, because the player needn't buy what they have.
  Value held() const;
  // "Golden Palace (7 days)(0/1)"
  std::string itemText() const;
  // The old price is struck through, and the new one moves up to make room.
  void showPrice(Text& now, Text& before, double lowY, double highY) const;
};

// Whether a yes to a question plays a sound.
enum class Yes { Silent, Heard };

// Each of these asks the player first. Buying a dress also puts it on. If the price changes while
// the question is open, the player is asked again.
void askToBuyDress(DressId dressId, bool checksGold);
// If the player already has the item's look for ever, the item is turned into gold.
void askToActivateDress(ItemId itemId, Yes yes = Yes::Silent);
void askToWearDress(DressId dressId, Yes yes = Yes::Silent);
