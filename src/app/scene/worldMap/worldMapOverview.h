// The whole land in one picture, for the view from far above, and the sea around all lands.
#pragma once

#include "engine/canvas.h"
#include "engine/node.h"

class worldMapOverview : public Node {
 public:
  // `tiles`: how many of the map's tiles the picture shows on a side.
  worldMapOverview(int kingdomClass, int tiles);
  const char* kind() const override { return "worldMapOverview"; }
  void setLandShown(bool isShown) { isLandShown_ = isShown; }
  void draw(Canvas& canvas) override;

 private:
  Ref<Texture> picture_;
  int tiles_;
  bool isLandShown_ = false;
};
