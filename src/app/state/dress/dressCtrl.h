// The player's dresses for the castle, its nameplate, marches and chat messages.
//
// MESSAGE_ITEM_CASTLE_DRESS_CHANGE follows every change of what is owned or worn.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

// An entry in a list of dresses that are on sale or owned. Which fields are set depends on the
// list.
struct DressRecord : Record {
  RECORD(DressRecord)
  FIELD(int, dressID)
  FIELD(bool, isOwn)
  // ---- on sale
  FIELD(std::optional<int>, shopItemID)
  FIELD(std::optional<double>, gold)
  FIELD(std::optional<double>, saleGold)
  FIELD(std::optional<double>, saleTime)  // seconds left of the sale
  FIELD(bool, inCart)                     // updated by callers that change the cart
  // ---- owned, or held as an item that gives the dress
  FIELD(bool, forever)
  // Seconds left when the list was made, 0 if the dress is owned for ever. Classic looks and items
  // have no value.
  FIELD(std::optional<double>, remainTime)
  FIELD(std::optional<int>, itemID)
  FIELD(std::optional<double>, itemNum)
};

class dressCtrl : public PlayerModule {
 public:
  // The id of the dress of a gDressType that the player wears; nothing for the classic look.
  Value getCurDressID(std::string_view type) const;
  // The worn dresses that show in chats: {bubbleId, avatarFrameId, headWearId}.
  Table getChatDress() const;
  bool isCurrentSetting(DressId dressId) const;
  bool ownDress(DressId dressId) const;
  // Whether the player owns the dress's skin for ever. Another dress of that skin then turns into
  // gold.
  bool ownsForEver(DressId dressId) const;
  bool isClassic(DressId dressId) const;
  double getRemainTimeOfDress(DressId dressId) const;  // seconds; 0 if the dress lasts for ever
  // Seconds for which the player still owns the dress: 0 if they don't, infinity if they own it for
  // ever.
  double lastsFor(DressId dressId) const;
  // Lists of DressRecord by gDressType as a number, one for every type: the worn dress first, items
  // last. A dress may be listed twice, as owned and as an item.
  Table getDressWardrobeData() const;
  Table getWardrobeOf(const Value& type) const;  // the list of one gDressType
  // The bonuses of all of the player's dresses, and those for collecting them, by attribute id.
  Table getAllDressBuff() const;
  // What the dresses and the goals reached by collecting them add to a buff, per mille.
  double getBuff(BuffId buffId) const;
  // How much the player's army weakens the attacks of its enemies, per mille.
  double getDread() const;
  int getCityStyle() const;  // gCityStyle
  int castlesForEver() const;
  Table getGatherReward() const;  // the claimed rewards, by number of castles

  // ---- requests
  static constexpr Order<void(DressId dressId)> selectDress{"dressCtrl.selectDress"};
  // Returns to the original look. The id is that of the classic dress.
  static constexpr Order<void(DressId dressId)> restoreAchiDress{"dressCtrl.restoreAchiDress"};
  // MESSAGE_CASTLE_REWARD
  static constexpr Order<void(const Value& num)> receiveAward{"dressCtrl.receiveAward"};

 private:
  Table ownedOf(std::string_view type) const;
  void addItems(const Table& lists) const;
};
