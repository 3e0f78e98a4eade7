// A place in the city or on the world map.
#pragma once

struct CityTile {
  int x;
  int y;
  bool operator==(const CityTile&) const = default;
};
