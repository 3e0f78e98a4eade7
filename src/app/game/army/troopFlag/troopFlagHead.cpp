/*
 * Loads the headline's own layout unless the target already brings a node.
 */
#include "app/game/army/troopFlag/troopFlagHead.h"

#include "engine/layout/layout.h"

VIEW_CLASS(troopFlagHead);

Ref<Node> troopFlagHead::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("troopFlagHead");
}
