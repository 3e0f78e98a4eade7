// The player's dresses: what the castle, its name, the marches and the chat lines wear.
//
// MESSAGE_ITEM_CASTLE_DRESS_CHANGE follows every change of what is owned or worn.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

// A dress that is sold or owned, as lists hand it out. Which fields there are tells what it is.
struct DressRecord : Record {
  RECORD(DressRecord)
  FIELD(int, dressID)
  FIELD(bool, isOwn)
  // ---- sold
  FIELD(std::optional<int>, shopItemID)
  FIELD(std::optional<double>, gold)
  FIELD(std::optional<double>, saleGold)  // the price while there is a sale
  FIELD(std::optional<double>, saleTime)  // seconds left of it
  FIELD(bool, inCart)                     // written by whoever changes the cart
  // ---- owned, or held as an item that gives it
  FIELD(bool, forever)
  FIELD(std::optional<double>, remainTime)  // seconds, when the list was made
  FIELD(std::optional<int>, itemID)
  FIELD(std::optional<double>, itemNum)
};

class dressCtrl : public PlayerModule {
 public:
  // The id of the dress of a gDressType that the player wears; nothing for the classic look.
  Value getCurDressID(std::string_view type) const;
  // What of it shows in chats: {bubbleId, avatarFrameId, headWearId}.
  Table getChatDress() const;
  bool isCurrentSetting(DressId dressId) const;
  bool ownDress(DressId dressId) const;
  // Whether the player has its skin for good: another one turns into gold.
  bool ownsForEver(DressId dressId) const;
  bool isClassic(DressId dressId) const;
  double getRemainTimeOfDress(DressId dressId) const;  // seconds; 0 for ever, too
  // How long it is his: 0 if it isn't, infinity for ever.
  double lastsFor(DressId dressId) const;
  // By gDressType as a number: lists of DressRecord, the worn dress first, items last. A dress may
  // stand there twice, owned and as an item. Every kind has a list.
  Table getDressWardrobeData() const;
  Table getWardrobeOf(const Value& type) const;  // the list of one gDressType
  // What all of the player's dresses add, by the attribute's id.
  Table getAllDressBuff() const;
  // What that buff gains from them and from what the collection has reached, per mille.
  double getBuff(BuffId buffId) const;
  // How much weaker enemies strike where the player's army stands, per mille.
  double getDread() const;
  int getCityStyle() const;  // gCityStyle
  int castlesForEver() const;
  Table getGatherReward() const;  // the rewards that were claimed, by their number of castles

  // ---- requests
  Request selectDress(DressId dressId);
  // Wears what there was in the beginning; the id is that of the classic dress.
  Request restoreAchiDress(DressId dressId);
  Request receiveAward(const Value& num);  // MESSAGE_CASTLE_REWARD

 private:
  Table ownedOf(std::string_view type) const;
  void addItems(const Table& lists) const;
};
