/*
 * Changes just the given bits of the shared `hiddenMask`; others stay.
 */
#include "app/common/nodes/hiddenMaskFlag.h"

#include "engine/scene/hiddenMask.h"

void gHiddenMaskFlag::setFlag(std::uint32_t flag) { hiddenMask |= flag; }
void gHiddenMaskFlag::resetFlag(std::uint32_t flag) { hiddenMask &= ~flag; }
