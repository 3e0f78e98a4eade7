// A building for which the player is choosing a place. It stays in the middle of the screen while
// the map moves below it.
#pragma once

#include "app/constdef/tile.h"
#include "engine/base/value.h"
#include "engine/gpu/canvas.h"
#include "engine/scene/node.h"

// What is being placed.
struct Placement {
  int kind = 0;  // worldMapLayInstanceTypeDef
  int bid = 0;
  Value iid = {};
  // The cost can depend on how many buildings of this kind the alliance has. The player was told
  // the cost of building number `order`; 0 if no cost was told.
  int order = 0;
};

class worldMapPlacing : public Node {
 public:
  explicit worldMapPlacing(const Placement& what);
  const char* kind() const override { return "worldMapPlacing"; }

  const Placement& what() const { return what_; }
  int size() const { return size_; }
  CityTile tile() const { return tile_; }
  bool isFree() const { return isFree_; }
  void moveTo(CityTile tile, bool isFree);
  void draw(Canvas& canvas) override;

 private:
  Placement what_;
  int size_;
  CityTile tile_{-1, -1};
  bool isFree_ = false;
};
