// Gifts for everybody in the player's alliance.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/others/allianceRecords.h"

namespace allianceGifts {

// Each can be taken for a day. `origin` is its {sourceInfo, playerBaseInfo}, if a member sends it.
void add(int type, int dropId, const Table& origin = {});  // a gAllianceGiftType
// Neither what is free nor gold counts as a package.
void sendForPackage(const Member& buyer, PackId rid);
void sendForBoss(const Member& victor, ObjId bossType, int level);
// On those that the player has sent, too, his name shows or hides as he has chosen.
void signOwn();

}  // namespace allianceGifts
