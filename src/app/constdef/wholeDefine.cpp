/*
 * Picks the overview page about the pyramid: 2 when gzym() is true, else 1.
 */
#include "app/constdef/wholeDefine.h"

#include "app/constdef/edition.h"

int gChangePandectType::pyramid() {
  return gzym() ? gZYMPandectType::salon : gPandectType::pyramid;
}
