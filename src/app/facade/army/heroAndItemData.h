// Records of heroes as screens show them, and what an item's information offers.
#pragma once

#include <optional>

#include "engine/base/value.h"

// The id of whoever is logged in; nothing before.
Value VornDGetMyUid();
// What maps by players hold for one of them, by default the player himself; else an empty record.
Table VornDGetHeroList(const Table& byPlayer, const Value& uid = {});
Table VornDgetPetList(const Table& byPlayer, const Value& uid = {});
Table VornDGetRuneInfo(const Table& byPlayer, const Value& uid = {});
Table VornDGetRuneSmeltInfo(const Table& byPlayer, const Value& uid = {});

// ---- heroes
// Of one who is nobody's: {id, lv, power, star, isOther}.
Table VornDGetNPCHeroInfoForDetail(const Table& hero);
// As a hero's cell takes it; what it doesn't name comes from the hero. Nothing without a hero.
std::optional<Table> VorndGenerateHeroData(const Value& hero, bool showGarrisonState = false);
// With all that he can ever be.
Table VorndGeneratePreviewHeroObj(const Value& heroId);

// ---- items
bool VornDIsResSafe(const Value& resId);  // the protected amount of a resource
bool VornDItemShowContent(const Value& itemId);
bool VornDItemShowJump(const Value& itemId);  // somewhere it can be had
bool VornDItemShowDressShareView(const Value& itemId);
bool VornDItemShowDressInfoView(const Value& itemId);
void gShowDressInfoView(const Value& itemId);
// Buys what companions read the future from.
void VornDShowBuyDivineView();
