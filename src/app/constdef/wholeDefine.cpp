#include "app/constdef/wholeDefine.h"

#include "app/constdef/edition.h"
#include "engine/scene/hiddenMask.h"

void gHiddenMaskFlag::setFlag(std::uint32_t flag) { hiddenMask |= flag; }
void gHiddenMaskFlag::resetFlag(std::uint32_t flag) { hiddenMask &= ~flag; }

int gChangePandectType::pyramid() {
  return gzym() ? gZYMPandectType::salon : gPandectType::pyramid;
}
