// Records of heroes as screens show them, and what maps by players hold for one of them.
#pragma once

#include <optional>

#include "engine/base/value.h"

// What maps by players hold for one of them, by default the player himself; else an empty record.
Table VornDGetHeroList(const Table& byPlayer, const Value& uid = {});
Table VornDgetPetList(const Table& byPlayer, const Value& uid = {});
Table VornDGetRuneInfo(const Table& byPlayer, const Value& uid = {});
Table VornDGetRuneSmeltInfo(const Table& byPlayer, const Value& uid = {});

// Of one who is nobody's: {id, lv, power, star, isOther}.
Table VornDGetNPCHeroInfoForDetail(const Table& hero);
// As a hero's cell takes it; what it doesn't name comes from the hero. Nothing without a hero.
std::optional<Table> VorndGenerateHeroData(const Value& hero, bool showGarrisonState = false);
// With all that he can ever be.
Table VorndGeneratePreviewHeroObj(const Value& heroId);
