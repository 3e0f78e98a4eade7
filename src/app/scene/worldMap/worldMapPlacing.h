// Choosing where an alliance's building is to stand: it stays in the middle of the screen while the
// map moves below it.
#pragma once

#include "app/constdef/zym_buildDef.h"
#include "engine/gpu/canvas.h"
#include "engine/scene/node.h"

class worldMapPlacing : public Node {
 public:
  explicit worldMapPlacing(int bid);
  const char* kind() const override { return "worldMapPlacing"; }

  int bid() const { return bid_; }
  int size() const { return size_; }
  CityTile tile() const { return tile_; }
  bool isFree() const { return isFree_; }
  void moveTo(CityTile tile, bool isFree);
  void draw(Canvas& canvas) override;

 private:
  int bid_, size_;
  CityTile tile_{-1, -1};
  bool isFree_ = false;
};
