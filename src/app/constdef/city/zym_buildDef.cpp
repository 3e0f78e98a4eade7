/*
 * Turns a tile index held in a Value into tile coordinates through the integer overload.
 */
#include "app/constdef/city/zym_buildDef.h"

#include "engine/base/value.h"

CityTile tileIndexToTileXy(const Value& index) { return tileIndexToTileXy(index.integer()); }
