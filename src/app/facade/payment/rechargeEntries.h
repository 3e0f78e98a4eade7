// The ways into the store, and paying with the regional currency.
#pragma once

#include "engine/base/value.h"

// Opens the store, or turns the open one, to the page that fits. `entrance` is one of
// gRechargeEntranceEnumV3 and tells from where the player comes. Options, all of them optional:
//   pageType               1 gold, 2 gifts or daily specials, 3 daily specials, 4 and 5 gifts,
//                          6 hot gifts
//   giftId, giftIdList     show these; at least one must be on sale
//   dontShowGiftFocusEffect
//   categoryEnum           a page by its name, where nothing above decides it
//   shouTuiGiftId          a gift for the first page, without a category
void VornDShowRechargeGiftViewV3(const Value& entrance, const Table& optionParam = {});
inline void VornDShowRechargeGiftViewV3Ex(const Value& entrance, const Table& optionParam = {}) {
  VornDShowRechargeGiftViewV3(entrance, optionParam);
}

// Whether the player has so much of it; if not, offers to buy more unless `notShow` is set.
bool VornDEnoughThirdCash(double need3rdCash, bool notShow = false);
// Asks before it is spent; `callback` runs when the player agrees.
void VornDComfirmConsumeThirdCash(double needThdCash, Fn<void()> callback);
