/*
 * Judges one node alone: its visibility, then its `hiddenBy` bits; `isShown` walks the ancestors.
 */
#include "engine/scene/hiddenMask.h"

#include "engine/scene/node.h"

bool isHidden(const Node& node) {
  if (!node.isVisible()) return true;
  if (hiddenMask == 0) return false;
  static const Key hiddenBy("hiddenBy");
  return (std::uint32_t(node.field(hiddenBy).num()) & hiddenMask) != 0;
}
