// Draws the territories of alliances: the ground around their buildings, with its borders.
#pragma once

#include <vector>

#include "app/scene/worldMap/mapThing.h"

class worldMapTerritory : public Node {
 public:
  const char* kind() const override { return "worldMapTerritory"; }

  void setThings(const std::vector<MapThing>& things);
  // The alliance that holds a tile, 0 without one.
  long long holderOf(int tileX, int tileY) const;
  // Sets the map's zoom, so that the borders stay visible from afar.
  void setZoom(double zoom) { zoom_ = zoom; }
  void draw(Canvas& canvas) override;

 private:
  // A rectangle of tiles, including the last column and row.
  struct Square {
    int left, top, right, bottom;
    bool has(int x, int y) const { return x >= left && x <= right && y >= top && y <= bottom; }
  };
  struct Land {
    long long aid;
    Color color;
    std::vector<Square> squares;
    bool has(int x, int y) const;
  };
  // A stretch of border between two tile corners, and the direction into the land.
  struct Border {
    int fromX, fromY, toX, toY, inX, inY;
    Color color;
  };
  void fill(const Land& land);
  void addBorders(const Land& land, const Square& all, int inX, int inY);

  std::vector<Land> lands_;
  std::vector<Vertex> ground_, vertices_;
  std::vector<Border> borders_;
  double zoom_ = 1;
};
