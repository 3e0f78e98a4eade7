// The player's bags: their contents, what is new in them, and using, merging and giving items.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/common/tables/featureEntry.h"
#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct BagItem : Record {
  RECORD(BagItem)
  FIELD(int, id)
  FIELD(double, count)
  FIELD(std::optional<long long>, nDynamicId)  // only for an item with a time of its own
  FIELD(std::optional<double>, invalidtime)    // server time
};

// A single item with a time of its own: a voucher, which expires, or an item that can be opened
// several times, with a wait in between.
struct DynamicItem : Record {
  RECORD(DynamicItem)
  FIELD(int, id)
  FIELD(long long, nDynamicId)
  FIELD(double, invalidTime)  // when a voucher expires
  FIELD(int, useNum)          // times opened so far
  FIELD(double, readyTime)    // when the item can be opened again
  int getUseNum() const { return useNum(); }
  double getRemainTime() const;  // seconds until the item can be opened
};

// Registered by a feature whose items the bag can't use by itself. The functions return
// gErrDef::Err_None, or why the item can't be used: a gErrDef code or a text key. After
// "item_no_use_here", the next feature with the same effect is asked.
//
//   const FeatureEntry<ItemEffect> dress({gItemEffectDef::DRESS, &wearDress});
struct ItemEffect {
  int effect;  // gItemEffectDef
  std::string_view (*use)(ItemId itemId, double count, const Value& extra) = nullptr;
  // Replaces `use` for items with contents. Puts these into `gained`, [{id, count}], which the
  // player is shown.
  std::string_view (*open)(ItemId itemId, double count, Table& gained) = nullptr;
};

// One of the player's bags. Its functions return the present contents.
class Backpack {
 public:
  explicit Backpack(int kind) : kind_(kind) {}
  List<BagItem> getList() const { return getClassifyList(0); }
  // The bag's items of a gItemClassifyType; ALL gives every item.
  List<BagItem> getClassifyList(int classifyType) const;
  Table getItemsList() const;  // all items of the bag, by id
  double getItemCount(ItemId itemId) const;
  // Tells apart items with the same id that have times of their own; 0 for other items.
  long long getUniqueId(const BagItem& item) const { return item.nDynamicId().value_or(0); }

 private:
  int kind_;  // gBackpackDef
};

class backpackCtrl : public PlayerModule {
 public:
  double getItemCount(ItemId itemId) const;
  struct Owned {
    bool isOwned = false;
    double count = 0;
  };
  Owned isThereTheItem(ItemId itemId) const;
  Backpack getBackpack(int kind) const { return Backpack(kind); }
  // The speed-ups that the player has for a gAbbrSpeedUpType or a queue type; without `kind` all.
  List<BagItem> getSpeedUpItemList(const Value& kind = {}) const;
  std::optional<DynamicItem> dynamicItem(DynamicId nDynamicId) const;

  // ---- items with a time of their own
  struct Usable {
    bool canUse = false;
    std::optional<DynamicItem> item;
  };
  Usable canUseSurpriseItem(DynamicId nDynamicId) const;
  Usable canUseDaiJinQuanItem(DynamicId nDynamicId) const;
  // The items that double the spoils of monsters, [{id, count, remainCount}]: how many the player
  // has, and for how many monsters the used ones still work.
  struct DropGain {
    Table items;
    bool hasAny = false;
    int remainCount = 0;
  };
  DropGain getDropGainItemInfos() const;

  // ---- what the player hasn't looked at. Keys are the ids of items, or the `nDynamicId` of single
  // items.
  Table getNewItemInfo(ItemId itemId) const;
  Table getNewItemInfoByType(int classifyType) const;
  Table getNewBeautyItems() const;
  Table getNewBeautySkillItems() const;  // by gItemClassifyType
  int getNewItemTotal() const;
  int getNewBeautyItemCount() const { return getNewBeautyItems().count(); }
  bool haveNewBeautySkills(int classifyType) const;
  void clickNewItem(ItemId itemId, DynamicId uniqueId = {});
  void resetNewItemInfoByType(int classifyType);
  void resetNewBeautyItemCount();
  void resetNewBeautySkillItems();

  // ---- listeners; `tag` names those to remove later
  using ItemListener = Fn<void(ItemId itemId, double count)>;
  void addItemAddEvent(ItemId itemId, ItemListener callback, const std::string& tag);
  void addItemChangeEvent(ItemId itemId, ItemListener callback, const std::string& tag);
  void addItemUseEvent(ItemId itemId, ItemListener callback, const std::string& tag);
  void removeEventListenersByTag(const std::string& tag);

  // ---- what the server tells
  void itemAdded(ItemId itemId, double count);
  void itemsChanged(const Table& itemIds);
  void itemUsed(ItemId itemId, double count);

  // ---- requests
  // `extra` is {group} with the chosen entry of a pack, {qtype} with the queue to speed up, the
  // terms of a red packet, or the players on whom the item is used.
  Request reqUseItem(ItemId itemId, double count = 1, const Value& extra = {});
  Request reqUseDyItem(ItemId itemId, DynamicId nDynamicId);
  static constexpr Order<void(ItemId targetId)> mergeItem{"backpackCtrl.mergeItem"};
  static constexpr Order<void(ItemId targetId)> mergeItemAsPossible{
      "backpackCtrl.mergeItemAsPossible"};

  // ---- the orders that the functions above send
  // `ended` is how many jobs of the same kind have ended. It tells apart requests for one job and
  // the next: of two equal requests, the second isn't sent while the first is under way.
  // `end` is when the job or march that the player sees will end.
  static constexpr Order<void(ItemId itemId, double count, const Value& extra, double ended,
                              Shown<double> end)>
      useItem{"backpackCtrl.reqUseItem"};
  static constexpr Order<void(ItemId itemId, DynamicId nDynamicId)> openSingle{
      "backpackCtrl.reqUseDyItem"};
  static constexpr Note<void(const Table& ids)> lookAt{"backpackCtrl.lookAt"};

 private:
  enum class Event { Added, Changed, Used };
  struct Listener {
    Event event;
    double itemId;
    ItemListener callback;
    std::string tag;
  };
  void tell(Event event, ItemId itemId, double count);

  std::vector<Listener> listeners_;
};
