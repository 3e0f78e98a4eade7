// Screens that show what came of using an item.
#pragma once

#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/state/items/backpackCtrl.h"

// Opens the screen once the server has confirmed the use.
inline void openAfterUse(const Value& itemId, const char* panel, const Args& data) {
  backpackCtrl* bags = &module<backpackCtrl>();
  constexpr MessageName kUsed = "MESSAGE_ITEM_UES_FROM_BAG_BACK";
  VornDAddMessage(bags, kUsed, [=](const Table& answer) {
    if (answer["id"].num() != itemId.num()) return;
    VornDRemoveMessageFromTargetByName(bags, kUsed);
    openPanel(panel, data);
  });
}
