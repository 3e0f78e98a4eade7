// The rules of war gems. A gem's id is the id of its kind, a multiple of 100, plus its level.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct WarGemCfg : Record {
  RECORD(WarGemCfg)
  FIELD(int, level)
  FIELD(int, quality)      // 1 to 4
  FIELD(int, effect_type)  // 1 to 8
  FIELD(std::optional<double>, gem_scale)
};

struct GemStack : Record {
  RECORD(GemStack)
  FIELD(int, id)
  FIELD(double, count)
};

namespace warGemltCtrl {

constexpr int gemLevel(int gemId) { return gemId % 100; }
constexpr int gemKind(int gemId) { return gemId - gemLevel(gemId); }

std::optional<WarGemCfg> getGemCfg(GemId gemId);

// The colour of a hole: 0 takes every gem but universal ones, others take gems of that type.
int getGemHoleColor(int lv, int idx);
bool fitsHole(int gemId, int holeColor);

// ---- merging several gems of one level into one of the next level
int getGemMaterialIDAfterMerge(int gemId);  // 0 for the highest level
List<GemStack> getGemMaterialList(int toMid);
int getGemMaterialCount(int toMid, int gemId);
bool isGemMergeMaterialEnough(int toMid);  // whether the bag has enough
// Whether the bag holds a gem of the same type at a higher level, to replace this one in its hole.
bool isReplaceBestGem(int gemId);

}  // namespace warGemltCtrl
