// The ways into the store, and paying with the regional currency: the gIDDef::THIRD_CASH of the
// Vietnamese version.
#pragma once

#include "engine/base/value.h"

// Opens the store, or switches the open one, to the matching page. `entrance` is a
// gRechargeEntranceEnumV3 and tells where the player comes from. Options, all of them optional:
//   pageType               1 gold, 2 gifts or daily specials, 3 daily specials, 4 and 5 gifts,
//                          6 hot gifts
//   giftId, giftIdList     show these; at least one must be on sale
//   dontShowGiftFocusEffect
//   categoryEnum           a page by its name, unless an option above decides it
//   shouTuiGiftId          a gift for the first page, without a category
void VornDShowRechargeGiftViewV3(const Value& entrance, const Table& optionParam = {});
inline void VornDShowRechargeGiftViewV3Ex(const Value& entrance, const Table& optionParam = {}) {
  VornDShowRechargeGiftViewV3(entrance, optionParam);
}

// Whether the player has that much of the regional currency. If not, offers to buy more unless
// `notShow` is set.
bool VornDEnoughThirdCash(double need3rdCash, bool notShow = false);
// Asks the player before the regional currency is spent, and runs `callback` once they agree.
void VornDComfirmConsumeThirdCash(double needThdCash, Fn<void()> callback);
