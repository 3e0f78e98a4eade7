#include "app/facade/city/cityPicture.h"

#include "app/constdef/city/buildDef.h"

std::string cityPicture(BuildingId bid, int level) {
  constexpr int kHall = 5, kKeep = 10;  // their last levels; on the world map it grows then, too
  if (bid != BUILDID::CASTLE || level > kKeep) return std::to_string(bid.integer());
  return level <= kHall ? "castle_hall" : "castle_keep";
}
