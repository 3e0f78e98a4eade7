// Gifts for everybody in the player's alliance.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/others/allianceRecords.h"

namespace allianceGifts {

// Each gift can be claimed for a day. `origin` is {sourceInfo, playerBaseInfo} if a member sends
// the gift.
void add(int type, int dropId, const Table& origin = {});  // a gAllianceGiftType
// Sends the gift that a member's purchase brings. Free packs and plain purchases of gold bring
// none.
void sendForPackage(const Member& buyer, PackId rid);
void sendForBoss(const Member& victor, ObjId bossType, int level);
// Shows or hides the player's name on the gifts that they have already sent, according to their
// setting.
void signOwn();

}  // namespace allianceGifts
