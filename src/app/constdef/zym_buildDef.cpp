/*
 * Unwraps a dynamic value's integer for the overload that takes plain numbers.
 */
#include "app/constdef/zym_buildDef.h"

#include "engine/value.h"

CityTile tileIndexToTileXy(const Value& index) { return tileIndexToTileXy(index.integer()); }
