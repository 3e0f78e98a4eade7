// Records of heroes as screens show them, and look-ups in tables with an entry for each player.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// The entry of the player `uid`, by default the client's own player; an empty record if there is
// none.
Table VornDGetHeroList(const Table& byPlayer, PlayerId uid = {});
Table VornDgetPetList(const Table& byPlayer, PlayerId uid = {});
Table VornDGetRuneInfo(const Table& byPlayer, PlayerId uid = {});
Table VornDGetRuneSmeltInfo(const Table& byPlayer, PlayerId uid = {});

// Makes the full record of a hero whom no player owns from {id, lv, power, star, isOther}.
Table VornDGetNPCHeroInfoForDetail(const Table& hero);
// The record of a hero in the form that hero cells take; nothing if `hero` isn't a record.
std::optional<Table> VorndGenerateHeroData(const Value& hero, bool showGarrisonState = false);
// The record of a hero at the highest level and number of stars, for previews.
Table VorndGeneratePreviewHeroObj(HeroId heroId);
