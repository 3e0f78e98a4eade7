/*
 * Finds the row of a gem in the "warGem" table, or nothing without one.
 */
#include "app/state/warGemltCtrl.h"

#include "app/state/configTable.h"

namespace {

const ConfigTable gems("warGem");

}  // namespace

std::optional<WarGemCfg> warGemltCtrl::getGemCfg(const Value& gemId) {
  return gems.has(gemId) ? std::optional<WarGemCfg>(gems.row(gemId)) : std::nullopt;
}
