// Draws the whole land as one picture, for the view from far above, and the sea around it.
#pragma once

#include "engine/gpu/canvas.h"
#include "engine/scene/node.h"

int sideOfMap(int kingdomClass);  // the length of the map's sides, in tiles

class worldMapOverview : public Node {
 public:
  worldMapOverview(int kingdomClass, int side);
  const char* kind() const override { return "worldMapOverview"; }
  void setLandShown(bool isShown) { isLandShown_ = isShown; }
  void draw(Canvas& canvas) override;

 private:
  Ref<Texture> picture_;
  int tiles_;  // along each side of the picture
  bool isLandShown_ = false;
};
