// The configuration of war gems.
#pragma once

#include <optional>

#include "engine/base/record.h"

struct WarGemCfg : Record {
  RECORD(WarGemCfg)
  FIELD(int, quality)      // 1 to 4
  FIELD(int, effect_type)  // 1 to 8
  FIELD(std::optional<double>, gem_scale)
};

namespace warGemltCtrl {

std::optional<WarGemCfg> getGemCfg(const Value& gemId);

}  // namespace warGemltCtrl
