/*
 * Looks up a title's text under a prefix such as "legend_title_1_" for kind 1.
 */
#include "app/state/world/legendKingRead.h"

#include "app/state/base/configTable.h"

std::string legendKingRead::getOfficialName(int kind, const Value& titleID) {
  return configText("legend_title_" + std::to_string(kind) + "_", titleID);
}
