// Dresses that the player got as items and hasn't looked at.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

class skinCtrl : public PlayerModule {
 public:
  skinCtrl();

  bool isNewSkin(DressId dressId) const;  // whether any item of that look is new
  bool isNewByItemId(ItemId itemId) const;
  bool isNewDressType(const Value& type) const;  // gDressType
  // Marks these items as seen. MESSAGE_UI_SKIN_DRESS_NEW follows.
  void readSkinRed(const Table& itemIds);
};
