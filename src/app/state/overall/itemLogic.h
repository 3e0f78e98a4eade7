// Rules of using items that hang on the player's state.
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
  // Instead, where a name isn't enough; `options` are those of checkItemSpecial.
  void (*open)(ItemId itemId, double count, const Table& options) = nullptr;
  int effect = 0;  // gItemEffectDef, of items whose kind doesn't tell what they are for
};

namespace itemLogic {

// Whether castle, lord and bag allow the player to use the item; with `showTip` he is told why not.
bool checkUseCond(ItemId itemId, bool showTip = false);
// How many of those held may be used at once.
int getItemUseCount(ItemId itemId, double held);
// Dresses are put on without a question of their own, but not those that the player has for ever
// already: they turn into gold.
bool isItemSkinMakeSure(ItemId itemId);
// The screen that takes over its use, or null.
const ItemScreen* screenOf(ItemId itemId);
// Whether the item has a screen of its own, so that nobody asks how many.
bool checkItemSpecialBeforeUse(ItemId itemId);
// Opens that screen and answers true: the caller then sends nothing.
bool checkItemSpecial(ItemId itemId, double count, const Table& options = {});
// False when the player should be warned: so much food or wood in a low castle tempts others.
bool checkResUseLowCastle(ItemId itemId, double count);
// Opens the screen where the item can be had.
void itemDoJump(ItemId itemId);

}  // namespace itemLogic
