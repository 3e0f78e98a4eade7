// Records of heroes as screens show them, and what maps by players hold for one of them.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// What maps by players hold for one of them, by default the player himself; else an empty record.
Table VornDGetHeroList(const Table& byPlayer, PlayerId uid = {});
Table VornDgetPetList(const Table& byPlayer, PlayerId uid = {});
Table VornDGetRuneInfo(const Table& byPlayer, PlayerId uid = {});
Table VornDGetRuneSmeltInfo(const Table& byPlayer, PlayerId uid = {});

// The record of a hero whom nobody owns: {id, lv, power, star, isOther}.
Table VornDGetNPCHeroInfoForDetail(const Table& hero);
// A hero's record for his cell; what `hero` doesn't name is looked up. Nothing without a hero.
std::optional<Table> VorndGenerateHeroData(const Value& hero, bool showGarrisonState = false);
// The record of a hero at his very best, for a preview.
Table VorndGeneratePreviewHeroObj(HeroId heroId);
