// Rules for using items that depend on the player's state.
#pragma once

#include "app/common/tables/featureEntry.h"
#include "app/constdef/ids.h"
#include "engine/base/value.h"

// The screen that takes over the use of a kind of item. Its initData gets {id, count}.
//
//   const FeatureEntry<ItemScreen> screen({gItemType::CHANGE_NAME, "lordRenameView"});
struct ItemScreen {
  int itemType = 0;  // gItemType
  const char* panel = "";
  // Used instead of `panel` where a name isn't enough. `options` are those of checkItemSpecial.
  void (*open)(ItemId itemId, double count, const Table& options) = nullptr;
  int effect = 0;  // gItemEffectDef, for items whose type doesn't say what they are for
};

namespace itemLogic {

// Whether the levels of the player's castle and lord allow them to use the item. With `showTip`,
// tells the player why not.
bool checkUseCond(ItemId itemId, bool showTip = false);
// How many of the items held may be used in one go.
int getItemUseCount(ItemId itemId, double held);
// Whether the item is a look for the castle that is put on without asking first. The player is
// asked about a look that they already own for ever, because it turns into gold.
bool isItemSkinMakeSure(ItemId itemId);
// The screen that takes over the item's use, or null.
const ItemScreen* screenOf(ItemId itemId);
// Whether the item has a screen of its own, so that the player isn't asked how many to use.
bool checkItemSpecialBeforeUse(ItemId itemId);
// Opens the item's own screen, if it has one, and returns true. The caller then sends no request.
// Returns false if `options` has `needBuy`: the player must buy the item first.
bool checkItemSpecial(ItemId itemId, double count, const Table& options = {});
// False when the player should be warned that so much food or wood in a castle of a low level
// attracts attackers.
bool checkResUseLowCastle(ItemId itemId, double count);
// Opens the screen where the item can be obtained.
void itemDoJump(ItemId itemId);

}  // namespace itemLogic
