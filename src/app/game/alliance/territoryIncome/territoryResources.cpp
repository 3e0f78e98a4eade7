/*
 * Shows the node of each resource whose limit in gAllianceResLvLimit the castle's level reaches or
 * exceeds, hides the others, and only then centres the row.
 */
#include "app/game/alliance/territoryIncome/territoryResources.h"

#include "app/common/language/mirroring.h"
#include "app/common/nodes/rowCentering.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/city/buildLevel.h"

void territoryResources::showUnlocked(Node& row, double gap) {
  const int castleLv = gGetCastleLv();
  for (const Resource& resource : kAll)
    row.at("Node_" + std::string(resource.name))
        .setVisible(castleLv >= gAllianceResLvLimit[resource.id]);
  VornDToCenter(&row, gap, VornDFIsRA(), false, true);
}
