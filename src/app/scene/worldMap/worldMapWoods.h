// Woods, hills and stones between the things on the map. The ground decides where they are.
#pragma once

#include <vector>

#include "app/scene/worldMap/mapThing.h"
#include "app/state/world/kingdomGround.h"

// A picture on the map. What is nearer to the viewer has a greater depth.
struct MapPlant {
  float depth, x, y;
  const mapPictures::Picture* picture;
};

class worldMapWoods {
 public:
  static constexpr int kSpan = kingdomGround::kSpan;

  explicit worldMapWoods(const TileGrid& growth);

  // Sets the things on the map, so that nothing grows where they stand.
  void setThings(const std::vector<MapThing>& things);
  // Adds what grows on one tile of the ground; without `hasTrees` only what is seen from afar.
  void addTile(int x, int y, bool hasTrees, std::vector<MapPlant>& plants) const;

 private:
  bool isTaken(int tileX, int tileY) const;
  bool isBuilt(int x, int y) const;  // in tiles of the ground
  void add(const mapPictures::Picture* picture, double tileX, double tileY,
           std::vector<MapPlant>& plants) const;

  const TileGrid& growth_;
  std::vector<bool> taken_;  // for each tile of the map, whether a thing is on it or close to it
  std::vector<bool> built_;
  const mapPictures::Picture *leaves_[3], *pines_[3], *trees_[3], *rocks_[2], *hills_[2],
      *mountains_[2];
};
