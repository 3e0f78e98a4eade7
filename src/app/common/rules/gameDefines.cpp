/*
 * Derives the server's offset from the edition: 0 hours if `gzym()` holds, otherwise 3, which
 * makes 10800 seconds.
 */
#include "app/common/rules/gameDefines.h"

#include "app/constdef/edition.h"

int gCurrentServerTimeZone() { return gzym() ? 0 : 3; }
int gZeroTimeZoneDiffTime() { return gCurrentServerTimeZone() * 3600; }
