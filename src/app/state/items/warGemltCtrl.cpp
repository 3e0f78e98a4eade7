#include "app/state/items/warGemltCtrl.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable gems("warGem");

}  // namespace

std::optional<WarGemCfg> warGemltCtrl::getGemCfg(const Value& gemId) {
  return gems.has(gemId) ? std::optional<WarGemCfg>(gems.row(gemId)) : std::nullopt;
}
